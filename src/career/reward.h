// The player has written, recorded or released something. A feature that rewards it enters itself:
//
//     static const career::Reward entry(award);
#pragma once

namespace game::db {
class Connection;
}

namespace game::career {

struct Reward {
    using Give = void (*)(db::Connection&, int who);
    explicit Reward(Give);
};

void reward(db::Connection&, int who); // whoever lets the player make something calls it afterwards

} // namespace game::career
