#include "week/home/overview.h"

#include "business/wealth/lifestyle.h"
#include "core/db/connection.h"
#include "progress/briefing/store.h"

#include <algorithm>

namespace game::home::overview {

HomeOverview load(db::Connection& db, int who, const WeekState& state) {
    auto count = [&](const char* rows) { return db.value<int>(rows, who); };
    return {std::max<int64_t>(0, state.cash + wealth::lifestyle::worth(db, who).assets),
            count("SELECT COUNT(*) FROM requests WHERE who = ?"),
            count("SELECT COUNT(*) FROM ava_actions WHERE who = ?")};
}

Feed feed(db::Connection& db, int who, size_t room) {
    constexpr size_t CONSIDERED = 6;
    std::vector<briefing::rules::BriefingItem> urgent = briefing::store::items(db, who, CONSIDERED);
    std::erase_if(urgent, [](const auto& item) { return item.priority < briefing::rules::URGENT; });
    std::vector<briefing::rules::BriefingItem> notices = briefing::store::notices(db, who, urgent);
    Feed feed{.more = notices.size()};
    if (!urgent.empty()) feed = {.more = urgent.size(), .urgent = true, .scene = "briefing"};
    for (const auto& item : urgent) feed.lines.push_back(item.line);
    // A single one leaves room for what the week has brought.
    if (urgent.size() <= 1)
        for (const auto& notice : notices) feed.lines.push_back(notice.line);
    if (feed.lines.size() < room)
        if (auto next = briefing::store::nextStep(db, who)) {
            feed.lines.push_back(next->line);
            feed.scene = "briefing";
        }
    feed.lines.resize(std::min(feed.lines.size(), room));
    feed.more -= std::min(feed.more, feed.lines.size());
    return feed;
}

} // namespace game::home::overview
