// The look of the micro-blog: black, quiet, one blue. All its screens derive from `Screen` and draw with these
// pieces.
//
//     view::Card card = own ? mine(item) : theirs(item);
//     card.onLike = [=, this](bool) { store::toggleLike(db(), who(), item); };
//     double bottom = view::post(row, width, card);
#pragma once

#include "career/record.h"
#include "phone/x/store.h"
#include "ui/kit.h"
#include "ui/scene.h"

#include <functional>
#include <map>

namespace game::x {

namespace view {

inline constexpr Color BLUE = ui::theme::brand::x::blue, INK{0, 0, 0}, MUTED{0.44, 0.46, 0.48},
                       LINE{0.18, 0.19, 0.2}, PANEL{0.09, 0.1, 0.11}, PINK{0.98, 0.09, 0.5};
inline constexpr double BAR = 50, MARGIN = 16;

std::string count(int64_t n);                    // "999", "1.5K", "532K", "12.3M"
std::string initials(const std::string& name);   // "NO", "42", "?"
std::string translated(const std::string& text); // what an account wrote, with its hashtag as it is

Ref<Circle> avatar(Group& parent, double x, double y, double size, const std::string& name, int64_t seed,
                   const std::string& picture = {}, bool person = true); // or a desk, with its initials
void tick(Group& parent, double x, double y);                            // of verified accounts
void line(Group& parent, double y, double width, double x = 0);          // between rows

struct Card {
    std::string name, handle, age, text;
    bool verified = false, ownWords = false; // the player's words stay as they were typed
    bool person = true;                      // or a desk of the news
    int64_t seed = 0;
    std::string picture, photo; // of the author; attached
    std::string tag, title;     // of a card below the text
    int64_t replies = 0, retweets = 0, likes = 0;
    std::optional<int64_t> views; // guessed from the others
    bool liked = false;
    ui::kit::Handler onOpen; // the author
    std::function<void(bool liked)> onLike;
};
double height(const Card&, double width); // before it is drawn
void post(Group& row, double width, const Card&);
void posts(ScrollView& list, double top, std::vector<Card> cards);              // all of them from `top` on
double nothing(Group& parent, double y, double width, const std::string& text); // in place of a list

struct Pill {
    std::string label;
    bool filled = false;
    ui::kit::Handler onTap;
};
void pill(Group& parent, double x, double y, double width, const Pill&, double height = 32); // around (x, y)

struct AccountRow {
    store::Account account;
    std::string subtitle;
    int64_t badge = 0;
    ui::kit::Handler onTap;
    std::optional<Pill> pill;
};
inline constexpr double ACCOUNT = 62, ACCOUNT_WITH_LINE = 74; // heights
void account(Group& row, double width, const AccountRow&);

// `active` counts from 1. Answers the y of what follows.
double tabs(Group& parent, double x, double y, double width, const std::vector<std::string>& items, int active,
            std::function<void(int tab)> onSelect);

} // namespace view

class Screen : public Scene {
protected:
    virtual void draw(const Params& params) = 0;

    career::Record me;
    std::string shown; // the player's name here

    struct Bar {
        ui::kit::Handler onBack;
        std::string title, subtitle;
        bool logo = false;
        ui::kit::Handler onAvatar;
    };
    double topBar(const Bar&);                        // y of the content
    Ref<ScrollView> list(double top, double bar = 0); // down to the tabs, or to a bar above them
    void nav(const char* current, std::optional<int> bell = {});
    double navTop() const;

    void openProfile(int64_t id, int tab = 1);                      // 0: the player's own
    void back(const std::string& scene, const Params& params = {}); // to where its list stood
    Params here() const;                                            // the way back to this screen

    std::string face() const; // the player's picture
    view::Card card(const store::Item&);
    const std::optional<store::Account>& account(int64_t id); // looked up once
    view::Pill followPill(const store::Account&);

private:
    std::map<int64_t, std::optional<store::Account>> authors;
    void create(const Params& params) override;
};

} // namespace game::x
