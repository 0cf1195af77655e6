#include "shell/options/retire.h"

#include "business/wealth/lifestyle.h"
#include "career/boot.h"
#include "career/purge.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "engine/base/files.h"
#include "phone/social/profile.h"
#include "ui/photo.h"

#include <algorithm>

namespace game::options::retire {

namespace {

// A later career in the slot, or an album that gets a free id again, must not show any of these.
std::vector<std::string> pictures(db::Connection& db, int who) {
    std::string slot = std::to_string(who);
    std::vector<std::string> names;
    for (const char* picture : {"soundify", "amazone", "pear", "goggle", "fb_pending"})
        names.push_back(picture + slot + ".jpg");
    for (const PlatformNames& platform : PLATFORMS) {
        names.push_back(social::profile::picture(platform.platform, who));
        if (std::string banner = social::profile::banner(platform.platform, who); !banner.empty())
            names.push_back(banner);
        names.push_back("social2_pending_" + std::string(platform.key) + slot + ".jpg");
    }

    auto add = [&](const std::string& start, const char* ids, const char* ending = ".jpg") {
        for (int64_t id : db.rows<int64_t>(ids, who)) names.push_back(start + std::to_string(id) + ending);
    };
    add("album", "SELECT id FROM albums WHERE who = ? AND id > 1");
    add("single", "SELECT id FROM songs WHERE who = ? AND album = 1");
    add("video", "SELECT id FROM videos WHERE who = ?");
    add("tattoo", "SELECT id FROM tattoos WHERE who = ? AND type = 1", ".png");
    for (const engine::files::Entry& file : engine::files::list("documents:"))
        for (const char* posts : {"ig", "social2_post", "fb_post"})
            if (file.name.starts_with(posts + slot + "_")) names.push_back(file.name);
    return names;
}

void archive(db::Connection& db, int who, const Character& character) {
    career::Record me = career::record(db, who);
    int last = character.deathYear < character.year ? character.deathYear : character.year;

    int64_t worth = std::max<int64_t>(0, character.cash + wealth::lifestyle::worth(db, who).assets); // as on HOME

    std::string active = "-";
    if (auto first = db.row<int>("SELECT year FROM songs WHERE who = ? AND released = 1 ORDER BY id LIMIT 1", who))
        active = std::to_string(*first) + " - " + std::to_string(character.year);

    int64_t singles =
        db.value<int64_t>("SELECT COUNT(*) FROM songs WHERE who = ? AND album = 1 AND released = 1", who);
    int64_t albums =
        db.value<int64_t>("SELECT COUNT(*) FROM albums WHERE who = ? AND id > 1 AND released = 1", who);
    int64_t views = db.value<int64_t>("SELECT SUM(views2) FROM songs WHERE who = ? AND released IN (1, 2)", who);
    db.exec(
        "INSERT INTO archive (id, name, fullname, age, networth, active, singles, albums, yt, ig, twitter, views) "
        "VALUES ((SELECT id FROM game ORDER BY rowid DESC LIMIT 1), ?, ?, ?, ?, ?, ?, ?, ?, ?, "
        "?, ?)",
        character.name, me.fullName, last - me.birth, worth, active, singles, albums, me.subs, me.igFollowers,
        me.twFollowers, views);
}

// Also before the next career is opened: the game may have been killed in between.
void clearPictures(db::Connection& db, int) {
    for (const std::string& name : db.rows<std::string>("SELECT file FROM unwanted")) engine::files::remove(name);
    db.exec("DELETE FROM unwanted");
}
const career::boot::Schema pictureless("options.retire", clearPictures);

} // namespace

std::optional<Character> characterOf(db::Connection& db, int who) {
    return db.row<Character>("SELECT name, cash, year, COALESCE(deathyear, year) FROM data WHERE who = ?", who);
}

void run(db::Connection& db, int who, const Character& character) {
    std::vector<std::string> names = pictures(db, who);
    db::transaction::run(db, [&] {
        archive(db, who, character);
        career::purge(db, who);
        for (const std::string& name : names) db.exec("INSERT INTO unwanted (file) VALUES (?)", name);
    });
    db::transaction::attempt(db, "removing pictures", [&] { clearPictures(db, who); });
}

} // namespace game::options::retire
