#include "justice/prison/weekly.h"

#include "career/chapters.h"
#include "career/offer.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/waiting.h"
#include "core/random.h"
#include "justice/prison/escape.h"
#include "justice/prison/parole.h"
#include "justice/prison/schema.h"
#include "justice/prison/store.h"
#include "justice/prison/strings.h"

#include <algorithm>

namespace game::prison::weekly {

void released(db::Connection& db, int who) {
    if (!schema::enabled) return;
    std::optional<store::PrisonSentence> served = store::sentence(db, who);
    store::startParole(db, who, served ? store::paroleFor(served->total) : 0);
    store::endSentence(db, who);
    if (served) week::notify(db, who, strings::PAROLE_START, week::Weight::NEWS);
}

void update(db::Connection& db, int who) {
    if (!schema::enabled || !career::record(db, who).free()) return;
    if (store::paroleWeeks(db, who) > 0) {
        int left = store::tickParole(db, who);
        week::notify(db, who, left == 0 ? std::string(strings::PAROLE_COMPLETE) : strings::PAROLE_STATUS(left),
                     left == 0 ? week::Weight::NEWS : week::Weight::ROUTINE);
    }
    if (store::record(db, who).fugitive()) escape::weekly(db, who, chance().fraction());
}

// Told as it stands: a sentence, a hearing or a flight changes it within the week.
static std::vector<week::Decision> standing(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    career::Record me = career::record(db, who);
    std::vector<week::Decision> lines;
    if (me.jailed()) {
        lines.push_back({store::life(db, who) ? std::string(strings::LIFE_SERVING) : strings::WEEKS_LEFT(me.out),
                         "ava_actions", week::Decision::DANGER});
        if (db.row<int>("SELECT 1 FROM ava_actions WHERE who = ? AND type = ?", who, career::offer::HEARING))
            lines.push_back({std::string(strings::PAROLE_WAITS), "ava_actions"});
        return lines;
    }
    if (store::PrisonRecord record = store::record(db, who); record.fugitive())
        lines.push_back({strings::FUGITIVE_STATUS(std::max(0, record.fugitiveUntil - store::now(db, who))), "",
                         week::Decision::DANGER});
    return lines;
}
static const week::Waiting entry(standing);

static const career::Chapters chapters([](db::Connection& db, int who, int) -> std::vector<career::Chapter> {
    career::Record me = career::record(db, who);
    if (!me.jailed()) return {};
    return {{"jail", "PRISON", store::life(db, who) ? strings::LIFE_SERVING.in() : strings::WEEKS_LEFT(me.out)}};
});

} // namespace game::prison::weekly
