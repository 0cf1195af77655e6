// What whoever writes a table already has in memory, so that it needn't be read again in the same week. It is
// forgotten as soon as anybody else writes a column that `reads` names, or the transaction is undone.
//
//     static db::Known<std::vector<Song>> known("SELECT songs FROM platform_known");
//     if (auto songs = known.find(db, who)) return *songs;
//     ...
//     known.keep(db, who, songs); // right after they were written
#pragma once

#include "core/db/connection.h"

namespace game::db {

template <class Type>
class Known {
public:
    explicit Known(std::string reads) : sql(std::move(reads) + " LIMIT 0") {}
    const Type* find(Connection& db, int who) const {
        return written && of == who && written == now(db) ? &value : nullptr;
    }
    void keep(Connection& db, int who, Type known) {
        value = std::move(known);
        of = who;
        written = now(db);
    }

    Type take(Connection& db, int who) { // to change it while it is written
        Type taken = find(db, who) ? std::move(value) : Type{};
        written.reset();
        return taken;
    }

private:
    // `same` remembers even that there are no rows, until something is written.
    std::shared_ptr<const void> now(Connection& db) const { return db.same<int64_t>(sql); }
    const std::string sql;
    std::shared_ptr<const void> written;
    int of = 0;
    Type value{};
};

} // namespace game::db
