// What the player does with the browser, and what it does for the career: song ads, the interest in names, alerts,
// bookmarks and searches.
#pragma once

#include "core/outcome.h"
#include "music/listeners/audience.h"
#include "phone/goggle/model.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game {
class Random;
namespace db {
class Connection;
}
} // namespace game

namespace game::goggle::store {

int now(db::Connection&, int who); // the browser's week: once the calendar has turned, the next one

// ---- song ads

int songAge(db::Connection&, int who, int64_t song); // weeks since its first streams
int64_t adPrice(db::Connection&, int who, int tier, int weeks);
Outcome adCheck(db::Connection&, int who, int64_t song);
Outcome buyAd(db::Connection&, int who, int64_t song, int tier, int weeks);

struct Ad {
    int64_t id = 0, song = 0;
    int tier = 0, start = 0, weeks = 0;
    int64_t impressions = 0, clicks = 0;
    std::string title; // empty when the song is gone
    int weeksLeft = 0; // 0 once it has ended
};
std::vector<Ad> ads(db::Connection&, int who, int limit = 10); // newest first
std::optional<Ad> activeAd(db::Connection&, int who, int64_t song);

// What ads add to the streams of their songs: 0.25 is a quarter.
listeners::audience::ItemBoosts boosts(db::Connection&, int who);

// ---- interest

struct Name { // "me" with 0, or "artist" with its id; a "genre" only has a name
    std::string kind = "me";
    int64_t ref = 0;
    std::string name;
};
void writeInterest(db::Connection&, int who, int abs);
std::vector<double> series(db::Connection&, int who, const Name&, int weeks); // up to now, oldest first

struct Trends {
    int abs = 0; // the newest week; 0 when nothing was counted yet
    struct Searched : Name {
        int value = 0;
    };
    std::vector<Searched> names; // the most searched ones
    struct Genre {
        std::string name;
        int value = 0, change = 0; // in four weeks
    };
    std::vector<Genre> genres; // the fastest first
};
Trends trends(db::Connection&, int who);

// ---- alerts, bookmarks, searches

bool following(db::Connection&, int who, const Name&);
void follow(db::Connection&, int who, const Name&);
void unfollow(db::Connection&, int who, const Name&);
std::vector<Name> alerts(db::Connection&, int who); // oldest first

struct Bookmark {
    int64_t id = 0;
    std::string kind; // "article", "site" or "web"
    int64_t ref = 0;
    std::string title;
};
bool bookmark(db::Connection&, int who, const Bookmark&); // false: it is there already
void unbookmark(db::Connection&, int who, int64_t id);
std::vector<Bookmark> bookmarks(db::Connection&, int who); // newest first

inline constexpr int HISTORY = 30;
void remember(db::Connection&, int who, const std::string& query);
std::vector<std::string> history(db::Connection&, int who, int limit = HISTORY); // newest first
void clearHistory(db::Connection&, int who);

// ---- the week

std::vector<std::string> week(db::Connection&, int who, Random&); // what the player is told

} // namespace game::goggle::store
