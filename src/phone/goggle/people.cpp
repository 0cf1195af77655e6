// The panels about people: the player, an artist of the scene, a star of another country.
#include "ui/people.h"
#include "business/wealth/lifestyle.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/scene/schema.h"
#include "phone/goggle/panels.h"
#include "phone/goggle/schema.h"
#include "phone/reputation/store.h"
#include "ui/numbers.h"
#include "week/studio/store.h"
#include "world/band/schema.h"
#include "world/band/store.h"
#include "world/world/look.h"
#include "world/world/schema.h"

#include <algorithm>

namespace game::goggle::panels {

using functions::short3;

namespace {

void face(Group& content, double width, double y, const std::string& name, Color color) {
    ui::people::avatar(content, width - look::MARGIN - 36, y + 36, 72, {.name = name, .ground = color});
}

double alerts(Browser& browser, Group& content, double y, const store::Name& name, double& x) {
    bool follows = store::following(browser.db(), browser.who(), name);
    x = look::MARGIN + 8 +
        look::button(content, look::MARGIN, y, follows ? "Following" : "Get alerts",
                     {.primary = !follows, .onTap = [&browser, name, follows] {
                          (follows ? store::unfollow : store::follow)(browser.db(), browser.who(), name);
                          browser.render();
                      }});
    return y + 56;
}

double titles(Group& content, double y, double width, const std::string& name, const std::string& below) {
    double inner = width - 2 * look::MARGIN - 86;
    double height =
        look::text(content, name, look::MARGIN, y, {.size = 28, .width = inner, .name = true})->height();
    look::text(content, below, look::MARGIN, y + height + 4, {.size = 14, .color = look::GREY, .fit = inner});
    return std::max(y + height + 30, y + 84);
}

std::string netWorth(Browser& browser) { // as HOME says it
    int64_t assets = wealth::lifestyle::worth(browser.db(), browser.who()).assets;
    return ui::numbers::money(double(std::max<int64_t>(0, browser.me.cash + assets)));
}

// What somebody without a song is known for.
struct Roles {
    size_t count = 0;
    std::string latest;
};
Roles rolesOf(db::Connection& db, int who) {
    if (band::schema::isBand(db, who) || !db.has("actor_contract") ||
        db.row<int>("SELECT 1 FROM songs WHERE who = ? AND released = 1", who))
        return {};
    auto all = db.rows<std::string, int>(
        "SELECT title, release FROM actor_contract WHERE who = ? AND kind IN ('film', 'tv') AND phase IN "
        "('release', 'airing', 'done') ORDER BY release DESC, id DESC",
        who);
    if (all.empty()) return {};
    auto& [title, abs] = all[0];
    return {all.size(), title + " (" + std::to_string(time::calendar::yearOf(abs)) + ")"};
}

struct Hit {
    std::string title;
    int year;
    int64_t views;
};

double life(Browser& browser, Group& content, double y, double width) {
    db::Connection& db = browser.db();
    int who = browser.who();
    const career::Record& me = browser.me;
    if (band::schema::isBand(db, who)) {
        std::string names;
        for (const band::store::BandMember& member : band::store::members(db, who))
            names += (names.empty() ? "" : ", ") + member.name;
        return look::fact(content, y, width, "Members", names);
    }
    std::string born = std::to_string(me.birth);
    if (me.alive())
        return look::fact(content, y, width, "Born", born + " (age " + std::to_string(me.age()) + " years)");
    return look::fact(content, y, width, "Born / death",
                      born + " / " + db.value<std::string>("SELECT deathyear FROM data WHERE who = ?", who));
}

double work(Browser& browser, Group& content, double y, double width, const Roles& roles) {
    db::Connection& db = browser.db();
    int who = browser.who();
    if (roles.count) {
        y = look::fact(content, y, width, "Films and series", std::to_string(roles.count));
        return look::fact(content, y, width, "Latest", roles.latest);
    }
    std::string label = db.value<std::string>("SELECT name FROM labels WHERE who = ? AND now = 1", who);
    if (label.empty()) label = studio::store::ownLabel(db, who);
    int songs = db.value<int>("SELECT COUNT(*) FROM songs WHERE who = ? AND released = 1", who),
        albums = db.value<int>("SELECT COUNT(*) FROM albums WHERE who = ? AND released = 1 AND id > 1", who);
    y = look::fact(content, y, width, "Record label", label.empty() ? "Independent" : label);
    y = look::fact(content, y, width, "Songs", std::to_string(songs) + " released");
    return look::fact(content, y, width, "Albums", std::to_string(albums));
}

double list(Group& content, double y, double width, const std::vector<Hit>& hits) {
    y = look::section(content, y + 14, "Songs");
    for (const Hit& song : hits) {
        std::string figures =
            std::to_string(song.year) + i18n::english("  ·  # {stream|streams}", short3(double(song.views)));
        Ref<Label> right = look::text(content, figures, width - look::MARGIN, y + 2,
                                      {.size = 13, .color = look::GREY, .anchorX = 1});
        look::text(content, song.title, look::MARGIN, y,
                   {.size = 15.5,
                    .color = look::LINK,
                    .fit = width - 2 * look::MARGIN - right->width() - 14,
                    .name = true});
        y += 30;
    }
    return y;
}

} // namespace

double me(Browser& browser, Group& content, double y, double width) {
    db::Connection& db = browser.db();
    int who = browser.who();
    std::string name = browser.playerName(), worth = netWorth(browser);
    Roles roles = rolesOf(db, who);
    auto hits = db.rows<Hit>(
        "SELECT title, year, views FROM songs WHERE who = ? AND released = 1 ORDER BY views DESC, id LIMIT 4", who);

    look::avatar(content, width - look::MARGIN - 36, y + 36, 72, name, browser.picture(), look::VIOLET);
    y = titles(content, y, width, name,
               band::schema::isBand(db, who) ? "Band"
               : roles.count                 ? "Actor"
                                             : "Musician");
    look::rule(content, y, width, look::MARGIN);
    y = life(browser, content, y + 14, width);
    y = look::fact(content, y, width, "Net worth", worth);
    y = work(browser, content, y, width, roles);
    y = look::fact(content, y, width, "Followers", short3(double(browser.me.igFollowers)) + " on InstaGraph");
    if (!hits.empty()) y = list(content, y, width, hits);

    int score = reputation::store::reputation(db, who).score;
    double bottom =
        look::link(content, "Reputation: " + pages::word(score) + " (" + pages::signedScore(score) + ")",
                   look::MARGIN, y + 10, {.size = 15});
    look::hit(content, 0, y, width, bottom - y + 10,
              [&browser] { browser.openPage({.kind = BrowserPage::REPUTATION}); });
    y = bottom + 18;
    double x = 0, next = alerts(browser, content, y, {"me", 0, name}, x);
    look::button(content, x, y, "Wiki", {.onTap = [&browser] { browser.leaveTo("wiki"); }});
    y = next;

    std::string noSong = name + " has not released a song yet.";
    if (roles.count)
        return ask(browser, content, y, width,
                   {{"How rich is " + name + "?", name + "'s net worth is about " + worth + "."},
                    {"Where have I seen " + name + "?", "Probably in " + roles.latest + "."},
                    {"Does " + name + " sing?", noSong}});
    auto album = db.row<std::string, int>(
        "SELECT name, year FROM albums WHERE who = ? AND released = 1 AND id > 1 ORDER BY year DESC, id DESC", who);
    return ask(browser, content, y, width,
               {{"How rich is " + name + "?", name + "'s net worth is about " + worth + "."},
                {"What is " + name + "'s latest album?",
                 album ? std::get<0>(*album) + " (" + std::to_string(std::get<1>(*album)) + ")."
                       : name + " has not released an album yet."},
                {"What is " + name + "'s biggest song?",
                 hits.empty() ? noSong
                              : hits[0].title +
                                    i18n::english(", with # {stream|streams}.", short3(double(hits[0].views)))}});
}

double artist(Browser& browser, Group& content, double y, double width, const artist::store::Artist& artist) {
    db::Connection& db = browser.db();
    double top = y;
    std::string genre = artist.genre.empty() ? "music" : artist.genre;
    face(content, width, y, artist.name,
         {0.2 + double(artist.id % 5) * 0.12, 0.45, 0.8 - double(artist.id % 4) * 0.1});
    y = titles(content, y, width, artist.name, look::capital(genre) + " artist");
    int songs = db.value<int>("SELECT COUNT(*) FROM (SELECT id FROM hot WHERE who = ?1 ORDER BY score DESC, rowid "
                              "LIMIT 100) h JOIN npc_songs s ON s.id = h.id - ?2 AND s.artist = ?3",
                              browser.who(), scene::schema::NPC_OFFSET, artist.id);
    look::text(content,
               "Songs on the charts: " + std::to_string(songs) +
                   "     Popularity: " + std::to_string(artist.power / 10), // as the player's is counted
               look::MARGIN, y, {.size = 14, .fit = width - 2 * look::MARGIN});
    y = look::link(content, std::string(look::ENCYCLOPEDIA) + "  ›", look::MARGIN, y + 28, {.size = 15});
    look::hit(content, 0, top, width, y - top + 6, [&browser, id = artist.id] { browser.openArtist(id); });
    double x = 0;
    y = alerts(browser, content, y + 18, {"artist", artist.id, artist.name}, x);
    std::string best = db.value<std::string>(
        "SELECT title FROM heard_songs WHERE artist = ? AND score > 0 ORDER BY score DESC, id LIMIT 1", artist.id);
    int out = db.value<int>("SELECT COUNT(*) FROM heard_songs WHERE artist = ? AND score > 0", artist.id);
    return ask(browser, content, y, width,
               {{"What genre is " + artist.name + "?", artist.name + " makes " + genre + "."},
                {"What is " + artist.name + "'s biggest song right now?",
                 best.empty() ? "Nothing of theirs is out right now." : best + "."},
                {"How many songs does " + artist.name + " have out this week?",
                 std::to_string(out) + (out == 1 ? " song is" : " songs are") + " being streamed this week."}});
}

double star(Browser& browser, Group& content, double y, double width, const Star& star) {
    db::Connection& db = browser.db();
    double top = y;
    std::string genre = star.genre.empty() ? "Music" : look::capital(star.genre);
    face(content, width, y, star.name, {0.2 + double(star.id % 5) * 0.12, 0.55, 0.7 - double(star.id % 4) * 0.1});
    if (int place = world::catalog::indexOf(star.country); place >= 0)
        world::look::flag(content, size_t(place), width - look::MARGIN - 36, y + 92, 30);
    y = titles(content, y, width, star.name, genre + " artist from " + world::catalog::within(star.country));
    int songs = db.value<int>("SELECT COUNT(*) FROM world_chart c JOIN world_release r ON r.id = c.id - ?1 "
                              "WHERE c.who = ?2 AND c.country = ?3 AND c.kind = 'songs' AND r.artist = ?4",
                              world::schema::WORLD_OFFSET, browser.who(), star.country, star.id);
    int peak = db.value<int>("SELECT peak FROM world_artist_stat WHERE who = ? AND artist = ? AND country = ?",
                             browser.who(), star.id, star.country);
    std::string line =
        "Songs on the " + world::catalog::name(star.country, i18n::ENGLISH) + " chart: " + std::to_string(songs);
    if (peak) line += "     Peak: #" + std::to_string(peak);
    y = std::max(y, top + 104);
    look::text(content, line, look::MARGIN, y, {.size = 14, .fit = width - 2 * look::MARGIN});
    y = look::link(content, std::string(look::ENCYCLOPEDIA) + "  ›", look::MARGIN, y + 28, {.size = 15});
    look::hit(content, 0, top, width, y - top + 6, [&browser, id = star.id] { browser.openArtist(id, true); });
    return look::divider(content, y + 16, width);
}

} // namespace game::goggle::panels
