// NET WORTH: everything that the player owns, and what it cost.
#include "business/wealth/schema.h"
#include "business/wealth/store.h"
#include "business/wealth/strings.h"
#include "career/record.h"
#include "character/shop/store.h"
#include "character/shop/strings.h"
#include "core/numbers.h"
#include "engine/base/files.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "ui/statkit.h"

#include <algorithm>
#include <cmath>

namespace game::wealth {

using functions::dollars;

namespace {

using namespace ui;
using shop::store::Goods, shop::store::Item;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;
namespace texts = strings::networth;

int64_t sum(const std::vector<Item>& items) {
    int64_t sum = 0;
    for (const Item& item : items) sum += item.price;
    return sum;
}

class NetWorth : public ListScene {
    int64_t cash = 0, invested = 0;
    std::vector<Item> vehicles, houses, factories, clothes, jewelry;

    Header header() override {
        cash = career::record(db(), who()).cash;
        invested = int64_t(std::floor(store::portfolioValue(db(), who())));
        auto owned = [&](Goods goods) { return shop::store::owned(db(), who(), goods); };
        vehicles = owned(Goods::VEHICLES);
        houses = owned(Goods::HOUSES);
        factories = owned(Goods::FACTORIES);
        clothes = owned(Goods::CLOTHES);
        jewelry = owned(Goods::JEWELRY);
        return {"NET WORTH", {.onBack = [this] { leaveTo("home"); }}};
    }

    // The whole, and what it is made of.
    double total(Group& content, double width) {
        const std::pair<int64_t, Color> parts[] = {
            {cash, accent::teal},        {invested, accent::blue},       {sum(vehicles), color::warning},
            {sum(houses), accent::pink}, {sum(factories), accent::gray}, {sum(clothes), accent::purple},
            {sum(jewelry), accent::gold}};
        int64_t worth = 0, owned = 0;
        for (auto [amount, tint] : parts) {
            worth += amount;
            owned += std::max<int64_t>(0, amount);
        }
        double y = page::banner(content, 0, width,
                                {.title = dollars(std::max<int64_t>(0, worth)), .picture = "images/safe.png"});
        if (owned <= 0) return y;
        std::vector<statkit::SharePart> shares;
        for (auto [amount, tint] : parts)
            shares.push_back({.share = double(std::max<int64_t>(0, amount)) / double(owned), .color = tint});
        return y + statkit::share(content, 0, y, width, shares, {.legend = false}) + 12;
    }

    double draw(Group& content, double width) override {
        std::vector<page::GroupRow> money{
            {.title = texts::CASH, .value = dollars(cash), .icon = icons::get("cash"), .tint = accent::teal}};
        if (schema::enabled)
            money.push_back({.title = texts::INVESTMENTS,
                             .value = dollars(invested),
                             .icon = icons::get("invest"),
                             .tint = accent::blue});
        double y = page::group(content, total(content, width), width, money).bottom;
        y = goods(content, y, width, texts::VEHICLES, vehicles, "veh", 112);
        y = goods(content, y, width, texts::HOUSES, houses, "houses", 112);
        y = goods(content, y, width, texts::MERCH, factories, "merch", 60);
        return page::group(content, y, width,
                           {{.title = texts::CLOTHES,
                             .value = dollars(sum(clothes)),
                             .icon = icons::get("clothes"),
                             .tint = accent::purple},
                            {.title = texts::JEWELRY,
                             .value = dollars(sum(jewelry)),
                             .icon = icons::get("jewelry"),
                             .tint = accent::gold}})
            .bottom;
    }

    double goods(Group& content, double y, double width, const std::string& title, const std::vector<Item>& items,
                 const std::string& folder, double pictureWidth) {
        constexpr double HEIGHT = 76, INSET = 8;
        kit::label(content, dollars(sum(items)), width - 16, y + 14,
                   {.font = font::black, .size = 13, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        y = page::sectionHeader(content, y, engine::utf8::upper(title));
        if (items.empty()) {
            constexpr double EMPTY = 46;
            kit::surface(content, 0, y, width, EMPTY, {.paint = color::surfaceRaised, .alpha = 0.6});
            kit::label(content, "None yet", 16, y + EMPTY / 2,
                       {.font = font::semi, .size = 14, .color = color::textDim, .anchorY = 0.5});
            return y + EMPTY + page::GAP + 12;
        }
        for (const Item& item : items) {
            kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
            std::string file = "images/" + folder + "/" + std::to_string(item.id) + ".jpg";
            Ref<Rect> picture = kit::rect(content, INSET, y + INSET, pictureWidth, HEIGHT - 2 * INSET,
                                          color::background.withAlpha(0.35), 14);
            if (engine::files::find(file)) picture->fill = engine::PictureFill{.file = file};
            double left = pictureWidth + 2 * INSET + 6;
            bool named = folder == "merch";
            if (named)
                kit::label(content, merch::strings::FACTORIES.at(size_t(item.id - 1)), left, y + 26,
                           {.font = font::black, .size = 15, .anchorY = 0.5, .fit = width - left - 12});
            kit::label(content, dollars(item.price), left, y + (named ? 50 : HEIGHT / 2),
                       {.font = named ? font::semi : font::black,
                        .size = named ? 13.0 : 17.0,
                        .color = named ? color::textDim : color::text,
                        .anchorY = 0.5});
            y += HEIGHT + page::GAP;
        }
        return y + 12;
    }
};

const scenes::Entry<NetWorth> entry("networth");

} // namespace
} // namespace game::wealth
