// Films as they are watched: played from HOME, hurried, decided in, seen again; and every scene on its stage.
#include "career_player.h"
#include "engine/app.h"
#include "engine/inside.h"
#include "engine/script.h"
#include "saga/director.h"
#include "saga/film/kit.h"
#include "saga/film/looks.h"
#include "saga/film/overlay.h"
#include "saga/film/scenery.h"
#include "saga/scenes.h"
#include "saga/start.h"
#include "saga/store.h"
#include "shell/slots/store.h"

#include <nlohmann/json.hpp>

using namespace game;
using namespace game::saga;

namespace {

struct Film : testing::Test {
    static constexpr int WHO = 21;
    CareerPlayer player;
    db::Connection& db = *globals.db;

    Film() {
        EXPECT_TRUE(start::create(db, WHO, {.name = "Dee", .fullName = "Dee Dell"}));
        globals.Who = WHO;
        slots::store::open(db, WHO);
    }
    // Six row counts over the whole tables and the career's cash, joined into one string that can
    // be compared. A value that changes inside an existing row doesn't alter a count, which is why
    // the tests also read the flag ch1_brother.
    std::string save() { // all that a scene may change
        std::string all;
        for (const char* table : {"saga", "saga_flag", "saga_cast", "saga_seen", "saga_log", "news"})
            all += std::to_string(db.value<int64_t>(std::string("SELECT COUNT(*) FROM ") + table)) + " ";
        return all + std::to_string(db.value<int64_t>("SELECT cash FROM data WHERE who = ?", WHO));
    }
    // To its end: by this way first, then always by the last one.
    void watch(const std::string& first) {
        // Asked again before each tap, because the tap before it may have ended the film and the
        // next one would land on another scene.
        auto plays = [] { return engine::scenes::current() == "film"; };
        // The limit keeps a film that hangs from holding up the tests: 400 turns of 150 ms are a
        // minute, plus 700 ms for each turn that finds the wanted card. Running out of turns is no
        // failure here, so callers check the scene afterwards.
        for (int i = 0; i < 400 && plays(); i++) {
            if (i % 4 == 0) engine::script::tap("SKIP");
            // The first tap turns the button into a question, and the second one answers it.
            if (i % 4 == 0 && plays()) engine::script::tap("SKIP?");
            if (!first.empty() && plays() && player.sees(first)) {
                engine::script::wait(700); // a card takes no tap that was meant for the line before it
                engine::script::tap(first);
            }
            // The last card of a decision; else it hurries the line.
            if (plays()) engine::script::tap(160, engine::app::contentHeight() * 0.915 - 55);
            engine::script::wait(150);
        }
    }
};

} // namespace

TEST_F(Film, PlaysFromHomeOnceAndIsSeenAgainWithoutATrace) {
    // The career has a pending scene from its start, so going home must end up in the film
    // instead.
    engine::scenes::leaveTo("home");
    engine::script::wait(400);
    ASSERT_EQ(engine::scenes::current(), "film");
    engine::script::wait(1500);
    EXPECT_TRUE(player.sees("THE NOTICE"));
    engine::script::wait(3500);
    EXPECT_TRUE(player.sees("Come on. You've had such a good week."));
    // The film is still running, and a scene counts as seen only once it has been played through.
    EXPECT_FALSE(store::seen(db, WHO, "c01_notice"));
    watch("A pizza menu.");
    EXPECT_EQ(engine::scenes::current(), "home");
    EXPECT_TRUE(store::seen(db, WHO, "c01_notice"));
    EXPECT_EQ(schema::progress(db, WHO).state, schema::State::PLAY);
    EXPECT_EQ(store::get(db, WHO, "ch1_brother"), "sheltered");

    // Taken after the first viewing, so the replay is compared with a finished scene. The replay
    // then takes another card, "Thirty days.", and the flag must keep the value from the first
    // choice.
    const std::string before = save();
    engine::scenes::leaveTo("film", {{"scene", "c01_notice"}, {"replay", true}});
    watch("Thirty days.");
    EXPECT_EQ(engine::scenes::current(), "home");
    EXPECT_EQ(save(), before);
    EXPECT_EQ(store::get(db, WHO, "ch1_brother"), "sheltered");
}

TEST_F(Film, ATapHurriesOneLineAndLeavesTheNextWhole) {
    engine::scenes::leaveTo("film", {{"scene", "c01_notice"}, {"replay", true}});
    // Looks every 50 ms for up to 20 seconds of play and returns whether the line came, so that a
    // missing line fails the ASSERT instead of hanging.
    auto until = [&](const char* line) {
        for (int i = 0; i < 400 && !player.sees(line); i++) engine::script::wait(50);
        return player.sees(line);
    };
    ASSERT_TRUE(until("The rice in the blue pot is for you."));
    engine::script::tap(160, 200);
    ASSERT_TRUE(until("And you?")); // 1.6 seconds long
    // The line was noticed at most about 50 ms after it came, so 1100 ms later it is still within
    // its 1.6 seconds. It would be gone if the tap on the line before had shortened this one too.
    engine::script::wait(1100);
    EXPECT_TRUE(player.sees("And you?"));
}

TEST_F(Film, ATapInAPauseLeadsToTheNextLine) {
    engine::scenes::leaveTo("film", {{"scene", "c01_notice"}, {"replay", true}});
    // The first loop waits for the line to come and the second for it to go, which puts the tap
    // below inside the pause that follows.
    for (int i = 0; i < 400 && !player.sees("There were crackers at work. Two kinds."); i++)
        engine::script::wait(50);
    for (int i = 0; i < 400 && player.sees("There were crackers at work. Two kinds."); i++)
        engine::script::wait(50);
    engine::script::tap(160, 200);
    engine::script::wait(800); // the pause lasts 4.5 seconds
    EXPECT_TRUE(player.sees("Thirty days, in capitals. Below it, in pencil: sorry."));
    // The line is up at most 3.3 seconds after the tap, while the pause alone would have lasted
    // 4.5. Its staying shows that the tap cut the pause and not the line.
    engine::script::wait(2500);
    EXPECT_TRUE(player.sees("Thirty days, in capitals. Below it, in pencil: sorry."));
}

TEST_F(Film, ASecondTapOnACardTakesNoLineAway) {
    engine::scenes::leaveTo("film", {{"scene", "c01_notice"}, {"replay", true}});
    engine::script::tap("SKIP");
    engine::script::tap("SKIP?");
    for (int i = 0; i < 100 && !player.sees("A pizza menu."); i++) engine::script::wait(50);
    engine::script::wait(700);
    ASSERT_TRUE(engine::script::tap("A pizza menu."));
    // Short enough for the next tap to count as the second half of a double tap on the card. That
    // tap must not hurry away the answer to the choice, which is looked for 1.5 seconds later.
    engine::script::wait(200);
    engine::script::tap(160, 500);
    engine::script::wait(1500);
    EXPECT_TRUE(player.sees("They do one with potatoes now."));
}

TEST_F(Film, WaitsWhileNobodyWatches) {
    engine::scenes::leaveTo("film", {{"scene", "c01_notice"}, {"replay", true}});
    const char* line = "Come on. You've had such a good week.";
    for (int i = 0; i < 400 && !player.sees(line); i++) engine::script::wait(50);
    engine::script::suspend();
    // Far longer than the line lasts, so it can still be there only if the film's clock stood
    // still meanwhile.
    engine::script::wait(20'000);
    engine::script::resume();
    engine::script::wait(100);
    EXPECT_TRUE(player.sees(line));
    engine::script::back(); // "Exit. Are you sure?"
    // The question about leaving has to stop the film just as being suspended does.
    engine::script::wait(20'000);
    ASSERT_TRUE(engine::script::tap("No"));
    engine::script::wait(100);
    EXPECT_TRUE(player.sees(line));
    // The counterpart of the checks above: once the question is answered the clock runs again, and
    // the line goes in its own time.
    engine::script::wait(5000);
    EXPECT_FALSE(player.sees(line));
}

TEST_F(Film, EverySceneOfEveryChapterPlaysToItsEnd) {
    for (const saga::scenes::Script* chapter : saga::scenes::all())
        for (const auto& [id, scene] : (*chapter)["scenes"].items()) {
            // As replays the scenes write nothing, so one chapter's choices can't steer the next,
            // and the order of the chapters doesn't matter.
            engine::scenes::leaveTo("film", {{"scene", id}, {"replay", true}});
            // With no wanted card, decisions are left to the tap near the bottom of the screen,
            // which takes the last option.
            watch("");
            EXPECT_EQ(engine::scenes::current(), "home") << id;
        }
}

TEST_F(Film, ClosedInTheMiddleItLeavesNoTrace) {
    const std::string before = save();
    // Not a replay, so this viewing would be written down if it came to its end.
    engine::scenes::leaveTo("film", {{"scene", "c01_notice"}});
    engine::script::tap("SKIP");
    engine::script::tap("SKIP?");
    engine::script::wait(3000);
    ASSERT_TRUE(engine::script::tap("A pizza menu."));
    engine::script::wait(300);
    // SKIP is still on the screen, so the film hasn't ended although a choice was made. Until it
    // ends, the choice must reach neither the counts nor the flag.
    EXPECT_TRUE(player.sees("SKIP"));
    EXPECT_EQ(save(), before);
    EXPECT_EQ(store::get(db, WHO, "ch1_brother"), std::nullopt);
}

TEST_F(Film, ItsMenusSpeakTheLanguageOfTheGame) {
    // The first entry spells out std::tuple because the type of the list can't be deduced from the
    // plain braces of the others. Language 2 must give the Polish words and 4 the German ones.
    for (auto [language, scene, text] : {std::tuple{2, "sagamenu", "TWOJE HISTORIE"},
                                         {2, "sagacreate", "KIM JESTEŚ?"},
                                         {2, "saga", "TWOJA HISTORIA"},
                                         {4, "sagamenu", "DEINE GESCHICHTEN"},
                                         {4, "sagacreate", "WER BIST DU?"},
                                         {4, "saga", "DEINE GESCHICHTE"}}) {
        globals.L = language;
        engine::scenes::leaveTo(scene);
        engine::script::wait(400);
        EXPECT_TRUE(player.sees(text)) << scene;
    }
}

TEST_F(Film, ASceneThatNoChapterHoldsIsPassedOver) {
    // Without replay, so that the unknown id is marked as seen like a scene that was played.
    engine::scenes::leaveTo("film", {{"scene", "c99_nowhere"}});
    engine::script::wait(100);
    EXPECT_TRUE(store::seen(db, WHO, "c99_nowhere"));
}

TEST(FilmStage, PeopleAreKnownByTheirNames) {
    // The look is worked out from the name alone, so these values pin the calculation: a change to
    // it would give known people other faces. An empty name must get a look as well.
    looks::CastLook abc = looks::forName("abc");
    EXPECT_EQ(abc.sex, 1);
    EXPECT_EQ(abc.figure.clothesId, "3");
    EXPECT_EQ(abc.figure.look.eyes, 2);
    EXPECT_EQ(abc.figure.look.brows, 4);
    EXPECT_EQ(abc.figure.look.nose, 5);
    EXPECT_EQ(abc.figure.look.beard, 7);
    EXPECT_EQ(abc.figure.jewelry, std::vector<std::string>{"7"});
    EXPECT_EQ(looks::forName("").sex, 2);
    // The number is rounded before it is split into groups: 999.5 becomes 1000 and so needs a
    // space.
    EXPECT_EQ(film::PhoneOverlay::grouped(999.5), "1 000");
    EXPECT_EQ(film::PhoneOverlay::grouped(1234567), "1 234 567");
}

// Backdrops can be drawn by themselves, at a time of day and in the rain.
TEST(Scenery, DrawsTheSameEachTimeAndComesToRest) {
    // These tests don't use the Film fixture, so the engine is started here, without a window and
    // with a fixed seed.
    engine::app::start({.window = false, .width = 390, .height = 844, .seed = 1});
    engine::script::wait(500); // until a film that played before it has faded out
    struct Case {
        std::string_view name;
        film::scenery::Options options;
        // How many parts of the backdrop are animated. Rain raises it to 37 in the street, and a
        // name that isn't known must still give a backdrop, with nothing moving.
        size_t moving;
    };
    for (const Case& each : {Case{"street", {.time = "dusk"}, 1},
                             {"street", {.weather = "rain"}, 37},
                             {"street", {.time = "day"}, 0},
                             {"apartment", {}, 0},
                             {"cell", {}, 0},
                             {"nowhere", {}, 0}}) {
        film::scenery::Backdrop drawn = film::scenery::draw(each.name, engine::stage(), each.options);
        EXPECT_EQ(drawn.animated.size(), each.moving) << each.name;
        // Stopped before the check, so that nothing with an end of its own is left running. The
        // group is then removed, or the backdrops would pile up on the stage.
        film::scenery::stop(drawn);
        EXPECT_TRUE(engine::inside::onlyEndless());
        drawn.group->remove();
    }
    std::vector<size_t> blinking;
    // The engine isn't started again between the two drawings, so the second must match the first
    // without a fresh seed.
    for (int i = 0; i < 2; i++) blinking.push_back(film::scenery::draw("studio", engine::stage()).animated.size());
    EXPECT_EQ(blinking[0], blinking[1]);
}
