#include "phone/vudevodoro/player.h"

#include "career/purse.h"
#include "career/week/ledger.h"
#include "core/decimals.h"
#include "core/difficulty/profiles.h"
#include "core/i18n/i18n.h"
#include "core/scattered.h"
#include "music/distribution/store.h"
#include "music/scene/catalog.h"
#include "phone/vudevodoro/reads.h"
#include "phone/vudevodoro/store.h"

#include <cmath>

namespace game::vudevodoro::player {

namespace {

// Others' songs with a verse of the player's aren't among them.
constexpr const char* SONG = "SELECT id, title, released = 1, COALESCE(quality, 1.5), COALESCE(luck, 1.2), "
                             "EXISTS (SELECT 1 FROM sc_track t INDEXED BY sc_track_song WHERE t.who = s.who AND "
                             "song = s.id AND song > 0) "
                             "FROM songs s WHERE who = ? AND released IS NOT 2 ";

double skills(const career::Record& data) {
    return std::clamp((data.lyrics + data.flow + data.prod + data.voice) / 400, 0.0, 1.0);
}

std::string nameOf(const career::Record& data) { return data.name.empty() ? "You" : data.name; }

// Counts one more upload; the algorithm trusts less who floods it. Answers whether it does.
bool count(db::Connection& db, int who, int abs) {
    Row account = row(db, who);
    int uploads = (account.uploadsAbs == abs ? account.uploadsWeek : 0) + 1;
    bool spam = uploads > SPAM;
    double trust = spam ? std::max(0.3, account.trust - 0.15) : account.trust;
    db.exec("UPDATE sc_player SET uploadsAbs = ?, uploadsWeek = ?, trust = ? WHERE who = ?", abs, uploads,
            decimals(trust, 3), who);
    return spam;
}

} // namespace

Row row(db::Connection& db, int who) {
    auto read = [&] {
        return db.row<Row>("SELECT proUntil, trust, uploadsAbs, uploadsWeek, lastPlays, lastPay, earned, carry, "
                           "distFrom, yearOf, yearPlays, yearStart, prevYear, prevPlays, prevFollowers "
                           "FROM sc_player WHERE who = ?",
                           who);
    };
    if (auto found = read()) return *found;
    db.exec(
        "INSERT INTO sc_player (who, pro, proUntil, trust, uploadsAbs, uploadsWeek, lastPlays, lastPay, earned, "
        "carry) VALUES (?, 0, 0, 1, 0, 0, 0, 0, 0, 0)",
        who);
    return read().value();
}

ScArtist& ensure(ScWorld& world, const career::Record& data) {
    ScArtist* artist = world.artists.find(PLAYER);
    if (!artist) {
        ScArtist fresh{.id = PLAYER, .name = nameOf(data), .handle = model::handleOf(nameOf(data))};
        fresh.genre = "Hip-Hop";
        fresh.style = "Trap";
        fresh.consistency = fresh.ambition = 0.5;
        fresh.network = 0.3;
        fresh.lastUpload = fresh.joined = world.abs;
        artist = &world.artists.add(std::move(fresh));
    }
    artist->name = nameOf(data);
    artist->talent = skills(data);
    return *artist;
}

bool viaDistribution(db::Connection& db, int who) {
    auto current = distribution::store::current(db, who);
    return current && current->entry->key == "vudevodoro";
}

int64_t proPrice(double level) {
    return int64_t(std::floor(PRO_PRICE * difficulty::profiles::get(level).prices + 0.5));
}

double payPerPlay(double level) { return decimals(PAY_PER_PLAY * difficulty::profiles::get(level).scPay, 5); }

PlayerAccount account(db::Connection& db, int who) {
    PlayerAccount account{career::record(db, who), row(db, who), reads::artist(db, who, PLAYER)};
    account.abs = store::weekOf(account.data);
    account.distributed = viaDistribution(db, who);
    account.pro = account.abs <= account.row.proUntil || account.distributed;
    account.proOpen = account.data.year >= PRO_YEAR;
    account.proPrice = proPrice(account.data.level);
    account.perPlay = payPerPlay(account.data.level);
    account.songs = db.rows<Song>(std::string(SONG) + "ORDER BY id DESC LIMIT 30", who);
    if (account.row.uploadsAbs == account.abs) account.uploadsThisWeek = account.row.uploadsWeek;
    return account;
}

Outcome upload(db::Connection& db, int who, const Upload& asked) {
    if (!reads::ready(db, who)) return refuse("VudevOdoro opens in 2007.");
    return store::act(db, [&]() -> Outcome {
        career::Record data = career::record(db, who);
        if (data.jailed()) return refuse("You can't upload from jail.");
        if (!data.alive() && asked.kind != "song") return refuse("TOO LATE FOR THAT"); // nothing new is recorded
        auto kind =
            std::find_if(KINDS.begin(), KINDS.end(), [&](const Kind& kind) { return asked.kind == kind.key; });
        if (kind == KINDS.end()) return refuse("Pick what to upload.");
        if (Outcome paid = purse::pay(db, who, {.energy = kind->energy}); !paid)
            return refuse(i18n::fill("Not enough energy (# needed).", {kind->energy}), paid.lack);
        std::optional<Song> song;
        if (asked.kind == "song") {
            song = db.row<Song>(std::string(SONG) + "AND id = ?", who, asked.song);
            if (!song) return refuse("Pick a song.");
            if (song->uploaded) return refuse(i18n::fill("\"#\" is already on VudevOdoro.", {song->title}));
        }
        ScWorld* world = store::world(db, who);
        if (!world) return refuse("VudevOdoro is not ready.");

        ScArtist& artist = ensure(*world, data);
        ChartRandom random = scattered(world->seed * 131 + world->abs * 7 + world->nextTrack * 977);
        std::string trackKind = asked.kind;
        model::Upload track;
        if (song) {
            track = {song->trackQuality(), song->title, song->id};
            trackKind = song->released ? "official" : "snippet";
        } else {
            double skill = asked.kind == "freestyle" ? (data.flow + data.lyrics) / 200 : skills(data);
            track.quality = std::clamp((0.1 + 0.9 * skill) * (0.7 + 0.5 * random.fraction()), 0.05, 1.1);
            track.title = asked.title.empty() ? scene::catalog::title(random) : asked.title;
            if (asked.kind != "demo") track.title += " (" + asked.kind + ")";
        }
        std::string title = model::addTrack(*world, random, artist, trackKind, track).title;
        bool spam = count(db, who, world->abs);
        store::save(db, who, {world->events.back()});
        return done(spam ? "Uploaded. Many uploads this week: the algorithm shows you to fewer new listeners."
                         : i18n::fill("\"#\" is up. The plays come in over the next weeks.", {title}));
    });
}

Outcome buyPro(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        career::Record data = career::record(db, who);
        if (data.year < PRO_YEAR) return refuse(i18n::fill("VudevOdoro Pro starts in #.", {PRO_YEAR}));
        int64_t price = proPrice(data.level);
        if (Outcome paid = purse::pay(db, who, {.cash = price}); !paid)
            return refuse(i18n::fill("Not enough cash ($# needed).", {price}), paid.lack);
        int until = std::max(store::weekOf(data), row(db, who).proUntil) + PRO_WEEKS;
        db.exec("UPDATE sc_player SET pro = 1, proUntil = ? WHERE who = ?", until, who);
        return done("VudevOdoro Pro: your plays pay from now on.");
    });
}

void before(db::Connection& db, int who, ScWorld& world) {
    ScArtist* artist = world.artists.find(PLAYER);
    if (!artist) return;
    career::Record data = career::record(db, who);
    artist->name = nameOf(data);
    artist->reach = REACH * std::pow(std::clamp(data.popularity, 0.0, 100.0) / 100, 2);
    artist->trust = std::min(1.0, row(db, who).trust + 0.05);
    db.exec("UPDATE sc_player SET trust = ? WHERE who = ?", decimals(artist->trust, 3), who);
}

void after(db::Connection& db, int who, ScWorld& world, const std::vector<ScEvent>&) {
    if (!world.artists.find(PLAYER)) return;
    Row account = row(db, who);
    double plays = playsOf(world), paid = 0;
    if (plays > 0 && (account.proUntil >= world.abs || viaDistribution(db, who))) {
        double owed = decimals(account.carry + plays * payPerPlay(career::record(db, who).level), 4);
        paid = std::floor(owed);
        account.carry = owed - paid;
        if (paid > 0) week::ledger::earn(db, who, "VUDEVODORO PRO", int64_t(paid));
    }
    db.exec("UPDATE sc_player SET lastPlays = ?, lastPay = ?, earned = earned + ?, carry = ? WHERE who = ?", plays,
            paid, paid, decimals(account.carry, 4), who);
}

double playsOf(const ScWorld& world) {
    double plays = 0;
    for (const ScTrack& track : world.tracks)
        if (track.artist == PLAYER) plays += track.last;
    return plays;
}

} // namespace game::vudevodoro::player
