#include "phone/home/store.h"

#include "career/job.h"
#include "core/db/connection.h"
#include "phone/social/schema.h"
#include "phone/social2/store.h"
#include "week/studio/jobs.h"

namespace game::phone::home::store {

namespace {

std::optional<Job> sideJob(db::Connection& db, int who) {
    career::Job now = career::job(db, who);
    const studio::jobs::SideJob* job = studio::jobs::find(int(now.id));
    if (!job || now.weeks <= 0) return {};
    return Job{studio::jobs::name(*job), job->pay, job->weeks, now.weeks};
}

int64_t gained(db::Connection& db, int who) {
    if (!social2::store::active(db, who)) return 0;
    auto weeks = social2::store::weeks(db, who, Platform::INSTAGRAPH, 2);
    return weeks.size() < 2 ? 0 : weeks[1].followers - weeks[0].followers;
}

} // namespace

Figures figures(db::Connection& db, int who) {
    Figures all{.me = career::record(db, who)};
    if (social::schema::enabled)
        all.tictok = db.row<int64_t>("SELECT followers FROM tiktok_account WHERE who = ?", who);
    all.fans = db.row<double>("SELECT fans FROM listener_base WHERE who = ?", who);
    all.songs = db.rows<Song>("SELECT id, title, views2, album FROM songs WHERE who = ? AND released = 1 "
                              "ORDER BY views2 DESC, id LIMIT 6",
                              who);
    career::Job job = career::job(db, who);
    all.tour = db.row<Tour>("SELECT name, ? FROM tours WHERE who = ? AND id = ?", job.weeks, who, job.tour());
    all.job = sideJob(db, who);

    all.unread = ui::iphone::unread(db, who);
    if (!all.unread.contains("twitter")) all.gained = gained(db, who);
    return all;
}

} // namespace game::phone::home::store
