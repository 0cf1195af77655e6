#include "music/listeners/history.h"

#include "core/db/connection.h"
#include "core/db/known.h"
#include "core/db/packed.h"

#include <algorithm>
#include <cmath>

namespace game::listeners::history {

static db::Known<std::pair<int, Week>> newest("SELECT who, abs, heard FROM stream_past"); // and its week
static db::Known<Drift> left("SELECT who, items, heat FROM stream_drift");

void write(db::Connection& db, int who, int abs, Week week) {
    std::ranges::sort(week, {}, &Streams::item);
    int64_t total = 0;
    for (const Streams& streams : week) total += streams.count;
    if (!week.empty()) // before the first release there is no history
        db.exec("INSERT OR REPLACE INTO stream_past (who, abs, total, heard) "
                "VALUES (?, ?, ?, CAST(? AS BLOB))",
                who, abs, total, db::pack(week));
    constexpr int KEPT = 104; // weeks besides the current one
    db.exec("DELETE FROM stream_past WHERE who = ? AND abs < ?", who, abs - KEPT);
    if (!week.empty()) newest.keep(db, who, {abs, std::move(week)});
}

Week week(db::Connection& db, int who, int abs) {
    if (auto known = newest.find(db, who); known && known->first == abs) return known->second;
    return db::unpack<Streams>(
        db.value<std::string>("SELECT heard FROM stream_past WHERE who = ? AND abs = ?", who, abs));
}

std::optional<int64_t> find(const Week& week, const audience::ItemKey& key) {
    auto found = std::ranges::lower_bound(week, item(key), {}, &Streams::item);
    return found != week.end() && found->item == item(key) ? std::optional(found->count) : std::nullopt;
}

std::vector<Past> past(db::Connection& db, int who, const audience::ItemKey& item, int count) {
    std::vector<Past> found;
    for (int abs : weeks(db, who)) {
        if (int(found.size()) == count) break;
        if (auto streams = find(week(db, who, abs), item)) found.push_back({abs, *streams});
    }
    return found;
}

std::vector<int> weeks(db::Connection& db, int who) {
    return db.rows<int>("SELECT abs FROM stream_past WHERE who = ? ORDER BY abs DESC", who);
}

std::vector<int64_t> totals(db::Connection& db, int who, int count) {
    return db.rows<int64_t>("SELECT total FROM stream_past WHERE who = ? ORDER BY abs DESC LIMIT ?", who, count);
}

int64_t total(db::Connection& db, int who, int abs) {
    return db.value<int64_t>("SELECT total FROM stream_past WHERE who = ? AND abs = ?", who, abs);
}

Drift drift(db::Connection& db, int who) {
    if (auto known = left.find(db, who)) return *known;
    auto packed = db.row<std::string, std::string>("SELECT items, heat FROM stream_drift WHERE who = ?", who);
    if (!packed) return {};
    return {db::unpack<Streams>(std::get<0>(*packed)), db::unpack<Streams>(std::get<1>(*packed))};
}

void write(db::Connection& db, int who, Drift drift) {
    db.exec(
        "INSERT INTO stream_drift (who, items, heat) VALUES (?, CAST(? AS BLOB), CAST(? AS BLOB)) ON CONFLICT DO "
        "UPDATE SET items = excluded.items, heat = excluded.heat",
        who, db::pack(drift.noise), db::pack(drift.heat));
    left.keep(db, who, std::move(drift));
}

constexpr double UNIT = 1e4;
double amount(const Streams& entry) { return double(entry.count) / UNIT; }
void add(Week& week, const audience::ItemKey& key, double amount) {
    week.push_back({item(key), int64_t(std::nearbyint(amount * UNIT))});
}

void ensure(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS song_state (who INT, kind, id INT, heat REAL, peak INT, evergreen INT, "
            "plWeeks INT, plMult REAL, noise REAL)");
    db.index("song_state", "who, kind, id");
    db.exec("CREATE TABLE IF NOT EXISTS stream_past (who INT, abs INT, total INT, heard, PRIMARY KEY (who, abs))");
    db.exec("CREATE TABLE IF NOT EXISTS stream_drift (who INT PRIMARY KEY, items)");
    db.column("stream_drift", "heat");
    if (!db.has("stream_week", "kind")) return;
    // Saves of before have a row for every song and week.
    std::map<std::pair<int, int>, Week> weeks;
    for (auto [who, abs, song, id, streams] : db.rows<int, int, bool, int64_t, int64_t>(
             "SELECT who, year * 48 + week, kind = 'song', id, streams FROM stream_week"))
        weeks[{who, abs}].push_back({song ? id : -id, streams});
    for (auto& [when, week] : weeks) write(db, when.first, when.second, std::move(week));
    db.exec("DROP TABLE stream_week");
}

} // namespace game::listeners::history
