#include "music/listeners/audience.h"

#include "career/audience.h"
#include "core/difficulty/profiles.h"
#include "music/listeners/lifecycle.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::listeners::audience {

namespace {

constexpr double ARTIST_CEILING = 1'500'000'000; // of all releases but the week's hit
constexpr double HIT_WEEKS = 12;                 // after which a release can reach half as many as at first
constexpr double MOST_REACH = 1.75;
constexpr std::array SOCIAL_FLOOR{0.01, 0.006}; // by age
constexpr int FATIGUE_WEEKS = 6;
constexpr double FATIGUE_FLOOR = 0.4;

// Videos reach fewer fans than the song itself, but both kinds of listeners stay with them longer.
struct KindRule {
    double fanShare, fanSlow, casualSlow;
};
constexpr KindRule SONG{1, 1, 1}, VIDEO{0.3, 1.3, 2};

double directorRank(double director) {
    return std::min(1.0, std::log(std::max(director, 1.0)) / std::log(VIDEO_RATIO.top));
}

const KindRule& ruleOf(const StreamItem& item) { return item.key.kind == Kind::SONG ? SONG : VIDEO; }

double entry(const ItemBoosts& map, const ItemKey& key) {
    auto found = map.find(key);
    return found == map.end() ? 1 : found->second;
}

} // namespace

std::string_view name(Kind kind) { return kind == Kind::SONG ? "song" : "video"; }

std::string_view name(AudienceEvent::Type type) {
    return std::array<std::string_view, 4>{"viral", "playlist", "resurgence", "drift"}[type];
}

double reachTarget(double popularity, double social) {
    return CONSTANTS.REACH * std::pow(std::max(popularity, 0.5), CONSTANTS.REACH_POWER) *
           (1 + CONSTANTS.SOCIAL_BOOST * std::log10(1 + social));
}

ListenerBase seed(const Facts& facts, double scale, const DifficultyProfile* profile) {
    double target = reachTarget(facts.popularity, facts.social) * (profile ? profile->reach : 1);
    return {.fans = (std::max(facts.subs, 0.0) * 2 + target * CONSTANTS.FAN_RATIO) * scale,
            .casual = target * scale,
            .loyalty = 0.4,
            .scale = scale};
}

double appeal(const Appeal& item) {
    return std::max(item.luck, 0.05) * std::max(item.quality, 0.05) * (0.8 + 0.04 * item.skill);
}

double promoLift(int level, double curve) {
    static constexpr std::array<double, 8> LIFT{1, 1.8, 3.5, 7, 16, 36, 75, 150};
    double lift = level >= 0 && level < int(LIFT.size()) ? LIFT[level] : 1;
    return curve == 1 ? lift : std::pow(lift, curve);
}

std::vector<double> fatigue(std::span<const StreamItem> items, const DifficultyProfile& profile) {
    std::vector<double> factors(items.size(), 1);
    if (profile.fatigue >= 1) return factors;
    std::map<int, int> songsOfAge;
    for (const StreamItem& item : items)
        if (item.key.kind == Kind::SONG) songsOfAge[item.age]++;
    for (size_t i = 0; i < items.size(); i++) {
        int age = items[i].age;
        if (items[i].key.kind != Kind::SONG || age < 0) continue;
        int before = 0;
        for (auto song = songsOfAge.upper_bound(age); song != songsOfAge.end(); ++song)
            if (song->first <= age + FATIGUE_WEEKS) before += song->second;
        factors[i] = std::max(FATIGUE_FLOOR, std::pow(profile.fatigue, before));
    }
    return factors;
}

double videoReach(std::optional<double> director) {
    if (!director) return 0.25;
    return VIDEO_RATIO.low + VIDEO_RATIO.span * std::pow(directorRank(*director), VIDEO_RATIO.power);
}

double videoPopularity(double director) { return 0.03 + 0.07 * directorRank(director); }

namespace {

// What an item weighs in the week, and who hears it.
struct Share {
    double appeal, fanFresh, casualFresh, reach, weight;
    double fans = 0, casual = 0, catalogue = 0;
    double liked() const { return appeal / CONSTANTS.REFERENCE; } // beside an ordinary release
};

class Week {
public:
    Week(ListenerBase& listeners, std::span<const StreamItem> items, const AudienceContext& context,
         const DifficultyProfile& profile, Random& random)
        : listeners(listeners), items(items), context(context), profile(profile), random(random) {}

    AudienceResult run() {
        pullCasual();
        weigh();
        listen();
        count();
        boundAll();
        changeFans();
        changeLoyalty();
        if (context.quietWeeks == 12 || context.quietWeeks == 24)
            result.events.push_back({AudienceEvent::DRIFT, {}, context.quietWeeks});
        return std::move(result);
    }

private:
    void pullCasual() {
        double target = reachTarget(context.popularity, context.social) * listeners.scale * profile.reach;
        listeners.casual += (target - listeners.casual) * CONSTANTS.REACH_PULL;
        // Guests, tours and shows bring more than the artist's own name does, but not without end.
        listeners.casual = std::min(listeners.casual, target * MOST_REACH);
    }

    // What every item weighs in the fans' attention, and what luck does to it this week.
    void weigh() {
        shares.reserve(items.size());
        result.items.reserve(items.size());
        for (const StreamItem& item : items) {
            const KindRule& rule = ruleOf(item);
            Share share{.appeal = appeal(item.appeal),
                        .fanFresh = lifecycle::fanFresh(item.age, profile, item.evergreen, rule.fanSlow),
                        .casualFresh = lifecycle::casualFresh(item.age, profile, item.evergreen, rule.casualSlow),
                        .reach = item.key.kind == Kind::SONG ? 1 : videoReach(item.director)};
            share.weight = share.fanFresh * std::sqrt(share.liked()) * share.reach;
            weights += share.weight;
            shares.push_back(share);

            double relative = std::clamp(share.liked(), 0.3, 2.0);
            ItemWeek week{.key = item.key};
            week.heat = heat(item, relative);
            place(item, relative, week);
            double swing = random.fraction();
            swing += random.fraction();
            swing += random.fraction();
            week.noise = std::clamp(0.6 * item.noise + profile.noise * (swing - 1.5) * 2, -0.4, 0.4);
            result.items.push_back(week);
        }
    }

    double heat(const StreamItem& item, double relative) {
        double heat = item.heat * 0.55;
        if (heat < 0.02) heat = 0;
        if (random.fraction() < profile.viral * (1 + context.viralBoost) * relative) {
            heat += 1.5 + 3.5 * random.fraction();
            result.events.push_back({AudienceEvent::VIRAL, item.key});
        } else if (item.age >= 16 && random.fraction() < profile.viral * 0.3) {
            heat += 1 + 2 * random.fraction();
            result.events.push_back({AudienceEvent::RESURGENCE, item.key});
        }
        return heat;
    }

    // On a playlist.
    void place(const StreamItem& item, double relative, ItemWeek& week) {
        week.playlistWeeks = std::max(item.playlistWeeks - 1, 0);
        week.playlistMult = week.playlistWeeks > 0 ? item.playlistMult : 1;
        if (week.playlistWeeks > 0 || item.age < 0 || item.age > 14 ||
            random.fraction() >= profile.playlist * relative)
            return;
        week.playlistWeeks = 4 + int(std::floor(7 * random.fraction()));
        week.playlistMult = 1.4 + 1.6 * random.fraction();
        result.events.push_back({AudienceEvent::PLAYLIST, item.key});
    }

    // Fans divide their plays; casual listeners discover.
    void listen() {
        double plays = listeners.fans * (CONSTANTS.BASE_PLAYS + CONSTANTS.LOYAL_PLAYS * listeners.loyalty);
        std::vector<double> tired = fatigue(items, profile);
        for (size_t i = 0; i < items.size(); i++) {
            const StreamItem& item = items[i];
            Share& share = shares[i];
            share.fans = plays * ruleOf(item).fanShare * share.weight / (weights + CONSTANTS.OTHER_MUSIC);
            if (item.hype > 0 && item.age >= 0) share.fans *= 1 + 0.1 * item.hype * std::exp(-item.age / 2.0);

            double discovery = CONSTANTS.DISCOVERY * share.appeal * promoLift(item.promo, profile.promoCurve) *
                               item.feats * tired[i];
            share.casual =
                listeners.casual * discovery * share.reach * share.casualFresh * lift(item, result.items[i]);
            if (item.age >= 0 && item.age <= 4) fresh += share.casual;
            if (item.age >= 8) {
                share.catalogue = share.appeal * (0.2 + share.fanFresh);
                catalogue += share.catalogue;
            }
        }
    }

    double lift(const StreamItem& item, const ItemWeek& week) const {
        double lift = week.playlistMult * (1 + week.heat) * lifecycle::season(context.week, item.genre) *
                      std::exp(week.noise);
        auto trend = context.trends.find(item.genre);
        if (trend != context.trends.end()) lift *= trend->second;
        return lift * context.attention * entry(context.boosts, item.key);
    }

    void count() {
        double ceiling = CONSTANTS.CEILING * profile.releaseCeiling * std::max(context.popularity, 5.0) / 100;
        for (size_t i = 0; i < items.size(); i++) {
            const StreamItem& item = items[i];
            const Share& share = shares[i];
            double streams = share.fans + share.casual;
            if (catalogue > 0) streams += fresh * CONSTANTS.HALO * share.catalogue / catalogue;
            // Followers listen to a new song even when nobody else does yet.
            if (item.key.kind == Kind::SONG && item.age >= 0 && item.age <= 1 && context.social > 0)
                streams = std::max(streams, context.social * SOCIAL_FLOOR[item.age] * std::sqrt(profile.reach));
            streams *= entry(context.keep, item.key);
            // A hit wears out, or it would lead the chart for years.
            double most = ceiling * HIT_WEEKS / (HIT_WEEKS + std::max(item.age, 0));
            result.items[i].streams = int64_t(std::floor(most * std::tanh(streams / most)));
            result.items[i].peak = std::max(item.peak, result.items[i].streams);
        }
    }

    // The week's hit has its own ceiling; this one bounds all others together, or no hit could reach a chart.
    void boundAll() {
        if (profile.artistCeiling <= 0 || items.empty()) return;
        auto hit = std::ranges::max_element(result.items, {}, &ItemWeek::streams);
        double total = -double(hit->streams);
        for (const ItemWeek& week : result.items) total += double(week.streams);
        if (total <= 0) return;
        double most = ARTIST_CEILING * profile.artistCeiling * std::max(context.popularity, 5.0) / 100;
        double factor = most * std::tanh(total / most) / total;
        if (factor >= 1) return;
        for (size_t i = 0; i < items.size(); i++) {
            ItemWeek& week = result.items[i];
            if (&week == &*hit) continue;
            week.streams = int64_t(std::floor(double(week.streams) * factor));
            week.peak = std::max(items[i].peak, week.streams);
        }
    }

    void changeFans() {
        double won = 0;
        for (const Share& share : shares) won += share.casual * std::sqrt(share.liked());
        double quiet = 1 + std::max(context.quietWeeks - 8, 0) / 8.0;
        result.fanChange =
            game::audience::newFans(listeners.fans, CONSTANTS.CONVERSION * profile.conversion * won) -
            listeners.fans * profile.churn * quiet * (1.3 - listeners.loyalty);
        listeners.fans = std::max(listeners.fans + result.fanChange, 0.0);
    }

    // Loyalty follows what the newest releases are like.
    void changeLoyalty() {
        double recent = 0;
        int count = 0;
        for (size_t i = 0; i < items.size(); i++)
            if (items[i].age >= 0 && items[i].age <= 12) {
                recent += shares[i].liked();
                count++;
            }
        double loyalty = count ? 0.3 + 0.4 * std::min(recent / count, 1.5) : 0.3;
        if (context.quietWeeks > 12) loyalty -= 0.02 * (context.quietWeeks - 12);
        loyalty = std::clamp(loyalty, game::audience::LEAST_LOYALTY, game::audience::MOST_LOYALTY);
        listeners.loyalty += (loyalty - listeners.loyalty) * 0.1;
    }

    ListenerBase& listeners;
    const std::span<const StreamItem> items;
    const AudienceContext& context;
    const DifficultyProfile& profile;
    Random& random;
    AudienceResult result;
    std::vector<Share> shares;       // of the items, in their order
    double weights = 0;              // of all of them in the fans' attention
    double fresh = 0, catalogue = 0; // casual streams of new releases, and the catalogue that shares their halo
};

} // namespace

AudienceResult step(ListenerBase& listeners, std::span<const StreamItem> items, const AudienceContext& context,
                    const DifficultyProfile& profile, Random& random) {
    return Week(listeners, items, context, profile, random).run();
}

} // namespace game::listeners::audience
