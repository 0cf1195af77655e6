// Accounts, talk, cloud saves and pictures against a real server, also where the line breaks at the worst moment.
#include "online.h"

#include "core/db/transaction.h"
#include "engine/base/utf8.h"
#include "engine/photo.h"
#include "online/account.h"
#include "online/base64.h"
#include "online/cloud.h"
#include "online/config.h"
#include "online/moderation.h"
#include "online/pictures.h"
#include "online/read.h"
#include "ui/phone_prefs.h"

namespace game::online {

using backend::Fault;
using Json = nlohmann::json;

TEST_F(Online, AnAccountOpensByNicknameAndEmail) {
    auto enter = [&](const std::string& name, const std::string& password) {
        return error([&](auto done) { net::login(name, password, done); });
    };
    as("Ann", true);
    EXPECT_EQ(net::user->name, "Ann");
    std::string stored = engine::files::read("rizidi-auth.json").value_or("");
    EXPECT_EQ(stored.find("refresh"), std::string::npos) << "the token lies there for all to read";
    EXPECT_EQ(server.look("logins/ann").dump().find("example"), std::string::npos);
    EXPECT_TRUE(net::remembered());

    // Another start of the game, after the token has run out.
    server.advance(4000'000);
    pass(4000'000);
    EXPECT_EQ(error([&](auto done) { net::signIn(done); }), "");
    EXPECT_EQ(net::user->name, "Ann");
    stored = engine::files::read("rizidi-auth.json").value_or("");
    net::signOut();
    EXPECT_FALSE(net::remembered());
    EXPECT_EQ(error([&](auto done) { net::signIn(done); }), "signin-needed");
    until([&] { return server.requests(":signOut") > 0; });
    engine::files::write("rizidi-auth.json", stored);
    EXPECT_TRUE(net::remembered());
    EXPECT_EQ(error([&](auto done) { net::signIn(done); }), "signin-needed") << "a copy of it is worth nothing";

    EXPECT_EQ(enter("ANN", "secret of Ann"), "");
    EXPECT_EQ(net::user->name, "Ann");
    EXPECT_EQ(enter("nobody", "secret of Ann"), "There is no player called nobody.");
    const char* wrong = "Wrong nickname or password. (After a password reset, sign in once with your email.)";
    EXPECT_EQ(enter("Ann", "a wrong one"), wrong);
    EXPECT_EQ(error([&](auto done) { net::register_("aNN", "other@example.org", "12345678", done); }),
              "That nickname is taken. Pick another one.");
    EXPECT_EQ(error([&](auto done) { net::register_("Bob", "ann@example.org", "12345678", done); }),
              "This email already has a Rizidi account. Sign in, or reset the password.");

    for (const char* mail : {"ann@example.org", "nobody@example.org"}) // nobody learns who has an account
        EXPECT_EQ(error([&](auto done) { net::resetPassword(mail, done); }), "");
    EXPECT_TRUE(server.setPassword("ann@example.org", "a new secret"));
    EXPECT_EQ(enter("Ann", "a new secret"), wrong);
    EXPECT_EQ(enter("ann@example.org", "a new secret"), "");
    EXPECT_EQ(net::user->name, "Ann");
    pass(100);
    until([&] { return server.look("logins/ann/s").is_string() && enter("Ann", "a new secret").empty(); });
}

TEST_F(Online, AnOlderLoginIsSealedAnew) {
    as("Ann", true);
    server.put("logins/ann", {{"uid", net::user->uid},
                              {"n", "Ann"},
                              {"s", "0123456789abcdef0123456789abcdef"},
                              {"e", "47ba12c551fbffdd0cea5e7a5924ce"}}); // as it was made at first
    as("Ann");
    until([&] { return server.look("logins/ann/r") == 600'000; });

    // That many rounds take longer than a frame, so they don't hold one up.
    net::signOut();
    std::optional<std::string> answer;
    net::login("Ann", "secret of Ann", [&](const net::Error& error) { answer = error; });
    auto busy = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
    };
    double longest = 0;
    until([&] {
        double before = busy();
        pass(1);
        longest = std::max(longest, busy() - before);
        return answer.has_value();
    });
    EXPECT_EQ(answer, "");
    EXPECT_LT(longest, 30);
}

TEST(OnlineTexts, NamesStayInTheirRow) {
    for (auto [written, shown] : std::vector<std::pair<std::string, std::string>>{
             {"Ann\u2028Bob\u2029\u0085Cy\n", "Ann Bob Cy"},
             {"\u3164\u2003\u2800 ", ""}, // a name that nobody could tap
             {"A\u202Enn\u2066\u00AD\U000E0041", "Ann"},
             {"ก็็็็็็็็็", "ก็็็"}, // a tower over the rows above
             {"\u0628\u08E4\u08F0\u08E4\u08F0", "\u0628\u08E4\u08F0\u08E4"},
             {"A\u0301\u0302\u200B\u0303\u200B\u0304", "A\u0301\u0302"},
             {"မြို့", "မြို့"},
             {"Ngu\u0302\u0303n Số 5 ที่นี่ שָׁלוֹם مُحَمَّد 👩🏽‍🎤❤️",
              "Ngu\u0302\u0303n Số 5 ที่นี่ שָׁלוֹם مُحَمَّد 👩🏽‍🎤❤️"}})
        EXPECT_EQ(read::text(Json(written)), shown) << written;
}

TEST_F(Online, AServerThatIsDownLosesNobody) {
    as("Ann", true);
    auto comes = [&] { // another start of the game, after the token has run out
        server.advance(4000'000);
        pass(4000'000);
        return error([&](auto done) { net::signIn(done); });
    };
    auto reached = [&] {
        return error([&](auto done) { net::reachable([done](bool, const std::string& why) { done(why); }); });
    };
    for (int status : {429, 500, 502, 503, 504}) {
        server.fail({.part = "/v1/token", .status = status});
        EXPECT_EQ(comes(), "offline") << status;
    }
    server.fail({.status = 502}); // of the web server in front
    EXPECT_EQ(reached(), "offline");
    server.fail({.part = "/profiles/", .status = 504});
    EXPECT_EQ(error([&](auto done) { store::profile([done](const net::Error& error, auto&) { done(error); }); }),
              "offline");
    server.fail({.part = "/v1/accounts", .status = 502});
    EXPECT_EQ(error([&](auto done) { net::login("Ann", "secret of Ann", done); }), "offline");
    EXPECT_EQ(reached(), "");
    EXPECT_EQ(comes(), "") << "she is still signed in";
    server.disable("ann@example.org", true);
    EXPECT_EQ(comes(), "signin-needed");
}

TEST_F(Online, ARegistrationSurvivesABrokenLine) {
    auto join = [&](const std::string& nick) {
        return error([&](auto done) { net::register_(nick, nick + "@example.org", "secret of " + nick, done); });
    };
    server.fail({.kind = Fault::LOST_AFTER, .method = "PUT", .part = "/logins/"});
    EXPECT_EQ(join("Ann"), "") << "it had arrived";
    net::signOut();
    server.fail({.kind = Fault::LOST_BEFORE, .method = "PUT", .part = "/logins/"});
    EXPECT_EQ(join("Bob"), "offline");
    EXPECT_FALSE(net::user);
    pass(100);
    EXPECT_EQ(error([&](auto done) { net::login("Bob", "secret of Bob", done); }),
              "There is no player called Bob.");
    until([&] { return join("Bob").empty(); }); // neither name nor e-mail are taken

    net::signOut();
    server.fail({.kind = Fault::LATE, .part = "/v1/accounts:signIn", .milliseconds = 500});
    std::string answer;
    size_t before = server.requests("/v1/accounts:signIn");
    net::login("Ann", "secret of Ann", [&](const net::Error& error) { answer = error; });
    until([&] { return server.requests("/v1/accounts:signIn") > before; });
    net::signOut(); // the player has given up
    until([&] { return !answer.empty(); });
    EXPECT_FALSE(net::user);
    EXPECT_FALSE(net::remembered());
}

// The line broke right after it was made: there is an e-mail with a password, and nothing else.
TEST_F(Online, AnAccountHalfMadeGoesOnWithAnySignIn) {
    auto join = [&](const std::string& nick) {
        return error([&](auto done) { net::register_(nick, nick + "@example.org", "secret of " + nick, done); });
    };
    auto enter = [&](const std::string& name, const std::string& nick) {
        return error([&](auto done) { net::login(name, "secret of " + nick, done); });
    };
    const std::vector<std::pair<std::string, std::function<std::string()>>> ways{
        {"Cyd", [&] { return join("Cyd"); }},
        {"Dan", [&] { return enter("Dan", "Dan"); }},
        {"Eve", [&] { return enter("Eve@example.org", "Eve"); }}};
    for (const auto& [nick, goOn] : ways) {
        net::signOut();
        server.fail({.kind = Fault::LOST_AFTER, .part = "/v1/accounts:signUp"});
        EXPECT_EQ(join(nick), "offline");
        EXPECT_EQ(goOn(), "") << nick;
        ASSERT_TRUE(net::user);
        EXPECT_EQ(net::user->name, nick);
        EXPECT_EQ(server.look("logins/" + engine::utf8::lower(nick) + "/uid"), net::user->uid);
        EXPECT_EQ(value<Profile>([&](auto done) { store::ensureProfile("A", done); }).name, nick);
    }
    // Somebody was faster: the account takes another name, once.
    net::signOut();
    server.fail({.kind = Fault::LOST_AFTER, .part = "/v1/accounts:signUp"});
    EXPECT_EQ(join("Flo"), "offline");
    server.put("logins/flo", {{"uid", "another"}});
    EXPECT_EQ(enter("Flo@example.org", "Flo"), "");
    EXPECT_EQ(net::user->name, "Player");
    auto renames = [&](const std::string& nick) {
        net::signOut();
        return error([&](auto done) { net::register_(nick, "Flo@example.org", "secret of Flo", done); });
    };
    server.fail({.kind = Fault::LOST_BEFORE, .part = "/v1/accounts:update"}); // which nobody waits for
    EXPECT_EQ(renames("Flora"), "");
    EXPECT_EQ(net::user->name, "Flora");
    net::signOut();
    EXPECT_EQ(enter("Flo@example.org", "Flo"), "");
    EXPECT_EQ(net::user->name, "Flora") << "by e-mail, before there is a profile";
    EXPECT_EQ(renames("Florence"), "This email already has a Rizidi account. Sign in, or reset the password.");
}

TEST_F(Online, TwoPlayersMeetAndTalk) {
    Profile ann = as("Ann", true);
    std::string annId = ann.uid;
    EXPECT_EQ(ann.code.size(), 6u);
    Profile bob = as("Bob", true);
    auto found = value<std::optional<Profile>>([&](auto done) {
        store::byCode(ann.code.substr(0, 3) + "-" + engine::utf8::lower(ann.code.substr(3)), done);
    });
    ASSERT_TRUE(found);
    EXPECT_EQ(found->shown(), "The Ann");
    EXPECT_EQ(error([&](auto done) { store::sendRequest(annId, bob, done); }), "");
    EXPECT_EQ(error([&](auto done) { store::send(annId, "Ann", " Hello  you ", bob, done); }), "");
    EXPECT_EQ(error([&](auto done) { store::send(annId, "Ann", "Again", bob, done); }), "Slow down a little.");
    until([&] { return server.look("inbox/" + annId + "/" + bob.uid + "/unread") == 1; }); // long before the next
    pass(2000);
    EXPECT_EQ(error([&](auto done) {
                  store::send(annId, "Ann", "", bob, done,
                              {.invite = Message::Invite{.artist = "The Bob", .fans = 5}});
              }),
              "");
    until([&] { return server.look("inbox/" + annId + "/" + bob.uid + "/unread") == 2; });

    as("Ann");
    auto requests = value<std::vector<FriendRequest>>(store::requests);
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests[0].name, "The Bob");
    server.fail({.kind = Fault::REFUSED, .part = "/accepted/"});
    EXPECT_NE(error([&](auto done) { store::acceptRequest(bob.uid, done); }), "");
    EXPECT_EQ(value<std::vector<FriendRequest>>(store::requests).size(), 1u) << "it can be accepted again";
    EXPECT_EQ(error([&](auto done) { store::acceptRequest(bob.uid, done); }), "");
    auto inbox = value<std::vector<InboxEntry>>(store::inbox);
    ASSERT_EQ(inbox.size(), 1u);
    EXPECT_EQ(inbox[0].last, "🤝 Invite to collab");
    auto talk = [&](const std::string& other) {
        return value<std::vector<Message>>([&](auto done) { store::conversation(other, done); });
    };
    server.put("dms/" + store::pairKey(annId, bob.uid) + "/z z",
               {{"uid", annId}, {"text", "Nobody can delete me"}});
    ASSERT_EQ(talk(bob.uid).size(), 2u);
    EXPECT_EQ(talk(bob.uid)[0].text, "Hello you");
    EXPECT_EQ(error([&](auto done) { store::react(bob.uid, talk(bob.uid)[0].id, "🔥", done); }), "");

    as("Bob");
    EXPECT_EQ(talk(annId)[0].re[annId], "🔥");
    server.fail({.kind = Fault::REFUSED, .method = "PUT", .part = "/friends/"});
    EXPECT_EQ(value<int>(store::syncAccepted), 1);
    pass(50);
    EXPECT_EQ(value<int>(store::syncAccepted), 1) << "the friendship was lost with the failed write";
    until([&] { return server.look("friends/" + bob.uid).is_object(); });
    auto friends = value<std::vector<Profile>>(store::friends);
    ASSERT_EQ(friends.size(), 1u);
    EXPECT_EQ(friends[0].uid, annId);

    as("Eve", true);
    net::Error refused;
    net::get("/dms/" + store::pairKey(annId, bob.uid), "",
             [&](const net::Error& error, const Json&) { refused = error; });
    until([&] { return !refused.empty(); });
    EXPECT_EQ(refused, "denied");
}

TEST_F(Online, ModeratorsKeepThePeace) {
    Profile eve = as("Eve", true), ann = as("Ann", true);
    EXPECT_EQ(error([&](auto done) { admin::setAdmin(ann.uid, true, done); }), "denied");
    EXPECT_TRUE(server.setAdmin("Ann", true));
    EXPECT_EQ(error(admin::load), "");
    EXPECT_TRUE(admin::amI());
    for (int i = 0; i < 70; i++) server.put("lobby/m" + std::to_string(i), {{"uid", eve.uid}, {"text", "Hi"}});
    std::optional<admin::Counts> counts;
    admin::overview([&](const admin::Counts& all) { counts = all; });
    until([&] { return counts.has_value(); });
    EXPECT_EQ(counts.value_or(admin::Counts{}).lobby, 70);
    auto found = value<std::optional<Profile>>([&](auto done) { admin::find("EVE", done); });
    ASSERT_TRUE(found);
    EXPECT_EQ(error([&](auto done) { admin::mute(found->uid, "Eve", 60, "Rude", done); }), "");
    EXPECT_EQ(error([&](auto done) { admin::announce(" Be kind ", done); }), "");

    eve = as("Eve");
    EXPECT_EQ(value<std::string>(admin::announcement), "Be kind");
    auto say = [&](const std::string& text) {
        pass(2000);
        return error([&](auto done) { store::sendLobby(text, eve, done); });
    };
    EXPECT_EQ(say("Hello"), "denied");
    // In another career, too, whose name could be a message.
    EXPECT_EQ(value<Profile>([&](auto done) { store::ensureProfile("Hear me", done); }).artist, "The Eve");
    EXPECT_EQ(server.look("profiles/" + eve.uid + "/artist"), "The Eve");
    server.advance(3700'000);
    pass(3700'000);
    EXPECT_EQ(say("Hello"), "");
    // Paths from other players go nowhere.
    EXPECT_EQ(error([&](auto done) { admin::removePicture("../admins", done); }), "request failed (not a path)");
}

TEST_F(Online, AFullServerTakesNoSavesButAllElse) {
    backend::Backend small({.room = 5'000});
    settings::set("DATABASE_URL", small.address());
    settings::set("IDENTITY_URL", small.address());
    small.advance(engine::clock::seconds() * 1000 - small.now());
    Profile ann = as("Ann", true);
    auto up = [&] { return error([&](auto done) { store::uploadSave(1, done); }); };
    EXPECT_EQ(up(), "");
    EXPECT_EQ(up(), "The cloud is full and takes no new saves for now. Yours is safe on this phone.");
    EXPECT_EQ(error([&](auto done) { store::sendLobby("Hello", ann, done); }), "");
    EXPECT_EQ(error([&](auto done) { store::deleteSave(1, done); }), "");
    EXPECT_EQ(up(), "");
}

TEST_F(Online, SavesInTheCloudAreWholeOrUntouched) {
    as("Ann", true);
    auto up = [&] { return error([&](auto done) { store::uploadSave(2, done); }); };
    auto down = [&] { return error([&](auto done) { store::restoreSave(2, done); }); };
    auto cash = [&] { return player.number("SELECT cash FROM data"); };
    auto rich = [&](int64_t amount) { player.save().exec("UPDATE data SET cash = ?", amount); };
    std::string record = "cloudSaves/" + net::user->uid + "/slot2",
                data = "cloudSaveData/" + net::user->uid + "/slot2";

    player.save().exec("CREATE TABLE noise AS SELECT randomblob(900000)"); // takes more than one part
    rich(111);
    EXPECT_EQ(up(), "");
    auto saves = value<std::map<int, store::CloudSave>>(store::saves);
    ASSERT_EQ(saves[2].characters.size(), 1u);
    EXPECT_EQ(saves[2].characters[0].cash, 111);
    rich(222);
    Json before = server.look(record);
    server.fail({.kind = Fault::LOST_BEFORE, .method = "PUT", .part = "/c2.json"});
    EXPECT_EQ(up(), "offline");
    EXPECT_EQ(server.look(record), before);
    until([&] { return server.look(data).size() == 1; }); // what had arrived is gone
    server.fail({.kind = Fault::LOST_AFTER, .method = "PUT", .part = "/slot2.json"});
    rich(333);
    EXPECT_EQ(up(), "") << "the record had arrived, and names what is there";

    // When the account is full, uploads that were broken off give way, and other saves don't.
    const std::string account = "cloudSaveData/" + net::user->uid, half(80 * 524288, 'x');
    for (const char* place : {"/slot1/g0/c1", "/slot3/g1/c1"}) server.put(account + place, half);
    EXPECT_EQ(up(), "");
    EXPECT_FALSE(server.look(account + "/slot1").is_object());
    server.put(account + "/slot1/g0/c1", half);
    for (auto [slot, gen] : {std::pair("/slot1", "g0"), std::pair("/slot3", "g1")})
        server.put("cloudSaves/" + net::user->uid + slot, {{"gen", gen}});
    EXPECT_EQ(up(), "There is no room for it in the cloud. Delete another save there first.");
    for (const char* slot : {"/slot1", "/slot3"}) server.put(account + slot, nullptr);
    EXPECT_EQ(up(), "");

    // Another upload had ended with the game.
    server.put(data + "/g1/c1", "half");
    engine::files::write("rizidi-upload.txt", "/" + data + "/g1");
    EXPECT_EQ(up(), "");
    until([&] { return server.look(data).size() == 1; });
    EXPECT_FALSE(server.look(data).contains("g1"));

    rich(444);
    std::string gen = server.look(record + "/gen"), chunk = data + "/" + gen + "/c1";
    Json good = server.look(chunk);
    std::string bad = good;
    bad[bad.size() / 2] = bad[bad.size() / 2] == 'A' ? 'B' : 'A';
    server.put(chunk, bad);
    EXPECT_EQ(down(), "The cloud save arrived damaged. Nothing was replaced; try again.");
    server.put(chunk, nullptr);
    EXPECT_EQ(down(), "Part of the cloud save is missing. Nothing was replaced.");
    EXPECT_EQ(cash(), 444);
    server.put(chunk, good);
    std::optional<std::string> restored;
    {
        db::Transaction week(player.save(), db::Transaction::Kind::WHOLE);
        store::restoreSave(2, [&](const net::Error& error) { restored = error; });
        for (int i = 0; i < 1000; i++) { // all of it arrives
            pass(1);
            usleep(500);
        }
        EXPECT_FALSE(restored) << "half a week would be written into another save";
    }
    until([&] { return restored.has_value(); });
    EXPECT_EQ(restored, "");
    EXPECT_EQ(cash(), 333);
    db::Connection old(engine::files::path("data-before-cloud.db"));
    EXPECT_EQ(old.value<int64_t>("SELECT cash FROM data"), 444);
    // A damaged save doesn't take the place of a good one, which brings it back.
    {
        constexpr int PAGE = 4096;
        std::fstream save(engine::files::path("data.db"), std::ios::in | std::ios::out | std::ios::binary);
        save.seekp(10 * PAGE);
        save << std::string(PAGE, 'x');
    }
    EXPECT_EQ(up(), "The save on this phone is damaged, so the cloud keeps what it has.");
    EXPECT_EQ(down(), "");
    EXPECT_EQ(cash(), 333);
    db::Connection first(engine::files::path("data-before-cloud.db2"));
    EXPECT_EQ(first.value<int64_t>("SELECT cash FROM data"), 444) << "the damaged one has taken its place";
    // Another program's database isn't a save.
    std::string name = engine::files::path("other.db");
    std::make_unique<db::Connection>(name)->exec("CREATE TABLE notes (text TEXT)");
    std::string other = engine::files::read("other.db").value();
    server.put(data + "/" + gen, {{"c1", base64::encode(other)}});
    server.put(record, {{"gen", gen}, {"chunks", 1}, {"size", other.size()}, {"sum", store::checksum(other)}});
    EXPECT_EQ(down(), "The cloud save is not a save of this game.");
    EXPECT_EQ(cash(), 333);
}

TEST_F(Online, PicturesHaveNewVersionsForGood) {
    Profile ann = as("Ann", true);
    engine::files::copy("resources:nophoto.jpg", "me.jpg");
    auto set = [&] { return value<int>([&](auto done) { avatars::useFile("me.jpg", done); }); };
    EXPECT_EQ(set(), 1);
    EXPECT_EQ(set(), 2);
    EXPECT_EQ(error(avatars::remove), "");
    EXPECT_EQ(set(), 3) << "phones still show what they have kept as version 1";

    as("Bob", true);
    engine::files::remove("caches:lkav_" + ann.uid + "_3.jpg");
    size_t before = server.requests("/avatars/");
    int seen = 0;
    for (int i = 0; i < 3; i++)
        avatars::fetch(ann.uid, 3, [&](const std::string& file) { seen += engine::files::exists(file); });
    until([&] { return seen == 3; });
    EXPECT_EQ(server.requests("/avatars/"), before + 1);
    for (int version = 4; version < 30; version++) { // a changed game says that it has a new one in every message
        bool answered = false;
        avatars::fetch(ann.uid, version, [&](const std::string&) { answered = true; });
        until([&] { return answered; });
    }
    EXPECT_EQ(server.requests("/avatars/"), before + 5);

    std::string huge = "\xFF\xD8\xFF\xC0"; // a header that asks for 65535 x 65535 pixels
    huge += std::string("\x00\x11\x08\xFF\xFF\xFF\xFF\x03", 8) + std::string(60, '\x01');
    for (const std::string& bytes : {huge, std::string("no picture"), std::string()})
        EXPECT_EQ(avatars::messagePhoto("m" + std::to_string(bytes.size()), base64::encode(bytes)), "");
    avatars::Photo photo = avatars::encodePhoto("me.jpg");
    EXPECT_EQ(photo.why, "");
    EXPECT_EQ(engine::files::read(avatars::messagePhoto("m", photo.text)), base64::decode(photo.text))
        << "working on each of a talk's photos would hold up its frames";
    std::string head = base64::decode(photo.text)->substr(0, 300); // all but the picture itself
    EXPECT_EQ(avatars::messagePhoto("half", base64::encode(head)), "");
    EXPECT_FALSE(avatars::unpacked("half"));
}

TEST_F(Online, ATinyPictureFreezesNobody) {
    engine::files::copy("resources:nophoto.jpg", "me.jpg");
    std::string photo = *base64::decode(avatars::encodePhoto("me.jpg").text);
    size_t frame = photo.find("\xFF\xC0"), picture = photo.find("\xFF\xDA");
    ASSERT_LT(picture, photo.size());
    auto sized = [&](const std::string& side) { // 20472 pixels each way, or 4096
        return std::string(photo).replace(frame + 5, 4, side + side).substr(0, picture + 500) + "\xFF\xD9";
    };
    std::string large = sized("\x4F\xF8"), scans = sized(std::string("\x10\0", 2)).substr(0, picture);
    // Decoders pass over a mark without a length; whoever takes the next bytes for one finds a smaller picture.
    std::string hides = std::string("\xFF\xD0\xFF\xFE\xFF\xF4", 6) + std::string(65522, 'x') +
                        std::string("\xFF\xFE\0\x20xxxx\xFF\xC0\0\x11\x08\x09\xFF\x09\xFF\x03", 18);
    large.insert(2, hides + std::string(16, 'x'));
    scans[frame + 1] = '\xC2'; // one that gets sharper and sharper, seven thousand times
    for (int i = 0; i < 7000; i++) scans += std::string("\xFF\xDA\0\x08\1\1\0\0\0\0", 10);
    scans += "\xFF\xD9";
    for (const std::string& bytes : {large, scans}) {
        clock_t start = clock();
        EXPECT_EQ(avatars::messagePhoto("evil", base64::encode(bytes)), "");
        engine::files::write("caches:old.jpg", bytes); // as an older version has kept it
        EXPECT_FALSE(engine::photo::shrink("caches:old.jpg"));
        EXPECT_LT(double(clock() - start) / CLOCKS_PER_SEC, 2) << bytes.size();
    }
    // Other kinds aren't even looked into: of some the size is only known when they are unpacked.
    std::string bitmap = std::string("BM\x3C\0\0\0\0\0\0\0\x3A\0\0\0\x28\0\0\0", 18) +
                         std::string("\0\x40\0\0\0\x40\0\0\1\0\x08\0\1\0\0\0", 16) + std::string(12, '\0') +
                         std::string("\1\0\0\0\0\0\0\0\0\0\0\0\0\1", 14); // 16384 pixels each way
    clock_t start = clock();
    EXPECT_EQ(avatars::messagePhoto("evil", base64::encode(bitmap)), "");
    EXPECT_LT(double(clock() - start) / CLOCKS_PER_SEC, 0.2);
}

TEST_F(Online, WithoutASignalOrAnAddressNothingIsSent) {
    auto why = [&] {
        std::optional<std::string> answer;
        net::reachable([&](bool, const std::string& why) { answer = why; });
        until([&] { return answer.has_value(); });
        return answer.value_or("");
    };
    EXPECT_EQ(why(), "");
    ui::phone_prefs::set("wifi", false);
    ui::phone_prefs::set("cellular", false);
    EXPECT_EQ(why(), "radios");
    ui::phone_prefs::set("airplane", true);
    EXPECT_EQ(why(), "airplane");
    ui::phone_prefs::set("airplane", false);
    ui::phone_prefs::set("wifi", true);
    settings::set("DATABASE_URL", "");
    EXPECT_EQ(why(), config::NOT_CONNECTED);
    EXPECT_EQ(error([&](auto done) { net::login("Ann", "12345678", done); }), config::NOT_CONNECTED);
    EXPECT_EQ(server.requests("/"), 1u);
}

TEST(OnlineTexts, AreCleanedBeforeTheyAreSent) {
    auto clean = [](const std::string& text) {
        store::Cleaned cleaned = store::clean(text);
        return cleaned.text + cleaned.why;
    };
    EXPECT_EQ(clean("  a \n\t b "), "a b");
    EXPECT_EQ(clean(" \n "), "Write a message first.");
    EXPECT_EQ(clean(std::string(300, 'x')).size(), 300u);
    EXPECT_EQ(clean(std::string(301, 'x')), "Messages are at most 300 characters.");
    EXPECT_EQ(clean("BullSHIT, Ann"), "Bull****, Ann");
    EXPECT_EQ(net::encode("a-b é"), "a-b%20%C3%A9");
    EXPECT_EQ(store::checksum("Wikipedia"), 0x11E60398u);
    for (const char* bytes : {"", "a", "ab", "abc", "abcd"})
        EXPECT_EQ(base64::decode(base64::encode(bytes)), bytes);
    EXPECT_FALSE(base64::decode("ab!="));

    struct Reply {
        int status;
        const char *body, *call, *error;
    };
    for (const Reply& r :
         std::vector<Reply>{{0, "", "", "offline"},
                            {403, R"({"error":"no"})", "", "denied"},
                            {400, R"({"error":"no"})", "", "request failed (no)"},
                            {500, "<html>", "", "request failed (HTTP 500)"},
                            {404, "", "Upload", "storage-missing"},
                            {404, R"({"error":{"message":"gone"}})", "Download", "Download failed (gone)"},
                            {402, "", "Delete", "storage-plan"},
                            {204, "", "", ""}})
        EXPECT_EQ(net::failure({r.status, r.body}, r.call), r.error);
}

} // namespace game::online
