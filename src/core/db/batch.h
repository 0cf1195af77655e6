// Many rows of one kind in one go.
//
//     std::vector<std::tuple<int, int64_t, double>> weeks;  // (who, id, streams)
//     db::batch::insertAll(db, "stream_week", weeks);
//     std::vector<std::tuple<int64_t, int64_t, int64_t>> songs; // the id, then a value for each column
//     db::batch::updateMany(db, who, "songs", songs, {{"newviews"}, {"views", db::batch::ADD}});
#pragma once

#include "core/db/transaction.h"

#include <utility>

namespace game::db::batch {

enum How { SET, ADD };
struct Column {
    std::string name;
    How how = SET;
};

// For rows that the table may have: they are replaced, or what "ON CONFLICT DO UPDATE ..." says.
inline constexpr const char* REPLACE = "REPLACE";
std::string insertSql(const std::string& table, size_t columns, size_t rows, const std::string& known = {});
std::string updateSql(const std::string& table, const std::vector<Column>& columns, const std::string& key);

// Parts of a number beyond the sixth decimal aren't stored.
double number(double value);
template <class Type>
Type number(const Type& value) {
    return value;
}

// Each tuple is a whole row of the table.
template <class... Types>
void insertAll(Connection& db, const std::string& table, const std::vector<std::tuple<Types...>>& rows,
               const std::string& known = {}) {
    if (rows.empty()) return;
    constexpr size_t COLUMNS = sizeof...(Types), TOGETHER = 8; // in half the time that it takes row by row
    transaction::run(db, [&] {
        size_t next = 0;
        std::string sql = insertSql(table, COLUMNS, TOGETHER, known);
        auto insertNext = [&]<size_t... place>(std::index_sequence<place...>) {
            db.exec(sql, std::get<place % COLUMNS>(rows[next + place / COLUMNS])...);
        };
        for (; next + TOGETHER <= rows.size(); next += TOGETHER)
            insertNext(std::make_index_sequence<COLUMNS * TOGETHER>());
        sql = insertSql(table, COLUMNS, 1, known);
        for (; next < rows.size(); next++)
            std::apply([&](const auto&... values) { db.exec(sql, values...); }, rows[next]);
    });
}

// Rows of one slot, found by the tuple's first value in the column `key`.
template <class... Types>
void updateMany(Connection& db, int who, const std::string& table,
                const std::vector<std::tuple<int64_t, Types...>>& rows, const std::vector<Column>& columns,
                const std::string& key = "id") {
    if (rows.empty()) return;
    std::string sql = updateSql(table, columns, key);
    transaction::run(db, [&] {
        for (const auto& row : rows)
            std::apply([&](int64_t id, const auto&... values) { db.exec(sql, number(values)..., who, id); }, row);
    });
}

} // namespace game::db::batch
