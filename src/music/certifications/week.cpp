#include "music/certifications/week.h"

#include "career/notices.h"
#include "career/pipeline.h"
#include "core/db/connection.h"
#include "music/certifications/model.h"
#include "music/songs/record.h"
#include "world/world/week.h"

#include <functional>

namespace game::week::certifications {

namespace model = game::certifications::model;

namespace {

struct Item {
    int64_t id;
    std::string title;
    int cert;
    int64_t quantity;
};

// Only what sold at the home of the charts counts for a player who lives elsewhere.
void certify(db::Connection& db, int who, std::vector<Item> items, const model::Scale& scale,
             const std::map<int64_t, int64_t>* home, const std::function<void(int64_t id, int level)>& write) {
    for (Item& item : items) {
        if (home) {
            auto sold = home->find(item.id);
            item.quantity = sold == home->end() ? 0 : sold->second;
        }
        model::Award award = model::certify(scale, item.cert, item.quantity, item.title);
        if (award.level == 0) continue;
        notify(db, who, award.notice, Weight::TRIUMPH, "cert");
        write(item.id, award.level);
    }
}

} // namespace

void update(db::Connection& db, int who) {
    auto home = world::usTotals(db, who);
    std::vector<Item> singles;
    auto played = game::songs::played(db, who);
    for (const game::songs::Played& song : *played)
        if ((song.released == 1 || song.released == 2) && song.album == 1 &&
            (home || model::certify(model::SINGLE, song.cert, song.counted, "").level > 0))
            singles.push_back({song.id, db.value<std::string>("SELECT title FROM songs WHERE id = ?", song.id),
                               song.cert, song.counted});
    certify(db, who, std::move(singles), model::SINGLE, home ? &home->songs : nullptr,
            [&](int64_t id, int level) { game::songs::certify(db, who, id, level); });
    certify(db, who,
            db.rows<Item>("SELECT id, name, cert, sales FROM albums WHERE who = ? AND released = 1 ORDER BY rowid",
                          who),
            model::ALBUM, home ? &home->albums : nullptr, [&](int64_t id, int level) {
                db.exec("UPDATE albums SET cert = ? WHERE who = ? AND id = ?", level, who, id);
            });
}

static const pipeline::Part entry("week.certifications.update", update);

} // namespace game::week::certifications
