// GOALS: what this career has reached and what is still to come, with how far it is.
#include "career/era.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "progress/goals/catalog.h"
#include "progress/liveops/store.h"
#include "ui/listscene.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace game::goals {

namespace {

using namespace ui;
using catalog::Goal;
namespace color = theme::color;
namespace font = theme::font;

constexpr Color COPPER{0.8, 0.52, 0.3}, PALE{0.75, 0.78, 0.84};

Color colorOf(catalog::Tier tier) {
    return tier == catalog::BRONZE ? COPPER : tier == catalog::SILVER ? PALE : page::accent::gold;
}

const char* medalOf(catalog::Tier tier) {
    return tier == catalog::BRONZE   ? "images/emoji/medal3.png"
           : tier == catalog::SILVER ? "images/emoji/medal2.png"
                                     : "images/emoji/medal1.png";
}

class Goals : public ListScene {
    std::set<std::string> done;
    metrics::CareerFigures figures;
    bool analog = false;

    Header header() override {
        auto keys = db().rows<std::string>("SELECT key FROM goal WHERE who = ?", who());
        done = {keys.begin(), keys.end()};
        figures = metrics::read(db(), who());
        analog = era::store::isAnalog(db(), who());
        return {"GOALS",
                {.onBack = [this] { goBack("stats_intro"); },
                 .subtitle = std::to_string(keys.size()) + " / " + std::to_string(catalog::GOALS.size())}};
    }

    double draw(Group& content, double width) override {
        double y = challenges(content, width);
        for (catalog::Tier tier : {catalog::GOLD, catalog::SILVER, catalog::BRONZE}) {
            y = caption(content, y, catalog::TIERS[tier - 1], colorOf(tier));
            for (bool reached : {false, true})
                for (const Goal& goal : catalog::GOALS)
                    if (goal.tier == tier && done.contains(goal.key) == reached)
                        y = row(content, y, width, goal, reached);
            y += 12;
        }
        return y - 12 - page::GAP;
    }

    static double caption(Group& content, double y, const std::string& text, Color color) {
        kit::label(content, text, 4, y, {.font = font::black, .size = 14, .color = color});
        return y + 26;
    }

    // What doesn't wait as long as a goal does.
    double challenges(Group& content, double width) {
        auto daily = liveops::store::daily(db(), who(), &figures);
        auto weekly = liveops::store::current(db(), who(), &figures);
        if (daily && daily->state != "open") daily.reset();
        if (!daily && !weekly) return 0;
        double y = caption(content, 0, "CHALLENGES", page::accent::pink);
        if (daily)
            y = ahead(content, y, width,
                      {.title = daily->text,
                       .progress = daily->progress,
                       .tint = page::accent::pink,
                       .state = i18n::format("today: $#", liveops::model::REWARD_CASH),
                       .place = place(liveops::model::daily(daily->key))});
        if (weekly)
            y = ahead(content, y, width,
                      {.title = weekly->text,
                       .progress = weekly->progress,
                       .tint = page::accent::pink,
                       .state = weekly->weeksLeft > 0 ? i18n::format("# {week|weeks} left", weekly->weeksLeft)
                                                      : "this week", // "last" also means the one before
                       .place = place(liveops::model::weekly(weekly->key))});
        return y + 12;
    }

    double row(Group& content, double y, double width, const Goal& goal, bool reached) {
        if (!reached) {
            double value = std::clamp(goal.figure(figures), 0.0, goal.threshold);
            return ahead(content, y, width,
                         {.title = goal.words(db(), who(), analog),
                          .progress = value / goal.threshold,
                          .tint = colorOf(goal.tier),
                          .state = state(goal, value),
                          .place = catalog::place(goal.metric),
                          .medal = medalOf(goal.tier)});
        }
        constexpr double CHECK = 18;
        page::row(content, y, width, HEIGHT);
        medal(content, y, medalOf(goal.tier), true);
        double right = width - 18;
        Ref<Label> text = kit::label(content, goal.words(db(), who(), analog), LEFT, y + HEIGHT / 2,
                                     {.font = font::bold,
                                      .size = 13,
                                      .alpha = 0.5,
                                      .width = right - LEFT - CHECK - 8,
                                      .align = Align::LEFT,
                                      .anchorY = 0.5});
        text->lines = 2;
        Ref<Image> check = content.add<Image>("images/accept.png", CHECK, CHECK);
        check->x = right - CHECK / 2;
        check->y = y + HEIGHT / 2;
        return y + HEIGHT + page::GAP;
    }

    // How far it is; for a place on a chart the best one so far and the one that is asked for.
    std::string state(const Goal& goal, double value) const {
        int places = goal.metric == &metrics::CareerFigures::hot100   ? 100
                     : goal.metric == &metrics::CareerFigures::hot200 ? 200
                                                                      : 0;
        // Nobody counts their years in weeks, or knows a promotion's number.
        double unit = goal.metric == &metrics::CareerFigures::weeks      ? 48
                      : goal.metric == &metrics::CareerFigures::promoTop ? goal.threshold
                                                                         : 1;
        if (places == 0) {
            constexpr double NEAR = 0.9; // rounded, it would read as if it were reached
            double reached = std::floor(value / unit), asked = goal.threshold / unit;
            return (reached < NEAR * asked ? functions::short_yt(reached) : functions::comma(int64_t(reached))) +
                   " / " + functions::short_yt(asked);
        }
        auto place = [=](double points) { return points > 0 ? "#" + functions::plain(places + 1 - points) : "-"; };
        return place(value) + " / " + place(goal.threshold);
    }

    static constexpr double HEIGHT = 62, LEFT = 60;

    // Without colour until it is won.
    static void medal(Group& content, double y, const char* picture, bool won) {
        constexpr double SIZE = 34;
        Ref<Image> medal = engine::addImage(content, picture, SIZE, SIZE);
        if (!medal) return;
        medal->x = LEFT / 2 + 2;
        medal->y = y + HEIGHT / 2;
        if (won) return;
        medal->filter = Image::Filter::GREY;
        medal->alpha = 0.45;
    }

    struct Ahead {
        std::string title;
        double progress = 0; // 0 to 1
        Color tint;
        std::string state;
        std::string_view place; // the scene where the player comes nearer to it, if there is one
        const char* medal = nullptr;
    };

    double ahead(Group& content, double y, double width, const Ahead& item) {
        bool leads = !item.place.empty() && career::record(db(), who()).free();
        page::Row row = page::row(content, y, width, HEIGHT, {.chevron = leads});
        medal(content, y, item.medal ? item.medal : "images/emoji/trophy.png", !item.medal);
        double left = LEFT, right = width - (leads ? 34 : 18);
        kit::shrink(kit::label(content, item.title, left, y + 22, {.font = font::bold, .size = 13, .anchorY = 0.5}),
                    right - left, 8);
        kit::progressBar(content, left, y + 38, right - left - 100, 8, item.progress, item.tint);
        kit::label(
            content, item.state, right, y + 42,
            {.font = font::semi, .size = 11, .color = color::textDim, .anchorX = 1, .anchorY = 0.5, .fit = 92});
        if (leads) kit::onTap(row.surface, [this, scene = std::string(item.place)] { visit(scene); });
        return y + HEIGHT + page::GAP;
    }

    static std::string_view place(const liveops::model::Challenge* challenge) {
        if (!challenge) return {};
        return challenge->songs ? "newsong" : catalog::place(challenge->metric);
    }
};

const scenes::Entry<Goals> entry("goals");

} // namespace
} // namespace game::goals
