#include "music/artist/abroad.h"

#include "engine/base/utf8.h"
#include "world/world/catalog.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <vector>

namespace game::artist::abroad {

namespace {

constexpr int64_t MODULUS = 2147483647;

struct Home {
    std::vector<std::string_view> cities, labels;
};
const world::catalog::PerCountry<Home>& homes() { // in the order of the catalogue; none in the United States
    static const world::catalog::PerCountry<Home> ALL{{
        {},
        {{"Tokyo", "Osaka", "Fukuoka", "Sapporo", "Nagoya", "Kyoto", "Yokohama"},
         {"Hoshizora Records", "Blue Crane Music", "Kawabe Sound", "Night Tram Tokyo"}},
        {{"London", "Manchester", "Birmingham", "Glasgow", "Bristol", "Leeds", "Liverpool", "Cardiff"},
         {"Saltbox Recordings", "Canal Street Music", "Hare & Lantern", "Grey Gull Records"}},
        {{"Berlin", "Hamburg", "Munich", "Cologne", "Frankfurt", "Stuttgart", "Leipzig", "Dresden"},
         {"Nachtbus Tonträger", "Hinterhof Musik", "Klangwerk Elbe", "Roter Kran Records"}},
        {{"Paris", "Marseille", "Lyon", "Toulouse", "Lille", "Bordeaux", "Nantes"},
         {"Disques du Canal", "Maison Tramontane", "Rue Violette"}},
        {{"Seoul", "Busan", "Incheon", "Daegu", "Gwangju"},
         {"Dalbit Entertainment", "NINE MOONS", "Hangang Sound"}},
        {{"Sao Paulo", "Rio de Janeiro", "Salvador", "Belo Horizonte", "Recife", "Porto Alegre", "Fortaleza"},
         {"Discos Maré Alta", "Som do Mirante", "Gravadora Ipê"}},
        {{"Toronto", "Montreal", "Vancouver", "Calgary", "Ottawa", "Winnipeg", "Halifax"},
         {"Red Canoe Records", "Northern Porch", "Érable Musique"}},
        {{"Sydney", "Melbourne", "Brisbane", "Perth", "Adelaide"},
         {"Tin Roof Records", "Southerly Sound", "Magpie Lane"}},
        {{"Mexico City", "Guadalajara", "Monterrey", "Tijuana", "Puebla"},
         {"Discos Jacaranda", "Luna de Barro", "Sonido Agave"}},
        {{"Madrid", "Barcelona", "Valencia", "Seville", "Bilbao", "Malaga"},
         {"Discos Levante", "Azotea Records", "La Farola Música"}},
        {{"Milan", "Rome", "Naples", "Turin", "Bologna", "Florence"},
         {"Dischi del Porto", "Lanterna Musica", "Cortile Records"}},
    }};
    return ALL;
}

} // namespace

profile_data::ArtistProfile generate(const Star& star) {
    namespace data = profile_data;
    int64_t state = (data::nameHash(star.name) + star.id * 977 + star.who * 13) % MODULUS;
    if (state <= 0) state += MODULUS - 1;
    auto draw = [&](size_t count) {
        state = state * 16807 % MODULUS;
        return std::min(size_t(double(state) / MODULUS * double(count)), count - 1);
    };
    auto pick = [&](std::span<const std::string_view> list, std::string_view none) {
        size_t drawn = draw(std::max<size_t>(1, list.size()));
        return std::string(list.empty() ? none : list[drawn]);
    };

    const Home& home = homes().at(star.country);
    data::ArtistProfile profile{.name = std::string(star.name), .genre = std::string(star.genre)};
    profile.city = pick(home.cities, "the capital");
    profile.label = pick(home.labels, "an independent label");
    profile.tag = pick(data::TAGS, "");
    profile.debut = star.year - star.power / 100 - int(draw(6));
    constexpr int WORDINGS = 4;
    int wording = int(draw(WORDINGS)) + 1;
    if (wording < WORDINGS) {
        profile.bio = data::bio(profile, wording);
        return profile;
    }
    std::string country = world::catalog::LIST[star.country].name.english, tag = engine::utf8::lower(profile.tag);
    profile.bio = profile.name + " is one of " + country + "'s biggest " + profile.genre + " acts, from " +
                  profile.city + ". Active since " + std::to_string(profile.debut) + ", a " + tag +
                  ", released through " + profile.label + ".";
    return profile;
}

} // namespace game::artist::abroad
