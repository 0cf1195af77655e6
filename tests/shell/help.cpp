/*
 * Opens the help, question and credits pages as a player would and follows their buttons, while
 * another test checks the help's data directly. Each page test builds a Reader, which starts the
 * shell, enters one scene and waits; its taps and scrolls are then chained, and what is on the
 * screen or the scene's name is checked. The scene's parameters decide where a page opens and
 * where leaving it leads. Waits matter after a tap, since the next check reads the page as it
 * stands.
 */
#include "engine/base/files.h"
#include "player.h"
#include "shell/help/catalog.h"
#include "shell/start.h"
#include "ui/motion.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <nlohmann/json.hpp>

using namespace game;
namespace catalog = help::catalog;

namespace {

struct Reader : Player {
    explicit Reader(const std::string& scene, const engine::Params& params = {}) {
        shell::start();
        engine::scenes::enter(scene, params);
        wait();
    }
};

// find is dereferenced unchecked, so the text must be on the page already.
double heightOf(const std::string& text) { return engine::script::find(text)->y; }

} // namespace

TEST(Help, LeadsFromWhatIsNewToTheGuideAndOut) {
    Reader reader("help", {{"back", "credits"}});
    reader.tap("What's new").scrollTo("Read the guide  ›").tap("Read the guide  ›").wait();
    // The guide's page must have replaced the index and not merely lie over it.
    EXPECT_TRUE(reader.sees("VUDEVODORO") && !reader.sees("GUIDES"));
    reader.tap(30, 30).wait(); // back
    EXPECT_TRUE(reader.sees("GUIDES"));
    reader.tap(30, 30).wait();
    EXPECT_EQ(reader.scene(), "credits");
}

TEST(Help, ShowsTheIndexForATopicThatItLacks) {
    Reader reader("help", {{"topic", "dancing"}});
    EXPECT_TRUE(reader.sees("GUIDES"));
}

TEST(Help, JumpsToTheCardOfAnArea) {
    for (bool moving : {true, false}) {
        Reader reader("help", {{"topic", "new"}});
        ui::motion::set(moving);
        // Measured before the tap, as the jump moves the list. The area's card has to end up less
        // than 60 below the place where the list began.
        double list = heightOf("VERSION 2.7");
        // With motion on, the scroll needs time to arrive; with motion off, the card must be there
        // at once.
        reader.tap("Charts").wait(moving ? 400 : 1);
        EXPECT_LT(heightOf("Neighbours with careers"), list + 60);
    }
    // The setting outlives this test, so it is put back for those that follow.
    ui::motion::set(true);
}

// What the pages promise: the links lead to topics, the pictures are there, and the hero counts right.
TEST(Help, IsWhole) {
    const std::vector<catalog::GuideTopic>& guide = catalog::guide();
    auto known = [&](const std::string& key) {
        // Exactly one, so that a key used twice fails as well as one that is missing.
        return std::count_if(guide.begin(), guide.end(), [&](const auto& topic) { return topic.key == key; }) == 1;
    };
    auto there = [](const std::string& picture) {
        return engine::files::find(picture) ||
               engine::files::find(picture.substr(0, picture.size() - 4) + "@2x.png");
    };
    for (const catalog::GuideTopic& topic : guide) {
        EXPECT_TRUE(known(topic.key)) << topic.key;
        EXPECT_TRUE(there(topic.icon)) << topic.icon;
        // The topic "new" is the only one without sections of its own.
        EXPECT_EQ(topic.sections.empty(), topic.key == "new");
    }
    EXPECT_GE(catalog::areas().size(), 5u);
    for (const catalog::WhatsNewArea& area : catalog::areas()) {
        EXPECT_TRUE(area.key.empty() || known(area.key)) << area.key;
        EXPECT_TRUE(there(area.picture)) << area.picture;
    }
}

TEST(Help, AnswersAQuestionOverTheList) {
    Reader reader("quest");
    reader.tap("When does my music turn gold?").wait();
    EXPECT_TRUE(reader.sees("CERTIFICATIONS"));
    reader.tap("OK").wait();
    EXPECT_FALSE(reader.sees("CERTIFICATIONS"));
    // The answer lies over the list, so closing it must not have changed the scene.
    EXPECT_EQ(reader.scene(), "quest");
}

TEST(Credits, NameEveryMaterialWithItsLicence) {
    Reader reader("credits");
    nlohmann::json materials = nlohmann::json::parse(engine::files::read("resources:licences.json").value());
    ASSERT_GT(materials.size(), 5u);
    for (const nlohmann::json& material : materials) {
        std::string name = material["name"];
        reader.scrollTo(name).tap(name).wait();
        EXPECT_TRUE(reader.sees(material["licence"])) << name;
        // Long enough to tell a licence's full wording from its mere name.
        EXPECT_GT(material["text"].get<std::string>().size(), 500u) << name;
        // Back to the list, where the next material is looked for.
        reader.tap(30, 30).wait();
    }
    reader.tap(30, 30).wait();
    // No "back" was given here, so leaving the credits leads to the options.
    EXPECT_EQ(reader.scene(), "options2");
}
