// ACTOR CAREER: where it stands, what is being shot or shown, and the way to the next part.
#include "business/actor_career/look.h"
#include "business/sidecareer/bill.h"
#include "career/record.h"
#include "character/skills/model.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "ui/icons.h"
#include "ui/listscene.h"

#include <algorithm>

namespace game::actor_career {

namespace {

using namespace ui;
namespace color = theme::color;

class ActorCareer : public ListScene {
    store::CareerRecord career;
    model::Profile player;
    career::Record me;

    Header header() override {
        career = store::read(db(), who());
        player = store::player(db(), who());
        me = career::record(db(), who());
        return {"ACTOR CAREER", {.onBack = [this] { goBack("home"); }, .energy = me.energy}};
    }

    double draw(Group& content, double width) override {
        model::CareerRank rank = model::rank(career.xp);
        double y = look::standing(content, 0, width,
                                  {.status = career.active        ? "IN THE BUSINESS"
                                             : career.credits > 0 ? "ON A BREAK"
                                                                  : "NOT ENROLLED",
                                   .statusColor = career.active ? look::ACCENT : color::textDim,
                                   .rank = rank.name,
                                   .xp = career.xp,
                                   .rankXp = rank.xp,
                                   .nextXp = rank.nextXp,
                                   .below = std::string(model::agent(career.agent).name) + " · Reputation " +
                                            std::to_string(career.reputation) + " · Earned " +
                                            look::money(double(career.earned)),
                                   .picture = "images/clapper.png"});
        if (career.active) {
            if (auto current = store::currentEvent(db(), who()))
                y = look::button(
                    content, y, width,
                    {.label = "ON SET: " + engine::utf8::upper(i18n::tr(std::string(current->event->name))),
                     .paint = look::RED,
                     .onTap = [this, id = current->contract.id] {
                         leaveTo("actor_set", {{"id", id}});
                     }});
            if (!career.lastEvent.empty())
                y = look::card(content, y, width, {.lines = {{career.lastEvent, color::text}}});
            y = doors(content, projects(content, y, width), width);
        }
        y = skill(content, y, width);
        return career.active ? leaving(content, y, width) : joining(content, y, width);
    }

    double skill(Group& content, double y, double width) {
        y = page::sectionHeader(content, y, "YOUR SKILL");
        std::vector<look::Line> moves;
        for (std::string_view move : skills::model::ACTING.moves)
            moves.push_back(
                {.text = std::string(move),
                 .value = std::to_string(player.moves[move]) + " / " + std::to_string(skills::model::MAX_MOVE)});
        return look::card(
            content, y, width,
            {.title = "ACTING " + std::to_string(player.acting),
             .titleSize = 22,
             .lines = moves,
             .progress = player.acting / double(skills::model::MAX_SKILL),
             .buttons = {{.label = "TRAIN", .paint = color::blue, .onTap = [this] {
                              leaveTo("skills_practice", {{"skill", "acting"}, {"back", "actorcareer"}});
                          }}}});
    }

    double joining(Group& content, double y, double width) {
        bool ready = player.acting >= catalog::ACTING_TO_JOIN;
        int64_t bill = model::weeklyBill(double(me.cash), sidecareer::share(db(), who(), 1));
        const catalog::Type& first = catalog::TYPES[0];
        return look::card(
            content, y, width,
            {.lines =
                 {{"Start with commercials and cameos, audition your way to sitcoms and studio films, sign with an "
                   "agent and become a star. Movies pay a fee and a share of the box office; series pay by the "
                   "episode."},
                  {"Your entourage costs " + look::money(double(bill)) + " a week, and more as you get richer."},
                  {"A commercial pays " + look::money(first.minPay) + " to " + look::money(first.maxPay) + "."},
                  {ready ? "You are ready for your first audition."
                         : "Needs ACTING " + std::to_string(catalog::ACTING_TO_JOIN) + " - you have " +
                               std::to_string(player.acting) + ".",
                   ready ? color::good : color::bad}},
             .buttons = {{.label = "START ACTING · " + look::money(double(bill)) + " A WEEK",
                          .disabled = !ready,
                          .onTap = [this] { answer(store::join(db(), who())); }}}});
    }

    double projects(Group& content, double y, double width) {
        std::vector<store::Contract> running = store::contracts(db(), who(), true);
        if (running.empty()) return y;
        y = page::sectionHeader(content, y, "YOUR PROJECTS");
        for (const store::Contract& work : running) {
            bool onSet = work.phase == "rehearsal" || work.phase == "shooting";
            auto [phase, detail] = state(work);
            look::Card card{
                .chips = {{phase}},
                .sign = look::poster(work.title, work.genre),
                .signHigh = look::POSTER,
                .title = work.title,
                .lines = {{std::string(model::type(work.type).name) + " · " + work.size + " · " + work.maker},
                          {detail}}};
            if (onSet) {
                card.progress = double(work.scenesDone) / std::max(1, work.scenes);
                card.progressColor = look::RED;
                card.onTap = [this, id = work.id] { leaveTo("actor_set", {{"id", id}}); };
            }
            y = look::card(content, y, width, card);
        }
        return y;
    }

    std::pair<std::string, std::string> state(const store::Contract& work) const {
        if (work.phase == "post")
            return {"IN POST-PRODUCTION", "Out in " + look::counted(std::max(1, work.release - me.abs()), "week") +
                                              " · critics' preview " + std::to_string(work.reviews) + "/100"};
        if (work.phase == "release")
            return {"IN CINEMAS", "Box office " + look::money(double(work.gross)) + " · week " +
                                      std::to_string(work.weeksOut + 1) + " · reviews " +
                                      std::to_string(work.reviews) + "/100"};
        if (work.phase == "airing")
            return {"ON AIR", std::to_string(work.aired) + " / " + std::to_string(work.episodes) +
                                  " aired · rating " +
                                  (work.aired > 0 ? functions::fixed(work.ratingSum / work.aired, 1) : "-")};
        return {work.phase == "rehearsal" ? "TABLE READ & REHEARSALS" : "SHOOTING",
                std::to_string(work.scenesDone) + " / " +
                    look::counted(work.scenes, work.kind == "tv" ? "episode" : "scene") + " · director's mood " +
                    std::to_string(work.mood)};
    }

    double doors(Group& content, double y, double width) {
        std::vector<store::Audition> board = store::board(db(), who());
        int offers = int(std::ranges::count(board, "offer", &store::Audition::stage));
        int callbacks = int(std::ranges::count(board, "callback", &store::Audition::stage));
        std::string waiting = offers      ? " · " + look::counted(offers, "OFFER") + " WAITING"
                              : callbacks ? " · " + look::counted(callbacks, "CALLBACK")
                                          : "";
        auto door = [this](const std::string& label, const char* scene, const char* icon, Color tint) {
            return page::GroupRow{.title = engine::utf8::upper(label),
                                  .icon = icons::get(icon),
                                  .tint = tint,
                                  .height = 54,
                                  .onTap = [this, scene] { leaveTo(scene); }};
        };
        page::GroupRow auditions = door("AUDITIONS" + waiting, "actor_auditions", "mic", look::RED);
        if (me.jailed()) auditions.onTap = {}, auditions.titleColor = color::textDim;
        return page::group(content, y, width,
                           {auditions,
                            door("AGENT · " + std::string(model::agent(career.agent).name), "actor_agent",
                                 "briefcase", color::blue),
                            door("FILMOGRAPHY · " + look::counted(career.credits, "CREDIT"), "actor_credits",
                                 "reels", color::purple)},
                           16)
            .bottom;
    }

    double leaving(Group& content, double y, double width) {
        int64_t bill = model::weeklyBill(double(me.cash), sidecareer::share(db(), who()));
        y = look::text(content, y, width,
                       "Weekly entourage (publicist, trainer, driver): " + look::money(double(bill)));
        return look::button(content, y, width,
                            {.label = "TAKE A BREAK FROM ACTING",
                             .paint = color::disabled,
                             .onTap = [this] { answer(store::leave(db(), who())); },
                             .twice = true});
    }
};

const scenes::Entry<ActorCareer> entry("actorcareer");

} // namespace
} // namespace game::actor_career
