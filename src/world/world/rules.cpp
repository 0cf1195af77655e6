#include "world/world/rules.h"

#include <algorithm>
#include <cmath>

namespace game::world::rules {

const Country& get(size_t country) {
    static const std::array<Country, catalog::COUNT> ALL{{
        {.body = "RAMA",
         .full = "Recording Artists & Music Association",
         .songStreams = 150,
         .levels = {{"GOLD", 500'000, 500'000},
                    {"PLATINUM", 1'000'000, 1'000'000},
                    {"DIAMOND", 10'000'000, 10'000'000}},
         .visa = 12'000,
         .minReach = 0.12,
         .rate = 1,
         .withholding = 0.3},
        {.body = "JRSG",
         .full = "Japan Record Sales Guild",
         .songStreams = 1,
         .levels = {{"GOLD", 30'000'000, 100'000},
                    {"PLATINUM", 100'000'000, 250'000},
                    {"DIAMOND", 500'000'000, 1'000'000}},
         .visa = 8'000,
         .ticketTax = 0.1,
         .minReach = 0.15,
         .standards = 0.1,
         .rate = 1.15,
         .withholding = 0.2},
        {.body = "BRSB",
         .full = "British Recorded Sound Board",
         .songStreams = 100,
         .levels = {{"SILVER", 200'000, 60'000}, {"GOLD", 400'000, 100'000}, {"PLATINUM", 600'000, 300'000}},
         .visa = 3'000,
         .ticketTax = 0.2,
         .minReach = 0.08,
         .rate = 0.95,
         .withholding = 0.2},
        {.body = "VDTM",
         .full = "Verband Deutscher Tonträger und Musik",
         .songStreams = 150,
         .levels = {{"GOLD", 200'000, 100'000}, {"PLATINUM", 400'000, 200'000}, {"DIAMOND", 1'000'000, 750'000}},
         .visa = 2'500,
         .ticketTax = 0.07,
         .minReach = 0.08,
         .rate = 0.95,
         .withholding = 0.158},
        {.body = "CNDE",
         .full = "Chambre Nationale du Disque et de l’Écoute",
         .songStreams = 150,
         .levels = {{"GOLD", 100'000, 50'000}, {"PLATINUM", 200'000, 100'000}, {"DIAMOND", 333'000, 500'000}},
         .visa = 2'500,
         .ticketTax = 0.055,
         .minReach = 0.08,
         .quota = 0.15,
         .rate = 0.9,
         .withholding = 0.15},
        {.body = "KSMC",
         .full = "Korea Song Measurement Council",
         .songStreams = 1,
         .levels = {{"PLATINUM", 100'000'000, 250'000}, {"DIAMOND", 1'000'000'000, 1'000'000}},
         .visa = 5'000,
         .ticketTax = 0.1,
         .minReach = 0.12,
         .quota = 0.1,
         .standards = 0.15,
         .rate = 0.6,
         .withholding = 0.22},
        {.body = "ABDM",
         .full = "Associação Brasileira de Discos e Música",
         .songStreams = 150,
         .levels = {{"GOLD", 20'000, 20'000}, {"PLATINUM", 40'000, 40'000}, {"DIAMOND", 160'000, 160'000}},
         .visa = 4'000,
         .ticketTax = 0.05,
         .minReach = 0.06,
         .rate = 0.4,
         .withholding = 0.25},
        {.body = "CMAC",
         .full = "Canadian Music Awards Council",
         .songStreams = 150,
         .levels = {{"GOLD", 40'000, 40'000}, {"PLATINUM", 80'000, 80'000}, {"DIAMOND", 800'000, 800'000}},
         .visa = 2'000,
         .ticketTax = 0.05,
         .minReach = 0.06,
         .quota = 0.1,
         .rate = 0.85,
         .withholding = 0.25},
        {.body = "ARSA",
         .full = "Australian Record Sales Authority",
         .songStreams = 150,
         .levels = {{"GOLD", 35'000, 35'000}, {"PLATINUM", 70'000, 70'000}, {"DIAMOND", 500'000, 500'000}},
         .visa = 3'500,
         .ticketTax = 0.1,
         .minReach = 0.06,
         .rate = 0.9,
         .withholding = 0.3},
        {.body = "AMDF",
         .full = "Asociación Mexicana de Discos y Fonogramas",
         .songStreams = 150,
         .levels = {{"GOLD", 30'000, 70'000}, {"PLATINUM", 60'000, 140'000}, {"DIAMOND", 300'000, 700'000}},
         .visa = 2'500,
         .ticketTax = 0.08,
         .minReach = 0.05,
         .standards = 0.1,
         .rate = 0.45,
         .withholding = 0.25},
        {.body = "CEMG",
         .full = "Consejo Español de Música Grabada",
         .songStreams = 150,
         .levels = {{"GOLD", 30'000, 20'000}, {"PLATINUM", 60'000, 40'000}, {"DIAMOND", 600'000, 400'000}},
         .visa = 2'500,
         .ticketTax = 0.1,
         .minReach = 0.05,
         .quota = 0.05,
         .rate = 0.75,
         .withholding = 0.24},
        {.body = "FIDM",
         .full = "Federazione Italiana del Disco e della Musica",
         .songStreams = 150,
         .levels = {{"GOLD", 50'000, 25'000}, {"PLATINUM", 100'000, 50'000}, {"DIAMOND", 1'000'000, 500'000}},
         .visa = 2'500,
         .ticketTax = 0.1,
         .minReach = 0.05,
         .rate = 0.75,
         .withholding = 0.3},
    }};
    return ALL.at(country);
}

int64_t units(size_t country, bool albums, int64_t amount) {
    return albums ? amount : amount / get(country).songStreams;
}

int certRank(size_t country, bool albums, int64_t units) {
    int rank = 0, place = 0;
    for (const Level& level : get(country).levels) {
        int64_t least = albums ? level.albums : level.songs;
        if (units < least) break;
        place++;
        rank = place * 100;
        if (int64_t times = units / least; level.name == "PLATINUM" && times >= 2)
            rank += int(std::min<int64_t>(times, 99));
    }
    return rank;
}

Certified certLevel(size_t country, bool albums, int64_t units) {
    Certified reached;
    int place = 0;
    for (const Level& level : get(country).levels) {
        int64_t least = albums ? level.albums : level.songs;
        place++;
        if (units < least) continue;
        reached = {std::string(level.name), place * 100};
        if (int64_t times = units / least; level.name == "PLATINUM" && times >= 2)
            reached = {std::to_string(times) + "x PLATINUM", place * 100 + int(std::min<int64_t>(times, 99))};
    }
    return reached;
}

int visa(size_t country, size_t home) {
    auto union_ = [](size_t c) {
        std::string_view code = catalog::LIST[c].code;
        return code == "de" || code == "fr" || code == "es" || code == "it";
    };
    return country == home || (union_(country) && union_(home)) ? 0 : get(country).visa;
}

double contentFactor(size_t country, size_t home, int genre) {
    constexpr int HIP_HOP = 0, METAL = 4;
    double factor = country == home ? 1 : 1 - get(country).quota;
    return genre == HIP_HOP || genre == METAL ? factor * (1 - get(country).standards) : factor;
}

double payFactor(size_t country, size_t home) {
    const Country& rules = get(country);
    return country == home ? rules.rate : rules.rate * (1 - rules.withholding);
}

double tourFactor(const std::vector<size_t>& countries, const model::Reach& reach) {
    if (countries.empty()) return 1;
    double sum = 0;
    for (size_t c : countries) sum += std::sqrt(std::clamp(reach[c], 0.0, 1.0)) * (1 - get(c).ticketTax);
    return sum / double(countries.size());
}

} // namespace game::world::rules
