// The tree of JSON values that all players share. It holds records, texts, numbers and truth values; what is empty
// isn't there.
#pragma once

#include <cstdint>
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace backend {

using Json = nlohmann::json;
using Path = std::vector<std::string>;

struct Invalid : std::runtime_error { // a path or a value that the tree can't hold
    using runtime_error::runtime_error;
};

Json parse(const std::string& text); // discarded where it isn't JSON; throws Invalid as soon as it gets too deep

Path split(const std::string& path); // throws Invalid
std::string join(const Path& path);

const Json& get(const Json& tree, const Path& path); // null where there is nothing
void set(Json& tree, const Path& path, const Json& value);

// A written value as the tree keeps it: with the server's time, sums in place of increments, and records for lists.
Json resolve(const Json& written, const Json& old, int64_t now);
// As text, with lists in place of records where all keys are whole numbers, or without.
void write(std::string& to, const Json& value, bool lists);
// What a reader gets: only what the query asks for.
std::string answer(const Json& value, const std::map<std::string, std::string>& query);
size_t weight(const Json& value); // bytes that it takes in memory, about

} // namespace backend
