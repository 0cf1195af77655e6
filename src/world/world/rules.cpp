#include "world/world/rules.h"

#include <algorithm>
#include <cmath>

namespace game::world::rules {

const Country& get(size_t country) {
    static const std::array<Country, catalog::COUNT> ALL{{
        {"RAMA",
         "Recording Artists & Music Association",
         150,
         {{"GOLD", 500'000, 500'000}, {"PLATINUM", 1'000'000, 1'000'000}, {"DIAMOND", 10'000'000, 10'000'000}},
         12'000,
         0,
         0.12,
         0,
         0,
         1,
         0.3},
        {"JRSG",
         "Japan Record Sales Guild",
         1,
         {{"GOLD", 30'000'000, 100'000}, {"PLATINUM", 100'000'000, 250'000}, {"DIAMOND", 500'000'000, 1'000'000}},
         8'000,
         0.1,
         0.15,
         0,
         0.1,
         1.15,
         0.2},
        {"BRSB",
         "British Recorded Sound Board",
         100,
         {{"SILVER", 200'000, 60'000}, {"GOLD", 400'000, 100'000}, {"PLATINUM", 600'000, 300'000}},
         3'000,
         0.2,
         0.08,
         0,
         0,
         0.95,
         0.2},
        {"VDTM",
         "Verband Deutscher Tonträger und Musik",
         150,
         {{"GOLD", 200'000, 100'000}, {"PLATINUM", 400'000, 200'000}, {"DIAMOND", 1'000'000, 750'000}},
         2'500,
         0.07,
         0.08,
         0,
         0,
         0.95,
         0.158},
        {"CNDE",
         "Chambre Nationale du Disque et de l’Écoute",
         150,
         {{"GOLD", 100'000, 50'000}, {"PLATINUM", 200'000, 100'000}, {"DIAMOND", 333'000, 500'000}},
         2'500,
         0.055,
         0.08,
         0.15,
         0,
         0.9,
         0.15},
        {"KSMC",
         "Korea Song Measurement Council",
         1,
         {{"PLATINUM", 100'000'000, 250'000}, {"DIAMOND", 1'000'000'000, 1'000'000}},
         5'000,
         0.1,
         0.12,
         0.1,
         0.15,
         0.6,
         0.22},
        {"ABDM",
         "Associação Brasileira de Discos e Música",
         150,
         {{"GOLD", 20'000, 20'000}, {"PLATINUM", 40'000, 40'000}, {"DIAMOND", 160'000, 160'000}},
         4'000,
         0.05,
         0.06,
         0,
         0,
         0.4,
         0.25},
        {"CMAC",
         "Canadian Music Awards Council",
         150,
         {{"GOLD", 40'000, 40'000}, {"PLATINUM", 80'000, 80'000}, {"DIAMOND", 800'000, 800'000}},
         2'000,
         0.05,
         0.06,
         0.1,
         0,
         0.85,
         0.25},
        {"ARSA",
         "Australian Record Sales Authority",
         150,
         {{"GOLD", 35'000, 35'000}, {"PLATINUM", 70'000, 70'000}, {"DIAMOND", 500'000, 500'000}},
         3'500,
         0.1,
         0.06,
         0,
         0,
         0.9,
         0.3},
        {"AMDF",
         "Asociación Mexicana de Discos y Fonogramas",
         150,
         {{"GOLD", 30'000, 70'000}, {"PLATINUM", 60'000, 140'000}, {"DIAMOND", 300'000, 700'000}},
         2'500,
         0.08,
         0.05,
         0,
         0.1,
         0.45,
         0.25},
        {"CEMG",
         "Consejo Español de Música Grabada",
         150,
         {{"GOLD", 30'000, 20'000}, {"PLATINUM", 60'000, 40'000}, {"DIAMOND", 600'000, 400'000}},
         2'500,
         0.1,
         0.05,
         0.05,
         0,
         0.75,
         0.24},
        {"FIDM",
         "Federazione Italiana del Disco e della Musica",
         150,
         {{"GOLD", 50'000, 25'000}, {"PLATINUM", 100'000, 50'000}, {"DIAMOND", 1'000'000, 500'000}},
         2'500,
         0.1,
         0.05,
         0,
         0,
         0.75,
         0.3},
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
