// The channel itself: its banner, its figures, the next thing to reach, and what was uploaded last.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "phone/social/profile.h"
#include "phone/utube/utube.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>

namespace game::utube {

namespace profile = social::profile;

double UTube::home(Group& content) {
    constexpr double BANNER = 92, FACE = 34;
    double y = 12;
    std::string file = profile::banner(Platform::UTUBE, who());
    Ref<Rect> banner = rect(content, 0, y, width, BANNER, WHITE, 14);
    if (photo::exists(file)) {
        banner->fill = photo::paint(file);
    } else {
        banner->fill = Gradient{{0.62, 0.05, 0.08}, {0.2, 0.07, 0.24}, engine::Toward::RIGHT};
        kit::shrink(label(content, i18n::named(engine::utf8::upper(channel)), width / 2, y + BANNER / 2,
                          {.font = font::black, .size = 34, .alpha = 0.22, .anchorX = 0.5, .anchorY = 0.5}),
                    width - 32, 12);
    }
    kit::onTap(banner, [this] { edit(); });
    auto camera = [&](double x, double y) {
        Ref<Circle> badge = content.add<Circle>(11);
        badge->x = x;
        badge->y = y;
        badge->fill = BLACK.withAlpha(0.7);
        badge->takesTouches = false;
        icons::draw(content, "camera", x, y, 13)->takesTouches = false;
    };
    camera(width - 18, y + BANNER - 18);
    y += BANNER + 12;

    view::avatar(*this, content, FACE, y + FACE, FACE, Platform::UTUBE, here());
    camera(FACE * 1.75, y + FACE * 1.75);
    double x = 2 * FACE + 14, room = width - x - (account.verified ? 20 : 0);
    Ref<Label> name =
        fitted(label(content, i18n::named(channel), x, y + 16, {.font = font::black, .size = 22, .anchorY = 0.5}),
               room, 13);
    if (account.verified)
        if (Ref<Image> mark = engine::addImage(content, "images/verifed.png", 14, 14)) {
            mark->x = x + name->width() + 13;
            mark->y = y + 17;
        }
    // What was shot in the studio belongs to the channel as much as what was uploaded from the phone.
    auto [shot, watched] = db().row<int64_t, int64_t>("SELECT COUNT(*), SUM(views) FROM videos WHERE who = ? AND "
                                                      "released = 1",
                                                      who())
                               .value();
    label(content, view::handle(me.name), x, y + 38, {.font = font::semi, .size = 13, .anchorY = 0.5});
    kit::shrink(label(content,
                      i18n::english("# {subscriber|subscribers} · # {video|videos}", count(account.followers),
                                    count(account.posts + shot)),
                      x, y + 56, {.size = 12, .color = MUTED, .anchorY = 0.5}),
                width - x, 8);
    y += 2 * FACE + 14;
    if (std::string bio = profile::get(db(), who(), Platform::UTUBE).bio; !bio.empty()) {
        Ref<Label> text = two(label(content, bio, 0, y, {.size = 13, .color = MUTED, .width = width}));
        kit::tapArea(
            content, 0, y - 4, width, text->height() + 8, [this] { edit(); }, text);
        y += text->height() + 14;
    }
    y = tiles(content, y, width,
              {{count(account.followers), "Subscribers"},
               {count(account.views + watched), "Views"},
               {"$" + count(account.earnings), "Ad money"}});
    y = milestone(content, y + page::GAP) + 12;

    constexpr double PENCIL = 38;
    double wide = (width - PENCIL - 2 * page::GAP) / 2;
    button(
        content, 0, y, wide, "Upload", WHITE, INK, [this] { upload(); }, "add");
    button(content, wide + page::GAP, y, wide, "Music video", CARD, WHITE, [this] { leaveTo("unr_vid"); });
    Ref<Rect> pencil = rect(content, width - PENCIL, y, PENCIL, PENCIL, CARD, PENCIL / 2);
    icons::draw(content, "edit", width - PENCIL / 2, y + PENCIL / 2, 17);
    kit::onTap(pencil, [this] { edit(); });
    return latest(content, section(content, "Latest uploads", y + PENCIL + 18));
}

double UTube::milestone(Group& content, double y) {
    constexpr double HEIGHT = 56, INSET = 14;
    int64_t subs = account.followers, base = 0, target = model::PARTNER_SUBS;
    std::string name = "Partner Program";
    if (subs >= target) {
        base = target;
        target = 0;
        for (const model::PlayButton& button : model::PLAY_BUTTONS) {
            if (subs < button.subscribers) {
                target = button.subscribers;
                name = view::sentence(button.name);
                break;
            }
            base = button.subscribers;
        }
    }
    bool partner = subs >= model::PARTNER_SUBS;
    Ref<Group> card = content.add<Group>();
    card->y = y;
    rect(card, 0, 0, width, target > 0 ? HEIGHT : 44, CARD, 12);
    Ref<Label> won = label(card,
                           account.button > 0 ? std::string(model::PLAY_BUTTONS[account.button - 1].name)
                           : partner          ? "PARTNER PROGRAM"
                                              : "NEXT MILESTONE",
                           INSET, 22,
                           {.font = font::bold,
                            .size = 11,
                            .color = account.button > 0 ? GOLD
                                     : partner          ? color::good
                                                        : MUTED,
                            .anchorY = 0.5});
    Ref<Label> next =
        label(card, target > 0 ? name + " · " + count(target - subs) + " to go" : "Every play button won",
              width - INSET, 22, {.size = 12, .color = MUTED, .anchorX = 1, .anchorY = 0.5});
    kit::shrink(next, width - 2 * INSET - won->width() - 10, 8, 0.5);
    if (target == 0) return y + 44;
    Ref<Group> line = card->add<Group>();
    line->x = INSET;
    progress(line, 38, width - 2 * INSET, double(subs - base) / double(std::max<int64_t>(1, target - base)), 620,
             200);
    return y + HEIGHT;
}

double UTube::latest(Group& content, double y) {
    constexpr double FACE = 16;
    auto posts = store::posts(db(), who(), Platform::UTUBE, {}, 6);
    if (posts.empty()) { // then what was shot in the studio
        auto shot = db().rows<int64_t, std::string, int64_t, int>(
            "SELECT id, title, views, year FROM videos WHERE who = ? AND released = 1 ORDER BY id DESC LIMIT 6",
            who());
        if (shot.empty()) return nothing(content, y, "play", "Nothing uploaded yet");
        for (auto& [id, title, views, year] : shot) {
            videoStill(content, y, covers::video(id));
            lines(content, y, i18n::named(title),
                  i18n::english("# {view|views} · ", count(views)) + std::to_string(year), "Music video");
            y += ROW + ROW_GAP;
        }
        return y;
    }
    double still = std::floor(width * 9 / 16);
    for (const store::Post& post : posts) {
        kit::onTap(thumbnail(content, post, 0, y, width, still, 12), opens(post));
        y += still + 10;
        Ref<Circle> face = content.add<Circle>(FACE);
        face->x = FACE;
        face->y = y + FACE + 4;
        face->fill = engine::PictureFill{.file = picture};
        double x = 2 * FACE + 12, room = width - x;
        fitted(label(content, post.caption, x, y + 9, {.font = font::semi, .size = 15, .anchorY = 0.5}), room, 10);
        fitted(label(content, i18n::named(me.name) + " · " + about(post), x, y + 28,
                     {.size = 12, .color = MUTED, .anchorY = 0.5}),
               room, 9);
        fitted(label(content,
                     kindOf(post) + i18n::english(" · # {like|likes} · # {comment|comments}", count(post.likes),
                                                  count(post.comments)),
                     x, y + 44, {.size = 12, .color = MUTED, .anchorY = 0.5}),
               room, 9);
        y += 70;
    }
    return y;
}

} // namespace game::utube
