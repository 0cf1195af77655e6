// SUMMARY: what the week has brought and cost. Its OK applies a week of the running job, tour or fight training.
#include "career/era.h"
#include "core/db/connection.h"
#include "core/game.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "music/awards/store.h"
#include "music/superbowl/model.h"
#include "music/superbowl/store.h"
#include "progress/events/schema.h"
#include "progress/liveops/store.h"
#include "progress/year/review.h"
#include "shell/review/prompt.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "week/info/store.h"
#include "week/info/strings.h"

#include <algorithm>
#include <cmath>

namespace game::info {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 18, LINE = 30, OK_HEIGHT = 50;

// The sign of a line, by the first of these words in it.
constexpr std::pair<std::string_view, const char*> SIGNS[] = {
    {"VIDEOS", "video"},   {"VIEWS", "play"},           {"RECORD", "record"},  {"PRODUCER", "producer"},
    {"ACT", "reels"},      {"LABEL", "label"},          {"TAX", "tax"},        {"TOUR", "tour"},
    {"MERCH", "merch"},    {"BRAND", "deals"},          {"COLLAB", "artists"}, {"BAND", "artists"},
    {"HALFTIME", "award"}, {"RENT", "house"},           {"ESTATE", "house"},   {"VEHICLES", "car"},
    {"LIFESTYLE", "fame"}, {"STAFF", "staff"},          {"COACH", "mic"},      {"HEALTH", "health"},
    {"BANK", "bank"},      {"DISTRIB", "distribution"}, {"JOB", "briefcase"},  {"", "cash"}}; // all others

class Info : public Scene {
    store::Job job;
    bool finished = false;
    double delay = 150; // until the next amount rolls

    void create(const Params&) override {
        job = store::job(db(), who(), globals.fr);
        announce();

        page::backdrop(view());
        double top = page::header(view(), strings::SUMMARY);
        theme::ScreenRect screen = theme::screen();
        auto build = [&](Group& content, double width) {
            std::vector<week::ledger::Line> revenue = store::revenue(db(), who(), job),
                                            spending = week::ledger::spending(db(), who());
            double y = card(content, 0, width, strings::REVENUE, revenue, "+$", color::good);
            y = card(content, y, width, strings::SPENDING, spending, "-$", color::bad);
            if (int64_t interest = week::ledger::owed(db(), who()))
                y = sum(content, y, width, strings::INTEREST, -interest);
            if (week::ledger::carried(db(), who())) {
                y = sum(content, y, width, strings::ALL_WEEKS,
                        week::ledger::total(revenue) - week::ledger::total(spending));
                if (job.weeks > 0 && !job.isTour())
                    y += kit::label(content, strings::MONTH_OF_WORK, INSET, y,
                                    {.size = 13, .color = color::textDim, .width = width - 2 * INSET})
                             ->height() +
                         12;
            }
            return challenge(content, y, width);
        };
        page::scroll(view(), top, build, OK_HEIGHT + page::MARGIN + page::GAP);
        okButton(screen.left + page::MARGIN, screen.bottom - page::MARGIN - OK_HEIGHT,
                 screen.width - 2 * page::MARGIN);
        functions::mask(view());
        review::prompt::noteWeek();
        review::prompt::maybeAsk(view(), "week");
    }

    // Shows and ceremonies that the week has brought lie over the summary.
    void announce() {
        StoredWeek now = week::state::stored(db(), who());
        // After the summary's first picture: two screens in one would keep the player waiting.
        auto open = [](const std::string& scene, const Params& params = {}) {
            engine::after(34, [=] { scenes::overlay(scene, params); });
        };
        if (!awards::schema::enabled) {
            if (now.week == 1) open("awards");
        } else if (auto show = awards::store::pendingShow(db(), who(), now.abs())) {
            open("ceremony", {{"year", show->year}, {"ceremony", show->ceremony}});
        } else if (auto nominated = awards::store::pendingNominations(db(), who(), now.abs())) {
            open("nominations", {{"year", nominated->year}, {"ceremony", nominated->ceremony}, {"overlay", true}});
        } else if (now.week == 1 && events::schema::enabled) {
            engine::after(34, [this, open, last = now.year - 1] {
                year::review::read(db(), who(), last); // from the file; the review itself finds it at hand
                open("yearreview");
            });
        }
        if (now.week == superbowl::model::SHOW_WEEK && superbowl::store::show(db(), who())) open("superbowl");
    }

    double card(Group& content, double y, double width, const std::string& title,
                const std::vector<week::ledger::Line>& lines, const std::string& sign, Color tint) {
        double rows = LINE * double(std::max<size_t>(1, lines.size()));
        double height = 46 + rows + 64;
        kit::Glass glass = kit::glass(content, 0, y, width, height, {.tint = tint, .tintAlpha = 0.1});
        kit::label(glass.group, title, INSET, 25, {.font = font::black, .size = 15, .color = tint, .anchorY = 0.5});

        double middle = 46 + LINE / 2;
        const int summedUp = week::state::stored(db(), who()).abs() - 1, year = time::calendar::yearOf(summedUp);
        if (lines.empty())
            kit::label(glass.group, "-", INSET, middle, {.size = 15, .color = color::textDim, .anchorY = 0.5});
        std::vector<Ref<engine::Label>> names;
        for (const week::ledger::Line& line : lines) {
            Ref<engine::Label> amount =
                rolling(glass.group, width, middle, {font::semi, 15}, color::text, sign, line.amount, 380, 90);
            constexpr double ICON = 17, TEXT = INSET + ICON + 10;
            double room = width - INSET - TEXT -
                          engine::measure(sign + functions::comma(line.amount), amount->style()).width - 12;
            // Before the internet, what is heard is heard on the air.
            std::string label = line.label == job.tourName ? i18n::named(line.label) : line.label;
            if (label == "VIEWS" && era::schema::enabled && era::model::isAnalog(year)) label = "AIRPLAY";
            if (label == "VIDEOS (MUZIKTV)" && !era::model::hasTv(year)) label = "VIDEOS (TV)";
            auto mark = std::ranges::find_if(
                SIGNS, [&](const auto& each) { return line.label.find(each.first) != std::string::npos; });
            icons::draw(glass.group, mark->second, INSET + ICON / 2, middle, ICON, tint.withAlpha(0.8));
            Ref<engine::Label> name =
                kit::label(glass.group, label, TEXT, middle, {.font = font::medium, .size = 14, .anchorY = 0.5});
            engine::fitText(name, {.width = room, .smallest = 10, .ending = "…"});
            names.push_back(name);
            middle += LINE;
        }
        even(names);
        double rule = 46 + rows + 6;
        kit::rect(glass.group, INSET, rule, width - 2 * INSET, 1, color::separator);
        rolling(glass.group, width, rule + 29, {font::black, 28}, tint, sign, week::ledger::total(lines), 520, 160,
                true);
        return y + height + 12;
    }

    double sum(Group& content, double y, double width, const std::string& text, int64_t sum) {
        constexpr double HEIGHT = 56;
        Color tint = sum < 0 ? color::bad : color::good;
        kit::Glass glass = kit::glass(content, 0, y, width, HEIGHT, {.tint = tint, .tintAlpha = 0.1});
        Ref<engine::Label> amount =
            rolling(glass.group, width, HEIGHT / 2, {font::black, 20}, tint, "+$", sum, 520, 160);
        // The amount is still rolling.
        double wide = engine::measure("-$" + functions::comma(std::abs(sum)), amount->style()).width;
        kit::label(glass.group, text, INSET, HEIGHT / 2,
                   {.font = font::black, .size = 15, .anchorY = 0.5, .fit = width - 2 * INSET - wide - 12});
        return y + HEIGHT + 12;
    }

    // An amount that counts up to its value at the card's right, one after another.
    Ref<engine::Label> rolling(Group& card, double width, double y, theme::TypeStyle style, Color tint,
                               const std::string& sign, int64_t amount, double time, double pause,
                               bool pops = false) {
        Ref<engine::Label> label =
            kit::label(card, "", width - INSET, y, {.style = style, .color = tint, .anchorX = 1, .anchorY = 0.5});
        auto text = [sign = amount == 0 ? "$" : sign](double value) { // a loss among the revenue is one
            return (value < 0 ? "-$" : sign) + functions::comma(int64_t(std::abs(value)));
        };
        label->text = text(double(amount));
        kit::shrink(label, width - 2 * INSET, 12);
        motion::countTo(label, 0, double(amount), text, {.time = time, .delay = delay, .onDone = [=] {
                                                             if (pops) motion::pop(label, 1.1);
                                                         }});
        delay += pause;
        return label;
    }

    double challenge(Group& content, double y, double width) {
        std::optional<liveops::store::DailyChallenge> daily = liveops::store::daily(db(), who());
        if (!daily || daily->state != "open") return y;
        std::string title = "DAILY CHALLENGE";
        if (daily->streak > 1) title += "  ·  " + std::to_string(daily->streak) + " day streak";
        kit::Glass glass = kit::glass(content, 0, y, width, 84);
        kit::label(glass.group, title, INSET, 22,
                   {.font = font::black, .size = 13, .color = color::gold, .anchorY = 0.5});
        Ref<engine::Label> text = kit::label(glass.group, daily->text, INSET, 43, {.size = 13, .anchorY = 0.5});
        engine::fitText(text, {.width = width - 2 * INSET, .smallest = 9, .ending = "…"});
        kit::progressBar(glass.group, INSET, 61, width - 2 * INSET, 6, daily->progress, color::gold);
        return y + 84 + 12;
    }

    void okButton(double x, double y, double width) {
        constexpr Color YELLOW{1, 0.76, 0.28}, ORANGE{1, 0.5, 0.14}, DARK{0.16, 0.08, 0.02};
        kit::Glass glass =
            kit::glass(view(), x, y, width, OK_HEIGHT,
                       {.radius = OK_HEIGHT / 2, .soft = true, .tint = engine::Gradient{YELLOW, ORANGE}});
        kit::label(glass.group, "OK", width / 2, OK_HEIGHT / 2,
                   {.font = font::black, .size = 18, .color = DARK, .anchorX = 0.5, .anchorY = 0.5});
        glass.ground->name = "back";
        kit::onTap(glass.ground, [this] { finish(); });
    }

    void finish() {
        if (finished) return;
        finished = true;
        try {
            leaveTo(store::finish(db(), who(), job));
        } catch (const db::Error& error) {
            finished = false; // nothing has changed
            kit::toast(view(), error.message(), kit::Kind::BAD);
            throw;
        }
    }
};

const scenes::Entry<Info> info("info");

} // namespace
} // namespace game::info
