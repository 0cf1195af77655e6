#include "core/time/advance.h"

#include "core/i18n/i18n.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"

#include <algorithm>

namespace game::time::advance {

static const i18n::Table TEXTS("time", {{"DAY", "day"},
                                        {"WEEK", "week"},
                                        {"DAY_NEXT", "DAY +1"},
                                        {"WEEK_NEXT", "WEEK +1"},
                                        {"MONTH_NEXT", "MONTH +1"}});

Plan plan(int day, int days) {
    if (days == DAY) return day >= calendar::DAYS_IN_WEEK ? Plan{1, 1} : Plan{0, day + 1};
    return {std::max(0, days / calendar::DAYS_IN_WEEK), 1};
}

std::array<Button, 3> labels(int language) {
    return {{{DAY, TEXTS("DAY_NEXT", language)},
             {WEEK, TEXTS("WEEK_NEXT", language)},
             {MONTH, TEXTS("MONTH_NEXT", language)}}};
}

std::string positionText(int week, int day, int language) {
    return engine::utf8::upper(TEXTS("WEEK", language) + " " + std::to_string(week) + " • " +
                               TEXTS("DAY", language) + " " + std::to_string(calendar::date(0, week, day).day));
}

} // namespace game::time::advance
