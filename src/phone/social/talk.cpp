#include "phone/social/talk.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/random.h"
#include "core/releases.h"
#include "music/scene/schema.h"
#include "music/songs/record.h"
#include "phone/social/network.h"
#include "world/band/store.h"

#include <algorithm>

namespace game::social::talk {

Standing standing(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    if (!me.alive()) return Standing::DEAD;
    if (!me.free()) return Standing::AWAY;
    auto songs = songs::all(db, who);
    bool out = std::ranges::find(*songs, 1, &songs::Song::released) != songs->end();
    auto uploaded = [&] { // to the platform for everybody
        return db.has("sc_track") && db.row<int>("SELECT 1 FROM sc_track WHERE who = ? AND artist = 0", who);
    };
    if (out || uploaded()) return Standing::KNOWN;
    bool seen = db.has("actor_contract") &&
                db.row<int>("SELECT 1 FROM actor_contract WHERE who = ? AND kind IN ('film', 'tv') AND phase IN "
                            "('release', 'airing', 'done') LIMIT 1",
                            who);
    return seen ? Standing::SCREEN : Standing::NEWCOMER;
}

namespace {

constexpr int LATELY = 2; // weeks

struct Talk {
    db::Connection& db;
    const int who, abs;
    const career::Record me = career::record(db, who);
    std::vector<Event> events = {};

    void add(Feat feat, int64_t id, std::string about = "") {
        events.push_back({feat, id, music(feat) ? me.name : band::store::person(db, who), std::move(about)});
    }
    template <class... Columns>
    auto lately(const char* select) { // "... BETWEEN ? AND ?"
        return db.rows<Columns...>(select, who, abs - LATELY, abs);
    }

    void releases() {
        auto songs = songs::all(db, who);
        for (const songs::Song& song : *songs) {
            int week = song.year.value_or(0) * 48 + song.week.value_or(0);
            bool single = song.released == releases::OUT && song.album == releases::SINGLES;
            if (single && week >= abs - LATELY && week <= abs) add(Feat::SONG, song.id, song.title);
        }
        for (auto& [id, title] : lately<int64_t, std::string>("SELECT id, name FROM albums WHERE who = ? AND id > "
                                                              "1 AND released = 1 AND year * 48 + month BETWEEN ? "
                                                              "AND ? ORDER BY id"))
            add(Feat::ALBUM, id, title);
    }

    void numberOne(Feat feat) {
        auto first = db.row<int64_t>("SELECT id FROM hot WHERE who = ? ORDER BY score DESC, rowid LIMIT 1", who);
        if (first.value_or(0) <= 0 || *first >= scene::schema::NPC_OFFSET) return;
        if (auto song = songs::record(db, who, *first)) add(feat, song->id, song->title);
    }

    void stage() {
        if (db.has("tour_state"))
            for (int64_t tour :
                 db.rows<int64_t>("SELECT tourId FROM tours t JOIN tour_state s ON s.who = t.who AND tourId = id "
                                  "WHERE t.who = ? AND finished = 0 AND weeks IN (1, 2)",
                                  who))
                add(Feat::TOUR, tour);
        if (db.has("award_nominee"))
            for (auto [year, ceremony] : lately<int64_t, int64_t>(
                     "SELECT DISTINCT year, ceremony FROM award_ceremony c JOIN award_nominee n USING (who, year, "
                     "ceremony) WHERE who = ? AND heldAbs BETWEEN ? AND ? AND won = 1 AND npc = 0"))
                add(Feat::AWARD, year * 100 + ceremony);
    }

    void films() {
        if (!db.has("actor_contract")) return;
        for (auto& [id, title] : db.rows<int64_t, std::string>(
                 "SELECT id, title FROM actor_contract WHERE who = ? AND kind = 'film' AND phase = 'release' AND "
                 "weeks_out < ? AND size != 'CAMEO'",
                 who, LATELY))
            add(Feat::FILM, id, title);
    }

    void family() {
        constexpr int64_t PARTNERS = 1'000'000; // artists of the address book are counted above them
        if (!db.has("partner_milestones")) return;
        for (auto& [partner, kind, name] :
             lately<int64_t, std::string, std::string>("SELECT partnerId, kind, COALESCE(p.name, r.name) FROM "
                                                       "partner_milestones m LEFT JOIN partners p ON p.id = "
                                                       "partnerId LEFT JOIN rappers r ON r.id = -partnerId WHERE "
                                                       "m.who = ? AND abs BETWEEN ? AND ? AND kind <> 'family'"))
            add(kind == "married" ? Feat::MARRIED : Feat::ENGAGED, partner > 0 ? partner : PARTNERS - partner,
                name);
        for (auto& [child, parent] :
             lately<int64_t, std::string>("SELECT c.id, p.name FROM partner_children c JOIN partners p ON p.id = "
                                          "partnerId WHERE c.who = ? AND bornAbs BETWEEN ? AND ?"))
            add(Feat::BIRTH, child, parent);
    }

    void justice() {
        if (!db.has("prison")) return;
        if (me.jailed())
            for (int64_t since :
                 lately<int64_t>("SELECT since FROM prison WHERE who = ? AND since BETWEEN ? AND ?"))
                add(Feat::PRISON, since);
        else if (db.row<int>("SELECT 1 FROM parole WHERE who = ? AND weeks = total", who))
            add(Feat::FREE, abs);
    }

    // People go on for a month, and then come back to it every year.
    void death() {
        constexpr int MONTH = 4, YEAR = 48;
        int ago = abs - db.value<int>("SELECT deathyear * 48 + deathWeek FROM data WHERE who = ?", who);
        if (ago <= MONTH) add(Feat::DEATH, abs);
        if (ago > 0 && ago % YEAR == 0) add(Feat::MEMORY, abs);
    }
};

} // namespace

std::vector<Event> events(db::Connection& db, int who, int abs, bool strangers) {
    constexpr double KNOWN = 20; // popularity
    Talk talk{db, who, abs};
    if (talk.me.name.empty()) return {};
    if (talk.me.alive()) {
        talk.releases();
        talk.numberOne(Feat::NUMBER_ONE);
        talk.stage();
        talk.films();
        talk.family();
        talk.justice();
    } else {
        talk.death();
        talk.numberOne(Feat::LATE_NUMBER_ONE);
    }
    if (strangers && talk.me.popularity < KNOWN)
        std::erase_if(talk.events, [](const Event& event) { return !music(event.feat); });
    return std::move(talk.events);
}

int voices(const Event& event) {
    switch (event.feat) {
    case Feat::DEATH: return 3;
    case Feat::MARRIED:
    case Feat::BIRTH:
    case Feat::PRISON: return 2;
    default: return 1;
    }
}

std::string line(std::span<const Line> lines, const Event& event, Random& random,
                 const std::vector<std::string>& newestFirst) {
    std::vector<const char*> fit;
    for (const Line& line : lines)
        if (line.feat == event.feat) fit.push_back(line.text);
    if (fit.empty()) return "";
    auto said = [&](const char* text) {
        return std::ranges::find_if(newestFirst,
                                    [&](const std::string& heard) { return network::says(heard, text); }) -
               newestFirst.begin();
    };
    size_t drawn = size_t(random.integer(0, int64_t(fit.size()) - 1));
    std::ranges::rotate(fit, fit.begin() + ptrdiff_t(drawn));
    return i18n::english(*std::ranges::max_element(fit, {}, said), event.name, event.about);
}

} // namespace game::social::talk
