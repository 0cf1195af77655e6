// NEW POST: a photo with or without a picture.
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "phone/classic/look.h"
#include "phone/classic/model.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>

namespace game::classic {

using namespace game::ui;
namespace color = theme::color;

namespace {

class NewPhoto : public Scene {
    void create(const Params&) override {
        theme::ScreenRect screen = theme::screen();
        bool can = career::record(db(), who()).energy >= model::ENERGY;
        page::backdrop(view());
        double top = page::header(view(), "NEW POST", {.onBack = [this] { leaveTo("ig"); }, .rightReserve = 150});
        if (!can)
            kit::shrink(
                kit::label(
                    view(), "YOU NEED 5 ENERGY POINTS", screen.right - page::MARGIN, screen.top + 31,
                    {.font = theme::font::black, .size = 11, .color = color::bad, .anchorX = 1, .anchorY = 0.5}),
                screen.width / 2, 7);

        double side = std::min(screen.width - 2 * page::MARGIN - 40, 170.0), left = screen.centerX - side / 2;
        double y = top + 20;
        Ref<Rect> blank = kit::rect(view(), left, y, side, side, engine::WHITE, 20);
        blank->fill = engine::PictureFill{.file = "nophoto.jpg"};
        blank->alpha = can ? 0.95 : 0.4;
        y += side;
        kit::label(
            view(), "OR", screen.centerX, y + 36,
            {.font = theme::font::black, .size = 16, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        double height = std::floor(side * 0.6);
        Ref<Rect> upload = kit::rect(view(), left, y + 66, side, height, can ? color::blue : color::disabled, 20);
        icons::draw(view(), "release", screen.centerX, y + 66 + height * 0.36, 30);
        kit::label(view(), "UPLOAD", screen.centerX, y + 66 + height * 0.74,
                   {.font = theme::font::black, .size = 17, .anchorX = 0.5, .anchorY = 0.5});
        functions::mask(view());
        if (!can) return;
        kit::onTap(blank, [this] { post(); });
        // The picture comes first: without one there is nothing to upload, and nothing to pay.
        kit::onTap(upload, [this] {
            photo::pick(picked(), [this, view = Ref<Group>(view())] {
                if (view) post();
            });
        });
    }

    std::string picked() const { return "ig" + std::to_string(who()) + "_new.jpg"; }

    void post() {
        store::Posted posted = store::photo(db(), who());
        if (!posted) {
            engine::files::remove(picked());
            return answer(posted);
        }
        engine::files::rename(picked(), "ig" + std::to_string(who()) + "_" + std::to_string(posted.id) + ".jpg");
        leaveTo("ig", {{"toast", posted.message}});
    }
};

const scenes::Entry<NewPhoto> entry("ig_new");

} // namespace
} // namespace game::classic
