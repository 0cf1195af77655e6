#include "core/db/whole.h"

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

} // namespace game::db
