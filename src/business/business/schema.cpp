#include "business/business/schema.h"

#include "career/boot.h"
#include "core/db/connection.h"

namespace game::business::schema {

void ensure(db::Connection& db, int) {
    db.exec("CREATE TABLE IF NOT EXISTS label_terms (who INT, labelId INT, share REAL, key)");
    db.index("label_terms", "who, labelId");
    enabled = true;
}

static const saga::boot::Schema entry("business", ensure);

} // namespace game::business::schema
