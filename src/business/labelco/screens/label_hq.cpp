// The headquarters of the player's own label; before there is one, the page on which it is founded.
#include "business/business/hub.h"
#include "business/labelco/catalog.h"
#include "business/labelco/empire.h"
#include "business/labelco/look.h"
#include "business/labelco/tabs.h"
#include "career/record.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::labelco {

namespace {

using namespace ui;
namespace hq = strings::hq;
namespace font = theme::font;
using Kind = look::ButtonOptions;

struct Tab {
    std::string_view key, icon;
    strings::Text name;
};
constexpr Tab TABS[] = {{"hq", "home", hq::TAB_HQ},
                        {"roster", "record", hq::TAB_ROSTER},
                        {"scout", "search", hq::TAB_AR},
                        {"staff", "staff", hq::TAB_STAFF},
                        {"deals", "deals", hq::TAB_DEALS}};

constexpr double INSET = 14, GAP = 8, BAR = 58;

std::string percent(double share) { return functions::fixed(share * 100, 1) + "%"; }

class LabelHq : public Scene {
    career::Record me;
    std::optional<store::Label> own;
    std::string tab;

    void create(const Params& params) override {
        me = career::record(db(), who());
        own = store::mine(db(), who());
        tab = params["tab"].text(params.has("id")          ? "deals" // HOME told of a label for sale
                                 : name() == "label_scout" ? "scout"
                                                           : "hq");
        look::HeaderOptions header{.onBack = [this] { leaveTo(this->params()["back"].text("business")); },
                                   .cash = me.cash};
        if (own) header.subtitle = i18n::tr(own->genre) + "  ·  " + percent(own->share);
        double top = look::header(view(), own ? own->name : std::string(hq::FOUND_TITLE), header);
        if (!own)
            page::scroll(view(), top, [this](Group& content, double width) { return founding(content, width); });
        else if (tab == "roster")
            roster(top);
        else
            page::scroll(
                view(), top, [this](Group& content, double width) { return draw(content, width); }, BAR);
        if (own) tabBar();
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        tabs::Desk desk{db(), who(), content, width, [this](const Outcome& outcome) { answer(outcome); }};
        return tab == "scout"   ? tabs::scout(desk)
               : tab == "staff" ? tabs::staff(desk)
               : tab == "deals" ? tabs::deals(desk, params().has("id"))
                                : dashboard(content, width);
    }

    void tabBar() {
        theme::ScreenRect screen = theme::screen();
        double top = screen.bottom - BAR, each = screen.width / double(std::size(TABS)), x = screen.left + each / 2;
        constexpr Color GROUND{look::color::bg.r * 0.8, look::color::bg.g * 0.8, look::color::bg.b * 0.8, 0.98};
        kit::rect(view(), screen.left, top, screen.width, screen.fullBottom - top, GROUND);
        kit::rect(view(), screen.left, top, screen.width, 1, look::color::gold.withAlpha(0.35));
        for (const Tab& each_ : TABS) {
            bool open = tab == each_.key;
            Color tint = open ? look::color::gold : look::color::faint;
            if (open) kit::rect(view(), x - 25, top + 7, 50, 27, look::color::gold.withAlpha(0.14), 13.5);
            icons::draw(view(), std::string(each_.icon), x, top + 20.5, 19, tint);
            kit::label(view(), each_.name, x, top + 45,
                       {.font = font::semi, .size = 11, .color = tint, .centred = true, .fit = each - 4});
            if (!open)
                kit::tapArea(view(), x - each / 2, top, each, BAR, [this, key = std::string(each_.key)] {
                    kit::haptic();
                    turnTo({{"tab", key}});
                });
            x += each;
        }
    }

    void openArtist(int64_t artist) {
        kit::haptic();
        leaveTo("label_artist",
                {{"artist", artist}, {"back", Params{{"tab", tab}, {"back", params()["back"].text("business")}}}});
    }

    // ---- the founding page

    double founding(Group& content, double width) {
        constexpr double RECORD = 58;
        look::vinyl(content, width / 2, RECORD + 10, RECORD, true);
        double y = 2 * RECORD + 30;
        auto weekly = [this](int64_t amount) { return look::dollars(store::price(db(), who(), amount)); };
        y +=
            kit::label(content, hq::FOUND_NOTE(weekly(catalog::OVERHEAD.base), weekly(catalog::OVERHEAD.perArtist)),
                       width / 2, y,
                       {.size = 14,
                        .color = look::color::dim,
                        .width = width - 24,
                        .align = Align::CENTER,
                        .anchorX = 0.5})
                ->height() +
            18;
        auto names = store::nameOptions(db(), who());
        std::vector<std::string> genres(genres::LIST.begin(), genres::LIST.end());
        auto played = std::ranges::find(genres, store::newestGenre(db(), who()));
        int name = choice("nameIndex", names.size()),
            genre =
                choice("genreIndex", genres.size(), played == genres.end() ? 1 : int(played - genres.begin()) + 1);
        y = picker(content, y, width, hq::NAME, "nameIndex", names, name);
        y = picker(content, y, width, hq::GENRE, "genreIndex", genres, genre);

        bool known = me.popularity >= catalog::FOUND.popularity;
        int64_t price = store::price(db(), who(), catalog::FOUND.cost);
        Ref<engine::Label> cost =
            kit::label(content, look::dollars(price), 2, y + 16,
                       {.font = font::black, .size = 20, .color = look::color::gold, .anchorY = 0.5});
        kit::label(content, hq::POPULARITY(catalog::FOUND.popularity, int(me.popularity)), width - 2, y + 16,
                   {.font = font::semi,
                    .size = 13,
                    .color = known ? look::color::good : look::color::bad,
                    .anchorX = 1,
                    .anchorY = 0.5,
                    .fit = width - cost->width() - 16});
        y += 38;
        look::button(content, hq::FOUND, 0, y, width,
                     {.height = 50, .size = 16, .kind = Kind::PRIMARY, .disabled = !known, .onTap = [=, this] {
                          answer(store::found(db(), who(), size_t(name - 1), genres[size_t(genre - 1)]));
                      }});
        return y + 50;
    }

    int choice(const std::string& param, size_t count, int first = 1) const {
        return std::clamp(params()[param].whole(first), 1, int(count));
    }

    double picker(Group& content, double y, double width, const std::string& caption, const std::string& param,
                  const std::vector<std::string>& options, int chosen) {
        constexpr double HEIGHT = 52, ARROW = 44;
        kit::label(content, caption, 4, y + 8,
                   {.font = font::semi, .size = 12, .color = look::color::faint, .anchorY = 0.5});
        y += 20;
        look::card(content, 0, y, width, HEIGHT);
        kit::label(content, options[size_t(chosen - 1)], width / 2, y + HEIGHT / 2,
                   {.font = font::black,
                    .size = 17,
                    .color = look::color::text,
                    .centred = true,
                    .fit = width - 2 * ARROW - 12});
        int count = int(options.size());
        for (int step : {-1, 1}) {
            double x = step < 0 ? 4 : width - ARROW - 4;
            look::button(content, step < 0 ? "‹" : "›", x, y + 4, ARROW,
                         {.height = HEIGHT - 8, .size = 22, .onTap = [=, this] {
                              reload({{param, (chosen - 1 + step + count) % count + 1}});
                          }});
        }
        return y + HEIGHT + 14;
    }

    // ---- the dashboard

    double dashboard(Group& content, double width) {
        auto books = store::finances(db(), who());
        auto market = store::labels(db(), who());
        auto artists = empire::roster(db(), who());
        double y = profit(content, width, books);

        auto rank = std::ranges::find(market, catalog::PLAYER_ID, &store::Label::id) - market.begin() + 1;
        struct {
            std::string caption, value, line;
            Color tint;
        } figures[] = {
            {hq::SHARE, percent(own->share), hq::RANK(rank, market.size()), look::color::gold},
            {hq::PRESTIGE, std::to_string(int(own->prestige)), hq::PRESTIGE_SUB, look::color::text},
            {hq::ARTISTS, std::to_string(artists.size()), hq::ARTISTS_SUB, look::color::text},
            {hq::SALARIES, look::short_(empire::salaries(db(), who())), hq::SALARIES_SUB, look::color::text}};
        constexpr double HEIGHT = 80;
        double each = (width - GAP) / 2;
        for (size_t i = 0; i < std::size(figures); i++) {
            double x = i % 2 ? each + GAP : 0, room = each - 2 * INSET;
            look::card(content, x, y, each, HEIGHT);
            auto line = [&](const std::string& text, double at, const char* weight, double size, Color tint) {
                kit::label(content, text, x + INSET, y + at,
                           {.font = weight, .size = size, .color = tint, .anchorY = 0.5, .fit = room});
            };
            line(figures[i].caption, 17, font::semi, 12, look::color::faint);
            line(figures[i].value, 40, font::black, 21, figures[i].tint);
            line(figures[i].line, 63, font::medium, 12, look::color::dim);
            if (i % 2) y += HEIGHT + GAP;
        }

        y = alerts(content, y + 4, width, artists);
        auto note = [&](const std::string& text) {
            kit::label(
                content, text, 2, y + 12,
                {.font = font::medium, .size = 13, .color = look::color::dim, .anchorY = 0.5, .fit = width - 4});
            y += 24;
        };
        if (auto major = empire::distribution(db(), who())) {
            auto label = store::label(db(), who(), *major);
            note(hq::DIST_WITH(label ? label->name : "?"));
        }
        for (const empire::Imprint& imprint : empire::imprints(db(), who()))
            note(hq::IMPRINT_LINE(imprint.name, i18n::tr(imprint.genre)));
        if (store::listed(db(), who())) return y;
        look::button(content, hq::CLOSE_LABEL, 0, y + 10, width,
                     {.kind = Kind::DANGER, .sure = hq::CLOSE_LABEL_SURE, .onTap = [this] {
                          answer(store::close(db(), who()));
                      }});
        return y + 54;
    }

    double profit(Group& content, double width, const std::vector<store::Books>& books) {
        constexpr double CHART = 56, BASE = 142;
        constexpr size_t WEEKS = 12;
        int finance = empire::levels(db(), who())[size_t(staff::Dept::FINANCE)];
        bool forecast = finance > 0 && !books.empty();
        double height = books.empty() ? 78 : BASE + (forecast ? 38 : 14);
        look::card(content, 0, 0, width, height, {.radius = 20});
        kit::label(content, hq::WEEK_PROFIT, INSET + 2, 20,
                   {.font = font::semi,
                    .size = 13,
                    .color = look::color::dim,
                    .anchorY = 0.5,
                    .fit = width - 2 * INSET - 4});
        int64_t latest = books.empty() ? 0 : books.back().profit();
        Ref<engine::Label> figure = kit::label(content, look::dollars(latest), INSET + 2, 48,
                                               {.font = font::black,
                                                .size = 30,
                                                .color = latest < 0 ? look::color::bad : look::color::text,
                                                .anchorY = 0.5,
                                                .fit = width - 2 * INSET});
        if (motion::entering())
            motion::countUp(
                figure, double(latest), [](double value) { return look::dollars(int64_t(value)); }, 450);

        int64_t most = 1;
        for (const store::Books& week : books) most = std::max(most, std::abs(week.profit()));
        double slot = (width - 2 * INSET) / double(WEEKS), x = INSET;
        for (size_t i = 0; i < books.size(); i++, x += slot) {
            double h = std::max(3.0, double(std::abs(books[i].profit())) / double(most) * CHART);
            Color tint = books[i].profit() >= 0 ? look::color::gold : look::color::bad;
            kit::rect(content, x + 3, BASE - h, slot - 6, h, tint.withAlpha(i + 1 == books.size() ? 1 : 0.55), 3);
        }
        if (forecast) {
            constexpr size_t MONTH = 4; // weeks
            int64_t sum = 0;
            size_t weeks = std::min(MONTH, books.size());
            for (size_t i = books.size() - weeks; i < books.size(); i++) sum += books[i].profit();
            kit::shrink(kit::label(content, hq::FORECAST(look::short_(sum * int64_t(MONTH) / int64_t(weeks))),
                                   INSET + 2, BASE + 19,
                                   {.font = font::medium, .size = 12, .color = look::color::dim, .anchorY = 0.5}),
                        width - 2 * INSET, 9, 0.5);
        }
        return height + GAP;
    }

    struct Alert {
        std::string text;
        Color tint;
        int64_t artist = 0; // whose page it leads to; none leads to the newcomers
    };
    // As things stand, and if nothing new comes out until the contract ends.
    static bool renews(const empire::RosterRow& artist, int weeksLeft) {
        const dev::Plan* plan = dev::plan(artist.plan);
        double mood = artist.morale;
        for (int week = 0; week <= weeksLeft; week++)
            mood = model::morale(mood, false, artist.marketing) + (plan ? plan->morale : 0);
        return mood >= model::CONTENT;
    }
    std::vector<Alert> alerts(const std::vector<empire::RosterRow>& artists) {
        constexpr int ENDING = 8;
        constexpr double FADING = 0.2;
        int now = me.abs();
        std::vector<Alert> alerts;
        if (artists.empty()) alerts.push_back({hq::NO_ROSTER, look::color::gold});
        for (const empire::RosterRow& artist : artists) {
            if (int left = artist.weeksLeft(now); left <= ENDING && !renews(artist, left))
                alerts.push_back(
                    {hq::ALERT_LEAVING(artist.name, std::max(left, 1)), look::color::bad, artist.artist});
            else if (artist.morale < model::CONTENT)
                alerts.push_back({hq::ALERT_UNHAPPY(artist.name), look::color::bad, artist.artist});
        }
        // Whoever is signed young begins with a rest, in which nothing grows but the mood.
        constexpr int ROOM = 100, RESTED = 80;
        for (const empire::RosterRow& artist : artists)
            if ((artist.plan.empty() || (artist.plan == "rest" && artist.morale >= RESTED)) &&
                artist.power + ROOM <= artist.potential)
                alerts.push_back({hq::ALERT_PLAN(artist.name), look::color::blue, artist.artist});
        for (const empire::ProspectView& talent : empire::prospects(db(), who()))
            if (talent.buzz < FADING) alerts.push_back({hq::ALERT_FADING(talent.name), look::color::blue});
        for (const empire::Planned& release : empire::releases(db(), who(), {}, 30)) {
            auto artist = std::ranges::find(artists, release.artist, &empire::RosterRow::artist);
            if (release.state == "planned" && release.due <= now + 1 && artist != artists.end())
                alerts.push_back({hq::ALERT_RELEASE(artist->name, dev::kind(release.kind)->name), look::color::good,
                                  release.artist});
        }
        return alerts;
    }

    double alerts(Group& content, double y, double width, const std::vector<empire::RosterRow>& artists) {
        constexpr size_t MOST = 8;
        constexpr double HEIGHT = 44;
        std::vector<Alert> all = alerts(artists);
        y = look::section(content, y, hq::ALERTS, all.empty() ? std::string(hq::ALL_QUIET) : "", width);
        for (size_t i = 0; i < std::min(MOST, all.size()); i++) {
            const Alert& alert = all[i];
            Ref<Rect> card = look::card(content, 0, y, width, HEIGHT, {.radius = 14});
            kit::rect(content, INSET, y + HEIGHT / 2 - 4, 8, 8, alert.tint, 4)->takesTouches = false;
            engine::fitText(kit::label(content, alert.text, INSET + 18, y + HEIGHT / 2,
                                       {.font = font::medium,
                                        .size = 13,
                                        .color = look::color::text,
                                        .width = width - 2 * INSET - 34,
                                        .anchorY = 0.5}),
                            {.height = HEIGHT - 8, .smallest = 11, .ending = "…"});
            kit::chevron(content, width - 18, y + HEIGHT / 2, look::color::faint);
            kit::onTap(card, [this, artist = alert.artist] {
                artist ? openArtist(artist) : turnTo({{"tab", "scout"}});
            });
            y += HEIGHT + 6;
        }
        return y + 4;
    }

    // ---- the roster

    void roster(double top) {
        auto artists = empire::roster(db(), who());
        if (artists.empty()) {
            page::scroll(
                view(), top,
                [this](Group& content, double width) {
                    double y = look::section(content, 0, hq::TAB_ROSTER, hq::NO_ROSTER, width) + GAP;
                    look::button(content, "A&R", 0, y, width,
                                 {.height = 50, .size = 16, .kind = Kind::PRIMARY, .onTap = [this] {
                                      turnTo({{"tab", "scout"}});
                                  }});
                    return y + 50;
                },
                BAR);
            return;
        }
        constexpr double HEIGHT = 92;
        int now = me.abs();
        page::rows(
            view(), top, artists.size(), HEIGHT,
            [=, this](Group& row, double width, size_t i) { card(row, width, HEIGHT, artists[i], now); }, BAR);
    }

    void card(Group& row, double width, double height, const empire::RosterRow& artist, int now) {
        constexpr double RECORD = 18, LEFT = INSET + 2 * RECORD + 16;
        Color mood = look::mood(artist.morale);
        Ref<Rect> ground = look::card(row, 0, 0, width, height);
        kit::onTap(ground, [this, id = artist.artist] { openArtist(id); });
        look::vinyl(row, INSET + RECORD + 2, height / 2 - 8, RECORD, false, mood);
        charts::look::avatar(row, artist.name, artist.artist, INSET + 2, height / 2 - 8 - RECORD, 2 * RECORD,
                             RECORD);
        auto right = [&](const std::string& text, double y, Color tint) {
            return kit::label(row, text, width - INSET, y,
                              {.font = font::semi, .size = 12, .color = tint, .anchorX = 1, .anchorY = 0.5})
                ->width();
        };
        double room = width - INSET - LEFT - 8;
        double first = room - right(hq::MORALE(int(artist.morale)), 22, mood);
        double second = room - right(hq::WEEKS_LEFT(artist.weeksLeft(now)), 43, look::color::dim);
        kit::label(row, artist.name, LEFT, 22,
                   {.font = font::black, .size = 16, .color = look::color::text, .anchorY = 0.5, .fit = first});
        std::string about = i18n::tr(artist.genre);
        if (artist.deal360) about += "  ·  360";
        if (artist.mode == empire::Mode::AUTOPILOT) about += "  ·  " + hq::AUTOPILOT;
        kit::label(row, about, LEFT, 43,
                   {.font = font::medium, .size = 12, .color = look::color::dim, .anchorY = 0.5, .fit = second});
        constexpr double FIGURE = 40;
        look::meter(row, LEFT, 67, width - LEFT - INSET - FIGURE, artist.power, 1000,
                    {.mark = double(artist.potential)});
        kit::label(row, std::to_string(artist.power), width - INSET, 70,
                   {.font = font::black, .size = 14, .color = look::color::gold, .anchorX = 1, .anchorY = 0.5});
    }
};

const scenes::Entry<LabelHq> entry("label_hq");
const scenes::Entry<LabelHq> scout("label_scout"); // the same, open at the newcomers

const business::hub::Tile tile("label_hq", [](db::Connection& db, int who) -> std::string {
    auto own = store::mine(db, who);
    return own ? engine::utf8::upper(own->name) : "FOUND A RECORD LABEL";
});

} // namespace
} // namespace game::labelco
