// UTUBE: the player's channel, its music videos and uploads, shorts, and what the figures say.
#include "core/db/connection.h"
#include "core/functions.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "music/video/schema.h"
#include "music/video/store.h"
#include "phone/social/profile.h"
#include "phone/social2/analytics.h"
#include "phone/social2/platform.h"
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
using kit::label;
using kit::rect;
namespace color = theme::color;
namespace font = theme::font;
namespace profile = social::profile;
namespace ease = engine::ease;
using analytics::Metric;

namespace {

constexpr Color RED{1, 0, 0}, INK{0.06, 0.06, 0.06}, CARD{0.15, 0.15, 0.15}, MUTED{0.67, 0.67, 0.67},
    GOLD{0.96, 0.78, 0.18};
constexpr const char* TABS[] = {"Home", "Videos", "Shorts", "Analytics"};
// Counts from 1, while TABS and the tabs vector count from 0, so every lookup takes i - 1. A new
// tab has to go at the same place in TABS and in this enum, and show needs a branch for it.
enum Tab { HOME = 1, VIDEOS, SHORTS, ANALYTICS };

// The look of a still is chosen by kind, not by post: two vlogs share colours and length. The two
// colours are the ends of a gradient, and an empty length means no length badge.
struct Still { // of an upload without a picture
    std::string_view kind;
    Color from, to;
    const char* length;
};
// The first entry doubles as the fallback in stillOf, so whatever stands first is also the look of
// an unknown kind.
constexpr Still STILLS[] = {{"vlog", {0.93, 0.45, 0.16}, {0.42, 0.07, 0.1}, "12:47"},
                            {"bts", {0.1, 0.55, 0.62}, {0.06, 0.12, 0.26}, "8:12"},
                            {"lyric", {0.62, 0.22, 0.86}, {0.2, 0.06, 0.32}, "3:24"},
                            {"live", {0.55, 0.06, 0.08}, {0.08, 0.08, 0.1}, "1:02:15"},
                            {"short", {0.95, 0.2, 0.45}, {0.3, 0.05, 0.25}, ""}};
// An unknown kind gets the first entry, never a null. The reference points into the constant
// table, so callers may hold on to it.
const Still& stillOf(std::string_view kind) {
    auto found = std::ranges::find(STILLS, kind, &Still::kind);
    return found == std::end(STILLS) ? STILLS[0] : *found;
}

std::string count(int64_t n) { return view::count(double(n)); }

// Hands back the same label so that a caller can measure it after the fitting; home does so to set
// the verified mark right behind the channel name.
Ref<Label> fitted(Ref<Label> label, double width, double smallest) {
    engine::fitText(label, {.width = width, .smallest = smallest, .ending = "…"});
    return label;
}
// Wrapped to at most two lines.
Ref<Label> two(Ref<Label> label) {
    // Wrapping needs a width, so callers create the label with one. Several of them then read its
    // height to place what comes below, which means this has to be applied before measuring.
    label->lines = 2;
    return label;
}

// draw loads the player's data and builds the fixed frame once; show then builds the list for the
// current tab and is called again for each change. Controls never patch the list: they set a field
// (tab, popular, period, metric) and call show, which replaces it whole. The drawing methods take
// a y, draw downwards from it and return the y where the next piece may start.
class UTube : public PlatformScene {
    theme::ScreenRect screen;
    // me, account, channel and picture are read in draw and not again by show, while posts, videos
    // and weekly figures are fetched anew each time a tab that needs them is drawn.
    career::Record me;
    store::SocialAccount account;
    std::string channel, picture;
    // left counts from the screen and serves the header and the sheet. Inside the list the content
    // group is already shifted by the margin, so pieces there run from 0 to width.
    double left = 0, width = 0, top = 0; // of the content

    int tab = HOME;
    // popular, period and metric live in the scene rather than in a tab, so they survive turning
    // to another tab and back. here() does not carry them.
    bool popular = false;
    // Has to be one of PERIODS, or no chip would show as chosen.
    int period = 12; // weeks
    Metric metric = Metric::VIEWS;
    // Null until the first show, and briefly inside turn, where that keeps the outgoing list from
    // being removed at once.
    Ref<ScrollView> list;
    Ref<Rect> bar;
    // Filled by header in enum order; the label of a tab is at tab - 1.
    std::vector<Ref<Label>> tabs;

    void draw(const Params& params) override {
        // A missing tab means Home, and a number out of range goes to the nearest end: 0 becomes 1
        // and 9 becomes 4. show indexes tabs with this value unchecked, so the clamp has to stay.
        tab = std::clamp(params["tab"].whole(HOME), int(HOME), int(ANALYTICS));
        screen = theme::screen();
        left = screen.left + page::MARGIN;
        width = screen.width - 2 * page::MARGIN;
        me = career::record(db(), who());
        // The network goes by two keys: "utube" for the account, posts and weeks in the store,
        // "yt" for the profile, its picture and banner, and the scene itself.
        account = store::account(db(), who(), "utube");
        channel = profile::name(db(), who(), "yt", me.name);
        picture = profile::picture("yt", who());
        // Replaced here once, so latest can use picture as a fill without checking for the file
        // again.
        if (!photo::exists(picture)) picture = "nophoto.jpg";

        rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, INK);
        // header has to run before show: it sets top, the tab labels and the red bar, and show
        // uses all three.
        header();
        show();
        // Comes last, when the page the editor belongs to is already drawn.
        if (params["edit"].truth()) edit();
    }
    // The parameters that lead back to this page on the tab that is current at the time of the
    // call. edit goes along empty, as draw opens the editor only when it reads as true.
    Params here() const { return {{"tab", tab}, {"edit", {}}}; }
    // Shared by the plus in the header, the button on Home and the button under an empty list of
    // uploads or shorts. Music videos are not made in this sheet; that entry leaves for the scene
    // "unr_vid".
    void upload() {
        view::sheet({*this, "utube", {0.8, 0.1, 0.1}, here()}, "Upload",
                    {{"Music video", "In the video studio", [this] { open("unr_vid"); }}});
    }
    void edit() {
        editProfile("yt", HOME,
                    {.appName = "UTube",
                     .accent = {0.24, 0.62, 1},
                     .title = "Customize channel",
                     .nameLabel = "Channel name",
                     .bioLabel = "Description",
                     .bannerLabel = "Banner"},
                    "Channel updated");
    }

    // ---- the frame

    void header() {
        // Used both as the space between tab names and, halved, as the reach of their tap areas on
        // each side. A name's area ends at x + own + 12, exactly where the next one begins, so
        // there is neither a dead strip nor an overlap.
        constexpr double BETWEEN = 24;
        double middle = screen.top + 28;
        kit::backButton(view(), [this] { back(); });
        double x = screen.left + 62;
        rect(view(), x, middle - 10, 29, 20, RED, 6);
        icons::draw(view(), "play", x + 15, middle, 11);
        label(view(), "UTube", x + 35, middle, {.font = font::black, .size = 19, .anchorY = 0.5});
        view::avatar(*this, view(), screen.right - 31, middle, 15, "yt", here());
        kit::Glass add =
            kit::glass(view(), screen.right - 90, middle - 17, 34, 34, {.radius = 17, .shadow = false});
        // The centre of the glass: it starts 90 from the right edge and is 34 wide, and 90 - 17 is
        // 73.
        icons::draw(view(), "add", screen.right - 73, middle, 18);
        kit::onTap(add.ground, [this] { upload(); });

        double y = screen.top + 72;
        x = left;
        for (int i = HOME; i <= ANALYTICS; i++) {
            tabs.push_back(label(view(), TABS[i - 1], x, y, {.font = font::semi, .size = 15, .anchorY = 0.5}));
            // The width is known only once the label exists, which is why the tap area and the
            // next x are worked out after it.
            double own = tabs.back()->width();
            kit::tapArea(view(), x - BETWEEN / 2, y - 20, own + BETWEEN, 38, [this, i] { turn(i); });
            x += own + BETWEEN;
        }
        // The list starts here, 92 below the top of the screen (72 to the middle of the tab names,
        // then 20). The dividing line and the red bar both end on this edge.
        top = y + 20;
        rect(view(), screen.left, top - 0.5, screen.width, 0.5, WHITE.withAlpha(0.15));
        // Position and width are placeholders; show moves the bar under the current tab.
        bar = rect(view(), 0, top - 2.5, 10, 2.5, RED, 1.25);
    }

    // Keeps the old list alive beside the new one while they change places. The order matters: put
    // the old list aside, clear the field, set the tab, then show.
    void turn(int to) {
        constexpr double SHIFT = 40;
        // Tapping the current tab does nothing; going on would slide the list out only to bring an
        // identical one in.
        if (to == tab) return;
        // Which way things move: from Home (1) to Shorts (3) side is 1, so the old list drifts 40
        // to the left while the new one comes in from 40 to the right. Going back mirrors this.
        double side = to > tab ? 1 : -1;
        Ref<ScrollView> old = list;
        // show removes whatever list points to. Clearing it leaves the old list standing for its
        // way out.
        list = nullptr;
        tab = to;
        show(motion::enabled());
        if (!motion::enabled()) return old->remove();
        // The old list stays in the view until its motion ends, and in that time it must not
        // answer taps meant for the new tab.
        old->takesTouches = false;
        // The closing step holds its own reference to the old list, because the field names the
        // new one by then.
        engine::move(old, {.x = screen.left - side * SHIFT, .alpha = 0},
                     {.time = 200, .easing = ease::inQuad, .done = [old] { old->remove(); }});
        // show has put the new list in its final place, so it is set back here before the motion
        // returns it.
        list->x = screen.left + side * SHIFT;
        list->alpha = 0;
        engine::move(list, {.x = screen.left, .alpha = 1}, {.time = 240, .easing = ease::outCubic});
    }

    // Draws the current tab's content, in place of what stood there.
    void show(bool slides = false) {
        // slides is true only when turn calls with motion enabled. The bar then glides to its tab,
        // and the fade below is left out because turn brings the list in itself. Calls from draw
        // and the chips use the default.
        for (int i = HOME; i <= ANALYTICS; i++) tabs[size_t(i - 1)]->fill = i == tab ? WHITE : MUTED;
        Ref<Label> current = tabs[size_t(tab - 1)];
        engine::Motion running = 0;
        if (slides)
            running = engine::move(bar, {.x = current->x, .width = current->width()},
                                   {.time = 260, .easing = ease::outCubic});
        // Reached without slides, and also when move gives back 0, so the bar ends up under the
        // right tab whether or not it glides.
        if (!running) {
            bar->x = current->x;
            bar->w = current->width();
        }

        // After a chip or a chart heading is tapped the old list still stands here and goes at
        // once. The new one does not take over its scroll position.
        bool again = bool(list);
        if (again) list->remove();
        list = view().add<ScrollView>(screen.width, screen.bottom - top);
        list->x = screen.left;
        list->y = top;
        Ref<Group> content = list->content().add<Group>();
        content->x = page::MARGIN;
        // Each tab draws itself from the top and returns the y below its last piece, which the
        // spacer needs.
        double y = tab == HOME     ? home(content)
                   : tab == VIDEOS ? videos(content)
                   : tab == SHORTS ? shorts(content)
                                   : figures(content);
        // Fully transparent: it only makes the content 28 longer, so that the last item does not
        // end flush with the edge.
        rect(content, 0, y, 1, 28, BLACK.withAlpha(0));
        if (!slides) motion::fadeIn(list, 180);
    }

    // ---- pieces

    double section(Group& parent, const std::string& text, double y) {
        // The text is centred 14 below y, and what belongs to the heading starts 36 below it.
        label(parent, text, 0, y + 14, {.font = font::black, .size = 18, .anchorY = 0.5});
        return y + 36;
    }
    double nothing(Group& parent, double y, const std::string& icon, const std::string& text,
                   bool uploads = false) {
        // Stands in for an empty list: an icon over one line of text, and with uploads set an
        // Upload button too. That button starts at y + 90 and is 38 high, so returning y + 142
        // leaves 14 below it.
        icons::draw(parent, icon, width / 2, y + 34, 34, MUTED);
        label(parent, text, width / 2, y + 68, {.size = 14, .color = MUTED, .anchorX = 0.5, .anchorY = 0.5});
        if (!uploads) return y + 92;
        button(parent, width / 2 - 60, y + 90, 120, "Upload", WHITE, INK, [this] { upload(); });
        return y + 142;
    }
    void button(Group& parent, double x, double y, double w, const std::string& text, Color ground, Color ink,
                kit::Handler onTap, const std::string& icon = "") {
        constexpr double HEIGHT = 38;
        Ref<Rect> shape = rect(parent, x, y, w, HEIGHT, ground, HEIGHT / 2);
        // With an icon the caption moves 10 to the right to make room, and gives up 20 of its
        // width. A button 120 wide leaves 96 for the text without an icon and 76 with one.
        double shift = icon.empty() ? 0 : 10;
        Ref<Label> caption = label(parent, text, x + w / 2 + shift, y + HEIGHT / 2,
                                   {.font = font::semi, .size = 14, .color = ink, .anchorX = 0.5, .anchorY = 0.5});
        kit::shrink(caption, w - 24 - 2 * shift, 9);
        // Placed from the caption's measured width, so it has to follow the shrinking; otherwise
        // the icon would stand off from a caption that became smaller.
        if (!icon.empty()) icons::draw(parent, icon, x + w / 2 - caption->width() / 2 - 3, y + HEIGHT / 2, 16, ink);
        kit::onTap(shape, std::move(onTap));
    }
    // Some tiles side by side: a value over what it is.
    double tiles(Group& parent, double y, double w,
                 const std::vector<std::pair<std::string, std::string>>& figures) {
        constexpr double HEIGHT = 58;
        // Splits what the gaps leave over: three tiles share w less two gaps. figures must not be
        // empty, as its size is both reduced by one and divided by.
        double tile = (w - page::GAP * double(figures.size() - 1)) / double(figures.size()), x = 0;
        for (const auto& [value, what] : figures) {
            rect(parent, x, y, tile, HEIGHT, CARD, 12);
            kit::shrink(label(parent, value, x + tile / 2, y + 22,
                              {.font = font::black, .size = 18, .anchorX = 0.5, .anchorY = 0.5}),
                        tile - 12, 10);
            kit::shrink(label(parent, what, x + tile / 2, y + 42,
                              {.size = 11, .color = MUTED, .anchorX = 0.5, .anchorY = 0.5}),
                        tile - 12, 7);
            x += tile + page::GAP;
        }
        return y + HEIGHT;
    }

    // Draws the post's own picture, or else a gradient by kind with the caption written on it. How
    // much goes on top depends on the height: badges from 40, the caption from 60, the performer
    // from 120. The returned rectangle is what callers attach their tap to.
    Ref<Rect> thumbnail(Group& parent, const store::Post& post, double x, double y, double w, double h,
                        double radius = 10) {
        constexpr double BADGED = 40; // smaller ones have no room for words
        const Still& still = stillOf(post.kind);
        Paint own = photo::paint(photo::postName(who(), post.id));
        // An empty paint counts as no picture of its own.
        bool pictured = own != Paint{};
        Ref<Rect> ground = rect(parent, x, y, w, h, WHITE, radius);
        // The parity of the id picks the direction of the gradient, and further down the last
        // argument for the performer. Neighbours differ that way, yet a post looks the same each
        // time it is redrawn.
        if (pictured)
            ground->fill = own;
        else
            ground->fill =
                Gradient{still.from, still.to, post.id % 2 ? engine::Toward::RIGHT : engine::Toward::DOWN};
        if (!pictured && h >= 120) {
            Ref<Group> frame = parent.add<Group>();
            // The performer is given twice the height of the still, so the group is cut to the
            // still's box and its rounded corners.
            frame->clip = engine::Box{x, y, w, h};
            frame->clipRadius = radius;
            // The group lies over the rectangle that carries the tap, so touches have to pass
            // through it.
            frame->takesTouches = false;
            performer(frame, x + w * 0.74, y + h * 1.56, h * 2, post.id % 2 == 0);
        }
        if (!pictured && h >= 60) {
            // Keeps to the left 62 percent of the width, as the performer stands at 74 percent.
            Ref<Label> title = label(parent, engine::utf8::upper(post.caption), x + 10, y + 10,
                                     {.font = font::black, .size = std::max(10.0, h * 0.13), .width = w * 0.62});
            // A caption that wraps too far is dropped whole rather than cut. For a row 84 high the
            // limit is about 52.
            if (title->height() > h * 0.62) title->remove();
        }
        icons::draw(parent, "play", x + w / 2, y + h / 2, std::max(14.0, h * 0.3),
                    WHITE.withAlpha(pictured ? 0.85 : 0.6));
        // The box starts with no width and is sized from the word: a word 24 wide gets a box of
        // 34. Box and word are then placed together, 6 in from the left or right edge.
        auto badge = [&](const std::string& text, bool atLeft, Color ground) {
            Ref<Rect> shape = rect(parent, 0, y + h - 24, 0, 18, ground, 5);
            Ref<Label> word = label(parent, text, 0, y + h - 15,
                                    {.font = font::semi, .size = 11, .anchorX = 0.5, .anchorY = 0.5});
            shape->w = word->width() + 10;
            shape->x = atLeft ? x + 6 : x + w - 6 - shape->w;
            word->x = shape->x + shape->w / 2;
        };
        // LIVE goes to the left and the length to the right, so a live post can carry both.
        if (h >= BADGED && post.kind == "live") badge("LIVE", true, RED);
        if (h >= BADGED && *still.length) badge(still.length, false, BLACK.withAlpha(0.75));
        return ground;
    }
    // The age is reckoned against me, the player's record as loaded in draw.
    std::string about(const store::Post& post) const {
        return count(post.views) + " views · " + view::ago(post.year, post.week, me);
    }
    // A kind the model does not know gives an empty text.
    static std::string kindOf(const store::Post& post) {
        const model::PostKind* kind = model::find("utube", post.kind);
        return kind ? view::sentence(kind->name) : "";
    }
    // Copies the post into the handler, because the lists that callers loop over are gone by the
    // time of a tap. The return type is deduced, so this has to stand above the methods that use
    // it.
    auto opens(const store::Post& post) {
        return [this, post] { details(post); };
    }

    // An upload, a music video or a place in the chart: the picture, and up to three lines beside it.
    static constexpr double ROW = 84, PICTURE = 150, ROW_GAP = 12;
    void lines(Group& parent, double y, const std::string& title, const std::string& second,
               const std::string& third) {
        // The text column starts at 162, past the picture and a gap of 12, and takes the rest of
        // the width.
        double x = PICTURE + 12, room = width - x;
        Ref<Label> name = two(label(parent, title, x, y + 2, {.font = font::semi, .size = 14, .width = room}));
        // The lines below follow the measured height of the title, so they move down when it wraps
        // to two lines. An empty third line is left out.
        double at = y + 2 + name->height() + 10;
        fitted(label(parent, second, x, at, {.size = 12, .color = MUTED, .anchorY = 0.5}), room, 9);
        if (!third.empty())
            fitted(label(parent, third, x, at + 16, {.size = 12, .color = MUTED, .anchorY = 0.5}), room, 9);
    }
    void videoStill(Group& parent, double y, const std::string& file) {
        Ref<Rect> still = rect(parent, 0, y, PICTURE, ROW, WHITE, 10);
        still->fill = photo::exists(file) ? photo::paint(file) : engine::PictureFill{.file = "novideo.jpg"};
    }

    // ---- one upload

    void details(const store::Post& post) {
        // Sixteen by nine at full width, but no more than 36 percent of the screen's height, so a
        // low screen still has room for the figures. A width of 360 on a height of 800 gives 202;
        // on a height of 500 it gives 180.
        double still = std::floor(std::min(width * 9 / 16, screen.height * 0.36));
        // Apart from the still and the caption, the pieces and gaps below add up to 222 down to
        // the foot of the Close button. The remaining 56 is for the caption and the space under
        // the button, so a new piece here needs a larger number.
        view::Sheet sheet = view::open(view(), still + 278, {0.11, 0.11, 0.11});
        Ref<Group> panel = sheet.panel->add<Group>();
        panel->x = left;
        double y = 24;
        thumbnail(panel, post, 0, y, width, still, 12);
        y += still + 12;
        // Only these two outcomes get a pill; any other leaves the full width to the line of views
        // and age.
        bool marked = post.outcome == "viral" || post.outcome == "ratio";
        Ref<Label> caption =
            two(label(panel, post.caption, 0, y, {.font = font::bold, .size = 16, .width = width}));
        y += caption->height() + 14;
        double room = width;
        if (marked) {
            bool viral = post.outcome == "viral";
            Ref<Rect> pill = rect(panel, width - 62, y - 10, 62, 20, viral ? color::good : color::bad, 10);
            label(panel, viral ? "VIRAL" : "RATIO'D", pill->x + 31, y,
                  {.font = font::bold, .size = 11, .anchorX = 0.5, .anchorY = 0.5});
            // The pill's 62 and a gap of 8.
            room -= 70;
        }
        kit::shrink(
            label(panel, about(post) + " · " + kindOf(post), 0, y, {.size = 13, .color = MUTED, .anchorY = 0.5}),
            room, 8);
        y = tiles(panel, y + 20, width,
                  {{count(post.likes), "Likes"},
                   {count(post.comments), "Comments"},
                   {count(post.shares), "Shares"},
                   {count(post.weekViews), "This week"}});

        // Likes, comments and shares together as a part of the views, with at least 1 view assumed
        // so that a post without any does not divide by zero. 40 likes, 8 comments and 2 shares on
        // 1000 views make 5 percent, which is just enough for the good colour.
        double part = double(post.likes + post.comments + post.shares) / double(std::max<int64_t>(1, post.views));
        double percent = std::min(100.0, part * 100);
        y += 22;
        label(panel, "Engagement", 0, y, {.font = font::semi, .size = 13, .anchorY = 0.5});
        label(panel, functions::fixed(percent, 1) + "%", width, y,
              {.font = font::bold,
               .size = 13,
               .color = percent >= 5 ? color::good : MUTED,
               .anchorX = 1,
               .anchorY = 0.5});
        // The bar is full at 15 percent, not at 100, so an engagement of 5 percent fills a third
        // of it.
        progress(panel, y + 14, width, percent / 15, 520, 160);
        button(panel, 0, y + 34, width, "Close", WHITE.withAlpha(0.12), WHITE, [sheet] { sheet.close(); });
    }
    void progress(Group& parent, double y, double w, double part, double time, double delay) {
        constexpr double HEIGHT = 4, LEAST = 6;
        rect(parent, 0, y, w, HEIGHT, WHITE.withAlpha(0.14), HEIGHT / 2);
        // part may lie outside 0 to 1 and is clamped. At least 6 is drawn, so even nothing shows
        // as a small dot.
        double full = std::max(LEAST, w * std::clamp(part, 0.0, 1.0));
        // With motion the bar starts at the least width and grows to full; without it the final
        // width is drawn right away.
        Ref<Rect> done = rect(parent, 0, y, motion::enabled() ? LEAST : full, HEIGHT, RED, HEIGHT / 2);
        if (motion::enabled())
            engine::move(done, {.width = full}, {.time = time, .delay = delay, .easing = ease::outCubic});
    }

    // ---- Home

    double home(Group& content) {
        constexpr double BANNER = 92, FACE = 34;
        double y = 12;
        std::string file = profile::banner("yt", who());
        Ref<Rect> banner = rect(content, 0, y, width, BANNER, WHITE, 14);
        if (photo::exists(file)) {
            banner->fill = photo::paint(file);
        } else {
            // Without a banner picture the channel's name stands in faint capitals on a gradient.
            banner->fill = Gradient{{0.62, 0.05, 0.08}, {0.2, 0.07, 0.24}, engine::Toward::RIGHT};
            kit::shrink(label(content, engine::utf8::upper(channel), width / 2, y + BANNER / 2,
                              {.font = font::black, .size = 34, .alpha = 0.22, .anchorX = 0.5, .anchorY = 0.5}),
                        width - 32, 12);
        }
        kit::onTap(banner, [this] { edit(); });
        // Only a sign that the picture can be changed. Neither circle nor icon takes touches, so a
        // tap reaches the banner or avatar underneath.
        auto camera = [&](double x, double y) {
            Ref<Circle> badge = content.add<Circle>(11);
            badge->x = x;
            badge->y = y;
            badge->fill = BLACK.withAlpha(0.7);
            badge->takesTouches = false;
            icons::draw(content, "camera", x, y, 13)->takesTouches = false;
        };
        camera(width - 18, y + BANNER - 18);
        y += BANNER + 12;

        view::avatar(*this, content, FACE, y + FACE, FACE, "yt", here());
        // FACE is the radius, so 1.75 of it, or 59.5, lands on the lower right of an avatar 68
        // across.
        camera(FACE * 1.75, y + FACE * 1.75);
        // A verified account keeps 20 free behind the name, so a long name cannot push the mark
        // past the edge.
        double x = 2 * FACE + 14, room = width - x - (account.verified ? 20 : 0);
        Ref<Label> name =
            fitted(label(content, channel, x, y + 16, {.font = font::black, .size = 22, .anchorY = 0.5}), room, 13);
        if (account.verified)
            if (Ref<Image> mark = engine::addImage(content, "images/verifed.png", 14, 14)) {
                // Uses the width after fitting, so the mark stays close to a name that was made
                // smaller. The surrounding check skips it when the image could not be added.
                mark->x = x + name->width() + 13;
                mark->y = y + 17;
            }
        // Built from the player's name, not the channel's, so renaming the channel leaves the
        // handle as it is.
        label(content, view::handle(me.name), x, y + 38, {.font = font::semi, .size = 13, .anchorY = 0.5});
        kit::shrink(label(content, count(account.followers) + " subscribers · " + count(account.posts) + " videos",
                          x, y + 56, {.size = 12, .color = MUTED, .anchorY = 0.5}),
                    width - x, 8);
        y += 2 * FACE + 14;
        // Without a description nothing is drawn and y stays put, so the tiles move up.
        if (std::string bio = profile::get(db(), who(), "yt").bio; !bio.empty()) {
            Ref<Label> text = two(label(content, bio, 0, y, {.size = 13, .color = MUTED, .width = width}));
            kit::tapArea(
                content, 0, y - 4, width, text->height() + 8, [this] { edit(); }, text);
            y += text->height() + 14;
        }
        y = tiles(content, y, width,
                  {{count(account.followers), "Subscribers"},
                   {count(account.views), "Views"},
                   {"$" + count(account.earnings), "Ad money"}});
        y = milestone(content, y + page::GAP) + 12;

        constexpr double PENCIL = 38;
        // The two wide buttons share what the round pencil button and two gaps leave of the row.
        double wide = (width - PENCIL - 2 * page::GAP) / 2;
        button(
            content, 0, y, wide, "Upload", WHITE, INK, [this] { upload(); }, "add");
        button(content, wide + page::GAP, y, wide, "Music video", CARD, WHITE, [this] { open("unr_vid"); });
        Ref<Rect> pencil = rect(content, width - PENCIL, y, PENCIL, PENCIL, CARD, PENCIL / 2);
        icons::draw(content, "edit", width - PENCIL / 2, y + PENCIL / 2, 17);
        kit::onTap(pencil, [this] { edit(); });
        return latest(content, section(content, "Latest uploads", y + PENCIL + 18));
    }

    double milestone(Group& content, double y) {
        constexpr double HEIGHT = 56, INSET = 14;
        // Works out the stretch from the last goal reached (base) to the next one (target). Below
        // the partner mark that is 0 to the mark; above it the play buttons are walked in order,
        // which needs them sorted by rising subscribers. With a made-up mark of 10 and buttons at
        // 100 and 1000, 250 subscribers give base 100 and target 1000, so 150 of 900 is done.
        int64_t subs = account.followers, base = 0, target = model::PARTNER_SUBS;
        std::string name = "Partner Program";
        if (subs >= target) {
            base = target;
            // Stays 0 when the loop passes every button, and the code below reads that as nothing
            // left to win.
            target = 0;
            for (const model::PlayButton& button : model::PLAY_BUTTONS) {
                if (subs < button.subscribers) {
                    target = button.subscribers;
                    name = view::sentence(button.name);
                    break;
                }
                base = button.subscribers;
            }
        }
        bool partner = subs >= model::PARTNER_SUBS;
        Ref<Group> card = content.add<Group>();
        card->y = y;
        rect(card, 0, 0, width, target > 0 ? HEIGHT : 44, CARD, 12);
        // button counts from 1, with 0 for none, hence the - 1. It comes from the account, while
        // the next goal is worked out from the followers.
        Ref<Label> won = label(card,
                               account.button > 0 ? std::string(model::PLAY_BUTTONS[account.button - 1].name)
                               : partner          ? "PARTNER PROGRAM"
                                                  : "NEXT MILESTONE",
                               INSET, 22,
                               {.font = font::bold,
                                .size = 11,
                                .color = account.button > 0 ? GOLD
                                         : partner          ? color::good
                                                            : MUTED,
                                .anchorY = 0.5});
        Ref<Label> next =
            label(card, target > 0 ? name + " · " + count(target - subs) + " to go" : "Every play button won",
                  width - INSET, 22, {.size = 12, .color = MUTED, .anchorX = 1, .anchorY = 0.5});
        // Gets the room that the measured label on the left leaves, less a gap of 10, so the two
        // never share the same space at full size.
        kit::shrink(next, width - 2 * INSET - won->width() - 10, 8, 0.5);
        // No next goal means no bar: the card was drawn 44 high instead of 56 to match.
        if (target == 0) return y + 44;
        // progress draws from x = 0, so this group provides the inset.
        Ref<Group> line = card->add<Group>();
        line->x = INSET;
        progress(line, 38, width - 2 * INSET, double(subs - base) / double(std::max<int64_t>(1, target - base)),
                 620, 200);
        return y + HEIGHT;
    }

    double latest(Group& content, double y) {
        constexpr double FACE = 16;
        // No kind is named, so shorts appear here among the rest.
        auto posts = store::posts(db(), who(), "utube", {}, 6);
        if (posts.empty()) return nothing(content, y, "play", "Nothing uploaded yet");
        double still = std::floor(width * 9 / 16);
        for (const store::Post& post : posts) {
            kit::onTap(thumbnail(content, post, 0, y, width, still, 12), opens(post));
            y += still + 10;
            Ref<Circle> face = content.add<Circle>(FACE);
            face->x = FACE;
            face->y = y + FACE + 4;
            face->fill = engine::PictureFill{.file = picture};
            double x = 2 * FACE + 12, room = width - x;
            fitted(label(content, post.caption, x, y + 9, {.font = font::semi, .size = 15, .anchorY = 0.5}), room,
                   10);
            fitted(label(content, me.name + " · " + about(post), x, y + 28,
                         {.size = 12, .color = MUTED, .anchorY = 0.5}),
                   room, 9);
            fitted(
                label(content,
                      kindOf(post) + " · " + count(post.likes) + " likes · " + count(post.comments) + " comments",
                      x, y + 44, {.size = 12, .color = MUTED, .anchorY = 0.5}),
                room, 9);
            // The face and three lines of text, the last centred at 44, plus the space before the
            // next still.
            y += 70;
        }
        return y;
    }

    // ---- Videos

    double videos(Group& content) {
        // The fields match the columns of the query below in name and order; change both together.
        struct Video {
            int64_t id;
            std::string title;
            int64_t views;
            int year;
        };
        double y = section(content, "Music videos", 12);
        auto own = db().rows<Video>(
            "SELECT id, title, views, year FROM videos WHERE who = ? AND released = 1 ORDER BY views DESC", who());
        if (own.empty()) y = nothing(content, y, "video", "No music videos yet");
        for (const Video& video : own) {
            videoStill(content, y, "video" + std::to_string(video.id) + ".jpg");
            lines(content, y, video.title, count(video.views) + " views · " + std::to_string(video.year), "");
            y += ROW + ROW_GAP;
        }

        constexpr size_t CHART = 10;
        // With the video feature off the chart is simply empty, and the Trending section
        // disappears with its heading.
        auto chart =
            video::schema::enabled ? video::store::chart(db(), who()) : std::vector<video::store::ChartEntry>();
        if (!chart.empty()) y = section(content, "Trending", y + 8);
        // first may not ask for more than the span holds, hence the smaller of the two sizes.
        for (const auto& entry : std::span(chart).first(std::min(chart.size(), CHART))) {
            // For the player's own videos ref is one leading character followed by the id in the
            // picture's file name. It must not be empty there, because substr(1) throws on an
            // empty string.
            videoStill(content, y, entry.player ? "video" + entry.ref.substr(1) + ".jpg" : "");
            lines(content, y, "#" + std::to_string(entry.rank) + "  " + entry.title,
                  entry.artist + " · " + count(entry.views) + " views this week", "");
            y += ROW + ROW_GAP;
        }

        y = section(content, "Uploads", y + 8);
        // Leaves out shorts, which have a tab of their own.
        auto posts = store::posts(db(), who(), "utube", {"lyric", "bts", "vlog", "live"}, 20);
        if (posts.empty()) return nothing(content, y, "play", "No uploads yet", true);
        // A single upload has no order to choose, so the chips are left out.
        if (posts.size() > 1)
            y = chips(content, y, {"Latest", "Popular"}, popular ? 1 : 0, [this](size_t chosen) {
                popular = chosen == 1;
                show();
            });
        // Orders just the uploads fetched above, at most 20. Being stable, it keeps the store's
        // order among posts with equal views.
        if (popular) std::ranges::stable_sort(posts, std::greater(), &store::Post::views);
        for (const store::Post& post : posts) {
            kit::onTap(thumbnail(content, post, 0, y, PICTURE, ROW), opens(post));
            lines(content, y, post.caption, about(post), count(post.likes) + " likes");
            y += ROW + ROW_GAP;
        }
        return y;
    }

    double chips(Group& content, double y, const std::vector<std::string>& names, size_t chosen,
                 std::function<void(size_t)> onSelect) {
        constexpr double HEIGHT = 32;
        double x = 0;
        for (size_t i = 0; i < names.size(); i++) {
            bool current = i == chosen;
            Ref<Rect> chip = rect(content, x, y, 0, HEIGHT, current ? WHITE : CARD, 8);
            Ref<Label> name =
                label(content, names[i], x + 12, y + HEIGHT / 2,
                      {.font = font::semi, .size = 13, .color = current ? INK : WHITE, .anchorY = 0.5});
            // Sized after the text is measured, with 12 on each side; the next chip starts from
            // this width.
            chip->w = name->width() + 24;
            // The chosen chip has no handler, so tapping it does not rebuild the list.
            if (!current) kit::onTap(chip, [onSelect, i] { onSelect(i); });
            x += chip->w + page::GAP;
        }
        return y + HEIGHT + 14;
    }

    // ---- Shorts

    double shorts(Group& content) {
        constexpr double BETWEEN = 4;
        auto posts = store::posts(db(), who(), "utube", {"short"}, 24);
        if (posts.empty()) return nothing(content, 24, "play", "No shorts yet", true);
        double w = (width - 2 * BETWEEN) / 3, h = std::floor(w * 1.7), y = 12;
        for (size_t i = 0; i < posts.size(); i++) {
            const store::Post& post = posts[i];
            // Three to a row: the fifth post, i = 4, goes to column 1 of row 1, counting from 0.
            double x = double(i % 3) * (w + BETWEEN), top = y + double(i / 3) * (h + BETWEEN);
            // The thumbnail gets only the id and kind. With the caption passed along it would also
            // be written across the top, and here it belongs at the bottom. The tap still opens
            // the full post.
            kit::onTap(thumbnail(content, {.id = post.id, .kind = post.kind}, x, top, w, h, 8), opens(post));
            rect(content, x, top + h - 60, w, 60, WHITE, 8)->fill =
                Gradient{BLACK.withAlpha(0), BLACK.withAlpha(0.7)};
            // The shade covers the lower part of the thumbnail and would catch its taps. It is
            // found as the last child of content, so nothing may be added between it and this
            // line.
            content.child(content.count() - 1).takesTouches = false;
            // Anchored at its bottom edge, so a second line grows upwards and stays clear of the
            // views.
            Ref<Label> caption = two(label(content, post.caption, x + 7, top + h - 24,
                                           {.font = font::semi, .size = 11, .width = w - 14, .anchorY = 1}));
            caption->takesTouches = false;
            label(content, count(post.views) + " views", x + 7, top + h - 13,
                  {.size = 10, .color = WHITE.withAlpha(0.8), .anchorY = 0.5});
        }
        // A row that is not full counts as a whole one: 7 posts take 3 rows.
        return y + std::ceil(double(posts.size()) / 3) * (h + BETWEEN);
    }

    // ---- Analytics

    struct Column {
        // One heading of the chart. sign is put before the values, such as $ for revenue.
        Metric metric;
        const char* name;
        Color color;
        const char* sign;
    };
    // The headings stand in this order. Each value that the metric field can take needs an entry,
    // or chart finds nothing selected.
    static constexpr Column COLUMNS[] = {{Metric::VIEWS, "Views", {0.24, 0.65, 1}, ""},
                                         {Metric::SUBSCRIBERS, "Subscribers", {0.3, 0.85, 0.5}, "+"},
                                         {Metric::REVENUE, "Revenue", {1, 0.78, 0.25}, "$"}};

    static std::string weeksAgo(size_t weeks) {
        return weeks == 0   ? i18n::tr("This week")
               : weeks == 1 ? i18n::tr("Last week")
                            : i18n::format("# weeks ago", weeks);
    }
    // An empty text means there is nothing to compare with, and both callers then leave the line
    // out. The arrow carries the sign, so the number is rounded from its absolute value: -12.5
    // becomes "▼ 13%".
    static std::pair<std::string, Color> changeText(const analytics::Figures& figures) {
        auto change = figures.change();
        if (!change) return {"", MUTED};
        std::string percent = functions::comma(int64_t(std::floor(std::abs(*change) + 0.5))) + "%";
        return *change > 0 ? std::pair("▲ " + percent, color::good) : std::pair("▼ " + percent, color::bad);
    }

    // In the same order as the names of the chips in figures, since the index of the tapped chip
    // picks the period from here.
    static constexpr int PERIODS[] = {4, 12, 48};
    double figures(Group& content) {
        // For 12 weeks this asks for 25, which covers the period and the equally long one before
        // it that the change is measured against.
        auto history = store::weeks(db(), who(), "utube", 2 * period + 1);
        if (history.empty()) return nothing(content, 24, "chart", "Analytics start after your first week");
        double y = chips(content, 14, {"4 weeks", "12 weeks", "1 year"},
                         size_t(std::ranges::find(PERIODS, period) - PERIODS), [this](size_t chosen) {
                             period = PERIODS[chosen];
                             show();
                         });

        // The headline is about views whichever metric the chart below shows.
        analytics::Figures views = analytics::figures(history, Metric::VIEWS, period);
        Ref<Label> headline = label(content,
                                    i18n::format("Your channel got # views in the last # weeks",
                                                 view::count(views.total), views.weeks.size()),
                                    0, y, {.font = font::black, .size = 20, .width = width});
        y += headline->height() + 8;
        if (auto [change, tone] = changeText(views); !change.empty()) {
            Ref<Rect> pill = rect(content, 0, y, 0, 22, tone.withAlpha(0.16), 11);
            Ref<Label> text =
                label(content, change, 10, y + 11, {.font = font::bold, .size = 12, .color = tone, .anchorY = 0.5});
            pill->w = text->width() + 20;
            label(content, i18n::format("vs the # weeks before", period), pill->w + 8, y + 11,
                  {.size = 12, .color = MUTED, .anchorY = 0.5});
            // Only taken when there is a change to show; otherwise the chart moves up.
            y += 32;
        }
        y = chart(content, y + 4, history) + 10;
        y = topContent(content, y);

        y = section(content, "Audience", y + 6);
        // Both audience figures come from popularity alone. At 50 the average is 2:30 (1 + 1 whole
        // thirty, and 50 * 0.6 seconds) and the click rate 2 + 4, or 6 percent. At 10 the seconds
        // get a leading zero, giving 1:06.
        int seconds = int(std::floor(me.popularity * 0.6)) % 60;
        std::string average =
            std::to_string(1 + int(me.popularity / 30)) + (seconds < 10 ? ":0" : ":") + std::to_string(seconds);
        double tile = (width - page::GAP) / 2;
        // Draws one of two tiles at the same y and does not move it on; the return below accounts
        // for the height once.
        auto audience = [&](double x, const std::string& name, const std::string& value, const std::string& what) {
            rect(content, x, y, tile, 84, CARD, 12);
            auto line = [&](const std::string& text, double at, const char* font, double size, Color color) {
                kit::shrink(label(content, text, x + 12, y + at,
                                  {.font = font, .size = size, .color = color, .anchorY = 0.5}),
                            tile - 24, 7);
            };
            line(name, 18, font::semi, 12, MUTED);
            line(value, 42, font::black, 22, WHITE);
            line(what, 66, font::regular, 11, MUTED);
        };
        audience(0, "Click-through rate", functions::fixed(2 + me.popularity * 0.08, 1) + "%",
                 "people who click a thumbnail");
        audience(tile + page::GAP, "Average view", average, "of a long video");
        return y + 84;
    }

    double chart(Group& content, double y, const std::vector<store::Week>& history) {
        constexpr double HEADS = 74, HEIGHT = 104, INSET = 14, LEAST = 3;
        Ref<Group> card = content.add<Group>();
        card->y = y;
        rect(card, 0, 0, width, HEADS + HEIGHT + 74, CARD, 14);
        double column = width / std::size(COLUMNS);
        // Points into the constant COLUMNS, so the tap handlers can go on using it after this
        // method has returned.
        const Column* selected = nullptr;
        analytics::Figures figures;
        for (size_t i = 0; i < std::size(COLUMNS); i++) {
            const Column& head = COLUMNS[i];
            analytics::Figures own = analytics::figures(history, head.metric, period);
            bool current = head.metric == metric;
            double x = column * double(i), middle = x + column / 2;
            // Headings that are not chosen still get a barely visible ground, as their tap is
            // attached to it.
            Ref<Rect> area = rect(card, x, 0, column, HEADS, WHITE.withAlpha(current ? 0.06 : 0.01), 14);
            if (current) rect(card, x + 14, HEADS - 2.5, column - 28, 2.5, head.color, 1.25);
            auto line = [&](const std::string& text, double at, const char* font, double size, Color color) {
                kit::shrink(label(card, text, middle, at,
                                  {.font = font, .size = size, .color = color, .anchorX = 0.5, .anchorY = 0.5}),
                            column - 10, 7);
            };
            line(head.name, 16, font::semi, 11, current ? WHITE : MUTED);
            line(head.sign + view::count(own.total), 36, font::black, 18, current ? WHITE : MUTED);
            if (auto [change, tone] = changeText(own); !change.empty()) line(change, 56, font::semi, 11, tone);
            if (current) {
                selected = &head;
                // Moved out only after the heading's texts are drawn from own; the bars below use
                // it from here on.
                figures = std::move(own);
            } else {
                kit::onTap(area, [this, head] {
                    metric = head.metric;
                    show();
                });
            }
        }

        // The bar that is chosen says its week and value above.
        size_t bars = figures.weeks.size();
        double inner = width - 2 * INSET, between = bars > 24 ? 2 : 4, largest = figures.largest();
        // The bars share the inner width after the gaps. At a width of 360 the inner width is 332:
        // 12 weeks give bars of 24, and 48 weeks, with the narrower gap, bars of nearly 5.
        double bar = std::max(2.0, (inner - between * double(bars - 1)) / double(bars)),
               ground = HEADS + 42 + HEIGHT;
        Ref<Label> chosen = label(card, "", INSET, HEADS + 20, {.font = font::semi, .size = 12, .anchorY = 0.5});
        if (largest > 0)
            label(card, selected->sign + view::count(largest), width - INSET, HEADS + 20,
                  {.size = 11, .color = MUTED, .anchorX = 1, .anchorY = 0.5});
        // choose is copied into each bar's handler while this list is still being filled. Sharing
        // one list lets every copy see all the bars.
        auto shapes = std::make_shared<std::vector<Ref<Rect>>>();
        // Copies what it uses, as it runs on taps long after the locals here are gone.
        auto choose = [=, weeks = figures.weeks](size_t index) {
            for (size_t i = 0; i < shapes->size(); i++)
                shapes->at(i)->fill = selected->color.withAlpha(i == index ? 1 : 0.35);
            // The weeks run from oldest to newest, so the last index is this week and index 0 of
            // 12 is 11 weeks ago.
            chosen->text = weeksAgo(weeks.size() - 1 - index) + "  " + selected->sign + view::count(weeks[index]);
        };
        for (size_t i = 0; i < bars; i++) {
            // Heights are relative to the largest week, which fills all 104. A week with nothing
            // still gets 3, so it can be seen.
            double height = largest > 0 ? std::max(LEAST, HEIGHT * figures.weeks[i] / largest) : LEAST;
            double x = INSET + double(i) * (bar + between);
            Ref<Rect> shape = rect(card, x, ground, bar, height, selected->color, std::min(3.0, bar / 2));
            // Anchored at the foot, so the bar stands on the ground line and grows upwards from
            // it.
            shape->anchorY = 1;
            shapes->push_back(shape);
            if (motion::enabled()) {
                shape->yScale = 0.02;
                // The bars start one after another, with shorter steps when there are many: 21
                // apart for 12 bars, 5 for 48. The last one therefore starts at about the same
                // moment, after 292 and 280.
                double step = std::max(4.0, std::floor(260 / double(bars)));
                engine::move(shape, {.yScale = 1},
                             {.time = 420, .delay = 40 + double(i + 1) * step, .easing = ease::outCubic});
            }
            // Covers the full height and half the gap on both sides, so even the lowest bar is
            // easy to hit.
            kit::tapArea(card, x - between / 2, ground - HEIGHT, bar + between, HEIGHT, [choose, i] { choose(i); });
        }
        // Starts on the newest week. It has to come after the loop, when the shared list holds all
        // the bars.
        choose(bars - 1);
        auto foot = [&](size_t weeks, double x, double anchor) {
            label(card, weeksAgo(weeks), x, ground + 16,
                  {.size = 11, .color = MUTED, .anchorX = anchor, .anchorY = 0.5});
        };
        // With a single bar both ends would say "This week", so the left one is left out.
        if (bars > 1) foot(bars - 1, INSET, 0);
        foot(0, width - INSET, 1);
        return y + HEADS + HEIGHT + 74;
    }

    double topContent(Group& content, double y) {
        constexpr double STILL = 86, HEIGHT = 48, PLACE = 22;
        constexpr size_t LISTED = 5;
        auto posts = store::posts(db(), who(), "utube", {}, 40);
        // Without posts y goes back unchanged, and not even the heading is drawn.
        if (posts.empty()) return y;
        std::ranges::stable_sort(posts, std::greater(), &store::Post::views);
        // Cut only after sorting, so these are the five most viewed of the up to 40 fetched, not
        // the first five.
        if (posts.size() > LISTED) posts.resize(LISTED);
        y = section(content, "Top content", y + 6);
        for (size_t i = 0; i < posts.size(); i++) {
            const store::Post& post = posts[i];
            double x = PLACE + STILL + 12;
            kit::tapArea(content, 0, y, width, HEIGHT, opens(post));
            label(content, std::to_string(i + 1), 0, y + HEIGHT / 2,
                  {.font = font::bold, .size = 14, .color = MUTED, .anchorY = 0.5});
            // At 48 high this is under the limit for a caption on the still but above the one for
            // badges, so the length is shown and the title stands beside it.
            thumbnail(content, post, PLACE, y, STILL, HEIGHT, 8);
            fitted(label(content, post.caption, x, y + 15, {.font = font::semi, .size = 14, .anchorY = 0.5}),
                   width - x, 13);
            fitted(label(content, count(post.views) + " views · " + count(post.likes) + " likes", x, y + 34,
                         {.size = 12, .color = MUTED, .anchorY = 0.5}),
                   width - x, 9);
            y += HEIGHT + 10;
        }
        return y;
    }
};

const scenes::Entry<UTube> entry("yt");

} // namespace
} // namespace game::social2
