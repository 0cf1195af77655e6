// INSTAGRAPH: what everybody shows of their lives, and the player's part in it.
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "music/artist_catalog/catalog.h"
#include "music/roster/look.h"
#include "phone/classic/look.h"
#include "phone/insta/app.h"
#include "phone/insta/schema.h"
#include "phone/social/profile.h"
#include "phone/social/shots.h"
#include "ui/icons.h"
#include "ui/photo.h"

#include <algorithm>
#include <numeric>

namespace game::insta {

using namespace game::ui;
using engine::BLACK;
using engine::WHITE;
using kit::label;
using kit::rect;
namespace font = theme::font;

namespace {

constexpr double HEADER = 52;
} // namespace

const appkit::AppSkin look::SKIN({.accent = look::PINK,
                                  .onAccent = WHITE,
                                  .ink = BLACK,
                                  .panel = look::PANEL,
                                  .muted = look::MUTED,
                                  .tabs = {{.key = "home", .label = "Home", .icon = "home"},
                                           {.key = "search", .label = "Search", .icon = "search"},
                                           {.key = "create", .label = "Create", .icon = "create", .action = true},
                                           {.key = "reels", .label = "Reels", .icon = "reels"},
                                           {.key = "profile", .label = "Profile", .icon = "user"}}});

std::string look::count(int64_t n) { return social2::view::count(double(n)); }

std::string look::ago(int abs, int now) {
    constexpr int YEAR = 48;
    int weeks = now - abs;
    if (weeks <= 0) return "this week";
    return weeks < YEAR ? std::to_string(weeks) + "w" : std::to_string(weeks / YEAR) + "y";
}

void App::draw(const Params& params) {
    screen = theme::screen();
    me = career::record(db(), who());
    now = me.exists() ? me.abs() : 0;
    handle = social2::view::handle(me.name).substr(1);
    picture = portrait(Platform::INSTAGRAPH);
    current = params["tab"].text("home");
    // All posts of a career are only counted where it is said.
    if (current == "profile")
        account = social2::store::account(db(), who(), Platform::INSTAGRAPH);
    else
        static_cast<social2::store::Meta&>(account) = social2::store::meta(db(), who(), Platform::INSTAGRAPH);
    db::transaction::attempt(db(), "newcomers on the photo network", [this] { schema::ensure(db(), who()); });

    pages.emplace(view());
    pages->start([this](Group& layer) { return tab(layer); });
    if (params["edit"].truth()) edit();
}

void App::older(const Params& params) { classic::photos(*this, params); }

void App::show(const char* tab, const Params& more) {
    Params changes{{"tab", tab}, {"edit", {}}, {"q", {}}};
    for (const auto& [name, value] : more) changes.set(name, value);
    Scene::turnTo(changes);
}

void App::create() { social2::view::sheet({*this, Platform::INSTAGRAPH, look::BLUE, {{"edit", {}}}}, "Create"); }

void App::edit() {
    editProfile(Platform::INSTAGRAPH, "profile", {.appName = "InstaGraph", .accent = look::BLUE}, "Profile saved");
}

bool App::tab(Group& layer) {
    rect(layer, screen.left, screen.fullTop, screen.width, screen.fullHeight, BLACK);
    double top = screen.top + HEADER;
    if (current == "profile")
        ownProfile(layer, top);
    else if (current == "search")
        search(layer, top);
    else
        feed(layer, top, current == "reels");
    header(layer);
    kit::backButton(layer, [this] { back(); });
    std::vector<appkit::AppTab> tabs = look::SKIN.TABS;
    for (appkit::AppTab& tab : tabs)
        tab.onTap = [this, key = tab.key] { key == "create" ? create() : show(key.c_str()); };
    look::SKIN.nav(layer, current, {.tabs = &tabs});
    return true;
}

void App::header(Group& layer) {
    constexpr double LEFT = 62, AREA = 44;
    double middle = screen.top + 30, left = screen.left + LEFT;
    auto icon = [&](const char* name, double x, kit::Handler onTap) {
        Ref<Image> icon = icons::draw(layer, name, x, middle, 24);
        kit::tapArea(layer, x - AREA / 2, middle - AREA / 2, AREA, AREA, std::move(onTap), icon);
    };
    if (current == "profile") {
        people::name(layer, left, middle,
                     {.text = handle,
                      .verified = account.verified,
                      .width = screen.width - 160,
                      .size = 20,
                      .smallest = 11});
        icon("create", screen.right - 74, [this] { create(); });
        icon("menu", screen.right - 30, [this] { openFollowing(); });
        return;
    }
    double inbox = screen.right - 30;
    icon("send", inbox, [this] { openInbox(); });
    if (current != "home") {
        label(layer, current == "reels" ? "Reels" : "Search", left, middle,
              {.font = font::black, .size = 21, .anchorY = 0.5});
        return;
    }
    label(layer, "InstaGraph", left, middle - 4,
          {.font = "fonts/instagraph/Nelphim-Italic.otf", .size = 26, .anchorY = 0.5});
    appkit::badge(layer, inbox + 11, middle - 10, std::min(9, store::unreadDms(db(), who())), look::RED);
    double heart = inbox - 46;
    icon("love", heart, [this] { openActivity(); });
    if (store::unread(db(), who()) > 0) {
        Ref<Circle> dot = layer.add<Circle>(4.5);
        dot->x = heart + 10;
        dot->y = middle - 9;
        dot->fill = look::RED;
        dot->stroke = engine::Stroke{.paint = BLACK, .width = 1.5};
        dot->takesTouches = false;
        dot->name = "news";
    }
}

// ---- pages over it

double App::page(Group& layer, const std::string& title, const std::string& subtitle) {
    rect(layer, screen.left, screen.fullTop, screen.width, screen.fullHeight, BLACK);
    kit::backButton(layer, [this] { pages->pop(); });
    double middle = screen.top + (subtitle.empty() ? 30 : 23);
    for (auto [text, y, size, color] :
         {std::tuple(title, middle, 16.0, WHITE), std::tuple(subtitle, screen.top + 41, 12.0, look::MUTED)})
        label(layer, text, screen.centerX, y,
              {.font = size > 12 ? font::bold : font::regular,
               .size = size,
               .color = color,
               .anchorX = 0.5,
               .anchorY = 0.5,
               .fit = screen.width - 130});
    rect(layer, screen.left, screen.top + HEADER, screen.width, 0.5, look::LINE);
    return screen.top + HEADER + 1;
}

Ref<ScrollView> App::column(Group& layer, double top, double reserve) {
    constexpr double END = 24, FADE = 20;
    Ref<ScrollView> list = layer.add<ScrollView>(screen.width, std::floor(screen.bottom - reserve - top));
    list->x = screen.left;
    list->y = top;
    list->endReserve = END;
    if (reserve > 0) { // into the dark above a bar
        Ref<Rect> fade = rect(layer, screen.left, top + list->height() - FADE, screen.width, FADE, WHITE);
        fade->fill = Gradient{BLACK.withAlpha(0), BLACK};
        fade->takesTouches = false;
    }
    return list;
}

void App::redrawLater(bool latest) {
    engine::after(1, [=, this] {
        pages->redraw();
        if (latest && talk) talk->scrollTo(talk->length());
    });
}

void App::say(const std::string& text) { kit::toast(view(), text); }

bool App::tooLate() {
    if (career::record(db(), who()).alive()) return false;
    say("Too late for that.");
    return true;
}

// ---- people

std::string App::nameOf(const store::Item& item) const { return item.own ? handle : item.handle; }
people::Avatar App::faceOf(const std::string& name) const {
    // Magazines and shops have initials.
    constexpr std::string_view HOUSES[] = {"Beat Breakdown", "beatbreakdown", "Album Art Daily", "albumartdaily",
                                           "Music Daily",    "musicdaily",    "Soundwave Gear",  "soundwavegear"};
    people::Avatar avatar{.name = name.empty() ? "?" : name};
    if (!name.empty() && std::ranges::find(HOUSES, name) == std::end(HOUSES))
        avatar.draw = [name](Group& parent, double x, double y, double size) {
            Ref<Group> place = parent.add<Group>();
            place->takesTouches = false;
            social::shots::soon("face of " + name, place, [=] {
                roster::look::portrait(*place, name, artist_catalog::catalog::genreOf(name),
                                       std::accumulate(name.begin(), name.end(), 0), x, y, size);
            });
        };
    return avatar;
}
people::Avatar App::faceOf(const store::Item& item) const {
    return item.own ? myFace() : faceOf(item.name.empty() ? item.handle : item.name);
}
people::Avatar App::myFace() const {
    return {.name = me.name,
            .ground = engine::PictureFill{.file = picture},
            .draw = [](Group&, double, double, double) {}};
}

void App::title(Group& parent, double x, double y, const std::string& text) {
    label(parent, text, x, y, {.font = font::bold, .size = 16, .anchorY = 0.5});
}

double App::nothing(Group& parent, double y, const std::string& text, const std::string& hint) {
    auto line = [&](const std::string& line, const char* font) {
        Ref<Label> shown = label(parent, line, screen.width / 2, y,
                                 {.font = font,
                                  .size = 14,
                                  .color = look::MUTED,
                                  .width = screen.width - 64,
                                  .align = Align::CENTER,
                                  .anchorX = 0.5});
        y += shown->height() + 8;
    };
    y += 44;
    line(text, font::semi);
    if (!hint.empty()) line(hint, font::regular);
    return y + 20;
}

void App::pill(Group& parent, double right, double middle, double width, const std::string& text, Color ground,
               kit::Handler onTap) {
    constexpr double HEIGHT = 32;
    Ref<Rect> shape = rect(parent, right - width, middle - HEIGHT / 2, width, HEIGHT, ground, 9);
    label(parent, text, right - width / 2, middle,
          {.font = font::semi, .size = 13, .anchorX = 0.5, .anchorY = 0.5, .fit = width - 12});
    kit::onTap(shape, std::move(onTap));
}

void App::followPill(Group& parent, double right, double middle, double width, int64_t account, bool following) {
    pill(parent, right, middle, width, following ? "Following" : "Follow", following ? look::PANEL : look::PINK,
         [=, this] {
             store::follow(db(), who(), account, !following);
             redrawLater();
         });
}

void App::row(Group& parent, const Row& row) {
    constexpr double FACE = 44, LEFT = 16, TEXT = LEFT + FACE + 12;
    double room = screen.width - TEXT - 16 - row.reserve, middle = ROW / 2;
    if (row.onTap) kit::tapArea(parent, 0, 0, screen.width - row.reserve, ROW, row.onTap);
    people::avatar(parent, LEFT + FACE / 2, middle, FACE, faceOf(row.name))->takesTouches = false;
    people::name(parent, TEXT, middle - 9,
                 {.text = row.head, .verified = row.verified, .width = room, .size = 14, .smallest = 11});
    auto line = [&](const std::string& text, double x) {
        return label(parent, text, x, middle + 10,
                     {.font = row.fresh ? font::semi : font::regular,
                      .size = 13,
                      .color = row.fresh ? WHITE : look::MUTED,
                      .anchorY = 0.5});
    };
    Ref<Label> text = line(row.text, TEXT), tail = line(row.tail, TEXT);
    // Above the letters' size: they keep it, and all messages look the same.
    double smallest = row.message ? 20 : 12;
    engine::fitText(text, {.width = room - tail->width(), .smallest = smallest, .step = 0.5, .ending = "…"});
    tail->x = TEXT + text->width();
}

static const scenes::Entry<App> entry("ig");

} // namespace game::insta
