#include "backend/backend.h"

#include "core/security/crypto.h"
#include "engine/base/utf8.h"
#include "online/config.h"
#include "online/market_build.h"
#include "online/market_rules.h"

#include <algorithm>
#include <arpa/inet.h>
#include <chrono>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

namespace backend {

namespace {

namespace crypto = game::security::crypto;
namespace rules = game::online::rizidi_rules;
namespace market = game::online::market_rules;
namespace build = game::online::market::build;
namespace config = game::online::config;

constexpr int64_t TOKEN_LASTS = 3600'000, FORGET_TRIES = 300'000;  // milliseconds
constexpr int64_t PACE = 30'000, HOUR = 3600'000, DAY = 24 * HOUR; // milliseconds
constexpr size_t MOST_POSTS = 30, MOST_MAILS = 1000, MOST_KEPT = 1000;
constexpr size_t MOST_TRIES = 10, MOST_BYTES = 160'000, MOST_CHUNK = 530'000, MOST_FORM = 16'000;
constexpr size_t MOST_A_DAY = 20'000'000; // bytes that an account writes beside its saves
constexpr size_t MOST_CHANGES = 100;      // in one request: each is compared with all others
constexpr int MOST_HASHED = 16;           // passwords at a time: they take all of the processor
constexpr size_t MOST_ACCOUNTS = 50;      // from one address in an hour
constexpr size_t OLD_LINES = 64 << 20;    // bytes that the file may hold of what has changed since
constexpr size_t MOST_LISTS = 200;        // whose text is kept
constexpr int ROUNDS = 210'000;
// Of one account's saves: the largest one, and the one that takes its place.
constexpr size_t MOST_SAVED = 2 * config::SAVE_CHUNKS * MOST_CHUNK;
constexpr size_t MOST_SENT_A_DAY = 10 * MOST_SAVED; // from one account or address, since the file grows by it
constexpr size_t LONGEST_LINE = 1 << 20;            // of the file, where a record is no longer by itself
constexpr const char* SLOW = "Slow down a little.";

std::string hashed(const std::string& password, const std::string& salt) {
    return crypto::hex(crypto::slow(password, salt, ROUNDS));
}

Response json(const Json& value, int status = 200) {
    return {status, value.dump(-1, ' ', false, Json::error_handler_t::replace)};
}
Response wrong(const std::string& message, int status = 400) {
    return json({{"error", {{"code", status}, {"message", message}}}}, status);
}

std::string text(const Json& record, const std::string& name) {
    const Json& value = get(record, {name});
    return value.is_string() ? value.get<std::string>() : "";
}

std::string shownName(const Json& body) { return engine::utf8::cutBytes(text(body, "displayName"), 64); }

std::string lower(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

// Whose request it is, as the web server in front has seen it: "" where there is none. Whoever has one IPv6 address
// has all of a household's network.
std::string addressOf(const Request& request) {
    auto header = request.headers.find("x-forwarded-for");
    if (header == request.headers.end()) return "";
    std::string address = header->second.substr(header->second.rfind(' ') + 1);
    in6_addr parts;
    bool net = inet_pton(AF_INET6, address.c_str(), &parts) == 1 && !IN6_IS_ADDR_V4MAPPED(&parts);
    return net ? crypto::hex({reinterpret_cast<char*>(&parts), 7}) : address;
}

bool isEmail(const std::string& email) {
    size_t at = email.find('@');
    auto seen = [](unsigned char c) {
        return c > 32 && c != 127;
    }; // a line break would fake one in the mails' list
    return email.size() < 255 && std::ranges::all_of(email, seen) && at != std::string::npos && at > 0 &&
           email.find('.', at + 2) != std::string::npos;
}

} // namespace

Backend::Backend(const Options& options) : options_(options) {
    load();
    for (const std::string& nick : options.admins)
        if (!setAdmin(nick, true)) std::fprintf(stderr, "Nobody is called %s yet\n", nick.c_str());
    server_ =
        std::make_unique<HttpServer>(options.port, [this](const Request& request) { return handle(request); });
}
Backend::~Backend() {
    server_.reset();
    ending_ = true;
    if (writer_.joinable()) writer_.join();
    if (lock_ >= 0) close(lock_);
}

// ---- what is kept: a line for each request's changes. The file is written anew at every start, and when it has
// grown.

void Backend::load() {
    if (options_.file.empty()) return;
    auto stop = [&](const char* why) { throw std::runtime_error(options_.file + why); };
    umask(077); // it holds what players have written to each other
    lock_ = open((options_.file + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (lock_ < 0) stop(".lock can't be written");
    if (flock(lock_, LOCK_EX | LOCK_NB)) stop(" belongs to a server that is running");
    std::ifstream old(options_.file);
    if (!old && std::filesystem::exists(options_.file)) stop(" can't be read");
    bool any = false;
    for (std::string line; std::getline(old, line); any = true) {
        Json changes = Json::parse(line, nullptr, false); // the last line may have been cut off
        if (changes.is_array() && changes.size() == 2 && changes[0].is_string())
            changes = Json::array({changes}); // as it was written at first
        bool good = changes.is_array() && std::ranges::all_of(changes, [](const Json& change) {
                        return change.is_array() && change.size() == 2 && change[0].is_string();
                    });
        if (!good && !any) stop(" holds something else");
        if (good)
            for (const Json& change : changes) set(state_, split(change[0].get<std::string>()), change[1]);
    }
    if (old.bad()) stop(" can't be read");
    held_ = weight(state_);
    rewrite();
    if (!log_.is_open()) stop(".new can't be written");
    enlist({}, true);
}

// Whose an e-mail is, and which nickname a player has: nobody else waits while all accounts are searched.
void Backend::enlist(const Path& changed, bool there) {
    auto each = [&](const Path& branch, auto work) { // what the change is about
        size_t common = std::min(changed.size(), branch.size());
        if (!std::equal(branch.begin(), branch.begin() + long(common), changed.begin())) return;
        const Json& all = get(state_, branch);
        if (changed.size() > branch.size())
            work(changed[branch.size()], get(all, {changed[branch.size()]}));
        else if (all.is_object())
            for (const auto& [key, record] : all.items()) work(key, record);
    };
    auto note = [&](std::map<std::string, std::string>& list, const std::string& key, const std::string& value) {
        if (key.empty()) return;
        if (there)
            list[key] = value;
        else
            list.erase(key);
    };
    each({"accounts"},
         [&](const std::string& uid, const Json& account) { note(emails_, text(account, "email"), uid); });
    each({"db", "logins"},
         [&](const std::string& nick, const Json& login) { note(nicknames_, text(login, "uid"), nick); });
}

// Adds a change to a line of the file.
static void tell(std::string& line, const Path& path, const Json& value) {
    line += line.empty() ? "[[" : ",[";
    write(line, join(path), false);
    line += ',';
    write(line, value, false);
    line += ']';
}

static void split(const Json& value, const Path& path, std::vector<Path>& parts) { // into lines
    if (!value.is_object() || weight(value) < LONGEST_LINE) return parts.push_back(path);
    for (const auto& [key, child] : value.items()) {
        Path below = path;
        below.push_back(key);
        split(child, below, parts);
    }
}

// A million bytes at a time, and others go on in between: what they change is written to both files, and the last
// line counts.
void Backend::rewrite() {
    const std::string fresh = options_.file + ".new";
    std::unique_lock lock(mutex_);
    std::vector<Path> parts;
    split(state_, {}, parts);
    next_.open(fresh, std::ios::trunc);
    size_t since = 0;
    for (const Path& part : parts) {
        std::string line;
        tell(line, part, get(state_, part));
        next_ << line << "]\n";
        if ((since += line.size()) < LONGEST_LINE) continue;
        since = 0;
        lock.unlock();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        lock.lock();
        if (ending_ || !next_) break;
    }
    next_.flush();
    if (!ending_ && next_ && !std::rename(fresh.c_str(), options_.file.c_str())) {
        whole_ = size_t(next_.tellp());
        more_ = 0;
        log_ = std::move(next_);
    } else { // the disk may be full, and the old file is whole
        std::remove(fresh.c_str());
        again_ = now() + PACE;
    }
    next_ = {};
    rewrites_ = false;
}

void Backend::keep(const std::vector<std::pair<Path, Json>>& changes) {
    if (!options_.file.empty()) {
        std::string line;
        for (const auto& [path, value] : changes) tell(line, path, value);
        // After a full disk, too: half a line may stand at the end.
        if ((!log_ || more_ > std::max(whole_, OLD_LINES)) && !rewrites_ && now() >= again_) {
            if (writer_.joinable()) writer_.join();
            rewrites_ = true;
            writer_ = std::thread([this] { rewrite(); });
        }
        more_ += line.size();
        log_ << line << ']' << std::endl;
        if (!log_) throw std::runtime_error("the disk takes no more");
        if (next_.is_open()) next_ << line << "]\n";
    }
    for (const auto& [path, value] : changes) {
        std::erase_if(lists_, [&](const auto& list) { // what stands above them or below
            size_t common = std::min(path.size(), list.first.size() + 1);
            return std::equal(path.begin() + 1, path.begin() + long(common), list.first.begin());
        });
        enlist(path, false);
        held_ += weight(value) - weight(get(state_, path));
        set(state_, path, value);
        enlist(path, true);
    }
}
void Backend::keep(const Path& path, const Json& value) { keep({{path, value}}); }

// ---- for the operator and tests

std::string Backend::ownerOf(const std::string& email) const {
    auto found = emails_.find(lower(email));
    return found == emails_.end() ? "" : found->second;
}

bool Backend::setPassword(const std::string& email, const std::string& password) {
    std::string salt = crypto::hex(crypto::randomBytes(16)), hash = hashed(password, salt);
    std::lock_guard lock(mutex_);
    std::string uid = ownerOf(email);
    if (uid.empty()) return false;
    keep({"accounts", uid, "salt"}, salt);
    keep({"accounts", uid, "hash"}, hash);
    Json refresh = get(state_, {"refresh"}); // whoever knew the old one is signed out
    for (const auto& [token, owner] : refresh.items())
        if (owner == uid) keep({"refresh", token}, nullptr);
    std::erase_if(tokens_, [&](const auto& token) { return token.second.uid == uid; });
    std::erase_if(tries_, [&](const auto& each) { return each.first.first == lower(email); });
    return true;
}

bool Backend::setAdmin(const std::string& nick, bool on) {
    std::lock_guard lock(mutex_);
    std::string uid = text(get(state_, {"db", "logins", lower(nick)}), "uid");
    if (!uid.empty()) keep({"db", "admins", uid}, on ? Json(true) : Json());
    return !uid.empty();
}

bool Backend::disable(const std::string& email, bool on) {
    std::lock_guard lock(mutex_);
    std::string uid = ownerOf(email);
    if (uid.empty()) return false;
    keep({"accounts", uid, "disabled"}, on ? Json(true) : Json());
    std::erase_if(tokens_, [&](const auto& token) { return token.second.uid == uid; });
    return true;
}

void Backend::advance(int64_t milliseconds) {
    std::lock_guard lock(mutex_);
    moved_ += milliseconds;
}
int64_t Backend::now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() + moved_;
}
void Backend::fail(const Fault& fault) {
    std::lock_guard lock(mutex_);
    faults_.push_back(fault);
}
std::vector<Mail> Backend::mails() {
    std::lock_guard lock(mutex_);
    return mails_;
}
Json Backend::look(const std::string& path) {
    std::lock_guard lock(mutex_);
    return get(get(state_, {"db"}), split(path));
}
void Backend::put(const std::string& path, const Json& value) {
    std::lock_guard lock(mutex_);
    Path whole = split("db/" + path);
    keep(whole, resolve(value, get(state_, whole), now()));
}
std::string Backend::refusal() {
    std::lock_guard lock(mutex_);
    return refusal_;
}
size_t Backend::requests(const std::string& part) {
    std::lock_guard lock(mutex_);
    auto meant = [&](const std::string& path) { return path.find(part) != std::string::npos; };
    return size_t(std::ranges::count_if(requests_, meant));
}

// ---- requests

Backend::Reply Backend::handle(const Request& request) {
    std::optional<Fault> fault;
    {
        std::lock_guard lock(mutex_);
        requests_.push_back(request.path);
        if (requests_.size() > 1000) requests_.pop_front();
        for (Fault& next : faults_) {
            bool meant = (next.method.empty() || next.method == request.method) &&
                         request.path.find(next.part) != std::string::npos;
            if (!meant || next.times <= 0 || next.skip-- > 0) continue;
            next.times--;
            fault = next;
            break;
        }
    }
    if (fault && fault->kind == Fault::LOST_BEFORE) return std::nullopt;
    if (fault && fault->kind == Fault::REFUSED) return wrong(fault->message, fault->status);
    Response response;
    try {
        response = route(request);
    } catch (const Invalid& invalid) {
        response = json({{"error", invalid.what()}}, 400);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "A request failed: %s\n", error.what());
        response = json({{"error", "Internal server error."}}, 500);
    }
    if (fault && fault->kind == Fault::LOST_AFTER) return std::nullopt;
    if (fault) std::this_thread::sleep_for(std::chrono::milliseconds(fault->milliseconds));
    return response;
}

Response Backend::route(const Request& request) {
    static const std::string ACCOUNTS = "/v1/accounts:";
    if (request.path.starts_with("/v1/") && request.body.size() > MOST_FORM) return wrong("TOO_LARGE", 413);
    if (request.path.starts_with(ACCOUNTS)) return identity(request.path.substr(ACCOUNTS.size()), request);
    if (request.path == "/v1/token") return renew(request);
    if (request.path.ends_with(".json")) return database(request);
    return json({{"error", "Not Found"}}, 404);
}

std::string Backend::who(const std::string& token) {
    auto found = tokens_.find(token);
    return found == tokens_.end() || found->second.until <= now() ? "" : found->second.uid;
}

static Path refreshed(const std::string& token) { return {"refresh", crypto::hex(crypto::sha256(token))}; }

Response Backend::signedIn(const std::string& uid) {
    std::erase_if(tokens_, [&](const auto& token) { return token.second.until <= now(); });
    std::string id = crypto::hex(crypto::randomBytes(32)), refresh = crypto::hex(crypto::randomBytes(32));
    tokens_[id] = {uid, now() + TOKEN_LASTS};
    keep(refreshed(refresh), uid);
    const Json& account = get(state_, {"accounts", uid});
    auto nick = nicknames_.find(uid); // which may not be the first that the account has asked for
    std::string name = nick == nicknames_.end() ? "" : text(get(state_, {"db", "logins", nick->second}), "n");
    return json({{"localId", uid},
                 {"idToken", id},
                 {"refreshToken", refresh},
                 {"expiresIn", "3600"},
                 {"email", text(account, "email")},
                 {"displayName", name.empty() ? text(account, "name") : name}});
}

void Backend::post(const Mail& fresh) {
    std::erase_if(mails_, [&](const Mail& mail) { return mail.to == fresh.to && mail.kind == fresh.kind; });
    if (mails_.size() >= MOST_MAILS) mails_.erase(mails_.begin());
    mails_.push_back(fresh);
}

bool Backend::often(std::vector<int64_t>& times, int64_t span, size_t most) {
    std::erase_if(times, [&](int64_t time) { return time < now() - span; });
    if (times.size() >= most) return true;
    times.push_back(now());
    return false;
}

Response Backend::identity(const std::string& operation, const Request& request) {
    Json body = parse(request.body);
    std::string email = lower(text(body, "email")), password = text(body, "password");
    bool signUp = operation == "signUp", named = !email.empty() || !password.empty();
    std::string salt, hash;
    if (signUp) { // before the work that a password makes
        std::lock_guard lock(mutex_);
        std::string from = addressOf(request);
        if (!from.empty() && often(accountsFrom_[{from, named}], HOUR, MOST_ACCOUNTS))
            return wrong("TOO_MANY_ATTEMPTS_TRY_LATER");
    }
    if (operation == "signInWithPassword") {
        std::lock_guard lock(mutex_);
        if (ownerOf(email).empty()) return wrong("INVALID_LOGIN_CREDENTIALS"); // no work for what nobody has
        // Good ones count, too, since all take as much of the processor. Others' tries keep nobody out.
        std::erase_if(tries_, [&](const auto& each) { return each.second.back() < now() - FORGET_TRIES; });
        if (often(tries_[{email, addressOf(request)}], FORGET_TRIES, MOST_TRIES))
            return wrong("TOO_MANY_ATTEMPTS_TRY_LATER");
        salt = text(get(state_, {"accounts", ownerOf(email)}), "salt");
    } else if (signUp && named) {
        if (!isEmail(email)) return wrong("INVALID_EMAIL");
        if (password.size() < 6) return wrong("WEAK_PASSWORD : Password should be at least 6 characters");
        salt = crypto::hex(crypto::randomBytes(16));
    }
    if (!salt.empty() && password.size() <= 4096) { // nobody waits for it
        bool free = ++hashing_ <= MOST_HASHED;
        if (free) hash = hashed(password, salt);
        hashing_--;
        if (!free) return wrong("TOO_MANY_ATTEMPTS_TRY_LATER");
    }

    std::lock_guard lock(mutex_);
    if (signUp) {
        if (!options_.open) return wrong("ADMIN_ONLY_OPERATION");
        if (named && !ownerOf(email).empty()) return wrong("EMAIL_EXISTS");
        std::string uid = crypto::hex(crypto::randomBytes(14));
        std::vector<std::pair<Path, Json>> made{{{"accounts", uid}, {{"anonymous", true}}}};
        if (named) {
            made[0].second = {{"email", email}, {"salt", salt}, {"hash", hash}, {"name", shownName(body)}};
            made.push_back({{"db", "since", uid}, now()});
        }
        keep(made);
        return signedIn(uid);
    }
    if (operation == "signInWithPassword") {
        std::string uid = ownerOf(email);
        const Json& account = get(state_, {"accounts", uid});
        if (uid.empty() || hash.empty() || !crypto::equal(text(account, "hash"), hash))
            return wrong("INVALID_LOGIN_CREDENTIALS");
        if (get(account, {"disabled"}) == Json(true)) return wrong("USER_DISABLED");
        return signedIn(uid);
    }
    if (operation == "sendOobCode" && text(body, "requestType") == "PASSWORD_RESET") {
        if (ownerOf(email).empty()) return wrong("EMAIL_NOT_FOUND");
        post({email, "PASSWORD_RESET"});
        return json({{"email", email}});
    }
    if (operation == "signOut") { // one phone of an account
        tokens_.erase(text(body, "idToken"));
        if (Path token = refreshed(text(body, "refreshToken")); !get(state_, token).is_null()) keep(token, nullptr);
        return json(Json::object());
    }
    std::string uid = who(text(body, "idToken"));
    if (uid.empty()) return wrong("INVALID_ID_TOKEN");
    if (operation == "update") {
        keep({"accounts", uid, "name"}, shownName(body));
    } else if (operation == "delete") {
        keep({"accounts", uid}, nullptr);
        std::erase_if(tokens_, [&](const auto& token) { return token.second.uid == uid; });
    } else if (operation == "sendOobCode") {
        post({text(get(state_, {"accounts", uid}), "email"), "VERIFY_EMAIL"});
    } else {
        return wrong("OPERATION_NOT_ALLOWED");
    }
    return json({{"localId", uid}});
}

Response Backend::renew(const Request& request) {
    std::string given = fields(request.body)["refresh_token"];
    std::lock_guard lock(mutex_);
    const Json& owner = get(state_, refreshed(given));
    std::string uid = owner.is_string() ? owner.get<std::string>() : "";
    const Json& account = get(state_, {"accounts", uid});
    if (uid.empty() || !account.is_object()) return wrong("INVALID_REFRESH_TOKEN");
    if (get(account, {"disabled"}) == Json(true)) return wrong("USER_DISABLED");
    if (often(posts_["token of " + uid], PACE, MOST_POSTS)) return wrong("TOO_MANY_ATTEMPTS_TRY_LATER", 429);
    std::string id = crypto::hex(crypto::randomBytes(32));
    tokens_[id] = {uid, now() + TOKEN_LASTS};
    return json({{"id_token", id}, {"refresh_token", given}, {"user_id", uid}, {"expires_in", "3600"}});
}

// ---- the tree

static constexpr const char* DIGITS = "-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz";

static std::string stamp(int64_t time) {
    std::string key(8, '-');
    for (int i = 7; i >= 0; i--, time /= 64) key[size_t(i)] = DIGITS[time % 64];
    return key;
}

std::string Backend::newKey() { // later ones sort behind earlier ones
    int64_t time = std::max(now(), lastKeyTime_);
    if (time == lastKeyTime_) {
        size_t last = lastKey_.size() - 1;
        while (lastKey_[last] == 'z') lastKey_[last--] = '-';
        lastKey_[last] = DIGITS[std::string(DIGITS).find(lastKey_[last]) + 1];
    } else {
        lastKey_.clear();
        for (unsigned char byte : crypto::randomBytes(12)) lastKey_ += DIGITS[byte % 64];
    }
    lastKeyTime_ = time;
    return stamp(time) + lastKey_;
}

// What the market's rules look at of a market that has thousands of companies and all their trades: the places that
// are written, the companies that these speak of, and the writer's own.
static Json marketFor(const Json& db, const std::vector<std::pair<Path, Json>>& changes, const std::string& uid) {
    Json tree{{"mkt", Json::object()}};
    auto keep = [&](const Path& path) { set(tree, path, get(db, path)); };
    for (const char* branch : {"members", "limits", "stats"}) keep({"mkt", branch, uid});
    for (const char* branch : {"bans", "mutes", "since"}) keep({branch, uid});
    static const std::set<std::string> LISTS{"holders", "history", "port", "reports", "trades"};
    for (const auto& [to, fresh] : changes) {
        if (to.size() > (to.size() > 1 && LISTS.contains(to[1]) ? 3 : 2)) keep(to); // none is written as a whole
        if (to.size() == 4 && to[1] == "cos" && to[3] == "paid")
            keep({"mkt", "holders", to[2]}); // a dividend asks what they have paid
        std::string nick = lower(text(fresh, "nick"));
        if (!nick.empty()) keep({"logins", nick});
        std::string named = fresh.is_string() ? fresh.get<std::string>() : "", place = to.size() > 2 ? to[2] : "";
        for (const std::string& company : {place, text(fresh, "co"), named})
            if (!company.empty()) {
                keep({"mkt", "cos", company});
                keep({"mkt", "holders", company, uid});
            }
    }
    return tree;
}

// How many of such records are this player's, of the last day.
size_t Backend::saidToday(Path list, const rules::Row& row, const std::string& uid) {
    list.pop_back();
    auto by = std::ranges::find(row.value.fields, rules::Value::ME, &rules::Value::kind);
    const std::string name(by->name), since = stamp(now() - DAY);
    size_t count = 0;
    for (const auto& [key, record] : get(get(state_, {"db"}), list).items())
        count += key >= since && get(record, {name}) == Json(uid);
    return count;
}

// Answers why it is refused, "" when it is done: all of it or nothing.
std::string Backend::write(const std::string& method, const Path& path, const Json& value, const std::string& uid,
                           const std::string& from) {
    if (uid.empty()) return "sign in";
    const int64_t time = now();
    const Json& db = get(state_, {"db"});
    std::vector<std::pair<Path, Json>> changes;
    bool apart = method == "PATCH"; // its fields are written one by one
    if (apart && (!value.is_object() || value.empty())) throw Invalid("Invalid data; couldn't parse JSON object");
    if (apart && value.size() > MOST_CHANGES) throw Invalid("Too many changes at once");
    auto add = [&](const Path& to, const Json& written) {
        for (const auto& [other, was] : changes) // one within another would hide what is judged
            if (std::equal(other.begin(), other.begin() + long(std::min(other.size(), to.size())), to.begin()))
                throw Invalid("Paths overlap");
        changes.emplace_back(to, resolve(written, get(db, to), time));
    };
    if (apart)
        for (const auto& [key, written] : value.items()) {
            Path to = path, more = split(key);
            if (more.empty()) throw Invalid("Invalid path");
            to.insert(to.end(), more.begin(), more.end());
            add(to, written);
        }
    else
        add(path, method == "DELETE" ? Json() : value);

    auto ofMarket = [](const auto& change) { return !change.first.empty() && change.first[0] == "mkt"; };
    if (std::ranges::any_of(changes, ofMarket)) {
        Json before = marketFor(db, changes, uid), after = before;
        std::vector<std::string> written;
        for (const auto& [to, fresh] : changes) {
            set(after, to, fresh);
            written.push_back(join(to));
        }
        market::Verdict verdict = market::check(before, after, written, uid, time, rules::admin(db, uid));
        if (!verdict) return verdict.reason;
        if (often(posts_[uid], PACE, MOST_POSTS)) return SLOW; // nobody closes a company by trading without pause
    } else {
        for (const auto& [to, fresh] : changes) {
            rules::Verdict verdict = rules::write(db, to, fresh, uid, time, method == "POST");
            if (!verdict) return verdict.reason;
            if (fresh.is_null() || !verdict.row->asks(rules::ONCE)) continue;
            if (often(posts_[uid], PACE, MOST_POSTS)) return SLOW;
            if (size_t most = verdict.row->more.most; most && saidToday(to, *verdict.row, uid) >= most) return SLOW;
        }
    }
    int names = 0;
    for (const auto& [to, fresh] : changes) {
        bool another = to[0] == "logins" && !fresh.is_null() && get(db, to).is_null();
        if (another && (names++ || nicknames_.contains(uid))) return "one nickname for each";
    }
    for (const auto& [to, fresh] : changes) {
        if (to[0] == "cloudSaveData" && fresh.is_string()) {
            if (held_ > options_.room) return config::CLOUD_FULL;
            if (!hasRoom(to, fresh.get_ref<const std::string&>().size())) return config::NO_ROOM;
        }
        if (to[0] == "cloudSaves" && !fresh.is_null() && !isWhole(to, fresh))
            return "parts of the save are missing";
    }
    if (today_ <= time - DAY) {
        today_ = time;
        sent_.clear();
    }
    for (const auto& [to, fresh] : changes) {
        bool save = to[0] == "cloudSaveData";
        std::string kind = save ? " saves" : " else";
        size_t bytes = join(to).size() + weight(fresh);
        if ((sent_[uid + kind] += bytes) > (save ? MOST_SENT_A_DAY : MOST_A_DAY)) return SLOW;
        if (!from.empty() && (sent_[from + kind] += bytes) > MOST_SENT_A_DAY) return SLOW;
    }

    std::vector<std::pair<Path, Json>> whole = changes;
    for (auto& [to, fresh] : whole) to.insert(to.begin(), "db");
    keep(whole);
    for (const auto& [to, fresh] : changes) {
        bool news = to[0] == "mkt" && to.size() == 3 && to[1] == "feed";
        if (!fresh.is_null() && (to[0] == "lobby" || to[0] == "rooms" || news)) forgetOldest(to);
        if (to[0] == "cloudSaveData" && to.size() == 5) forgetUploads({to[1], to[2]});
    }
    return "";
}

// Nobody reads that far back in a room, nor in the market's news: of trades, dividends and listings, whose keys
// begin with letters of their own.
void Backend::forgetOldest(Path path) {
    std::string kind = path[0] == "mkt" ? path.back().substr(0, 1) : "";
    path.pop_back();
    path.insert(path.begin(), "db");
    const auto& lines = get(state_, path).get_ref<const Json::object_t&>();
    auto oldest = lines.lower_bound(kind), end = kind.empty() ? lines.end() : lines.lower_bound(kind + "~");
    if (size_t(std::distance(oldest, end)) <= MOST_KEPT) return; // keys sort by time
    path.push_back(oldest->first);
    keep(path, nullptr);
}

// Makes room by what uploads that were broken off have left.
bool Backend::hasRoom(const Path& part, size_t bytes) {
    const Path mine{"db", part[0], part[1]};
    struct Sent {
        std::string slot, gen;
        size_t bytes = 0;
    };
    std::vector<Sent> unfinished;
    for (const auto& [slot, uploads] : get(state_, mine).items())
        for (const auto& [gen, parts] : uploads.items()) {
            Sent sent{slot, gen};
            for (const auto& [name, text] : parts.items())
                if (Path{part[0], part[1], slot, gen, name} != part)
                    sent.bytes += text.get_ref<const std::string&>().size();
            bytes += sent.bytes;
            bool counts = text(get(state_, {"db", "cloudSaves", part[1], slot}), "gen") == gen;
            if (!counts && gen != part[3]) unfinished.push_back(sent);
        }
    std::ranges::sort(unfinished, {}, &Sent::gen); // by time
    for (const Sent& old : unfinished) {
        if (bytes <= MOST_SAVED) break;
        keep({"db", part[0], part[1], old.slot, old.gen}, nullptr);
        bytes -= old.bytes;
    }
    return bytes <= MOST_SAVED;
}

// A save's record names parts that are there.
bool Backend::isWhole(const Path& place, const Json& save) const {
    const Json& count = get(save, {"chunks"});
    const Json& parts = get(state_, {"db", "cloudSaveData", place[1], place[2], text(save, "gen")});
    return count.is_number() && parts.is_object() && double(parts.size()) == count.get<double>();
}

// Uploads that were broken off don't pile up: the one that counts stays, and the newest.
void Backend::forgetUploads(Path slot) {
    constexpr size_t MOST = 3;
    slot.insert(slot.begin(), {"db", "cloudSaveData"});
    std::string counts = text(get(state_, {"db", "cloudSaves", slot[2], slot[3]}), "gen");
    const Json& uploads = get(state_, slot);
    if (uploads.size() <= MOST) return;
    auto oldest = uploads.begin(); // they sort by time
    if (oldest.key() == counts) oldest++;
    slot.push_back(oldest.key());
    keep(slot, nullptr);
}

static bool isList(const Path& path, const rules::Row& row) {
    return path.size() == size_t(std::ranges::count(row.path, '/'));
}

// What anybody may add to is read a page at a time: the newest of it, or the best, whatever is asked for.
static std::map<std::string, std::string> page(const Path& path, const rules::Row& row,
                                               const std::map<std::string, std::string>& asked) {
    std::map<std::string, std::string> query;
    bool paged = isList(path, row) && row.more.page != rules::ALL;
    if (paged) query = {{"orderBy", std::string(row.more.by)}, {"limitToLast", std::to_string(row.more.page)}};
    for (const auto& [name, value] : asked)
        if (paged ? name == "startAt" || name == "endAt" : name == "shallow") query[name] = value;
    return query;
}

Response Backend::database(const Request& request) {
    Path path = split(request.path.substr(0, request.path.size() - 5));
    auto token = request.query.find("auth");
    size_t most = !path.empty() && path[0] == "cloudSaveData" ? MOST_CHUNK : MOST_BYTES;
    if (request.body.size() > most) return json({{"error", "Data is too large"}}, 413);
    Json value = request.body.empty() ? Json() : parse(request.body);

    std::unique_lock lock(mutex_);
    std::string uid = token == request.query.end() ? "" : who(token->second);
    Response denied = json({{"error", "Permission denied"}}, 401);
    if (token != request.query.end() && uid.empty()) // also where anyone may read
        return json({{"error", "Auth token is expired"}}, 401);
    if (get(state_, {"accounts", uid, "anonymous"}) == Json(true)) uid.clear(); // nobody in particular
    if (request.method == "GET") {
        const rules::Row* row = rules::read(get(state_, {"db"}), path, uid);
        if (!row) return denied;
        const Json& there = get(get(state_, {"db"}), path);
        std::map<std::string, std::string> query = page(path, *row, request.query);
        if (request.query.contains("shallow") && rules::admin(get(state_, {"db"}), uid)) // who counts them all
            query = {{"shallow", "true"}};
        bool shared = row->reads == "PLAYERS" || row->reads == "ANYBODY"; // every phone gets the same
        if (!shared || !isList(path, *row) || there.is_null() || query != page(path, *row, {}))
            return {200, answer(there, query)};
        if (lists_.size() >= MOST_LISTS) lists_.clear();
        std::shared_ptr<const std::string>& kept = lists_[path];
        if (!kept) kept = std::make_shared<std::string>(answer(there, query));
        std::shared_ptr<const std::string> list = kept;
        lock.unlock(); // copying it takes its time
        return {200, *list};
    }
    bool removes = request.method == "DELETE", posts = request.method == "POST";
    if (!removes && !posts && request.method != "PUT" && request.method != "PATCH")
        return json({{"error", "Method not allowed"}}, 405);
    if (!removes && (value.is_discarded() || request.body.empty()))
        return json({{"error", "Invalid data; couldn't parse JSON object"}}, 400);
    if (posts) path.push_back(newKey());
    std::string from = addressOf(request);
    refusal_ = write(request.method, path, value, uid, from);
    // What others were faster than counts on the new price: nobody keeps them out by trading without a pause.
    if (!refusal_.empty() && refusal_ != SLOW && request.method == "PATCH" && path.empty())
        if (Json anew = build::anew(get(state_, {"db", "mkt"}), value, uid, double(now())); !anew.is_null())
            refusal_ = write(request.method, path, anew, uid, from);
    if (refusal_ == SLOW) return json({{"error", SLOW}}, 429);
    if (refusal_ == config::CLOUD_FULL || refusal_ == config::NO_ROOM) return json({{"error", refusal_}}, 507);
    if (!refusal_.empty()) return denied;
    if (removes) return json(nullptr);
    if (posts) return json({{"name", path.back()}});
    return {200, answer(request.method == "PATCH" ? value : get(get(state_, {"db"}), path), {})};
}

} // namespace backend
