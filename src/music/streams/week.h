// The streams' part of the weekly run: what everything released streams and sells. A slot without an audience goes
// by the older sales instead.
#pragma once

#include "career/week/state.h"
#include "music/listeners/audience.h"

#include <vector>

namespace game::streams {

struct VideoRow {
    int64_t id = 0, song = 0;
    int64_t streams = 0;
    int power = 100;
};

// What the songs step hands to the steps after it.
struct Model {
    game::listeners::audience::AudienceResult result;
    game::listeners::audience::ListenerBase listeners; // as the week leaves them
    std::vector<game::listeners::audience::StreamItem> items;
    const difficulty::profiles::DifficultyProfile* profile = nullptr;
    double before = 0; // fans at the start of the week
    game::listeners::audience::AudienceContext context;
    std::vector<VideoRow> videoRows;
};

} // namespace game::streams
