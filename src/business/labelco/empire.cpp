// Departments, new talent and development; see releases.cpp and takeovers.cpp for the rest.
#include "business/labelco/empire.h"

#include "business/labelco/catalog.h"
#include "business/labelco/schema.h"
#include "career/purse.h"
#include "career/week/notices.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/scattered.h"
#include "music/artist/newcomers.h"

#include <algorithm>
#include <cmath>

namespace game::labelco::empire {

using catalog::PLAYER_ID;
using staff::Dept;

int nowAbs(db::Connection& db, int who) { return week::state::stored(db, who).abs(); }

std::optional<double> kv(db::Connection& db, int who, std::string_view key) {
    return db.row<double>("SELECT value FROM label_kv WHERE who = ? AND key = ?", who, key);
}
void kv(db::Connection& db, int who, std::string_view key, double value) {
    if (!db.exec("UPDATE label_kv SET value = ? WHERE who = ? AND key = ?", value, who, key))
        db.exec("INSERT INTO label_kv (who, key, value) VALUES (?, ?, ?)", who, key, value);
}
void add(db::Connection& db, int who, std::string_view key, double amount) {
    kv(db, who, key, kv(db, who, key).value_or(0) + amount);
}

ChartRandom random(db::Connection& db, int who, std::string_view tag) {
    constexpr int64_t MODULUS = 2147483646;
    int64_t seed = (int64_t(who) * 7919 + int64_t(nowAbs(db, who)) * 104729) % MODULUS;
    for (char byte : tag) seed = (seed * 31 + uint8_t(byte)) % MODULUS;
    return scattered(seed);
}

// ---- departments

staff::Levels levels(db::Connection& db, int who) {
    staff::Levels levels{};
    if (!schema::enabled) return levels;
    for (auto& [key, level] : db.rows<std::string, int>("SELECT dept, level FROM label_staff WHERE who = ?", who))
        for (const staff::Department& each : staff::DEPARTMENTS)
            if (each.key == key) levels[size_t(each.dept)] = level;
    return levels;
}

staff::Effects effects(db::Connection& db, int who) { return staff::effects(levels(db, who)); }

std::vector<DepartmentView> staff(db::Connection& db, int who) {
    staff::Levels now = levels(db, who);
    double prices = store::priceFactor(db, who);
    auto priced = [&](int64_t amount) { return int64_t(std::floor(double(amount) * prices)); };
    std::vector<DepartmentView> board;
    for (const staff::Department& each : staff::DEPARTMENTS) {
        int level = now[size_t(each.dept)];
        DepartmentView view{&each, level};
        view.head = db.value<std::string>("SELECT head FROM label_staff WHERE who = ? AND dept = ?", who, each.key);
        view.salary = priced(staff::salary(each.dept, level));
        if (level < staff::MAX) view.nextCost = priced(staff::cost(each.dept, level + 1));
        board.push_back(view);
    }
    return board;
}

int64_t salaries(db::Connection& db, int who) {
    int64_t sum = 0;
    for (const DepartmentView& each : staff(db, who)) sum += each.salary;
    return sum;
}

Outcome hire(db::Connection& db, int who, Dept dept) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!store::mine(db, who)) return refuse(strings::FOUND_FIRST);
        std::string_view key = staff::department(dept).key;
        int level = levels(db, who)[size_t(dept)];
        if (level >= staff::MAX) return refuse(strings::STAFF_MAX);
        Outcome paid = purse::pay(db, who, {.cash = store::price(db, who, staff::cost(dept, level + 1))});
        if (!paid) return paid;
        if (level > 0) {
            db.exec("UPDATE label_staff SET level = level + 1 WHERE who = ? AND dept = ?", who, key);
            return done(strings::UPGRADED);
        }
        int now = nowAbs(db, who);
        db.exec("INSERT INTO label_staff (who, dept, level, head, sinceAbs) VALUES (?, ?, 1, ?, ?)", who, key,
                staff::headName(key, int64_t(who) * 1009 + now), now);
        return done(strings::HIRED);
    });
}

Outcome fire(db::Connection& db, int who, Dept dept) {
    if (!store::mine(db, who)) return refuse(strings::FOUND_FIRST);
    db.exec("DELETE FROM label_staff WHERE who = ? AND dept = ?", who, staff::department(dept).key);
    return done(strings::FIRED);
}

std::vector<Dept> staffMorale(db::Connection& db, int who) {
    constexpr double WALKS_OUT = 0.15;
    if (career::record(db, who).cash >= 0) return {};
    std::vector<Dept> lost;
    ChartRandom luck = random(db, who, "staff");
    staff::Levels now = levels(db, who);
    for (const staff::Department& each : staff::DEPARTMENTS) {
        if (now[size_t(each.dept)] == 0 || luck.fraction() >= WALKS_OUT) continue;
        db.exec("UPDATE label_staff SET level = level - 1 WHERE who = ? AND dept = ?", who, each.key);
        lost.push_back(each.dept);
    }
    db.exec("DELETE FROM label_staff WHERE who = ? AND level < 1", who);
    return lost;
}

// ---- the roster

static std::string managedKey(int64_t artist) { return "managed:" + std::to_string(artist); }
static void manage(db::Connection& db, int who, int64_t artist, Mode mode) {
    kv(db, who, managedKey(artist), double(mode));
}

static std::vector<RosterRow> roster(db::Connection& db, int who, std::optional<int64_t> artist) {
    if (!schema::enabled) return {};
    std::vector<RosterRow> rows = *db.same<RosterRow>(
        "SELECT r.artist, a.name, a.genre, a.power, untilAbs, royalty, COALESCE(morale, 60), marketing, "
        "COALESCE(plan, ''), COALESCE(potential, 0), COALESCE(image, 1), COALESCE(buzz, 0), "
        "EXISTS (SELECT 1 FROM label_deal d WHERE d.who = r.who AND d.artist = r.artist AND kind = '360'), "
        "COALESCE((SELECT value FROM label_kv k WHERE k.who = r.who AND key = 'managed:' || r.artist), 0) "
        "FROM label_roster r JOIN npc_artist a ON a.id = r.artist "
        "LEFT JOIN label_dev d ON d.who = r.who AND d.artist = r.artist "
        "WHERE r.who = ?1 AND state = 'active' AND labelId = ?2 "
        "ORDER BY a.power DESC, a.id",
        who, PLAYER_ID);
    if (artist) std::erase_if(rows, [&](const RosterRow& row) { return row.artist != *artist; });
    for (RosterRow& row : rows)
        if (row.potential == 0) row.potential = dev::potentialOf(row.power, row.artist * 7919 + who);
    return rows;
}
std::vector<RosterRow> roster(db::Connection& db, int who) { return roster(db, who, std::nullopt); }
std::optional<RosterRow> rosterRow(db::Connection& db, int who, int64_t artist) {
    auto rows = roster(db, who, artist);
    return rows.empty() ? std::nullopt : std::optional(rows[0]);
}

static void writeDev(db::Connection& db, int who, int64_t artist, std::string_view plan,
                     const dev::Talent& talent) {
    db.exec("DELETE FROM label_dev WHERE who = ? AND artist = ?", who, artist);
    db.exec("INSERT INTO label_dev (who, artist, plan, sinceAbs, potential, image, buzz) "
            "VALUES (?, ?, ?, ?, ?, ?, ?)",
            who, artist, plan, nowAbs(db, who), int64_t(talent.potential), talent.image, talent.buzz);
}

Outcome setPlan(db::Connection& db, int who, int64_t artist, std::string_view plan) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto row = rosterRow(db, who, artist);
        if (!row || !dev::plan(plan)) return refuse(strings::NOT_YOURS);
        writeDev(db, who, artist, plan, row->talent());
        return done(strings::PLAN_SET);
    });
}

Outcome setAutopilot(db::Connection& db, int who, int64_t artist, bool on) {
    if (!rosterRow(db, who, artist)) return refuse(strings::NOT_YOURS);
    manage(db, who, artist, on ? Mode::AUTOPILOT : Mode::PLANNED);
    return done(on ? strings::AUTOPILOT_ON : strings::AUTOPILOT_OFF);
}

int64_t devWeek(db::Connection& db, int who) {
    double develop = effects(db, who).develop;
    int64_t total = 0;
    for (const RosterRow& row : roster(db, who)) {
        const dev::Plan* plan = dev::plan(row.plan);
        if (!plan) continue;
        dev::Talent grown = dev::grow(row.talent(), *plan, row.morale, develop);
        total += store::price(db, who, plan->cost);
        if (int power = int(std::floor(grown.power + 0.5)); power != row.power)
            db.exec("UPDATE npc_artist SET power = ? WHERE id = ?", power, row.artist);
        bool ready = plan->key == "camp" && grown.power >= row.potential - 1;
        db.exec("UPDATE label_dev SET image = ?, buzz = ?, plan = ? WHERE who = ? AND artist = ?", grown.image,
                grown.buzz, ready ? "rest" : plan->key, who, row.artist);
        db.exec("UPDATE label_roster SET morale = ? WHERE who = ? AND artist = ? AND state = 'active'",
                std::clamp(row.morale + plan->morale, 0.0, 100.0), who, row.artist);
        if (ready) week::notify(db, who, strings::AT_POTENTIAL(row.name), week::Weight::ROUTINE, "label_hq");
    }
    return total;
}

// ---- new talent

std::vector<ProspectView> prospects(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    double known = effects(db, who).reveal, prices = store::priceFactor(db, who);
    std::vector<ProspectView> open;
    for (auto& [id, name, genre, power, potential, age, buzz] :
         db.rows<int64_t, std::string, std::string, int, int, int, double>(
             "SELECT id, name, genre, power, potential, age, buzz FROM label_prospect WHERE who = ? AND state = "
             "'open' ORDER BY buzz DESC, id",
             who)) {
        ChartRandom guess(id * 7919 + 13); // the scouts don't change their minds from day to day
        dev::ProspectDeal deal = dev::prospectDeal(power);
        deal.advance = int64_t(std::floor(double(deal.advance) * prices));
        open.push_back({id, name, genre, power, potential, age, buzz, dev::reveal(potential, known, guess), deal});
    }
    return open;
}

std::vector<Scouted> scoutWeek(db::Connection& db, int who) {
    auto own = store::mine(db, who);
    if (!own) return {};
    db.exec("UPDATE label_prospect SET buzz = buzz - ? WHERE who = ? AND state = 'open'", dev::BUZZ_FADE, who);
    db.exec("UPDATE label_prospect SET state = 'gone' WHERE who = ? AND state = 'open' AND buzz <= 0", who);
    int open = db.value<int>("SELECT COUNT(*) FROM label_prospect WHERE who = ? AND state = 'open'", who);

    ChartRandom luck = random(db, who, "scout");
    staff::Levels staff = levels(db, who);
    int finds = int(std::floor(staff::effects(staff).scouting + luck.fraction()));
    auto known = [&](const std::string& name) {
        auto scene = db.same<std::string>("SELECT LOWER(name) FROM npc_artist WHERE who = ?", who);
        return std::ranges::find(*scene, db.value<std::string>("SELECT LOWER(?)", name)) != scene->end() ||
               db.value<bool>(
                   "SELECT EXISTS (SELECT 1 FROM label_prospect WHERE who = ? AND name = ? COLLATE NOCASE)", who,
                   name);
    };
    std::vector<Scouted> found;
    for (int i = std::min(finds, dev::MAX_PROSPECTS - open); i > 0; i--) {
        std::string genre = own->genre;
        constexpr int OTHERS = 5; // nobody scouts for jazz
        if (luck.fraction() >= 0.6) genre = genres::LIST[size_t(luck.integer(1, OTHERS) - 1)];
        dev::ProspectDraft draft = dev::prospect(luck, staff[size_t(Dept::AR)]);
        std::string name;
        for (int attempt = 0; attempt < 8 && name.empty(); attempt++)
            if (std::string drawn = artist::newcomers::name(luck, genre);
                artist::newcomers::looksNew(drawn, genre) && !known(drawn))
                name = drawn;
        if (name.empty()) continue;
        db.exec("INSERT INTO label_prospect (who, id, name, genre, power, potential, age, buzz, foundAbs, state, "
                "artist) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?, ?, ?, 'open', 0)",
                who, name, genre, draft.power, draft.potential, draft.age, draft.buzz, nowAbs(db, who));
        found.push_back({name, genre});
    }
    return found;
}

Outcome signProspect(db::Connection& db, int who, int64_t id) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto own = store::mine(db, who);
        if (!own) return refuse(strings::FOUND_FIRST);
        auto open = prospects(db, who);
        auto prospect = std::ranges::find(open, id, &ProspectView::id);
        if (prospect == open.end()) return refuse(strings::GONE);
        const dev::ProspectDeal& deal = prospect->deal;
        if (Outcome paid = purse::pay(db, who, {.cash = deal.advance}); !paid) return paid;

        ChartRandom luck = random(db, who, "sign" + std::to_string(id));
        auto [artist, refusal] = artist::newcomers::create(db, who,
                                                           {.name = prospect->name,
                                                            .genre = prospect->genre,
                                                            .power = prospect->power,
                                                            .label = own->name,
                                                            .random = &luck});
        if (!artist) return refuse(refusal == "NAME_TAKEN" ? strings::GONE : strings::NOT_NOW);
        int now = nowAbs(db, who);
        store::sign(db, who, {PLAYER_ID, artist, now, now + deal.weeks, deal.royalty, deal.advance, 80, 1});
        writeDev(db, who, artist, "rest",
                 {double(prospect->power), double(prospect->potential), 1, prospect->buzz});
        db.exec("UPDATE label_prospect SET state = 'signed', artist = ? WHERE id = ?", artist, id);
        manage(db, who, artist, Mode::PLANNED);
        return done(strings::SIGNED);
    });
}

} // namespace game::labelco::empire
