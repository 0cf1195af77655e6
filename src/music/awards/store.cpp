#include "music/awards/store.h"

#include "career/purse.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "core/time/calendar.h"
#include "music/awards/strings.h"
#include "music/industry/model.h"
#include "music/industry/strings.h"

#include <algorithm>

namespace game::awards::store {

// ---- campaigns

int campaign(db::Connection& db, int who, const Ceremony& ceremony, int year) {
    constexpr int WINTER = 12; // shows up to this week also remember the industry's campaign of the autumn
    int level = db.value<int>("SELECT MAX(level) FROM award_campaign WHERE who = ? AND year = ? AND ceremony = ?",
                              who, year, ceremony.id);
    if (ceremony.campaign && ceremony.week <= WINTER && db.has("campaign"))
        level = std::max(
            level, db.value<int>("SELECT MAX(level) FROM campaign WHERE who = ? AND year = ?", who, year - 1));
    return std::min(level, int(model::CAMPAIGN_BUZZ.size()));
}

CampaignOptions campaignOptions(db::Connection& db, int who, const Ceremony& ceremony, int year, int abs) {
    WeekState state = week::state::load(db, who);
    CampaignOptions view{model::votingOpen(ceremony, year, abs), campaign(db, who, ceremony, year)};
    for (int level = 1; level <= int(model::CAMPAIGN_BUZZ.size()); level++)
        view.options.push_back({.level = level,
                                .cost = industry::model::cost(level, week::state::NO_FAME_TIER - state.fameTier,
                                                              difficulty::profiles::get(state.level).prices),
                                .energy = industry::model::CAMPAIGNS[size_t(level) - 1].energy,
                                .buzz = model::CAMPAIGN_BUZZ[size_t(level) - 1],
                                .blocked = !view.open || view.booked > 0});
    return view;
}

Outcome bookCampaign(db::Connection& db, int who, int ceremonyId, int year, int level, int abs) {
    return db::transaction::run(db, [&]() -> Outcome {
        const Ceremony* ceremony = catalog::ceremony(ceremonyId);
        if (!ceremony || level < 1 || level > int(model::CAMPAIGN_BUZZ.size()))
            return refuse(industry::strings::CLOSED);
        CampaignOption option = campaignOptions(db, who, *ceremony, year, abs).options[size_t(level) - 1];
        if (option.blocked) return refuse(industry::strings::CLOSED);
        if (Outcome paid = purse::pay(db, who, {option.cost, option.energy}); !paid) return paid;
        db.exec("INSERT INTO award_campaign (who, year, ceremony, level) "
                "VALUES (?, ?, ?, ?)",
                who, year, ceremonyId, level);
        return done(strings::HUB_FYC_BOOKED(ceremony->name));
    });
}

// ---- what screens show

static State stateOf(db::Connection& db, int who, int year, int ceremony) {
    std::string state = db.value<std::string>(
        "SELECT state FROM award_ceremony WHERE who = ? AND year = ? AND ceremony = ?", who, year, ceremony);
    return state == "nominated" ? State::NOMINATED
           : state == "decided" ? State::DECIDED
           : state == "shown"   ? State::SHOWN
                                : State::NONE;
}

std::optional<EditionView> edition(db::Connection& db, int who, int year, int ceremonyId) {
    const Ceremony* ceremony = catalog::ceremony(ceremonyId);
    if (!ceremony) return {};
    EditionView view{ceremony, year, stateOf(db, who, year, ceremonyId)};
    std::map<int, EditionCategory> held; // by category
    for (auto& [category, rank, kind, ref, npc, artist, name, title, genre, chart, audience, craft, buzz, score,
                odds, won] : db.rows<int, int, std::string, int64_t, bool, std::string, std::string, std::string,
                                     std::string, double, double, double, double, double, double, bool>(
             "SELECT category, rank, kind, ref, npc, artist, name, title, genre, pChart, pAudience, pCraft, pBuzz, "
             "score, odds, won FROM award_nominee WHERE who = ? AND year = ? AND ceremony = ? ORDER BY category, "
             "rank",
             who, year, ceremonyId)) {
        model::Nominee one;
        one.kind = catalog::kind(kind);
        one.ref = ref;
        one.npc = npc;
        one.artist = artist;
        one.artistName = name;
        one.title = title;
        one.genre = genre;
        one.parts = {chart, audience, craft, buzz};
        one.score = score;
        one.odds = odds;
        one.rank = rank;
        one.won = won;
        EditionCategory& place = held[category];
        place.mine |= !npc;
        place.nominees.push_back(std::move(one));
    }
    for (bool mine : {true, false})
        for (const AwardCategory& category : ceremony->categories)
            if (auto found = held.find(category.id); found != held.end() && found->second.mine == mine) {
                found->second.category = &category;
                view.categories.push_back(std::move(found->second));
                held.erase(found);
            }
    return view;
}

std::vector<CalendarRow> calendar(db::Connection& db, int who, int abs) {
    std::vector<CalendarRow> rows;
    int now = time::calendar::yearOf(abs);
    for (const Ceremony& ceremony : catalog::ceremonies())
        for (int year = now; year <= now + 2; year++) {
            model::CeremonyDates when = model::dates(ceremony, year);
            if (!model::held(ceremony, year) || when.ceremonyAbs < abs) continue;
            CalendarRow row{&ceremony, year, stateOf(db, who, year, ceremony.id), when};
            row.weeksToNight = when.ceremonyAbs - abs;
            row.weeksToNominations = when.nominationAbs - abs;
            row.mine =
                db.value<int>("SELECT COUNT(*) FROM award_nominee WHERE who = ? AND year = ? AND ceremony = ? "
                              "AND npc = 0",
                              who, year, ceremony.id);
            row.wins =
                db.value<int>("SELECT COUNT(*) FROM award_nominee WHERE who = ? AND year = ? AND ceremony = ? "
                              "AND npc = 0 AND won = 1",
                              who, year, ceremony.id);
            row.lastHeld = db.value<std::optional<int>>("SELECT MAX(year) FROM award_ceremony WHERE who = ? AND "
                                                        "ceremony = ? AND state IN ('decided', 'shown')",
                                                        who, ceremony.id);
            row.voting = model::votingOpen(ceremony, year, abs);
            row.campaign = campaign(db, who, ceremony, year);
            rows.push_back(row);
            break;
        }
    std::ranges::stable_sort(rows, {}, [](const CalendarRow& row) { return row.dates.ceremonyAbs; });
    return rows;
}

std::optional<EditionRef> pendingShow(db::Connection& db, int who, int abs) {
    if (!db.has("award_ceremony")) return {};
    return db.row<EditionRef>("SELECT year, ceremony FROM award_ceremony WHERE who = ? AND state = 'decided' AND "
                              "heldAbs = ? ORDER BY ceremony LIMIT 1",
                              who, abs);
}

std::optional<EditionRef> pendingNominations(db::Connection& db, int who, int abs) {
    if (!db.has("award_ceremony")) return {};
    return db.row<EditionRef>(
        "SELECT year, ceremony FROM award_ceremony c WHERE who = ? AND state = 'nominated' AND "
        "nominatedAbs = ? AND EXISTS (SELECT 1 FROM award_nominee n WHERE n.who = c.who AND "
        "n.year = c.year AND n.ceremony = c.ceremony AND npc = 0) ORDER BY ceremony LIMIT 1",
        who, abs);
}

void markShown(db::Connection& db, int who, int year, int ceremony) {
    db.exec("UPDATE award_ceremony SET state = 'shown' WHERE who = ? AND year = ? AND ceremony = ? AND state = "
            "'decided'",
            who, year, ceremony);
}

AwardTally tally(db::Connection& db, int who) {
    AwardTally all;
    auto add = [&](const char* table, const std::string& select, auto... values) {
        if (!db.has(table)) return;
        AwardTally some = db.row<AwardTally>(select, values...).value_or(AwardTally{});
        all.wins += some.wins;
        all.nominations += some.nominations;
    };
    add("award_nominee",
        "SELECT COALESCE(SUM(won), 0), COUNT(*) FROM award_nominee n JOIN award_ceremony c USING (who, year, "
        "ceremony) WHERE n.who = ? AND artist = ? AND state IN ('decided', 'shown')",
        who, model::PLAYER);
    add("actor_career", "SELECT awards, nominations FROM actor_career WHERE who = ?", who); // on film
    return all;
}

std::vector<TrophyShelf> trophies(db::Connection& db, int who) {
    std::vector<TrophyShelf> shelves;
    if (db.has("award_nominee")) {
        std::map<int, std::vector<TrophyItem>> won; // by ceremony
        for (auto& [ceremony, year, category, title] :
             db.rows<int, int, int, std::string>("SELECT ceremony, year, category, title FROM award_nominee WHERE "
                                                 "who = ? AND artist = ? AND won = 1 "
                                                 "ORDER BY year DESC, category",
                                                 who, model::PLAYER))
            won[ceremony].push_back({year, title, catalog::category(ceremony, category)});
        for (const Ceremony& ceremony : catalog::ceremonies())
            if (won.contains(ceremony.id))
                shelves.push_back({ceremony.key, ceremony.name, ceremony.color, std::move(won[ceremony.id])});
    }

    TrophyShelf classic{"classic", strings::CAB_CLASSIC, {0.85, 0.85, 0.85}};
    for (auto& [year, title] :
         db.rows<int, std::string>("SELECT year, what FROM awards WHERE who = ? AND win = 1 AND "
                                   "awardID < 100 ORDER BY year DESC, "
                                   "rowid",
                                   who))
        classic.items.push_back({.year = year, .title = title});
    if (!classic.items.empty()) shelves.push_back(std::move(classic));

    if (!db.has("actor_career")) return shelves;
    TrophyShelf reels{"reels", strings::CAB_REELS, {0.95, 0.7, 0.3}};
    // A film is honoured in the year that it comes out.
    for (int release : db.rows<int>(
             "SELECT release FROM actor_contract WHERE who = ? AND won = 1 ORDER BY release DESC, id DESC", who))
        reels.items.push_back({.year = time::calendar::yearOf(release), .title = "Golden Reel"});
    auto all = db.value<size_t>("SELECT awards FROM actor_career WHERE who = ?", who);
    if (reels.items.size() < all) reels.items.resize(all, {.title = "Golden Reel"});
    if (!reels.items.empty()) shelves.push_back(std::move(reels));
    return shelves;
}

size_t trophyCount(db::Connection& db, int who) {
    size_t count = 0;
    for (const TrophyShelf& shelf : trophies(db, who)) count += shelf.items.size();
    return count;
}

std::vector<ArtistWin> artistWins(db::Connection& db, int who, int64_t artist) {
    std::vector<ArtistWin> wins;
    if (!db.has("award_nominee")) return wins;
    for (auto& [year, ceremony, category, title] :
         db.rows<int, int, int, std::string>("SELECT year, ceremony, category, title FROM award_nominee WHERE who "
                                             "= ? AND artist = ? AND won = 1 ORDER "
                                             "BY year DESC, ceremony, category",
                                             who, "n" + std::to_string(artist)))
        if (const AwardCategory* found = catalog::category(ceremony, category))
            wins.push_back({year, catalog::ceremony(ceremony), found, title});
    return wins;
}

} // namespace game::awards::store
