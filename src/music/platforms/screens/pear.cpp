// PEAR MUSIC FOR ARTISTS: a page like a magazine's, a radio station to talk on, and editors who like to be courted.
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/platforms/store.h"
#include "music/platforms/strings.h"
#include "music/platforms/view.h"
#include "music/platforms/week.h"
#include "ui/appkit.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::platforms {

namespace {

using namespace ui;
using catalog::PEAR;
using engine::BLACK, engine::WHITE;
using kit::label, kit::rect;
using numbers::short_;
namespace color = theme::color;
namespace font = theme::font;
namespace utf8 = engine::utf8;
// INSET is the padding inside cards. SONG is the full height of one song row: song() returns y +
// SONG, and Home and Artists both stack rows by that result.
constexpr double GAP = page::GAP, INSET = 14, SONG = 62;
constexpr Color PURPLE{0.72, 0.36, 0.98};

// "monthly listeners" becomes "Monthly listeners", "PITCH" becomes "Pitch".
std::string titled(const std::string& text) {
    // Text equal to its own upper-case form counts as shouted and is lowered first; mixed or
    // lower-case text keeps its letters as they are.
    std::string title = text == utf8::upper(text) ? utf8::lower(text) : text;
    // `all` is true only when lowering changed something. So "TOP SONGS" gets a capital on each
    // word, "Top Songs", while "top songs" gets only the first one, "Top songs". Text without
    // letters, such as "28", passes through unchanged.
    bool all = title != text, begins = true;
    std::string result;
    // Steps by whole UTF-8 characters rather than bytes, so an accented letter reaches upper() in
    // one piece. Empty text skips the loop and gives an empty result.
    for (size_t at = 0, next; at < title.size(); at = next) {
        next = utf8::next(title, at);
        std::string letter = title.substr(at, next - at);
        result += begins ? utf8::upper(letter) : letter;
        // Only a plain space opens a new word; a letter after a hyphen or an apostrophe stays
        // small.
        begins = all && letter == " ";
    }
    return result;
}

// One scene for three tabs. create() loads the artist's data into the fields, then builds a
// scrolling list whose builder draws the title and the sections of the chosen tab. The section
// methods share one convention: they take the y to start at, draw into the group and return the y
// below what they drew, so the order of calls is the order on the page. Buttons that change the
// game call a store function on tap and hand its result to answer(). Changing tab goes through
// turnTo with a new "tab" parameter instead of altering `tab` in place.
class Pear : public Scene {
    // The numbers double as the "tab" parameter and, written as text, as the keys of the
    // navigation bar. HOME and ARTISTS are also the bounds of the clamp in create(), so a new tab
    // has to lie between them or move a bound.
    enum Tab { HOME = 1, RADIO, ARTISTS };
    const view::Skin& skin = view::skin(PEAR);
    int tab = HOME;
    career::Record me;
    store::Profile profile;
    // Used across tabs: Home lists the first five and borrows the first one's cover, the Shazoom
    // chart finds titles here by id, and Artists sells options for the first six.
    std::vector<store::Song> songs;

    // The fields are filled before the list is made, because title() and the section methods
    // called by its builder read them.
    void create(const Params& params) override {
        // A number outside the tabs is pulled to the nearest one: 0 opens Home, 9 opens Artists.
        // The int casts are there because std::clamp needs all its arguments to be of one type.
        tab = std::clamp(params["tab"].whole(HOME), int(HOME), int(ARTISTS));
        me = career::record(db(), who());
        profile = store::profile(db(), who(), PEAR);
        songs = store::songs(db(), who(), PEAR);

        // Makes one entry of the navigation bar. `to` is captured by value, as the tap comes long
        // after this call has returned; the key has to match the std::to_string(tab) given to
        // app.nav below.
        auto door = [this](Tab to, const char* name, const char* icon) {
            return appkit::AppTab{.key = std::to_string(to), .label = name, .icon = icon, .onTap = [this, to] {
                                      turnTo({{"tab", int(to)}});
                                  }};
        };
        appkit::AppSkin app({.accent = skin.accent,
                             .ink = skin.ink,
                             .panel = skin.panel,
                             .muted = skin.dim,
                             .tabs = {door(HOME, "Home", "home"), door(RADIO, "Radio", "radio"),
                                      door(ARTISTS, "Artists", "artists")}});
        theme::ScreenRect screen = theme::screen();
        // The ground goes in first, so that everything else lies on top of it. It spans fullTop
        // and fullHeight, while the controls are placed from screen.top.
        rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, skin.ink);
        // Only a "from" of "platforms" leads back there; any other value, or none, leads to
        // "socialmedia". The handler reads this->params() because the argument of create() hides
        // that name and is not captured for a later tap.
        kit::roundBack(view(), screen.left + page::MARGIN, screen.top + 12, [this] {
            leaveTo(this->params()["from"].text() == "platforms" ? "platforms" : "socialmedia");
        });
        label(view(), i18n::english("# monthly {listener|listeners}", functions::comma(profile.monthly)),
              screen.right - page::MARGIN, screen.top + 30,
              {.font = font::semi, .size = 12, .color = skin.dim, .anchorX = 1, .anchorY = 0.5});
        // title() gives the y where the content starts, one tab's method draws from there, and the
        // bottom it returns becomes the builder's result.
        Ref<ScrollView> list = page::scroll(
            view(), screen.top + 54,
            [this](Group& content, double width) {
                double y = title(content, width);
                return tab == RADIO     ? radio(content, y, width)
                       : tab == ARTISTS ? artists(content, y, width)
                                        : home(content, y, width);
            },
            app.NAV_HEIGHT);
        motion::fadeIn(list, 180);
        app.nav(view(), std::to_string(tab));
        functions::mask(view());
        if (std::string text = params["toast"].text(); !text.empty()) kit::toast(view(), text, kit::Kind::GOOD);
    }

    // With what this side of the app takes: energy on the radio, cash for the songs.
    double title(Group& content, double width) {
        const char* name = tab == RADIO ? "Radio" : tab == ARTISTS ? "Artists" : "Pear Music";
        label(content, name, 0, 20, {.font = font::black, .size = 32, .anchorY = 0.5});
        rect(content, 0, 48, width, 0.5, WHITE.withAlpha(0.16));
        // These slots live outside the scene, so they are emptied on each build. Home returns just
        // below without setting one and would otherwise leave an earlier screen's label in place.
        page::amounts() = {};
        // The same 62 as at the end of the method, so the content starts at one height on all
        // three tabs.
        if (tab == HOME) return 62;
        bool energy = tab == RADIO;
        // Energy is always blue; cash is red below zero and green from zero up. The label is kept
        // in the matching slot of page::amounts().
        Ref<Label> amount =
            label(content, energy ? std::to_string(me.energy) : numbers::money(double(me.cash)), width, 24,
                  {.font = font::black,
                   .size = 15,
                   .color = energy        ? color::blue
                            : me.cash < 0 ? color::bad
                                          : color::good,
                   .anchorX = 1,
                   .anchorY = 0.5});
        (energy ? page::amounts().energy : page::amounts().cash) = amount;
        // The amount is anchored by its right edge, so its measured width tells where its left
        // edge is; the icon goes 11 further left, however long the number.
        if (energy) icons::draw(content, "energy", width - amount->width() - 11, 24, 15, color::blue);
        return 62;
    }

    // Returns where the section's content begins, 48 below the given y, or 2 below the note when
    // there is text. From y = 62 the title is centred at 88 and the content starts at 110.
    double heading(Group& content, double y, double width, const std::string& title, const std::string& text = "") {
        y += 14;
        label(content, title, 0, y + 12, {.font = font::black, .size = 22, .anchorY = 0.5, .fit = width});
        y += 34;
        return text.empty() ? y : view::note(content, 0, y, width, text, skin) + 2;
    }

    // ---- home

    double home(Group& content, double y, double width) {
        constexpr size_t TOP = 5;
        // The inner call runs first: hero() draws the picture and its bottom becomes the top of
        // the figures.
        y = figures(content, hero(content, y, width), width);
        y = heading(content, y, width, "Top Songs");
        if (songs.empty()) y = view::note(content, 0, y, width, strings::NOTHING, skin);
        for (size_t i = 0; i < std::min(TOP, songs.size()); i++) {
            const model::Options& options = songs[i].options;
            // The dot is added only between two extras: "Spatial", "Lyrics" or "Spatial · Lyrics".
            // An empty string makes song() leave out the right-hand text.
            std::string extras = options.spatial ? "Spatial" : "";
            if (options.lyrics) extras += extras.empty() ? "Lyrics" : " · Lyrics";
            y = song(content, y, width, songs[i], extras);
        }
        // With no playlists featured() returns y as it came, so the section leaves no gap.
        y = featured(content, y, width);
        return streams(content, heading(content, y, width, i18n::tr("Streams")), width);
    }

    // Draws the large picture with everything that lies on it. Order matters: first the picture,
    // then two dark shades, then the text and buttons, which would be dimmed if they came before
    // the shades.
    double hero(Group& content, double y, double width) {
        const double height = width * 0.92;
        // The player's id is part of the name, so each career keeps a picture of its own.
        std::string file = "pear" + std::to_string(who()) + ".jpg";
        Ref<Rect> picture = rect(content, 0, y, width, height, skin.accent, page::ROW_RADIUS);
        Paint own = photo::paint(file);
        // A monostate paint means there is no picture to show. The fallbacks are tried in turn:
        // the player's own photo, the cover of the first song, then a plain gradient, which also
        // serves an artist without songs.
        if (std::holds_alternative<std::monostate>(own) && !songs.empty()) own = photo::paint(songs[0].cover());
        picture->fill =
            std::holds_alternative<std::monostate>(own) ? Gradient{skin.accent, Color{0.16, 0.02, 0.08}} : own;
        rect(content, 0, y, width, height, BLACK, page::ROW_RADIUS)->fill =
            Gradient{BLACK.withAlpha(0), BLACK.withAlpha(0.86)};
        // A sleeve has its title where the name stands.
        rect(content, 0, y + height / 2, width, height / 2, BLACK, page::ROW_RADIUS)->fill =
            Gradient{BLACK.withAlpha(0), BLACK.withAlpha(0.96)};

        // The word is made before its pill, because the pill takes its width from it: 14 of space
        // on either side, hence the 28. toFront() then lifts the word above the pill that was
        // drawn later.
        Ref<Label> word = label(content, "Edit", width - 26, y + 27,
                                {.font = font::semi, .size = 13, .anchorX = 1, .anchorY = 0.5});
        double pill = word->width() + 28;
        Ref<Rect> edit = rect(content, width - 12 - pill, y + 12, pill, 30, BLACK.withAlpha(0.55), 15);
        word->toFront();
        kit::onTap(edit, [this, file] { photo::pick(file, [this] { reload(); }); });

        constexpr double PLAY = 25;
        // What is left for text beside the play button: both side margins (36), the button's
        // diameter (50) and a gap of 10 come off. A width of 360 leaves 264.
        double foot = y + height, left = 18, room = width - 2 * left - 2 * PLAY - 10;
        label(content, i18n::english("# monthly {listener|listeners}", functions::comma(profile.monthly)), left,
              foot - 28, {.size = 14, .color = WHITE.withAlpha(0.8), .anchorY = 0.5, .fit = room});
        // A long name takes two lines.
        constexpr double LARGE = 32, SMALL = 24;
        // Anchored by its bottom edge, so a second line grows upwards and the listeners line below
        // stays clear.
        Ref<Label> name = label(content, i18n::named(me.name), left, foot - 40,
                                {.font = font::black, .size = LARGE, .anchorY = 1});
        // The name is measured at the large size first. If it is too wide, that label has to be
        // removed before the small wrapped one replaces it, or both would show. The new one may be
        // 2.6 × 24 = 62.4 high, enough for two lines.
        if (name->width() > room) {
            name->remove();
            name = label(content, i18n::named(me.name), left, foot - 40,
                         {.font = font::black, .size = SMALL, .width = room, .anchorY = 1});
            engine::fitText(name, {.height = 2.6 * SMALL, .smallest = 16, .ending = "…"});
        }
        // Placed by the height of whichever name label was kept, so it sits 8 above a name of one
        // line or two.
        if (profile.verified)
            label(content, strings::VERIFIED_ARTIST, left, foot - 40 - name->height() - 8,
                  {.font = font::black, .size = 11, .color = WHITE.withAlpha(0.85), .anchorY = 0.5, .fit = room});
        // Circle and icon share a group, so that the pop moves both. The tap is taken by the
        // circle, and animates the group without starting any music.
        Ref<Group> play = content.add<Group>();
        play->x = width - 18 - PLAY;
        play->y = foot - 18 - PLAY;
        Ref<Circle> ground = play->add<Circle>(PLAY);
        ground->fill = skin.accent;
        icons::draw(play, "play", 1, 0, 22);
        kit::onTap(ground, [play] { motion::pop(play); });
        return foot + 14;
    }

    // Three columns of equal width; at 360 their centres are 60, 180 and 300. Long values and
    // captions are fitted to their own column.
    double figures(Group& content, double y, double width) {
        double each = width / 3;
        auto column = [&](int i, const std::string& value, const std::string& caption, Color tone) {
            double middle = each * (i + 0.5);
            label(content, value, middle, y + 14,
                  {.font = font::black, .size = 21, .centred = true, .fit = each - 10});
            label(content, caption, middle, y + 37, {.size = 12, .color = tone, .centred = true, .fit = each - 6});
            // The divider belongs to the left edge of a column, so the first has none.
            if (i > 0) rect(content, each * i, y + 4, 0.5, 38, WHITE.withAlpha(0.16));
        };
        std::string change;
        // The sign is written by hand because the number is passed without it. No change adds
        // nothing to the caption, which then stays in the dim colour.
        if (profile.change != 0)
            change =
                std::string("  ") + (profile.change > 0 ? "+" : "-") + short_(double(std::abs(profile.change)));
        column(0, short_(double(profile.monthly)), "Listeners" + change,
               profile.change > 0   ? color::good
               : profile.change < 0 ? color::bad
                                    : skin.dim);
        column(1, short_(double(profile.followers)), titled(strings::FOLLOWERS), skin.dim);
        column(2, "#" + short_(double(profile.rank)), "World rank", skin.dim);
        return y + 50;
    }

    // Draws one row and returns its bottom, 62 lower. `right` is optional text at the right edge,
    // drawn before the title because its width decides how much room the title gets.
    double song(Group& content, double y, double width, const store::Song& song, const std::string& right) {
        constexpr double COVER = 48, LEFT = COVER + 12;
        double middle = y + SONG / 2, room = width - LEFT;
        page::cover(content, song.cover(), 0, middle - COVER / 2, COVER)->radius = 7;
        // Takes the text's measured width and a gap of 10 off the room. At a width of 360 the room
        // is 300; a text 50 wide leaves 240 for the title and the line under it.
        if (!right.empty())
            room -= label(content, right, width, middle,
                          {.font = font::semi, .size = 12, .color = skin.accent, .anchorX = 1, .anchorY = 0.5})
                        ->width() +
                    10;
        view::title(content, song.title, LEFT, middle - 10, room);
        label(content, lastMonth(song), LEFT, middle + 11,
              {.size = 13, .color = skin.dim, .anchorY = 0.5, .fit = room});
        rect(content, LEFT, y + SONG - 0.5, width - LEFT, 0.5, WHITE.withAlpha(0.1));
        return y + SONG;
    }
    static std::string lastMonth(const store::Song& song) {
        return short_(double(song.month)) + " · " + strings::LAST_28;
    }

    // The playlists with the player's songs, as covers beside each other.
    double featured(Group& content, double y, double width) {
        constexpr double CARD = 132, BETWEEN = 12, TEXTS = 42;
        constexpr std::array<Color, 4> TONES{
            {{0.98, 0.26, 0.4}, {0.5, 0.3, 0.95}, {0.98, 0.55, 0.2}, {0.1, 0.62, 0.75}}};
        std::vector<store::Playlist> lists = store::playlists(db(), who(), PEAR);
        if (lists.empty()) return y;
        y = heading(content, y, width, "Featured On");
        // Wider than the content by one page margin, so covers run to the edge of the screen
        // instead of being cut off at the text column.
        Ref<ScrollView> shelf = content.add<ScrollView>(width + page::MARGIN, CARD + TEXTS, true);
        shelf->y = y;
        Group& row = shelf->content();
        double x = 0;
        for (size_t i = 0; i < lists.size(); i++) {
            // The tones repeat: a fifth playlist gets the first colour again.
            Color tone = TONES[i % TONES.size()];
            rect(row, x, 0, CARD, CARD, tone, 12)->fill =
                Gradient{tone, {tone.r * 0.35, tone.g * 0.35, tone.b * 0.35}};
            label(row, lists[i].name, x + 12, 14, {.font = font::black, .size = 17, .width = CARD - 24});
            label(row, "Pear Music", x + 12, CARD - 16,
                  {.font = font::semi, .size = 10, .color = WHITE.withAlpha(0.7), .anchorY = 0.5});
            label(row, lists[i].title, x, CARD + 14, {.font = font::semi, .size = 13, .anchorY = 0.5, .fit = CARD});
            label(row, i18n::english("# {follower|followers}", short_(double(lists[i].followers))), x, CARD + 31,
                  {.size = 12, .color = skin.dim, .anchorY = 0.5, .fit = CARD});
            x += CARD + BETWEEN;
        }
        // x already stands one BETWEEN past the last card, so the invisible strip adds only the
        // remainder that makes the space a full MARGIN.
        rect(row, x, 0, page::MARGIN - BETWEEN, 1, BLACK.withAlpha(0)); // the last one scrolls clear of the edge
        return y + CARD + TEXTS + 4;
    }

    // A card of fixed height with the latest week's streams and earnings above a bar chart of the
    // history.
    double streams(Group& content, double y, double width) {
        constexpr double HEIGHT = 176, CHART = 84;
        store::History history = store::history(db(), who(), PEAR);
        view::card(content, y, width, HEIGHT, skin);
        // An anchor of 0 makes x the left edge of the texts and 1 the right edge, so one lambda
        // serves both corners.
        auto figure = [&](double x, double anchor, const std::string& value, const std::string& caption,
                          Color tone) {
            label(content, value, x, y + 24,
                  {.font = font::black, .size = 20, .color = tone, .anchorX = anchor, .anchorY = 0.5});
            label(content, caption, x, y + 45, {.size = 12, .color = skin.dim, .anchorX = anchor, .anchorY = 0.5});
        };
        figure(INSET, 0, short_(history.lastStreams()), strings::THIS_WEEK, color::text);
        figure(width - INSET, 1, view::money(int64_t(history.lastEarned())), strings::EARNED, color::good);
        // The chart starts 176 - 84 - 14 = 78 below the card's top and ends one INSET above its
        // bottom.
        statkit::bars(content, INSET, y + HEIGHT - CHART - INSET, width - 2 * INSET, CHART, history.streams,
                      {.color = skin.accent, .scrub = true, .labelOf = view::weeksAgo(history.streams)});
        return y + HEIGHT;
    }

    // ---- radio

    double radio(Group& content, double y, double width) {
        y = interview(content, y, width);
        y = upNext(content, y, width);
        return shazoom(content, y, width);
    }

    double interview(Group& content, double y, double width) {
        // The card must be made first to lie under its texts, but its height depends on how the
        // info text wraps. The 10 is provisional; setSize() below gives the real height.
        Ref<Rect> card = rect(content, 0, y, width, 10, skin.accent, page::ROW_RADIUS);
        card->fill = Gradient{{0.8, 0.14, 0.3}, {0.28, 0.03, 0.12}};
        label(content, "LIVE · PEAR 1", INSET, y + 22,
              {.font = font::black, .size = 11, .color = WHITE.withAlpha(0.75), .anchorY = 0.5});
        Ref<Label> cost = label(content, std::to_string(catalog::INTERVIEW_ENERGY) + " energy", width - INSET,
                                y + 22, {.font = font::semi, .size = 13, .anchorX = 1, .anchorY = 0.5});
        icons::draw(content, "energy", width - INSET - cost->width() - 10, y + 22, 14);
        label(content, titled(strings::RADIO), INSET, y + 48, {.font = font::black, .size = 26, .anchorY = 0.5});
        Ref<Label> text = label(content, strings::RADIO_INFO, INSET, y + 70,
                                {.size = 14, .color = WHITE.withAlpha(0.85), .width = width - 2 * INSET});
        // The centre line of the button, counted from the wrapped text. Text 40 high puts it at y
        // + 142, and the card then ends 30 lower, at y + 172.
        double at = y + 70 + text->height() + 32;
        int weeks = store::cooldown(db(), who(), false);
        // Starts as the working button and is replaced whole when an interview is not possible;
        // the replacements carry no action. Too little popularity is reported before a cooldown,
        // so a player with both sees the requirement first.
        view::Pill talk{titled(strings::INTERVIEW), WHITE, [this] { answer(store::interview(db(), who())); }};
        if (me.popularity < catalog::INTERVIEW_POPULARITY)
            talk = {titled(strings::RADIO_NEED), skin.off};
        else if (weeks > 0)
            talk = {strings::COOLDOWN(weeks), skin.off};
        // Set after the replacements, which would otherwise reset it.
        talk.width = width - 2 * INSET;
        view::pill(content, width - INSET, at, talk, skin);
        card->setSize(width, at + 16 + INSET - y);
        return at + 16 + INSET;
    }

    double upNext(Group& content, double y, double width) {
        constexpr double HEIGHT = 60;
        y = heading(content, y, width, titled(strings::UP_NEXT), strings::UP_NEXT_INFO);
        view::card(content, y, width, HEIGHT, skin);
        double middle = y + HEIGHT / 2, right = width - INSET;
        std::vector<store::Deal> offers = store::offers(db(), who());
        // Searched from the back, so if several such offers are in the list, the last one is
        // shown.
        auto invited = std::find_if(offers.rbegin(), offers.rend(),
                                    [](const store::Deal& offer) { return offer.kind == "upnext"; });
        if (invited != offers.rend()) {
            // Pills are laid from right to left: Decline at the edge, then Accept beside it.
            // `right` moves left by each pill's width and a GAP, and what remains limits the
            // "Invited" label. The offer's id is copied into the tap handler, since the list of
            // offers is gone once this method returns.
            for (bool accept : {false, true}) {
                view::Pill pill{
                    titled(accept ? strings::ACCEPT : strings::DECLINE), accept ? color::good : color::gray,
                    [this, accept, id = invited->id] { answer(store::answer(db(), who(), id, accept)); }};
                right -= view::pill(content, right, middle, pill, skin) + GAP;
            }
            label(content, "Invited", INSET, middle,
                  {.font = font::black, .size = 17, .anchorY = 0.5, .fit = right - INSET});
            return y + HEIGHT;
        }
        // Without an open invitation the card shows a state. A running deal comes first; after
        // that, having been offered once reads as done, and otherwise as not yet.
        bool on = store::running(db(), who(), "upnext").has_value();
        std::string state = on                                       ? strings::UP_NEXT_ON
                            : store::meta(db(), who()).upNextOffered ? strings::UP_NEXT_DONE
                                                                     : strings::UP_NEXT_NOT;
        label(content, titled(state), INSET, middle,
              {.font = font::semi,
               .size = 14,
               .color = on ? color::good : skin.dim,
               .anchorY = 0.5,
               .fit = width - 2 * INSET});
        return y + HEIGHT;
    }

    double shazoom(Group& content, double y, double width) {
        y = heading(content, y, width, titled(strings::SHAZOOM), strings::SHAZOOM_INFO);
        int place = 0;
        // The namespace is spelled out because the member function of the same name would hide the
        // one that is meant.
        for (const platforms::Riser& riser : platforms::shazoom(db(), who())) {
            auto song = std::ranges::find(songs, riser.song, &store::Song::id);
            // A riser whose song is not among the loaded ones is skipped before `place` is raised,
            // so the numbers run 1, 2, 3 without holes.
            if (song == songs.end()) continue;
            y = asked(content, y, width, ++place, song->title, riser);
        }
        // Still zero when there were no risers or when none matched a song; both cases get the
        // note.
        return place > 0 ? y : view::note(content, 0, y, width, strings::SHAZOOM_NONE, skin);
    }

    double asked(Group& content, double y, double width, int place, const std::string& title,
                 const platforms::Riser& riser) {
        constexpr double HEIGHT = 54, LEFT = 34, VIRAL = 0.5;
        // Turns a ratio into a rounded percentage: a rise of 1.256 gives 26 and 0.8 gives -20. The
        // sign is dropped in the text, where the arrow shows the direction.
        double middle = y + HEIGHT / 2, change = std::floor((riser.rise - 1) * 100 + 0.5);
        std::string percent = functions::plain(std::abs(change)) + "%";
        // The order decides. Heat above 0.5 reads "Viral" whatever the rise; then 1 or more points
        // up, so an unchanged song shows an up arrow with zero; between 0 and 1 points down; zero
        // or less is "New", where the percentage would mean nothing.
        auto [text, tone] = riser.heat > VIRAL ? std::pair(std::string("Viral"), skin.accent)
                            : riser.rise >= 1  ? std::pair("▲ " + percent, color::good)
                            : riser.rise > 0   ? std::pair("▼ " + percent, skin.dim)
                                               : std::pair(std::string("New"), color::good);
        label(content, std::to_string(place), 12, middle,
              {.font = font::black, .size = 17, .color = skin.accent, .centred = true});
        Ref<Label> value = label(content, text, width, middle,
                                 {.font = font::semi, .size = 14, .color = tone, .anchorX = 1, .anchorY = 0.5});
        double room = width - LEFT - value->width() - 10;
        view::title(content, title, LEFT, middle - 9, room);
        label(content, i18n::named(me.name), LEFT, middle + 11,
              {.size = 13, .color = skin.dim, .anchorY = 0.5, .fit = room});
        rect(content, LEFT, y + HEIGHT - 0.5, width - LEFT, 0.5, WHITE.withAlpha(0.1));
        return y + HEIGHT;
    }

    // ---- artists

    double artists(Group& content, double y, double width) {
        // The 14 cancels the gap that heading() adds on top, as title() has already left space for
        // the first section.
        y = editors(content, heading(content, y - 14, width, titled(strings::EDITORS), strings::EDITORS_INFO),
                    width);
        y = pitches(content, heading(content, y, width, titled(strings::PITCH)), width);
        y = options(content,
                    heading(content, y, width, titled(strings::SPATIAL) + " & " + titled(strings::LYRICS),
                            strings::SPATIAL_INFO),
                    width);
        // This section is only a heading and its note, so the heading's result is the bottom of
        // the tab.
        return heading(content, y, width, titled(strings::PRE_ADDS), strings::PRE_ADDS_INFO);
    }

    double editors(Group& content, double y, double width) {
        constexpr double HEIGHT = 92, BAR = 8;
        view::card(content, y, width, HEIGHT, skin);
        // Rounded down, so 99.9 shows 99 and 100 appears only once it is reached.
        Ref<Label> figure = label(content, std::to_string(int(std::floor(profile.editors))), INSET, y + 36,
                                  {.font = font::black, .size = 36, .anchorY = 0.5});
        label(content, "/ 100", INSET + figure->width() + 6, y + 42,
              {.font = font::semi, .size = 14, .color = skin.dim, .anchorY = 0.5});
        // Capped at 1 to keep the bar inside its track; the number above is not capped.
        double room = width - 2 * INSET, part = std::min(profile.editors, 100.0) / 100;
        rect(content, INSET, y + 68, room, BAR, skin.off, BAR / 2);
        // At least as wide as it is high, so the rounded ends keep their shape: 1 of 100 in a room
        // of 300 would be 3 wide and is drawn 8 wide. At zero there is no bar at all.
        if (part > 0) rect(content, INSET, y + 68, std::max(BAR, room * part), BAR, skin.accent, BAR / 2);
        return y + HEIGHT;
    }

    double pitches(Group& content, double y, double width) {
        constexpr size_t MOST = 5;
        std::vector<store::Unreleased> drafts = store::unreleased(db(), who(), PEAR);
        if (drafts.empty()) return view::note(content, 0, y, width, strings::NO_UNRELEASED, skin);
        // One pitch at a time: a single pending draft switches off the buttons of all rows. The
        // check covers every draft, including those past the five shown.
        bool waiting = std::ranges::any_of(drafts, &store::Unreleased::pending);
        for (size_t i = 0; i < std::min(MOST, drafts.size()); i++) {
            view::Pill pitch{titled(strings::PITCH), skin.accent,
                             [this, id = drafts[i].id] { answer(store::pitch(db(), who(), PEAR, id)); }};
            // Replaces the pill and its action together. Only the draft that is pending says so;
            // the others keep the pitch label, greyed.
            if (waiting) pitch = {titled(drafts[i].pending ? strings::PENDING : strings::PITCH), skin.off};
            y = view::row(content, y, width, {.title = drafts[i].title, .button = pitch}, skin);
        }
        return y - GAP;
    }

    // Each song row is followed by two half-width pills, one for each option. At most six songs
    // are shown.
    double options(Group& content, double y, double width) {
        constexpr size_t MOST = 6;
        constexpr double PILLS = 44;
        if (songs.empty()) return view::note(content, 0, y, width, strings::NOTHING, skin);
        // The first pill ends at `half` and the second at the full width, which leaves exactly one
        // GAP between them.
        double half = (width - GAP) / 2;
        // Read once before the loop, since the price depends on the option and not on the song.
        int64_t spatial = store::price(db(), who(), "spatial"), lyrics = store::price(db(), who(), "lyrics");
        for (size_t i = 0; i < std::min(MOST, songs.size()); i++) {
            y = song(content, y, width, songs[i], "") + 2;
            // The lambda works by reference within this pass of the loop, but the tap handler
            // inside it outlives the pass. It therefore copies the song's id and `what`, which
            // points to a string literal and so stays valid.
            auto option = [&](double right, const char* what, const std::string& name, int64_t price, bool on,
                              Color tone) {
                view::Pill buy{name + " " + view::money(price), tone,
                               [this, what, id = songs[i].id] { answer(store::buyOption(db(), who(), id, what)); }};
                // An option already bought keeps its place but loses its price and its action, so
                // it cannot be bought twice from here.
                if (on) buy = {name + " · " + titled(strings::ON), skin.off};
                buy.width = half;
                view::pill(content, right, y + PILLS / 2 - 2, buy, skin);
            };
            option(half, "spatial", titled(strings::SPATIAL), spatial, songs[i].options.spatial, skin.accent);
            option(width, "lyrics", titled(strings::LYRICS), lyrics, songs[i].options.lyrics, PURPLE);
            y += PILLS;
        }
        return y;
    }
};

// Constructed at program start, before any scene is shown, to tie the class to the name "pear".
const scenes::Entry<Pear> pear("pear");

} // namespace
} // namespace game::platforms
