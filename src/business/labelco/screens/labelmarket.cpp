// LABEL MARKET: who owns the charts, and what each label is made of.
#include "business/business/hub.h"
#include "business/labelco/store.h"
#include "business/labelco/strings.h"
#include "business/labels/look.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/platforms/view.h"
#include "ui/even.h"
#include "ui/listscene.h"
#include "ui/numbers.h"
#include "ui/statkit.h"

#include <algorithm>

namespace game::labelco {

namespace {

using namespace ui;
using store::Label;
namespace color = theme::color;
namespace font = theme::font;
namespace view = platforms::view;

constexpr Color RANKS[] = {{0.95, 0.4, 0.55}, {0.4, 0.6, 0.98},   {0.98, 0.78, 0.18},
                           {0, 0.74, 0.63},   {0.72, 0.36, 0.98}, {0.98, 0.62, 0.22}};
constexpr Color REST{0.55, 0.58, 0.64};
constexpr double INSET = 16;

std::string percent(double share) { return functions::fixed(share * 100, 1) + "%"; }

class LabelMarket : public ListScene {
    std::optional<Label> one; // whose page this is; none: the whole market
    std::vector<Label> all;
    std::vector<Ref<engine::Label>> names, notes; // of all rows

    Header header() override {
        int id = params()["label"].whole();
        if (id > 0) {
            one = store::label(db(), who(), id).value_or(Label{.name = "?"});
            return {
                i18n::named(engine::utf8::upper(one->name)),
                {.onBack = [this] { leaveTo("labelmarket"); }, .subtitle = percent(one->share) + " OF THE MARKET"}};
        }
        all = store::labels(db(), who());
        return {"LABEL MARKET",
                {.onBack = [this] { leaveTo("business"); }, .subtitle = std::to_string(all.size()) + " LABELS"}};
    }

    double draw(Group& content, double width) override {
        return one ? page(content, width) : market(content, width);
    }

    // ---- the market

    double market(Group& content, double width) {
        double independent = 1, rest = 1;
        for (const Label& label : all) independent -= label.share;
        independent = std::max(independent, 0.0);
        rest -= independent;
        std::vector<statkit::SharePart> parts;
        for (size_t i = 0; i < std::min(all.size(), std::size(RANKS)); i++) {
            parts.push_back({all[i].name, all[i].share, RANKS[i]});
            rest -= all[i].share;
        }
        parts.push_back({"", std::max(rest, 0.0), REST});

        constexpr double CARD = 92;
        double y = view::card(content, 0, width, CARD, view::plain(), "SHARE OF THE MUSIC MARKET");
        statkit::share(content, INSET, y + 2, width - 2 * INSET, parts, {.height = 14, .legend = false});
        kit::label(content, "INDEPENDENT ARTISTS " + percent(independent), INSET, y + 34,
                   {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5});
        y = CARD + page::GAP;
        for (size_t i = 0; i < all.size(); i++) y = row(content, y, width, i);
        even(names);
        even(notes);
        return y;
    }

    double row(Group& content, double y, double width, size_t i) {
        constexpr double HEIGHT = 64, EMBLEM = 36;
        const Label& label = all[i];
        Color tint = i < std::size(RANKS) ? RANKS[i] : REST;
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        kit::onTap(ground, [this, id = label.id] { leaveTo("labelmarket", {{"label", id}}); });
        kit::rect(content, 12, y + 18, 4, HEIGHT - 36, tint, 2)->takesTouches = false;
        double middle = y + HEIGHT / 2;
        kit::label(content, "#" + std::to_string(i + 1), 36, middle,
                   {.font = font::black, .size = 14, .color = tint, .centred = true});
        labels::look::emblem(content, label.name, 70, middle, EMBLEM);
        Ref<engine::Label> share = kit::label(content, percent(label.share), width - INSET, middle - 10,
                                              {.font = font::black, .size = 15, .anchorX = 1, .anchorY = 0.5});
        double left = 94, room = width - INSET - left;
        names.push_back(kit::label(
            content, i18n::named(label.name), left, middle - 10,
            {.font = font::black, .size = 15, .color = label.mine() ? RANKS[0] : color::text, .anchorY = 0.5}));
        engine::fitText(names.back(), {.width = room - share->width() - 10, .smallest = 13, .ending = "…"});
        notes.push_back(kit::label(content,
                                   (label.mine() ? i18n::tr("YOU") + " · " : "") + i18n::tr(label.genre) +
                                       i18n::english(" · # {ARTIST|ARTISTS} · PRESTIGE ", label.artists) +
                                       std::to_string(int(label.prestige)),
                                   left, middle + 11, {.size = 11, .color = color::textDim, .anchorY = 0.5}));
        kit::shrink(notes.back(), room, 7, 0.5);
        return y + HEIGHT + page::GAP;
    }

    // ---- a label

    double page(Group& content, double width) {
        int id = one->id;
        auto roster = store::roster(db(), who(), id);
        double y = view::figures(content, 0, width,
                                 {{.caption = "PRESTIGE",
                                   .value = std::to_string(int(one->prestige)),
                                   .line = one->genre,
                                   .color = color::gold},
                                  {.caption = "ARTISTS",
                                   .value = std::to_string(roster.size()),
                                   .line = one->mine() ? "YOUR LABEL" : "SINCE " + std::to_string(one->founded),
                                   .color = color::blue}},
                                 view::plain());

        if (auto history = store::history(db(), who(), id); history.size() >= 2) {
            constexpr double CARD = 170, CHART = 118;
            double inside = view::card(content, y, width, CARD, view::plain(), "MARKET SHARE OVER TIME");
            statkit::line(content, INSET, inside, width - 2 * INSET, CHART, history,
                          {.color = RANKS[0], .format = [](double share) { return percent(share); }});
            y += CARD + page::GAP;
        }

        y = view::section(content, y, "ROSTER");
        if (roster.empty()) y = view::note(content, 4, y, width, strings::market::NO_ARTISTS, view::plain());
        for (const store::Artist& artist : roster)
            y = view::row(content, y, width,
                          {.title = artist.name,
                           .subtitle = i18n::tr(artist.genre) + " · POWER " + std::to_string(artist.power) + " · " +
                                       std::to_string(artist.weeksLeft) + " WK LEFT",
                           .value = functions::dollars(artist.revenue),
                           .valueColor = color::good},
                          view::plain());

        constexpr int NEWEST = 25;
        auto releases = store::discography(db(), who(), id, NEWEST);
        y = view::section(content, y + 8, "DISCOGRAPHY");
        if (releases.empty()) y = view::note(content, 4, y, width, strings::market::NO_RELEASES, view::plain());
        for (const store::Release& release : releases)
            y = view::row(content, y, width,
                          {.title = release.title,
                           .subtitle = i18n::named(release.artist) + " · " +
                                       i18n::tr(release.album ? "ALBUM" : "SINGLE") + " · " +
                                       std::to_string(time::calendar::yearOf(release.abs)),
                           .value = numbers::short_(double(release.strength ? release.strength : release.score))},
                          view::plain());
        return y;
    }
};

const scenes::Entry<LabelMarket> entry("labelmarket");

const business::hub::Tile tile("labelmarket",
                               [](db::Connection&, int) -> std::string { return "WHO OWNS THE CHARTS"; });

} // namespace
} // namespace game::labelco
