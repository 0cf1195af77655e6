#include "online/identity.h"

#include "core/security/securefile.h"
#include "core/settings.h"
#include "engine/base/files.h"
#include "engine/net.h"
#include "engine/time.h"
#include "online/account.h"
#include "online/config.h"
#include "online/net.h"
#include "online/read.h"

#include <algorithm>
#include <climits>

namespace game::online::net {

namespace {

constexpr const char *FILE = "rizidi-auth.json", *NOBODY = "signin-needed";
constexpr const char* BEGUN = "rizidi-begun.json"; // whose account was being made when the line broke
constexpr int64_t EARLIER = 120;                   // seconds before its end a token is renewed

struct Tokens {
    std::string id, refresh;
    int64_t expiry = 0; // seconds since 1970
};
Tokens tokens;
int session = 0; // an answer that comes after a sign-out signs nobody in

Json stored() {
    security::securefile::SecureFile file = security::securefile::read(FILE);
    Json read = file.info.ok() && file.text ? Json::parse(*file.text, nullptr, false) : Json();
    return read::text(read, "provider") == "rizidi" && !read::text(read, "refresh", 4096).empty() ? read : Json();
}

std::string either(const Json& answer, const char* one, const char* other) {
    std::string text = read::text(answer, one, 4096);
    return text.empty() ? read::text(answer, other, 4096) : text;
}

bool keep(const Json& answer, const std::string& name, const std::string& email, int asked) {
    if (asked != session) return false;
    tokens.id = either(answer, "idToken", "id_token");
    if (std::string refresh = either(answer, "refreshToken", "refresh_token"); !refresh.empty())
        tokens.refresh = refresh;
    double lasts = read::number(answer, "expiresIn", read::number(answer, "expires_in", 3600));
    tokens.expiry = engine::clock::seconds() + int64_t(lasts) - EARLIER;
    user = OnlineUser{either(answer, "localId", "user_id"), name.empty() ? read::text(answer, "displayName") : name,
                      email.empty() ? read::text(answer, "email") : email};
    Json file{{"refresh", tokens.refresh},
              {"uid", user->uid},
              {"provider", user->provider},
              {"name", user->name},
              {"email", user->email}};
    security::securefile::write(FILE, file.dump()); // else they stay signed in for this run only
    engine::files::remove(BEGUN);
    return true;
}

// Tells `done` when `good` needn't go on.
using Good = std::function<void(const Json& answer)>;
void identity(const std::string& operation, const Json& body, Done done, Good good) {
    std::string base = settings::get("IDENTITY_URL");
    if (base.empty()) return later([=] { done(config::NOT_CONNECTED); });
    engine::net::send({.method = "POST",
                       .address = base + "/v1/accounts:" + operation + "?key=" + encode(settings::get("API_KEY")),
                       .headers = {{"Content-Type", "application/json"}},
                       .body = body.dump(-1, ' ', false, Json::error_handler_t::replace),
                       .timeout = 15},
                      [=](const engine::net::Answer& answer) {
                          if (!answered(answer.status)) return done("offline");
                          Json read = Json::parse(answer.body, nullptr, false);
                          if (answer.good()) return good(read.is_object() ? read : Json::object());
                          std::string message = read::text(read::field(read, "error"), "message");
                          if (message.empty()) message = "HTTP " + std::to_string(answer.status);
                          done(account::explain(message).value_or("Sign-in failed (" + message + ")"));
                      });
}

// Nobody waits for the answer.
void tell(const std::string& operation, const Json& body) {
    identity(
        operation, body, [](const Error&) {}, [](const Json&) {});
}

void refresh(const Json& file, Done done) {
    std::string base = settings::get("TOKEN_URL");
    if (base.empty()) return later([=] { done(config::NOT_CONNECTED); });
    engine::net::send(
        {.method = "POST",
         .address = base + "/v1/token?key=" + encode(settings::get("API_KEY")),
         .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
         .body = "grant_type=refresh_token&refresh_token=" + encode(read::text(file, "refresh", 4096)),
         .timeout = 15},
        [=, asked = session](const engine::net::Answer& answer) {
            Json read = Json::parse(answer.body, nullptr, false);
            if (answer.good() && !read::text(read, "id_token", 4096).empty())
                return done(keep(read, read::text(file, "name"), read::text(file, "email"), asked) ? "" : NOBODY);
            // An account is only lost when the service itself says so.
            bool refused = answer.status >= 400 && answer.status < 500 && answer.status != 429 &&
                           !read::field(read, "error").is_null();
            done(refused ? NOBODY : "offline");
        });
}

constexpr const char* NAMELESS = "Player";

Json credentials(const std::string& email, const std::string& password) {
    return {{"email", email}, {"password", password}, {"returnSecureToken", true}};
}

std::string loginOf(const std::string& nick) { return "/logins/" + account::key(nick); }

void writeLogin(const std::string& nick, const std::string& email, const std::string& password, const Json& answer,
                Answer done) {
    std::string salt = account::salt();
    engine::net::beside([=] { return account::seal(email, password, salt); },
                        [=](const std::string& sealed) {
                            Json record{{"uid", read::text(answer, "localId")},
                                        {"n", nick},
                                        {"s", salt},
                                        {"e", sealed},
                                        {"r", account::ROUNDS}};
                            open("PUT", loginOf(nick), &record, read::text(answer, "idToken", 4096), done);
                        });
}

std::string explained(const Error& error) {
    if (error != "denied") return error;
    return std::string("Rizidi's server isn't set up yet (its database rules, ") + config::SETUP + ").";
}

// `seal`: their login record is an old one.
void withEmail(const std::string& nick, const std::string& email, const std::string& password, bool seal,
               Done done) {
    identity("signInWithPassword", credentials(email, password), done, [=, asked = session](const Json& answer) {
        auto finish = [=](const std::string& name) { done(keep(answer, name, email, asked) ? "" : NOBODY); };
        if (!nick.empty()) {
            if (seal) writeLogin(nick, email, password, answer, {});
            return finish(nick);
        }
        open("GET", "/profiles/" + read::text(answer, "localId") + "/name", nullptr,
             read::text(answer, "idToken", 4096), [=](const Error&, const Json& profile) {
                 std::string name = read::text(profile);
                 if (!account::checkNick(name) && name != NAMELESS) {
                     writeLogin(name, email, password, answer, {}); // opens with this password from now on
                     return finish(name);
                 }
                 // The line broke when the account had just been made: the nickname may still be theirs.
                 name = read::text(answer, "displayName");
                 if (account::checkNick(name)) return finish(NAMELESS);
                 writeLogin(name, email, password, answer, [=](const Error& error, const Json&) {
                     if (!error.empty() && error != "denied") return done(error);
                     finish(error.empty() ? name : NAMELESS);
                 });
             });
    });
}

// The e-mail with which this phone has begun an account of that name, "" for none.
std::string begunBy(const std::string& nick) {
    Json begun = Json::parse(security::securefile::read(BEGUN).text.value_or(""), nullptr, false);
    return account::key(read::text(begun, "nick")) == account::key(nick) ? read::text(begun, "email") : "";
}

struct Newcomer {
    std::string nick, email, password;
    int asked = 0; // in which session
    Done done;
};

// `fresh`: the account was made just now.
void giveName(const Newcomer& who, const Json& answer, bool fresh) {
    Json mine{{"idToken", read::text(answer, "idToken", 4096)}};
    auto made = [=] {
        Json name = mine, mail = mine;
        name.update({{"displayName", who.nick}, {"returnSecureToken", false}});
        mail["requestType"] = "VERIFY_EMAIL";
        tell("update", name);
        tell("sendOobCode", mail);
        who.done(keep(answer, who.nick, who.email, who.asked) ? "" : NOBODY);
    };
    auto failed = [=](const Error& why) { // no account stays without its nickname
        if (fresh) tell("delete", mine);
        who.done(why == "denied" ? "That nickname was just taken. Pick another one." : why);
    };
    writeLogin(who.nick, who.email, who.password, answer, [=](const Error& error, const Json&) {
        if (error.empty()) return made();
        if (error != "offline") return failed(error);
        // It may have arrived all the same: then only its answer was lost.
        open("GET", loginOf(who.nick), nullptr, "", [=](const Error& unknown, const Json& record) {
            if (read::text(record, "uid") == read::text(answer, "localId")) return made();
            if (unknown.empty()) return failed(error);
            who.done(error); // the account stays: the next sign-in finds it
        });
    });
}

// The e-mail has an account. One without a nickname is what a broken line has left, and takes this one.
void goOn(const Newcomer& who) {
    auto stays = [=](const Error&) { who.done(*account::explain("EMAIL_EXISTS")); };
    identity("signInWithPassword", credentials(who.email, who.password), stays, [=](const Json& answer) {
        std::string name = read::text(answer, "displayName");
        open("GET", loginOf(account::checkNick(name) ? who.nick : name), nullptr, "",
             [=](const Error& unknown, const Json& record) {
                 bool has = read::text(record, "uid") == read::text(answer, "localId");
                 unknown.empty() && !has ? giveName(who, answer, false) : stays(unknown);
             });
    });
}

std::string trimmed(const std::string& text) { return std::string(engine::utf8::trim(text)); }

} // namespace

std::string token() { return tokens.id; }

bool remembered() { return !stored().is_null(); }

void signOut() {
    if (std::string mine = read::text(stored(), "refresh", 4096); !mine.empty())
        tell("signOut", {{"idToken", tokens.id}, {"refreshToken", mine}}); // no copy of it lets anybody in
    session++;
    tokens = {};
    user.reset();
    engine::files::remove(FILE);
}

void signIn(Done done) {
    if (user && !tokens.id.empty() && engine::clock::seconds() < tokens.expiry) return done("");
    if (settings::get("DATABASE_URL").empty()) return later([=] { done(config::NOT_CONNECTED); });
    Json file = stored();
    if (file.is_null()) return later([=] { done(NOBODY); });
    refresh(file, std::move(done));
}

void renew(Done done) {
    tokens.expiry = 0;
    signIn(std::move(done));
}

void register_(const std::string& typedNick, const std::string& typedEmail, const std::string& password,
               Done done) {
    std::string nick = trimmed(typedNick), email = trimmed(typedEmail);
    std::optional<std::string> wrong = account::checkNick(nick);
    if (!wrong && !account::isEmail(email)) wrong = account::explain("INVALID_EMAIL");
    if (!wrong) wrong = account::checkPassword(password);
    if (wrong) return later([=] { done(*wrong); });

    const Newcomer who{nick, email, password, session, done};
    open("GET", loginOf(nick), nullptr, "", [=](const Error& error, const Json& taken) {
        if (!error.empty()) return done(explained(error));
        if (!taken.is_null()) { // perhaps by this player, who hasn't heard of it
            if (begunBy(nick) == email) return net::login(nick, password, done);
            return done("That nickname is taken. Pick another one.");
        }
        Json body = credentials(email, password);
        body["displayName"] = nick;
        security::securefile::write(BEGUN, Json{{"nick", nick}, {"email", email}}.dump());
        auto refused = [=](const Error& why) { why == account::explain("EMAIL_EXISTS") ? goOn(who) : done(why); };
        identity("signUp", body, refused, [=](const Json& answer) { giveName(who, answer, true); });
    });
}

void login(const std::string& typed, const std::string& password, Done done) {
    std::string name = trimmed(typed);
    std::string wrong;
    bool email = name.find('@') != std::string::npos;
    if (name.empty() || password.empty())
        wrong = "Enter your nickname and your password.";
    else if (!email && account::checkNick(name))
        wrong = "Wrong nickname or password.";
    if (!wrong.empty()) return later([=] { done(wrong); });
    if (email) return withEmail("", name, password, false, std::move(done));

    open("GET", loginOf(name), nullptr, "", [=](const Error& error, const Json& record) {
        if (!error.empty()) return done(explained(error));
        if (record.is_null()) {
            std::string begun = begunBy(name), nobody = "There is no player called " + name + ".";
            if (begun.empty()) return done(nobody);
            return withEmail("", begun, password, false, [=](const Error& error) {
                done(error == account::explain("INVALID_PASSWORD") ? nobody : error);
            });
        }
        int rounds = int(std::clamp<int64_t>(read::whole(record, "r"), 0, INT_MAX));
        std::string sealed = read::text(record, "e", 2048), salt = read::text(record, "s"),
                    nick = read::text(record, "n");
        if (account::checkNick(nick)) nick = name;
        engine::net::beside([=] { return account::open(sealed, password, salt, rounds).value_or(""); },
                            [=](const std::string& found) {
                                if (!found.empty())
                                    return withEmail(nick, found, password, rounds < account::ROUNDS, done);
                                done("Wrong nickname or password. (After a password reset, sign in once with your "
                                     "email.)");
                            });
    });
}

void resetPassword(const std::string& typed, Done done) {
    std::string email = trimmed(typed);
    if (!account::isEmail(email)) return later([=] { done("Enter the email you registered with."); });
    auto answered = [=](const Error& error) { // nobody learns whose e-mail has an account
        done(error == account::explain("EMAIL_NOT_FOUND") ? "" : error);
    };
    identity("sendOobCode", {{"requestType", "PASSWORD_RESET"}, {"email", email}}, answered,
             [=](const Json&) { done(""); });
}

void verifyEmail(Done done) {
    signIn([=](const Error& error) {
        if (!error.empty()) return done(error);
        identity("sendOobCode", {{"requestType", "VERIFY_EMAIL"}, {"idToken", tokens.id}}, done,
                 [=](const Json&) { done(""); });
    });
}

} // namespace game::online::net
