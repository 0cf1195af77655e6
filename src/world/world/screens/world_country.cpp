// One country: how well known the player is there, what was certified, and the country's rules.
#include "career/era.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/data.h"
#include "music/charts/look.h"
#include "ui/even.h"
#include "ui/listscene.h"
#include "world/world/look.h"
#include "world/world/rules.h"

#include <algorithm>
#include <cmath>

namespace game::world {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

// Builds a scrolling page about one country from the saved career and the static rules table.
// header() turns the "country" parameter into an index that the other methods read, so it has to
// run before draw(). draw() then stacks the sections from top to bottom: each helper takes the y
// where it starts and returns the y where the next one may begin. Nothing is written to the
// database here; taps either reload the page with every certification or leave for another scene.
constexpr i18n::TextOf<"no visa needed"> NO_VISA = "None";
// Both constants read "None" in English, but each carries its own context, so a translation can
// word them differently.
constexpr i18n::TextOf<"no radio quota"> NO_QUOTA = "None";

// Rounds to one decimal by working in tenths of a percent: 0.1234 gives 123.4, plus 0.5 is 123.9,
// floored to 123, then divided by 10 for 12.3%.
std::string precise(double part) { return functions::plain(std::floor(part * 1000 + 0.5) / 10) + "%"; }

// The levels that the weekly run writes for the home of the charts.
std::string levelOf(int cert) {
    // Expects cert of at least 1, which the queries ensure with cert > 0. From 3 to 10 the
    // multiple is one less than the number, so 3 is "2x PLATINUM" and 10 is "9x PLATINUM"; 11 and
    // above are all "DIAMOND".
    return cert == 1   ? "GOLD"
           : cert == 2 ? "PLATINUM"
           : cert > 10 ? "DIAMOND"
                       : std::to_string(cert - 1) + "x PLATINUM";
}

class WorldCountry : public ListScene {
    static constexpr size_t SHOWN = 5; // certifications before the player asks for all
    // Index into catalog::LIST, compared directly with store::home() and catalog::US. header()
    // sets it.
    size_t country = 0;

    // Sets country before calling code(), which reads it for the title. The result of indexOf is
    // clamped at 0 before the cast, because a negative int would become a huge size_t; an unknown
    // code therefore shows the first country of the list.
    Header header() override {
        const Params& params = this->params();
        int found = catalog::indexOf(params["country"].text("us"));
        country = size_t(std::max(0, found));
        // The back target is copied into the handler, since the tap comes long after this call has
        // returned.
        return {engine::utf8::upper(catalog::name(code())),
                {.onBack = [this, back = params["back"].text("world_map")] { leaveTo(back); }}};
    }

    std::string code() const { return std::string(catalog::LIST[country].code); }

    // Returns the bottom of the last section, which is the height of the whole content.
    double draw(Group& content, double width) override {
        double y = standing(content, width);
        y = page::sectionHeader(content, y, "YOUR CERTIFICATIONS");
        std::vector<page::GroupRow> plaques = certifications();
        if (plaques.empty()) plaques.push_back({.title = "None yet."});
        // The limit is SHOWN + 1 because the "See all" row takes a line itself: six plaques are
        // shown in full, while seven become five plus "See all 7". The count is taken before the
        // resize, so the label gives the full number.
        if (size_t count = plaques.size(); count > SHOWN + 1 && !params()["all"].truth()) {
            plaques.resize(SHOWN); // the country's rules aren't to be looked for behind a star's two hundred
            plaques.push_back({.title = i18n::format("See all #", count),
                               .chevron = false, // they open in place
                               .titleColor = color::accent,
                               .onTap = [this] {
                                   // With "all" set, the test above fails on the next draw and the
                                   // list stays whole.
                                   reload({{"all", true}});
                               }});
        }
        y = page::group(content, y, width, plaques).bottom;
        return rules(content, y, width);
    }

    // The country's flag with the player's place on it.
    double standing(Group& content, double width) {
        // The card is HEIGHT tall, and its texts and button sit at fixed offsets inside it;
        // changing HEIGHT moves only the flag's centre and the button.
        constexpr double HEIGHT = 190, INSET = 16, BUTTON = 44;
        size_t home = store::home(db(), who());
        std::vector<store::CountrySummary> all = store::summary(db(), who());
        // May find nothing. Each figure below checks for end() before it reads the entry, and then
        // shows a reach of 0 and "-" for both positions.
        auto own = std::ranges::find(all, country, &store::CountrySummary::country);
        Ref<Group> card = content.add<Group>();
        // The flag is drawn at 1.25 times the width so that it fills the card, and this clip cuts
        // off what reaches beyond the rounded box.
        card->clip = engine::Box{0, 0, width, HEIGHT};
        card->clipRadius = page::ROW_RADIUS;
        card->kept = true;
        look::flag(*card, country, width / 2, HEIGHT / 2, 1.25 * width);
        // A dark layer over the flag, denser towards one end (0.62 to 0.88), keeps the texts
        // readable on any flag colours. The gradient replaces the white fill given to rect.
        kit::rect(*card, 0, 0, width, HEIGHT, engine::WHITE)->fill =
            engine::Gradient{engine::BLACK.withAlpha(0.62), engine::BLACK.withAlpha(0.88)};
        kit::label(content, country == home ? "YOUR HOME COUNTRY" : "ABROAD", INSET, 24,
                   {.font = font::semi, .size = 12, .anchorY = 0.5, .fit = width - 2 * INSET});
        // A position of 0 means no position, so it is shown as "-" and not as "#0".
        struct {
            std::string value;
            const char* caption;
        } figures[] = {{look::percent(own == all.end() ? 0 : own->reach), "REACH"},
                       {own == all.end() || own->now == 0 ? "-" : "#" + std::to_string(own->now), "NOW"},
                       {own == all.end() || own->peak == 0 ? "-" : "#" + std::to_string(own->peak), "PEAK"}};
        // Three equal columns between the insets: a width of 332 leaves 300, so 100 each, and
        // texts are fitted to 92 to keep neighbours apart.
        double column = (width - 2 * INSET) / 3, x = INSET;
        std::vector<Ref<Label>> captions;
        for (const auto& [value, caption] : figures) {
            kit::label(content, value, x, 66, {.font = font::black, .size = 28, .anchorY = 0.5, .fit = column - 8});
            captions.push_back(kit::label(content, caption, x, 92,
                                          {.font = font::semi,
                                           .size = 11,
                                           .color = color::text.withAlpha(0.75),
                                           .anchorY = 0.5,
                                           .fit = column - 8}));
            x += column;
        }
        even(captions);
        // The top works out at 190 - 44 - 14 = 132, which leaves 14 below the button inside the
        // card.
        kit::button(content, {.label = "OPEN THE CHARTS",
                              .left = INSET,
                              .top = HEIGHT - BUTTON - 14,
                              .width = width - 2 * INSET,
                              .height = BUTTON,
                              .size = 15,
                              .style = kit::ButtonStyle::FILLED,
                              .onTap = [this] {
                                  leaveTo("world_charts", {{"country", code()}});
                              }});
        return leaders(content, HEIGHT + page::GAP, width);
    }

    // What the country sings this week.
    double leaders(Group& content, double y, double width) {
        // Hides the class constant of the same name: three chart rows here, five certifications
        // there.
        constexpr size_t SHOWN = 3;
        // TEXT is where titles start: 10 of margin, 44 of artwork and 12 of gap make 66.
        constexpr double ART = 44, TEXT = 10 + ART + 12, ROW = 60;
        auto chart = charts::data::worldChart(db(), who(), code(), charts::data::Kind::SONGS);
        // Only ever shortens. An unconditional resize would pad a chart of one or two songs with
        // blank rows.
        if (chart.size() > SHOWN) chart.resize(SHOWN);
        // Without a chart the section is left out, heading included, and y goes back unchanged so
        // the next section closes up.
        if (chart.empty()) return y;
        y = page::sectionHeader(content, y, "ON TOP THERE");
        kit::surface(content, 0, y, width, ROW * double(chart.size()), {.paint = color::surfaceRaised});
        for (const charts::data::ChartRow& row : chart) {
            charts::look::artwork(content, row, 10, y + (ROW - ART) / 2, ART, 9);
            kit::label(content, "#" + std::to_string(row.position), width - 16, y + ROW / 2,
                       {.font = font::black, .size = 15, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
            // Beyond the text's left edge, 50 is kept free on the right for the position number,
            // which is anchored 16 from the edge.
            double room = width - TEXT - 50;
            kit::label(content, i18n::named(row.title), TEXT, y + ROW / 2 - 9,
                       {.font = font::semi,
                        .size = 15,
                        .color = row.player ? color::gold : color::text,
                        .anchorY = 0.5,
                        .fit = room});
            kit::label(content, i18n::named(row.artist), TEXT, y + ROW / 2 + 11,
                       {.size = 12, .color = color::textDim, .anchorY = 0.5, .fit = room});
            y += ROW;
        }
        return y + 16;
    }

    // Certifications come from two places. For the US they are the cert numbers on the songs and
    // albums themselves; for other countries they are rows of world_cert, which hold the level's
    // name already. Both are brought into one Plaque form and then turned into list rows.
    std::vector<page::GroupRow> certifications() {
        // The SELECTs below list their columns in the order of these fields, so a field added or
        // moved here needs the same change in all three queries.
        struct Plaque {
            bool album;
            std::string title, level;
            int cert;
        };
        std::vector<Plaque> plaques;
        if (country == catalog::US) {
            // Singles come first and albums after them, each group from the highest cert down; the
            // two are not merged by level. The level is selected empty and filled in once both
            // lists are together.
            plaques = db().rows<Plaque>("SELECT 0, title, '', cert FROM songs WHERE who = ? AND cert > 0 ORDER BY "
                                        "cert DESC, id",
                                        who());
            for (Plaque& album :
                 db().rows<Plaque>("SELECT 1, name, '', cert FROM albums WHERE who = ? AND cert > 0 "
                                   "ORDER BY cert DESC, id",
                                   who()))
                plaques.push_back(std::move(album));
            for (Plaque& plaque : plaques) plaque.level = levelOf(plaque.cert);
        } else if (db().has("world_cert")) {
            // Runs only when the table exists; otherwise the list stays empty and draw() shows
            // "None yet." Titles are looked up by id and who, with "?" when no such song or album
            // is found. Here singles and albums are mixed, ordered by rank first. The cert is 0
            // because the level text needs no conversion.
            plaques = db().rows<Plaque>(
                "SELECT kind = 'albums', COALESCE(CASE kind "
                "WHEN 'albums' THEN (SELECT name FROM albums a WHERE a.id = c.id AND a.who = c.who) "
                "ELSE (SELECT title FROM songs s WHERE s.id = c.id AND s.who = c.who) END, '?'), level, 0 "
                "FROM world_cert c WHERE who = ? AND country = ? ORDER BY rank DESC, kind DESC, id",
                who(), code());
        }
        std::vector<page::GroupRow> rows;
        for (Plaque& plaque : plaques)
            rows.push_back({.title = i18n::named(plaque.title),
                            .subtitle = plaque.album ? "Album" : "Single",
                            .value = plaque.level});
        return rows;
    }

    // Lists the rules in four groups, with the body's full name beneath, and returns the bottom of
    // that line.
    double rules(Group& content, double y, double width) {
        // The local variable shares its name with the namespace. A name in front of :: is looked
        // up only among namespaces and types, so rules::visa and rules::Level below still reach
        // the namespace.
        const rules::Country& rules = rules::get(country);
        size_t home = store::home(db(), who());
        bool own = country == home, analog = era::store::isAnalog(db(), who());
        // Captures y by reference and moves it past each group, so the order of the calls is the
        // order on the page.
        auto section = [&](const std::string& name, const std::vector<page::GroupRow>& rows) {
            y = page::group(content, page::sectionHeader(content, y, name), width, rows).bottom;
        };
        // An analog era changes only the wording, plays for streams; the number is the same.
        std::vector<page::GroupRow> bodies{{.title = "Body", .value = std::string(rules.body)},
                                           {.title = analog ? "Plays per single unit" : "Streams per single unit",
                                            .value = functions::comma(rules.songStreams)}};
        // One row per level, with the songs threshold before the slash and the albums threshold
        // after it.
        for (const rules::Level& level : rules.levels)
            bodies.push_back({.title = std::string(level.name),
                              .value = functions::short_yt(double(level.songs)) + " / " +
                                       functions::short_yt(double(level.albums)) + " " + i18n::tr("albums")});
        section("CERTIFICATIONS", bodies);
        // Depends on both the country and the player's home. Zero or less is shown as no visa
        // needed.
        int visa = rules::visa(country, home);
        section("TOURING", {{.title = "Visa and work permit",
                             .value = visa > 0 ? functions::dollars(visa) : std::string(NO_VISA)},
                            {.title = "Ticket tax", .value = precise(rules.ticketTax)},
                            {.title = "Reach promoters want", .value = own ? "-" : precise(rules.minReach)}});
        // Quota and standards are fractions shown as losses: a quota of 0.15 becomes "-15% for
        // foreign songs". Zero means no such rule and gets a word instead.
        section("CONTENT",
                {{.title = "Radio quota for local music",
                  .value = rules.quota > 0 ? i18n::format("-# for foreign songs", precise(rules.quota))
                                           : std::string(NO_QUOTA)},
                 {.title = "Broadcast standards",
                  .value = rules.standards > 0 ? i18n::format("-# for rap and metal", precise(rules.standards))
                                               : "Relaxed"}});
        // The rate is relative to the US, so 0.8 reads "80% of the US rate". Withholding applies
        // to foreign artists only, so at home a dash replaces the figure.
        section("MONEY", {{.title = analog ? "A play pays" : "A stream pays",
                           .value = i18n::format("# of the US rate", precise(rules.rate))},
                          {.title = "Tax withheld from foreign artists",
                           .value = own ? "- (home)" : precise(rules.withholding)}});
        Ref<Label> full = kit::label(
            content, std::string(rules.full), width / 2, y,
            {.size = 11, .color = color::textDim, .width = width, .align = Align::CENTER, .anchorX = 0.5});
        // The name may wrap within the width, so its height is taken from the finished label.
        return y + full->height();
    }
};

// WorldMap's show() leaves for this page by this exact name.
const scenes::Entry<WorldCountry> entry("world_country");

} // namespace
} // namespace game::world
