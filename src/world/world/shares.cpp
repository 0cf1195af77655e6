#include "world/world/shares.h"

#include "core/db/known.h"
#include "core/db/packed.h"

#include <algorithm>
#include <map>

namespace game::world::shares {

static std::string_view name(Span span) { return span == WEEK ? "week" : "ever"; }

using Shares = std::map<std::pair<Span, std::string>, std::vector<Row>>;
static db::Known<Shares> known("SELECT sold FROM world_part");

std::vector<Row> read(db::Connection& db, int who, Span span, std::string_view kind) {
    if (const Shares* all = known.find(db, who))
        if (auto rows = all->find({span, std::string(kind)}); rows != all->end()) return rows->second;
    return db::unpack<Row>(db.value<std::string>(
        "SELECT sold FROM world_part WHERE who = ? AND kind = ? AND span = ?", who, kind, name(span)));
}

Row* find(std::vector<Row>& rows, int64_t id) {
    auto found = std::ranges::lower_bound(rows, id, {}, &Row::id);
    return found != rows.end() && found->id == id ? &*found : nullptr;
}

void write(db::Connection& db, int who, Span span, std::string_view kind, std::vector<Row> rows) {
    Shares all = known.take(db, who);
    db.exec("INSERT INTO world_part (who, kind, span, sold) "
            "VALUES (?, ?, ?, CAST(? AS BLOB)) ON CONFLICT DO UPDATE SET sold = excluded.sold",
            who, kind, name(span), db::pack(rows));
    all[{span, std::string(kind)}] = std::move(rows);
    known.keep(db, who, std::move(all));
}

void ensure(db::Connection& db) {
    db.exec("CREATE TABLE IF NOT EXISTS world_part (who INT, kind, span, sold, PRIMARY KEY (who, kind, span))");
    for (auto [span, old] : {std::pair(WEEK, std::string("world_song")), {EVER, "world_total"}}) {
        if (!db.has(old)) continue;
        // Saves of before have a row for every release, with a column for every country.
        struct Release {
            int who;
            std::string kind;
            int64_t id, us, jp, gb, de, fr, kr, br, ca, au, mx, es, it;
        };
        std::map<std::pair<int, std::string>, std::vector<Row>> all;
        for (const Release& r :
             db.rows<Release>("SELECT who, kind, id, us, jp, gb, de, fr, kr, br, ca, au, mx, es, it FROM " + old +
                              " ORDER BY id"))
            all[{r.who, r.kind}].push_back(
                {r.id, {r.us, r.jp, r.gb, r.de, r.fr, r.kr, r.br, r.ca, r.au, r.mx, r.es, r.it}});
        for (const auto& [of, rows] : all) write(db, of.first, span, of.second, rows);
        db.exec("DROP TABLE " + old);
    }
}

} // namespace game::world::shares
