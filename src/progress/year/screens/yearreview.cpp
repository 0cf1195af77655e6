// YEAR IN REVIEW: lies over the first summary of a new year.
#include "career/era.h"
#include "career/week/state.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "core/time/months.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "progress/year/review.h"
#include "shell/review/prompt.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::year {

namespace {

using namespace ui;
using review::YearReview;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

constexpr double INSET = 18, BUTTON = 52;

std::string count(double value) { return functions::short_yt(std::abs(value)); }
std::string month(size_t index) { return time::MONTHS[index]; }

class Review : public Scene {
    YearReview year;
    size_t best = 0; // month
    bool analog = false;
    std::string plays; // what is counted

    void create(const Params&) override {
        int last = week::state::stored(db(), who()).year - 1;
        std::optional<YearReview> found = review::read(db(), who(), last);
        page::backdrop(view());
        double top = page::header(view(), "YEAR IN REVIEW", {.subtitle = std::to_string(last)});
        constexpr double BELOW = 24;
        page::scroll(
            view(), top,
            [&](Group& content, double width) {
                if (!found) return ornamented(top, quiet(content, width));
                year = *found;
                analog = era::model::isAnalog(year.year);
                plays = analog ? "plays" : "streams";
                best = size_t(std::ranges::max_element(year.months) - year.months.begin());
                return ornamented(top, draw(content, width));
            },
            BUTTON + BELOW + page::GAP);
        theme::ScreenRect screen = theme::screen();
        constexpr Color DARK{0.16, 0.08, 0.02};
        kit::Glass button = kit::glass(view(), screen.left + page::MARGIN, screen.bottom - BELOW - BUTTON,
                                       screen.width - 2 * page::MARGIN, BUTTON,
                                       {.radius = BUTTON / 2, .soft = true, .tint = accent::gold});
        kit::label(button.group, "Continue", screen.width / 2 - page::MARGIN, BUTTON / 2,
                   {.font = font::black, .size = 17, .color = DARK, .centred = true});
        button.ground->name = "back";
        kit::onTap(button.ground, [this] { scenes::overlayOpen() ? scenes::closeOverlay() : leaveTo("home"); });
        functions::mask(view());
        game::review::prompt::maybeAsk(view(), "year");
    }

    // A year without music leaves free room.
    double ornamented(double top, double height) {
        page::ornament(view(), top + height, "images/notebook.png", accent::gold, BUTTON + 24);
        return height;
    }

    static double quiet(Group& content, double width) {
        constexpr double HEIGHT = 150;
        kit::Glass card = kit::glass(content, 0, 0, width, HEIGHT);
        icons::draw(card.group, "music", width / 2, 42, 34, accent::pink);
        kit::label(card.group, "A quiet year.", width / 2, 84, {.font = font::black, .size = 18, .centred = true});
        kit::label(card.group, "Release music to fill next year's review.", width / 2, 112,
                   {.size = 13, .color = color::textDim, .centred = true, .fit = width - 2 * INSET});
        return HEIGHT;
    }

    double draw(Group& content, double width) {
        bool music = year.streams > 0;
        double y = music ? total(content, width) : chapters(content, 0, width);
        double half = (width - page::GAP) / 2, right = half + page::GAP;
        bool richer = year.cashChange >= 0;
        bool fans = music || year.fansGained > 0; // who makes no music has none to lose
        if (fans)
            change(tile(content, 0, y, half, year.fansGained < 0 ? "FANS" : "FANS GAINED", "fame", accent::pink),
                   half, year.fansGained, "");
        double x = fans ? right : 0, wide = fans ? half : width;
        change(tile(content, x, y, wide, "CASH", "cash", richer ? color::good : color::bad), wide,
               double(year.cashChange), "$");
        y += TILE + page::GAP;
        if (!music) return moments(content, y, width) - page::GAP;
        value(tile(content, 0, y, half, "AWARDS", "award", accent::gold), half,
              std::to_string(year.wins) + " / " + std::to_string(year.nominations));
        value(tile(content, right, y, half, "BEST MONTH", "calendar", accent::blue), half,
              year.months[best] > 0 ? month(best) : "—");
        y = months(content, y + TILE + page::GAP, width);
        if (!year.songs.empty()) y = section(content, y, "BIGGEST SONGS");
        for (size_t i = 0; i < year.songs.size(); i++) y = song(content, y, width, year.songs[i], i);
        return moments(content, chapters(content, y, width), width) - page::GAP;
    }

    double moments(Group& content, double y, double width) {
        if (!year.moments.empty()) y = section(content, y, "MOMENTS");
        for (const std::string& text : year.moments) y = moment(content, y, width, text);
        return y;
    }

    double chapters(Group& content, double y, double width) {
        constexpr double TEXT = 52, ICON = 20;
        for (const career::Chapter& chapter : year.chapters) {
            kit::label(content, chapter.title, TEXT, y + 14,
                       {.font = font::black, .size = 12, .color = color::textDim});
            Ref<Label> text = kit::label(content, chapter.text, TEXT, y + 34,
                                         {.font = font::semi, .size = 14, .width = width - TEXT - INSET});
            double height = 34 + text->height() + 14;
            kit::surface(content, 0, y, width, height, {.radius = page::ROW_RADIUS})->toBack();
            icons::draw(content, chapter.icon, TEXT / 2, y + height / 2, ICON, accent::purple);
            y += height + page::GAP;
        }
        return y;
    }

    double total(Group& content, double width) {
        constexpr double HEIGHT = 148;
        kit::Glass card = kit::glass(content, 0, 0, width, HEIGHT, {.tint = accent::teal, .tintAlpha = 0.08});
        kit::label(card.group, i18n::format("YOUR #", year.year), INSET, 24,
                   {.font = font::black, .size = 13, .color = accent::teal, .anchorY = 0.5});
        Ref<Label> number = kit::label(card.group, count(double(year.streams)), INSET, 64,
                                       {.font = font::black, .size = 46, .anchorY = 0.5});
        kit::label(card.group, plays, INSET + number->width() + 8, 74,
                   {.font = font::semi,
                    .size = 15,
                    .color = color::textDim,
                    .anchorY = 0.5,
                    .fit = width - INSET - number->width() - 16});
        motion::countUp(number, double(year.streams), count, 900);

        double middle = HEIGHT - 30;
        if (year.previousStreams <= 0) {
            kit::label(card.group, analog ? "Your first year with an audience" : "Your first year with streams",
                       INSET, middle, {.font = font::medium, .size = 13, .color = color::textDim, .anchorY = 0.5});
            return HEIGHT + page::GAP;
        }
        double change = double(year.streams - year.previousStreams) / double(year.previousStreams) * 100;
        Color tint = change >= 0 ? color::good : color::bad;
        std::string text = (change >= 0 ? "▲ " : "▼ ") + functions::comma(int64_t(std::abs(change) + 0.5)) + "%";
        Ref<Rect> pill = kit::rect(card.group, INSET, middle - 13, 10, 26, tint.withAlpha(0.16), 13);
        Ref<Label> label = kit::label(card.group, text, INSET + 12, middle,
                                      {.font = font::bold, .size = 13, .color = tint, .anchorY = 0.5});
        pill->w = label->width() + 24;
        kit::label(card.group, i18n::format("vs #", year.year - 1), INSET + label->width() + 34, middle,
                   {.font = font::medium, .size = 13, .color = color::textDim, .anchorY = 0.5});
        return HEIGHT + page::GAP;
    }

    static constexpr double TILE = 84;

    static Ref<Label> tile(Group& content, double x, double y, double width, const char* caption, const char* icon,
                           Color tint) {
        kit::Glass card = kit::glass(content, x, y, width, TILE, {.tint = tint, .tintAlpha = 0.08});
        icons::draw(card.group, icon, 24, 24, 18, tint);
        Ref<Label> title = kit::label(card.group, caption, 40, 24,
                                      {.font = font::semi, .size = 11, .color = color::textDim, .anchorY = 0.5});
        kit::shrink(title, width - 50, 7);
        return kit::label(card.group, "", 14, 56, {.font = font::black, .size = 22, .color = tint, .anchorY = 0.5});
    }
    static void value(Ref<Label> label, double width, const std::string& text) {
        label->text = i18n::tr(text);
        kit::shrink(label, width - 28, 12);
    }
    // What has grown rolls up to its value.
    static void change(Ref<Label> label, double width, double value, const std::string& unit) {
        std::string sign = (value <= -1 ? "-" : "+") + unit; // not "-0"
        Review::value(label, width, sign + count(value));
        if (value > 0)
            motion::countUp(
                label, value, [sign](double now) { return sign + count(now); }, 800);
    }

    double months(Group& content, double y, double width) {
        constexpr double CHART = 70, GAP = 6, TOP = 48, HEIGHT = TOP + CHART + 34;
        kit::Glass card = kit::glass(content, 0, y, width, HEIGHT);
        int64_t most = year.months[best];
        constexpr double FIGURE = 50; // room for the most
        kit::shrink(kit::label(card.group, analog ? "PLAYS PER MONTH" : "STREAMS PER MONTH", INSET, 24,
                               {.font = font::black, .size = 12, .color = color::textDim, .anchorY = 0.5}),
                    width - 2 * INSET - FIGURE, 8, 0.5);
        if (most > 0)
            kit::label(card.group, count(double(most)), width - INSET, 24,
                       {.font = font::black, .size = 13, .color = accent::gold, .anchorX = 1, .anchorY = 0.5});
        double bar = (width - 2 * INSET - 11 * GAP) / 12;
        for (size_t i = 0; i < 12; i++) {
            double x = INSET + double(i) * (bar + GAP);
            bool top = i == best && most > 0;
            if (year.months[i] > 0) {
                double height = std::max(4.0, CHART * double(year.months[i]) / double(most));
                Ref<Rect> drawn =
                    kit::rect(card.group, x, TOP + CHART - height, bar, height,
                              top ? accent::gold : accent::blue.withAlpha(0.6), std::min(4.0, bar / 2));
                motion::grow(drawn, 460, 120 + 35 * double(i + 1));
            }
            std::string name = i18n::tr(month(i));
            bool numbered = name[0] >= '0' && name[0] <= '9'; // "10月"
            kit::label(
                card.group, numbered ? std::to_string(i + 1) : engine::utf8::cut(name, 1), x + bar / 2,
                TOP + CHART + 14,
                {.font = font::semi, .size = 10, .color = top ? accent::gold : color::textDim, .centred = true});
        }
        return y + HEIGHT + page::GAP;
    }

    static double section(Group& content, double y, const char* title) {
        kit::label(content, title, 4, y + 10, {.font = font::black, .size = 13, .color = color::textDim});
        return y + 34;
    }

    double song(Group& content, double y, double width, const review::Song& song, size_t rank) {
        constexpr double HEIGHT = 74, COVER = 48, LEFT = 100;
        Color tint = rank == 0 ? accent::gold : accent::teal;
        page::row(content, y, width, HEIGHT);
        kit::label(
            content, std::to_string(rank + 1), 22, y + HEIGHT / 2,
            {.font = font::black, .size = 18, .color = rank == 0 ? accent::gold : color::textDim, .centred = true});
        page::cover(content, covers::song(song.id, song.album), 40, y + (HEIGHT - COVER) / 2, COVER);
        double room = width - LEFT - 18, share = year.streams > 0 ? double(song.total) / double(year.streams) : 0;
        Ref<Label> title = kit::label(content, i18n::named(song.title), LEFT, y + 20,
                                      {.font = font::bold, .size = 15, .anchorY = 0.5});
        kit::shrink(title, room, 8);
        kit::label(content,
                   i18n::format(analog ? "# {play|plays}" : "# {stream|streams}", count(double(song.total))) +
                       " · " + i18n::format("#% of your year", std::floor(share * 100 + 0.5)),
                   LEFT, y + 40, {.size = 12, .color = color::textDim, .anchorY = 0.5, .fit = room});
        kit::rect(content, LEFT, y + 56, room, 4, color::fill, 2);
        double end = std::max(4.0, room * std::min(1.0, share));
        Ref<Rect> bar = kit::rect(content, LEFT, y + 56, end, 4, tint, 2);
        if (motion::enabled()) {
            bar->w = 4;
            engine::move(bar, {.width = end}, {.time = 600, .delay = 300 + 120 * double(rank + 1)});
        }
        return y + HEIGHT + page::GAP;
    }

    static double moment(Group& content, double y, double width, const std::string& text) {
        constexpr double LEFT = 36;
        Ref<Label> label =
            kit::label(content, text, LEFT, 0, {.font = font::medium, .size = 13, .width = width - LEFT - 16});
        double height = std::max(48.0, label->height() + 24);
        page::row(content, y, width, height);
        kit::rect(content, 16, y + height / 2 - 3, 6, 6, accent::pink, 3);
        label->y = y + (height - label->height()) / 2;
        label->toFront();
        return y + height + page::GAP;
    }
};

const scenes::Entry<Review> entry("yearreview");

} // namespace
} // namespace game::year
