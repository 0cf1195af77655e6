#include "character/strangers/model.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <span>
#include <vector>

namespace game::strangers {

namespace {

constexpr std::array<std::string_view, 34> WOMEN{
    "Marisol Brandt",      "Ines Okonjo",          "Tamsin Rowe",     "Yuki Hartmann",   "Zofia Wren",
    "Noor Castellan",      "Odile Marchetti",      "Priya Lindqvist", "Bianca Oyelaran", "Freya Mbeki-Holt",
    "Carmen Sato",         "Leilani Voss",         "Renée Abara",     "Sunniva Pacheco", "Thandi Kowalczyk",
    "Mirela Fontes",       "Anouk Delacroix-Shaw", "Halima Strand",   "Jolie Petrakis",  "Kirsten Nakamura",
    "Dalia Whitlock",      "Esme Quintero",        "Vera Adeyemi",    "Saoirse Lund",    "Paloma Reinholt",
    "Ginevra Tanaka",      "Mei-Lin Torrance",     "Amara Holloway",  "Rosalind Okafor", "Teodora Vance",
    "Nadia Ferreira-Blum", "Uma Castellanos",      "Willa Moreau",    "Xiomara Field"};
constexpr std::array<std::string_view, 34> MEN{
    "Tobias Achebe",    "Mateo Lindgren",  "Kwame Sorensen", "Dario Whitfield",    "Emeka Larsson",
    "Jonas Villareal",  "Ravi Montclair",  "Soren Balogun",  "Luca Penhallow",     "Hugo Takahashi",
    "Anselm Diop",      "Caleb Marchand",  "Yusuf Hallgren", "Bastian Moreno",     "Idris Calloway",
    "Nikolai Brandao",  "Oskar Nwosu",     "Pavel Sandoval", "Rafael Thornbury",   "Silas Okoro",
    "Teo Lindholm",     "Viktor Almeida",  "Wesley Kamara",  "Andrej Pruitt",      "Desmond Ikeda",
    "Felix Barrientos", "Gael Hawthorne",  "Hamish Oduya",   "Ilya Castaneda",     "Jamal Fairweather",
    "Kenji Rasmussen",  "Lorenzo Adebayo", "Magnus Trevino", "Nico Abernathy-Cruz"};
constexpr std::array<std::string_view, 22> NONBINARY{
    "Sage Whitmore-Ito", "River Adomako",  "Quinn Salcedo",   "Robin Eriksen",  "Indigo Marsh", "Ash Villanueva",
    "Remy Okoye",        "Marlowe Finch",  "Emerson Tadesse", "Lux Hernandez",  "Onyx Bergman", "Briar Nakata",
    "Phoenix Aldaine",   "Jules Mbatha",   "Rowan Castile",   "Skyler Moravec", "Ari Lindahl",  "Frankie Osei",
    "Moss Delgado",      "Kit Vandermeer", "Toni Arslan",     "Wren Baptiste"};
constexpr std::array<std::string_view, 7> CELEBRITY_WOMEN{"Lola Vermillion", "Gia Starling", "Coco Belmondo",
                                                          "Mimi Valentia",   "Roxy Delorme", "Kiki Sapphira",
                                                          "Bibi Monarque"};
constexpr std::array<std::string_view, 6> CELEBRITY_MEN{"Rex Goldwyn-Vale",  "Dex Marquise",  "Zane Monteroy",
                                                        "Jet Valentino-Ray", "Ace Bellamore", "Max Diamante"};
constexpr std::array<std::string_view, 3> CELEBRITY_NONBINARY{"Bly Lumière", "Zed Aurelio", "Nyx Glamoroso"};

// Words of artists' names that say who is meant: "Stella Sparkplug", "Brass Button Barry", "King Mothball".
constexpr std::string_view HER_WORDS =
    "Alba Amara Aoi Araminta Auntie Autumn Bella Bernice Bianca Bibi Bonnie Camille Carla Chiara Clara "
    "Clementine Cleo Coco Cora Coral Cornelia Daphne Darlene Delilah Delphine Dolly Duchess Earlene "
    "Elodie Esme Fatima Faye Fiona Fleur Flora Gabi Giada Gigi Gloria Grandma Greta Hazel Holly Imani "
    "Imogen Ingrid Isolde Ivy Jenny Jolene June Juno Kalinda Kaya Kendra Kiki Kitty Lady Lena Lina Lottie "
    "Luana Luann Lucille Luna Mabel Madam Madame Madge Maisie Mama Marietta Marigold Marina Marlene "
    "Maxine Mila Mimi Mirabel Miss Nanette Naomi Nelly Nerea Nia Nora Odessa Odette Olive Opal Opaline "
    "Pauline Penny Petra Pilar Pippa Posy Priya Prudence Queen Ramona Renée Rhoda Rosie Rowena Roz Ruby "
    "Ruth Ruthie Sadie Saskia Savannah Selma Seo-ah Simone Sofía Soleil Stella Sue Synthia Tabby Tabitha "
    "Tanya Tasha Tess Tessa Thelma Tilly Trudy Ulla Una Valentina Valeria Vera Viola Violet Wanda "
    "Wilhelmina Willa Willow Winnie Ximena Yara Yuna Zadie Zara Zazie Zenobia Zoë Éloïse";
constexpr std::string_view HIS_WORDS =
    "Abe Abel Alonzo Ambrose Barnabas Barnaby Baron Barry Bartholomew Basil Ben Benji Bobby Boone Bruno "
    "Buck Caesar Callum Calvin Caspian Cato Charlie Cicero Clarence Claude Clyde Cody Colin Colt Cosmo "
    "Cyril Dario Darius Desmond Dexter Do-yun Don Ed Elijah Elio Elliot Emmett Ephraim Fabian Felix "
    "Gerald Gideon Grandfather Greg Gulliver Hank Harlan Hector Hubert Hugo Ignatius Iker Irv Isaiah Ivan "
    "Jasper Jonah Jonas Jonty Julius King Kofi Lazlo Leander Leo Leon Leopold Leroy Linus Malik Marcus "
    "Mateo Miles Milo Mister Mortimer Moses Nassim Nestor Nico Nolan Omar Orson Oscar Otis Otto Pablo "
    "Papi Paul Percy Pete Philbert Prince Quentin Ray Reggie Reuben Ricky Rico Roscoe Rufus Rutherford "
    "Sam Señor Sid Silas Sir Sonny Teddy Tetsuo Theo Thiago Tobi Ty Tyrell Ulysses Uncle Virgil Wade "
    "Wallace Walt Wendell Wes Wilbur Winston Yorick Zachary Zeke";

std::vector<std::string_view> words(std::string_view text) {
    std::vector<std::string_view> found;
    for (size_t from = 0, to = 0; from < text.size(); from = to + 1) {
        to = std::min(text.find(' ', from), text.size());
        found.push_back(text.substr(from, to - from));
    }
    return found;
}

std::string_view first(std::string_view name) { return name.substr(0, name.find(' ')); }

using Names = std::span<const std::string_view>;
Names pool(Gender gender, bool celebrity) {
    switch (gender) {
    case Gender::WOMAN: return celebrity ? Names(CELEBRITY_WOMEN) : Names(WOMEN);
    case Gender::MAN: return celebrity ? Names(CELEBRITY_MEN) : Names(MEN);
    default: return celebrity ? Names(CELEBRITY_NONBINARY) : Names(NONBINARY);
    }
}
constexpr std::array GENDERS{Gender::WOMAN, Gender::MAN, Gender::NONBINARY};

constexpr std::array<std::string_view, 46> JOBS{"Photographer",
                                                "Fashion designer",
                                                "DJ",
                                                "Barista",
                                                "Nurse",
                                                "Dancer",
                                                "Stylist",
                                                "Film editor",
                                                "Chef",
                                                "Personal trainer",
                                                "Painter",
                                                "Journalist",
                                                "Model",
                                                "Podcaster",
                                                "Producer",
                                                "Skater",
                                                "Lawyer",
                                                "Bartender",
                                                "Architect",
                                                "Tattoo artist",
                                                "Pilot",
                                                "Teacher",
                                                "Florist",
                                                "Game designer",
                                                "Paramedic",
                                                "Sneaker reseller",
                                                "Makeup artist",
                                                "Vet",
                                                "Software engineer",
                                                "Surgeon",
                                                "Sommelier",
                                                "Marine biologist",
                                                "Firefighter",
                                                "Ballet teacher",
                                                "Real estate agent",
                                                "Session drummer",
                                                "Gallery owner",
                                                "Yoga instructor",
                                                "Astronomer",
                                                "Restaurant owner",
                                                "Social worker",
                                                "Comedian",
                                                "Translator",
                                                "Mechanic",
                                                "Retired teacher",
                                                "Wine maker"};
constexpr std::array<std::string_view, 34> TRAITS{"Loves live shows",
                                                  "Hates drama",
                                                  "Big on loyalty",
                                                  "Night owl",
                                                  "Foodie",
                                                  "Always up for an adventure",
                                                  "Collects vinyl",
                                                  "Runs at dawn",
                                                  "Terrible at texting",
                                                  "Allergic to small talk",
                                                  "Cooks for everyone",
                                                  "Never on time",
                                                  "Sings in the shower",
                                                  "Reads in three languages",
                                                  "Hates being photographed",
                                                  "Dreams of a farm",
                                                  "Loves road trips",
                                                  "Secretly shy",
                                                  "Knows every lyric",
                                                  "Laughs too loud",
                                                  "Has two cats",
                                                  "Plays chess online",
                                                  "Volunteers on weekends",
                                                  "Speaks their mind",
                                                  "Old soul",
                                                  "Gym every morning",
                                                  "Plant parent",
                                                  "Divorced, no regrets",
                                                  "Has a teenage kid",
                                                  "Grandkids on the fridge",
                                                  "Into astrology",
                                                  "Never misses a festival",
                                                  "Quietly funny",
                                                  "Big family dinners"};
constexpr std::array<std::string_view, 6> CELEBRITY_JOBS{"Pop star", "Actor",    "Supermodel",
                                                         "Singer",   "Producer", "Athlete"};
constexpr std::array<std::string_view, 4> CELEBRITY_TRAITS{"Followed by millions", "Paparazzi bait",
                                                           "Never out of the tabs", "A-list"};
constexpr std::array<std::string_view, 6> LOOKING{"Something serious", "Something casual",  "New friends first",
                                                  "Not sure yet",      "Marriage material", "Someone to tour with"};

int64_t hashBy(std::string_view text, int64_t modulus) {
    int64_t h = 0;
    for (char c : text) h = (h * 31 + uint8_t(c)) % modulus;
    return h;
}
int64_t tasteHash(std::string_view text) { return hashBy(text, 1'000'003); }

// What takes years: nobody has grandchildren at 22.
int earliestAge(std::string_view text) {
    constexpr std::pair<std::string_view, int> FROM[]{{"Retired teacher", 58},
                                                      {"Grandkids on the fridge", 48},
                                                      {"Has a teenage kid", 36},
                                                      {"Surgeon", 32},
                                                      {"Divorced, no regrets", 29},
                                                      {"Restaurant owner", 28},
                                                      {"Gallery owner", 28},
                                                      {"Astronomer", 27},
                                                      {"Marine biologist", 25},
                                                      {"Architect", 25},
                                                      {"Lawyer", 25},
                                                      {"Vet", 25},
                                                      {"Pilot", 23},
                                                      {"Teacher", 23},
                                                      {"Social worker", 22},
                                                      {"Wine maker", 22},
                                                      {"Sommelier", 22},
                                                      {"Old soul", 22}};
    auto found = std::ranges::find(FROM, text, &std::pair<std::string_view, int>::first);
    return found == std::end(FROM) ? 18 : found->second;
}

template <class List>
std::string at(const List& list, int64_t index, int age) {
    size_t place = size_t(index % int64_t(list.size()));
    while (earliestAge(list[place]) > age) place = (place + 1) % list.size();
    return std::string(list[place]);
}

} // namespace

const InterestDef& interestOf(std::string_view key) {
    auto found = std::ranges::find(INTERESTS, key, &InterestDef::key);
    return found == INTERESTS.end() ? INTERESTS.front() : *found;
}
const AgeRangeDef& rangeOf(int index) {
    return AGE_RANGES[index >= 1 && index <= int(AGE_RANGES.size()) ? size_t(index - 1) : 0];
}

int64_t hash(std::string_view text) { return hashBy(text, 2'147'483'647); }

Gender genderOf(std::string_view name) {
    static const std::map<std::string_view, Gender> KNOWN = [] {
        std::map<std::string_view, Gender> known;
        for (Gender gender : GENDERS)
            for (bool celebrity : {false, true})
                for (std::string_view each : pool(gender, celebrity)) known[each] = gender;
        for (std::string_view word : words(HER_WORDS)) known[word] = Gender::WOMAN;
        for (std::string_view word : words(HIS_WORDS)) known[word] = Gender::MAN;
        return known;
    }();
    if (auto found = KNOWN.find(name); found != KNOWN.end()) return found->second;
    for (Gender gender : GENDERS) {
        Names names = pool(gender, false);
        std::string_view family = name.substr(first(name).size());
        if (std::ranges::find(names, first(name), first) != names.end() &&
            std::ranges::any_of(names,
                                [&](std::string_view each) { return each.substr(first(each).size()) == family; }))
            return gender;
    }
    for (std::string_view word : words(name))
        if (auto found = KNOWN.find(word); found != KNOWN.end()) return found->second;
    int64_t digit = hash(name) % 10;
    return digit <= 3 ? Gender::WOMAN : digit <= 7 ? Gender::MAN : Gender::NONBINARY;
}

Gender playerGender(int sex) { return sex == 2 ? Gender::WOMAN : Gender::MAN; }

std::string_view pronouns(Gender gender) {
    return gender == Gender::WOMAN ? "she/her" : gender == Gender::MAN ? "he/him" : "they/them";
}

std::string_view orientation(std::string_view name, Gender player) {
    using List = std::span<const std::string_view>;
    static constexpr std::array<std::string_view, 5> STRAIGHT{"Straight", "Straight", "Straight", "Bi", "Pan"},
        LESBIAN{"Lesbian", "Lesbian", "Bi", "Pan", "Queer"}, GAY{"Gay", "Gay", "Bi", "Pan", "Queer"};
    static constexpr std::array<std::string_view, 3> OPEN{"Queer", "Pan", "Bi"};
    Gender own = genderOf(name);
    if (player == Gender::NONBINARY) return "Queer";
    List list = own == Gender::NONBINARY ? List(OPEN)
                : own != player          ? List(STRAIGHT)
                : own == Gender::WOMAN   ? List(LESBIAN)
                                         : List(GAY);
    return list[size_t(hash(name) / 7 % int64_t(list.size()))];
}

std::string_view lookingFor(std::string_view name) { return LOOKING[size_t(hash(name) / 13 % 6)]; }

int age(int64_t seed, const AgeRangeDef& range, bool celebrity) {
    int min = range.min, max = range.max;
    if (celebrity && std::max(min, 20) <= std::min(max, 45)) {
        min = std::max(min, 20);
        max = std::min(max, 45);
    }
    double part = double(seed * 2'654'435'761 % 1000) / 1000;
    if (max - min >= 20) part = std::pow(part, 1.6); // wide ranges lean young
    return min + int(std::floor(part * (max - min + 1)));
}

// A first name and a family's, so that next week's people are others. Stars have made theirs up.
std::string pickName(int64_t seed, const InterestDef& interest, bool celebrity) {
    std::vector<Names> pools;
    for (Gender gender : GENDERS)
        if (interest.genders[size_t(gender)])
            pools.insert(pools.end(), gender == Gender::NONBINARY ? 1 : 4, pool(gender, celebrity));
    Names names = pools[size_t(seed * 7919 % int64_t(pools.size()))];
    std::string_view name = names[size_t((seed / 3 * 104'729 + seed) % int64_t(names.size()))];
    if (celebrity) return std::string(name);
    constexpr int64_t DECK = 13; // from one of a deck to the next: nobody brings a cousin
    std::string_view family = names[size_t((seed / DECK + seed % DECK * 5) % int64_t(names.size()))];
    return std::string(first(name)) + std::string(family.substr(first(family).size()));
}

bool canConceive(Gender a, Gender b) { return a != b && a != Gender::NONBINARY && b != Gender::NONBINARY; }

int tasteOf(std::string_view name, bool celebrity) {
    constexpr std::array<int, 4> TASTE{1, 2, 2, 3};
    return celebrity ? 3 : TASTE[size_t(tasteHash(name) % 4)];
}

int compat(std::string_view a, std::string_view b) {
    if (b < a) std::swap(a, b);
    return 40 + int(tasteHash(std::string(a) + "|" + std::string(b)) % 56);
}

Person pickPerson(int64_t seed, const InterestDef& interest, const AgeRangeDef& range) {
    std::string name(pickName(seed, interest));
    int64_t k = hash(name) % 997;
    int old = age(seed, range);
    return {name, at(JOBS, seed * 31 + k, old), at(TRAITS, seed * 17 + k, old), old};
}

Person onlinePerson(int64_t seed, bool celebrity, const InterestDef& interest, const AgeRangeDef& range) {
    std::string name(pickName(seed, interest, celebrity));
    int64_t h = hash(name) % 997 + 1;
    Person person{
        name, "", "", age(seed, range, celebrity), celebrity, celebrity ? 300'000 + seed * 9'973 % 400'000 : 0};
    if ((seed * 17 + h) % 100 < (celebrity ? 4 : 8)) person.std = "chlamydia";
    person.job = celebrity ? at(CELEBRITY_JOBS, seed * 31 + h, person.age) : at(JOBS, seed * 31 + h, person.age);
    person.trait =
        celebrity ? at(CELEBRITY_TRAITS, seed * 53 + h, person.age) : at(TRAITS, seed * 53 + h, person.age);
    return person;
}

Person beforeTheInternet(Person person) {
    constexpr std::pair<std::string_view, std::string_view> THEN[]{
        {"Podcaster", "Journalist"},
        {"Game designer", "Painter"},
        {"Sneaker reseller", "Stylist"},
        {"Software engineer", "Translator"},
        {"Terrible at texting", "Never on time"},
        {"Plays chess online", "Reads in three languages"}};
    for (std::string* text : {&person.job, &person.trait})
        if (auto found = std::ranges::find(THEN, *text, &std::pair<std::string_view, std::string_view>::first);
            found != std::end(THEN))
            *text = found->second;
    return person;
}

} // namespace game::strangers
