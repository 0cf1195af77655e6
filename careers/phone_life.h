// Who lives on the phone beside the music: posts on every network, uploads, and invests what is left.
#pragma once

#include "business/stocks/store.h"
#include "career/record.h"
#include "music/artist/store.h"
#include "phone/fb/store.h"
#include "phone/social2/store.h"
#include "phone/vudevodoro/player.h"
#include "phone/vudevodoro/reads.h"
#include "phone/vudevodoro/social.h"
#include "phone/x/store.h"

namespace game::phone_life {

inline void act(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    if (me.week % 12 == 0 && me.cash > 100'000) stocks::store::buy(db, who, me.year % 2 ? "PEAR" : "SOAP", 1000);
    if (!social2::store::active(db, who)) return;
    std::string friendly = db.value<std::string>("SELECT name FROM rappers WHERE who = ? ORDER BY id", who);
    x::store::post(db, who, "tweet", "Thank you @" + x::model::squash(friendly) + " #NewMusicFriday", chance());
    social2::store::post(db, who, Platform::INSTAGRAPH, me.week % 2 ? "reel" : "post");
    fb::store::publish(db, who, {.text = "Thank you, all of you."});
    if (me.week % 4 == 0) vudevodoro::player::upload(db, who, {"demo"});
    if (me.week % 12 != 0) return;
    using namespace vudevodoro;
    for (const reads::Track& track : reads::tracks(db, who, {.order = reads::Order::HOT, .limit = 2})) {
        if (!social::isReposted(db, who, track.id)) social::repost(db, who, track.id);
        if (!social::isFollowing(db, who, track.artist)) social::follow(db, who, track.artist);
    }
}

} // namespace game::phone_life
