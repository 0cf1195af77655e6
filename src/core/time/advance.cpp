/*
 * Turns a tap's number of days into weeks to play and a day to end on, and words the buttons and
 * the position.
 */
#include "core/time/advance.h"

#include "core/i18n/i18n.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"

#include <algorithm>

namespace game::time::advance {

using Text = i18n::TextOf<"time">;
constexpr Text DAY_NEXT_TEXT = "DAY +1";
constexpr Text WEEK_NEXT_TEXT = "WEEK +1";
constexpr Text MONTH_NEXT_TEXT = "MONTH +1";

// A single day from day 3 gives {0, 4}, from day 7 {1, 1}. MONTH gives {4, 1} from whichever day.
Plan plan(int day, int days) {
    if (days == DAY) return day >= calendar::DAYS_IN_WEEK ? Plan{1, 1} : Plan{0, day + 1};
    return {std::max(0, days / calendar::DAYS_IN_WEEK), 1};
}

std::array<Button, 3> labels(int language) {
    return {{{DAY, DAY_NEXT_TEXT.in(language)},
             {WEEK, WEEK_NEXT_TEXT.in(language)},
             {MONTH, MONTH_NEXT_TEXT.in(language)}}};
}

// The day shown is that of the month: week 2, day 3 reads DAY 10.
std::string positionText(int week, int day, int language) {
    return engine::utf8::upper(i18n::tr(
        "WEEK " + std::to_string(week) + " • DAY " + std::to_string(calendar::date(0, week, day).day), language));
}

} // namespace game::time::advance
