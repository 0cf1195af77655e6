#include "business/actor_career/store.h"

#include "business/actor_career/inside.h"
#include "career/era.h"
#include "career/purse.h"
#include "career/week/notices.h"
#include "career/week/state.h"
#include "character/skills/schema.h"
#include "character/skills/store.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "engine/base/utf8.h"

#include <algorithm>
#include <cmath>

namespace game::actor_career {

namespace store {

namespace {

const std::string CONTRACT =
    "SELECT id, type, kind, title, maker, director, genre, size, costar, fee, per_ep, episodes, backend, options, "
    "exclusive, season, commission, phase, scenes, scenes_done, per_week, week_done, prep, rehearsed, perf_sum, "
    "perf_n, project_q, mood, reviews, signed, release, weeks_out, opening, gross, rating_sum, aired, paid, "
    "renewed, nominated, won FROM actor_contract WHERE who = ? AND ";

const std::string AUDITION =
    "SELECT type, kind, title, maker, director, genre, size, required, fee, per_ep, episodes, backend, weeks, "
    "options, exclusive, costar, season, note, slot, stage, prepared, pushes, expires FROM actor_audition WHERE "
    "who = ? ";

bool offered(const std::optional<Audition>& row) { return row && row->stage == "offer"; }
bool open(const std::optional<Audition>& row) { return row && (row->stage == "open" || row->stage == "callback"); }

void refreshBoard(db::Connection& db, int who, int abs) {
    SeededRandom random(int64_t(who) * 7919 + int64_t(abs) * 104729);
    db.exec("DELETE FROM actor_audition WHERE who = ? AND (stage IN ('open', 'failed') OR expires < ?)", who, abs);
    auto held = db.rows<int>("SELECT slot FROM actor_audition WHERE who = ?", who);
    model::Profile profile = player(db, who);
    auto titles = db.rows<std::string>("SELECT title FROM actor_audition WHERE who = ?1 UNION ALL "
                                       "SELECT title FROM actor_contract WHERE who = ?1 AND type <> 'commercial'",
                                       who);
    for (int slot = 1; slot <= catalog::BOARD_SLOTS; slot++) {
        if (std::ranges::find(held, slot) != held.end()) continue;
        constexpr int TRIES = 20; // to find one that isn't on the board yet, nor among the player's own
        model::Listing listing = model::audition(random, profile);
        for (int i = 1; i < TRIES && std::ranges::find(titles, listing.title) != titles.end(); i++)
            listing = model::audition(random, profile);
        titles.push_back(listing.title);
        post(db, who, slot, listing, abs);
    }
    db.exec("UPDATE actor_career SET board_week = ? WHERE who = ?", abs, who);
}

} // namespace

// ---- what the week does too

void remember(db::Connection& db, int who, const std::string& text) {
    db.exec("UPDATE actor_career SET last_event = ? WHERE who = ?", text, who);
}

void notice(db::Connection& db, int who, const std::string& text) {
    week::notify(db, who, text, week::Weight::NEWS, "actorcareer");
}

void addReputation(db::Connection& db, int who, int change) {
    db.exec("UPDATE actor_career SET reputation = MAX(-50, MIN(100, reputation + ?)) WHERE who = ?", change, who);
}

void addFame(db::Connection& db, int who, double fame) {
    if (fame <= 0) return;
    career::addPopularity(db, who, fame);
    if (!era::store::isAnalog(db, who))
        db.exec("UPDATE data SET ig_followers = ig_followers + ? WHERE who = ?", int64_t(std::floor(fame * 1500)),
                who);
}

void pay(db::Connection& db, int who, const Contract& contract, double gross, WeekTotals* totals) {
    auto net = int64_t(std::floor(std::floor(gross) * (1 - contract.commission)));
    if (net <= 0) return;
    if (totals)
        totals->earn("ACTING", net);
    else
        purse::earn(db, who, net);
    db.exec("UPDATE actor_career SET earned = earned + ? WHERE who = ?", net, who);
    db.exec("UPDATE actor_contract SET paid = paid + ? WHERE id = ?", net, contract.id);
}

void wrap(db::Connection& db, int who, const Contract& contract, int abs, WeekTotals* totals) {
    const catalog::Type& type = model::type(contract.type);
    const catalog::Size& size = model::size(contract.size);
    int reviews = model::reviews(contract.performance(), contract.projectQuality);
    int xp = model::xp(type, size, contract.performance());
    db.exec("UPDATE actor_career SET xp = xp + ?, credits = credits + 1 WHERE who = ?", xp, who);
    addReputation(db, who, int(std::floor((reviews - 50) / 6.0)));
    bool advert = contract.kind == "ad";
    if (contract.kind != "tv")
        pay(db, who, contract, double(advert ? contract.fee : contract.fee - contract.fee / 2), totals);
    int release = advert ? abs : abs + (contract.kind == "film" ? catalog::POST_WEEKS : catalog::TV_GAP_WEEKS);
    db.exec("UPDATE actor_contract SET phase = ?, reviews = ?, wrapped = ?, release = ? WHERE id = ?",
            advert ? "done" : "post", reviews, abs, release, contract.id);
    std::string gain = "+" + std::to_string(xp) + " XP.";
    if (advert) {
        addFame(db, who, model::fame(type, size, reviews));
        return remember(db, who, contract.title + " is out. " + gain);
    }
    remember(db, who,
             "That's a wrap on " + contract.title + "! " + gain + " It comes out in " +
                 std::to_string(release - abs) + " weeks.");
    notice(db, who, "That's a wrap on " + contract.title + "!");
}

void post(db::Connection& db, int who, int slot, const model::Listing& l, int abs, const std::string& stage) {
    db.exec("INSERT OR REPLACE INTO actor_audition (who, slot, type, kind, title, maker, director, genre, size, "
            "required, fee, per_ep, episodes, backend, weeks, options, exclusive, costar, season, stage, "
            "prepared, pushes, expires, note) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, "
            "?, ?, 0, 0, ?, ?)",
            who, slot, l.type, l.kind, l.title, l.maker, l.director, l.genre, l.size, l.required, l.fee,
            l.perEpisode, l.episodes, l.backend, l.weeks, l.options, l.exclusive, l.costar, l.season, stage,
            abs + catalog::OFFER_WEEKS, l.note);
}

// ---- the career

CareerRecord read(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db
        .row<CareerRecord>(
            "SELECT active, xp, reputation, agent, credits, auditions, booked, fired, nominations, awards, "
            "earned, last_event FROM actor_career WHERE who = ?",
            who)
        .value_or(CareerRecord{});
}

model::Profile player(db::Connection& db, int who) {
    model::Profile profile{.popularity = career::record(db, who).popularity};
    CareerRecord career = read(db, who);
    profile.agentTier = model::agent(career.agent).tier;
    profile.reputation = career.reputation;
    profile.online = !era::store::isAnalog(db, who);
    if (!skills::schema::enabled) return profile;
    profile.acting = skills::store::acting(db, who);
    skills::model::Levels levels = skills::store::levels(db, who, skills::model::ACTING.key);
    for (size_t i = 0; i < levels.size(); i++) profile.moves[skills::model::ACTING.moves[i]] = levels[i];
    return profile;
}

Outcome join(db::Connection& db, int who) {
    int acting = player(db, who).acting;
    if (acting < catalog::ACTING_TO_JOIN)
        return refuse("You need ACTING " + std::to_string(catalog::ACTING_TO_JOIN) + " (you have " +
                      std::to_string(acting) + "). Train it in the practice rooms.");
    db.exec("UPDATE actor_career SET active = 1 WHERE who = ?", who);
    remember(db, who,
             era::store::isAnalog(db, who)
                 ? "You left your photo with the casting offices. Your first auditions are on the board."
                 : "You signed up with the casting websites. Your first auditions are on the board.");
    return done();
}

Outcome leave(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (auto shoot = onSet(db, who)) return refuse("Finish the shoot of " + shoot->title + " first.");
        db.exec("UPDATE actor_career SET active = 0 WHERE who = ?", who);
        db.exec("DELETE FROM actor_audition WHERE who = ?", who);
        return done();
    });
}

void endCareer(db::Connection& db, int who, const std::string& reason) {
    db::transaction::run(db, [&] {
        db.exec("UPDATE actor_career SET active = 0 WHERE who = ?", who);
        db.exec("DELETE FROM actor_audition WHERE who = ?", who);
        db.exec("DELETE FROM actor_event WHERE who = ?", who);
        remember(db, who, "Acting career ended: " + reason + ".");
    });
}

Outcome hireAgent(db::Connection& db, int who, int id) {
    return db::transaction::run(db, [&]() -> Outcome {
        const catalog::Agent& agent = model::agent(id);
        if (read(db, who).xp < agent.minXp)
            return refuse("They only sign actors with " + std::to_string(agent.minXp) + " XP.");
        if (Outcome paid = purse::pay(db, who, {.cash = agent.fee}); !paid) return paid;
        db.exec("UPDATE actor_career SET agent = ? WHERE who = ?", id, who);
        std::string text = "You signed with " + std::string(agent.name) + ". They take " +
                           std::to_string(int(std::floor(agent.commission * 100 + 1e-9))) + "% of every deal.";
        remember(db, who, text);
        return done(text);
    });
}

void fireAgent(db::Connection& db, int who) { db.exec("UPDATE actor_career SET agent = 0 WHERE who = ?", who); }

// ---- the audition board

std::vector<Audition> board(db::Connection& db, int who) {
    if (!read(db, who).active) return {};
    int now = career::record(db, who).abs();
    if (db.value<int>("SELECT board_week FROM actor_career WHERE who = ?", who) != now)
        db::transaction::run(db, [&] { refreshBoard(db, who, now); });
    return db.rows<Audition>(AUDITION +
                                 "ORDER BY CASE stage WHEN 'offer' THEN 0 WHEN 'callback' THEN 1 WHEN 'open' THEN "
                                 "2 ELSE 3 END, slot",
                             who);
}

std::optional<Audition> audition(db::Connection& db, int who, int slot) {
    return db.row<Audition>(AUDITION + "AND slot = ?", who, slot);
}

int odds(const Audition& row, const model::Profile& profile) {
    return model::chance(row.required, profile, row.prepared, row.stage == "callback");
}

Outcome prepare(db::Connection& db, int who, int slot) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto row = audition(db, who, slot);
        if (!open(row) || row->prepared) return refuse("Nothing to prepare.");
        if (Outcome paid = purse::pay(db, who, {.energy = catalog::PREPARE_ENERGY}); !paid) return paid;
        db.exec("UPDATE actor_audition SET prepared = 1 WHERE who = ? AND slot = ?", who, slot);
        return done();
    });
}

Tried tryAudition(db::Connection& db, int who, int slot) {
    return db::transaction::run(db, [&]() -> Tried {
        auto row = audition(db, who, slot);
        if (!open(row)) return {refuse("This audition is closed.")};
        const catalog::Type& type = model::type(row->type);
        model::Profile profile = player(db, who);
        if (std::string why = model::locked(type, profile); !why.empty()) return {refuse(why)};
        if (Outcome paid = purse::pay(db, who, {.energy = catalog::AUDITION_ENERGY}); !paid) return {paid};
        db.exec("UPDATE actor_career SET auditions = auditions + 1 WHERE who = ?", who);
        bool passed = chance().integer(1, 100) <= odds(*row, profile);
        std::string stage = !passed ? "failed" : row->stage == "open" && type.callback ? "callback" : "offer";
        db.exec("UPDATE actor_audition SET stage = ?, prepared = 0, expires = ? WHERE who = ? AND slot = ?", stage,
                career::record(db, who).abs() + catalog::OFFER_WEEKS, who, slot);
        std::string text = row->title + ": " +
                           (stage == "offer"      ? "They want you! The offer is on the board."
                            : stage == "callback" ? "Callback! They want to see you again."
                                                  : "Not this time. They went another way.");
        return {passed ? done(text) : inVain(text), stage};
    });
}

Outcome push(db::Connection& db, int who, int slot) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto row = audition(db, who, slot);
        if (!offered(row)) return refuse("There is no offer.");
        CareerRecord career = read(db, who);
        int tier = model::agent(career.agent).tier;
        if (chance().integer(1, 100) <= model::walkChance(row->pushes, tier, career.reputation)) {
            db.exec("UPDATE actor_audition SET stage = 'failed', note = 'They went with someone else.' WHERE who = "
                    "? AND slot = ?",
                    who, slot);
            return inVain(row->title + ": they went with someone else.");
        }
        model::push(*row, tier);
        db.exec("UPDATE actor_audition SET fee = ?, per_ep = ?, backend = ?, pushes = pushes + 1 WHERE who = ? AND "
                "slot = ?",
                row->fee, row->perEpisode, row->backend, who, slot);
        return done("They agreed to more.");
    });
}

void decline(db::Connection& db, int who, int slot) {
    db.exec("DELETE FROM actor_audition WHERE who = ? AND slot = ?", who, slot);
}

Signed accept(db::Connection& db, int who, int slot) {
    return db::transaction::run(db, [&]() -> Signed {
        auto row = audition(db, who, slot);
        if (!offered(row)) return {refuse("There is no offer.")};
        if (auto shoot = onSet(db, who); shoot && row->kind != "ad")
            return {refuse("You are already on set: " + shoot->title + ". The schedules clash.")};
        if (auto series = exclusive(db, who); series && row->kind == "tv" && series->title != row->title)
            return {refuse("Your contract with " + series->title + " is exclusive.")};
        const Audition& o = *row;
        double commission = model::agent(read(db, who).agent).commission;
        db.exec(
            "INSERT INTO actor_contract (who, type, kind, title, maker, director, genre, size, costar, fee, "
            "per_ep, episodes, backend, weeks, options, exclusive, season, commission, phase, scenes, per_week, "
            "project_q, signed) VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
            who, o.type, o.kind, o.title, o.maker, o.director, o.genre, o.size, o.costar, o.fee, o.perEpisode,
            o.episodes, o.backend, o.weeks, o.options, o.exclusive, o.season, commission,
            o.kind == "ad" ? "shooting" : "rehearsal", model::scenes(o.kind, o.size, o.weeks, o.episodes),
            model::scenesPerWeek(o.kind, o.size), model::projectQuality(chance(), model::type(o.type)),
            career::record(db, who).abs());
        int64_t id = db.lastId();
        decline(db, who, slot);
        db.exec("UPDATE actor_career SET booked = booked + 1 WHERE who = ?", who);
        if (o.kind == "film") pay(db, who, *contract(db, who, id), double(o.fee / 2));
        std::string text = "You signed for " + o.title + " (" + engine::utf8::lower(o.size) + ", " + o.maker + ").";
        remember(db, who, text);
        return {done(text), id};
    });
}

// ---- contracts

int Contract::scenesLeft() const { return std::max(0, std::min(perWeek - weekDone, scenes - scenesDone)); }

std::optional<Contract> contract(db::Connection& db, int who, int64_t id) {
    return db.row<Contract>(CONTRACT + "id = ?", who, id);
}

std::vector<Contract> contracts(db::Connection& db, int who, bool running) {
    return db.rows<Contract>(
        CONTRACT + (running ? "phase IN ('rehearsal', 'shooting', 'post', 'release', 'airing')" : "1") +
            " ORDER BY id DESC",
        who);
}

std::optional<Contract> onSet(db::Connection& db, int who) {
    return db.row<Contract>(CONTRACT + "phase IN ('rehearsal', 'shooting') AND kind != 'ad'", who);
}

std::optional<Contract> exclusive(db::Connection& db, int who) {
    return db.row<Contract>(CONTRACT + "phase IN ('rehearsal', 'shooting', 'post', 'airing') AND exclusive = 1",
                            who);
}

Outcome rehearse(db::Connection& db, int who, int64_t id) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto production = contract(db, who, id);
        if (!production || production->phase != "rehearsal") return refuse("Rehearsals are over.");
        if (production->rehearsed >= 2) return refuse("You know the script inside out.");
        if (Outcome paid = purse::pay(db, who, {.energy = catalog::REHEARSE_ENERGY}); !paid) return paid;
        db.exec("UPDATE actor_contract SET rehearsed = rehearsed + 1, prep = prep + 4, mood = MIN(100, mood + 2) "
                "WHERE id = ?",
                id);
        return done();
    });
}

Taken take(db::Connection& db, int who, int64_t id, std::string_view chosen) {
    return db::transaction::run(db, [&]() -> Taken {
        auto production = contract(db, who, id);
        if (!production || production->phase != "shooting") return {refuse("There is nothing to shoot.")};
        if (production->weekDone >= production->perWeek)
            return {refuse("That's this week's schedule shot. The next scenes are next week.")};
        const catalog::Approach& approach = model::approach(chosen);
        if (Outcome paid = purse::pay(db, who, {.energy = approach.energy}); !paid) return {paid};

        Random& random = chance();
        int now = career::record(db, who).abs();
        Taken taken{done(), model::take(random, approach, player(db, who), production->genre, production->prep)};
        db.exec("INSERT INTO actor_take (who, contract, n, approach, quality, week) "
                "VALUES (?, ?, ?, ?, ?, ?)",
                who, id, production->scenesDone + 1, approach.id, taken.quality, now);
        db.exec("UPDATE actor_contract SET scenes_done = scenes_done + 1, week_done = week_done + 1, perf_sum = "
                "perf_sum + ?, perf_n = perf_n + 1, mood = ? WHERE id = ?",
                taken.quality, model::moodAfter(production->mood, taken.quality, approach), id);
        if (skills::schema::enabled && random.integer(1, 100) <= 30) {
            skills::store::raiseActing(db, who, approach.move, 1, now);
            taken.learned = approach.move;
        }
        production = contract(db, who, id);
        if (production->kind == "tv") pay(db, who, *production, double(production->perEpisode));
        taken.wrapped = production->scenesDone >= production->scenes;
        if (taken.wrapped) wrap(db, who, *production, now);
        return taken;
    });
}

std::vector<Take> takes(db::Connection& db, int who, int64_t contract, size_t count) {
    return db.rows<Take>(
        "SELECT n, approach, quality FROM actor_take WHERE who = ? AND contract = ? ORDER BY n DESC LIMIT "
        "?",
        who, contract, count);
}

std::optional<SetEvent> currentEvent(db::Connection& db, int who) {
    auto row = db.row<int64_t, int>("SELECT contract, event_id FROM actor_event WHERE who = ?", who);
    if (!row) return {};
    auto [id, event] = *row;
    auto production = contract(db, who, id);
    bool known = event >= 1 && event <= int(catalog::EVENTS.size());
    if (known && production && (production->phase == "shooting" || production->phase == "rehearsal"))
        return SetEvent{&catalog::EVENTS[size_t(event - 1)], *production};
    db.exec("DELETE FROM actor_event WHERE who = ?", who); // it ended with the shoot
    return {};
}

Outcome answer(db::Connection& db, int who, int choice) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto current = currentEvent(db, who);
        if (!current || choice < 0 || choice > 1) return refuse("");
        const catalog::Choice& chosen = current->event->choices[size_t(choice)];
        const Contract& production = current->contract;
        auto tire = [&](int energy) {
            purse::owe(db, who, {.energy = std::min<int64_t>(energy, career::record(db, who).energy)});
        };
        db.exec("UPDATE actor_contract SET mood = MAX(0, MIN(100, mood + ?)), prep = prep + ? WHERE id = ?",
                chosen.mood, chosen.prep, production.id);
        addReputation(db, who, chosen.rep);
        tire(-chosen.energy);
        addFame(db, who, chosen.popularity);
        std::string note = model::fill(std::string(chosen.note), production.costar, production.director);
        bool hurt = chosen.injuryRisk > 0 && chance().integer(1, 100) <= chosen.injuryRisk;
        if (hurt) {
            tire(30);
            note = "You landed badly: a sprained ankle. The week costs you 30 more energy.";
        }
        db.exec("DELETE FROM actor_event WHERE who = ?", who);
        remember(db, who, note);
        return hurt ? inVain(note) : done(note);
    });
}

} // namespace store
} // namespace game::actor_career
