/*
 * Keeps finished pictures in order of last use, with a map from each key to its place in the list,
 * and drops them from the back once their bytes pass the limit. Calls on the pictures take the
 * store's mutex, so threads may share them. The scales work by frames and have no lock: what
 * steadyScale notes in one frame guides its answers in the next, after beginFrame has swapped the
 * tables.
 */
#include "engine/paint/cache.h"

#include "engine/pace.h"

#include <cmath>
#include <list>
#include <mutex>
#include <unordered_map>
#include <unordered_set>

namespace engine {

namespace cache {

namespace {

struct Store {
    std::mutex mutex;
    std::list<Picture> pictures; // the one shown last is in front
    std::unordered_map<uint64_t, std::list<Picture>::iterator> places;
    size_t bytes = 0, limit = 128 << 20;
};
Store& store() {
    static Store store;
    return store;
}

// The caller holds the lock. A picture bigger than the whole limit goes too, even if it was just
// put in front.
void shrink(Store& s, size_t limit) {
    while (s.bytes > limit && !s.pictures.empty()) {
        s.bytes -= s.pictures.back()->bytes();
        s.places.erase(s.pictures.back()->key);
        s.pictures.pop_back();
    }
}

} // namespace

Picture find(uint64_t key) {
    Store& s = store();
    std::lock_guard lock(s.mutex);
    auto found = s.places.find(key);
    if (found == s.places.end()) return {};
    // Splicing moves the node itself, so the iterator in the map stays valid.
    s.pictures.splice(s.pictures.begin(), s.pictures, found->second);
    return s.pictures.front();
}

void keep(const Picture& picture) {
    Store& s = store();
    std::lock_guard lock(s.mutex);
    // Another thread may have kept this key since `find` missed it; a second entry would count its
    // bytes twice.
    if (s.places.contains(picture->key)) return;
    s.pictures.push_front(picture);
    s.places[picture->key] = s.pictures.begin();
    s.bytes += picture->bytes();
    shrink(s, s.limit * (Smooth::wanted() ? 7 : 5) / 5); // people and places of a film fill more
}

void setLimit(size_t bytes) {
    Store& s = store();
    std::lock_guard lock(s.mutex);
    s.limit = bytes;
    shrink(s, bytes);
}

size_t bytes() {
    Store& s = store();
    std::lock_guard lock(s.mutex);
    return s.bytes;
}

void clear() {
    Store& s = store();
    std::lock_guard lock(s.mutex);
    shrink(s, 0);
}

} // namespace cache

namespace {

struct Scales {
    std::unordered_map<uint64_t, double> drawn, drawnNow; // by key, in the last frame and in this one
    std::unordered_set<uint64_t> asked, askedNow;         // key and scale
    bool moving = false;
} scales;

} // namespace

double steadyScale(uint64_t key, double wanted, double unit) {
    uint64_t both = Hash(key, wanted);
    scales.askedNow.insert(both);
    double result = wanted;
    auto last = scales.drawn.find(key);
    if (unit > 0 && Smooth::wanted()) { // good from 1 to 1.4, where most pictures of a film are taken
        constexpr double FIRST = 1.18, STEP = 1.44;
        // Rounds to the nearest step on a logarithmic scale: with a unit of 1, 1.3 gives 1.18 and
        // 1.5 gives about 1.70.
        result = unit * FIRST * std::pow(STEP, std::round(std::log(wanted / unit / FIRST) / std::log(STEP)));
    }
    if (last != scales.drawn.end() && last->second != wanted) {
        const double stretched = wanted / last->second;
        const bool unseen = Smooth::wanted() && std::abs(stretched - 1) < 0.2;
        // Without Smooth, a change from 1.0 to 1.1 answers 1.0 in the first frame and 1.1 in the
        // second, when the same scale is asked for again.
        if (unseen || (!scales.asked.contains(both) && stretched > 0.4 && stretched < 2)) {
            result = last->second;
            scales.moving |= !unseen;
        }
    }
    scales.drawnNow[key] = result;
    return result;
}

void beginFrame() {
    // Ask stillMoving before this call, which resets it. Keys that weren't asked for during the
    // frame are forgotten one swap later.
    std::swap(scales.drawn, scales.drawnNow);
    std::swap(scales.asked, scales.askedNow);
    scales.drawnNow.clear();
    scales.askedNow.clear();
    scales.moving = false;
}

bool stillMoving() { return scales.moving; }

} // namespace engine
