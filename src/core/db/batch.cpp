#include "core/db/batch.h"

#include <cmath>
#include <sqlite3.h>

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

std::string mine(const std::string& key) { return "CASE who WHEN ? THEN given(" + key + ") END"; }

std::string updateMostSql(const std::string& table, const std::vector<Column>& columns, const std::string& key) {
    std::string sql = "UPDATE " + table + " SET ";
    for (size_t i = 0; i < columns.size(); i++) {
        const std::string& name = columns[i].name;
        if (i > 0) sql += ", ";
        sql += name + " = " + (columns[i].how == ADD ? name + " + " : "") + "given(" + key + ", " +
               std::to_string(i) + ")";
    }
    return sql + " WHERE " + mine(key);
}

static thread_local Source* lent = nullptr;
Source::Lent::Lent(Source* source) { lent = source; }
Source::Lent::~Lent() { lent = nullptr; }

void Source::given(sqlite3_context* function, int count, sqlite3_value** values) {
    bool found = lent && lent->find(sqlite3_value_int64(values[0]));
    if (count == 1)
        sqlite3_result_int(function, found);
    else if (found)
        sqlite3_result_int64(function, lent->value(sqlite3_value_int(values[1])));
}

void Source::define(sqlite3* db) {
    for (int values : {1, 2})
        sqlite3_create_function(db, "given", values, SQLITE_UTF8 | SQLITE_DIRECTONLY, nullptr, given, nullptr,
                                nullptr);
}

double number(double value) {
    constexpr double DECIMALS = 1e6, LARGEST = 9e9; // beyond it a double has hardly more decimals than six
    return std::abs(value) < LARGEST ? std::nearbyint(value * DECIMALS) / DECIMALS : value;
}

} // namespace game::db::batch
