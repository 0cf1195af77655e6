#include "music/songs/store.h"

#include "career/genres.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/reward.h"
#include "career/ties.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/base/utf8.h"
#include "music/origins/schema.h"
#include "music/scene/schema.h"
#include "music/songs/catalog.h"
#include "music/songs/strings.h"
#include "music/studio/store.h"
#include "world/band/schema.h"
#include "world/band/store.h"

namespace game::songs::store {

namespace {

constexpr int CLOSER = 5;      // relationship gained by a song together
constexpr int KNOWN_FROM = 35; // relationship above which an artist can be asked

constexpr const char* ARTIST = "SELECT id, name, price, relationship FROM rappers WHERE who = ? AND ";

int lastTrack(db::Connection& db, int who, int64_t album) {
    return db.value<int>("SELECT MAX(track) FROM songs WHERE who = ?1 AND (album = ?2 OR album2 = ?2)", who, album);
}

// What else was written with songs that are not there any more.
std::vector<Forgotten::Forget>& others() {
    static std::vector<Forgotten::Forget> all;
    return all;
}

void forget(db::Connection& db, int who, int64_t song) {
    if (origins::schema::enabled) db.exec("DELETE FROM song_origin WHERE songId = ?", song);
    if (band::schema::enabled) db.exec("DELETE FROM band_song WHERE who = ? AND song = ?", who, song);
    if (scene::schema::enabled)
        db.exec("DELETE FROM item_genre WHERE who = ? AND kind = 'song' AND id = ?", who, song);
    for (Forgotten::Forget forget : others()) forget(db, who, song);
}

} // namespace

Forgotten::Forgotten(Forget forget) { others().push_back(forget); }

// ---- who is asked to join in

Features features(db::Connection& db, int who) {
    Features chosen;
    for (int place = 1; place <= model::SLOTS; place++)
        chosen[size_t(place - 1)] = db.row<Artist>(std::string(ARTIST) + "selected = ?", who, place);
    return chosen;
}

void choose(db::Connection& db, int who, int64_t artist, int place) {
    db::transaction::run(db, [&] {
        db.exec("UPDATE rappers SET selected = 0 WHERE who = ? AND selected = ?", who, place);
        db.exec("UPDATE rappers SET selected = ? WHERE who = ? AND id = ?", place, who, artist);
    });
}

void dropFeature(db::Connection& db, int who, int place) {
    db::transaction::run(db, [&] {
        db.exec("UPDATE rappers SET selected = 0 WHERE who = ? AND selected = ?", who, place);
        db.exec("UPDATE rappers SET selected = selected - 1 WHERE who = ? AND selected > ?", who, place);
    });
}

void dropFeatures(db::Connection& db, int who) {
    db.exec("UPDATE rappers SET selected = 0 WHERE who = ? AND selected <> 0", who);
}

std::vector<Artist> byLetter(db::Connection& db, int who, char letter) {
    return db.rows<Artist>(std::string(ARTIST) +
                               "selected = 0 AND relationship > ? AND UPPER(SUBSTR(name, 1, 1)) = UPPER(?) "
                               "ORDER BY price DESC, name",
                           who, KNOWN_FROM, std::string(1, letter));
}

std::vector<Artist> affordable(db::Connection& db, int who, int64_t cash, size_t count) {
    auto artists = db.rows<Artist>(
        std::string(ARTIST) + "selected = 0 AND relationship > ? ORDER BY price DESC, name", who, KNOWN_FROM);
    std::erase_if(artists, [=](const Artist& artist) { return artist.fee() > cash; });
    artists.resize(std::min(count, artists.size()));
    return artists;
}

std::vector<Artist> byPrice(db::Connection& db, int who, double above, double below) {
    return db.rows<Artist>(std::string(ARTIST) +
                               "selected = 0 AND relationship > ? AND price > ? AND price < ? ORDER BY name",
                           who, KNOWN_FROM, above, below);
}

// ---- writing

Form form(db::Connection& db, int who) {
    career::Record player = career::record(db, who);
    std::vector<band::model::BandMember> band = band::store::members(db, who);
    Form form;
    // The player, or everybody in the band with the best one chosen.
    auto own = [&](std::vector<Choice>& list, size_t& first, const char* key, double skill) {
        auto add = [&](const std::string& name, double skill, int member) {
            list.push_back({name + " (" + functions::fixed(skill / 10, 1) + ")", 0, skill, true, member});
        };
        if (band.empty()) return add(strings::newsong::ME, skill, 0);
        for (const band::model::BandMember& member : band) add(member.name, member.skill(key), member.id);
        first = size_t(band::model::bestOf(band, key) - band.data());
    };
    auto hire = [&](std::vector<Choice>& list, const auto& hired) {
        for (const catalog::Hired& each : hired)
            list.push_back({std::string(each.label),
                            int64_t(difficulty::effects::prices(player.level, double(each.price))), each.value});
    };
    own(form.flow, form.chosen.flow, "flow", player.flow);
    own(form.voice, form.chosen.voice, "voice", player.voice);
    own(form.lyrics, form.chosen.lyrics, "lyrics", player.lyrics);
    hire(form.lyrics, catalog::GHOSTWRITERS);
    own(form.producers, form.chosen.producer, "prod", player.prod);
    hire(form.producers, catalog::PRODUCERS);

    double home = studio::store::load(db, who).rating();
    form.studios.push_back({strings::newsong::MY_STUDIO + " (" + functions::fixed(home, 1) + ")", 0, home});
    for (const catalog::Hired& each : catalog::STUDIOS)
        form.studios.push_back(
            {strings::newsong::LEGENDS_STUDIO + std::string(each.label), each.price, each.value});
    if (auto label =
            db.row<std::string, double>("SELECT name, studio FROM labels WHERE who = ? AND now = 1", who)) {
        auto& [name, value] = *label;
        form.chosen.studio = form.studios.size();
        form.studios.push_back({engine::utf8::upper(name) + " (" + functions::plain(value) + ")", 0, value});
    }

    form.albums.push_back({releases::SINGLES, "-"});
    for (Album& album :
         db.rows<Album>("SELECT id, name FROM albums WHERE who = ? AND released = 0 ORDER BY rowid", who))
        form.albums.push_back(std::move(album));
    return form;
}

void write(db::Connection& db, int who, const Sheet& sheet) {
    db::transaction::run(db, [&] {
        career::Record player = career::record(db, who);
        Random& random = chance();
        double luck = model::luck(random);
        std::optional<origins::store::OriginSource> source;
        if (sheet.origin) source = origins::store::source(db, who, sheet.origin->srcKind, sheet.origin->srcId);
        if (source && sheet.origin->kind == origins::model::REMIX)
            luck = origins::model::remixLuck(source->luck, random);

        bool band = band::schema::isBand(db, who);
        double chemistry = band::store::chemistry(db, who);
        double bonus = band ? band::model::chemistryBonus(chemistry) : 1; // for what the band does itself
        double flow = model::performed(random, sheet.flow.value) * bonus;
        double lyrics = source             ? source->lyrics
                        : sheet.lyrics.own ? model::performed(random, sheet.lyrics.value) * bonus
                                           : sheet.lyrics.value;
        double prod = sheet.producer.own ? sheet.producer.value / 10 * bonus : sheet.producer.value;
        double voice = sheet.voice.value / 10 * bonus;

        Features chosen = features(db, who);
        auto name = [&](size_t i) { return chosen[i] ? chosen[i]->name : "-"; };
        auto power = [&](size_t i) { return chosen[i] ? model::featurePower(double(chosen[i]->price)) : 1; };
        auto price = [&](size_t i) { return chosen[i] ? chosen[i]->price : 0; };
        int track = sheet.album > releases::SINGLES ? lastTrack(db, who, sheet.album) + 1 : 0;
        db.exec(
            "INSERT INTO songs (who, title, album, power, newviews, luck, feat1, feat1power, feat1price, feat2, "
            "feat2power, feat2price, feat3, feat3power, feat3price, quality, released, views, month, year, promo, "
            "cert, views2, label, album2, lyrics, prod, flow, voice, track, sales) VALUES (?, ?, ?, 100, 0, ?, ?, "
            "?, ?, ?, ?, ?, ?, ?, ?, ?, 0, 0, ?, ?, 0, 0, 0, 0, 0, ?, ?, ?, ?, ?, 0)",
            model::PENDING, sheet.title, sheet.album, luck, name(0), power(0), price(0), name(1), power(1),
            price(1), name(2), power(2), price(2), sheet.studio.value, player.week, player.year,
            model::heard(lyrics), model::heard(prod), model::heard(flow), voice, track);
        int64_t song = db.lastId();
        if (band)
            db.exec(
                "INSERT INTO band_song (who, song, writer, vocal, rapper, producer, chemistry) VALUES (?, ?, ?, "
                "?, ?, ?, ?)",
                who, song, source ? 0 : sheet.lyrics.member, sheet.voice.member, sheet.flow.member,
                sheet.producer.member, functions::fixed(chemistry, 2));
        if (scene::schema::enabled)
            db.exec("INSERT INTO item_genre (who, kind, id, genre) VALUES (?, 'song', ?, ?)", who, song,
                    genres::chartGenre(sheet.subgenre));
        if (source) origins::store::record(db, who, *sheet.origin);
        career::reward(db, who);
    });
}

int64_t next(db::Connection& db) {
    return 1 + db.value<int64_t>("SELECT seq FROM sqlite_sequence WHERE name = 'songs'");
}

void takeBack(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        for (int64_t song : db.rows<int64_t>("SELECT id FROM songs WHERE who = ?", model::PENDING))
            forget(db, who, song);
        db.exec("DELETE FROM songs WHERE who = ?", model::PENDING);
    });
}

// ---- its bill

Bill bill(db::Connection& db, int who, const Prices& prices) {
    Bill bill{.song = db.value<int64_t>("SELECT MAX(id) FROM songs WHERE who = ?", model::PENDING)};
    bill.title = db.value<std::string>("SELECT title FROM songs WHERE id = ?", bill.song);
    if (db.has("item_genre"))
        bill.genre =
            db.value<std::string>("SELECT genre FROM item_genre WHERE kind = 'song' AND id = ?", bill.song);
    bill.sum = prices.lyrics + prices.producer + prices.studio;
    Features chosen = features(db, who);
    for (size_t i = 0; i < chosen.size(); i++)
        if (chosen[i]) bill.sum += bill.features[i] = chosen[i]->fee();
    bill.total = bill.sum;
    bill.discount = db.row<int>("SELECT off FROM labels WHERE who = ? AND now = 1", who);
    if (bill.discount) bill.total = model::lowered(bill.sum, *bill.discount);
    return bill;
}

Outcome pay(db::Connection& db, int who, const Prices& prices) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto song = db.value<int64_t>("SELECT MAX(id) FROM songs WHERE who = ?", model::PENDING);
        if (song == 0) return done(); // a second tap
        if (!career::record(db, who).free()) return refuse(strings::NOT_FROM_PRISON);
        Outcome paid = purse::pay(db, who, {bill(db, who, prices).total, model::ENERGY});
        if (!paid) return paid;
        db.exec("UPDATE songs SET who = ? WHERE id = ?", who, song);
        for (const auto& guest : features(db, who))
            if (guest) ties::change(db, who, guest->id, CLOSER);
        dropFeatures(db, who);
        return paid;
    });
}

// ---- unreleased songs

double Song::rating() const { return model::rating(lyrics + flow + prod + voice + quality); }

constexpr const char* SONG =
    "SELECT id, title, album, promo, month, year, lyrics, flow, prod, voice, quality, feat1, "
    "feat2, feat3 FROM songs WHERE who = ? AND released = 0 ";

std::vector<Song> unreleased(db::Connection& db, int who) {
    return db.rows<Song>(std::string(SONG) + "ORDER BY id DESC", who);
}

std::optional<Song> song(db::Connection& db, int who, int64_t id) {
    return db.row<Song>(std::string(SONG) + "AND id = ?", who, id);
}

Outcome boost(db::Connection& db, int who, int64_t id, bool lyrics) {
    return db::transaction::run(db, [&]() -> Outcome {
        std::optional<Song> found = song(db, who, id);
        if (!found) return refuse("NOT AVAILABLE");
        double score = lyrics ? found->lyrics : found->flow;
        career::Record player = career::record(db, who);
        if (score >= model::FULL) return refuse("MAX");
        if (Outcome paid = purse::pay(db, who, {.energy = model::boostCost(score)}); !paid) return paid;
        double gain = model::boostGain(lyrics ? player.lyrics : player.flow);
        db.exec(lyrics ? "UPDATE songs SET lyrics = ? WHERE id = ?" : "UPDATE songs SET flow = ? WHERE id = ?",
                std::min(model::FULL, score + gain), id);
        return done();
    });
}

void rename(db::Connection& db, int who, int64_t song, const std::string& title) {
    db::transaction::run(db, [&] {
        db.exec("UPDATE songs SET title = ? WHERE who = ? AND id = ?", title, who, song);
        db.exec("UPDATE videos SET title = ? WHERE who = ? AND id = ?", title, who, song);
    });
}

void remove(db::Connection& db, int who, int64_t song) {
    db::transaction::run(db, [&] {
        if (db.exec("DELETE FROM songs WHERE who = ? AND id = ? AND released = 0", who, song) == 0) return;
        db.exec("DELETE FROM videos WHERE who = ? AND id = ?", who, song);
        forget(db, who, song);
    });
}

std::vector<Album> albumsFor(db::Connection& db, int who, int64_t except) {
    return db.rows<Album>("SELECT id, name FROM albums WHERE who = ?1 AND (released = 0 OR id = ?2) AND id <> ?3",
                          who, releases::SINGLES, except);
}

void moveTo(db::Connection& db, int who, int64_t song, int64_t album) {
    db::transaction::run(db, [&] {
        auto old = db.row<int64_t>("SELECT album FROM songs WHERE who = ? AND id = ? AND released = 0", who, song);
        if (!old || *old == album) return;
        db.exec("UPDATE songs SET album = ?, track = ? WHERE who = ? AND id = ?", album,
                lastTrack(db, who, album) + 1, who, song);
        db.exec("UPDATE videos SET album = ? WHERE who = ? AND id = ?", album, who, song);
        if (*old <= releases::SINGLES) return;
        int track = 0;
        for (int64_t left : db.rows<int64_t>(
                 "SELECT id FROM songs WHERE who = ?1 AND (album = ?2 OR album2 = ?2) ORDER BY track, id", who,
                 *old))
            db.exec("UPDATE songs SET track = ? WHERE who = ? AND id = ?", ++track, who, left);
    });
}

void markCredits(db::Connection& db, int who, const Song& song) {
    db::transaction::run(db, [&] {
        int place = 0;
        for (const std::string* name : {&song.feat1, &song.feat2, &song.feat3}) {
            ++place;
            if (*name != "-")
                db.exec("UPDATE rappers SET selected = ? WHERE who = ? AND name = ?", place, who, *name);
        }
    });
}

Outcome addFeatures(db::Connection& db, int who, int64_t song) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto credits = db.row<std::string, std::string, std::string>(
            "SELECT feat1, feat2, feat3 FROM songs WHERE who = ? AND id = ?", who, song);
        if (!credits) return done();
        auto [first, second, third] = *credits;
        size_t from = first == "-"    ? 0
                      : second == "-" ? 1
                      : third == "-"  ? 2
                                      : 3; // the song's own stay as they are
        Features chosen = features(db, who);
        int64_t total = 0;
        for (size_t i = from; i < chosen.size(); i++)
            if (chosen[i]) total += chosen[i]->fee();
        if (Outcome paid = purse::pay(db, who, {.cash = total}); !paid) return paid;
        for (size_t i = from; i < chosen.size(); i++) {
            std::string column = "feat" + std::to_string(i + 1);
            db.exec("UPDATE songs SET " + column + " = ?, " + column + "power = ?, " + column +
                        "price = ? WHERE id = ?",
                    chosen[i] ? chosen[i]->name : "-",
                    chosen[i] ? model::featurePower(double(chosen[i]->price)) : 1.0,
                    chosen[i] ? chosen[i]->price : 0, song);
        }
        dropFeatures(db, who);
        return done();
    });
}

} // namespace game::songs::store
