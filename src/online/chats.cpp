#include "online/chats.h"

#include "engine/base/files.h"

#include <algorithm>
#include <charconv>
#include <sstream>

namespace game::online::chats {

static constexpr const char *PREFS = "rizidi_chats.txt", *UNREAD = "rizidi_unread.txt";

Prefs load() {
    Prefs prefs;
    std::istringstream lines(engine::files::read(PREFS).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string word, uid, time;
        if (!(words >> word >> uid)) continue;
        words >> time;
        int64_t until = 0;
        std::from_chars(time.data(), time.data() + time.size(), until);
        if (word == "pin") prefs.pinned.insert(uid);
        if (word == "mute") prefs.muted.insert(uid);
        if (word == "hide") prefs.hidden[uid] = until;
    }
    return prefs;
}

void save(const Prefs& prefs) {
    std::string text;
    for (const std::string& uid : prefs.pinned) text += "pin " + uid + "\n";
    for (const std::string& uid : prefs.muted) text += "mute " + uid + "\n";
    for (const auto& [uid, until] : prefs.hidden) text += "hide " + uid + " " + std::to_string(until) + "\n";
    engine::files::write(PREFS, text);
}

std::vector<InboxEntry> listed(const std::vector<InboxEntry>& inbox, const Prefs& prefs,
                               const std::set<std::string>& blocked) {
    std::vector<InboxEntry> rows;
    for (const InboxEntry& entry : inbox) {
        auto hidden = prefs.hidden.find(entry.other);
        if (blocked.contains(entry.other) || (hidden != prefs.hidden.end() && entry.ts <= hidden->second)) continue;
        rows.push_back(entry);
    }
    std::ranges::stable_sort(rows, {}, [&](const InboxEntry& entry) {
        return std::pair(!prefs.pinned.contains(entry.other), -entry.ts);
    });
    return rows;
}

int unread(const std::vector<InboxEntry>& inbox, const Prefs& prefs, const std::set<std::string>& blocked) {
    int count = 0;
    for (const InboxEntry& entry : inbox)
        if (!prefs.muted.contains(entry.other) && !blocked.contains(entry.other))
            count = std::min(count + entry.unread, 999999);
    return count;
}

void tellPhone(int unread) { engine::files::write(UNREAD, std::to_string(unread)); }

} // namespace game::online::chats
