// Four web sites that fans have made: a forum, a ticket shop, stream counts and lyrics; and the album reviews of
// the press. All of it is made anew from the save at every visit and reads the same each time.
#pragma once

#include "ui/theme.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::goggle::webdata {

struct WebSite {
    std::string_view key, name, domain, tagline;
    Color ink, paper, accent;
};
extern const std::array<WebSite, 4> SITES; // "fanthread", "ticketbooth", "streamstats", "versed"
const WebSite& site(std::string_view key);
const WebSite* find(std::string_view typed); // by name, address or the name's beginning; nullptr for none

int64_t hash(std::string_view text);

// ---- the forum

struct ForumBoard {
    std::string key, title; // "hot" holds all threads
};
std::vector<ForumBoard> boards(db::Connection&, int who);

struct ForumReply {
    std::string author, text, grade; // "7/10" before the text, or nothing
    int64_t score = 1;
    bool reply = false; // answers the one above
};
struct ForumThread {
    std::string id, board, title, author;
    int64_t score = 0, comments = 0;
    std::string kind; // of the news, or "song" or "album"
    int64_t ref = 0;

    std::string body; // of an opened one
    std::vector<ForumReply> replies;
};
std::vector<ForumThread> threads(db::Connection&, int who, std::string_view board = "hot"); // best first
std::optional<ForumThread> thread(db::Connection&, int who, const std::string& id);

// ---- the ticket shop

struct ShowDate {
    std::string city, venue, date;
    enum State { SOLD_OUT, FEW_LEFT, ON_SALE } state = ON_SALE;
    int64_t left = 0; // seats
};
struct TicketEvent {
    int64_t ref = 0; // the artist; 0 is the player
    bool mine = false;
    std::string artist, title;
    int area = 2, shows = 1;
    int weekly = 1;    // shows of the player's tour
    int64_t price = 0; // of the cheapest seat
    double sold = 0;
    int start = 0; // absolute week

    struct Section {
        std::string_view name;
        int64_t price = 0;
    };
    std::vector<ShowDate> dates; // of an opened one
    std::vector<Section> sections;
};
std::vector<TicketEvent> events(db::Connection&, int who); // the player's first
std::optional<TicketEvent> event(db::Connection&, int who, int64_t ref);

// ---- stream counts

struct StatsArtist {
    int64_t ref = 0; // 0 is the player
    std::string name;
    int64_t listeners = 0;
    int rank = 0;
    bool mine() const { return ref == 0; }
};
std::vector<StatsArtist> topArtists(db::Connection&, int who, int most = 25); // and the player, wherever that is

struct StatsSong {
    bool mine = false;
    std::string title, artist;
    int64_t weekly = 0, total = 0;
    int rank = 0;
};
std::vector<StatsSong> topSongs(db::Connection&, int who, int most = 25); // and the player's best one

struct ArtistStats {
    std::optional<StatsArtist> listed;
    std::vector<StatsSong> songs;
    int64_t total = 0; // of the player
};
ArtistStats artistStats(db::Connection&, int who, int64_t ref);

// ---- lyrics

struct Work { // a song or album: the player's, or one of the scene
    bool mine = false;
    int64_t id = 0;
};
struct LyricLine {
    std::string text, note; // some have a note
};
struct SongPage {
    std::string title, artist, album;
    std::vector<std::string> feats, writers;
    int year = 0;
    int64_t views = 0;
    std::string producer, about;
    std::vector<LyricLine> lines;
};
std::optional<SongPage> songPage(db::Connection&, int who, const Work&);

// ---- reviews

inline constexpr double BEST_NEW_MUSIC = 8; // the score from which an album has the badge
double albumScore(double quality, int64_t seed);

struct AlbumReview {
    Work album;
    std::string title, artist;
    int year = 0;
    double score = 0;
    bool best() const { return score >= BEST_NEW_MUSIC; }

    std::string writer; // of an opened one
    std::vector<std::string> paragraphs;
};
std::vector<AlbumReview> reviews(db::Connection&, int who, size_t most = 30); // newest first
std::optional<AlbumReview> review(db::Connection&, int who, const Work&);

} // namespace game::goggle::webdata
