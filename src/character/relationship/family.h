// The family at a glance, for whoever tells of the player's life: the phone's settings and the encyclopedia.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::relationship::family {

struct FamilySummary {
    int now = 0; // absolute week
    struct Partner {
        std::string name;
        int age = 0;
        std::string stage; // "", engaged, married or family
        int since = 0;     // year
        std::optional<int> marriedYear;
    };
    std::optional<Partner> partner;
    int former = 0; // partners

    struct Child {
        std::string name, sex; // girl or boy
        int age = 0;           // whole years
        int months = 0;
    };
    std::vector<Child> children;
    std::optional<int> expecting; // weeks until the birth

    struct Romance {
        std::string name, label;
        std::optional<int> since; // year
    };
    std::vector<Romance> romances; // with artists
    std::vector<std::string> mentees, graduates;
};
// Only reads, and answers what there is in a save that never knew love.
FamilySummary summary(db::Connection&, int who);

} // namespace game::relationship::family
