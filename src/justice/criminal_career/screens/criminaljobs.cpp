// JOB BOARD: one of three jobs a week, done in one of three ways.
#include "core/numbers.h"
#include "justice/criminal_career/look.h"
#include "ui/icons.h"
#include "ui/listscene.h"

namespace game::criminal_career {

using functions::dollars;

namespace {

using namespace ui;
using catalog::Approach;
namespace color = theme::color;

class CriminalJobs : public ListScene {
    Header header() override {
        return {"JOB BOARD", {.onBack = [this] { leaveTo("criminalcareer"); }}};
    }

    double draw(Group& content, double width) override {
        store::CriminalCareerRecord career = store::read(db(), who());
        model::Team team = model::team(store::crew(db(), who()));
        double y =
            look::text(content, 0, width,
                       "Assigned crew: " + std::to_string(team.count) + " · average skill " +
                           std::to_string(team.average()) + " · current heat " + std::to_string(career.heat));
        if (!career.running())
            return page::blank(content, width, y, "Your criminal career is inactive.", icons::get("crime"),
                               page::accent::pink);
        if (career::record(db(), who()).jailed())
            return look::text(content, y, width, "You cannot run jobs while in prison.");
        if (career.worked)
            return look::text(content, y, width,
                              "You have already committed a criminal action this week. New contracts arrive next "
                              "week.");
        std::vector<store::BoardJob> board = store::jobs(db(), who());
        if (board.empty())
            return look::card(
                content, y, width,
                {.title = "No jobs available", .lines = {{"The next weekly cycle will bring new opportunities."}}});
        for (const store::BoardJob& offer : board) {
            const catalog::Job& job = *offer.job;
            look::Card card{
                .title = std::string(job.name),
                .lines = {{"risk " + std::to_string(job.risk) + "% · difficulty " + std::to_string(job.difficulty),
                           color::textDim, dollars(double(offer.cash))},
                          {"Choose your approach", color::textDim, "+" + std::to_string(job.xp) + " XP"}}};
            constexpr Color PAINTS[] = {color::blue, color::accent, look::RED};
            for (size_t i = 0; i < catalog::APPROACHES.size(); i++) {
                auto approach = Approach(i);
                int chance = model::jobChance(job, team.average(), career.heat, career.path, approach);
                card.buttons.push_back(
                    {.label = std::string(catalog::APPROACHES[i]) + " · " + std::to_string(chance) + "%",
                     .paint = PAINTS[i],
                     .onTap = [this, slot = offer.slot, approach] { take(slot, approach); }});
            }
            y = look::card(content, y, width, card);
        }
        return y;
    }

    void take(int slot, Approach approach) {
        store::JobOutcome outcome = store::takeJob(db(), who(), slot, approach);
        if (!outcome) return answer(outcome);
        leaveTo(outcome.arrested ? "court" : "criminalcareer");
    }
};

const scenes::Entry<CriminalJobs> entry("criminaljobs");

} // namespace
} // namespace game::criminal_career
