// YOUR MASTERS: who owns the songs that were made under contract, and what it takes to get them back.
#include "business/business/hub.h"
#include "business/contracts/terms.h"
#include "business/labelco/look.h"
#include "business/labelco/rights.h"
#include "business/labelco/strings.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/sleeve/sleeve.h"
#include "ui/scene.h"

namespace game::labelco {

namespace {

using namespace ui;
namespace masters = strings::masters;
namespace font = theme::font;
using contracts::terms::TermOption;

constexpr double INSET = 14, HEAD = 96; // of the running contract

class LabelMasters : public Scene {
    void create(const Params& params) override {
        double top = look::header(view(), masters::TITLE,
                                  {.onBack = [this, back = params["back"].text("business")] { leaveTo(back); },
                                   .cash = career::record(db(), who()).cash});
        constexpr double CONTRACT = HEAD + 32, SONG = 62;
        auto songs = rights::masters(db(), who());
        theme::ScreenRect screen = theme::screen();
        Ref<Group> card = view().add<Group>();
        card->x = screen.left + page::MARGIN;
        card->y = top;
        contract(*card, screen.width - 2 * page::MARGIN, songs.empty());
        page::rows(view(), top + CONTRACT, songs.size(), SONG,
                   [=, this](Group& row, double width, size_t i) { song(row, width, SONG, songs[i]); });
        if (songs.empty()) page::ornament(view(), top + CONTRACT, "images/gold.png", look::color::gold);
        functions::mask(view());
    }

    void contract(Group& row, double width, bool none) {
        constexpr double RECORD = 25, LEFT = INSET + 2 * RECORD + 14, CARD = HEAD;
        auto running = rights::active(db(), who());
        look::card(row, 0, 0, width, CARD, {.accent = running.has_value()});
        look::vinyl(row, INSET + RECORD, CARD / 2, RECORD, true);
        double room = width - LEFT - INSET;
        kit::label(row, none ? masters::NONE : masters::SONGS, 2, CARD + 18,
                   {.font = font::semi, .size = 14, .color = look::color::dim, .anchorY = 0.5, .fit = width});
        if (!running) {
            kit::label(row, masters::NO_DEAL, LEFT, CARD / 2,
                       {.size = 13, .color = look::color::dim, .width = room, .anchorY = 0.5});
            return;
        }
        const TermOption* deal = contracts::terms::rights(running->key);
        auto line = [&](const std::string& text, double y, const char* weight, double size, Color tint) {
            kit::label(row, text, LEFT, y,
                       {.font = weight, .size = size, .color = tint, .anchorY = 0.5, .fit = room});
        };
        bool mine = deal && deal->masters == TermOption::Masters::ARTIST, cut = deal && deal->cut360 > 0;
        line(running->label, 21, font::black, 16, look::color::gold);
        line(!deal                    ? masters::CLASSIC
             : deal->licenseWeeks > 0 ? masters::LICENSE
             : mine                   ? masters::DISTRIBUTION
                                      : masters::DEAL_360,
             41, font::semi, 13, look::color::text);
        Ref<Label> owner =
            kit::label(row,
                       std::string(strings::rights::TITLE) + " " +
                           std::string(deal && deal->licenseWeeks > 0 ? strings::rights::LICENSED
                                       : mine                         ? strings::rights::YOURS
                                                                      : strings::rights::LABELS),
                       LEFT, 53, {.size = 12, .color = look::color::dim, .width = room, .align = Align::LEFT});
        owner->lines = cut ? 1 : 2;
        if (cut)
            line(strings::rights::CUT_360(contracts::terms::percent(deal->cut360)), 79, font::medium, 12,
                 look::color::bad);
    }

    void song(Group& row, double width, double height, const rights::Master& master) {
        constexpr double BUTTON = 112, SLEEVE = 44, LEFT = 9 + SLEEVE + 11;
        look::card(row, 0, 0, width, height, {.accent = master.owned});
        sleeve::song(row, db(), who(), master.song, 9, (height - SLEEVE) / 2, SLEEVE);
        double room = width - LEFT - INSET - (master.owned ? 0 : BUTTON + 8);
        kit::label(row, i18n::named(master.title), LEFT, 21,
                   {.font = font::black, .size = 16, .color = look::color::text, .anchorY = 0.5, .fit = room});
        kit::label(row, master.owned ? std::string(masters::YOURS) : master.label, LEFT, 42,
                   {.font = font::medium,
                    .size = 13,
                    .color = master.owned ? look::color::good : look::color::dim,
                    .anchorY = 0.5,
                    .fit = room});
        if (master.owned) return;
        look::button(row, masters::BUY(look::short_(master.price)), width - INSET - BUTTON, 12, BUTTON,
                     {.height = height - 24,
                      .size = 13,
                      .kind = master.canBuy ? look::ButtonOptions::PRIMARY : look::ButtonOptions::PLAIN,
                      .onTap = [this, id = master.song] { answer(rights::buyMaster(db(), who(), id)); }});
    }
};

const scenes::Entry<LabelMasters> entry("label_masters");

const business::hub::Tile tile("label_masters",
                               [](db::Connection&, int) -> std::string { return "WHO OWNS YOUR SONGS"; });

} // namespace
} // namespace game::labelco
