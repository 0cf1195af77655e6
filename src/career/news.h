// Headlines of the career's world. The player reads them in the news; a week's messages to the player are notices.
#pragma once

#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"

#include <initializer_list>

namespace game::career {

// `kind` chooses the paper that writes about it (phone/news/sites.cpp); `ref` is the id of what it speaks of, for
// headlines that lead there.
inline void report(db::Connection& db, int who, int year, int week, const std::string& kind,
                   const std::string& headline, int64_t ref = 0) {
    db::transaction::require(db);
    db.exec("INSERT INTO news (who, id, year, week, kind, headline, ref) VALUES (?, NULL, ?, ?, ?, ?, ?)", who,
            year, week, kind, headline, ref);
}
inline void report(db::Connection& db, int who, const WeekState& state, const std::string& kind,
                   const std::string& headline, int64_t ref = 0) {
    report(db, who, state.year, state.week, kind, headline, ref);
}

// One of a headline's wordings: the next one every week, for what is told nearly every week ...
std::string inTurn(const auto& wordings, int64_t turn, std::initializer_list<std::string> names) {
    return i18n::fill(wordings[size_t(turn) % wordings.size()], {names.begin(), names.end()});
}
// ... and the same one for the same names in the same week.
std::string variant(const auto& wordings, const WeekState& state, std::initializer_list<std::string> names) {
    int64_t sum = state.abs();
    for (const std::string& name : names)
        for (size_t i = 0; i < name.size(); i++) sum += int64_t(uint8_t(name[i])) * int64_t(i + 1);
    return inTurn(wordings, sum, names);
}

} // namespace game::career
