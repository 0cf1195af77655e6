/*
 * Turns the bare values of an offer's row into the words, pictures and figures of its card.
 * describe() asks the catalogue first and falls back on classic(), which works from a fixed table.
 * Either card then passes through the same later steps: words from before the internet, this
 * week's variant of the text, and the group. Nothing is stored or drawn at random, so the same
 * arguments give the same card.
 */
#include "week/actions/describe.h"

#include "core/numbers.h"
#include "justice/prison/strings.h"
#include "week/actions/early.h"
#include "week/actions/strings.h"

#include <map>
#include <vector>

namespace game::actions {

namespace {

// Filled by position, so the order of the fields must match the table below. Name and title differ
// only for FIGHT.
struct Classic {
    strings::Name name;
    strings::Text title;
    const char *thing, *place; // its pictures
    strings::Text text;
};
// KILLING must stay in this table, because classic() falls back on it with at(), which throws when
// the key is absent. The text of CONCERT stops in mid-sentence since classic() adds the city and
// the full stop. HEARING and ESCAPE have no text, and their names are replaced by those of the
// prison strings.
const std::map<int, Classic> CLASSIC_OFFERS = {
    {DEALING,
     {"DRUG DEALING", "DRUG DEALING", "a4.png", "shoot/streets.jpg",
      "Selling drugs. Don't get caught by the police."}},
    {ROBBERY,
     {"ROBBERY", "ROBBERY", "safe.png", "shoot/streets.jpg", "In, out, gone. If the alarm doesn't go off first."}},
    {BEATS,
     {"SELLING BEATS", "SELLING BEATS", "cassette.png", "houses/7.jpg",
      "A rapper from around the corner wants your beats."}},
    {LYRICS,
     {"WRITING LYRICS", "WRITING LYRICS", "notebook.png", "houses/14.jpg",
      "Somebody needs words for a song and doesn't have any."}},
    {CONCERT,
     {"CONCERT", "CONCERT", "a6.png", "shoot/club.jpg",
      "A club has a free evening and wants you on its stage. You would play in"}},
    {TELEVISION,
     {"TV SHOW", "TV SHOW", "a3.png", "shoot/studio.jpg",
      "A morning show wants you on its sofa: one song, three questions, much make-up."}},
    {FIGHT,
     {"FREAK FIGHT", "MMA FIGHT", "a5.png", "shoot/stadium.jpg",
      "Two people, one cage and a sold-out hall. You train for twelve weeks first."}},
    {BAIL,
     {"BAIL", "BAIL", "a7.png", "courtroom.jpg",
      "Your lawyer has asked the judge. With enough money on the table you could be out next week."}},
    {TROLLING,
     {"TROLLING", "TROLLING", "flame.png", "shoot/streets.jpg",
      "Pick a fight with strangers on the internet. It costs nothing but your evening."}},
    {BILLBOARD,
     {"BILLBOARD", "BILLBOARD", "a8.png", "shoot/streets.jpg",
      "Your face, ten metres high, above the busiest crossing in town."}},
    {FAN_MEETING,
     {"FAN MEETING", "FAN MEETING", "loveletter.png", "shoot/club.jpg",
      "An afternoon of selfies, hugs and homemade presents."}},
    {CHARITY,
     {"CHARITY EVENT", "CHARITY EVENT", "piggy.png", "shoot/mansion.jpg",
      "Give generously, and let a few cameras see it."}},
    {INTERVIEW,
     {"INTERVIEW", "INTERVIEW", "a2.png", "shoot/studio.jpg",
      "A journalist has prepared well. Some of the questions are even about your music."}},
    {GAMING,
     {"GAMING STREAM", "GAMING STREAM", "awards/mvmas.png", "houses/2.jpg",
      "Play badly for four hours while thousands of people tell you how."}},
    {LIVE, {"IG LIVE", "IG LIVE", "a2.png", "houses/10.jpg", "Go live from your kitchen and see who drops by."}},
    {VLOG,
     {"VLOG", "VLOG", "clapper.png", "shoot/abroad.jpg",
      "One day of your life, cut down to the twelve minutes in which something happens."}},
    {HEARING, {"PAROLE HEARING", "PAROLE HEARING", "gavel.png", "courtroom.jpg", ""}},
    {KILLING,
     {"HITMAN", "HITMAN", "a4.png", "shoot/streets.jpg",
      "Choose an artist from your roster. A hit pays well, but the 98–100% arrest risk can mean life in prison."}},
    {ESCAPE, {"ESCAPE ATTEMPT", "ESCAPE ATTEMPT", "escape/chain.png", "shoot/streets.jpg", ""}},
};

// The same offer from somebody else: these come in most weeks.
const std::map<int, std::vector<strings::Text>> OTHERS = {
    {BEATS,
     {"A dancing school wants something that can be counted to eight.",
      "Two brothers have founded a band. So far they own a good name.",
      "A lift needs music, and somebody has finally asked for something livelier.",
      "A singer has the words, the shoes and the stage. Only the music is missing.",
      "A gym needs something new to sweat to. The members have begun to hum.",
      "Somebody heard your drums through a wall and knocked, on the beat."}},
    {LYRICS,
     {"A singer has a fine melody and sings la la la to it. The label has noticed.",
      "A band has written three songs about rain and would like one about something else.",
      "Somebody wants to say sorry in a chorus and can't find the rhyme.",
      "The studio is booked for tomorrow morning, and the sheet of paper is still white.",
      "A duo can't agree on the second verse. They agree on you.",
      "A star wants words that sound as if nobody had written them."}},
    {TELEVISION,
     {"A quiz show needs a guest who doesn't mind losing to an optician.",
      "A cooking show has forty minutes to fill while the cake is in the oven.",
      "A late show has an empty chair, and the band already knows your chorus."}},
};

// Who begins elsewhere than in the United States plays in clubs there, too.
std::string clubCity(int number, size_t home) {
    // Numbers count from 1. Anything outside the list gives an empty string, and the caller then
    // adds no city.
    if (number < 1 || size_t(number) > catalog::CONCERT_CITIES.size()) return "";
    size_t place = size_t(number - 1);
    if (home == world::catalog::US) return catalog::CONCERT_CITIES[place];
    std::vector<std::string_view> cities;
    // Home must be an index into LIST, and its country needs at least one city, as the remainder
    // below divides by their count.
    for (const auto& city : world::catalog::CITIES)
        if (city.country == world::catalog::LIST[home].code) cities.push_back(city.name);
    // The number was drawn for the longer American list, so it wraps around: with five cities,
    // number 15 is place 14, and 14 % 5 = 4 picks the fifth.
    return std::string(cities[place % cities.size()]);
}

// What number means depends on the type: the risk of a crime, the city of a concert. Energy is
// used for FIGHT alone.
Description classic(int type, int64_t money, int number, int energy, size_t home) {
    auto found = CLASSIC_OFFERS.find(type);
    const Classic& offer = found == CLASSIC_OFFERS.end() ? CLASSIC_OFFERS.at(KILLING) : found->second;
    Description card;
    card.name = offer.name;
    card.title = offer.title;
    card.thing = offer.thing;
    card.place = offer.place;
    card.text = offer.text;
    // The same three types whose cash take() charges; keep both lists alike, or the card shows a
    // price as a gain.
    card.needsCash = type == BAIL || type == BILLBOARD || type == CHARITY;
    // Left empty for other types, so that a city or a popularity gain doesn't appear as a
    // percentage of risk.
    if (type == DEALING || type == ROBBERY || type == KILLING) card.risk = number;

    std::string amount = functions::dollars(money);
    if (card.needsCash) card.costs = "-" + amount;
    card.reward = "+" + amount;
    // This relies on the numeric order of the types: a new one numbered between TROLLING and VLOG
    // would be shown as a popularity offer, too.
    if (type >= TROLLING && type <= VLOG) {
        card.reward = "+popularity";
        card.tone = catalog::Summary::FAME;
    } else if (type == BAIL) {
        // Bail brings no money, so the price itself, with its minus sign, stands where the reward
        // would be.
        card.reward = card.costs;
        card.tone = catalog::Summary::BAD;
    }

    if (type == BEATS || type == LYRICS) card.lines = {strings::PAID_AT_ONCE};
    if (type == CONCERT || type == TELEVISION) card.lines = {strings::MORE_FAME};
    if (type == CONCERT)
        if (std::string city = clubCity(number, home); !city.empty()) card.text += " " + city + ".";
    // The energy of a fight is told per week because it is spent in training; taking the offer
    // charges none.
    if (type == FIGHT)
        card.lines = {strings::TRAINING + " (" + std::to_string(energy) + " energy / " + strings::WEEK + ")"};
    if (type == BILLBOARD || type == CHARITY) card.lines = {"Costs " + amount};
    // Both are stored with cash 0, so the reward built above would promise a gain of nothing; it
    // is replaced here.
    if (type == HEARING || type == ESCAPE) {
        card.name = card.title = type == HEARING ? prison::strings::PAROLE_HEARING : prison::strings::ESCAPE_OFFER;
        card.reward = type == HEARING ? prison::strings::PAROLE_BOARD : prison::strings::ESCAPE_SUB;
        card.tone = catalog::Summary::FAME;
    }
    return card;
}

} // namespace

Description describe(int type, int64_t money, int number, int energy, bool analog, int week, size_t home) {
    // A null pointer means a classic offer, and decides which of the two branches builds the card.
    const catalog::OfferTemplate* offer = catalog::find(type);
    Description card;
    if (offer) {
        catalog::Summary summary = catalog::summary(*offer, money, number);
        card.name = card.title = offer->name;
        card.thing = offer->thing;
        card.place = offer->place;
        card.text = offer->text;
        card.reward = summary.reward;
        card.tone = summary.tone;
        card.lines = summary.lines;
        // A stake needs cash as well, although the template may name no fixed costs for it.
        card.needsCash = offer->costs > 0 || offer->stake;
        // The percentage comes from the row, not from the template. Where luckyPop is set,
        // striking is good news, and the chance isn't shown as a risk.
        if (offer->risk > 0 && offer->luckyPop == 0) card.risk = number;
    } else {
        card = classic(type, money, number, energy, home);
    }
    // Only words change here; pictures, reward, tone and risk stay as they were built. A type
    // without an entry keeps its modern words.
    if (auto early = BEFORE_THE_INTERNET.find(type); analog && early != BEFORE_THE_INTERNET.end()) {
        card.name = card.title = early->second.name;
        card.text = early->second.text;
        // These must match the wording of the catalogue's summary: the first as a whole line, the
        // second anywhere within one. The 13 is the length of "it goes viral", and only its first
        // occurrence in a line is replaced.
        for (std::string& line : card.lines) {
            if (line == "UTube subscribers") line = "Fan club members";
            if (size_t at = line.find("it goes viral"); at != std::string::npos)
                line.replace(at, 13, "it catches on");
        }
    }
    // One is added to the count so that the usual text has its turn as well. BEATS has six
    // variants and a cycle of seven weeks: week 14 gives 0 and keeps the usual text, week 16 gives
    // 2 and takes the second variant.
    if (auto others = OTHERS.find(type); others != OTHERS.end())
        if (size_t at = size_t(week) % (others->second.size() + 1); at > 0) card.text = others->second[at - 1];
    card.group = catalog::groupOf(type);
    return card;
}

} // namespace game::actions
