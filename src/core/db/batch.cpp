#include "core/db/batch.h"

#include <cmath>

namespace game::db::batch {

std::string insertSql(const std::string& table, size_t columns, size_t rows, const std::string& known) {
    std::string row = "(?";
    for (size_t i = 1; i < columns; i++) row += ", ?";
    row += ")";
    std::string sql = (known == REPLACE ? "REPLACE INTO " : "INSERT INTO ") + table + " VALUES " + row;
    for (size_t i = 1; i < rows; i++) sql += ", " + row;
    return known.empty() || known == REPLACE ? sql : sql + ' ' + known;
}

std::string updateSql(const std::string& table, const std::vector<Column>& columns, const std::string& key) {
    std::string sql = "UPDATE " + table + " SET ";
    for (const Column& column : columns) {
        if (&column != &columns.front()) sql += ", ";
        sql += column.name + " = " + (column.how == ADD ? column.name + " + ?" : "?");
    }
    return sql + " WHERE who = ? AND " + key + " = ?";
}

double number(double value) {
    constexpr double DECIMALS = 1e6, LARGEST = 9e9; // beyond it a double has hardly more decimals than six
    return std::abs(value) < LARGEST ? std::nearbyint(value * DECIMALS) / DECIMALS : value;
}

} // namespace game::db::batch
