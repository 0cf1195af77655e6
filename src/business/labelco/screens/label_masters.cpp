// YOUR MASTERS: who owns the songs that were made under contract, and what it takes to get them back.
#include "business/business/hub.h"
#include "business/business/terms.h"
#include "business/labelco/look.h"
#include "business/labelco/rights.h"
#include "business/labelco/strings.h"
#include "career/record.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/scene.h"

namespace game::labelco {

namespace {

using namespace ui;
namespace masters = strings::masters;
namespace font = theme::font;
using business::terms::TermOption;

constexpr double INSET = 14;

class LabelMasters : public Scene {
    void create(const Params& params) override {
        double top = look::header(view(), masters::TITLE,
                                  {.onBack = [this, back = params["back"].text("business")] { leaveTo(back); },
                                   .cash = career::record(db(), who()).cash});
        // The first row is the contract that runs.
        constexpr double HEIGHT = 104;
        auto songs = rights::masters(db(), who());
        page::rows(view(), top, songs.size() + 1, HEIGHT, [=, this](Group& row, double width, size_t i) {
            if (i == 0)
                contract(row, width, HEIGHT, songs.empty());
            else
                song(row, width, songs[i - 1]);
        });
        functions::mask(view());
    }

    void contract(Group& row, double width, double height, bool none) {
        constexpr double RECORD = 25, LEFT = INSET + 2 * RECORD + 14, CARD = 76;
        auto running = rights::active(db(), who());
        look::card(row, 0, 0, width, CARD, {.accent = running.has_value()});
        look::vinyl(row, INSET + RECORD, CARD / 2, RECORD, true);
        double room = width - LEFT - INSET;
        kit::label(row, none ? masters::NONE : masters::SONGS, 2, height - 12,
                   {.font = font::semi, .size = 14, .color = look::color::dim, .anchorY = 0.5, .fit = width});
        if (!running) {
            kit::label(row, masters::NO_DEAL, LEFT, CARD / 2,
                       {.size = 13, .color = look::color::dim, .width = room, .anchorY = 0.5});
            return;
        }
        const TermOption* deal = business::terms::rights(running->key);
        auto line = [&](const std::string& text, double y, const char* weight, double size, Color tint) {
            kit::label(row, text, LEFT, y,
                       {.font = weight, .size = size, .color = tint, .anchorY = 0.5, .fit = room});
        };
        bool mine = deal && deal->masters == TermOption::Masters::ARTIST, cut = deal && deal->cut360 > 0;
        line(running->label + "  ·  " +
                 std::string(!deal                    ? masters::CLASSIC
                             : deal->licenseWeeks > 0 ? masters::LICENSE
                             : mine                   ? masters::DISTRIBUTION
                                                      : masters::DEAL_360),
             cut ? 17 : 25, font::black, 15, look::color::gold);
        line(std::string(strings::rights::TITLE) + " " +
                 std::string(deal && deal->licenseWeeks > 0 ? strings::rights::LICENSED
                             : mine                         ? strings::rights::YOURS
                                                            : strings::rights::LABELS),
             cut ? 38 : 50, font::medium, 12, look::color::dim);
        if (cut)
            line(strings::rights::CUT_360(business::terms::percent(deal->cut360)), 58, font::medium, 12,
                 look::color::bad);
    }

    void song(Group& row, double width, const rights::Master& master) {
        constexpr double HEIGHT = 104;
        look::card(row, 0, 0, width, HEIGHT, {.accent = master.owned});
        double room = width - 2 * INSET;
        kit::label(row, master.title, INSET, 20,
                   {.font = font::black, .size = 16, .color = look::color::text, .anchorY = 0.5, .fit = room});
        kit::label(row, master.owned ? std::string(masters::YOURS) : master.label, INSET, 41,
                   {.font = font::medium,
                    .size = 13,
                    .color = master.owned ? look::color::good : look::color::dim,
                    .anchorY = 0.5,
                    .fit = room});
        if (master.owned) return;
        look::button(row, masters::BUY(look::short_(master.price)), INSET, 56, room,
                     {.height = 38,
                      .kind = look::ButtonOptions::PRIMARY,
                      .disabled = !master.canBuy,
                      .onTap = [this, id = master.song] { answer(rights::buyMaster(db(), who(), id)); }});
    }
};

const scenes::Entry<LabelMasters> entry("label_masters");

const business::hub::Tile tile("label_masters",
                               [](db::Connection&, int) -> std::string { return "WHO OWNS YOUR SONGS"; });

} // namespace
} // namespace game::labelco
