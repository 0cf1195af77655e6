#include "character/friends/book.h"

#include "character/relationship/artists/store.h"
#include "core/db/connection.h"
#include "engine/base/utf8.h"

#include <algorithm>
#include <map>
#include <tuple>

namespace game::friends::book {

using engine::utf8::lower;

Mood mood(double relationship) { return TIERS[tier(relationship)].mood; }

size_t tier(double relationship) {
    size_t tier = 0;
    while (tier + 1 < TIERS.size() && relationship < TIERS[tier].from) tier++;
    return tier;
}

bool ContactEntry::star() const { return relationship::rules::isCelebrityArtist(price); }

static std::map<std::string, int> collabs(db::Connection& db, int who) {
    std::map<std::string, int> together;
    for (const char* table : {"songs", "videos"})
        for (const char* place : {"feat1", "feat2", "feat3"})
            for (auto& [name, count] :
                 db.rows<std::string, int>(std::string("SELECT ") + place + ", COUNT(*) FROM " + table +
                                               " WHERE who = ? AND " + place + " NOT IN ('-', '') GROUP BY 1",
                                           who))
                together[name] += count;
    return together;
}

int collabsOf(db::Connection& db, int who, const std::string& name) {
    std::map<std::string, int> together = collabs(db, who);
    auto found = together.find(name);
    return found == together.end() ? 0 : found->second;
}

ContactBook load(db::Connection& db, int who, int fameTier) {
    ContactBook book;
    std::map<std::string, int> together = collabs(db, who);
    std::map<int64_t, std::tuple<bool, std::string, bool>> ties;
    for (auto& [artist, romance, stage, mentor] : db.rows<int64_t, bool, std::string, bool>(
             "SELECT rapperId, romance, stage, mentor FROM artist_meta WHERE who = ?", who))
        ties[artist] = {romance, stage, mentor};
    for (auto& [id, name, price, relationship, reach, minBuzz] :
         db.rows<int64_t, std::string, int64_t, double, bool, int>(
             "SELECT id, name, price, relationship, reach, minBuzz FROM rappers WHERE who = ? ORDER BY id", who)) {
        ContactEntry artist{id, name, price, relationship, reach, minBuzz};
        if (auto found = together.find(name); found != together.end()) artist.collabs = found->second;
        if (auto found = ties.find(id); found != ties.end()) {
            auto& [romance, stage, mentor] = found->second;
            if (romance) artist.romance = relationship::artists::stageLabel(stage);
            artist.mentor = mentor;
        }
        // A stranger with no opinion of the player waits for a bigger name.
        artist.available = reach || relationship <= 35 || relationship >= 65 || fameTier <= minBuzz + 1;
        if (artist.available) {
            book.available++;
            book.counts[artist.mood()]++;
        }
        book.circle.inner += tier(relationship) == 0;
        book.circle.romances += !artist.romance.empty();
        book.circle.mentees += artist.mentor;
        book.artists.push_back(std::move(artist));
    }
    return book;
}

static void order(std::vector<ContactEntry>& artists, Mood mood, Sort sort) {
    auto score = [=](const ContactEntry& artist) {
        return std::pair(mood == ENEMIES ? artist.relationship : -artist.relationship, artist.id);
    };
    if (sort == AZ)
        std::ranges::sort(artists, {}, [](const ContactEntry& a) { return std::pair(lower(a.name), a.id); });
    else if (sort == WORKED)
        std::ranges::sort(artists, {}, [&](const ContactEntry& a) { return std::pair(-a.collabs, score(a)); });
    else
        std::ranges::sort(artists, {}, score);
}

std::vector<ContactEntry> filter(const ContactBook& book, Mood mood, Sort sort) {
    std::vector<ContactEntry> found;
    for (const ContactEntry& artist : book.artists)
        if (artist.available && artist.mood() == mood) found.push_back(artist);
    order(found, mood, sort);
    return found;
}

std::vector<ContactEntry> search(const ContactBook& book, std::string_view text, Sort sort) {
    std::vector<ContactEntry> found;
    std::string wanted = lower(std::string(engine::utf8::trim(text)));
    if (wanted.empty()) return found;
    for (const ContactEntry& artist : book.artists)
        if (artist.available && lower(artist.name).find(wanted) != std::string::npos) found.push_back(artist);
    order(found, FRIENDS, sort);
    return found;
}

} // namespace game::friends::book
