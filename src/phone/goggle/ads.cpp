// Search ads lift the streams of their songs.
#include "music/streams/influence.h"
#include "phone/goggle/store.h"

namespace game::goggle {

static listeners::audience::ItemBoosts lifts(db::Connection& db, int who) {
    listeners::audience::ItemBoosts ads = store::boosts(db, who);
    for (auto& [song, lift] : ads) lift += 1;
    return ads;
}
static const streams::Influence ads("goggle.store.boosts", lifts);

} // namespace game::goggle
