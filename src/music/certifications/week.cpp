#include "music/certifications/week.h"

#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "music/certifications/model.h"
#include "music/songs/record.h"
#include "world/world/week.h"

#include <functional>

namespace game::certifications {

namespace {

struct Item {
    int64_t id;
    std::string title;
    int cert;
    int64_t quantity;
};

// Only what sold at the home of the charts counts for a player who lives elsewhere. `highest` is the level that the
// career has reached: what repeats is routine.
void certify(db::Connection& db, int who, std::vector<Item> items, const model::Scale& scale, int highest,
             const std::map<int64_t, int64_t>* home, const std::function<void(int64_t id, int level)>& write) {
    model::Award best; // of those that repeat
    int more = 0;
    for (Item& item : items) {
        if (home) {
            auto sold = home->find(item.id);
            item.quantity = sold == home->end() ? 0 : sold->second;
        }
        model::Award award = model::certify(scale, item.cert, item.quantity, item.title);
        if (award.level == 0) continue;
        write(item.id, award.level);
        if (award.level > highest) {
            highest = award.level;
            week::notify(db, who, award.notice, week::Weight::TRIUMPH, "cert");
        } else {
            more++;
            if (award.level > best.level) best = award;
        }
    }
    if (more == 1) week::notify(db, who, best.notice, week::Weight::ROUTINE, "cert");
    if (more > 1)
        week::notify(db, who, i18n::format("# new plaques, led by #", more, best.notice), week::Weight::ROUTINE,
                     "cert");
}

} // namespace

void update(db::Connection& db, int who) {
    auto home = world::usTotals(db, who);
    std::vector<Item> singles;
    int highest = 0;
    auto played = game::songs::played(db, who);
    for (const game::songs::Played& song : *played) {
        highest = std::max(highest, song.cert);
        if ((song.released == releases::OUT || song.released == releases::VERSE) &&
            song.album == releases::SINGLES &&
            (home || model::certify(model::SINGLE, song.cert, song.counted, "").level > 0))
            singles.push_back({song.id, db.value<std::string>("SELECT title FROM songs WHERE id = ?", song.id),
                               song.cert, song.counted});
    }
    certify(db, who, std::move(singles), model::SINGLE, highest, home ? &home->songs : nullptr,
            [&](int64_t id, int level) { game::songs::certify(db, who, id, level); });
    auto albums = db.rows<Item>(
        "SELECT id, name, cert, sales FROM albums WHERE who = ? AND released = 1 ORDER BY rowid", who);
    highest = 0;
    for (const Item& album : albums) highest = std::max(highest, album.cert);
    certify(db, who, std::move(albums), model::ALBUM, highest, home ? &home->albums : nullptr,
            [&](int64_t id, int level) {
                db.exec("UPDATE albums SET cert = ? WHERE who = ? AND id = ?", level, who, id);
            });
}

static const week::pipeline::Part entry("week.certifications.update", update);

} // namespace game::certifications
