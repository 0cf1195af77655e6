#include "music/analog/switch.h"

#include "career/audience.h"
#include "career/news.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "core/time/calendar.h"
#include "music/era/model.h"
#include "music/era/schema.h"
#include "music/era/store.h"
#include "music/era/strings.h"

#include <cmath>

namespace game::analog::switch_ {

SocialCarryOver run(db::Connection& db, int who, int year, int week) {
    return db::transaction::run(db, [&] {
        double fans = audience::now(db, who).fans;
        double viewers =
            db.has("tv_rotation") ? db.value<double>("SELECT SUM(viewers) FROM tv_rotation WHERE who = ?", who) : 0;
        auto part = [&](double ofFans, double ofViewers) {
            return int64_t(std::floor(fans * ofFans + viewers * ofViewers));
        };
        SocialCarryOver added{part(0.25, 0.002), part(0.2, 0.001), part(0.15, 0.001)};
        db.exec("UPDATE data SET subs = subs + ?, ig_followers = ig_followers + ?, tw_followers = tw_followers + ? "
                "WHERE who = ?",
                added.subs, added.instagram, added.twitter, who);
        db.exec("UPDATE tiktok_account SET followers = followers + ?, since = ? WHERE who = ?", part(0.08, 0),
                time::calendar::absWeek(year, week), who);
        return added;
    });
}

static void arrive(db::Connection& db, int who) {
    auto era = era::store::state(db, who);
    StoredWeek date = week::state::stored(db, who); // the calendar has moved on already
    if (!era::schema::enabled || !era || era::model::isAnalog(date.year) || era->digitalSince > 0) return;
    db.exec("UPDATE era_state SET digitalSince = ? WHERE who = ?", date.year, who);
    run(db, who, date.year, date.week);
    career::report(db, who, date.year, date.week, "era", era::strings::INTERNET_NEWS);
    week::notify(db, who, era::strings::INTERNET, week::Weight::TRIUMPH, "socialmedia");
}
static const week::pipeline::Part part("week.analog.internet", arrive);

} // namespace game::analog::switch_
