// What a screen that needs parameters can be entered with in a career, by the sample that it names.
#pragma once

#include "core/db/connection.h"
#include "core/numbers.h"
#include "engine/scene.h"

#include <string>
#include <utility>
#include <vector>

namespace game {

// Names and values; none when the save has nothing for the screen, or when it needs nothing.
inline std::vector<std::pair<std::string, std::string>> sampleFields(db::Connection& db, const std::string& scene) {
    std::vector<std::pair<std::string, std::string>> fields;
    std::string select = engine::scenes::sample(scene);
    if (select.empty()) return fields;
    db.exec("DROP VIEW IF EXISTS temp.sample");
    db.exec("CREATE TEMP VIEW sample AS " + select + " LIMIT 1");
    auto row = db.look("SELECT * FROM sample");
    if (row.empty()) return fields;
    for (const std::string& name : db.rows<std::string>("SELECT name FROM pragma_table_info('sample')"))
        fields.emplace_back(name, row[0][fields.size()]);
    return fields;
}

inline engine::Params sampleParams(db::Connection& db, const std::string& scene) {
    engine::Params params;
    for (auto& [name, value] : sampleFields(db, scene)) {
        double number = 0;
        if (functions::number(value, number))
            params.set(name, number);
        else
            params.set(name, value);
    }
    return params;
}

} // namespace game
