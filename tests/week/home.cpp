// What HOME remembers of its player's wishes.
#include "engine/base/files.h"
#include "ui/home_prefs.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace game::ui;

TEST(HomePrefs, SurviveTheFileAndWhateverItSays) {
    std::string folder = testing::TempDir() + "home-test";
    engine::files::setFolder("documents", folder);
    home_prefs::forget();
    EXPECT_EQ(home_prefs::load(), home_prefs::HomePrefs());
    for (const home_prefs::HomePreset& preset : home_prefs::presets()) {
        home_prefs::save(preset.set);
        home_prefs::forget();
        EXPECT_EQ(home_prefs::load(), preset.set);
    }
    engine::files::write("home_prefs.txt",
                         "stats=maybe\nfeed=0\nlayout=huge\nactions=nothing,crime; crime stats\n");
    home_prefs::forget();
    home_prefs::HomePrefs odd = home_prefs::load();
    EXPECT_TRUE(odd.stats && !odd.feed && odd.layout == "standard");
    EXPECT_EQ(odd.actions, (std::vector<std::string>{"crime", "stats"}));
    home_prefs::reset();
    EXPECT_FALSE(engine::files::exists("home_prefs.txt"));
    std::filesystem::remove_all(folder);
}
