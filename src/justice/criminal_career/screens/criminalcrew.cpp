// CREW & LOYALTY: who belongs to it, who comes along to the next job, and who would join.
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

constexpr i18n::TextOf<"has left the crew"> LEFT = "LEFT";

class CriminalCrew : public ListScene {
    career::Record me;

    Header header() override {
        me = career::record(db(), who());
        return {"CREW & LOYALTY", {.onBack = [this] { leaveTo("criminalcareer"); }, .cash = me.cash}};
    }

    double draw(Group& content, double width) override {
        store::CriminalCareerRecord career = store::read(db(), who());
        std::vector<store::CrewMember> crew = store::crew(db(), who());
        bool jailed = me.jailed();
        int ready = int(std::ranges::count_if(crew, &store::CrewMember::ready)),
            capacity = model::crewCapacity(career.xp, career.path);
        double y = look::text(content, 0, width,
                              jailed ? "Crew management pauses while you are in prison."
                                     : "Crew improve job odds. Assigned members take part in the next job; low "
                                       "loyalty or unpaid wages can cost you a member.");
        y = page::sectionHeader(content, y,
                                "ACTIVE CREW · " + std::to_string(ready) + " / " + std::to_string(capacity));
        for (const store::CrewMember& member : crew) y = row(content, y, width, member, jailed);

        y = page::sectionHeader(content, y + 8, "RECRUITABLE CONTACTS");
        for (const catalog::Member& member : catalog::CREW) {
            auto known = std::ranges::find(crew, member.id, &store::CrewMember::id);
            bool before = known != crew.end();
            if (before && known->status != "left") continue;
            int64_t price = store::signOn(member.pay);
            y = look::card(
                content, y, width,
                {.chips = {{std::string(member.role), color::blue}},
                 .sign = look::face(member.id),
                 .title = std::string(member.name),
                 .lines = {{"skill " + std::to_string(member.skill) + " · sign-on " + dollars(double(price))}},
                 .buttons = {{.label = before ? "REHIRE" : "RECRUIT",
                              .disabled = !career.running() || jailed || ready >= capacity || me.cash < price,
                              .onTap = [this, id = member.id] { answer(store::recruit(db(), who(), id)); }}}});
        }
        return y;
    }

    double row(Group& content, double y, double width, const store::CrewMember& member, bool jailed) {
        bool away = !member.ready();
        return look::card(
            content, y, width,
            {.chips = {{member.role, color::blue}},
             .sign = look::face(member.id),
             .title = member.name,
             .titleColor = away ? color::textDim : color::text,
             .lines = {{"skill " + std::to_string(member.skill) + " · loyalty " + std::to_string(member.loyalty) +
                        " · " + dollars(double(member.pay)) + "/wk"}},
             .progress = member.loyalty / 100.0,
             .progressColor = member.loyalty < 25 ? color::bad : look::ACCENT,
             .buttons = {{.label = member.status == "jailed" ? "IN PRISON"
                                   : away                    ? std::string(LEFT)
                                   : member.assigned         ? "ASSIGNED"
                                                             : "ASSIGN",
                          .paint = member.assigned ? color::accent : color::gray,
                          .disabled = away || jailed,
                          .onTap = [this, id = member.id] { answer(store::assignCrew(db(), who(), id)); }}}});
    }
};

const scenes::Entry<CriminalCrew> entry("criminalcrew");

} // namespace
} // namespace game::criminal_career
