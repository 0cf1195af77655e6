#include "core/db/whole.h"

#include <cstdint>
#include <cstdio>
#include <memory>
#include <sqlite3.h>
#include <vector>

namespace game::db {

namespace {

struct Close {
    void operator()(sqlite3* file) const { sqlite3_close(file); }
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using File = std::unique_ptr<sqlite3, Close>;
using Statement = std::unique_ptr<sqlite3_stmt, Close>;

File open(const std::string& path, int how = SQLITE_OPEN_READWRITE) {
    sqlite3* file = nullptr;
    sqlite3_open_v2(path.c_str(), &file, how, nullptr);
    return File(file);
}

File create(const std::string& path) {
    std::remove(path.c_str());
    return open(path, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
}

bool run(const File& file, const std::string& sql) {
    return sqlite3_exec(file.get(), sql.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK;
}

Statement prepare(const File& file, const std::string& sql) {
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(file.get(), sql.c_str(), -1, &statement, nullptr);
    return Statement(statement);
}

std::vector<std::string> texts(const File& file, const std::string& select) {
    std::vector<std::string> found;
    const Statement rows = prepare(file, select);
    while (sqlite3_step(rows.get()) == SQLITE_ROW)
        found.emplace_back(reinterpret_cast<const char*>(sqlite3_column_text(rows.get(), 0)));
    return found;
}

File openDamaged(const std::string& path) {
    File file = open(path);
    run(file, "PRAGMA cell_size_check = ON"); // whatever else stands on a page isn't taken for rows
    run(file, "PRAGMA writable_schema = ON"); // a table whose description is damaged leaves the others readable
    return file;
}

// From both ends, up to the damage. Answers OK, CORRUPT where rows are missing, or what else went wrong.
int copyRows(const File& from, const File& to, const std::string& table) {
    const bool numbered = prepare(to, "SELECT rowid FROM " + table) != nullptr;
    const std::string columns =
        (numbered ? "rowid, " : "") +
        texts(to, "SELECT group_concat('\"' || name || '\"') FROM pragma_table_info('" + table + "')").at(0);
    constexpr int64_t FIRST = 1; // emptied bytes are read as a row 0 without contents
    bool all = true;
    for (const char* backwards : {"OFF", "ON"}) {
        run(from, std::string("PRAGMA reverse_unordered_selects = ") + backwards);
        const Statement rows = prepare(from, "SELECT " + columns + " FROM " + table + " NOT INDEXED");
        if (!rows) return SQLITE_CORRUPT; // its description is damaged
        const int count = sqlite3_column_count(rows.get());
        std::string values = "?";
        for (int i = 1; i < count; i++) values += ", ?";
        const Statement row = prepare(to, "INSERT INTO " + table + " (" + columns + ") VALUES (" + values + ")");
        int code = SQLITE_OK;
        int64_t last = FIRST;
        while ((code = sqlite3_step(rows.get())) == SQLITE_ROW) {
            const int64_t id = numbered ? sqlite3_column_int64(rows.get(), 0) : last;
            all = all && id >= last; // else a page of other rows has taken a page's place
            last = id;
            if (id < FIRST) continue;
            for (int i = 0; i < count; i++)
                sqlite3_bind_value(row.get(), i + 1, sqlite3_column_value(rows.get(), i));
            code = sqlite3_step(row.get());
            sqlite3_reset(row.get());
            if (code != SQLITE_DONE && code != SQLITE_CONSTRAINT) return code;
            all = all && code == SQLITE_DONE;
        }
        if (code == SQLITE_DONE) return all ? SQLITE_OK : SQLITE_CORRUPT;
        if (code != SQLITE_CORRUPT) return code;
        all = false;
    }
    return SQLITE_CORRUPT;
}

} // namespace

bool isWhole(const std::string& bytes) {
    const File save = open(":memory:");
    auto* data = reinterpret_cast<unsigned char*>(const_cast<char*>(bytes.data())); // is only read
    const auto size = sqlite3_int64(bytes.size());
    return sqlite3_deserialize(save.get(), "main", data, size, size, SQLITE_DESERIALIZE_READONLY) == SQLITE_OK &&
           texts(save, "PRAGMA integrity_check(1)") == std::vector<std::string>{"ok"};
}

bool copy(const std::string& from, const std::string& to) {
    constexpr int PIECE = 256, TRIES = 5; // pages; where the game writes in between, the copy begins anew
    constexpr int PATIENCE = 5000;        // milliseconds for the end of a week
    const File save = open(from), copy = create(to);
    sqlite3_busy_timeout(save.get(), PATIENCE);
    sqlite3_backup* backup = sqlite3_backup_init(copy.get(), "main", save.get(), "main");
    int code = backup ? SQLITE_OK : SQLITE_ERROR;
    for (int piece = 0; code == SQLITE_OK && piece <= TRIES * (sqlite3_backup_pagecount(backup) / PIECE + 1);
         piece++) {
        code = sqlite3_backup_step(backup, PIECE);
        sqlite3_sleep(1); // the game's turn
    }
    return sqlite3_backup_finish(backup) == SQLITE_OK && code == SQLITE_DONE;
}

bool isFound(const std::string& damaged, const std::string& select) {
    const File file = openDamaged(damaged);
    return sqlite3_step(prepare(file, select).get()) == SQLITE_ROW;
}

std::optional<bool> salvage(const std::string& from, const std::string& to) {
    const File damaged = openDamaged(from), save = create(to);
    run(save, "PRAGMA synchronous = OFF");
    run(save, "BEGIN");
    bool all = run(open(from), "SELECT 1 FROM sqlite_master"); // no description is damaged
    for (const std::string type : {"table", "index"})
        for (const std::string& part : texts(
                 damaged, "SELECT sql FROM sqlite_master WHERE sql > '' AND name NOT LIKE 'sqlite_%' AND type = '" +
                              type + "'"))
            all = run(save, part) && all;
    // The numbers that were given come first, so that none is given again.
    for (const std::string& table : texts(
             save, "SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY name = 'sqlite_sequence' DESC")) {
        const int code = copyRows(damaged, save, table);
        if (code != SQLITE_OK && code != SQLITE_CORRUPT) return std::nullopt;
        all = all && code == SQLITE_OK;
    }
    return run(save, "COMMIT") ? std::optional(all) : std::nullopt;
}

} // namespace game::db
