#include "phone/x/view.h"

#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/artist_catalog/catalog.h"
#include "music/roster/look.h"
#include "phone/social/later.h"
#include "phone/social/profile.h"
#include "phone/social/shots.h"
#include "phone/x/strings.h"
#include "ui/appkit.h"
#include "ui/avatar.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/pages.h"
#include "ui/people.h"
#include "ui/phone_apps/glyphs.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>

namespace game::x {

using namespace game::ui;
using engine::WHITE;
using kit::label;
using kit::rect;
namespace font = theme::font;
namespace profile = social::profile;

namespace {

const std::vector<appkit::AppTab> TABS{
    {.key = "home", .label = "Home", .icon = "home", .scene = "x_home"},
    {.key = "explore", .label = "Explore", .icon = "search", .scene = "x_explore"},
    {.key = "bell", .label = "Alerts", .icon = "bell", .scene = "x_notifications"},
    {.key = "mail", .label = "Messages", .icon = "mail", .scene = "x_messages"}};
const appkit::AppSkin& skin() {
    static const appkit::AppSkin SKIN({.accent = WHITE,
                                       .onAccent = engine::BLACK,
                                       .ink = view::INK,
                                       .panel = view::PANEL,
                                       .muted = view::MUTED,
                                       .tabs = TABS,
                                       .badge = view::BLUE});
    return SKIN;
}

} // namespace

namespace view {

std::string count(int64_t n) {
    auto unit = [&](double size, const char* letter) {
        std::string figure = functions::fixed(double(n) / size, double(n) < 100 * size ? 1 : 0);
        if (figure.ends_with(".0")) figure.resize(figure.size() - 2);
        return figure + letter;
    };
    return n >= 1'000'000 ? unit(1e6, "M") : n >= 1'000 ? unit(1e3, "K") : std::to_string(n);
}

std::string initials(const std::string& name) {
    std::string initials;
    bool inside = false;
    for (char c : name) {
        bool letter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
        if (letter && !inside && initials.size() < 2) initials += c;
        inside = letter;
    }
    if (!initials.empty()) return engine::utf8::upper(initials);
    std::string solid = name;
    std::erase(solid, ' ');
    return solid.empty() ? "?" : engine::utf8::cut(solid, 2);
}

std::string translated(const std::string& text) {
    size_t tag = text.rfind(" #");
    if (tag == text.npos || text.find(' ', tag + 1) != text.npos || (text[tag + 2] >= '0' && text[tag + 2] <= '9'))
        return i18n::tr(text);
    return i18n::tr(text.substr(0, tag)) + text.substr(tag);
}

Ref<Circle> avatar(Group& parent, double x, double y, double size, const std::string& name, int64_t seed,
                   const std::string& picture, bool person) {
    constexpr Color TONES[] = {{0.99, 0.72, 0.35}, {0.55, 0.83, 0.98}, {0.62, 0.88, 0.62},
                               {0.97, 0.62, 0.7},  {0.77, 0.7, 0.98},  {0.95, 0.88, 0.5}};
    Color tone = TONES[size_t((seed % 6 + 6) % 6)];
    return people::avatar(parent, x, y, size,
                          {.picture = picture,
                           .ground = Gradient{tone, {tone.r * 0.78, tone.g * 0.72, tone.b * 0.8}},
                           .draw = [&](Group& parent, double x, double y, double size) {
                               if (person && !name.empty()) {
                                   Ref<Group> place = parent.add<Group>();
                                   place->takesTouches = false;
                                   return social::shots::soon("face of " + name, place, [=] {
                                       roster::look::portrait(*place, name, artist_catalog::catalog::genreOf(name),
                                                              seed, x, y, size);
                                   });
                               }
                               label(parent, "", x, y,
                                     {.font = font::bold,
                                      .size = size * 0.36,
                                      .color = Color{0.07, 0.06, 0.1},
                                      .anchorX = 0.5,
                                      .anchorY = 0.5})
                                   ->text = initials(name);
                           }});
}

void tick(Group& parent, double x, double y) { icons::draw(parent, "verified", x, y, 15, BLUE); }

void line(Group& parent, double y, double width, double x) { rect(parent, x, y, width, 0.5, LINE); }

// ---- posts

namespace {

constexpr double FACE = 38, TEXT_LEFT = MARGIN + FACE + 10, TEXT_TOP = 31, TEXT_SIZE = 14, BETWEEN = 10,
                 TITLE_CARD = 54, ACTIONS = 38, COUNT = 11;

double column(double width) { return width - TEXT_LEFT - MARGIN; }

std::string words(const Card& card) { return card.ownWords ? card.text : translated(card.text); }

double photoHeight(const std::string& file, double width) {
    if (file.empty() || !photo::exists(file)) return 0;
    Group probe;
    return photo::frame(probe, file, 0, 0, width).height;
}

struct Heights {
    double text = 0, photo = 0, title = 0;
    double all() const {
        return TEXT_TOP + text + (photo > 0 ? photo + BETWEEN : 0) + (title > 0 ? title + BETWEEN : 0) + ACTIONS;
    }
};
Heights measured(const Card& card, double width) {
    Heights heights{.title = card.title.empty() ? 0 : TITLE_CARD};
    if (std::string text = words(card); !text.empty())
        heights.text =
            engine::measure(text, {.font = i18n::font(font::regular), .size = TEXT_SIZE, .wrap = column(width)})
                .height;
    heights.photo = photoHeight(card.photo, column(width));
    return heights;
}

void action(Group& row, double x, double middle, double room, const char* icon, int64_t n) {
    icons::draw(row, icon, x + 8, middle, 16, MUTED);
    kit::shrink(
        label(row, count(n), x + 21, middle, {.font = font::medium, .size = COUNT, .color = MUTED, .anchorY = 0.5}),
        room, 7, 0.5);
}

void author(Group& row, double width, const Card& card) {
    constexpr double MIDDLE = 20, DOTS = 24;
    double room = column(width) - DOTS;
    Ref<Circle> face =
        avatar(row, MARGIN + FACE / 2, 12 + FACE / 2, FACE, card.name, card.seed, card.picture, card.person);
    double end = people::name(
        row, TEXT_LEFT, MIDDLE,
        {.text = card.name, .verified = card.verified, .width = room, .size = TEXT_SIZE, .smallest = 11});
    if (card.onOpen) {
        kit::tapArea(row, 0, 0, TEXT_LEFT, 12 + FACE + 6, card.onOpen, face);
        kit::tapArea(row, TEXT_LEFT, 4, end - TEXT_LEFT, TEXT_TOP - 4, card.onOpen);
    }
    // The handle goes first where there is no room for both.
    double left = end + 5;
    std::string age = card.age.empty() ? "" : "· " + card.age;
    for (const std::string& text : {card.handle + (age.empty() ? "" : " ") + age, age}) {
        Ref<Label> shown = label(row, "", left, MIDDLE, {.size = 13, .color = MUTED, .anchorY = 0.5});
        shown->text = text;
        if (left + shown->width() <= TEXT_LEFT + room) break;
        shown->remove();
    }
    icons::draw(row, "more", width - MARGIN - 8, MIDDLE, 16, MUTED);
}

} // namespace

double height(const Card& card, double width) { return std::ceil(measured(card, width).all()); }

void post(Group& row, double width, const Card& card) {
    Heights heights = measured(card, width);
    double room = column(width), y = TEXT_TOP;
    author(row, width, card);
    if (heights.text > 0) label(row, "", TEXT_LEFT, y, {.size = TEXT_SIZE, .width = room})->text = words(card);
    y += heights.text;
    if (heights.photo > 0) {
        y += BETWEEN;
        photo::frame(row, card.photo, TEXT_LEFT + room / 2, y, room);
        Ref<Rect> rim = rect(row, TEXT_LEFT, y, room, heights.photo, WHITE.withAlpha(0));
        rim->stroke = engine::Stroke{.paint = LINE, .width = 1};
        y += heights.photo;
    }
    if (heights.title > 0) {
        y += BETWEEN;
        rect(row, TEXT_LEFT, y, room, TITLE_CARD, PANEL, 14)->stroke = engine::Stroke{.paint = LINE, .width = 1};
        label(row, card.tag, TEXT_LEFT + 14, y + 19,
              {.font = font::bold, .size = 11, .color = BLUE, .anchorY = 0.5});
        engine::fitText(
            label(row, card.title, TEXT_LEFT + 14, y + 37, {.font = font::semi, .size = 14, .anchorY = 0.5}),
            {.width = room - 28, .smallest = 10, .step = 0.5, .ending = "…"});
        y += TITLE_CARD;
    }

    constexpr double SHARE = 18;
    double middle = y + ACTIONS / 2, step = (room - SHARE) / 4, number = step - 21 - 3;
    action(row, TEXT_LEFT, middle, number, "comment", card.replies);
    action(row, TEXT_LEFT + step, middle, number, "repost", card.retweets);
    people::mark(row, TEXT_LEFT + 2 * step, middle,
                 {.icon = "love",
                  .given = "heart-fill",
                  .lit = PINK,
                  .on = card.liked,
                  .count = count,
                  .others = std::max<int64_t>(0, card.likes - card.liked),
                  .onChange = card.onLike,
                  .dim = MUTED,
                  .size = 16,
                  .zero = true,
                  .countSize = COUNT,
                  .room = number});
    action(row, TEXT_LEFT + 3 * step, middle, number, "stats",
           card.views.value_or(card.likes * 19 + card.replies * 40 + 12));
    icons::draw(row, "share", width - MARGIN - 8, middle, 16, MUTED);
    line(row, std::ceil(heights.all()) - 0.5, width);
}

void posts(ScrollView& list, double top, std::vector<Card> cards) {
    double width = list.width();
    auto all = std::make_shared<std::vector<Card>>(std::move(cards));
    ui::rows(
        list, top, all->size(), [=](size_t index) { return height((*all)[index], width); },
        [=](Group& row, size_t index) {
            Card card = (*all)[index];
            // A row that comes back later still knows what was liked.
            if (card.onLike)
                card.onLike = [=](bool liked) {
                    Card& stored = (*all)[index];
                    stored.likes += int(liked) - int(stored.liked);
                    stored.liked = liked;
                    stored.onLike(liked);
                };
            post(row, width, card);
        });
}

double nothing(Group& parent, double y, double width, const std::string& text) {
    Ref<Label> why =
        label(parent, text, width / 2, y + 60,
              {.size = 15, .color = MUTED, .width = width - 64, .align = Align::CENTER, .anchorX = 0.5});
    return y + 60 + why->height() + 24;
}

// ---- accounts

void pill(Group& parent, double x, double y, double width, const Pill& pill, double height) {
    constexpr Color RIM{0.33, 0.39, 0.44}, LIGHT{0.94, 0.95, 0.96};
    Ref<Rect> ground =
        rect(parent, x - width / 2, y - height / 2, width, height, pill.filled ? LIGHT : INK, height / 2);
    if (!pill.filled) ground->stroke = engine::Stroke{.paint = RIM, .width = 1};
    Ref<Label> caption = label(parent, pill.label, x, y,
                               {.font = font::bold,
                                .size = 14,
                                .color = pill.filled ? Color{0.06, 0.08, 0.1} : WHITE,
                                .anchorX = 0.5,
                                .anchorY = 0.5});
    kit::shrink(caption, width - 16, 9, 0.5);
    if (pill.onTap) kit::onTap(ground, pill.onTap);
}

void account(Group& row, double width, const AccountRow& options) {
    constexpr double PILL = 96, SMALLEST = 12;
    double height = options.subtitle.empty() ? ACCOUNT : ACCOUNT_WITH_LINE;
    const store::Account& person = options.account;
    if (options.onTap) kit::tapArea(row, 0, 0, width, height, options.onTap);
    avatar(row, MARGIN + FACE / 2, height / 2, FACE, person.name, person.id, {}, person.kind != "news");
    double room = column(width) - (options.pill ? PILL + 10 : options.badge > 0 ? 40 : 0);
    double y = height / 2 - (options.subtitle.empty() ? 10 : 20);
    people::name(
        row, TEXT_LEFT, y,
        {.text = person.name, .verified = person.verified, .width = room, .size = 15, .smallest = SMALLEST});
    Ref<Label> handle = label(row, "", TEXT_LEFT, y + 19, {.size = 14, .color = MUTED, .anchorY = 0.5});
    handle->text = person.handle;
    engine::fitText(handle, {.width = room, .smallest = SMALLEST, .step = 0.5, .ending = "…"});
    if (!options.subtitle.empty())
        engine::fitText(
            label(row, options.subtitle, TEXT_LEFT, y + 39, {.size = 14, .color = MUTED, .anchorY = 0.5}),
            {.width = room, .smallest = 21, .ending = "…"}); // above its size: all of them look the same
    if (options.pill)
        pill(row, width - MARGIN - PILL / 2, height / 2, PILL, *options.pill);
    else
        appkit::badge(row, width - MARGIN - 12, height / 2, options.badge, BLUE);
    line(row, height - 0.5, width);
}

double tabs(Group& parent, double x, double y, double width, const std::vector<std::string>& items, int active,
            std::function<void(int tab)> onSelect) {
    constexpr double HEIGHT = 44, MARK = 3;
    double slot = width / double(items.size());
    std::vector<Ref<Label>> names;
    for (size_t i = 0; i < items.size(); i++) {
        bool selected = int(i) + 1 == active;
        double center = x + (double(i) + 0.5) * slot;
        Ref<Label> name = label(parent, items[i], center, y + HEIGHT / 2,
                                {.font = selected ? font::bold : font::medium,
                                 .size = 15,
                                 .color = selected ? WHITE : MUTED,
                                 .anchorX = 0.5,
                                 .anchorY = 0.5});
        kit::shrink(name, slot - 8, 9, 0.5);
        names.push_back(name);
        if (!selected)
            kit::tapArea(
                parent, center - slot / 2, y, slot, HEIGHT, [=] { onSelect(int(i) + 1); }, name);
    }
    ui::even(names);
    if (active > 0 && active <= int(names.size())) {
        const Label& name = *names[size_t(active) - 1];
        rect(parent, name.x - name.width() / 2, y + HEIGHT - MARK, name.width(), MARK, BLUE, MARK / 2);
    }
    line(parent, y + HEIGHT, width, x);
    return y + HEIGHT + 1;
}

} // namespace view

// ---- the frame of all screens

void Screen::create(const Params& params) {
    theme::ScreenRect screen = theme::screen();
    rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, view::INK);
    me = career::record(db(), who());
    shown = profile::name(db(), who(), Platform::X, me.name.empty() ? "You" : me.name);
    draw(params);
    functions::mask(view());
    if (std::string toast = params["toast"].text(); !toast.empty()) kit::toast(view(), toast, kit::Kind::GOOD);
}

std::string Screen::face() const {
    std::string own = profile::picture(Platform::X, who());
    return photo::exists(own) ? own : ui::avatar::photo(db(), who());
}

double Screen::topBar(const Bar& bar) {
    constexpr double SMALLEST = 11, FACE = 32;
    theme::ScreenRect screen = theme::screen();
    double middle = screen.top + view::BAR / 2, left = screen.left + view::MARGIN;
    if (bar.onBack) {
        kit::backButton(view(), bar.onBack);
        left = screen.left + 56;
    }
    if (bar.logo) phone_apps::glyphs::cross(view(), screen.centerX, middle, 22);
    double right = screen.right - view::MARGIN;
    if (bar.onAvatar) {
        right -= FACE + 8;
        kit::onTap(view::avatar(view(), screen.right - view::MARGIN - FACE / 2, middle, FACE, shown, who(), face()),
                   bar.onAvatar);
    }
    if (!bar.title.empty()) {
        Ref<Label> title = label(view(), "", left, middle - (bar.subtitle.empty() ? 0 : 8),
                                 {.font = font::bold, .size = 18, .anchorY = 0.5});
        title->text = bar.title;
        engine::fitText(title, {.width = right - left, .smallest = SMALLEST, .ending = "…"});
    }
    if (!bar.subtitle.empty())
        label(view(), "", left, middle + 11, {.size = 12, .color = view::MUTED, .anchorY = 0.5})->text =
            bar.subtitle;
    return screen.top + view::BAR;
}

double Screen::navTop() const { return theme::screen().bottom - skin().NAV_HEIGHT; }

Ref<ScrollView> Screen::list(double top, double bar) {
    constexpr double END = 24, FADE = 20; // free behind the last row; where the list goes into the dark
    theme::ScreenRect screen = theme::screen();
    Ref<ScrollView> list = view().add<ScrollView>(screen.width, std::floor(navTop() - bar - top));
    list->x = screen.left;
    list->y = top;
    list->endReserve = END;
    motion::fadeIn(list, 160);
    Ref<Rect> fade = rect(view(), screen.left, top + list->height() - FADE, screen.width, FADE, WHITE);
    fade->fill = Gradient{view::INK.withAlpha(0), view::INK};
    fade->takesTouches = false;
    return list;
}

void Screen::nav(const char* current, std::optional<int> bell) {
    std::vector<appkit::AppTab> tabs = TABS;
    tabs[2].badge = bell ? *bell : store::unread(db(), who());
    tabs[3].badge = store::unreadDms(db(), who());
    skin().nav(view(), current, {.scene = name(), .tabs = &tabs});
}

// ---- from screen to screen

Params Screen::here() const {
    Params params = this->params();
    params.set("toast", {});
    ScrollView* list = page::list(view());
    params.set("place", list ? list->position() : 0.0);
    return params;
}

void Screen::openProfile(int64_t id, int tab) {
    leaveTo("x_profile", {{"id", id}, {"tab", tab}, {"from", name()}, {"fromParams", here()}});
}

void Screen::back(const std::string& scene, const Params& params) {
    leaveTo("refresh", {{"scene", scene}, {"params2", params}, {"place", params["place"]}});
}

const std::optional<store::Account>& Screen::account(int64_t id) {
    auto known = authors.find(id);
    if (known == authors.end()) known = authors.emplace(id, store::account(db(), who(), id)).first;
    return known->second;
}

view::Card Screen::card(const store::Item& item) {
    view::Card card{.text = item.text,
                    .replies = item.replies,
                    .retweets = item.retweets,
                    .likes = item.likes + item.liked, // the save counts those of others
                    .views = item.views,
                    .liked = item.liked,
                    .onLike = [=, this](bool) {
                        social::later(db(), [=, &db = db(), who = who()] { store::toggleLike(db, who, item); });
                    }};
    int age = me.abs() - item.abs;
    card.age = age > 0 ? strings::WEEKS_OLD(age) : std::string(strings::NOW);
    if (item.own) {
        card.name = shown;
        card.handle = "@" + model::squash(me.name);
        card.ownWords = true;
        card.seed = who();
        card.picture = face();
        card.photo = photo::postName(who(), item.id);
        return card;
    }
    const std::optional<store::Account>& author = account(item.account);
    card.name = author ? author->name : "?";
    card.handle = author ? author->handle : "";
    card.verified = author && author->verified;
    card.person = author && author->kind != "news";
    card.seed = item.account;
    return card;
}

view::Pill Screen::followPill(const store::Account& account) {
    return {.label = account.following ? "Following" : std::string(strings::FOLLOW),
            .filled = !account.following,
            .onTap = [this, id = account.id] {
                store::toggleFollow(db(), who(), id);
                reload();
            }};
}

} // namespace game::x
