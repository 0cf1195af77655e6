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
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/words.h"

#include <algorithm>
#include <array>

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
        const catalog::FriendActivity& picked = chance().pick(catalog::ACTIVITIES);
        activity = picked;
        std::optional<store::Artist> caller = store::caller(db(), who(), globals.fr);
        if (!caller) return leaveTo("home");
        artist = *caller;
        page::backdrop(view());
        purse = view().add<Group>();
        showEnergy();

        constexpr double BUTTON = 58, RELATION = 44, GAP = 14;
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, bottom = screen.bottom - 2 * (BUTTON + page::GAP) - page::MARGIN;
        width = screen.width - 2 * page::MARGIN;
        Ref<Label> headline =
            kit::label(view(), artist.name + " " + activity.text, screen.centerX, 0,
                       {.font = font::black, .size = 24, .width = width, .align = Align::CENTER, .anchorX = 0.5});
        const career::Record me = career::record(db(), who());
        // They take turns: none comes again before all others of its kind, until the game is started anew.
        static const auto first = size_t(me.abs());
        static std::array<size_t, catalog::ACTIVITIES.size()> said{};
        size_t word = first + said[size_t(&picked - catalog::ACTIVITIES.data())]++;
        Ref<Label> about = kit::label(view(), activity.about[word % activity.about.size()], screen.centerX, 0,
                                      {.font = "fonts/semiitalic.ttf",
                                       .size = 16,
                                       .color = color::secondaryLabel,
                                       .width = width - 24,
                                       .align = Align::CENTER,
                                       .anchorX = 0.5});
        double room = bottom - screen.top - headline->height() - about->height() - GAP - RELATION - 32 - 20,
               face = std::clamp(room - 40, 60.0, 120.0), y = screen.top + (room - face) / 2;
        relationship::look::artist(view(), screen.centerX, y + face / 2, face, artist.name, artist.id);
        headline->y = y + face + 20;
        relation = view().add<Group>();
        relation->x = left;
        about->y = headline->y + headline->height() + GAP;
        relation->y = about->y + about->height() + 32;
        drawRelation(0);

        button(left, bottom, BUTTON, words::forEnergy(activity.yes, activity.energy), true);
        button(left, bottom + BUTTON + page::GAP, BUTTON, "NOT NOW", false);
        functions::mask(view());
    }

    void showEnergy() {
        purse->clear();
        page::header(purse, "", {.energy = career::record(db(), who()).energy});
    }

    void drawRelation(double by) {
        relation->clear();
        auto side = [&](const std::string& text, double x, double anchor) {
            kit::label(
                relation, text, x, -9,
                {.font = font::semi, .size = 12, .color = color::textDim, .anchorX = anchor, .anchorY = 0.5});
        };
        side("FRIENDSHIP", 0, 0);
        side(std::to_string(int(artist.relationship + by)), width, 1);
        look::bar(relation, 0, 0, width, 10, artist.relationship + by, artist.relationship);
        look::figure(relation, by > 0 ? width : 0, 26, by, by > 0 ? 1 : 0);
    }

    // What it is, what it costs, and what it does to the friendship.
    void button(double x, double y, double height, const std::string& text, bool yes) {
        kit::Button made =
            kit::button(view(), {.label = text,
                                 .left = x,
                                 .top = y,
                                 .width = width,
                                 .height = height,
                                 .radius = height / 2,
                                 .style = yes ? kit::ButtonStyle::FILLED : kit::ButtonStyle::SECONDARY,
                                 .onTap = [this, yes] { reply(yes); }});
        made.background->name = yes ? "accept" : "decline";
        int gain = yes ? std::min(activity.gain, int(100 - artist.relationship)) : activity.gain;
        if (gain == 0) return;
        made.caption->y = made.caption->y - 9;
        kit::label(made.group, (yes ? "+" : "-") + std::to_string(gain) + " friendship", width / 2, height / 2 + 13,
                   {.font = font::semi, .size = 12, .alpha = 0.8, .centred = true})
            ->takesTouches = false;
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
