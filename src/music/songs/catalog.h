// Who writes, who produces and where it is recorded: what can be hired for a song, and the styles it can have.
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace game::songs::catalog {

// What is hired: its score is shown behind the name, and `value` is what the song gains.
struct Hired {
    std::string_view label;
    int64_t price;
    double value;
};

inline constexpr std::array<Hired, 5> GHOSTWRITERS{{{"GHOSTWRITER (2)", 1'000, 2},
                                                    {"GHOSTWRITER (4.5)", 5'000, 4.5},
                                                    {"GHOSTWRITER (6.5)", 10'000, 6.5},
                                                    {"GHOSTWRITER (8)", 25'000, 8},
                                                    {"GHOSTWRITER (10)", 50'000, 10}}};

inline constexpr std::array<Hired, 11> PRODUCERS{{{"DUSTY CABLE (1.4)", 250, 1.4},
                                                  {"NIKO FADER (2.9)", 700, 2.9},
                                                  {"AUNT REVERB (4.1)", 1'850, 4.1},
                                                  {"OTTO KNOBS (6.3)", 3'900, 6.3},
                                                  {"BEA FLATLINE (7.7)", 8'500, 7.7},
                                                  {"VELVET ZOLTAN (8.6)", 15'600, 8.6},
                                                  {"LADY SIDECHAIN (9.3)", 31'000, 9.3},
                                                  {"DOC WAVEFORM (10)", 68'500, 10},
                                                  {"THE QUIET TWINS (12)", 500'000, 12},
                                                  {"MIDNIGHT FERRY (16)", 2'300'000, 16},
                                                  {"NOBODY FROM ROOM 6 (24)", 7'000'000, 24}}};

constexpr int sexOf(std::string_view producer) { // 1 is a man, 2 a woman
    for (std::string_view woman : {"AUNT", "BEA", "LADY", "NOBODY"})
        if (producer.starts_with(woman)) return 2;
    return 1;
}

// Behind the name of the LEGENDS STUDIO. The dearest promises a little more than it gives.
inline constexpr std::array<Hired, 4> STUDIOS{
    {{" (2.2)", 100, 2.2}, {" (4.8)", 850, 4.8}, {" (9.8)", 28'000, 9.8}, {" (12)", 95'000, 11}}};

inline constexpr std::array<std::string_view, 87> SUBGENRES{"Pop",
                                                            "Rock",
                                                            "Hip-Hop",
                                                            "Jazz",
                                                            "Metal",
                                                            "Country",
                                                            "Pop-Rock",
                                                            "Nu-Metal",
                                                            "Hard Rock",
                                                            "Punk Rock",
                                                            "Glam Metal",
                                                            "Punk Rap",
                                                            "Alt Rap",
                                                            "Emo Rap",
                                                            "Rap Rock",
                                                            "Pop-Rap",
                                                            "Alt Pop",
                                                            "Grunge",
                                                            "Soft Rock",
                                                            "Disco",
                                                            "Afrobeat",
                                                            "Gangsta Rap",
                                                            "Trap",
                                                            "Drill",
                                                            "Vudev Rap",
                                                            "Trap Metal",
                                                            "R&B",
                                                            "Country Rap",
                                                            "Experimental",
                                                            "Hardcore Rap",
                                                            "K-Pop",
                                                            "Synth-pop",
                                                            "Dance-pop",
                                                            "Indie Pop",
                                                            "Alternative Rock",
                                                            "Indie Rock",
                                                            "Post-punk",
                                                            "Conscious Rap",
                                                            "Phonk",
                                                            "Jersey Club",
                                                            "Bebop",
                                                            "Smooth Jazz",
                                                            "Jazz Fusion",
                                                            "Death Metal",
                                                            "Black Metal",
                                                            "Metalcore",
                                                            "Bluegrass",
                                                            "Americana",
                                                            "Country Pop",
                                                            "Psychedelic Rock",
                                                            "Acid Rock",
                                                            "Space Rock",
                                                            "Rage Rap",
                                                            "Rage Metal",
                                                            "Pop Punk",
                                                            "Hardcore Punk",
                                                            "Emo",
                                                            "Shoegaze",
                                                            "Lo-fi",
                                                            "Indie Folk",
                                                            "Stoner Rock",
                                                            "Garage Rock",
                                                            "Surf Rock",
                                                            "Progressive Rock",
                                                            "Art Rock",
                                                            "Krautrock",
                                                            "Cloud Rap",
                                                            "Boom Bap",
                                                            "Horrorcore",
                                                            "Mumble Rap",
                                                            "Thrash Metal",
                                                            "Doom Metal",
                                                            "Industrial Metal",
                                                            "Power Metal",
                                                            "Hyperpop",
                                                            "Bubblegum Pop",
                                                            "City Pop",
                                                            "Dream Pop",
                                                            "Electropop",
                                                            "Acid Jazz",
                                                            "Free Jazz",
                                                            "Cool Jazz",
                                                            "Nu Jazz",
                                                            "Outlaw Country",
                                                            "Honky-tonk",
                                                            "Red Dirt",
                                                            "Bakersfield Sound"};

} // namespace game::songs::catalog
