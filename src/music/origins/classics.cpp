#include "music/origins/classics.h"

#include "career/genres.h"
#include "core/random.h"
#include "music/artist_catalog/catalog.h"
#include "music/scene/catalog.h"

#include <algorithm>

namespace game::origins::classics {

namespace {

using artist_catalog::catalog::PastAct;

// Who sang them: the acts of the past, then those of today who began long ago.
std::vector<PastAct> artists() {
    constexpr int RECENT = 1995, POWER = 650, CAREER = 25;
    auto past = artist_catalog::catalog::past();
    std::vector<PastAct> artists(past.begin(), past.end());
    for (const auto& act : artist_catalog::catalog::debuts())
        if (act.debut < RECENT)
            artists.push_back({act.name, artist_catalog::catalog::genreOf(act.name), POWER, act.debut,
                               std::min(act.retire, act.debut + CAREER)});
    std::sort(artists.begin() + std::ptrdiff_t(past.size()), artists.end(),
              [](const PastAct& a, const PastAct& b) { return a.name < b.name; });
    for (const artist_catalog::catalog::Act& act : artist_catalog::catalog::extra()) {
        auto same = std::ranges::find(artists, act.name, &PastAct::name);
        if (same == artists.end()) continue;
        same->genre = act.genre;
        same->power = act.power;
    }
    return artists;
}

std::vector<ClassicSong> build() {
    constexpr int CAREER = 20;
    std::vector<ClassicSong> songs;
    int64_t position = 0;
    for (const PastAct& artist : artists()) {
        ChartRandom random(++position * 104729 + 17);
        int64_t count = random.integer(2, 4);
        int span = std::max(std::min(artist.retire, artist.debut + CAREER) - artist.debut, 1);
        for (int64_t i = 0; i < count; i++) {
            std::string title = scene::catalog::title(random);
            int year = artist.debut + int(random.integer(0, span));
            songs.push_back(
                {int64_t(songs.size()) + 1, std::move(title), artist.name, artist.genre, year, artist.power});
        }
    }
    return songs;
}

} // namespace

const std::vector<ClassicSong>& all() {
    static const std::vector<ClassicSong> songs = build();
    return songs;
}

const ClassicSong* get(int64_t id) {
    return id >= 1 && size_t(id) <= all().size() ? &all()[size_t(id - 1)] : nullptr;
}

std::vector<ClassicSong> list(int year) {
    constexpr int AGE = 10;
    std::vector<ClassicSong> songs;
    for (const ClassicSong& song : all())
        if (song.year <= year - AGE) songs.push_back(song);
    std::ranges::stable_sort(songs, {}, &ClassicSong::year);
    return songs;
}

} // namespace game::origins::classics
