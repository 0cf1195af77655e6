// SUMMARY: what the song costs. It belongs to the career once this is paid.
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/sleeve/sleeve.h"
#include "music/songs/store.h"
#include "music/songs/strings.h"
#include "ui/avatar.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/words.h"

#include <algorithm>

namespace game::songs {

namespace {

using namespace ui;
namespace strings = songs::strings::newsong;
namespace color = theme::color;
namespace font = theme::font;

class SongSummary : public Scene {
    store::Prices prices;
    store::Bill bill;
    career::Record me;
    double room = 0; // for it, above the button
    Ref<engine::Label> amount, cost;

    void create(const Params& params) override {
        prices = {int64_t(params["lyrics"].number()), int64_t(params["prod"].number()),
                  int64_t(params["studio"].number())};
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        bill = store::bill(db(), who(), prices);
        me = career::record(db(), who());
        double top = page::header(view(), strings::SUMMARY,
                                  {.onBack = [this] { back(); }, .cash = me.cash, .energy = me.energy});

        constexpr double BUTTON = 50, BELOW = BUTTON + 28;
        room = screen.bottom - top - BELOW;
        page::scroll(
            view(), top, [this](Group& content, double width) { return draw(content, width); }, BELOW);
        kit::button(view(), {.label = words::forEnergy("RECORD IT", model::ENERGY),
                             .left = screen.left + page::MARGIN,
                             .top = screen.bottom - BUTTON - 16,
                             .width = screen.width - 2 * page::MARGIN,
                             .height = BUTTON,
                             .onTap = [this] { pay(); }})
            .background->name = "OK";
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        constexpr double INSET = 18, EDGE = 8, LEAST = 66, MOST = 220, TITLE = 44;
        struct Item {
            std::string text;
            int64_t amount;
        };
        std::vector<Item> items{
            {"GHOSTWRITER", prices.lyrics}, {strings::PRODUCER, prices.producer}, {"STUDIO", prices.studio}};
        for (size_t i = 0; i < bill.features.size(); i++)
            items.push_back({"FEAT " + std::to_string(i + 1), bill.features[i]});
        std::erase_if(items, [](const Item& item) { return item.amount <= 0; });

        // On a low screen the cover is small and the lines close up, so that the bill is seen to its end.
        bool cheaper = bill.discount && bill.sum > 0;
        double count = double(items.size() + 2 + cheaper);
        double cover = std::min(room - 44 * count - 2 * EDGE - TITLE - 2 * page::GAP, MOST);
        bool large = cover > 1.5 * LEAST;
        const double TOP = (large ? cover + TITLE : LEAST) + page::GAP;
        double step = std::clamp((room - TOP - 2 * EDGE) / count, 30.0, 44.0);
        sleeve::Sleeve sleeve{.title = bill.title,
                              .artist = me.name,
                              .genre = bill.genre,
                              .year = me.year,
                              .seed = bill.song,
                              .portrait = avatar::photo(db(), who())};
        if (large) {
            sleeve::small(content, sleeve, (width - cover) / 2, 0, cover);
            kit::label(content, i18n::named(bill.title), width / 2, cover + TITLE / 2,
                       {.font = font::black, .size = 20, .centred = true, .fit = width - 2 * INSET});
        } else {
            page::row(content, 0, width, LEAST);
            sleeve::small(content, sleeve, 9, 9, LEAST - 18);
            engine::fitText(kit::label(content, i18n::named(bill.title), LEAST + 4, LEAST / 2,
                                       {.font = font::black, .size = 18, .anchorY = 0.5}),
                            {.width = width - LEAST - 4 - INSET, .smallest = 12, .ending = "…"});
        }
        double height = step * count + 2 * EDGE;
        kit::surface(content, 0, TOP, width, height, {.paint = color::surfaceRaised});
        double y = TOP + EDGE + step / 2;
        auto line = [&](const std::string& text, const std::string& value, bool heavy) {
            const char* weight = heavy ? font::black : font::medium;
            kit::label(
                content, text, INSET, y,
                {.font = weight, .size = 15, .color = heavy ? color::text : color::secondaryLabel, .anchorY = 0.5});
            Ref<engine::Label> figure =
                kit::label(content, value, width - INSET, y,
                           {.font = weight, .size = heavy ? 20.0 : 15.0, .anchorX = 1, .anchorY = 0.5});
            y += step;
            return figure;
        };
        for (const Item& item : items) line(item.text, functions::dollars(item.amount), false);
        if (!items.empty()) kit::rect(content, INSET, y - step / 2, width - 2 * INSET, 0.5, color::separator);
        amount = line(strings::TOTAL, functions::dollars(bill.sum), true);
        if (cheaper) {
            kit::rect(content, width - INSET - amount->width(), amount->y, amount->width(), 1.5, color::bad);
            amount = line("-" + std::to_string(*bill.discount) + "% (LABEL)", functions::dollars(bill.total), true);
        }
        icons::draw(content, "energy", INSET + 8, y, 18, color::blue);
        cost = kit::label(content, std::to_string(model::ENERGY), width - INSET, y,
                          {.font = font::black, .size = 20, .color = color::blue, .anchorX = 1, .anchorY = 0.5});
        return TOP + height;
    }

    void back() {
        store::takeBack(db(), who());
        leaveTo("newsong"); // as it was left
    }

    void pay() {
        if (Outcome paid = store::pay(db(), who(), prices); !paid) {
            functions::shake(paid.lack == Outcome::Lack::CASH ? amount : cost);
            return answer(paid);
        }
        scenes::remove("newsong");
        leaveTo("unreleased");
    }
};

const scenes::Entry<SongSummary> entry("songsummary");

} // namespace
} // namespace game::songs
