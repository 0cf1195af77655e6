#include "phone/vudevodoro/bridge.h"

#include "business/labelco/catalog.h"
#include "business/labelco/schema.h"
#include "business/labelco/store.h"
#include "career/audience.h"
#include "career/news.h"
#include "career/purse.h"
#include "career/record.h"
#include "core/difficulty/profiles.h"
#include "core/i18n/i18n.h"
#include "core/scattered.h"
#include "music/artist/newcomers.h"
#include "music/distribution/store.h"
#include "phone/vudevodoro/look.h"
#include "phone/vudevodoro/player.h"
#include "phone/vudevodoro/reads.h"
#include "phone/vudevodoro/schema.h"
#include "phone/vudevodoro/social.h"
#include "phone/vudevodoro/store.h"
#include "world/world/week.h"

#include <cmath>

namespace game::vudevodoro::bridge {

namespace {

constexpr int HOUR = 12;

void report(db::Connection& db, int who, const career::Record& data, const std::string& headline,
            int64_t artist = 0) {
    career::report(db, who, data.year, data.week, "artist", headline, artist);
}

// The same platform artist always crosses over with the same first single.
artist::newcomers::Created cross(db::Connection& db, int who, const ScArtist& artist, int power,
                                 const std::string& label = "") {
    if (int64_t known = linked(db, who, artist.id)) return {known, ""};
    ChartRandom luck((artist.id * 7919 + 13) % 2147483646 + 1);
    auto created = artist::newcomers::create(db, who,
                                             {.name = artist.name,
                                              .genre = artist.genre,
                                              .power = power,
                                              .origin = "soundcrowd",
                                              .city = artist.city,
                                              .label = label,
                                              .random = &luck});
    if (created.artist)
        db.exec("INSERT OR REPLACE INTO sc_link (who, artist, npc) "
                "VALUES (?, ?, ?)",
                who, artist.id, created.artist);
    return created;
}

void breakthrough(db::Connection& db, int who, const ScArtist& artist) {
    int power = int(std::min(820.0, 350 + std::sqrt(std::max(0.0, artist.followers))));
    int64_t npc = cross(db, who, artist, power).artist;
    if (!npc) return;
    career::Record data = career::record(db, who);
    report(db, who, data,
           i18n::fill("#, discovered on VudevOdoro, left the underground with # followers.",
                      {artist.name, look::short_(artist.followers)}),
           npc);
    bool early = social::isFollowing(db, who, artist.id) ||
                 db.value<bool>("SELECT EXISTS (SELECT 1 FROM sc_repost r CROSS JOIN sc_track t ON t.who = r.who "
                                "AND t.id = track WHERE r.who = ? AND artist = ?)",
                                who, artist.id);
    if (!early) return;
    career::addPopularity(db, who, 1);
    store::log(db, who, {store::weekOf(data), HOUR, "early", artist.id, 0, 0, ""});
}

// The year in figures, for the card that the platform shows in January.
void countYear(db::Connection& db, int who, int year, double followers, double plays) {
    player::Row row = player::row(db, who);
    if (row.yearOf != year)
        db.exec("UPDATE sc_player SET prevYear = yearOf, prevPlays = yearPlays, prevFollowers = ?1 - yearStart, "
                "yearOf = ?2, yearPlays = 0, yearStart = ?1 WHERE who = ?3",
                std::floor(followers), year, who);
    db.exec("UPDATE sc_player SET yearPlays = yearPlays + ? WHERE who = ?", plays, who);
}

void headline(db::Connection& db, int who, const ScWorld& world, const ScArtist& player) {
    if (player.stage != RISING && player.stage != BLOWING) return;
    std::string stage = "stage" + std::to_string(player.stage);
    if (db.value<bool>("SELECT EXISTS (SELECT 1 FROM sc_event WHERE who = ? AND kind = 'headline' AND text = ?)",
                       who, stage))
        return;
    store::log(db, who, {world.abs, HOUR, "headline", PLAYER, 0, 0, stage});
    career::Record data = career::record(db, who);
    report(db, who, data,
           i18n::fill(player.stage == RISING ? "A name that rises fast on VudevOdoro: #"
                                             : "All of VudevOdoro listens to #",
                      {data.name.empty() ? "An artist" : data.name}));
}

void scout(db::Connection& db, int who, const ScWorld& world, const ScArtist& player) {
    if (player.stage < BUZZING || distribution::store::signed_(db, who) || !career::record(db, who).alive() ||
        db.value<bool>("SELECT EXISTS (SELECT 1 FROM sc_dm WHERE who = ? AND kind = 'scout' AND state = 'open')",
                       who))
        return;
    ChartRandom luck = scattered((world.seed * 11 + int64_t(world.abs) * 7919 + 5) % 2147483646 + 1);
    if (luck.fraction() >= SCOUT_CHANCE) return;
    int64_t label = luck.integer(1, int64_t(contracts::catalog::LABELS.size()));
    social::write(db, who, world.abs, "scout", -label, 0, scoutText(contracts::catalog::label(int(label)).name));
}

} // namespace

int64_t linked(db::Connection& db, int who, int64_t artist) {
    return db.value<int64_t>("SELECT npc FROM sc_link WHERE who = ? AND artist = ?", who, artist);
}

ScQuote quote(db::Connection& db, int who, int64_t id) {
    if (!labelco::schema::enabled) return {.refusal = "Record labels are not open in this game."};
    if (!labelco::store::mine(db, who)) return {.refusal = "Found a label first (BUSINESS)."};
    const ScWorld* world = store::held(who);
    const ScArtist* held = world ? world->artists.find(id) : nullptr;
    auto artist = held ? std::optional(*held) : reads::artist(db, who, id);
    if (!artist || artist->player()) return {};
    if (artist->signed_ || linked(db, who, id)) return {.refusal = "Already signed."};
    if (artist->stage < SIGN_FROM || artist->quit())
        return {.refusal = "Not ready: labels sign artists from Buzzing on."};
    double prices = labelco::store::priceFactor(db, who);
    return {.advance = int64_t(std::floor(std::max(2000.0, 1.5 * artist->followers) * prices / 100)) * 100,
            .power = int(std::min(700.0, 150 + 1.5 * std::sqrt(std::max(0.0, artist->followers))))};
}

Outcome sign(db::Connection& db, int who, int64_t id) {
    return store::act(db, [&]() -> Outcome {
        ScQuote terms = quote(db, who, id);
        if (!terms) return refuse(terms.refusal);
        if (Outcome paid = purse::pay(db, who, {.cash = terms.advance}); !paid)
            return refuse(i18n::fill("Not enough cash ($# needed).", {functions::comma(terms.advance)}), paid.lack);
        ScWorld* world = store::world(db, who);
        ScArtist* artist = world ? world->artists.find(id) : nullptr;
        if (!artist) return refuse("They can't be signed now.");
        std::string label = labelco::store::mine(db, who)->name;
        auto created = cross(db, who, *artist, terms.power, label);
        if (!created.artist)
            return refuse(created.refusal == "NAME_TAKEN" ? "An artist of that name is already in the game."
                                                          : "They can't be signed now.");

        career::Record data = career::record(db, who);
        int now = store::weekOf(data);
        auto ask = labelco::model::ask(terms.power);
        labelco::store::sign(db, who,
                             {.label = labelco::catalog::PLAYER_ID,
                              .artist = created.artist,
                              .since = now,
                              .until = now + ask.weeks,
                              .royalty = ask.royalty,
                              .advance = terms.advance,
                              .morale = 80,
                              .marketing = 2});
        artist->signed_ = artist->broke = true;
        artist->stage = SIGNED;
        db.exec("UPDATE sc_artist SET signed = 1, stage = 5, broke = 1 WHERE who = ? AND id = ?", who, id);
        store::log(db, who, {now, HOUR, "signed", id, 0, 0, label});
        report(db, who, data, i18n::fill("# signs #, found on VudevOdoro.", {label, artist->name}), created.artist);
        return done(i18n::fill("# signed to #.", {artist->name, label}));
    });
}

std::string scoutText(const std::string& label) {
    return i18n::fill(
        "A&R at # here. we've had your VudevOdoro on repeat in the office. open to talking about a deal?", {label});
}

Outcome scoutOffer(db::Connection& db, int who, int64_t message) {
    int64_t label = -db.value<int64_t>("SELECT artist FROM sc_dm WHERE who = ? AND id = ?", who, message);
    if (label < 1 || label > int64_t(contracts::catalog::LABELS.size())) return refuse("");
    double followers = db.value<double>("SELECT followers FROM sc_artist WHERE who = ? AND id = 0", who);
    int64_t money = std::max<int64_t>(1000, int64_t(std::floor((0.6 * followers + 1000) / 100)) * 100);
    ChartRandom luck((who * 31 + message * 7919) % 2147483646 + 1);
    int64_t albums = 1, eps = luck.integer(0, 1), singles = luck.integer(2, 4);
    int64_t weeks = luck.integer(16, 24) * albums;
    weeks += luck.integer(8, 16) * eps;
    weeks += luck.integer(2, 4) * singles;
    weeks = (weeks + 8) * 2;
    db.exec("INSERT INTO contracts (who, lid, lp, ep, si, money, weeks) VALUES (?, ?, ?, ?, ?, ?, ?)", who, label,
            albums, eps, singles, money, weeks);
    db.exec("UPDATE sc_dm SET state = 'accepted' WHERE who = ? AND id = ?", who, message);
    return done(i18n::fill("# sent an offer: $#. It is in RECORD LABELS (studio).",
                           {contracts::catalog::label(int(label)).name, functions::comma(money)}));
}

// What the player releases through the platform goes up by itself, and is heard.
void before(db::Connection& db, int who, ScWorld& world) {
    if (!player::viaDistribution(db, who)) return;
    career::Record data = career::record(db, who);
    ScArtist& artist = player::ensure(world, data);
    int64_t from = player::row(db, who).distFrom;
    if (from < 0) {
        from = db.value<int64_t>("SELECT MAX(id) FROM songs WHERE who = ?", who);
        db.exec("UPDATE sc_player SET distFrom = ? WHERE who = ?", from, who);
    }
    struct Song {
        int64_t id;
        std::string title;
        double quality, luck;
    };
    for (const Song& song :
         db.rows<Song>("SELECT id, title, COALESCE(quality, 1.5), COALESCE(luck, 1.2) FROM songs s WHERE who = ?1 "
                       "AND released = 1 AND id > ?2 AND NOT EXISTS (SELECT 1 FROM sc_release WHERE who = ?1 AND "
                       "song = s.id) AND NOT EXISTS (SELECT 1 FROM sc_track INDEXED BY sc_track_song WHERE who = "
                       "?1 AND song = s.id AND song > 0) ORDER BY id",
                       who, from)) {
        ChartRandom luck = scattered(world.seed * 3 + song.id * 7919 + world.abs);
        player::Song known{song.id, song.title, true, song.quality, song.luck};
        int64_t track =
            model::addTrack(world, luck, artist, "official", {known.trackQuality(), song.title, song.id}).id;
        db.exec("INSERT INTO sc_release (who, song, track, abs) "
                "VALUES (?, ?, ?, ?)",
                who, song.id, track, world.abs);
    }
    double audience = DIST_REACH * difficulty::profiles::get(data.level).scReach;
    for (auto& [track, abs] : db.rows<int64_t, int>("SELECT track, abs FROM sc_release WHERE who = ? AND abs >= ?",
                                                    who, world.abs - DIST_WEEKS))
        world.boosts[track].push_back({audience, 0.35, abs + DIST_WEEKS});
}

void after(db::Connection& db, int who, ScWorld& world, const std::vector<ScEvent>& events) {
    for (const ScEvent& event : events)
        if (event.kind == "breakthrough")
            if (const ScArtist* artist = world.artists.find(event.actor))
                db::transaction::attempt(db, "a breakthrough", [&] { breakthrough(db, who, *artist); });

    const ScArtist* player = world.artists.find(PLAYER);
    if (!player) return;
    double plays = player::playsOf(world);
    if (plays > 0)
        audience::change(db, who,
                         {.casual = std::min(FAN_RATE * plays, 500 + FAN_CAP * audience::now(db, who).casual)});
    countYear(db, who, world.abs / 48, player->followers, plays);
    headline(db, who, world, *player);
    scout(db, who, world, *player);
}

void chartLift(db::Connection& db, int who) {
    const ScWorld* world = schema::enabled ? store::world(db, who) : nullptr;
    if (!world) return;
    double last =
        db.value<double>("SELECT score FROM hot WHERE who = ? ORDER BY score DESC LIMIT 1 OFFSET 99", who);
    if (last <= 0) return;
    // Whoever lives elsewhere is ranked by what was heard at the home of the charts.
    int64_t gate = int64_t(std::ceil(CHART_GATE * last));
    auto there = world::usContenders(db, who, "songs", gate - 1);
    for (const ScTrack& track : world->tracks) {
        if (!track.song) continue;
        int64_t lift = int64_t(std::floor(CHART_WEIGHT * track.last));
        if (there && std::ranges::find(*there, track.song, &world::Contender::id) == there->end()) continue;
        db.exec("UPDATE songs SET newviews = newviews + ? WHERE who = ? AND id = ? AND newviews >= ?", lift, who,
                track.song, gate);
        if (there) world::addUsStreams(db, who, track.song, lift);
    }
}

} // namespace game::vudevodoro::bridge
