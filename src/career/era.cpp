#include "career/era.h"

#include "core/db/connection.h"

namespace game::era {

bool store::isAnalog(db::Connection& db, int who) {
    if (!schema::enabled) return false;
    return model::isAnalog(db.row<int>("SELECT year FROM data WHERE who = ?", who).value_or(model::DEFAULT_YEAR));
}

const char* store::videoChannel(db::Connection& db, int who) {
    int year = db.row<int>("SELECT year FROM data WHERE who = ?", who).value_or(model::DEFAULT_YEAR);
    return !isAnalog(db, who) ? "UTUBE" : model::hasTv(year) ? "MUZIKTV" : "TV";
}

} // namespace game::era
