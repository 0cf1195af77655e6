// Everything the game knows of one of the scene's artists, and the careers that the weekly charts keep up to date.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::artist::store {

void released(db::Connection&, int who, int64_t artist); // counts one song

struct Scored { // a live song with its score of the week
    int64_t artist = 0, score = 0;
};
struct Charted { // a song on the week's Hot 100 with its place among the simulated ones
    int64_t artist = 0;
    int position = 0;
};
void weekly(db::Connection&, int who, const std::vector<Scored>&, const std::vector<Charted>&);

// What an artist's page shows.
struct ArtistView {
    int64_t id = 0;
    std::string name, genre;
    int power = 0;
    std::string city = "-", label = "-", tag = "-";
    int debut = 0;         // year
    bool newcomer = false; // that year is still to come
    int left = 0;          // the last year of one who has retired
    std::string bio;
    int songs = 0, bestPos = 0, weeksCharted = 0; // a best place of 0 is none
    double totalScore = 0;
    int withYou = 0; // the player's songs that feature the artist

    struct Song {
        std::string title;
        int64_t score = 0;
    };
    std::vector<Song> top; // at most three
    struct Newest {
        std::string title;
        int week = 0; // absolute
    };
    std::optional<Newest> newest;

    std::string country; // of a star of another country: its code
    int number1 = 0;     // weeks on top of the charts there
};
std::optional<ArtistView> view(db::Connection&, int who, int64_t artist);
std::optional<ArtistView> viewWorld(db::Connection&, int who, int64_t star); // of another country

struct Release {
    int64_t id = 0;
    std::string title;
    int year = 0;
    int64_t score = 0;
    int peak = 0; // 0: never on the chart
};
struct Discography {
    std::vector<Release> songs, albums;
};
Discography discography(db::Connection&, int who, int64_t artist, int limit = 8); // the limit is for songs
Discography discographyWorld(db::Connection&, int who, int64_t star, int limit = 8);

struct Related {
    int64_t id = 0;
    std::string name;
};
std::vector<Related> related(db::Connection&, int who, int64_t artist, std::string_view genre, int limit = 4);
std::vector<Related> relatedWorld(db::Connection&, int who, int64_t star, std::string_view country, int limit = 4);

// The chart's artists by their present names, the strongest first: who gets an account, or is searched for.
struct Artist {
    int64_t id = 0, rapper = 0; // of the address book, or 0
    std::string name, genre;
    int power = 0;
};
std::vector<Artist> scene(db::Connection&, int who);
std::vector<Artist> active(db::Connection&, int who); // without who has yet to begin or has retired
// The same of this year, from A to Z; `search` may be a part of their names, in any case.
std::vector<Artist> directory(db::Connection&, int who, std::string_view search);

std::optional<int64_t> artistOfRapper(db::Connection&, int who, int64_t rapper); // of somebody in the address book

// The player writes the articles of the artists they founded.
inline constexpr size_t MAX_FIELD = 40, MAX_BIO = 280; // characters
struct Profile {
    std::string city, label, bio;
};
struct Cleaned {
    Profile profile;
    std::string refusal; // "CITY_EMPTY" or "LABEL_EMPTY"
};
Cleaned cleanProfile(const Profile&);
bool editable(db::Connection&, int who, int64_t artist);
// Answers an empty text, or why nothing was written: "NOT_EDITABLE" or what `cleanProfile` says.
std::string updateProfile(db::Connection&, int who, int64_t artist, const Profile&);

} // namespace game::artist::store
