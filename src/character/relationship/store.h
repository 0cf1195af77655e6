// The love life: one partner at a time, from the first meeting to the family, and what it all costs.
#pragma once

#include "career/purse.h"
#include "character/relationship/rules.h"
#include "character/strangers/model.h"

#include <map>

namespace game::db {
class Connection;
}

namespace game::relationship::store {

inline constexpr const char* FAILED = "Something went wrong. Nothing was charged.";
// What takes a living character, and one who is 18. Every operation of love and sexual health asks for both.
std::optional<Outcome> tooLate(db::Connection&, int who);
std::optional<Outcome> locked(db::Connection&, int who); // in prison, where only visitors come
std::optional<Outcome> tooYoung(db::Connection&, int who);
std::optional<Outcome> barred(db::Connection&, int who);
// The purse's answer in the words of these pages, which name the price.
Outcome afford(db::Connection&, int who, const purse::Bill&);
void charge(db::Connection&, int who, const purse::Bill&); // or throws; for use inside a transaction
// Adds to a partner's story.
void tell(db::Connection&, int who, int64_t partner, int abs, std::string_view kind, int delta,
          const std::string& note);

// What everybody may read: that two people are "engaged" or "married", or that it is "over".
void announce(db::Connection&, int who, std::string_view stage, const std::string& partner);

struct DatingPrefs {
    strangers::InterestDef interest = strangers::INTERESTS[0];
    strangers::AgeRangeDef range = strangers::AGE_RANGES[0];
    int rangeIndex = 1;
};

struct LoveView {
    int now = 0, year = 0, tier = rules::NO_FAME;
    int64_t cash = 0, energy = 0;
    bool adult = true, free = true;
    std::string name; // of the character
    strangers::Gender gender = strangers::Gender::MAN;
    struct {
        int used = 0, left = 0, cooldown = 0;
    } hookups;
    struct Partner {
        int64_t id = 0;
        std::string name, job, trait;
        int age = 0;
        rules::PartnerState state;
        std::string stage;
        int childCount = 0, anniversaryAbs = 0;
        bool celebrity = false;
        std::string std;
        int taste = rules::COMFORTABLE;
    };
    std::optional<Partner> partner;
    std::map<std::string, int, std::less<>> cooldowns; // by action: the first week it can be done again
    struct Event {
        int atWeek = 0;
        int delta = 0;
        std::string note;
    };
    std::vector<Event> events; // the last six, newest first
    std::vector<rules::Child> children;
    rules::LoveCosts costs;
    int64_t spentYear = 0, spentAll = 0;
};
// As it stands now: a partner who was left alone too long is upset, or gone.
std::optional<LoveView> load(db::Connection&, int who);

Outcome meet(db::Connection&, int who, std::string_view via = {},
             const std::optional<strangers::Person>& person = {}, int64_t* partner = nullptr);
Outcome perform(db::Connection&, int who, std::string_view action);
struct With {
    int64_t artist = 0;
    std::string match; // the key of a profile in the dating app
};
Outcome hookup(db::Connection&, int who, const With& = {}); // with the partner, if with nobody else
Outcome breakUp(db::Connection&, int who);
Outcome reconcile(db::Connection&, int who);

struct Former {
    int64_t id = 0;
    std::string name;
    int breakupAbs = 0;
};
std::optional<Former> lastPartner(db::Connection&, int who);
std::vector<LoveView::Event> nights(db::Connection&, int who, int count = 5); // newest first

std::vector<rules::Child> children(db::Connection&, int who);
Outcome nameChild(db::Connection&, int who, int64_t child, const std::string& name);

int fameTier(db::Connection&, int who);
bool hasPlus(db::Connection&, int who);
DatingPrefs datingPrefs(db::Connection&, int who);
Outcome setDatingPrefs(db::Connection&, int who, std::string_view interest, int range);

// ---- the week's part

void tick(db::Connection&, int who, int now);
struct Birth {
    int64_t id = 0;
    std::string name, sex, parent;
};
std::vector<Birth> births(db::Connection&, int who, int now);
struct Birthday {
    bool partner = false;
    std::string name;
    int age = 0;
};
std::vector<Birthday> birthdays(db::Connection&, int who, int now);
struct LoveBill {
    int64_t paid = 0, owed = 0;
    bool plusCancelled = false;
    std::string noticed;                                    // the partner who noticed that money is short
    std::array<std::optional<int64_t>, rules::ITEMS> items; // paid of what was due
};
std::optional<LoveBill> payBill(db::Connection&, int who, int now, int tier);

} // namespace game::relationship::store
