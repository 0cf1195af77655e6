// A post of the friends network wherever it appears: who wrote it, what it holds, and how people react.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "phone/fb/app.h"
#include "phone/fb/model.h"
#include "phone/fb/texts.h"
#include "phone/news/sites.h"
#include "phone/social/later.h"
#include "phone/social/shots.h"
#include "ui/gestures.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace game::fb {

namespace shots = social::shots;

namespace {

constexpr double FACE = 40, TEXT_LEFT = MARGIN + FACE + 10, HEAD = 62, COUNTS = 34, ACTIONS = 42;

// What others wrote is translated; the player's words stay as they are.
Ref<Label> words(Group& parent, const store::Post& post, double x, double y, const kit::LabelOptions& options) {
    Ref<Label> text = label(parent, "", x, y, options);
    text->text = post.author ? i18n::tr(post.text) : post.text;
    return text;
}

Color newsColor(std::string_view kind) {
    constexpr std::pair<std::string_view, Color> COLORS[] = {
        {"chart", {0.92, 0.26, 0.21}}, {"trend", {0.55, 0.3, 0.9}},    {"release", {0.26, 0.52, 0.96}},
        {"goal", {0.98, 0.65, 0.1}},   {"scandal", {0.85, 0.2, 0.45}}, {"life", {0.2, 0.66, 0.33}},
        {"beef", {0.85, 0.2, 0.45}}};
    auto found = std::ranges::find(COLORS, kind, [](const auto& entry) { return entry.first; });
    return found == std::end(COLORS) ? look::ACCENT : found->second;
}

// What the words speak of. Otherwise a ground, some light, and a sign for what is on it.
double picture(Group& parent, double y, double width, const store::Post& post) {
    double height = std::floor(0.85 * width);
    Ref<Group> frame = parent.add<Group>();
    frame->y = y;
    frame->clip = engine::Box{0, 0, width, height};
    Gradient ground = look::tone(post.tone);
    if (post.id % 2 == 0) ground.toward = engine::Toward::RIGHT;
    rect(frame, 0, 0, width, height, WHITE)->fill = ground;
    shots::Shot shot = post.author ? shots::find(texts::PHOTO_SHOTS, post.text) : shots::Shot{};
    if (shot.place) {
        shots::draw(frame, width, height, shot, post.id, ground);
        return y + height;
    }
    for (int64_t i = 1; i <= 3; i++) {
        Ref<Circle> light = frame->add<Circle>(width * (0.14 + 0.07 * double((post.id + i * 5) % 4)));
        light->x = width * double((post.id * 37 + i * 61) % 100) / 100;
        light->y = height * double((post.id * 53 + i * 29) % 100) / 100;
        light->fill = WHITE.withAlpha(0.08);
    }
    icons::draw(frame, model::PHOTO_ICONS[post.id % 8], width / 2, height / 2, 84, WHITE.withAlpha(0.85));
    return y + height;
}

double lifeEvent(Group& parent, double y, double width, const store::Post& post) {
    constexpr double DISC = 34;
    bool known = post.tone >= 1 && post.tone <= int(std::size(model::LIFE_ICONS));
    Ref<Circle> disc = parent.add<Circle>(DISC);
    disc->x = width / 2;
    disc->y = y + DISC + 6;
    disc->fill = look::ACCENT;
    icons::draw(parent, known ? model::LIFE_ICONS[post.tone - 1] : "love", width / 2, disc->y, 34);
    y += 2 * DISC + 20;
    y += words(parent, post, width / 2, y,
               {.font = font::bold,
                .size = 20,
                .color = look::TEXT,
                .width = width - 4 * MARGIN,
                .align = Align::CENTER,
                .anchorX = 0.5})
             ->height();
    int abs = std::max(1, post.abs);
    label(parent,
          "Week " + std::to_string(time::calendar::weekOf(abs)) + ", " +
              std::to_string(time::calendar::yearOf(abs)),
          width / 2, y + 16, {.size = 14, .color = look::MUTED, .centred = true});
    return y + 34;
}

void domain(Group& parent, double x, double middle, std::string_view site) {
    label(parent, "", x, middle, {.size = 11, .color = look::MUTED, .anchorY = 0.5})->text =
        engine::utf8::upper(site);
}

void globe(Group& parent, double x, double y) {
    constexpr double RADIUS = 5.5;
    Ref<Circle> round = parent.add<Circle>(RADIUS);
    round->x = x;
    round->y = y;
    round->fill = look::MUTED.withAlpha(0);
    round->stroke = engine::Stroke{.paint = look::MUTED, .width = 1.1};
    rect(parent, x - RADIUS, y - 0.5, 2 * RADIUS, 1, look::MUTED);
    rect(parent, x - 0.5, y - RADIUS, 1, 2 * RADIUS, look::MUTED);
}

} // namespace

// ---- the whole card

void App::feed(ScrollView& list, double top, std::vector<store::Post> posts) {
    double width = list.width();
    auto all = std::make_shared<const std::vector<store::Post>>(std::move(posts));
    ui::rows(
        list, top, all->size(),
        [=, this](size_t index) {
            const store::Post& post = (*all)[index];
            auto known = heights.find(post.id);
            if (known == heights.end()) {
                Group probe;
                known = heights.emplace(post.id, look::band(probe, drawPost(probe, 0, width, post), width)).first;
            }
            return known->second;
        },
        [=, this](Group& row, size_t index) {
            // What happened since the list was read is seen by whoever scrolls back.
            const store::Post& read = (*all)[index];
            look::band(row, drawPost(row, 0, width, store::post(db(), who(), read.id).value_or(read)), width);
        },
        pages->place());
}

double App::drawPost(Group& parent, double y, double width, const store::Post& post, const CardOptions& options) {
    Ref<Group> card = parent.add<Group>();
    card->y = y;
    return y + fill(card, width, post, options);
}

double App::fill(Group& card, double width, const store::Post& post, const CardOptions& options) {
    constexpr int DEEPEST = 2; // shares within shares
    std::string author = nameOf(post);
    Ref<Circle> face = people::avatar(card, MARGIN + FACE / 2, 12 + FACE / 2, FACE, faceOf(post.author, author));
    bool hides = post.author != 0 && !options.single;
    double right = width - MARGIN - 8;
    if (hides) {
        Ref<Image> cross = icons::draw(card, "close", right, 26, 17, look::MUTED);
        kit::tapArea(
            card, right - 20, 4, 40, 44,
            [this, id = post.id] {
                hidden.insert(id);
                toast("Post hidden. You'll see fewer posts like this.");
                render();
            },
            cross);
        right -= 34;
    }
    icons::draw(card, "more", right, 26, 18, look::MUTED);
    Ref<Label> heading =
        label(card, "", TEXT_LEFT, 23, {.font = font::semi, .size = 16, .color = look::TEXT, .anchorY = 0.5});
    heading->text = post.kind == "share"  ? i18n::format("# shared a post.", author)
                    : post.kind == "life" ? i18n::format("# added a life event.", author)
                                          : author;
    kit::shrink(heading, right - 16 - TEXT_LEFT, 10, 0.5);
    kit::tapArea(
        card, 0, 0, TEXT_LEFT + heading->width(), HEAD - 4, [this, id = post.author] { openProfile(id); }, face);
    Ref<Label> age =
        label(card, this->age(post) + "  ·", TEXT_LEFT, 42, {.size = 13, .color = look::MUTED, .anchorY = 0.5});
    globe(card, TEXT_LEFT + age->width() + 11, 42);

    if (options.embedded >= DEEPEST) return HEAD;
    double bottom = body(card, HEAD, width, post, options);
    if (options.embedded > 0) return bottom + MARGIN;
    bottom = counts(card, bottom, width, post, options);
    bottom = look::hairline(card, bottom, width, MARGIN);
    actions(card, bottom, width, post, options);
    return bottom + ACTIONS;
}

double App::body(Group& card, double y, double width, const store::Post& post, const CardOptions& options) {
    constexpr size_t SHORT = 90; // bytes that fit a coloured block
    constexpr double BETWEEN = 10;
    if (post.kind == "life") return lifeEvent(card, y, width, post);
    if (post.kind == "status" && post.tone >= 1 && post.tone <= 8 && post.text.size() <= SHORT) {
        double height = std::floor(0.72 * width);
        rect(card, 0, y, width, height, WHITE)->fill = look::tone(post.tone);
        engine::fitText(words(card, post, width / 2, y + height / 2,
                              {.font = font::black,
                               .size = 28,
                               .width = width - 4 * MARGIN,
                               .align = Align::CENTER,
                               .centred = true}),
                        {.height = height - 2 * MARGIN, .smallest = 14, .ending = "…"});
        return y + height;
    }
    if (!post.text.empty() && post.kind != "news") // its link says it
        y +=
            words(card, post, MARGIN, y, {.size = 16, .color = look::TEXT, .width = width - 2 * MARGIN})->height() +
            BETWEEN;
    if (post.kind == "photo") {
        if (!post.author)
            if (auto own = photo::frame(card, postPhoto(who(), post.id), width / 2, y, width, 0.6); own.height > 0)
                return y + own.height;
        return picture(card, y, width, post);
    }
    if (post.kind == "song" || post.kind == "release") return link(card, y, width, post);
    if (post.kind == "news") return headline(card, y, width, post);
    if (post.kind != "share") return y;

    auto shared = store::post(db(), who(), post.ref);
    if (!shared)
        return y + BETWEEN +
               label(card, "This content isn't available right now.", MARGIN, y + 4,
                     {.size = 15, .color = look::MUTED, .width = width - 2 * MARGIN})
                   ->height();
    double inner = width - 2 * MARGIN;
    Ref<Group> frame = card.add<Group>();
    frame->x = MARGIN;
    frame->y = y;
    double height = drawPost(frame, 0, inner, *shared, {.embedded = options.embedded + 1});
    frame->clip = engine::Box{0, 0, inner, height};
    frame->clipRadius = 12;
    rect(card, MARGIN, y, inner, height, WHITE.withAlpha(0), 12)->stroke =
        engine::Stroke{.paint = look::DIVIDER, .width = 1.5};
    return y + height + BETWEEN;
}

double App::link(Group& card, double y, double width, const store::Post& post) {
    constexpr double HEIGHT = 84;
    const char* title = post.kind == "song" ? "SELECT title FROM songs WHERE who = ? AND id = ?"
                                            : "SELECT title FROM npc_songs WHERE who = ? AND id = ?";
    auto found = db().row<std::string>(title, who(), post.ref);
    rect(card, 0, y, width, HEIGHT, look::PANEL);
    rect(card, 0, y, HEIGHT, HEIGHT, WHITE)->fill = look::tone(post.ref % 8 + 1);
    icons::draw(card, "music", HEIGHT / 2, y + HEIGHT / 2, 34);
    double left = HEIGHT + MARGIN, room = width - left - MARGIN;
    domain(card, left, y + 20, "soundify.glow");
    Ref<Label> name =
        label(card, "", left, y + 42, {.font = font::bold, .size = 17, .color = look::TEXT, .anchorY = 0.5});
    name->text = found && !found->empty() ? *found : post.text;
    kit::shrink(name, room, 11, 0.5);
    Ref<Label> artist = label(card, "", left, y + 63, {.size = 13, .color = look::MUTED, .anchorY = 0.5});
    artist->text = i18n::format("Song · #", nameOf(post));
    kit::shrink(artist, room, 9, 0.5);
    return y + HEIGHT;
}

double App::headline(Group& card, double y, double width, const store::Post& post) {
    auto news = db().row<std::string>("SELECT kind FROM news WHERE who = ? AND id = ?", who(), post.ref);
    std::string kind = news.value_or("trend");
    Color color = newsColor(kind);
    double banner = std::floor(0.5 * width);
    Ref<Rect> ground = rect(card, 0, y, width, banner, WHITE);
    ground->fill =
        Gradient{color, {0.3 * color.r + 0.05, 0.3 * color.g + 0.05, 0.3 * color.b + 0.12}, engine::Toward::RIGHT};
    icons::draw(card, "news", width / 2, y + banner / 2, 60);
    Ref<Rect> box = rect(card, 0, y + banner, width, 0, look::PANEL);
    domain(card, MARGIN, y + banner + 18, news::sites::forKind(kind).domain);
    Ref<Label> text = label(card, post.text, MARGIN, y + banner + 29,
                            {.font = font::bold, .size = 16, .color = look::TEXT, .width = width - 2 * MARGIN});
    engine::fitText(text, {.height = 40, .smallest = 12, .step = 0.5, .ending = "…"});
    double height = banner + 29 + text->height() + 12;
    box->h = height - banner;
    if (news)
        kit::tapArea(
            card, 0, y, width, height, [this, id = post.ref] { openArticle(id); }, ground);
    return y + height;
}

// ---- how people react

double App::counts(Group& card, double y, double width, const store::Post& post, const CardOptions& options) {
    constexpr double EMBLEM = 17, STEP = 15, SIZE = 12; // of letters: with "You and ...", too
    int64_t total = post.reactions();
    if (total <= 0 && post.comments <= 0) return y + 8;
    double middle = y + COUNTS / 2, x = MARGIN;
    std::pair<int64_t, const char*> kinds[] = {
        {post.likes, "like"}, {post.loves, "love"}, {post.hahas, "haha"}, {post.wows, "wow"}};
    std::ranges::stable_sort(kinds, std::greater(), [](const auto& kind) { return kind.first; });
    int shown =
        int(std::ranges::count_if(std::span(kinds).first(3), [](const auto& kind) { return kind.first > 0; }));
    for (int i = shown - 1; i >= 0; i--) { // the most frequent lies on top
        double center = x + EMBLEM / 2 + i * STEP;
        Ref<Circle> rim = card.add<Circle>(EMBLEM / 2 + 1.5);
        rim->x = center;
        rim->y = middle;
        rim->fill = look::INK;
        look::emblem(card, center, middle, EMBLEM, kinds[i].second);
    }
    if (shown > 0) x += shown * STEP + 8;

    std::string answers;
    auto add = [&](int64_t count, const char* one, const char* several) {
        if (count <= 0) return;
        answers += (answers.empty() ? "" : " · ") + short3(double(count)) + (count == 1 ? one : several);
    };
    add(post.comments, " comment", " comments");
    add(post.shares, " share", " shares");
    std::string people = total <= 0          ? ""
                         : post.mine.empty() ? short3(double(total))
                         : total > 1         ? i18n::english("You and # {other|others}", short3(double(total - 1)))
                                             : "You";
    constexpr double APART = 12;
    Ref<Label> left = label(card, people, x, middle, {.size = SIZE, .color = look::MUTED, .anchorY = 0.5});
    Ref<Label> right = label(card, answers, width - MARGIN, middle,
                             {.size = SIZE, .color = look::MUTED, .anchorX = 1, .anchorY = 0.5});
    double room = width - MARGIN - x - APART, need = left->width() + right->width();
    if (need > room) left->size = right->size = std::floor(2 * SIZE * room / need) / 2;
    if (!answers.empty() && !options.single)
        kit::tapArea(
            card, right->x - right->width() - 8, y, right->width() + 8 + MARGIN, COUNTS,
            [this, id = post.id] { openPost(id); }, right);
    return y + COUNTS;
}

void App::actions(Group& card, double y, double width, const store::Post& post, const CardOptions& options) {
    constexpr double ICON = 20, GAP = 7, FREE = 12, SMALLEST = 9;
    double third = width / 3, middle = y + ACTIONS / 2, room = third - ICON - GAP - FREE;
    double size = 14; // the same for all, in any language
    for (const char* word : {"Like", "Comment", "Share"})
        while (size > SMALLEST &&
               engine::measure(i18n::tr(word), {.font = i18n::font(font::semi), .size = size}).width > room)
            size -= 0.5;
    auto action = [&](int place, const char* icon, const std::string& text, Color color) {
        Ref<Group> group = card.add<Group>();
        group->x = (place + 0.5) * third;
        group->y = middle;
        Ref<Label> word =
            label(group, text, 0, 0, {.font = font::semi, .size = size, .color = color, .anchorY = 0.5});
        kit::shrink(word, room, SMALLEST, 0.5);
        double left = -(ICON + GAP + word->width()) / 2;
        word->x = left + ICON + GAP;
        if (icon)
            icons::draw(group, icon, left + ICON / 2, 0, ICON, color);
        else
            look::emblem(group, left + ICON / 2, 0, ICON, post.mine);
        return group;
    };
    auto area = [&](int place) { return rect(card, place * third, y, third, ACTIONS, BLACK.withAlpha(0.01)); };

    const look::Reaction* mine = look::reaction(post.mine);
    bool plain = !mine || post.mine == "like";
    Ref<Group> like =
        action(0, plain ? "thumbs-up" : nullptr, mine ? mine->label : "Like", mine ? mine->color : look::MUTED);
    Ref<Group> self = card;
    gestures::onHold(
        area(0), [=, this] { picker(self, y, post, options); },
        [=, this] { react(self, post, options, post.mine.empty() ? "like" : ""); }, 420);
    like->takesTouches = false;

    Ref<Group> comment = action(1, "comment", "Comment", look::MUTED);
    kit::onTap(
        area(1), [=, this] { options.onComment ? options.onComment() : openPost(post.id, true); }, comment);
    Ref<Group> share = action(2, "share", "Share", look::MUTED);
    kit::onTap(
        area(2),
        [=, this] {
            Outcome shared = store::share(db(), who(), post.id);
            toast(shared.message);
            if (!shared) return;
            render();
            kit::holdForAnswer(); // another post stands there now, and would cost energy, too
        },
        share);
}

// The card alone is drawn anew, so that nothing else moves.
void App::react(Group& card, const store::Post& post, const CardOptions& options, std::string_view kind) {
    store::Post after = post;
    after.react(kind);
    social::later(db(),
                  [=, &db = db(), who = who(), kind = std::string(kind)] { store::react(db, who, post.id, kind); });
    auto counted = [](const store::Post& post) { return post.reactions() > 0 || post.comments > 0; };
    if (counted(post) != counted(after)) { // a line comes or goes
        heights.erase(post.id);
        return render();
    }
    card.clear();
    fill(card, theme::screen().width, after, options); // shared ones have no buttons
}

void App::picker(Group& card, double y, const store::Post& post, const CardOptions& options) {
    constexpr double EMBLEM = 38, STEP = 46, HEIGHT = 54, LEFT = 8, RISE = 4;
    constexpr size_t COUNT = std::size(look::REACTIONS);
    if (pickerGroup) pickerGroup->remove();
    Ref<Group> group = pickerGroup = view().add<Group>();
    theme::ScreenRect screen = theme::screen();
    engine::Point at = view().fromScreen(card.toScreen({0, y}));

    // A finger beside it closes it, and may go on to scroll.
    Ref<Rect> veil =
        rect(group, screen.left, screen.fullTop, screen.width, screen.fullHeight, BLACK.withAlpha(0.01));
    auto close = [group] {
        if (group) group->remove();
    };
    veil->onTouch([=](const engine::Touch& touch) {
        if (touch.phase == engine::Touch::MOVED && std::hypot(touch.x - touch.startX, touch.y - touch.startY) > 10)
            close();
        return false;
    });
    veil->name = "back";
    veil->onTap([=](const engine::Tap&) {
        close();
        return true;
    });

    Ref<Group> pill = group->add<Group>();
    pill->x = at.x + LEFT;
    pill->y = std::max(screen.top, at.y - HEIGHT - RISE);
    Ref<Rect> ground = rect(pill, 0, 0, STEP * COUNT + 12, HEIGHT, look::RAISED, HEIGHT / 2);
    ground->stroke = engine::Stroke{.paint = look::LINE, .width = 1};
    ground->onTap([](const engine::Tap&) { return true; });
    Ref<Group> self = card;
    for (size_t i = 0; i < COUNT; i++) {
        Ref<Group> place = pill->add<Group>();
        place->x = 6 + (double(i) + 0.5) * STEP;
        place->y = HEIGHT / 2;
        look::emblem(place, 0, 0, EMBLEM, look::REACTIONS[i].key);
        if (motion::enabled()) {
            place->xScale = place->yScale = 0.4;
            engine::move(place, {.xScale = 1, .yScale = 1},
                         {.time = 180, .delay = 30 * double(i + 1), .easing = engine::ease::outBack});
        }
        const char* key = look::REACTIONS[i].key;
        kit::tapArea(
            pill, place->x - STEP / 2, 0, STEP, HEIGHT,
            [=, this] {
                close();
                if (self) react(self, post, options, key);
            },
            place)
            ->name = key;
    }
}

} // namespace game::fb
