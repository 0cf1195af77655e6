// The platform's part of the weekly run: its scene catches up with the calendar.
#include "career/record.h"
#include "career/week/pipeline.h"
#include "core/difficulty/profiles.h"
#include "phone/vudevodoro/bridge.h"
#include "phone/vudevodoro/player.h"
#include "phone/vudevodoro/schema.h"
#include "phone/vudevodoro/social.h"
#include "phone/vudevodoro/store.h"

#include <bitset>

namespace game::vudevodoro {

namespace {

constexpr int MOST_WEEKS = 8; // at a time

constexpr size_t HOOKS = 3;
constexpr std::array BEFORE{player::before, social::before, bridge::before};
constexpr std::array AFTER{player::after, social::after, bridge::after};

// One week of the scene with what the player's account, friends and business make of it. Whichever of these fails
// is undone, and the week is played again without it.
void advance(db::Connection& db, int who, const difficulty::profiles::DifficultyProfile& profile) {
    std::bitset<2 * HOOKS> failed;
    for (;;) {
        size_t hook = failed.size(); // the one that runs
        try {
            db::Transaction attempt(db, db::Transaction::Kind::SAVEPOINT);
            ScWorld& world = *store::world(db, who);
            for (size_t i = 0; i < HOOKS; i++)
                if (!failed[hook = i]) BEFORE[i](db, who, world);
            hook = failed.size();
            ChartRandom random = store::random(world);
            const std::vector<ScEvent> events = model::step(world, random, profile);
            for (size_t i = 0; i < HOOKS; i++)
                if (!failed[hook = HOOKS + i]) AFTER[i](db, who, world, events);
            hook = failed.size();
            store::save(db, who, events);
            store::forgetTracks(db, who, world.abs);
            attempt.keep();
            return;
        } catch (const std::exception& error) {
            store::forget();
            if (hook == failed.size()) throw;
            db::transaction::report("a week of the upload platform", error);
            failed.set(hook);
        }
    }
}

} // namespace

void store::week(db::Connection& db, int who) {
    career::Record today = career::record(db, who);
    if (!schema::enabled || today.year < schema::OPEN_YEAR) return;
    if (!store::world(db, who)) {
        store::open(db, who);
        return;
    }
    const auto& profile = difficulty::profiles::get(today.level);
    for (int i = 0; i < MOST_WEEKS && store::world(db, who)->abs < store::weekOf(today); i++)
        advance(db, who, profile);
}

static const week::pipeline::Part weekly("vudevodoro.store.week", store::week);
static const week::pipeline::Part lift("vudevodoro.bridge.chartLift", bridge::chartLift);

} // namespace game::vudevodoro
