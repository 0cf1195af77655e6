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

void Titles::add(int64_t track, const std::string& title, double plays) {
    next = track + 1;
    if (plays < store::KEEP_TRACK_PLAYS) return;
    std::vector<double>& known = best[title];
    if (known.size() == FOUND && plays <= known.back()) return;
    known.insert(std::ranges::upper_bound(known, plays, std::greater()), plays);
    if (known.size() > FOUND) known.pop_back();
}

bool Titles::outshine(const std::string& title, double plays) const {
    auto known = best.find(title);
    return known != best.end() && known->second.size() == FOUND && known->second.back() > plays;
}

Titles Titles::read(db::Connection& db, int who) {
    Titles titles;
    if (auto row = db.row<int64_t, std::string, std::string>(
            "SELECT next, titles, plays FROM sc_title WHERE who = ?", who)) {
        titles.next = std::get<0>(*row);
        std::istringstream names(std::get<1>(*row));
        std::string title;
        for (const Plays& plays : db::unpack<Plays>(std::get<2>(*row))) {
            std::getline(names, title, ';');
            std::vector<double>& known = titles.best[title];
            for (int64_t each : plays.best)
                if (each) known.push_back(double(each));
        }
    }
    for (const auto& [track, title, plays] : db.rows<int64_t, std::string, double>(
             "SELECT id, title, plays FROM sc_track WHERE who = ? AND id >= ? AND hot = 0 ORDER BY id", who,
             titles.next))
        titles.add(track, title, plays);
    return titles;
}

void Titles::write(db::Connection& db, int who) const {
    std::string titles;
    std::vector<Plays> plays;
    for (const auto& [title, known] : best) {
        titles += title + ';'; // which no title holds
        Plays& row = plays.emplace_back();
        std::ranges::transform(known, row.best.begin(), [](double each) { return std::llround(each); });
    }
    db.exec("REPLACE INTO sc_title (who, next, titles, plays) VALUES (?, ?, ?, CAST(? AS BLOB))", who, next, titles,
            db::pack(plays));
}

void Titles::ensure(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS sc_title (who INTEGER PRIMARY KEY, titles, plays)");
    db.column("sc_title", "next INT");
    // Older saves look through all tracks once.
    for (int who :
         db.rows<int>("SELECT who FROM sc_meta WHERE who NOT IN (SELECT who FROM sc_title WHERE next > 0)")) {
        db.exec("DELETE FROM sc_title WHERE who = ?", who);
        read(db, who).write(db, who);
    }
}

} // namespace game::vudevodoro
