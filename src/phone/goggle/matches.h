// All that a search finds in a career: people, songs, stories, sites, and what has a card.
#pragma once

#include "music/artist/store.h"
#include "phone/goggle/browser.h"
#include "phone/goggle/cards.h"

namespace game::goggle {

struct Star { // of another country
    int64_t id = 0;
    std::string name, genre, country;
    int power = 0;
};
struct Song {
    std::string title, by;
    int64_t views = 0;            // of the player's
    int64_t artist = 0, star = 0; // who else made it
    bool mine() const { return !artist && !star; }
};

struct SearchMatches {
    bool me = false;
    std::vector<artist::store::Artist> artists;
    std::vector<Star> stars;
    std::vector<Song> songs;
    std::vector<news::sites::Story> news;
    const artist::store::Artist* panel = nullptr;
    const Star* starPanel = nullptr;
    store::FindResult more;
    const news::sites::NewsSite* paper = nullptr;
    const webdata::WebSite* site = nullptr;

    explicit SearchMatches(Browser&);
    SearchMatches(const SearchMatches&) = delete;
    bool empty() const {
        return !me && artists.empty() && stars.empty() && songs.empty() && news.empty() && more.empty() && !paper &&
               !site;
    }
};

} // namespace game::goggle
