#include "week/fight/model.h"

#include "career/job.h"
#include "career/purse.h"
#include "core/db/transaction.h"
#include "core/random.h"

namespace game::fight::model {

constexpr int ROUND = 300, ROUNDS = 3;

Bout draw() {
    Bout bout;
    bout.won = chance().integer(1, 2) == 1;
    int64_t method = chance().integer(1, 5); // every other ends on points
    if (method <= 2) return bout;
    bout.method = method == 3 ? Method::KO : method == 4 ? Method::TKO : Method::SUBMISSION;
    bout.seconds = int(chance().integer(1, 16));
    return bout;
}

void Clock::tick() {
    left -= 5;
    if (left > 0) return;
    left = ROUND;
    if (round < ROUNDS) round++;
}

std::string clockText(int seconds) {
    if (seconds <= 0) return "00:00";
    std::string minutes = std::to_string(seconds / 60), rest = std::to_string(seconds % 60);
    return (minutes.size() < 2 ? " " : "") + minutes + (rest.size() < 2 ? ":0" : ":") + rest;
}

std::string endText(const Bout& bout, const Clock& clock) {
    return clockText(bout.method == Method::DECISION ? ROUND : ROUND - clock.left);
}

bool pay(db::Connection& db, int who) {
    return db::transaction::run(db, [&] {
        career::Job job = career::job(db, who);
        if (job.id != career::Job::TRAINING) return false;
        purse::earn(db, who, job.cash);
        career::setJob(db, who, {});
        return true;
    });
}

} // namespace game::fight::model
