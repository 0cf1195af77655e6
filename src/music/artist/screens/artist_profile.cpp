// The encyclopedia's article on one of the scene's artists.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/artist/look.h"
#include "music/artist/newcomers.h"
#include "music/artist/store.h"
#include "music/artist/strings.h"
#include "music/awards/store.h"
#include "music/awards/strings.h"
#include "music/charts/data.h"
#include "ui/scene.h"
#include "world/world/catalog.h"

#include <algorithm>

namespace game::artist {

namespace {

using look::Item;

bool isBand(const std::string& genre) { return genre == "Rock" || genre == "Metal"; }

std::string occupation(const std::string& genre) {
    if (genre == "Hip-Hop") return "Rapper, songwriter";
    if (genre == "Pop" || genre == "Country") return "Singer, songwriter";
    if (isBand(genre)) return "Band";
    return genre == "Jazz" ? "Musician, bandleader" : "Musician";
}

// A life that begins with the genre and the city needs no sentence that says them first.
std::string introduced(const store::ArtistView& artist, const std::string& lead) {
    std::string life = look::life(artist.bio, artist.tag), genre = i18n::tr(artist.genre);
    // A word of the language is small within a sentence.
    if (size_t at = life.find(" " + genre);
        genre != artist.genre && at != std::string::npos && (at == 0 || life[at - 1] != '.'))
        life.replace(at + 1, genre.size(), engine::utf8::lower(genre));
    if (artist.bio.starts_with(artist.name + " makes ") || artist.bio.starts_with(artist.name + " is ") ||
        artist.bio.starts_with(artist.name + " came up in "))
        return life;
    if (artist.bio.starts_with("A " + artist.genre + " act from "))
        return life.starts_with("A ") ? artist.name + " is a" + life.substr(1) : life;
    return artist.name + " " + lead + " " + life;
}

class ArtistProfile : public Scene {
    Params params;
    store::ArtistView artist;
    std::string player;
    bool abroad = false; // a star of another country
    std::optional<newcomers::Origin> origin;
    std::vector<store::Related> related;

    void create(const Params& given) override {
        params = given;
        look::page(view());
        double top = look::topBar(
            view(), [this] { leaveTo(params["from"].text("stats_intro"), params["fromParams"].record()); },
            [this] {
                leaveTo("wiki_artists", {{"from", "artist_profile"}, {"fromParams", params}});
            });
        auto id = int64_t(params["id"].number());
        abroad = params["world"].truth();
        std::optional<store::ArtistView> found =
            abroad ? store::viewWorld(db(), who(), id) : store::view(db(), who(), id);
        look::scroll(view(), top, [&](Group& content, double width) {
            if (found) {
                artist = *found;
                return article(content, width);
            }
            double y = look::title(content, 0, width, strings::NOT_FOUND);
            return look::paragraph(content, y, width, strings::NO_PROFILE);
        });
        functions::mask(view());
    }

    std::string country() const { return world::catalog::name(artist.country); }

    look::Handler page(int64_t id) {
        Params next = params;
        next.set("id", id);
        return [=, this] { leaveTo("artist_profile", next); };
    }

    double article(Group& content, double width) {
        player = career::record(db(), who()).name;
        if (!abroad) origin = newcomers::origin(db(), who(), artist.id);
        related = abroad ? store::relatedWorld(db(), who(), artist.id, artist.country)
                         : store::related(db(), who(), artist.id, artist.genre);
        double y = look::title(content, 0, width, artist.name);
        if (!abroad && store::editable(db(), who(), artist.id))
            look::link(content, strings::EDIT, width - look::MARGIN, y - 23,
                       [this] {
                           leaveTo("wiki_edit", {{"id", artist.id}, {"article", params}});
                       },
                       {.size = 11, .anchorX = 1});
        y = summary(content, y, width);
        y = career(content, y, width);
        y = discography(content, y, width);
        y = awards(content, y, width);
        if (!related.empty()) {
            std::vector<Item> names;
            for (const store::Related& other : related) names.push_back({other.name, page(other.id)});
            y = look::links(content, look::section(content, y, width, strings::SEE_ALSO), width, names, {},
                            "  ·  ");
        }
        std::vector<Item> categories{
            {i18n::format("# musicians", i18n::tr(artist.genre)), {}},
            {"Musicians from " + artist.city, {}},
            {artist.newcomer ? std::string("Newcomers") : std::to_string(artist.debut / 10 * 10) + "s debuts", {}}};
        if (abroad) categories.push_back({i18n::format("# musicians", country()), {}});
        if (origin)
            categories.push_back({origin->kind == "player" ? "Artists introduced by " + player : "Newcomers", {}});
        return look::categories(content, y + 6, width, categories);
    }

    double summary(Group& content, double y, double width) {
        bool band = isBand(artist.genre);
        look::Infobox box{
            .title = artist.name,
            .seed = artist.id,
            .caption = artist.name + (band ? ", the band" : "") + " (" + artist.genre + ")",
            .band = strings::PROFILE,
            .rows = {{strings::ORIGIN,
                      i18n::tr(artist.city) +
                          (abroad ? (i18n::isRTL() ? "، " : ", ") + world::catalog::name(artist.country) : ""),
                      {}},
                     {strings::GENRES, artist.genre, {}},
                     {strings::OCCUPATION, occupation(artist.genre), {}},
                     {strings::DEBUT,
                      artist.newcomer ? std::string(strings::NEWCOMER)
                                      : std::to_string(artist.debut) + "–" +
                                            (artist.left ? std::to_string(artist.left) : strings::PRESENT.in()),
                      {}},
                     {strings::LABEL, artist.label, {}},
                     {strings::TAG, artist.tag, {}}}};
        if (!related.empty()) {
            std::string acts;
            for (size_t i = 0; i < std::min<size_t>(3, related.size()); i++)
                acts += (i > 0 ? ", " : "") + related[i].name;
            box.rows.push_back({strings::ACTS, acts, page(related[0].id)});
        }
        y = look::infobox(content, y, width, box);

        bool capital = std::string_view(i18n::language().code) == "DE"; // which German nouns keep
        std::string genre = i18n::tr(artist.genre), kind = band ? "band" : "artist";
        std::string lead = i18n::format("is a # # from #.", capital ? genre : engine::utf8::lower(genre),
                                        i18n::tr(kind), i18n::tr(artist.city));
        y = look::paragraph(content, y, width, introduced(artist, lead));
        if (!origin) return y;
        std::string arrival =
            origin->kind == "player"
                ? i18n::format("# was introduced to the scene by # in #.", artist.name, player, origin->year)
                : i18n::format(
                      "# broke through as a newcomer in #, one of the acts that arrived during #'s career.",
                      artist.name, origin->year, player);
        return look::paragraph(content, y, width, arrival, {.size = 12, .color = look::MUTED});
    }

    double career(Group& content, double y, double width) {
        int released =
            abroad ? artist.songs
                   : std::max(artist.songs, db().value<int>("SELECT COUNT(*) FROM npc_songs WHERE who = ? AND "
                                                            "artist = ?",
                                                            who(), artist.id));
        auto songs = [](int count) { return i18n::format("# {song|songs}", count); };
        std::string weeks = i18n::format("# {week|weeks}", artist.weeksCharted),
                    hot100 = abroad ? i18n::format("# Top 50", country()) : i18n::tr("the Hot 100");
        std::string text =
            artist.bestPos > 0
                ? i18n::format(
                      "# has released #, spent # on # since the charts began counting and peaked at No. #.",
                      artist.name, songs(released), weeks, hot100, artist.bestPos)
                : i18n::format("# has released # and has not yet reached #.", artist.name, songs(released), hot100);
        if (artist.number1 > 0) text += " " + i18n::format("# {week|weeks} at No. 1.", artist.number1);
        if (artist.withYou > 0)
            text +=
                " " + i18n::format("# and # have recorded # together.", artist.name, player, songs(artist.withYou));
        y = look::paragraph(content, look::section(content, y, width, strings::CAREER), width, text);

        y = look::subsection(content, y, width, strings::STATS);
        auto row = [](const strings::Text& text, const std::string& value) {
            return std::vector<Item>{{text, {}}, {value, {}}};
        };
        y = look::table(
            content, y, width, {"", ""},
            {row(strings::SONGS, std::to_string(released)),
             row(strings::BEST,
                 artist.bestPos > 0 ? "No. " + std::to_string(artist.bestPos) : strings::NOT_ON_CHART),
             row(strings::WEEKS, std::to_string(artist.weeksCharted)),
             row(strings::SCORE, functions::short_yt(artist.totalScore)),
             row(strings::WITH_YOU, std::to_string(artist.withYou)),
             row(strings::POWER, artist.newcomer ? strings::NOT_ON_CHART : std::to_string(artist.power))},
            {0.62, 0.38});
        return look::paragraph(content, y - 6, width, strings::CAREER_NOTE, {.size = 11, .color = look::MUTED});
    }

    double discography(Group& content, double y, double width) {
        constexpr const char* NONE = "–";
        store::Discography music =
            abroad ? store::discographyWorld(db(), who(), artist.id) : store::discography(db(), who(), artist.id);
        auto number = [](int value) { return value > 0 ? std::to_string(value) : NONE; };
        y = look::subsection(content, look::section(content, y, width, strings::DISCOGRAPHY), width,
                             strings::TOP_SONGS);
        if (music.songs.empty()) {
            y = look::paragraph(content, y, width, strings::NO_CHARTS, {.color = look::MUTED});
        } else {
            std::vector<std::vector<Item>> rows;
            for (const store::Release& song : music.songs)
                rows.push_back({{i18n::named(song.title), {}},
                                {std::to_string(song.year), {}},
                                {number(song.peak), {}},
                                {song.score > 0 ? functions::short_yt(double(song.score)) : NONE, {}}});
            y = look::table(content, y, width, {"Title", "Year", "Peak", "Score"}, rows, {0.46, 0.17, 0.15, 0.22});
        }
        if (artist.newest) {
            int year = time::calendar::yearOf(artist.newest->week),
                week = time::calendar::weekOf(artist.newest->week);
            y = look::paragraph(content, look::subsection(content, y, width, strings::NEWEST), width,
                                i18n::format("\"#\"", artist.newest->title) + " (" +
                                    i18n::format("Week #, #", week, year) + ")");
        }
        if (music.albums.empty()) return y;
        std::vector<std::vector<Item>> rows;
        for (const store::Release& album : music.albums)
            rows.push_back(
                {{i18n::named(album.title), {}}, {std::to_string(album.year), {}}, {number(album.peak), {}}});
        return look::table(content, look::subsection(content, y, width, strings::ALBUMS), width,
                           {"Title", "Year", "Peak"}, rows, {0.6, 0.2, 0.2});
    }

    double awards(Group& content, double y, double width) {
        constexpr size_t SHOWN = 10;
        if (abroad || !awards::schema::enabled) return y;
        std::vector<awards::store::ArtistWin> wins = awards::store::artistWins(db(), who(), artist.id);
        if (wins.empty()) return y;
        std::vector<std::vector<Item>> rows;
        for (size_t i = 0; i < std::min(SHOWN, wins.size()); i++)
            rows.push_back({{std::to_string(wins[i].year), {}},
                            {wins[i].ceremony->shortName, {}},
                            {awards::strings::category(*wins[i].category, wins[i].year), {}}});
        y = look::table(content, look::section(content, y, width, "Awards"), width, {"Year", "Show", "Category"},
                        rows, {0.17, 0.33, 0.5});
        if (wins.size() <= SHOWN) return y;
        return look::paragraph(content, y - 6, width, "+" + std::to_string(wins.size() - SHOWN) + " more",
                               {.size = 11, .color = look::MUTED});
    }
};

const scenes::Entry<ArtistProfile> artistProfile("artist_profile", "SELECT id FROM npc_artist");

} // namespace
} // namespace game::artist
