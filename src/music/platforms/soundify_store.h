// What a listener finds on Soundify, follows and saves there.
#pragma once

#include "music/platforms/store.h"

namespace game::platforms::soundify_store {

using store::Listened;

// ---- follows bring followers every week; saves are the listener's own

bool isFollowing(db::Connection&, int who, int64_t artist);
bool toggleFollow(db::Connection&, int who, int64_t artist); // true: followed from now on
std::vector<Listened> followed(db::Connection&, int who);    // in the order of following

enum class Kind { SONG, ALBUM };
bool isSaved(db::Connection&, int who, Kind, int64_t id);
bool toggleSave(db::Connection&, int who, Kind, int64_t id); // true: saved from now on

struct Song { // of the player
    int64_t id = 0;
    std::string title;
    int64_t album = 1;
    std::string cover() const; // its picture in the documents
};
struct Album {
    int64_t id = 0;
    std::string name;
    std::string cover() const;
};
std::string cover(db::Connection&, int who, int64_t song);
std::vector<Song> savedSongs(db::Connection&, int who); // newest first, as all lists of the player's music
std::vector<Album> savedAlbums(db::Connection&, int who);

// ---- pages

struct ArtistPage {
    int64_t id = 0; // 0: the player
    std::string name;
    int64_t monthly = 0, followers = 0; // followers of the player only
    bool verified = false, following = false;
    struct Popular {
        std::string title;
        int64_t streams = 0;
        std::string cover = {}, genre = {}; // of the player's songs; of others'
        int year = 0;                       // of others'
    };
    std::vector<Popular> popular;
    struct Release {
        int64_t id = 0;
        std::string name;
        int64_t streams = 0; // of the player's albums
        std::string genre;   // of others'
        int year = 0;        // of others'
    };
    std::vector<Release> albums;
    std::vector<Listened> fans; // also like these
    struct About {
        std::string bio, tag, city, label;
        int debut = 0;
    };
    std::optional<About> about; // of others
};
std::optional<ArtistPage> artist(db::Connection&, int who, int64_t id);

struct AlbumPage : Album {
    int64_t streams = 0; // on all services
    bool saved = false;
    struct Track {
        int64_t id = 0;
        std::string title;
        int64_t streams = 0;
        bool saved = false;
    };
    std::vector<Track> tracks;
};
std::optional<AlbumPage> album(db::Connection&, int who, int64_t id); // one that is out

// ---- lists

struct Charted { // without an artist: the player's
    std::string title, artist;
    int64_t artistId = 0;
    std::string genre;
    int year = 0;
};
struct Found {
    std::vector<Listened> artists;
    std::vector<Song> mine;
    std::vector<Charted> songs;
    std::vector<Album> albums;
    bool nothing() const { return artists.empty() && mine.empty() && songs.empty() && albums.empty(); }
};
Found search(db::Connection&, int who, const std::string& text); // names, titles, or a whole genre

inline constexpr int SHELF = 12; // most on one
struct Shelves {
    std::vector<Song> recent;
    std::optional<Album> newest; // album of the player
    std::vector<store::Playlist> playlists;
    std::vector<Charted> charts;
    std::vector<Listened> fans, followed;
};
Shelves shelves(db::Connection&, int who);

} // namespace game::platforms::soundify_store
