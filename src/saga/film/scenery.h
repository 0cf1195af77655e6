// Flat backdrops: drawn once, each into one group. Their few moving parts go on while a film stands still.
#pragma once

#include "saga/film/sets.h"

#include <array>

namespace game::saga::film::scenery {

inline constexpr std::array<std::string_view, 8> NAMES{"apartment", "street", "studio", "cell",
                                                       "yard",      "office", "stage",  "black"};

struct Options {
    std::string_view time = "night", weather; // "day" or "dusk", "rain": the street and the apartment know them
};
struct Backdrop {
    Ref<Group> group; // its middle is that of the screen
    std::vector<Ref<Object>> animated;
    Color people = engine::WHITE;
    Edge edge;
};
Backdrop draw(std::string_view name, Group& parent,
              const Options& options = {}); // the black one for an unknown name
void stop(const Backdrop& backdrop);        // what moves in it rests

} // namespace game::saga::film::scenery
