#include "phone/mail/letters.h"

#include "career/era.h"
#include "career/job.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "music/awards/strings.h"
#include "music/platforms/catalog.h"
#include "music/platforms/schema.h"
#include "music/platforms/store.h"
#include "phone/mail/strings.h"
#include "phone/news/sites.h"
#include "week/studio/jobs.h"
#include "world/band/store.h"
#include "world/world/schema.h"
#include "world/world/store.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <span>

namespace game::mail::letters {

namespace {

using functions::comma;
using time::calendar::absWeek;
using Letters = std::vector<MailMessage>;

constexpr const char *SYNC_DESK = "Sync Licensing Desk", *PEAR_CARD = "Pear Card", *PAYROLL = "Payroll";

// "1 streams" is one stream.
std::string counted(const std::string& text) { return i18n::tr(text, i18n::ENGLISH); }

std::string lines(std::initializer_list<std::string> lines) {
    std::string text;
    for (const std::string& line : lines) text += (text.empty() ? "" : "\n") + counted(line);
    return text;
}

std::string quoted(const std::string& title) { return strings::QUOTED(title); }

// Four weeks belong together: what is written once in each of them has a new key in the next.
int period(int abs) { return abs / time::calendar::WEEKS_IN_MONTH; }

constexpr int FIRST_MAIL = absWeek(era::history::INTERNET_YEAR, 1);

void welcome(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::welcome;
    auto first =
        db.row<int, int>("SELECT year, week FROM stats WHERE who = ? ORDER BY year, week LIMIT 1", reader.who);
    int begun = first ? absWeek(std::get<0>(*first), std::get<1>(*first)) : reader.now;
    all.push_back({.key = "welcome",
                   .from = "Pear",
                   .abs = std::max(begun - 40, FIRST_MAIL),
                   .subject = SUBJECT,
                   .body = lines({strings::HI(reader.name), "", READY, "", TIP, "", FROM})});
}

void label(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::label;
    struct Contract {
        int64_t id;
        std::string name;
        int albums, eps, singles, year, week; // of the signature; older saves don't know it
    };
    for (
        const Contract& contract : db.rows<Contract>(
            "SELECT id, name, lp, ep, singles, COALESCE(year, 0), COALESCE(week, 0) FROM labels WHERE who = ? AND now = 1 ORDER BY id",
            reader.who)) {
        std::string agreed;
        for (auto [count, what] : {std::pair(contract.albums, "# {album|albums}"),
                                   {contract.eps, "# {EP|EPs}"},
                                   {contract.singles, "# {single|singles}"}})
            if (count > 0) agreed += (agreed.empty() ? "" : ", ") + i18n::tr(i18n::english(what, count));
        all.push_back(
            {.key = "label:" + std::to_string(contract.id),
             .from = contract.name.empty() ? std::string(FROM) : contract.name,
             .abs = contract.year > 0 && contract.week > 0 ? absWeek(contract.year, contract.week) : reader.now - 3,
             .subject = SUBJECT,
             .body = lines({strings::DEAR(reader.name), "",
                            std::string(EXCITED) + (agreed.empty() ? "" : " " + AGREED(agreed)), "", HISTORY, "",
                            SIGNED(contract.name)}),
             .vip = true});
    }
}

void fans(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::fan;
    constexpr int HEARD = time::calendar::WEEKS_IN_MONTH; // nobody has a story with a song on its first day
    struct Song {
        int64_t id;
        std::string title;
        int64_t views;
        int out; // its week
    };
    // Each month others write, of what is played now.
    int month = period(reader.now), abs = std::min(reader.now, month * time::calendar::WEEKS_IN_MONTH + 1);
    std::set<size_t> writers, words; // nobody writes twice, nor what another has written
    auto next = [](std::set<size_t>& taken, int64_t id, size_t count) {
        size_t i = size_t(id) % count;
        while (!taken.insert(i).second) i = (i + 1) % count;
        return i;
    };
    for (
        const Song& song : db.rows<Song>(
            "SELECT id, title, views, COALESCE(year * 48 + month, 0) AS out FROM songs WHERE who = ? AND released = "
            "1 AND CAST(views AS INT) > 0 AND out <= ? ORDER BY CAST(newviews AS INT) DESC, CAST(views AS INT) "
            "DESC, id LIMIT 3",
            reader.who, reader.now - HEARD)) {
        const char* fan = NAMES[next(writers, song.id + month, NAMES.size())];
        all.push_back(
            {.key = "fan:" + std::to_string(song.id) + ":" + std::to_string(month),
             .from = fan,
             .abs = std::max(abs--, song.out + HEARD),
             .subject = quoted(song.title),
             .body = lines({HEY(reader.name), "", LINES[next(words, song.id + month * 5, LINES.size())](song.title),
                            "", STREAMS(model::shortCount(double(song.views))), "", std::string("- ") + fan})});
    }
}

void friends(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::friends;
    constexpr int CLOSE = 80;
    if (!reader.me.alive()) return; // nobody asks the dead to the studio
    std::string me = band::store::person(db, reader.who);
    const std::span<const Letter> letters = reader.me.free() ? std::span<const Letter>(LETTERS) : TO_PRISON;
    size_t next = size_t(period(reader.now)) * 3; // never the same from both, nor twice in a row
    for (auto& [id, name] :
         db.rows<int64_t, std::string>("SELECT id, name FROM rappers WHERE who = ? AND relationship >= ? ORDER BY "
                                       "relationship DESC, id LIMIT 2",
                                       reader.who, CLOSE)) {
        const Letter& letter = letters[next++ % letters.size()];
        all.push_back({.key = "friend:" + std::to_string(id) + ":" + std::to_string(period(reader.now)),
                       .from = name,
                       .abs = reader.now - 1,
                       .subject = letter.subject,
                       .body = lines({YO(me.empty() ? reader.name : me), "", letter.text, "", name}),
                       .vip = true});
    }
}

void deals(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::deal;
    if (!platforms::schema::enabled || !reader.me.alive()) return;
    for (const platforms::store::Deal& deal : platforms::store::offers(db, reader.who)) {
        std::string from = std::string(platforms::catalog::DATA[deal.service].name) + " for Artists";
        std::string kind = deal.kind.empty()       ? std::string(SOME)
                           : deal.kind == "upnext" ? "Up Next" // as the service calls it
                                                   : std::string(EXCLUSIVE);
        all.push_back({.key = "deal:" + std::to_string(deal.id),
                       .from = from,
                       .abs = reader.now,
                       .subject = SUBJECT(kind),
                       .body = lines({strings::HI(reader.name), "",
                                      deal.advance > 0 ? OFFER(kind, deal.weeks, comma(deal.advance))
                                                       : SPOTLIGHT(kind, deal.weeks),
                                      "", ANSWER, "", from}),
                       .action = {OPEN, "platforms"}});
    }
}

void licences(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::sync;
    if (!db.has("offer")) return;
    struct Offer {
        int64_t id;
        std::optional<std::string> title;
        int64_t pay;
        int weeksLeft, year, week;
    };
    for (const Offer& offer : db.rows<Offer>("SELECT o.id, s.title, pay, weeksLeft, o.year, o.week FROM offer o "
                                             "LEFT JOIN songs s ON s.who = o.who AND "
                                             "s.id = o.song WHERE o.who = ? ORDER BY o.id",
                                             reader.who)) {
        std::string title = offer.title ? *offer.title : std::string(YOUR_SONG), pay = comma(offer.pay);
        all.push_back({.key = "sync:" + std::to_string(offer.id),
                       .from = SYNC_DESK,
                       .abs = absWeek(offer.year, offer.week),
                       .subject = SUBJECT(title),
                       .body = lines({strings::HELLO(reader.name), "", OFFER(title, pay, offer.weeksLeft), "", BEST,
                                      SYNC_DESK}),
                       .action = {OPEN, "offers"}});
    }
}

void statements(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::statement;
    constexpr size_t SHOWN = 6;
    struct Week {
        int64_t id;
        int week, year;
        int64_t money, streams;
    };
    std::vector<Week> weeks =
        db.rows<Week>("SELECT id, week, year, money, streams FROM stats WHERE who = ? ORDER BY id DESC LIMIT ?",
                      reader.who, SHOWN + 1);
    for (size_t i = 0; i < std::min(SHOWN, weeks.size()); i++) {
        const Week& week = weeks[i];
        int64_t net = week.money - (i + 1 < weeks.size() ? weeks[i + 1].money : 0);
        if (net == 0 && week.streams == 0) continue; // there is nothing to state
        std::string gained = (net < 0 ? "-$" : "+$") + comma(std::abs(net));
        all.push_back({.key = "stmt:" + std::to_string(week.id),
                       .box = Box::TRANSACTIONS,
                       .from = PEAR_CARD,
                       .abs = absWeek(week.year, week.week),
                       .subject = SUBJECT,
                       .body = lines({WEEK(week.week, week.year), "", NET(gained), STREAMS(comma(week.streams)), "",
                                      BALANCE(comma(reader.me.cash)), "", PEAR_CARD}),
                       .preview = week.streams == 0
                                      ? WEEK_NET(gained)
                                      : WEEK_NET(gained) + " " +
                                            counted(WEEK_STREAMS(model::shortCount(double(week.streams)))),
                       .color = Color{0.19, 0.82, 0.35}});
    }
}

void payday(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::payday;
    career::Job now = career::job(db, reader.who);
    const studio::jobs::SideJob* job = studio::jobs::find(int(now.id));
    if (!job || now.weeks <= 0) return;
    std::string pay = comma(job->pay);
    all.push_back({.key = "pay:" + std::to_string(reader.now),
                   .box = Box::TRANSACTIONS,
                   .from = PAYROLL,
                   .abs = reader.now,
                   .subject = SUBJECT(pay),
                   .body = lines({PAY(studio::jobs::name(*job), pay), LEFT(now.weeks), "", PAYROLL}),
                   .color = Color{0.3, 0.75, 0.45}});
}

void receipts(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::receipt;
    constexpr int AGE = 8; // weeks: nobody reads them
    struct Shop {
        std::string table, from;
        strings::Text subject;
    };
    for (const Shop& shop : {Shop{"houses", "Prime Realty", HOME}, Shop{"vehicles", "Auto Gallery", RIDE}})
        for (auto [id, price] : db.rows<int64_t, int64_t>(
                 "SELECT id, price FROM " + shop.table + " WHERE who = ? AND bought = 1 ORDER BY id", reader.who))
            all.push_back({.key = shop.table + ":" + std::to_string(id),
                           .box = Box::TRANSACTIONS,
                           .from = shop.from,
                           .abs = reader.now - AGE - int(id),
                           .subject = shop.subject,
                           .body = lines({THANKS, "", TOTAL(comma(price)), PAID, "", shop.from})});
}

std::string newsSender(const std::string& kind) {
    static const std::map<std::string, std::string> SENDERS{
        {"world", "Worldwide Desk"},     {"chart", "The Charts Daily"}, {"trend", "Trend Report"},
        {"release", "New Music Friday"}, {"goal", "Career Coach"},      {"scandal", "Gossip Wire"},
        {"life", "Life & Style"},        {"beef", "Gossip Wire"},       {"award", "Awards Desk"},
        {"wedding", "Life & Style"},     {"birth", "Life & Style"},     {"death", "Life & Style"}};
    auto found = SENDERS.find(kind);
    return found == SENDERS.end() ? "Music News" : found->second;
}

void newsletters(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::newsletter;
    for (const news::sites::Story& story : db.rows<news::sites::Story>(
             "SELECT id, year, week, kind, headline FROM news WHERE who = ? ORDER BY id DESC LIMIT 12",
             reader.who)) {
        std::string headline = i18n::tr(story.headline);
        // The headline is the subject: the inbox shows how the article begins.
        std::string begins =
            news::sites::article(story, news::sites::research(db, reader.who, story)).paragraphs.at(1);
        all.push_back({.key = "news:" + std::to_string(story.id),
                       .box = Box::UPDATES,
                       .from = newsSender(story.kind),
                       .abs = absWeek(story.year, story.week),
                       .subject = headline,
                       .body = lines({headline, "", begins, "", MORE, "", WHY}),
                       .preview = begins});
    }
}

void trophies(Letters& all, db::Connection& db, const Reader& reader) {
    using namespace strings::award;
    constexpr const char* ACADEMY = "The Music Awards";
    constexpr int CLASSIC_WEEK = 46;
    struct Trophy {
        int64_t id;
        int year;
        std::string work;
    };
    std::map<std::pair<int, std::string>, std::vector<Trophy>> nights; // by year and sender: one letter each
    for (const Trophy& trophy :
         db.rows<Trophy>("SELECT awardID, year, what FROM awards WHERE who = ? AND win = 1", reader.who)) {
        auto [ceremony, category] = awards::catalog::fromAwardId(trophy.id);
        nights[{trophy.year, ceremony && category ? ceremony->name : ACADEMY}].push_back(trophy);
    }
    for (const auto& [night, trophies] : nights) {
        const auto& [year, from] = night;
        int abs = absWeek(year, CLASSIC_WEEK);
        std::string text = CLASSIC(year), list;
        for (const Trophy& trophy : trophies) {
            auto [ceremony, category] = awards::catalog::fromAwardId(trophy.id);
            if (!ceremony || !category) continue;
            abs = absWeek(year, ceremony->week);
            std::string title = awards::strings::category(*category, year);
            bool self = category->forArtists();
            text = self ? WON_SELF(from, title, year) : WON(from, title, year, trophy.work);
            list += (self ? title : FOR(title, trophy.work)) + "\n";
        }
        bool late = !reader.me.alive() && abs > reader.now;
        if (late)
            text = STOOD + "\n\n" + list;
        else if (trophies.size() > 1 && !list.empty())
            text = SEVERAL + "\n\n" + list + "\n" + ON_THEIR_WAY(trophies.size());
        const Trophy& first = trophies.front();
        all.push_back({.key = "award:" + std::to_string(first.id) + ":" + std::to_string(year) + ":" + first.work,
                       .box = Box::UPDATES,
                       .from = from,
                       .abs = abs,
                       .subject = late ? LATE_SUBJECT(reader.name) : std::string(SUBJECT),
                       .body = lines({late ? FAMILY(reader.name) : strings::DEAR(reader.name), "", text, "", from}),
                       .vip = true});
    }
}

void promotions(Letters& all, const Reader& reader) {
    using namespace strings::promo;
    constexpr int REVIEW_WEEK = 46;
    auto add = [&](const std::string& key, const char* from, int age, const std::string& subject,
                   const std::string& body) {
        all.push_back({.key = "promo:" + key,
                       .box = Box::PROMOTIONS,
                       .from = from,
                       .abs = reader.now - age,
                       .subject = subject,
                       .body = body});
    };
    auto now = [&](const auto& offers) { return offers[size_t(period(reader.now)) % offers.size()]; };
    add("amazone", "Amazone Music", 2, now(AMAZONE).subject, lines({now(AMAZONE).text, "", TERMS}));
    add("tictok", "TicTok", 5, now(TICTOK).subject, now(TICTOK).text);
    add("merch", "MerchHub", 9, now(MERCH).subject, now(MERCH).text);
    if (reader.me.week >= REVIEW_WEEK)
        add("wrapped:" + std::to_string(reader.me.year), "Soundify", 0, WRAPPED(reader.me.year), WRAPPED_TEXT);
}

// ---- the world report

struct World {
    db::Connection& db;
    const int who, from; // its first week
    std::string text = {};

    void add(const std::string& line) { text += line + "\n"; }

    void growth() {
        constexpr double LEAST = 0.005;
        struct Grown {
            std::string country;
            double reach, gain;
        };
        std::map<std::string, double> base;
        for (auto& [country, reach] : db.rows<std::string, double>(
                 "SELECT country, reach FROM world_reach_week WHERE who = ?1 AND abs = (SELECT MIN(abs) FROM "
                 "world_reach_week WHERE who = ?1 AND abs >= ?2)",
                 who, from))
            base[country] = reach;
        std::vector<Grown> grown;
        for (auto& [country, reach] :
             db.rows<std::string, double>("SELECT country, reach FROM world_reach WHERE who = ?", who))
            if (auto before = base.find(country); before != base.end() && reach - before->second >= LEAST)
                grown.push_back({country, reach, reach - before->second});
        std::ranges::stable_sort(grown, std::greater(), &Grown::gain);
        if (grown.empty()) return;
        auto percent = [](double part) { return std::floor(part * 100 + 0.5); };
        add(strings::world::GREW);
        for (size_t i = 0; i < std::min<size_t>(3, grown.size()); i++)
            add("  " + strings::world::KNOWN(game::world::catalog::name(grown[i].country), percent(grown[i].reach),
                                             percent(grown[i].gain)));
    }

    void breakthroughs() {
        auto moments = db.rows<std::string, std::string>(
            "SELECT kind, country FROM world_moment WHERE who = ? AND abs >= ? AND kind IN ('entry', 'number1') "
            "ORDER BY abs, rowid",
            who, from);
        if (moments.empty()) return;
        add("\n" + strings::world::BREAKTHROUGHS);
        for (auto& [kind, country] : moments) {
            std::string place = game::world::catalog::within(country);
            add("  " + (kind == "number1" ? strings::world::NUMBER1(place) : strings::world::ENTRY(place)));
        }
    }

    void certifications() {
        auto certified = db.rows<std::optional<std::string>, std::string, std::string>(
            "SELECT CASE kind WHEN 'songs' THEN (SELECT title FROM songs WHERE who = l.who AND id = l.id) WHEN "
            "'albums' THEN (SELECT name FROM albums WHERE who = l.who AND id = l.id) END, level, country FROM "
            "world_cert_log l WHERE who = ? AND abs >= ? ORDER BY abs, rowid LIMIT 6",
            who, from);
        if (certified.empty()) return;
        add("\n" + strings::world::CERTIFIED);
        for (auto& [title, level, country] : certified)
            add("  " + title.value_or("?") + " - " +
                strings::world::LEVEL_IN(i18n::tr(level), game::world::catalog::within(country)));
    }

    void best() {
        int peak = db.value<int>(
            "SELECT MIN(peak) FROM world_stat WHERE who = ? AND country = 'global' AND kind = 'songs'", who);
        if (peak > 0) add("\n" + strings::world::GLOBAL("#" + std::to_string(peak)));
    }
};

} // namespace

std::optional<MailMessage> worldReport(db::Connection& db, const Reader& reader) {
    constexpr const char* DESK = "Worldwide Desk";
    int month = period(reader.now), begun = month * time::calendar::WEEKS_IN_MONTH;
    World world{db, reader.who, begun - time::calendar::WEEKS_IN_MONTH};
    world.growth();
    world.breakthroughs();
    world.certifications();
    if (world.text.empty()) return {};
    world.best();
    using namespace strings::world;
    return MailMessage{.key = "world:" + std::to_string(month),
                       .from = DESK,
                       .abs = begun,
                       .subject = SUBJECT,
                       .body = lines({strings::HI(reader.me.name.empty() ? std::string(THERE) : reader.me.name), "",
                                      TRAVELLED, "", world.text + "\n" + FROM})};
}

std::vector<MailMessage> all(db::Connection& db, const Reader& reader) {
    Letters all;
    welcome(all, db, reader);
    label(all, db, reader);
    fans(all, db, reader);
    if (game::world::schema::enabled)
        if (auto report = worldReport(db, reader)) all.push_back(std::move(*report));
    friends(all, db, reader);
    deals(all, db, reader);
    licences(all, db, reader);
    statements(all, db, reader);
    payday(all, db, reader);
    receipts(all, db, reader);
    newsletters(all, db, reader);
    trophies(all, db, reader);
    promotions(all, reader);
    std::erase_if(all, [](const MailMessage& letter) { return letter.abs < FIRST_MAIL; });
    return all;
}

} // namespace game::mail::letters
