#include "career/news.h"
#include "core/db/transaction.h"
#include "core/numbers.h"
#include "core/random.h"
#include "progress/sandbox/schema.h"
#include "progress/story/store.h"

#include <cmath>
#include <cstdio>
#include <ctime>
#include <utility>

namespace game::story::store {

using model::Figures;

const std::vector<ReportLine> LINES{{"STREAMS", &Figures::streams, "STREAMS"},
                                    {"BEST_WEEK", &Figures::bestWeek, "BEST STREAMING WEEK"},
                                    {"SONGS", &Figures::songs, "SONGS RELEASED"},
                                    {"VIDEOS", &Figures::videos, "VIDEOS RELEASED"},
                                    {"FEATURES", &Figures::features, "FEATURES"},
                                    {"PRODUCTIONS", &Figures::productions, "PRODUCTIONS"},
                                    {"HOT100_BEST", &Figures::hot100Best, "BEST CHART PLACE"},
                                    {"HOT200_BEST", &Figures::hot200Best, "BEST ALBUM PLACE"},
                                    {"NUMBER_ONES", &Figures::hot100n1, "NUMBER ONES"},
                                    {"AWARDS", &Figures::awards, "MUSIC AWARDS WON"},
                                    {"CERTS", &Figures::certs, "CERTIFICATIONS"},
                                    {"DIAMONDS", &Figures::diamonds, "DIAMOND CERTIFICATIONS"},
                                    {"ALBUMS", &Figures::albums, "ALBUMS"},
                                    {"TOURS", &Figures::tours, "TOURS"},
                                    {"FANS", &Figures::fans, "FANS"},
                                    {"FOLLOWERS", &Figures::followers, "SOCIAL FOLLOWERS"},
                                    {"CASH", &Figures::cash, "CASH"},
                                    {"ASSETS", &Figures::assets, "OWNED ASSETS"},
                                    {"GOALS", &Figures::goalsDone, "GOALS"},
                                    {"FAME", &Figures::tierScore, "FAME"},
                                    {"YEARS", &Figures::years, "YEARS"},
                                    {"ROLES", &Figures::roles, "FILM AND TV ROLES", true},
                                    {"REELS", &Figures::reels, "GOLDEN REELS", true},
                                    {"SIGNINGS", &Figures::signings, "ARTISTS SIGNED", true},
                                    {"CRIMES", &Figures::crimes, "JOBS IN THE UNDERWORLD", true},
                                    {"ARRESTS", &Figures::arrests, "ARRESTS", true},
                                    {"CHILDREN", &Figures::born, "CHILDREN", true},
                                    {"DIED", &Figures::died, "AGE AT DEATH", true}};

bool besidesMusic(const Figures& career) {
    return career.songs == 0 && career.roles + career.productions + career.signings + career.crimes > 0;
}

LegacyReport legacy(db::Connection& db, int who) {
    LegacyReport report{{goals::metrics::read(db, who)}};
    if (db.has("goal")) report.figures.goalsDone = db.value<double>("SELECT COUNT(*) FROM goal WHERE who = ?", who);
    report.figures.years = std::floor(report.figures.weeks / 48);
    report.score = model::score(report.figures);
    report.tier = model::tier(report.score);
    return report;
}

static std::string written(const Figures& figures) {
    std::string text;
    for (const ReportLine& line : LINES)
        text += (text.empty() ? "" : ";") + std::string(line.key) + "=" +
                functions::fixed(std::floor(figures.*line.figure), 0);
    return text;
}

static Figures readBack(const std::string& text) {
    Figures figures;
    for (const ReportLine& line : LINES) {
        std::string name = std::string(line.key) + "=";
        size_t at = text.starts_with(name) ? 0 : text.find(";" + name);
        if (at == std::string::npos) continue;
        size_t begin = text.find('=', at) + 1;
        functions::number(text.substr(begin, text.find(';', begin) - begin), figures.*line.figure);
    }
    return figures;
}

// Unlike any other one, also of other players.
static std::string newUid(int who) {
    char digits[8];
    std::snprintf(digits, sizeof digits, "%06d", int(chance().integer(0, 999'999)));
    return "c" + std::to_string(std::time(nullptr)) + "-" + std::to_string(who) + "-" + digits;
}

std::optional<LegacyReport> retire(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    if (!me.exists()) return std::nullopt;
    return db::transaction::run(db, [&] {
        LegacyReport report = legacy(db, who);
        const char* tier = model::TIERS[report.tier].name;
        bool settled = sandbox::schema::isSandbox(db, who); // never goes to the global leaderboard
        auto entry = db.row<int64_t, std::string>("SELECT rowid, uid FROM hall WHERE who = ? ORDER BY rowid", who);
        if (entry) {
            report.uid = std::get<1>(*entry);
            db.exec("UPDATE hall SET name = ?, score = ?, tier = ?, year = ?, week = ?, figures = ?, submitted = ? "
                    "WHERE rowid = ?",
                    me.name, report.score, tier, me.year, me.week, written(report.figures), settled,
                    std::get<0>(*entry));
        } else {
            report.uid = newUid(who);
            db.exec("INSERT INTO hall (who, name, score, tier, year, week, uid, submitted, figures) "
                    "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)",
                    who, me.name, report.score, tier, me.year, me.week, report.uid, settled,
                    written(report.figures));
        }
        career::report(db, who, me.year, me.week, "year", strings::RETIRED(me.name, report.score));
        return std::optional(report);
    });
}

std::vector<HallEntry> hall(db::Connection& db) {
    return db.rows<HallEntry>("SELECT who, uid, name, score, tier, year, week, submitted, figures FROM hall "
                              "ORDER BY score DESC, year, rowid");
}

std::string epilogue(const HallEntry& entry) {
    namespace told = strings::epilogue;
    Figures career = readBack(entry.figures);
    int years = int(career.years);
    bool otherwise = besidesMusic(career);
    std::string text = years == 0 ? (otherwise ? told::SHORT_LIFE : told::SHORT)(entry.name, entry.year)
                       : otherwise
                           ? told::LIFE(entry.name, entry.year - years, entry.year)
                           : told::YEARS[model::tier(entry.score)](entry.name, entry.year - years, entry.year);
    const char* next = "\n\n"; // the years, the music, the rest of life, and what is left are paragraphs
    auto add = [&](const std::string& sentence) { text += std::exchange(next, " ") + sentence; };
    auto amount = [](double n) { return functions::comma(int64_t(n)); };

    if (career.songs == 0) {
        if (!otherwise) add(told::NO_SONGS);
    } else if (career.songs == 1)
        add(told::ONE_SONG);
    else if (career.hot100n1 > 1)
        add(told::NUMBER_ONES(amount(career.songs), amount(career.hot100n1)));
    else if (career.hot100n1 == 1)
        add(told::NUMBER_ONE(amount(career.songs)));
    else if (career.hot100Best > 0)
        add(told::CHARTED(amount(career.songs), amount(career.hot100Best)));
    else
        add(told::SONGS(amount(career.songs)));

    if (career.awards > 1)
        add(told::AWARDS(amount(career.awards)));
    else if (career.awards == 1)
        add(told::AWARD);
    else if (career.songs > 1)
        add(told::NO_AWARDS);
    if (career.tours > 1) add(told::TOURS(amount(career.tours)));
    next = "\n\n";
    std::pair<double, const strings::Text&> lives[] = {
        {career.roles, told::ROLES},       {career.reels, told::REELS},   {career.productions, told::PRODUCTIONS},
        {career.signings, told::SIGNINGS}, {career.crimes, told::CRIMES}, {career.arrests, told::ARRESTS},
        {career.born, told::CHILDREN},     {career.died, told::DIED}};
    for (const auto& [figure, sentence] : lives)
        if (figure > 0) add(sentence(amount(figure)));
    next = "\n\n";
    if (career.cash < 0)
        add(told::DEBT(amount(-career.cash)));
    else if (career.songs == 0)
        add(told::LEFT(career.cash >= 1e6 ? functions::short_yt(career.cash) : amount(career.cash)));
    else if (career.cash >= 1e6)
        add(told::RICH(functions::short_yt(career.cash)));
    else
        add(told::ENOUGH(amount(career.cash)));
    return text;
}

} // namespace game::story::store
