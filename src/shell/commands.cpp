/*
 * Lets scripts enter a scene and read the open save. define() registers the handlers; they take
 * the rest of the command as text and answer with text or throw Failure. JSON parameters go
 * through record() and value(), which call each other for nested data.
 */
#include "shell/commands.h"

#include "core/db/connection.h"
#include "core/game.h"
#include "engine/scene.h"
#include "engine/script.h"

#include <nlohmann/json.hpp>

namespace game::shell::commands {

namespace {

using engine::Params;
using engine::Value;
using engine::script::Failure;
using Json = nlohmann::json;

Params record(const Json& json);

Value value(const Json& json) {
    if (json.is_boolean()) return json.get<bool>();
    // Whole numbers become doubles too, so beyond 2^53 they can lose their last digits.
    if (json.is_number()) return json.get<double>();
    if (json.is_string()) return json.get<std::string>();
    if (json.is_object()) return record(json);
    if (json.is_array()) {
        Value::List list;
        for (const Json& item : json) list.push_back(value(item));
        return list;
    }
    // A JSON null ends up here and becomes a default Value.
    return {};
}

Params record(const Json& json) {
    Params params;
    for (auto& [name, item] : json.items()) params.set(name, value(item));
    return params;
}

// goto SCENE {"from":1}
std::string enter(const std::string& rest) {
    size_t end = rest.find(' ');
    std::string name = rest.substr(0, end);
    if (!engine::scenes::defined(name)) throw Failure("there is no scene \"" + name + "\"");
    Json json = Json::object();
    // With exceptions off, bad JSON gives a discarded value, which the next check refuses. A name
    // followed by a lone space fails the same way.
    if (end != std::string::npos) json = Json::parse(rest.substr(end + 1), nullptr, false);
    if (!json.is_object()) throw Failure("the parameters aren't a JSON object");
    engine::scenes::leaveTo(name, record(json));
    engine::script::wait(70);
    return {};
}

std::string query(const std::string& select) {
    if (!globals.db) throw Failure("no save is open");
    std::string lines;
    for (const std::vector<std::string>& row : globals.db->look(select)) {
        // Compares addresses, not texts, so that a column equal to the first one still gets its
        // tab.
        for (const std::string& text : row) lines += (&text == &row.front() ? "" : "\t") + text;
        lines += "\n";
    }
    return lines;
}

} // namespace

void define() {
    using engine::script::define;
    // The using line is needed because this function's own name would otherwise be found first and
    // hide the engine's.
    define("goto", enter);
    define("query", query);
    // The game's own part of these is not there yet; whoever builds it defines them anew.
    for (const char* name : {"career", "weeks"})
        define(name, [](const std::string&) -> std::string { throw Failure("not available yet"); });
}

} // namespace game::shell::commands
