// The platform's world between the save and the game. It is read once and then held in memory; a save writes the
// rows that have changed enough to show.
//
//     if (ScWorld* world = store::world(db, who)) ...
#pragma once

#include "core/db/transaction.h"
#include "phone/vudevodoro/model.h"

namespace game::career {
struct Record;
}

namespace game::vudevodoro::store {

inline constexpr int HISTORY_WEEKS = 96, KEEP_EVENTS = 96, KEEP_TRACK_PLAYS = 2000;
inline constexpr int HISTORY_FEED = 8, HISTORY_TRACKS = 4;
inline constexpr int TITLE_WEEKS = 12;  // from one writing of the best tracks of each title to the next
inline constexpr int KEEP_UPLOADS = 24; // weeks that the news of an upload or of a newcomer stays

// Of an old track that nobody will look for. What the player put up, liked or shared stays.
inline constexpr const char* FORGOTTEN = "hot = 0 AND song = 0 AND artist > 0 AND plays < 2000";

int weekOf(const career::Record&); // the platform's one, in which the career stands
int now(db::Connection&, int who);

ChartRandom random(const ScWorld&); // of its next step

std::vector<StyleWave> waves(const std::string& text); // as the save keeps them

ScWorld* world(db::Connection&, int who); // none before it has opened
ScWorld* held(int who);                   // the same, only if it is in memory
void forget();                            // after a failure: what the save holds counts

// Writes the held world and what has happened in it.
void save(db::Connection&, int who, const std::vector<ScEvent>& events);

// Drops old tracks that no list can show any more, so that the save doesn't grow with the years: each week those of
// a part of the artists, and all within four years; those who quit long ago have their turn every sixteen.
inline constexpr int FORGET_WEEKS = 192;
void forgetTracks(db::Connection&, int who, int abs);

// The platform's first day for this career, with up to two years behind it. None before its year has come, or when
// there is a world.
ScWorld* open(db::Connection&, int who);

// The scene catches up with the calendar, as far as it can in one go; each week with what the player's account,
// friends and business make of it.
void week(db::Connection&, int who);

std::string plain(std::string text); // as the tables hold texts: with "," for ";"

void log(db::Connection&, int who, const ScEvent&); // at once, beside the held world

// One action on the save and the held world: all of it or nothing. It refuses before it changes the world.
template <class Work>
auto act(db::Connection& db, Work work) {
    try {
        return db::transaction::run(db, work);
    } catch (...) {
        forget();
        throw;
    }
}

} // namespace game::vudevodoro::store
