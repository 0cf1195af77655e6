// TICTOK: the player's short videos as a feed, the songs that others use in theirs, and the player's profile.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "phone/classic/look.h"
#include "phone/social/profile.h"
#include "phone/social2/platform.h"
#include "ui/appkit.h"
#include "ui/icons.h"
#include "ui/iphone/draw.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/words.h"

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

constexpr Color PINK{0.99, 0.17, 0.33}, CYAN{0.15, 0.95, 0.92}, MUTED{0.6, 0.6, 0.62}, PANEL{0.11, 0.11, 0.12};
// The order of the tabs is a contract with draw(), which sets their handlers by index 0 to 3, and
// the page keys must match its KEYS. "create" is an action, so it has no page and no entry there.
const appkit::AppSkin SKIN({.accent = PINK,
                            .onAccent = WHITE,
                            .ink = BLACK,
                            .panel = PANEL,
                            .muted = MUTED,
                            .tabs = {{.key = "home", .label = "Home", .icon = "home"},
                                     {.key = "sounds", .label = "Sounds", .icon = "music"},
                                     {.key = "create", .label = "Create", .icon = "create", .action = true},
                                     {.key = "profile", .label = "Profile", .icon = "user"}}});

// A record with a dot in a colour.
Ref<Group> record(Group& parent, double x, double y, double radius, Color dot) {
    // The parts are placed around the group's own 0, 0, so turning the group spins the record
    // about its centre. The caller gets the group back for that purpose.
    Ref<Group> record = parent.add<Group>();
    record->x = x;
    record->y = y;
    disc(record, 0, 0, radius, Gradient{{0.22, 0.22, 0.24}, {0.05, 0.05, 0.06}});
    disc(record, 0, 0, radius * 0.66, Color{0.12, 0.12, 0.13});
    // A ray of light lets it be seen turning.
    disc(record, 0, -radius * 0.82, radius * 0.07, WHITE.withAlpha(0.35));
    disc(record, 0, 0, radius * 0.36, dot);
    disc(record, 0, 0, radius * 0.1, BLACK);
    return record;
}

// draw() loads the player's data into the fields, then builds one of three pages from them, so the
// page methods must not run before it. The way back and the tab bar are added after the page. The
// feed and the profile grid read posts again by index when they build a row or cell.
class TicTok : public PlatformScene {
    // Counting starts at 1 so that 0, which is what unreadable text parses to, lies outside the
    // range and falls back to HOME.
    enum Tab { HOME = 1, SOUNDS, PROFILE };
    theme::ScreenRect screen;
    career::Record me;
    // Row and cell callbacks index into this vector through the scene, so it must keep its order
    // and size for as long as the lists made from it are in use.
    std::vector<store::Post> posts;
    std::string artist, picture; // how the player is called, and the player's picture

    void draw(const Params& params) override {
        constexpr const char* KEYS[] = {"", "home", "sounds", "profile"};
        // The tab may come as a number or as text, and text is parsed by atof: "2" opens the
        // sounds, while "sounds" parses to 0 and ends up at HOME. The range check below also keeps
        // the later lookup in KEYS within bounds.
        int tab = int(params["tab"].number(std::atof(params["tab"].text("1").c_str())));
        if (tab < HOME || tab > PROFILE) tab = HOME;
        screen = theme::screen();
        // The record comes first because its name is handed to profile::name just below.
        me = career::record(db(), who());
        posts = store::posts(db(), who(), Platform::TICTOK);
        artist = profile::name(db(), who(), Platform::TICTOK, me.name);
        picture = portrait(Platform::TICTOK);

        rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, BLACK);
        if (tab == HOME) feed();
        if (tab == SOUNDS) sounds();
        if (tab == PROFILE) ownProfile();
        kit::backButton(view(), [this] { back(); });

        // SKIN is a shared constant, while the handlers hold this one scene, so they are set on a
        // copy of its tabs.
        std::vector<appkit::AppTab> tabs = SKIN.TABS;
        tabs[0].onTap = [this] { turnTo(HOME); };
        tabs[1].onTap = [this] { turnTo(SOUNDS); };
        tabs[2].onTap = [this] { create(); };
        tabs[3].onTap = [this] { turnTo(PROFILE); };
        SKIN.nav(view(), KEYS[tab], {.tabs = &tabs});
        // The editor is opened last, once the page it belongs on has been built.
        if (params["edit"].truth()) edit();
    }

    void older(const Params& params) override { classic::videos(*this, params); }
    void create() { view::sheet({*this, Platform::TICTOK, {0.8, 0.12, 0.3}}, "Create"); }
    void edit() { editProfile(Platform::TICTOK, PROFILE, {.appName = "TicTok", .accent = PINK}, "Profile saved"); }

    // The text keeps 60 clear at either side: on a screen 390 wide it is shrunk to fit 270, with
    // 10 as the smallest size.
    void title(const std::string& text) {
        kit::shrink(label(view(), text, screen.centerX, screen.top + 26,
                          {.font = font::bold, .size = 17, .anchorX = 0.5, .anchorY = 0.5}),
                    screen.width - 120, 10);
    }
    void hint(Group& parent, const std::string& text, double y) {
        label(parent, text, screen.width / 2, y, {.size = 14, .color = MUTED, .anchorX = 0.5, .anchorY = 0.5});
    }

    // ---- the feed: a page for each video

    Paint still(const store::Post& post) const {
        // Callers give the result to pictured() to learn whether the post has a picture, and draw
        // a performer or the caption when it has none.
        return PlatformScene::still(post, {{0.06, 0.22, 0.26}, {0.26, 0.04, 0.12}});
    }

    // The list starts at fullTop, so the videos run up behind the title. The title and its
    // underline are added to the view after the list, and so stay in place while the videos
    // scroll.
    void feed() {
        Ref<ScrollView> list = this->list(view(), screen.fullTop, SKIN.NAV_HEIGHT);
        double height = list->height();
        if (posts.empty()) first(list->content(), height);
        list->page = height + 1; // a dark line parts them
        // Row height and page step must be the same value, or the videos would drift out of step
        // with the stops. With a height of 700 the third video starts at 1402. Without posts this
        // adds no rows, and first() has filled the page.
        list->rows(posts.size(), list->page,
                   [this, height](Group& page, size_t index) { video(page, posts[index], height); });
        title("For You");
        rect(view(), screen.centerX - 14, screen.top + 40, 28, 3, WHITE, 1.5);
    }

    // All is set for the first video: the artist before a ring of light, and a frame that waits.
    void first(Group& page, double height) {
        constexpr double BUTTON = 50, CORNER = 30, INSET = 26;
        // The page begins at fullTop and the title is placed from screen.top, so the difference
        // between them turns one measure into the other. The title's underline ends at 43, which
        // leaves 13 above the ring.
        const double heading = screen.top - screen.fullTop + 56;
        double width = screen.width, middle = 0.36 * height;
        // The last bound keeps the ring below the heading. At 390 by 750 with a heading at 103,
        // the bounds are 156, 202.5 and 167, so the width decides. At a height of 450 with a
        // heading at 76 they are 156, 121.5 and 86, so the heading does.
        double radius = std::min({0.4 * width, 0.27 * height, middle - heading});
        rect(page, 0, 0, width, height, WHITE)->fill = Gradient{{0.05, 0.17, 0.22}, {0.24, 0.03, 0.13}};
        // One light stands near each side. If the picture can't be had, its light is left out and
        // the rest of the page is drawn as usual.
        for (auto [x, tint] : {std::pair(0.12 * width, CYAN), std::pair(0.88 * width, PINK)})
            if (Ref<Image> glow = engine::addImage(page, "images/ui/glow.png", 1.5 * width, 1.5 * width)) {
                glow->x = x;
                glow->y = middle;
                glow->tint = tint;
                glow->alpha = 0.4;
            }
        // The blur belongs to a group of its own, so it softens the wide outer ring and leaves the
        // sharp ring, drawn straight on the page, as it is.
        Ref<Group> shine = page.add<Group>();
        shine->x = width / 2;
        shine->y = middle;
        shine->blur = 9;
        // The empty fill leaves only the stroke. Both rings take the same captured radius, so the
        // glow follows the sharp ring at every screen size.
        auto ring = [&](Group& on, double x, double y, double wide, Color color) {
            Ref<engine::Circle> circle = on.add<engine::Circle>(radius);
            circle->x = x;
            circle->y = y;
            circle->fill = Paint{};
            circle->stroke = engine::Stroke{color, wide};
        };
        ring(shine, 0, 0, 26, WHITE.withAlpha(0.75));
        ring(page, width / 2, middle, 13, {1, 0.97, 0.94});
        // On a low screen the words stand below the face, not on it.
        bool low = height < 500;
        performer(page, width / 2, height - (low ? 105 : 40), std::min((low ? 0.7 : 0.86) * height, 1.75 * width),
                  false);
        // This shade comes after the performer and before the words, so it darkens the figure and
        // not the text or the button.
        rect(page, 0, 0.5 * height, width, 0.5 * height + 1, WHITE)->fill =
            Gradient{BLACK.withAlpha(0), BLACK.withAlpha(0.92)};

        double top = screen.top - screen.fullTop + 70, bottom = height - 190;
        // The sign of each arm depends on which half the corner lies in, so the arms point inward.
        // At a width of 390 the right corners are at x 364 and their arms reach back to 334.
        for (double x : {INSET, width - INSET})
            for (double y : {top, bottom}) {
                double dx = x < width / 2 ? CORNER : -CORNER, dy = y < height / 2 ? CORNER : -CORNER;
                page.add<engine::Polyline>(std::vector<engine::Point>{{x + dx, y}, {x, y}, {x, y + dy}},
                                           engine::Stroke{WHITE.withAlpha(0.85), 3});
            }
        label(page, "No videos yet", width / 2, height - 144,
              {.font = font::black, .size = 26, .anchorX = 0.5, .anchorY = 0.5, .fit = width - 40});
        label(page, "Tap + to post one.", width / 2, height - 114,
              {.size = 15, .color = WHITE.withAlpha(0.75), .anchorX = 0.5, .anchorY = 0.5, .fit = width - 40});
        Ref<Rect> button = rect(page, width / 2 - 46, height - BUTTON - 30, 92, BUTTON, PINK, BUTTON / 2);
        // The icon lies over the button and would otherwise catch the taps meant for it.
        icons::draw(page, "add", width / 2, height - BUTTON / 2 - 30, 26)->takesTouches = false;
        kit::onTap(button, [this] { create(); });
    }

    // Layers are added from back to front: ground, side shades or performer, lower shade, then the
    // rail of figures and the words. Moving a shade further down would dim what is written on it.
    void video(Group& page, const store::Post& post, double height) {
        constexpr double SHADE = 188, RAIL = 34, LEFT = 14;
        double width = screen.width;
        // The local variable hides the method of the same name, so the call needs this->.
        Paint still = this->still(post);
        rect(page, 0, 0, width, height, WHITE)->fill = still;
        // Without a picture the performer's place comes from the post's id: remainders 0 to 3 give
        // 0.42, 0.46, 0.50 and 0.54 of the width. The same video therefore looks the same each
        // time it is drawn.
        if (pictured(still)) {
            // White words and figures are read over bright photos, too.
            rect(page, 0, 0, width, SHADE, WHITE)->fill = Gradient{BLACK.withAlpha(0.5), BLACK.withAlpha(0)};
            rect(page, width - 3 * RAIL, 0, 3 * RAIL, height, WHITE)->fill =
                Gradient{BLACK.withAlpha(0), BLACK.withAlpha(0.5), engine::Toward::RIGHT};
        } else {
            // Nearer or further left from video to video.
            performer(page, width * (0.42 + 0.04 * double(post.id % 4)), height + 20, std::min(height, width * 1.9),
                      post.id % 2 == 0);
            // With neither a picture nor a performer, a faint play sign keeps the page from being
            // bare.
            if (!hasPerformer()) icons::draw(page, "play", width / 2, height / 2, 64, WHITE.withAlpha(0.18));
        }
        rect(page, 0, height - SHADE, width, SHADE, WHITE)->fill =
            Gradient{BLACK.withAlpha(0), BLACK.withAlpha(0.75)};

        // The label is returned because heart() rewrites the number of likes after a tap.
        auto figure = [&](int64_t value, double y) {
            return label(page, view::count(double(value)), width - RAIL, y,
                         {.font = font::semi, .size = 12, .anchorX = 0.5, .anchorY = 0.5});
        };
        disc(page, width - RAIL, height - 306, 24, WHITE);
        // The picture is 2 smaller in radius than the white disc beneath, which leaves a thin
        // white edge.
        disc(page, width - RAIL, height - 306, 22, engine::PictureFill{.file = picture});
        heart(page, post, width - RAIL, height - 244, figure(post.likes, height - 220));
        icons::draw(page, "comment", width - RAIL, height - 182, 30);
        figure(post.comments, height - 158);
        icons::draw(page, "send", width - RAIL, height - 120, 28);
        figure(post.shares, height - 97);
        Ref<Group> turning = record(page, width - RAIL, height - 48, 20, CYAN);
        // A full turn at an even pace ends just as it began, so one round runs into the next
        // without a jerk. With motion switched off the record stands still.
        if (motion::enabled())
            engine::move(turning, {.rotation = 360}, {.time = 2400, .easing = engine::ease::linear, .times = 0});

        // Text starts at 14 and may run to 76 from the right edge. The widest disc on the rail
        // begins 58 from that edge, so 18 stay free between them.
        double room = width - 90;
        auto line = [&](const std::string& text, double y, const char* font, double size) {
            Ref<Label> line = label(page, text, LEFT, y, {.font = font, .size = size, .anchorY = 0.5});
            engine::fitText(line, {.width = room, .smallest = 9, .ending = "…"});
        };
        // The kind can be unknown, in which case the pointer is null and the last line is written
        // without a name for it.
        const model::PostKind* kind = model::find(Platform::TICTOK, post.kind);
        // A long caption takes a second line, and what stands above it moves up.
        Ref<Label> caption =
            label(page, post.caption, LEFT, height - 46, {.size = 14, .width = room, .anchorY = 1});
        // The caption hangs from its lower edge, so more text grows upward. It is held to a height
        // of 36, with 11 as the smallest size, before the rest gives way to the ending.
        engine::fitText(caption, {.height = 36, .smallest = 11, .ending = "…"});
        // The name's height is worked out only after the caption has been fitted. A caption 17
        // high puts the name at height - 77, one 36 high at height - 96. The minimum of 17 holds
        // the place when the caption is empty.
        double name = height - 60 - std::max(17.0, caption->height());
        line(view::handle(me.name), name, font::bold, 16);
        // The badge is measured from the name, so it moves up with it. It spans name - 38 to name
        // - 18, and its word sits in the middle at name - 28.
        if (post.outcome == "viral") {
            rect(page, LEFT, name - 38, 48, 20, PINK, 10);
            label(page, "VIRAL", LEFT + 24, name - 28,
                  {.font = font::bold, .size = 11, .anchorX = 0.5, .anchorY = 0.5});
        }
        line("♫ " + (kind ? view::sentence(std::string(kind->name)) : "") +
                 i18n::english(" · # {view|views} · ", view::count(double(post.views))) +
                 view::ago(post.year, post.week, me),
             height - 32, font::medium, 12);
    }

    // A like of one's own lasts as long as the page does.
    void heart(Group& page, const store::Post& post, double x, double y, Ref<Label> figure) {
        Ref<Image> heart = icons::draw(page, "heart-fill", x, y, 32);
        // The handler outlives this call and needs a state it can change, so the flag is shared
        // and not a plain copy. It isn't written to the post or the store.
        auto liked = std::make_shared<bool>(false);
        // The area reaches from 24 above the heart's centre to 32 below it, which takes in the
        // number 24 below. Only the number of likes is copied, so the handler doesn't hold on to
        // the post.
        kit::tapArea(page, x - 26, y - 24, 52, 56, [heart, figure, liked, likes = post.likes] {
            *liked = !*liked;
            heart->tint = *liked ? PINK : WHITE;
            // The flag counts as 0 or 1 on top of the stored number: 41 becomes 42 and then 41
            // again. Repeated taps can't make it drift.
            figure->text = view::count(double(likes + *liked));
            motion::pop(heart, 1.4, 240);
        });
    }

    // ---- songs in other people's videos

    void sounds() {
        constexpr double ROW = 76;
        // The tone chosen here colours the record, the state word and the bar of a row alike. A
        // state not named falls to CYAN.
        auto color = [](std::string_view state) {
            return state == "TRENDING" ? PINK : state == "NEW" || state == "FADING" ? MUTED : CYAN;
        };
        title("Sounds");
        auto sounds = store::sounds(db(), who());
        Ref<ScrollView> list = this->list(view(), screen.top + 52, SKIN.NAV_HEIGHT);
        Group& content = list->content();
        double left = page::MARGIN, right = screen.width - page::MARGIN;
        // The lift is a factor, so 1 is taken off to get the gain. The small addition guards the
        // cut to a whole number: a lift of 1.15 would come out as 14.999… and show 14 instead of
        // 15.
        int most = int((model::soundLift(model::SOUND_SCALE) - 1) * 100 + 1e-6);
        Ref<Label> intro =
            label(content,
                  "Every song you release is a sound. The more creators use it, the more people find "
                  "the song: up to " +
                      std::to_string(most) + "% more casual streams at " +
                      functions::comma(int64_t(model::SOUND_SCALE)) + " videos.",
                  left, 6, {.size = 13, .color = MUTED, .width = right - left});
        // The intro wraps to the screen's width, so the rows start from its measured height and
        // not from a fixed place.
        double top = 6 + intro->height() + 14;
        if (sounds.empty()) hint(content, "No sounds yet - release a song.", top + 40);
        // The row builder captures by value and so keeps its own copy of the sounds, since the
        // local vector is gone once this method returns.
        list->rows(
            sounds.size(), ROW,
            [=](Group& row, size_t index) {
                const store::SoundEntry& sound = sounds[index];
                Color tone = color(sound.state);
                // The record takes up 44 from the left margin, which leaves 14 before the text.
                double text = left + 58;
                record(row, left + 22, 32, 22, tone);
                std::string state(sound.state);
                // This label is made before the title because its measured width decides how much
                // room the title gets. "CHALLENGE" is added only while weeks of a push remain.
                Ref<Label> word =
                    label(row, sound.pushWeeks > 0 ? state + " · CHALLENGE" : state, right, 20,
                          {.font = font::bold, .size = 10, .color = tone, .anchorX = 1, .anchorY = 0.5});
                label(row, "+" + functions::percent(sound.lift - 1), right, 38,
                      {.font = font::semi, .size = 13, .color = color::good, .anchorX = 1, .anchorY = 0.5});
                engine::fitText(label(row, sound.title, text, 20, {.font = font::bold, .size = 15, .anchorY = 0.5}),
                                {.width = right - word->width() - 8 - text, .smallest = 9, .ending = "…"});
                // The gain stands at the right on this same line, so 48 are kept free for it.
                kit::shrink(label(row,
                                  i18n::english("# {video|videos} · peak ", functions::comma(sound.creations)) +
                                      view::count(double(sound.peak)),
                                  text, 38, {.size = 12, .color = MUTED, .anchorY = 0.5}),
                            right - 48 - text, 8);
                rect(row, text, 54, right - text, 3, WHITE.withAlpha(0.1), 1.5);
                // The bar fills in proportion to SOUND_SCALE and stops at the full width. On a
                // track 260 wide, a quarter of the scale gives 65, and a single video still shows
                // 5. With no videos only the pale track is seen. The cast to double keeps the
                // division from dropping the fraction.
                if (sound.creations > 0)
                    rect(
                        row, text, 54,
                        std::max(5.0, (right - text) * std::min(1.0, double(sound.creations) / model::SOUND_SCALE)),
                        3, tone, 1.5);
            },
            top);
    }

    // ---- the player

    void ownProfile() {
        constexpr double RADIUS = 44;
        store::SocialAccount account = store::account(db(), who(), Platform::TICTOK);
        title(artist);
        Ref<ScrollView> list = this->list(view(), screen.top + 52, SKIN.NAV_HEIGHT);
        Group& content = list->content();
        // From here y runs down the page and each block moves it on: avatar at 56, handle at 120,
        // figures at 152, buttons at 198 and whatever follows at 252. A change to one step shifts
        // everything after it.
        double middle = screen.width / 2, y = 12 + RADIUS;
        view::avatar(*this, content, middle, y, RADIUS, Platform::TICTOK);
        y += RADIUS + 20;
        Ref<Label> handle = label(content, view::handle(me.name), middle, y,
                                  {.font = font::semi, .size = 15, .anchorX = 0.5, .anchorY = 0.5});
        if (account.verified)
            if (Ref<Image> mark = engine::addImage(content, "images/verifed.png", 14, 14)) {
                // The mark follows the measured width of the handle, so it stays beside short and
                // long names.
                mark->x = middle + handle->width() / 2 + 13;
                mark->y = y;
            }
        y += 32;
        // Places -1, 0 and 1 are set around the middle. Wide screens hold the columns at 110
        // apart, and narrow ones shrink them so that three fit between the margins.
        double column = std::min(110.0, (screen.width - 2 * page::MARGIN) / 3);
        auto figure = [&](int place, const std::string& value, const std::string& what) {
            double x = middle + place * column;
            label(content, value, x, y, {.font = font::black, .size = 18, .anchorX = 0.5, .anchorY = 0.5});
            label(content, what, x, y + 20, {.size = 12, .color = MUTED, .anchorX = 0.5, .anchorY = 0.5});
        };
        figure(-1, functions::comma(store::following(db(), who())), words::FOLLOWING);
        figure(0, view::count(double(account.followers)), "Followers");
        figure(1, view::count(double(account.likes)), "Likes");
        y += 46;

        // The two buttons share what lies between the margins, less a gap of 8, and stop growing
        // at 150. Each starts or ends 4 from the middle.
        double button = std::min(150.0, (screen.width - 2 * page::MARGIN - 8) / 2);
        auto action = [&](const std::string& text, double x, Color ground, kit::Handler onTap) {
            Ref<Rect> shape = rect(content, x, y, button, 40, ground, 10);
            kit::shrink(label(content, text, x + button / 2, y + 20,
                              {.font = font::semi, .size = 14, .anchorX = 0.5, .anchorY = 0.5}),
                        button - 16, 9);
            kit::onTap(shape, std::move(onTap));
        };
        action("Edit profile", middle - button - 4, {0.17, 0.17, 0.18}, [this] { edit(); });
        action("New video", middle + 4, PINK, [this] { create(); });
        y += 54;
        // Only a bio that isn't empty moves y on, so without one the videos close up to the
        // buttons. Its wrapped height is measured, with 14 added below.
        if (std::string bio = profile::get(db(), who(), Platform::TICTOK).bio; !bio.empty())
            y += label(content, bio, middle, y,
                       {.size = 14, .width = screen.width - 64, .align = Align::CENTER, .anchorX = 0.5})
                     ->height() +
                 14;

        if (posts.empty()) {
            // Places that wait for videos, the first with a plus.
            constexpr double GAP = 2;
            // Three tiles and two gaps fill the width exactly. The 1.35 is the same shape that
            // grid() is given below, so real videos take over the same places.
            double w = (screen.width - 2 * GAP) / 3, h = 1.35 * w;
            for (int i = 0; i < 6; i++) {
                // The whole-number division picks the row and the remainder the column: tile 4
                // stands in the second row, second column.
                double x = i % 3 * (w + GAP), top = y + i / 3 * (h + GAP);
                Ref<Rect> tile = rect(content, x, top, w, h, WHITE);
                // The top row fades from 0.13 through 0.10 to 0.07, and the second row stays at
                // 0.04. The play signs use the same value as their opacity, so they fade along
                // with their tiles.
                double light = i < 3 ? 0.13 - 0.03 * i : 0.04;
                tile->fill = Gradient{{light, light, light + 0.015}, {light / 2, light / 2, light / 2}};
                if (i == 0) {
                    disc(content, x + w / 2, top + h / 2 - 12, 22, PINK);
                    icons::draw(content, "add", x + w / 2, top + h / 2 - 12, 24);
                    label(content, "No videos yet", x + w / 2, top + h / 2 + 26,
                          {.font = font::semi, .size = 12, .color = MUTED, .centred = true, .fit = w - 12});
                    kit::onTap(tile, [this] { create(); });
                } else {
                    icons::draw(content, "play", x + w / 2, top + h / 2, 20, WHITE.withAlpha(light));
                }
            }
            return;
        }
        // Cells look their post up by index when they are built, so the count given here must
        // match the vector.
        grid(list, y, 1.35, posts.size(),
             [this](auto& row, size_t i, double x, double w, double h) { cell(row, posts[i], x, w, h); });
    }

    void cell(Group& row, const store::Post& post, double x, double width, double height) {
        Paint still = this->still(post);
        Ref<Rect> ground = rect(row, x, 0, width, height, WHITE);
        ground->fill = still;
        // A video without a picture shows its caption instead, kept 8 from either side.
        if (!pictured(still)) words(row, post.caption, x + width / 2, height * 0.42, width - 16, height * 0.7);
        rect(row, x, height - 34, width, 34, WHITE)->fill = Gradient{BLACK.withAlpha(0), BLACK.withAlpha(0.6)};
        icons::draw(row, "play", x + 12, height - 12, 12);
        label(row, view::count(double(post.views)), x + 22, height - 12,
              {.font = font::semi, .size = 11, .anchorY = 0.5});
        // The handler keeps its own copy of the post, so the message doesn't depend on the vector
        // after the cell is built.
        kit::onTap(ground, [this, post] {
            auto count = [](int64_t n) { return view::count(double(n)); };
            kit::toast(view(),
                       post.caption +
                           i18n::english(": # {view|views}, # {like|likes}, # {comment|comments}, # {share|shares}",
                                         count(post.views), count(post.likes), count(post.comments),
                                         count(post.shares)));
        });
    }
};

// This object is built as the program starts, and its constructor receives the key. The key is a
// string of its own, spelled unlike the class, so renaming the class leaves it unchanged.
const scenes::Entry<TicTok> entry("tiktok");

} // namespace
} // namespace game::social2
