// X: what people talk about, what the player can say, and what was said.
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "phone/classic/look.h"
#include "phone/social2/platform.h"
#include "ui/avatar.h"
#include "ui/icons.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>

namespace game::social2 {

using namespace game::ui;
using kit::label;
using kit::rect;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr Color BLUE = theme::brand::x::blue;

class X : public PlatformScene {
    career::Record me;

    void draw(const Params& params) override {
        // The whole network, once it is there, has a place for the player's words, too.
        if (scenes::defined("x_home")) {
            engine::after(1, [this, params] { leaveTo("x_home", params); });
            return;
        }
        constexpr double FACE = 22;
        constexpr size_t TWEETS = 25;
        theme::ScreenRect screen = theme::screen();
        me = career::record(db(), who());
        store::SocialAccount account = store::account(db(), who(), "twitter");
        page::backdrop(view());
        double top = page::header(view(), view::handle(me.name),
                                  {.onBack = [this] { back(); },
                                   .subtitle = view::count(double(account.followers)) + " followers" +
                                               (account.verified ? "  ·  VERIFIED" : ""),
                                   .rightReserve = 56});
        view::avatar(*this, view(), screen.right - page::MARGIN - FACE, screen.top + 32, FACE, "twitter");
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = trending(content, width);
            y = page::sectionHeader(content, y, "COMPOSE");
            y = view::compose({*this, "twitter", {0.08, 0.45, 0.72}}, content, y, width);
            y = page::sectionHeader(content, y + 4, "TIMELINE");
            auto posts = store::posts(db(), who(), "twitter", {}, TWEETS);
            if (posts.empty()) {
                constexpr double UP = 60; // the sign leaves much room above itself
                return page::blank(content, width, y - UP, "No tweets yet.", icons::get("compose"), BLUE);
            }
            for (const store::Post& post : posts) y = tweet(content, y, width, post) + page::GAP;
            return y;
        });
    }

    void older(const Params& params) override { classic::tweets(*this, params); }

    double trending(Group& content, double width) {
        constexpr size_t LISTED = 6;
        constexpr double HEAD = 34, LINE = 28;
        auto topics = store::trending(db(), who());
        if (topics.size() > LISTED) topics.resize(LISTED);
        double height = HEAD + LINE * double(topics.size());
        rect(content, 0, 0, width, height, color::surfaceRaised, page::ROW_RADIUS);
        label(content, "TRENDING", 16, 20, {.font = font::black, .size = 12, .color = BLUE, .anchorY = 0.5});
        double y = 44;
        for (size_t i = 0; i < topics.size(); i++, y += LINE) {
            label(content, std::to_string(i + 1), 16, y, {.size = 13, .color = color::textDim, .anchorY = 0.5});
            kit::shrink(label(content, topics[i], 36, y, {.font = font::bold, .size = 13, .anchorY = 0.5}),
                        width - 52, 7);
        }
        return height + page::GAP;
    }

    double tweet(Group& content, double y, double width, const store::Post& post) {
        constexpr double LEFT = 60;
        double room = width - 76;
        Ref<Rect> card = rect(content, 0, y, width, 64, color::surfaceRaised, page::ROW_RADIUS);
        photo::circle(content, 32, y + 28, 16,
                      {.file = "twitter" + std::to_string(who()) + ".jpg", .fallback = avatar::photo(db(), who())})
            ->takesTouches = false;
        bool marked = post.outcome == "viral" || post.outcome == "ratio";
        engine::fitText(
            label(content, me.name + "  " + view::handle(me.name) + " · " + view::ago(post.year, post.week, me),
                  LEFT, y + 18, {.font = font::bold, .size = 11, .color = color::textDim, .anchorY = 0.5}),
            {.width = marked ? room - 70 : room, .smallest = 9, .ending = "…"});
        if (marked) {
            bool viral = post.outcome == "viral";
            kit::Chip chip = kit::chip(content, viral ? "VIRAL" : "RATIOED", 0, y + 8,
                                       viral ? Color{0.12, 0.6, 0.3} : color::bad);
            double shift = width - 12 - chip.width;
            chip.pill->x += shift;
            chip.label->x += shift;
        }
        Ref<Label> caption = label(content, post.caption, LEFT, y + 30, {.size = 14, .width = room});
        double height = 64 + caption->height();
        if (std::string file = photo::postName(who(), post.id); photo::exists(file)) {
            double tall = std::floor(room * 0.6);
            rect(content, LEFT, y + 38 + caption->height(), room, tall, engine::WHITE, 12)->fill =
                photo::paint(file);
            height += tall + 12;
        }
        auto count = [](int64_t n) { return view::count(double(n)); };
        kit::shrink(label(content,
                          count(post.comments) + " replies    " + count(post.shares) + " retweets    " +
                              count(post.likes) + " likes    " + count(post.views) + " views",
                          LEFT, y + height - 16, {.size = 11, .color = color::textDim, .anchorY = 0.5}),
                    room, 7);
        card->h = height;
        return y + height;
    }
};

const scenes::Entry<X> entry("twitter");

} // namespace
} // namespace game::social2
