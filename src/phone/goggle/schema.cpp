#include "phone/goggle/schema.h"

#include "career/boot.h"
#include "core/db/connection.h"

namespace game::goggle::schema {

void ensure(db::Connection& db, int) {
    db.exec(
        "CREATE TABLE IF NOT EXISTS goggle_interest (who INT, abs INT, kind TEXT, ref INT, name TEXT, value INT)");
    db.exec("CREATE TABLE IF NOT EXISTS goggle_ad (who INT, id INTEGER PRIMARY KEY, songId INT, tier INT, startAbs "
            "INT, weeks INT, cost INT, impressions INT, clicks INT)");
    db.exec(
        "CREATE TABLE IF NOT EXISTS goggle_alert (who INT, id INTEGER PRIMARY KEY, kind TEXT, ref INT, name TEXT, "
        "lastNews INT)");
    db.exec(
        "CREATE TABLE IF NOT EXISTS goggle_bookmark (who INT, id INTEGER PRIMARY KEY, kind TEXT, ref INT, title "
        "TEXT)");
    db.exec("CREATE TABLE IF NOT EXISTS goggle_history (who INT, id INTEGER PRIMARY KEY, abs INT, query TEXT)");
    db.exec("CREATE INDEX IF NOT EXISTS goggle_interest_week ON goggle_interest (who, abs)");
}

static const career::boot::Schema entry("goggle", ensure);

} // namespace game::goggle::schema
