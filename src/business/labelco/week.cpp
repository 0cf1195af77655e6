// The label market's week: who earned what, whose contracts end, and how the player's own label does.
#include "business/labelco/catalog.h"
#include "business/labelco/deals.h"
#include "business/labelco/empire.h"
#include "business/labelco/rights.h"
#include "business/labelco/schema.h"
#include "career/chapters.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/batch.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "core/time/calendar.h"
#include "music/era/store.h"
#include "music/songs/record.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace game::labelco {

namespace {

using catalog::PLAYER_ID;
using week::notify;
using week::Weight;

struct Contract {
    int64_t artist = 0;
    int label = 0, until = 0;
    double royalty = 0, morale = 0;
    int marketing = 1;
    std::string name;
    int power = 0;
};

class Week {
public:
    Week(db::Connection& db, int who, const WeekState& state, WeekTotals& totals)
        : db(db), who(who), state(state), totals(totals), next(empire::nowAbs(db, who)) {}

    void run() {
        rights::week(db, who, state);
        if (time::calendar::weekOf(next) == 1) store::letRetired(db, who);
        revenues = store::revenues(db, who);
        std::unordered_map<int64_t, Contract> mine;
        for (const Contract& contract :
             db.rows<Contract>("SELECT artist, labelId, untilAbs, royalty, COALESCE(morale, 60), marketing, name, "
                               "power FROM label_roster r JOIN npc_artist a ON a.id = artist WHERE r.who = ? AND "
                               "state = 'active' AND labelId = ?",
                               who, PLAYER_ID))
            mine[contract.artist] = contract;
        // Of the others' contracts only the end counts.
        auto active = db.rows<int64_t, int64_t, int, int>(
            "SELECT rowid, artist, labelId, untilAbs FROM label_roster WHERE who = ? AND state = 'active'", who);
        std::ranges::sort(active); // quicker than SQLite, which reads them from an index
        for (auto [row, artist, label, until] : active)
            contracts.push_back(label == PLAYER_ID ? mine[artist]
                                                   : Contract{.artist = artist, .label = label, .until = until});
        bool own = store::mine(db, who).has_value();
        int64_t streams = 0;
        auto played = game::songs::played(db, who);
        for (const game::songs::Played& song : *played)
            if (song.released == releases::OUT && song.label == 0) streams += song.newStreams;
        own_ = model::revenue(streams, 0);
        market(own);
        if (own) label();
        endContracts();
        signArtists();
    }

private:
    db::Connection& db;
    const int who;
    const WeekState& state; // of the week that is over ...
    WeekTotals& totals;
    const int next; // ... and the one that begins
    store::Revenues revenues;
    std::vector<Contract> contracts;
    int64_t own_ = 0; // what the player's own songs earned without a label
    std::vector<store::Label> labels;

    int64_t revenue(int64_t artist) const {
        auto found = revenues.find(artist);
        return found == revenues.end() ? 0 : found->second;
    }

    // Market shares follow the money, and a label's name follows its place in the market.
    void market(bool own) {
        constexpr int INDEPENDENT = 0, SNAPSHOT = 4; // weeks
        std::map<int, int64_t> money{{INDEPENDENT, 0}};
        for (auto [artist, earned] : revenues) money[INDEPENDENT] += earned;
        for (const Contract& contract : contracts) {
            money[contract.label] += revenue(contract.artist);
            money[INDEPENDENT] -= revenue(contract.artist);
        }
        money[own ? PLAYER_ID : INDEPENDENT] += own_;
        std::map<int, double> shares = model::shares(money);

        labels = store::labels(db, who);
        auto led = std::ranges::max_element(labels, {}, &store::Label::share);
        const bool first = led != labels.end() && led->id == PLAYER_ID; // until now
        for (store::Label& label : labels) label.share = shares[label.id];
        std::ranges::stable_sort(labels, std::greater(), &store::Label::share);
        bool risen = !first && !labels.empty() && labels[0].id == PLAYER_ID, triumph = risen && !hasLed();
        // It may change places with another large one every month.
        if (risen)
            notify(db, who, labels[0].name + " · " + std::string(strings::hq::RANK(1, labels.size())),
                   triumph ? Weight::TRIUMPH : Weight::ROUTINE, "label_hq");
        bool snapshot = next % SNAPSHOT == 1 || triumph;
        auto keep = [&](int label, double share) {
            if (snapshot)
                db.exec("INSERT INTO label_share (who, abs, labelId, share) "
                        "VALUES (?, ?, ?, ?)",
                        who, next, label, share);
        };
        for (size_t i = 0; i < labels.size(); i++) {
            store::Label& label = labels[i];
            label.prestige = model::prestige(label.prestige, label.share, int(i) + 1, int(labels.size()));
            db.exec("UPDATE label_co SET share = ?, prestige = ? WHERE who = ? AND id = ?",
                    db::batch::number(label.share), db::batch::number(label.prestige), who, label.id);
            keep(label.id, label.share);
        }
        keep(INDEPENDENT, shares[INDEPENDENT]);
    }

    // ---- the player's label

    bool hasLed() const { // the market, as far as the snapshots know
        return db
            .row<int>("SELECT 1 FROM label_share mine WHERE who = ?1 AND labelId = ?2 AND share >= (SELECT "
                      "MAX(share) FROM label_share WHERE who = ?1 AND labelId > 0 AND abs = mine.abs)",
                      who, PLAYER_ID)
            .has_value();
    }

    // Whether an artist has released anything after a week.
    class Releases {
    public:
        Releases(db::Connection& db, int who, int after) : db(db), who(who), after(after) {
            for (std::string table : {"npc_songs", "npc_albums"})
                first[table] =
                    db.value<int64_t>("SELECT MIN(id) FROM " + table + " WHERE who = ? AND t0 > ?", who, after);
        }
        bool by(int64_t artist) const {
            return std::ranges::any_of(first, [&](const auto& table) {
                return table.second > 0 &&
                       db.value<bool>("SELECT EXISTS (SELECT 1 FROM " + table.first +
                                          " WHERE artist = ? AND id >= ? AND who = ? AND t0 > ?)",
                                      artist, table.second, who, after);
            });
        }

    private:
        db::Connection& db;
        const int who, after;
        std::map<std::string, int64_t> first; // of all artists, by table
    };

    // This week's releases that nobody planned: their marketing is still to be paid.
    std::map<int64_t, int> unplanned() {
        std::unordered_set<int64_t> mine;
        for (const Contract& contract : contracts)
            if (contract.label == PLAYER_ID) mine.insert(contract.artist);
        std::map<int64_t, int> released;
        for (auto [table, planned] : {std::pair{"npc_songs", "= 'single'"}, {"npc_albums", "!= 'single'"}})
            for (auto [artist, id] : db.rows<int64_t, int64_t>(std::string("SELECT artist, id FROM ") + table +
                                                                   " WHERE who = ? AND t0 = ?",
                                                               who, state.abs()))
                if (mine.contains(artist) &&
                    !db.value<bool>(std::string("SELECT EXISTS (SELECT 1 FROM label_release WHERE who = ? AND "
                                                "artist = ? AND dueAbs = ? AND ref = ? AND kind ") +
                                        planned + ")",
                                    who, artist, state.abs(), id))
                    released[artist]++;
        return released;
    }

    void label() {
        staff::Effects effects = empire::effects(db, who);
        auto overhead = [&](int64_t amount) {
            return int64_t(std::floor(double(store::price(db, who, amount)) * effects.overhead));
        };
        int64_t income = 0, costs = overhead(catalog::OVERHEAD.base) + empire::salaries(db, who);
        int64_t perArtist = overhead(catalog::OVERHEAD.perArtist);
        constexpr int RECENT = 12; // weeks
        Releases recent(db, who, state.abs() - RECENT);
        std::map<int64_t, int> released = unplanned();
        for (Contract& contract : contracts) {
            if (contract.label != PLAYER_ID) continue;
            income += model::labelTake(revenue(contract.artist), contract.royalty);
            costs += perArtist;
            if (auto out = released.find(contract.artist); out != released.end()) {
                int64_t campaign = store::price(db, who, catalog::marketing(contract.marketing).cost);
                costs += int64_t(std::floor(double(campaign) * effects.marketingCost)) * out->second;
            }
            double before = contract.morale;
            contract.morale = model::morale(before, recent.by(contract.artist), contract.marketing);
            double morale = std::floor(contract.morale * 100 + 0.5) / 100;
            if (morale != before)
                db.exec("UPDATE label_roster SET morale = ? WHERE who = ? AND artist = ? AND state = 'active'",
                        morale, who, contract.artist);
        }
        costs += empire::devWeek(db, who);
        tellReleases(empire::releaseWeek(db, who));
        // Whoever has a full roster, or leaves others unsigned, isn't waiting for the next one.
        constexpr int ENOUGH = 8, UNSIGNED = 3;
        if (auto found = empire::scoutWeek(db, who); !found.empty()) {
            bool awaited = std::ranges::count(contracts, PLAYER_ID, &Contract::label) < ENOUGH &&
                           empire::prospects(db, who).size() <= UNSIGNED;
            notify(db, who, strings::NEW_PROSPECTS(found.front().name, found.front().genre),
                   awaited ? Weight::ROUTINE : Weight::RECEIPT, "label_scout");
        }

        empire::DealsWeek deals = empire::dealsWeek(db, who, revenues);
        income += deals.income;
        costs += deals.costs;
        if (empire::distribution(db, who))
            costs += int64_t(std::floor(double(std::max<int64_t>(0, income)) * deals::DIST.fee));
        for (const empire::Lured& lured : empire::retaliation(db, who))
            notify(db, who, strings::RIVAL_TOOK(lured.label, lured.artist), Weight::NEWS, "label_hq");
        settle(income, costs);
        push(effects);
        for (staff::Dept dept : empire::staffMorale(db, who))
            notify(db, who, strings::STAFF_QUIT(staff::department(dept).name), Weight::NEWS, "label_hq");
    }

    // A star on the roster has a hit every few months: an artist's first one is news, and one of them a week.
    void tellReleases(const std::vector<empire::Judged>& releases) {
        Weight weight = Weight::NEWS;
        for (const empire::Judged& judged : releases)
            if (judged.verdict == dev::Verdict::HIT)
                notify(db, who, strings::HIT(judged.artist),
                       judged.firstHit ? std::exchange(weight, Weight::ROUTINE) : Weight::ROUTINE, "label_hq");
            else
                notify(db, who, strings::FLOP(judged.artist), Weight::ROUTINE, "label_hq");
    }

    // The player's own songs stand in the books, but were paid with the streams. Others who hold shares get their
    // part of the profit.
    void settle(int64_t income, int64_t costs) {
        int64_t net = income - costs;
        if (net > 0) net = int64_t(double(net) * store::stake(db, who));
        if (net > 0)
            totals.earn("YOUR LABEL",
                        int64_t(difficulty::effects::income(
                            state.level, &difficulty::profiles::DifficultyProfile::incomeScale, double(net))));
        else
            totals.spend("YOUR LABEL", -net);
        db.exec("INSERT INTO label_week (who, abs, income, costs, own) "
                "VALUES (?, ?, ?, ?, ?)",
                who, state.abs(), income + own_, costs, own_);
        db.exec("DELETE FROM label_week WHERE who = ? AND abs < ?", who, state.abs() - catalog::BOOKS);
    }

    // The promotion team gets some of the new records onto the playlists.
    void push(const staff::Effects& effects) {
        if (effects.push <= 0) return;
        ChartRandom luck = empire::random(db, who, "push");
        for (std::string table : {"npc_songs", "npc_albums"})
            for (auto& [id, name] : db.rows<int64_t, std::string>(
                     "SELECT s.id, name FROM " + table +
                         " s JOIN label_roster r ON r.who = s.who AND r.artist = s.artist AND state = 'active' AND "
                         "labelId = ? JOIN npc_artist a ON a.id = s.artist WHERE s.who = ? AND t0 = ? ORDER BY "
                         "s.id",
                     PLAYER_ID, who, state.abs())) {
                if (luck.fraction() >= effects.push) continue;
                db.exec("UPDATE " + table + " SET strength = CAST(strength * 1.12 AS INT) WHERE id = ?", id);
                notify(db, who, (era::model::isAnalog(state.year) ? strings::ON_AIR : strings::PUSHED)(name),
                       Weight::ROUTINE, "label_hq");
            }
    }

    // ---- everybody's contracts

    void endContracts() {
        constexpr double KEEPS = 0.75;
        for (const Contract& contract : contracts) {
            if (contract.until >= next) continue;
            bool mine = contract.label == PLAYER_ID;
            // A rival may have taken the artist a moment ago.
            if (mine &&
                !db.row<int>("SELECT 1 FROM label_roster WHERE who = ? AND artist = ? AND labelId = ? AND state "
                             "= 'active'",
                             who, contract.artist, PLAYER_ID))
                continue;
            bool renewed = mine ? contract.morale >= model::CONTENT
                                : revenue(contract.artist) > 0 && chance().fraction() < KEEPS;
            int power = mine      ? contract.power
                        : renewed ? db.value<int>("SELECT power FROM npc_artist WHERE id = ?", contract.artist)
                                  : 0;
            if (renewed)
                db.exec("UPDATE label_roster SET untilAbs = ? WHERE who = ? AND artist = ? AND state = 'active'",
                        next + model::ask(power).weeks, who, contract.artist);
            else
                expire(contract.artist);
            if (mine && renewed)
                era::store::stayUntil(db, who, contract.artist,
                                      time::calendar::yearOf(next + model::ask(power).weeks));
            if (mine)
                notify(db, who, renewed ? strings::RENEWED(contract.name) : strings::LEFT(contract.name),
                       renewed ? Weight::ROUTINE : Weight::NEWS, "label_hq");
        }
    }
    // It ran to its last week, so that week stays in the books.
    void expire(int64_t artist) {
        db.exec("UPDATE label_roster SET state = 'left' WHERE who = ? AND artist = ? AND state = 'active'", who,
                artist);
        db.exec("DELETE FROM label_deal WHERE who = ? AND artist = ?", who, artist);
    }

    void signArtists() {
        constexpr double HUNGRY = 0.06; // chance of a signing in a week
        struct Free {
            int64_t artist = 0;
            std::string genre;
            int power = 0;
        };
        auto scene = db.same<Free>("SELECT id, genre, power FROM npc_artist WHERE who = ? ORDER BY id", who);
        auto active = db.rows<int64_t>("SELECT artist FROM label_roster WHERE who = ? AND state = 'active'", who);
        std::unordered_set<int64_t> signed_(active.begin(), active.end());
        std::vector<Free> pool;
        for (const Free& free : *scene)
            if (!signed_.contains(free.artist)) pool.push_back(free);
        auto inactive = era::store::inactive(db, who, time::calendar::yearOf(next));
        std::erase_if(pool, [&](const Free& free) { return inactive.contains(free.artist); });
        for (const store::Label& label : labels) {
            if (pool.empty()) break;
            if (!label.independent() || chance().fraction() >= HUNGRY) continue;
            auto artist = std::ranges::find(pool, label.genre, &Free::genre);
            if (artist == pool.end()) artist = pool.begin() + chance().integer(0, int64_t(pool.size()) - 1);
            model::ArtistAsk ask = model::ask(artist->power);
            store::sign(db, who, {label.id, artist->artist, next, next + ask.weeks, ask.royalty, ask.advance});
            pool.erase(artist);
        }
    }
};

void update(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (schema::enabled && db.has("npc_artist")) Week(db, who, state, totals).run();
}

const week::pipeline::Part part("week.labelco.update", update);

const career::Chapters chapters([](db::Connection& db, int who, int year) -> std::vector<career::Chapter> {
    std::optional<store::Label> own = schema::enabled ? store::mine(db, who) : std::nullopt;
    if (!own || own->founded > year) return {};
    auto profit = db.value<int64_t>(
        "SELECT SUM(income - own - costs) FROM label_week WHERE who = ? AND abs BETWEEN ? AND ?", who,
        time::calendar::absWeek(year, 1), time::calendar::absWeek(year, time::calendar::WEEKS_IN_YEAR));
    return {
        {"label", "RECORD LABEL",
         i18n::format(profit < 0 ? "# lost $# with # {artist|artists}." : "# earned $# with # {artist|artists}.",
                      own->name, functions::comma(std::abs(profit)), own->artists)}};
});

} // namespace
} // namespace game::labelco
