#include "online/net.h"

#include "core/db/connection.h"
#include "core/game.h"
#include "core/settings.h"
#include "engine/app.h"
#include "engine/base/utf8.h"
#include "engine/net.h"
#include "engine/time.h"
#include "online/config.h"
#include "online/read.h"
#include "ui/phone_prefs.h"

#include <algorithm>

namespace game::online::net {

static constexpr double PROBE = 8, CALL = 15, TRANSFER = 120; // seconds

void later(std::function<void()> work) { engine::net::later(std::move(work)); }

void betweenWeeks(std::function<void()> work) {
    if (!globals.db || !globals.db->inTransaction()) return work();
    engine::after(
        100, [work = std::move(work)] { betweenWeeks(work); }, engine::Owner::NONE);
}

std::string encode(const std::string& text) {
    std::string encoded;
    for (unsigned char c : text) {
        if (std::isalnum(c) && c < 128)
            encoded += char(c);
        else if (c == '-' || c == '_' || c == '.' || c == '~')
            encoded += char(c);
        else
            for (char part : {'%', "0123456789ABCDEF"[c >> 4], "0123456789ABCDEF"[c & 15]}) encoded += part;
    }
    return encoded;
}

static const Error EXPIRED = "expired"; // the token, and nothing was done

bool answered(int status) { return status != 0 && (status < 502 || status > 504); }

Error failure(const Reply& reply, const std::string& call) {
    if (!answered(reply.status)) return "offline";
    if (reply.status >= 200 && reply.status < 300) return "";
    Json body = Json::parse(reply.body, nullptr, false);
    const Json& error = read::field(body, "error");
    std::string message = read::text(error, "message");
    if (!call.empty()) {
        if (reply.status == 402 || engine::utf8::lower(message).find("billing") != std::string::npos)
            return "storage-plan";
        if ((reply.status == 404 && call == "Upload") || message == "Not Found.") return "storage-missing";
    }
    std::string detail = error.is_object() ? message : read::text(error);
    if (reply.status == 401 && detail.find("token") != std::string::npos) return EXPIRED;
    if (reply.status == 401 || reply.status == 403) return "denied";
    if (reply.status == 507 && !detail.empty()) return detail; // no room for a save
    if (detail.empty()) detail = "HTTP " + std::to_string(reply.status);
    return (call.empty() ? "request" : call) + " failed (" + detail + ")";
}

// Keys come from other players, too: nothing but plain names may choose the place that is read or written.
static bool plain(const std::string& path) {
    bool slash = true; // nothing stands before the first name
    for (char c : path) {
        bool name = std::isalnum((unsigned char)c) || c == '_' || c == '-';
        if ((c == '/' && slash) || (c != '/' && !name)) return false;
        slash = c == '/';
    }
    return !slash;
}
static bool sendable(const std::string& method, const std::string& path, const Json* value) {
    if (path != "/") return path.starts_with("/") && plain(path.substr(1));
    if (method != "PATCH" || !value || !value->is_object()) return method == "GET";
    return std::ranges::all_of(value->items(), [](const auto& item) { return plain(item.key()); });
}

void open(const std::string& method, const std::string& path, const Json* value, const std::string& token,
          Answer done) {
    if (!done) done = [](const Error&, const Json&) {};
    std::string base = settings::get("DATABASE_URL");
    Error wrong = base.empty()                                               ? config::NOT_CONNECTED
                  : !sendable(method, path.substr(0, path.find('?')), value) ? "request failed (not a path)"
                                                                             : "";
    if (!wrong.empty()) return later([=] { done(wrong, {}); });
    size_t question = path.find('?');
    std::string address = base + path.substr(0, question) + ".json";
    if (!token.empty()) address += "?auth=" + encode(token);
    if (question != std::string::npos) address += (token.empty() ? "?" : "&") + path.substr(question + 1);
    engine::net::send({.method = method,
                       .address = address,
                       .headers = {{"Content-Type", "application/json"}},
                       .body = value ? value->dump(-1, ' ', false, Json::error_handler_t::replace) : "",
                       .timeout = CALL},
                      [done](const engine::net::Answer& answer) {
                          Error error = failure({answer.status, answer.body});
                          Json value = error.empty() ? Json::parse(answer.body, nullptr, false) : Json();
                          if (value.is_discarded()) value = nullptr;
                          done(error, value);
                      });
}

static void call(const std::string& method, const std::string& path, std::shared_ptr<const Json> value,
                 Answer done) {
    if (!done) done = [](const Error&, const Json&) {};
    signIn([=](const Error& error) {
        if (!error.empty()) return later([=] { done(error, {}); });
        open(method, path, value.get(), token(), [=](const Error& error, const Json& answer) {
            if (error != EXPIRED) return done(error, answer);
            // Also before its time, such as when the server has been started anew.
            renew([=](const Error& error) {
                if (!error.empty()) return done(error, {});
                open(method, path, value.get(), token(), [=](const Error& error, const Json& answer) {
                    done(error == EXPIRED ? "denied" : error, answer);
                });
            });
        });
    });
}

void get(const std::string& path, const std::string& query, Answer done) {
    call("GET", query.empty() ? path : path + "?" + query, nullptr, std::move(done));
}
void put(const std::string& path, const Json& value, Answer done) {
    call("PUT", path, std::make_shared<Json>(value), std::move(done));
}
void patch(const std::string& path, const Json& fields, Answer done) {
    call("PATCH", path, std::make_shared<Json>(fields), std::move(done));
}
void post(const std::string& path, const Json& value, Answer done) {
    call("POST", path, std::make_shared<Json>(value), std::move(done));
}
void delete_(const std::string& path, Answer done) { call("DELETE", path, nullptr, std::move(done)); }

void reachable(std::function<void(bool, const std::string&)> done) {
    using ui::phone_prefs::on;
    std::string base = settings::get("DATABASE_URL"), why;
    if (base.empty()) why = config::NOT_CONNECTED;
    if (!on("wifi") && !on("cellular")) why = "radios";
    if (on("airplane")) why = "airplane";
    if (!why.empty()) return later([=] { done(false, why); });
    engine::net::send({.address = base + "/.json?shallow=true&limitToFirst=1", .timeout = PROBE},
                      [done](const engine::net::Answer& answer) {
                          answered(answer.status) ? done(true, "") : done(false, "offline");
                      });
}

static void transfer(engine::net::Request request, const std::string& name, Done done) {
    signIn([=](const Error& error) mutable {
        std::string base = settings::get("STORAGE_URL"), bucket = settings::get("STORAGE_BUCKET");
        Error wrong = base.empty() || bucket.empty() ? config::NOT_CONNECTED : error;
        if (!wrong.empty()) return later([=] { done(wrong); });
        request.address = base + "/v0/b/" + encode(bucket) + "/o" + request.address;
        request.headers.emplace_back("Authorization", "Firebase " + token());
        engine::net::send(request, [=](const engine::net::Answer& answer) {
            done(failure({answer.status, answer.body}, name));
        });
    });
}

void upload(const std::string& object, const std::string& file, Done done) {
    transfer({.method = "POST",
              .address = "?uploadType=media&name=" + encode(object),
              .headers = {{"Content-Type", "application/octet-stream"}},
              .upload = file,
              .timeout = TRANSFER},
             "Upload", std::move(done));
}
void download(const std::string& object, const std::string& file, Done done) {
    transfer({.address = "/" + encode(object) + "?alt=media", .download = file, .timeout = TRANSFER}, "Download",
             std::move(done));
}

} // namespace game::online::net
