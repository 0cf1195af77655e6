#include "phone/goggle/cards.h"

#include "career/genres.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/releases.h"
#include "engine/base/utf8.h"
#include "music/artist/store.h"
#include "music/awards/catalog.h"
#include "music/awards/strings.h"
#include "music/scene/places.h"
#include "music/scene/schema.h"
#include "music/songs/record.h"
#include "phone/goggle/store.h"
#include "world/world/schema.h"

#include <algorithm>

namespace game::goggle::store {

namespace {

namespace utf8 = engine::utf8;
namespace calendar = time::calendar;
using scene::catalog::Kind;
using scene::schema::NPC_OFFSET;

constexpr double OWN = 1e18; // rank of the player's works, above all that others stream
constexpr size_t WORKS = 4, OTHERS = 3;

std::string trimmed(const std::string& text) { return std::string(utf8::trim(text)); }

// The player's released works whose title holds the text.
std::vector<FindResult::Title> own(db::Connection& db, int who, bool albums, const std::string& text, size_t most) {
    std::vector<FindResult::Title> found;
    for (auto& [id, title] : db.rows<int64_t, std::string>(
             albums ? "SELECT id, name FROM albums WHERE who = ? AND released = 1 AND id > 1 ORDER BY id DESC"
                    : "SELECT id, title FROM songs WHERE who = ? AND released = 1 ORDER BY id DESC",
             who))
        if (found.size() < most && model::holds(title, text)) found.push_back({{true, id}, title, OWN});
    return found;
}

// The scene's works of that title, the strongest first. Few of them still score, and those are tried first: the
// scene has put out tens of thousands.
template <class... Types>
auto scene(db::Connection& db, int who, Kind kind, const std::string& columns, const std::string& text, int most) {
    const scene::catalog::Chart& chart = scene::catalog::chart(kind);
    std::string pattern = "%" + text + "%", select = "SELECT " + columns + " FROM ",
                all = chart.releases + " s WHERE s.who = ? AND ", heard = chart.heard + " h ";
    std::vector<db::Shape<Types...>> found;
    if (!db.has(chart.releases)) return found;
    found =
        db.rows<Types...>(select + heard + "CROSS JOIN " + chart.releases +
                              " s ON s.id = h.id WHERE h.who = ? AND score > 0 AND s.title LIKE ? ORDER BY score "
                              "DESC, s.id LIMIT ?",
                          who, pattern, most);
    if (int(found.size()) < most) {
        auto more = db.rows<Types...>(select + "(SELECT 0 AS score) CROSS JOIN " + all +
                                          "s.title LIKE ? AND s.id NOT IN (SELECT id FROM " + chart.heard +
                                          " WHERE score > 0) ORDER BY s.id DESC LIMIT ?",
                                      who, pattern, most - int(found.size()));
        found.insert(found.end(), more.begin(), more.end());
    }
    return found;
}

// What is named exactly so stands first.
template <class Entry, class Name>
void sort(std::vector<Entry>& entries, const std::string& text, Name name) {
    std::string wanted = utf8::lower(text);
    std::ranges::stable_sort(entries, [&](const Entry& a, const Entry& b) {
        bool exactA = utf8::lower(a.*name) == wanted, exactB = utf8::lower(b.*name) == wanted;
        return exactA != exactB ? exactA : a.rank > b.rank;
    });
}

std::vector<FindResult::Label> labels(db::Connection& db, int who, const std::string& text) {
    std::vector<FindResult::Label> found;
    if (!db.has("label_co")) return found;
    for (FindResult::Label& label : db.rows<FindResult::Label>(
             "SELECT id, name, COALESCE(share, 0) FROM label_co WHERE who = ? ORDER BY share DESC, id", who))
        if (found.size() < OTHERS && model::holds(label.name, text)) found.push_back(std::move(label));
    return found;
}

std::vector<FindResult::Stock> stocks(db::Connection& db, int who, const std::string& text, bool partOfTicker) {
    std::vector<FindResult::Stock> found;
    if (!db.has("stock_listing")) return found;
    std::string wanted = utf8::lower(text);
    for (FindResult::Stock& stock : db.rows<FindResult::Stock>(
             "SELECT ticker, name, 1 FROM stock_listing WHERE who = ? ORDER BY ticker", who)) {
        if (utf8::lower(stock.ticker) == wanted) stock.rank = 2;
        if (stock.rank == 2 || model::holds(stock.name, text) || (partOfTicker && model::holds(stock.ticker, text)))
            found.push_back(std::move(stock));
    }
    std::ranges::stable_sort(found, std::ranges::greater(), &FindResult::Stock::rank);
    if (found.size() > OTHERS) found.resize(OTHERS);
    return found;
}

std::vector<FindResult::Show> ceremonies(const std::string& text) {
    std::string wanted = utf8::lower(text);
    bool all = wanted.find("award") != std::string::npos || wanted.find("grammy") != std::string::npos;
    std::vector<FindResult::Show> found;
    for (const awards::catalog::Ceremony& show : awards::catalog::ceremonies()) {
        std::string shortName = utf8::lower(show.shortName);
        bool named = !shortName.empty() &&
                     (wanted.find(shortName) != std::string::npos || shortName.find(wanted) != std::string::npos);
        if (found.size() < OTHERS && (all || named || model::holds(show.name, text)))
            found.push_back({show.id, show.name});
    }
    return found;
}

template <class Card>
void addCharts(db::Connection& db, int who, Kind kind, Card& card) {
    scene::places::Run run =
        scene::places::run(db, who, kind, card.work.mine ? card.work.id : NPC_OFFSET + card.work.id);
    card.peak = run.peak;
    card.weeks = run.weeks;
}

struct SceneWork {
    std::string title, by, genre;
    int64_t artist = 0;
    int abs = 0;
    int64_t score = 0;
};
std::optional<SceneWork> sceneWork(db::Connection& db, int who, Kind kind, int64_t id) {
    const scene::catalog::Chart& chart = scene::catalog::chart(kind);
    if (!db.has(chart.releases)) return {};
    return db.row<SceneWork>(
        "SELECT title, COALESCE(r.name, a.name), s.genre, artist, t0, COALESCE((SELECT score FROM " + chart.heard +
            " h WHERE h.id = s.id), 0) FROM " + chart.releases +
            " s JOIN npc_artist a ON a.id = artist LEFT JOIN rappers r ON r.who = a.who AND r.id = "
            "a.rapper WHERE s.who = ? AND s.id = ?",
        who, id);
}

} // namespace

std::vector<SceneSong> sceneSongs(db::Connection& db, int who, const std::string& text, int most) {
    return scene<SceneSong>(
        db, who, Kind::SONGS,
        "s.id, s.artist, s.title, (SELECT COALESCE(r.name, a.name) FROM npc_artist a LEFT JOIN rappers r ON "
        "r.who = a.who AND r.id = a.rapper WHERE a.id = s.artist), s.genre, score",
        text, most);
}

FindResult find(db::Connection& db, int who, const std::string& typed) {
    FindResult found;
    std::string text = trimmed(typed);
    if (text.empty()) return found;
    found.albums = own(db, who, true, text, WORKS);
    for (auto& [id, title, score] :
         scene<int64_t, std::string, double>(db, who, Kind::ALBUMS, "s.id, s.title, score", text, int(WORKS)))
        found.albums.push_back({{false, id}, title, score});
    sort(found.albums, text, &FindResult::Title::title);
    found.songs = own(db, who, false, text, WORKS);
    found.scene = sceneSongs(db, who, text, int(WORKS) + 1);
    for (size_t i = 0; i < std::min(WORKS, found.scene.size()); i++)
        found.songs.push_back({{false, found.scene[i].id}, found.scene[i].title, found.scene[i].score});
    sort(found.songs, text, &FindResult::Title::title);
    found.labels = labels(db, who, text);
    sort(found.labels, text, &FindResult::Label::name);
    found.stocks = stocks(db, who, text, false);
    found.ceremonies = ceremonies(text);
    return found;
}

std::vector<model::Suggestion> suggest(db::Connection& db, int who, const std::string& typed) {
    constexpr int SEARCHES = 10;
    constexpr size_t ARTISTS = 6, ALBUMS = 3;
    std::string text = trimmed(typed);
    if (text.empty()) return {};
    std::vector<model::Suggestion> all{{career::record(db, who).name, "me", 200}};
    for (const std::string& query : history(db, who, SEARCHES)) all.push_back({query, "history", 300});
    if (db.has("npc_artist")) {
        size_t taken = 0;
        for (const auto& artist : artist::store::active(db, who))
            if (taken < ARTISTS && model::holds(artist.name, text)) {
                all.push_back({artist.name, "artist", double(artist.power)});
                taken++;
            }
        for (auto& [title, score] :
             scene<std::string, double>(db, who, Kind::SONGS, "s.title, score", text, int(WORKS)))
            all.push_back({title, "song", std::min(150.0, score / 10'000)});
    }
    for (auto& song : own(db, who, false, text, WORKS)) all.push_back({song.title, "song", 180});
    for (auto& album : own(db, who, true, text, ALBUMS)) all.push_back({album.title, "album", 170});
    for (auto& label : labels(db, who, text)) all.push_back({label.name, "label", 50 + 100 * label.rank});
    for (auto& stock : stocks(db, who, text, true)) all.push_back({stock.name, "stock", 40});
    return model::rank(text, all);
}

double StockCard::change() const {
    if (closes.size() < 2) return 0;
    double before = closes[closes.size() - 2];
    return before > 0 ? (last() - before) / before : 0;
}

namespace card {

static std::optional<SongCard> ownSong(db::Connection& db, int who, int64_t id) {
    auto song = db.row<std::string, int, int64_t, int, int64_t, std::string>(
        "SELECT title, year, views, cert, album, COALESCE((SELECT name FROM albums a WHERE a.who = s.who "
        "AND a.id IN (s.album, album2) AND a.id > 1 AND a.released = 1), '') "
        "FROM songs s WHERE who = ? AND id = ? AND released = 1",
        who, id);
    if (!song) return {};
    auto& [title, year, views, cert, album, albumName] = *song;
    SongCard card{.work = {true, id}, .title = title, .by = career::record(db, who).name, .album = albumName};
    card.cert = model::certName(cert);
    card.cover = covers::song(id, album);
    card.year = year;
    card.streams = views;
    addCharts(db, who, Kind::SONGS, card);
    if (!world::schema::enabled) return card;
    std::tie(card.countries, card.countryOnes) =
        db.row<int, int>(
              "SELECT COUNT(*), COALESCE(SUM(number1 > 0), 0) FROM world_stat WHERE who = ? AND kind = 'songs' "
              "AND ref = ? AND country != 'global'",
              who, id)
            .value_or(std::tuple(0, 0));
    card.countries += card.peak > 0;
    card.countryOnes += card.peak == 1;
    return card;
}

std::optional<SongCard> song(db::Connection& db, int who, const Work& work) {
    if (work.mine) return ownSong(db, who, work.id);
    auto found = sceneWork(db, who, Kind::SONGS, work.id);
    if (!found) return {};
    SongCard card{
        .work = work, .title = found->title, .by = found->by, .artist = found->artist, .genre = found->genre};
    card.year = calendar::yearOf(found->abs);
    card.streams = found->score;
    card.weekly = true;
    addCharts(db, who, Kind::SONGS, card);
    return card;
}

std::optional<AlbumCard> album(db::Connection& db, int who, const Work& work) {
    if (!work.mine) {
        auto found = sceneWork(db, who, Kind::ALBUMS, work.id);
        if (!found) return {};
        AlbumCard card{
            .work = work, .title = found->title, .by = found->by, .artist = found->artist, .genre = found->genre};
        card.year = calendar::yearOf(found->abs);
        card.units = found->score;
        card.weekly = true;
        addCharts(db, who, Kind::ALBUMS, card);
        return card;
    }
    auto found = db.row<std::string, int, int64_t, int>(
        "SELECT name, year, sales, cert FROM albums WHERE who = ? AND id = ? AND released = 1 AND id > 1", who,
        work.id);
    if (!found) return {};
    AlbumCard card{.work = work, .title = std::get<0>(*found), .by = career::record(db, who).name};
    card.cert = model::certName(std::get<3>(*found));
    card.cover = covers::album(work.id);
    card.year = std::get<1>(*found);
    card.units = std::get<2>(*found);
    addCharts(db, who, Kind::ALBUMS, card);
    card.tracks =
        db.rows<std::string>("SELECT title FROM songs WHERE who = ?1 AND (album = ?2 OR album2 = ?2) ORDER BY "
                             "track, id",
                             who, work.id);
    return card;
}

std::optional<LabelCard> label(db::Connection& db, int who, int64_t id) {
    if (!db.has("label_co")) return {};
    auto card =
        db.row<LabelCard>("SELECT id, name, COALESCE(genre, ''), owner = 'player', founded, COALESCE(share, 0), 0 "
                          "FROM label_co WHERE who = ? AND id = ?",
                          who, id);
    if (card && db.has("label_roster"))
        card->roster = db.value<int>("SELECT COUNT(*) FROM label_roster WHERE who = ? AND labelId = ?", who, id);
    return card;
}

std::optional<StockCard> stock(db::Connection& db, int who, const std::string& ticker) {
    constexpr int WEEKS = 12;
    if (!db.has("stock_listing")) return {};
    auto found = db.row<std::string, bool>(
        "SELECT name, delistedAbs > 0 FROM stock_listing WHERE who = ? AND ticker = ?", who, ticker);
    if (!found) return {};
    StockCard card{.ticker = ticker, .name = std::get<0>(*found), .delisted = std::get<1>(*found)};
    if (db.has("stock_quote"))
        card.closes =
            db.rows<double>("SELECT close FROM stock_quote WHERE who = ? AND ticker = ? ORDER BY abs DESC LIMIT ?",
                            who, ticker, WEEKS);
    std::ranges::reverse(card.closes);
    return card;
}

std::optional<AwardShowCard> awards(db::Connection& db, int who, int ceremony) {
    constexpr int WINNERS = 6;
    const auto* show = awards::catalog::ceremony(ceremony);
    if (!show) return {};
    AwardShowCard card{.id = ceremony, .name = show->name, .founded = show->founded};
    if (!db.has("award_nominee")) return card;
    card.year = db.value<int>("SELECT MAX(year) FROM award_nominee WHERE who = ? AND ceremony = ? AND won = 1", who,
                              ceremony);
    for (auto& [id, artist, title] :
         db.rows<int, std::string, std::string>("SELECT category, name, title FROM award_nominee WHERE who = ? AND "
                                                "ceremony = ? AND year = ? AND won = 1 ORDER "
                                                "BY category LIMIT ?",
                                                who, ceremony, card.year, WINNERS)) {
        const auto* category = awards::catalog::category(ceremony, id);
        // An artist's own award is for nothing in particular.
        card.winners.push_back({category ? awards::strings::category(*category, card.year) : "", artist,
                                title == artist ? "" : title});
    }
    card.playerWins = db.value<int>(
        "SELECT COUNT(*) FROM award_nominee WHERE who = ? AND ceremony = ? AND won = 1 AND npc = 0", who, ceremony);
    return card;
}

} // namespace card
} // namespace game::goggle::store
