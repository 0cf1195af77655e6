// What a story career remembers: its flags, the scenes that were seen, the journal; and what a scene is given while
// it plays.
#pragma once

#include "saga/runner.h"

#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::saga::store {

std::optional<std::string> get(db::Connection&, int who, const std::string& flag);
void set(db::Connection&, int who, const std::string& flag,
         const std::optional<std::string>& value); // none clears it

int now(db::Connection&, int who); // absolute week; 0 without a career

bool seen(db::Connection&, int who, const std::string& scene);
void markSeen(db::Connection&, int who, const std::string& scene,
              std::optional<int> abs = {}); // keeps the first week
struct Seen {
    std::string scene;
    int abs = 0;
};
std::vector<Seen> seenList(db::Connection&, int who); // the oldest first
struct Entry {
    int abs = 0;
    std::string text;
};
std::vector<Entry> journal(db::Connection&, int who); // the newest first

// Of one play of one scene. An effect may cast a role or change a name: then the host is made anew.
StoryHost host(db::Connection&, int who, int language, bool replay);
void apply(db::Connection&, int who, const nlohmann::json& effects); // all or nothing

} // namespace game::saga::store
