#include "online/times.h"

#include "core/game.h"
#include "core/i18n/i18n.h"
#include "engine/time.h"

namespace game::online::times {

using engine::clock::text;

static constexpr int64_t PRESENT = 300, DAY = 86400; // seconds

static int64_t since(int64_t ts) { return engine::clock::seconds() - ts / 1000; }
static bool isDay(int64_t ts, int64_t daysAgo) {
    return text("%Y %j", ts / 1000) == text("%Y %j", engine::clock::seconds() - daysAgo * DAY);
}

std::string chat(int64_t ts) { return ts <= 0 ? "" : text(isDay(ts, 0) ? "%H:%M" : "%d %b", ts / 1000); }

std::string ago(int64_t ts) {
    if (ts <= 0) return "";
    int64_t away = since(ts);
    if (away < 60) return "now";
    if (away < 3600) return std::to_string(away / 60) + "m";
    if (isDay(ts, 0)) return std::to_string(away / 3600) + "h";
    return isDay(ts, 1) ? "Yesterday" : text("%d %b", ts / 1000);
}

std::string day(int64_t ts) {
    if (ts <= 0) return "";
    const char* date = globals.L == i18n::ENGLISH ? "%a %d %b" : "%a, %b %d"; // as all languages know it
    return isDay(ts, 0) ? "Today" : isDay(ts, 1) ? "Yesterday" : text(date, ts / 1000);
}

bool active(int64_t seen) { return seen > 0 && since(seen) < PRESENT; }

std::string presence(int64_t seen) {
    if (seen <= 0) return "";
    if (active(seen)) return "Active now";
    int64_t away = since(seen);
    if (away < 3600) return "Last seen " + std::to_string(away / 60) + "m ago";
    if (away < DAY) return "Last seen " + std::to_string(away / 3600) + "h ago";
    return "Last seen " + std::to_string(away / DAY) + "d ago";
}

} // namespace game::online::times
