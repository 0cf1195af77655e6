// AWARDS: the season, which show comes next, what the player has won, and how to court the voters.
#include "business/business/hub.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "music/awards/look.h"
#include "music/awards/model.h"
#include "music/awards/store.h"
#include "music/awards/strings.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>

namespace game::awards {

using functions::dollars;

namespace {

using namespace ui;
using store::CalendarRow;
using store::State;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = look::ShowCard::INSET, GAP = 12;

class AwardsHub : public ListScene {
    career::Record me;
    std::vector<CalendarRow> season;
    store::AwardTally tally;
    int trophies = 0;

    Header header() override {
        me = career::record(db(), who());
        if (schema::enabled) {
            season = store::calendar(db(), who(), me.abs());
            tally = store::tally(db(), who());
            trophies = int(store::trophyCount(db(), who()));
        }
        return {engine::utf8::upper(std::string(strings::HUB_TITLE)),
                {.onBack = [this] { leaveTo(back()); },
                 .subtitle = std::to_string(me.year),
                 .cash = me.cash,
                 .energy = me.energy}};
    }
    std::string back() const { return params()["back"].text("business"); }

    double draw(Group& content, double width) override {
        if (season.empty()) {
            kit::label(content, strings::NOM_NONE, 0, 4, {.style = theme::type::subhead, .width = width});
            return 40;
        }
        const CalendarRow& next = nextUp();
        double y = nextCard(content, width, next);
        y = strip(content, y, width, next);
        y = figures(content, y, width);
        y = campaign(content, y, width);
        y = cabinet(content, y, width);
        y = shows(content, y, width);
        if (tally.nominations > 0) return y;
        Ref<Label> text =
            kit::label(content, strings::HUB_NONE_YET, 0, y, {.style = theme::type::footnote, .width = width});
        return y + text->height() + GAP;
    }

    // ---- the next show

    const CalendarRow& nextUp() const {
        auto open = std::ranges::find_if(season, [](const CalendarRow& row) {
            return row.state < State::DECIDED || (row.weeksToNight == 0 && row.state != State::SHOWN);
        });
        return open == season.end() ? season.front() : *open;
    }

    // The edition that can be looked at: this one, or the last.
    static std::optional<int> shownYear(const CalendarRow& row) {
        return row.state == State::NONE ? row.lastHeld : row.year;
    }
    kit::Handler nominees(const CalendarRow& row) {
        std::optional<int> year = shownYear(row);
        if (!year) return {};
        return [this, year = *year, ceremony = row.ceremony->id] {
            leaveTo("nominations",
                    {{"year", year}, {"ceremony", ceremony}, {"back", "awards_hub"}, {"hubBack", back()}});
        };
    }

    double nextCard(Group& content, double width, const CalendarRow& row) {
        const catalog::Ceremony& show = *row.ceremony;
        look::ShowCard card = look::showCard(content, 0, width, show);
        kit::label(card.group, look::caps(strings::NEXT_UP), INSET, INSET,
                   {.font = font::bold, .size = 11, .color = color::text.withAlpha(0.7)});
        double y = card.title(show.name, INSET + 18) + 5;
        kit::label(card.group,
                   strings::WEEK(show.week) + " · " + strings::month(show.week) + " " + std::to_string(row.year),
                   INSET, y,
                   {.style = theme::type::footnote, .color = color::text.withAlpha(0.7), .fit = card.room});
        kit::label(card.group,
                   row.weeksToNight == 0 ? std::string(strings::TONIGHT) : strings::inWeeks(row.weeksToNight),
                   INSET, y + 20, {.font = font::bold, .size = 17, .color = look::palette(show.color).light});
        y += 59;
        std::string status = row.state == State::NOMINATED && row.voting ? strings::VOTING_OPEN
                             : row.state == State::NOMINATED             ? strings::HUB_NOMINATIONS_OUT
                             : row.weeksToNominations > 0 ? strings::nominationsIn(row.weeksToNominations)
                                                          : strings::vote(show.vote);
        double right = width - INSET - 14;
        double chip = look::chip(card.group, status, INSET, y, {.anchorX = 0, .fit = right - INSET}).width;
        if (row.mine > 0)
            look::chip(card.group, strings::HUB_YOUR(row.mine), INSET + chip + 6, y,
                       {.ink = engine::BLACK, .fill = color::tint, .anchorX = 0, .fit = right - INSET - chip - 6});
        if (kit::Handler open = nominees(row)) {
            kit::chevron(card.group, width - INSET - 8, y, color::text.withAlpha(0.6));
            kit::onTap(card.ground, open);
        }
        return card.close(y + 11, GAP);
    }

    // ---- the year

    double strip(Group& content, double y, double width, const CalendarRow& next) {
        constexpr double HEIGHT = 144, LINE = 96, EMBLEM = 24;
        Ref<Group> card = content.add<Group>();
        card->y = y;
        kit::surface(card, 0, 0, width, HEIGHT);
        kit::label(card, look::caps(strings::THE_SEASON), INSET, 13,
                   {.font = font::bold, .size = 11, .color = color::textDim});
        double left = INSET + 8, length = width - 2 * left;
        auto at = [&](double week) { return left + (week - 1) / (model::WEEKS - 1) * length; };
        kit::rect(card, left, LINE - 1.5, length, 3, color::fill, 1.5);
        kit::rect(card, left, LINE - 1.5, std::max(3.0, at(me.week) - left), 3, color::textDim, 1.5);
        for (int month = 1; month <= 12; month++) {
            std::string name = strings::month(month * 4);
            size_t digits = std::min(name.find_first_not_of("0123456789"), name.size()); // Chinese counts months
            kit::label(card, engine::utf8::cut(name, std::max<size_t>(1, digits)), at(month * 4 - 1.5), LINE + 17,
                       {.font = font::medium, .size = 10, .color = color::textDim, .centred = true});
        }

        // Shows that are close to each other stand on two levels.
        std::vector<const CalendarRow*> rows;
        for (const CalendarRow& row : season) rows.push_back(&row);
        std::ranges::sort(rows, {}, [](const CalendarRow* row) { return row->ceremony->week; });
        for (size_t i = 0; i < rows.size(); i++) {
            const CalendarRow& row = *rows[i];
            const catalog::Ceremony& show = *row.ceremony;
            bool over = show.week < me.week || row.state >= State::DECIDED, isNext = &row == &next;
            double x = at(show.week), top = LINE - (i % 2 ? 46 : 21);
            kit::rect(card, x - 0.5, top, 1, LINE - top, show.color.withAlpha(0.45));
            if (isNext) look::breathe(look::glow(card, x, top, 26, show.color, 0.6), 1.3, 1200);
            if (Ref<Image> emblem = look::emblem(card, show.key, x, top, isNext ? EMBLEM + 6 : EMBLEM);
                emblem && over)
                emblem->alpha = 0.45;
            Ref<Circle> dot = card->add<Circle>(isNext ? 5.5 : 4.0);
            dot->x = x;
            dot->y = LINE;
            dot->fill = over ? show.color : color::surface;
            dot->stroke = engine::Stroke{.paint = show.color, .width = 1.6};
            if (row.mine == 0) continue;
            Ref<Circle> mine = card->add<Circle>(3);
            mine->x = x + EMBLEM / 2 - 2;
            mine->y = top - EMBLEM / 2 + 3;
            mine->fill = color::tint;
        }
        double now = at(me.week);
        kit::rect(card, now - 1, LINE - 7, 2, 14, color::text, 1);
        Ref<Label> label = kit::label(card, look::caps(strings::NOW), 0, LINE + 34,
                                      {.font = font::bold, .size = 9, .centred = true});
        double half = label->width() / 2;
        label->x = std::clamp(now, left + half - 4, left + length - half + 4);
        return y + HEIGHT + GAP;
    }

    double figures(Group& content, double y, double width) {
        constexpr double HEIGHT = 76, SPACE = 8;
        double tile = (width - 2 * SPACE) / 3, x = 0;
        std::vector<Ref<engine::Label>> captions;
        auto add = [&](const std::string& key, int value, const std::string& caption, Color tint,
                       const char* unit) {
            kit::StatTile shown =
                kit::statTile(content, x, y, tile, HEIGHT, std::to_string(value) + unit, caption, {.tint = tint});
            kit::shrink(shown.caption, tile - 20, 9);
            captions.push_back(shown.caption);
            motion::countTo(shown.value, motion::remember("awards:" + key, value), value,
                            [unit](double now) { return std::to_string(int(std::floor(now))) + unit; });
            x += tile + SPACE;
        };
        int rate = tally.nominations ? int(std::floor(100.0 * tally.wins / tally.nominations + 0.5)) : 0;
        add("wins", trophies, strings::TROPHIES, color::gold, "");
        add("noms", tally.nominations, strings::HUB_NOMS, color::text, "");
        add("rate", rate, strings::WIN_RATE, color::text, "%");
        even(captions);
        return y + HEIGHT + GAP;
    }

    // ---- campaigns

    double campaign(Group& content, double y, double width) {
        auto open = std::ranges::find_if(season, [](const CalendarRow& row) {
            bool lost = row.state == State::NOMINATED && row.mine == 0; // nobody can vote for the player any more
            return row.voting && row.campaign == 0 && !lost;
        });
        if (open != season.end()) y = offers(content, y, width, *open);
        for (const CalendarRow& row : season)
            if (row.voting && row.campaign > 0) {
                look::chip(content, strings::HUB_FYC_BOOKED(row.ceremony->name), width / 2, y + 14,
                           {.size = 11,
                            .height = 28,
                            .ink = look::palette(row.ceremony->color).light,
                            .fill = row.ceremony->color.withAlpha(0.16),
                            .stroke = row.ceremony->color.withAlpha(0.6),
                            .fit = width});
                y += 28 + GAP;
            }
        return y;
    }

    double offers(Group& content, double y, double width, const CalendarRow& row) {
        constexpr double TILE = 108, SPACE = 8, BUTTON = 46;
        const catalog::Ceremony& show = *row.ceremony;
        store::CampaignOptions campaign = store::campaignOptions(db(), who(), show, row.year, me.abs());
        int chosen = std::clamp(params()["level"].whole(2), 1, int(campaign.options.size()));
        look::ShowCard card = look::showCard(content, y, width, show);
        look::AwardPalette palette = look::palette(show.color);
        look::chip(card.group, strings::VOTING_OPEN, INSET, INSET + 11,
                   {.ink = palette.ink, .fill = palette.main, .anchorX = 0, .fit = card.room});
        double title = card.title(strings::HUB_FYC, INSET + 30, 19);
        Ref<Label> note = kit::label(card.group, strings::HUB_FYC_NOTE(show.name), INSET, title + 5,
                                     {.size = 13, .color = color::text.withAlpha(0.72), .width = card.room});
        double top = std::max(note->y + note->height(), INSET + look::ShowCard::EMBLEM) + 14;
        double tile = (width - 2 * INSET - 2 * SPACE) / 3;
        for (const store::CampaignOption& option : campaign.options) {
            bool on = option.level == chosen;
            double x = INSET + (option.level - 1) * (tile + SPACE), middle = x + tile / 2, room = tile - 12;
            Ref<Rect> ground = kit::rect(card.group, x, top, tile, TILE,
                                         on ? show.color.withAlpha(0.28) : engine::BLACK.withAlpha(0.34), 16);
            if (on) ground->stroke = engine::Stroke{.paint = show.color, .width = 2};
            kit::label(
                card.group, "+" + functions::percent(option.buzz), middle, top + 23,
                {.font = font::black, .size = 22, .color = on ? palette.light : color::text, .centred = true});
            kit::label(card.group, strings::TIERS[size_t(option.level) - 1], middle, top + 47,
                       {.font = font::semi, .size = 13, .centred = true, .fit = room});
            kit::label(card.group, dollars(option.cost), middle, top + 68,
                       {.font = font::medium,
                        .size = 13,
                        .color = color::text.withAlpha(0.75),
                        .centred = true,
                        .fit = room});
            icons::draw(card.group, "energy", middle - 9, top + 89, 12, color::blue);
            kit::label(card.group, std::to_string(option.energy), middle, top + 89,
                       {.font = font::semi, .size = 13, .color = color::blue, .anchorY = 0.5});
            kit::onTap(ground, [this, level = option.level] { reload({{"level", level}}); });
        }
        top += TILE + 12;
        look::button(card.group, strings::BOOK(dollars(campaign.options[size_t(chosen) - 1].cost)),
                     {INSET, top, width - 2 * INSET, BUTTON}, palette,
                     [this, year = row.year, ceremony = show.id, chosen] {
                         Outcome booked = store::bookCampaign(db(), who(), ceremony, year, chosen, me.abs());
                         if (booked) look::sound("impact", 0.5);
                         answer(booked);
                         // The next show's campaign may now stand where this one stood.
                         if (booked) scenes::holdTaps(1000);
                     });
        return card.close(top + BUTTON, GAP);
    }

    // ---- trophies

    double cabinet(Group& content, double y, double width) {
        constexpr double HEIGHT = 168, BOARD = 142, FIGURE = 84;
        constexpr size_t MOST = 5;
        struct Trophy {
            std::string shelf;
            int year;
        };
        std::vector<Trophy> shown;
        for (const store::TrophyShelf& shelf : store::trophies(db(), who()))
            for (const store::TrophyItem& item : shelf.items)
                if (shown.size() < MOST) shown.push_back({shelf.key, item.year});
        std::ranges::stable_sort(shown, std::ranges::greater{}, &Trophy::year);

        Ref<Group> card = content.add<Group>();
        card->y = y;
        Ref<Rect> ground = kit::surface(card, 0, 0, width, HEIGHT);
        ground->fill = Gradient{{0.2, 0.13, 0.1}, {0.09, 0.06, 0.06}};
        kit::label(card, strings::HUB_TROPHIES, INSET, 25, {.font = font::black, .size = 18, .anchorY = 0.5});
        kit::chevron(card, width - INSET - 8, 25, color::text.withAlpha(0.6));
        kit::label(card, std::to_string(trophies), width - INSET - 18, 25,
                   {.font = font::black, .size = 18, .color = color::gold, .anchorX = 1, .anchorY = 0.5});
        look::glow(card, width / 2, BOARD - FIGURE / 2, width * 0.4, color::gold, shown.empty() ? 0.06 : 0.14, 0.5);
        look::board(card, INSET - 4, BOARD, width - 2 * INSET + 8);
        bool none = shown.empty();
        if (none) shown.assign(3, {"classic", 0});
        std::vector<Ref<Object>> figures;
        double step = (width - 2 * INSET) / double(std::max<size_t>(shown.size(), 3));
        for (size_t i = 0; i < shown.size(); i++) {
            double x = width / 2 + (double(i) - double(shown.size() - 1) / 2) * step;
            Ref<Image> figure = look::statuette(card, shown[i].shelf, x, BOARD + 2, FIGURE, none);
            if (!figure) continue;
            if (none) figure->alpha = 0.2;
            figures.push_back(figure);
        }
        if (none)
            kit::label(card, strings::CAB_EMPTY, width / 2, BOARD - FIGURE / 2,
                       {.font = font::semi, .size = 15, .centred = true, .fit = width - 2 * INSET});
        else if (motion::entering())
            for (size_t i = 0; i < figures.size(); i++) motion::grow(figures[i], 320, 270 + 70 * double(i));
        kit::onTap(ground, [this] { leaveTo("trophies", {{"back", "awards_hub"}, {"hubBack", back()}}); });
        return y + HEIGHT + GAP;
    }

    // ---- all shows

    double shows(Group& content, double y, double width) {
        constexpr double ROW = 64, TILE = 44;
        y = page::sectionHeader(content, y, engine::utf8::upper(std::string(strings::ALL_SHOWS)));
        Ref<Group> card = content.add<Group>();
        card->y = y;
        kit::surface(card, 0, 0, width, ROW * double(season.size()));
        for (size_t i = 0; i < season.size(); i++) {
            const CalendarRow& row = season[i];
            const catalog::Ceremony& show = *row.ceremony;
            double top = ROW * double(i), middle = top + ROW / 2, text = 12 + TILE + 12, right = width - INSET;
            if (i > 0) kit::rect(card, text, top, width - text, 0.5, color::separator);
            if (kit::Handler open = nominees(row)) {
                kit::tapArea(card, 0, top, width, ROW, open);
                kit::chevron(card, right - 8, middle);
                right -= 20;
            }
            kit::rect(card, 12, middle - TILE / 2, TILE, TILE, show.color.withAlpha(0.2), 12);
            look::emblem(card, show.key, 12 + TILE / 2, middle, TILE - 8);
            bool held = row.state >= State::DECIDED;
            if (row.mine > 0)
                right -=
                    look::chip(card, held ? strings::SHOW_WINS_OF(row.wins, row.mine) : strings::HUB_YOUR(row.mine),
                               right, middle,
                               {.size = 9,
                                .pad = 14,
                                .height = 20,
                                .ink = held ? look::palette(show.color).ink : engine::BLACK,
                                .fill = held && row.wins == 0 ? Paint(color::textDim)
                                        : held                ? Paint(look::metal(show.color))
                                                              : Paint(color::tint),
                                .anchorX = 1})
                        .width +
                    8;
            engine::TextStyle large{font::semi, 16};
            bool fits = engine::measure(show.name, large).width <= right - text;
            kit::label(card, fits ? show.name : show.shortName, text, middle - 10,
                       {.font = font::semi, .size = large.size, .anchorY = 0.5, .fit = right - text});
            std::string status = held                            ? strings::HUB_HELD
                                 : row.state == State::NOMINATED ? strings::HUB_NOMINATIONS_OUT
                                 : row.weeksToNominations > 0    ? strings::nominationsIn(row.weeksToNominations)
                                                                 : strings::vote(show.vote);
            kit::label(card, strings::month(show.week) + " · " + status, text, middle + 11,
                       {.style = theme::type::footnote, .anchorY = 0.5, .fit = right - text});
        }
        return y + ROW * double(season.size()) + GAP;
    }
};

const scenes::Entry<AwardsHub> hub("awards_hub");

const business::hub::Tile tile("awards_hub", [](db::Connection& db, int who) -> std::string {
    store::AwardTally tally = store::tally(db, who);
    size_t trophies = store::trophyCount(db, who);
    if (tally.nominations == 0 && trophies == 0) {
        int year = career::record(db, who).year;
        auto nights = std::ranges::count_if(
            catalog::ceremonies(), [year](const catalog::Ceremony& each) { return model::held(each, year); });
        return nights == 7   ? "SEVEN NIGHTS A YEAR"
               : nights == 1 ? "ONE NIGHT A YEAR"
                             : i18n::format("# NIGHTS A YEAR", nights);
    }
    return i18n::english("# {TROPHY|TROPHIES}, # {NOMINATION|NOMINATIONS}", trophies, tally.nominations);
});

} // namespace
} // namespace game::awards
