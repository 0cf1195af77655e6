// FAKEBOOK: the friends network. It opens on its feed; the way out leads to the phone.
#include "career/record.h"
#include "character/look/somebody.h"
#include "core/db/transaction.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/artist_catalog/catalog.h"
#include "music/roster/look.h"
#include "phone/fb/app.h"
#include "phone/fb/model.h"
#include "phone/fb/schema.h"
#include "phone/social/profile.h"
#include "phone/social/shots.h"
#include "ui/appkit.h"
#include "ui/avatar.h"
#include "ui/icons.h"
#include "ui/ios/list.h"
#include "ui/motion.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>

namespace game::fb {

using namespace game::ui;
using kit::label;
using kit::rect;
namespace font = theme::font;
namespace profile = social::profile;

namespace {

constexpr double BAR = 50;       // of every page
constexpr double INDICATOR = 20; // the room that the phone's own line takes at the bottom

const appkit::AppSkin& skin() {
    static const appkit::AppSkin SKIN({.accent = look::ACCENT,
                                       .onAccent = engine::WHITE,
                                       .ink = look::INK,
                                       .panel = look::PANEL,
                                       .muted = look::MUTED,
                                       .tabs = {{.key = "home", .label = "Home", .icon = "home"}},
                                       .plainBar = true,
                                       .current = look::ACCENT,
                                       .badge = look::ALERT});
    return SKIN;
}

void back(Group& layer, kit::Handler onTap) {
    Ref<Group> glyph = kit::backButton(layer, std::move(onTap)).glyph;
    for (size_t i = 0; i < glyph->count(); i++)
        if (auto* line = dynamic_cast<engine::Polyline*>(&glyph->child(i)))
            line->stroke = engine::Stroke{.paint = look::TEXT, .width = line->stroke->width};
}

} // namespace

std::string pendingPhoto(int who) { return "fb_pending" + std::to_string(who) + ".jpg"; }
std::string postPhoto(int who, int64_t post) {
    return "fb_post" + std::to_string(who) + "_" + std::to_string(post) + ".jpg";
}

void App::create(const Params&) {
    try {
        schema::ensure(db(), who());
    } catch (const std::exception& error) {
        db::transaction::report("the friends network", error);
    }
    name = store::account(db(), who(), 0)->name;
    portrait = ui::avatar::photo(db(), who());
    pages.emplace(view());
    start("home");
    functions::mask(view());
}

// Back from the browser, weeks may have passed.
void App::willShow(const Params&) {
    if (now != 0 && now != store::now(db(), who())) start("home");
}

void App::start(const char* to, bool uncover) {
    tab = to;
    auto draw = [this](Group& layer) {
        theme::ScreenRect screen = theme::screen();
        now = store::now(db(), who());
        newest = db().value<int64_t>("SELECT MAX(id) FROM fb_post WHERE who = ?", who());
        rect(layer, screen.left, screen.fullTop, screen.width, screen.fullHeight, look::INK);
        if (!schema::enabled) {
            label(layer, "", screen.centerX, screen.centerY - 20,
                  {.font = font::black, .size = 34, .color = look::ACCENT, .centred = true})
                ->text = "fakebook";
            label(layer, "Fakebook isn't on in this save.", screen.centerX, screen.centerY + 20,
                  {.size = 15, .color = look::MUTED, .centred = true});
        } else {
            using Tab = bool (App::*)(Group&);
            constexpr std::pair<std::string_view, Tab> TABS[] = {
                {"video", &App::drawVideo},   {"friends", &App::drawFriends},
                {"market", &App::drawMarket}, {"notifications", &App::drawNotifications},
                {"menu", &App::drawMenu},     {"home", &App::drawHome}};
            (this->*std::ranges::find(TABS, std::string_view(tab), [](const auto& tab) {
                        return tab.first;
                    })->second)(layer);
        }
        ios::homeIndicator(
            layer, [this] { leave(); }, false);
        return true;
    };
    uncover ? pages->uncover(draw) : pages->start(draw);
}

void App::push(Pages::Draw draw) {
    pages->push([=, this](Group& layer) {
        theme::ScreenRect screen = theme::screen();
        rect(layer, screen.left, screen.fullTop, screen.width, screen.fullHeight, look::INK);
        if (!draw(layer)) return false;
        ios::homeIndicator(
            layer, [this] { leave(); }, false);
        return true;
    });
}

void App::toast(const std::string& text) { kit::toast(view(), text); }

void App::leave() { leaveTo("socialmedia"); }

void App::openArticle(int64_t news) {
    engine::scenes::remove("goggle");
    engine::scenes::enter("goggle", {{"article", news}, {"from", "fakebook"}});
}

// ---- the frame of tabs and pages

double App::homeBack(Group& layer, const std::string& title) {
    theme::ScreenRect screen = theme::screen();
    back(layer, [this] { leave(); });
    label(layer, title, screen.left + 52, screen.top + BAR / 2 + 1,
          {.font = font::black, .size = 26, .color = look::TEXT, .anchorY = 0.5, .fit = screen.width - 80});
    return screen.top + BAR;
}

double App::pageBar(Group& layer, const std::string& title, const look::Button& action) {
    constexpr double LEFT = 52;
    theme::ScreenRect screen = theme::screen();
    double middle = screen.top + BAR / 2 + 1, right = screen.right - look::MARGIN;
    back(layer, [this] { pages->pop(); });
    if (!action.label.empty()) {
        Ref<Label> word =
            label(layer, action.label, right, middle,
                  {.font = font::semi, .size = 17, .color = look::ACCENT, .anchorX = 1, .anchorY = 0.5});
        double width = word->width();
        kit::tapArea(layer, right - width - 12, screen.top, width + 12 + look::MARGIN, BAR, action.onTap, word);
        right -= width + 12;
    }
    Ref<Label> shown = label(layer, title, screen.left + LEFT, middle,
                             {.font = font::bold, .size = 18, .color = look::TEXT, .anchorY = 0.5});
    kit::shrink(shown, right - screen.left - LEFT, 11, 0.5);
    rect(layer, screen.left, screen.top + BAR - 1, screen.width, 1, look::DIVIDER);
    return screen.top + BAR;
}

double App::tabBar(Group& layer) {
    auto to = [this](const char* tab) { return [=, this] { start(tab); }; };
    std::vector<appkit::AppTab> tabs{{.key = "home", .label = "Home", .icon = "home", .onTap = to("home")},
                                     {.key = "video", .label = "Video", .icon = "video", .onTap = to("video")},
                                     {.key = "friends",
                                      .label = "Friends",
                                      .icon = "artists",
                                      .onTap = to("friends"),
                                      .badge = store::requests(db(), who())},
                                     {.key = "market", .label = "Market", .icon = "market", .onTap = to("market")},
                                     {.key = "notifications",
                                      .label = "Alerts",
                                      .icon = "bell",
                                      .onTap = to("notifications"),
                                      .badge = store::unread(db(), who())},
                                     {.key = "menu", .label = "Menu", .icon = "user", .onTap = to("menu")}};
    theme::ScreenRect screen = theme::screen();
    rect(layer, screen.left, screen.bottom - INDICATOR - 1, screen.width,
         screen.fullBottom - screen.bottom + INDICATOR + 1, look::INK);
    Ref<Group> bar = layer.add<Group>();
    bar->y = -INDICATOR;
    return skin().nav(bar, tab, {.tabs = &tabs}) - INDICATOR;
}

double App::bottom() const { return theme::screen().bottom; }

Ref<ScrollView> App::scroller(Group& layer, double top, double bottom, const Build& build, Color ground) {
    constexpr double END = 24; // free behind the last row
    theme::ScreenRect screen = theme::screen();
    rect(layer, screen.left, top, screen.width, bottom - top, ground);
    Ref<ScrollView> list = layer.add<ScrollView>(screen.width, std::floor(bottom - top));
    list->x = screen.left;
    list->y = top;
    list->endReserve = END;
    if (!build) return list;
    double height = build(list->content(), screen.width);
    motion::cascade(list->content());
    list->setLength(height);
    return list;
}

people::Avatar App::faceOf(int64_t account, const std::string& name) const {
    Color tone = account ? look::faceTone(account) : look::PURPLE;
    people::Avatar face{
        .ground = Gradient{tone, {tone.r * 0.7, tone.g * 0.7, tone.b * 0.7}},
        .draw = [=](Group& parent, double x, double y, double size) {
            if (account && !name.empty() && name != "Music Daily") { // a magazine has initials
                Ref<Group> place = parent.add<Group>();
                place->takesTouches = false;
                return social::shots::soon("face of " + name, place, [=] {
                    if (int sex = model::sexOf(name))
                        game::look::somebody::face(*place, name, sex, x, y, size,
                                                   Gradient{tone, {tone.r * 0.7, tone.g * 0.7, tone.b * 0.7}});
                    else
                        roster::look::portrait(*place, name, artist_catalog::catalog::genreOf(name), account, x, y,
                                               size);
                });
            }
            label(parent, "", x, y, {.font = font::semi, .size = size * 0.38, .centred = true})->text =
                look::initials(name);
        }};
    if (account) return face;
    std::string slot = std::to_string(who());
    for (const std::string& own :
         {profile::picture(Platform::FAKEBOOK, who()), "ig" + slot + ".jpg", "soundify" + slot + ".jpg"})
        if (photo::exists(own)) {
            face.picture = own;
            return face;
        }
    face.picture = portrait;
    return face;
}

static const scenes::Entry<App> entry("fakebook");

} // namespace game::fb
