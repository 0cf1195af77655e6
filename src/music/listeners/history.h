// What every song and video streamed, week by week, for as long as somebody can look back. All of a week is one
// row.
#pragma once

#include "music/listeners/audience.h"

namespace game::db {
class Connection;
}

namespace game::listeners::history {

struct Streams {
    int64_t item; // a song's id, or a video's below 0
    int64_t count;
};
inline int64_t item(const audience::ItemKey& key) { return key.kind == audience::Kind::SONG ? key.id : -key.id; }
inline audience::ItemKey key(const Streams& entry) {
    return entry.item > 0 ? audience::ItemKey{audience::Kind::SONG, entry.item}
                          : audience::ItemKey{audience::Kind::VIDEO, -entry.item};
}

using Week = std::vector<Streams>; // by item

void write(db::Connection&, int who, int abs, Week);
Week week(db::Connection&, int who, int abs);
std::optional<int64_t> find(const Week&, const audience::ItemKey&);
struct Past {
    int abs;
    int64_t count;
};
std::vector<Past> past(db::Connection&, int who, const audience::ItemKey&,
                       int count);                                // of one item, the newest first
std::vector<int> weeks(db::Connection&, int who);                 // absolute weeks, the newest first
std::vector<int64_t> totals(db::Connection&, int who, int count); // the newest first
int64_t total(db::Connection&, int who, int abs);

// All that changes of an old song's state, in ten thousandths: how far chance has moved it from its course, and
// what is left of its heat. What it was heated by since the last week stands with its state.
struct Drift {
    Week noise, heat;
};
Drift drift(db::Connection&, int who);
void write(db::Connection&, int who, Drift);
double amount(const Streams&); // of either
void add(Week&, const audience::ItemKey&, double amount);

void ensure(db::Connection&);

} // namespace game::listeners::history
