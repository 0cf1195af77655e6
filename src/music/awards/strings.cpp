#include "music/awards/strings.h"

#include "career/era.h"
#include "core/time/calendar.h"

namespace game::awards::strings {

std::string inWeeks(int weeks) { return weeks == 1 ? std::string(HUB_NEXT_WEEK) : HUB_IN_WEEKS(weeks); }
std::string nominationsIn(int weeks) {
    return weeks == 1 ? std::string(HUB_NOMINATIONS_NEXT) : HUB_NOMINATIONS_IN(weeks);
}
std::string nightIn(int weeks) { return weeks == 1 ? std::string(NIGHT_NEXT) : NIGHT_IN(weeks); }
std::string record(int nominations, int wins) {
    if (nominations == 1) return wins ? ONE_NOM_WON : ONE_NOM;
    return wins == 1 ? NOMS_ONE_WIN(nominations) : NOMS_LINE(nominations, wins);
}

std::string month(int week) { return MONTHS[size_t(time::calendar::monthOf(week) - 1)]; }

std::string vote(catalog::Vote vote) {
    return vote == catalog::Vote::FANS      ? HUB_VOTE_FANS
           : vote == catalog::Vote::NUMBERS ? HUB_VOTE_NUMBERS
                                            : HUB_VOTE_JURY;
}

std::string category(const catalog::AwardCategory& category, int year) {
    if (category.once && era::model::isAnalog(year)) return Text(category.once);
    constexpr std::string_view MARK = "{genre}";
    std::string name = Text(category.key);
    if (size_t mark = name.find(MARK); mark != name.npos)
        name.replace(mark, MARK.size(), i18n::tr(std::string(category.genre)));
    return name;
}

} // namespace game::awards::strings
