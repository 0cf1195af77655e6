#include "justice/prison/parole.h"

#include "career/offer.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "justice/prison/store.h"
#include "justice/prison/strings.h"

#include <algorithm>

namespace game::prison::parole {

int chance(int convictions, int served, int total) {
    int nearlyDone = served >= 0.75 * total ? 15 : 0;
    return std::clamp(55 - 5 * convictions + nearlyDone, 10, 80);
}

std::optional<bool> plead(db::Connection& db, int who, int roll) {
    return db::transaction::run(db, [&]() -> std::optional<bool> {
        career::Record me = career::record(db, who);
        std::optional<store::PrisonSentence> sentence = store::sentence(db, who);
        if (!me.exists() || !sentence) return {};
        int served = std::max(0, sentence->total - me.out);
        bool granted = roll <= chance(store::record(db, who).convictions, served, sentence->total);
        db.exec("DELETE FROM ava_actions WHERE who = ? AND type = ?", who, career::offer::HEARING);
        db.exec("DELETE FROM action_slot WHERE who = ? AND type = ?", who, career::offer::HEARING);
        store::recordHearing(db, who, store::now(db, who));
        if (granted) db.exec("UPDATE data SET out = 1 WHERE who = ?", who);
        week::notify(db, who,
                     strings::PAROLE_HEARING + (": " + std::string(granted ? strings::GRANTED : strings::DENIED)),
                     week::Weight::NEWS);
        return granted;
    });
}

} // namespace game::prison::parole
