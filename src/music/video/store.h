// Everything that is done with videos: they are shot, cut, uploaded and watched, on UTube or before it on
// television.
#pragma once

#include "career/week/state.h"
#include "core/outcome.h"
#include "music/charts/data.h"
#include "music/listeners/audience.h"
#include "music/video/model.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::video::store {

inline constexpr int64_t EXTRA_OFFSET = 4'000'000; // live sessions and lyric videos stream under this plus their id
inline constexpr int ENERGY = 40;                  // of a shoot
inline constexpr int SHORT_ENERGY = 10;
inline constexpr int PROMO_WAIT = 8; // weeks between two promotions of a video
inline constexpr int64_t PREMIERE_COST = 8000;
int extraEnergy(std::string_view kind); // "live" or "lyric"

// ---- what there is

std::string conceptName(db::Connection&, int who,
                        std::string_view concept_); // before the internet nothing is viral
struct Song {
    int64_t id = 0;
    std::string title;
    int released = 0; // 1, or 2 for the player's verse on another's song
    int64_t album = 1;
    std::string feat1, feat2, feat3;
    double luck = 1, quality = 1;
    int week = 1, year = 0; // of the release, or of the recording
    bool hasFeature() const;
    double factor() const { return model::songFactor(luck, quality); } // for short clips
};
std::optional<Song> song(db::Connection&, int who, int64_t id);
std::vector<Song> songs(db::Connection&, int who, bool released); // newest first, without guest verses
std::string genreOf(db::Connection&, int who, int64_t song);

struct Production {
    int64_t id = 0, song = 0;
    std::string title; // of the song
    std::string kind;  // "music" or "live"
    int weeks = 1, weeksLeft = 0;
    std::string event; // that waits for a decision
    bool done = false;
    int64_t cost = 0;
    model::VideoPlan plan;
    bool music() const { return kind == "music"; }
};
std::optional<Production> prod(db::Connection&, int who, int64_t id);
std::vector<Production> productions(db::Connection&, int who); // open ones, newest first
struct DiaryLine {
    int abs = 0;
    std::string text;
};
std::vector<DiaryLine> diary(db::Connection&, int who, int64_t production); // newest first
std::vector<DiaryLine> diaryOf(db::Connection&, int who, int64_t video);    // of the shoot that it came from

struct Video { // a music video; it has its song's id
    int64_t id = 0;
    std::string title, director;
    int64_t views = 0;
    bool released = false;
    int64_t album = 1;
    double dir = 1;
    int quality = 0;     // 0 without a life record, which only videos of an older save lack
    int premiereAbs = 0; // of the booked premiere
};
std::optional<Video> video(db::Connection&, int who, int64_t id);
std::vector<Video> ready(db::Connection&, int who);    // to be uploaded, newest first
std::vector<Video> released(db::Connection&, int who); // most viewed first

struct Meta { // what a music video was shot as, and its life
    std::string concept_, theme, location, cast;
    int quality = 50, hype = 0, premiereAbs = 0;
    int64_t likes = 0, comments = 0, ads = 0;
    int plaque = 0, milestone = 0, promoAbs = -100, peak = 0, chartWeeks = 0;
};
std::optional<Meta> meta(db::Connection&, int who, int64_t id);

struct Extra { // a live session or lyric video
    int64_t id = 0, song = 0;
    std::string kind; // "live" or "lyric"
    std::optional<double> quality;
    std::optional<int> abs; // week of the release
    std::string title;
    int64_t views = 0, likes = 0;
};
std::vector<Extra> extras(db::Connection&, int who); // most viewed first
std::optional<Extra> extra(db::Connection&, int who, int64_t id);

struct Clip {
    int64_t id = 0, song = 0;
    std::string title, platform, hook;
    int64_t views = 0;
    int viral = -1; // 1 viral, 0 not, -1 judged at the end of the week
};
std::vector<Clip> shorts(db::Connection&, int who, int limit = 20); // newest first
std::vector<Clip> shortsOf(db::Connection&, int who, int64_t song, int limit);
std::vector<Clip> viral(db::Connection&, int who, int abs); // of those posted in that week

struct WeekViews {
    int abs = 0;
    int64_t views = 0;
};
constexpr int HISTORY = 104;
// "music" or "extra"; oldest first.
std::vector<WeekViews> history(db::Connection&, int who, std::string_view kind, int64_t id, int weeks = HISTORY);

struct VideoPlaque {
    int64_t id = 0, album = 1;
    std::string title;
    int64_t views = 0;
    std::string plaque;
    int level = 0; // 1 to 3
};
std::vector<VideoPlaque> plaques(db::Connection&, int who);

// What was already made of a song, and what can be made of it now.
struct Made {
    bool music = false, lyric = false, live = false; // productions count
};
Made made(db::Connection&, int who, int64_t song);

// ---- what it costs

double prices(db::Connection&, int who); // of the career's difficulty
int64_t planCost(db::Connection&, int who, const model::VideoPlan&);
int64_t extraCost(db::Connection&, int who, std::string_view kind);
int64_t shortCost(db::Connection&, int who);
int64_t premiereCost(db::Connection&, int who);
int directorDiscount(db::Connection&, int who); // per cent, by a running label contract

// ---- what can be done

struct Shoot : Outcome {
    int64_t id = 0; // of the production; 0 for a lyric video, which is out at once
};
Shoot startShoot(db::Connection&, int who, int64_t song, const model::VideoPlan&);
Shoot makeExtra(db::Connection&, int who, int64_t song, const std::string& kind);
// The older way: a director makes the whole video at once.
Outcome hire(db::Connection&, int who, int64_t song, const catalog::Director&);

Outcome answer(db::Connection&, int who, int64_t production, int choice); // to what happened on the set, 1 or 2
void log(db::Connection&, int who, int64_t production, int abs, const std::string& text);

bool canShort(db::Connection&, int who, int64_t song); // one a week
Outcome postShort(db::Connection&, int who, int64_t song, Platform, const std::string& hook, int moment);

int promoWait(db::Connection&, int who, int64_t id); // weeks until a video can be promoted again
void promoted(db::Connection&, int who, int64_t id); // a video was, this week
Outcome release(db::Connection&, int who, int64_t id);
Outcome premiere(db::Connection&, int who, int64_t id); // books it for next week
void remove(db::Connection&, int who, int64_t id);      // a video that waits, for good

// ---- for the weekly streams

std::vector<Extra> extraItems(db::Connection&, int who);
std::map<int64_t, double> hypeOf(db::Connection&, int who); // by video
listeners::audience::ItemBoosts boosts(db::Connection&, int who);

// ---- the week

std::vector<charts::data::ChartRow> chartEntries(db::Connection&, int who); // the week's; the scores are views
// From this week's views by video.
void buildChart(db::Connection&, int who, const std::map<int64_t, int64_t>& views);

// The end of the week: shoots go on, premieres are held, clips are judged.
void advance(db::Connection&, int who, WeekTotals&);

} // namespace game::video::store
