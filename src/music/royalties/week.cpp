// Who is paid for a week of streams: the services and other countries decide how much there is, then whoever was
// sampled, the label and the distributor take their parts. Records are paid by the shops, see analog.
#include "music/distribution/week.h"
#include "business/contracts/store.h"
#include "business/labelco/rights.h"
#include "career/pay.h"
#include "career/week/pipeline.h"
#include "core/difficulty/profiles.h"
#include "core/releases.h"
#include "music/origins/store.h"
#include "music/platforms/week.h"
#include "music/songs/record.h"
#include "music/streams/week.h"
#include "world/world/week.h"

#include <cmath>

namespace game::royalties {

static void pay(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!totals.model || totals.analog) return;
    auto world = world::payFactors(db, who);
    auto services = platforms::revenue(db, who, state, totals, world);
    auto royalties = origins::store::royalties(db, who);
    auto owned = labelco::rights::owned(db, who);
    auto share = contracts::store::shares(db, who);

    int64_t independent = 0, player = 0, labelCut = 0;
    auto played = game::songs::played(db, who);
    for (const game::songs::Played& each : *played) {
        if (each.released != releases::OUT) continue;
        int64_t id = each.id, views = each.newStreams, label = each.label;
        totals.viewsTotal += views;
        int64_t pay = 0;
        if (!services)
            pay = int64_t(std::floor(double(views) * career::STREAM_PAY));
        else if (auto song = services->find(id); song != services->end())
            pay = song->second;
        auto scale = [&](double factor) {
            if (factor != 1) pay = int64_t(std::floor(double(pay) * factor));
        };
        scale(totals.model->profile->streamPay);
        scale(world(id));
        if (auto owed = royalties.find(id); owed != royalties.end()) scale(1 - owed->second);
        if (label <= 0 || owned.contains(id)) {
            independent += pay;
            continue;
        }
        int64_t kept = int64_t(std::floor(double(pay) * share(label)));
        player += kept;
        labelCut += pay - kept;
    }
    if (labelCut > 0) labelco::rights::count(db, who, labelCut, player);
    auto collected = distribution::collect(db, who, state, independent);
    totals.earn("VIEWS", player + collected.paidNow);
}

static const week::pipeline::Part part("week.royalties.pay", pay);

} // namespace game::royalties
