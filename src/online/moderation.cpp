#include "online/moderation.h"

#include "engine/time.h"
#include "online/account.h"
#include "online/config.h"
#include "online/net.h"
#include "online/read.h"
#include "online/store.h"

#include <algorithm>

namespace game::online::admin {

using engine::utf8::cutBytes;
using net::Error;
using net::Json;

namespace {

net::Answer passOn(Done done) {
    return [done = std::move(done)](const Error& error, const Json&) {
        if (done) done(error);
    };
}

int64_t milliseconds() { return engine::clock::seconds() * 1000; }

Sanction readSanction(const std::string& uid, const Json& record) {
    return {.uid = uid,
            .name = read::text(record, "name", 64),
            .reason = read::text(record, "reason", 120),
            .by = read::text(record, "by", 128),
            .until = read::whole(record, "until"),
            .ts = read::whole(record, "ts")};
}

void punish(const char* branch, const std::string& uid, const std::string& name, std::optional<int> minutes,
            const std::string& reason, Done done) {
    net::put(std::string("/") + branch + "/" + uid,
             {{"until", minutes ? milliseconds() + int64_t(*minutes) * 60000 : FOREVER},
              {"reason", cutBytes(reason, 120)},
              {"by", net::user ? net::user->uid : ""},
              {"name", cutBytes(name, 64)},
              {"ts", net::TIMESTAMP}},
             passOn(std::move(done)));
}

std::string withoutBlanks(const std::string& text) {
    std::string kept;
    for (char c : text)
        if (!std::isspace((unsigned char)c)) kept += c;
    return kept;
}

void profileOf(const std::string& uid, const Got<std::optional<Profile>>& done) {
    store::forget(uid); // an admin sees what is there now
    store::player(uid, [=](const Error& error, const std::optional<Profile>& profile) {
        done(error.empty() && !profile ? "That player has no Rizidi profile yet." : error, profile);
    });
}

void findByCode(const std::string& name, const Got<std::optional<Profile>>& done) {
    std::string code;
    for (char c : engine::utf8::upper(name))
        if ((c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9')) code += c;
    if (code.size() != 6) return done("No player called " + name + ".", std::nullopt);
    net::get("/codes/" + code, "", [=](const Error& error, const Json& owner) {
        if (!error.empty()) return done(error, std::nullopt);
        if (!owner.is_string())
            return done("No player called " + name + " and no friend code " + code + ".", std::nullopt);
        profileOf(read::text(owner, 128), done);
    });
}

} // namespace

bool is(const std::string& uid) { return set.contains(uid); }
bool amI() { return net::user && is(net::user->uid); }

void load(Done done) {
    net::get("/admins", "", [=](const Error& error, const Json& branch) {
        if (error.empty()) {
            set.clear();
            read::each(branch, [](const std::string& uid, const Json& value) {
                if (value == Json(true)) set.insert(uid);
            });
        }
        if (done) done(error);
    });
}

// Nobody makes themselves one: the server names the first.
void claim(std::function<void()> done) { done(); }

bool active(const Sanction& sanction) { return sanction.until > milliseconds(); }

std::string untilText(const Sanction& sanction) {
    if (sanction.until >= FOREVER) return "permanently";
    return "until " + engine::clock::text("%H:%M, %d %b", sanction.until / 1000);
}

void status(
    const std::string& uid,
    std::function<void(const Error&, const std::optional<Sanction>&, const std::optional<Sanction>&)> done) {
    auto inForce = [=](const Json& record) {
        Sanction sanction = readSanction(uid, record);
        return active(sanction) ? std::optional(sanction) : std::nullopt;
    };
    net::get("/bans/" + uid, "", [=](const Error& error, const Json& ban) {
        if (!error.empty()) return done(error, {}, {});
        net::get("/mutes/" + uid, "", [=](const Error& error, const Json& mute) {
            if (!error.empty()) return done(error, {}, {});
            done("", inForce(ban), inForce(mute));
        });
    });
}

void ban(const std::string& uid, const std::string& name, std::optional<int> minutes, const std::string& reason,
         Done done) {
    punish("bans", uid, name, minutes, reason, std::move(done));
}
void mute(const std::string& uid, const std::string& name, std::optional<int> minutes, const std::string& reason,
          Done done) {
    punish("mutes", uid, name, minutes, reason, std::move(done));
}
void unban(const std::string& uid, Done done) { net::delete_("/bans/" + uid, passOn(std::move(done))); }
void unmute(const std::string& uid, Done done) { net::delete_("/mutes/" + uid, passOn(std::move(done))); }

void sanctions(const std::string& branch, Got<std::vector<Sanction>> done) {
    net::get("/" + branch, "", [=](const Error& error, const Json& records) {
        std::vector<Sanction> found;
        read::each(records, [&](const std::string& uid, const Json& record) {
            if (Sanction sanction = readSanction(uid, record); active(sanction)) found.push_back(sanction);
        });
        std::ranges::stable_sort(found, std::greater(), &Sanction::ts);
        done(error, found);
    });
}

void reports(Got<std::vector<Report>> done) {
    net::get("/reports", "", [=](const Error& error, const Json& branch) {
        std::vector<Report> found;
        read::each(branch, [&](const std::string& id, const Json& record) {
            found.push_back({.id = id,
                             .by = read::text(record, "by", 128),
                             .about = read::text(record, "about", 128),
                             .text = read::text(record, "text", 300),
                             .where = read::text(record, "where", 16),
                             .ts = read::whole(record, "ts")});
        });
        std::ranges::sort(found, std::greater(), &Report::id);
        done(error, found);
    });
}
void dismiss(const std::string& id, Done done) { net::delete_("/reports/" + id, passOn(std::move(done))); }

void deleteMessage(const std::string& id, const std::string& room, Done done) {
    bool general = room.empty() || room == "general";
    net::delete_((general ? "/lobby/" : "/rooms/" + room + "/") + id, passOn(std::move(done)));
}
void clearLobby(Done done) { net::delete_("/lobby", passOn(std::move(done))); }

void announcement(Got<std::string> done) {
    net::get("/announce", "",
             [=](const Error& error, const Json& record) { done(error, read::text(record, "text", 300)); });
}

void announce(const std::string& text, Done done) {
    std::string trimmed(engine::utf8::trim(text));
    if (trimmed.empty()) return net::delete_("/announce", passOn(std::move(done)));
    net::put("/announce",
             {{"text", cutBytes(trimmed, 300)}, {"by", net::user ? net::user->uid : ""}, {"ts", net::TIMESTAMP}},
             passOn(std::move(done)));
}

void find(const std::string& text, Got<std::optional<Profile>> done) {
    std::string name = withoutBlanks(text);
    if (name.empty()) return net::later([=] { done("Type a nickname or a friend code.", std::nullopt); });
    if (account::checkNick(name)) return net::later([=] { findByCode(name, done); });
    net::get("/logins/" + account::key(name), "", [=](const Error&, const Json& record) {
        std::string uid = read::text(record, "uid", 128);
        uid.empty() ? findByCode(name, done) : profileOf(uid, done);
    });
}

void removePicture(const std::string& uid, Done done) {
    net::delete_("/avatars/" + uid, [=](const Error& error, const Json&) {
        if (!error.empty()) return done(error);
        store::forget(uid);
        net::patch("/profiles/" + uid, Json::object({{"avatarV", 0}}), passOn(done));
    });
}
void clearStatus(const std::string& uid, Done done) {
    store::forget(uid);
    net::patch("/profiles/" + uid, Json::object({{"status", ""}}), passOn(std::move(done)));
}

void setAdmin(const std::string& uid, bool on, Done done) {
    auto answered = [=](const Error& error, const Json&) {
        if (error.empty() && on) set.insert(uid);
        if (error.empty() && !on) set.erase(uid);
        done(error);
    };
    on ? net::put("/admins/" + uid, true, answered) : net::delete_("/admins/" + uid, answered);
}

void overview(std::function<void(const Counts&)> done) {
    auto counts = std::make_shared<Counts>();
    auto waiting = std::make_shared<int>(5);
    auto counted = [=] {
        if (--*waiting == 0) done(*counts);
    };
    for (auto [branch, count] : {std::pair("/profiles", &Counts::players), std::pair("/admins", &Counts::admins),
                                 std::pair("/reports", &Counts::reports), std::pair("/lobby", &Counts::lobby)})
        net::get(branch, "shallow=true", [=, count = count](const Error&, const Json& keys) {
            (*counts).*count = int(keys.size());
            counted();
        });
    sanctions("bans", [=](const Error&, const std::vector<Sanction>& bans) {
        counts->bans = int(bans.size());
        counted();
    });
}

} // namespace game::online::admin
