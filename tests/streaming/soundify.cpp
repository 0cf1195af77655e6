// Soundify, as a listener uses it.
#include "career_player.h"
#include "music/platforms/heard.h"
#include "music/platforms/soundify_store.h"
#include "releases/studio.h"

#include <gtest/gtest.h>

using namespace game;
namespace store = platforms::soundify_store;
using store::Kind;

namespace {

struct Soundify : testing::Test {
    CareerPlayer player{2016};
    db::Connection& db = player.save();
    int64_t release(const std::string& title, int64_t album = 1) {
        int64_t song = write(db, 1, {.title = title, .album = album});
        db.exec("UPDATE songs SET released = 1 WHERE id = ?", song);
        return song;
    }
    size_t found(const std::string& text) { return store::search(db, 1, text).mine.size(); }
};

} // namespace

TEST_F(Soundify, FindsWhatHoldsTheTextAndNothingElse) {
    release("100% Don't");
    release("Snake_Case \\o/");
    release("Plain");
    EXPECT_EQ(found(""), 0u);
    for (const char* text : {"%", "n't", "_", "\\", "PLAI"}) EXPECT_EQ(found(text), 1u) << text;
    EXPECT_EQ(found("' OR '1'='1"), 0u);
    store::Found jazz = store::search(db, 1, "jazz");
    ASSERT_FALSE(jazz.artists.empty());
    EXPECT_LE(jazz.artists.size(), 20u);
    EXPECT_EQ(jazz.artists[0].genre, "Jazz");
}

TEST_F(Soundify, KeepsWhatIsSavedAndFollowed) {
    int64_t song = release("Saved");
    EXPECT_TRUE(store::toggleSave(db, 1, Kind::SONG, song));
    EXPECT_EQ(store::savedSongs(db, 1).size(), 1u);
    EXPECT_FALSE(store::isSaved(db, 1, Kind::ALBUM, song));
    EXPECT_FALSE(store::toggleSave(db, 1, Kind::SONG, song));
    EXPECT_TRUE(store::savedSongs(db, 1).empty());

    int64_t artist = player.number("SELECT id FROM npc_artist LIMIT 1");
    EXPECT_TRUE(store::toggleFollow(db, 1, artist));
    EXPECT_EQ(store::followed(db, 1).size(), 1u);
    EXPECT_TRUE(store::artist(db, 1, artist)->following);
    db.exec("DELETE FROM npc_artist WHERE id = ?", artist);
    EXPECT_TRUE(store::followed(db, 1).empty());
    EXPECT_FALSE(store::artist(db, 1, artist));
}

TEST_F(Soundify, ShowsASingleOnItsAlbumToo) {
    db.exec("INSERT INTO albums (who, id, name, released, year, month) VALUES (1, 7, 'Seven', 1, 2016, 1)");
    int64_t song = release("Single");
    db.exec("UPDATE songs SET album2 = 7 WHERE id = ?", song);
    platforms::heard::write(db, 1, {{.id = song, .on = {{.total = 40}, {.total = 2}}}});
    auto page = store::album(db, 1, 7);
    ASSERT_EQ(page->tracks.size(), 1u);
    EXPECT_EQ(page->streams, 40) << "of this service alone";
    EXPECT_EQ(store::artist(db, 1, 0)->albums.at(0).streams, 40) << "the same";
}

TEST_F(Soundify, LeadsBackToWhereAPageWasOpened) {
    db.exec("INSERT INTO albums (who, id, name, released, year, month) VALUES (1, 7, 'Seven', 1, 2016, 1)");
    release("Track", 7);
    player.enter("soundify_library", {{"tab", 3}}).tap("Find artists").wait();
    player.type("Type an artist, a song or an album", "Seven").tap("Seven", 2).wait();
    player.tap("Track").wait();
    EXPECT_EQ(store::savedSongs(db, 1).size(), 1u);
    player.tap("back").wait();
    EXPECT_EQ(player.scene(), "soundify_search");

    player.enter("soundify_artist", {{"from", "soundify_library"}, {"fromParams", engine::Params{{"tab", 3}}}});
    player.scrollTo("Seven").tap("Seven").wait();
    EXPECT_EQ(player.scene(), "soundify_album");
    player.tap("back").wait();
    EXPECT_EQ(player.scene(), "soundify_artist");
    player.tap("back").wait();
    EXPECT_EQ(player.scene(), "soundify_library");
    EXPECT_TRUE(player.sees("Find artists"));
}
