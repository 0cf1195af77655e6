// The one way to the hosted services: a tree of JSON values that all players share, read and written by path, and a
// store for files.
//
//     net::get("/profiles/" + uid, "", [](const net::Error& error, const net::Json& profile) { ... });
//
// Paths consist of letters, digits, "_" and "-" between slashes; others are never sent, whoever supplied them.
#pragma once

#include "online/identity.h"
#include "online/rizidi_rules.h"

namespace game::online::net {

using rizidi_rules::Json, rizidi_rules::TIMESTAMP, rizidi_rules::INCREMENT;
using Answer = std::function<void(const Error& error, const Json& value)>; // null where there is nothing

// `why`: "airplane", "radios", "offline" or config::NOT_CONNECTED.
void reachable(std::function<void(bool, const std::string& why)> done);

void get(const std::string& path, const std::string& query, Answer done);
void put(const std::string& path, const Json& value, Answer done = {});
void patch(const std::string& path, const Json& fields, Answer done = {}); // at "/" the names of fields are paths
void post(const std::string& path, const Json& value, Answer done = {});   // answers {"name": the new key}
void delete_(const std::string& path, Answer done = {});

// Calls without an account, or with the token of one that is only being made.
void open(const std::string& method, const std::string& path, const Json* value, const std::string& token,
          Answer done);

std::string encode(const std::string& text); // for addresses

// Files of the documents.
void upload(const std::string& object, const std::string& file, Done done);
void download(const std::string& object, const std::string& file, Done done);

void later(std::function<void()> work); // on the event thread, never from within the call
// At once, or when the week that runs in the open save has ended: for what must not be undone with it.
void betweenWeeks(std::function<void()> work);

// Not when a web server in front of the services says that it can't reach them: they may be back in a moment.
bool answered(int status);

// What an answer says went wrong, "" for nothing. `call` names a call to the file store.
struct Reply {
    int status = 0;
    std::string body;
};
Error failure(const Reply& reply, const std::string& call = {});

} // namespace game::online::net
