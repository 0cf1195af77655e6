#include "career/record.h"

#include "core/db/connection.h"

namespace game::career {

Record record(db::Connection& db, int who) {
    // in the order of the record's fields
    return db
        .row<Record>(
            "SELECT name, fullname, sex, birth, week, year, cash, weekpoints, popularity, COALESCE(level, 1), "
            "jail, out, flow, lyrics, prod, voice, subs, ig_followers, tw_followers FROM data WHERE who = ?",
            who)
        .value_or(Record{});
}

void addPopularity(db::Connection& db, int who, double points) {
    db.exec("UPDATE data SET popularity = MAX(0, MIN(100, popularity + ?)) WHERE who = ?", points, who);
}

void scalePopularity(db::Connection& db, int who, double factor) {
    db.exec("UPDATE data SET popularity = ROUND(MAX(0, MIN(100, popularity * ?)), 4) WHERE who = ?", factor, who);
}

} // namespace game::career
