#include "core/db/connection.h"

#include "core/db/batch.h"
#include "core/db/later.h"
#include "core/db/transaction.h"

#include <algorithm>
#include <functional>
#include <sqlite3.h>
#include <unordered_map>
#include <utility>

namespace game::db {

namespace {

struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
};

constexpr size_t MOST_KEPT = 4000; // statements; the whole game has fewer, unless some are built from lists
constexpr int PATIENCE = 1500;     // milliseconds to wait for another program that holds the file

// Nobody asks SQLite how much memory it uses: counting takes it a lock at every piece.
const int UNCOUNTED = sqlite3_config(SQLITE_CONFIG_MEMSTATUS, 0);

using Later = std::vector<std::pair<Connection*, std::function<void()>>>;
// Each thread has connections of its own. This outlives them all.
thread_local Later* waiting = nullptr;

Error::Kind kindOf(int code) {
    switch (code & 0xFF) {
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB: return Error::Kind::DAMAGED;
    case SQLITE_BUSY:
    case SQLITE_LOCKED: return Error::Kind::LOCKED;
    case SQLITE_READONLY:
    case SQLITE_PERM:
    case SQLITE_CANTOPEN: return Error::Kind::READ_ONLY;
    case SQLITE_FULL: return Error::Kind::FULL;
    case SQLITE_IOERR: return Error::Kind::DISK;
    case SQLITE_CONSTRAINT: return Error::Kind::CONSTRAINT;
    default: return Error::Kind::OTHER;
    }
}

// SQLite calls a page damaged, too, that the disk didn't give.
bool hasFailed(sqlite3* save) {
    int reason = 0;
    sqlite3_file_control(save, "main", SQLITE_FCNTL_LAST_ERRNO, &reason);
    return reason != 0;
}

} // namespace

std::string Error::message() const {
    switch (kind) {
    case Kind::DAMAGED: return "THE SAVE IS DAMAGED";
    case Kind::LOCKED: return "THE SAVE IS IN USE BY ANOTHER PROGRAM";
    case Kind::READ_ONLY: return "THE SAVE CAN'T BE WRITTEN";
    case Kind::EMPTY: return "THE SAVE IS EMPTY";
    case Kind::FOREIGN: return "THE SAVE IS A FILE OF ANOTHER PROGRAM";
    case Kind::FULL: return "NO SPACE LEFT FOR THE SAVE";
    default: return "SOMETHING WENT WRONG WITH THE SAVE";
    }
}

// How often a table got or lost rows, or one of its columns was written.
struct Changes {
    uint64_t count = 0;
    bool open = false; // in this transaction, which may be undone
};

struct Connection::Statement {
    sqlite3_stmt* handle = nullptr;
    std::vector<Changes*> writes;
    enum { ROWS, STRUCTURE, BEGIN, ROLLBACK } kind = ROWS;
};

struct Connection::Kept {
    std::unordered_map<std::string, Statement, TextHash, std::equal_to<>> statements;
    const std::pair<const std::string, Statement>* last = nullptr; // a loop asks for the same again and again
    Error::Kind ended = Error::Kind::OTHER; // why the last transaction was undone from inside
    void drop() {
        last = nullptr;
        for (auto& [sql, statement] : statements) sqlite3_finalize(statement.handle);
        statements.clear();
    }

    // What `same` remembers, and what it depends on.
    struct Memory {
        std::vector<const Changes*> reads;
        uint64_t changes = 0; // of all those
        std::shared_ptr<const void> rows;
    };
    std::unordered_map<std::string, Memory> memories;
    std::unordered_map<std::string, Changes> changes; // by "table" and "table column"
    std::vector<Changes*> open;
    Statement* preparing = nullptr;
    std::vector<const Changes*>* reading = nullptr;

    // SQLite tells what a statement will touch while it is prepared.
    static int touches(void* self, int code, const char* what, const char* column, const char*, const char*) {
        Kept& kept = *static_cast<Kept*>(self);
        std::string name = what ? what : "";
        if (code == SQLITE_READ && kept.reading) {
            kept.reading->push_back(&kept.changes[name]);
            kept.reading->push_back(&kept.changes[name + ' ' + column]);
        }
        if (!kept.preparing) return SQLITE_OK;
        Statement& statement = *kept.preparing;
        if (code == SQLITE_UPDATE) name = name + ' ' + column;
        if (code == SQLITE_INSERT || code == SQLITE_DELETE || code == SQLITE_UPDATE) {
            statement.writes.push_back(&kept.changes[name]);
            if (name.starts_with("sqlite_master")) statement.kind = Statement::STRUCTURE;
        }
        if (code == SQLITE_ALTER_TABLE) statement.kind = Statement::STRUCTURE;
        if (code == SQLITE_TRANSACTION && name == "BEGIN") statement.kind = Statement::BEGIN;
        if ((code == SQLITE_TRANSACTION || code == SQLITE_SAVEPOINT) && name == "ROLLBACK")
            statement.kind = Statement::ROLLBACK;
        return SQLITE_OK;
    }

    void ran(const Statement& statement, bool changed) {
        if (statement.kind == Statement::STRUCTURE) memories.clear();
        if (statement.kind == Statement::ROLLBACK) undone();
        if (statement.kind == Statement::BEGIN) {
            for (Changes* each : open) each->open = false;
            open.clear();
        }
        if (!changed) return;
        for (Changes* each : statement.writes) {
            each->count++;
            if (!std::exchange(each->open, true)) open.push_back(each);
        }
    }
    void undone() {
        for (Changes* each : open) each->count++;
    }
};

Connection::Connection(const std::string& path) : kept(std::make_shared<Kept>()) {
    constexpr int FLAGS = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX; // for one thread
    int code = sqlite3_open_v2(path.c_str(), &handle, FLAGS, nullptr);
    try {
        if (code != SQLITE_OK) fail("can't open the save");
        sqlite3_extended_result_codes(handle, 1);
        sqlite3_busy_timeout(handle, PATIENCE);
        sqlite3_set_authorizer(handle, Kept::touches, kept.get());
        batch::Source::define(handle);
        // A misspelt column in double quotes is an error, not a text, and a file from outside runs no code of its
        // own.
        sqlite3_db_config(handle, SQLITE_DBCONFIG_DQS_DML, 0, nullptr);
        sqlite3_db_config(handle, SQLITE_DBCONFIG_DQS_DDL, 0, nullptr);
        sqlite3_db_config(handle, SQLITE_DBCONFIG_TRUSTED_SCHEMA, 0, nullptr);
        value<int64_t>("SELECT COUNT(*) FROM sqlite_master"); // a damaged file says so here
        exec("PRAGMA cache_size = -32000");                   // KB: a long career's save isn't read again and again
        exec("PRAGMA temp_store = MEMORY");                   // a phone may have no folder for it
        tryExec("PRAGMA journal_mode = DELETE");              // all of a save lies in its one file
    } catch (...) {
        kept->drop();
        sqlite3_close(handle);
        throw;
    }
}

Connection::~Connection() {
    try {
        settle(*this);
    } catch (const std::exception& error) {
        transaction::report("closing the save", error);
    }
    kept->drop();
    sqlite3_close(handle);
}

void Connection::fail(const std::string& what) const {
    kept->undone(); // it may have ended the transaction
    Error::Kind kind = kindOf(sqlite3_extended_errcode(handle));
    if (kind == Error::Kind::DAMAGED && hasFailed(handle)) kind = Error::Kind::DISK;
    if (!inTransaction()) kept->ended = kind;
    throw Error(kind, std::string(sqlite3_errmsg(handle)) + ": " + what);
}

void later(Connection& db, std::function<void()> write) {
    if (db.inTransaction()) return write();
    if (!waiting) waiting = new Later;
    waiting->emplace_back(&db, std::move(write));
}

void settle(Connection& db) {
    if (!waiting) return;
    auto mine = [&](const auto& entry) { return entry.first == &db; };
    while (true) {
        auto next = std::ranges::find_if(*waiting, mine);
        if (next == waiting->end()) return;
        std::function<void()> write = std::move(next->second);
        waiting->erase(next);
        write();
    }
}

const Connection::Statement& Connection::prepare(std::string_view sql) {
    if (waiting && !waiting->empty()) settle(*this);
    // A full disk or a lost lock can end a transaction from inside. What follows must not be written alone.
    if (working && !inTransaction()) throw Error(kept->ended, "the transaction has ended with an earlier failure");
    if (kept->last && kept->last->first == sql) return kept->last->second;
    if (auto found = kept->statements.find(sql); found != kept->statements.end()) {
        kept->last = &*found;
        return found->second;
    }
    if (kept->statements.size() >= MOST_KEPT) kept->drop();
    Statement statement;
    kept->preparing = &statement;
    int code = sqlite3_prepare_v3(handle, sql.data(), int(sql.size()), SQLITE_PREPARE_PERSISTENT, &statement.handle,
                                  nullptr);
    kept->preparing = nullptr;
    if (code != SQLITE_OK) fail(std::string(sql));
    return kept->statements.emplace(sql, std::move(statement)).first->second;
}

std::shared_ptr<const void>& Connection::remembered(const std::string& key, std::string_view sql) {
    if (waiting && !waiting->empty()) settle(*this);
    Kept::Memory& memory = kept->memories[key];
    if (memory.reads.empty()) {
        kept->reading = &memory.reads;
        sqlite3_stmt* once = nullptr;
        int code = sqlite3_prepare_v2(handle, sql.data(), int(sql.size()), &once, nullptr);
        kept->reading = nullptr;
        sqlite3_finalize(once);
        if (code != SQLITE_OK) fail(std::string(sql));
    }
    uint64_t changes = 0;
    for (const Changes* each : memory.reads) changes += each->count;
    if (std::exchange(memory.changes, changes) != changes) memory.rows.reset();
    return memory.rows;
}

Connection::Cursor::Cursor(Connection& db, std::string_view sql, std::initializer_list<Value> values,
                           size_t columns)
    : db(db), kept(db.prepare(sql)), statement(kept.handle), before(sqlite3_total_changes64(db.handle)) {
    if (size_t(sqlite3_bind_parameter_count(statement)) != values.size() ||
        size_t(sqlite3_column_count(statement)) < columns)
        throw std::logic_error("values or columns don't match: " + std::string(sql));
    int position = 0;
    for (const Value& value : values) value.bind(statement, ++position);
}

Connection::Cursor::~Cursor() {
    sqlite3_reset(statement);
    sqlite3_clear_bindings(statement);
    if (kept.kind != Statement::ROWS || !kept.writes.empty())
        db.kept->ran(kept, sqlite3_total_changes64(db.handle) != before);
}

bool Connection::Cursor::step() {
    int code = sqlite3_step(statement);
    if (code == SQLITE_ROW) return true;
    if (code != SQLITE_DONE) db.fail(sqlite3_sql(statement));
    return false;
}

int64_t Connection::run(std::string_view sql, std::initializer_list<Value> values) {
    Cursor cursor(*this, sql, values);
    while (cursor.step()) {
    }
    return sqlite3_total_changes64(handle) == cursor.before ? 0 : sqlite3_changes64(handle);
}

bool Connection::tryRun(std::string_view sql, std::initializer_list<Value> values) {
    try {
        run(sql, values);
        return true;
    } catch (const Error&) {
        if (working && !inTransaction()) throw;
        return false;
    }
}

std::vector<std::vector<std::string>> Connection::look(std::string_view select) {
    Cursor cursor(*this, select, {});
    if (!sqlite3_stmt_readonly(cursor.statement) || sqlite3_column_count(cursor.statement) == 0)
        throw Error(Error::Kind::READ_ONLY, "only a SELECT can look into the save");
    std::vector<std::vector<std::string>> rows;
    while (cursor.step()) {
        std::vector<std::string>& row = rows.emplace_back(sqlite3_column_count(cursor.statement));
        for (size_t column = 0; column < row.size(); ++column) get(cursor.statement, int(column), row[column]);
    }
    return rows;
}

void Connection::index(const std::string& table, const std::string& columns) {
    std::string name = "idx_" + table + "_";
    for (char c : columns)
        if (c != ' ') name += c == ',' ? '_' : c;
    tryExec("CREATE INDEX IF NOT EXISTS " + name + " ON " + table + " (" + columns + ")");
}

bool Connection::column(const std::string& table, const std::string& column) {
    if (has(table, column.substr(0, column.find(' ')))) return false;
    exec("ALTER TABLE " + table + " ADD COLUMN " + column);
    return true;
}

int64_t Connection::lastId() const { return sqlite3_last_insert_rowid(handle); }

// SQLite has its tables at hand; a query would search all of them each time.
bool Connection::has(std::string_view table) {
    return sqlite3_table_column_metadata(handle, "main", std::string(table).c_str(), nullptr, nullptr, nullptr,
                                         nullptr, nullptr, nullptr) == SQLITE_OK;
}

bool Connection::has(std::string_view table, std::string_view column) {
    return value<bool>("SELECT COUNT(*) FROM pragma_table_info(?) WHERE name = ? COLLATE NOCASE", table, column);
}

bool Connection::inTransaction() const { return !sqlite3_get_autocommit(handle); }

} // namespace game::db
