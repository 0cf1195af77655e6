/*
 * Builds the place that a name stands for: the constructor hands the new set to a builder, which
 * adds layers and registers work, and update() and setState() later run that work by time and by
 * key.
 */
#include "saga/film/sets.h"

namespace game::saga::film {

FilmSet::FilmSet(const std::string& name, Group& back, Group& fore)
    : group(back.add<engine::CoarseGroup>()), foreGroup(fore.add<Group>()), screen(ui::theme::screen(true)) {
    if (name == "apartment_night" || name == "apartment_day")
        sets::apartment(*this, name == "apartment_day");
    else if (name == "street_night" || name == "street_rain" || name == "street_dusk")
        sets::street(*this, name == "street_dusk", name == "street_rain");
    else if (name == "squad_car")
        sets::squadcar(*this);
    else if (name == "interrogation")
        sets::interrogation(*this);
    else if (name == "cell")
        sets::cell(*this);
    else if (name == "laundromat")
        sets::laundromat(*this);
    else if (name == "bedroom_night")
        sets::bedroom(*this);
    else
        sets::flat(*this, name);
    // Runs the registered work once for time zero, so moving things have their places before the
    // first frame.
    update(0);
}

FilmSet::~FilmSet() {
    if (group) group->remove();
    if (foreGroup) foreGroup->remove();
}

Group& FilmSet::add(Group& parent, double depth) {
    Ref<Group> layer = parent.add<Group>();
    layers.push_back({layer, depth});
    return *layer;
}
Group& FilmSet::layer(double depth) { return add(*group, depth); }
Group& FilmSet::foreLayer(double depth) { return add(*foreGroup, depth); }

void FilmSet::update(double seconds) {
    // Goes by index and asks for the size each round, because work may register more while it
    // runs. Adding to a deque breaks its iterators but leaves the running function in its place.
    for (size_t i = 0; i < updates_.size(); i++) updates_[i](seconds);
}

// A key that no builder has registered is passed over in silence.
void FilmSet::setState(const std::string& key, const nlohmann::json& value) {
    if (auto found = states_.find(key); found != states_.end()) found->second(value);
}

} // namespace game::saga::film
