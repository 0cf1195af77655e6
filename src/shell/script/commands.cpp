#include "shell/script/commands.h"

#include "career/boot.h"
#include "career/week/advance.h"
#include "core/db/connection.h"
#include "core/game.h"
#include "core/numbers.h"
#include "engine/scene.h"
#include "engine/script.h"
#include "engine/widgets.h"
#include "music/artist_catalog/store.h"
#include "music/roster/store.h"
#include "shell/newgame/seed.h"
#include "shell/slots/store.h"
#include "ui/phone_prefs.h"

#include <cmath>
#include <nlohmann/json.hpp>

namespace game::shell::commands {

namespace {

using engine::Params;
using engine::Value;
using engine::script::Failure;
using Json = nlohmann::json;

constexpr int SLOTS = 13;

Params record(const Json& json);

Value value(const Json& json) {
    if (json.is_boolean()) return json.get<bool>();
    if (json.is_number()) return json.get<double>();
    if (json.is_string()) return json.get<std::string>();
    if (json.is_object()) return record(json);
    if (json.is_array()) {
        Value::List list;
        for (const Json& item : json) list.push_back(value(item));
        return list;
    }
    return {};
}

Params record(const Json& json) {
    Params params;
    for (auto& [name, item] : json.items()) params.set(name, value(item));
    return params;
}

db::Connection& save() {
    if (!globals.db) throw Failure("no save is open");
    return *globals.db;
}

// goto SCENE {"from":1}
std::string enter(const std::string& rest) {
    size_t end = rest.find(' ');
    std::string name = rest.substr(0, end);
    if (!engine::scenes::defined(name)) throw Failure("there is no scene \"" + name + "\"");
    Json json = Json::object();
    if (end != std::string::npos) json = Json::parse(rest.substr(end + 1), nullptr, false);
    if (!json.is_object()) throw Failure("the parameters aren't a JSON object");
    save(); // which all scenes read
    engine::scenes::leaveTo(name, record(json));
    engine::script::wait(70);
    return {};
}

std::string query(const std::string& select) {
    std::string lines;
    for (const std::vector<std::string>& row : save().look(select)) {
        for (const std::string& text : row) lines += (&text == &row.front() ? "" : "\t") + text;
        lines += "\n";
    }
    return lines;
}

int64_t count(const std::string& text, int least, int most) {
    double number = 0;
    if (!functions::number(text, number) || number < least || number > most || number != std::floor(number))
        throw Failure("expected a number from " + std::to_string(least) + " to " + std::to_string(most));
    return int64_t(number);
}

// slot 1: opens the career in it
std::string slot(const std::string& number) {
    int who = int(count(number, 1, SLOTS));
    if (!save().row<int>("SELECT 1 FROM data WHERE who = ?", who)) throw Failure("the slot is empty");
    globals.Who = who;
    ui::phone_prefs::applyAudio();
    slots::store::open(save(), who);
    engine::scenes::leaveTo("home");
    engine::script::wait(70);
    return {};
}

// weeks 48: played without their screens
std::string weeks(const std::string& number) {
    if (!save().row<int>("SELECT 1 FROM data WHERE who = ?", globals.Who)) throw Failure("no career is open");
    week::weeks(save(), globals.Who, int(count(number, 1, 100'000)));
    return {};
}

} // namespace

void career(int year) {
    db::Connection& save = commands::save();
    int who = 1;
    while (save.row<int>("SELECT 1 FROM data WHERE who = ?", who)) who++;
    if (who > SLOTS) throw Failure("no slot is free");
    newgame::seed::NewCareerForm form{.name = "Young Glowmont",
                                      .fullName = "Alex Glowmont",
                                      .startYear = year,
                                      .deathMinYears = 86,
                                      .deathMaxYears = 105,
                                      .language = globals.L,
                                      .game = newgame::seed::settings(save)};
    if (!newgame::seed::createCharacter(save, who, form)) throw Failure("the career couldn't be written");
    // Knows everybody on the roster, as when a player goes on without unpicking anyone.
    artist_catalog::store::ensure(save);
    std::vector<int64_t> artists;
    for (const roster::store::Artist& artist : roster::store::artists(save)) artists.push_back(artist.id);
    roster::store::fillAddressBook(save, who, artists);
    globals.Who = who;
    ui::phone_prefs::newCareer(who);
    career::boot::ensureAll(save, who);
    engine::scenes::leaveTo("home");
    engine::script::wait(70);
}

void define() {
    using engine::script::define;
    define("goto", enter);
    define("query", query);
    define("career", [](const std::string& year) -> std::string {
        career(int(count(year, 1970, 2028)));
        return {};
    });
    define("slot", slot);
    define("weeks", weeks);
    define("photo", [](const std::string& file) {
        engine::device::answerPhotos(file);
        return std::string();
    });
}

} // namespace game::shell::commands
