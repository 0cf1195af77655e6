// WORK BOARD: this week's commissions, one of which can be booked.
#include "business/producer_career/store.h"
#include "business/sidecareer/look.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "ui/icons.h"
#include "ui/listscene.h"

namespace game::producer_career {

namespace {

using namespace ui;
namespace color = theme::color;
namespace look = sidecareer::look;

class ProducerJobs : public ListScene {
    Header header() override {
        bool running = store::read(db(), who()).running();
        return {"WORK BOARD",
                {.onBack = [this] { leaveTo("producercareer"); }},
                running ? "images/cassette.png" : "",
                page::accent::gold};
    }

    double draw(Group& content, double width) override {
        store::CareerRecord career = store::read(db(), who());
        career::Record me = career::record(db(), who());
        if (!career.running())
            return page::blank(content, width, 0, "Your producer career is inactive.", icons::get("producer"),
                               page::accent::gold);
        if (me.jailed()) return look::text(content, 0, width, "The studio is closed while you are away.");
        double y =
            look::text(content, 0, width,
                       career.booked ? "You already booked a session this week. New commissions arrive next week."
                                     : "One commission a week. The work advances by itself every week until it is "
                                       "delivered or the deadline passes.");
        std::vector<store::Commission> board = store::board(db(), who());
        if (board.empty())
            return look::card(
                content, y, width,
                {.title = "No commissions on the board", .lines = {{"The next weekly cycle brings new work."}}});
        for (const store::Commission& work : board) {
            const catalog::Job& job = *work.job;
            y = look::card(content, y, width,
                           {.chips = {{std::string(job.type), color::blue}, {work.genre, color::purple}},
                            .title = std::string(job.name),
                            .lines = {{i18n::format("For #", work.artist), color::textDim,
                                       functions::dollars(store::payout(me.level, double(work.pay)))},
                                      {std::to_string(job.deadline) + (job.deadline == 1 ? " week" : " weeks") +
                                           " · quality wanted " + functions::fixed(model::jobExpectation(job), 1),
                                       color::textDim, "+" + std::to_string(job.xp) + " XP"}},
                            .buttons = {{.label = career.booked ? "BOOKED" : "BOOK",
                                         .disabled = career.booked,
                                         .onTap = [this, slot = work.slot] { book(slot); }}}});
        }
        return y;
    }

    void book(int slot) {
        Outcome outcome = store::takeJob(db(), who(), slot);
        outcome ? leaveTo("producercareer") : answer(outcome);
    }
};

const scenes::Entry<ProducerJobs> entry("producerjobs");

} // namespace
} // namespace game::producer_career
