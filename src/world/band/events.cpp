#include "world/band/events.h"

#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"

#include <algorithm>
#include <cstdlib>

namespace game::band::events {

const std::array<BandEventDef, 8> LIST = {{
    {"CLASH",
     "PERFECTIONIST",
     true,
     {{"A CREATIVE CLASH", "# and # cannot agree on the sound of the next song. Both want it their way.",
       "You and # cannot agree on the sound of the next song. Both want it their way."},
      {"ONE CHORUS TOO MANY", "# wants the chorus twice, # wants it gone. Nobody has eaten since noon.",
       "# wants the chorus twice, you want it gone. Nobody has eaten since noon."}},
     {{{"BACK #", {.morale = 5, .second = -5, .chemistry = -2}, "GIVE IN"},
       {"HOLD A BAND MEETING", {.chemistry = 3, .wages = -1}}}}},
    {"SOLO_OFFER",
     "AMBITIOUS",
     false,
     {{"A SOLO OFFER", "# got an offer to go solo. They say they would stay for the right money."},
      {"SOMEBODY CALLED",
       "Somebody wants a solo album from #, and called twice. For better pay there is no album."}},
     {{{"RAISE THEIR PAY", {.morale = 10, .wages = -4}}, {"LET THEM DECIDE", {.morale = -10, .chemistry = -3}}}}},
    {"PARTY",
     "WILD",
     false,
     {{"A NIGHT OUT THAT WENT WRONG", "# was photographed after a wild night. The tabloids are calling."},
      {"ASLEEP IN A FOUNTAIN",
       "# was found asleep in a hotel's fountain. It was switched off, but there are pictures."}},
     {{{"COVER IT UP", {.morale = 3, .wages = -3}},
       {"FACE IT", {.morale = -3, .chemistry = 2, .popularity = -1}}}}},
    {"BREAKTHROUGH",
     "CHARMING",
     false,
     {{"A BREAKTHROUGH", "# had a great week in the studio and found something new."},
      {"EVERYBODY STOPPED TALKING",
       "# hummed something while looking for the keys, and the room went quiet. It is good."}},
     {{{"CELEBRATE", {.morale = 5, .chemistry = 3, .wages = -1}}, {"KEEP WORKING", {.level = 1}}}}},
    {"FEUD",
     "",
     true,
     {{"A FEUD", "# and # are not speaking. The rest of the band feels it.",
       "You and # are not speaking. The rest of the band feels it."},
      {"TWO CARS", "# and # come to rehearsals in two cars now. Parking has become a subject.",
       "You and # come to rehearsals in two cars now. Parking has become a subject."},
      {"NOTES ON THE FRIDGE", "# and # only talk in notes on the fridge. The fridge is almost full.",
       "You and # only talk in notes on the fridge. The fridge is almost full."}},
     {{{"TAKE THE SIDE OF #", {.morale = 4, .second = -6, .chemistry = -3}, "SAY SORRY"},
       {"MAKE THEM TALK", {.all = -1, .chemistry = 4}, "TALK IT OVER"}}}},
    {"WAGE_DEMAND",
     "LAZY",
     false,
     {{"A WAGE DEMAND", "# says the pay is too low for the work and wants more."},
      {"A LIST OF EXPENSES", "# has added up what the band costs, socks included, and wants more pay."}},
     {{{"PAY MORE", {.morale = 8, .wages = -2}}, {"REFUSE", {.morale = -8}}}}},
    {"BURNOUT",
     "",
     false,
     {{"BURNOUT", "# is exhausted and says they need a break."},
      {"ASLEEP IN THE LOUD PART",
       "# fell asleep during the loudest song, standing up, and asks for a few days off."},
      {"TWO WORDS ON THE WALL", "# has written \"day off\" on the wall of the rehearsal room, and underlined it."}},
     {{{"GIVE THEM A BREAK", {.morale = 6, .wages = -1}},
       {"PUSH THROUGH", {.morale = -6, .chemistry = -2, .level = 1}}}}},
    {"LOYAL_SPEECH",
     "LOYAL",
     false,
     {{"A LOYAL FRIEND", "# tells everyone the band is family. The fans love it."},
      {"A LONG ANSWER", "Somebody asked # about the band. The answer took an hour, and all of it was kind."}},
     {{{"THANK THEM", {.morale = 4, .popularity = 1}}, {"SAY NOTHING", {.chemistry = 1}}}}},
}};

const BandEventDef* byId(std::string_view id) {
    auto found = std::ranges::find(LIST, id, &BandEventDef::id);
    return found == LIST.end() ? nullptr : &*found;
}

const BandEventDef* pick(std::string_view trait, bool pairAllowed, Random& random) {
    constexpr double OWN = 3, ANYBODYS = 1;
    auto weight = [&](const BandEventDef& event) {
        if (event.pair && !pairAllowed) return 0.0;
        return event.trait.empty() ? ANYBODYS : event.trait == trait ? OWN : 0.0;
    };
    double sum = 0;
    for (const BandEventDef& event : LIST) sum += weight(event);
    if (sum == 0) return nullptr;
    double left = random.fraction() * sum;
    const BandEventDef* last = nullptr;
    for (const BandEventDef& event : LIST) {
        if (weight(event) == 0) continue;
        last = &event;
        left -= weight(event);
        if (left <= 0) break;
    }
    return last;
}

std::string describe(const BandEffects& effects) {
    std::string line;
    auto add = [&](const std::string& part) { line += (line.empty() ? "" : ", ") + i18n::tr(part); };
    struct {
        const char* label;
        int value;
    } parts[] = {{"MORALE", effects.morale},         {"THEIR BANDMATE", effects.second},
                 {"EVERYONE", effects.all},          {"CHEMISTRY", effects.chemistry},
                 {"POPULARITY", effects.popularity}, {"A SKILL LEVEL", effects.level}};
    for (auto& [label, value] : parts)
        if (value != 0) add(std::string(label) + (value > 0 ? " +" : " ") + std::to_string(value));
    if (int wages = std::abs(effects.wages))
        add((effects.wages < 0 ? "COSTS " : "PAYS ") + std::to_string(wages) + (wages == 1 ? " WAGE" : " WAGES"));
    return line;
}

static std::string nameOf(const Person& member) { return member.name.empty() ? "A bandmate" : member.name; }

std::string text(const BandEventDef::Wording& wording, const Person& member, const Person& second) {
    if (second.you && wording.withYou) return i18n::format(wording.withYou, nameOf(member));
    return i18n::format(wording.text, nameOf(member), second.name.empty() ? "another one" : second.name);
}

std::string label(const BandEventDef::Choice& choice, const Person& member, const Person& second) {
    return second.you && choice.withYou ? i18n::tr(choice.withYou)
                                        : i18n::format(choice.label, engine::utf8::upper(nameOf(member)));
}

} // namespace game::band::events
