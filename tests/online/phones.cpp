/*
 * Plays several phones at once, each as a child process running this same test program, against
 * one server. A phone reads commands from one pipe and answers on another; ask sends a line and
 * blocks until the answer ends with "ok". The constructor passes year, nick and server address
 * through the environment. On top of that, Phones signs players up, makes them friends and waits
 * for what they see. Time moves only by command, so the server and the phones have to be moved on
 * together, which is what pass does.
 */
#include "phones.h"

#include "career_player.h"
#include "core/settings.h"
#include "engine/inside.h"
#include "engine/time.h"
#include "engine/widgets.h"

#include <fcntl.h>
#include <fstream>
#include <iostream>
#include <sys/wait.h>

namespace game::online {

// Used on both sides: the parent puts the pipe on this number, and the child opens it by the same
// number.
static constexpr int ANSWERS = 3; // the test library writes to the usual place

// The game of a phone: this program started once more, with this test alone.
TEST(Phone, DISABLED_IsPlayedByAnotherTest) {
    // Without these the test was not started by a Phone, and it ends at once without a failure.
    const char *year = getenv("PHONE_YEAR"), *address = getenv("PHONE_SERVER");
    if (!year || !address) return;
    CareerPlayer player(atoi(year));
    engine::inside::setDate("2026-01-06 10:00");
    // The name has to be "The " and the nick, since meet waits for texts with that name.
    player.save().exec("UPDATE data SET name = ?", std::string("The ") + getenv("PHONE_NICK"));
    for (const char* setting : {"DATABASE_URL", "IDENTITY_URL", "TOKEN_URL"}) settings::set(setting, address);
    settings::set("API_KEY", "key");
    shell::commands::define();
    engine::script::define("clock",
                           [](const std::string&) { return std::to_string(engine::clock::seconds()) + "\n"; });
    // Answers take no time here, however busy the machine is.
    engine::script::define("pass", [](const std::string& milliseconds) {
        constexpr double HOUR = 3600000;
        // Short waits go in steps of at most 25, so 60 becomes 25, 25 and 10, and calls under way
        // are awaited before each step. An hour or more goes in a single step.
        for (double left = std::stod(milliseconds), step; left > 0; left -= step) {
            engine::inside::awaitCalls();
            step = left < HOUR ? std::min(left, 25.0) : left; // nobody looks at anything for so long
            engine::inside::runUntil(engine::clock::running() + step);
        }
        return std::string();
    });
    engine::script::define("write", [&](const std::string& sql) {
        player.save().exec(sql);
        return std::string();
    });
    engine::script::define("scroll", [&](const std::string& text) {
        player.scrollTo(text);
        return std::string();
    });
    engine::script::define("slide", [&](const std::string&) {
        auto knob = engine::script::find("slider");
        if (!knob) throw std::runtime_error("nothing slides");
        player.drag(knob->x + knob->width / 2, knob->y + 20, knob->x + 400, knob->y + 20, 200);
        return std::string();
    });
    std::ofstream answers("/dev/fd/" + std::to_string(ANSWERS));
    // Has to return when the input ends, because the destructor of Phone closes it and then waits
    // for this process.
    engine::script::play(std::cin, answers);
}

Phone::Phone(const std::string& address, const std::string& name, int year) : nick(name) {
    int in[2], out[2];
    // Closed on exec, so that phones started later do not hold these pipes open; otherwise closing
    // commands_ would not end the input. The copies made by dup2 below lose the flag and stay open
    // in the child.
    if (pipe2(in, O_CLOEXEC) || pipe2(out, O_CLOEXEC)) throw std::runtime_error("no pipe");
    std::string yearText = std::to_string(year);
    // Set before the fork, as the child inherits a copy. The next phone may overwrite them without
    // disturbing this one.
    setenv("PHONE_YEAR", yearText.c_str(), 1);
    setenv("PHONE_NICK", nick.c_str(), 1);
    setenv("PHONE_SERVER", address.c_str(), 1);
    pid_ = fork();
    if (pid_ == 0) {
        dup2(in[0], 0);
        dup2(out[1], ANSWERS);
        execl("/proc/self/exe", "phone", "--gtest_filter=Phone.DISABLED_IsPlayedByAnotherTest",
              "--gtest_also_run_disabled_tests", "--gtest_brief=1", nullptr);
        // Reached only if the program could not be started. It leaves without flushing buffers or
        // running exit handlers copied from the parent.
        _exit(1);
    }
    // The parent gives up the child's ends. If it kept the writing end of the answers, getline
    // would wait forever once the child had died.
    close(in[0]);
    close(out[1]);
    commands_ = fdopen(in[1], "w");
    answers_ = fdopen(out[0], "r");
}

Phone::~Phone() {
    // Closed before the wait, since the end of its input is what lets the phone finish. A failed
    // check over there gives a status other than 0 here.
    fclose(commands_);
    fclose(answers_);
    int status = 0;
    waitpid(pid_, &status, 0);
    EXPECT_EQ(status, 0) << "a phone has failed";
}

std::string Phone::ask(const std::string& command) {
    fprintf(commands_, "%s\n", command.c_str());
    fflush(commands_);
    std::string answer;
    char* line = nullptr;
    size_t room = 0;
    while (getline(&line, &room, answers_) > 0) {
        std::string text = line;
        if (text == "ok\n") break;
        answer += text;
        // A failure becomes an exception that also carries what the screen shows. The line is
        // freed first, since the throw skips the free below.
        if (!text.starts_with("failed: ")) continue;
        free(line);
        throw std::runtime_error(command + ": " + text + ask("texts"));
    }
    free(line);
    return answer;
}

Phone& Phones::add(const std::string& nick, int year) {
    Phone& phone = all.emplace_back(server.address(), nick, year);
    // Above 0 if the phone's clock is ahead of the server's. The server follows the first phone
    // either way; a later phone that is behind by 10 seconds gets "pass 10000" instead, as the
    // server may not go back under the others.
    int64_t ahead = std::stoll(phone.ask("clock")) * 1000 - server.now();
    ahead > 0 || all.size() == 1 ? server.advance(ahead) : (void)phone.ask("pass " + std::to_string(-ahead));
    phone.enter("rizidi");
    see(phone, "Sign in to Rizidi");
    phone.tap("New here? Create an account").type("Nickname (3-16: letters, digits, _)", nick);
    phone.type("Email (only to reset your password)", nick + "@example.org").tap("Continue");
    phone.type("Password (8+ characters)", "secret of " + nick).type("Password again", "secret of " + nick);
    phone.tap("Create Account");
    see(phone, "No messages yet");
    server.put("since", nullptr); // they have been here for long
    return phone;
}

void Phones::meet(Phone& ann, Phone& bob) {
    std::string code;
    // The friend code is looked up on the server by nick, and stays empty if no profile has it.
    nlohmann::json profiles = server.look("profiles");
    for (const auto& profile : profiles)
        if (profile["name"] == bob.nick) code = profile["code"];
    ann.tap("Friends").type("Friend's code", code).tap("Add");
    see(ann, "Friend request sent to The " + bob.nick + ".");
    bob.tap("Friends");
    see(bob, "Accept");
    bob.tap("Accept");
    see(bob, "ONLINE  ·  1");
    // Ann was on this page when Bob accepted, so she leaves it and opens it again.
    ann.tap("Chats").tap("Friends");
    see(ann, "ONLINE  ·  1");
    ann.tap("Message");
    see(ann, "Say hi to The " + bob.nick + ".");
}

// The server goes first, then the phones one after the other by the same amount.
void Phones::pass(int64_t milliseconds) {
    server.advance(milliseconds);
    for (Phone& phone : all) phone.ask("pass " + std::to_string(milliseconds));
}

void Phones::until(const std::function<bool()>& met, const char* what) {
    // At most 600 steps of 50, which is 30 seconds of game time. If that is not enough, the
    // exception shows the screens of all phones.
    for (int i = 0; i < 600; i++) {
        if (met()) return;
        pass(50);
    }
    std::string seen; // ends the test
    for (Phone& phone : all) seen += "\n--- " + phone.ask("texts");
    throw std::runtime_error("not seen: " + std::string(what) + seen);
}

} // namespace game::online
