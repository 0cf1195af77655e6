// The server behind the online features, as an operator runs it. See tools/backend/README.md.
#include "backend/backend.h"
#include "backend/hosted.h"

#include <cstdio>
#include <cstring>
#include <iostream>
#include <sstream>

static int usage() {
    std::puts("rizidi-server [--port N] [--file FILE] [--admin NICKNAME]... [--closed]\n"
              "  --port    on this machine, 8780 without it\n"
              "  --file    keeps accounts and everything players write; \"rizidi.log\" without it\n"
              "  --admin   a registered player who may moderate\n"
              "  --closed  nobody can register\n"
              "  --rules   prints the rules for a hosted database, and ends\n"
              "Commands on standard input: password EMAIL NEW, admin NICKNAME, noadmin NICKNAME, disable EMAIL,\n"
              "enable EMAIL, mails, quit");
    return 2;
}

int main(int count, char** values) try {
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
        words >> command >> whom >> more;
        if (command == "quit") return 0;
        bool good = true;
        if (command == "mails")
            for (const backend::Mail& mail : server.mails()) std::cout << mail.kind << " " << mail.to << "\n";
        else if (command == "password")
            good = more.size() >= 8 && server.setPassword(whom, more);
        else if (command == "admin" || command == "noadmin")
            good = server.setAdmin(whom, command == "admin");
        else if (command == "disable" || command == "enable")
            good = server.disable(whom, command == "disable");
        else
            good = false;
        std::cout << (good ? "ok" : "failed") << std::endl;
    }
    for (;;) std::this_thread::sleep_for(std::chrono::hours(1)); // started without a terminal
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
