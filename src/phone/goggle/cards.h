// What the browser finds in a career by a text: songs, albums, labels, shares and award shows, with a card of facts
// for each; and what it suggests while somebody types.
#pragma once

#include "phone/goggle/model.h"
#include "phone/goggle/webdata.h"

#include <optional>
#include <string>
#include <vector>

namespace game::goggle::store {

using webdata::Work;

// Songs of the scene whose title holds the text.
struct SceneSong {
    int64_t id = 0, artist = 0;
    std::string title, by, genre;
    double score = 0;
};
std::vector<SceneSong> sceneSongs(db::Connection&, int who, const std::string& text, int most);

struct FindResult { // each list has its best entry first
    struct Title {
        Work work;
        std::string title;
        double rank = 0;
    };
    std::vector<Title> songs, albums;
    std::vector<SceneSong> scene; // all that is known of the scene's songs among them, and one more
    struct Label {
        int64_t id = 0;
        std::string name;
        double rank = 0;
    };
    std::vector<Label> labels;
    struct Stock {
        std::string ticker, name;
        int rank = 0;
    };
    std::vector<Stock> stocks;
    struct Show {
        int id = 0;
        std::string name;
    };
    std::vector<Show> ceremonies;

    bool empty() const {
        return songs.empty() && albums.empty() && labels.empty() && stocks.empty() && ceremonies.empty();
    }
};
FindResult find(db::Connection&, int who, const std::string& text);

std::vector<model::Suggestion> suggest(db::Connection&, int who, const std::string& typed);

struct SongCard {
    Work work;
    std::string title, by;
    int64_t artist = 0; // of the scene
    std::string genre, album, cert, cover;
    int year = 0;
    int64_t streams = 0;
    bool weekly = false; // the streams are this week's
    int peak = 0, weeks = 0;
    int countries = 0, countryOnes = 0; // where it charted, and led
};
struct AlbumCard {
    Work work;
    std::string title, by;
    int64_t artist = 0;
    std::string genre, cert, cover;
    int year = 0;
    int64_t units = 0;
    bool weekly = false;
    int peak = 0, weeks = 0;
    std::vector<std::string> tracks;
};
struct LabelCard {
    int64_t id = 0;
    std::string name, genre;
    bool mine = false;
    int founded = 0;
    double share = 0;
    int roster = 0;
};
struct StockCard {
    std::string ticker, name;
    std::vector<double> closes; // of the last weeks
    bool delisted = false;
    double last() const { return closes.empty() ? 0 : closes.back(); }
    double change() const; // in a week, as a part
};
struct AwardShowCard {
    int id = 0;
    std::string name;
    int founded = 0, year = 0; // year: of the latest winners, 0 without any
    struct Winner {
        std::string category, artist, title;
    };
    std::vector<Winner> winners;
    int playerWins = 0; // in all years
};

namespace card { // nothing for what is gone
std::optional<SongCard> song(db::Connection&, int who, const Work&);
std::optional<AlbumCard> album(db::Connection&, int who, const Work&);
std::optional<LabelCard> label(db::Connection&, int who, int64_t id);
std::optional<StockCard> stock(db::Connection&, int who, const std::string& ticker);
std::optional<AwardShowCard> awards(db::Connection&, int who, int ceremony);
} // namespace card

} // namespace game::goggle::store
