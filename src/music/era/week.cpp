// The years pass: whoever is old enough leaves the stage.
#include "career/news.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "music/era/schema.h"
#include "music/era/store.h"
#include "music/era/strings.h"

namespace game::era {

// A new year begins without some of the scene: the player is told of a friend, or of the greatest star.
static void tellWhoLeft(db::Connection& db, int who) {
    if (!schema::enabled) return;
    StoredWeek date = week::state::stored(db, who); // the calendar has moved on already
    constexpr int STAR = 500, FRIEND = 65;          // power, relationship
    if (date.week != 1) return;
    struct Act {
        int64_t id;
        std::string name;
        int years;
    };
    auto left = db.row<Act>(
        "SELECT a.id, COALESCE(r.name, a.name), retire - debut FROM npc_era e JOIN npc_artist a ON a.id = e.artist LEFT JOIN rappers r "
        "ON r.id = a.rapper WHERE e.who = ?1 AND retire = ?2 AND (power >= ?3 OR relationship >= ?4) "
        "ORDER BY relationship >= ?4 DESC, power DESC",
        who, date.year - 1, STAR, FRIEND);
    if (!left) return;
    std::string text = strings::LEAVES(left->name, left->years);
    career::report(db, who, date.year, date.week, "farewell", text, left->id);
    week::notify(db, who, text, week::Weight::ROUTINE);
}

static const week::pipeline::Part part("week.era.update", tellWhoLeft);
static const week::state::Adjust era([](db::Connection& db, int who, WeekState& state) {
    state.analog = store::isAnalog(db, who);
});

} // namespace game::era
