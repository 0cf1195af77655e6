#include "music/requests/store.h"

#include "career/purse.h"
#include "career/record.h"
#include "career/reward.h"
#include "career/ties.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "music/requests/model.h"
#include "music/requests/strings.h"
#include "music/songs/model.h"

#include <cmath>

namespace game::requests::store {

namespace {

constexpr int RELEASED = 2; // of a verse that is out; above it, the weeks until then are added
constexpr int CLOSER = 5;   // relationship gained by a song together

struct Artist {
    std::string name = "-";
    double price = 0;
    double power() const { return name == "-" ? 1 : songs::model::featurePower(price); }
};

} // namespace

std::vector<Request> open(db::Connection& db, int who) {
    return db.rows<Request>("SELECT id, name, (SELECT MIN(r.id) FROM rappers r WHERE r.who = q.who AND r.name = "
                            "q.name) FROM requests q WHERE who = ? ORDER BY id",
                            who);
}

std::optional<Asking> asking(db::Connection& db, int who, int64_t request) {
    return db.row<Asking>(
        "SELECT q.name, r.id, COALESCE((SELECT genre FROM npc_artist n WHERE n.who = r.who AND n.rapper = r.id), '') "
        "FROM requests q JOIN rappers r ON r.who = q.who AND r.name = q.name WHERE q.who = ? AND "
        "q.id = ? ORDER BY r.id",
        who, request);
}

bool accepts(db::Connection& db, int who, int64_t request, double fee) {
    auto most = db.row<double>("SELECT canPay FROM requests WHERE who = ? AND id = ?", who, request);
    bool fine = most && fee <= *most;
    if (fine)
        db.exec("UPDATE requests SET fee = ? WHERE who = ? AND id = ?", fee, who, request);
    else
        db.exec("DELETE FROM requests WHERE who = ? AND id = ?", who, request);
    return fine;
}

std::optional<double> agreed(db::Connection& db, int who, int64_t request) {
    return db.row<double>("SELECT fee FROM requests WHERE who = ? AND id = ? AND fee IS NOT NULL", who, request);
}

Outcome record(db::Connection& db, int who, int64_t request, double fee, const std::string& title) {
    if (title.empty()) return refuse("IT NEEDS A TITLE");
    return db::transaction::run(db, [&]() -> Outcome {
        auto found =
            db.row<std::string, double>("SELECT name, canPay FROM requests WHERE who = ? AND id = ?", who, request);
        if (!found) return refuse("NOT AVAILABLE");
        if (Outcome paid = purse::pay(db, who, {.energy = model::ENERGY}); !paid) return paid;
        career::Record player = career::record(db, who);
        auto& [name, canPay] = *found;
        Artist first{name, canPay * 2}, second;
        double tier = songs::model::priceTier(first.price);
        model::Bases bases = model::bases(tier);

        Random& random = chance();
        double luck = double(random.integer(3, 22)) * 0.1 * tier;
        double quality = bases.quality + double(random.integer(8, 30)) * 0.1;
        double flow = songs::model::heard(songs::model::performed(random, player.flow));
        double lyrics = songs::model::heard(songs::model::performed(random, player.lyrics));
        double production = bases.production + double(random.integer(10, 50)) * 0.1;
        if (random.integer(1, 4) == 3) {
            std::vector<Artist> others = db.rows<Artist>(
                "SELECT name, price FROM rappers WHERE who = ? AND price > ? AND price <= ? AND relationship > 50 "
                "AND name <> ?",
                who, std::floor(first.price * 0.25), first.price, name);
            if (!others.empty()) second = random.pick(others);
        }
        int weeks = int(random.integer(1, 6));
        int out = player.abs() + weeks;
        db.exec("INSERT INTO songs (who, title, album, power, newviews, luck, feat1, feat1power, feat1price, "
                "feat2, feat2power, feat2price, feat3, feat3power, feat3price, quality, released, views, month, "
                "year, promo, cert, views2, label, album2, lyrics, prod, flow, voice, track, sales) VALUES (?, ?, "
                "1, 100, 0, ?, ?, ?, ?, ?, ?, ?, '-', 1, 0, ?, ?, 0, ?, ?, 0, 0, 0, 0, 0, ?, ?, ?, ?, 0, 0)",
                who, title, luck, first.name, first.power(), first.price, second.name, second.power(), second.price,
                quality, RELEASED + weeks, time::calendar::weekOf(out), time::calendar::yearOf(out), lyrics,
                production, flow, player.voice * 0.1);
        purse::earn(db, who, int64_t(std::floor(fee)));
        career::addPopularity(db, who, 1 + 3 * first.power() + 2 * second.power());
        ties::change(db, who, ties::find(db, who, name), CLOSER);
        week::notify(db, who, strings::PREMIERE(title, weeks));
        db.exec("DELETE FROM requests WHERE who = ? AND id = ?", who, request);
        career::reward(db, who);
        return done();
    });
}

std::vector<Verse> verses(db::Connection& db, int who) {
    return db.rows<Verse>(
        "SELECT id, title, month, year, views2, feat1, feat2 FROM songs WHERE who = ? AND released = ? "
        "ORDER BY year DESC, month DESC, id DESC",
        who, RELEASED);
}

int64_t newest(db::Connection& db, int who) {
    return db.value<int64_t>("SELECT MAX(id) FROM songs WHERE who = ? AND released > ?", who, RELEASED);
}

} // namespace game::requests::store
