// SOUNDIFY FOR ARTISTS: who listens there, what the algorithm makes of each song, pitches to the editors, and paid
// promotion.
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
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::platforms {

namespace {

using namespace ui;
using catalog::SOUNDIFY;
using engine::utf8::upper;
using kit::label;
using numbers::short_;
namespace color = theme::color;
namespace font = theme::font;
// Builds a page with four tabs for the player's Soundify account: audience charts, a card for each
// song, pitches of unreleased songs, and promotion. create() loads the songs into a member that
// the audience, song and campaign tabs read, then lets the scroll callback fill in the chosen tab
// alone. Drawing helpers take a y and return where the next block starts, so sections stack by
// passing y along. The song tab works in two steps: music() draws the notes and records where they
// end, and rows() then lays the cards out from there. Buttons hand the store's result to answer().
constexpr double GAP = page::GAP, INSET = 14;
constexpr Color BLUE{0.4, 0.6, 0.98}, PINK{0.95, 0.4, 0.55}, PURPLE{0.72, 0.36, 0.98}, GREY{0.55, 0.58, 0.64},
    YELLOW{0.98, 0.78, 0.18};

class SoundifyArtists : public Scene {
    // The order is shared with the captions given to view::tabs() and with the branches in
    // create(), so a new tab has to take the same position in all of them.
    enum Tab { AUDIENCE, SONGS, PITCH, CAMPAIGNS };
    const view::Skin& skin = view::skin(SOUNDIFY);
    std::vector<store::Song> songs;

    void create(const Params& params) override {
        // The parameter counts from 1 and the enum from 0: a "tab" of 3 becomes 2, which is PITCH.
        // Clamping comes before the subtraction, so 0 opens the first tab and 9 the last.
        int tab = std::clamp(params["tab"].whole(1), 1, 4) - 1;
        // Has to be filled before the tabs are built: audience() adds up the month's streams from
        // it, and the song rows index into it through this when they are drawn. Its order and size
        // must therefore stay as they are while the scene is shown.
        songs = store::songs(db(), who(), SOUNDIFY);
        view::ground(view(), skin);
        career::Record me = career::record(db(), who());
        double top = page::header(view(), "Soundify " + strings::FOR_ARTISTS,
                                  {.onBack = [this] { back(); }, .cash = me.cash});
        Ref<Group> tabs = view().add<Group>();
        tabs->x = theme::screen().left + page::MARGIN;
        top = view::tabs(
            tabs, top, theme::screen().width - 2 * page::MARGIN,
            {strings::AUDIENCE, strings::MUSIC, strings::PITCH, strings::CAMPAIGNS}, size_t(tab),
            [this](size_t tab) {
                // Adds the 1 back that create() takes off, so that tapping the second caption asks
                // for tab 2 and lands on SONGS.
                turnTo({{"tab", int(tab) + 1}});
            },
            skin);
        // The callback holds references to locals of create(), so it must run during this call and
        // not be kept. The next step counts on that too, since music() sets listTop in here.
        Ref<ScrollView> list = page::scroll(view(), top, [&](Group& content, double width) {
            return tab == SONGS       ? music(content, width)
                   : tab == PITCH     ? pitches(content, width)
                   : tab == CAMPAIGNS ? campaigns(content, width)
                                      : audience(content, width);
        });
        // Comes after the scroll view is built, because only then does listTop hold the end of the
        // notes.
        if (tab == SONGS) rows(*list);
        functions::mask(view());
    }

    // The page that opened this one can leave its name in "from" and its own parameters in
    // "fromParams", so that going back restores its state. Without a name the way leads to
    // soundify_home.
    void back() {
        std::string from = params()["from"].text("soundify_home");
        leaveTo(from, params()["fromParams"].record());
    }

    // ---- audience

    double audience(Group& content, double width) {
        constexpr double CARD = 192, CHART = 92;
        constexpr int WEEKS = 12;
        store::Profile profile = store::profile(db(), who(), SOUNDIFY);
        store::History history = store::history(db(), who(), SOUNDIFY, WEEKS);
        // The streams figure is summed over the songs and not taken from the weekly history, which
        // feeds the charts below. The sum is kept as a double, the type short_() is given
        // throughout.
        double month = 0;
        for (const store::Song& song : songs) month += double(song.month);
        double y = view::figures(
            content, 0, width,
            {{upper(strings::LISTENERS.in()), short_(double(profile.monthly)), strings::LAST_28, skin.accent},
             {i18n::tr("STREAMS"), short_(month), strings::LAST_28, BLUE},
             {strings::FOLLOWERS, short_(double(profile.followers)), "", color::gold}},
            skin);

        double inside = view::card(content, y, width, CARD, skin, strings::MONTHLY_TREND);
        statkit::line(content, INSET, inside + 16, width - 2 * INSET, CHART, history.monthly,
                      {.color = skin.accent, .ground = skin.panel, .labelOf = view::weeksAgo(history.monthly)});
        // The text sits 20 above the card's lower edge, under the chart. There is no amount to
        // show for listeners, so the right side stays empty.
        foot(content, y + CARD - 20, width,
             i18n::english("# monthly {listener|listeners}", functions::comma(profile.monthly)), "");
        y += CARD + GAP;

        inside =
            view::card(content, y, width, CARD, skin, i18n::tr("STREAMS") + " / " + upper(strings::THIS_WEEK.in()));
        statkit::bars(content, INSET, inside + 16, width - 2 * INSET, CHART, history.streams,
                      {.color = skin.accent, .scrub = true, .labelOf = view::weeksAgo(history.streams)});
        foot(content, y + CARD - 20, width, short_(history.lastStreams()) + " " + strings::THIS_WEEK,
             view::money(int64_t(history.lastEarned())) + " " + strings::EARNED);
        y += CARD + GAP;

        y = view::section(content, y + GAP, strings::SOURCES);
        // Tones and sources are paired by index. The share strip and the bars below both use
        // tones[i], which lets the bars serve as the strip's legend; that is why the parts carry
        // empty names and the legend is off.
        const std::array<Color, 5> tones{skin.accent, YELLOW, BLUE, PINK, GREY};
        std::array<store::Source, 5> sources = store::sources(db(), who(), SOUNDIFY);
        std::vector<statkit::SharePart> parts;
        for (size_t i = 0; i < sources.size(); i++) parts.push_back({"", sources[i].part, tones[i]});
        // The card is drawn before its content, so its height is worked out first: 30 for the
        // strip, 40 for each bar and 14 at the end, which makes 244 for five sources. A change to
        // the strip's spacing below has to be matched here.
        double height = 30 + 40 * double(sources.size()) + 14;
        inside = view::card(content, y, width, height, skin) + 4;
        statkit::share(content, INSET, inside, width - 2 * INSET, parts, {.legend = false});
        inside += 20;
        for (size_t i = 0; i < sources.size(); i++)
            inside = view::bar(
                content, inside, width,
                {std::string(sources[i].name), view::percent(sources[i].part), sources[i].part, tones[i]}, skin);
        y += height + GAP;

        y = view::section(content, y + GAP, strings::AGES);
        const auto& ages = catalog::DATA[SOUNDIFY].ages;
        height = 40 * double(ages.size()) + 20;
        inside = view::card(content, y, width, height, skin);
        // Age shares are divided by 0.4 for the bar while the caption keeps the true percentage. A
        // group with 20% passes 0.5 to the bar, so differences between small groups are easier to
        // see.
        for (size_t i = 0; i < ages.size(); i++)
            inside = view::bar(
                content, inside, width,
                {std::string(catalog::AGE_GROUPS[i]), view::percent(ages[i]), ages[i] / 0.4, skin.accent}, skin);
        return y + height;
    }

    // Writes a line with one text at each end. The right one is made first because its measured
    // width limits the left one: on a width of 360 with 60 taken at the right, the left text gets
    // 360 - 28 - 60 - 8 = 264.
    void foot(Group& content, double y, double width, const std::string& left, const std::string& right) {
        Ref<Label> earned =
            label(content, right, width - INSET, y,
                  {.font = font::semi, .size = 13, .color = color::good, .anchorX = 1, .anchorY = 0.5});
        label(content, left, INSET, y,
              {.font = font::semi, .size = 13, .anchorY = 0.5, .fit = width - 2 * INSET - earned->width() - 8});
    }

    // ---- the algorithm's view of each song

    static constexpr double SONG = 168; // a card of the list
    // Where the first song card starts, below the notes. Written by music() and read by rows().
    double listTop = 0;

    // Draws only the text above the cards. How tall a note gets depends on its text and the width,
    // so the end is measured by note() and kept for rows() instead of being a constant.
    double music(Group& content, double width) {
        listTop =
            view::note(content, 4, 0, width - 8, strings::DISCOVERY + ": " + strings::DISCOVERY_INFO, skin) + 4;
        if (songs.empty()) listTop = view::note(content, 4, listTop, width - 8, strings::NOTHING, skin);
        return listTop;
    }

    // Hundreds of them: those in sight are drawn.
    void rows(ScrollView& list) {
        double width = list.bounds().width - 2 * page::MARGIN;
        // Looked up once and passed to each card, so that drawing a row while scrolling needs no
        // further price query.
        int64_t canvas = store::price(db(), who(), "canvas");
        // Each row is SONG + GAP high while the card fills only SONG, which leaves the space
        // between cards. Width and price are captured by value because rows can be drawn after
        // this method has returned.
        list.rows(
            songs.size(), SONG + GAP,
            [this, width, canvas](Group& row, size_t i) { song(row, width, songs[i], canvas); }, listTop);
    }

    // Draws one card in the row's own coordinates. The vertical positions are fixed offsets inside
    // SONG, so moving a line or adding one means checking that height as well.
    void song(Group& row, double width, const store::Song& song, int64_t canvas) {
        constexpr double COVER = 52, LEFT = INSET + COVER + 12, GRADE = 40;
        view::card(row, 0, width, SONG, skin);
        page::cover(row, song.cover(), INSET, INSET, COVER)->radius = 6;
        // Title and subtitle stop short of the grade column: with a width of 360 and LEFT at 78,
        // they get 360 - 78 - 14 - 40 - 18 = 210.
        label(row, i18n::named(song.title), LEFT, 30,
              {.font = font::bold, .size = 16, .anchorY = 0.5, .fit = width - LEFT - INSET - GRADE - 18});
        label(row, short_(double(song.month)) + " · " + strings::LAST_28, LEFT, 51,
              {.size = 13, .color = skin.dim, .anchorY = 0.5, .fit = width - LEFT - INSET - GRADE - 18});
        // The limits belong to the higher colour: 72 is already good and 45 already gold. They set
        // only the colour; the letter comes from model::grade().
        Color tone = song.score >= 72 ? color::good : song.score >= 45 ? color::gold : color::bad;
        double middle = width - INSET - GRADE / 2;
        label(row, strings::ALGO, middle, 22,
              {.font = font::semi, .size = 9, .color = skin.dim, .centred = true, .fit = GRADE + 18});
        label(row, std::string(model::grade(song.score)), middle, 44,
              {.font = font::black, .size = 24, .color = tone, .centred = true});

        double room = width - 2 * INSET;
        // Turns a fraction into a percentage rounded to one decimal: 0.0437 becomes 43.7, is
        // rounded to 44 and shown as 4.4.
        double save = std::floor(song.saveRate * 1000 + 0.5) / 10;
        label(row,
              i18n::english("# {stream|streams}  ·  # {save|saves}  ·  ", functions::comma(song.total),
                            short_(double(song.saves))) +
                  functions::plain(save) + "% " + strings::SAVE_RATE,
              INSET, 82, {.size = 13, .color = skin.dim, .anchorY = 0.5, .fit = room});
        std::string lists;
        for (std::string_view name : song.lists) lists += (lists.empty() ? "" : ", ") + std::string(name);
        label(row, strings::ALGO_LISTS + ": " + (lists.empty() ? "-" : lists), INSET, 102,
              {.size = 13, .color = lists.empty() ? skin.dim : color::text, .anchorY = 0.5, .fit = room});

        // Two pills share the row with GAP between them. The x given to a pill is its right edge,
        // hence INSET + half for the left one and width - INSET for the right one.
        double half = (room - GAP) / 2;
        bool on = song.options.discovery;
        // The handler copies the id, since the song is only a reference here and the tap comes
        // later.
        view::pill(row, INSET + half, 138,
                   {strings::DISCOVERY + " " + (on ? strings::ON : strings::OFF), on ? skin.accent : GREY,
                    [this, id = song.id] { answer(store::toggleDiscovery(db(), who(), id)); }, half},
                   skin);
        view::Pill buy{strings::CANVAS + " " + view::money(canvas), PURPLE,
                       [this, id = song.id] { answer(store::buyOption(db(), who(), id, "canvas")); }, half};
        // Once the option is owned the whole pill is replaced, which drops the buying handler
        // along with the price.
        if (song.options.canvas) buy = {strings::CANVAS + " · " + strings::ON, GREY, {}, half};
        view::pill(row, width - INSET, 138, buy, skin);
    }

    // ---- editors

    double pitches(Group& content, double width) {
        double y = view::note(content, 4, 0, width - 8, strings::PITCH_INFO, skin) + 4;
        std::vector<store::Unreleased> drafts = store::unreleased(db(), who(), SOUNDIFY);
        if (drafts.empty()) y = view::note(content, 4, y, width - 8, strings::NO_UNRELEASED, skin);
        // One pending pitch holds up all the others. If A is pending and B is not, A reads PENDING
        // and B still reads PITCH, but both are grey and have no handler, so a second pitch can't
        // be sent from here.
        bool waiting = std::ranges::any_of(drafts, &store::Unreleased::pending);
        for (const store::Unreleased& draft : drafts) {
            view::Pill pitch{strings::PITCH, skin.accent,
                             [this, id = draft.id] { answer(store::pitch(db(), who(), SOUNDIFY, id)); }};
            if (waiting) pitch = {draft.pending ? strings::PENDING : strings::PITCH, GREY};
            y = view::row(content, y, width, {.title = draft.title, .button = pitch}, skin);
        }
        std::vector<store::Answered> answers = store::answered(db(), who(), SOUNDIFY);
        // The heading is drawn only when there are answers to list beneath it.
        if (!answers.empty()) y = view::section(content, y + GAP, strings::PITCH);
        for (const store::Answered& answer : answers)
            y = view::row(content, y, width,
                          {.title = answer.title,
                           .value = answer.won ? strings::WON : strings::LOST,
                           .valueColor = answer.won ? color::good : color::bad},
                          skin);
        return y;
    }

    // ---- promotion

    double campaigns(Group& content, double width) {
        constexpr size_t PICKS = 6;
        double y = marquee(content, width);
        y = view::section(content, y + GAP, strings::ARTIST_PICK);
        y = view::note(content, 4, y, width - 8, strings::PICK_INFO, skin) + 4;
        if (songs.empty()) y = view::note(content, 4, y, width - 8, strings::NOTHING, skin);
        int64_t pick = store::meta(db(), who()).artistPick;
        // Offers at most six songs, the first ones in the store's order; with four songs the loop
        // ends after four.
        for (size_t i = 0; i < std::min(songs.size(), PICKS); i++) {
            view::Pill pin{strings::SET_PICK, BLUE,
                           [this, id = songs[i].id] { answer(store::setPick(db(), who(), id)); }};
            // The song already pinned gets a pill without a handler, so it can't be set again.
            if (songs[i].id == pick) pin = {strings::PINNED_ONE, GREY};
            y = view::row(content, y, width, {.cover = songs[i].cover(), .title = songs[i].title, .button = pin},
                          skin);
        }
        std::vector<store::Deal> deals = store::deals(db(), who());
        // The store is asked for deals without naming a service, so those of other services are
        // removed here. This has to come before the test for empty, or the heading could stand
        // above no rows.
        std::erase_if(deals, [](const store::Deal& deal) { return deal.service != SOUNDIFY; });
        if (!deals.empty()) y = view::section(content, y + GAP, upper(strings::ACTIVE_DEALS.in()));
        for (const store::Deal& deal : deals)
            y = view::row(content, y, width, {.title = upper(deal.kind) + " · " + deal.title}, skin);
        return y;
    }

    // The card's group is added first so that its background lies behind the texts, but it is
    // filled last, when the wrapped note has shown how tall the card must be. If y ends at 100,
    // the card is 130 high.
    double marquee(Group& content, double width) {
        Ref<Group> card = content.add<Group>();
        label(content, strings::MARQUEE, INSET, 24,
              {.font = font::black, .size = 18, .color = skin.accent, .anchorY = 0.5});
        label(content, view::money(store::price(db(), who(), "marquee")), width - INSET, 24,
              {.font = font::bold, .size = 16, .color = color::bad, .anchorX = 1, .anchorY = 0.5});
        double y = view::note(content, INSET, 42, width - 2 * INSET, strings::MARQUEE_INFO, skin) + 20;
        // Starts as the grey pill for a player without songs. A running campaign comes first and
        // changes only the label, so the pill stays without a handler; booking is offered when
        // nothing runs and there is at least one song.
        view::Pill book{strings::NEED_RELEASE, GREY};
        if (auto running = store::running(db(), who(), "marquee"))
            book.label = strings::RUNNING + ": " + running->title;
        else if (!songs.empty())
            book = {strings::BOOK, skin.accent, [this] { answer(store::marquee(db(), who())); }};
        // Set after the cases above, because the one that allows booking assigns a whole new pill
        // and would lose a width set earlier.
        book.width = width - 2 * INSET;
        view::pill(content, width - INSET, y, book, skin);
        double height = y + 16 + INSET;
        view::card(card, 0, width, height, skin);
        return height + GAP;
    }
};

// Constructed during static initialisation, before any scene is opened. The string is the scene's
// name, as used in calls such as leaveTo(), so renaming it means changing those callers too.
const scenes::Entry<SoundifyArtists> soundifyArtists("soundify_artists");

} // namespace
} // namespace game::platforms
