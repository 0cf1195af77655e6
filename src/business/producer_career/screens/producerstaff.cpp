// STUDIO STAFF: who works there, and who would.
#include "business/producer_career/store.h"
#include "business/sidecareer/look.h"
#include "career/record.h"
#include "core/numbers.h"
#include "ui/listscene.h"

#include <algorithm>
#include <array>

namespace game::producer_career {

namespace {

using namespace ui;
namespace color = theme::color;
namespace look = sidecareer::look;

class ProducerStaff : public ListScene {
    career::Record me;

    Header header() override {
        me = career::record(db(), who());
        return {"STUDIO STAFF", {.onBack = [this] { leaveTo("producercareer"); }, .cash = me.cash}};
    }

    double draw(Group& content, double width) override {
        store::CareerRecord career = store::read(db(), who());
        std::vector<store::StaffMember> all = store::staff(db(), who(), true);
        bool jailed = me.jailed();
        int ready = int(std::ranges::count(all, "ready", &store::StaffMember::status));
        int capacity = model::staffCapacity(career.xp, career.path);
        double y =
            look::text(content, 0, width,
                       jailed ? "Staff management pauses while you are away."
                              : "Engineers speed the work, Mixers and Vocal producers lift the quality. A missed "
                                "payroll costs loyalty.");
        y = page::sectionHeader(content, y,
                                "ON STAFF · " + std::to_string(ready) + " / " + std::to_string(capacity));
        for (const store::StaffMember& member : all) {
            if (member.status != "ready") continue;
            y = look::card(content, y, width,
                           {.chips = {{member.role, color::blue}},
                            .sign = face(member.id),
                            .title = member.name,
                            .lines = {{"Skill " + std::to_string(member.skill) + " · loyalty " +
                                           std::to_string(member.loyalty),
                                       color::textDim, functions::dollars(member.pay) + " a week"}},
                            .progress = member.loyalty / 100.0,
                            .buttons = {{.label = "FIRE",
                                         .paint = color::gray,
                                         .disabled = jailed,
                                         .onTap = [this, id = member.id] { answer(store::fire(db(), who(), id)); },
                                         .twice = true}}});
        }
        y = page::sectionHeader(content, y + 8, "HIRING POOL");
        for (const catalog::Member& member : catalog::STAFF) {
            auto known = std::ranges::find(all, member.id, &store::StaffMember::id);
            if (known != all.end() && known->status == "ready") continue;
            bool before = known != all.end();
            int64_t price = store::signOn(member.pay);
            y = look::card(
                content, y, width,
                {.chips = {{std::string(member.role), color::blue}},
                 .sign = face(member.id),
                 .title = std::string(member.name),
                 .lines = {{"Skill " + std::to_string(member.skill) + (before ? " · available again" : ""),
                            color::textDim, functions::dollars(member.pay) + " a week"}},
                 .buttons = {{.label = (before ? "REHIRE · $" : "HIRE · $") + functions::comma(price),
                              .disabled = !career.running() || jailed || ready >= capacity || me.cash < price,
                              .onTap = [this, id = member.id] { answer(store::recruit(db(), who(), id)); }}}});
        }
        return y;
    }

    static look::Sign face(int id) {
        constexpr std::array WOMEN{2, 3, 6, 8};
        return look::face("studio " + std::to_string(id), std::ranges::count(WOMEN, id) ? 2 : 1);
    }
};

const scenes::Entry<ProducerStaff> entry("producerstaff");

} // namespace
} // namespace game::producer_career
