// ORGANIZATION: a district, what it brings and what it draws.
#include "core/numbers.h"
#include "justice/criminal_career/look.h"
#include "ui/listscene.h"

namespace game::criminal_career {

using functions::dollars;

namespace {

using namespace ui;
namespace color = theme::color;

class CriminalOrg : public ListScene {
    career::Record me;

    Header header() override {
        me = career::record(db(), who());
        return {"ORGANIZATION",
                {.onBack = [this] { leaveTo("criminalcareer"); }, .cash = me.cash},
                "images/safe.png",
                page::accent::teal};
    }

    double draw(Group& content, double width) override {
        store::CriminalCareerRecord career = store::read(db(), who());
        bool held = career.territory;
        double y = page::banner(content, 0, width,
                                {.title = career.organization ? "LOCAL OUTFIT" : "NO ORGANIZATION",
                                 .text = held ? "Your organization controls a district."
                                              : "Build enough standing and cash to take control of a district.",
                                 .picture = "images/a4.png",
                                 .tint = look::ACCENT});
        y = page::sectionHeader(content, y, "DISTRICT CONTROL");
        y = look::card(content, y, width,
                       {.lines = {{.text = "Weekly territory income",
                                   .value = held ? dollars(catalog::DISTRICT_INCOME) : "$0"},
                                  {"Protection and upkeep", held ? color::bad : color::textDim,
                                   held ? "-" + dollars(catalog::DISTRICT_UPKEEP) : "$0"},
                                  {held ? "+3 police heat each week" : "Control increases police attention"}}});
        if (!held) {
            bool known = career.xp >= catalog::UNDERWORLD_FIGURE, rich = me.cash >= catalog::DISTRICT_COST;
            y = look::button(content, y, width,
                             {.label = !known ? "UNLOCK AT UNDERWORLD FIGURE · 1500 XP"
                                       : rich ? "CLAIM DISTRICT · $500,000"
                                              : "NEED $500,000",
                              .disabled = !career.running() || !known || !rich || me.jailed(),
                              .onTap = [this] { answer(store::claimTerritory(db(), who())); }});
        }
        return look::text(content, y, width,
                          "A district earns income automatically during active career weeks. Its upkeep is charged "
                          "after the regular operations bill; unpaid crew wages reduce loyalty.");
    }
};

const scenes::Entry<CriminalOrg> entry("criminalorg");

} // namespace
} // namespace game::criminal_career
