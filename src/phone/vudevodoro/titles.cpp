#include "phone/vudevodoro/titles.h"

#include "core/db/connection.h"
#include "core/db/packed.h"
#include "phone/vudevodoro/store.h"

#include <cmath>
#include <functional>
#include <sstream>

namespace game::vudevodoro {

namespace {

struct Plays {
    std::array<int64_t, Titles::FOUND> best; // 0: there are no more
};

} // namespace

void Titles::add(const std::string& title, double plays) {
    if (plays < store::KEEP_TRACK_PLAYS) return;
    std::vector<double>& known = best[title];
    if (known.size() == FOUND && plays <= known.back()) return;
    known.insert(std::ranges::upper_bound(known, plays, std::greater()), plays);
    if (known.size() > FOUND) known.pop_back();
    changed = true;
}

bool Titles::outshine(const std::string& title, double plays) const {
    auto known = best.find(title);
    return known != best.end() && known->second.size() == FOUND && known->second.back() > plays;
}

Titles Titles::read(db::Connection& db, int who) {
    Titles titles;
    auto row = db.row<std::string, std::string>("SELECT titles, plays FROM sc_title WHERE who = ?", who);
    if (!row) return titles;
    std::istringstream names(std::get<0>(*row));
    std::string title;
    for (const Plays& plays : db::unpack<Plays>(std::get<1>(*row))) {
        std::getline(names, title, ';');
        std::vector<double>& known = titles.best[title];
        for (int64_t each : plays.best)
            if (each) known.push_back(double(each));
    }
    return titles;
}

void Titles::write(db::Connection& db, int who) {
    if (!changed) return;
    std::string titles;
    std::vector<Plays> plays;
    for (const auto& [title, known] : best) {
        titles += title + ';'; // which no title holds
        Plays& row = plays.emplace_back();
        std::ranges::transform(known, row.best.begin(), [](double each) { return std::llround(each); });
    }
    db.exec("REPLACE INTO sc_title VALUES (?, ?, CAST(? AS BLOB))", who, titles, db::pack(plays));
    changed = false;
}

void Titles::ensure(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS sc_title (who INTEGER PRIMARY KEY, titles, plays)");
    // Older saves had to look through all tracks each time.
    for (int who : db.rows<int>("SELECT who FROM sc_meta WHERE who NOT IN (SELECT who FROM sc_title)")) {
        Titles titles;
        for (const auto& [title, plays] : db.rows<std::string, double>(
                 "SELECT title, plays FROM sc_track WHERE who = ? AND hot = 0 AND plays >= ?", who,
                 store::KEEP_TRACK_PLAYS))
            titles.add(title, plays);
        titles.changed = true;
        titles.write(db, who);
    }
}

} // namespace game::vudevodoro
