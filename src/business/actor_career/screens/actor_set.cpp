// ON SET: rehearse, shoot scene by scene, and keep the director happy.
#include "business/actor_career/look.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "ui/words.h"

#include <algorithm>

namespace game::actor_career {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

struct Grade {
    const char* name;
    Color tint;
};
Grade grade(int quality) {
    return quality >= 85   ? Grade{"BRILLIANT", color::good}
           : quality >= 70 ? Grade{"STRONG", color::good}
           : quality >= 55 ? Grade{"GOOD", color::text}
           : quality >= 40 ? Grade{"FLAT", look::ACCENT}
                           : Grade{"WEAK", color::bad};
}

class ActorSet : public ListScene {
    std::optional<store::Contract> work;
    career::Record me;
    std::string unit;

    Header header() override {
        int64_t id = params()["id"].whole();
        work = id > 0 ? store::contract(db(), who(), id) : store::onSet(db(), who());
        me = career::record(db(), who());
        return {"ON SET", {.onBack = [this] { goBack("actorcareer"); }, .energy = me.energy}};
    }

    double draw(Group& content, double width) override {
        if (!work)
            return page::blank(content, width, 0, "This production is not on the call sheet.", icons::get("video"),
                               look::ACCENT);
        unit = work->kind == "tv" ? "episode" : "scene";
        look::Card head{.chips = {{look::kind(model::type(work->type))}, {work->size, look::RED}},
                        .sign = look::poster(work->title, work->genre),
                        .signHigh = look::POSTER,
                        .title = work->title,
                        .titleSize = 20,
                        .lines = {{work->maker + " · " + i18n::format("dir. #", work->director) + " · " +
                                   look::genre(work->genre) + " · " + i18n::format("With #", work->costar)}}};
        if (work->season > 1) head.chips.push_back({"SEASON " + std::to_string(work->season), color::blue});
        double y = timeline(content, look::card(content, 0, width, head), width);
        if (work->phase == "fired")
            return look::card(
                content, y, width,
                {.lines = {{"You were fired from this production. The part was recast.", color::bad}}});
        y = progress(content, y, width);
        if (auto current = store::currentEvent(db(), who()); current && current->contract.id == work->id)
            y = event(content, y, width, *current->event);
        if (work->phase == "rehearsal")
            y = rehearsals(content, y, width);
        else if (work->phase == "shooting")
            y = shooting(content, y, width);
        else
            y = look::card(content, y, width,
                           {.lines = {{work->phase == "post"
                                           ? "Wrapped. It comes out in " +
                                                 look::counted(std::max(0, work->release - me.abs()), "week") + "."
                                           : "Out now - see your filmography."}}});
        return dailies(content, y, width);
    }

    double timeline(Group& content, double y, double width) {
        static constexpr const char* STEPS[] = {"TABLE READ", "SHOOTING", "WRAP", "RELEASE"};
        constexpr double HEIGHT = 56;
        int now = work->phase == "rehearsal" ? 0 : work->phase == "shooting" ? 1 : work->phase == "post" ? 2 : 3;
        double step = width / 4;
        for (int i = 0; i < 3; i++)
            kit::rect(content, step * (i + 0.5), y + 15, step, 2, i < now ? look::ACCENT : color::outline);
        for (int i = 0; i < 4; i++) {
            double x = step * (i + 0.5), r = i == now ? 8 : 6;
            kit::rect(content, x - r, y + 16 - r, 2 * r, 2 * r, i <= now ? look::ACCENT : color::outline, r);
            kit::label(content, STEPS[i], x, y + 38,
                       {.font = font::black,
                        .size = 9,
                        .color = i == now ? look::ACCENT : color::textDim,
                        .centred = true,
                        .fit = step - 4});
        }
        return y + HEIGHT;
    }

    double progress(Group& content, double y, double width) {
        Color mood = work->mood >= 60 ? color::good : work->mood >= 35 ? look::ACCENT : color::bad;
        int left = work->scenesLeft();
        bool shooting = work->phase == "shooting";
        look::Card feelings{.lines = {{"DIRECTOR'S MOOD", color::textDim, std::to_string(work->mood) + " / 100"}},
                            .progress = work->mood / 100.0,
                            .progressColor = mood};
        if (shooting && work->mood < 30)
            feelings.lines.push_back(
                {"Careful: below " + std::to_string(catalog::FIRED_MOOD) + " at the end of a week, you're fired.",
                 color::bad});
        y = look::card(content, y, width, feelings);
        std::string performance = work->takes > 0 ? std::to_string(work->performance()) + "/100" : "-";
        return look::card(
            content, y, width,
            {.lines = {{unit == "scene" ? "SCENES" : "EPISODES", color::textDim,
                        std::to_string(work->scenesDone) + " / " + std::to_string(work->scenes)},
                       {"Performance " + performance + " · preparation " + (work->prep >= 0 ? "+" : "") +
                        std::to_string(work->prep) + " · this week: " + look::counted(left, unit) + " to shoot"}},
             .progress = double(work->scenesDone) / std::max(1, work->scenes),
             .progressColor = look::RED});
    }

    double event(Group& content, double y, double width, const catalog::Event& event) {
        y = page::sectionHeader(content, y, "ON SET TODAY");
        std::vector<look::Button> answers;
        for (int i = 0; i < 2; i++)
            answers.push_back({.label = std::string(event.choices[size_t(i)].label),
                               .paint = i == 0 ? look::RED : color::blue,
                               .onTap = [this, i] { answer(store::answer(db(), who(), i)); }});
        return look::card(
            content, y, width,
            {.title = std::string(event.name),
             .titleColor = look::ACCENT,
             .lines = {{model::fill(std::string(event.text), work->costar, work->director), color::text}},
             .buttons = answers});
    }

    double rehearsals(Group& content, double y, double width) {
        y = page::sectionHeader(content, y, "TABLE READ & REHEARSALS");
        bool known = work->rehearsed >= 2;
        return look::card(
            content, y, width,
            {.lines = {{"The shoot starts next week. Every rehearsal makes your takes better and the director "
                        "happier (" +
                        std::to_string(work->rehearsed) + " / 2)."}},
             .buttons = {
                 {.label = known ? "YOU KNOW THE SCRIPT" : words::forEnergy("REHEARSE", catalog::REHEARSE_ENERGY),
                  .disabled = known || me.energy < catalog::REHEARSE_ENERGY,
                  .onTap = [this] { answer(store::rehearse(db(), who(), work->id)); }}}});
    }

    double shooting(Group& content, double y, double width) {
        if (work->scenesLeft() == 0) {
            y = page::sectionHeader(content, y, "THIS WEEK IS SHOT");
            return look::text(content, y, width,
                              unit == "scene"
                                  ? "The schedule for this week is done. The next scenes are next week."
                                  : "The schedule for this week is done. The next episodes are next week.");
        }
        y = page::sectionHeader(content, y, unit == "scene" ? "SHOOT THE NEXT SCENE" : "SHOOT THE NEXT EPISODE");
        model::Profile player = store::player(db(), who());
        for (const catalog::Approach& approach : catalog::APPROACHES) {
            std::string expected = "~" +
                                   std::to_string(model::expected(approach, player, work->genre, work->prep)) +
                                   (approach.spread > 10 ? " ±" + std::to_string(approach.spread) : "");
            y = look::card(content, y, width,
                           {.title = std::string(approach.id),
                            .lines = {{std::string(approach.note), color::textDim, expected},
                                      {"Trains " + std::string(approach.move)}},
                            .buttons = {{.label = words::forEnergy("SHOOT", approach.energy),
                                         .paint = look::RED,
                                         .disabled = me.energy < approach.energy,
                                         .onTap = [this, id = approach.id] { take(id); }}}});
        }
        return y;
    }

    void take(std::string_view approach) {
        store::Taken taken = store::take(db(), who(), work->id, approach);
        if (taken) {
            taken.message = std::string("Take: ") + grade(taken.quality).name + " (" +
                            std::to_string(taken.quality) + ")" +
                            (taken.learned.empty() ? "" : " · +1 " + taken.learned) +
                            (taken.wrapped ? " · THAT'S A WRAP!" : "");
            taken.good = taken.quality >= 55;
        }
        answer(taken);
    }

    double dailies(Group& content, double y, double width) {
        std::vector<store::Take> takes = store::takes(db(), who(), work->id, 10);
        if (takes.empty()) return y;
        y = page::sectionHeader(content, y, "THE DAILIES");
        constexpr double ROW = 32;
        kit::surface(content, 0, y, width, ROW * double(takes.size()) + 12, {.paint = color::surfaceRaised});
        double middle = y + 6 + ROW / 2;
        for (const store::Take& take : takes) {
            Grade mark = grade(take.quality);
            Ref<Label> result =
                kit::label(content, std::string(mark.name) + " " + std::to_string(take.quality), width - 16, middle,
                           {.font = font::black, .size = 12, .color = mark.tint, .anchorX = 1, .anchorY = 0.5});
            kit::label(content,
                       engine::utf8::upper(unit) + " " + std::to_string(take.number) + " · " +
                           (take.approach == "MISSED" ? "SHOT WITHOUT YOU" : take.approach),
                       16, middle,
                       {.font = font::semi,
                        .size = 12,
                        .color = color::textDim,
                        .anchorY = 0.5,
                        .fit = width - 40 - result->width()});
            middle += ROW;
        }
        return y + ROW * double(takes.size()) + 12 + page::GAP;
    }
};

const scenes::Entry<ActorSet> entry("actor_set", "SELECT id FROM actor_contract ORDER BY id DESC");

} // namespace
} // namespace game::actor_career
