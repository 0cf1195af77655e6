// The songs that people grew up with: the same ones in every career.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game::origins::classics {

struct ClassicSong {
    int64_t id = 0; // place in the catalogue, from 1
    std::string title;
    std::string_view artist, genre;
    int year = 0;
    int power = 0; // of the artist, 0 to 1000
};
const std::vector<ClassicSong>& all();
const ClassicSong* get(int64_t id);
std::vector<ClassicSong> list(int year); // at least ten years old by then, oldest first

} // namespace game::origins::classics
