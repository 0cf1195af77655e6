#include "character/look/store.h"

#include "core/db/connection.h"

#include <string>

namespace game::look::store {

namespace {

std::string column(Part part) {
    switch (part) {
    case Part::CHEST: return "chest";
    case Part::NOSE: return "nose";
    case Part::MOUTH: return "mouth";
    case Part::HAIR: return "hair";
    case Part::BROWS: return "eyeb";
    case Part::BEARD: return "beard";
    }
    return {};
}

} // namespace

void setSkin(db::Connection& db, int who, const engine::Color& tone) {
    db.exec("UPDATE look SET skin_r = ?, skin_g = ?, skin_b = ? WHERE who = ?", tone.r, tone.g, tone.b, who);
}

void setEyes(db::Connection& db, int who, int shape, const engine::Color& iris) {
    db.exec("UPDATE look SET eyes = ?, eyes_r = ?, eyes_g = ?, eyes_b = ? WHERE who = ?", shape, iris.r, iris.g,
            iris.b, who);
}

void choose(db::Connection& db, int who, Part part, int number) {
    db.exec("UPDATE look SET " + column(part) + " = ? WHERE who = ?", number, who);
}

void tint(db::Connection& db, int who, Part part, Channel channel, double value) {
    constexpr const char* SUFFIX[] = {"_r", "_g", "_b"};
    db.exec("UPDATE look SET " + column(part) + SUFFIX[int(channel)] + " = ? WHERE who = ?", value, who);
}

} // namespace game::look::store
