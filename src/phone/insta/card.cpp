// The photo network's posts: a card in a feed, a tile in a grid, the post on a page of its own, and what people say
// to it.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/insta/app.h"
#include "phone/insta/model.h"
#include "phone/social/later.h"
#include "phone/social/shots.h"
#include "ui/fit.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game::insta {

using namespace game::ui;
using engine::BLACK;
using engine::WHITE;
using kit::label;
using kit::rect;
namespace font = theme::font;
namespace shots = social::shots;

namespace {

constexpr double HEADER = 52, ACTIONS = 46, WORDS = 64, LEFT = 16;

Gradient groundOf(const store::Item& item) {
    if (!item.own) {
        Gradient tone = people::TONES[size_t(item.tone >= 1 && item.tone <= 8 ? item.tone - 1 : 0)];
        if (item.id % 2 == 0) tone.toward = engine::Toward::RIGHT;
        return tone;
    }
    if (item.reel()) return {{0.45, 0.15, 0.55}, {0.12, 0.08, 0.22}};
    if (item.kind == "sponsored") return {{0.5, 0.38, 0.1}, {0.15, 0.12, 0.08}};
    if (item.kind == "collab") return {{0.12, 0.4, 0.55}, {0.06, 0.12, 0.22}};
    return look::OWN;
}

// What a post shows, or a ground for its words; answers whether it is a picture.
bool ground(Group& parent, const store::Item& item, int who, double width, double height) {
    Gradient tone = groundOf(item);
    rect(parent, 0, 0, width, height, WHITE)->fill = tone;
    std::string own = item.own ? photo::postName(who, item.id) : "";
    bool attached = item.own && photo::exists(own);
    if (!attached && item.shows != "photo") return false;
    Ref<Group> place = parent.add<Group>();
    place->takesTouches = false;
    if (attached)
        shots::soon(own, place, [=] { rect(place, 0, 0, width, height, WHITE)->fill = photo::paint(own); });
    else
        shots::draw(place, width, height, model::shot(item.caption, item.icon), item.id, tone);
    return true;
}

// Over a ground of one colour: what it is about.
void sign(Group& parent, const store::Item& item, double x, double y, double size) {
    const char* thing = item.shows == "record" ? "images/lp.png"
                        : item.shows == "gear" ? "images/headphones.png"
                                               : nullptr;
    if (Ref<Image> painted = thing ? engine::addImage(parent, thing, size * 1.5, size * 1.5) : Ref<Image>{}) {
        painted->x = x;
        painted->y = y;
        painted->takesTouches = false;
    } else {
        icons::draw(parent, model::icon(item.icon), x, y, size, WHITE.withAlpha(0.35));
    }
}

// The heart that a double tap leaves on the picture.
void burst(Group& parent, double x, double y) {
    Ref<Group> place = parent.add<Group>();
    place->x = x;
    place->y = y;
    place->takesTouches = false;
    icons::draw(place, "heart-fill", 0, 0, 96);
    if (!motion::enabled()) return place->remove();
    place->xScale = place->yScale = 0.4;
    engine::move(place, {.xScale = 1, .yScale = 1}, {.time = 260, .easing = engine::ease::outBack});
    engine::move(place, {.alpha = 0}, {.time = 220, .delay = 620, .done = [place] {
                                           if (place) place->remove();
                                       }});
}

} // namespace

double App::height(bool tall) const {
    return HEADER + std::floor(screen.width * (tall ? 1.25 : 1)) + ACTIONS + WORDS;
}

void App::card(Group& row, Post item, bool tall) {
    double width = screen.width, height = std::floor(width * (tall ? 1.25 : 1)), middle = HEADER / 2;
    Ref<Circle> face = people::avatar(row, LEFT + 17, middle, 34, faceOf(*item));
    bool paid = item->own && item->kind == "sponsored" && !item->extra.empty();
    std::string author = nameOf(*item);
    if (item->own && item->kind == "collab" && !item->extra.empty())
        author += " and " + social2::view::handle(item->extra).substr(1);
    double end = people::name(row, LEFT + 44, paid ? 17 : middle,
                              {.text = author,
                               .verified = item->own ? account.verified : item->verified,
                               .width = width - 110,
                               .size = 13,
                               .smallest = 8});
    if (paid)
        label(row, "Paid partnership with " + item->extra, LEFT + 44, 35,
              {.size = 11, .color = look::MUTED, .anchorY = 0.5});
    if (!item->own)
        kit::tapArea(
            row, 0, 0, end + 8, HEADER, [this, id = item->account] { openProfile(id); }, face);
    icons::draw(row, "more", width - 26, middle, 20);

    Ref<Group> shown = row.add<Group>();
    shown->y = HEADER;
    shown->takesTouches = false;
    media(shown, *item, width, height);
    Ref<Rect> area = rect(row, 0, HEADER, width, height, WHITE.withAlpha(0.01));
    auto last = std::make_shared<double>(-1e9);
    area->onTap([=, this, row = Ref<Group>(row)](const engine::Tap&) {
        constexpr double DOUBLE = 350;
        double time = engine::clock::running();
        bool second = time - std::exchange(*last, time) < DOUBLE;
        if (!second) return true;
        *last = -1e9;
        if (!item->liked) {
            social::later(db(), [=, &db = db(), who = who()] { store::like(db, who, *item, true); });
            item->liked = true;
            item->likes++;
            engine::after(1, [=, this] {
                if (!row) return;
                row->clear();
                card(row, item, tall);
                burst(row, width / 2, HEADER + height / 2);
            });
        } else {
            burst(row, width / 2, HEADER + height / 2);
        }
        return true;
    });
    actions(row, item, HEADER + height);
    caption(row, *item, HEADER + height + ACTIONS);
}

void App::media(Group& parent, const store::Item& item, double width, double height) {
    double middle = width / 2;
    if (!ground(parent, item, who(), width, height)) {
        auto caption = [&](double at, double size, double most, double beside = 30) {
            Ref<Label> words = label(parent, item.own ? "" : item.caption, middle, at * height,
                                     {.font = font::black,
                                      .size = size,
                                      .color = WHITE.withAlpha(0.9),
                                      .width = width - 2 * beside,
                                      .align = Align::CENTER,
                                      .anchorX = 0.5,
                                      .anchorY = 0.5});
            if (item.own) words->text = item.caption;
            engine::fitText(words, {.height = height * most, .smallest = 12, .ending = "…"});
        };
        if (!item.own) {
            sign(parent, item, middle, 0.34 * height, 70);
            caption(0.66, 20, 0.36);
        } else if (hasPerformer()) {
            Ref<Group> frame = parent.add<Group>();
            frame->clip = engine::Box{0, 0, width, height};
            frame->takesTouches = false;
            shots::soon("the player", frame, [=, this, mirrored = item.id % 2 == 0] {
                performer(frame, middle, height + width * 0.36, width * 1.45, mirrored);
            });
            caption(0.12, 20, 0.18, 70); // between the signs in the corners
        } else {
            caption(0.5, 20, 0.7);
        }
    }
    if (item.reel()) {
        icons::draw(parent, "reels", width - 24, 24, 20);
        rect(parent, 0, height - 56, width, 56, WHITE)->fill = Gradient{BLACK.withAlpha(0), BLACK.withAlpha(0.5)};
        label(parent, i18n::english("# {play|plays}", look::count(item.views)), 14, height - 18,
              {.font = font::semi, .size = 12, .anchorY = 0.5});
    }
    if (item.own && item.outcome == "viral") {
        rect(parent, 14, 14, 50, 20, look::GOLD, 10);
        label(parent, "VIRAL", 39, 24,
              {.font = font::black, .size = 10, .color = BLACK, .anchorX = 0.5, .anchorY = 0.5});
    }
}

void App::actions(Group& row, Post item, double y) {
    constexpr double ICON = 24, APART = 20;
    double middle = y + ACTIONS / 2;
    double x = people::mark(row, LEFT, middle,
                            {.icon = "love",
                             .given = "heart-fill",
                             .lit = look::RED,
                             .on = item->liked,
                             .count = look::count,
                             .others = std::max<int64_t>(0, item->likes - item->liked),
                             .onChange =
                                 [=, this](bool on) {
                                     social::later(
                                         db(), [=, &db = db(), who = who()] { store::like(db, who, *item, on); });
                                     item->likes = std::max<int64_t>(0, item->likes + (on ? 1 : -1));
                                     item->liked = on;
                                 },
                             .dim = WHITE,
                             .size = ICON,
                             .zero = true,
                             .countSize = 13}) +
               APART;
    auto figure = [&](const char* icon, int64_t value, kit::Handler onTap) {
        Ref<Image> sign = icons::draw(row, icon, x + ICON / 2, middle, ICON);
        double end =
            x + ICON + 5 +
            label(row, look::count(value), x + ICON + 5, middle, {.font = font::medium, .size = 13, .anchorY = 0.5})
                ->width();
        kit::tapArea(row, x - 8, y, end - x + 16, ACTIONS, std::move(onTap), sign);
        x = end + APART;
    };
    figure("comment", item->comments, [=, this] { openComments(*item); });
    figure("send", item->shares, [=, this] {
        say("Link copied: " + std::string(look::HOST) + "/p/" + (item->own ? "me" : "") + std::to_string(item->id));
    });
    people::mark(row, screen.width - LEFT - ICON, middle,
                 {.icon = "bookmark",
                  .given = "bookmark-fill",
                  .lit = WHITE,
                  .on = item->saved,
                  .onChange =
                      [=, this](bool on) {
                          social::later(db(), [=, &db = db(), who = who()] { store::save(db, who, *item, on); });
                          item->saved = on;
                          say(on ? "Saved" : "Removed from saved");
                      },
                  .dim = WHITE,
                  .size = ICON});
}

void App::caption(Group& row, const store::Item& item, double y) {
    constexpr double FIRST = 6, SECOND = 25, THIRD = 43;
    double room = screen.width - 2 * LEFT;
    double end =
        people::name(row, LEFT, y + FIRST, {.text = nameOf(item), .width = room * 0.6, .size = 13, .smallest = 9});
    Ref<Label> text = label(row, item.own ? "" : item.caption, end + 6, y + FIRST, {.size = 13, .anchorY = 0.5});
    if (item.own) text->text = item.caption; // the player's words stay as they are
    std::string age = look::ago(item.abs, now), behind;
    double middle = y + SECOND;
    if (text->width() > LEFT + room - end - 6) { // a line of its own, and the two below share one
        text->x = LEFT;
        text->y = middle;
        ui::fit::cut(text, room);
        middle = y + THIRD;
        behind = " · " + age;
    } else {
        label(row, age, LEFT, y + THIRD, {.size = 11, .color = look::MUTED, .anchorY = 0.5});
    }
    std::string reached = item.own ? i18n::english("# {account|accounts} reached · ", look::count(item.views)) : "";
    std::string comments = item.comments == 0 ? "No comments yet"
                           : item.comments == 1
                               ? "View 1 comment"
                               : i18n::english("View all # {comment|comments}", look::count(item.comments));
    Ref<Label> all = label(row, reached + comments + behind, LEFT, middle,
                           {.size = 12.5, .color = look::MUTED, .anchorY = 0.5, .fit = room});
    kit::tapArea(
        row, 0, middle - 11, all->width() + 2 * LEFT, 24, [=, this] { openComments(item); }, all);
}

void App::cards(ScrollView& list, double top, std::vector<store::Item> items, bool allTall) {
    std::vector<double> places{top};
    std::vector<Post> posts;
    for (store::Item& item : items) {
        places.push_back(places.back() + height(allTall || item.reel()));
        posts.push_back(std::make_shared<store::Item>(std::move(item)));
    }
    list.rows(std::move(places), [=, this, posts = std::move(posts)](Group& row, size_t index) {
        card(row, posts[index], allTall || posts[index]->reel());
    });
}

// ---- grids

void App::tiles(ScrollView& list, double top, std::vector<store::Item> items, bool tall) {
    size_t count = items.size();
    PlatformScene::grid(
        list, top, tall ? 1.6 : 1.25, count,
        [this, items = std::move(items)](Group& row, size_t index, double x, double width, double height) {
            const store::Item& item = items[index];
            Ref<Group> place = row.add<Group>();
            place->x = x;
            tile(place, item, width, height);
            kit::tapArea(place, 0, 0, width, height, [this, item] { openPost(item); });
        });
}

void App::tile(Group& place, const store::Item& item, double width, double height) {
    if (!ground(place, item, who(), width, height)) {
        if (!item.own) sign(place, item, width / 2, height * 0.27, 30);
        words(place, item.caption, width / 2, height * (item.own ? 0.5 : 0.66), width - 12, height * 0.5);
    }
    const char* mark = item.reel()                ? "reels"
                       : item.kind == "collab"    ? "user"
                       : item.kind == "sponsored" ? "bookmark-fill"
                                                  : nullptr;
    if (mark) icons::draw(place, mark, width - 14, 14, 15);
    if (item.reel())
        label(place, look::count(item.views), 8, height - 12, {.font = font::semi, .size = 11, .anchorY = 0.5});
}

// ---- one post

void App::openPost(const store::Item& opened) {
    pages->push([this, own = opened.own, id = opened.id](Group& layer) {
        std::optional<store::Item> item = store::item(db(), who(), own, id);
        if (!item) return false;
        double top = page(layer, item->reel() ? "Reels" : "Posts", nameOf(*item));
        cards(*column(layer, top), 0, {*item}, false);
        return true;
    });
}

void App::openComments(const store::Item& opened) {
    pages->push([this, own = opened.own, id = opened.id](Group& layer) {
        std::optional<store::Item> item = store::item(db(), who(), own, id);
        if (!item) return false;
        double top = page(layer, "Comments"), width = screen.width;
        Ref<ScrollView> list = talk = column(layer, top, people::WRITING_HEIGHT);
        Group& content = list->content();
        people::avatar(content, LEFT + 17, 29, 34, faceOf(*item));
        double y = 12;
        people::name(content, LEFT + 46, y + 8, {.text = nameOf(*item), .width = width - 90, .size = 13});
        Ref<Label> caption =
            label(content, own ? "" : item->caption, LEFT + 46, y + 18, {.size = 13, .width = width - 80});
        if (own) caption->text = item->caption;
        y = std::max(y + 34, y + 18 + caption->height()) + 12;
        rect(content, 0, y, width, 0.5, look::LINE);
        y += 8;
        std::vector<store::Comment> comments = store::comments(db(), who(), *item);
        if (comments.empty()) nothing(content, y, "No comments yet", "Start the conversation.");
        for (const store::Comment& comment : comments) {
            people::Entry entry{.avatar = comment.mine ? myFace() : faceOf(comment.handle),
                                .size = 32,
                                .reserve = 30,
                                .head = comment.handle,
                                .text = comment.text,
                                .foot = look::ago(comment.abs, now)};
            if (comment.account) entry.onTap = [this, id = comment.account] { openProfile(id); };
            icons::draw(content, "love", width - 24, y + 26, 14, look::MUTED);
            y = people::entry(content, y, width, entry);
        }
        people::writing(layer, screen.bottom,
                        {.placeholder = i18n::format("Add a comment for #...", nameOf(*item)),
                         .send = "Post",
                         .accent = look::BLUE,
                         .ground = BLACK,
                         .onSend =
                             [this, item = *item](const std::string& text) {
                                 if (tooLate() || !store::comment(db(), who(), item, text)) return false;
                                 redrawLater(true);
                                 return true;
                             },
                         .avatar = myFace()});
        return true;
    });
}

} // namespace game::insta
