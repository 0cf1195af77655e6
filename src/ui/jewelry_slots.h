// Where each piece of jewellery is worn. Pieces of one place take turns; those of different places go together.
#pragma once

#include <array>
#include <string_view>

namespace game::jewelry_slots {

inline constexpr std::array<std::string_view, 34> OF{
    "neck",  "neck",     "eyes", "eyes", "choker", "eyes", "neck", "neck", "eyes", "eyes",   "neck", "neck",
    "neck",  "forehead", "eyes", "neck", "neck",   "neck", "neck", "neck", "neck", "choker", "ears", "ears",
    "mouth", "mouth",    "nose", "nose", "brow",   "eyes", "eyes", "eyes", "eyes", "neck"}; // by id, from 1

constexpr std::string_view of(int id) { return id >= 1 && id <= int(OF.size()) ? OF[size_t(id - 1)] : "neck"; }
constexpr bool small(int id) { return of(id) == "mouth" || of(id) == "nose"; } // shown from close by
constexpr bool onFace(int id) { return of(id) != "neck" && of(id) != "choker"; }

} // namespace game::jewelry_slots
