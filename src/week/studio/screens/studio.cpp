// MONEY: what the character owns and earns beside music, and the ways to more of both.
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "week/frame/tabscene.h"
#include "week/studio/store.h"
#include "week/studio/strings.h"

#include <algorithm>
#include <array>

namespace game::studio {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

constexpr double GAP = page::GAP, INSET = 14;
constexpr Color ARROW = engine::WHITE.withAlpha(0.4);

struct Shop {
    strings::Text title;
    const char *table, *scene, *icon;
    Color tint;
};
constexpr std::array<Shop, 4> SHOPS{{{strings::VEHICLES, "vehicles", "vehicles", "car", accent::blue},
                                     {strings::REAL_ESTATE, "houses", "houses", "house", accent::teal},
                                     {strings::CLOTHES, "clothes", "clothes", "clothes", accent::pink},
                                     {strings::JEWELRY, "jew", "jewelry", "jewelry", accent::gold}}};

class Studio : public frame::TabScene {
    std::optional<store::Contract> contract;
    double more = 0; // height for each block on a long screen

    double draw(Group& content, double width) override {
        contract = store::contract(db(), who());
        more = spare(contract ? 488 : 460, 6, 20);
        double y = shops(content, width);
        y = factories(content, y, width);
        y = label(content, y, width);
        return work(content, y, width);
    }

    // A card that leads to a scene, or takes no taps without one.
    Ref<Group> card(Group& content, double x, double y, double w, double h, Color tint, const std::string& scene) {
        kit::Glass glass =
            kit::glass(content, x, y, w, h, {.radius = 20, .soft = true, .tint = tint, .tintAlpha = 0.1});
        if (!scene.empty()) kit::onTap(glass.ground, [this, scene] { leaveTo(scene); });
        return glass.group;
    }
    static void sign(Group& card, double x, double y, const std::string& icon, Color tint, double radius = 18) {
        Ref<Circle> circle = card.add<Circle>(radius);
        circle->x = x;
        circle->y = y;
        circle->fill = tint.withAlpha(0.22);
        circle->takesTouches = false;
        icons::draw(card, icon, x, y, 1.05 * radius, tint);
    }
    static Ref<engine::Label> text(Group& card, const std::string& text, double x, double y, double room,
                                   theme::TypeStyle style, double anchorX = 0) {
        Ref<engine::Label> label =
            kit::label(card, text, x, y, {.style = style, .anchorX = anchorX, .anchorY = 0.5});
        kit::shrink(label, room, 8);
        return label;
    }
    static double heading(Group& content, double x, double y, const std::string& text) {
        kit::label(content, text, x + 4, y + 12,
                   {.font = font::bold, .size = 12, .color = color::textDim, .anchorY = 0.5});
        return y + 24;
    }

    double shops(Group& content, double width) {
        constexpr double CROWN = 48;
        double tile = 74 + more, w = (width - GAP) / 2, y = CROWN + more + GAP;
        store::Possessions all;
        std::vector<Ref<engine::Label>> titles;
        for (size_t i = 0; i < SHOPS.size(); i++) {
            const Shop& shop = SHOPS[i];
            store::Possessions owned = store::possessions(db(), who(), shop.table);
            all.prestige += owned.prestige;
            all.allPrestige += owned.allPrestige;
            Ref<Group> group =
                card(content, i % 2 ? w + GAP : 0, y + (i / 2) * (tile + GAP), w, tile, shop.tint, shop.scene);
            sign(group, INSET + 15, tile / 2 - 4, shop.icon, shop.tint, 17);
            double x = INSET + 39, room = w - x - 8;
            titles.push_back(text(group, shop.title, x, tile / 2 - 13, room, {font::black, 12.5}));
            text(group, std::to_string(owned.owned) + " / " + std::to_string(owned.all), x, tile / 2 + 6, room,
                 {font::semi, 13, color::textDim});
            kit::progressBar(group, INSET, tile - 12, w - 2 * INSET, 3,
                             owned.all > 0 ? double(owned.owned) / owned.all : 0, shop.tint);
        }
        even(titles);
        crown(content, width, CROWN + more, all);
        return y + 2 * (tile + GAP);
    }

    // The prestige of all that is owned, and of all there is.
    static void crown(Group& content, double width, double height, const store::Possessions& all) {
        kit::Glass glass = kit::glass(content, 0, 0, width, height,
                                      {.radius = height / 2, .soft = true, .tint = color::gold, .tintAlpha = 0.1});
        Ref<engine::Label> figure = kit::label(
            glass.group, "prestige " + functions::comma(all.prestige) + " / " + functions::comma(all.allPrestige),
            width / 2 + 15, height / 2,
            {.font = font::black,
             .size = 17,
             .color = color::gold,
             .anchorX = 0.5,
             .anchorY = 0.5,
             .fit = width - 70});
        if (Ref<Image> crown = engine::addImage(glass.group, "images/king.png", 22, 22)) {
            crown->x = width / 2 - figure->width() / 2 - 4;
            crown->y = height / 2 - 1;
            crown->tint = color::gold;
        }
    }

    double factories(Group& content, double y, double width) {
        double height = 58 + more;
        store::Factories all = store::factories(db(), who());
        Ref<Group> group = card(content, 0, y, width, height, accent::purple, "merch");
        sign(group, INSET + 18, height / 2, "merch", accent::purple);
        double x = INSET + 46, room = width - x - 30;
        text(group, strings::FACTORIES + ": " + std::to_string(all.owned) + " / " + std::to_string(all.all), x,
             height / 2 - 10, room, {font::black, 14});
        text(group, strings::SPENDING + ": $" + functions::comma(all.costs) + " / " + strings::WEEK, x,
             height / 2 + 10, room, {font::medium, 12, color::textDim});
        kit::chevron(group, width - 18, height / 2, ARROW);
        return y + height + 4;
    }

    double label(Group& content, double y, double width) {
        y = heading(content, 0, y, strings::RECORD_LABEL);
        double height = (contract ? 92 : 64) + more;
        Ref<Group> group = card(content, 0, y, width, height, accent::pink, contract ? "labelcontract" : "labels");
        if (!contract) {
            sign(group, INSET + 18, height / 2, "label", accent::pink);
            double x = INSET + 46;
            std::string own = store::ownLabel(db(), who());
            text(group, own.empty() ? strings::INDEPENDENT : i18n::named(own), x, height / 2 - 10, width - x - 30,
                 {font::black, 15});
            text(group, own.empty() ? strings::SEE_CONTRACTS : strings::SEE_OTHERS, x, height / 2 + 10,
                 width - x - 30, {font::medium, 12, color::textDim});
            kit::chevron(group, width - 18, height / 2, ARROW);
            return y + height + 4;
        }
        text(group, contract->name + i18n::english(" · # {week|weeks}", contract->weeks), width / 2, 22, width - 60,
             {font::black, 15}, 0.5);
        kit::chevron(group, width - 18, 22, ARROW);
        struct {
            int done, all;
            const char* caption;
        } quotas[] = {{contract->lpDone, contract->lp, "LP"},
                      {contract->epDone, contract->ep, "EP"},
                      {contract->singlesDone, contract->singles, "S"}};
        double column = width / 3, x = column / 2, middle = (height + 38) / 2;
        for (const auto& quota : quotas) {
            text(group, std::to_string(quota.done) + "/" + std::to_string(quota.all), x, middle - 9, column - 12,
                 {font::black, 20, quota.done >= quota.all ? color::good : color::text}, 0.5);
            text(group, quota.caption, x, middle + 12, column, {font::semi, 11, color::textDim}, 0.5);
            x += column;
        }
        return y + height + 4;
    }

    double work(Group& content, double y, double width) {
        double height = 62 + more;
        if (std::optional<store::Work> work = store::work(db(), who())) {
            y = heading(content, 0, y, work->kind);
            Ref<Group> group = card(content, 0, y, width, height, color::good, work->scene);
            sign(group, INSET + 18, height / 2, "briefcase", color::good);
            bool more = !work->scene.empty();
            if (more) kit::chevron(group, width - 18, height / 2, ARROW);
            double x = INSET + 46, room = width - x - INSET - (more ? 16 : 0);
            text(group, work->title, x, height / 2 - 15, room, {font::black, 14});
            text(group, work->progress, x, height / 2 + 3, room, {font::medium, 12, color::textDim});
            kit::progressBar(group, x, height / 2 + 17, room, 4, work->part, color::good);
            return y + height;
        }
        double w = (width - GAP) / 2;
        even({entry(content, 0, y, w, height, strings::JOB, "WORK", "briefcase", color::good,
                    me.alive() ? "job" : ""),
              entry(content, w + GAP, y, w, height, strings::TOURS, "START", "tour", color::warning,
                    me.free() ? "tours1" : "")});
        return y + 24 + height;
    }
    Ref<engine::Label> entry(Group& content, double x, double y, double w, double h, const std::string& title,
                             const std::string& caption, const std::string& icon, Color tint,
                             const std::string& scene) {
        bool enabled = !scene.empty();
        y = heading(content, x, y, title);
        Ref<Group> group = card(content, x, y, w, h, enabled ? tint : color::disabled, scene);
        double left = w < 125 ? INSET : INSET + 46; // the word alone where the play area is narrow
        if (left > INSET) sign(group, INSET + 18, h / 2, icon, enabled ? tint : color::gray);
        kit::chevron(group, w - 18, h / 2, enabled ? tint : color::tertiaryLabel);
        return text(group, caption, left, h / 2, w - left - 30,
                    {font::black, 15, enabled ? color::text : color::textDim});
    }
};

const scenes::Entry<Studio> studio("studio");

} // namespace
} // namespace game::studio
