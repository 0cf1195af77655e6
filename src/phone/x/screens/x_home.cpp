// X: what everybody writes, and the way to everything else there.
#include "engine/shapes.h"
#include "engine/touch.h"
#include "phone/x/strings.h"
#include "phone/x/view.h"
#include "ui/icons.h"

#include <algorithm>

namespace game::x {

using namespace game::ui;

namespace {

class Home : public Screen {
    void draw(const Params& params) override {
        constexpr int POSTS = 40, FOLLOWED = 2; // of the player, and of the others; the second tab
        int tab = params["tab"].whole(1);
        theme::ScreenRect screen = theme::screen();
        double top = topBar(
            {.onBack = [this] { leaveTo("socialmedia"); }, .logo = true, .onAvatar = [this] { openProfile(0); }});
        top = view::tabs(view(), screen.left, top, screen.width, {strings::FOR_YOU, strings::FOLLOWING}, tab,
                         [this](int tab) {
                             turnTo({{"tab", tab}});
                         });
        std::vector<view::Card> cards;
        for (const store::Item& item : store::timeline(db(), who(), POSTS, tab == FOLLOWED)) {
            cards.push_back(card(item));
            cards.back().onOpen = [this, id = item.account] { openProfile(id); };
        }
        Ref<ScrollView> list = this->list(top);
        list->endReserve = 70; // the last post scrolls clear of the button
        if (cards.empty())
            view::nothing(list->content(), 0, list->width(), strings::NOTHING_YET);
        else
            view::posts(list, 0, std::move(cards));
        write();
        nav("home");
    }

    // The round button to write something new.
    void write() {
        constexpr double SIZE = 56;
        theme::ScreenRect screen = theme::screen();
        Ref<Circle> button = view().add<Circle>(SIZE / 2);
        button->x = screen.right - view::MARGIN - SIZE / 2;
        button->y = navTop() - 8 - SIZE / 2;
        button->fill = view::BLUE;
        button->name = "write";
        Ref<Image> sign = icons::draw(view(), "add", button->x, button->y, 26);
        if (sign) sign->takesTouches = false;
        kit::onTap(button, [this] { leaveTo("x_compose"); });
    }
};

const scenes::Entry<Home> entry("x_home");

} // namespace
} // namespace game::x
