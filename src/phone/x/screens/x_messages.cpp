// X: everybody with whom the player has exchanged messages.
#include "engine/text.h"
#include "engine/touch.h"
#include "phone/x/strings.h"
#include "phone/x/view.h"

namespace game::x {

using namespace game::ui;
using kit::label;

namespace {

class Messages : public Screen {
    void draw(const Params&) override {
        theme::ScreenRect screen = theme::screen();
        double top = topBar({.onBack = [this] { leaveTo("x_home"); }, .title = strings::MESSAGES});
        view::line(view(), top, screen.width, screen.left);
        Ref<ScrollView> list = this->list(top + 1);
        double width = list->width();
        std::vector<store::Conversation> talks = store::conversations(db(), who());
        if (talks.empty()) {
            double room = width - 2 * view::MARGIN;
            Ref<Label> welcome = label(list->content(), "Welcome to your inbox", view::MARGIN, 28,
                                       {.font = theme::font::black, .size = 28, .width = room});
            label(list->content(), "Artists and fans write to you here.", view::MARGIN, 28 + welcome->height() + 8,
                  {.size = 15, .color = view::MUTED, .width = room});
        }
        list->rows(talks.size(), view::ACCOUNT_WITH_LINE, [=, this](Group& row, size_t index) {
            const store::Conversation& talk = talks[index];
            view::account(row, width,
                          {.account = account(talk.account).value_or(store::Account{.name = "?"}),
                           .subtitle = talk.text,
                           .badge = talk.unread,
                           .onTap = [this, id = talk.account] {
                               leaveTo("x_thread", {{"account", id}, {"fromParams", here()}});
                           }});
        });
        nav("mail");
    }
};

const scenes::Entry<Messages> entry("x_messages");

} // namespace
} // namespace game::x
