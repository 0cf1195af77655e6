#include "music/studio/store.h"

#include "career/era.h"
#include "career/purse.h"
#include "core/db/transaction.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace game::studio::store {

using catalog::Equipment;

namespace {

const char* column(Equipment equipment) {
    switch (equipment) {
    case Equipment::MICROPHONE: return "micro";
    case Equipment::LAPTOP: return "laptop";
    case Equipment::SPEAKERS: return "monitors";
    default: return "adapt";
    }
}

const catalog::Piece& piece(Equipment equipment) {
    return *std::ranges::find(catalog::PIECES, equipment, &catalog::Piece::equipment);
}

} // namespace

int Studio::level(Equipment equipment) const {
    switch (equipment) {
    case Equipment::MICROPHONE: return micro;
    case Equipment::LAPTOP: return laptop;
    case Equipment::SPEAKERS: return monitors;
    default: return adapt;
    }
}

double Studio::rating() const {
    double sum = catalog::MICROPHONES[size_t(micro - 1)].value + catalog::SPEAKERS[size_t(monitors - 1)].value +
                 catalog::ACOUSTICS[size_t(adapt - 1)].value + catalog::LAPTOPS[size_t(laptop - 1)].value;
    return std::floor(sum * 10 * 0.25) * 0.1;
}

Studio load(db::Connection& db, int who) {
    Studio studio =
        db.row<Studio>("SELECT micro, monitors, adapt, laptop, walls, desk, 0 FROM studio WHERE who = ?", who)
            .value_or(Studio{});
    auto within = [](int& number, size_t most) { number = std::clamp(number, 1, int(most)); };
    within(studio.micro, catalog::MICROPHONES.size());
    within(studio.monitors, catalog::SPEAKERS.size());
    within(studio.adapt, catalog::ACOUSTICS.size());
    within(studio.laptop, catalog::LAPTOPS.size());
    within(studio.walls, catalog::WALLS);
    within(studio.desk, catalog::DESKS);
    studio.analog = era::store::isAnalog(db, who);
    return studio;
}

Outcome upgrade(db::Connection& db, int who, Equipment equipment, int level) {
    const catalog::Piece& chosen = piece(equipment);
    if (level < 1 || level >= int(chosen.levels.size())) return refuse("MAX");
    return db::transaction::run(db, [&]() -> Outcome {
        int64_t price = chosen.levels[size_t(level - 1)].price;
        std::string name = column(equipment);
        if (db.value<int>("SELECT " + name + " FROM studio WHERE who = ?", who) != level)
            return refuse("NOT AVAILABLE");
        if (Outcome paid = purse::pay(db, who, {.cash = price}); !paid) return paid;
        db.exec("UPDATE studio SET " + name + " = ? WHERE who = ?", level + 1, who);
        return done();
    });
}

void setStyle(db::Connection& db, int who, int walls, int desk) {
    db.exec("UPDATE studio SET walls = ?, desk = ? WHERE who = ?", walls, desk, who);
}

} // namespace game::studio::store
