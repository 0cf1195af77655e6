#include "online/firebase_packs.h"

#include "core/game.h"
#include "core/security/securefile.h"
#include "core/settings.h"
#include "engine/base/files.h"
#include "engine/net.h"
#include "engine/time.h"
#include "online/config.h"
#include "online/net.h"
#include "online/pack_rules.h"
#include "online/read.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <memory>

namespace game::firebase_packs {

namespace {

namespace read = online::read;
using online::net::encode;
using online::net::later;
using read::Json;

constexpr const char* FILE = "firebase-auth.json";
constexpr double TIMEOUT = 15; // seconds

std::string token, refresh, uid;
using SignedIn = std::function<void(const std::string& error)>;
std::vector<SignedIn> signingIn; // they all wait for the same one

struct Key {
    std::string text, error;
};
Key findKey() {
    if (std::string key = settings::get("API_KEY"); !key.empty()) return {key, ""};
    constexpr const char* RESOURCE = "resources:google-services.json";
    if (!engine::files::exists(RESOURCE)) return {"", "google-services.json is missing from the app resources"};
    Json services = Json::parse(engine::files::read(RESOURCE).value_or(""), nullptr, false);
    if (!services.is_object()) return {"", "Could not read google-services.json"};
    auto first = [](const Json& list) { return list.is_array() && !list.empty() ? list[0] : Json(); };
    std::string key =
        read::text(first(read::field(first(read::field(services, "client")), "api_key")), "current_key");
    return {key, key.empty() ? "Firebase API key is missing from google-services.json" : ""};
}

std::string status(const engine::net::Answer& answer) {
    return answer.arrived() ? std::to_string(answer.status) : "network error";
}

void endSignIn(const std::string& error) {
    for (const SignedIn& done : std::exchange(signingIn, {})) done(error);
}

void keep(const std::string& id, const std::string& fresh, const std::string& who) {
    token = id;
    if (!fresh.empty()) refresh = fresh;
    if (!who.empty()) uid = who;
    security::securefile::write(FILE, Json{{"idToken", token}, {"refreshToken", refresh}, {"localId", uid}}.dump());
    endSignIn("");
}

void refuse(const engine::net::Answer& answer) {
    endSignIn("Firebase anonymous sign-in failed (HTTP " + status(answer) + ")");
}

void signUp(const std::string& key) {
    engine::net::send({.method = "POST",
                       .address = settings::get("IDENTITY_URL") + "/v1/accounts:signUp?key=" + encode(key),
                       .headers = {{"Content-Type", "application/json"}},
                       .body = R"({"returnSecureToken":true})",
                       .timeout = TIMEOUT},
                      [](const engine::net::Answer& answer) {
                          Json body = Json::parse(answer.body, nullptr, false);
                          std::string id = answer.good() ? read::text(body, "idToken", 4096) : "";
                          if (id.empty()) return refuse(answer);
                          keep(id, read::text(body, "refreshToken", 4096), read::text(body, "localId", 128));
                      });
}

void signIn(SignedIn done) {
    if (settings::get("DATABASE_URL").empty()) return later([=] { done(online::config::NOT_CONNECTED); });
    if (!token.empty() && !uid.empty()) return done("");
    signingIn.push_back(std::move(done));
    if (signingIn.size() > 1) return;
    Key key = findKey();
    if (!key.error.empty()) return later([=] { endSignIn(key.error); });

    security::securefile::SecureFile file = security::securefile::read(FILE);
    Json stored = file.info.ok() && file.text ? Json::parse(*file.text, nullptr, false) : Json();
    std::string old = read::text(stored, "refreshToken", 4096), owner = read::text(stored, "localId", 128);
    if (old.empty()) return signUp(key.text);
    engine::net::send({.method = "POST",
                       .address = settings::get("TOKEN_URL") + "/v1/token?key=" + encode(key.text),
                       .headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                       .body = "grant_type=refresh_token&refresh_token=" + encode(old),
                       .timeout = TIMEOUT},
                      [=](const engine::net::Answer& answer) {
                          Json body = Json::parse(answer.body, nullptr, false);
                          std::string id = answer.good() ? read::text(body, "id_token", 4096) : "";
                          std::string fresh = read::text(body, "refresh_token", 4096),
                                      who = read::text(body, "user_id");
                          if (!id.empty()) return keep(id, fresh.empty() ? old : fresh, who.empty() ? owner : who);
                          // A new account has no record on the board: only for one that is really gone.
                          bool refused = answer.status >= 400 && answer.status < 500 && answer.status != 429;
                          refused ? signUp(key.text) : refuse(answer);
                      });
}

using Answer = std::function<void(const std::string& error, const Json& value)>;
void get(const std::string& path, const std::string& query, Answer done, bool again = true) {
    signIn([=](const std::string& error) {
        if (!error.empty()) return done(error, {});
        engine::net::send(
            {.address = settings::get("DATABASE_URL") + path + ".json?" + query + "&auth=" + encode(token),
             .timeout = TIMEOUT},
            [=, used = token](const engine::net::Answer& answer) {
                if (answer.status == 401 && again) { // the token lasts an hour
                    if (token == used) token.clear();
                    return get(path, query, done, false);
                }
                if (!answer.good()) return done("Firebase request failed (HTTP " + status(answer) + ")", {});
                Json value = Json::parse(answer.body, nullptr, false);
                if (value.is_discarded()) value = nullptr;
                done("", value);
            });
    });
}

// What stands on the board or over a pack is signed by a player of Rizidi.
void asPlayer(std::function<void(const std::string& error, const std::string& uid)> work) {
    online::net::signIn([=](const std::string& error) {
        work(error, error.empty() && online::net::user ? online::net::user->uid : "");
    });
}

std::vector<PackRecord> packs; // as last listed

std::vector<PackArtist> artistList(const Json& pack) {
    std::vector<std::pair<double, PackArtist>> found; // by key: numbers first
    read::each(read::field(pack, "artists"), [&](const std::string& key, const Json& artist) {
        if (!artist.is_object()) return;
        double number = std::numeric_limits<double>::max();
        const char* end = key.data() + key.size();
        if (std::from_chars(key.data(), end, number).ptr != end) number = std::numeric_limits<double>::max();
        found.push_back({number,
                         {read::text(artist, "nick", online::pack_rules::LONGEST_NAME),
                          std::max<int64_t>(0, read::whole(artist, "price"))}});
    });
    std::ranges::stable_sort(found, {}, [](const auto& entry) { return entry.first; });
    std::vector<PackArtist> artists;
    for (auto& [place, artist] : found) artists.push_back(std::move(artist));
    return artists;
}

} // namespace

void listPublic(bool more, std::function<void(const std::string&, const std::vector<PackRecord>&, bool)> done) {
    constexpr size_t PAGE = 20;
    std::string query = "orderBy=%22$key%22&limitToLast=" + std::to_string(PAGE);
    if (more && !packs.empty()) query += "&endAt=%22" + encode(packs.back().id) + "%22"; // with that one
    get("/publicPacks", query, [=](const std::string& error, const Json& branch) {
        if (!more) packs.clear();
        std::vector<PackRecord> page;
        read::each(branch, [&](const std::string& id, const Json& pack) {
            if (pack.is_object() && listed(id).id.empty())
                page.push_back({id, read::text(pack, "name", 200), read::text(pack, "author", 200),
                                artistList(pack), online::pack_rules::problem(pack)});
        });
        std::ranges::sort(page, std::greater(), &PackRecord::id); // they begin with their time
        std::ranges::move(page, std::back_inserter(packs));
        done(error, packs, !page.empty() && branch.size() >= PAGE);
    });
}

PackRecord listed(const std::string& id) {
    auto found = std::ranges::find(packs, id, &PackRecord::id);
    return found == packs.end() ? PackRecord{} : *found;
}

void submit(const std::string& name, const std::string& author, const std::vector<PackArtist>& artists,
            std::function<void(const std::string&, const std::string&)> done) {
    Json list = Json::array();
    for (const PackArtist& artist : artists) list.push_back({{"nick", artist.nick}, {"price", artist.price}});
    std::string problem = online::pack_rules::problem({{"artists", list}});
    if (!problem.empty()) return later([=] { done(problem, ""); });
    asPlayer([=](const std::string& error, const std::string& me) {
        if (!error.empty()) return done(error, "");
        online::net::post(
            "/publicPacks",
            {{"name", name},
             {"author", author},
             {"ownerUid", me},
             {"artists", list},
             {"status", "approved"},
             {"createdAt", online::net::TIMESTAMP}},
            [=](const std::string& error, const Json& answer) { done(error, read::text(answer, "name")); });
    });
}

std::string cleanName(const std::string& name) {
    std::string text;
    for (char c : name) {
        bool blank = (unsigned char)c <= 32 || c == 127;
        if (!blank)
            text += c;
        else if (!text.empty() && text.back() != ' ')
            text += ' ';
    }
    text = engine::utf8::cut(engine::utf8::trim(text), 24);
    text = engine::utf8::trim(text);
    return text.empty() ? "Unknown artist" : text;
}

void submitCareer(const std::string& name, double score, const std::string& tier, int year, int week,
                  Written done) {
    asPlayer([=](const std::string& error, const std::string& me) {
        if (!error.empty()) return done(error, false);
        online::net::get("/leaderboard/" + me, "", [=](const std::string& error, const Json& stored) {
            if (!error.empty()) return done(error, false);
            if (stored.is_object() && read::number(stored, "score") >= score) return done("", false);
            online::net::put("/leaderboard/" + me,
                             {{"name", cleanName(name)},
                              {"ownerUid", me},
                              {"score", score},
                              {"tier", tier.empty() ? "UNKNOWN" : tier},
                              {"year", year},
                              {"week", week},
                              {"updatedAt", online::net::TIMESTAMP}},
                             [=](const std::string& error, const Json&) { done(error, error.empty()); });
        });
    });
}

void listLeaderboard(
    std::function<void(const std::string&, const std::vector<LeaderboardRecord>&, const std::string&)> done) {
    auto answered = [=](const std::string& error, const Json& branch) {
        std::vector<LeaderboardRecord> records;
        read::each(branch, [&](const std::string& who, const Json& record) {
            if (record.is_object())
                records.push_back(
                    {.uid = who,
                     .name = cleanName(read::text(record, "name", 200)),
                     .tier = read::text(record, "tier", 64),
                     .score = std::clamp(read::number(record, "score"), 0.0, online::pack_rules::HIGHEST_SCORE),
                     .year = int(std::clamp<int64_t>(read::whole(record, "year"), 0, 9999)),
                     .week = int(std::clamp<int64_t>(read::whole(record, "week"), 0, 99))});
        });
        std::ranges::sort(records, {}, [](const LeaderboardRecord& r) { return std::pair(-r.score, r.name); });
        done(error, records, online::net::user ? online::net::user->uid : "");
    };
    // Who is signed in finds their own career there.
    asPlayer([=](const std::string&, const std::string&) {
        get("/leaderboard", "orderBy=%22score%22&limitToLast=50", answered);
    });
}

} // namespace game::firebase_packs
