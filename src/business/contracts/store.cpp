#include "business/contracts/store.h"

#include "career/boot.h"
#include "career/pay.h"
#include "core/db/connection.h"

#include <map>

namespace game::contracts::store {

static void ensure(db::Connection& db, int) {
    db.exec("CREATE TABLE IF NOT EXISTS label_terms (who INT, labelId INT, share REAL, key)");
    db.index("label_terms", "who, labelId");
}
static const career::boot::Schema tables("contracts", ensure);

std::function<double(int64_t contract)> shares(db::Connection& db, int who) {
    std::map<int64_t, double> terms;
    for (auto [contract, share] :
         db.rows<int64_t, double>("SELECT labelId, share FROM label_terms WHERE who = ?", who))
        terms[contract] = share;
    return [terms](int64_t contract) {
        auto own = terms.find(contract);
        return own == terms.end() ? career::LABEL_SHARE : own->second;
    };
}

void end(db::Connection& db, int who) {
    db.exec("UPDATE labels SET now = 0, weeks = 0 WHERE who = ? AND now = 1", who);
    db.exec("DELETE FROM contracts WHERE who = ?", who);
}

} // namespace game::contracts::store
