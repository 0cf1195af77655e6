// A feud makes people curious about the player's songs.
#include "justice/rivals/week.h"
#include "music/streams/influence.h"

namespace game::week::rivals {

static void curiosity(db::Connection& db, int who, const WeekState&,
                      game::streams::audience::AudienceContext& streams) {
    streams.attention = attention(db, who);
}
static const game::streams::Influence influence("week.rivals.attention", curiosity);

} // namespace game::week::rivals
