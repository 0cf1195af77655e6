// A friend calls when a week has ended. One call may lead to a second, and rarely to a third.
#include "career/record.h"
#include "character/friends/look.h"
#include "character/friends/store.h"
#include "character/relationship/look.h"
#include "core/db/connection.h"
#include "core/random.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::friends {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class FriendEvent : public Scene {
    store::Artist artist;
    catalog::FriendActivity activity;
    Ref<Group> purse, relation;
    double width = 0;
    bool answered = false;

    void create(const Params&) override {
        activity = chance().pick(catalog::ACTIVITIES);
        std::optional<store::Artist> caller = store::caller(db(), who(), globals.fr);
        if (!caller) return leaveTo("home");
        artist = *caller;
        page::backdrop(view());
        purse = view().add<Group>();
        showEnergy();

        constexpr double BUTTON = 54, RELATION = 44;
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, bottom = screen.bottom - 2 * (BUTTON + page::GAP) - page::MARGIN;
        width = screen.width - 2 * page::MARGIN;
        Ref<Label> headline =
            kit::label(view(), artist.name + " " + activity.text, screen.centerX, 0,
                       {.font = font::black, .size = 24, .width = width, .align = Align::CENTER, .anchorX = 0.5});
        double room = bottom - screen.top - headline->height() - RELATION - 2 * 20,
               face = std::clamp(room - 40, 60.0, 120.0), y = screen.top + (room - face) / 2;
        relationship::look::artist(view(), screen.centerX, y + face / 2, face, artist.name, artist.id);
        headline->y = y + face + 20;
        relation = view().add<Group>();
        relation->x = left;
        relation->y = headline->y + headline->height() + 20;
        drawRelation(0);

        button(left, bottom, BUTTON, "check", color::accent, true);
        button(left, bottom + BUTTON + page::GAP, BUTTON, "close", color::hot, false);
        functions::mask(view());
    }

    void showEnergy() {
        purse->clear();
        page::header(purse, "", {.energy = career::record(db(), who()).energy});
    }

    void drawRelation(double by) {
        relation->clear();
        look::bar(relation, 0, 0, width, 10, artist.relationship + by, artist.relationship);
        look::figure(relation, by > 0 ? width : 0, 26, by, by > 0 ? 1 : 0);
    }

    void button(double x, double y, double height, const std::string& icon, Color tint, bool yes) {
        Ref<Rect> ground = kit::surface(view(), x, y, width, height, {.radius = height / 2, .paint = tint});
        ground->name = yes ? "accept" : "decline";
        double middle = y + height / 2;
        icons::draw(view(), icon, x + width / 2, middle, 22)->takesTouches = false;
        if (yes) {
            icons::draw(view(), "energy", x + width - 26, middle, 15)->takesTouches = false;
            kit::label(view(), std::to_string(activity.energy), x + width - 38, middle,
                       {.font = font::black, .size = 17, .anchorX = 1, .anchorY = 0.5})
                ->takesTouches = false;
        }
        kit::onTap(ground, [this, yes] { reply(yes); });
    }

    void reply(bool yes) {
        if (answered) return;
        store::Changed done = store::answer(db(), who(), artist.id, activity, yes);
        if (!done) return answer(done);
        answered = true;
        showEnergy();
        drawRelation(done.by);
        engine::after(1000, [this] { leaveTo(next()); });
    }

    std::string next() const {
        if (name() == "friend_action1" && chance().integer(1, 5) == 3) return "friend_action2";
        if (name() == "friend_action2" && chance().integer(1, 8) == 4) return "friend_action3";
        return "home";
    }
};

const scenes::Entry<FriendEvent> first("friend_action1"), second("friend_action2"), third("friend_action3");

} // namespace
} // namespace game::friends
