/*
 * Writes a new story career into a slot. create seeds an ordinary career, replaces its starting
 * figures with the story's, removes the slot's old career, saga and flag rows, and opens chapter
 * 1. All of it runs as one attempt in a transaction, whose outcome create returns. Hometown and
 * surname go into the flags, where the story can read them.
 */
#include "saga/start.h"

#include "core/db/transaction.h"
#include "core/time/calendar.h"
#include "music/roster/store.h"
#include "saga/film/looks.h"
#include "saga/schema.h"
#include "saga/store.h"

namespace game::saga::start {

static constexpr int YEAR = 2024, AGE = 18;

// Spaces at the end are passed over: in "Alex Glowmont  " end is 12 and begin 5, which gives the 8
// letters of "Glowmont". A name that is empty or all spaces comes back as it is.
std::string surname(const std::string& fullName) {
    size_t end = fullName.find_last_not_of(' ');
    if (end == std::string::npos) return fullName;
    size_t begin = fullName.find_last_of(' ', end) + 1; // 0 where there is none
    return fullName.substr(begin, end + 1 - begin);
}

// The player's twin stands beside them in the first scene.
static ui::avatar::AvatarLook::Features familyLook(int sex) {
    constexpr int SHORT_LOCKS = 57, CURLS = 28;
    const Color skin{0.53, 0.38, 0.32};
    // Taken as a copy; skin and hair are replaced, and the rest stays the sibling's, which makes
    // the likeness.
    ui::avatar::AvatarLook::Features look = looks::invented("sibling")->figure.look;
    look.skin = skin; // a tone that the mirror offers
    look.hair = sex == 2 ? CURLS : SHORT_LOCKS;
    return look;
}

bool create(db::Connection& db, int who, const StoryStartForm& form) {
    // The statements below need the tables, so they are made before the transaction begins.
    schema::ensureTables(db);
    return db::transaction::attempt(db, "a new story", [&] {
        newgame::seed::write(db, who,
                             {.name = form.name,
                              .fullName = form.fullName,
                              .sex = form.sex,
                              .startYear = YEAR,
                              .age = AGE,
                              .deathMinYears = 86,
                              .deathMaxYears = 105,
                              .buzz = 0.25,
                              .language = form.language,
                              .look = familyLook(form.sex),
                              .game = form.game});
        // Has to follow the seeding, for it changes the row that the seeding wrote.
        db.exec(
            "UPDATE data SET cash = 40, popularity = 1, buzzMax = 1, subs = 30, ig_followers = 40, tw_followers = "
            "20, lyrics = 5, flow = 4, prod = 2, voice = 3, level = 0.25 WHERE who = ?",
            who);
        roster::store::fillAddressBook(db, who, db.rows<int64_t>("SELECT id FROM rappers2"));
        // An earlier story in this slot must not lend its flags or its chapter to the new one.
        for (const char* table : {"career", "saga", "saga_flag"})
            db.exec("DELETE FROM " + std::string(table) + " WHERE who = ?", who);
        db.exec("INSERT INTO career (who, mode) VALUES (?, 'story')", who);
        // ?2 is used twice: the story and its first state begin in the same week, the first of
        // YEAR.
        db.exec("INSERT INTO saga (who, chapter, state, startedAbs, stateAbs) "
                "VALUES (?1, 1, 'intro', ?2, ?2)",
                who, time::calendar::absWeek(YEAR, 1));
        // After the DELETE above, which would otherwise take these flags away again.
        store::set(db, who, "hometown", std::to_string(form.hometown));
        store::set(db, who, "surname", surname(form.fullName));
    });
}

} // namespace game::saga::start
