// What every song and video streamed, week by week, for as long as somebody can look back. All of a week is one
// row.
#pragma once

#include "music/streams/audience.h"

namespace game::db {
class Connection;
}

namespace game::streams::history {

struct Streams {
    int64_t item; // a song's id, or a video's below 0
    int64_t count;
};
inline int64_t item(const audience::ItemKey& key) { return key.kind == audience::Kind::SONG ? key.id : -key.id; }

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

// How far chance has moved each item from its course, in ten thousandths: all that changes of an old song's state.
Week noise(db::Connection&, int who);
void writeNoise(db::Connection&, int who, const Week&);

void ensure(db::Connection&);

} // namespace game::streams::history
