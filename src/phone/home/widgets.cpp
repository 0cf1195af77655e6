#include "phone/home/widgets.h"
#include "core/releases.h"
#include "core/time/months.h"

#include "business/stocks/schema.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "music/charts/data.h"
#include "music/songs/record.h"
#include "ui/icons.h"
#include "ui/iphone/draw.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/phone_prefs.h"

#include <algorithm>
#include <cmath>

namespace game::phone::home {

using namespace ui;
using namespace iphone::draw;
using engine::BLACK, engine::WHITE;
using functions::short3;
using iphone::FONT;

namespace {

constexpr Color LAVENDER{0.8, 0.82, 0.9}, GREEN{0.3, 0.85, 0.5};
constexpr double INSET = 12;

using Text = i18n::TextOf<"phone">; // "left" alone could mean much
struct Side {
    const char *preference, *standard;
    Text title;
};
constexpr std::array<Side, 2> SIDES{{{"widgetLeft", "nextweek", "LEFT"}, {"widgetRight", "nowplaying", "RIGHT"}}};

const WidgetKind& kindOf(const Side& side) {
    std::string chosen = phone_prefs::get(side.preference).value_or(side.standard);
    for (const WidgetKind& kind : WIDGETS)
        if (chosen == kind.key) return kind;
    return WIDGETS[0];
}

void bar(Group& card, double y, double width, double share, Color color) {
    constexpr double HEIGHT = 5;
    box(card, INSET + width / 2, y, width, HEIGHT, HEIGHT / 2, WHITE.withAlpha(0.16));
    if (share <= 0) return;
    double filled = std::max(HEIGHT, width * std::min(1.0, share));
    box(card, INSET + filled / 2, y, filled, HEIGHT, HEIGHT / 2, color);
}

void big(Group& card, double w, const std::string& figure, const std::string& caption) {
    text(card, figure, INSET, 42, {.font = FONT.bold, .size = 24, .width = w - 24, .smallest = 10, .step = 1});
    text(card, caption, INSET, 62, {.font = FONT.medium, .size = 10.5, .color = LAVENDER, .width = w - 24});
}

void foot(Group& card, double w, double h, const std::string& words, Color color) {
    text(card, words, INSET, h - 16, {.font = FONT.medium, .size = 10, .color = color, .width = w - 24});
}

} // namespace

Widgets::Widgets(iphone::PhoneDevice& phone, const store::Figures& figures, std::function<void()> openMusic,
                 std::function<void()> openStocks)
    : phone_(phone), figures_(figures), openMusic_(std::move(openMusic)), openStocks_(std::move(openStocks)) {}

// Who follows the artist, platform by platform. The figures roll on from the last visit.
void Widgets::summary() {
    double width = phone_.W - 2 * MARGIN;
    Ref<Group> group = phone_.widget(MARGIN, SUMMARY_TOP, width, SUMMARY_HEIGHT);
    Group& card = group;
    phone_.under = group;
    struct Row {
        const char *name, *key, *unit;
        Color dot;
        std::optional<int64_t> count;
    };
    const career::Record& me = figures_.me;
    const Row rows[] = {
        {"UTube", "social.utube", "# {subscriber|subscribers}", {0.93, 0.11, 0.14}, me.subs},
        {"InstaGraph", "social.instagram", "# {follower|followers}", {0.88, 0.25, 0.52}, me.igFollowers},
        {"X", "social.twitter", "# {follower|followers}", WHITE, me.twFollowers},
        {"TicTok", "social.tiktok", "# {follower|followers}", {0.16, 0.92, 0.9}, figures_.tictok},
    };
    constexpr double PITCH = 24;
    double y = 8 + PITCH / 2;
    int number = 0;
    for (const Row& row : rows) {
        number++;
        disc(card, 18, y, 4, row.dot);
        auto written = [unit = row.unit](double n) { return i18n::english(unit, short3(n)); };
        Ref<Label> value = text(card, row.count ? written(double(*row.count)) : "", width - 14, y,
                                {.font = FONT.medium, .size = 10.5, .color = LAVENDER, .align = Align::RIGHT});
        text(card, row.name, 30, y, {.font = FONT.semi, .size = 12, .width = width - 14 - value->width() - 8 - 30});
        if (row.count) {
            double now = double(*row.count);
            motion::countTo(value, motion::remember(row.key, now), now, written, {.delay = 150.0 + 70 * number});
        }
        if (number > 1) box(card, (30 + width - 14) / 2, y - PITCH / 2, width - 44, 0.5, 0, WHITE.withAlpha(0.12));
        y += PITCH;
    }
}

void Widgets::draw(const Place& place) {
    place_ = place;
    for (Ref<Group> card : cards_)
        if (card) card->remove();
    cards_.clear();
    phone_.onPage(place.page);
    double width = (phone_.W - 3 * MARGIN) / 2, x = MARGIN;
    for (const Side& side : SIDES) {
        const WidgetKind& kind = kindOf(side);
        Ref<Group> card = phone_.widget(x, place.top, width, place.height);
        text(card, kind.title, INSET, 16, {.font = FONT.bold, .size = 9, .color = kind.tint, .width = width - 24});
        constexpr std::array<Card, 5> DRAW{&Widgets::nextWeek, &Widgets::nowPlaying, &Widgets::money,
                                           &Widgets::audience, &Widgets::popularity};
        (this->*DRAW[size_t(&kind - WIDGETS.data())])(card, width, place.height, kind);
        cards_.push_back(card);
        x += width + MARGIN;
    }
    phone_.onPage(0);
}

void Widgets::onTap(Group& card, double w, double h, std::function<void()> act) {
    Ref<Rect> area = box(card, w / 2, h / 2, w, h, 18, WHITE.withAlpha(0.01));
    kit::onTap(area, [this, act = std::move(act)] {
        if (!phone_.busy && !phone_.editing()) act();
    });
}

// ---- the kinds

void Widgets::nextWeek(Group& card, double w, double h, const WidgetKind&) {
    const career::Record& me = figures_.me;
    int week = me.week >= 48 ? 1 : me.week + 1, year = me.week >= 48 ? me.year + 1 : me.year;
    double room = w - 24;
    text(card, i18n::format("Week #", week), INSET, 36,
         {.font = FONT.black, .size = 17, .width = room, .smallest = 9, .step = 1});
    const bool small = h < 112, smallest = h < 100; // on a short phone
    if (!small)
        text(card, time::month(week) + " " + std::to_string(year), INSET, 54,
             {.font = FONT.medium, .size = 10.5, .color = LAVENDER, .width = room});

    std::string plan = "Free week", more = "Nothing planned";
    if (figures_.job) {
        plan = figures_.job->name;
        more = i18n::format("Week # of #", figures_.job->done() + 1, figures_.job->weeks);
    } else if (figures_.tour) {
        plan = figures_.tour->name.empty() ? "Tour" : i18n::named(figures_.tour->name);
        more = i18n::format("# {week|weeks} left", figures_.tour->weeksLeft);
    }
    text(card, plan, INSET, h - (smallest ? 31 : 44), {.font = FONT.semi, .size = 11.5, .width = room});
    if (!smallest) text(card, more, INSET, h - 29, {.size = 10, .color = LAVENDER, .width = room});
    double energy = double(me.energy);
    bar(card, h - 15, w - 54, energy / 100, energy <= 25 ? theme::color::bad : GREEN);
    icons::draw(card, "energy", w - INSET - 23, h - 15, 10, page::accent::blue)->takesTouches = false;
    text(card, std::to_string(me.energy), w - INSET, h - 15,
         {.font = FONT.bold, .size = 9, .align = Align::RIGHT, .width = 30});
}

void Widgets::nowPlaying(Group& card, double w, double h, const WidgetKind& kind) {
    if (figures_.songs.empty()) {
        kit::label(card, "Release a song to hear it here", INSET, 30,
                   {.font = FONT.medium, .size = 11, .color = LAVENDER, .width = w - 24});
        return;
    }
    const store::Song& song = figures_.songs[0];
    double side = std::max(28.0, std::min(h - 78, 0.42 * w));
    page::cover(card, covers::song(song.id, song.album), INSET, 28, side)->radius = 6;
    double below = 28 + side;
    text(card, i18n::named(song.title), INSET, below + 14, {.font = FONT.semi, .size = 11.5, .width = w - 24});
    if (below + 36 < h)
        text(card, i18n::format("# {stream|streams}", short3(double(song.views))), INSET, below + 29,
             {.size = 10, .color = LAVENDER, .width = w - 24});
    double x = w - 25, y = 28 + side / 2;
    disc(card, x, y, 13, kind.tint);
    polygon(card, {{x - 3.4, y - 5}, {x + 5.2, y}, {x - 3.4, y + 5}}, BLACK);
    onTap(card, w, h, openMusic_);
}

void Widgets::money(Group& card, double w, double h, const WidgetKind&) {
    big(card, w, ui::numbers::money(double(figures_.me.cash)), "Cash");
    if (!stocks::schema::enabled) return;
    foot(card, w, h, "Open Vevedizir", GREEN);
    onTap(card, w, h, openStocks_);
}

void Widgets::audience(Group& card, double w, double h, const WidgetKind&) {
    big(card, w, short3(double(figures_.followers())), "followers on 4 apps");
    if (figures_.fans) foot(card, w, h, i18n::format("# {fan|fans}", short3(*figures_.fans)), LAVENDER);
}

void Widgets::popularity(Group& card, double w, double h, const WidgetKind& kind) {
    double popularity = figures_.me.popularity;
    big(card, w, functions::plain(std::round(popularity * 10) / 10), "/ 100");
    bar(card, h - 18, w - 24, popularity / 100, kind.tint);
}

// ---- choosing

void Widgets::choose() {
    if (sheet_) return;
    Group& screen = phone_.screen;
    sheet_ = screen.add<Group>();
    Ref<Group> sheet = sheet_;
    Ref<Rect> scrim = box(sheet, phone_.W / 2, phone_.H / 2, phone_.W, phone_.H, 0, BLACK.withAlpha(0.35));
    auto close = [this] { sheet_->remove(); };
    scrim->onTouch([](const engine::Touch&) { return true; });
    scrim->name = "back";
    scrim->onTap([close](const engine::Tap&) {
        close();
        return true;
    });

    constexpr double HEIGHT = 250;
    double width = phone_.W - 16;
    Ref<Group> panel = sheet->add<Group>();
    panel->x = 8;
    panel->y = phone_.H - 8 - HEIGHT;
    Ref<Rect> ground = box(panel, width / 2, HEIGHT / 2, width, HEIGHT, 26, Color{0.1, 0.1, 0.13, 0.96});
    ground->stroke = engine::Stroke{WHITE.withAlpha(0.1), 1};
    ground->onTouch([](const engine::Touch&) { return true; });
    ground->onTap([](const engine::Tap&) { return true; });
    text(panel, "Widgets", 16, 26, {.font = FONT.bold, .size = 16});
    Ref<Group> done = panel->add<Group>();
    done->x = width - 44;
    done->y = 26;
    Ref<Rect> pill = box(done, 0, 0, 56, 26, 13, WHITE.withAlpha(0.92));
    text(done, "Done", 0, 0,
         {.font = FONT.semi, .size = 11.5, .color = {0.05, 0.05, 0.08}, .align = Align::CENTER, .width = 48});
    kit::onTap(pill, close, done);

    drawChoices(panel->add<Group>());
    if (!motion::enabled()) return;
    sheet->alpha = 0;
    panel->y += 30;
    engine::move(sheet, {.alpha = 1}, {.time = 220, .easing = engine::ease::outCubic});
    engine::move(panel, {.y = panel->y - 30}, {.time = 220, .easing = engine::ease::outCubic});
}

void Widgets::drawChoices(Group& chips) {
    chips.clear();
    constexpr double LEFT = 14, HEIGHT = 26, GAP = 8, PITCH = 32;
    double y = 56;
    for (const Side& side : SIDES) {
        text(chips, side.title, LEFT, y, {.font = FONT.bold, .size = 9.5, .color = LAVENDER});
        y += 18;
        double x = LEFT;
        for (const WidgetKind& kind : WIDGETS) {
            bool current = &kind == &kindOf(side);
            Color ink = current ? Color{0.05, 0.05, 0.08} : WHITE;
            Ref<Group> chip = chips.add<Group>();
            Ref<Label> label = text(chip, kind.label, 0, 0,
                                    {.font = FONT.medium, .size = 11, .color = ink, .align = Align::CENTER});
            double width = label->width() + 20;
            if (x + width > phone_.W - 22 - 8) {
                x = LEFT;
                y += PITCH;
            }
            Ref<Rect> pill = box(chip, 0, 0, width, HEIGHT, HEIGHT / 2, WHITE.withAlpha(current ? 0.92 : 0.12));
            pill->toBack();
            chip->x = x + width / 2;
            chip->y = y + HEIGHT / 2 - 4;
            x += width + GAP;
            if (current) continue;
            kit::onTap(
                pill,
                [this, &side, &kind, chips = Ref<Group>(chips)] {
                    phone_prefs::set(side.preference, kind.key);
                    draw(place_);
                    drawChoices(chips);
                },
                chip);
        }
        y += 40;
    }
}

} // namespace game::phone::home
