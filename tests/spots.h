// The places of the screen where a finger does something, for tests that try them all.
#pragma once

#include "engine/app.h"
#include "engine/inside.h"
#include "engine/widgets.h"

#include <algorithm>
#include <set>

namespace spots {

struct Spot {
    double x, y;
    double scrolled; // how far the list is
};

inline engine::ScrollView* list(const engine::Group& group) {
    engine::ScrollView* longest = nullptr;
    for (size_t i = 0; i < group.count(); i++) {
        auto* inner = dynamic_cast<engine::Group*>(&group.child(i));
        if (!inner || !inner->visible) continue;
        auto* found = dynamic_cast<engine::ScrollView*>(inner);
        if (!found || found->horizontal() || found->locked) found = list(*inner);
        if (found && (!longest || found->length() > longest->length())) longest = found;
    }
    return longest;
}

inline void scroll(double to) {
    if (engine::ScrollView* found = list(engine::stage())) found->scrollTo(to);
}

// All that a finger can do something with, each once; of a very long list only the beginning.
inline std::vector<Spot> all() {
    constexpr double STEP = 11, PAGES = 4;
    std::vector<Spot> found;
    std::set<uint64_t> known;
    engine::Box screen = engine::app::screen();
    engine::ScrollView* rows = list(engine::stage());
    double page = rows ? rows->height() : 1, length = rows ? std::clamp(rows->length(), 1.0, PAGES * page) : 1;
    for (double at = 0; at < length; at += page) {
        scroll(at);
        for (double y = screen.y + STEP / 2; y < screen.bottom(); y += STEP)
            for (double x = screen.x + STEP / 2; x < screen.right(); x += STEP)
                if (auto taker = engine::inside::takerAt({x, y}); taker && known.insert(taker.id()).second)
                    found.push_back({x + 2, y + 2, at});
    }
    scroll(0);
    return found;
}

} // namespace spots
