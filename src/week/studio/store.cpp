#include "week/studio/store.h"

#include "career/job.h"
#include "character/shop/store.h"
#include "core/db/connection.h"
#include "core/numbers.h"
#include "week/studio/jobs.h"
#include "week/studio/strings.h"

namespace game::studio::store {

namespace {

constexpr int TRAINING_WEEKS = 12;

double part(int done, int all) { return all > 0 ? double(done) / all : 0; }
std::string of(int done, int all) { return std::to_string(done) + "/" + std::to_string(all); }

} // namespace

Possessions possessions(db::Connection& db, int who, const std::string& table) {
    return db
        .row<Possessions>("SELECT SUM(bought = 1), COUNT(*), SUM(CASE WHEN bought = 1 THEN prestige END), "
                          "SUM(prestige) FROM " +
                              table + " WHERE who = ?",
                          who)
        .value();
}

Factories factories(db::Connection& db, int who) {
    std::vector<shop::store::Item> all = shop::store::forSale(db, who, shop::store::Goods::FACTORIES);
    int owned = 0;
    int64_t costs = 0;
    for (const shop::store::Item& factory : all)
        if (factory.bought) owned++, costs += factory.cost;
    return {owned, int(all.size()), costs};
}

std::string ownLabel(db::Connection& db, int who) {
    if (!db.has("label_co")) return "";
    return db.value<std::string>("SELECT name FROM label_co WHERE who = ? AND owner = 'player'", who);
}

std::optional<Contract> contract(db::Connection& db, int who) {
    return db.row<Contract>(
        "SELECT name, weeks, lp, ep, singles, "
        "(SELECT COUNT(*) FROM albums a WHERE a.who = l.who AND a.label = l.id AND type = 2), "
        "(SELECT COUNT(*) FROM albums a WHERE a.who = l.who AND a.label = l.id AND type = 1), "
        "(SELECT COUNT(*) FROM songs s WHERE s.who = l.who AND s.label = l.id AND album = 1), fine "
        "FROM labels l WHERE who = ? AND now = 1",
        who);
}

std::optional<Work> work(db::Connection& db, int who) {
    career::Job now = career::job(db, who);
    int weeks = now.weeks;
    if (now.id == 0) return std::nullopt;
    if (now.id == career::Job::TRAINING)
        return Work{"FREAK FIGHT", "FREAK FIGHT", strings::WEEKS_TO_FIGHT(weeks),
                    part(TRAINING_WEEKS - weeks, TRAINING_WEEKS)};
    if (now.isTour()) {
        auto tour =
            db.row<std::string, int>("SELECT name, weeksLeft FROM tours WHERE who = ? AND id = ?", who, now.tour());
        if (!tour) return Work{strings::TOUR, strings::TOUR, i18n::english("# {week|weeks}", weeks)};
        auto [name, left] = *tour;
        int all = left - career::Job::TOUR;
        return Work{strings::TOUR, i18n::named(name), of(all - weeks, all), part(all - weeks, all), "tours1"};
    }
    const jobs::SideJob* job = jobs::find(int(now.id));
    if (!job) return Work{strings::JOB, strings::JOB, ""};
    return Work{strings::JOB, jobs::name(*job),
                functions::dollars(job->pay) + "/" + strings::WEEK + " · " + of(job->weeks - weeks, job->weeks),
                part(job->weeks - weeks, job->weeks)};
}

} // namespace game::studio::store
