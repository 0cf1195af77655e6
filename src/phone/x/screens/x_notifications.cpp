// X: who answered the player, and who liked what.
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "phone/x/strings.h"
#include "phone/x/view.h"
#include "ui/icons.h"
#include "ui/pages.h"
#include "ui/people.h"

#include <algorithm>

namespace game::x {

using namespace game::ui;
using kit::label;
namespace font = theme::font;

namespace {

class Notifications : public Screen {
    void draw(const Params& params) override {
        constexpr int NEWEST = 60;
        constexpr const char* KINDS[] = {"", "reply", "mention"};
        int tab = std::clamp(params["tab"].whole(1), 1, 3);
        theme::ScreenRect screen = theme::screen();
        double top = topBar({.onBack = [this] { leaveTo("x_home"); }, .title = strings::NOTIFICATIONS});
        top = view::tabs(view(), screen.left, top, screen.width, {"All", strings::TAB_REPLIES, "Mentions"}, tab,
                         [this](int tab) {
                             turnTo({{"tab", tab}});
                         });
        int unread = store::unread(db(), who());
        Ref<ScrollView> list = this->list(top);
        std::vector<store::Notice> notices = store::notices(db(), who(), NEWEST);
        if (tab > 1)
            std::erase_if(notices, [&](const store::Notice& notice) { return notice.kind != KINDS[tab - 1]; });
        if (notices.empty()) {
            view::nothing(list->content(), 0, list->width(), strings::NOTHING_YET);
        } else {
            size_t count = notices.size();
            auto all = std::make_shared<const std::vector<store::Notice>>(std::move(notices));
            ui::rows(
                list, 0, count, [=, width = list->width()](size_t index) { return height((*all)[index], width); },
                [=, this, width = list->width()](Group& group, size_t index) { row(group, width, (*all)[index]); });
        }
        nav("bell", unread);
        store::markRead(db(), who()); // what is new stays marked until the next visit
    }

    static constexpr double FACE = 32, FACE_LEFT = 50, LEFT = FACE_LEFT + FACE + 10, HEAD = 56, TEXT = 50,
                            SIZE = 14;

    static std::string text(const store::Notice& notice) {
        return notice.kind == "like" ? "" : view::translated(notice.text);
    }
    static double height(const store::Notice& notice, double width) {
        std::string text = Notifications::text(notice);
        engine::TextStyle style{
            .font = i18n::font(font::regular), .size = SIZE, .wrap = width - LEFT - view::MARGIN};
        return text.empty() ? HEAD : TEXT + engine::measure(text, style).height + 12;
    }

    void row(Group& group, double width, const store::Notice& notice) {
        constexpr int REPLIES = 2; // the tab with the whole answer
        constexpr double ICON = 28, SMALLEST = 10;
        double height = Notifications::height(notice, width);
        struct Kind {
            const char *kind, *icon;
            Color color;
            const char* action;
        };
        static const Kind KINDS[] = {{"like", "heart-fill", view::PINK, "liked your post"},
                                     {"reply", "comment", view::BLUE, "replied to your post"},
                                     {"mention", "comment", view::BLUE, "mentioned you"},
                                     {"", "user", view::BLUE, "followed you"}};
        const Kind* kind = std::find_if(std::begin(KINDS), std::end(KINDS) - 1,
                                        [&](const Kind& kind) { return notice.kind == kind.kind; });
        const std::optional<store::Account>& person = account(notice.account);
        Ref<Rect> ground = kit::rect(group, 0, 0, width, height,
                                     notice.read ? engine::BLACK.withAlpha(0.01) : view::BLUE.withAlpha(0.07));
        icons::draw(group, kind->icon, ICON, 28, 22, kind->color);
        view::avatar(group, FACE_LEFT + FACE / 2, 28, FACE, person ? person->name : "", notice.account, {},
                     person && person->kind != "news");

        double room = width - LEFT - view::MARGIN;
        if (person)
            people::name(group, LEFT, 19,
                         {.text = person->name,
                          .verified = person->verified,
                          .width = room,
                          .size = 14,
                          .smallest = SMALLEST});
        const char* action = person || notice.kind != "like" ? kind->action : "People liked your post";
        kit::shrink(label(group, action, LEFT, person ? 37 : 28, {.size = 14, .anchorY = 0.5}), room, 9, 0.5);
        label(group, "", LEFT, TEXT, {.size = SIZE, .color = view::MUTED, .width = width - LEFT - view::MARGIN})
            ->text = text(notice);
        if (person) kit::onTap(ground, [this, id = notice.account] { openProfile(id, REPLIES); });
        view::line(group, height - 0.5, width);
    }
};

const scenes::Entry<Notifications> entry("x_notifications");

} // namespace
} // namespace game::x
