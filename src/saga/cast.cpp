#include "saga/cast.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "core/numbers.h"
#include "core/random.h"
#include "saga/store.h"

#include <algorithm>

namespace game::saga::cast {

static constexpr const char *PREFIX = "artist:", *NOBODY = "AN ARTIST";

std::optional<Casting> castAs(db::Connection& db, int who, const std::string& role) {
    return db.row<Casting>("SELECT name, rapperId FROM saga_cast WHERE who = ? AND role = ? ORDER BY rowid", who,
                           role);
}

text::StoryTokens tokens(db::Connection& db, int who, int language) {
    text::StoryTokens all;
    if (career::Record me = career::record(db, who); me.exists()) {
        all["player"] = me.name;
        all["fullname"] = me.fullName;
    }
    all["surname"] = store::get(db, who, "surname").value_or("");
    double town = 1;
    if (auto chosen = store::get(db, who, "hometown")) functions::number(*chosen, town);
    all["city"] = town >= 1 && town <= double(HOMETOWNS.size()) ? HOMETOWNS[size_t(town) - 1] : "THE BLOCK";
    for (const Invented& person : INVENTED) all[person.key] = language == 2 ? person.polish : person.english;
    for (const ArtistRole& role : ROLES) {
        auto artist = castAs(db, who, role.key);
        all[std::string(PREFIX) + role.key] = artist ? artist->name : NOBODY;
    }
    return all;
}

StorySpeaker speaker(db::Connection& db, int who, const std::string& id, int language) {
    if (id == "player") {
        career::Record me = career::record(db, who);
        return {.name = me.exists() ? me.name : "", .player = true};
    }
    auto person = std::ranges::find(INVENTED, id, [](const Invented& one) { return std::string(one.key); });
    if (person != INVENTED.end())
        return {.name = language == 2 ? person->polish : person->english, .look = id, .invented = true};
    if (!id.starts_with(PREFIX)) return {.name = id, .look = id};
    std::string role = id.substr(std::string(PREFIX).size());
    if (auto artist = castAs(db, who, role))
        return {.name = artist->name, .look = artist->name, .rapperId = artist->rapperId};
    return {.name = NOBODY, .look = role};
}

std::optional<Casting> assign(db::Connection& db, int who, const std::string& role) {
    if (auto already = castAs(db, who, role)) return already;
    auto wanted = std::ranges::find(ROLES, role, [](const ArtistRole& one) { return std::string(one.key); });
    if (wanted == ROLES.end()) return {};
    auto free =
        db.rows<Casting>("SELECT name, id FROM rappers WHERE who = ?1 AND CAST(minBuzz AS INT) BETWEEN ?2 AND ?3 "
                         "AND id NOT IN (SELECT rapperId FROM saga_cast WHERE who = ?1) ORDER BY id",
                         who, wanted->lowest, wanted->highest);
    if (free.empty()) return {};
    Casting chosen = chance().pick(free);
    db.exec("INSERT INTO saga_cast (who, role, name, rapperId) "
            "VALUES (?, ?, ?, ?)",
            who, role, chosen.name, chosen.rapperId);
    return chosen;
}

} // namespace game::saga::cast
