#include "music/platforms/week.h"

#include "career/week/notices.h"
#include "core/db/batch.h"
#include "core/decimals.h"
#include "core/difficulty/profiles.h"
#include "core/in_order.h"
#include "core/releases.h"
#include "music/listeners/lifecycle.h"
#include "music/platforms/heard.h"
#include "music/platforms/schema.h"
#include "music/platforms/strings.h"
#include "music/songs/record.h"
#include "music/streams/influence.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace game::platforms {

namespace {

namespace audience = game::listeners::audience;
using audience::Kind, audience::StreamItem;
using catalog::PerService;

constexpr int OLD = 26; // weeks, from which on a song is part of the catalogue

Deals dealsInForce(db::Connection& db, int who, int abs) {
    Deals deals;
    for (auto [platform, kind, song] : db.rows<std::string, std::string, int64_t>(
             "SELECT platform, kind, songId FROM platform_deal WHERE who = ?1 AND state = 'active' AND ((startAbs "
             "> 0 AND ?2 BETWEEN startAbs AND endAbs) OR (startAbs = 0 AND kind = 'exclusive')) ORDER BY id",
             who, abs)) {
        if (kind == "exclusive") deals.exclusive[song] = catalog::indexOf(platform);
        if (kind == "marquee") deals.marquee.insert(song);
        if (kind == "interview") deals.interview.insert(song);
        if (kind == "upnext") deals.upNext = true;
    }
    return deals;
}

model::Shares artistShares(std::span<const StreamItem> items, const WeekState& state, double loyalty, bool upNext) {
    int64_t all = 0, old = 0;
    bool viral = false;
    for (const StreamItem& item : items) {
        if (item.key.kind != Kind::SONG) continue;
        all += item.newviews;
        if (item.age >= OLD || item.evergreen) old += item.newviews;
        viral = viral || item.heat > 0.5;
    }
    return model::shares({.loyalty = loyalty,
                          .viral = viral,
                          .catalogue = all > 0 ? double(old) / double(all) : 0,
                          .primeDay = state.week == catalog::PRIME_DAY_WEEK,
                          .popularity = state.popularity,
                          .upNext = upNext});
}

// What the services together do to one song; 1.6 at most.
double lift(const StreamItem& item, const PlatformContext& context, const model::Options& options, bool pinned) {
    double soundify = context.shares[catalog::SOUNDIFY];
    int score = model::algorithmScore(audience::appeal(item.appeal), item.age, options);
    double lift = 1 + soundify * (model::algorithmLift(score, item.age, options.discovery).lift - 1);
    if (context.deals.marquee.contains(item.key.id)) lift *= 1 + soundify * 0.3;
    if (pinned) lift *= 1 + soundify * 0.05;
    if (context.deals.interview.contains(item.key.id)) lift *= 1.25;
    if (context.deals.upNext && item.age <= 12) lift *= 1.2;
    return std::min(lift, 1.6);
}

struct Profile {
    double followers = 0;
    int64_t monthly = 0, peak = 0;
    bool verified = false;
    int64_t u0 = 0, u1 = 0, u2 = 0;
    double editors = 20;
};

} // namespace

std::optional<PlatformContext> context(db::Connection& db, int who, const WeekState& state,
                                       std::span<const StreamItem> items, const audience::ListenerBase& listeners) {
    if (!schema::enabled) return {};
    auto pick = db.row<int64_t>("SELECT artistPick FROM platform_meta WHERE who = ?", who);
    if (!pick) return {};
    PlatformContext context{.deals = dealsInForce(db, who, state.abs())};
    for (auto [song, discovery, canvas, spatial, lyrics] : db.rows<int64_t, bool, bool, bool, bool>(
             "SELECT songId, discovery, canvas, spatial, lyrics FROM platform_opt WHERE who = ?", who))
        context.options[song] = {discovery, canvas, spatial, lyrics};
    context.shares = artistShares(items, state, listeners.loyalty, context.deals.upNext);
    for (const StreamItem& item : items) {
        if (item.key.kind != Kind::SONG) continue;
        auto options = context.options.find(item.key.id);
        double factor = lift(item, context, options == context.options.end() ? model::Options{} : options->second,
                             item.key.id == *pick);
        if (factor != 1) context.boosts[item.key] = factor;
        if (auto exclusive = context.deals.exclusive.find(item.key.id); exclusive != context.deals.exclusive.end())
            context.keep[item.key] = model::exclusiveKeep(context.shares[size_t(exclusive->second)]);
    }
    return context;
}

int64_t followGain(const std::vector<int64_t>& monthly) {
    constexpr int64_t FOLLOW_PER_MONTHLY = 10'000, FOLLOW_MAX_EACH = 5, FOLLOW_MAX_WEEK = 40;
    int64_t gain = 0;
    for (int64_t listeners : monthly) gain += std::min(listeners / FOLLOW_PER_MONTHLY, FOLLOW_MAX_EACH);
    return std::min(gain, FOLLOW_MAX_WEEK);
}

// What a week of so many streams makes of the player's profiles: who listens and follows there. Answers how many
// people have listened.
static PerService<int64_t> moveProfiles(db::Connection& db, int who, const PerService<int64_t>& streams,
                                        const audience::ListenerBase& listeners, const model::Shares& shares) {
    std::vector<int64_t> followed;
    for (double power :
         db.rows<double>("SELECT power FROM soundify_follow f JOIN npc_artist a ON a.id = f.artist AND "
                         "a.who = f.who WHERE f.who = ?",
                         who))
        followed.push_back(model::npcMonthly(power));
    PerService<int64_t> heard{};
    for (size_t i = 0; i < streams.size(); i++) {
        const catalog::Service& service = catalog::DATA[i];
        Profile old =
            db.row<Profile>("SELECT followers, monthly, peakMonthly, verified, u0, u1, u2, editorRel FROM "
                            "platform_profile WHERE who = ? AND platform = ?",
                            who, service.key)
                .value_or(Profile{});
        int64_t u = heard[i] = model::uniques(double(streams[i]), listeners.fans * shares[i],
                                              listeners.casual * shares[i], listeners.loyalty);
        int64_t monthly = model::monthly(std::array{u, old.u0, old.u1, old.u2}, listeners.loyalty);
        double followers = model::followers(old.followers, double(monthly), listeners.loyalty);
        if (i == catalog::SOUNDIFY) followers += double(followGain(followed));
        bool verified = old.verified || monthly >= catalog::VERIFIED_AT;
        db.exec("DELETE FROM platform_profile WHERE who = ? AND platform = ?", who, service.key);
        db.exec("INSERT INTO platform_profile (who, platform, followers, monthly, peakMonthly, verified, u0, u1, "
                "u2, u3, editorRel, prevMonthly) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                who, service.key, decimals(followers, 2), monthly, std::max(old.peak, monthly), verified, u, old.u0,
                old.u1, old.u2, decimals(old.editors, 2), old.monthly);
        if (verified && !old.verified)
            week::notify(db, who, strings::VERIFIED(std::string(service.name)), week::Weight::NEWS, "platforms");
    }
    return heard;
}

std::optional<std::map<int64_t, int64_t>> revenue(db::Connection& db, int who, const WeekState& state,
                                                  WeekTotals& totals,
                                                  const std::function<double(int64_t)>& abroad) {
    if (!schema::enabled || !totals.model || !totals.platforms) return {};
    const PlatformContext& context = *totals.platforms;

    InOrder items(totals.model->items, &StreamItem::key);
    auto before = heard::songs(db, who);
    std::vector<heard::Song> after; // without those that are no longer out

    std::map<int64_t, int64_t> paid;
    PerService<int64_t> streams{};
    PerService<int64_t> earned{};
    PerService<double> arrived{}; // at the artist or the label, after difficulty and foreign taxes
    auto songs = game::songs::all(db, who);
    auto played = game::songs::played(db, who);
    InOrder weeks(*played, &game::songs::Played::id);
    after.reserve(songs->size());
    for (const game::songs::Song& each : *songs) {
        if (each.released != releases::OUT) continue;
        int64_t id = each.id;
        const game::songs::Played* week = weeks.find(id);
        int64_t views = week ? week->newStreams : 0;
        const StreamItem* item = items.find(audience::ItemKey{Kind::SONG, id});
        model::Song song;
        if (auto options = context.options.find(id); options != context.options.end())
            song.options = options->second;
        if (auto only = context.deals.exclusive.find(id); only != context.deals.exclusive.end())
            song.exclusive = only->second;
        song.age = item ? item->age
                        : game::listeners::lifecycle::age(state.week, state.year, each.week.value_or(state.week),
                                                          each.year.value_or(state.year));
        song.evergreen = item && item->evergreen;
        song.hype = item ? item->hype : 0;

        const heard::Song* known = heard::find(*before, id);
        heard::Song& now = after.emplace_back(known ? *known : heard::Song{.id = id, .on = {}});
        PerService<int64_t> split = model::split(views, model::itemShares(context.shares, song));
        double soundifyYear = double(now.on[catalog::SOUNDIFY].year) / 100 + double(split[catalog::SOUNDIFY]);
        PerService<int64_t> pay = model::pay(split, model::rates(each.quality.value_or(0), song.options,
                                                                 totals.model->profile->minStreams, soundifyYear));
        double save =
            model::saveRate(item ? std::optional(audience::appeal(item->appeal)) : std::nullopt, song.options);
        int64_t& all = paid[id];
        double kept = totals.model->profile->streamPay * abroad(id);
        for (size_t s = 0; s < split.size(); s++) {
            streams[s] += split[s];
            earned[s] += pay[s];
            arrived[s] += double(pay[s]) * kept;
            all += pay[s];
            heard::OnService& service = now.on[s];
            service.add(split[s], double(service.year) / 100 * 47 / 48 + double(split[s]),
                        double(service.saves) / 100 + double(split[s]) * save / 4);
        }
    }
    heard::write(db, who, std::move(after));

    PerService<int64_t> people = moveProfiles(db, who, streams, totals.model->listeners, context.shares);
    for (size_t i = 0; i < streams.size(); i++)
        db.exec("INSERT INTO platform_week (who, platform, year, week, streams, listeners, earned, arrived) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
                who, catalog::DATA[i].key, state.year, state.week, streams[i], people[i], earned[i],
                int64_t(std::floor(arrived[i])));
    constexpr int KEPT = 104;
    db.exec("DELETE FROM platform_week WHERE who = ? AND year * 48 + week < ?", who, state.abs() - KEPT);
    db.exec("UPDATE platform_meta SET yearStreams = yearStreams + ? WHERE who = ?",
            streams[0] + streams[1] + streams[2], who);
    return paid;
}

static void services(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    streams::Model& week = *totals.model;
    auto context = platforms::context(db, who, state, week.items, week.listeners);
    if (!context) return;
    streams::Influence::lift(week.context.boosts, context->boosts);
    week.context.keep = std::move(context->keep);
    totals.platforms = std::make_shared<PlatformContext>(std::move(*context));
}
static const game::streams::Influence influence("week.platforms.services", services);

} // namespace game::platforms
