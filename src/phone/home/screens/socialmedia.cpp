// The phone's home screen. Before the internet there is no phone in the pocket, but radio, television and record
// shops: then this is the MEDIA page.
#include "career/era.h"
#include "core/numbers.h"
#include "core/time/months.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/analog/look.h"
#include "music/analog/strings.h"
#include "phone/home/activities.h"
#include "phone/home/widgets.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/phone_prefs.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game::phone::home {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace look = analog::look;
namespace media = analog::store;

using iphone::PhoneDevice, iphone::PhoneIcon;

const iphone::HomeLayout STANDARD{
    .pages = {{"soundify", "goggle", "mail", "settings", "fakebook", "rizidi", "maps", "vevedizir"},
              {"amazone", "pear", "platforms", "vudevodoro"}},
    .dock = {"yt", "ig", "twitter", "tiktok"}};

class PhoneHome : public Scene {
    store::Figures figures;
    int slot = 0; // that they are of
    std::string dateText;
    std::unique_ptr<PhoneDevice> phone; // none before the internet
    std::unique_ptr<Widgets> widgets;
    std::vector<iphone::Notification> news; // for the first show
    bool raised = false, leaving = false;
    static constexpr double LEAST_WIDTH = 284; // of a phone with four icons side by side
    double height = 0;                         // of a card of the MEDIA page: four fill the screen

    void create(const Params&) override {
        lockByTime();
        phone_prefs::applyAudio();
        slot = who();
        figures = store::figures(db(), slot);
        const career::Record& me = figures.me;
        dateText = time::month(me.week) + " " + std::to_string(me.year);
        bool analog = era::store::isAnalog(db(), who());
        page::backdrop(view());
        double top = page::header(
            view(), analog ? "MEDIA" : "SOCIAL MEDIA",
            {.onBack = [this] { back(); }, .subtitle = dateText, .cash = me.cash, .energy = me.energy});
        analog ? drawMedia(top) : drawPhone(top);
        functions::mask(view());
    }

    // ---- the phone

    static void lockByTime() {
        static const std::map<std::string, int> SECONDS{{"30s", 30}, {"1m", 60}, {"2m", 120}, {"5m", 300}};
        auto after = SECONDS.find(phone_prefs::get("autoLock").value_or(""));
        if (after != SECONDS.end() && iphone::lastSeen > 0 &&
            engine::clock::seconds() - iphone::lastSeen >= after->second)
            iphone::unlocked = false;
    }

    void drawPhone(double top) {
        theme::ScreenRect screen = theme::screen();
        top -= 4;
        // On a short screen it is the same phone, only smaller.
        double room = screen.bottom - 8 - top, shown = std::min(screen.width - 36, room * 0.56);
        double scale = std::min(1.0, shown / LEAST_WIDTH), width = shown / scale;
        double height = std::min(room / scale, width / 0.46);
        phone = std::make_unique<PhoneDevice>(
            view(), screen.centerX, top + height * scale / 2, width, height,
            PhoneDevice::Options{.energy = double(figures.me.energy), .live = iphone::liveKey(), .scale = scale});
        phone->dateText = dateText;
        widgets = std::make_unique<Widgets>(
            *phone, figures, [this] { openMusic(); },
            [this] {
                leaveTo("vevedizir", {{"back", name()}});
            });
        phone->onEditWidgets = [this] { widgets->choose(); };

        constexpr double DOCK = 82, DOCK_HEIGHT = 66;
        double dockTop = phone->H - DOCK;
        phone->dotsY = dockTop - 12;
        phone->onPage(1);
        widgets->summary();
        arrange(dockTop + DOCK_HEIGHT / 2);
        phone->pagesReady();
        phone->activities(activities(figures, [this] { openMusic(); }));
        news = notifications(figures);
    }

    // The widgets stand above the apps; on a short screen they go to the second page.
    void arrange(double dockY) {
        constexpr double SPACE = 14, ROW = iphone::ICON + 30, FIRST = Widgets::SUMMARY_TOP, LEAST = 84;
        constexpr double BELOW = Widgets::SUMMARY_TOP + Widgets::SUMMARY_HEIGHT + Widgets::MARGIN;
        iphone::HomeLayoutOptions options{.standard = STANDARD, .row = ROW, .dockY = dockY};
        for (const phone_apps::PhoneApp* app : phone_apps::available()) addApp(options, *app);

        double W = phone->W, gap = (W - 4 * iphone::ICON) / 5, widget = (W - 3 * Widgets::MARGIN) / 2;
        options.column = [gap](int column) { return gap + iphone::ICON / 2 + (column - 1) * (iphone::ICON + gap); };
        auto has = [&](const std::string& key) { return options.apps.contains(key); };
        double apps = double(std::count_if(STANDARD.pages[0].begin(), STANDARD.pages[0].end(), has));
        double floor = phone->dotsY - SPACE, rows = std::ceil(apps / 4);
        double height = std::min(widget, floor - BELOW - SPACE - rows * ROW);
        Widgets::Place place{1, BELOW, height};
        double first = BELOW + height + SPACE, second = FIRST;
        if (height < LEAST) {
            place = {2, FIRST, std::max(LEAST, std::min(widget, floor - FIRST - SPACE - ROW))};
            first = BELOW + 4;
            second = FIRST + place.height + SPACE;
        }
        widgets->draw(place);
        options.gridTop = [=](int page) { return page == 1 ? first : page == 2 ? second : FIRST; };
        options.minPages = place.page;
        for (int page = 1; page <= place.page; page++) options.fixedPages.insert(page);
        options.saved = phone_prefs::get("homeLayout").value_or("");
        options.onSave = [](const std::string& text) { phone_prefs::set("homeLayout", text); };
        phone->dock(dockY - 33, 66);
        phone->homeLayout(std::move(options));
    }

    void addApp(iphone::HomeLayoutOptions& options, const phone_apps::PhoneApp& app) {
        phone_apps::PhoneAppDef def = *phone_apps::def(app.key);
        if (auto badge = figures.unread.find(app.key); badge != figures.unread.end())
            def.badge = badge->second.count;
        static const std::map<std::string, Color> GROUNDS{{"soundify", theme::brand::soundify::ink},
                                                          {"goggle", {0.07, 0.07, 0.08}},
                                                          {"fakebook", {0.07, 0.07, 0.08}},
                                                          {"rizidi", {0.055, 0.065, 0.095}}};
        if (auto ground = GROUNDS.find(app.key); ground != GROUNDS.end()) def.splash = ground->second;
        options.apps[app.key] = {def, [this, &app](PhoneIcon& icon) { start(app, icon); }};
    }

    void start(const phone_apps::PhoneApp& app, PhoneIcon& icon) {
        if (leaving) return;
        phone->launch(icon, [this, &app] {
            Params params;
            if (app.key == "vevedizir") params.set("back", name());
            // These two change what the home screen shows.
            bool anew = app.key == "ig" || app.key == "twitter";
            anew ? scenes::leaveTo(app.scene, params) : scenes::enter(app.scene, params);
        });
    }

    void openMusic() {
        if (auto icon = phone->icons.find("soundify"); icon != phone->icons.end())
            start(*phone_apps::get("soundify"), icon->second);
    }

    // It stays loaded while an app is open. What it shows of the career must still be true when it is seen again.
    bool outdated() {
        career::Record now = career::record(db(), who());
        const career::Record& then = figures.me;
        return slot != who() || now.name != then.name || now.abs() != then.abs() || now.cash != then.cash ||
               now.energy != then.energy;
    }

    void showUnread() {
        auto before = std::exchange(figures.unread, iphone::unread(db(), who()));
        for (const auto& [app, waiting] : before)
            if (!figures.unread.contains(app)) phone->badge(app, 0);
        for (const auto& [app, waiting] : figures.unread)
            if (before[app] != waiting) phone->badge(app, waiting.count);
    }

    // An app that was opened closes back into its icon.
    void willShow(const Params&) override {
        if (raised && outdated()) return leaveTo(name());
        if (!phone) return;
        if (raised) showUnread();
        auto icon = phone->icons.find(std::exchange(iphone::opened, ""));
        bool first = !std::exchange(raised, true);
        int onLockScreen = 0;
        if (icon != phone->icons.end())
            phone->settle(&icon->second);
        else if (first)
            onLockScreen = phone->raise(dateText, news).value_or(0);
        else
            phone->settle(nullptr);
        if (!news.empty() && onLockScreen == 0) {
            std::string text = news[0].text;
            if (size_t more = news.size() - 1)
                text += "  ·  +" + std::to_string(more) + (more == 1 ? " more app" : " more apps");
            phone->notify(news[0].title, text, 1500, news[0].app);
        }
        news.clear();
        phone->livePlaying(true);
    }

    void didHide() override {
        if (phone) phone->livePlaying(false);
    }

    void back() {
        if (std::exchange(leaving, true)) return;
        iphone::lastSeen = engine::clock::seconds();
        auto leave = [this] { goBack("actions"); };
        if (!phone) return leave();
        phone->lock([this, leave] { phone->lower(leave); });
    }

    // ---- the MEDIA page

    void drawMedia(double top) {
        page::scroll(view(), top, [this, top](Group& content, double width) {
            int left = era::history::INTERNET_YEAR - figures.me.year;
            Ref<engine::Label> line =
                kit::label(content, left <= 1 ? analog::strings::INTERNET_NEXT : analog::strings::INTERNET_IN(left),
                           4, 4, {.font = font::bold, .size = 12, .color = color::gold, .width = width - 8});
            double y = 4 + line->height() + 12;
            constexpr double ROWS = 4;
            height = std::clamp((theme::screen().bottom - top - y) / ROWS - page::GAP - 4, 76.0, 124.0);
            media::TvOverview tv = media::tv(db(), who());
            media::Sales week = media::records(db(), who()).week;
            y = card(content, y, width, look::RADIO_PICTURE, look::RADIO, analog::strings::RADIO,
                     i18n::english("# {spin|spins} this week", functions::comma(media::radio(db(), who()).spins)),
                     "radio");
            y = card(content, y, width, look::TV_PICTURE, look::TV, analog::catalog::TV_NAME,
                     tv.hasTv ? i18n::english("# {viewer|viewers}", numbers::short_(double(tv.viewers)))
                              : analog::strings::TV_SOON,
                     "tv", tv.hasTv);
            y = card(content, y, width, look::FORMAT_PICTURES[0], look::FORMATS[0], analog::strings::RECORDS,
                     i18n::english("# {unit|units} sold this week", functions::comma(week.singles + week.albums)),
                     "records");
            return card(content, y, width, "images/genres.png", color::gold, analog::strings::GENRES,
                        analog::strings::GENRES_SUB, "genremarket");
        });
    }

    double card(Group& content, double y, double width, const std::string& picture, Color tint,
                const std::string& title, const std::string& line, const std::string& scene, bool opened = true) {
        constexpr double INSET = 16;
        kit::Glass glass =
            kit::glass(content, 0, y, width, height, {.radius = 22, .soft = true, .tint = tint, .tintAlpha = 0.1});
        double size = std::min(height - 20, 76.0), middle = height / 2, left = INSET + size + 16;
        look::picture(glass.group, picture, INSET + size / 2, middle, size);
        kit::shrink(
            kit::label(glass.group, title, left, middle - 11, {.font = font::black, .size = 18, .anchorY = 0.5}),
            width - left - 34, 9);
        kit::shrink(kit::label(glass.group, line, left, middle + 12,
                               {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5}),
                    width - left - 34, 9);
        kit::chevron(glass.group, width - 20, middle, engine::WHITE.withAlpha(0.4));
        kit::onTap(glass.ground, [this, scene] { visit(scene); });
        if (!opened) glass.group->alpha = 0.42;
        return y + height + page::GAP;
    }
};

const scenes::Entry<PhoneHome> entry("socialmedia");

} // namespace
} // namespace game::phone::home
