#include "core/db/whole.h"

#include <cstdio>
#include <cstring>
#include <sqlite3.h>

namespace game::db {

bool isWhole(const std::string& bytes) {
    sqlite3* save = nullptr;
    sqlite3_stmt* check = nullptr;
    auto* data = reinterpret_cast<unsigned char*>(const_cast<char*>(bytes.data())); // is only read
    const auto size = sqlite3_int64(bytes.size());
    const bool whole =
        sqlite3_open(":memory:", &save) == SQLITE_OK &&
        sqlite3_deserialize(save, "main", data, size, size, SQLITE_DESERIALIZE_READONLY) == SQLITE_OK &&
        sqlite3_prepare_v2(save, "PRAGMA integrity_check(1)", -1, &check, nullptr) == SQLITE_OK &&
        sqlite3_step(check) == SQLITE_ROW &&
        std::strcmp(reinterpret_cast<const char*>(sqlite3_column_text(check, 0)), "ok") == 0;
    sqlite3_finalize(check);
    sqlite3_close(save);
    return whole;
}

bool copy(const std::string& from, const std::string& to) {
    constexpr int PIECE = 256, TRIES = 5; // pages; where the game writes in between, the copy begins anew
    constexpr int PATIENCE = 5000;        // milliseconds for the end of a week
    std::remove(to.c_str());
    sqlite3 *save = nullptr, *copy = nullptr;
    sqlite3_backup* backup = nullptr;
    if (sqlite3_open_v2(from.c_str(), &save, SQLITE_OPEN_READWRITE, nullptr) == SQLITE_OK &&
        sqlite3_open(to.c_str(), &copy) == SQLITE_OK && sqlite3_busy_timeout(save, PATIENCE) == SQLITE_OK)
        backup = sqlite3_backup_init(copy, "main", save, "main");
    int code = backup ? SQLITE_OK : SQLITE_ERROR;
    for (int piece = 0; code == SQLITE_OK && piece <= TRIES * (sqlite3_backup_pagecount(backup) / PIECE + 1);
         piece++) {
        code = sqlite3_backup_step(backup, PIECE);
        sqlite3_sleep(1); // the game's turn
    }
    const bool good = sqlite3_backup_finish(backup) == SQLITE_OK && code == SQLITE_DONE;
    sqlite3_close(copy);
    sqlite3_close(save);
    return good;
}

} // namespace game::db
