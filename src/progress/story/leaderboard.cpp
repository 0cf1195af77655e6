#include "progress/story/leaderboard.h"

#include "core/game.h"
#include "engine/time.h"
#include "online/net.h"
#include "progress/story/ending.h"

#include <utility>

namespace game::story::leaderboard {

using online::net::later;

namespace {

constexpr double STUCK = 60 * 1000; // milliseconds, then another run may begin

struct Sync {
    bool running = false;
    double since = 0;
    int run = 0;
    std::vector<firebase_packs::Written> waiting;
};
Sync state;

void endSync(int run, const std::string& error, bool submitted) {
    if (run != state.run) return; // another one has begun since
    state.running = false;
    for (const firebase_packs::Written& done : std::exchange(state.waiting, {}))
        if (done) done(error, submitted);
}

} // namespace

void sync(db::Connection& db, firebase_packs::Written done) {
    state.waiting.push_back(std::move(done));
    double now = engine::clock::running();
    bool sameClock = now >= state.since; // it begins anew with the game
    if (state.running && sameClock && now - state.since < STUCK) return;
    state.running = true;
    state.since = now;
    int run = ++state.run;
    std::vector<ending::Pending> careers = ending::pending(db);
    if (careers.empty()) return later([=] { endSync(run, "", false); });
    ending::Pending best = careers[0];
    if (best.score <= 0) {
        ending::settle(db, best.score);
        return later([=] { endSync(run, "", false); });
    }
    firebase_packs::submitCareer(best.name, double(best.score), best.tier, best.year, best.week,
                                 [=, save = &db](const std::string& error, bool written) {
                                     // The save may have been replaced meanwhile; the next one sends its own.
                                     if (error.empty() && globals.db == save) ending::settle(*save, best.score);
                                     endSync(run, error, written);
                                 });
}

} // namespace game::story::leaderboard
