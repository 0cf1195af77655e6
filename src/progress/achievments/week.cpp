// A world record that falls is told in its week, once.
#include "career/boot.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "progress/achievments/store.h"
#include "progress/achievments/strings.h"

namespace game::achievments {

namespace {

std::vector<store::Record> fallen(db::Connection& db, int who) {
    std::vector<store::Record> fallen;
    for (store::Record& record : store::records(db, who)) {
        if (!record.broken()) continue;
        std::string name = record.record + " " + record.holder; // some titles change with the times
        if (db.row<int>("SELECT 1 FROM world_record WHERE who = ? AND name = ?", who, name)) continue;
        db.exec("INSERT INTO world_record (who, name) VALUES (?, ?)", who, name);
        fallen.push_back(std::move(record));
    }
    return fallen;
}

void ensure(db::Connection& db, int who) {
    db.exec("CREATE TABLE IF NOT EXISTS world_record (who INT, name)");
    if (db.row<int>("SELECT 1 FROM world_record WHERE who = ?", who)) return;
    // What a career broke before anybody told counts without a word. That is asked once: a record may fall after
    // the week's part has run, and the game may be closed before the next.
    fallen(db, who);
    db.exec("INSERT INTO world_record (who, name) VALUES (?, '')", who);
}
const career::boot::Schema schema("achievments", ensure);

void update(db::Connection& db, int who) {
    for (const store::Record& record : fallen(db, who))
        week::notify(db, who, strings::BROKEN(record.title), week::Weight::TRIUMPH, "achievments");
}
const week::pipeline::Part part("week.achievments.update", update);

} // namespace
} // namespace game::achievments
