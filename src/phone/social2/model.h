// The rules of posting: what a post costs, how many see it, who follows after it, what a platform pays and gives,
// and how a song spreads through short videos.
#pragma once

#include "career/platform.h"
#include "core/i18n/i18n.h"
#include "core/random.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace game::social2::model {

enum class Need { NOTHING, SONG, UNRELEASED, TWO_SONGS, RELEASE, ARTIST, BEEF }; // what a post must be about

using KindName = i18n::TextOf<"kind of post">; // "Story" and "Post" mean more than one thing
struct PostKind {
    Platform platform;
    std::string_view key; // as posts are stored
    KindName name;        // "LYRIC VIDEO"
    int energy = 0;
    int64_t cash = 0;  // before the difficulty's prices
    double reach = 0;  // views for each follower
    double life = 0;   // the part of a week's views that comes again in the next; 0: they end with the first
    double follow = 0; // new followers for each view
    Need need = Need::NOTHING;
    bool risky = false; // may be "ratio", "viral" or "fine"
    double loyalty = 0; // of the listeners, gained
    int expires = 0;    // so many weeks later it is gone
    int64_t minFollowers = 0;
    int cooldown = 0; // weeks between two
};
extern const std::span<const PostKind> KINDS; // in the order in which each platform shows them

std::span<const PostKind> kinds(Platform);
const PostKind* find(Platform, std::string_view key); // nullptr for a kind it doesn't have

inline constexpr int64_t PARTNER_SUBS = 1000; // fewer subscribers earn no ad money
inline constexpr double RPM = 2,
                        SHORTS_PART = 1 / 20.; // dollars for a thousand views, and how much less a short earns
struct PlayButton {
    int64_t subscribers;
    std::string_view name;
};
inline constexpr PlayButton PLAY_BUTTONS[] = {
    {100'000, "SILVER PLAY BUTTON"}, {1'000'000, "GOLD PLAY BUTTON"}, {10'000'000, "DIAMOND PLAY BUTTON"}};
int64_t verifiedFrom(Platform); // followers

inline constexpr double SOUND_SCALE = 50'000; // videos with a song at which it profits most
inline constexpr double RATIO_CHANCE = 0.3, VIRAL_CHANCE = 0.2;

double online(int year); // people on the internet: nothing has more viewers

int64_t reach(const PostKind&, double base, double popularity, double luck = 1); // views at the start
double engagement(double followers, double popularity, double trust = 1);        // the part of viewers who like it
int64_t followersWon(const PostKind&, double views);
// The part of them who really come, once a following has left those who hear the music far behind: without it, a
// few posts a week would bring everybody on earth within some years.
double newcomers(double followers, double listeners);
std::string_view risk(Random&);
int64_t adMoney(double longViews, double shortViews, int64_t subscribers);
int playButton(int64_t subscribers); // 0 to 3

int64_t soundCapacity(double appeal, double audience); // videos that a song can fill
int64_t soundStep(double creations, double capacity, double push, Random&);
double soundLift(double creations); // of the song's streams

// A caption in the artist's own voice. One draw. The subject is a song, an artist or a brand, or "".
std::string caption(std::string_view kind, Random&, const std::string& subject = "",
                    const std::string& second = "");

std::string_view brand(int abs); // this week's sponsor

} // namespace game::social2::model
