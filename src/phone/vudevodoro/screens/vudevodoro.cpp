// VUDEVODORO: the upload platform's app, with the scene's news, its discoveries, the search, the player's account
// and library.
#include "career/genres.h"
#include "career/record.h"
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "core/time/calendar.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "phone/vudevodoro/player.h"
#include "phone/vudevodoro/schema.h"
#include "phone/vudevodoro/screen.h"
#include "phone/vudevodoro/social.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/phone_apps.h"
#include "ui/phone_apps/glyphs.h"
#include "ui/words.h"

namespace game::vudevodoro {

namespace {

using namespace ui;
using look::short_;
using look::skin;

enum Tab { HOME = 1, DISCOVER, SEARCH, YOU, LIBRARY };
constexpr std::array<const char*, 6> TITLES{"", "VudevOdoro", "Discover", "Search", "You", "Library"};

class Vudevodoro : public Screen {
    int tab = HOME, genre = 0, list = 1, now = 0;
    std::string query;
    bool open_ = false;

    void create(const Params& params) override {
        tab = std::clamp(params["tab"].whole(HOME), int(HOME), int(LIBRARY));
        genre = std::clamp(params["genre"].whole(), 0, int(genres::LIST.size()));
        list = std::clamp(params["lib"].whole(1), 1, 3);
        query = params["query"].text();
        open_ = reads::ready(db(), who());
        now = open_ ? reads::now(db(), who()) : 0;

        skin().backdrop(view());
        theme::ScreenRect screen = theme::screen();
        constexpr double BAR = appkit::AppSkin::TAB_BAR + 22;
        page::scroll(
            view(), screen.top + 52, [this](Group& content, double width) { return draw(content, width); }, BAR);
        kit::backButton(view(), [this] { leaveTo(Scene::params()["from"].text("socialmedia")); });
        if (open_) bell();
        nav();
        functions::mask(view());
        sayToast();
    }

    double draw(Group& content, double width) {
        Ref<Label> title = kit::label(content, TITLES[size_t(tab)], 0, 20,
                                      {.font = theme::font::black, .size = 32, .anchorY = 0.5});
        if (tab == HOME) {
            Ref<Group> logo = content.add<Group>();
            logo->x = title->width() + 26;
            logo->y = 20;
            phone_apps::glyphs::cloud(logo, 26);
        }
        hairline(content, 0, 46, width);
        double y = 58;
        if (!open_)
            return skin().empty(content, y, width, "cloud",
                                "VudevOdoro opens in 2007. The underground is not online yet.");
        return tab == HOME       ? home(content, y, width)
               : tab == DISCOVER ? discover(content, y, width)
               : tab == SEARCH   ? search(content, y, width)
               : tab == YOU      ? you(content, y, width)
                                 : library(content, y, width);
    }

    // ---- the frame

    void bell() {
        theme::ScreenRect screen = theme::screen();
        Ref<Group> button = view().add<Group>();
        button->x = screen.right - page::MARGIN - 14;
        button->y = screen.top + LEVEL;
        icons::draw(button, "bell", 0, 0, 22);
        kit::tapArea(
            view(), button->x - 22, button->y - 22, 44, 44,
            [this] {
                leaveTo("vudevodoro_inbox", {{"back", here()}});
            },
            button);
        if (Ref<Group> badge = appkit::badge(button, 10, -9, social::openMessages(db(), who()), look::ACCENT))
            engine::after(260, [badge] { motion::pop(badge, 1.35, 260); });
    }

    void nav() {
        auto to = [this](Tab next) { return [this, next] { turnTo({{"tab", int(next)}}); }; };
        std::vector<appkit::AppTab> tabs{
            {.key = "home", .label = "Home", .icon = "home", .onTap = to(HOME)},
            {.key = "discover", .label = "Discover", .icon = "globe", .onTap = to(DISCOVER)},
            {.key = "upload", .label = "Upload", .icon = "add", .onTap = [this] { openUpload(); }, .action = true},
            {.key = "library", .label = "Library", .icon = "library", .onTap = to(LIBRARY)},
            {.key = "you", .label = "You", .icon = "user", .onTap = to(YOU)}};
        constexpr std::array<const char*, 6> KEYS{"", "home", "discover", "discover", "you", "library"};
        skin().nav(view(), KEYS[size_t(tab)], {.tabs = &tabs});
    }

    void openUpload() {
        if (!open_) return void(kit::toast(view(), "VudevOdoro opens in 2007.", kit::Kind::BAD));
        scenes::overlay("vudevodoro_upload", {{"home", here()["params"]}});
    }

    // ---- home

    double home(Group& content, double y, double width) {
        y = trend(content, y, width);
        std::vector<appkit::ShelfItem> hot, followed;
        auto add = [this](std::vector<appkit::ShelfItem>& shelf, const reads::Track& track,
                          const std::string& more) {
            shelf.push_back({.title = i18n::named(track.title),
                             .subtitle = "@" + track.handle + " · " + more,
                             .onTap = [this, id = track.id] { openTrack(id); },
                             .picture = picture(track)});
        };
        for (const reads::Track& track : reads::tracks(db(), who(), {.order = reads::Order::HOT, .limit = 10}))
            add(hot, track, short_(track.last));
        for (const reads::Track& track : reads::fromFollowed(db(), who(), 8))
            add(followed, track, look::ago(track.week, 0, now));
        y = skin().shelf(content, y, width, "Hot this week", hot);
        y = skin().shelf(content, y, width, "From artists you follow", followed);
        y = section(content, y, width, "The scene", "What the platform's artists are doing, as it happens.") + 6;
        auto feed = reads::feed(db(), who(), 25);
        for (const reads::Event& event : feed) y = news(content, y, width, event);
        if (feed.empty())
            y = skin().empty(content, y, width, "cloud",
                             "Quiet week in the underground. Check back after the next one.");
        return y;
    }

    double trend(Group& content, double y, double width) {
        auto waves = reads::waves(db(), who());
        if (waves.empty() || waves.front().heat <= 0.15) return y;
        constexpr double HEIGHT = 132;
        const auto& [style, genre, heat] = waves.front();
        Ref<Rect> card = kit::rect(content, 0, y, width, HEIGHT, look::ACCENT, 18);
        card->fill = Gradient{{1, 0.48, 0.12}, {0.62, 0.13, 0.2}, engine::Toward::RIGHT};
        kit::label(content, "TRENDING NOW", 18, y + 18,
                   {.font = theme::font::bold, .size = 11, .color = engine::WHITE.withAlpha(0.8)});
        kit::shrink(kit::label(content, style, 18, y + 33, {.font = theme::font::black, .size = 30}), width - 36,
                    16);
        kit::label(content, i18n::fill("# is having a moment", {genre}), 18, y + 70,
                   {.size = 13, .color = engine::WHITE.withAlpha(0.85)});
        look::dance(look::wave(content, 18, y + 92, width - 36, 30, int64_t(style.size()) * 977 + 13,
                               {.bar = 3, .gap = 2, .mirror = false}));
        kit::onTap(card, [this, style = style] { turnTo({{"tab", int(SEARCH)}, {"query", style}}); });
        return y + HEIGHT + 20;
    }

    double news(Group& content, double y, double width, const reads::Event& event) {
        constexpr double FACE = 40, LEFT = 54;
        bool wave = event.kind == "wave";
        double top = y + 10;
        skin().avatar(content, FACE / 2, top + FACE / 2, FACE, wave ? "" : event.actorName, event.actor);
        Ref<Label> sentence = kit::label(content, look::line(event), LEFT, top,
                                         {.font = theme::font::semi, .size = 14, .width = width - LEFT});
        double at = top + sentence->height() + 3;
        std::string when = look::ago(event.abs, event.hour, now);
        if (!wave && !event.actorGenre.empty()) when += " · " + event.actorGenre;
        kit::label(content, when, LEFT, at, {.size = 12, .color = look::MUTED});
        at += 20;
        if (event.kind == "viral")
            at += kit::label(content, "Reason: new ears found it this week and kept sharing it", LEFT, at,
                             {.size = 12, .color = look::ACCENT, .width = width - LEFT})
                      ->height() +
                  4;
        if (event.actor != PLAYER && !wave)
            kit::tapArea(content, 0, y, width, 52, [this, id = event.actor] { openArtist(id); });
        if (event.trackSeed && (event.kind == "upload" || event.kind == "viral" || event.kind == "repost"))
            at = card(content, LEFT, at + 2, width - LEFT, event);
        at = std::max(at, top + FACE) + 10;
        hairline(content, LEFT, at, width);
        return at;
    }

    // A track inside a piece of news.
    double card(Group& content, double x, double y, double width, const reads::Event& event) {
        constexpr double HEIGHT = 76, PICTURE = 56;
        Ref<Rect> ground = kit::rect(content, x, y, width, HEIGHT, skin().PANEL, 12);
        cover(content, {event.trackTitle, event.trackGenre, event.trackWeek, event.trackSong}, x + 10, y + 10,
              PICTURE);
        double left = x + PICTURE + 20, room = width - PICTURE - 32;
        engine::fitText(kit::label(content, i18n::named(event.trackTitle), left, y + 9,
                                   {.font = theme::font::semi, .size = 14}),
                        {.width = room, .smallest = 11, .step = 0.5, .ending = "…"});
        look::wave(content, left, y + 28, room, 24, event.trackSeed);
        kit::label(content, "▶ " + short_(event.trackPlays) + "   ♥ " + short_(event.trackLikes), left, y + 55,
                   {.size = 11, .color = look::MUTED});
        kit::onTap(ground, [this, id = event.track] { openTrack(id); });
        return y + HEIGHT;
    }

    // ---- discover

    double discover(Group& content, double y, double width) {
        double below = searchField(content, y, width);
        kit::tapArea(content, 0, y, width, appkit::SEARCH_HEIGHT, // it only leads to the search
                     [this] {
                         turnTo({{"tab", int(SEARCH)}, {"query", ""}});
                     });
        y = below;
        y = genres(content, y, width) + 18;

        std::string chosen = genre ? std::string(genres::LIST[size_t(genre - 1)]) : "";
        std::vector<appkit::ShelfItem> buzzing;
        for (const ScArtist& artist :
             reads::artists(db(), who(), {.genre = chosen, .stageMin = BUZZING, .rising = true, .limit = 12}))
            buzzing.push_back({.initials = artist.name,
                               .title = i18n::named(artist.name),
                               .subtitle = i18n::tr(look::stageLabel(artist.stage)) + " · " + artist.style,
                               .seed = artist.id,
                               .onTap = [this, id = artist.id] { openArtist(id); }});
        y = skin().shelf(content, y, width, "Buzzing", buzzing);

        y = section(content, y, width, "New & hot", "The tracks played most this week.");
        auto hot = reads::tracks(db(), who(), {.genre = chosen, .order = reads::Order::HOT, .limit = 10});
        int rank = 0;
        for (const reads::Track& track : hot)
            y = trackRow(content, y, width, track,
                         {.rank = ++rank, .right = i18n::english("# {play|plays}", short_(track.last))});
        if (hot.empty())
            y = skin().empty(content, y, width, "music",
                             chosen.empty() ? "Nothing new in the scene this week."
                                            : i18n::fill("Nothing new in # this week.", {chosen}));

        auto top = reads::tracks(db(), who(), {.genre = chosen, .since = now - 48});
        if (!top.empty()) y = section(content, y + 10, width, "Top tracks", "The most played of the last year.");
        rank = 0;
        for (const reads::Track& track : top)
            y = trackRow(content, y, width, track, {.rank = ++rank, .right = short_(track.plays)});

        auto rising = reads::artists(db(), who(), {.genre = chosen, .stageMin = RISING, .limit = 10});
        if (!rising.empty()) y = section(content, y + 10, width, "Rising stars");
        for (const ScArtist& artist : rising) y = artistRow(content, y, width, artist);
        return y;
    }

    double genres(Group& content, double y, double width) {
        std::vector<appkit::ChipItem> all{{"All"}};
        for (std::string_view genre : genres::LIST) all.push_back({std::string(genre)});
        return chips(content, y, width, all, size_t(genre), [this](size_t chosen) {
            turnTo({{"genre", int(chosen)}});
        });
    }

    // What is wider than the screen scrolls, and the chosen one is in sight.
    double chips(Group& content, double y, double width, const std::vector<appkit::ChipItem>& all, size_t chosen,
                 std::function<void(size_t)> choose) {
        constexpr double HEIGHT = 32, ANY = 2000, BEFORE = 100;
        Ref<ScrollView> row = content.add<ScrollView>(width + page::MARGIN, HEIGHT, true);
        row->y = y;
        row->endReserve = page::MARGIN;
        skin().chips(row->content(), 0, 0, ANY, all, chosen, choose);
        row->scrollTo(row->content().child(2 * chosen).x - BEFORE); // each has a ground and a word
        return y + HEIGHT;
    }

    // ---- search

    double search(Group& content, double y, double width) {
        y = searchField(content, y, width);
        if (query.empty()) return styles(content, y, width);

        auto [artists, tracks] = reads::search(db(), who(), query);
        if (artists.empty() && tracks.empty())
            return skin().empty(content, y, width, "search",
                                i18n::fill("Nothing on VudevOdoro matches \"#\".", {query}));
        if (!artists.empty()) y = section(content, y, width, "Artists");
        for (const ScArtist& artist : artists)
            y = artistRow(content, y, width, artist,
                          "@" + artist.handle + " · " + artist.style + " · " + short_(artist.followers));
        if (!tracks.empty()) y = section(content, y + 10, width, "Tracks");
        for (const reads::Track& track : tracks)
            y = trackRow(content, y, width, track, {.right = short_(track.plays)});
        return y;
    }

    double searchField(Group& content, double y, double width) {
        appkit::searchField(content, 0, y, width,
                            {.placeholder = "Artists, tracks, styles",
                             .text = query,
                             .ground = skin().PANEL,
                             .muted = look::MUTED,
                             .onSubmit = [this](const std::string& text) {
                                 turnTo({{"query", text}});
                             }});
        return y + appkit::SEARCH_HEIGHT + 16;
    }

    double styles(Group& content, double y, double width) {
        y = section(content, y, width, "Browse by style");
        for (size_t genre = 0; genre < model::STYLES.size(); genre++) {
            kit::label(content, std::string(genres::LIST[genre]), 0, y, {.size = 12, .color = look::MUTED});
            y += 22;
            double x = 0;
            for (const std::string& style : model::STYLES[genre]) {
                Ref<Rect> chip = kit::rect(content, x, y, 0, 32, skin().PANEL, 16);
                Ref<Label> name =
                    kit::label(content, style, 0, y + 16,
                               {.font = theme::font::semi, .size = 13, .anchorX = 0.5, .anchorY = 0.5});
                double wide = name->width() + 26;
                if (x > 0 && x + wide > width) {
                    x = 0;
                    y += 40;
                }
                chip->w = wide;
                chip->x = x;
                chip->y = y;
                name->x = x + wide / 2;
                name->y = y + 16;
                kit::onTap(chip, [this, style] { turnTo({{"query", style}}); });
                x += wide + 8;
            }
            y += 50;
        }
        return y;
    }

    // ---- you

    double you(Group& content, double y, double width) {
        player::PlayerAccount account = player::account(db(), who());
        std::string name = account.artist              ? account.artist->name
                           : account.data.name.empty() ? "You"
                                                       : account.data.name;
        auto tracks = reads::tracks(db(), who(), {.artist = PLAYER, .order = reads::Order::NEW, .limit = 30});

        constexpr double FACE = 72, LEFT = FACE + 16;
        skin().avatar(content, FACE / 2, y + FACE / 2, FACE, name, 0);
        kit::shrink(kit::label(content, i18n::named(name), LEFT, y + 2, {.font = theme::font::black, .size = 22}),
                    width - LEFT, 12);
        kit::label(content, "@" + (account.artist ? account.artist->handle : model::handleOf(name)), LEFT, y + 30,
                   {.size = 13, .color = look::MUTED});
        double x = LEFT;
        if (account.artist) x += look::stage(content, x, y + 60, account.artist->stage) + 6;
        if (account.pro) {
            kit::rect(content, x, y + 50, 40, 20, look::ACCENT, 10);
            kit::label(content, "PRO", x + 20, y + 60,
                       {.font = theme::font::bold, .size = 11, .anchorX = 0.5, .anchorY = 0.5});
        }
        y += FACE + 18;
        y = skin().stats(content, y, width,
                         {{short_(account.artist ? account.artist->followers : 0), "Followers", "", {}},
                          {short_(account.artist ? account.artist->plays : 0), "Plays", "", {}},
                          {std::to_string(tracks.size()), "Tracks", "", {}}});
        if (!tracks.empty()) {
            std::string week = i18n::english("Last week: # {play|plays}", short_(account.row.lastPlays));
            if (account.pro)
                week += " · " + i18n::fill("$# paid", {functions::comma(int64_t(account.row.lastPay))});
            kit::shrink(kit::label(content, week, 0, y - 4, {.size = 13, .color = look::MUTED}), width, 9, 0.5);
            y += 24;
        }
        if (account.row.trust < 0.95)
            y += kit::label(
                     content,
                     "The algorithm is careful with you: many uploads in a short time. It trusts you a little "
                     "more every week.",
                     0, y, {.size = 13, .color = theme::color::warning, .width = width})
                     ->height() +
                 14;
        y = pro(content, y, width, account);
        y = lastYear(content, y, width, account);

        y = section(content, y, width, "Your tracks");
        for (const reads::Track& track : tracks)
            y = trackRow(content, y, width, track, {.right = short_(track.plays)});
        if (tracks.empty())
            y = skin().empty(content, y, width, "cloud",
                             "Nothing up yet. A demo costs only energy, and the first listeners find it in days.",
                             {"Upload", [this] { openUpload(); }});
        return y;
    }

    double pro(Group& content, double y, double width, const player::PlayerAccount& account) {
        constexpr double INSET = 16, BUTTON = 92;
        std::string text =
            account.distributed ? "Included in VudevOdoro for Artists, your distributor: your "
                                  "releases go up here too, with a repost "
                                  "by VudevOdoro."
            : account.pro       ? i18n::fill("Your plays pay. Active until week #, #.",
                                             {account.row.proUntil % 48 + 1, account.row.proUntil / 48})
            : account.proOpen
                ? i18n::fill("Get paid for every play ($# a play). $# a year.", {account.perPlay, account.proPrice})
                : i18n::fill("Coming in #: artists get paid for their plays.", {player::PRO_YEAR});
        bool sells = account.proOpen && !account.distributed;
        Ref<Rect> card = kit::rect(content, 0, y, width, 0, skin().PANEL, 16);
        card->stroke = engine::Stroke{.paint = look::ACCENT.withAlpha(0.35), .width = 1};
        kit::label(content, "VudevOdoro Pro", INSET, y + 14, {.font = theme::font::bold, .size = 15});
        double room = width - 2 * INSET - (sells ? BUTTON + 12 : 0);
        double bottom =
            y + 36 +
            kit::label(content, text, INSET, y + 36, {.size = 13, .color = look::MUTED, .width = room})->height() +
            14;
        card->h = bottom - y;
        if (sells)
            look::button(content, {.label = account.pro ? "Extend" : "Get Pro",
                                   .left = width - INSET - BUTTON,
                                   .top = (y + bottom) / 2 - 17,
                                   .width = BUTTON,
                                   .onTap = [this] { answer(player::buyPro(db(), who())); }});
        return bottom + 16;
    }

    // In the first weeks of a year: what the last one brought.
    double lastYear(Group& content, double y, double width, const player::PlayerAccount& account) {
        const player::Row& row = account.row;
        if (account.data.week > 8 || row.prevYear <= 0 || row.prevPlays <= 0) return y;
        constexpr double HEIGHT = 112;
        kit::rect(content, 0, y, width, HEIGHT, look::ACCENT, 18)->fill =
            Gradient{{1, 0.48, 0.12}, {0.62, 0.13, 0.2}, engine::Toward::RIGHT};
        kit::label(content, i18n::fill("YOUR # ON VUDEVODORO", {row.prevYear}), 18, y + 18,
                   {.font = theme::font::bold, .size = 11, .color = engine::WHITE.withAlpha(0.8)});
        Ref<Label> plays = kit::label(content, i18n::english("# {play|plays}", short_(row.prevPlays)), 18, y + 36,
                                      {.font = theme::font::black, .size = 30});
        kit::shrink(plays, width - 36, 16);
        motion::countUp(
            plays, row.prevPlays, [](double n) { return i18n::format("# {play|plays}", short_(n)); }, 700);
        std::string change = (row.prevFollowers >= 0 ? "+" : "") + short_(row.prevFollowers);
        kit::label(content, i18n::english("# {follower|followers}", change), 18, y + 78,
                   {.font = theme::font::semi, .size = 14, .color = engine::WHITE.withAlpha(0.9)});
        return y + HEIGHT + 16;
    }

    // ---- library

    double library(Group& content, double y, double width) {
        y = chips(content, y, width, {{words::FOLLOWING}, {"Likes"}, {"Reposts"}}, size_t(list - 1),
                  [this](size_t chosen) {
                      turnTo({{"lib", int(chosen) + 1}});
                  }) +
            14;
        appkit::Action toDiscover{"Discover", [this] { turnTo({{"tab", int(DISCOVER)}}); }};
        if (list == 1) {
            auto artists = reads::following(db(), who());
            for (const ScArtist& artist : artists) y = artistRow(content, y, width, artist);
            if (artists.empty())
                y = skin().empty(content, y, width, "artists", "Follow artists to see their uploads first.",
                                 toDiscover);
            return y;
        }
        bool likes = list == 2;
        auto tracks = reads::saved(db(), who(), likes ? reads::Saved::LIKES : reads::Saved::REPOSTS);
        for (const reads::Track& track : tracks)
            y = trackRow(content, y, width, track, {.right = short_(track.plays)});
        if (tracks.empty())
            y = skin().empty(content, y, width, likes ? "love" : "repost",
                             likes
                                 ? "The tracks you like are kept here."
                                 : "Repost a track and your followers hear it. An unknown artist will remember who "
                                   "shared them first.",
                             toDiscover);
        return y;
    }
};

const scenes::Entry<Vudevodoro> vudevodoro("vudevodoro");
const phone_apps::Availability app("vudevodoro", [] {
    return schema::enabled && globals.db && career::record(*globals.db, globals.Who).year >= schema::OPEN_YEAR;
});

} // namespace
} // namespace game::vudevodoro
