// SONG: the older way to a music video. A director is paid and makes it at once.
#include "career/record.h"
#include "character/look/somebody.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/streams/schema.h"
#include "music/video/look.h"
#include "music/video/strings.h"
#include "ui/scene.h"
#include "ui/words.h"

#include <cmath>

namespace game::video {

namespace {

using namespace ui;
namespace strings = video::strings::video2;
namespace color = theme::color;
namespace font = theme::font;

class DirectorPick : public Scene {
    int64_t id = 0;
    int number = 0; // from 0

    void create(const Params& params) override {
        constexpr int COUNT = int(catalog::DIRECTORS.size());
        id = params["id"].whole();
        number = (int(params["director"].whole()) % COUNT + COUNT) % COUNT;
        career::Record me = career::record(db(), who());
        page::backdrop(view());
        double top = page::header(view(), strings::SONG,
                                  {.onBack = [this] { leaveTo("unr_vid"); }, .cash = me.cash, .energy = me.energy});
        page::scroll(
            view(), top, [this](Group& content, double width) { return draw(content, width); }, look::FOOT);
        look::footButton(view(), words::forEnergy("SHOOT", store::ENERGY), color::blue, [this] { make(); });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        constexpr double CARD = 64, ARROW = 44, TILE = 108, LOW = 640;
        const double FACE = theme::screen().height < LOW ? 50 : 104, CHAIR = FACE + 58;
        const catalog::Director& director = catalog::DIRECTORS[size_t(number)];
        auto middle = [&](const std::string& text, double x, double y, double room, const char* face, double size,
                          Color tint) {
            return kit::label(content, text, x, y,
                              {.font = face, .size = size, .color = tint, .centred = true, .fit = room});
        };
        double half = width / 2, y = page::sectionHeader(content, 0, strings::SONG);
        kit::surface(content, 0, y, width, CARD, {.paint = color::surfaceRaised});
        middle(i18n::named(store::song(db(), who(), id).value_or(store::Song{}).title), half, y + CARD / 2,
               width - 32, font::black, 20, color::text);
        y = page::sectionHeader(content, y + CARD + page::GAP, strings::DIRECTOR);
        kit::surface(content, 0, y, width, CHAIR, {.paint = color::surfaceRaised});
        game::look::somebody::face(content, std::string(director.name), director.sex, half, y + 14 + FACE / 2, FACE,
                                   Gradient{color::blue, {0.16, 0.1, 0.34}});
        middle(std::string(director.name), half, y + CHAIR - 22, width - 2 * ARROW - 40, font::black, 18,
               color::text);
        for (int by : {-1, 1}) {
            double x = by < 0 ? 10 : width - 10 - ARROW;
            Ref<Rect> ground = kit::rect(content, x, y + (CHAIR - ARROW) / 2, ARROW, ARROW, color::fill, ARROW / 2);
            ground->name = by < 0 ? "director before" : "next director";
            Ref<Group> arrow = kit::chevron(content, x + ARROW / 2 + by * 3, y + CHAIR / 2, color::text, 1.2);
            arrow->xScale = arrow->xScale * by;
            arrow->takesTouches = false;
            kit::onTap(ground, [this, by] { reload({{"director", number + by}}); });
        }
        y += CHAIR + page::GAP;

        double w = (width - page::GAP) / 2, left = w / 2, right = width - w / 2;
        kit::surface(content, 0, y, w, TILE, {.paint = color::surfaceRaised});
        kit::surface(content, w + page::GAP, y, w, TILE, {.paint = color::surfaceRaised});
        middle(strings::COST, left, y + 18, w - 20, font::semi, 12, color::textDim);
        Ref<Label> price =
            middle(functions::dollars(director.price), left, y + 46, w - 20, font::black, 20, color::text);
        if (auto off = db().row<int>("SELECT off FROM labels WHERE who = ? AND now = 1", who())) {
            kit::rect(content, left - price->width() / 2 - 3, y + 45, price->width() + 6, 2, color::bad);
            middle("-" + std::to_string(*off) + "% (label)", left, y + 68, w - 20, font::medium, 12,
                   color::textDim);
            middle(functions::dollars(model::discounted(director.price, *off)), left, y + 88, w - 20, font::black,
                   17, color::good);
        }
        middle(strings::VIEWS, right, y + 18, w - 20, font::semi, 12, color::textDim);
        double pop =
            difficulty::effects::factorOf(db(), who(), &difficulty::profiles::DifficultyProfile::videoPop, 1);
        middle("~" + functions::percent(listeners::audience::videoReach(director.dir) * 0.45) + " OF SONG", right,
               y + 46, w - 20, font::black, 20, color::text);
        kit::label(content,
                   "STREAMS - POPULARITY +" +
                       functions::percent(listeners::audience::videoPopularity(director.dir) * pop),
                   right, y + 64,
                   {.font = font::medium,
                    .size = 12,
                    .color = color::textDim,
                    .width = w - 24,
                    .align = engine::Align::CENTER,
                    .anchorX = 0.5});
        return y + TILE;
    }

    void make() {
        Outcome made = store::hire(db(), who(), id, catalog::DIRECTORS[size_t(number)]);
        made ? leaveTo("unr_vid") : answer(made);
    }
};

const scenes::Entry<DirectorPick> entry("video2", "SELECT id FROM songs WHERE released = 1");

} // namespace
} // namespace game::video
