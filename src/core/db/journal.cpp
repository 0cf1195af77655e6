/*
 * Puts a layer between SQLite and the system's files that gathers the small writes to a rollback
 * journal into large ones. `open` wraps main journals alone; other files go straight to the
 * system. Bytes wait while each write continues the last; a read, sync, truncation, size query or
 * close writes them out first. `files` registers the layer, so it must be called before a database
 * is opened by that name.
 */
#include "core/db/journal.h"

#include <cstring>
#include <new>
#include <sqlite3.h>
#include <utility>

namespace game::db::journal {

namespace {

// A page of 4096 bytes takes 4 + 4096 + 4 bytes of journal, so about 15 pages go out in one write.
constexpr int MOST = 1 << 16; // bytes that wait

// SQLite gives the memory for it; the file of the system lies behind it.
struct Journal : sqlite3_file {
    char* waiting;
    int count;
    sqlite3_int64 begin; // where they belong
};

sqlite3_vfs* usual = nullptr; // how the system's files are used
sqlite3_vfs gathering;

Journal& journal(sqlite3_file* file) { return *static_cast<Journal*>(file); }
// The system's own file object starts right after ours, in the room that `entered` adds to
// `szOsFile`.
sqlite3_file* behind(sqlite3_file* file) { return reinterpret_cast<sqlite3_file*>(&journal(file) + 1); }

int write(sqlite3_file* file) {
    Journal& own = journal(file);
    // Emptied before the write, so bytes that failed aren't tried again; the caller gets the
    // error.
    int count = std::exchange(own.count, 0);
    return count ? behind(file)->pMethods->xWrite(behind(file), own.waiting, count, own.begin) : SQLITE_OK;
}

// Writes what waits, then does the same as the system's file.
template <auto method, class... Values>
int settled(sqlite3_file* file, Values... values) {
    // A sync must not succeed when the bytes before it were lost.
    if (int code = write(file); code != SQLITE_OK) return code;
    return (behind(file)->pMethods->*method)(behind(file), values...);
}
template <auto method, class... Values>
int same(sqlite3_file* file, Values... values) {
    return (behind(file)->pMethods->*method)(behind(file), values...);
}

int add(sqlite3_file* file, const void* bytes, int count, sqlite3_int64 at) {
    Journal& own = journal(file);
    if (own.count && (at != own.begin + own.count || own.count + count > MOST))
        if (int code = write(file); code != SQLITE_OK) return code;
    // Nothing waits by now, since the check above has written it, so the order holds.
    if (count > MOST) return behind(file)->pMethods->xWrite(behind(file), bytes, count, at);
    if (!own.count) own.begin = at;
    std::memcpy(own.waiting + own.count, bytes, size_t(count));
    own.count += count;
    return SQLITE_OK;
}

int close(sqlite3_file* file) {
    // Closed even if the write failed, or the system's file would stay open.
    int written = write(file), closed = behind(file)->pMethods->xClose(behind(file));
    delete[] journal(file).waiting;
    return written != SQLITE_OK ? written : closed;
}

constexpr sqlite3_io_methods METHODS = {
    .iVersion = 1,
    .xClose = close,
    .xRead = settled<&sqlite3_io_methods::xRead>,
    .xWrite = add,
    .xTruncate = settled<&sqlite3_io_methods::xTruncate>,
    .xSync = settled<&sqlite3_io_methods::xSync>,
    .xFileSize = settled<&sqlite3_io_methods::xFileSize>,
    .xLock = same<&sqlite3_io_methods::xLock>,
    .xUnlock = same<&sqlite3_io_methods::xUnlock>,
    .xCheckReservedLock = same<&sqlite3_io_methods::xCheckReservedLock>,
    .xFileControl = same<&sqlite3_io_methods::xFileControl>,
    .xSectorSize = same<&sqlite3_io_methods::xSectorSize>,
    .xDeviceCharacteristics = same<&sqlite3_io_methods::xDeviceCharacteristics>,
};

int open(sqlite3_vfs*, const char* name, sqlite3_file* file, int flags, int* got) {
    if (!(flags & SQLITE_OPEN_MAIN_JOURNAL)) return usual->xOpen(usual, name, file, flags, got);
    // SQLite calls `xClose` after a failed open unless this is null.
    file->pMethods = nullptr;
    char* waiting = new (std::nothrow) char[MOST];
    if (!waiting) return SQLITE_NOMEM;
    behind(file)->pMethods = nullptr;
    int code = usual->xOpen(usual, name, behind(file), flags, got);
    if (code != SQLITE_OK) {
        if (behind(file)->pMethods) behind(file)->pMethods->xClose(behind(file));
        delete[] waiting;
        return code;
    }
    journal(file).waiting = waiting;
    journal(file).count = 0;
    file->pMethods = &METHODS;
    return SQLITE_OK;
}

const char* entered() {
    usual = sqlite3_vfs_find(nullptr);
    gathering = *usual;
    gathering.pNext = nullptr;
    gathering.zName = "gathering";
    gathering.szOsFile += int(sizeof(Journal));
    gathering.xOpen = open;
    // Not the default: only a database opened by this name uses it.
    sqlite3_vfs_register(&gathering, 0);
    return gathering.zName;
}

} // namespace

const char* files() {
    static const char* const name = entered();
    return name;
}

} // namespace game::db::journal
