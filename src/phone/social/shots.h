// Pictures that people show of their days. Each caption brings its own: a place, or a thing on a ground of one
// colour, and sometimes what happens in front of it.
//
//     inline constexpr Shot FANS[] = {{"my cap has met the artist, i haven't", shots::CAPS}, ...};
//     inline constexpr Pool CAPTIONS = shots::captions<20>(FANS);
#pragma once

#include "core/pool.h"
#include "engine/value.h"

#include <functional>
#include <span>
#include <string>

namespace engine {
class Group;
}

namespace game::social::shots {

struct Shot {
    const char *caption, *place = nullptr, *before = nullptr; // pictures; none where nothing fits
};

// The first so many are drawn, the others are spare.
template <size_t SIZE, size_t ALL>
consteval Pool<SIZE, ALL - SIZE> captions(const Shot (&shots)[ALL]) {
    const char* lines[ALL];
    for (size_t i = 0; i < ALL; i++) lines[i] = shots[i].caption;
    return Pool<SIZE, ALL - SIZE>(lines);
}
Shot find(std::span<const Shot> shots, std::string_view caption); // without a place when it isn't among them

// Fills a group. What takes long when it is painted for the first time comes right after the screen's first
// picture, one thing a frame. `id` moves the frame a little.
void draw(engine::Ref<engine::Group> parent, double width, double height, const Shot& shot, int64_t id,
          const engine::Gradient& light);
// The same as a square around (x, y), with round corners.
void framed(engine::Group& parent, double x, double y, double size, const Shot& shot, int64_t id,
            const engine::Gradient& light);
void soon(const std::string& what, engine::Ref<engine::Group> place, std::function<void()> draw);

// ---- places

inline constexpr const char *STUDIO = "studio.jpg", *SET = "images/shoot/studio.jpg",
                            *CLUB = "images/shoot/club.jpg", *STADIUM = "images/shoot/stadium.jpg",
                            *STREETS = "images/shoot/streets.jpg", *TEMPLE = "images/shoot/abroad.jpg",
                            *ROAD = "images/shoot/desert.jpg", *BEACH = "images/shoot/beach.jpg",
                            *MANSION = "images/shoot/mansion.jpg", *CARAVAN = "images/houses/1.jpg",
                            *FLATS = "images/houses/2.jpg", *LAKE = "images/houses/3.jpg",
                            *COTTAGE = "images/houses/4.jpg", *TERRACE = "images/houses/5.jpg",
                            *HOUSE = "images/houses/6.jpg", *STOOPS = "images/houses/7.jpg",
                            *FARM = "images/houses/8.jpg", *LOFT = "images/houses/9.jpg",
                            *STILTS = "images/houses/11.jpg", *VILLA = "images/houses/12.jpg",
                            *ROOFS = "images/houses/14.jpg", *SNOW = "images/houses/20.jpg",
                            *HOTEL = "images/houses/26.jpg", *HILLS = "images/houses/39.jpg",
                            *CANAL = "images/houses/41.jpg", *PALACE = "images/houses/46.jpg",
                            *MOTORBIKE = "images/veh/3.jpg", *VAN = "images/veh/6.jpg", *BUS = "images/veh/20.jpg",
                            *BOAT = "images/veh/23.jpg", *SCOOTER = "images/veh/27.jpg",
                            *SAILS = "images/veh/42.jpg", *PLANE = "images/veh/34.jpg",
                            *TRAIN = "images/veh/35.jpg", *FERRY = "images/veh/46.jpg",
                            *SOCKS = "images/merch/4.jpg", *SHIRTS = "images/merch/5.jpg",
                            *HOODIES = "images/merch/6.jpg", *RECORDS = "images/merch/7.jpg",
                            *CAPS = "images/merch/9.jpg", *JACKET = "images/merch/10.jpg",
                            *SHOES = "images/merch/11.jpg", *POSTERS = "images/merch/12.jpg";
// ---- things
inline constexpr const char *TAPE = "images/cassette.png", *LETTER = "images/loveletter.png",
                            *NOTEBOOK = "images/notebook.png", *RADIO = "images/radioset.png",
                            *CAMERA = "images/snapshot.png", *TEA = "images/tea.png", *SAVINGS = "images/piggy.png";
// ---- before them
inline constexpr const char *MICROPHONE = "images/shoot/performance.png", *CROWD = "images/shoot/social.png",
                            *CONFETTI = "images/shoot/party.png", *CLAPPER = "images/shoot/story.png",
                            *DANCERS = "images/shoot/dancers.png";

} // namespace game::social::shots
