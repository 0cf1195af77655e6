// The first offers of the labels are told: who has never signed doesn't know yet that there are any.
#include "business/labels/store.h"
#include "business/labels/strings.h"
#include "career/pipeline.h"
#include "career/waiting.h"

namespace game::labels {

namespace {

// The weeks in which labels first take notice: later, whoever wants a contract knows where they are.
bool discovered(db::Connection& db, int who) {
    constexpr int WEEKS = 6;
    if (db.row<int>("SELECT 1 FROM labels WHERE who = ?", who)) return false;
    int known = db.value<int>("SELECT COUNT(*) FROM stats WHERE who = ? AND streams > ?", who,
                              week::state::FAME_STREAMS.back());
    return known > 0 && known <= WEEKS;
}

void update(db::Connection& db, int who, const WeekState& state) {
    if (state.free() && discovered(db, who)) store::board(db, who, state.fameTier);
}
const week::pipeline::Part part("labels.store.board", update);

const week::Waiting waiting([](db::Connection& db, int who) -> std::vector<week::Decision> {
    int offers = db.value<int>("SELECT COUNT(*) FROM contracts WHERE who = ?", who);
    if (offers == 0 || !discovered(db, who)) return {};
    return {{strings::labels::WANTED(offers), "labels"}};
});

} // namespace
} // namespace game::labels
