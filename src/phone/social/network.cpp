/*
 * Supplies the simulated feeds with a week's material. `week` gives the absolute week or nothing,
 * and `once` wraps the caller's writing so that a week is filled a single time. `artists`,
 * `releases` and `headlines` read who may post and what there is to tell; `headlines` passes each
 * news line through `forEverybody`, which rewords it for outsiders or drops it. `says` works
 * backwards, from a finished text to the pool line it came from.
 */
#include "phone/social/network.h"

#include "career/era.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "music/artist/store.h"
#include "music/era/store.h"

#include <algorithm>

namespace game::social::network {

std::optional<int> week(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    if (!me.exists() || era::store::isAnalog(db, who)) return {};
    return me.abs();
}

bool once(db::Connection& db, int who, const char* weeks, int abs, const std::function<void()>& write) {
    std::string table = weeks;
    // Check, content and mark share one transaction, so that a week is not marked without its
    // posts. The mark goes in last.
    return db::transaction::run(db, [&] {
        if (db.row<int>("SELECT 1 FROM " + table + " WHERE who = ? AND abs = ?", who, abs)) return false;
        write();
        db.exec("INSERT INTO " + table + " (who, abs) VALUES (?, ?)", who, abs);
        return true;
    });
}

bool says(std::string_view text, std::string_view line) {
    // A cheap first look: unless the line begins with a place to fill, both must share their first
    // character.
    if (!line.starts_with('#') && !text.starts_with(line.substr(0, 1))) return false; // nearly always
    size_t first = line.find('#');
    if (first == line.npos) return text == line;
    return text.size() + 1 > line.size() && text.starts_with(line.substr(0, first)) &&
           text.ends_with(line.substr(line.rfind('#') + 1));
}

std::set<int64_t> silent(db::Connection& db, int who) {
    return era::store::inactive(db, who, career::record(db, who).year);
}

std::vector<artist::store::Artist> artists(db::Connection& db, int who) {
    if (!db.has("npc_artist")) return {};
    std::set<int64_t> others = silent(db, who);
    std::vector<artist::store::Artist> artists = artist::store::scene(db, who);
    std::erase_if(artists, [&](const artist::store::Artist& artist) { return others.contains(artist.id); });
    return artists;
}

std::vector<Story> releases(db::Connection& db, int who, int abs) {
    // The empty fourth column fills `kind`, which only headlines use. BETWEEN includes both ends:
    // for week 149 these are the songs of 148 and 149.
    return db.rows<Story>(
        "SELECT s.id, s.artist, s.title, '' FROM npc_songs s JOIN npc_artist a ON a.id = s.artist WHERE "
        "s.who = ? AND s.t0 BETWEEN ? AND ? ORDER BY a.power DESC, s.id",
        who, abs - 1, abs);
}

// Whether it says "you", outside of titles.
static bool addressesPlayer(std::string_view headline) {
    std::string word;
    bool quoted = false;
    // Runs one step past the end with a space, so that a word at the very end is compared too.
    for (size_t i = 0; i <= headline.size(); i++) {
        char c = i < headline.size() ? headline[i] : ' ';
        if (c == '"') quoted = !quoted;
        if (!quoted && ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'))) {
            // Setting this bit turns an ASCII capital into its small letter. Anything that isn't a
            // letter ends the word, so "You're" counts as "you".
            word += char(c | ' ');
            continue;
        }
        if (word == "you" || word == "your" || word == "yours") return true;
        word.clear();
    }
    return false;
}

std::string forEverybody(std::string_view kind, const std::string& headline, const std::string& player) {
    if (kind == "goal") return "";
    // Older saves have private matters among the news, and say "you".
    constexpr std::string_view PRIVATE[] = {"health", "tour", "band", "money", "relationship"};
    // Private kinds pass only if the headline names the player; with an empty name they are
    // dropped.
    bool named = !player.empty() && headline.find(player) != headline.npos;
    if ((std::ranges::count(PRIVATE, kind) && !named) ||
        (kind == "release" && headline.find('"') == headline.npos)) // a chapter of a story, an offer
        return "";
    if (!addressesPlayer(headline)) return headline;
    if (player.empty()) return "";

    // With no quote, or just one, both searches give the same position, and `title < end` fails.
    size_t title = headline.find('"'), end = headline.rfind('"');
    if (kind == "chart" && title < end)
        return i18n::english("# took number one on the Hot 100 with \"#\"", player,
                             headline.substr(title + 1, end - title - 1));
    // A phrase that isn't found gives "", which drops the headline rather than let a "you" through
    // that nobody can place.
    auto renamed = [&](std::string_view from, const std::string& to) {
        size_t at = headline.find(from);
        return at == headline.npos ? "" : headline.substr(0, at) + to + headline.substr(at + from.size());
    };
    if (kind == "trend") return renamed("YOU headline it.", player); // the halftime show
    if (kind != "rival" && kind != "collab") return "";
    return headline.starts_with("You ") ? renamed("You", player) : renamed(" about you ", " about " + player + " ");
}

std::vector<Story> headlines(db::Connection& db, int who, int abs) {
    constexpr int WRITTEN = 100; // more than two weeks bring
    std::string player = career::record(db, who).name;
    // The + keeps SQLite from choosing an index on `who`, so the newest ids can be walked
    // directly. The inner query limits the rows before the week is computed; a year has 48 weeks,
    // so year 3, week 5 is 149.
    auto stories =
        db.rows<Story>("SELECT id, ref, headline, kind FROM (SELECT * FROM news WHERE +who = ? ORDER BY id "
                       "DESC LIMIT ?) WHERE year * 48 + week IN (?, ?) ORDER BY id",
                       who, WRITTEN, abs - 1, abs);
    for (Story& story : stories) story.text = forEverybody(story.kind, story.text, player);
    std::erase_if(stories, [](const Story& story) { return story.text.empty(); });
    auto named = [&](const Story& story) {
        return !player.empty() && story.text.find(player) != std::string::npos;
    };
    // Stable, so both halves keep their order by id.
    std::ranges::stable_partition(stories, named);
    return stories;
}

} // namespace game::social::network
