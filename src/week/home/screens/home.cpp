// HOME: the character, the state of the career at a glance, and the buttons that move it on.
#include "business/actor_career/store.h"
#include "business/producer_career/store.h"
#include "career/week/advance.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/time/calendar.h"
#include "core/time/months.h"
#include "core/time/store.h"
#include "engine/app.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "justice/prison/store.h"
#include "progress/liveops/daily.h"
#include "saga/director.h"
#include "ui/chrome.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/portrait.h"
#include "ui/scene.h"
#include "week/home/look.h"
#include "week/home/model.h"
#include "week/home/overview.h"
#include "week/home/stage.h"
#include "week/home/strings.h"
#include "week/studio/jobs.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace game::home {

namespace {

using namespace ui;
using look::press;
using model::Band;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

constexpr double MARGIN = 14, GAP = model::GAP;
constexpr double LOOKED_AT = 500; // when nothing moves any more

class Home : public Scene {
    WeekState state;
    overview::HomeOverview figures;
    home_prefs::HomePrefs prefs;
    model::Layout layout;
    double left = 0, width = 0;
    std::unique_ptr<week::Advance> advance; // once a button has been pressed
    std::optional<look::Progress> progress;

    void create(const Params& params) override {
        state = week::state::load(db(), who());
        if (leavesAtOnce()) return;
        figures = overview::load(db(), who(), state);
        liveops::daily::tick(db(), who());
        globals.fr = state.fameTier;
        prefs = home_prefs::load();

        page::backdrop(view());
        Ref<Group> ground = view().add<Group>(); // of the character, whose hair may reach behind the date
        double top = topBar();
        theme::ScreenRect screen = theme::screen();
        left = screen.left + MARGIN;
        width = screen.width - 2 * MARGIN;
        layout = model::layout(prefs, top, chrome::dockTop(), engine::app::contentHeight() < 580);
        ground->x = left;
        ground->y = layout.stage.top;
        stage::draw(*this, ground, state, {width, layout.stage.height, prefs.stats && width > 190});
        tiles();
        feed();
        careers();
        quickActions();
        advanceButtons();
        chrome::dock(view(), "home", [this](const std::string& tab) { leaveTo(tab); });
        motion::cascade(view(), {.top = top, .skipTall = 0.9 * screen.height});
        functions::mask(view());
        engine::after(LOOKED_AT, [this] { avatar::preparePhoto(db(), who()); }); // the phone's apps show it
        if (std::string news = params["toast"].text(); !news.empty())
            kit::toast(view(), news, params["good"].truth(false) ? kit::Kind::GOOD : kit::Kind::BAD);
    }

    // One after another: what holds on is found again at the next entry.
    bool leavesAtOnce() {
        if (week::summaryIsOpen(db(), who()))
            leaveTo("info");
        else if (state.deathIsDue())
            leaveTo("death");
        else if (prison::store::pendingCase(db(), who()))
            leaveTo("court");
        else if (auto film = saga::director::pending(db(), who()))
            leaveTo("film", {{"scene", *film}});
        else
            return false;
        return true;
    }
    kit::Handler to(const std::string& scene) {
        return [this, scene] { leaveTo(scene); };
    }
    Ref<Group> block(double x, double y) {
        Ref<Group> group = view().add<Group>();
        group->x = x;
        group->y = y;
        return group;
    }

    double topBar() {
        chrome::TopBarOptions options{.cash = double(state.cash), .energy = double(state.energy)};
        int day = 1;
        if (time::schema::enabled) {
            day = time::store::day(db(), who());
            options.dateText = time::calendar::dateText(state.year, state.week, day);
            options.subText = time::advance::positionText(state.week, day);
        } else {
            options.monthText = time::month(state.week);
            options.yearText = std::to_string(state.year);
        }
        chrome::TopBar bar = chrome::topBar(view(), options);
        double today = state.abs() * time::calendar::DAYS_IN_WEEK + day;
        if (std::optional<double> before = motion::remember("home.day", today); before && before != today)
            motion::slideIn(bar.date, 0, 8, 220);
        return bar.contentTop;
    }

    // ---- the blocks below

    void tiles() {
        if (layout.tiles.height == 0) return;
        double w = (width - GAP) / 2;
        tile(0, w, "networth", accent::teal, "NET WORTH", "home.netWorth", double(figures.netWorth), numbers::money,
             "networth");
        tile(w + GAP, w, "feature", accent::pink, strings::FEAT_REQUESTS, "home.requests", figures.requestCount, {},
             state.alive() ? "requests" : "");
    }

    // Draws a card's icon and answers where its words begin. A small play area has room for the words alone.
    static double beside(const kit::Glass& card, const std::string& icon, double w, double h, Color tint) {
        if (w < 125) return 12;
        icons::draw(card.group, icon, 24, h / 2, 20, tint);
        return 44;
    }

    void tile(double x, double w, const std::string& icon, Color tint, const std::string& caption,
              const std::string& key, double value, const motion::Format& format, const std::string& scene) {
        double h = layout.tiles.height;
        bool enabled = !scene.empty();
        if (!enabled) tint = color::gray;
        kit::Glass glass = kit::glass(*block(left + x, layout.tiles.top), 0, 0, w, h,
                                      {.radius = 18, .soft = true, .tint = tint, .tintAlpha = 0.1});
        double words = beside(glass, icon, w, h, tint);
        Ref<engine::Label> number = kit::label(
            glass.group, "", words, h / 2 - 7,
            {.font = font::black, .size = 17, .color = enabled ? color::text : color::gray, .anchorY = 0.5});
        motion::countTo(number, motion::remember(key, value), value, format, {.delay = 200});
        Ref<engine::Label> title =
            kit::label(glass.group, caption, words, h / 2 + 11,
                       {.font = font::semi, .size = 10, .color = color::textDim, .anchorY = 0.5});
        kit::shrink(title, w - words - 10, 7, 0.5);
        if (!enabled) return;
        press(glass, to(scene));
    }

    void feed() {
        if (layout.feed.height == 0) return;
        constexpr double TEXT = 36, HIGHEST = 15;
        const double h = layout.feed.height;
        overview::Feed feed = overview::feed(db(), who(), layout.feedLines);
        // What is urgent is told to its end, if need be on the other lines, too.
        const double room = width - TEXT - 40;
        const bool long_ = feed.urgent && feed.lines.size() > 1 &&
                           engine::measure(i18n::tr(feed.lines[0]), {.font = font::medium, .size = 9}).width > room;
        if (long_) {
            feed.more += feed.lines.size() - 1;
            feed.lines.resize(1);
        }
        Color tint = feed.urgent ? accent::gold : feed.lines.empty() ? color::gray : accent::blue;
        kit::Glass glass = kit::glass(*block(left, layout.feed.top), 0, 0, width, h,
                                      {.radius = std::min(18.0, h / 2), .soft = true});
        icons::draw(glass.group, "bell", 20, h / 2, 16, tint);
        double right = width - 14;
        if (feed.more > 0) {
            Ref<engine::Label> more =
                kit::label(glass.group, "+" + std::to_string(feed.more), right, h / 2,
                           {.font = font::bold, .size = 12, .color = tint, .anchorX = 1, .anchorY = 0.5});
            right -= more->width() + 8;
        }
        double rows = double(std::max<size_t>(1, feed.lines.size())), pitch = std::min(HIGHEST, (h - 6) / rows),
               y = h / 2 - pitch * (rows - 1) / 2;
        std::vector<Ref<engine::Label>> drawn;
        for (const std::string& text : feed.lines) {
            Ref<engine::Label> line =
                kit::label(glass.group, text, TEXT, y,
                           {.font = font::medium, .size = std::min(12.0, pitch - 2.5), .anchorY = 0.5});
            if (!drawn.empty()) line->alpha = 0.6;
            if (long_) line->wrap = room;
            engine::fitText(
                line,
                {.width = right - TEXT, .height = long_ ? h - 4 : 0, .smallest = 9, .step = 0.5, .ending = "…"});
            drawn.push_back(line);
            y += pitch;
        }
        even(drawn);
        press(glass, to(feed.scene));
    }

    void careers() {
        if (layout.careers.height == 0) return;
        auto producing = producer_career::store::read(db(), who());
        std::string producer = "NOT ENROLLED";
        if (!producing.ending.empty())
            producer = state.alive() ? "ENDED · " + producing.ending : "ENDED";
        else if (producing.active)
            producer = producer_career::model::rank(producing.xp).name;
        auto acting = actor_career::store::read(db(), who());
        std::string credits = i18n::english(" · # {credit|credits}", acting.credits), actor = "NOT ENROLLED";
        if (acting.active)
            actor = actor_career::model::rank(acting.xp).name + credits;
        else if (acting.credits > 0)
            actor = (state.alive() ? "ON A BREAK" : "ENDED") + credits;
        else if (state.job.id == studio::jobs::ACTOR)
            actor = "SIDE JOB";
        double w = (width - GAP) / 2;
        career(0, w, "PRODUCER", producer, "producer", color::warning, "producercareer");
        career(w + GAP, w, "ACTOR", actor, "video", accent::purple, "actorcareer");
    }

    void career(double x, double w, const std::string& title, const std::string& status, const std::string& icon,
                Color tint, const std::string& scene) {
        double h = layout.careers.height;
        if (!state.alive()) tint = color::gray;
        kit::Glass glass = kit::glass(*block(left + x, layout.careers.top), 0, 0, w, h,
                                      {.soft = true, .tint = tint, .tintAlpha = 0.08});
        double words = beside(glass, icon, w, h, tint), room = w - words - 10;
        Ref<engine::Label> name =
            kit::label(glass.group, title, words, h / 2 - 8, {.font = font::black, .size = 13, .anchorY = 0.5});
        kit::shrink(name, room, 9, 0.5);
        Ref<engine::Label> line =
            kit::label(glass.group, status, words, h / 2 + 9,
                       {.font = font::semi, .size = 10, .color = color::textDim, .anchorY = 0.5});
        kit::shrink(line, room, 8, 0.5);
        if (state.alive()) press(glass, to(scene));
    }

    void quickActions() {
        if (layout.quick.height == 0) return;
        double count = double(prefs.actions.size()), w = std::floor((width - GAP * (count - 1)) / count), x = 0;
        std::vector<Ref<engine::Label>> captions;
        for (const std::string& key : prefs.actions) {
            bool last = &key == &prefs.actions.back();
            if (const home_prefs::QuickAction* action = home_prefs::action(key))
                captions.push_back(quickAction(*action, x, last ? width - x : w));
            x += w + GAP;
        }
        even(captions);
    }

    Ref<engine::Label> quickAction(const home_prefs::QuickAction& action, double x, double w) {
        double h = layout.quick.height;
        bool enabled = state.alive() || !action.alive;
        Color tint = enabled ? Color{action.red, action.green, action.blue} : color::gray;
        kit::Glass glass = kit::glass(*block(left + x, layout.quick.top), 0, 0, w, h,
                                      {.radius = 18, .soft = true, .tint = tint, .tintAlpha = 0.1});
        double middle = h / 2 - 9;
        if (action.key == std::string("actions")) {
            Ref<engine::Label> offers =
                kit::label(glass.group, std::to_string(figures.actionCount), w / 2, middle,
                           {.font = font::black, .size = 22, .color = tint, .anchorX = 0.5, .anchorY = 0.5});
            if (figures.actionCount == 0)
                offers->alpha = 0.45;
            else if (motion::enabled())
                engine::move(offers, {.alpha = 0.45},
                             {.time = 1500, .easing = engine::ease::continuousLoop, .times = 0});
        } else {
            icons::draw(glass.group, action.icon, w / 2, middle, 22, tint);
        }
        Ref<engine::Label> caption = kit::label(glass.group, look::caption(action), w / 2, h - 14,
                                                {.font = font::semi,
                                                 .size = 10,
                                                 .color = enabled ? color::text : color::gray,
                                                 .anchorX = 0.5,
                                                 .anchorY = 0.5});
        constexpr double SMALL = 55; // a tile of a narrow play area, which has no room to give away
        kit::shrink(caption, w - (w < SMALL ? 3 : 10), 7, 0.5);
        if (enabled) press(glass, to(action.scene));
        return caption;
    }

    // ---- moving on

    void advanceButtons() {
        Band band = layout.advance;
        if (!time::schema::enabled) return nextWeek();
        auto buttons = time::advance::labels();
        double w = (width - GAP * (buttons.size() - 1)) / buttons.size(), x = 0;
        for (const time::advance::Button& button : buttons) {
            Ref<Group> group = block(left + x, band.top);
            kit::Button drawn =
                kit::button(group, {.label = button.label,
                                    .width = w,
                                    .height = band.height,
                                    .size = 14,
                                    .style = button.days == time::advance::DAY ? kit::ButtonStyle::PRIMARY
                                                                               : kit::ButtonStyle::GHOST,
                                    .onTap = [this, days = button.days] { startNextWeek(days); }});
            kit::shrink(drawn.caption, w - 12, 7);
            x += w + GAP;
        }
    }

    void nextWeek() {
        constexpr Color YELLOW{1, 0.84, 0.3}, ORANGE{1, 0.56, 0.16}, DARK{0.16, 0.08, 0.02};
        Band band = layout.advance;
        kit::Glass glass = kit::glass(*block(left, band.top), 0, 0, width, band.height,
                                      {.radius = band.height / 2,
                                       .soft = true,
                                       .tint = engine::Gradient{YELLOW, ORANGE, engine::Toward::RIGHT}});
        Ref<Rect> sheen = kit::rect(glass.group, 0, 0, width, band.height, engine::WHITE, band.height / 2);
        sheen->alpha = 0;
        sheen->takesTouches = false;
        if (motion::enabled())
            engine::move(sheen, {.alpha = 0.18},
                         {.time = 2300, .easing = engine::ease::continuousLoop, .times = 0});
        Ref<engine::Label> caption =
            kit::label(glass.group, "NEXT WEEK", width / 2 - 10, band.height / 2,
                       {.font = font::black, .size = 16, .color = DARK, .anchorX = 0.5, .anchorY = 0.5});
        icons::draw(glass.group, "next", width / 2 + caption->width() / 2 + 4, band.height / 2, 18, DARK);
        press(glass, [this] { startNextWeek(time::advance::WEEK); });
    }

    // Once a visit: HOME is drawn anew after each day and each week.
    void startNextWeek(int days) {
        if (advance) return;
        if (week::summaryIsOpen(db(), who())) return turn([this] { reload(); }); // it couldn't be shown before
        guarded([&] {
            advance = std::make_unique<week::Advance>(db(), who(), days);
            if (advance->weeks() == 0) {
                while (!advance->done()) advance->step();
                return reload();
            }
            progress.emplace(view(), state, advance->weeks());
            next(PICTURE);
        });
    }

    // A step at a time, so that the screen shows how far the week is.
    static constexpr double PICTURE = 34; // so long that one is painted before what follows
    void next(double delay = 1) {
        engine::after(delay, [this] {
            guarded([this] {
                advance->step();
                progress->set(advance->progress());
                if (!advance->done()) return next();
                engine::after(PICTURE, [this] { turn([this] { leaveTo("info"); }); });
            });
        });
    }

    // What fails has been undone. The career goes on from the last whole week.
    void guarded(const std::function<void()>& work) {
        try {
            work();
        } catch (const std::exception& error) {
            std::string problem = i18n::tr("THE WEEK FAILED AND IS UNDONE");
            if (auto* refusal = dynamic_cast<const db::Error*>(&error))
                problem += ": " + i18n::tr(refusal->message());
            try {
                turn([&] { reload({{"toast", problem}}); });
            } catch (const std::exception&) {
                kit::toast(view(), problem, kit::Kind::BAD);
            }
            throw;
        }
    }

    // Where the save allows no other screen either, this HOME stays, and its buttons are free again.
    void turn(const std::function<void()>& on) {
        try {
            on();
        } catch (...) {
            progress.reset();
            advance.reset();
            throw;
        }
    }
};

const scenes::Entry<Home> home("home");

} // namespace
} // namespace game::home
