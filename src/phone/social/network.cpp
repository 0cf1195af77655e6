#include "phone/social/network.h"

#include "career/era.h"
#include "career/record.h"
#include "core/db/transaction.h"

namespace game::social::network {

std::optional<int> week(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    if (!me.exists() || era::store::isAnalog(db, who)) return {};
    return me.abs();
}

bool once(db::Connection& db, int who, const char* weeks, int abs, const std::function<void()>& write) {
    std::string table = weeks;
    return db::transaction::run(db, [&] {
        if (db.row<int>("SELECT 1 FROM " + table + " WHERE who = ? AND abs = ?", who, abs)) return false;
        write();
        db.exec("INSERT INTO " + table + " (who, abs) VALUES (?, ?)", who, abs);
        return true;
    });
}

bool says(std::string_view text, std::string_view line) {
    size_t first = line.find('#');
    if (first == line.npos) return text == line;
    return text.size() + 1 > line.size() && text.starts_with(line.substr(0, first)) &&
           text.ends_with(line.substr(line.rfind('#') + 1));
}

std::vector<Story> releases(db::Connection& db, int who, int abs) {
    return db.rows<Story>(
        "SELECT s.id, s.artist, s.title, '' FROM npc_songs s JOIN npc_artist a ON a.id = s.artist WHERE "
        "s.who = ? AND s.t0 BETWEEN ? AND ? ORDER BY a.power DESC, s.id",
        who, abs - 1, abs);
}

std::vector<Story> headlines(db::Connection& db, int who, int abs) {
    return db.rows<Story>("SELECT id, ref, headline, kind FROM news WHERE who = ? AND year * 48 + week IN (?, ?) "
                          "ORDER BY id",
                          who, abs - 1, abs);
}

} // namespace game::social::network
