// What an action answers: done, or why not. A refused action has changed nothing: `db::transaction::run` undoes
// what was written before the refusal.
//
//     if (Outcome paid = purse::pay(db, who, {.cash = fee}); !paid) return paid;
//     if (taken) return refuse("SOMEBODY ELSE WAS FASTER");
//     return luck ? done("HIRED") : inVain("THEY PASSED. TRY AGAIN LATER");
//
// An action with more to say derives its own: `struct Practice : Outcome { int levels = 0; };`
#pragma once

#include <string>

namespace game {

struct Outcome {
    enum class Lack { NOTHING, CASH, ENERGY, OTHER };
    Lack lack = Lack::OTHER; // what a refused action would have needed
    std::string message;     // in English; what was done may go without one
    bool good = true;        // false for what was done, and paid, in vain

    explicit operator bool() const { return lack == Lack::NOTHING; }
};

inline Outcome done(std::string message = {}) { return {Outcome::Lack::NOTHING, std::move(message)}; }
inline Outcome inVain(std::string message) { return {Outcome::Lack::NOTHING, std::move(message), false}; }
inline Outcome refuse(std::string why, Outcome::Lack lack = Outcome::Lack::OTHER) { return {lack, std::move(why)}; }

} // namespace game
