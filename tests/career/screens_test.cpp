// Every screen there is, in a new career and in one that has been lived in for years: full lists, long names, large
// numbers.
#include "career/era.h"
#include "career_player.h"
#include "core/db/connection.h"
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "core/i18n/po.h"
#include "engine/base/files.h"
#include "engine/base/utf8.h"
#include "lived.h"
#include "long_career.h"
#include "music/releases/store.h"
#include "releases/studio.h"
#include "samples.h"
#include "shell/script/commands.h"
#include "shell/start.h"
#include "spots.h"
#include "ui/hints.h"
#include "ui/intro.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <functional>
#include <regex>
#include <set>
#include <sstream>

using namespace game;
namespace script = engine::script;

class WaysOut : public testing::TestWithParam<std::string> {
protected:
    // A new year's review lies over the summary.
    static void enter(CareerPlayer& player, const std::string& scene) {
        player.enter(scene);
        if (!engine::scenes::overlayOpen()) return;
        engine::scenes::closeOverlay();
        player.Player::wait(300);
    }
};

TEST_P(WaysOut, LeadSomewhere) {
    const std::string& scene = GetParam();
    ui::intro::played = true;
    ui::hints::mark("world"); // the card has been read
    auto player = std::make_unique<CareerPlayer>();
    enter(*player, scene);
    std::vector<spots::Spot> all = spots::all();
    bool left = player->scene() != scene; // it may send the player on at once
    for (size_t i = 0; i < all.size(); i++) {
        // Some taps end the career, or the game.
        if (!globals.db || !player->number("SELECT COUNT(*) FROM data WHERE who = 1"))
            player = std::make_unique<CareerPlayer>();
        enter(*player, scene);
        spots::scroll(all[i].scrolled);
        SCOPED_TRACE(scene + " at " + std::to_string(int(all[i].x)) + ", " + std::to_string(int(all[i].y)) +
                     ", scrolled by " + std::to_string(int(all[i].scrolled)));
        player->tap(all[i].x, all[i].y).Player::wait(1200);
        left = left || player->scene() != scene;
        ASSERT_TRUE(engine::scenes::view(player->scene()));
        EXPECT_FALSE(script::texts().empty() && script::pictures().empty());
    }
    EXPECT_TRUE(left) << "nothing leads out of " << scene;
}

INSTANTIATE_TEST_SUITE_P(Screens, WaysOut, testing::ValuesIn(Lived::screens()),
                         [](const auto& scene) { return scene.param; });

// ---- years later

namespace {

class LivedCareer : public testing::TestWithParam<int> {
protected:
    static constexpr int RUSSIAN = 11, SLOVAK = 12;
    static constexpr const char *SAVE = "data.db", *KEPT = "kept.db";
    Player player;

    // Played once, with an album and songs in preparation; a screen that ends the career gets a copy.
    LivedCareer() {
        {
            LongCareerPlayer long_(engine::files::path(SAVE),
                                   {.start = GetParam(), .years = 10, .songs = 30, .band = true});
            long_.play();
            db::Connection& db = long_.market().db;
            int64_t album = releases::store::create(db, 1, "A Rather Long Album Title, Part Two", false);
            for (int track = 1; track <= 5; track++)
                write(db, 1, {.title = "Waiting " + std::to_string(track), .album = album, .track = track});
            write(db, 1, {.title = "Nobody Told Me It Would Be This Long (Live)", .feat1 = "K. Strand"});
        }
        engine::files::write(KEPT, *engine::files::read(SAVE));
        shell::start();
        shell::commands::define();
        open();
    }
    ~LivedCareer() override {
        for (int language : {RUSSIAN, SLOVAK}) i18n::setDictionary(language, "");
    }
    void open() {
        std::istringstream commands("slot 1\nwait\n");
        std::ostringstream answers;
        ASSERT_TRUE(script::play(commands, answers)) << answers.str();
        for (const Lived::Needs& feature : Lived::all())
            if (!feature.rows.empty()) globals.db->exec(feature.rows);
    }
    void reopen() {
        engine::files::write(SAVE, *engine::files::read(KEPT));
        shell::reopenSave();
        open();
    }
    engine::Params sample(const std::string& scene) {
        std::string select = engine::scenes::sample(scene);
        if (select.empty()) return {};
        engine::Params params = sampleParams(*globals.db, scene);
        if (params.begin() == params.end()) { // earlier taps have used it up
            reopen();
            params = sampleParams(*globals.db, scene);
        }
        EXPECT_FALSE(params.begin() == params.end()) << "the career has nothing for " << select;
        return params;
    }
};

bool slides(const engine::Object& object) { // in a list that moves sideways
    for (const engine::Group* group = object.parent(); group; group = group->parent())
        if (auto* list = dynamic_cast<const engine::ScrollView*>(group); list && list->horizontal()) return true;
    return false;
}

// The small cover of a record that a text stands on.
const engine::Group* cover(const engine::Object& object) {
    const engine::Group* group = object.parent();
    while (group && group->clipRadius == 0) group = group->parent();
    return group;
}

// What no reader could make out: texts over the edge of the screen, and texts on each other.
std::string unreadable() {
    std::string all;
    engine::Box screen = engine::app::screen();
    std::vector<script::Seen> texts = script::texts();
    for (size_t i = 0; i < texts.size(); i++) {
        const script::Seen& a = texts[i];
        engine::Box box = a.object->screenBounds();
        if ((box.x < screen.x - 2 || box.right() > screen.right() + 2) && !slides(*a.object))
            all += "cut off: " + a.text + "\n";
        for (size_t j = i + 1; j < texts.size(); j++) {
            const script::Seen& b = texts[j];
            if (cover(*a.object) && cover(*b.object) && cover(*a.object) != cover(*b.object)) continue; // in a fan
            double width = std::min(a.x + a.width, b.x + b.width) - std::max(a.x, b.x);
            // Letters fill only the middle of their line.
            double height = std::min(a.y + 0.8 * a.height, b.y + 0.8 * b.height) -
                            std::max(a.y + 0.2 * a.height, b.y + 0.2 * b.height);
            double smaller = std::min(a.width * a.height, b.width * b.height);
            if (width > 4 && height > 2 && width * height > 0.25 * smaller && a.text != b.text)
                all += "on each other: " + a.text + " | " + b.text + "\n";
        }
    }
    return all;
}

// What one look finds, and the next ones down the page; of a very long list only the beginning.
std::string downThePage(const std::function<std::string()>& look) {
    constexpr double PAGES = 6;
    std::string all = look();
    engine::ScrollView* list = spots::list(engine::stage());
    double page = list ? list->height() : 0, length = list ? std::min(list->length(), PAGES * page) : 0;
    for (double at = page; at < length; at += page) {
        spots::scroll(at);
        script::wait(100);
        all += look();
        if (!(list = spots::list(engine::stage()))) break;
    }
    spots::scroll(0);
    return all;
}

constexpr const char* NAMES =
    "('name', 'fullname', 'nick', 'title', 'artist', 'maker', 'director', 'costar', 'client', 'source')"; // columns

// Every text in the save's columns of this kind.
std::set<std::string> texts(const std::string& columns) {
    std::set<std::string> all;
    for (auto& [table, name] : globals.db->rows<std::tuple<std::string, std::string>>(
             "SELECT m.name, c.name FROM sqlite_master m, pragma_table_info(m.name) c WHERE m.type = 'table' AND "
             "c.name " +
             columns)) {
        std::string column = '"' + name + '"';
        for (std::string& text :
             globals.db->rows<std::string>("SELECT DISTINCT " + column + " FROM " + table + " WHERE typeof(" +
                                           column + ") = 'text' AND length(" + column + ") > 2"))
            all.insert(std::move(text));
    }
    return all;
}

// People, works and makers, the longest first.
std::vector<std::string> namesOfTheWorld() {
    std::set<std::string> all = texts(std::string("IN ") + NAMES);
    all.insert({"Back of the Bus", "Diary of a Night Owl", "The Bathtub Song", "The Four Seasons Twice Tour",
                "The Long Run", "THE LONG RUN", "IT"}); // not in the save
    for (const Lived::Needs& feature : Lived::all()) all.insert(feature.names.begin(), feature.names.end());
    std::vector<std::string> names(all.begin(), all.end());
    std::ranges::stable_sort(names, std::greater(), &std::string::size);
    return names;
}

std::string withoutNames(std::string text, const std::vector<std::string>& names) {
    for (const std::string& name : names)
        for (size_t at; (at = text.find(name)) != std::string::npos;) text.replace(at, name.size(), "#");
    return text;
}

// Whether a text has one of the small words that English sentences can't do without.
bool speaksEnglish(const std::string& text) {
    static const std::set<std::string> SMALL = {"the", "is",   "are",  "was",  "you",  "your", "and", "of",
                                                "to",  "with", "from", "this", "that", "it",   "for", "has"};
    std::string word;
    for (char c : text + " ") {
        if (std::isalpha(static_cast<unsigned char>(c))) {
            word += char(std::tolower(static_cast<unsigned char>(c)));
            continue;
        }
        if (SMALL.contains(word)) return true;
        word.clear();
    }
    return false;
}

// What a career before 2001 shows of later times. Screens that open with the internet, or belong to no career, may.
std::string ahead(const std::string& scene) {
    static const std::set<std::string> LATER{"goals",        "amazone", "fakebook",   "goggle",      "help",
                                             "mail",         "newrap",  "pear",       "platforms",   "rizidi",
                                             "sandbox_edit", "stats2",  "tiktok",     "stock_inbox", "twitter",
                                             "vevedizir",    "video2",  "video_short"};
    static const char* const WORDS[] = {
        " stream",    "follower", "subscri", "online", "playlist",    "podcast",    "viral",      "hashtag",
        "website",    "e-mail",   "flixnet", "huludo", "amazone",     "soundify",   "tictok",     "utube",
        "instagraph", "babie",    " wiki",   " views", "data breach", "phone case", "smartphone", "social media"};
    if (LATER.contains(scene) || scene.starts_with("soundify") || scene.starts_with("ig") ||
        scene.starts_with("x_") || scene.starts_with("yt") || scene.starts_with("phone") ||
        scene.starts_with("vudev") || scene.starts_with("toolkit"))
        return {};
    std::string all;
    for (const script::Seen& seen : script::texts())
        for (std::string text = " " + engine::utf8::lower(seen.text); const char* word : WORDS)
            if (text.find(word) != std::string::npos) all += seen.text + "\n";
    return all;
}

} // namespace

TEST_P(LivedCareer, ShowsEveryScreen) {
    std::vector<std::pair<double, std::string>> times;
    ui::intro::played = true;
    ui::hints::mark("world"); // the card has been read
    for (const std::string& scene : Lived::screens()) {
        SCOPED_TRACE(scene);
        engine::Params params = sample(scene);
        auto begun = std::chrono::steady_clock::now();
        engine::scenes::leaveTo(scene, params);
        engine::inside::drawFrame();
        std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begun;
        times.push_back({took.count(), scene});
        player.wait(1500);
        EXPECT_TRUE(engine::scenes::sample(scene).empty() || player.scene() == scene) << "its sample doesn't hold";
        EXPECT_EQ(downThePage(unreadable), "");
        EXPECT_EQ(era::store::isAnalog(*globals.db, 1) ? ahead(player.scene()) : "", "") << "from later times";
        if (scene != player.scene()) continue;
        // What lies over a summary, a moment later, has a way out of its own.
        auto uncover = [&] {
            player.wait(80);
            if (engine::scenes::overlayOpen()) engine::scenes::closeOverlay();
        };
        uncover();
        EXPECT_TRUE(std::ranges::any_of(spots::all(), [&](const spots::Spot& spot) {
            if (!globals.db->row<int>("SELECT 1 FROM data WHERE who = 1")) reopen();
            engine::scenes::leaveTo(scene, params);
            uncover();
            spots::scroll(spot.scrolled);
            player.wait(1200).tap(spot.x, spot.y).wait(1200);
            if (player.scene() == scene && player.sees("CONTINUE"))
                player.tap("CONTINUE").wait(); // after a verdict
            return player.scene() != scene;
        })) << "nothing leads out";
        if (!globals.db->row<int>("SELECT 1 FROM data WHERE who = 1")) reopen();
    }
    std::sort(times.rbegin(), times.rend());
    std::printf("first pictures, ms:");
    for (auto& [took, scene] : times) std::printf(" %s %.0f", scene.c_str(), took);
    std::printf("\n");
}

// The phone's own key, pressed until HOME stands there, or until it offers to end the game.
TEST_P(LivedCareer, IsLeftByTheBackKey) {
    const std::set<std::string> decisions{"chrap", "court", "death", "parole", "world_pick"},
        titles{"lobby", "welcomeScreen", "trouble", "toolkit"};
    constexpr size_t DEEPEST = 8; // pages from HOME
    ui::intro::played = true;
    ui::hints::mark("world");
    for (const std::string& scene : engine::scenes::names()) {
        engine::scenes::leaveTo(scene, sample(scene));
        player.wait(1500);
        std::vector<std::string> way{player.scene()};
        while (way.back() != "home" && way.size() <= DEEPEST && !player.sees("Are you sure?")) {
            player.back().wait(1500);
            way.push_back(player.scene());
        }
        SCOPED_TRACE(testing::PrintToString(way));
        EXPECT_LE(way.size(), DEEPEST) << "it leads in circles";
        if (player.sees("Are you sure?")) {
            EXPECT_TRUE(decisions.contains(way.back()) || titles.contains(way.back()))
                << "a page without a way back";
            player.tap("No").wait(300);
        }
        if (engine::scenes::overlayOpen()) engine::scenes::closeOverlay();
    }
}

// The player can make the play area smaller than the screen. Russian stands for the languages with long words.
TEST_P(LivedCareer, KeepsTextsApartInANarrowPlayArea) {
    ui::intro::played = true;
    ui::hints::mark("world");
    for (const std::string& scene : engine::scenes::names()) {
        engine::Params params = sample(scene); // may open the save anew
        globals.db->exec("UPDATE game SET x = 0.8");
        shell::measure();
        for (int language : {i18n::ENGLISH, RUSSIAN}) {
            SCOPED_TRACE(scene + " in " + i18n::language(language).name);
            globals.L = language;
            engine::scenes::leaveTo(scene, params);
            player.wait(1500);
            EXPECT_EQ(downThePage(unreadable), "");
        }
        globals.L = i18n::ENGLISH;
    }
}

// A song "Home" stays "Home", though the word has a translation; so does all else that the player, or the charts,
// have named.
TEST_P(LivedCareer, KeepsTheNamesThatThePlayerGave) {
    ui::intro::played = true;
    ui::hints::mark("world");
    i18n::setDictionary(SLOVAK, *engine::files::read("resources:i18n/sk.po") +
                                    "\n\nmsgid \"Quokka\"\nmsgstr \"Translated\"\n"
                                    "\nmsgid \"Quokka of the Year\"\nmsgstr \"Translated\"\n");
    auto call = [](const std::string& columns, const std::string& name) {
        const std::string all = "SELECT m.name, c.name FROM sqlite_master m, pragma_table_info(m.name) c WHERE ";
        for (auto& [table, column] : globals.db->rows<std::tuple<std::string, std::string>>(all + columns))
            globals.db->exec("UPDATE OR IGNORE " + table + " SET " + column + " = ?", name);
    };
    for (const std::string& scene : engine::scenes::names()) {
        SCOPED_TRACE(scene);
        engine::Params params = sample(scene); // may open the save anew
        // The game itself names films.
        call("c.name IN ('title', 'what') AND m.name NOT LIKE 'actor%'", "Quokka of the Year");
        call("c.name = 'name' AND m.name IN ('albums', 'tours', 'collab_album')", "Quokka of the Year");
        call("c.name = 'name' AND m.name IN ('data', 'band_meta', 'label_imprint')", "Quokka");
        globals.L = SLOVAK;
        engine::scenes::leaveTo(scene, params);
        player.wait(300);
        EXPECT_EQ(downThePage([] {
                      std::string all;
                      for (const script::Seen& seen : script::texts())
                          if (engine::utf8::lower(seen.text).find("translated") != std::string::npos)
                              all += seen.text + "\n";
                      return all;
                  }),
                  "");
        globals.L = i18n::ENGLISH;
    }
}

// What is listed in a language's files and waits there for its translation counts as translated: by a few dots and
// the sentence's values.
void translateWaiting(int language) {
    std::string po =
        *engine::files::read("resources:i18n/" + engine::utf8::lower(i18n::language(language).code) + ".po") + "\n";
    const std::string waiting = "\nmsgstr \"\"\n\n", translated = "\nmsgstr \"... # # # # # #\"\n\n";
    for (size_t at = 0; (at = po.find(waiting, at)) != std::string::npos;)
        po.replace(at, waiting.size(), translated);
    i18n::setDictionary(language, po);
}

// Every screen, as a player of another language meets it. Names may stay English, sentences may not.
TEST_P(LivedCareer, SpeaksAnotherLanguage) {
    ui::intro::played = true;
    ui::hints::mark("world");
    translateWaiting(SLOVAK);
    std::vector<std::string> names = namesOfTheWorld();
    i18n::collectMissing(SLOVAK);
    for (const std::string& scene : engine::scenes::names()) {
        if (scene.starts_with("toolkit") || scene == "credits") continue; // for developers; names and licences
        engine::scenes::leaveTo(scene, sample(scene));
        engine::inside::drawFrame();
        player.wait(300);
        if (engine::scenes::overlayOpen()) engine::scenes::closeOverlay();
    }
    std::vector<std::string> missing = i18n::missing();
    i18n::collectMissing(0);
    for (std::string& name : namesOfTheWorld()) names.push_back(std::move(name)); // some came with a screen
    std::set<std::string> english;
    const std::string po = *engine::files::read("resources:i18n/sk.po");
    // As it is, or as the screen fills it: "For #", with "4.5M" in it.
    auto isListed = [&](const std::string& text) {
        auto listed = [&](const std::string& id) {
            return po.find("msgid " + i18n::quotePo(id) + "\n") != std::string::npos;
        };
        return listed(text) || listed(std::regex_replace(text, std::regex("#[KMB]\\b"), "#"));
    };
    for (const std::string& text : missing)
        if (std::string plain = withoutNames(text, names);
            speaksEnglish(plain) && !isListed(text) && !isListed(plain))
            english.insert(text);

    // Sentences that were joined with names and amounts are told as a whole, or else English words remain in them.
    // Russian has other letters, so that none of its words looks English.
    translateWaiting(RUSSIAN);
    size_t kept = 0; // news, notices and notes of years
    for (const std::string& text : texts(std::string("NOT IN ") + NAMES)) {
        if (text.find(' ') == std::string::npos || !speaksEnglish(text)) continue;
        kept++;
        if (std::string told = i18n::tr(text, RUSSIAN);
            speaksEnglish(told) && speaksEnglish(withoutNames(told, names)))
            english.insert(text);
    }
    EXPECT_GT(kept, 50u);

    if (english.empty()) return;
    std::string file = std::filesystem::canonical("/proc/self/exe")
                           .replace_filename("missing" + std::to_string(GetParam()) + ".po"),
                all;
    std::ofstream listing(file);
    for (const std::string& text : english) {
        listing << "msgid " << i18n::quotePo(text) << "\nmsgstr \"\"\n\n";
        all += text + "\n";
    }
    ADD_FAILURE() << all << "To let them wait for their translation: tools/languages/languages.py file all "
                  << file;
}
INSTANTIATE_TEST_SUITE_P(From, LivedCareer, testing::Values(1975, 2010), testing::PrintToStringParamName());
