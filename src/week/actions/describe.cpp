#include "week/actions/describe.h"

#include "core/functions.h"
#include "justice/prison/strings.h"
#include "week/actions/strings.h"

#include <map>

namespace game::actions {

using strings::TEXTS;

namespace {

// Titles and texts are numbers of the table where it has them.
struct Classic {
    const char* title;
    int icon;
    const char* text;
};
const std::map<int, Classic> CLASSIC_OFFERS = {
    {2, {"3", 4, "4"}},
    {3, {"5", 4, "6"}},
    {4, {"7", 2, "8"}},
    {5, {"9", 2, "10"}},
    {6, {"11", 6, "12"}},
    {7, {"13", 3, "14"}},
    {8, {"MMA FIGHT", 5, "16"}},
    {9, {"17", 7, "18"}},
    {10, {"TROLLING", 8, "26"}},
    {11, {"BILLBOARD", 8, "27"}},
    {12, {"28", 8, "29"}},
    {13, {"30", 8, "31"}},
    {14, {"32", 8, "33"}},
    {15, {"GAMING STREAM", 8, "34"}},
    {16, {"IG LIVE", 8, "35"}},
    {17, {"VLOG", 8, "36"}},
    {18, {"PAROLE HEARING", 8, ""}},
    {19,
     {"HITMAN", 4,
      "Choose an artist from your roster. A hit pays well, but the 98–100% arrest risk can mean life in prison."}},
    {20, {"ESCAPE ATTEMPT", 4, ""}},
};

constexpr int FIGHT = 8, BAIL = 9, BILLBOARD = 11, CHARITY = 13, HEARING = 18, KILLING = 19, ESCAPE = 20;

Description classic(int type, int64_t money, int number, int energy) {
    auto found = CLASSIC_OFFERS.find(type);
    const Classic& offer = found == CLASSIC_OFFERS.end() ? CLASSIC_OFFERS.at(KILLING) : found->second;
    Description card;
    card.name = strings::NAMES(std::to_string(type));
    card.title = TEXTS(offer.title);
    card.icon = "images/a" + std::to_string(offer.icon) + ".png";
    card.text = TEXTS(offer.text);
    card.needsCash = type == BAIL || type == BILLBOARD || type == CHARITY;
    if (type == 2 || type == 3 || type == KILLING) card.risk = number;

    std::string amount = "$" + functions::comma(money);
    if (card.needsCash) card.costs = "-" + amount;
    card.reward = "+" + amount;
    if (type >= 10 && type <= 17) {
        card.reward = "+popularity";
        card.tone = extra::Summary::FAME;
    } else if (type == BAIL) {
        card.reward = card.costs;
        card.tone = extra::Summary::BAD;
    }

    if (type == 4 || type == 5) card.lines = {TEXTS("20")};
    if (type == 6 || type == 7) card.lines = {TEXTS("21")};
    if (type == 6 && number >= 1 && size_t(number) <= catalog::CONCERT_CITIES.size())
        card.text += std::string(" ") + catalog::CONCERT_CITIES[size_t(number - 1)] + ".";
    if (type == FIGHT)
        card.lines = {TEXTS("22") + " (" + std::to_string(energy) + " energy / " + TEXTS("23") + ")"};
    if (type == BILLBOARD || type == CHARITY) card.lines = {"Costs " + amount};
    if (type == HEARING || type == ESCAPE) {
        card.name = card.title = prison::strings::TEXTS(type == HEARING ? "PAROLE_HEARING" : "ESCAPE_OFFER");
        card.reward = prison::strings::TEXTS(type == HEARING ? "PAROLE_BOARD" : "ESCAPE_SUB");
        card.tone = extra::Summary::FAME;
    }
    return card;
}

} // namespace

Description describe(int type, int64_t money, int number, int energy) {
    const catalog::OfferTemplate* offer = catalog::find(type);
    Description card;
    if (offer) {
        extra::Summary summary = extra::summary(*offer, money, number);
        card.name = card.title = offer->name;
        card.icon = offer->icon;
        card.text = offer->text;
        card.reward = summary.reward;
        card.tone = summary.tone;
        card.lines = summary.lines;
        card.needsCash = offer->costs > 0 || offer->stake;
        if (offer->risk > 0 && offer->luckyPop == 0) card.risk = number;
    } else {
        card = classic(type, money, number, energy);
    }
    card.group = catalog::groupOf(type);
    return card;
}

} // namespace game::actions
