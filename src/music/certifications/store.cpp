#include "music/certifications/store.h"

#include "career/era.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/releases.h"
#include "music/certifications/model.h"
#include "music/charts/data.h"
#include "music/songs/record.h"
#include "music/video/store.h"
#include "ui/numbers.h"

namespace game::certifications::store {

namespace {

struct Song {
    int64_t id, album;
    std::string title, feat1, feat2, feat3;
    int released;
    double streams;
    std::string level;
};

struct Album {
    int64_t id;
    std::string name;
    double units;
    std::string level;
};

std::string featuring(const Song& song) {
    if (song.feat1 == "-") return "";
    if (song.feat2 == "-") return " featuring " + song.feat1;
    if (song.feat3 == "-") return " featuring " + song.feat1 + " & " + song.feat2;
    return " featuring " + song.feat1 + ", " + song.feat2 + " & " + song.feat3;
}

std::string quoted(const std::string& title) { return "“" + title + "” by "; }

std::string lineOf(const Song& song, const std::string& player) {
    if (song.released != releases::VERSE) return quoted(song.title) + player + featuring(song);
    // The player's verse on somebody else's song.
    return quoted(song.title) + song.feat1 + " featuring " + player + (song.feat2 == "-" ? "" : " & " + song.feat2);
}

void grade(CertifiedItem& item, double units) {
    item.quantity = units;
    if (units >= 10'000'000) {
        item.tierName = Tier::DIAMOND;
        item.label = "DIAMOND";
    } else if (units >= 1'000'000) {
        item.tierName = Tier::PLATINUM;
        item.label = std::to_string(model::multiple(units)) + "x PLATINUM";
    } else {
        item.tierName = Tier::GOLD;
        item.label = "GOLD";
    }
}

// Abroad the level is what the country's own body wrote on the plaque.
void grade(CertifiedItem& item, const std::string& level) {
    item.label = level;
    item.tierName = level.find("DIAMOND") != level.npos    ? Tier::DIAMOND
                    : level.find("PLATINUM") != level.npos ? Tier::PLATINUM
                    : level.find("SILVER") != level.npos   ? Tier::SILVER
                                                           : Tier::GOLD;
}

} // namespace

std::vector<CertifiedItem> plaques(db::Connection& db, int who, Kind kind, std::string_view country) {
    std::string player = career::record(db, who).name;
    std::vector<CertifiedItem> items;
    if (kind == Kind::VIDEOS) {
        constexpr Tier TIERS[] = {Tier::SILVER, Tier::GOLD, Tier::DIAMOND};
        // Before the internet people see them on television.
        const char* seen = era::store::isAnalog(db, who) ? " viewers" : " views";
        for (const video::store::VideoPlaque& video : video::store::plaques(db, who))
            items.push_back(
                {.tierName = TIERS[video.level - 1],
                 .label = video.plaque,
                 .coverFile = video.album > 0 ? covers::song(video.id, video.album) : "",
                 .line = quoted(video.title) + player + " · " + ui::numbers::short_(double(video.views)) + seen});
        return items;
    }
    bool home = country == "us";
    if (!home && !db.has("world_cert")) return items;

    if (kind == Kind::SONGS) {
        std::vector<Song> songs;
        if (home)
            songs = db.rows<Song>(
                "SELECT id, album, title, feat1, feat2, feat3, released, views2, '' FROM songs WHERE who = ? "
                "AND released IN (1, 2) AND views2 >= ? ORDER BY views2 DESC, id",
                who, model::SINGLE.gold);
        else
            songs = db.rows<Song>(
                "SELECT s.id, album, title, feat1, feat2, feat3, released, 0, c.level FROM world_cert c JOIN "
                "songs s ON s.id = c.id AND s.who = c.who WHERE c.who = ? AND kind = 'songs' AND country = ? "
                "ORDER BY rank DESC, s.id",
                who, country);
        for (const Song& song : songs) {
            CertifiedItem item{.coverFile = covers::song(song.id, song.album), .line = lineOf(song, player)};
            home ? grade(item, song.streams / model::SINGLE.streamsPerUnit) : grade(item, song.level);
            items.push_back(std::move(item));
        }
        return items;
    }

    std::vector<Album> albums;
    if (home)
        albums = db.rows<Album>(
            "SELECT id, name, sales, '' FROM albums WHERE who = ? AND released = 1 AND sales >= ? ORDER BY "
            "sales DESC, id",
            who, model::ALBUM.gold);
    else
        albums = db.rows<Album>(
            "SELECT a.id, name, 0, c.level FROM world_cert c JOIN albums a ON a.id = c.id AND a.who = "
            "c.who WHERE c.who = ? AND kind = 'albums' AND country = ? ORDER BY rank DESC, a.id",
            who, country);
    for (const Album& album : albums) {
        CertifiedItem item{.coverFile = covers::album(album.id), .line = quoted(album.name) + player};
        home ? grade(item, album.units) : grade(item, album.level);
        items.push_back(std::move(item));
    }
    return items;
}

} // namespace game::certifications::store
