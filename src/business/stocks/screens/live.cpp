// The tab Live: the market on which players trade in each other's companies.
#include "business/stocks/app.h"
#include "business/stocks/online.h"
#include "business/stocks/strings.h"
#include "engine/shapes.h"
#include "engine/text.h"

namespace game::stocks {

using namespace ui;
namespace color = look::color;
namespace font = look::font;

double Vevedizir::live(Group& content, double width) {
    Ref<Group> page = content.add<Group>();
    look::live(page, width / 2, 60, 34, color::ember);
    look::text(page, strings::LIVE_CONNECTING, width / 2, 100, {.color = color::dim, .anchorX = 0.5, .fit = width});
    online::load(db(), who(), [=, this](online::Answer answer) {
        page->clear(); // nobody waits any more when it has left the display
        bool signIn = answer == online::Answer::SIGN_IN;
        constexpr double BUTTON = 220;
        look::live(page, width / 2, 96, 64, color::faint);
        Ref<Label> why = kit::label(page, signIn ? strings::LIVE_SIGN_IN : strings::LIVE_OFFLINE, width / 2, 156,
                                    {.font = font::display,
                                     .size = 15,
                                     .color = color::dim,
                                     .width = std::min(width - 40, 300.0),
                                     .align = Align::CENTER,
                                     .anchorX = 0.5});
        look::mainButton(page, signIn ? strings::LIVE_OPEN_RIZIDI : strings::LIVE_RETRY, (width - BUTTON) / 2,
                         156 + why->height() + 26, BUTTON, true, [this, signIn] {
                             kit::haptic();
                             if (signIn)
                                 open("rizidi");
                             else
                                 reload();
                         });
    });
    return page->height() + 60;
}

} // namespace game::stocks
