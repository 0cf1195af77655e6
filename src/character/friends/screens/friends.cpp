// ARTISTS: everybody from the address book within the player's reach, as friends, neutral artists and rivals.
#include "career/record.h"
#include "character/friends/book.h"
#include "character/friends/look.h"
#include "character/relationship/look.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "week/frame/strings.h"

#include <cmath>

namespace game::friends {

namespace {

using namespace ui;
using book::ContactEntry;
namespace color = theme::color;
namespace font = theme::font;

struct MoodDef {
    const char *label, *nobody;
};
constexpr std::array<MoodDef, book::MOODS> MOODS{
    {{"FRIENDS", "No friends yet. Work with artists - features, messages, gifts - to win them over."},
     {"NEUTRAL", "Nobody in between, or nobody you can reach yet. A bigger name opens more doors."},
     {"RIVALS", "No rivals. Keep it that way, or not."}}};
constexpr std::array<const char*, book::SORTS> SORTS{"SORT: SCORE", "SORT: A-Z", "SORT: MOST WORKED"};

constexpr double ROW = 62, LETTER = 30, CIRCLE = 72;

std::string count(int number, const std::string& what) {
    return i18n::format("# " + what + (number == 1 ? "" : "s"), number);
}

class Friends : public Scene {
    book::ContactBook contacts;
    bool prison = false;
    int mood = book::FRIENDS, sort = book::SCORE;
    double top = 0;
    kit::Segmented moods;
    Ref<engine::TextField> search;
    Ref<Label> sorting;
    Ref<Group> list;

    void create(const Params&) override {
        prison = career::record(db(), who()).jailed();
        contacts = book::load(db(), who(), globals.fr);
        while (mood < book::MOODS && contacts.counts[size_t(mood)] == 0) mood++;
        if (mood == book::MOODS) mood = book::FRIENDS;

        page::backdrop(view());
        std::string reached =
            std::to_string(contacts.available) + " / " + std::to_string(contacts.artists.size()) + " available";
        top = page::header(view(), frame::strings::ARTISTS,
                           {.onBack = [this] { leaveTo("home"); }, .subtitle = prison ? "" : reached});
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        if (prison)
            top += kit::label(view(), "You're in prison now. You can't contact other rappers.", left, top,
                              {.font = font::semi, .size = 14, .color = color::bad, .width = width})
                       ->height() +
                   12;
        std::vector<std::string> segments;
        for (size_t i = 0; i < MOODS.size(); i++)
            segments.push_back(MOODS[i].label + std::string("  ") + std::to_string(contacts.counts[i]));
        moods = kit::segmented(view(), {.items = segments,
                                        .left = left,
                                        .top = top,
                                        .width = width,
                                        .height = 34,
                                        .selected = size_t(mood),
                                        .onSelect = [this](size_t index) {
                                            mood = int(index);
                                            search->setText("");
                                            search->blur();
                                            draw();
                                        }});
        top += 34 + 10;
        tools(left, width);
        top += 40 + 10;
        list = view().add<Group>();
        draw();
        functions::mask(view());
    }

    void tools(double left, double width) {
        constexpr double HEIGHT = 40, SORT = 132;
        double middle = top + HEIGHT / 2, room = width - SORT - page::GAP;
        kit::surface(view(), left, top, room, HEIGHT, {.radius = HEIGHT / 2, .paint = color::surfaceRaised});
        icons::draw(view(), "search", left + 20, middle, 16, color::secondaryLabel);
        search = view().add<engine::TextField>(
            room - 48, HEIGHT,
            engine::FieldOptions{
                .placeholder = "Search artists", .font = font::medium, .size = 15, .noEmoji = true, .most = 60});
        search->anchorX = 0;
        search->x = left + 36;
        search->y = middle;
        search->onChanged = [this](const std::string&) { draw(); };
        search->onSubmitted = [this] { search->blur(); };

        Ref<Rect> button = kit::surface(view(), left + width - SORT, top, SORT, HEIGHT,
                                        {.radius = HEIGHT / 2, .paint = color::surfaceRaised});
        button->name = "sort";
        sorting =
            kit::label(view(), SORTS[0], left + width - SORT / 2, middle,
                       {.font = font::bold, .size = 11, .color = color::blue, .anchorX = 0.5, .anchorY = 0.5});
        sorting->takesTouches = false;
        kit::onTap(button, [this] {
            sort = (sort + 1) % book::SORTS;
            sorting->text = i18n::tr(SORTS[size_t(sort)]);
            draw();
        });
    }

    // ---- the list

    void draw() {
        std::string text(engine::utf8::trim(search->text()));
        moods.thumb->visible = text.empty();
        auto artists = text.empty() ? book::filter(contacts, book::Mood(mood), book::Sort(sort))
                                    : book::search(contacts, text, book::Sort(sort));
        list->clear();
        double rowsTop = 0;
        Ref<ScrollView> scroll = page::scroll(list, top, [&](Group& content, double width) {
            if (!prison) rowsTop = circle(content, width);
            if (!artists.empty()) return rowsTop;
            std::string why =
                text.empty() ? MOODS[size_t(mood)].nobody : i18n::format("Nobody called \"#\".", text);
            Ref<Label> label =
                kit::label(content, why, 18, rowsTop + 18, {.style = theme::type::subhead, .width = width - 36});
            kit::surface(content, 0, rowsTop, width, label->height() + 36)->toBack();
            return rowsTop + label->height() + 36;
        });
        if (!artists.empty()) rows(scroll, rowsTop, std::move(artists));
    }

    double circle(Group& content, double width) {
        const auto& circle = contacts.circle;
        Ref<Rect> ground = kit::surface(content, 0, 0, width, CIRCLE);
        relationship::look::me(content, db(), who(), 38, CIRCLE / 2, 46);
        kit::label(content, "YOUR CIRCLE", 74, CIRCLE / 2 - 10, {.font = font::black, .size = 16, .anchorY = 0.5});
        std::string line = i18n::format("# inner circle", circle.inner) + " · " +
                           count(circle.romances, "romance") + " · " + count(circle.mentees, "mentee");
        kit::shrink(
            kit::label(content, line, 74, CIRCLE / 2 + 12, {.style = theme::type::footnote, .anchorY = 0.5}),
            width - 74 - 32, 9, 0.5);
        kit::chevron(content, width - 18, CIRCLE / 2);
        kit::onTap(ground, [this] { leaveTo("relantionship", {{"tab", "artists"}}); });
        return CIRCLE + page::GAP;
    }

    // A letter goes before the first artist of each initial when they are sorted by name.
    void rows(ScrollView& scroll, double y, std::vector<ContactEntry> artists) {
        double width = scroll.width() - 2 * page::MARGIN;
        struct Line {
            std::string letter;
            size_t artist = 0;
        };
        std::vector<Line> lines;
        std::vector<double> places;
        auto add = [&](Line line, double height) {
            lines.push_back(std::move(line));
            places.push_back(y);
            y += height;
        };
        double first = y;
        std::string letter;
        for (size_t i = 0; i < artists.size(); i++) {
            std::string initial = engine::utf8::upper(engine::utf8::cut(artists[i].name, 1));
            if (initial.empty()) initial = "?";
            if (sort == book::AZ && initial != letter) add({letter = initial}, LETTER);
            add({"", i}, ROW);
        }
        places.push_back(y);
        // All notes have the size in which the longest fits.
        std::string longest;
        for (const ContactEntry& each : artists)
            if (std::string text = note(each); text.size() > longest.size()) longest = std::move(text);
        double wide = engine::measure(longest, {font::regular, NOTE}).width;
        noteSize = NOTE * std::clamp(noteRoom(width) / std::max(1.0, wide), 0.8, 1.0);
        kit::surface(scroll.content(), 0, first, width, y - first);
        scroll.rows(places, [this, width, lines, artists = std::move(artists)](Group& row, size_t index) {
            const Line& line = lines[index];
            if (!line.letter.empty())
                kit::label(row, line.letter, 16, LETTER / 2 + 3,
                           {.font = font::bold, .size = 13, .color = color::blue, .anchorY = 0.5});
            else
                artist(row, width, artists[line.artist], index + 1 == lines.size());
        });
    }

    static constexpr double TEXT = 64, RIGHT = 16, NOTE = 11.5;
    double noteSize = NOTE;
    static double barOf(double width) { return std::min(70.0, width * 0.22); }
    static double noteRoom(double width) { return width - RIGHT - barOf(width) - TEXT - 8; }
    static std::string note(const ContactEntry& artist) {
        std::string line = i18n::tr(std::string(book::TIERS[book::tier(artist.relationship)].label));
        if (artist.collabs > 0) line += " · " + count(artist.collabs, "feature");
        return line;
    }

    void artist(Group& row, double width, const ContactEntry& artist, bool last) {
        double bar = barOf(width), barLeft = width - RIGHT - bar;
        if (!prison)
            kit::tapArea(
                row, 0, 0, width, ROW,
                [this, id = artist.id] {
                    leaveTo("friend", {{"id", id}});
                },
                row)
                ->name = artist.name;
        relationship::look::artist(row, 34, ROW / 2, 38, artist.name, artist.id);

        Ref<Label> figure = kit::label(row, functions::plain(std::floor(artist.relationship)), width - RIGHT, 21,
                                       {.font = font::black,
                                        .size = 17,
                                        .color = look::relationshipColor(artist.relationship),
                                        .anchorX = 1,
                                        .anchorY = 0.5});
        kit::shrink(kit::label(row, artist.name, TEXT, 22, {.font = font::semi, .size = 16, .anchorY = 0.5}),
                    width - RIGHT - figure->width() - 12 - TEXT, 9);
        look::bar(row, barLeft, 38, bar, 5, artist.relationship, artist.relationship);

        Ref<Label> tier =
            kit::label(row, note(artist), TEXT, 42, {.size = noteSize, .color = color::textDim, .anchorY = 0.5});
        kit::shrink(tier, noteRoom(width), 8);
        double x = TEXT + tier->width() + 8;
        auto chip = [&](const std::string& text, Color color) {
            if (text.empty() || x + 7 * double(engine::utf8::count(text)) + 16 > barLeft - 6) return false;
            Ref<Label> label =
                kit::label(row, text, x + 6, 42, {.font = font::bold, .size = 9, .color = color, .anchorY = 0.5});
            kit::shrink(label, barLeft - 6 - 12 - x, 7);
            kit::rect(row, x, 34, label->width() + 12, 16, color.withAlpha(0.18), 8);
            x += label->width() + 12 + 5;
            return true;
        };
        if (artist.romance.empty() || chip(engine::utf8::upper(artist.romance), color::hot))
            if (!artist.mentor || chip("MENTEE", color::good))
                if (artist.star()) chip("STAR", color::gold);
        if (!last) kit::rect(row, TEXT, ROW - 1, width - TEXT, 1, color::separator);
    }
};

const scenes::Entry<Friends> entry("friends");

} // namespace
} // namespace game::friends
