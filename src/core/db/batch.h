// Many rows of one kind in one go.
//
//     std::vector<std::tuple<int, int64_t, double>> weeks;
//     db::batch::insertAll(db, "stream_week (who, id, streams)", weeks);
//     std::vector<std::tuple<int64_t, int64_t, int64_t>> songs; // the id, then a value for each column
//     db::batch::updateMany(db, who, "songs", songs, {{"newviews"}, {"views", db::batch::ADD}});
#pragma once

#include "core/db/transaction.h"

#include <algorithm>
#include <array>
#include <utility>

struct sqlite3;
struct sqlite3_context;
struct sqlite3_value;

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
std::string updateMostSql(const std::string& table, const std::vector<Column>& columns, const std::string& key);

// Parts of a number beyond the sixth decimal aren't stored.
double number(double value);
template <class Type>
Type number(const Type& value) {
    return value;
}

// Each tuple has a value for each of the columns that are named with the table.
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

// New whole numbers for most rows of a table, which one statement finds by their keys: it asks `given(id)` whether
// a row is among them, and `given(id, 0)` for the first of its values. That takes half the time of a statement for
// each row.
//
//     db::batch::Given given(songs); // in the order of their ids
//     given.exec(db, "UPDATE songs SET views = views + given(id, 0) WHERE " + db::batch::mine("id"), who);
class Source {
public:
    template <class... Values>
    void exec(Connection& db, std::string_view sql, const Values&... values) {
        Lent lent(this);
        db.exec(sql, values...);
    }
    static void define(sqlite3*);

protected:
    ~Source() = default;
    virtual bool find(int64_t key) = 0;
    virtual int64_t value(int column) = 0; // of the row found last

private:
    struct Lent { // to the statement that runs
        explicit Lent(Source*);
        ~Lent();
    };
    static void given(sqlite3_context*, int count, sqlite3_value** values);
};
std::string mine(const std::string& key); // a condition, met by the rows of one slot that are given

template <class Row>
class Given final : public Source {
public:
    explicit Given(const std::vector<Row>& rows) : rows(rows), found(rows.size()) {
        if (std::ranges::adjacent_find(rows, std::greater_equal(), key) != rows.end())
            throw std::logic_error("rows aren't in the order of their keys");
    }
    std::vector<Row> missing() const { // in the table
        std::vector<Row> missing;
        for (size_t i = 0; i < rows.size(); i++)
            if (!found[i]) missing.push_back(rows[i]);
        return missing;
    }

private:
    static int64_t key(const Row& row) { return std::get<0>(row); }
    bool find(int64_t id) override {
        if (next < rows.size() && key(rows[next]) == id) return found[next] = true;
        if (++next >= rows.size() || key(rows[next]) != id) // seldom: the table has the same order
            next = size_t(std::ranges::lower_bound(rows, id, {}, key) - rows.begin());
        return next < rows.size() && key(rows[next]) == id && (found[next] = true);
    }
    int64_t value(int column) override {
        std::array all =
            std::apply([](int64_t, auto... values) { return std::array{int64_t(values)...}; }, rows[next]);
        return all[size_t(column)];
    }
    const std::vector<Row>& rows;
    std::vector<bool> found;
    size_t next = 0;
};

// The same as `updateMany` for most rows of a table, in the order of their keys. Answers those that it doesn't
// have.
template <std::integral... Types>
std::vector<std::tuple<int64_t, Types...>> updateMost(Connection& db, int who, const std::string& table,
                                                      const std::vector<std::tuple<int64_t, Types...>>& rows,
                                                      const std::vector<Column>& columns,
                                                      const std::string& key = "id") {
    if (rows.empty()) return {};
    Given given(rows);
    given.exec(db, updateMostSql(table, columns, key), who);
    return given.missing();
}

} // namespace game::db::batch
