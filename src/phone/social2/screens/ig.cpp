// INSTAGRAPH: the player's photos and reels as a feed, and the profile with its grids.
#include "core/functions.h"
#include "core/i18n/i18n.h"
#include "engine/app.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "phone/classic/look.h"
#include "phone/device/draw.h"
#include "phone/social/profile.h"
#include "phone/social/text.h"
#include "phone/social2/platform.h"
#include "ui/appkit.h"
#include "ui/icons.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>

namespace game::social2 {

using namespace game::ui;
using engine::BLACK;
using engine::WHITE;
using iphone::draw::disc;
using kit::label;
using kit::rect;
namespace color = theme::color;
namespace font = theme::font;
namespace profile = social::profile;

namespace {

constexpr Color LINE{0.15, 0.15, 0.15}, PANEL{0.15, 0.15, 0.16}, MUTED{0.66, 0.66, 0.66}, BLUE{0, 0.58, 0.96},
    RED{1, 0.19, 0.25}, PINK{0.93, 0.22, 0.52}, GOLD{0.96, 0.78, 0.18};
constexpr Gradient RING{{0.99, 0.76, 0.22}, {0.78, 0.16, 0.62}, engine::Toward::UP};
const appkit::AppSkin SKIN({.accent = PINK,
                            .onAccent = WHITE,
                            .ink = BLACK,
                            .panel = PANEL,
                            .muted = MUTED,
                            .tabs = {{.key = "home", .label = "Home", .icon = "home"},
                                     {.key = "create", .label = "Create", .icon = "create", .action = true},
                                     {.key = "profile", .label = "Profile", .icon = "user"}}});

Gradient groundOf(std::string_view kind) {
    if (kind == "reel") return {{0.45, 0.15, 0.55}, {0.12, 0.08, 0.22}};
    if (kind == "sponsored") return {{0.5, 0.38, 0.1}, {0.15, 0.12, 0.08}};
    if (kind == "collab") return {{0.12, 0.4, 0.55}, {0.06, 0.12, 0.22}};
    if (kind == "story") return {{0.3, 0.16, 0.46}, {0.1, 0.08, 0.2}};
    return {{0.58, 0.16, 0.36}, {0.16, 0.08, 0.16}};
}

std::string count(int64_t n) { return view::count(double(n)); }

class InstaGraph : public PlatformScene {
    enum Tab { HOME = 1, PROFILE };
    static constexpr double HEADER = 52, ACTIONS = 46, WORDS = 60; // of a post's card
    theme::ScreenRect screen;
    career::Record me;
    store::SocialAccount account;
    std::vector<store::Post> posts; // without stories
    std::string handle, picture;

    void draw(const Params& params) override {
        int tab = params["tab"].whole(HOME) == PROFILE ? PROFILE : HOME;
        screen = theme::screen();
        me = career::record(db(), who());
        account = store::account(db(), who(), Platform::INSTAGRAPH);
        posts = store::posts(db(), who(), Platform::INSTAGRAPH, {"post", "reel", "collab", "sponsored"});
        handle = view::handle(me.name).substr(1);
        picture = portrait(Platform::INSTAGRAPH);

        rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, BLACK);
        if (tab == HOME)
            feed();
        else
            ownProfile();
        kit::backButton(view(), [this] { back(); });
        std::vector<appkit::AppTab> tabs = SKIN.TABS;
        tabs[0].onTap = [this] { turnTo(HOME); };
        tabs[1].onTap = [this] { create(); };
        tabs[2].onTap = [this] { turnTo(PROFILE); };
        SKIN.nav(view(), tab == HOME ? "home" : "profile", {.tabs = &tabs});
        if (params["edit"].truth()) edit();
    }

    void older(const Params& params) override { classic::photos(*this, params); }
    void create() { view::sheet({*this, Platform::INSTAGRAPH, BLUE}, "Create"); }
    void edit() {
        editProfile(Platform::INSTAGRAPH, PROFILE, {.appName = "InstaGraph", .accent = BLUE}, "Profile saved");
    }

    Ref<Image> verified(Group& parent, double x, double y, double size) {
        Ref<Image> mark;
        if (account.verified) mark = engine::addImage(parent, "images/verifed.png", size, size);
        if (mark) {
            mark->x = x;
            mark->y = y;
        }
        return mark;
    }
    Paint still(const store::Post& post) const { return PlatformScene::still(post, groundOf(post.kind)); }

    // ---- the feed

    void feed() {
        label(view(), "InstaGraph", screen.left + 62, screen.top + 28,
              {.font = font::black, .size = 24, .anchorY = 0.5});
        Ref<ScrollView> list = this->list(view(), screen.top + HEADER, SKIN.NAV_HEIGHT);
        if (posts.empty())
            SKIN.empty(list->content(), 60, screen.width, "camera", "Your photos and reels will show here.",
                       {"Create", [this] { create(); }});
        list->rows(posts.size(), screen.width + HEADER + ACTIONS + WORDS,
                   [this](Group& row, size_t index) { card(row, posts[index], true); });
    }

    double card(Group& card, const store::Post& post, bool opens) {
        double width = screen.width, y = HEADER;
        // who
        disc(card, 32, 26, 17, RING);
        disc(card, 32, 26, 15, engine::PictureFill{.file = picture});
        bool paid = post.kind == "sponsored" && !post.extra.empty();
        std::string name = handle;
        if (post.kind == "collab" && !post.extra.empty()) name += " and " + view::handle(post.extra).substr(1);
        Ref<Label> who = label(card, name, 58, paid ? 18 : 26, {.font = font::semi, .size = 13, .anchorY = 0.5});
        kit::shrink(who, width - 110, 8, 0.5);
        verified(card, 58 + who->width() + 11, paid ? 18 : 26, 12);
        if (paid)
            label(card, "Paid partnership with " + post.extra, 58, 35,
                  {.size = 11, .color = MUTED, .anchorY = 0.5});

        // what
        Paint still = this->still(post);
        Ref<Rect> media = rect(card, 0, y, width, width, WHITE);
        media->fill = still;
        if (!pictured(still)) {
            Ref<Group> frame = card.add<Group>();
            frame->clip = engine::Box{0, y, width, width};
            frame->takesTouches = false;
            performer(frame, width / 2, y + width * 1.36, width * 1.45, post.id % 2 == 0);
            engine::fitText(label(card, post.caption, width / 2, y + width * (hasPerformer() ? 0.13 : 0.5),
                                  {.font = font::black,
                                   .size = 20,
                                   .width = width - 90,
                                   .align = Align::CENTER,
                                   .anchorX = 0.5,
                                   .anchorY = 0.5}),
                            {.height = width * 0.2, .smallest = 12, .ending = "…"});
        }
        if (post.kind == "reel") {
            icons::draw(card, "reels", width - 24, y + 24, 20);
            label(card, count(post.views) + " plays", 14, y + width - 18,
                  {.font = font::semi, .size = 12, .anchorY = 0.5});
        }
        if (post.outcome == "viral") {
            rect(card, 14, y + 14, 50, 20, GOLD, 10);
            label(card, "VIRAL", 39, y + 24,
                  {.font = font::black, .size = 10, .color = BLACK, .anchorX = 0.5, .anchorY = 0.5});
        }
        if (opens) kit::onTap(media, [this, post] { openPost(post); });
        y += width;

        // how it went
        double x = 26;
        auto figure = [&](const std::string& icon, int64_t value) {
            Ref<Image> image = icons::draw(card, icon, x, y + 24, 24);
            Ref<Label> text =
                label(card, count(value), x + 18, y + 24, {.font = font::semi, .size = 13, .anchorY = 0.5});
            x += 18 + text->width() + 26;
            return std::pair(image, text);
        };
        auto [heart, likes] = figure("love", post.likes);
        auto liked = std::make_shared<bool>(false);
        kit::tapArea(card, 4, y, x - 20, ACTIONS, [liked, heart = heart, likes = likes, own = post.likes] {
            *liked = !*liked;
            heart->file = icons::get(*liked ? "heart-fill" : "love");
            heart->tint = *liked ? RED : WHITE;
            likes->text = count(own + *liked);
            motion::pop(heart, 1.35, 240);
        });
        double comments = x - 16;
        figure("comment", post.comments);
        if (opens) kit::tapArea(card, comments, y, x - comments - 16, ACTIONS, [this, post] { openPost(post); });
        figure("send", post.shares);
        y += ACTIONS;

        // its words
        Ref<Label> author = label(card, handle, 17, y + 8, {.font = font::semi, .size = 13, .anchorY = 0.5});
        kit::shrink(author, width * 0.5, 9, 0.5);
        double left = 17 + author->width() + 6;
        engine::fitText(label(card, post.caption, left, y + 8, {.size = 13, .anchorY = 0.5}),
                        {.width = width - 17 - left, .smallest = 12, .ending = "…"});
        label(card, count(post.views) + " accounts reached · " + view::ago(post.year, post.week, me), 17, y + 28,
              {.size = 12, .color = MUTED, .anchorY = 0.5});
        return y + WORDS;
    }

    // One post over the screen, with what fans write below it.
    void openPost(const store::Post& post) {
        constexpr int MOST = 10;
        engine::Box all = engine::app::screen();
        Ref<Group> page = view().add<Group>();
        Ref<Rect> ground = rect(page, all.x, all.y, all.width, all.height, BLACK);
        ground->onTouch([](const engine::Touch&) { return true; });
        ground->onTap([](const engine::Tap&) { return true; });
        Ref<ScrollView> list = this->list(page, screen.top + HEADER);
        Group& content = list->content();
        double y = card(content, post, false), room = screen.width - 74;
        rect(content, 0, y - 14, screen.width, 0.5, LINE);
        std::set<std::string> said;
        SeededRandom random(post.id * 48 + post.week); // the same fans every time
        for (int i = 0; i < std::min<int64_t>(MOST, post.comments); i++) {
            std::string fan = social::text::author(random),
                        words = social::text::comment(random, me.popularity, said);
            said.insert(words);
            SKIN.avatar(content, 32, y + 14, 30, fan.substr(1), int64_t(fan.size()) * 7 + i);
            label(content, fan.substr(1), 58, y, {.font = font::semi, .size = 12.5});
            Ref<Label> text = label(content, words, 58, y + 17, {.size = 13.5, .width = room});
            y += 17 + text->height() + 16;
        }
        if (post.comments == 0)
            label(content, "No comments yet", screen.width / 2, y + 10,
                  {.size = 13, .color = MUTED, .anchorX = 0.5, .anchorY = 0.5});
        rect(content, 0, y, 1, 28, BLACK.withAlpha(0));

        label(page, post.kind == "reel" ? "Reels" : "Posts", screen.centerX, screen.top + 28,
              {.font = font::bold, .size = 17, .anchorX = 0.5, .anchorY = 0.5});
        kit::backButton(page, [page] { page->remove(); });
        functions::mask(page);
        motion::slideIn(page, screen.width * 0.3, 0, 200);
    }

    // ---- the player

    void ownProfile() {
        constexpr double RADIUS = 39, INSET = 16;
        Ref<Label> name = label(view(), handle, screen.left + 62, screen.top + 28,
                                {.font = font::black, .size = 21, .anchorY = 0.5});
        kit::shrink(name, screen.width - 150, 11);
        verified(view(), screen.left + 62 + name->width() + 14, screen.top + 28, 15);
        icons::draw(view(), "create", screen.right - 30, screen.top + 28, 24);
        kit::tapArea(view(), screen.right - 52, screen.top + 6, 44, 44, [this] { create(); });

        Ref<ScrollView> list = this->list(view(), screen.top + HEADER, SKIN.NAV_HEIGHT);
        Group& content = list->content();
        double width = screen.width - 2 * INSET;
        auto stories = store::posts(db(), who(), Platform::INSTAGRAPH, {"story"}, 10);
        std::erase_if(stories, [&](const store::Post& story) { return story.expires < me.abs(); });
        double middle = 14 + RADIUS;
        if (!stories.empty()) {
            disc(content, INSET + RADIUS, middle, RADIUS + 5, RING);
            disc(content, INSET + RADIUS, middle, RADIUS + 2.5, BLACK);
        }
        view::avatar(*this, content, INSET + RADIUS, middle, RADIUS, Platform::INSTAGRAPH);
        double left = INSET + 2 * RADIUS + 14, column = (screen.width - left - 8) / 3, x = left + column / 2;
        for (const auto& [value, what] : {std::pair(count(account.posts), account.posts == 1 ? "post" : "posts"),
                                          {count(account.followers), "followers"},
                                          {functions::comma(store::following(db(), who())), "following"}}) {
            label(content, value, x, middle - 8, {.font = font::black, .size = 18, .anchorX = 0.5, .anchorY = 0.5});
            label(content, what, x, middle + 13, {.size = 12.5, .anchorX = 0.5, .anchorY = 0.5});
            x += column;
        }

        double y = middle + RADIUS + 20;
        kit::shrink(label(content, profile::name(db(), who(), Platform::INSTAGRAPH, me.name), INSET, y,
                          {.font = font::semi, .size = 14, .anchorY = 0.5}),
                    width, 9);
        label(content, "Musician", INSET, y + 19, {.size = 13, .color = MUTED, .anchorY = 0.5});
        y += 32;
        std::string bio = profile::get(db(), who(), Platform::INSTAGRAPH).bio;
        if (bio.empty()) {
            std::string song = store::target(db(), who(), Platform::UTUBE, "lyric").target.title;
            bio = song.empty() ? "New music soon" : "\"" + song + "\" out now";
        }
        y += label(content, bio, INSET, y, {.size = 13, .width = width})->height() + 12;

        double eager = model::engagement(double(account.followers), me.popularity, account.trust);
        bool doubted = account.trust < 0.99;
        std::string line = "Engagement " + functions::fixed(eager * 100, 1) + "%";
        if (doubted) line += " · Trust " + std::to_string(int(std::floor(account.trust * 100 + 1e-6))) + "%";
        rect(content, INSET, y, width, 54, PANEL, 10);
        label(content, "Professional dashboard", INSET + 12, y + 19,
              {.font = font::semi, .size = 13, .anchorY = 0.5});
        kit::shrink(label(content, line + " · " + count(account.views) + " reached", INSET + 12, y + 37,
                          {.size = 12, .color = doubted ? color::gold : MUTED, .anchorY = 0.5}),
                    width - 24, 8);
        y += 64;
        double half = (width - page::GAP) / 2;
        auto button = [&](const std::string& text, double x, kit::Handler onTap) {
            Ref<Rect> shape = rect(content, x, y, half, 34, PANEL, 9);
            label(content, text, x + half / 2, y + 17,
                  {.font = font::semi, .size = 13, .anchorX = 0.5, .anchorY = 0.5});
            kit::onTap(shape, std::move(onTap));
        };
        button("Edit profile", INSET, [this] { edit(); });
        button("New post", INSET + half + page::GAP, [this] { create(); });
        y = highlights(content, y + 50, stories);
        grids(list, y);
    }

    double highlights(Group& content, double y, const std::vector<store::Post>& stories) {
        constexpr double RADIUS = 28, STEP = 74;
        double x = 16 + RADIUS;
        auto caption = [&](const std::string& text) {
            label(content, text, x, y + 2 * RADIUS + 12, {.size = 11, .anchorX = 0.5, .anchorY = 0.5});
        };
        Ref<Circle> plus = disc(content, x, y + RADIUS, RADIUS, BLACK);
        plus->stroke = engine::Stroke{.paint = Color{0.3, 0.3, 0.32}, .width = 1.5};
        icons::draw(content, "add", x, y + RADIUS, 22)->takesTouches = false;
        kit::onTap(plus, [this] { create(); });
        caption("New");
        size_t fits = size_t((screen.width - 16) / STEP) - 1;
        for (const store::Post& story : std::span(stories).first(std::min({stories.size(), fits, size_t(4)}))) {
            x += STEP;
            disc(content, x, y + RADIUS, RADIUS, RING);
            disc(content, x, y + RADIUS, RADIUS - 2, BLACK);
            disc(content, x, y + RADIUS, RADIUS - 4, still(story));
            caption(count(story.views) + " views");
        }
        return y + 2 * RADIUS + 30;
    }

    // Three grids behind three icons: all posts, reels, and what was made with others.
    void grids(Ref<ScrollView> list, double y) {
        constexpr double BAR = 42;
        constexpr const char* ICONS[] = {"grid", "reels", "tagged"};
        double third = screen.width / 3;
        Group& content = list->content();
        std::vector<Ref<Image>> icons;
        Ref<Rect> line = rect(content, 0, y + BAR - 1.5, third, 1.5, WHITE);
        rect(content, 0, y + BAR, screen.width, 0.5, LINE);
        for (size_t i = 0; i < 3; i++)
            icons.push_back(icons::draw(content, ICONS[i], third * (double(i) + 0.5), y + BAR / 2, 22));
        Ref<Label> nothing =
            label(content, "", screen.width / 2, y + BAR + 46,
                  {.font = font::semi, .size = 13, .color = MUTED, .anchorX = 0.5, .anchorY = 0.5});
        auto show = [=, this](size_t chosen) {
            constexpr const char* EMPTY[] = {"No posts yet", "No reels yet", "No collabs or partnerships yet"};
            std::vector<store::Post> shown = posts;
            if (chosen == 1) std::erase_if(shown, [](const store::Post& post) { return post.kind != "reel"; });
            if (chosen == 2)
                std::erase_if(shown, [](const store::Post& post) {
                    return post.kind != "collab" && post.kind != "sponsored";
                });
            for (size_t i = 0; i < icons.size(); i++) icons[i]->alpha = i == chosen ? 1 : 0.45;
            double x = third * double(chosen);
            if (motion::enabled())
                engine::move(line, {.x = x}, {.time = 180, .easing = engine::ease::outQuad});
            else
                line->x = x;
            nothing->text = shown.empty() ? i18n::tr(EMPTY[chosen]) : "";
            grid(list, y + BAR + 1, chosen == 1 ? 1.6 : 1.25, std::move(shown),
                 [this](auto& row, auto& post, double x, double w, double h) { tile(row, post, x, w, h); });
        };
        for (size_t i = 0; i < 3; i++)
            kit::tapArea(
                content, third * double(i), y, third, BAR, [show, i] { show(i); }, icons[i]);
        show(0);
    }

    void tile(Group& row, const store::Post& post, double x, double width, double height) {
        Paint still = this->still(post);
        Ref<Rect> ground = rect(row, x, 0, width, height, WHITE);
        ground->fill = still;
        if (!pictured(still)) words(row, post.caption, x + width / 2, height / 2, width - 14, height * 0.6);
        const char* mark = post.kind == "reel"        ? "reels"
                           : post.kind == "collab"    ? "user"
                           : post.kind == "sponsored" ? "bookmark-fill"
                                                      : nullptr;
        if (mark) icons::draw(row, mark, x + width - 14, 14, 15);
        if (post.kind == "reel")
            label(row, count(post.views), x + 8, height - 12, {.font = font::semi, .size = 11, .anchorY = 0.5});
        kit::onTap(ground, [this, post] { openPost(post); });
    }
};

const scenes::Entry<InstaGraph> entry("ig");

} // namespace
} // namespace game::social2
