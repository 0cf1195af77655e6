#include "world/world/catalog.h"

#include "core/game.h"
#include "core/i18n/i18n.h"

#include <algorithm>

namespace game::world::catalog {

const std::array<Country, COUNT> LIST{{
    {"us", 39, -98, "images/flag/us.png", 1, Continent::AMERICAS, {1.3, 1, 0.9, 1.4, 0.7, 0.8}, "United States"},
    {"jp", 36, 138, "images/flag/jp.png", 0.42, Continent::ASIA, {0.7, 1.5, 1.2, 0.3, 1, 1.3}, "Japan"},
    {"gb", 54, -2, "images/flag/en.png", 0.3, Continent::EUROPE, {1, 1.2, 1.3, 0.4, 0.9, 0.9}, "United Kingdom"},
    {"de", 51, 10, "images/flag/de.png", 0.3, Continent::EUROPE, {1, 1, 1.3, 0.4, 1.5, 0.9}, "Germany"},
    {"fr", 46, 2, "images/flag/fr.png", 0.2, Continent::EUROPE, {1.4, 1.1, 0.8, 0.3, 0.7, 1.1}, "France"},
    {"kr", 36, 128, "images/flag/kr.png", 0.15, Continent::ASIA, {1.2, 1.6, 0.7, 0.2, 0.5, 0.7}, "South Korea"},
    {"br", -10, -52, "images/flag/br.png", 0.13, Continent::AMERICAS, {1.1, 1.3, 0.9, 0.6, 1, 0.8}, "Brazil"},
    {"ca", 56, -106, "images/flag/ca.png", 0.12, Continent::AMERICAS, {1.2, 1.1, 1, 1.2, 0.8, 0.8}, "Canada"},
    {"au", -25, 134, "images/flag/au.png", 0.1, Continent::ASIA, {1.1, 1.2, 1.1, 1.1, 0.8, 0.7}, "Australia"},
    {"mx", 23, -102, "images/flag/mx.png", 0.09, Continent::AMERICAS, {1, 1.4, 0.9, 0.6, 0.7, 0.6}, "Mexico"},
    {"es", 40, -4, "images/flag/es.png", 0.08, Continent::EUROPE, {1, 1.3, 0.9, 0.3, 0.7, 0.8}, "Spain"},
    {"it", 42, 12, "images/flag/it.png", 0.08, Continent::EUROPE, {1.1, 1.3, 1, 0.3, 0.8, 0.9}, "Italy"},
}};

const PerCountry<std::array<Star, 8>> LOCAL_STARS{{
    {},
    {{{"Aoi Mizukawa", 1, 840},
      {"KAZE NO ATO", 2, 740},
      {"Rin Hoshida", 1, 650},
      {"Tetsuo Kanbe Trio", 5, 520},
      {"MC Suzume", 0, 460},
      {"IRON KITSUNE", 4, 420},
      {"Yuna Shirase", 1, 360},
      {"The Paper Cranes", 2, 300}}},
    {{{"Imogen Vale", 1, 820},
      {"The Saltmarsh Kings", 2, 760},
      {"Kano Briggs", 0, 690},
      {"Tin Pavilion", 2, 540},
      {"Rosie Thackray", 1, 470},
      {"Callum Wrenfield", 1, 380},
      {"GRAVE ORCHARD", 4, 330},
      {"Lady Stockwell", 0, 280}}},
    {{{"Lina Falkenrot", 1, 760},
      {"EISENWALD", 4, 720},
      {"Kaya Dreiklang", 0, 610},
      {"Jonas Abendschein", 1, 520},
      {"Die Nachtfahrer", 2, 440},
      {"STAHLGEBET", 4, 400},
      {"MC Asphalt", 0, 330},
      {"Greta Blau Quartett", 5, 260}}},
    {{{"Camille Vautrin", 1, 740},
      {"Nassim Éclipse", 0, 720},
      {"Lady Bitume", 0, 600},
      {"Les Rues Vides", 2, 480},
      {"Éloïse Marchand", 1, 430},
      {"Quartet Bellerive", 5, 360},
      {"DJ Tramontane", 0, 320},
      {"Simone Azur", 5, 250}}},
    {{{"HALO8", 1, 860},
      {"MIRAE", 1, 800},
      {"Seo-ah Yoon", 1, 680},
      {"JAYBIT", 0, 560},
      {"KID HAN", 0, 480},
      {"STARLINE", 1, 420},
      {"Do-yun Park", 1, 360},
      {"Blue Seoul Trio", 5, 280}}},
    {{{"Luana Serrano", 1, 760},
      {"MC Trovão", 0, 700},
      {"Gabi Maré", 1, 560},
      {"Rei do Asfalto", 0, 500},
      {"Thiago Solar", 1, 430},
      {"Pedra Quente", 2, 360},
      {"Dupla Boa Estrada", 3, 310},
      {"Marina Brisa", 5, 260}}},
    {{{"Elodie Frost", 1, 700},
      {"Northside Theo", 0, 640},
      {"Wade Mercer", 3, 520},
      {"The Lake Effect", 2, 450},
      {"Noa Lachance", 1, 400},
      {"Maple & Rust", 2, 330},
      {"Jolene Harrow", 3, 300},
      {"Oscar Tremblay Trio", 5, 240}}},
    {{{"Tilly Banksia", 1, 680},
      {"Southern Static", 2, 600},
      {"Clancy Rourke", 3, 520},
      {"The Dry Creek Band", 2, 460},
      {"Dusty Malone", 3, 400},
      {"Indi Wilder", 1, 340},
      {"Surf Cathedral", 2, 300},
      {"MC Wattle", 0, 250}}},
    {{{"Valeria Luna Roja", 1, 720},
      {"Los Hijos del Desierto", 3, 640},
      {"Dani Cenote", 1, 560},
      {"El Poeta 33", 0, 480},
      {"Sofía Marea", 1, 420},
      {"Banda Cerro Alto", 3, 360},
      {"Iker Solano", 1, 310},
      {"Piedra Volcán", 2, 260}}},
    {{{"Alba Triana", 1, 700},
      {"Niño Candela", 0, 620},
      {"Los Días Raros", 2, 500},
      {"Carla Vermut", 1, 450},
      {"Mateo Brisas", 1, 400},
      {"La Jara", 0, 340},
      {"Cuarteto Sacromonte", 5, 280},
      {"Nerea Sal", 1, 240}}},
    {{{"Chiara Lumen", 1, 710},
      {"Elio Tramonto", 1, 600},
      {"Capo Riva", 0, 560},
      {"Le Ombre Lunghe", 2, 480},
      {"Giada Neve", 1, 410},
      {"Vento di Porto", 2, 350},
      {"Zeno 99", 0, 300},
      {"Quartetto Laguna", 5, 240}}},
}};

const std::array<City, 46> CITIES{{{"Los Angeles", "us", 34.1, -118.2, 1},
                                   {"New York", "us", 40.7, -74, 0.95},
                                   {"Atlanta", "us", 33.7, -84.4, 0.8},
                                   {"Chicago", "us", 41.9, -87.6, 0.6},
                                   {"Houston", "us", 29.8, -95.4, 0.55},
                                   {"Nashville", "us", 36.2, -86.8, 0.4},
                                   {"Miami", "us", 25.8, -80.2, 0.45},
                                   {"Detroit", "us", 42.3, -83, 0.35},
                                   {"Toronto", "ca", 43.7, -79.4, 1},
                                   {"Montreal", "ca", 45.5, -73.6, 0.6},
                                   {"Vancouver", "ca", 49.3, -123.1, 0.55},
                                   {"London", "gb", 51.5, -0.1, 1},
                                   {"Manchester", "gb", 53.5, -2.2, 0.45},
                                   {"Birmingham", "gb", 52.5, -1.9, 0.35},
                                   {"Glasgow", "gb", 55.9, -4.3, 0.3},
                                   {"Berlin", "de", 52.5, 13.4, 1},
                                   {"Hamburg", "de", 53.6, 10, 0.6},
                                   {"Munich", "de", 48.1, 11.6, 0.6},
                                   {"Cologne", "de", 50.9, 7, 0.45},
                                   {"Paris", "fr", 48.9, 2.35, 1},
                                   {"Marseille", "fr", 43.3, 5.4, 0.5},
                                   {"Lyon", "fr", 45.8, 4.8, 0.45},
                                   {"Madrid", "es", 40.4, -3.7, 1},
                                   {"Barcelona", "es", 41.4, 2.2, 0.9},
                                   {"Valencia", "es", 39.5, -0.4, 0.4},
                                   {"Milan", "it", 45.5, 9.2, 1},
                                   {"Rome", "it", 41.9, 12.5, 0.9},
                                   {"Naples", "it", 40.9, 14.3, 0.5},
                                   {"Sao Paulo", "br", -23.5, -46.6, 1},
                                   {"Rio de Janeiro", "br", -22.9, -43.2, 0.8},
                                   {"Belo Horizonte", "br", -19.9, -43.9, 0.4},
                                   {"Salvador", "br", -13, -38.5, 0.4},
                                   {"Tokyo", "jp", 35.7, 139.7, 1},
                                   {"Osaka", "jp", 34.7, 135.5, 0.6},
                                   {"Fukuoka", "jp", 33.6, 130.4, 0.3},
                                   {"Sapporo", "jp", 43.1, 141.4, 0.3},
                                   {"Seoul", "kr", 37.6, 127, 1},
                                   {"Busan", "kr", 35.2, 129.1, 0.45},
                                   {"Incheon", "kr", 37.5, 126.7, 0.3},
                                   {"Sydney", "au", -33.9, 151.2, 1},
                                   {"Melbourne", "au", -37.8, 145, 0.9},
                                   {"Brisbane", "au", -27.5, 153, 0.45},
                                   {"Perth", "au", -31.95, 115.9, 0.35},
                                   {"Mexico City", "mx", 19.4, -99.1, 1},
                                   {"Guadalajara", "mx", 20.7, -103.3, 0.5},
                                   {"Monterrey", "mx", 25.7, -100.3, 0.45}}};

int indexOf(std::string_view code) {
    auto found = std::ranges::find(LIST, code, &Country::code);
    return found == LIST.end() ? -1 : int(found - LIST.begin());
}

const Country* get(std::string_view code) {
    int index = indexOf(code);
    return index < 0 ? nullptr : &LIST[size_t(index)];
}

std::string name(const std::string& code, int language) {
    const Country* country = get(code);
    return country ? country->name.in(language) : code;
}

std::string within(const std::string& code) {
    constexpr i18n::TextOf<"country"> STATES = "the United States"; // German: "in den USA"
    if (code == "us") return STATES;
    return (globals.L == i18n::ENGLISH && code == "gb" ? "the " : "") + name(code);
}

std::string_view defaultHome(int language) {
    constexpr int PORTUGUESE = 3, ITALIAN = 7;
    constexpr std::string_view HOMES[] = {"br", "de", "fr", "es", "it"};
    return language >= PORTUGUESE && language <= ITALIAN ? HOMES[language - PORTUGUESE] : "us";
}

} // namespace game::world::catalog
