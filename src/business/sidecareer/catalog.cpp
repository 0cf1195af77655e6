#include "business/sidecareer/catalog.h"

#include "engine/base/utf8.h"

#include <algorithm>

namespace game::sidecareer {

CareerRank rankOf(std::span<const Rank> ranks, int xp) {
    size_t i = ranks.size() - 1;
    while (i > 0 && ranks[i].xp > xp) i--;
    CareerRank rank{std::string(ranks[i].name), ranks[i].xp};
    if (i + 1 < ranks.size()) rank.nextXp = ranks[i + 1].xp;
    return rank;
}

const Path& pathOf(std::span<const Path> paths, std::string_view id) {
    auto found = std::ranges::find(paths, id, &Path::id);
    return found == paths.end() ? paths.front() : *found;
}

Outcome changeTo(const Path& path, std::string_view current, int xp, int changedAt) {
    if (path.id == current) return refuse("ALREADY ON THIS PATH");
    if (xp < path.minXp) return refuse("PATH LOCKED");
    if (xp < changedAt + XP_BETWEEN_PATHS) return refuse("SPECIALIZATION CHANGES UNLOCK EVERY 300 XP");
    return done();
}

std::string oneOf(std::string_view path) {
    std::string small = engine::utf8::lower(path);
    const bool vowel = std::string_view("aeiou").find(small.front()) != std::string_view::npos;
    return (vowel ? "an " : "a ") + small;
}

} // namespace game::sidecareer
