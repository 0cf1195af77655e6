#include "character/look/store.h"

#include "core/db/connection.h"
#include "core/db/transaction.h"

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

void tint(db::Connection& db, int who, Part part, const engine::Color& colour) {
    db::transaction::run(db, [&] {
        if (part == Part::HAIR)
            for (Part follower : {Part::BROWS, Part::BEARD}) {
                std::string own = column(follower);
                db.exec("UPDATE look SET " + own + "_r = ?, " + own + "_g = ?, " + own +
                            "_b = ? WHERE who = ? AND " + own + "_r = hair_r AND " + own + "_g = hair_g AND " +
                            own + "_b = hair_b",
                        colour.r, colour.g, colour.b, who);
            }
        std::string own = column(part);
        db.exec("UPDATE look SET " + own + "_r = ?, " + own + "_g = ?, " + own + "_b = ? WHERE who = ?", colour.r,
                colour.g, colour.b, who);
    });
}

void tint(db::Connection& db, int who, Part part, Channel channel, double value) {
    std::string own = column(part);
    struct Tint {
        double r, g, b;
    };
    std::optional<Tint> now =
        db.row<Tint>("SELECT " + own + "_r, " + own + "_g, " + own + "_b FROM look WHERE who = ?", who);
    if (!now) return;
    (channel == Channel::RED ? now->r : channel == Channel::GREEN ? now->g : now->b) = value;
    tint(db, who, part, {now->r, now->g, now->b});
}

} // namespace game::look::store
