// An artist of the player's label: how they are, what they work on, and what comes out next.
#include "business/labelco/catalog.h"
#include "business/labelco/empire.h"
#include "business/labelco/look.h"
#include "career/record.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::labelco {

using functions::percent;

namespace {

using namespace ui;
namespace art = strings::art;
namespace font = theme::font;
using Kind = look::ButtonOptions;

constexpr double INSET = 14, GAP = 8;

class LabelArtist : public Scene {
    int64_t id = 0;
    std::optional<empire::RosterRow> artist;
    int now = 0;

    void create(const Params& params) override {
        id = int64_t(params["artist"].number());
        artist = empire::rosterRow(db(), who(), id);
        career::Record me = career::record(db(), who());
        now = me.abs();
        std::string genre;
        if (artist) genre = i18n::tr(artist->genre) + (artist->deal360 ? "  ·  " + art::DEAL_360 : "");
        double top = look::header(view(), artist ? artist->name : "",
                                  {.subtitle = genre, .onBack = [this] { back(); }, .cash = me.cash});
        page::scroll(view(), top, [this](Group& content, double width) {
            if (!artist) return look::section(content, 0, "", strings::NOT_YOURS, width);
            double y = standing(content, width);
            y = development(content, y, width);
            y = planner(content, y, width);
            y = releases(content, y, width);
            look::button(content, art::DROP, 0, y + 10, width,
                         {.kind = Kind::DANGER, .sure = art::DROP_SURE, .onTap = [this] {
                              Outcome dropped = store::drop(db(), who(), id);
                              dropped ? back() : answer(dropped);
                          }});
            return y + 54;
        });
        functions::mask(view());
    }

    void back() {
        const Value& from = params()["back"];
        leaveTo("label_hq", from.missing() ? Params{{"tab", "roster"}} : from.record());
    }

    // ---- how the artist is

    double standing(Group& content, double width) {
        constexpr double ROW = 26, METER = 84, FACE = 60, BESIDE = INSET + FACE + 14;
        double right = width - INSET;
        struct {
            std::string caption, value;
            Color tint = look::color::text;
        } figures[] = {{art::MORALE, std::to_string(int(artist->morale)) + "%", look::mood(artist->morale)},
                       {art::IMAGE, "+" + percent(artist->image - 1)},
                       {art::BUZZ, percent(artist->buzz)},
                       {art::CONTRACT, strings::hq::WEEKS_LEFT(artist->weeksLeft(now))},
                       {art::ROYALTY, percent(artist->royalty)}};
        double height = METER + ROW * double(std::size(figures)) + 8;
        look::card(content, 0, 0, width, height, {.radius = 20});
        auto pair = [&](double y, const std::string& caption, const std::string& value, Color tint,
                        double left = INSET) {
            kit::label(content, caption, left, y,
                       {.font = font::medium, .size = 14, .color = look::color::dim, .anchorY = 0.5});
            kit::label(content, value, right, y,
                       {.font = font::bold, .size = 15, .color = tint, .anchorX = 1, .anchorY = 0.5});
        };
        charts::look::avatar(content, artist->name, artist->artist, INSET, 14, FACE, FACE / 2);
        pair(32, art::POWER, std::to_string(artist->power) + "  /  " + std::to_string(artist->potential),
             look::color::gold, BESIDE);
        look::meter(content, BESIDE, 50, width - BESIDE - INSET, artist->power, 1000,
                    {.mark = double(artist->potential)});
        double y = METER + ROW / 2;
        for (const auto& figure : figures) {
            pair(y, figure.caption, figure.value, figure.tint);
            y += ROW;
        }
        return height + GAP;
    }

    // ---- what the artist works on

    double development(Group& content, double y, double width) {
        constexpr double HEIGHT = 58;
        y = look::section(content, y, art::DEVELOPMENT, "", width);
        double each = (width - 3 * 6) / double(dev::PLANS.size()), x = 0;
        std::string note = strings::plan::NONE_NOTE;
        for (const dev::Plan& plan : dev::PLANS) {
            bool on = artist->plan == plan.key;
            if (on) note = plan.note;
            Ref<Rect> card = look::card(content, x, y, each, HEIGHT, {.accent = on, .raised = on});
            std::string price = art::FREE;
            if (plan.cost) price = look::short_(store::price(db(), who(), plan.cost)) + art::PER_WEEK;
            kit::label(content, plan.name, x + each / 2, y + 21,
                       {.font = font::bold,
                        .size = 14,
                        .color = on ? look::color::gold : look::color::text,
                        .centred = true,
                        .fit = each - 10});
            kit::label(
                content, price, x + each / 2, y + 41,
                {.font = font::medium, .size = 11, .color = look::color::dim, .centred = true, .fit = each - 8});
            if (!on)
                kit::onTap(card, [this, key = plan.key] {
                    kit::haptic();
                    answer(empire::setPlan(db(), who(), id, key));
                });
            x += each + 6;
        }
        y += HEIGHT + 10;
        y += kit::label(content, note, 2, y, {.size = 13, .color = look::color::dim, .width = width - 4})->height();
        return autopilot(content, y + 14, width);
    }

    double autopilot(Group& content, double y, double width) {
        constexpr double TOGGLE = 70;
        bool on = artist->mode == empire::Mode::AUTOPILOT;
        Ref<Rect> card = look::card(content, 0, y, width, 0, {.accent = on});
        kit::label(content, art::AUTOPILOT, INSET, y + 20,
                   {.font = font::bold, .size = 15, .color = look::color::text, .anchorY = 0.5});
        double height = 34 +
                        kit::label(content, art::AUTOPILOT_NOTE, INSET, y + 34,
                                   {.size = 12, .color = look::color::dim, .width = width - 2 * INSET - TOGGLE})
                            ->height() +
                        INSET;
        card->h = height;
        kit::toggle(content, width - INSET, y + height / 2, on);
        kit::onTap(card, [this, on] {
            kit::haptic();
            answer(empire::setAutopilot(db(), who(), id, !on));
        });
        y += height + GAP;
        if (artist->mode != empire::Mode::MARKET) return y;
        y += 6;
        y += kit::label(content, art::CAMPAIGN_NOTE, 2, y,
                        {.size = 13, .color = look::color::dim, .width = width - 4})
                 ->height() +
             8;
        return look::chips(content, y, width, {strings::campaign::ALL.begin(), strings::campaign::ALL.end()},
                           size_t(std::clamp(artist->marketing, 1, 4) - 1), [this](size_t i) {
                               kit::haptic();
                               answer(store::setMarketing(db(), who(), id, int(i) + 1));
                           });
    }

    // ---- what comes out next

    int chosen(const std::string& param, int usual, int most) const {
        return std::clamp(params()[param].whole(usual), 1, most);
    }

    double planner(Group& content, double y, double width) {
        constexpr int SOONEST = 2, LATEST = 24;
        int kind = chosen("kind", 1, int(dev::KINDS.size())),
            budget = chosen("budget", 2, int(dev::BUDGETS.size()));
        int campaign = chosen("campaign", 2, int(catalog::MARKETING.size()));
        int weeks = std::clamp(params()["weeks"].whole(4), SOONEST, LATEST);
        auto choice = [&](const char* param, const std::vector<std::string>& names, int now) {
            y = look::chips(content, y, width, names, size_t(now - 1), [this, param](size_t i) {
                kit::haptic();
                reload({{param, int(i) + 1}});
            });
        };
        auto names = [](const auto& list) {
            std::vector<std::string> names;
            for (const auto& each : list) names.push_back(each.name);
            return names;
        };
        y = look::section(content, y + 4, art::PLAN_RELEASE, "", width);
        choice("kind", names(dev::KINDS), kind);
        choice("budget", names(dev::BUDGETS), budget);
        choice("campaign", {strings::campaign::ALL.begin(), strings::campaign::ALL.end()}, campaign);

        constexpr double STEP = 48;
        kit::label(content, art::IN_WEEKS(weeks), width / 2, y + 22,
                   {.font = font::bold, .size = 16, .color = look::color::text, .centred = true});
        for (int step : {-1, 1})
            look::button(content, step < 0 ? "−" : "+", step < 0 ? 0 : width - STEP, y, STEP,
                         {.size = 20, .disabled = weeks == (step < 0 ? SOONEST : LATEST), .onTap = [=, this] {
                              reload({{"weeks", weeks + step}});
                          }});
        y += 54;

        const dev::Kind& what = dev::KINDS[size_t(kind - 1)];
        auto latest = empire::releases(db(), who(), id, 1);
        bool waiting = !latest.empty() && latest[0].state == "planned";
        std::string caption = art::ONE_PLANNED;
        if (!waiting)
            caption = art::PLAN_FOR(look::dollars(empire::releaseCost(db(), who(), what, budget, campaign)));
        look::button(content, caption, 0, y, width,
                     {.height = 48, .size = 15, .kind = Kind::PRIMARY, .disabled = waiting, .onTap = [=, this] {
                          answer(empire::planRelease(db(), who(), id, what.key, weeks, budget, campaign));
                      }});
        return y + 48 + GAP;
    }

    double releases(Group& content, double y, double width) {
        constexpr int MOST = 12;
        constexpr double HEIGHT = 60, PULL = 108;
        auto all = empire::releases(db(), who(), id, MOST);
        if (all.empty()) return y;
        y = look::section(content, y + 4, art::RELEASES, "", width);
        for (const empire::Planned& release : all) {
            bool planned = release.state == "planned", hit = release.state == "hit", flop = release.state == "flop";
            look::card(content, 0, y, width, HEIGHT);
            std::string state = planned                  ? strings::state::PLANNED
                                : release.state == "out" ? strings::state::OUT
                                : hit                    ? strings::state::HIT
                                : flop                   ? strings::state::FLOP
                                                         : strings::state::DONE;
            Ref<engine::Label> verdict = kit::label(content, state, width - INSET, y + (planned ? 20 : HEIGHT / 2),
                                                    {.font = font::bold,
                                                     .size = 13,
                                                     .color = hit    ? look::color::good
                                                              : flop ? look::color::bad
                                                                     : look::color::gold,
                                                     .anchorX = 1,
                                                     .anchorY = 0.5});
            double room = width - 2 * INSET - std::max(verdict->width(), planned ? PULL + 8 : 0) - 8;
            auto line = [&](const std::string& text, double at, const char* weight, double size, Color tint) {
                kit::label(content, text, INSET, y + at,
                           {.font = weight, .size = size, .color = tint, .anchorY = 0.5, .fit = room});
            };
            std::string what = dev::kind(release.kind)->name + "  ·  " + dev::budget(release.budget).name;
            std::string when = planned ? art::IN_WEEKS(std::max(0, release.due - now))
                                       : art::WEEKS_AGO(std::max(0, now - release.due));
            line(release.title.empty() ? what : i18n::named(release.title), 21, font::bold, 15, look::color::text);
            line(release.title.empty() ? when : what + "  ·  " + when, 41, font::medium, 12, look::color::dim);
            if (planned)
                look::button(content, art::CANCEL, width - INSET - PULL, y + 30, PULL,
                             {.height = 26,
                              .size = 12,
                              .kind = Kind::DANGER,
                              .sure = art::CANCEL_SURE,
                              .onTap = [this, release = release.id] {
                                  answer(empire::cancelRelease(db(), who(), release));
                              }});
            y += HEIGHT + 6;
        }
        return y;
    }
};

const scenes::Entry<LabelArtist> entry("label_artist",
                                       "SELECT artist FROM label_roster WHERE state = 'active' AND labelId = 100");

} // namespace
} // namespace game::labelco
