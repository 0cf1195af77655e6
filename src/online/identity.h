// Accounts of Rizidi, and who is signed in. Players sign in by nickname or e-mail; their tokens lie encrypted in
// the documents. Answers come later, on the event thread; an error is a word or a sentence for the player, "" when
// it went well: "offline", "denied", "signin-needed", or what config::NOT_CONNECTED says.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace game::online::net {

using Error = std::string;
using Done = std::function<void(const Error& error)>;

struct OnlineUser {
    std::string uid, name, email; // `name`: the nickname
    std::string provider = "rizidi";
};
inline std::optional<OnlineUser> user; // who is signed in

// After these three `user` is set when there was no error.
void register_(const std::string& nick, const std::string& email, const std::string& password, Done done);
void login(const std::string& nickOrEmail, const std::string& password, Done done);
void signIn(Done done); // with what is remembered; answers at once while the token is valid

void renew(Done done); // the same with a new token in any case
void resetPassword(const std::string& email, Done done);
void verifyEmail(Done done);
bool remembered(); // somebody has signed in on this phone
void signOut();

std::string token(); // of who is signed in, for the calls of `net`; never logged or shown

} // namespace game::online::net
