// The places in which films play: layers at different depths, what moves in them, and what a script may change.
//
//     FilmSet set("street_night", back, fore);
//     set.setState("siren", true);
//     set.update(seconds); // of the film's time, each frame
#pragma once

#include "engine/layers.h"
#include "ui/theme.h"

#include <deque>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>

namespace game::saga::film {

using ui::theme::ScreenRect;

struct SetLayer {
    Ref<Group> group;
    double depth = 1; // the share of the camera's way that it follows: below 1 farther away than people
};

struct Edge { // light from behind people, which draws their outline
    Color color;
    double alpha = 0, side = 0; // -1 from the left, 1 from the right
    std::optional<double> lamp; // whose x decides the side for each person
};

class FilmSet {
public:
    using State = std::function<void(const nlohmann::json& value)>;
    using Update = std::function<void(double seconds)>;

    FilmSet(const std::string& name, Group& back, Group& fore); // an unknown one is black
    ~FilmSet();
    FilmSet(const FilmSet&) = delete;
    void update(double seconds);
    void setState(const std::string& key, const nlohmann::json& value);

    Ref<engine::CoarseGroup> group;
    Ref<Group> foreGroup;
    std::vector<SetLayer> layers;
    Color people = engine::WHITE; // its light on them
    Edge edge;
    double tone = 1; // of all people: less where a light goes out

    // For whoever builds one.
    const ScreenRect screen;
    Group& layer(double depth);
    Group& foreLayer(double depth);
    void onUpdate(Update work) { updates_.push_back(std::move(work)); }
    void onState(const std::string& key, State work) { states_[key] = std::move(work); }

private:
    Group& add(Group& parent, double depth);
    std::deque<Update> updates_; // one may add another while it runs
    std::map<std::string, State> states_;
};

namespace sets {
void apartment(FilmSet&, bool day);
void bedroom(FilmSet&);
void cell(FilmSet&);
void interrogation(FilmSet&);
void laundromat(FilmSet&);
Ref<Group> washer(Group&, double x, double y,
                  int number = 0); // 84 x 124 about its place; gives its drum, which turns
void squadcar(FilmSet&);
void street(FilmSet&, bool dusk, bool rain);
void flat(FilmSet&, const std::string& name); // a backdrop: a studio, yard, office, stage or nothing
} // namespace sets

} // namespace game::saga::film
