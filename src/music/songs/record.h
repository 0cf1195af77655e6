// A song of the player as it stands in the save, for every feature that tells of one.
//
//     if (auto song = songs::record(db, who, id)) tell("\"" + song->title + "\" is everywhere");
//     for (const songs::Record& song : songs::released(db, who, 3)) ...
#pragma once

#include "core/releases.h"

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::songs {

struct Record {
    int64_t id = 0;
    std::string title;
    std::string feat1 = "-", feat2 = "-", feat3 = "-"; // "-" is an empty place
    int released = releases::OUT;
    int64_t album = releases::SINGLES;
    int week = 0, year = 0; // of the release
    double luck = 1, quality = 1;
    double lyrics = 5, flow = 5, prod = 5, voice = 5;
    int64_t streams = 0, newStreams = 0; // all of them, and this week's

    int abs() const { return year * 48 + week; }
    double skill() const { return (lyrics + flow + prod + voice) / 4; }
    std::string cover() const; // its picture in the documents
};
std::optional<Record> record(db::Connection&, int who, int64_t id);
std::vector<Record> released(db::Connection&, int who, size_t most = 1000); // newest first, without guest verses

// All songs of a career by id, for the weekly run, which asks for them again and again. First what a song is, in
// one piece for everybody: after a release it is read anew.
struct Song {
    int64_t id = 0;
    std::string title;
    int released = 0;
    int64_t album = 0, album2 = 0, label = 0;
    std::optional<double> luck, quality, lyrics, flow, prod, voice;
    int promo = 0;
    std::string feat1, feat2, feat3;
    std::optional<double> power1, power2, power3; // of those
    std::optional<int> week, year;

    bool out() const { return released == releases::OUT || released == releases::VERSE; }
    double skill() const {
        return (lyrics.value_or(5) + flow.value_or(5) + prod.value_or(5) + voice.value_or(5)) / 4;
    }
};
std::shared_ptr<const std::vector<Song>> all(db::Connection&, int who);

// Then what they do in a week, and what is otherwise theirs.
struct Played {
    int64_t id = 0;
    int released = 0;
    int64_t album = 0, album2 = 0, label = 0;
    int64_t streams = 0, newStreams = 0, counted = 0; // ever, this week, and by charts and plaques
    int cert = 0;
    std::optional<double> power;
};
std::shared_ptr<const std::vector<Played>> played(db::Connection&, int who);
void know(db::Connection&, int who, std::vector<Played>); // from whoever has just written it

// What the week changes of a few songs, so that nobody has to read all of them again.
void certify(db::Connection&, int who, int64_t song, int level);
void countDown(db::Connection&, int who); // to the verses on others' songs

} // namespace game::songs
