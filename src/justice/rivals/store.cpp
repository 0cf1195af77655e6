#include "justice/rivals/store.h"

#include "career/audience.h"
#include "career/news.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/ties.h"
#include "core/db/transaction.h"
#include "justice/rivals/model.h"
#include "justice/rivals/schema.h"
#include "justice/rivals/strings.h"

namespace game::rivals::store {

static std::vector<Rival> read(db::Connection& db, int who, const char* which) {
    if (!schema::enabled) return {};
    return db.rows<Rival>(
        std::string("SELECT id, artist, rapper, COALESCE((SELECT name FROM rappers WHERE who = rival.who AND id = "
                    "rapper), name), heat, startedAbs, endAbs, dissSong, dissOut, wins, losses, lastBattle, "
                    "lastMoveAbs FROM rival WHERE who = ? AND ") +
            which + " ORDER BY id DESC",
        who);
}

std::optional<Rival> current(db::Connection& db, int who) {
    std::vector<Rival> running = read(db, who, "state = 'beef'");
    if (running.empty()) return {};
    return running.front();
}

std::vector<Rival> past(db::Connection& db, int who) { return read(db, who, "state <> 'beef'"); }

int64_t settleCost(db::Connection& db, int who, const Rival& rival) {
    return model::settleCost(
        db.value<double>("SELECT price FROM rappers WHERE who = ? AND id = ?", who, rival.rapper));
}

bool ignoredNow(db::Connection& db, int who, const Rival& rival) {
    return rival.lastMoveAbs == career::record(db, who).abs();
}

void end(db::Connection& db, const Rival& rival, int abs) {
    db.exec("UPDATE rival SET state = 'over', heat = 0, endAbs = ? WHERE id = ?", abs, rival.id);
}

Outcome ignore(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        std::optional<Rival> rival = current(db, who);
        if (!rival) return refuse("NO RIVAL");
        if (ignoredNow(db, who, *rival)) return refuse("ONCE A WEEK");
        db.exec("UPDATE rival SET heat = heat * ?, lastMoveAbs = ? WHERE id = ?", model::IGNORED,
                career::record(db, who).abs(), rival->id);
        audience::change(db, who, {.loyalty = -0.01});
        return done("YOU IGNORED THEM");
    });
}

Outcome settle(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        std::optional<Rival> rival = current(db, who);
        if (!rival) return refuse("NO RIVAL");
        if (rival->heat >= model::SETTLE_BELOW) return refuse("TOO HEATED. WAIT");
        purse::Bill bill{settleCost(db, who, *rival), int64_t(model::SETTLE_ENERGY)};
        if (Outcome paid = purse::pay(db, who, bill); !paid) return paid;
        career::addPopularity(db, who, 1);
        ties::change(db, who, rival->rapper, 10);
        career::Record me = career::record(db, who);
        end(db, *rival, me.abs());
        career::report(db, who, me.year, me.week, "rival", strings::SETTLED(me.name, rival->name), rival->artist);
        return done("SETTLED");
    });
}

} // namespace game::rivals::store
