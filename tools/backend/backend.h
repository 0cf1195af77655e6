// The services behind the online features in one program: accounts and the shared tree, under one address. Every
// write is judged by the game's own rules, so a changed game gains nothing.
//
//     backend::Backend server({});
//     settings::set("DATABASE_URL", server.address()); // and the same for IDENTITY_URL and TOKEN_URL
//
// Tests move its clock and make requests fail as they do on the road.
#pragma once

#include "backend/http.h"
#include "backend/tree.h"
#include "online/rizidi_table.h"

#include <deque>
#include <fstream>
#include <mutex>
#include <set>

namespace backend {

struct Options {
    int port = 0;
    std::string file;                // keeps everything; "" keeps nothing
    std::vector<std::string> admins; // nicknames that are registered already
    bool open = true;                // new accounts can be made
    size_t room = 10'000'000'000;    // bytes of memory: with more it takes no saves
};

struct Fault {
    enum Kind { REFUSED, LOST_BEFORE, LOST_AFTER, LATE } kind = REFUSED; // lost before or after it took effect
    std::string method, part;                                            // of the path; "" for any
    int times = 1, skip = 0;
    int status = 503;
    std::string message = "Unavailable"; // of a refused one
    int milliseconds = 0;                // how late
};

struct Mail {
    std::string to, kind; // "VERIFY_EMAIL" or "PASSWORD_RESET"
};

class Backend {
public:
    explicit Backend(const Options& options);
    ~Backend();
    std::string address() const { return "http://127.0.0.1:" + std::to_string(server_->port()); }

    // ---- for the operator
    bool setPassword(const std::string& email, const std::string& password); // false for an unknown e-mail
    bool setAdmin(const std::string& nick, bool on);                         // false for an unknown nickname
    bool disable(const std::string& email, bool on);
    std::vector<Mail> mails();
    Json look(const std::string& path);
    void put(const std::string& path, const Json& value); // without any rule

    // ---- for tests
    void advance(int64_t milliseconds);
    int64_t now();
    void fail(const Fault& fault);
    std::string refusal();                    // why the last write was refused
    size_t requests(const std::string& part); // of the last thousand, those with this in their path

private:
    using Reply = std::optional<Response>;
    Reply handle(const Request& request);
    Response route(const Request& request);
    Response identity(const std::string& operation, const Request& request);
    Response renew(const Request& request);
    Response database(const Request& request);
    Response signedIn(const std::string& uid);

    std::string write(const std::string& method, const Path& path, const Json& value, const std::string& uid,
                      const std::string& from);
    size_t saidToday(Path list, const game::online::rizidi_rules::Row& row, const std::string& uid);
    std::string newKey();
    std::string who(const std::string& token); // "" for an unknown or old one
    std::string ownerOf(const std::string& email) const;
    void keep(const Path& path, const Json& value);               // changes the state, and the file with it
    void keep(const std::vector<std::pair<Path, Json>>& changes); // all of them, or none after a power cut
    void load();
    void rewrite();
    void enlist(const Path& changed, bool there);
    void post(const Mail& mail);
    bool often(std::vector<int64_t>& times, int64_t span, size_t most);
    void forgetOldest(Path path);
    void forgetUploads(Path slot);
    bool hasRoom(const Path& part, size_t bytes); // of a save in the cloud
    bool isWhole(const Path& place, const Json& save) const;

    std::mutex mutex_;
    Options options_;
    Json state_ = Json::object(); // "db", "accounts", "refresh"
    std::ofstream log_, next_;    // the file, and the one that takes its place
    std::thread writer_;          // of the latter
    bool rewrites_ = false;
    std::atomic<bool> ending_ = false;
    int lock_ = -1;
    size_t whole_ = 0, more_ = 0;                           // bytes of the file: as it was written anew, and since
    int64_t again_ = 0;                                     // when it is tried once more after a full disk
    std::map<std::string, std::string> emails_, nicknames_; // accounts by e-mail, nicknames by account
    std::map<Path, std::shared_ptr<const std::string>> lists_; // that all players read, as they were last read
    size_t held_ = 0;                                          // bytes of memory that the state takes, about
    int64_t moved_ = 0, lastKeyTime_ = 0;
    std::string lastKey_;
    struct Token {
        std::string uid;
        int64_t until = 0;
    };
    std::map<std::string, Token> tokens_;
    std::map<std::pair<std::string, std::string>, std::vector<int64_t>> tries_; // to sign in, by e-mail and address
    std::map<std::string, std::vector<int64_t>> posts_;                         // by account
    std::map<std::pair<std::string, bool>, std::vector<int64_t>> accountsFrom_; // by address, nameless ones apart
    std::map<std::string, size_t> sent_; // bytes of a day, by account and address
    int64_t today_ = 0;                  // when it began
    std::atomic<int> hashing_ = 0;       // passwords
    std::vector<Fault> faults_;
    std::vector<Mail> mails_;
    std::string refusal_;
    std::deque<std::string> requests_;
    std::unique_ptr<HttpServer> server_; // last: its threads use all the rest
};

} // namespace backend
