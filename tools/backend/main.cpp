// The server behind the online features, as an operator runs it. See tools/backend/README.md.
#include "backend/backend.h"
#include "backend/hosted.h"

#include <cstdio>
#include <cstring>
#include <iostream>
#include <malloc.h>
#include <sstream>

static int usage() {
    std::puts("rizidi-server [--port N] [--file FILE] [--room GB] [--admin NICKNAME]... [--closed]\n"
              "  --port    on this machine, 8780 without it\n"
              "  --file    keeps accounts and everything players write; \"rizidi.log\" without it\n"
              "  --room    gigabytes of memory: with more it takes no new saves, 10 without it\n"
              "  --admin   a registered player who may moderate\n"
              "  --closed  nobody can register\n"
              "  --rules   prints the rules for a hosted database, and ends\n"
              "Commands on standard input: password EMAIL NEW, admin NICKNAME, noadmin NICKNAME, disable EMAIL,\n"
              "enable EMAIL, mails, show PATH, remove PATH, quit");
    return 2;
}

// Answers whether it could be done.
static bool obey(backend::Backend& server, const std::string& command, const std::string& whom,
                 const std::string& more) try {
    if (command == "mails") {
        for (const backend::Mail& mail : server.mails()) std::cout << mail.kind << " " << mail.to << "\n";
        return true;
    }
    if (command == "password") return more.size() >= 8 && server.setPassword(whom, more);
    if (command == "admin" || command == "noadmin") return server.setAdmin(whom, command == "admin");
    if (command == "disable" || command == "enable") return server.disable(whom, command == "disable");
    if (whom.empty() || (command != "show" && command != "remove")) return false;
    const std::string path = more.empty() ? whom : whom + " " + more; // as a changed game once named its messages
    backend::Json there = server.look(path);
    if (command == "remove") server.put(path, nullptr);
    if (command == "show") std::cout << there.dump(2) << "\n";
    return !there.is_null();
} catch (const backend::Invalid& path) {
    std::cout << path.what() << "\n";
    return false;
}

int main(int count, char** values) try {
    mallopt(M_MMAP_THRESHOLD, 64 << 10); // photos and parts of saves: what they took goes back at once
    backend::Options options{.port = 8780, .file = "rizidi.log"};
    for (int i = 1; i < count; i++) {
        std::string name = values[i];
        if (name == "--rules") {
            std::puts(backend::hostedRules().dump(2).c_str());
            return 0;
        }
        if (name == "--closed") {
            options.open = false;
            continue;
        }
        if (i + 1 == count) return usage();
        std::string value = values[++i];
        if (name == "--port")
            options.port = std::stoi(value);
        else if (name == "--file")
            options.file = value;
        else if (name == "--room")
            options.room = size_t(std::stod(value) * 1e9);
        else if (name == "--admin")
            options.admins.push_back(value);
        else
            return usage();
    }
    backend::Backend server(options);
    std::cout << "Listening on " << server.address() << std::endl;
    for (std::string line; std::getline(std::cin, line);) {
        std::istringstream words(line);
        std::string command, whom, more;
        words >> command >> whom;
        std::getline(words >> std::ws, more);
        if (command == "quit") return 0;
        std::cout << (obey(server, command, whom, more) ? "ok" : "failed") << std::endl;
    }
    for (;;) std::this_thread::sleep_for(std::chrono::hours(1)); // started without a terminal
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
