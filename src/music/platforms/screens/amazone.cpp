// AMAZONE MUSIC FOR ARTISTS: the service that sells records, loves old songs and brings a stage into living rooms.
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "music/platforms/store.h"
#include "music/platforms/strings.h"
#include "music/platforms/view.h"
#include "ui/appkit.h"
#include "ui/fit.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/scene.h"
#include "ui/words.h"

#include <algorithm>
#include <cmath>

namespace game::platforms {

namespace {

using namespace ui;
using catalog::AMAZONE, catalog::PRIME_DAY_WEEK;
using engine::utf8::upper;
using kit::label, kit::rect;
using numbers::short_;
namespace color = theme::color;
namespace font = theme::font;
constexpr double GAP = page::GAP, INSET = 14, SONG = 62;
constexpr int ULTRA_QUALITY = 8, YEAR = 48, OLD = 26; // weeks

class Amazone : public Scene {
    const view::Skin& skin = view::skin(AMAZONE);
    std::string tab;
    career::Record me;
    store::Profile profile;
    store::History history;
    store::Meta meta;
    std::vector<store::Song> songs;
    std::vector<store::Playlist> playlists;
    int toPrimeDay = 0, cooldown = 0; // weeks

    void create(const Params& params) override {
        tab = params["tab"].text("overview");
        me = career::record(db(), who());
        profile = store::profile(db(), who(), AMAZONE);
        history = store::history(db(), who(), AMAZONE);
        meta = store::meta(db(), who());
        songs = store::songs(db(), who(), AMAZONE);
        playlists = store::playlists(db(), who(), AMAZONE);
        toPrimeDay = (PRIME_DAY_WEEK - me.week + YEAR) % YEAR;
        cooldown = store::cooldown(db(), who(), true);

        appkit::AppSkin app({.accent = skin.accent,
                             .ink = skin.ink,
                             .panel = skin.panel,
                             .muted = skin.dim,
                             .tabs = {door("overview", "Overview", "stats"), door("music", "Music", "music"),
                                      door("store", "Store", "merch"), door("live", "Live", "tv")}});
        view::ground(view(), skin);
        double top = header();
        Ref<ScrollView> list = page::scroll(
            view(), top,
            [this](Group& content, double width) {
                return tab == "music"   ? music(content, width)
                       : tab == "store" ? shop(content, width)
                       : tab == "live"  ? stage(content, width)
                                        : overview(content, width);
            },
            app.NAV_HEIGHT);
        if (tab == "music") // hundreds of them: those in sight are drawn
            list->rows(
                songs.size(), SONG,
                [this, width = list->width() - 2 * page::MARGIN](Group& row, size_t i) { song(row, 0, width, i); },
                songsTop);
        app.nav(view(), tab);
        functions::mask(view());
        if (std::string text = params["toast"].text(); !text.empty()) kit::toast(view(), text, kit::Kind::GOOD);
    }

    appkit::AppTab door(const char* key, const char* name, const char* icon) {
        return {.key = key, .label = name, .icon = icon, .onTap = to(key)};
    }
    kit::Handler to(const char* tab) {
        return [this, tab] { turnTo({{"tab", tab}}); };
    }

    double header() {
        constexpr double BADGE = 20;
        bool fromOverview = params()["from"].text() == "platforms";
        double top =
            page::header(view(), "",
                         {.onBack = [this, fromOverview] { leaveTo(fromOverview ? "platforms" : "socialmedia"); },
                          .energy = me.energy});
        double x = theme::screen().left + page::MARGIN + 30, middle = theme::screen().top + 30;
        x += label(view(), "amazone ", x, middle, {.font = font::black, .size = 19, .anchorY = 0.5})->width();
        Ref<Label> name =
            label(view(), "", x, middle, {.font = font::black, .size = 19, .color = skin.accent, .anchorY = 0.5});
        name->text = "music"; // part of the name, in every language
        x += name->width() + 8;
        constexpr double ENERGY = 60;
        Ref<Rect> badge = rect(view(), x, middle - BADGE / 2, 10, BADGE, skin.accent.withAlpha(0.18), BADGE / 2);
        Ref<Label> text = label(view(), "for Artists", x + 7, middle,
                                {.font = font::semi, .size = 9, .color = skin.accent, .anchorY = 0.5});
        badge->w = text->width() + 14;
        // A narrow play area and long words leave no room for it.
        badge->visible = text->visible = x + badge->w <= theme::screen().right - ENERGY;
        return top;
    }

    // ---- overview

    double overview(Group& content, double width) {
        constexpr size_t BEST = 3;
        double y = card(content, width);
        y = view::figures(content, y, width,
                          {{i18n::tr("STREAMS"), short_(history.lastStreams()), strings::THIS_WEEK},
                           {upper(strings::EARNED.in()), view::money(int64_t(history.lastEarned())),
                            strings::THIS_WEEK, color::good},
                           {strings::FOLLOWERS, short_(double(profile.followers)), ""}},
                          skin);
        y = streams(content, y, width);
        y = catalogue(content, y, width);
        y = pair(content, y, width, &Amazone::ultra, {}, &Amazone::storeTile, to("store"));
        y = pair(content, y, width, &Amazone::primeTile, to("store"), &Amazone::playlistTile, to("music"));
        y = live(content, y, width, false);
        y = heading(content, y, width, strings::POPULAR, songs.size() > BEST ? to("music") : kit::Handler());
        if (songs.empty()) return view::note(content, 4, y, width - 8, strings::NOTHING, skin);
        for (size_t i = 0; i < std::min(BEST, songs.size()); i++, y += SONG) song(content, y, width, i);
        return y;
    }

    double card(Group& content, double width) {
        constexpr double HEIGHT = 176, RADIUS = 34, LEFT = INSET + 2 * RADIUS + 14;
        view::card(content, 0, width, HEIGHT, skin);
        photo::circle(content, INSET + RADIUS, INSET + RADIUS, RADIUS,
                      {.file = "amazone" + std::to_string(who()) + ".jpg",
                       .fallback = songs.empty() ? "" : songs[0].cover(),
                       .onPicked = [this] { reload(); },
                       .badge = 18});
        double room = width - LEFT - INSET, y = profile.verified ? 50 : 40;
        if (profile.verified)
            label(content, strings::VERIFIED_ARTIST, LEFT, 25,
                  {.font = font::black, .size = 10, .color = skin.accent, .anchorY = 0.5, .fit = room});
        engine::fitText(
            label(content, i18n::named(me.name), LEFT, y - 2, {.font = font::black, .size = 22, .anchorY = 0.5}),
            {.width = room, .smallest = 16, .ending = "…"});
        label(content, "#" + functions::comma(profile.rank) + " " + strings::IN_WORLD, LEFT, y + 22,
              {.font = font::semi, .size = 13, .color = skin.dim, .anchorY = 0.5, .fit = room});

        Ref<Label> monthly =
            label(content, functions::comma(profile.monthly), INSET, 118,
                  {.font = font::black, .size = 30, .anchorY = 0.5, .fit = width - 2 * INSET - 120});
        label(content, strings::monthly, INSET + monthly->width() + 8, 122,
              {.size = 13, .color = skin.dim, .anchorY = 0.5, .fit = width - 2 * INSET - monthly->width() - 8});
        Color tone = profile.change > 0 ? color::good : profile.change < 0 ? color::bad : skin.dim;
        std::string arrow = profile.change > 0 ? "▲ " : profile.change < 0 ? "▼ " : "";
        constexpr double BETWEEN = 14;
        double left = width - 2 * INSET - BETWEEN;
        Ref<Label> followers = label(
            content, i18n::english("# {follower|followers}", short_(double(profile.followers))), width - INSET, 152,
            {.font = font::semi, .size = 13, .color = skin.dim, .anchorX = 1, .anchorY = 0.5, .fit = left / 2});
        label(content, arrow + short_(double(std::abs(profile.change))) + " " + strings::THIS_WEEK, INSET, 152,
              {.font = font::semi, .size = 13, .color = tone, .anchorY = 0.5, .fit = left - followers->width()});
        return HEIGHT + GAP;
    }

    double streams(Group& content, double y, double width) {
        constexpr double HEIGHT = 184, CHART = 92;
        double inside = view::card(content, y, width, HEIGHT, skin, i18n::tr("STREAMS"));
        statkit::bars(content, INSET, inside + 6, width - 2 * INSET, CHART, history.streams,
                      {.color = skin.accent, .scrub = true, .labelOf = view::weeksAgo(history.streams)});
        double foot = y + HEIGHT - 20;
        double half = width / 2 - INSET - 4;
        label(content, short_(history.lastStreams()) + " " + strings::THIS_WEEK, INSET, foot,
              {.font = font::semi, .size = 13, .anchorY = 0.5, .fit = half});
        label(content, view::money(int64_t(history.lastEarned())) + " " + strings::EARNED, width - INSET, foot,
              {.font = font::semi, .size = 13, .color = color::good, .anchorX = 1, .anchorY = 0.5, .fit = half});
        return y + HEIGHT + GAP;
    }

    // How much of the listening goes to older songs.
    double catalogue(Group& content, double y, double width) {
        constexpr int SEGMENTS = 28;
        constexpr double BETWEEN = 3, METER = 12;
        int64_t all = 0, old = 0;
        for (const store::Song& song : songs) {
            all += song.week;
            if (song.age >= OLD) old += song.week;
        }
        double part = all > 0 ? double(old) / double(all) : 0;
        Ref<Group> card = content.add<Group>();
        label(content, strings::VOICE, INSET, y + 24,
              {.font = font::black, .size = 17, .anchorY = 0.5, .fit = width - 2 * INSET - 64});
        label(content, view::percent(part), width - INSET, y + 24,
              {.font = font::black, .size = 20, .color = skin.accent, .anchorX = 1, .anchorY = 0.5});
        double at = view::note(content, INSET, y + 42, width - 2 * INSET, strings::VOICE_INFO, skin) + 2;
        double each = (width - 2 * INSET - BETWEEN * (SEGMENTS - 1)) / SEGMENTS;
        for (int i = 1; i <= SEGMENTS; i++)
            rect(content, INSET + (i - 1) * (each + BETWEEN), at, each, METER,
                 (i - 0.5) / SEGMENTS <= part ? skin.accent : skin.off, 2);
        double height = at + METER + INSET - y;
        view::card(card, y, width, height, skin);
        return y + height + GAP;
    }

    // ---- small cards, two side by side

    using Tile = double (Amazone::*)(Group&, double width); // its height

    double pair(Group& content, double y, double width, Tile left, kit::Handler onLeft, Tile right,
                kit::Handler onRight) {
        double each = (width - GAP) / 2, height = 0;
        std::array<Ref<Group>, 2> grounds, tiles;
        for (size_t i = 0; i < 2; i++) {
            for (Ref<Group>* group : {&grounds[i], &tiles[i]}) {
                *group = content.add<Group>();
                (*group)->x = double(i) * (each + GAP);
                (*group)->y = y;
            }
            height = std::max(height, (this->*(i == 0 ? left : right))(*tiles[i], each));
        }
        for (size_t i = 0; i < 2; i++) {
            Ref<Rect> ground = kit::card(*grounds[i], 0, 0, each, height, skin.panel);
            if (const kit::Handler& onTap = i == 0 ? onLeft : onRight) kit::onTap(ground, onTap);
        }
        return y + height + GAP;
    }

    // A caption, a figure and what it means.
    double tile(Group& tile, double width, const std::string& caption, const std::string& value,
                const std::string& unit, const std::string& text, Color captionColor, Color textColor) {
        double room = width - 2 * INSET;
        label(tile, caption, INSET, 20,
              {.font = font::black, .size = 12, .color = captionColor, .anchorY = 0.5, .fit = room});
        Ref<Label> figure =
            label(tile, value, INSET, 48, {.font = font::black, .size = 24, .anchorY = 0.5, .fit = room});
        if (double left = room - figure->width() - 6; left > 20)
            fit::inTwoLines(
                label(tile, unit, INSET + figure->width() + 6, 50, {.size = 12, .color = skin.dim, .anchorY = 0.5}),
                left, 30);
        Ref<Label> line = label(tile, text, INSET, 70, {.size = 12, .color = textColor, .width = room});
        return 70 + line->height() + INSET;
    }

    double ultra(Group& group, double width) {
        auto count = std::ranges::count_if(songs, [](const auto& song) { return song.quality >= ULTRA_QUALITY; });
        constexpr double BADGE = 26;
        kit::rect(group, width - INSET - BADGE, 11, BADGE, 18, skin.accent.withAlpha(0.16), 4);
        label(group, "HD", width - INSET - BADGE / 2, 20,
              {.font = font::black, .size = 11, .color = skin.accent, .centred = true});
        return tile(group, width, upper(strings::ULTRA.in()), std::to_string(count),
                    "/ " + std::to_string(songs.size()), strings::ULTRA_INFO, skin.accent, skin.dim);
    }
    double storeTile(Group& group, double width) {
        return tile(group, width, upper(strings::STORE.in()), short_(double(meta.storeUnits)), strings::UNITS,
                    "+" + view::money(meta.storeCash) + " · " + strings::THIS_WEEK, skin.accent, color::good);
    }
    double primeTile(Group& group, double width) {
        bool now = toPrimeDay == 0;
        return tile(group, width, upper(strings::PRIME.in()), now ? "TODAY" : std::to_string(toPrimeDay),
                    now               ? ""
                    : toPrimeDay == 1 ? "week"
                                      : "weeks",
                    now ? std::string(strings::PRIME_NOW) : "Store sales x3 that week", color::gold, skin.dim);
    }
    double playlistTile(Group& group, double width) {
        return tile(group, width, upper(strings::ON_PLAYLISTS.in()), std::to_string(playlists.size()),
                    playlists.size() == 1 ? "playlist" : "playlists",
                    !playlists.empty() ? playlists[0].name
                    : songs.empty()    ? std::string(strings::NOTHING)
                                       : "Their editors pick new songs",
                    skin.accent, skin.dim);
    }

    // ---- music

    double songsTop = 0;

    double music(Group& content, double width) {
        double y = 0;
        if (!playlists.empty()) y = heading(content, y, width, strings::ON_PLAYLISTS);
        for (const store::Playlist& list : playlists)
            y = view::row(content, y, width,
                          {.service = AMAZONE,
                           .title = list.name,
                           .subtitle = i18n::english("# {follower|followers} · ", short_(double(list.followers))) +
                                       list.title},
                          skin);
        y = pitches(content, y, width);
        songsTop = heading(content, y, width, strings::POPULAR);
        if (songs.empty()) return view::note(content, 4, songsTop, width - 8, strings::NOTHING, skin);
        return songsTop;
    }

    double pitches(Group& content, double y, double width) {
        constexpr size_t MOST = 5;
        y = heading(content, y, width, strings::PITCH);
        y = view::note(content, 4, y, width - 8, strings::PITCH_INFO, skin);
        std::vector<store::Unreleased> drafts = store::unreleased(db(), who(), AMAZONE);
        if (drafts.empty()) return view::note(content, 4, y, width - 8, strings::NO_UNRELEASED, skin);
        bool waiting = std::ranges::any_of(drafts, &store::Unreleased::pending);
        // The one that waits for its answer is always shown.
        std::ranges::stable_partition(drafts, &store::Unreleased::pending);
        for (size_t i = 0; i < std::min(MOST, drafts.size()); i++) {
            view::Pill pitch{strings::PITCH, skin.accent,
                             [this, id = drafts[i].id] { answer(store::pitch(db(), who(), AMAZONE, id)); }};
            if (waiting) pitch = {drafts[i].pending ? strings::PENDING : strings::PITCH, skin.off};
            y = view::row(content, y, width, {.title = drafts[i].title, .button = pitch}, skin);
        }
        return y;
    }

    void song(Group& row, double y, double width, size_t place) {
        constexpr double COVER = 46, NUMBER = 30;
        const store::Song& song = songs[place];
        double middle = y + SONG / 2, left = NUMBER + COVER + 12, right = width - 4;
        label(row, std::to_string(place + 1), NUMBER / 2 - 2, middle,
              {.font = font::black,
               .size = 15,
               .color = place < 3 ? skin.accent : skin.dim,
               .centred = true,
               .fit = NUMBER - 4});
        page::cover(row, song.cover(), NUMBER, middle - COVER / 2, COVER)->radius = 6;
        if (song.quality >= ULTRA_QUALITY) {
            Ref<Rect> badge = rect(row, 0, middle - 9, 10, 18, skin.accent.withAlpha(0.16), 4);
            Ref<Label> text =
                label(row, "ULTRA HD", right - 6, middle,
                      {.font = font::black, .size = 9, .color = skin.accent, .anchorX = 1, .anchorY = 0.5});
            badge->w = text->width() + 12;
            badge->x = right - badge->w;
            right = badge->x - 8;
        }
        view::title(row, song.title, left, middle - 10, right - left);
        label(row, short_(double(song.month)) + " · " + strings::LAST_28, left, middle + 11,
              {.size = 12, .color = skin.dim, .anchorY = 0.5, .fit = right - left});
    }

    // ---- store

    double shop(Group& content, double width) {
        Ref<Group> card = content.add<Group>();
        label(content, strings::STORE, INSET, 26, {.font = font::black, .size = 18, .anchorY = 0.5});
        label(content, functions::comma(meta.storeUnits), INSET, 68,
              {.font = font::black, .size = 38, .color = skin.accent, .anchorY = 0.5, .fit = width - 2 * INSET});
        label(content, strings::UNITS + " " + strings::THIS_WEEK, INSET, 100,
              {.size = 13, .color = skin.dim, .anchorY = 0.5});
        label(content, "+" + view::money(meta.storeCash) + " " + strings::EARNED, INSET, 122,
              {.font = font::semi, .size = 15, .color = color::good, .anchorY = 0.5});
        double y = view::note(content, INSET, 140, width - 2 * INSET, strings::STORE_INFO, skin) + 4;
        view::card(card, 0, width, y, skin);
        return year(content, y + GAP, width);
    }

    // The way through the year to Prime Day.
    double year(Group& content, double y, double width) {
        constexpr double HEIGHT = 156, TRACK = 8;
        view::card(content, y, width, HEIGHT, skin);
        label(content, strings::PRIME, INSET, y + 26,
              {.font = font::black, .size = 18, .color = color::gold, .anchorY = 0.5});
        label(content, toPrimeDay == 0 ? std::string(strings::PRIME_NOW) : strings::PRIME_IN(toPrimeDay), INSET,
              y + 50, {.font = font::semi, .size = 14, .anchorY = 0.5, .fit = width - 2 * INSET});
        double room = width - 2 * INSET, middle = y + 100;
        auto place = [&](int week) { return INSET + room * (week - 1) / (YEAR - 1.0); };
        double now = place(std::clamp(me.week, 1, YEAR)), prime = place(PRIME_DAY_WEEK);
        rect(content, INSET, middle - TRACK / 2, room, TRACK, skin.off, TRACK / 2);
        rect(content, INSET, middle - TRACK / 2, std::max(TRACK, now - INSET), TRACK, skin.accent, TRACK / 2);
        rect(content, prime - 2, middle - 11, 4, 22, color::gold, 2);
        label(content, "PRIME", prime, middle - 20,
              {.font = font::black, .size = 10, .color = color::gold, .centred = true});
        Ref<Circle> dot = content.add<Circle>(7);
        dot->x = now;
        dot->y = middle;
        label(content, "Week " + std::to_string(me.week) + " of 48 · store sales x3 on Prime Day", INSET, y + 132,
              {.size = 12, .color = skin.dim, .anchorY = 0.5, .fit = room});
        return y + HEIGHT;
    }

    // ---- the livestream

    double stage(Group& content, double width) {
        double y = live(content, 0, width, true);
        return view::note(content, 4, y + 4, width - 8,
                          i18n::format("A livestream costs # energy and can be played again # weeks later.",
                                       catalog::LIVE_ENERGY, catalog::LIVE_COOLDOWN),
                          skin);
    }

    double live(Group& content, double y, double width, bool large) {
        constexpr double DOT = 5;
        Ref<Group> card = content.add<Group>();
        Ref<Circle> dot = content.add<Circle>(DOT);
        dot->x = INSET + DOT;
        dot->y = y + 26;
        dot->fill = color::bad;
        if (cooldown == 0 && motion::enabled())
            engine::move(dot, {.alpha = 0.25}, {.time = 700, .times = 0, .thereAndBack = true});
        label(content, strings::LIVE, INSET + 2 * DOT + 8, y + 26,
              {.font = font::black, .size = large ? 20.0 : 17.0, .anchorY = 0.5});
        Ref<Label> cost =
            label(content, words::energy(catalog::LIVE_ENERGY), width - INSET, y + 26,
                  {.font = font::black, .size = 12, .color = color::blue, .anchorX = 1, .anchorY = 0.5});
        icons::draw(content, "energy", width - INSET - cost->width() - 11, y + 26, 14, color::blue);
        double at = view::note(content, INSET, y + 46, width - 2 * INSET, strings::LIVE_INFO, skin) + 2;
        if (large)
            for (const char* line :
                 {"Cash from the stream's tips and tickets", "New fans who watched it", "Once every 4 weeks"}) {
                icons::draw(content, "check", INSET + 8, at + 10, 14, skin.accent);
                label(content, line, INSET + 24, at + 10,
                      {.size = 13, .anchorY = 0.5, .fit = width - 2 * INSET - 24});
                at += 26;
            }
        view::Pill go{strings::GO_LIVE, skin.accent, [this] { answer(store::live(db(), who())); }};
        if (cooldown > 0) go = {strings::COOLDOWN(cooldown), skin.off};
        go.width = width - 2 * INSET;
        view::pill(content, width - INSET, at + 22, go, skin);
        double height = at + 22 + 16 + INSET - y;
        view::card(card, y, width, height, skin);
        return y + height + GAP;
    }

    double heading(Group& content, double y, double width, const std::string& title, kit::Handler more = {}) {
        y += GAP;
        label(content, title, 4, y + 12, {.font = font::black, .size = 15, .anchorY = 0.5});
        if (more) {
            Ref<Label> link =
                label(content, "See all", width - 4, y + 12,
                      {.font = font::semi, .size = 13, .color = skin.accent, .anchorX = 1, .anchorY = 0.5});
            kit::tapArea(content, width - link->width() - 16, y - 10, link->width() + 16, theme::space::tap,
                         std::move(more), link);
        }
        return y + 32;
    }
};

const scenes::Entry<Amazone> amazone("amazone");

} // namespace
} // namespace game::platforms
