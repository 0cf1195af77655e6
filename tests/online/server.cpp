// The server itself: what the hosted tree does with lists, times and sums, and what a changed game tries against
// it.
#include "online.h"

#include "engine/net.h"

#include <filesystem>
#include <netinet/in.h>
#include <sys/socket.h>

namespace game::online {

using Json = nlohmann::json;

TEST(OnlineTree, KeepsRecordsAndAnswersLists) {
    using namespace backend;
    Json tree = Json::object();
    set(tree, {"a", "n"}, resolve({{".sv", {{"increment", 2}}}}, get(tree, {"a", "n"}), 7));
    set(tree, {"a", "n"}, resolve({{".sv", {{"increment", 2}}}}, get(tree, {"a", "n"}), 7));
    set(tree, {"a", "t"}, resolve({{".sv", "timestamp"}}, Json(), 7));
    EXPECT_EQ(tree, (Json{{"a", {{"n", 4}, {"t", 7}}}}));
    set(tree, {"a"}, nullptr);
    EXPECT_EQ(tree, Json::object());
    EXPECT_EQ(resolve({{"x", Json::object()}, {"y", nullptr}}, Json(), 7), Json()) << "what is empty isn't there";
    auto answer = [](const Json& there, const std::map<std::string, std::string>& query) {
        return Json::parse(backend::answer(there, query));
    };
    Json list = resolve(Json::array({"a", nullptr, "c"}), Json(), 7);
    EXPECT_EQ(answer(list, {}), Json::array({"a", nullptr, "c"}));
    EXPECT_EQ(answer({{"900000000", 1}}, {}), (Json{{"900000000", 1}}));
    Json scores{{"a", {{"score", 5}}}, {"b", {{"score", 9}}}, {"c", {{"score", 7}}}};
    Json best = answer(scores, {{"orderBy", "\"score\""}, {"limitToLast", "2"}});
    EXPECT_EQ(best.size(), 2u);
    EXPECT_FALSE(best.contains("a"));
    EXPECT_EQ(answer(scores, {{"shallow", "true"}})["a"], true);
    for (const char* path : {"a/.sv", "a/$b", "a#"}) EXPECT_THROW(split(path), Invalid) << path;
    std::string nothings = "[{}";
    for (int i = 0; i < 20'000; i++) nothings += ",{}";
    EXPECT_THROW(parse(nothings + "]"), Invalid) << "a short text that takes thirty times its size";
    EXPECT_EQ(parse('"' + std::string(20'000, ',') + R"(\"[")"), std::string(20'000, ',') + "\"[");

    Json talk = Json::object();
    for (int i = 1; i <= 12; i++) talk[std::to_string(i)] = talk["-m" + std::to_string(i + 10)] = i;
    auto read = [&](const std::string& from, const std::string& to, const std::string& last) {
        std::string keys;
        std::map<std::string, std::string> query{{"orderBy", "$key"}, {"startAt", from}, {"limitToLast", last}};
        if (!to.empty()) query["endAt"] = to;
        Json found = answer(talk, query);
        for (const auto& [key, value] : found.items()) keys += key + " ";
        return keys;
    };
    EXPECT_EQ(read("", "", "2"), "-m21 -m22 ");
    EXPECT_EQ(read("-m12", "-m14", "2"), "-m13 -m14 ");
    EXPECT_EQ(read("-m12", "-m14", "9"), "-m12 -m13 -m14 ");
    EXPECT_EQ(read("-m14", "-m12", "2"), "");
    EXPECT_EQ(read("", "", "13"), "-m11 -m12 -m13 -m14 -m15 -m16 -m17 -m18 -m19 -m20 -m21 -m22 12 ");
}

TEST_F(Online, AChangedGameGainsNothing) {
    Profile bob = as("Bob", true), eve = as("Eve", true);
    // Past the client's own checks, with a token that is good.
    auto send = [&](const std::string& method, const std::string& path, const std::string& body) {
        int status = -1;
        engine::net::send({.method = method,
                           .address = server.address() + path + ".json?auth=" + net::token(),
                           .headers = {{"Content-Type", "application/json"}},
                           .body = body},
                          [&](const engine::net::Answer& answer) { status = answer.status; });
        until([&] { return status >= 0; });
        return status;
    };
    auto deep = [](int levels, const std::string& open, char close) {
        std::string text;
        for (int i = 0; i < levels; i++) text += open;
        return text + "1" + std::string(size_t(levels), close);
    };
    std::string own = "profiles/" + eve.uid, other = "profiles/" + bob.uid;
    EXPECT_EQ(send("PATCH", "/", R"({")" + own + R"(/status":"hi"})"), 200);
    Json before = server.look("");
    for (auto [method, path, body] : std::vector<std::array<std::string, 3>>{
             {"PATCH", "/", R"({")" + own + R"(/status":"ho",")" + other + R"(/status":"ho"})"}, // all or nothing
             {"PATCH", "/" + own, R"({"../)" + bob.uid + R"(/status":"ho"})"},
             {"PATCH", "/", R"({")" + own + R"(":{"status":"ho"},")" + own + R"(/name":"Bob"})"},
             {"PATCH", "/profiles", R"({")" + bob.uid + R"(":null})"},
             {"PUT", "/", "{}"},
             {"DELETE", "/", ""},
             {"PUT", "/admins", R"({")" + eve.uid + R"(":true})"},
             {"PUT", "/mkt/cos", "{}"},
             {"PATCH", "/", R"({"mkt/members/)" + eve.uid + R"(":{"joined":1,"seen":{".sv":"timestamp"}}})"},
             {"PUT", "/" + own + "/status", '"' + std::string(100000, 'x') + '"'},
             {"POST", "/publicPacks",
              R"({"ownerUid":")" + eve.uid + R"(","name":"x","artists":[{"nick":"a\nb","price":5}]})"},
             {"PUT", "/lobby/zzzzzzzz", R"({"uid":")" + eve.uid + R"(","text":"the last word"})"},
             {"PATCH", "/", R"({"lobby/zzzzzzzz":{"uid":")" + eve.uid + R"(","text":"the last word"}})"},
             {"PUT", "/inbox/" + bob.uid + "/" + eve.uid + "/more", '"' + std::string(3000, 'x') + '"'},
             {"PUT", "/cloudSaveData/" + eve.uid + "/more", "\"x\""},
             {"PUT", "/logins/zoe", R"({"uid":")" + eve.uid + R"("})"}, // nobody keeps names from others
             {"PUT", "/friends/" + eve.uid + "/%FF", "true"},           // no text, so no file could hold it
             {"PUT", "/" + own, "{broken"},
             // So deep that copying it would take more stack than there is.
             {"PUT", "/" + own + "/status", std::string(60000, '[') + std::string(60000, ']')},
             {"PUT", "/" + own + "/status", std::string(60000, '[')},
             {"PATCH", "/", deep(20000, "{\"a\":", '}')}})
        EXPECT_GE(send(method, path, body), 400) << method << " " << path << " " << body.substr(0, 80);
    EXPECT_EQ(server.look(""), before);
    // Through the web server in front, which names the address.
    auto asks = [&](const std::string& what, const std::string& from, const std::string& body) {
        int status = -1;
        engine::net::send({.method = "POST",
                           .address = server.address() + "/v1/" + what + "?key=key",
                           .headers = {{"X-Forwarded-For", from}},
                           .body = body},
                          [&](const engine::net::Answer& answer) { status = answer.status; });
        until([&] { return status >= 0; });
        return status == 200;
    };
    int made = 0;
    for (int i = 0; i < 62; i++) made += asks("accounts:signUp", "10.0.0." + std::to_string(i / 60), "{}");
    EXPECT_EQ(made, 52) << "fifty in an hour, from one address";
    made = 0;
    for (int i = 0; i < 52; i++) made += asks("accounts:signUp", "2001:db8:0:" + std::to_string(i) + "::1", "{}");
    EXPECT_EQ(made, 50) << "or from one household";
    EXPECT_FALSE(asks("accounts:signUp", "",
                      R"({"email":"a@example.org\nPASSWORD_RESET b@example.org","password":"secret"})"));

    auto signIn = [&](const std::string& password, const std::string& from) {
        return asks("accounts:signInWithPassword", from,
                    R"({"email":"Bob@example.org","password":")" + password + "\"}");
    };
    for (int i = 0; i < 11; i++) EXPECT_FALSE(signIn("a guess", "10.0.0.1"));
    EXPECT_FALSE(signIn("secret of Bob", "10.0.0.1")) << "nobody guesses for long";
    EXPECT_TRUE(signIn("secret of Bob", "10.0.0.2")) << "nor keeps others out";

    for (int i = 0; i < 50; i++) server.put("reports/r" + std::to_string(i), {{"by", eve.uid}});
    std::string report = R"({"about":"x","text":"y","by":")";
    EXPECT_EQ(send("POST", "/reports", report + eve.uid + "\"}"), 429) << "no admin could read them all";

    int refused = 0;
    for (int i = 0; i < 35; i++)
        refused +=
            send("POST", i % 2 ? "/lobby" : "/rooms/tips", R"({"uid":")" + eve.uid + R"(","text":"x"})") == 429;
    EXPECT_GE(refused, 5) << "nobody floods a room";
}

// Answers that nobody takes stay in the server's memory.
TEST_F(Online, ClientsThatTakeNothingHoldNoMore) {
    std::string eve = as("Eve", true).uid, talk = "dms/bob_" + eve, photo(119'000, 'A');
    for (int i = 0; i < 80; i++) server.put(talk + "/m" + std::to_string(100 + i), {{"uid", eve}, {"img", photo}});
    int looks = 0;
    for (int i = 0; i < 3; i++) // before the first one is answered, as after a message was sent
        net::get("/" + talk, "", [&](const net::Error& error, const Json& found) {
            EXPECT_EQ(error, "");
            EXPECT_EQ(found.size(), 80u);
            looks++;
        });
    until([&] { return looks == 3; });
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(uint16_t(std::stoi(server.address().substr(17))))};
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    std::string text = "GET /" + talk + ".json?auth=" + net::token() + " HTTP/1.1\r\n\r\n";
    std::vector<int> clients;
    for (int i = 0; i < 24; i++) {
        int client = clients.emplace_back(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0));
        ASSERT_EQ(connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        ASSERT_EQ(send(client, text.data(), text.size(), MSG_NOSIGNAL), ssize_t(text.size()));
        char first;
        recv(client, &first, 1, MSG_PEEK); // an account is answered a few talks at a time
    }
    EXPECT_EQ(value<std::optional<Profile>>([](auto done) { store::profile(done); })->uid, eve);
    int whole = 0;
    std::string bytes(1 << 20, ' ');
    for (int client : clients) {
        size_t sum = 0;
        for (ssize_t got; (got = recv(client, bytes.data(), bytes.size(), 0)) > 0;) sum += size_t(got);
        whole += sum > 80 * photo.size();
        close(client);
    }
    EXPECT_LE(whole, 16) << "more than 154 MB";
    EXPECT_GE(whole, 12);
}

TEST(OnlineServer, ClientsThatSayNothingKeepNobodyOut) {
    backend::Backend server({});
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(uint16_t(std::stoi(server.address().substr(17))))};
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    auto asks = [&](const std::string& text) {
        int client = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        EXPECT_EQ(connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        EXPECT_EQ(send(client, text.data(), text.size(), MSG_NOSIGNAL), ssize_t(text.size()));
        return client;
    };
    std::vector<int> silent;
    for (int i = 0; i < 300; i++) silent.push_back(asks("GET /logins/"));
    int client = asks("GET /logins/ann.json HTTP/1.1\r\n\r\n");
    char answer[12] = "";
    EXPECT_EQ(recv(client, answer, sizeof answer, MSG_WAITALL), 12);
    EXPECT_EQ(std::string(answer, 12), "HTTP/1.1 200");
    for (int each : silent) close(each);
    close(client);
}

TEST_F(Online, OneAccountOnAllConnectionsKeepsNobodyOut) {
    as("Eve", true);
    server.fail({.kind = backend::Fault::LATE, .part = "/lobby", .times = 300, .milliseconds = 1000});
    for (int i = 0; i < 300; i++)
        engine::net::send({.address = server.address() + "/lobby.json?auth=" + net::token()}, [](const auto&) {});
    until([&] { return server.requests("/lobby") == 4; });
    EXPECT_EQ(as("Bob", true).name, "Bob");
    EXPECT_LT(server.requests("/lobby"), 200u);
}

// Looking at one takes a tenth of a second, and while others are looked at nobody can sign in.
TEST_F(Online, PasswordsThatSignNobodyInTakeNoWork) {
    size_t answers = 0, refused = 0;
    for (int i = 0; i < 60; i++)
        engine::net::send({.method = "POST",
                           .address = server.address() + "/v1/accounts:update?auth=" + std::to_string(i),
                           .body = R"({"password":"secret"})"},
                          [&](const engine::net::Answer& answer) {
                              answers++;
                              refused += answer.body.find("TOO_MANY") != std::string::npos;
                          });
    until([&] { return answers == 60; });
    EXPECT_EQ(refused, 0u);
}

TEST(OnlineServer, RemembersEverythingButPasswords) {
    std::string file = testing::TempDir() + "rizidi.log";
    const Json saved{
        {"c1", std::string(700'000, 'A')}, {"c2", "\"\\\n\x1f\x7f" + std::string(700'000, '"')}, {"c3", "é"}};
    {
        backend::Backend server({.file = file});
        server.put("logins/ann", {{"uid", "u1"}});
        server.put("lobby/m1", {{"text", "hi"}});
        server.put("lobby/m1", nullptr);
        server.put("cloudSaveData/u1/slot1/g1", saved); // the file is written anew in lines of a million bytes
        EXPECT_FALSE(server.setAdmin("bob", true));
    }
    std::ofstream(file, std::ios::app) << "[\"db/logins/ann\",nul"; // the power went
    backend::Backend server({.file = file, .admins = {"Ann"}});
    EXPECT_EQ(server.look("cloudSaveData/u1/slot1/g1"), saved);
    server.put("cloudSaveData", nullptr);
    EXPECT_EQ(server.look(""), (Json{{"admins", {{"u1", true}}}, {"logins", {{"ann", {{"uid", "u1"}}}}}}));
}

// While it goes on: what is changed, added and removed in between is in the new file, too.
TEST(OnlineServer, WritesItsFileAnewWhenItHasGrown) {
    std::string file = testing::TempDir() + "rizidi_grown.log";
    std::filesystem::remove(file);
    Json all;
    {
        backend::Backend server({.file = file});
        size_t sent = 0, size = 0;
        for (int i = 0; i < 500 && size >= sent; i++) {
            std::string part(500'000, char('a' + i % 26)),
                place = "cloudSaveData/u" + std::to_string(i % 7) + "/slot1/g/c";
            server.put(place + std::to_string(i % 11), part);
            server.put("lobby/m" + std::to_string(i), {{"text", std::to_string(i)}});
            server.put("lobby/m" + std::to_string(i / 2), nullptr);
            server.put("seen/u" + std::to_string(i % 50), i);
            if (i % 13 == 0) server.put("cloudSaveData/u" + std::to_string(i % 5), nullptr);
            sent += part.size();
            size = std::filesystem::file_size(file);
        }
        EXPECT_LT(size, sent);
        all = server.look("");
    }
    EXPECT_TRUE(backend::Backend({.file = file}).look("") == all);
    std::filesystem::remove(file);
}

TEST(OnlineServer, TakesNobodysFile) {
    std::string file = testing::TempDir() + "rizidi_own.log", notes = testing::TempDir() + "notes.txt";
    std::filesystem::remove(file);
    {
        backend::Backend server({.file = file});
        EXPECT_THROW(backend::Backend({.file = file}), std::runtime_error) << "started twice";
        server.put("lobby/m1", {{"text", "still kept"}});
    }
    EXPECT_EQ(backend::Backend({.file = file}).look("lobby/m1/text"), "still kept");
    std::ofstream(notes) << "milk, eggs\n";
    EXPECT_THROW(backend::Backend({.file = notes}), std::runtime_error);
    std::string line;
    std::getline(std::ifstream(notes), line);
    EXPECT_EQ(line, "milk, eggs");
}

} // namespace game::online
