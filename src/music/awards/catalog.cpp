#include "music/awards/catalog.h"

#include "career/genres.h"

#include <algorithm>
#include <array>

namespace game::awards::catalog {

namespace {

constexpr std::array<std::string_view, 7> KINDS{"song", "album", "video", "tour", "social", "artist", "newartist"};

// One category for each genre of the charts, numbered on from `first`.
void addGenres(std::vector<AwardCategory>& categories, int first, const char* key, Kind entry) {
    for (std::string_view genre : genres::LIST) {
        AwardCategory category{.id = first++, .name = key, .key = key, .entry = entry, .genre = genre};
        constexpr std::string_view MARK = "{genre}";
        category.name.replace(category.name.find(MARK), MARK.size(), genre);
        categories.push_back(std::move(category));
    }
}

std::vector<Ceremony> make() {
    using enum Kind;
    using enum Vote;
    using enum Measure;
    std::vector<Ceremony> all{
        {.id = 1,
         .key = "gramophones",
         .name = "The Gramophones",
         .shortName = "Gramophones",
         .founded = 1959,
         .week = 6,
         .lead = 10,
         .windowEnd = 18,
         .vote = JURY,
         .prestige = 3,
         .color = {0.95, 0.76, 0.26},
         .campaign = true,
         .categories = {{.id = 1, .key = "Record of the Year", .entry = SONG, .general = true, .measure = STREAMS},
                        {.id = 2, .key = "Album of the Year", .entry = ALBUM, .general = true},
                        {.id = 3, .key = "Song of the Year", .entry = SONG, .general = true, .measure = CRAFT},
                        {.id = 4, .key = "Best New Artist", .entry = NEW_ARTIST, .general = true},
                        {.id = 5, .key = "Best Collaboration", .entry = SONG, .collab = true}}},
        {.id = 2,
         .key = "crown",
         .name = "The Crown Awards",
         .shortName = "Crowns",
         .founded = 1977,
         .week = 9,
         .lead = 6,
         .windowEnd = 9,
         .vote = JURY,
         .prestige = 2,
         .color = {0.62, 0.7, 0.92},
         .campaign = true,
         .categories = {{.id = 1, .key = "Artist of the Year", .entry = ARTIST, .general = true},
                        {.id = 2, .key = "Album of the Year", .entry = ALBUM, .general = true, .measure = SALES},
                        {.id = 3, .key = "Song of the Year", .entry = SONG, .measure = STREAMS},
                        {.id = 4, .key = "International Artist", .entry = ARTIST, .vote = FANS},
                        {.id = 5, .key = "Breakthrough Artist", .entry = NEW_ARTIST}}},
        {.id = 3,
         .key = "chartbreaker",
         .name = "Chartbreaker Awards",
         .shortName = "Chartbreakers",
         .founded = 1990,
         .week = 20,
         .lead = 6,
         .windowEnd = 8,
         .vote = NUMBERS,
         .prestige = 2,
         .color = {0.3, 0.78, 0.98},
         .categories =
             {{.id = 1, .key = "Top Artist", .entry = ARTIST, .general = true},
              {.id = 2, .key = "Top Hot 100 Song", .entry = SONG, .measure = CHART},
              {.id = 3, .key = "Top Hot 200 Album", .entry = ALBUM, .measure = CHART},
              {.id = 4, .key = "Top Streaming Song", .once = "Most Played Song", .entry = SONG, .measure = STREAMS},
              {.id = 5, .key = "Top Touring Artist", .entry = TOUR},
              {.id = 6, .key = "Top Collaboration", .entry = SONG, .collab = true}}},
        {.id = 4,
         .key = "culture",
         .name = "The Culture Awards",
         .shortName = "Cultures",
         .founded = 2001,
         .week = 25,
         .lead = 6,
         .windowEnd = 13,
         .vote = JURY,
         .prestige = 2,
         .color = {0.92, 0.42, 0.22},
         .campaign = true,
         .genre = "Hip-Hop",
         .categories = {{.id = 1, .key = "Best Hip-Hop Artist", .entry = ARTIST, .general = true},
                        {.id = 2, .key = "Album of the Year", .entry = ALBUM},
                        {.id = 3, .key = "Best Collaboration", .entry = SONG, .collab = true},
                        {.id = 4, .key = "Best New Hip-Hop Artist", .entry = NEW_ARTIST},
                        {.id = 5, .key = "Video of the Year", .entry = VIDEO}}},
        {.id = 5,
         .key = "mvmas",
         .name = "MuzikTV Video Music Awards",
         .shortName = "MVMAs",
         .founded = 1984,
         .week = 34,
         .lead = 6,
         .windowEnd = 10,
         .vote = FANS,
         .prestige = 2,
         .color = {0.8, 0.82, 0.86},
         .categories = {{.id = 1, .key = "Video of the Year", .entry = VIDEO, .general = true},
                        {.id = 2, .key = "Artist of the Year", .entry = ARTIST},
                        {.id = 3, .key = "Best New Artist", .entry = NEW_ARTIST},
                        {.id = 4, .key = "Best Collaboration", .entry = VIDEO, .collab = true},
                        {.id = 5, .key = "Best Direction", .entry = VIDEO, .measure = CRAFT, .vote = JURY},
                        {.id = 6, .key = "Song of the Summer", .entry = SONG, .summer = true, .measure = STREAMS},
                        {.id = 7, .key = "Best Pop Video", .entry = VIDEO, .genre = "Pop"},
                        {.id = 8, .key = "Best Hip-Hop Video", .entry = VIDEO, .genre = "Hip-Hop"},
                        {.id = 9, .key = "Best Rock Video", .entry = VIDEO, .genre = "Rock"},
                        {.id = 10, .key = "Best Concept", .entry = VIDEO, .measure = CONCEPT, .vote = JURY}}},
        {.id = 6,
         .key = "country",
         .name = "Country Music Honors",
         .shortName = "Country Honors",
         .founded = 1967,
         .week = 43,
         .lead = 6,
         .windowEnd = 15,
         .vote = JURY,
         .prestige = 2,
         .color = {0.8, 0.56, 0.3},
         .campaign = true,
         .genre = "Country",
         .categories = {{.id = 1, .key = "Entertainer of the Year", .entry = ARTIST, .general = true},
                        {.id = 2, .key = "Album of the Year", .entry = ALBUM},
                        {.id = 3, .key = "Single of the Year", .entry = SONG},
                        {.id = 4, .key = "New Artist of the Year", .entry = NEW_ARTIST}}},
        {.id = 7,
         .key = "pmas",
         .name = "The People's Music Awards",
         .shortName = "PMAs",
         .founded = 1974,
         .week = 45,
         .lead = 6,
         .windowEnd = 7,
         .vote = FANS,
         .prestige = 2,
         .color = {0.95, 0.4, 0.6},
         .categories = {{.id = 1, .key = "Artist of the Year", .entry = ARTIST, .general = true},
                        {.id = 2, .key = "Favourite Song", .entry = SONG},
                        {.id = 3, .key = "Favourite Album", .entry = ALBUM},
                        {.id = 4, .key = "Social Artist", .once = "Radio Star", .entry = SOCIAL},
                        {.id = 5, .key = "Favourite Touring Artist", .entry = TOUR}}},
    };
    addGenres(all[0].categories, 10, "Best {genre} Song", SONG);
    addGenres(all[0].categories, 20, "Best {genre} Album", ALBUM);
    addGenres(all[6].categories, 10, "Favourite {genre} Artist", ARTIST);
    for (Ceremony& ceremony : all)
        for (AwardCategory& category : ceremony.categories)
            if (category.name.empty()) category.name = category.key;
    return all;
}

} // namespace

std::string_view name(Kind kind) { return KINDS[size_t(kind)]; }

Kind kind(std::string_view name) {
    auto found = std::ranges::find(KINDS, name);
    return found == KINDS.end() ? Kind::SONG : Kind(found - KINDS.begin());
}

const std::vector<Ceremony>& ceremonies() {
    static const std::vector<Ceremony> ALL = make();
    return ALL;
}

const Ceremony* ceremony(int id) {
    return id >= 1 && id <= int(ceremonies().size()) ? &ceremonies()[size_t(id) - 1] : nullptr;
}

const Ceremony* ceremony(std::string_view key) {
    auto found = std::ranges::find(ceremonies(), key, &Ceremony::key);
    return found == ceremonies().end() ? nullptr : &*found;
}

const AwardCategory* category(int ceremonyId, int id) {
    const Ceremony* show = ceremony(ceremonyId);
    if (!show) return nullptr;
    auto found = std::ranges::find(show->categories, id, &AwardCategory::id);
    return found == show->categories.end() ? nullptr : &*found;
}

Award fromAwardId(int64_t id) {
    if (id < 100 || id / 100 > int64_t(ceremonies().size())) return {};
    return {ceremony(int(id / 100)), category(int(id / 100), int(id % 100))};
}

} // namespace game::awards::catalog
