#include "shell/newgame/seed.h"

#include "character/shop/economy.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "shell/newgame/strings.h"

#include <algorithm>

namespace game::newgame::seed {

namespace economy = shop::economy;

namespace {

void addCharacter(db::Connection& db, int who, const NewCareerForm& form) {
    int64_t deathYear = form.startYear + chance().integer(form.deathMinYears, form.deathMaxYears);
    int64_t deathWeek = chance().integer(1, 48);
    int64_t lyrics = chance().integer(1, 3);
    int64_t flow = chance().integer(1, 3);
    int64_t prod = chance().integer(1, 3);
    int64_t voice = chance().integer(1, 3);
    db.exec("INSERT INTO data (who, name, fullname, cash, popularity, week, year, birth, weekpoints, deathyear, "
            "deathWeek, crimePoints, crimeLimit, jail, out, outWeek, sex, label, lyrics, flow, prod, voice, jobID, "
            "jobCash, jobWP, jobWeeks, subs, ig_followers, tw_followers, level, buzzMax, buzzX, start) "
            "VALUES (?, ?, ?, 50, 1, 1, ?, ?, 100, ?, ?, 1, 0, 0, 0, 0, ?, 0, ?, ?, ?, ?, 0, 0, 0, 0, 0, 0, 0, ?, "
            "0, 1, ?)",
            who, form.name, form.fullName, form.startYear, form.startYear - std::max(form.age, YOUNGEST), deathYear,
            deathWeek, form.sex, lyrics, flow, prod, voice, form.buzz, form.challenge);
    db.exec(
        "INSERT INTO look (who, skin_r, skin_g, skin_b, tits, eyes, nose, ears, mouth, hair, hair_r, hair_g, "
        "hair_b, eyeb, eyeb_r, eyeb_g, eyeb_b, beard, beard_r, beard_g, beard_b, eyes_r, eyes_g, eyes_b, chest) "
        "VALUES (?, 0.76, 0.55, 0.45, 0, 1, 1, 1, 1, 1, 0.72, 0.59, 0.47, 1, 0.72, 0.59, 0.47, 1, 0.72, 0.59, "
        "0.47, 0.24, 0.13, 0.06, 1)",
        who);
    if (!form.look) return;
    const auto& look = *form.look;
    db.exec(
        "UPDATE look SET skin_r = ?, skin_g = ?, skin_b = ?, eyes = ?, nose = ?, mouth = ?, hair = ?, hair_r = ?, "
        "hair_g = ?, hair_b = ?, eyeb = ?, eyeb_r = ?, eyeb_g = ?, eyeb_b = ?, beard = ?, beard_r = ?, beard_g = "
        "?, beard_b = ?, eyes_r = ?, eyes_g = ?, eyes_b = ? WHERE who = ?",
        look.skin.r, look.skin.g, look.skin.b, look.eyes, look.nose, look.mouth, look.hair, look.hairTint.r,
        look.hairTint.g, look.hairTint.b, look.brows, look.browsTint.r, look.browsTint.g, look.browsTint.b,
        look.beard, look.beardTint.r, look.beardTint.g, look.beardTint.b, look.iris.r, look.iris.g, look.iris.b,
        who);
}

// The settings of the whole game, with the slot that was used last and one more career in the count.
void countCareer(db::Connection& db, int who, const NewCareerForm& form) {
    int64_t careers = db.value<int64_t>("SELECT id FROM game ORDER BY rowid DESC LIMIT 1");
    db.exec("DELETE FROM game");
    db.exec("INSERT INTO game (language, tutorial, who, id, x, y) VALUES (?, ?, ?, ?, ?, ?)", form.language,
            form.game.tutorial, who, careers + 1, form.game.x, form.game.y);
}

void openShops(db::Connection& db, int who, const NewCareerForm& form) {
    int id = 0;
    for (const economy::Good& good : economy::vehicles())
        db.exec("INSERT INTO vehicles (who, id, price, faxes, prestige, bought, flex) "
                "VALUES (?, ?, ?, ?, ?, 0, 0)",
                who, ++id, good.price, good.cost, good.prestige);
    id = 0;
    for (const economy::Good& good : economy::houses())
        db.exec("INSERT INTO houses (who, id, price, faxes, prestige, bought, flex) "
                "VALUES (?, ?, ?, ?, ?, 0, 0)",
                who, ++id, good.price, good.cost, good.prestige);
    id = 0;
    for (const economy::Merch& line : economy::merch()) {
        std::string name =
            size_t(id) < strings::MERCH.size() ? strings::MERCH[size_t(id)] : "MERCH " + std::to_string(id + 1);
        id++;
        db.exec("INSERT INTO merch (who, id, name, price, taxes, gain, bought) "
                "VALUES (?, ?, ?, ?, ?, ?, 0)",
                who, id, name, line.price, line.cost, line.gain);
    }

    economy::Wardrobe wardrobe = economy::wardrobe(form.sex);
    for (id = wardrobe.first; id <= wardrobe.last; id++) {
        int64_t price = economy::clothes()[size_t(id - 1)];
        bool worn = id == wardrobe.outfit;
        db.exec("INSERT INTO clothes (who, id, price, prestige, bought, now, flex) "
                "VALUES (?, ?, ?, ?, ?, ?, 0)",
                who, id, price, price / economy::PRICE_OF_PRESTIGE, worn, worn);
    }
    db.exec("INSERT INTO clothes (who, id, price, prestige, bought, now, flex) "
            "VALUES (?, ?, 0, 0, 1, 0, 0)",
            who, wardrobe.base);
    id = 0;
    for (int64_t price : economy::jewelry())
        db.exec("INSERT INTO jew (who, id, price, prestige, bought, now, flex) "
                "VALUES (?, ?, ?, ?, 0, 0, 0)",
                who, ++id, price, price / economy::PRICE_OF_PRESTIGE);
}

} // namespace

NewCareerForm::Game settings(db::Connection& db) {
    return db.row<NewCareerForm::Game>("SELECT tutorial, x, y FROM game").value_or(NewCareerForm::Game{});
}

void write(db::Connection& db, int who, const NewCareerForm& form) {
    db::transaction::run(db, [&] {
        addCharacter(db, who, form);
        countCareer(db, who, form);
        db.exec("INSERT INTO studio (who, micro, monitors, adapt, laptop, walls, desk) "
                "VALUES (?, 1, 1, 1, 1, 1, 1)",
                who);
        // Singles lie in an album of their own.
        db.exec("INSERT INTO albums (who, id, name, released, type, month, year, coverx, covery, size, sales, "
                "time, firstWeek, firstMonth, promo, newSales, cert, label) "
                "VALUES (?, 1, 'Single', 1, 1, 1, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0)",
                who);
        db.exec("INSERT INTO records (who, sales, views, on100, viewst) VALUES (?, 0, 0, 0, '-')", who);
        openShops(db, who, form);
        // The charts are full from the first week; songs take these places as they come.
        for (int place = 1; place <= 100; place++)
            db.exec("INSERT INTO hot (who, id, score) "
                    "VALUES (?, ?, 0)",
                    who, -place);
        for (int place = 1; place <= 200; place++)
            db.exec("INSERT INTO hot200 (who, id, score) "
                    "VALUES (?, ?, 0)",
                    who, -place);
    });
}

bool createCharacter(db::Connection& db, int who, const NewCareerForm& form) {
    return db::transaction::attempt(db, "a new career", [&] { write(db, who, form); });
}

} // namespace game::newgame::seed
