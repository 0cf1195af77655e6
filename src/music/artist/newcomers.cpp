#include "music/artist/newcomers.h"

#include "career/genres.h"
#include "career/news.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "character/look/somebody.h"
#include "character/strangers/model.h"
#include "core/db/transaction.h"
#include "core/scattered.h"
#include "engine/base/utf8.h"
#include "music/artist/schema.h"
#include "music/artist/store.h"
#include "music/artist_catalog/catalog.h"
#include "music/artist_catalog/model.h"
#include "music/era/artists.h"
#include "music/scene/catalog.h"
#include "music/scene/schema.h"

#include <algorithm>
#include <cmath>

namespace game::artist::newcomers {

namespace {

using Name = std::string_view;

constexpr std::array<Name, 10> PREFIX{"King",  "Slim", "Old",    "Big", "Queen",
                                      "Saint", "Lady", "Doctor", "Sir", "Madam"};
constexpr std::array<Name, 32> WORD{
    "Ember", "Vandal", "Cobalt", "Juniper", "Static", "Mirage", "Saffron", "Anchor", "Velour", "Nomad",  "Ginger",
    "Halo",  "Bandit", "Lumen",  "Pepper",  "Onyx",   "Comet",  "Willow",  "Riddle", "Tempo",  "Marble", "Falcon",
    "Sable", "Cipher", "Honey",  "Rocket",  "Tundra", "Violet", "Jackal",  "Pixel",  "Raven",  "Mosaic"};
constexpr std::array<Name, 24> FIRST_NAME{
    "Abel",   "Nora", "Wade", "Ivy",  "Silas",  "June",   "Otis",  "Clara", "Reuben", "Dolly", "Hank",   "Mabel",
    "Emmett", "Faye", "Leon", "Ruth", "Calvin", "Odessa", "Miles", "Greta", "Roscoe", "Tessa", "Virgil", "Lena"};
constexpr std::array<Name, 20> SURNAME{"Hollis",  "Marlowe", "Dunn",    "Tolliver",  "Quill",  "Barlow",  "Vance",
                                       "Redfern", "Okafor",  "Sorrel",  "Lindqvist", "Moreau", "Castell", "Harker",
                                       "Penrose", "Whitlow", "Ashdown", "Delacroix", "Rivers", "Stroud"};
constexpr std::array<Name, 12> BAND{"Paper Lanterns",  "Night Porters",  "Broken Compasses", "Velvet Engines",
                                    "Static Saints",   "Glass Wolves",   "Rust Kings",       "Midnight Plumbers",
                                    "Hollow Sparrows", "Electric Aunts", "Crooked Halos",    "Burning Sofas"};
constexpr std::array<Name, 8> DARK_NOUN{"Crypt", "Reaper", "Gallows", "Plague", "Throne", "Abyss", "Wrath", "Tomb"};

template <size_t N>
std::string pick(Random& random, const std::array<Name, N>& pool) {
    return std::string(pool[random.integer(1, N) - 1]);
}

template <size_t N, size_t M>
std::string pair(Random& random, const std::array<Name, N>& first, const std::array<Name, M>& second) {
    std::string name = pick(random, first), other = pick(random, second);
    while (other == name) other = pick(random, second);
    return name + " " + other;
}

void createTable(db::Connection& db) {
    if (db.has("artist_origin")) return; // a new table makes the game forget all that `db::same` has read
    db.exec("CREATE TABLE IF NOT EXISTS artist_origin (who INT, artist INT, kind TEXT, year INT, week INT)");
}

bool taken(db::Connection& db, int who, std::string_view name) {
    return db.value<bool>("SELECT EXISTS (SELECT 1 FROM npc_artist WHERE who = ?1 AND name = ?2 COLLATE NOCASE) OR "
                          "EXISTS (SELECT 1 FROM rappers WHERE who = ?1 AND name = ?2 COLLATE NOCASE)",
                          who, name);
}

std::string freeName(db::Connection& db, int who, Random& random, std::string_view genre) {
    for (int attempt = 0; attempt < 12; attempt++)
        if (std::string drawn = name(random, genre); looksNew(drawn, genre) && !taken(db, who, drawn)) return drawn;
    return "";
}

std::string headline(std::string_view kind, const std::string& name, const std::string& genre,
                     const std::string& title) {
    std::string who = name + " (" + genre + ")", song = " \"" + title + "\".";
    if (kind == "player") return who + " steps onto the scene with the debut single" + song;
    if (kind == "soundcrowd") return who + " crosses over from VudevOdoro with" + song;
    return "New artist on the scene: " + who + " with \"" + title + "\"";
}

void addProfile(db::Connection& db, int who, int64_t artist, const std::string& name, const std::string& genre,
                int year, const NewcomerOptions& options) {
    auto profile = profile_data::generate({.name = name, .genre = genre, .debut = year, .id = artist, .who = who});
    if (!options.city.empty()) profile.city = options.city;
    if (!options.label.empty()) profile.label = options.label;
    profile.bio = profile_data::bio(profile, int(artist % 4) + 1);
    db.exec("INSERT INTO artist_profile (who, artist, city, label, tag, debut, bio) "
            "VALUES (?, ?, ?, ?, ?, ?, ?)",
            who, artist, profile.city, profile.label, profile.tag, year, profile.bio);
    store::released(db, who, artist);
}

} // namespace

std::string name(Random& random, std::string_view genre) {
    if (genre == "Rock")
        return random.integer(1, 3) == 1 ? pair(random, WORD, SURNAME) : "The " + pick(random, BAND);
    if (genre == "Metal")
        return random.integer(1, 2) == 1 ? pair(random, WORD, DARK_NOUN) : "The " + pick(random, BAND);
    if (genre == "Country") return pair(random, FIRST_NAME, SURNAME);
    if (genre == "Jazz") {
        std::string leader = pair(random, FIRST_NAME, SURNAME);
        if (random.integer(1, 3) != 1) return leader;
        return leader + (random.integer(1, 2) == 1 ? " Trio" : " Quartet");
    }
    if (genre == "Pop") return random.integer(1, 2) == 1 ? pick(random, WORD) : pair(random, FIRST_NAME, SURNAME);
    int64_t form = random.integer(1, 3);
    return form == 1 ? pair(random, PREFIX, WORD) : form == 2 ? pair(random, WORD, WORD) : pick(random, WORD);
}

bool looksNew(const std::string& name, std::string_view genre) {
    bool woman = strangers::genderOf(name) == strangers::Gender::WOMAN;
    return artist_catalog::catalog::isGroup(name, genre) || !look::somebody::isGrey(name, woman ? 2 : 1);
}

int powerOf(Random& random) {
    if (random.integer(1, 16) == 1) return int(random.integer(700, 880)); // a star from the first day
    return int(random.integer(150, 650));
}

Created create(db::Connection& db, int who, const NewcomerOptions& options) {
    if (!scene::schema::enabled || !db.has("npc_artist")) return {0, "NO_CHARTS"};
    StoredWeek today = week::state::stored(db, who);
    ChartRandom own = scattered(int64_t(who) * 7349 + int64_t(today.abs()) * 31 + int64_t(options.name.size()));
    Random& random = options.random ? *options.random : own;

    std::string genre = options.genre;
    if (genre.empty()) genre = genres::LIST[random.integer(1, genres::LIST.size()) - 1];
    std::string name = options.name;
    if (name.empty())
        name = freeName(db, who, random, genre);
    else if (taken(db, who, name))
        name.clear();
    if (name.empty()) return {0, "NAME_TAKEN"};

    return db::transaction::run(db, [&]() -> Created {
        int power = options.power ? *options.power : powerOf(random);
        int64_t top = db.value<int64_t>("SELECT MAX(price) FROM rappers WHERE who = ?", who);
        if (top <= 0) top = 1000;
        int64_t price = std::max<int64_t>(500, top * power / 1000);
        bool founded = options.origin == "player";
        int64_t relationship = founded ? 50 : random.integer(10, 25);

        db.exec("INSERT INTO rappers (who, id, name, minBuzz, price, relationship, songs, selected, reach) "
                "VALUES (?, NULL, ?, ?, ?, ?, 1, 0, 0)",
                who, name, artist_catalog::model::priceBracket(price), price, relationship);
        db.exec("INSERT INTO npc_artist (who, id, rapper, name, genre, power) "
                "VALUES (?, NULL, ?, ?, ?, ?)",
                who, db.lastId(), name, genre, power);
        int64_t artist = db.lastId();

        std::set<std::string> taken =
            scene::schema::titles(db, who, scene::catalog::chart(scene::catalog::Kind::SONGS));
        std::string title = scene::catalog::title(random, taken);
        double push = 0.7 + 0.4 * random.fraction();
        db.exec("INSERT INTO npc_songs (who, id, artist, title, genre, t0, strength) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?)",
                who, artist, title, genre, today.abs(),
                int64_t(std::floor(double(scene::catalog::songStrength(power)) * push)));

        db.exec("INSERT INTO npc_era (who, artist, debut, retire) VALUES (?, ?, ?, ?)", who, artist, today.year,
                era::artists::lastYear(today.year, artist, today.year));
        if (db.has("artist_profile")) addProfile(db, who, artist, name, genre, today.year, options);

        createTable(db);
        std::string kind = founded || options.origin == "soundcrowd" ? options.origin : "newcomer";
        db.exec("INSERT INTO artist_origin (who, artist, kind, year, week) "
                "VALUES (?, ?, ?, ?, ?)",
                who, artist, kind, today.year, today.week);
        std::string text = headline(kind, name, genre, title);
        if (kind != "soundcrowd") // the platform tells of its own
            career::report(db, who, today.year, today.week, "artist", text, artist);
        if (!founded) week::notify(db, who, text);
        return {artist, ""};
    });
}

int64_t weekly(db::Connection& db, int who) {
    if (!scene::schema::enabled) return 0;
    StoredWeek today = week::state::stored(db, who);
    ChartRandom random = scattered(int64_t(who) * 104723 + int64_t(today.abs()) * 7919);
    if (random.fraction() >= WEEKLY_CHANCE) return 0;
    createTable(db);
    if (db.value<int>("SELECT COUNT(*) FROM artist_origin WHERE who = ? AND kind = 'newcomer' AND year > ?", who,
                      today.year - 10) >= MAX_NEWCOMERS)
        return 0;
    int first = today.year < 1979 ? 1 : 0; // Hip-Hop hasn't been invented before
    int64_t genre = random.integer(1, int64_t(genres::LIST.size()) - first) - 1 + first;
    return create(db, who, {.genre = std::string(genres::LIST[genre]), .random = &random}).artist;
}

Checked valid(db::Connection& db, int who, std::string_view text) {
    std::string name(engine::utf8::trim(text));
    size_t length = engine::utf8::valid(name) ? engine::utf8::count(name) : name.size();
    if (length < 2) return {"", "NAME_SHORT"};
    if (length > MAX_NAME) return {"", "NAME_LONG"};
    if (taken(db, who, name)) return {"", "NAME_TAKEN"};
    return {name, ""};
}

std::vector<Origin> origins(db::Connection& db, int who, int limit) {
    if (!db.has("artist_origin")) return {};
    return db.rows<Origin>(
        "SELECT artist, kind, o.year, o.week, name, genre FROM artist_origin o JOIN npc_artist a ON "
        "a.id = artist AND a.who = o.who WHERE o.who = ? ORDER BY o.year DESC, o.week DESC, artist DESC "
        "LIMIT ?",
        who, limit);
}

std::optional<Origin> origin(db::Connection& db, int who, int64_t artist) {
    if (!db.has("artist_origin")) return {};
    return db.row<Origin>("SELECT artist, kind, year, week, '', '' FROM artist_origin WHERE who = ? AND artist = ?",
                          who, artist);
}

static const week::pipeline::Part entry("artist.newcomers.weekly", weekly);

} // namespace game::artist::newcomers
