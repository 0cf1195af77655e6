// A career's phone and a server of its own, which speak over HTTP. Players sign in one after the other.
#pragma once

#include "backend/backend.h"
#include "career_player.h"
#include "core/settings.h"
#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/time.h"
#include "online/net.h"
#include "online/store.h"

#include <nlohmann/json.hpp>

namespace game::online {

struct Online : testing::Test {
    CareerPlayer player;
    backend::Backend server{{}};

    Online() {
        for (const char* setting : {"DATABASE_URL", "IDENTITY_URL", "TOKEN_URL"})
            settings::set(setting, server.address());
        settings::set("API_KEY", "key");
        static double later = 0; // a new start begins at 0, but the pause after a message goes on
        pass(later += 60000);
        server.advance(engine::clock::seconds() * 1000 - server.now());
    }
    ~Online() override { net::signOut(); }

    void pass(double milliseconds) { engine::inside::runUntil(engine::clock::running() + milliseconds); }
    template <class Condition>
    void until(Condition met) {
        for (int i = 0; i < 20000; i++) {
            if (met()) return;
            pass(1);
            usleep(500);
        }
        FAIL() << "no answer";
    }

    void see(const std::string& text) {
        until([&] { return player.sees(text); });
        ASSERT_TRUE(player.sees(text)) << player.texts();
    }

    // What an operation answers: its error, and its value.
    std::string error(const std::function<void(net::Done)>& call) {
        std::optional<std::string> answer;
        call([&](const net::Error& error) { answer = error; });
        until([&] { return answer.has_value(); });
        return answer.value_or("no answer");
    }
    template <class Type>
    Type value(const std::function<void(Got<Type>)>& call, const std::string& expected = "") {
        std::optional<Type> answer;
        call([&](const net::Error& error, const Type& value) {
            EXPECT_EQ(error, expected);
            answer = value;
        });
        until([&] { return answer.has_value(); });
        return answer.value_or(Type{});
    }

    Profile as(const std::string& nick, bool fresh = false) {
        net::signOut();
        std::string mail = nick + "@example.org", password = "secret of " + nick;
        EXPECT_EQ(error([&](auto done) {
                      fresh ? net::register_(nick, mail, password, done) : net::login(nick, password, done);
                  }),
                  "");
        if (fresh)
            server.put("since/" + net::user->uid, nullptr); // new accounts have a day to wait for some things
        return value<Profile>([&](auto done) { store::ensureProfile("The " + nick, done); });
    }
};

} // namespace game::online
