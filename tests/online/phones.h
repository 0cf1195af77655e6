// Several players at once: each has a game of its own, in a process of its own, which is played by script. Their
// clocks and the server's go together, from a Tuesday on in whose week new followers count.
//
//     Phones phones;
//     Phone &ann = phones.add("Ann"), &bob = phones.add("Bob", 1999);
//     ann.tap("Lobby").type("Message the Lobby", "Hi").tap("send");
//     phones.until([&] { return bob.sees("Hi"); });
#pragma once

#include "backend/backend.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <deque>

namespace game::online {

class Phone {
public:
    Phone(const std::string& address, const std::string& nick, int year);
    ~Phone();
    Phone(const Phone&) = delete;

    std::string ask(const std::string& command); // what it answers; what can't be done ends the test
    Phone& tap(const std::string& text) { return ask("tap " + text), *this; }
    Phone& type(const std::string& field, const std::string& text) {
        return ask("type " + field + "=" + text), *this;
    }
    Phone& enter(const std::string& scene) { return ask("goto " + scene), *this; }
    bool sees(const std::string& text) { return ask("texts").find(text) != std::string::npos; }

    const std::string nick; // the artist is "The Ann"

private:
    int pid_ = 0;
    FILE *commands_ = nullptr, *answers_ = nullptr;
};

struct Phones {
    backend::Backend server{{}};
    std::deque<Phone> all;

    Phone& add(const std::string& nick, int year = 2010); // registered, in Rizidi
    void meet(Phone& ann, Phone& bob);                    // become friends; she stands in their conversation
    void pass(int64_t milliseconds);
    void see(Phone& phone, const std::string& text) {
        until([&] { return phone.sees(text); }, text.c_str());
    }
    void until(const std::function<bool()>& met, const char* what);
};

} // namespace game::online
