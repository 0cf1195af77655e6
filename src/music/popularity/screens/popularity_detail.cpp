// POPULARITY: what it is made of, what last week did to it, and how it grows.
#include "career/era.h"
#include "core/db/connection.h"
#include "core/decimals.h"
#include "core/difficulty/profiles.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/popularity/shadow.h"
#include "music/popularity/store.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/statkit.h"

#include <cmath>

namespace game::popularity {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
constexpr Color FAME = color::gold, HEAT = color::hot, REPUTATION = color::blue;
constexpr double INSET = 16, GAP = page::GAP;

// "42" or "42.3"
std::string plain(double x) {
    double whole = std::floor(x + 0.5);
    if (std::abs(x - whole) <= 0.05 + 1e-9) return functions::fixed(whole == 0 ? 0 : whole, 0);
    return functions::fixed(x, 1);
}
std::string signed_(double x) { return (x >= 0 ? "+" : "") + plain(x); }

// A card that is as high as what is written into it.
class Card {
public:
    Card(Group& parent, double y, double width) : parent(parent), width(width), top(y), y(y + INSET) {
        ground = kit::surface(parent, 0, y, width, 0, {.paint = color::surfaceRaised});
    }
    double end() {
        ground->h = y + INSET - 4 - top;
        return y + INSET - 4 + GAP;
    }

    void title(const std::string& text, const std::string& note, double value, Color tint) {
        Ref<Label> name = kit::label(parent, text, INSET, y + 9, {.style = theme::type::headline, .anchorY = 0.5});
        kit::shrink(kit::label(parent, note, width - INSET, y + 9,
                               {.style = theme::type::footnote, .anchorX = 1, .anchorY = 0.5}),
                    width - 2 * INSET - name->width() - 8, 8, 0.5);
        y += 26;
        outOfHundred(plain(value), 30, tint);
        kit::progressBar(parent, INSET, y, width - 2 * INSET, 8, value / 100, tint);
        y += 18;
    }
    void outOfHundred(const std::string& figure, double size, Color tint) {
        Ref<Label> large = kit::label(parent, figure, INSET, y, {.font = font::black, .size = size, .color = tint});
        double high = large->height();
        kit::label(parent, "/ 100", INSET + large->width() + 6, y + high * 0.84,
                   {.font = font::medium, .size = 14, .color = color::textDim, .anchorY = 1});
        y += high + 4;
    }
    void text(const std::string& words, Color tint = color::secondaryLabel, double size = 13) {
        Ref<Label> text =
            kit::label(parent, words, INSET, y, {.size = size, .color = tint, .width = width - 2 * INSET});
        y += text->height() + 8;
    }
    void subheading(const std::string& words) {
        kit::label(parent, words, INSET, y + 12,
                   {.font = font::black, .size = 11, .color = color::textDim, .anchorY = 0.5});
        y += 22;
    }
    void row(const std::string& words, const std::string& value, Color tint = color::text) {
        constexpr double HEIGHT = 25;
        Ref<Label> right =
            kit::label(parent, value, width - INSET, y + HEIGHT / 2,
                       {.font = font::semi, .size = 13, .color = tint, .anchorX = 1, .anchorY = 0.5});
        kit::shrink(right, 0.5 * width - INSET, 9, 0.5);
        kit::shrink(kit::label(parent, words, INSET, y + HEIGHT / 2, {.size = 13, .anchorY = 0.5}),
                    width - 2 * INSET - right->width() - 10, 9, 0.5);
        kit::rect(parent, INSET, y + HEIGHT - 1, width - 2 * INSET, 1, color::separator.withAlpha(0.35));
        y += HEIGHT;
    }
    void footnote(const std::string& words, Color tint = color::secondaryLabel.withAlpha(0.8)) {
        y += 8;
        text(words, tint, 11.5);
    }

    Group& parent;
    double width, top, y;

private:
    Ref<Rect> ground;
};

class PopularityDetail : public Scene {
    store::Detail detail;

    void create(const Params&) override {
        detail = store::detail(db(), who());
        page::backdrop(view());
        double top = page::header(view(), engine::utf8::upper(i18n::tr("Popularity")),
                                  {.onBack = [this] { leaveTo("home"); }});
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = summary(content, width);
            if (!detail.live) return howItWorks(content, y, width);
            y = parts(content, y, width);
            y = fame(content, y, width);
            y = heat(content, y, width);
            y = reputation(content, y, width);
            y = growth(content, y, width);
            return page::group(content, y, width,
                               {{.title = "Fame Status",
                                 .subtitle = "The fame levels and where you stand",
                                 .icon = icons::get("fame"),
                                 .tint = FAME,
                                 .onTap = [this] { leaveTo("famerate"); }}})
                .bottom;
        });
        functions::mask(view());
    }

    double summary(Group& content, double width) {
        constexpr double CHART = 76;
        Card card(content, 0, width);
        card.outOfHundred(plain(std::min(detail.popularity, 100.0)), theme::type::hero.size, color::text);
        model::Trend trend = model::trend(detail.popularity, detail.history);
        std::string words = "Steady";
        Color tint = color::textDim;
        if (trend.way == model::Trend::HEATING) words = "Heating up", tint = color::good;
        if (trend.way == model::Trend::COOLING) words = "Cooling down", tint = color::bad;
        words = i18n::tr(words);
        if (trend.change) words += "  " + signed_(*trend.change);
        kit::label(content, words, INSET, card.y, {.style = theme::type::headline, .color = tint});
        kit::label(content, "over the last 4 weeks", INSET, card.y + 23, {.style = theme::type::footnote});
        card.y += 46;
        if (size_t weeks = detail.history.size(); weeks >= 2) {
            statkit::line(
                content, INSET, card.y + 14, width - 2 * INSET, CHART, detail.history,
                {.color = color::tint, .labels = {std::to_string(weeks) + " weeks ago", "now"}, .format = plain});
            card.y += CHART + 38;
        }
        return card.end();
    }

    static double howItWorks(Group& content, double y, double width) {
        Card card(content, page::sectionHeader(content, y + 8, "HOW IT WORKS"), width);
        card.text(
            "Popularity goes up when you release music, post on social media, take offers and win awards. Every "
            "week it fades by 5 to 10 percent while it is above a fifth of your best ever. Popularity 2.0 "
            "switches on when this save is opened from the menu.");
        return card.end();
    }

    double parts(Group& content, double y, double width) {
        double famePart = model::WEIGHTS.fame * detail.fame, heatPart = model::WEIGHTS.heat * detail.heat,
               repPart = model::WEIGHTS.rep * detail.rep;
        Card card(content, page::sectionHeader(content, y + 8, "WHAT IT IS MADE OF"), width);
        auto part = [](const char* name, double value, Color tint) {
            return statkit::SharePart{i18n::tr(name) + " " + plain(value), value / 100, tint};
        };
        card.y += statkit::share(content, INSET, card.y, width - 2 * INSET,
                                 {part("Fame", famePart, FAME), part("Heat", heatPart, HEAT),
                                  part("Reputation", repPart, REPUTATION)},
                                 {.height = 14, .percent = false}) +
                  6;
        double sum = decimals(model::composite(detail.fame, detail.heat, detail.rep), 2); // as the week stores it
        card.text(i18n::format("Popularity = 55% of Fame + 35% of Heat + 10% of Reputation = #.", plain(sum)));
        double since = detail.popularity - sum;
        if (since >= 0.05) card.row(deeds(), signed_(since)); // after the last week
        return card.end();
    }

    std::string deeds() const { // besides music
        return era::store::isAnalog(db(), who()) ? "Offers, awards, buys" : "Posts, offers, awards, buys";
    }

    double fame(Group& content, double y, double width) {
        shadow::AudienceParts audience;
        try {
            audience = shadow::audienceParts(db(), who());
        } catch (const db::Error&) { // an explanation isn't worth a screen
        }
        double all = audience.audience > 0 ? audience.audience : detail.lastWeek ? detail.lastWeek->audience : 0;
        Card card(content, y, width);
        card.title("Fame", "55% of popularity", detail.fame, FAME);
        bool online = !era::store::isAnalog(db(), who());
        card.text(
            online
                ? "How many people know you. It comes only from your real audience - your fans, followers, "
                  "listeners "
                  "and buyers - so it cannot be bought or ground out, and it keeps a big name popular even in a "
                  "quiet year."
                : "How many people know you. It comes only from your real audience - your fans, listeners and "
                  "buyers "
                  "- so it cannot be bought or ground out, and it keeps a big name popular even in a quiet year.");
        card.subheading("YOUR AUDIENCE");
        card.row("Fans", numbers::short_(audience.fans));
        if (audience.radio > 0) card.row("Radio listeners", numbers::short_(audience.radio));
        if (online) {
            card.row("Biggest social account", numbers::short_(audience.biggestSocial));
            card.row("Monthly listeners (top service)", numbers::short_(audience.biggestMonthly));
        }
        card.row("Albums sold (career)", numbers::short_(audience.sales));
        card.row("Audience in all", i18n::format("# people", numbers::short_(all)));
        card.row("Fame it supports", plain(model::fameTarget(all)), FAME);
        card.row("Moves each week", "15% of the gap");
        card.footnote("Scale: 1,000 people = 0 · 1 million = 50 · 1 billion = 100. The biggest of these counts in "
                      "full, every other a quarter - the same people hear you, follow you and buy your albums." +
                      std::string(online ? " Monthly listeners stop at 150 million on a service." : ""));
        return card.end();
    }

    double heat(Group& content, double y, double width) {
        Card card(content, y, width);
        bool online = !era::store::isAnalog(db(), who());
        card.title("Heat", "35% of popularity", detail.heat, HEAT);
        card.text(i18n::format(
            online ? "Whether people are talking about you right now. It halves every # weeks on #, so "
                     "it has to be fed: new music, rising streams and the charts keep it up."
                   : "Whether people are talking about you right now. It halves every # weeks on #, so "
                     "it has to be fed: new music, more airplay and the charts keep it up.",
            plain(model::halfLife(detail.level)),
            i18n::tr(std::string(difficulty::profiles::get(detail.level).name))));
        if (detail.lastWeek) {
            const store::LastWeek& week = *detail.lastWeek;
            auto row = [&](const std::string& words, double value) {
                card.row(words, signed_(value), value > 0 ? color::good : color::text);
            };
            card.subheading("LAST WEEK");
            row(week.released > 0 ? i18n::format("New releases (#)", week.released) : "New releases",
                week.heat.release);
            std::string rising = online ? "Streams rising" : "Airplay rising";
            row(week.momentum > 0 ? i18n::format(rising + " (x#)", functions::fixed(week.momentum, 1)) : rising,
                week.heat.streams);
            row(week.chartBest ? i18n::format("Charts (best No. #)", *week.chartBest)
                               : "Charts (not on the Hot 100)",
                week.heat.chart);
            row(deeds(), week.heat.activity);
            if (week.heat.capped)
                card.footnote(i18n::format("Last week hit the limit of # heat a week; everything above it was cut.",
                                           model::IMPULSE_CAP),
                              color::warning);
        }
        card.footnote(
            online ? "The hotter you already are, the less a week adds. Posting, buying and offers still help, but "
                     "only a little and never more than the weekly limit - music moves heat the most."
                   : "The hotter you already are, the less a week adds. Buying and offers still help, but only a "
                     "little and never more than the weekly limit - music moves heat the most.");
        return card.end();
    }

    double reputation(Group& content, double y, double width) {
        store::LastWeek week = detail.lastWeek.value_or(store::LastWeek{});
        double notice = (0.25 + 0.75 * std::clamp(detail.fame, 0.0, 100.0) / 100) * 100;
        double target = detail.lastWeek ? model::repTarget(week.appeal, week.wins, week.plaques, detail.fame) : 0;
        Card card(content, y, width);
        card.title("Reputation", "10% of popularity", detail.rep, REPUTATION);
        card.text(
            "What the industry and the critics think of your work. It changes slowly - by 4% of the gap each week "
            "- toward what your record has earned.");
        card.row("Your latest 5 songs", std::string(model::appealWord(week.appeal)));
        card.row("Awards won", std::to_string(week.wins));
        card.row("Certified songs", std::to_string(week.plaques));
        card.row("Critics notice", i18n::format("#% of your quality", plain(notice)));
        card.row("Reputation it supports", plain(target), REPUTATION);
        card.footnote(
            "Quality counts up to 60, awards up to 25 and plaques up to 15. The more famous you are, the more "
            "the critics listen.");
        return card.end();
    }

    double growth(Group& content, double y, double width) {
        Card card(content, page::sectionHeader(content, y + 8, "HOW TO GROW IT"), width);
        std::string silence =
            i18n::format("Do not go quiet: without new music heat halves every # weeks and popularity "
                         "sinks toward your fame.",
                         plain(model::halfLife(detail.level)));
        for (const std::string& words :
             {std::string("Release good music regularly: every release lights up heat, and good songs build "
                          "reputation."),
              std::string(
                  era::store::isAnalog(db(), who())
                      ? "Grow your audience: fans from the radio, the shops and the stage are the only way to fame."
                      : "Grow your audience: fans from streams and followers on social are the only way to fame."),
              std::string("Chase the charts: a Hot 100 entry adds heat every week it stays, a No. 1 the most."),
              silence}) {
            card.y += kit::bullet(content, words, INSET, card.y, width - 2 * INSET, color::tint, {.size = 13.5})
                          ->height() +
                      10;
        }
        return card.end() + 8;
    }
};

const scenes::Entry<PopularityDetail> detail("popularity_detail");

} // namespace
} // namespace game::popularity
