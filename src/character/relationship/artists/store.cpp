#include "character/relationship/artists/store.h"

#include "career/record.h"
#include "career/ties.h"
#include "character/relationship/store.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "music/artist_catalog/catalog.h"
#include "world/band/store.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace game::relationship::artists {

using namespace rules;
using store::afford, store::charge, store::FAILED;

namespace {

struct Stage {
    std::string_view key, label;
    int affinity;
    std::string_view from;
    int popularity; // when it is reached
    int breakup;    // popularity that ending it costs
    double weekly;  // popularity a week with a celebrity
};
constexpr std::array<Stage, 4> STAGES{{{"dating", "Dating", 0, "-", 0, 2, 0.2},
                                       {"exclusive", "Exclusive", 50, "dating", 3, 3, 0.3},
                                       {"engaged", "Engaged", 80, "exclusive", 5, 5, 0.5},
                                       {"married", "Married", 95, "engaged", 10, 10, 0.8}}};
const Stage* stageOf(std::string_view key) {
    auto found = std::ranges::find(STAGES, key, &Stage::key);
    return found == STAGES.end() ? nullptr : &*found;
}

constexpr std::array<std::string_view, MENTOR_MAX_LEVEL> MENTOR_STEPS{
    "records a first single", "lands a feature on a chart hit", "signs a record deal", "sells out a first tour",
    "has a breakout hit"};

constexpr int DATE_GAIN = 8, DATE_COOLDOWN = 2, GIFT_CASH = 400, GIFT_GAIN = 5, GIFT_COOLDOWN = 1,
              FIRST_AFFINITY = 15;
constexpr int IDLE_WEEKS = 10, DECAY_STEP = 3, DECAY = 2, CELEBRITY_BREAKUP = 5;
constexpr double ASK_OUT_CHANCE = 0.65, ASK_OUT_CELEBRITY_CHANCE = 0.5, JEALOUSY_CHANCE = 0.06, RUMOR_CHANCE = 0.03;

std::vector<Artist> artists(db::Connection& db, int who, const std::string& which, int64_t id = 0) {
    struct Row {
        int64_t id, price;
        std::string name;
        int relationship;
        bool romance, mentor, graduated;
        std::string stage;
        int affinity, lastAbs, dateCd, giftCd, mentorSince, mentorLevel;
    };
    std::vector<Artist> all;
    for (Row& row : db.rows<Row>("SELECT rappers.id, price, name, relationship, romance, mentor, graduated, stage, "
                                 "affinity, lastAbs, dateCd, "
                                 "giftCd, mentorSince, mentorLevel FROM rappers LEFT JOIN artist_meta ON "
                                 "artist_meta.rapperId = rappers.id LEFT "
                                 "JOIN artist_ties ON artist_ties.rapperId = rappers.id WHERE rappers.who = ?1 AND "
                                 "(?2 = 0 OR rappers.id = ?2) AND " +
                                     which + " ORDER BY relationship DESC, rappers.id",
                                 who, id)) {
        Artist artist{row.id,      row.price,  std::move(row.name), row.relationship,
                      row.romance, row.mentor, row.graduated};
        artist.stage = std::move(row.stage);
        artist.affinity = row.affinity;
        artist.lastAbs = row.lastAbs;
        artist.dateCd = row.dateCd;
        artist.giftCd = row.giftCd;
        artist.mentorSince = row.mentorSince;
        artist.mentorLevel = row.mentorLevel;
        all.push_back(std::move(artist));
    }
    return all;
}
std::optional<Artist> find(db::Connection& db, int who, int64_t id) {
    std::vector<Artist> found = artists(db, who, "1", id);
    if (id <= 0 || found.empty()) return {};
    if (!db.row<int>("SELECT romance FROM artist_meta WHERE who = ? AND rapperId = ?", who, id))
        db.exec("INSERT INTO artist_meta (who, rapperId, romance, stage, affinity, lastAbs, mentor, collabs, "
                "std, hookups, dateCd, giftCd) "
                "VALUES (?, ?, 0, '', 0, 0, 0, 0, '', 0, 0, 0)",
                who, id);
    if (!db.row<int>("SELECT mentorLevel FROM artist_ties WHERE who = ? AND rapperId = ?", who, id))
        db.exec("INSERT INTO artist_ties (who, rapperId, romanceSince, mentorSince, mentorLevel, graduated) "
                "VALUES (?, ?, 0, 0, 0, 0)",
                who, id);
    found.front().group = isGroup(db, who, id);
    return found.front();
}

int tasteOf(const Artist& artist) { return strangers::tasteOf(artist.name, artist.celebrity()); }

// A date or gift may have brought the romance to its next stage.
void advance(db::Connection& db, int who, const Artist& artist, int affinity) {
    for (const Stage& next : STAGES)
        if (next.from == artist.stage && affinity >= next.affinity) {
            db.exec("UPDATE artist_meta SET stage = ? WHERE who = ? AND rapperId = ?", next.key, who, artist.id);
            store::announce(db, who, next.key, artist.name);
            career::addPopularity(db, who, next.popularity);
            if (next.key == "engaged" || next.key == "married") // beside the partners', with the id below zero
                db.exec("INSERT INTO partner_milestones (who, partnerId, kind, abs) "
                        "VALUES (?, ?, ?, ?)",
                        who, -artist.id, next.key, career::record(db, who).abs());
            return;
        }
}

void end(db::Connection& db, int who, int64_t artist) {
    db.exec("UPDATE artist_meta SET romance = 0, stage = '', affinity = 0, dateCd = 0, giftCd = 0 WHERE who = ? "
            "AND rapperId = ?",
            who, artist);
}

int mentees(db::Connection& db, int who) {
    return db.value<int>("SELECT COUNT(*) FROM artist_meta WHERE who = ? AND mentor = 1", who);
}

} // namespace

// The scene knows an artist by the name and genre of the first day, also after the player has renamed them.
bool isGroup(db::Connection& db, int who, int64_t artist) {
    auto known = db.row<std::string, std::string>("SELECT name, genre FROM npc_artist WHERE who = ? AND rapper = ?",
                                                  who, artist);
    return known && std::apply(artist_catalog::catalog::isGroup, *known);
}

std::string_view stageLabel(std::string_view stage) {
    const Stage* own = stageOf(stage);
    return own ? own->label : STAGES.front().label;
}
std::string_view Artist::stageLabel() const { return romance ? artists::stageLabel(stage) : ""; }

std::string nextUnlock(int relationship, bool onlyMentoring) {
    auto at = [](const std::string& what, int from) { return what + " at " + std::to_string(from); };
    if (onlyMentoring) relationship = std::max(relationship, ASK_OUT_MIN_RELATIONSHIP);
    if (relationship < HOOKUP_MIN_RELATIONSHIP) return at("Hook-ups open", HOOKUP_MIN_RELATIONSHIP);
    if (relationship < ASK_OUT_MIN_RELATIONSHIP) return at("Asking out opens", ASK_OUT_MIN_RELATIONSHIP);
    return relationship < MENTOR_MIN_RELATIONSHIP ? at("Mentoring opens", MENTOR_MIN_RELATIONSHIP) : "";
}

int64_t askOutCost(int64_t price) { return std::max<int64_t>(2'000, std::llround(double(price) * 0.1)); }
int64_t dateCost(int64_t price) { return std::max<int64_t>(300, std::llround(double(price) * 0.05)); }

double weeklyPopularity(std::string_view stage) {
    const Stage* own = stageOf(stage);
    return own ? own->weekly : 0;
}

std::optional<ArtistTiesView> view(db::Connection& db, int who) {
    career::Record own = career::record(db, who);
    if (!own.exists()) return {};
    ArtistTiesView view{own.abs(),  store::fameTier(db, who), own.cash,
                        own.energy, artists(db, who, "1"),    mentees(db, who)};
    std::map<std::string, int, std::less<>> together;
    for (const char* table : {"songs", "videos"})
        for (const char* place : {"feat1", "feat2", "feat3"})
            for (auto& [name, count] : db.rows<std::string, int>(
                     std::string("SELECT ") + place + ", COUNT(*) FROM " + table + " WHERE who = ? GROUP BY 1",
                     who))
                together[name] += count;
    std::set<int64_t> groups;
    for (auto& [id, name, genre] : db.rows<int64_t, std::string, std::string>(
             "SELECT rapper, name, genre FROM npc_artist WHERE who = ? AND rapper > 0", who))
        if (artist_catalog::catalog::isGroup(name, genre)) groups.insert(id);
    for (Artist& artist : view.artists) {
        artist.group = groups.contains(artist.id);
        artist.giftCost = price(GIFT_CASH, view.tier, tasteOf(artist));
        if (artist.romance)
            artist.weekly = artistCost(artist.stage, artist.celebrity(), view.tier, tasteOf(artist));
        if (artist.mentor) artist.weekly += price(MENTEE_WEEKLY, view.tier);
        if (auto found = together.find(artist.name); found != together.end()) artist.collabs = found->second;
    }
    return view;
}

Outcome askOut(db::Connection& db, int who, int64_t id) {
    if (auto no = store::barred(db, who)) return *no;
    if (auto no = store::locked(db, who)) return *no;
    career::Record own = career::record(db, who);
    if (!own.exists()) return refuse("No character found.");
    std::optional<Artist> artist = find(db, who, id);
    if (!artist) return refuse("No such artist.");
    if (artist->group) return GROUP;
    if (artist->romance) return refuse("There is already something between you.");
    if (artist->relationship < ASK_OUT_MIN_RELATIONSHIP)
        return refuse("Needs a professional relationship of " + std::to_string(ASK_OUT_MIN_RELATIONSHIP) + ".");
    if (artist->celebrity() && !celebrityAllowed(store::fameTier(db, who)))
        return refuse("A star like that needs a name first. Reach fame level " +
                      std::to_string(CELEBRITY_FAME_LEVEL) + ".");
    int64_t cost = askOutCost(artist->price);
    if (Outcome able = afford(db, who, {.cash = cost}); !able) return able;
    if (Outcome able = afford(db, who, {.energy = ASK_OUT_ENERGY}); !able) return able;
    bool yes = chance().fraction() < (artist->celebrity() ? ASK_OUT_CELEBRITY_CHANCE : ASK_OUT_CHANCE);
    bool written = db::transaction::attempt(db, "asking out", [&] {
        charge(db, who, {cost, ASK_OUT_ENERGY});
        if (!yes) return;
        db.exec("UPDATE artist_ties SET romanceSince = ? WHERE who = ? AND rapperId = ?", own.abs(), who, id);
        db.exec("UPDATE artist_meta SET romance = 1, stage = 'dating', affinity = ?, lastAbs = ? WHERE who = ? AND "
                "rapperId = ?",
                FIRST_AFFINITY, own.abs(), who, id);
    });
    if (!written) return refuse(FAILED);
    return yes ? done(artist->name + " said yes. You're dating now.")
               : inVain(artist->name + " said no. At least you tried.");
}

static Outcome mentor(db::Connection& db, int who, const career::Record& own, const Artist& artist) {
    if (auto no = store::tooLate(db, who)) return *no;
    if (auto no = store::locked(db, who)) return *no;
    if (artist.relationship < MENTOR_MIN_RELATIONSHIP)
        return refuse("Needs a professional relationship of " + std::to_string(MENTOR_MIN_RELATIONSHIP) + ".");
    if (artist.mentor) return refuse("Already your mentee.");
    if (mentees(db, who) >= MAX_MENTEES)
        return refuse("You mentor " + std::to_string(MAX_MENTEES) + " artists already.");
    if (Outcome able = afford(db, who, {.energy = MENTOR_ENERGY}); !able) return able;
    bool written = db::transaction::attempt(db, "mentoring", [&] {
        charge(db, who, {.energy = MENTOR_ENERGY});
        ties::change(db, who, artist.id, 2);
        db.exec(
            "UPDATE artist_ties SET mentorSince = ?, mentorLevel = 0, graduated = 0 WHERE who = ? AND rapperId = ?",
            own.abs(), who, artist.id);
        db.exec("UPDATE artist_meta SET mentor = 1 WHERE who = ? AND rapperId = ?", who, artist.id);
    });
    return written ? done(artist.name + " is your mentee now. They check in every week and cost a small stipend.")
                   : refuse(FAILED);
}

Outcome act(db::Connection& db, int who, int64_t id, std::string_view what) {
    career::Record own = career::record(db, who);
    if (!own.exists()) return refuse("No character found.");
    std::optional<Artist> artist = find(db, who, id);
    if (!artist) return refuse("No such artist.");
    if (what == "mentor") return mentor(db, who, own, *artist);
    if (what == "release") {
        if (!artist->mentor) return refuse("You are not mentoring them.");
        db.exec("UPDATE artist_meta SET mentor = 0 WHERE who = ? AND rapperId = ?", who, id);
        return done(artist->name + " is on their own now. You stay in touch.");
    }
    if (auto no = store::barred(db, who)) return *no;
    bool date = what == "date";
    if (!date && what != "gift") return refuse("Unknown action.");
    if (auto no = store::locked(db, who); no && date) return *no;
    if (!artist->romance) return refuse("You're not seeing them.");
    if (int weeks = (date ? artist->dateCd : artist->giftCd) - own.abs(); weeks > 0) return refuse(wait(weeks));
    int64_t cost = date ? dateCost(artist->price) : price(GIFT_CASH, store::fameTier(db, who), tasteOf(*artist));
    int energy = date ? DATE_ENERGY : 0;
    if (Outcome able = afford(db, who, {cost, energy}); !able) return able;
    int affinity = std::min(100, artist->affinity + (date ? DATE_GAIN : GIFT_GAIN));
    bool written = db::transaction::attempt(db, "an artist romance", [&] {
        charge(db, who, {cost, energy});
        db.exec(std::string("UPDATE artist_meta SET affinity = ?, lastAbs = ?, ") + (date ? "dateCd" : "giftCd") +
                    " = ? WHERE who = ? AND rapperId = ?",
                affinity, own.abs(), own.abs() + (date ? DATE_COOLDOWN : GIFT_COOLDOWN), who, id);
        advance(db, who, *artist, affinity);
    });
    if (!written) return refuse(FAILED);
    return done("+" + std::to_string(affinity - artist->affinity) + " with " + artist->name);
}

Outcome breakUp(db::Connection& db, int who, int64_t id) {
    std::optional<Artist> artist = find(db, who, id);
    if (!artist || !artist->romance) return refuse("There is nothing to end.");
    career::Record own = career::record(db, who);
    if (!own.exists()) return refuse("No character found.");
    if (Outcome able = afford(db, who, {.energy = BREAKUP_ENERGY}); !able) return able;
    const Stage* stage = stageOf(artist->stage);
    int hit = std::max(stage ? stage->breakup : 2, artist->celebrity() ? CELEBRITY_BREAKUP : 0);
    bool written = db::transaction::attempt(db, "ending a romance", [&] {
        charge(db, who, {.energy = BREAKUP_ENERGY});
        career::addPopularity(db, who, -hit);
        end(db, who, id);
        if (artist->stage == "engaged" || artist->stage == "married")
            store::announce(db, who, "over", artist->name);
    });
    return written ? done("It's over. -" + std::to_string(hit) + " popularity.") : refuse(FAILED);
}

// ---- the week's part

std::vector<TieEvent> tick(db::Connection& db, int who, int abs) {
    std::vector<TieEvent> events;
    for (const Artist& artist : artists(db, who, "romance = 1")) {
        int idle = abs - (artist.lastAbs > 0 ? artist.lastAbs : abs);
        if (idle < IDLE_WEEKS) continue;
        int steps = (idle - IDLE_WEEKS) / DECAY_STEP + 1, affinity = std::max(0, artist.affinity - steps * DECAY);
        db.exec("UPDATE artist_meta SET affinity = ?, lastAbs = ? WHERE who = ? AND rapperId = ?", affinity,
                artist.lastAbs + steps * DECAY_STEP, who, artist.id);
        if (affinity > 0) continue;
        end(db, who, artist.id);
        career::addPopularity(db, who, -2);
        events.push_back({.text = artist.name + " has moved on. You let it fade.", .over = true});
    }
    for (const Artist& artist : artists(db, who, "mentor = 1")) {
        int since = artist.mentorSince > 0 ? artist.mentorSince : abs;
        int level = std::clamp((abs - since) / MENTOR_LEVEL_WEEKS, 0, MENTOR_MAX_LEVEL);
        if (level <= artist.mentorLevel) continue;
        bool graduated = level == MENTOR_MAX_LEVEL;
        db.exec(
            "UPDATE artist_ties SET mentorSince = ?, mentorLevel = ?, graduated = ? WHERE who = ? AND rapperId = ?",
            since, level, graduated, who, artist.id);
        career::addPopularity(db, who, graduated ? 2 : 1);
        ties::change(db, who, artist.id, graduated ? 5 : 3);
        if (graduated) db.exec("UPDATE artist_meta SET mentor = 0 WHERE who = ? AND rapperId = ?", who, artist.id);
        events.push_back({artist.name + " " + std::string(MENTOR_STEPS[size_t(level - 1)]) + "." +
                          (graduated ? " Your mentorship is complete: they are on their own now."
                                     : " Your mentee is growing.")});
    }
    return events;
}

std::vector<TieEvent> drama(db::Connection& db, int who, int abs) {
    std::vector<TieEvent> events;
    auto partner = db.row<int64_t, std::string>(
        "SELECT id, name FROM partners WHERE who = ? AND ended = 0 ORDER BY id DESC", who);
    for (const Artist& artist : artists(db, who, "romance = 1")) {
        bool serious = artist.stage == "exclusive" || artist.stage == "engaged" || artist.stage == "married";
        if (partner && serious && chance().fraction() < JEALOUSY_CHANCE) {
            auto& [id, name] = *partner;
            std::string found = name + " found out about " + artist.name + ".";
            db.exec("UPDATE partners SET affinity = MAX(0, affinity - 10), upset = 1 WHERE id = ?", id);
            db.exec("UPDATE artist_meta SET affinity = MAX(0, affinity - 5) WHERE who = ? AND rapperId = ?", who,
                    artist.id);
            store::tell(db, who, id, abs, "cheated", -10, found);
            events.push_back({found + " Resolve it before anything else."});
        }
        if (artist.celebrity() && chance().fraction() < RUMOR_CHANCE) {
            bool couple = artist.stage == "engaged" || artist.stage == "married";
            career::addPopularity(db, who, couple ? 1 : -1);
            std::string player = band::store::billed(db, who);
            events.push_back({couple ? "POWER COUPLE: you and " + artist.name + " own the front pages"
                                     : "TABLOIDS: split rumours about you and " + artist.name,
                              couple ? "POWER COUPLE: " + player + " and " + artist.name + " own the front pages"
                                     : "TABLOIDS: split rumours about " + player + " and " + artist.name});
        }
    }
    return events;
}

} // namespace game::relationship::artists
