// STREAMING: the three services side by side, or one alone: what is streamed, what it earns, who listens, and what
// the services offer.
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/text.h"
#include "music/distribution/store.h"
#include "music/platforms/schema.h"
#include "music/platforms/store.h"
#include "music/platforms/strings.h"
#include "music/platforms/view.h"
#include "ui/iphone/unread.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/phone_apps.h"
#include "ui/scene.h"
#include "world/world/schema.h"
#include "world/world/store.h"

#include <algorithm>
#include <cmath>

namespace game::platforms {

namespace {

using namespace ui;
using catalog::COUNT, catalog::DATA, catalog::PerService;
using numbers::short_;
namespace color = theme::color;
constexpr double GAP = page::GAP, INSET = 14;
constexpr size_t BEST = 5; // songs

class Platforms : public Scene {
    int service = -1; // -1: all of them
    const view::Skin* skin = nullptr;
    int weeks = 0; // that the charts show

    void create(const Params& params) override {
        service = std::clamp(params["tab"].whole(1), 1, COUNT + 1) - 2;
        draw();
        if (std::string text = params["toast"].text(); !text.empty()) kit::toast(view(), text, kit::Kind::GOOD);
    }

    void draw() {
        constexpr int ALL = 96;
        skin = service < 0 ? &view::plain() : &view::skin(service);
        weeks = statkit::weeks("streaming").weeks.value_or(ALL);
        view().clear();
        service < 0 ? page::backdrop(view()) : view::ground(view(), *skin);
        double top = page::header(view(), engine::utf8::upper(std::string(strings::OVERVIEW)),
                                  {.onBack = [this] { goBack("socialmedia"); }, .subtitle = strings::OVERVIEW_SUB});
        page::scroll(view(), top, [this](Group& content, double width) {
            std::vector<std::string> tabs{"Overview"};
            for (int i = 0; i < COUNT; i++) tabs.push_back(view::brief(i));
            double y = view::tabs(
                content, 0, width, tabs, size_t(service + 1),
                [this](size_t tab) {
                    service = int(tab) - 1;
                    draw();
                },
                *skin);
            if (service < 0) y = offers(content, y, width);
            y += statkit::range(content, 0, y, width, "streaming", [this](auto) { draw(); },
                                {skin->accent, skin->panel});
            return service < 0 ? all(content, y, width) : one(content, y, width);
        });
        functions::mask(view());
    }

    // ---- all services

    double all(Group& content, double y, double width) {
        PerService<store::Summary> summary = store::overview(db(), who());
        PerService<store::History> history;
        for (int i = 0; i < COUNT; i++) history[size_t(i)] = store::history(db(), who(), i, weeks);
        int64_t monthly = 0;
        for (const store::Summary& each : summary) monthly += each.monthly;

        Sum streams = sum(history, &store::History::streams), earned = sum(history, &store::History::earned);
        std::string note = strings::THIS_WEEK;
        y = view::figures(content, y, width,
                          {{"STREAMS", short_(streams.now), note, color::text, streams.delta()},
                           {"EARNED", numbers::money(earned.now), note, color::good, earned.delta()}},
                          *skin);
        y = view::figures(content, y, width,
                          {{strings::MONTHLY, short_(double(monthly)), "on all services", color::gold},
                           {"PER STREAM", rateOf(earned.now, streams.now), note}},
                          *skin);
        auto distributor = distribution::store::current(db(), who());
        if (int64_t coming = distributor ? distribution::store::pending(db(), who()) : 0; coming > 0)
            y = view::note(content, 4, y, width - 8,
                           strings::ON_ITS_WAY(std::string(distributor->entry->name), functions::comma(coming)),
                           *skin);
        y = lines(content, y, width, history);
        y = shares(content, y, width, summary);

        y = view::section(content, y + GAP, "SERVICES");
        for (int i = 0; i < COUNT; i++) {
            const store::Summary& each = summary[size_t(i)];
            y = view::row(content, y, width,
                          {.service = i,
                           .title = std::string(DATA[size_t(i)].name),
                           .subtitle = i18n::english("# {stream|streams} · ", short_(double(each.streams))) +
                                       numbers::money(double(each.earned)) + " · " +
                                       rateOf(double(each.earned), double(each.streams)),
                           .value = short_(double(each.monthly)),
                           .onTap =
                               [this, i] {
                                   service = i;
                                   draw();
                               }},
                          *skin);
        }
        y = bestOfAll(content, y, width);
        y = cities(content, y, width, monthly);
        return deals(content, y, width);
    }

    struct Sum {
        double now = 0;
        std::optional<double> before;
        statkit::Delta delta() const { return statkit::delta(now, before); }
    };
    static Sum sum(const PerService<store::History>& history, std::vector<double> store::History::*field) {
        Sum sum{.before = 0};
        for (const store::History& each : history) {
            const std::vector<double>& values = each.*field;
            if (!values.empty()) sum.now += values.back();
            if (values.size() > 1) *sum.before += values[values.size() - 2];
        }
        return sum;
    }
    static std::string rateOf(double earned, double streams) {
        return "$" + functions::fixed(streams > 0 ? earned / streams : 0, 4);
    }

    double lines(Group& content, double y, double width, const PerService<store::History>& history) {
        constexpr double CHART = 100;
        std::vector<statkit::Series> series;
        for (size_t i = 0; i < history.size(); i++)
            series.push_back({view::brief(int(i)), history[i].streams, DATA[i].accent});
        // The chart's names may need a second line: the card is drawn below it when its height is known.
        Ref<Group> card = content.add<Group>();
        card->y = y;
        Ref<Group> chart = content.add<Group>();
        chart->y = y;
        double height = 40 +
                        statkit::multiLine(chart, INSET, 40, width - 2 * INSET, CHART, series,
                                           {.ground = skin->panel, .zero = true})
                            .height +
                        INSET;
        view::card(card, 0, width, height, *skin, "STREAMS BY SERVICE");
        return y + height + GAP;
    }

    double shares(Group& content, double y, double width, const PerService<store::Summary>& summary) {
        std::vector<statkit::SharePart> parts;
        for (size_t i = 0; i < summary.size(); i++)
            parts.push_back({view::brief(int(i)), summary[i].share, DATA[i].accent});
        Ref<Group> card = content.add<Group>();
        card->y = y;
        double height = 36 + statkit::share(content, INSET, y + 36, width - 2 * INSET, parts) + 6;
        view::card(card, 0, width, height, *skin, engine::utf8::upper(std::string(strings::SHARE)));
        return y + height + GAP;
    }

    double bestOfAll(Group& content, double y, double width) {
        std::map<int64_t, store::Song> songs;
        for (int i = 0; i < COUNT; i++)
            for (store::Song& song : store::songs(db(), who(), i)) {
                auto [found, added] = songs.try_emplace(song.id, song);
                if (added) continue;
                found->second.week += song.week;
                found->second.total += song.total;
            }
        std::vector<store::Song> best;
        for (auto& [id, song] : songs) best.push_back(std::move(song));
        std::ranges::sort(best, [](const store::Song& a, const store::Song& b) {
            return std::pair(a.week, a.total) > std::pair(b.week, b.total);
        });
        return ranked(content, y, width, best, [](const store::Song&) { return std::string(); });
    }

    double ranked(Group& content, double y, double width, const std::vector<store::Song>& songs,
                  const std::function<std::string(const store::Song&)>& more) {
        if (songs.empty()) return y;
        y = view::section(content, y + GAP, "TOP SONGS");
        for (size_t i = 0; i < std::min(songs.size(), BEST); i++)
            y = view::row(content, y, width,
                          {.cover = songs[i].cover(),
                           .title = std::to_string(i + 1) + ". " + i18n::named(songs[i].title),
                           .subtitle = short_(double(songs[i].total)) + " all time" + more(songs[i]),
                           .value = short_(double(songs[i].week))},
                          *skin);
        return y;
    }

    // The same as on the phone's map, as long as there is one.
    std::vector<model::CityListeners> topCities(int64_t monthly) {
        constexpr size_t SHOWN = 5;
        if (!world::schema::enabled) return model::cities(monthly, career::record(db(), who()).name);
        std::vector<model::CityListeners> cities;
        size_t home = world::store::home(db(), who());
        for (auto& [city, listeners] : world::model::cities(world::store::reach(db(), who()), home, monthly))
            if (cities.size() < SHOWN && listeners > 0) cities.push_back({city->name, listeners});
        return cities;
    }

    double cities(Group& content, double y, double width, int64_t monthly) {
        if (monthly <= 0) return y;
        std::vector<model::CityListeners> cities = topCities(monthly);
        y = view::section(content, y + GAP, "TOP CITIES");
        double height = 40 * double(cities.size()) + 20, inside = view::card(content, y, width, height, *skin);
        for (const model::CityListeners& city : cities)
            inside = view::bar(content, inside, width,
                               {std::string(city.city), short_(double(city.listeners)),
                                double(city.listeners) / std::max(1.0, double(cities[0].listeners)), color::accent},
                               *skin);
        return y + height + GAP;
    }

    // ---- offers and deals

    double offers(Group& content, double y, double width) {
        std::vector<store::Deal> offers = store::offers(db(), who());
        if (offers.empty()) return y;
        for (const store::Deal& offer : offers) y = this->offer(content, y, width, offer);
        return y + GAP;
    }

    double offer(Group& content, double y, double width, const store::Deal& offer) {
        constexpr double ICON = 44, LEFT = INSET + ICON + 12, BUTTON = 104;
        const catalog::Service& from = DATA[size_t(offer.service)];
        bool exclusive = offer.kind == "exclusive";
        Ref<Group> card = content.add<Group>();
        card->y = y;
        view::icon(content, offer.service, INSET + ICON / 2, y + INSET + ICON / 2, ICON);
        Ref<Label> title = kit::label(
            content, exclusive ? strings::EXCLUSIVE + ": " + offer.title : std::string(strings::UP_NEXT), LEFT,
            y + 26, {.font = theme::font::black, .size = 16, .color = from.accent, .anchorY = 0.5});
        engine::fitText(title, {.width = width - LEFT - INSET, .smallest = 13, .ending = "…"});
        double below = view::note(
            content, LEFT, y + 42, width - LEFT - INSET,
            exclusive ? strings::EXCL_INFO(offer.weeks, std::string(from.name), functions::comma(offer.advance))
                      : std::string(strings::UP_NEXT_INFO),
            *skin);
        double middle = below + 18, right = width - INSET;
        auto reply = [this, id = offer.id](bool accept) {
            return [=, this] {
                Outcome outcome = store::answer(db(), who(), id, accept);
                // An offer that is gone by now goes from the screen, too.
                if (!outcome && outcome.message.empty()) return reload({{"tab", 1}});
                answer(outcome, {{"tab", 1}});
            };
        };
        right -=
            view::pill(content, right, middle, {strings::DECLINE, color::gray, reply(false), BUTTON}, *skin) + 10;
        view::pill(content, right, middle, {strings::ACCEPT, color::good, reply(true), BUTTON}, *skin);
        double height = middle + 16 + INSET - y;
        view::card(card, 0, width, height, *skin);
        return y + height + GAP;
    }

    double deals(Group& content, double y, double width) {
        std::vector<store::Deal> deals = store::deals(db(), who());
        if (service >= 0) std::erase_if(deals, [&](const store::Deal& deal) { return deal.service != service; });
        if (!deals.empty())
            y = view::section(content, y + GAP, engine::utf8::upper(std::string(strings::ACTIVE_DEALS)));
        int now = career::record(db(), who()).abs();
        for (const store::Deal& deal : deals)
            y = view::row(content, y, width,
                          {.service = deal.service,
                           .title = engine::utf8::upper(deal.kind == "upnext"      ? std::string(strings::UP_NEXT)
                                                        : deal.kind == "exclusive" ? std::string(strings::EXCLUSIVE)
                                                                                   : deal.kind),
                           .subtitle = deal.title,
                           .value = deal.end >= now ? std::to_string(deal.end - now + 1) + " WK" : ""},
                          *skin);
        if (service < 0 && deals.empty() && store::offers(db(), who()).empty()) {
            y = view::section(content, y + GAP, engine::utf8::upper(std::string(strings::OFFERS)));
            y = view::note(content, 4, y, width - 8, strings::NO_OFFERS, *skin);
        }
        return y;
    }

    // ---- one of them

    double one(Group& content, double y, double width) {
        constexpr double CARD = 166, CHART = 92;
        const catalog::Service& entry = DATA[size_t(service)];
        store::Profile profile = store::profile(db(), who(), service);
        store::History history = store::history(db(), who(), service, weeks);
        auto change = [](const std::vector<double>& values, bool whole) {
            std::optional<double> before;
            if (values.size() > 1) before = whole ? values.front() : values[values.size() - 2];
            return statkit::delta(values.empty() ? 0 : values.back(), before);
        };
        y = view::figures(
            content, y, width,
            {{strings::MONTHLY, short_(double(profile.monthly)), "", entry.accent, change(history.monthly, true)},
             {strings::FOLLOWERS, short_(double(profile.followers)), ""}},
            *skin);
        y = view::figures(
            content, y, width,
            {{"STREAMS", short_(history.lastStreams()), strings::THIS_WEEK, color::text,
              change(history.streams, false)},
             {"EARNED", numbers::money(history.lastEarned()), rateOf(history.lastEarned(), history.lastStreams()),
              color::good, change(history.earned, false)}},
            *skin);
        double inside = view::card(content, y, width, CARD, *skin, "STREAMS PER WEEK");
        statkit::line(content, INSET, inside + 16, width - 2 * INSET, CHART, history.streams,
                      {.color = entry.accent, .ground = skin->panel, .labelOf = view::weeksAgo(history.streams)});
        y += CARD + GAP;
        inside = view::card(content, y, width, CARD, *skin, "EARNED PER WEEK");
        statkit::bars(content, INSET, inside + 16, width - 2 * INSET, CHART, history.earned,
                      {.color = color::good,
                       .scrub = true,
                       .format = numbers::money,
                       .labelOf = view::weeksAgo(history.earned)});
        y += CARD + GAP;

        y = view::button(
            content, y, width, "OPEN " + std::string(entry.upper),
            [&entry, this] {
                leaveTo(std::string(entry.scene), {{"from", name()}});
            },
            *skin);
        if (service == catalog::SOUNDIFY)
            y = view::button(
                content, y, width, "SOUNDIFY " + strings::FOR_ARTISTS,
                [this] {
                    leaveTo("soundify_artists", {{"from", name()}});
                },
                *skin, true);
        y = ranked(content, y, width, store::songs(db(), who(), service), [](const store::Song& song) {
            return i18n::english(" · # {save|saves}", short_(double(song.saves)));
        });
        return deals(content, y, width);
    }
};

bool there() { return schema::enabled; }
const scenes::Entry<Platforms> platforms("platforms");
const phone_apps::Availability apps[] = {{"amazone", there}, {"pear", there}, {"platforms", there}};
const ui::iphone::Unread offers("platforms", "", [](db::Connection& db, int who) {
    return there() ? int(store::offers(db, who).size()) : 0;
});

} // namespace
} // namespace game::platforms
