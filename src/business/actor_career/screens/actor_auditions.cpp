// AUDITIONS: the week's board. Prepare, audition, come back when they call, and read the offers.
#include "business/actor_career/look.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "ui/words.h"

#include <cmath>

namespace game::actor_career {

namespace {

using namespace ui;
namespace color = theme::color;

class ActorAuditions : public ListScene {
    career::Record me;
    model::Profile player;

    Header header() override {
        me = career::record(db(), who());
        player = store::player(db(), who());
        return {"AUDITIONS", {.onBack = [this] { goBack("actorcareer"); }, .energy = me.energy}};
    }

    double draw(Group& content, double width) override {
        double y = look::text(content, 0, width,
                              "ACTING " + std::to_string(player.acting) + " · popularity " +
                                  functions::plain(std::floor(player.popularity)) + " · agent tier " +
                                  std::to_string(player.agentTier) + " · new auditions every week");
        std::vector<store::Audition> board = store::board(db(), who());
        if (board.empty())
            return page::blank(content, width, y, "The board is empty", icons::get("video"), look::ACCENT,
                               "Auditions are for those who have begun to act.");
        for (const store::Audition& row : board) y = look::card(content, y, width, card(row));
        return look::text(
            content, y, width,
            "Prepare to raise the odds. Big projects call you back before they make an offer. Offers wait " +
                std::to_string(catalog::OFFER_WEEKS) + " weeks.");
    }

    look::Card card(const store::Audition& row) {
        const catalog::Type& type = model::type(row.type);
        look::Chip stage = row.stage == "open"       ? look::Chip{"OPEN AUDITION", color::blue}
                           : row.stage == "callback" ? look::Chip{"CALLBACK", look::ACCENT}
                           : row.stage == "offer"    ? look::Chip{"OFFER", color::good}
                                                     : look::Chip{"NOT THIS TIME", color::bad};
        look::Card card{
            .chips = {stage, {look::kind(type), color::textDim}, {row.size, look::RED}},
            .sign = look::poster(row.title, row.genre),
            .signHigh = look::POSTER,
            .title = row.title,
            .lines = {{row.maker + " · " + i18n::format("dir. #", row.director) + " · " + look::genre(row.genre)},
                      {i18n::format("With #", row.costar) + (row.note.empty() ? "" : " · " + row.note)},
                      {look::terms(row), color::good},
                      {schedule(row)}}};
        if (row.stage == "offer" || row.stage == "callback") card.lines.push_back(look::deadline(row, me.abs()));
        if (row.stage == "offer") {
            card.buttons = {{.label = "VIEW OFFER", .paint = color::good, .onTap = [this, slot = row.slot] {
                                 leaveTo("actor_contract", {{"slot", slot}});
                             }}};
            return card;
        }
        if (row.stage == "failed") {
            if (row.note.empty()) card.lines.push_back({"They went another way. New auditions next week."});
            return card;
        }
        if (std::string why = model::locked(type, player); !why.empty()) {
            card.lines.push_back({why, color::bad});
            return card;
        }
        card.lines.push_back({"Needs ACTING " + std::to_string(row.required),
                              player.acting < row.required ? color::bad : color::textDim,
                              "odds " + std::to_string(store::odds(row, player)) + "%"});
        card.buttons = {
            {.label = row.prepared ? "PREPARED" : words::forEnergy("PREPARE", catalog::PREPARE_ENERGY),
             .paint = color::blue,
             .disabled = row.prepared || me.energy < catalog::PREPARE_ENERGY,
             .onTap = [this, slot = row.slot] { answer(store::prepare(db(), who(), slot)); }},
            {.label = words::forEnergy(row.stage == "callback" ? "CALLBACK" : "AUDITION", catalog::AUDITION_ENERGY),
             .paint = look::RED,
             .disabled = me.energy < catalog::AUDITION_ENERGY,
             .onTap = [this, slot = row.slot] { answer(store::tryAudition(db(), who(), slot)); }}};
        return card;
    }

    static std::string schedule(const store::Audition& row) {
        if (row.kind != "tv") return look::counted(row.weeks, "week") + " of shooting";
        return (row.episodes == 1 ? "1 week of shooting" : "Records 2 episodes a week") +
               (row.options > 0 ? " · " + look::counted(row.options, "more season option") : std::string()) +
               (row.exclusive ? " · EXCLUSIVE" : "");
    }
};

const scenes::Entry<ActorAuditions> entry("actor_auditions");

} // namespace
} // namespace game::actor_career
