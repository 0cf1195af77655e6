#include "justice/prison/weekly.h"

#include "career/notices.h"
#include "career/record.h"
#include "core/random.h"
#include "justice/prison/escape.h"
#include "justice/prison/schema.h"
#include "justice/prison/store.h"
#include "justice/prison/strings.h"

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
                     week::Weight::NEWS);
    }
    if (store::record(db, who).fugitive()) escape::weekly(db, who, chance().fraction());
}

} // namespace game::prison::weekly
