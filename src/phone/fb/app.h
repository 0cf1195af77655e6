// The app of the friends network: six tabs, and pages above them, all drawn from the save within one scene. The
// shell is in screens/fakebook.cpp; card.cpp draws posts, and each other file some tabs and pages.
#pragma once

#include "core/numbers.h"
#include "phone/fb/look.h"
#include "phone/fb/store.h"
#include "ui/pages.h"
#include "ui/people.h"
#include "ui/scene.h"

#include <map>
#include <memory>
#include <set>

namespace game::fb {

// What every page is drawn with.
using namespace game::ui;
using engine::BLACK;
using engine::WHITE;
using functions::short3;
using kit::label;
using kit::rect;
using look::MARGIN;
namespace font = theme::font;

struct CardOptions {
    bool single = false;             // on the post's own page
    int embedded = 0;                // how deep in shares
    std::function<void()> onComment; // on a single one: to the line to write in
};

class App : public Scene {
protected:
    void create(const Params&) override;
    void willShow(const Params&) override;

private:
    // ---- the shell
    void start(const char* tab, bool uncover = false); // from under the pages, or in their place
    void push(ui::Pages::Draw draw);
    void render() { pages->redraw(); } // in place
    void toast(const std::string& text);
    void leave();
    void openArticle(int64_t news);

    double homeBack(Group& layer, const std::string& title); // a tab's header
    double pageBar(Group& layer, const std::string& title, const look::Button& action = {});
    double tabBar(Group& layer);
    using Build = std::function<double(Group& content, double width)>;
    Ref<ScrollView> scroller(Group& layer, double top, double bottom, const Build& build = {},
                             Color ground = look::INK);
    double bottom() const; // of a page without a bar of its own

    std::string nameOf(const store::Post& post) const { return post.author ? post.authorName : name; }
    ui::people::Avatar faceOf(int64_t account, const std::string& name) const; // 0: the player
    std::string age(int abs, int64_t id) const { return look::age(abs, now, look::hours(newest - id)); }
    // What the player has just written is new.
    std::string age(const store::Post& post) const {
        return post.author ? age(post.abs, post.id) : look::age(post.abs, now, 0);
    }

    // ---- posts (card.cpp)
    double drawPost(Group& parent, double y, double width, const store::Post& post,
                    const CardOptions& options = {});
    double fill(Group& card, double width, const store::Post& post, const CardOptions& options); // its height
    void feed(ScrollView& list, double top, std::vector<store::Post> posts); // a band after each
    double body(Group& parent, double y, double width, const store::Post& post, const CardOptions& options);
    double link(Group& parent, double y, double width, const store::Post& post);
    double headline(Group& parent, double y, double width, const store::Post& post);
    double counts(Group& parent, double y, double width, const store::Post& post, const CardOptions& options);
    void actions(Group& parent, double y, double width, const store::Post& post, const CardOptions& options);
    void picker(Group& card, double y, const store::Post& post, const CardOptions& options);
    void react(Group& card, const store::Post& post, const CardOptions& options, std::string_view kind);

    // ---- tabs and pages
    bool drawHome(Group& layer); // home.cpp
    void drawStory(size_t index);
    double stories(Group& content, double y, double width);
    void openPost(int64_t post, bool focus = false); // post.cpp
    bool drawPostPage(Group& layer, int64_t post, bool& focus);
    double comment(Group& parent, double y, double width, const store::Comment& comment, const std::string& age,
                   const std::function<void(const std::string& author)>& reply);
    void openCompose(); // compose.cpp
    bool drawCompose(Group& layer, const std::shared_ptr<struct Draft>& draft);
    double options(Group& content, double y, double width, const std::shared_ptr<struct Draft>& draft);
    void publish(const struct Draft& draft);
    bool drawFriends(Group& layer); // friends.cpp
    struct Row {                    // of a long list
        double height = 0;
        std::function<void(Group& row)> draw;
    };
    std::vector<Row> friendList(double width);
    std::vector<Row> suggestions(double width);
    static constexpr double FRIEND = 96; // high
    double friendRow(Group& parent, double y, double width, const store::Account& account,
                     const std::vector<look::Button>& buttons, const std::string& subtitle = {});
    look::Button tie(const char* label, bool primary, const store::Account& account, store::Tie tie,
                     const std::string& toast = {});
    bool drawNotifications(Group& layer);
    double notice(Group& row, double width, const std::vector<store::Notice>& all, size_t index); // its height
    void openProfile(int64_t account);                                                            // profile.cpp
    bool drawProfile(Group& layer, int64_t account);
    std::vector<look::Button> ties(const store::Account& account);
    double friendsGrid(Group& content, double y, double width);
    void editProfile(const std::string& name, const std::string& bio);
    void openSearch();
    bool drawSearch(Group& layer, std::shared_ptr<std::optional<std::string>> asked);
    bool drawVideo(Group& layer);                                    // places.cpp
    double video(Group& row, double width, const store::Post& post); // its height
    bool drawMarket(Group& layer);
    std::string titleOf(size_t listing) const;
    void openListing(size_t index);
    bool drawMenu(Group& layer);

    std::optional<ui::Pages> pages;
    std::string tab, name, portrait; // the player's name here; the face without a photo
    int now = 0;
    int64_t newest = 0;                      // post, as the app was opened
    std::set<int64_t> hidden, likedComments; // during this visit
    std::map<int64_t, double> heights;       // of cards that were drawn
    std::vector<store::Story> storyAuthors;
    size_t storyPage = 0;
    bool allFriends = false; // in place of requests and suggestions
    Ref<Group> pickerGroup;
};

std::string pendingPhoto(int who); // of a post that isn't published yet
std::string postPhoto(int who, int64_t post);

} // namespace game::fb
