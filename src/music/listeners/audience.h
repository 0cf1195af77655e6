// One week of an artist's audience: what fans and casual listeners stream, and how the audience changes by it.
#pragma once

#include "core/random.h"

#include <compare>
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace game::difficulty::profiles {
struct DifficultyProfile;
}

namespace game::listeners::audience {

using difficulty::profiles::DifficultyProfile;

inline constexpr struct {
    double REACH = 6200;          // casual listeners for a point of popularity
    double REACH_POWER = 1;       // exponent of popularity in the reach
    double REACH_PULL = 0.12;     // part of the gap to the reach that closes in a week
    double DISCOVERY = 0.008;     // part of the casual listeners that finds a release
    double REFERENCE = 1.8;       // the appeal of an ordinary release
    double BASE_PLAYS = 1;        // weekly plays of a fan
    double LOYAL_PLAYS = 3;       // more plays of a fan at full loyalty
    double OTHER_MUSIC = 0.6;     // what other artists weigh in the fans' attention
    double HALO = 0.06;           // part of new releases' casual streams that spills over to the catalogue
    double CONVERSION = 0.012;    // casual listeners who become fans
    double CEILING = 150'000'000; // soft weekly ceiling of one release at popularity 100
    double SOCIAL_BOOST = 0.15;   // weight of the followers in the reach
    double FAN_RATIO = 0.02;      // fans for a casual listener when an audience is first sized
} CONSTANTS;

inline constexpr int EVERGREEN_AGE = 20;
inline constexpr double EVERGREEN_APPEAL = 3;

enum class Kind { SONG, VIDEO };
std::string_view name(Kind); // "song" or "video", as the tables hold it

// A music video has its song's id; a live session or lyric video has 4,000,000 plus its own.
struct ItemKey {
    Kind kind = Kind::SONG;
    int64_t id = 0;
    auto operator<=>(const ItemKey&) const = default;
};

using ItemBoosts = std::map<ItemKey, double>; // an item's stream multiplier; an item without an entry has 1

struct ListenerBase {
    double fans = 0, casual = 0;
    double loyalty = 0.4; // 0.05 to 0.95
    double scale = 1;     // set once, so that the first week fits what the career earned before
    int64_t lastTotal = 0;
};

// What makes a release find listeners; songs, videos and drafts are all judged by it.
struct Appeal {
    double luck = 1, quality = 1, skill = 5;
};

struct StreamItem {
    ItemKey key;
    int age = 0; // weeks since the release
    Appeal appeal;
    int promo = 0;    // paid promotion, 0 to 7
    double feats = 1; // what the featured artists add
    std::string genre = "Hip-Hop";
    double hype = 0;                // from teasers or a premiere
    std::optional<double> director; // videos: the director's level

    // What the last week left.
    bool evergreen = false;
    double heat = 0;
    int playlistWeeks = 0;
    double playlistMult = 1;
    double noise = 0;
    int64_t peak = 0;

    double heated = 0; // the part of its heat that came since then
    int64_t state = 0; // the row that says so, or 0

    // The row it comes from.
    int64_t song = 0;
    std::string title;
    int64_t album = 0, album2 = 0;
    double power = 100;
    int64_t newviews = 0;
};

struct AudienceContext {
    double popularity = 0;
    double social = 0; // followers reached in the week
    int week = 1;      // of the year
    int quietWeeks = 0;
    double viralBoost = 0;
    std::map<std::string, double> trends; // by chart genre
    double attention = 1;                 // drawn by a feud
    ItemBoosts boosts;
    ItemBoosts keep; // the part left to an item under an exclusive deal
};

struct ItemWeek {
    ItemKey key;
    int64_t streams = 0, peak = 0;
    double heat = 0;
    int playlistWeeks = 0;
    double playlistMult = 1;
    double noise = 0;
};

struct AudienceEvent {
    enum Type { VIRAL, PLAYLIST, RESURGENCE, DRIFT } kind; // in the order in which the player is told
    ItemKey key;                                           // not for a drift
    int quietWeeks = 0;                                    // of a drift
};
std::string_view name(AudienceEvent::Type);

struct AudienceResult {
    std::vector<ItemWeek> items; // in the order of the items given
    std::vector<AudienceEvent> events;
    double fanChange = 0;
};

double reachTarget(double popularity, double social);

struct Facts {
    double popularity = 0, social = 0, subs = 0;
};
ListenerBase seed(const Facts&, double scale = 1, const DifficultyProfile* = nullptr);

double appeal(const Appeal&);
double promoLift(int level, double curve = 1);
std::vector<double> fatigue(std::span<const StreamItem>, const DifficultyProfile&);

// The reach of videos grows from `low` by `span` up to the director of the level `top`.
struct VideoRatio {
    double low = 0.1, span = 1.1, power = 0.8, top = 12;
};
inline constexpr VideoRatio VIDEO_RATIO;

// The part of a song's casual listeners that a video by this director reaches, and the popularity it adds.
double videoReach(std::optional<double> director);
double videoPopularity(double director = 1);

// One week; `listeners` is changed in place.
AudienceResult step(ListenerBase& listeners, std::span<const StreamItem>, const AudienceContext&,
                    const DifficultyProfile&, Random&);

} // namespace game::listeners::audience
