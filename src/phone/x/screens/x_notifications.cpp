// X: who answered the player, and who liked what.
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "phone/x/strings.h"
#include "phone/x/view.h"
#include "ui/icons.h"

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
        top = view::tabs(view(), screen.left, top, screen.width, {"All", "Replies", "Mentions"}, tab,
                         [this](int tab) {
                             turnTo({{"tab", tab}});
                         });
        int unread = store::unread(db(), who());
        Ref<ScrollView> list = this->list(top);
        double y = 0;
        for (const store::Notice& notice : store::notices(db(), who(), NEWEST))
            if (tab == 1 || notice.kind == KINDS[tab - 1]) y = row(list->content(), y, list->width(), notice);
        if (y == 0) view::nothing(list->content(), 0, list->width(), strings::NOTHING_YET);
        nav("bell", unread);
        store::markRead(db(), who()); // what is new stays marked until the next visit
    }

    double row(Group& content, double y, double width, const store::Notice& notice) {
        constexpr int REPLIES = 2; // the tab with the whole answer
        constexpr double ICON = 30, LEFT = 60, FACE = 32, SMALLEST = 10;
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
        Ref<Group> group = content.add<Group>();
        group->y = y;
        Ref<Rect> ground = kit::rect(group, 0, 0, width, 1,
                                     notice.read ? engine::BLACK.withAlpha(0.01) : view::BLUE.withAlpha(0.07));
        icons::draw(group, kind->icon, ICON, 28, 22, kind->color);
        view::avatar(group, LEFT + FACE / 2, 28, FACE, person ? person->name : "", notice.account);

        double x = LEFT + FACE + 10;
        if (person) {
            Ref<Label> name = label(group, "", x, 28, {.font = font::bold, .size = 15, .anchorY = 0.5});
            name->text = person->name;
            engine::fitText(name, {.width = width * 0.45, .smallest = SMALLEST, .ending = "…"});
            x += name->width() + 5;
        }
        kit::shrink(label(group, kind->action, x, 28, {.size = 15, .anchorY = 0.5}), width - view::MARGIN - x, 9,
                    0.5);
        double height = 56;
        if (notice.kind != "like" && !notice.text.empty()) {
            Ref<Label> text =
                label(group, "", LEFT, 52, {.size = 14, .color = view::MUTED, .width = width - LEFT - 16});
            text->text = view::translated(notice.text);
            height = 52 + text->height() + 12;
        }
        ground->h = height;
        if (person) kit::onTap(ground, [this, id = notice.account] { openProfile(id, REPLIES); });
        view::line(group, height, width);
        return y + height;
    }
};

const scenes::Entry<Notifications> entry("x_notifications");

} // namespace
} // namespace game::x
