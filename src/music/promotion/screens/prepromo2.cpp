// The steps that announce a release, one after another, each for some energy.
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/promotion/model.h"
#include "music/promotion/store.h"
#include "music/promotion/strings.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/words.h"

namespace game::promotion {

namespace {

using namespace ui;
using store::Coming;
namespace color = theme::color;
namespace font = theme::font;

template <Coming COMING>
class Steps : public Scene {
    int64_t id = 0;
    std::vector<Ref<engine::Label>> titles;

    static std::vector<std::string> captions() {
        std::string announce = strings::ANNOUNCE, date = strings::RELEASE_DATE;
        if (COMING == Coming::SINGLE) return {announce, "SNIPPET #1", "SNIPPET #2", date};
        return {announce, "SNIPPET #1", "SNIPPET #2", "SNIPPET #3", "TRACKLIST", date};
    }

    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        int done = store::steps(db(), who(), COMING, id);
        page::backdrop(view());
        double top =
            page::header(view(), i18n::named(params["name"].text()),
                         {.onBack = [this] { leaveTo(COMING == Coming::ALBUM ? "prepromo" : "prepromo_s"); },
                          .energy = career::record(db(), who()).energy});
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = 0;
            int step = 1;
            for (const std::string& caption : captions()) y = draw(content, y, width, step++, caption, done);
            even(titles);
            Ref<engine::Label> hint = kit::label(content, strings::HINT, width / 2, y + 4,
                                                 {.size = 12,
                                                  .color = color::textDim,
                                                  .width = width - 24,
                                                  .align = engine::Align::CENTER,
                                                  .anchorX = 0.5});
            y += 4 + hint->height() + page::GAP;
            page::ornament(view(), top + y, "images/a8.png", page::accent::purple);
            return y - page::GAP;
        });
        functions::mask(view());
    }

    double draw(Group& content, double y, double width, int step, const std::string& caption, int done) {
        constexpr double HEIGHT = 64, PILL = 88, TEXT = 50;
        double middle = y + HEIGHT / 2;
        bool next = step == done + 1;
        kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        if (step <= done)
            kit::surface(content, 0, y, width, HEIGHT,
                         {.radius = page::ROW_RADIUS, .paint = color::tint, .alpha = 0.25});
        kit::label(content, std::to_string(step), 30, middle,
                   {.font = font::black, .size = 26, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        Ref<engine::Label> text =
            kit::label(content, caption, TEXT, middle,
                       {.font = font::black, .size = 15, .alpha = step <= done + 1 ? 1 : 0.4, .anchorY = 0.5});
        kit::shrink(text, width - TEXT - PILL - 24, 9, 0.5);
        titles.push_back(text);
        if (step <= done) {
            icons::draw(content, "check", width - 30, middle, 22, color::tint);
            return y + HEIGHT + page::GAP;
        }

        double left = width - PILL - 14, pillHeight = 40;
        Ref<Rect> pill = kit::rect(content, left, middle - pillHeight / 2, PILL, pillHeight,
                                   next ? page::accent::blue : color::disabled, pillHeight / 2);
        // Other languages need the whole pill for each.
        auto line = [&](const std::string& text, double y, double size) {
            return kit::label(content, text, left + PILL / 2, middle + y,
                              {.font = font::black, .size = size, .centred = true, .fit = PILL - 14});
        };
        Ref<engine::Label> verb = line("POST", -7, 13), cost = line(words::energy(model::STEP_ENERGY), 8, 11);
        if (next)
            kit::onTap(pill, [this, step] { answer(store::announce(db(), who(), COMING, id, step)); });
        else
            pill->alpha = verb->alpha = cost->alpha = 0.5;
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Steps<Coming::ALBUM>> album("prepromo2", "SELECT id, name FROM albums WHERE released = 0");
const scenes::Entry<Steps<Coming::SINGLE>> single("prepromo2_s",
                                                  "SELECT id, title AS name FROM songs WHERE released = 0");

} // namespace
} // namespace game::promotion
