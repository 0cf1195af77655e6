// The character's sexual health: infections, test panels, treatments, and what the partner knows.
#pragma once

#include "core/outcome.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::relationship::health::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);
void refresh(db::Connection&, int who); // what an illness does to the pay

} // namespace game::relationship::health::schema

namespace game::relationship::health::store {

struct HealthView {
    int now = 0;
    int64_t cash = 0, energy = 0;
    std::string word; // HEALTHY, ILL, MANAGED
    struct {
        int64_t cost = 0;
        int energy = 0, left = 0; // weeks until the next panel
    } test;
    struct Infection {
        std::string key, label, status; // incubating, active, treated, managed
        int64_t cost = 0;
        int energy = 0, weeks = 0;
    };
    std::vector<Infection> infections;
    struct Partner {
        int64_t id = 0;
        std::string name, std;
        bool aware = false;
    };
    std::optional<Partner> partner;
};
std::optional<HealthView> view(db::Connection&, int who);

Outcome test(db::Connection&, int who);
Outcome treat(db::Connection&, int who, std::string_view infection);
Outcome tellPartner(db::Connection&, int who);

std::vector<std::string> active(db::Connection&, int who);
bool infect(db::Connection&, int who, std::string_view infection, int abs); // false for one that was caught before
bool covered(db::Connection&, int who, int abs);                            // by a clean panel

} // namespace game::relationship::health::store
