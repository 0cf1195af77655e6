// PRODUCER CAREER: where it stands, what is in the works, and the doors to everything else.
#include "business/producer_career/store.h"
#include "business/sidecareer/bill.h"
#include "business/sidecareer/look.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "ui/listscene.h"

#include <algorithm>

namespace game::producer_career {

using functions::dollars;

namespace {

using namespace ui;
namespace color = theme::color;
namespace look = sidecareer::look;

class ProducerCareer : public ListScene {
    store::CareerRecord career;
    career::Record me;
    std::vector<store::StaffMember> staff;

    Header header() override {
        career = store::read(db(), who());
        me = career::record(db(), who());
        staff = store::staff(db(), who());
        return {"PRODUCER CAREER", {.onBack = [this] { goBack("home"); }, .cash = me.cash}};
    }

    double draw(Group& content, double width) override {
        model::CareerRank rank = model::rank(career.xp);
        bool jailed = me.jailed(), ended = !career.ending.empty();
        double y = look::standing(content, 0, width,
                                  {.status = ended ? "CAREER ENDED · " + engine::utf8::upper(career.ending)
                                             : !career.active ? "NOT ENROLLED"
                                             : jailed         ? "ACTIVE · THE STUDIO IS CLOSED"
                                                              : "IN BUSINESS",
                                   .statusColor = ended ? color::bad : look::ACCENT,
                                   .rank = rank.name,
                                   .xp = career.xp,
                                   .rankXp = rank.xp,
                                   .nextXp = rank.nextXp,
                                   .more = std::string(model::path(career.path).name),
                                   .below = "Reputation " + std::to_string(career.reputation) + " · Pressure " +
                                            std::to_string(career.heat) + " / 100",
                                   .picture = "images/headphones.png"});
        if (!career.lastEvent.empty())
            y = look::card(content, y, width, {.lines = {{career.lastEvent, color::text}}});
        if (career.active) y = inProgress(content, y, width);
        if (!ended) y = career.active ? enrolled(content, y, width, jailed) : joining(content, y, width);
        return record(content, y, width);
    }

    double record(Group& content, double y, double width) {
        y = page::sectionHeader(content, y, "CAREER RECORD");
        size_t recordings = store::catalog(db(), who()).size();
        return look::card(
            content, y, width,
            {.lines = {{.text = "Productions delivered", .value = std::to_string(career.productions)},
                       {.text = "Deadlines missed", .value = std::to_string(career.missed)},
                       {.text = "Operations debt", .value = dollars(career.debt)},
                       {.text = "Staff",
                        .value = std::to_string(staff.size()) + " / " +
                                 std::to_string(model::staffCapacity(career.xp, career.path))},
                       {.text = "Catalog",
                        .value = std::to_string(recordings) + (recordings == 1 ? " recording" : " recordings")}}});
    }

    double inProgress(Group& content, double y, double width) {
        std::vector<store::Commission> works = store::productions(db(), who());
        if (works.empty()) return y;
        y = page::sectionHeader(content, y, "IN PROGRESS");
        for (const store::Commission& work : works) {
            double speed = model::jobSpeed(*work.job, me.prod, staff, career.studioTier, career.path);
            y = look::card(content, y, width,
                           {.chips = {{std::string(work.job->type), color::blue}},
                            .title = std::string(work.job->name),
                            .lines = {{i18n::format("For #", work.artist), color::textDim,
                                       dollars(store::payout(me.level, double(work.pay)))},
                                      {"Due in " + std::to_string(work.weeksLeft) +
                                       (work.weeksLeft == 1 ? " week" : " weeks")}},
                            .progress = (work.progress + speed) / model::jobWork(*work.job)});
        }
        return y;
    }

    double joining(Group& content, double y, double width) {
        y = page::sectionHeader(content, y, "CHOOSE YOUR STARTING SPECIALTY");
        auto [least, most] = sidecareer::payAt(catalog::JOBS, career.xp);
        int64_t costs = sidecareer::costs(db(), who(), true), best = store::payout(me.level, most);
        y = look::text(content, y, width,
                       "Running a studio costs " + dollars(costs) + " a week, and more as you get richer.",
                       costs > best ? color::bad : color::textDim);
        y = look::text(content, y, width,
                       "At your rank a production pays " + dollars(store::payout(me.level, least)) + " to " +
                           dollars(best) + ".");
        return look::specialties(
            content, y, width,
            {.paths = catalog::PATHS, .xp = career.xp, .costs = costs, .choose = [this](std::string_view path) {
                 answer(store::join(db(), who(), path));
             }});
    }

    double enrolled(Group& content, double y, double width, bool jailed) {
        const catalog::Event* event = store::currentEvent(db(), who());
        int64_t price = model::publicistCost(sidecareer::weeklyBill(double(me.cash)));
        return look::running(
            content, y, width,
            {.decision = event ? std::string(event->name) : "",
             .decisionScene = "producerevent",
             .doors = {{"OPEN WORK BOARD", "producerjobs", "briefcase", color::accent},
                       {"STUDIO STAFF", "producerstaff", "staff", color::blue},
                       {"STUDIO & CATALOG", "producerstudio", "producer", color::purple}},
             .relief = {.label = "HIRE A PUBLICIST · " + dollars(price) + " · EASE PRESSURE",
                        .paint = color::gray,
                        .disabled = career.heat <= 0 || jailed || me.cash < price,
                        .onTap = [this] { answer(store::publicist(db(), who())); }},
             .costs = jailed ? "Weekly costs pause closed sessions"
                             : "Operations " + dollars(sidecareer::costs(db(), who())) + " · staff " +
                                   dollars(model::payroll(staff, career.path)) + " · studio upkeep " +
                                   dollars(model::weeklyUpkeep(career)),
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

const scenes::Entry<ProducerCareer> entry("producercareer");

} // namespace
} // namespace game::producer_career
