#include "phone/home/store.h"

#include "core/db/connection.h"
#include "core/functions.h"
#include "engine/base/files.h"
#include "music/platforms/schema.h"
#include "phone/fakebook/store.h"
#include "phone/mail/store.h"
#include "phone/social/schema.h"
#include "phone/social2/store.h"
#include "phone/x/store.h"
#include "week/studio/jobs.h"

namespace game::phone::home::store {

namespace {

constexpr int TRAINING = 88; // from here on a job isn't one of the list

std::optional<Job> job(db::Connection& db, int who) {
    auto [id, left] =
        db.row<int, int>("SELECT jobID, jobWeeks FROM data WHERE who = ?", who).value_or(std::tuple{0, 0});
    const studio::jobs::SideJob* job = id < TRAINING ? studio::jobs::find(id) : nullptr;
    if (!job || left <= 0) return {};
    return Job{studio::jobs::name(*job), job->pay, job->weeks, left};
}

// A badge isn't worth a phone that doesn't open.
template <class Count>
int counted(Count count) {
    try {
        return count();
    } catch (const db::Error&) {
        return 0;
    }
}

int rizidi() { // the app writes it down
    double count = 0;
    std::string text = engine::files::read("rizidi_unread.txt").value_or("");
    return functions::number(text.substr(0, text.find('\n')), count) && count > 0 && count < 1e6 ? int(count) : 0;
}

int64_t gained(db::Connection& db, int who) {
    if (!social2::store::active(db, who)) return 0;
    auto weeks = social2::store::weeks(db, who, "ig", 2);
    return weeks.size() < 2 ? 0 : weeks[1].followers - weeks[0].followers;
}

} // namespace

Figures figures(db::Connection& db, int who) {
    Figures all{.me = career::record(db, who)};
    if (social::schema::enabled)
        all.tictok = db.row<int64_t>("SELECT followers FROM tiktok_account WHERE who = ?", who);
    all.fans = db.row<double>("SELECT fans FROM listener_base WHERE who = ?", who);
    all.songs = db.rows<Song>("SELECT id, title, views, album FROM songs WHERE who = ? AND released = 1 "
                              "ORDER BY views DESC, id LIMIT 6",
                              who);
    constexpr int TOURING = 100; // plus the tour's id is the job
    all.tour = db.row<Tour>("SELECT t.name, d.jobWeeks FROM data d JOIN tours t ON t.who = d.who AND t.id = d.jobID - "
                            "?2 WHERE d.who = ?1",
                            who, TOURING);
    all.job = job(db, who);

    all.unread.x = counted([&] { return x::store::unread(db, who) + x::store::unreadDms(db, who); });
    all.unread.fakebook = counted([&] { return fb::store::unread(db, who) + fb::store::requests(db, who); });
    all.unread.mail = counted([&] { return mail::store::unread(db, who); });
    all.unread.rizidi = rizidi();
    if (platforms::schema::enabled)
        all.unread.offers = counted([&] {
            return db.value<int>("SELECT COUNT(*) FROM platform_deal WHERE who = ? AND state = 'offer'", who);
        });
    if (all.unread.x == 0) all.gained = gained(db, who);
    return all;
}

} // namespace game::phone::home::store
