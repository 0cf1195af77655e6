#include "core/db/row.h"

#include <sqlite3.h>

namespace game::db {

void Value::bind(sqlite3_stmt* statement, int position) const {
    switch (kind) {
    case NOTHING: sqlite3_bind_null(statement, position); break;
    case WHOLE: sqlite3_bind_int64(statement, position, whole); break;
    case REAL: sqlite3_bind_double(statement, position, real); break;
    case TEXT:
        // An empty view may have no address, which would bind NULL.
        sqlite3_bind_text64(statement, position, text.data() ? text.data() : "", text.size(), SQLITE_STATIC,
                            SQLITE_UTF8);
        break;
    }
}

bool isNull(sqlite3_stmt* statement, int column) { return sqlite3_column_type(statement, column) == SQLITE_NULL; }

void get(sqlite3_stmt* statement, int column, int64_t& value) { value = sqlite3_column_int64(statement, column); }

void get(sqlite3_stmt* statement, int column, double& value) { value = sqlite3_column_double(statement, column); }

void get(sqlite3_stmt* statement, int column, std::string& value) {
    auto text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
    value.assign(text ? text : "", size_t(sqlite3_column_bytes(statement, column)));
}

} // namespace game::db
