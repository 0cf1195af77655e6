#include "progress/sandbox/store.h"

#include "business/business/store.h"
#include "career/week/pipeline.h"
#include "character/skills/model.h"
#include "character/skills/store.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "music/era/store.h"
#include "music/popularity/model.h"
#include "phone/following/ceiling.h"
#include "progress/sandbox/schema.h"

#include <algorithm>

namespace game::sandbox::store {

namespace {

constexpr int64_t PEOPLE = int64_t(following::ceiling::CEILING);
constexpr std::array<int64_t, 5> QUARTERS{0, 25, 50, 75, 100}, FOLLOWERS{0, 10'000, 1'000'000, 100'000'000, PEOPLE};

// Where a field's number is kept, as table and column. Acting is only the sum of its moves.
struct Place {
    std::string_view key;
    const char *table, *column;
};
constexpr Place PLACES[] = {{"cash", "data", "cash"},
                            {"energy", "data", "weekpoints"},
                            {"popularity", "data", "popularity"},
                            {"fans", "listener_base", "fans"},
                            {"casual", "listener_base", "casual"},
                            {"lyrics", "data", "lyrics"},
                            {"flow", "data", "flow"},
                            {"voice", "data", "voice"},
                            {"prod", "data", "prod"},
                            {"ig", "data", "ig_followers"},
                            {"x", "data", "tw_followers"},
                            {"yt", "data", "subs"},
                            {"tiktok", "tiktok_account", "followers"}};

const Place* placeOf(std::string_view key) {
    auto place = std::ranges::find(PLACES, key, &Place::key);
    return place == std::end(PLACES) ? nullptr : &*place;
}

void setMoves(db::Connection& db, int who, std::string_view key, int64_t value) {
    auto skill = std::ranges::find(skills::model::ALL, key, &skills::model::SkillDef::key);
    if (skill == skills::model::ALL.end() || !db.has("skill_move")) return;
    skills::model::Levels levels = skills::model::levelsFor(double(value));
    db.exec("DELETE FROM skill_move WHERE who = ? AND skill = ?", who, key);
    for (size_t i = 0; i < levels.size(); i++)
        db.exec("INSERT INTO skill_move (who, skill, move, level, touched) "
                "VALUES (?, ?, ?, ?, 0)",
                who, key, skill->moves[i], std::min(skills::model::MAX_MOVE, levels[i]));
}

// The week's popularity follows from fame, heat and reputation: heat makes up for the difference.
void warm(db::Connection& db, int who, double popularity) {
    db::transaction::attempt(db, "the heat of a popularity that was set", [&] {
        if (!db.has("pop_state")) return;
        auto state = db.row<double, double>("SELECT fame, rep FROM pop_state WHERE who = ?", who);
        if (!state) return;
        double heat = popularity::model::heatFor(popularity, std::get<0>(*state), std::get<1>(*state));
        db.exec("UPDATE pop_state SET heat = ? WHERE who = ?", decimals(heat, 4), who);
        db.exec("UPDATE pop_shadow SET composite = ?1, old = ?1 WHERE who = ?2 AND abs = (SELECT MAX(abs) FROM "
                "pop_shadow WHERE who = ?2)",
                decimals(popularity, 3), who);
    });
}

void weekly(db::Connection& db, int who) {
    std::optional<double> popularity = held(db, who);
    if (!popularity) return;
    db.exec("UPDATE data SET popularity = ? WHERE who = ?", decimals(*popularity, 2), who);
    warm(db, who, *popularity);
}
const week::pipeline::Part part("sandbox.store.weekly", weekly);

} // namespace

const std::array<SandboxField, 14> FIELDS{{
    {"cash",
     "Money",
     "MONEY & ENERGY",
     1'000'000'000'000,
     {0, 10'000, 1'000'000, 100'000'000, 10'000'000'000},
     true},
    {"energy", "Energy", "MONEY & ENERGY", 999, {0, 50, 100, 250, 999}},
    {"popularity", "Popularity", "AUDIENCE", 100, QUARTERS},
    {"fans", "Fans", "AUDIENCE", 1'000'000'000, {0, 10'000, 1'000'000, 50'000'000, 500'000'000}},
    {"casual", "Casual listeners", "AUDIENCE", 2'000'000'000, {0, 100'000, 10'000'000, 200'000'000, 1'000'000'000}},
    {"lyrics", "Lyrics", "SKILLS", 100, QUARTERS},
    {"flow", "Flow", "SKILLS", 100, QUARTERS},
    {"voice", "Voice", "SKILLS", 100, QUARTERS},
    {"prod", "Production", "SKILLS", 100, QUARTERS},
    {"acting", "Acting", "SKILLS", 100, QUARTERS},
    {"ig", "InstaGraph followers", "SOCIAL MEDIA", PEOPLE, FOLLOWERS},
    {"x", "X followers", "SOCIAL MEDIA", PEOPLE, FOLLOWERS},
    {"yt", "UTube subscribers", "SOCIAL MEDIA", PEOPLE, FOLLOWERS},
    {"tiktok", "TicTok followers", "SOCIAL MEDIA", PEOPLE, FOLLOWERS},
}};

std::optional<int64_t> value(db::Connection& db, int who, std::string_view key) {
    if (key == "acting") {
        if (!db.has("skill_move")) return std::nullopt;
        return skills::store::acting(db, who);
    }
    const Place* place = placeOf(key);
    if (!place || !db.has(place->table)) return std::nullopt;
    return db.row<int64_t>(
        std::string("SELECT COALESCE(") + place->column + ", 0) FROM " + place->table + " WHERE who = ?", who);
}

std::optional<int64_t> set(db::Connection& db, int who, std::string_view key, int64_t wanted) {
    auto field = std::ranges::find(FIELDS, key, &SandboxField::key);
    std::optional<int64_t> before = value(db, who, key);
    if (field == FIELDS.end() || !schema::isSandbox(db, who) || !before) return std::nullopt;
    int64_t value = std::clamp<int64_t>(wanted, 0, field->max);
    db::transaction::run(db, [&] {
        if (const Place* place = placeOf(key))
            db.exec(std::string("UPDATE ") + place->table + " SET " + place->column + " = ? WHERE who = ?", value,
                    who);
        setMoves(db, who, key, value);
        if (key == "cash") business::store::given(db, who, *before, value);
        if (key != "popularity") return;
        warm(db, who, double(value));
        hold(db, who, double(value));
    });
    return value;
}

std::optional<double> held(db::Connection& db, int who) {
    return db.row<double>("SELECT popLock FROM sandbox_save WHERE who = ? AND popLock >= 0", who);
}

bool hold(db::Connection& db, int who, std::optional<double> popularity) {
    constexpr double NONE = -1;
    return schema::isSandbox(db, who) && db.exec("UPDATE sandbox_save SET popLock = ? WHERE who = ?",
                                                 decimals(popularity.value_or(NONE), 2), who) > 0;
}

bool setShare(db::Connection& db, int who, size_t genre, double share) {
    constexpr double LEAST = 0.005;
    std::optional<era::model::Shares> now = era::store::shares(db, who);
    if (!now || !schema::isSandbox(db, who)) return false;
    share = std::clamp(share, 0.01, 0.9);
    double rest = 0, sum = 0;
    for (size_t i = 0; i < now->size(); i++)
        if (i != genre) rest += (*now)[i];
    for (size_t i = 0; i < now->size(); i++) {
        double& each = (*now)[i];
        each = i == genre
                   ? share
                   : std::max(LEAST, rest > 0 ? each / rest * (1 - share) : (1 - share) / double(now->size() - 1));
        sum += each;
    }
    for (double& each : *now) each /= sum;
    db::transaction::run(db, [&] { era::store::setShares(db, who, *now); });
    return true;
}

bool resetMarket(db::Connection& db, int who) {
    if (!schema::isSandbox(db, who)) return false;
    db::transaction::run(db, [&] {
        StoredWeek now = week::state::stored(db, who);
        era::store::setShares(db, who, era::model::targetShares(era::model::yearFloat(now.year, now.week)));
        db.exec("DELETE FROM genre_move WHERE who = ?", who);
    });
    return true;
}

} // namespace game::sandbox::store
