// FOLLOWING: the artists and the other careers whose photos the player sees.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "phone/classic/look.h"
#include "phone/social2/view.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/words.h"

namespace game::classic {

using namespace game::ui;

namespace {

class Following : public Scene {
    void create(const Params&) override {
        constexpr double HEIGHT = 68, LEFT = 72;
        auto accounts = store::following(db(), who());
        page::backdrop(view());
        double top = page::header(view(), words::FOLLOWING,
                                  {.onBack = [this] { leaveTo("ig"); },
                                   .subtitle = i18n::english("# {account|accounts}", accounts.size())});
        if (accounts.empty())
            page::nothing(view(), top, "Nobody you know well enough", icons::get("artists"), page::accent::pink);
        page::rows(view(), top, accounts.size(), HEIGHT, [accounts](Group& row, double width, size_t index) {
            const store::Account& account = accounts[index];
            kit::rect(row, 0, 0, width, HEIGHT, theme::color::surfaceRaised, page::ROW_RADIUS);
            constexpr double FACE = 48;
            if (!account.picture.empty() && photo::exists(account.picture)) {
                Ref<Circle> face = row.add<Circle>(FACE / 2);
                face->x = 38;
                face->y = HEIGHT / 2;
                face->fill = photo::paint(account.picture);
            } else {
                charts::look::avatar(row, account.name, int64_t(index), 38 - FACE / 2, (HEIGHT - FACE) / 2, FACE,
                                     FACE / 2);
            }
            Ref<Label> handle = kit::label(row, social2::view::handle(account.name).substr(1), LEFT, HEIGHT / 2 - 9,
                                           {.font = theme::font::bold, .size = 14, .anchorY = 0.5});
            kit::shrink(handle, width - LEFT - 40, 9);
            if (account.famous)
                if (Ref<Image> mark = engine::addImage(row, "images/verifed.png", 14, 14)) {
                    mark->x = LEFT + handle->width() + 13;
                    mark->y = HEIGHT / 2 - 9;
                }
            kit::label(row, account.name, LEFT, HEIGHT / 2 + 11,
                       {.size = 12, .color = theme::color::textDim, .anchorY = 0.5});
        });
        functions::mask(view());
    }
};

const scenes::Entry<Following> entry("ig_following");

} // namespace
} // namespace game::classic
