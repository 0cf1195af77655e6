// The actor's week: productions go on with or without the player, films open, episodes air, awards are given, and
// the entourage is paid.
#include "business/actor_career/inside.h"
#include "business/sidecareer/bill.h"
#include "career/chapters.h"
#include "career/news.h"
#include "career/week/pipeline.h"
#include "career/week/waiting.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/random.h"
#include "core/scattered.h"
#include "world/band/store.h"

#include <algorithm>
#include <cmath>

namespace game::actor_career {

namespace {

using namespace store;

constexpr int MISSED_MOOD = 10; // what a scene without the player costs with the director

struct Week {
    db::Connection& db;
    int who;
    int abs;
    WeekTotals& totals;
    Random& random;

    void report(const char* kind, const std::string& headline) const { // to the papers
        career::report(db, who, time::calendar::yearOf(abs), time::calendar::weekOf(abs), kind, headline);
    }
    void tell(const std::string& text) const {
        remember(db, who, text);
        notice(db, who, text);
    }

    // Scenes that the player didn't turn up for are shot without them, and the director remembers.
    void shoot(const Contract& production) const {
        int missed = production.scenesLeft();
        for (int i = 1; i <= missed; i++)
            db.exec("INSERT INTO actor_take (who, contract, n, approach, quality, week) "
                    "VALUES (?, ?, ?, 'MISSED', ?, ?)",
                    who, production.id, production.scenesDone + i, catalog::PHONED_IN, abs);
        db.exec("UPDATE actor_contract SET scenes_done = scenes_done + ?1, perf_sum = perf_sum + ?2, perf_n = "
                "perf_n + ?1, mood = MAX(0, mood - ?3), week_done = 0 WHERE id = ?4",
                missed, missed * catalog::PHONED_IN, missed * MISSED_MOOD, production.id);
        if (production.kind == "tv") pay(db, who, production, double(production.perEpisode * missed), &totals);
        Contract now = *contract(db, who, production.id);
        if (now.scenesDone >= now.scenes) return wrap(db, who, now, abs, &totals);
        if (now.mood >= catalog::FIRED_MOOD) return;
        db.exec("UPDATE actor_contract SET phase = 'fired', wrapped = ? WHERE id = ?", abs, now.id);
        db.exec("UPDATE actor_career SET fired = fired + 1 WHERE who = ?", who);
        addReputation(db, who, -8);
        remember(db, who, now.director + " fired you from " + now.title + ". The part was recast.");
        notice(db, who, "You were fired from " + now.title + ".");
    }

    void release(const Contract& work) const {
        if (work.release > abs) return;
        const catalog::Type& type = model::type(work.type);
        double popularity = career::record(db, who).popularity;
        addFame(db, who, model::fame(type, model::size(work.size), work.reviews));
        if (work.kind == "tv") {
            db.exec("UPDATE actor_contract SET phase = 'airing', aired = 0, rating_sum = 0 WHERE id = ?", work.id);
            remember(db, who, work.title + " premieres on " + work.maker + " this week.");
            return notice(db, who, work.title + " premieres on " + work.maker + ".");
        }
        int64_t opening = model::opening(random, type, work.reviews, popularity, work.size);
        db.exec(
            "UPDATE actor_contract SET phase = 'release', opening = ?1, gross = ?1, weeks_out = 0 WHERE id = ?2",
            opening, work.id);
        pay(db, who, work, share(work, opening), &totals);
        remember(db, who,
                 work.title + " opened with $" + functions::comma(opening) +
                     ". Critics: " + std::to_string(work.reviews) + "/100.");
        if (work.size != "CAMEO") {
            constexpr const char* HEADLINES[] = {"# on the big screen: \"#\" opens this week",
                                                 "In cinemas now: # in \"#\"", "A new film with #: \"#\"",
                                                 "Popcorn, please: # in \"#\""};
            auto told = db.value<size_t>("SELECT COUNT(*) FROM actor_contract WHERE who = ? AND opening > 0", who);
            report("film",
                   i18n::fill(HEADLINES[told % std::size(HEADLINES)], {band::store::person(db, who), work.title}));
        }
        notice(db, who, work.title + " is in cinemas: $" + functions::comma(opening) + " opening weekend.");
    }

    static double share(const Contract& film, int64_t gross) { return double(gross) * film.backend / 100; }

    void screen(const Contract& film) const {
        int weeksOut = film.weeksOut + 1;
        if (weeksOut >= catalog::BOX_OFFICE_WEEKS) {
            db.exec("UPDATE actor_contract SET phase = 'done', weeks_out = ? WHERE id = ?", weeksOut, film.id);
            return;
        }
        int64_t gross = model::weekGross(film.opening, weeksOut);
        db.exec("UPDATE actor_contract SET weeks_out = ?, gross = gross + ? WHERE id = ?", weeksOut, gross,
                film.id);
        pay(db, who, film, share(film, gross), &totals);
    }

    void air(const Contract& series) const {
        int aired = series.aired + 1;
        double sum = series.ratingSum + model::rating(random, series.reviews);
        db.exec("UPDATE actor_contract SET aired = ?, rating_sum = ? WHERE id = ?", aired, sum, series.id);
        if (aired < series.episodes) return;
        double mean = sum / aired;
        bool renewed = series.options > 0 && random.integer(1, 100) <= model::renewChance(mean);
        db.exec("UPDATE actor_contract SET phase = 'done', renewed = ? WHERE id = ?", renewed, series.id);
        if (renewed) return renew(series, mean);
        if (series.options == 0) return;
        remember(db, who,
                 series.title + " was cancelled after season " + std::to_string(series.season) + " (mean rating " +
                     functions::fixed(mean, 1) + ").");
        notice(db, who, series.title + " was cancelled.");
    }

    void renew(const Contract& old, double mean) const {
        constexpr int RENEWALS = 100; // slots of the board, beyond the week's own
        const catalog::Type& type = model::type(old.type);
        model::Listing next{.type = old.type,
                            .kind = old.kind,
                            .title = old.title,
                            .maker = old.maker,
                            .director = old.director,
                            .genre = old.genre,
                            .size = old.size,
                            .options = old.options - 1,
                            .exclusive = old.exclusive,
                            .costar = old.costar,
                            .season = old.season + 1};
        next.perEpisode = int64_t(std::floor(double(old.perEpisode) * model::renewRaise(random, mean) / 500)) * 500;
        next.episodes = int(random.integer(type.least, type.most));
        next.weeks = std::max(1, (next.episodes + 1) / 2);
        std::string season = std::to_string(next.season);
        next.note = "RENEWED: season " + season;
        post(db, who, RENEWALS + int(old.id), next, abs + catalog::OFFER_WEEKS, "offer");
        remember(db, who, old.title + " was renewed for season " + season + "! The new contract is on your board.");
        notice(db, who, old.title + " was renewed for season " + season + ".");
    }

    void giveAwards(int year) const {
        std::vector<Contract> best;
        for (Contract& work : contracts(db, who))
            if (!work.nominated && work.kind != "ad" && work.reviews >= 70 &&
                work.release >= time::calendar::absWeek(year, 1) &&
                (work.phase == "release" || work.phase == "airing" || work.phase == "done"))
                best.push_back(std::move(work));
        std::ranges::stable_sort(best, std::greater(), &Contract::reviews);
        if (best.size() > 2) best.resize(2);
        db.exec("UPDATE actor_career SET awards_year = ? WHERE who = ?", year, who);
        if (best.empty()) return;

        int reputation = read(db, who).reputation;
        std::vector<std::string> titles;
        for (const Contract& work : best) {
            double odds = std::clamp((work.reviews - 62) * 3 + reputation * 0.2, 10.0, 80.0);
            bool won = double(random.integer(1, 100)) <= odds;
            db.exec("UPDATE actor_contract SET nominated = 1, won = ? WHERE id = ?", won, work.id);
            db.exec("UPDATE actor_career SET nominations = nominations + 1, awards = awards + ?, xp = xp + ? WHERE "
                    "who = ?",
                    won, won ? 120 : 0, who);
            addFame(db, who, won ? 3 : 1);
            if (!won) continue;
            titles.push_back(work.title);
            report("award",
                   i18n::fill("# won a Golden Reel for \"#\"", {band::store::person(db, who), work.title}));
        }
        if (titles.size() > 1) return tell("You won Golden Reels for " + titles[0] + " and " + titles[1] + "!");
        tell(titles.empty() ? "Nominated at the Golden Reel Awards for " + best[0].title + ". Not this year."
                            : "You won a Golden Reel for " + titles[0] + "!");
    }
};

void settle(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!schema::enabled) return;
    remember(db, who, ""); // last week's news
    bool active = read(db, who).active;
    std::vector<Contract> running = contracts(db, who, true);
    if (!active && running.empty()) return;

    ChartRandom random = scattered(int64_t(who) * 3571 + int64_t(state.abs()) * 7877 + 13);
    Week week{db, who, state.abs(), totals, random};
    for (const Contract& work : running) {
        if (work.phase == "rehearsal")
            db.exec("UPDATE actor_contract SET phase = 'shooting', week_done = 0 WHERE id = ?", work.id);
        else if (work.phase == "shooting")
            week.shoot(work);
        else if (work.phase == "post")
            week.release(work);
        else if (work.phase == "release")
            week.screen(work);
        else
            week.air(work);
    }
    if (!active) return;

    if (auto shoot = onSet(db, who); shoot && !currentEvent(db, who) && random.integer(1, 100) <= 25)
        db.exec("INSERT OR REPLACE INTO actor_event (who, contract, event_id, week) "
                "VALUES (?, ?, ?, ?)",
                who, shoot->id, random.integer(1, int64_t(catalog::EVENTS.size()) - state.analog),
                state.abs()); // the last is online
    if (state.week == catalog::AWARDS_WEEK &&
        db.value<int>("SELECT awards_year FROM actor_career WHERE who = ?", who) != state.year)
        week.giveAwards(state.year);

    if (state.jailed()) return;
    int64_t cash = career::record(db, who).cash;
    int64_t bill = model::weeklyBill(double(cash), sidecareer::share(db, who));
    totals.spend("ACTOR'S ENTOURAGE", std::min(bill, std::max<int64_t>(0, cash)));
}

const week::pipeline::Part part("actor_career.weekly.settle", settle);

const week::Waiting waiting([](db::Connection& db, int who) -> std::vector<week::Decision> {
    career::Record me = career::record(db, who);
    if (!schema::enabled || !me.free()) return {};
    std::vector<week::Decision> lines;
    if (currentEvent(db, who)) lines.push_back({i18n::tr("Your director needs a decision"), "actor_set"});
    for (const Contract& work : contracts(db, who, true)) {
        if (work.phase != "shooting") continue;
        int left = work.scenesLeft();
        if (!work.wrapsThisWeek() && work.mood - MISSED_MOOD * left < catalog::FIRED_MOOD)
            lines.push_back({i18n::format("# is about to fire you from #", work.director, work.title), "actor_set",
                             week::Decision::DANGER, work.id});
        else if (left > 0)
            lines.push_back({i18n::format("Your scenes in # are waiting", work.title), "actor_set",
                             week::Decision::WAITS, work.id});
    }
    if (!read(db, who).active) return lines;
    std::vector<std::string> wanted;
    for (auto& [title, last] : db.rows<std::string, bool>(
             "SELECT title, expires = ?2 FROM actor_audition WHERE who = ?1 AND stage IN ('offer', 'callback') AND "
             "expires >= ?2 ORDER BY expires, slot",
             who, me.abs())) {
        if (last)
            lines.push_back({i18n::format("Last week to answer: #", title), "actor_auditions"});
        else
            wanted.push_back(title);
    }
    if (wanted.size() == 1)
        lines.push_back({i18n::format("They want you in #: answer the casting", wanted[0]), "actor_auditions"});
    if (wanted.size() > 1)
        lines.push_back({i18n::format("# castings wait for your answer", wanted.size()), "actor_auditions"});
    return lines;
});

const career::Chapters chapters([](db::Connection& db, int who, int year) -> std::vector<career::Chapter> {
    if (!schema::enabled) return {};
    auto out = db.rows<std::string>(
        "SELECT title FROM actor_contract WHERE who = ? AND phase <> 'fired' AND release BETWEEN ? AND ? "
        "ORDER BY reviews DESC, id",
        who, time::calendar::absWeek(year, 1), time::calendar::absWeek(year, time::calendar::WEEKS_IN_YEAR));
    if (out.empty()) return {};
    return {{"video", "ACTING",
             i18n::format("# {role|roles} came out. The critics liked \"#\" best.", out.size(), out[0])}};
});

} // namespace
} // namespace game::actor_career
