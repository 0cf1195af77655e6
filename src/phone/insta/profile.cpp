// The player on the photo network: figures, dashboard, highlights and four grids.
#include "phone/social/profile.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/insta/app.h"
#include "ui/icons.h"
#include "ui/iphone/draw.h"
#include "ui/motion.h"
#include "ui/photo.h"
#include "world/band/schema.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::insta {

using namespace game::ui;
using engine::BLACK;
using engine::WHITE;
using iphone::draw::disc;
using kit::label;
using kit::rect;
namespace color = theme::color;
namespace font = theme::font;
namespace profile = social::profile;

static constexpr double LEFT = 16;

void App::ownProfile(Group& layer, double top) {
    constexpr double RADIUS = 39;
    Ref<ScrollView> list = column(layer, top, look::SKIN.NAV_HEIGHT);
    Group& content = list->content();
    auto stories = social2::store::posts(db(), who(), Platform::INSTAGRAPH, {"story"}, 10);
    std::erase_if(stories, [this](const social2::store::Post& story) { return story.expires < now; });
    double middle = 14 + RADIUS;
    if (!stories.empty()) {
        disc(content, LEFT + RADIUS, middle, RADIUS + 5, look::RING);
        disc(content, LEFT + RADIUS, middle, RADIUS + 2.5, BLACK);
    }
    social2::view::avatar(*this, content, LEFT + RADIUS, middle, RADIUS, Platform::INSTAGRAPH);
    figures(content, middle, LEFT + 2 * RADIUS + 14,
            {{look::count(account.posts), account.posts == 1 ? "post" : "posts", {}},
             {look::count(account.followers), "followers", {}},
             {std::to_string(store::followingCount(db(), who())), "following", [this] { openFollowing(); }}});
    double y = about(content, middle + RADIUS + 20);
    y = highlights(content, dashboard(content, y), stories);
    grids(list, y);
}

double App::about(Group& content, double y) {
    double width = screen.width - 2 * LEFT;
    people::name(content, LEFT, y,
                 {.text = profile::name(db(), who(), Platform::INSTAGRAPH, me.name),
                  .width = width,
                  .size = 14,
                  .smallest = 9});
    label(content, band::schema::isBand(db(), who()) ? "Band" : "Musician", LEFT, y + 19,
          {.size = 13, .color = look::MUTED, .anchorY = 0.5});
    y += 32;
    std::string bio = profile::get(db(), who(), Platform::INSTAGRAPH).bio;
    if (!bio.empty()) {
        Ref<Label> own = label(content, "", LEFT, y, {.size = 13, .width = width});
        own->text = bio;
        return y + own->height() + 12;
    }
    auto song = db().row<std::string>(
        "SELECT title FROM songs WHERE who = ? AND released = 1 ORDER BY year DESC, month DESC, id DESC", who());
    return y +
           label(content, song ? "\"" + *song + "\" out now" : "New music soon", LEFT, y,
                 {.size = 13, .fit = width})
               ->height() +
           12;
}

double App::dashboard(Group& content, double y) {
    constexpr double CARD = 54, BUTTON = 34, GAP = 8;
    double width = screen.width - 2 * LEFT;
    double eager = social2::model::engagement(double(account.followers), me.popularity, account.trust);
    bool doubted = account.trust < 0.99;
    int64_t reached = std::min(account.views, int64_t(social2::model::online(me.year))); // people, not visits
    std::string line = "Engagement " + functions::fixed(eager * 100, 1) + "%";
    if (doubted) line += " · Trust " + std::to_string(int(std::floor(account.trust * 100 + 1e-6))) + "%";
    rect(content, LEFT, y, width, CARD, look::PANEL, 10);
    label(content, "Professional dashboard", LEFT + 12, y + 19, {.font = font::semi, .size = 13, .anchorY = 0.5});
    label(content, line + " · " + look::count(reached) + " reached", LEFT + 12, y + 37,
          {.size = 12, .color = doubted ? color::gold : look::MUTED, .anchorY = 0.5, .fit = width - 24});
    y += CARD + 10;

    double half = (width - BUTTON - 2 * GAP) / 2, middle = y + BUTTON / 2;
    pill(content, LEFT + half, middle, half, "Edit profile", look::PANEL, [this] { edit(); });
    pill(content, LEFT + 2 * half + GAP, middle, half, "Share profile", look::PANEL, [this, reached] {
        say(std::string(look::HOST) + "/" + handle +
            i18n::english(" · # {account|accounts} reached", look::count(reached)));
    });
    pill(content, screen.width - LEFT, middle, BUTTON, "", look::PANEL, [this] { openFollowing(); });
    icons::draw(content, "user", screen.width - LEFT - BUTTON / 2, middle, 17)->takesTouches = false;
    return y + BUTTON + 16;
}

double App::highlights(Group& content, double y, const std::vector<social2::store::Post>& stories) {
    constexpr double RADIUS = 28, STEP = 74;
    constexpr size_t MOST = 4;
    double x = LEFT + RADIUS;
    auto caption = [&](const std::string& text) {
        label(content, text, x, y + 2 * RADIUS + 12, {.size = 11, .anchorX = 0.5, .anchorY = 0.5, .fit = STEP - 4});
    };
    Ref<Circle> plus = disc(content, x, y + RADIUS, RADIUS, BLACK);
    plus->stroke = engine::Stroke{.paint = look::SEEN, .width = 1.5};
    icons::draw(content, "add", x, y + RADIUS, 22);
    caption("New");
    kit::tapArea(
        content, x - STEP / 2, y, STEP, 2 * RADIUS + 20, [this] { create(); }, plus);
    size_t fits = std::min(MOST, size_t((screen.width - LEFT) / STEP) - 1);
    for (size_t i = 0; i < std::min(stories.size(), fits); i++) {
        x += STEP;
        disc(content, x, y + RADIUS, RADIUS, look::RING);
        disc(content, x, y + RADIUS, RADIUS - 2, BLACK);
        disc(content, x, y + RADIUS, RADIUS - 4, still(stories[i], {{0.3, 0.16, 0.46}, {0.1, 0.08, 0.2}}));
        caption(i18n::english("# {view|views}", look::count(stories[i].views)));
    }
    return y + 2 * RADIUS + 30;
}

// All posts, reels, what was made with others, and what was saved.
void App::grids(Ref<ScrollView> list, double y) {
    constexpr double BAR = 42;
    constexpr std::array ICONS = {"grid", "reels", "tagged", "bookmark"};
    constexpr const char* EMPTY[] = {"No posts yet", "No reels yet", "No collabs or partnerships yet",
                                     "Nothing saved yet - tap the bookmark on a post"};
    double slot = screen.width / ICONS.size();
    Group& content = list->content();
    std::vector<Ref<Image>> signs;
    Ref<Rect> line = rect(content, slot * double(chosen), y + BAR - 1.5, slot, 1.5, WHITE);
    rect(content, 0, y + BAR, screen.width, 0.5, look::LINE);
    for (size_t i = 0; i < ICONS.size(); i++)
        signs.push_back(icons::draw(content, ICONS[i], slot * (double(i) + 0.5), y + BAR / 2, 22));
    Ref<Label> empty = label(content, "", screen.width / 2, y + BAR + 44,
                             {.font = font::semi,
                              .size = 13,
                              .color = look::MUTED,
                              .width = screen.width - 40,
                              .align = Align::CENTER,
                              .anchorX = 0.5,
                              .anchorY = 0.5});
    auto show = [=, this](size_t grid) {
        chosen = grid;
        std::vector<store::Item> items = grid == 3 ? store::savedItems(db(), who()) : store::own(db(), who());
        if (grid == 1) std::erase_if(items, [](const store::Item& item) { return !item.reel(); });
        if (grid == 2)
            std::erase_if(
                items, [](const store::Item& item) { return item.kind != "collab" && item.kind != "sponsored"; });
        for (size_t i = 0; i < signs.size(); i++) signs[i]->alpha = i == grid ? 1 : 0.45;
        double x = slot * double(grid);
        if (motion::enabled())
            engine::move(line, {.x = x}, {.time = 180, .easing = engine::ease::outQuad});
        else
            line->x = x;
        empty->text = items.empty() ? i18n::tr(EMPTY[grid]) : "";
        tiles(*list, y + BAR + 1, std::move(items), grid == 1);
    };
    for (size_t i = 0; i < signs.size(); i++)
        kit::tapArea(
            content, slot * double(i), y, slot, BAR, [show, i] { show(i); }, signs[i]);
    show(chosen);
}

} // namespace game::insta
