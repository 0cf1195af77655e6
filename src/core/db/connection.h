// The save: one SQLite file. Values are always bound, statements are prepared once and kept, a failure throws.
//
//     db.exec("UPDATE data SET cash = cash - ? WHERE who = ?", price, who);
//     int64_t cash = db.value<int64_t>("SELECT cash FROM data WHERE who = ?", who);
//
//     for (auto [id, title] : db.rows<int64_t, std::string>("SELECT id, title FROM songs WHERE who = ?", who)) ...
//
//     struct Song { int64_t id; std::string title; double quality; }; // in the order of the columns
//     std::vector<Song> songs = db.rows<Song>("SELECT id, title, quality FROM songs WHERE who = ?", who);
//     std::optional<Song> song = db.row<Song>("SELECT id, title, quality FROM songs WHERE id = ?", id);
//
//     auto genres = db.same<int64_t, std::string>("SELECT id, genre FROM npc_artist WHERE who = ?", who);
//     for (const auto& [artist, genre] : *genres) ... // read again only when something of it has changed
//
// NULL reads as 0 or "", or as no value where the type is std::optional.
#pragma once

#include "core/db/row.h"

#include <concepts>
#include <memory>
#include <stdexcept>
#include <typeinfo>

namespace game::db {

// What SQLite refused, in words that a player can be shown, and `what()` for whoever looks for the fault.
struct Error : std::runtime_error {
    enum class Kind { DAMAGED, LOCKED, READ_ONLY, FULL, CONSTRAINT, OTHER, EMPTY, FOREIGN, DISK };
    Error(Kind kind, const std::string& detail) : std::runtime_error(detail), kind(kind) {}
    Kind kind;
    std::string message() const; // "THE SAVE IS DAMAGED"
};

class Connection {
public:
    explicit Connection(const std::string& path); // made when it is missing; ":memory:" for one without a file
    ~Connection();
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    // Runs one statement; answers how many rows it inserted, changed or deleted.
    template <class... Values>
    int64_t exec(std::string_view sql, const Values&... values) {
        return run(sql, {Value(values)...});
    }
    // Only where a failure is expected and harmless, such as adding a column that may be there. False when it
    // failed.
    template <class... Values>
    bool tryExec(std::string_view sql, const Values&... values) {
        return tryRun(sql, {Value(values)...});
    }

    // All rows, read before this returns, so that the loop over them may change the table.
    template <class... Types, class... Values>
    std::vector<Shape<Types...>> rows(std::string_view sql, const Values&... values) {
        std::vector<Shape<Types...>> found;
        Cursor cursor(*this, sql, {Value(values)...}, columns<Types...>());
        while (cursor.step()) found.push_back(read<Types...>(cursor.statement));
        return found;
    }
    // All rows, from memory unless a table or column that they depend on was written since they were last asked
    // for: for whole tables that seldom change. Asked with whole numbers, such as the slot.
    template <class... Types, std::integral... Values>
    std::shared_ptr<const std::vector<Shape<Types...>>> same(std::string_view sql, Values... values) {
        using Rows = std::vector<Shape<Types...>>;
        std::string key(sql);
        ((key += ' ' + std::to_string(values)), ...);
        key += typeid(Rows).name();
        std::shared_ptr<const void>& known = remembered(key, sql);
        if (!known) known = std::make_shared<const Rows>(rows<Types...>(sql, values...));
        return std::static_pointer_cast<const Rows>(known);
    }
    // The first row, or nothing.
    template <class... Types, class... Values>
    std::optional<Shape<Types...>> row(std::string_view sql, const Values&... values) {
        Cursor cursor(*this, sql, {Value(values)...}, columns<Types...>());
        if (!cursor.step()) return std::nullopt;
        return read<Types...>(cursor.statement);
    }
    // The first column of the first row, or 0 or "" when there is no row or it holds NULL.
    template <class Type, class... Values>
    Type value(std::string_view sql, const Values&... values) {
        return row<std::optional<Type>>(sql, values...).value_or(std::nullopt).value_or(Type{});
    }

    // Whatever a SELECT answers, as texts: for whoever looks into a save by hand. Anything else is refused.
    std::vector<std::vector<std::string>> look(std::string_view select);

    // Makes an index for the columns, such as "who, released", where the save lacks it. A table of an older save
    // may lack a column and does without.
    void index(const std::string& table, const std::string& columns);
    // Adds a column, such as "since INT DEFAULT 0", to a table of an older save that lacks it. True if it did.
    bool column(const std::string& table, const std::string& column);

    int64_t lastId() const; // of the row inserted last
    bool has(std::string_view table);
    bool has(std::string_view table, std::string_view column);
    bool inTransaction() const;

private:
    friend class Transaction;
    struct Statement;
    // One while it runs.
    struct Cursor {
        Cursor(Connection& db, std::string_view sql, std::initializer_list<Value> values, size_t columns = 0);
        ~Cursor();
        bool step(); // to the next row; false at the end
        Connection& db;
        const Statement& kept;
        sqlite3_stmt* statement;
        int64_t before; // changes of the connection
    };
    int64_t run(std::string_view sql, std::initializer_list<Value> values);
    bool tryRun(std::string_view sql, std::initializer_list<Value> values);
    const Statement& prepare(std::string_view sql);
    std::shared_ptr<const void>& remembered(const std::string& key, std::string_view sql); // empty if out of date
    [[noreturn]] void fail(const std::string& what) const;

    struct Kept;
    std::shared_ptr<Kept> kept; // as long as the connection
    sqlite3* handle = nullptr;
    bool working = false; // a transaction was begun and hasn't ended
};

} // namespace game::db
