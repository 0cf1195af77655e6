#include "character/relationship/store.h"

#include "career/era.h"
#include "career/news.h"
#include "career/record.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "career/week/state.h"
#include "character/relationship/artists/store.h"
#include "character/relationship/health/model.h"
#include "character/relationship/health/store.h"
#include "character/relationship/schema.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/random.h"
#include "core/scattered.h"
#include "engine/base/utf8.h"
#include "world/band/store.h"

#include <algorithm>
#include <array>

namespace game::relationship::store {

using functions::dollars;

using namespace rules;

namespace {

constexpr int PRICE_OF_A_BREAKUP = 2, PRICE_OF_A_DIVORCE = 10; // popularity
constexpr int HOOKUP_FRIENDSHIP = 60;                          // with an artist

std::string identity(const career::Record& me) {
    return "|" + std::to_string(me.birth) + "|" + std::to_string(me.sex);
}

// Partners belong to a character, whatever name it goes by now. What was another's goes.
void tidy(db::Connection& db, int who, const career::Record& me) {
    std::string character = identity(me), own = me.name + character;
    db::transaction::run(db, [&] {
        for (auto& [id, key] : db.rows<int64_t, std::string>(
                 "SELECT id, charKey FROM partners WHERE who = ? AND charKey <> ?", who, own)) {
            size_t place = key.rfind(character);
            bool same = place != std::string::npos &&
                        (place + character.size() == key.size() || key[place + character.size()] == '|');
            if (same)
                db.exec("UPDATE partners SET charKey = ? WHERE id = ?", own, id);
            else
                db.exec("DELETE FROM partners WHERE id = ?", id);
        }
        for (const char* table : {"partner_meta", "partner_milestones", "partner_events", "partner_cooldowns",
                                  "partner_children", "partner_hookups", "dating_matches"})
            db.exec("DELETE FROM " + std::string(table) +
                        " WHERE who = ?1 AND partnerId > 0 AND partnerId NOT IN (SELECT id FROM partners WHERE who "
                        "= ?1)",
                    who);
        for (const char* table : {"artist_meta", "artist_ties"})
            db.exec("DELETE FROM " + std::string(table) +
                        " WHERE who = ?1 AND rapperId NOT IN (SELECT id FROM rappers WHERE who = ?1)",
                    who);
    });
}

std::optional<LoveView::Partner> current(db::Connection& db, int who) {
    struct Row {
        int64_t id;
        std::string name, job, trait;
        int age, affinity, dates;
        bool upset;
        int lastAbs, metAbs;
        std::optional<std::string> stage;
        int childCount, anniversaryAbs;
        bool celebrity;
        std::string std;
    };
    auto row = db.row<Row>(
        "SELECT partners.id, name, job, trait, age, affinity, dates, upset, lastAbs, metAbs, stage, "
        "childCount, anniversaryAbs, celebrity, std FROM partners LEFT JOIN partner_meta ON partnerId = "
        "partners.id WHERE partners.who = ? AND ended = 0 ORDER BY partners.id DESC",
        who);
    if (!row) return {};
    if (!row->stage)
        db.exec("INSERT INTO partner_meta (who, partnerId, stage, childCount, anniversaryAbs, "
                "breakupAbs, metVia, celebrity, std, aware, awareAbs) "
                "VALUES (?, ?, '', 0, 0, 0, '', 0, '', 0, 0)",
                who, row->id);
    return LoveView::Partner{row->id,
                             row->name,
                             row->job,
                             row->trait,
                             row->age,
                             {row->affinity, row->dates, row->upset, row->lastAbs, row->metAbs},
                             row->stage.value_or(""),
                             row->childCount,
                             row->anniversaryAbs,
                             row->celebrity,
                             row->std,
                             strangers::tasteOf(row->name, row->celebrity)};
}

void end(db::Connection& db, int64_t partner, int abs) {
    db.exec("UPDATE partners SET ended = 1 WHERE id = ?", partner);
    db.exec("UPDATE partner_meta SET stage = '', breakupAbs = ?, aware = 0 WHERE partnerId = ?", abs, partner);
}

// False when the partner has moved on. Nobody feels ignored by the dead.
bool neglect(db::Connection& db, int who, LoveView::Partner& partner, int now) {
    if (!career::record(db, who).alive()) return true;
    PartnerState state = partner.state;
    std::vector<NeglectEvent> events = applyNeglect(state, now);
    if (events.empty()) return true;
    bool saved = db::transaction::attempt(db, "neglect", [&] {
        db.exec("UPDATE partners SET affinity = ?, upset = ?, lastAbs = ? WHERE id = ?", state.affinity,
                state.upset, state.lastAbs, partner.id);
        for (const NeglectEvent& event : events)
            tell(db, who, partner.id, event.abs, event.kind, event.delta, std::string(event.note));
        if (state.affinity > 0) {
            for (const NeglectEvent& event : events)
                if (event.kind == "upset") // else the first word would be the last one
                    week::notify(db, who, partner.name + " · " + std::string(event.note), week::Weight::RECEIPT,
                                 "relantionship"); // HOME asks to make up while it is true
            return;
        }
        end(db, partner.id, now);
        tell(db, who, partner.id, now, "ended", 0, partner.name + " has moved on.");
        week::notify(db, who, partner.name + " has moved on. You let it fade.", week::Weight::DANGER,
                     "relantionship");
        if (!partner.stage.empty()) announce(db, who, "over", partner.name);
    });
    if (saved) partner.state = state;
    return partner.state.affinity > 0 || !saved;
}

// Paid once for each partner and kind; what the weekly run brings stands on SUMMARY.
void award(db::Connection& db, int who, int64_t partner, std::string_view kind, int now, bool weekly = false) {
    const Milestone* reached = milestone(kind);
    if (!reached ||
        db.row<int>("SELECT abs FROM partner_milestones WHERE partnerId = ? AND kind = ?", partner, kind))
        return;
    db.exec("INSERT INTO partner_milestones (who, partnerId, kind, abs) "
            "VALUES (?, ?, ?, ?)",
            who, partner, kind, now);
    if (weekly)
        week::ledger::earn(db, who, "LOVE & FAMILY", reached->cash);
    else
        purse::earn(db, who, reached->cash);
    career::addPopularity(db, who, reached->popularity);
    tell(db, who, partner, now, "milestone", 0, std::string(reached->note));
}

LoveCosts costs(db::Connection& db, int who, int now, int tier, const std::optional<LoveView::Partner>& partner) {
    LoveCostInput input{.tier = tier, .now = now, .children = children(db, who), .plus = hasPlus(db, who)};
    if (partner)
        input.partner = {partner->stage, std::string(status(partner->state.affinity, partner->state.dates)),
                         partner->taste, partner->celebrity};
    input.connections =
        db.value<int>("SELECT COUNT(*) FROM dating_matches WHERE who = ? AND status = 'casual'", who);
    for (auto& [romance, stage, mentor, name, price] : db.rows<bool, std::string, bool, std::string, int64_t>(
             "SELECT romance, stage, mentor, name, price FROM artist_meta JOIN rappers ON rappers.id = rapperId "
             "WHERE artist_meta.who = ? AND (romance = 1 OR mentor = 1)",
             who)) {
        bool star = isCelebrityArtist(price);
        if (romance)
            input.artists.push_back({stage.empty() ? "dating" : stage, "", strangers::tasteOf(name, star), star});
        input.mentees += mentor;
    }
    return weeklyCosts(input);
}

} // namespace

Outcome afford(db::Connection& db, int who, const purse::Bill& bill) {
    Outcome able = purse::afford(db, who, {.energy = bill.energy});
    if (!able) able.message = needsEnergy(bill.energy);
    if (able && !(able = purse::afford(db, who, {.cash = bill.cash}))) able.message = needsCash(bill.cash);
    return able;
}

void charge(db::Connection& db, int who, const purse::Bill& bill) {
    if (Outcome paid = purse::pay(db, who, bill); !paid) throw std::runtime_error(paid.message);
}

void announce(db::Connection& db, int who, std::string_view stage, const std::string& partner) {
    constexpr std::pair<std::string_view, const char*> NEWS[] = {
        {"engaged", "# and # are engaged"}, {"married", "# and # got married"}, {"over", "# and # have parted"}};
    auto news = std::ranges::find(NEWS, stage, [](const auto& each) { return each.first; });
    if (news == std::end(NEWS)) return;
    career::Record me = career::record(db, who);
    career::report(db, who, me.year, me.week, stage == "over" ? "relationship" : "wedding",
                   i18n::fill(news->second, {band::store::billed(db, who), partner}));
}

void tell(db::Connection& db, int who, int64_t partner, int abs, std::string_view kind, int delta,
          const std::string& note) {
    db.exec("INSERT INTO partner_events (who, partnerId, atWeek, kind, delta, note) "
            "VALUES (?, ?, ?, ?, ?, ?)",
            who, partner, abs, kind, delta, note);
}

int fameTier(db::Connection& db, int who) {
    auto streams = db.row<int64_t>("SELECT streams FROM stats WHERE who = ? ORDER BY id DESC", who);
    return streams ? week::state::fameTierForStreams(*streams) : NO_FAME;
}

bool hasPlus(db::Connection& db, int who) {
    return db.row<int>("SELECT sinceAbs FROM dating_plan WHERE who = ? AND plan = 'plus'", who).has_value();
}

DatingPrefs datingPrefs(db::Connection& db, int who) {
    auto row = db.row<std::string, int>("SELECT interest, ageRange FROM dating_prefs WHERE who = ?", who);
    if (!row) return {};
    auto& [interest, range] = *row;
    return {strangers::interestOf(interest), strangers::rangeOf(range), range >= 1 && range <= 5 ? range : 1};
}

Outcome setDatingPrefs(db::Connection& db, int who, std::string_view interest, int range) {
    if (auto no = tooYoung(db, who)) return *no;
    DatingPrefs prefs = datingPrefs(db, who);
    if (!interest.empty()) prefs.interest = strangers::interestOf(interest);
    if (range != 0) prefs.rangeIndex = range >= 1 && range <= 5 ? range : 1;
    db::transaction::run(db, [&] {
        db.exec("DELETE FROM dating_prefs WHERE who = ?", who);
        db.exec("INSERT INTO dating_prefs (who, interest, ageRange) "
                "VALUES (?, ?, ?)",
                who, prefs.interest.key, prefs.rangeIndex);
    });
    return done("Showing " + engine::utf8::lower(prefs.interest.label) + ", " +
                engine::utf8::lower(strangers::rangeOf(prefs.rangeIndex).label) +
                ". New people come with the next browse.");
}

std::vector<Child> children(db::Connection& db, int who) {
    return db.rows<Child>(
        "SELECT id, partnerId, name, sex, bornAbs, dueAbs, named FROM partner_children WHERE who = ? ORDER "
        "BY id",
        who);
}

std::optional<LoveView> load(db::Connection& db, int who) {
    schema::ensure(db, who);
    career::Record own = career::record(db, who);
    if (!own.exists()) return {};
    tidy(db, who, own);
    LoveView view{.now = own.abs(), .year = own.year, .cash = own.cash, .energy = own.energy};
    view.name = own.name;
    view.adult = own.age() >= ADULT_AGE;
    view.free = !own.jailed();
    view.gender = strangers::playerGender(own.sex);
    view.tier = fameTier(db, who);
    int used = db.value<int>("SELECT count FROM hookups_yearly WHERE who = ? AND year = ?", who, own.year);
    int last = db.value<int>("SELECT MAX(atWeek) FROM partner_hookups WHERE who = ?", who);
    view.hookups = {used, std::max(0, HOOKUP_CAP - used), std::max(0, last + 1 - view.now)};

    view.partner = current(db, who);
    if (view.partner && !neglect(db, who, *view.partner, view.now)) view.partner.reset();
    if (view.partner) {
        view.partner->age = partnerAge(view.partner->age, view.partner->state.metAbs, view.now);
        for (auto& [kind, week] : db.rows<std::string, int>(
                 "SELECT kind, availableAbs FROM partner_cooldowns WHERE partnerId = ?", view.partner->id))
            view.cooldowns[kind] = week;
        view.events = db.rows<LoveView::Event>(
            "SELECT atWeek, delta, note FROM partner_events WHERE partnerId = ? ORDER BY rowid DESC LIMIT 6",
            view.partner->id);
    }
    view.children = children(db, who);
    view.costs = costs(db, who, view.now, view.tier, view.partner);
    view.spentAll = db.value<int64_t>("SELECT SUM(amount) FROM relationship_spend WHERE who = ?", who);
    view.spentYear =
        db.value<int64_t>("SELECT SUM(amount) FROM relationship_spend WHERE who = ? AND abs > ? AND abs <= ?", who,
                          time::calendar::absWeek(own.year, 0), time::calendar::absWeek(own.year + 1, 0));
    return view;
}

static const Outcome TOO_YOUNG = refuse("Come back when you are 18.");

std::optional<Outcome> tooYoung(db::Connection& db, int who) {
    career::Record own = career::record(db, who);
    return own.exists() && own.age() < ADULT_AGE ? std::optional(TOO_YOUNG) : std::nullopt;
}

std::optional<Outcome> tooLate(db::Connection& db, int who) {
    if (career::record(db, who).alive()) return {};
    return refuse("Too late for that.");
}

std::optional<Outcome> locked(db::Connection& db, int who) {
    if (!career::record(db, who).jailed()) return {};
    return refuse(std::string(NOT_FROM_PRISON));
}

std::optional<Outcome> barred(db::Connection& db, int who) {
    if (auto no = tooLate(db, who)) return no;
    return tooYoung(db, who);
}

Outcome meet(db::Connection& db, int who, std::string_view via, const std::optional<strangers::Person>& given,
             int64_t* id) {
    if (auto no = barred(db, who)) return *no;
    if (auto no = locked(db, who)) return *no;
    std::optional<LoveView> view = load(db, who);
    if (!view) return refuse("No character found.");
    if (view->partner) return refuse("You're already seeing someone.");
    if (Outcome able = afford(db, who, {.energy = MEET_ENERGY_COST}); !able) return able;
    DatingPrefs prefs = datingPrefs(db, who);
    strangers::Person person =
        given ? *given : strangers::pickPerson(int64_t(who) * 1000 + view->now, prefs.interest, prefs.range);
    if (person.age < ADULT_AGE) return TOO_YOUNG;
    if (era::store::isAnalog(db, who)) person = strangers::beforeTheInternet(person);
    bool app = via == "app";
    int64_t cost = app ? price(FIRST_DATE_CASH, view->tier, strangers::tasteOf(person.name, person.celebrity)) : 0;
    if (!purse::afford(db, who, {.cash = cost}))
        return refuse("Not enough cash for a first date (needs " + dollars(cost) + ").", Outcome::Lack::CASH);
    int affinity = START_AFFINITY + (app ? (strangers::compat(person.name, view->name) - 40) / 11 : 0);
    bool written = db::transaction::attempt(db, "meeting", [&] {
        charge(db, who, {cost, MEET_ENERGY_COST});
        career::Record own = career::record(db, who);
        db.exec("INSERT INTO partners (who, charKey, name, age, job, trait, affinity, dates, upset, lastAbs, "
                "metAbs, ended) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, 0, 0, ?8, ?8, 0)",
                who, own.name + identity(own), person.name, person.age, person.job, person.trait, affinity,
                view->now);
        int64_t partner = db.lastId();
        db.exec("INSERT INTO partner_meta (who, partnerId, stage, childCount, anniversaryAbs, breakupAbs, "
                "metVia, celebrity, std, aware, awareAbs) "
                "VALUES (?, ?, '', 0, 0, 0, ?, ?, ?, 0, 0)",
                who, partner, via, person.celebrity, person.std);
        tell(db, who, partner, view->now, "meet", 0, "You met " + person.name + ".");
        if (id) *id = partner;
    });
    if (!written) return refuse(FAILED);
    return done("You met " + person.name + "." + (cost > 0 ? "  First date: -" + dollars(cost) : ""));
}

Outcome perform(db::Connection& db, int who, std::string_view key) {
    if (auto no = barred(db, who)) return *no;
    const LoveActionDef* action = rules::action(key);
    if (!action) return refuse("Unknown action.");
    if (auto no = locked(db, who); no && action->outside) return *no;
    std::optional<LoveView> view = load(db, who);
    if (!view || !view->partner) return refuse("You're not seeing anyone.");
    const LoveView::Partner& partner = *view->partner;
    if (action->pregnancy) {
        if (std::ranges::any_of(view->children, [](const Child& child) { return !child.born(); }))
            return refuse("A baby is already on the way.");
        if (view->children.size() >= MAX_CHILDREN) return refuse("The family is complete.");
        if (!health::store::active(db, who).empty())
            return refuse("Not while an infection is untreated. See HEALTH.");
    }
    int64_t cost = cashCost(*action, view->tier, partner.taste);
    auto cooldown = view->cooldowns.find(key);
    if (auto no =
            refusal(*action, partner.state, view->now, cooldown == view->cooldowns.end() ? 0 : cooldown->second,
                    view->energy, view->cash, partner.stage, cost))
        return refuse(*no);
    PartnerState next = rules::perform(*action, partner.state, view->now);
    int gained = next.affinity - partner.state.affinity;
    std::string expecting = "You and " + partner.name + " are growing the family.";
    if (strangers::canConceive(view->gender, strangers::genderOf(partner.name)))
        expecting =
            view->gender == strangers::Gender::WOMAN ? "You are expecting." : partner.name + " is expecting.";
    bool written = db::transaction::attempt(db, "love", [&] {
        charge(db, who, {cost, action->energy});
        db.exec("UPDATE partners SET affinity = ?, dates = ?, upset = ?, lastAbs = ? WHERE id = ?", next.affinity,
                next.dates, next.upset, next.lastAbs, partner.id);
        if (!action->stage.empty())
            db.exec("UPDATE partner_meta SET stage = ?1, anniversaryAbs = CASE WHEN ?1 = 'engaged' AND "
                    "anniversaryAbs = 0 THEN "
                    "?2 ELSE anniversaryAbs END WHERE partnerId = ?3",
                    action->stage, view->now, partner.id);
        if (action->pregnancy)
            db.exec("INSERT INTO partner_children (who, partnerId, name, sex, bornAbs, dueAbs, named) VALUES (?, "
                    "?, '', '', 0, ?, 0)",
                    who, partner.id, view->now + PREGNANCY_WEEKS);
        else if (!action->milestone.empty())
            award(db, who, partner.id, action->milestone, view->now);
        announce(db, who, action->stage, partner.name);
        db.exec("DELETE FROM partner_cooldowns WHERE partnerId = ? AND kind = ?", partner.id, key);
        if (action->cooldownWeeks > 0)
            db.exec("INSERT INTO partner_cooldowns (who, partnerId, kind, availableAbs) "
                    "VALUES (?, ?, ?, ?)",
                    who, partner.id, key, view->now + action->cooldownWeeks);
        tell(db, who, partner.id, view->now, key, gained,
             action->pregnancy ? expecting : i18n::fill(action->told, {partner.name}));
    });
    if (!written) return refuse(FAILED);
    if (action->pregnancy)
        return done(expecting + " The baby arrives in " + std::to_string(PREGNANCY_WEEKS) + " weeks.");
    if (const Milestone* reached = milestone(action->milestone))
        return done(std::string(reached->note) + (reached->cash > 0 ? " +" + dollars(reached->cash) : ""));
    if (gained <= 0) return done("Done.");
    return done("+" + std::to_string(gained) + " affinity" + (cost > 0 ? "  ·  -" + dollars(cost) : ""));
}

// Who shares the night.
struct Company {
    std::string target; // as the save names them
    std::string name, infection;
    int64_t partner = 0; // 0: somebody else
};

// Fills in who they are, or says why they won't.
static Outcome find(db::Connection& db, int who, const LoveView& view, const With& with, Company& company) {
    if (with.artist) {
        auto row =
            db.row<std::string, int, bool, std::string>("SELECT name, relationship, romance, std FROM rappers LEFT "
                                                        "JOIN artist_meta ON rapperId = rappers.id WHERE "
                                                        "rappers.who = ? AND rappers.id = ?",
                                                        who, with.artist);
        if (!row) return refuse("No such artist.");
        if (artists::isGroup(db, who, with.artist)) return artists::GROUP;
        auto& [name, relationship, romance, infection] = *row;
        if (!romance && relationship < HOOKUP_FRIENDSHIP) return refuse("You barely know them.");
        company = {"artist:" + std::to_string(with.artist), name, infection};
    } else if (!with.match.empty()) {
        auto row = db.row<std::string, std::string, int>(
            "SELECT name, std, age FROM dating_profiles WHERE who = ? AND key = ?", who, with.match);
        if (!row || std::get<int>(*row) < ADULT_AGE) return refuse("No such match.");
        company = {"app:" + with.match, std::get<0>(*row), std::get<1>(*row)};
    } else {
        if (!view.partner) return refuse("You're not seeing anyone.");
        company = {"partner", view.partner->name, view.partner->std, view.partner->id};
    }
    return done();
}

// What the night is to them.
static void bond(db::Connection& db, int who, int64_t partner, const With& with, int now) {
    if (partner)
        db.exec("UPDATE partners SET affinity = MIN(100, affinity + ?), lastAbs = ? WHERE id = ?", HOOKUP_AFFINITY,
                now, partner);
    else if (!with.artist)
        db.exec("UPDATE dating_matches SET lastAbs = ? WHERE who = ? AND profileKey = ?", now, who, with.match);
    else if (db.exec("UPDATE artist_meta SET hookups = hookups + 1, lastAbs = ?, affinity = CASE WHEN romance = 1 "
                     "THEN MIN(100, affinity + 3) ELSE affinity END WHERE who = ? AND rapperId = ?",
                     now, who, with.artist) == 0)
        db.exec("INSERT INTO artist_meta (who, rapperId, romance, stage, affinity, lastAbs, mentor, collabs, "
                "std, hookups, dateCd, giftCd) "
                "VALUES (?, ?, 0, '', 0, ?, 0, 0, '', 1, 0, 0)",
                who, with.artist, now);
}

Outcome hookup(db::Connection& db, int who, const With& with) {
    if (auto no = barred(db, who)) return *no;
    if (auto no = locked(db, who)) return *no;
    std::optional<LoveView> view = load(db, who);
    if (!view) return refuse("No character found.");
    if (view->hookups.left <= 0)
        return refuse("The yearly limit of " + std::to_string(HOOKUP_CAP) + " is reached.");
    if (view->hookups.cooldown > 0) return refuse(wait(view->hookups.cooldown));
    const purse::Bill bill{price(HOOKUP_CASH, view->tier), HOOKUP_ENERGY};
    if (Outcome able = store::afford(db, who, bill); !able) return able;
    Company company;
    if (Outcome found = find(db, who, *view, with, company); !found) return found;

    std::string night = "A night with " + company.name + ".",
                note = night + (company.partner || !view->partner ? "" : " Your partner doesn't know.");
    std::vector<std::string> own = health::store::active(db, who);
    bool covered = health::store::covered(db, who, view->now);
    std::string caught, passed;
    bool written = db::transaction::attempt(db, "a night", [&] {
        store::charge(db, who, bill);
        if (db.exec("UPDATE hookups_yearly SET count = count + 1 WHERE who = ? AND year = ?", who, view->year) == 0)
            db.exec("INSERT INTO hookups_yearly (who, year, count) VALUES (?, ?, 1)", who, view->year);
        db.exec("INSERT INTO partner_hookups (who, partnerId, target, atWeek, note, settled) "
                "VALUES (?, ?, ?, ?, ?, 0)",
                who, company.partner, company.target, view->now, note);
        if (health::model::catches(chance(), company.infection, covered) &&
            health::store::infect(db, who, company.infection, view->now))
            caught = company.infection;
        if (company.partner)
            for (const std::string& each : own)
                if (health::model::roll(chance(), each)) passed = each;
        if (!passed.empty())
            db.exec("UPDATE partner_meta SET std = ?, aware = 0 WHERE partnerId = ?", passed, company.partner);
        bond(db, who, company.partner, with, view->now);
    });
    if (!written) return refuse(FAILED);
    health::schema::refresh(db, who);
    if (!caught.empty())
        return done(night + " You may have caught something (" + health::model::label(caught) + "). See HEALTH.");
    if (!passed.empty())
        return done(night + " You may have passed " + health::model::label(passed) + " on. Tell them.");
    return done(note);
}

Outcome breakUp(db::Connection& db, int who) {
    if (auto no = tooLate(db, who)) return *no;
    std::optional<LoveView> view = load(db, who);
    if (!view || !view->partner) return refuse("You're not seeing anyone.");
    const LoveView::Partner& partner = *view->partner;
    bool divorce = partner.stage == "married" || partner.stage == "family";
    bool written = db::transaction::attempt(db, "breaking up", [&] {
        career::addPopularity(db, who, -(divorce ? PRICE_OF_A_DIVORCE : PRICE_OF_A_BREAKUP));
        end(db, partner.id, view->now);
        db.exec("DELETE FROM partner_cooldowns WHERE partnerId = ?", partner.id);
        tell(db, who, partner.id, view->now, "breakup", 0,
             divorce ? "The divorce. " + partner.name + " and you are done."
                     : "You broke up with " + partner.name + ".");
        if (!partner.stage.empty()) announce(db, who, "over", partner.name);
    });
    if (!written) return refuse(FAILED);
    bool support = std::ranges::any_of(view->children,
                                       [&](const Child& child) { return childStage(child, view->now) != "adult"; });
    return done(std::string(divorce ? "The divorce is public. -10 popularity." : "You broke up.") +
                (support ? " The children's costs go on (child support)." : ""));
}

std::optional<Former> lastPartner(db::Connection& db, int who) {
    return db.row<Former>(
        "SELECT partners.id, name, breakupAbs FROM partners LEFT JOIN partner_meta ON partnerId = partners.id "
        "WHERE partners.who = ? AND ended = 1 ORDER BY partners.id DESC",
        who);
}

Outcome reconcile(db::Connection& db, int who) {
    if (auto no = barred(db, who)) return *no;
    std::optional<LoveView> view = load(db, who);
    if (!view) return refuse("No character found.");
    if (view->partner) return refuse("You're already seeing someone.");
    std::optional<Former> former = lastPartner(db, who);
    if (!former) return refuse("There is nobody to reconcile with.");
    if (int weeks = former->breakupAbs + RECONCILE_WEEKS - view->now; weeks > 0)
        return refuse("Too soon. Wait " + std::to_string(weeks) + (weeks == 1 ? " week." : " weeks."));
    std::string note = "You and " + former->name + " are trying again.";
    bool written = db::transaction::attempt(db, "trying again", [&] {
        db.exec("UPDATE partners SET ended = 0, affinity = 15, dates = 0, upset = 0, lastAbs = ? WHERE id = ?",
                view->now, former->id);
        db.exec("DELETE FROM partner_cooldowns WHERE partnerId = ?", former->id);
        tell(db, who, former->id, view->now, "reconcile", 0, note);
    });
    return written ? done(note) : refuse(FAILED);
}

std::vector<LoveView::Event> nights(db::Connection& db, int who, int count) {
    return db.rows<LoveView::Event>(
        "SELECT atWeek, 0, note FROM partner_hookups WHERE who = ? ORDER BY atWeek DESC, rowid DESC LIMIT ?", who,
        count);
}

Outcome nameChild(db::Connection& db, int who, int64_t id, const std::string& text) {
    std::string name = cleanChildName(text);
    if (name.empty()) return refuse("Write a name first.");
    std::vector<Child> all = children(db, who);
    auto child = std::ranges::find(all, id, &Child::id);
    if (child == all.end()) return refuse("No such child.");
    if (!child->born()) return refuse("The baby is not born yet.");
    career::Record own = career::record(db, who);
    bool written = db::transaction::attempt(db, "naming a child", [&] {
        db.exec("UPDATE partner_children SET name = ?, named = 1 WHERE id = ?", name, id);
        if (name != child->name)
            tell(db, who, child->partnerId, own.exists() ? own.abs() : child->bornAbs, "name", 0,
                 (child->name.empty() ? "Your baby" : child->name) + " is now called " + name + ".");
    });
    return written ? done("Welcome, " + name + ".") : refuse("Something went wrong.");
}

// ---- the week's part

void tick(db::Connection& db, int who, int now) {
    if (std::optional<LoveView::Partner> partner = current(db, who)) neglect(db, who, *partner, now);
}

std::vector<Birth> births(db::Connection& db, int who, int now) {
    std::vector<Birth> born;
    for (const Child& child : children(db, who)) {
        if (child.born() || child.dueAbs <= 0 || child.dueAbs > now) continue;
        // Who tries again at once has the next child 37 weeks later: that alone must not decide between girl and
        // boy.
        auto seed = int64_t(1'000'000 * scattered(child.id * 7919 + now * int64_t(104729)).fraction());
        NewChild made = newChild(seed);
        std::string parent =
            db.row<std::string>("SELECT name FROM partners WHERE id = ?", child.partnerId).value_or("Your partner");
        career::Record own = career::record(db, who);
        auto taken = [&] { // by a brother or sister, or by a parent
            return db.row<int>("SELECT 1 FROM partner_children WHERE who = ? AND name = ?", who, made.name) ||
                   std::ranges::any_of(std::array{own.name, own.fullName, parent}, [&](const std::string& name) {
                       return std::string_view(name).substr(0, name.find(' ')) == made.name;
                   });
        };
        for (int other = 1; other < 12 && taken(); other++) made = newChild(seed + 2 * other); // of the same sex
        Birth birth{child.id, std::string(made.name), std::string(made.sex), parent};
        bool written = db::transaction::attempt(db, "a birth", [&] {
            db.exec("UPDATE partner_children SET name = ?, sex = ?, bornAbs = ?, named = 0 WHERE id = ?",
                    birth.name, birth.sex, now, child.id);
            db.exec("UPDATE partner_meta SET childCount = childCount + 1 WHERE partnerId = ?", child.partnerId);
            award(db, who, child.partnerId, "family", now, true);
            tell(db, who, child.partnerId, now, "birth", 0, birth.name + " was born.");
        });
        if (written) born.push_back(birth);
    }
    return born;
}

std::vector<Birthday> birthdays(db::Connection& db, int who, int now) {
    std::vector<Birthday> all;
    if (std::optional<LoveView::Partner> partner = current(db, who);
        partner && anniversary(partner->state.metAbs, now))
        all.push_back({true, partner->name, partnerAge(partner->age, partner->state.metAbs, now)});
    for (const Child& child : children(db, who))
        if (auto years = anniversary(child.bornAbs, now))
            all.push_back({false, child.name.empty() ? "Your child" : child.name, *years});
    return all;
}

std::optional<LoveBill> payBill(db::Connection& db, int who, int now, int tier) {
    career::Record me = career::record(db, who);
    if (!me.exists() || !me.alive()) return {};
    std::optional<LoveView::Partner> partner = current(db, who);
    LoveCosts due = costs(db, who, now, tier, partner);
    if (due.total() <= 0) return {};
    LoveBill bill;
    bool written = db::transaction::attempt(db, "the love bill", [&] {
        int64_t left = std::max<int64_t>(0, me.cash);
        for (size_t i = 0; i < ITEMS; i++) {
            if (due.items[i] <= 0) continue;
            int64_t paid = std::min(due.items[i], left), owed = due.items[i] - paid;
            left -= paid;
            bill.paid += paid;
            bill.owed += owed;
            bill.items[i] = paid;
            db.exec("INSERT INTO relationship_spend (who, abs, kind, amount, owed) "
                    "VALUES (?, ?, ?, ?, ?)",
                    who, now, ITEM_NAMES[i], paid, owed);
            if (i == PLUS && owed > 0) {
                db.exec("DELETE FROM dating_plan WHERE who = ?", who);
                bill.plusCancelled = true;
            }
        }
        week::ledger::spend(db, who, "LOVE & FAMILY", bill.paid);
        if (bill.owed <= 0) return;
        db.exec("UPDATE artist_meta SET affinity = MAX(0, affinity - 2) WHERE who = ? AND romance = 1", who);
        if (!partner ||
            db.row<int>("SELECT atWeek FROM partner_events WHERE partnerId = ? AND kind = 'money' AND atWeek > ?",
                        partner->id, now - 4))
            return;
        db.exec("UPDATE partners SET affinity = MAX(0, affinity - 3) WHERE id = ?", partner->id);
        tell(db, who, partner->id, now, "money", -3, "Money is tight. " + partner->name + " notices.");
        bill.noticed = partner->name;
    });
    if (!written) return {};
    return bill;
}

} // namespace game::relationship::store
