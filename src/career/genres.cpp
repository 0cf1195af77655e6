#include "career/genres.h"

#include <algorithm>
#include <unordered_map>

namespace game::genres {

namespace {

using Map = std::unordered_map<std::string_view, std::string_view>;

// Every style that a song can be written in; the rap styles need no entry.
const Map OF_SONG_GENRE{
    {"Pop-Rock", "Pop"},
    {"Alt Pop", "Pop"},
    {"Disco", "Pop"},
    {"Afrobeat", "Pop"},
    {"R&B", "Pop"},
    {"K-Pop", "Pop"},
    {"Synth-pop", "Pop"},
    {"Dance-pop", "Pop"},
    {"Indie Pop", "Pop"},
    {"Hyperpop", "Pop"},
    {"Bubblegum Pop", "Pop"},
    {"City Pop", "Pop"},
    {"Dream Pop", "Pop"},
    {"Electropop", "Pop"},
    {"Punk Rock", "Rock"},
    {"Rap Rock", "Rock"},
    {"Grunge", "Rock"},
    {"Soft Rock", "Rock"},
    {"Alternative Rock", "Rock"},
    {"Indie Rock", "Rock"},
    {"Post-punk", "Rock"},
    {"Psychedelic Rock", "Rock"},
    {"Acid Rock", "Rock"},
    {"Space Rock", "Rock"},
    {"Stoner Rock", "Rock"},
    {"Garage Rock", "Rock"},
    {"Surf Rock", "Rock"},
    {"Progressive Rock", "Rock"},
    {"Art Rock", "Rock"},
    {"Krautrock", "Rock"},
    {"Pop Punk", "Rock"},
    {"Hardcore Punk", "Rock"},
    {"Emo", "Rock"},
    {"Shoegaze", "Rock"},
    {"Lo-fi", "Rock"},
    {"Indie Folk", "Rock"},
    {"Country Rap", "Country"},
    {"Bluegrass", "Country"},
    {"Americana", "Country"},
    {"Country Pop", "Country"},
    {"Outlaw Country", "Country"},
    {"Honky-tonk", "Country"},
    {"Red Dirt", "Country"},
    {"Bakersfield Sound", "Country"},
    {"Nu-Metal", "Metal"},
    {"Hard Rock", "Metal"},
    {"Glam Metal", "Metal"},
    {"Trap Metal", "Metal"},
    {"Death Metal", "Metal"},
    {"Black Metal", "Metal"},
    {"Metalcore", "Metal"},
    {"Rage Metal", "Metal"},
    {"Thrash Metal", "Metal"},
    {"Doom Metal", "Metal"},
    {"Industrial Metal", "Metal"},
    {"Power Metal", "Metal"},
    {"Experimental", "Jazz"},
    {"Bebop", "Jazz"},
    {"Smooth Jazz", "Jazz"},
    {"Jazz Fusion", "Jazz"},
    {"Acid Jazz", "Jazz"},
    {"Free Jazz", "Jazz"},
    {"Cool Jazz", "Jazz"},
    {"Nu Jazz", "Jazz"},
};

} // namespace

int indexOf(std::string_view genre) {
    auto found = std::find(LIST.begin(), LIST.end(), genre);
    return found == LIST.end() ? -1 : int(found - LIST.begin());
}

std::string_view chartGenre(std::string_view subgenre) {
    if (int index = indexOf(subgenre); index >= 0) return LIST[index];
    auto found = OF_SONG_GENRE.find(subgenre);
    return found == OF_SONG_GENRE.end() ? DEFAULT : found->second;
}

double multiplier(std::span<const Trend> trends, std::string_view genre) {
    double product = 1;
    for (const Trend& trend : trends)
        if (trend.genre == genre) product *= trend.mult;
    return product;
}

} // namespace game::genres
