// CRIMINAL CAREER: where it stands, what it costs, and the doors to everything else.
#include "business/sidecareer/bill.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "justice/criminal_career/look.h"
#include "ui/listscene.h"

#include <algorithm>

namespace game::criminal_career {

using functions::dollars;

namespace {

using namespace ui;
namespace color = theme::color;

constexpr i18n::TextOf<"what a crew is owed, no studio"> DEBT = "Operations debt";

class CriminalCareer : public ListScene {
    store::CriminalCareerRecord career;
    career::Record me;
    std::vector<store::CrewMember> crew;

    Header header() override {
        career = store::read(db(), who());
        me = career::record(db(), who());
        crew = store::crew(db(), who());
        return {"CRIMINAL CAREER", {.onBack = [this] { goBack("home"); }, .cash = me.cash}};
    }

    double draw(Group& content, double width) override {
        double y = record(content, look::street(content, width, career, me), width);
        if (!career.lastEvent.empty())
            y = look::card(content, y, width, {.lines = {{career.lastEvent, color::text}}});
        if (!career.ending.empty()) return y;
        return career.active ? enrolled(content, y, width) : joining(content, y, width);
    }

    double record(Group& content, double y, double width) {
        auto ready = std::ranges::count_if(crew, &store::CrewMember::ready);
        y = page::sectionHeader(content, y, "CAREER RECORD");
        return look::card(content, y, width,
                          {.lines = {{.text = "Crimes", .value = std::to_string(career.crimes)},
                                     {.text = "Arrests", .value = std::to_string(career.arrests)},
                                     {.text = "Contract killings", .value = std::to_string(career.hits)},
                                     {.text = "Police heat", .value = std::to_string(career.heat) + " / 100"},
                                     {.text = DEBT, .value = dollars(double(career.debt))},
                                     {.text = "Crew",
                                      .value = std::to_string(ready) + " / " +
                                               std::to_string(model::crewCapacity(career.xp, career.path))}}});
    }

    double joining(Group& content, double y, double width) {
        y = page::sectionHeader(content, y, "CHOOSE YOUR STARTING SPECIALTY");
        auto [least, most] = sidecareer::payAt(catalog::JOBS, career.xp);
        int64_t costs = sidecareer::costs(db(), who(), true);
        y = look::text(content, y, width,
                       "Quick money, and its price: an outfit costs " + dollars(double(costs)) +
                           " a week, heat draws the police, and a court has the last word.",
                       costs > most ? color::bad : color::textDim);
        y = look::text(content, y, width,
                       "At your rank a job pays " + dollars(double(least)) + " to " + dollars(double(most)) + ".");
        return look::specialties(
            content, y, width,
            {.paths = catalog::PATHS, .xp = career.xp, .costs = costs, .choose = [this](std::string_view path) {
                 answer(store::join(db(), who(), path));
             }});
    }

    double enrolled(Group& content, double y, double width) {
        bool jailed = me.jailed();
        const catalog::Event* event = store::currentEvent(db(), who());
        int64_t price = model::bribeCost(sidecareer::weeklyBill(double(me.cash)));
        return look::running(
            content, y, width,
            {.decision = event ? std::string(event->name) : "",
             .decisionScene = "criminaldecision",
             .doors = {{"OPEN JOB BOARD", "criminaljobs", "crime", look::RED},
                       {"MANAGE CREW", "criminalcrew", "artists", color::blue},
                       {"ORGANIZATION & TERRITORY", "criminalorg", "map", color::purple}},
             .relief = {.label = "PAY BRIBE · " + dollars(double(price)) + " · REDUCE HEAT",
                        .paint = color::gray,
                        .disabled = !career.wanted() || jailed || me.cash < price,
                        .onTap = [this] { answer(store::bribe(db(), who())); }},
             .costs = jailed ? "Weekly costs paused in prison"
                             : "Operations " + dollars(double(sidecareer::costs(db(), who()))) +
                                   " · crew payroll " + dollars(double(model::payroll(crew, career.path))) +
                                   (career.territory ? " · district upkeep $20,000" : ""),
             .specialties = {.paths = catalog::PATHS,
                             .current = career.path,
                             .xp = career.xp,
                             .changedAt = career.pathChangeXp,
                             .paused = jailed,
                             .choose =
                                 [this](std::string_view path) { answer(store::changePath(db(), who(), path)); }},
             .open = [this](const char* scene) { leaveTo(scene); },
             .leave = [this] { answer(store::leave(db(), who())); }});
    }
};

const scenes::Entry<CriminalCareer> entry("criminalcareer");

} // namespace
} // namespace game::criminal_career
