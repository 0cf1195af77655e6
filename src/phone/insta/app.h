// The app of the photo network. All its pages lie on each other within one scene and are drawn anew from the save
// when they are seen again, so that counts are true wherever one comes back to. Each file draws some of them:
// home.cpp, card.cpp, people.cpp, profile.cpp, messages.cpp.
#pragma once

#include "phone/insta/store.h"
#include "phone/social2/platform.h"
#include "ui/appkit.h"
#include "ui/pages.h"
#include "ui/people.h"

#include <memory>

namespace game::insta {

namespace look {

inline constexpr Color LINE{0.15, 0.15, 0.15}, PANEL{0.15, 0.15, 0.16}, MUTED{0.66, 0.66, 0.66},
    BLUE{0, 0.58, 0.96}, RED{1, 0.19, 0.25}, PINK{0.93, 0.22, 0.52}, GOLD{0.96, 0.78, 0.18};
inline constexpr Gradient RING{{0.99, 0.76, 0.22}, {0.78, 0.16, 0.62}, engine::Toward::UP};
inline constexpr Color SEEN{0.3, 0.3, 0.32};                           // a ring whose stories were seen
inline constexpr Gradient OWN{{0.58, 0.16, 0.36}, {0.16, 0.08, 0.16}}; // a post without a picture
inline constexpr const char* HOST = "instagraph.glow";

extern const ui::appkit::AppSkin SKIN;
std::string count(int64_t n);
std::string ago(int abs, int now); // "this week", "3w", "2y"

} // namespace look

class App : public social2::PlatformScene {
    using Post = std::shared_ptr<store::Item>; // a card keeps its state while its list is shown

    // ---- the frame (screens/ig.cpp)
    void draw(const Params& params) override;
    void older(const Params& params) override;
    bool tab(Group& layer);
    void header(Group& layer);
    void show(const char* tab, const Params& more = {});
    void create();
    void edit();
    // The ground of a page over the others, with its title and a way back; answers the y of its content.
    double page(Group& layer, const std::string& title, const std::string& subtitle = "");
    Ref<ScrollView> column(Group& layer, double top,
                           double reserve = 0); // down to the screen's edge, but for a bar
    // Once the finger's event is over. `latest`: what was written stands at the end of the talk.
    void redrawLater(bool latest = false);
    bool tooLate(); // for the dead; says so
    void say(const std::string& text);

    std::string nameOf(const store::Item&) const; // the author's handle
    ui::people::Avatar faceOf(const std::string& name) const;
    ui::people::Avatar faceOf(const store::Item&) const;
    ui::people::Avatar myFace() const;
    void title(Group& parent, double x, double y, const std::string& text);
    // In place of a list that would be empty.
    double nothing(Group& parent, double y, const std::string& text, const std::string& hint = "");
    void pill(Group& parent, double right, double middle, double width, const std::string& text, Color ground,
              ui::kit::Handler onTap);
    void followPill(Group& parent, double right, double middle, double width, int64_t account, bool following);

    struct Row {                      // of somebody, on lines that don't wrap
        std::string name, head, text; // whose face; above; below
        std::string tail;             // behind the text, never cut
        bool verified = false, fresh = false;
        bool message = false; // the text is only its beginning
        double reserve = 0;   // free at the right
        ui::kit::Handler onTap;
    };
    static constexpr double ROW = 60;
    void row(Group& parent, const Row&);

    // ---- posts (card.cpp)
    double height(bool tall) const; // of a card
    void card(Group& row, Post item, bool tall);
    void media(Group& parent, const store::Item&, double width, double height);
    void actions(Group& row, Post item, double y);
    void caption(Group& row, const store::Item&, double y);
    void cards(ScrollView& list, double top, std::vector<store::Item> items, bool allTall);
    void tiles(ScrollView& list, double top, std::vector<store::Item> items, bool tall = false);
    void tile(Group& place, const store::Item&, double width, double height);
    void openPost(const store::Item&);
    void openComments(const store::Item&);

    // ---- home, search and reels (home.cpp)
    void feed(Group& layer, double top, bool reels);
    void tray(Group& content);
    void search(Group& layer, double top);
    void openStories(std::vector<store::StoryGroup> groups, size_t index);

    // ---- others (people.cpp)
    void openProfile(int64_t account);
    void openFollowing();
    void openActivity();

    // ---- the player (profile.cpp)
    void ownProfile(Group& layer, double top);
    double figures(Group& parent, double y, double left,
                   const std::vector<std::tuple<std::string, std::string, ui::kit::Handler>>& all);
    double about(Group& content, double y);
    double dashboard(Group& content, double y);
    double highlights(Group& content, double y, const std::vector<social2::store::Post>& stories);
    void grids(Ref<ScrollView> list, double y);

    // ---- messages (messages.cpp)
    void openInbox();
    void openThread(int64_t account);

    ui::theme::ScreenRect screen;
    career::Record me;
    social2::store::SocialAccount account;
    std::string current, handle, picture; // the tab; the player's name and picture here
    int now = 0;
    size_t chosen = 0; // grid on the player's profile
    std::optional<ui::Pages> pages;
    Ref<ScrollView> talk; // of the comments or messages that are shown
};

} // namespace game::insta
