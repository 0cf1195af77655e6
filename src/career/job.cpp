#include "career/job.h"

#include "core/db/connection.h"

namespace game::career {

Job job(db::Connection& db, int who) {
    return db.row<Job>("SELECT jobID, jobWP, jobCash, jobWeeks FROM data WHERE who = ?", who).value_or(Job{});
}

void setJob(db::Connection& db, int who, const Job& job) {
    db.exec("UPDATE data SET jobID = ?, jobWP = ?, jobCash = ?, jobWeeks = ? WHERE who = ?", job.id, job.energy,
            job.cash, job.weeks, who);
}

} // namespace game::career
