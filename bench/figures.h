// The figures of all tables, to compare two programs to the digit.
#pragma once

#include "core/db/connection.h"

#include <fstream>

namespace measure {

// One number for all rows of each table: it changes with any figure in them.
inline void figures(game::db::Connection& db, std::ofstream& out, int year) {
    for (const std::string& table :
         db.rows<std::string>("SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY name")) {
        auto rows = db.look("SELECT * FROM " + table);
        uint64_t sum = 0;
        for (const auto& row : rows) {
            uint64_t hash = 14695981039346656037u;
            for (const std::string& value : row) {
                for (unsigned char c : value) hash = (hash ^ c) * 1099511628211u;
                hash = (hash ^ 255) * 1099511628211u;
            }
            sum += hash; // in any order
        }
        out << year << '\t' << table << '\t' << rows.size() << '\t' << sum << '\n';
    }
    out.flush();
}

} // namespace measure
