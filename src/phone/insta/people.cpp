// Whom the player meets on the photo network: profiles, everybody who is followed, and what people did.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/insta/app.h"
#include "ui/icons.h"
#include "ui/photo.h"
#include "ui/words.h"

namespace game::insta {

using namespace game::ui;
using engine::BLACK;
using engine::WHITE;
using kit::label;
using kit::rect;
namespace font = theme::font;

double App::figures(Group& parent, double y, double left,
                    const std::vector<std::tuple<std::string, std::string, kit::Handler>>& all) {
    double column = (screen.width - left - 8) / double(all.size()), x = left + column / 2;
    for (const auto& [value, what, onTap] : all) {
        Ref<Label> figure = label(parent, value, x, y - 8,
                                  {.font = font::black, .size = 18, .anchorX = 0.5, .anchorY = 0.5, .fit = column});
        label(parent, what, x, y + 13, {.size = 12.5, .anchorX = 0.5, .anchorY = 0.5, .fit = column - 2});
        if (onTap) kit::tapArea(parent, x - column / 2, y - 26, column, 52, onTap, figure);
        x += column;
    }
    return y;
}

void App::openProfile(int64_t id) {
    pages->push([this, id](Group& layer) {
        constexpr double FACE = 78, LEFT = 16, HEIGHT = 34;
        std::optional<store::Account> person = store::account(db(), who(), id);
        if (!person) return false;
        std::vector<store::Item> posts = store::postsOf(db(), who(), id);
        double top = page(layer, person->handle), middle = 20 + FACE / 2;
        Ref<ScrollView> list = column(layer, top);
        Group& content = list->content();
        people::Avatar avatar = faceOf(person->shown());
        avatar.ring = look::RING;
        people::avatar(content, LEFT + 4 + FACE / 2, middle, FACE, avatar);
        figures(
            content, middle, LEFT + FACE + 18,
            {{look::count(int64_t(posts.size())), posts.size() == 1 ? "post" : "posts", {}},
             {look::count(person->followers), "followers", {}},
             {person->kind == "fan" ? std::to_string(40 + id % 300) : look::count(200 + 7 * id), "following", {}}});

        double y = middle + FACE / 2 + 22, room = screen.width - 2 * LEFT;
        people::name(content, LEFT, y,
                     {.text = person->shown(),
                      .verified = person->verified,
                      .width = room - 100,
                      .size = 15,
                      .smallest = 11});
        if (person->followsYou)
            label(content, "Follows you", screen.width - LEFT, y,
                  {.size = 12, .color = look::MUTED, .anchorX = 1, .anchorY = 0.5});
        y += 12;
        y += label(content, person->bio, LEFT, y, {.size = 13, .color = look::MUTED, .width = room})->height() + 14;

        double half = (room - 8) / 2;
        bool follows = person->following;
        pill(content, LEFT + half, y + HEIGHT / 2, half,
             follows              ? "Following"
             : person->followsYou ? "Follow Back"
                                  : "Follow",
             follows ? look::PANEL : look::PINK, [=, this, handle = person->handle] {
                 store::follow(db(), who(), id, !follows);
                 redrawLater();
                 say((follows ? "Unfollowed " : "Following ") + handle);
             });
        pill(content, screen.width - LEFT, y + HEIGHT / 2, half, "Message", look::PANEL,
             [=, this] { openThread(id); });
        y += HEIGHT + 16;
        rect(content, 0, y, screen.width, 0.5, look::LINE);
        icons::draw(content, "grid", screen.width / 2, y + 21, 22);
        y += 42;
        if (posts.empty()) nothing(content, y, "No posts yet");
        tiles(*list, y, std::move(posts));
        return true;
    });
}

void App::openFollowing() {
    pages->push([this](Group& layer) {
        constexpr int SUGGESTED = 8;
        constexpr double PILL = 96, RIGHT = 16;
        struct Line {
            std::string title;
            store::Account person;
        };
        std::vector<Line> lines{{i18n::format("# following", store::followingCount(db(), who())), {}}};
        for (store::Account& person : store::accounts(db(), who(), store::Circle::FOLLOWED))
            lines.push_back({"", std::move(person)});
        std::vector<store::Account> others = store::accounts(db(), who(), store::Circle::SUGGESTED, SUGGESTED);
        if (!others.empty()) lines.push_back({"Suggested for you", {}});
        for (store::Account& person : others) lines.push_back({"", std::move(person)});

        double top = page(layer, handle, words::FOLLOWING);
        Ref<ScrollView> list = column(layer, top);
        list->rows(lines.size(), ROW, [=, this](Group& place, size_t index) {
            const Line& line = lines[index];
            if (!line.title.empty()) return title(place, RIGHT, ROW / 2, line.title);
            const store::Account& person = line.person;
            row(place, {.name = person.shown(),
                        .head = person.handle,
                        .text = person.name,
                        .verified = person.verified,
                        .reserve = PILL + RIGHT,
                        .onTap = [this, id = person.id] { openProfile(id); }});
            followPill(place, screen.width - RIGHT, ROW / 2, PILL, person.id, person.following);
        });
        return true;
    });
}

// ---- what people did

void App::openActivity() {
    pages->push([this](Group& layer) {
        constexpr int MOST = 60, MONTH = 4;
        constexpr double RIGHT = 16, PILL = 84, PICTURE = 42;
        std::vector<store::Notice> notices = store::notices(db(), who(), MOST);
        store::markRead(db(), who());
        double top = page(layer, "Notifications"), y = 4;
        Ref<ScrollView> list = column(layer, top);
        Group& content = list->content();
        if (notices.empty()) nothing(content, y, "Activity on your posts will show here.");
        std::string section;
        for (const store::Notice& notice : notices) {
            std::string when = notice.abs >= now           ? "This week"
                               : notice.abs >= now - MONTH ? "This month"
                                                           : "Earlier";
            if (when != section) {
                title(content, RIGHT, y + 20, when);
                y += 38;
                section = when;
            }
            people::Entry entry{.avatar = faceOf(notice.handle),
                                .size = 40,
                                .reserve = notice.kind == "follow" ? 100.0 : 62.0,
                                .text = notice.text,
                                .foot = look::ago(notice.abs, now)};
            if (!notice.handle.empty()) entry.onTap = [this, id = notice.account] { openProfile(id); };
            double bottom = people::entry(content, y, screen.width, entry), middle = (y + bottom) / 2;
            if (notice.kind == "follow" && !notice.handle.empty()) {
                followPill(content, screen.width - RIGHT, middle, PILL, notice.account, notice.following);
            } else if (notice.ref) {
                Ref<Rect> picture =
                    rect(content, screen.width - RIGHT - PICTURE, middle - PICTURE / 2, PICTURE, PICTURE, WHITE, 6);
                Paint own = photo::paint(photo::postName(who(), notice.ref));
                picture->fill = own != Paint{} ? own : Paint(look::OWN);
                kit::onTap(picture, [this, post = notice.ref] { openPost({.own = true, .id = post}); });
            }
            y = bottom;
        }
        return true;
    });
}

} // namespace game::insta
