#include "phone/social/text.h"

#include "core/db/transaction.h"
#include "phone/social/voices.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <span>

namespace game::social::text {

namespace {

using Pool = std::span<const char* const>;

// One draw. What was said already makes place for the line after it.
std::string say(Pool pool, Random& random, const std::set<std::string>& said = {}) {
    size_t drawn = size_t(random.integer(1, int64_t(pool.size()))) - 1;
    for (size_t i = 0; i < pool.size(); i++)
        if (const char* line = pool[(drawn + i) % pool.size()]; !said.contains(line)) return line;
    return pool[drawn];
}

} // namespace

std::string author(Random& random) {
    std::string handle = "@" + say(PREFIXES, random) + "_";
    handle += say(WORDS, random);
    return handle + std::to_string(random.integer(10, 999));
}

std::string comment(Random& random, double popularity, const std::set<std::string>& said, talk::Standing standing) {
    constexpr int NEUTRAL_PERCENT = 25;
    int64_t kind = 30 + int64_t(std::floor(popularity * 0.5));
    int64_t roll = random.integer(1, 100);
    Pool pool = roll <= kind ? Pool(POSITIVE) : roll <= kind + NEUTRAL_PERCENT ? Pool(NEUTRAL) : Pool(NEGATIVE);
    if (standing == talk::Standing::NEWCOMER || standing == talk::Standing::SCREEN)
        pool = pool.first(roll <= kind                     ? KIND_WITHOUT_SONG
                          : roll <= kind + NEUTRAL_PERCENT ? NEUTRAL_WITHOUT_SONG
                                                           : UNKIND_WITHOUT_SONG);
    if (standing == talk::Standing::AWAY) pool = TO_PRISON;
    if (standing == talk::Standing::DEAD) pool = TO_THE_DEAD;
    return say(pool, random, said);
}

void insert(db::Connection& db, int who, Platform platform, int64_t post, int count, Random& random,
            double popularity) {
    if (count < 1) return;
    // Nobody reads the same line twice within some weeks.
    constexpr int REMEMBERED = 60;
    std::set<std::string> said;
    for (std::string& text : db.rows<std::string>(
             "SELECT text FROM social_comment WHERE who = ? ORDER BY rowid DESC LIMIT ?", who, REMEMBERED))
        said.insert(std::move(text));
    talk::Standing standing = talk::standing(db, who);
    db::transaction::run(db, [&] {
        for (int i = 0; i < count; i++) {
            std::string handle = author(random), text = comment(random, popularity, said, standing);
            db.exec("INSERT INTO social_comment (who, platform, post, author, text) "
                    "VALUES (?, ?, ?, ?, ?)",
                    who, about(platform).key, post, handle, text);
            said.insert(std::move(text));
        }
    });
}

} // namespace game::social::text
