// The photo profile, the tweets and the short videos of before.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "phone/classic/look.h"
#include "phone/classic/model.h"
#include "phone/social/profile.h"
#include "phone/social2/view.h"
#include "ui/avatar.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <algorithm>

namespace game::classic {

using namespace game::ui;
using kit::label;
using kit::rect;
namespace color = theme::color;
namespace font = theme::font;
using functions::comma;
using functions::short3;
using social::extras::PostExtras;

namespace {

constexpr Color PINK{0.95, 0.25, 0.5}, BLUE{0.11, 0.63, 0.95};
constexpr double INSET = 14;

kit::Handler back(Scene& scene) {
    return [&scene] { scene.leaveTo("socialmedia"); };
}

std::string lastComment(const PostExtras& extras) {
    return extras.count > 0 ? extras.author + " " + extras.text : "No comments yet";
}

} // namespace

void photos(Scene& scene, const Params&) {
    constexpr const char* MONTHS[] = {"January", "February", "March",     "April",   "May",      "June",
                                      "July",    "August",   "September", "October", "November", "December"};
    constexpr double CARD = 92, RADIUS = 34, WORDS = 74;
    db::Connection& db = scene.db();
    career::Record me = career::record(db, scene.who());
    std::string handle = social2::view::handle(me.name).substr(1);
    auto photos = store::photos(db, scene.who());
    auto extras = social::extras::load(db, scene.who(), Platform::INSTAGRAPH);
    Group& view = scene.view();
    page::backdrop(view);
    double top = page::header(view, handle, {.onBack = back(scene), .rightReserve = 100});
    look::plus(scene, PINK, page::MARGIN, [&scene] { scene.leaveTo("ig_new"); });

    Ref<ScrollView> list = page::scroll(view, top, [&](Group& content, double width) {
        rect(content, 0, 0, width, CARD, color::surfaceRaised, page::ROW_RADIUS);
        social2::view::avatar(scene, content, 16 + RADIUS, CARD / 2, RADIUS, Platform::INSTAGRAPH);
        double left = 2 * RADIUS + 28, column = (width - left - 8) / 3, x = left + column / 2;
        for (const auto& [value, what] :
             {std::pair(comma(int64_t(photos.size())), "posts"),
              {short3(double(me.igFollowers)), "followers"},
              {comma(int64_t(store::following(db, scene.who()).size())), "following"}}) {
            label(content, value, x, 38, {.font = font::black, .size = 18, .anchorX = 0.5, .anchorY = 0.5});
            label(content, what, x, 58,
                  {.size = 11, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5, .fit = column - 4});
            x += column;
        }
        kit::tapArea(content, left + 2 * column, 0, column, CARD, [&scene] { scene.leaveTo("ig_following"); });
        if (photos.empty()) return page::blank(content, width, CARD, "No posts yet", icons::get("camera"), PINK);
        return CARD;
    });
    double width = list->width() - 2 * page::MARGIN, side = width - 16;
    list->rows(
        photos.size(), side + WORDS + page::GAP,
        [=, &scene](Group& row, size_t index) {
            const store::Photo& post = photos[index];
            std::string file = "ig" + std::to_string(scene.who()) + "_" + std::to_string(post.id) + ".jpg";
            auto found = extras.find(post.id);
            PostExtras own = found == extras.end() ? PostExtras{} : found->second;
            rect(row, 0, 0, width, side + WORDS, color::surfaceRaised, page::ROW_RADIUS);
            Ref<Rect> picture = rect(row, 8, 8, side, side, engine::WHITE, 14);
            picture->fill = photo::exists(file) ? photo::paint(file) : engine::PictureFill{.file = "nophoto.jpg"};
            if (own.viral) look::viral(row, 68, 18);
            kit::shrink(label(row, handle + i18n::english(" · # {like|likes}", comma(post.likes)), INSET, side + 22,
                              {.font = font::black, .size = 13, .anchorY = 0.5}),
                        width - 2 * INSET, 7);
            kit::shrink(label(row, i18n::english("# {comment|comments} · ", comma(own.count)) + lastComment(own),
                              INSET, side + 40, {.size = 11, .anchorY = 0.5}),
                        width - 2 * INSET, 7);
            label(row, std::string(MONTHS[(post.week + 3) / 4 - 1]) + " " + std::to_string(post.year), INSET,
                  side + 58, {.size = 11, .color = color::textDim, .anchorY = 0.5});
            Ref<Group> over = row.add<Group>();
            kit::onTap(picture, [&scene, over, id = post.id, width] {
                if (over->count() == 0) look::bin(scene, over, width - 18, 18, Platform::INSTAGRAPH, id);
            });
        },
        CARD + page::GAP);
}

void tweets(Scene& scene, const Params&) {
    db::Connection& db = scene.db();
    career::Record me = career::record(db, scene.who());
    auto extras = social::extras::load(db, scene.who(), Platform::X);
    Group& view = scene.view();
    page::backdrop(view);
    double top = page::header(view, about(Platform::X).name, {.onBack = back(scene), .rightReserve = 60});
    look::plus(scene, BLUE, page::MARGIN, [&scene, top] {
        look::write(scene, top, {"What's happening?", 3, 30, store::tweet});
    });
    page::scroll(view, top, [&](Group& content, double width) {
        constexpr double LEFT = 72;
        double y = look::profile(scene, content, width, Platform::X, 200'000, me.twFollowers,
                                 {{short3(double(me.twFollowers)), "Followers"}});
        std::string picture = social::profile::picture(Platform::X, scene.who());
        if (!photo::exists(picture)) picture = avatar::photo(db, scene.who());
        auto tweets = store::tweets(db, scene.who());
        if (tweets.empty()) return page::blank(content, width, y, "No posts yet", icons::get("news"), BLUE);
        for (const store::Tweet& post : tweets) {
            const PostExtras& own = extras[post.id];
            Ref<Rect> card = rect(content, 0, y, width, 0, color::surfaceRaised, page::ROW_RADIUS);
            Ref<Circle> face = content.add<Circle>(24);
            face->x = 38;
            face->y = y + 38;
            face->fill = engine::PictureFill{.file = picture};
            Ref<Label> date = label(content, look::date(post.week, post.year), width - INSET, y + 20,
                                    {.size = 11, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
            engine::fitText(label(content, me.name + "  " + social2::view::handle(me.name), LEFT, y + 20,
                                  {.font = font::bold, .size = 13, .anchorY = 0.5}),
                            {.width = width - LEFT - INSET - date->width() - 8, .smallest = 11, .ending = "…"});
            Ref<Label> text = label(content, post.text, LEFT, y + 34, {.size = 13, .width = width - LEFT - INSET});
            double bottom = y + 34 + text->height() + 14;
            kit::shrink(label(content, lastComment(own), LEFT, bottom,
                              {.size = 11, .color = color::textDim, .anchorY = 0.5}),
                        width - LEFT - INSET, 7);
            label(
                content,
                i18n::english("# {like|likes}      # {comment|comments}", comma(post.likes), comma(post.comments)),
                LEFT, bottom + 20, {.size = 11, .color = color::textDim, .anchorY = 0.5});
            if (own.viral) look::viral(content, width - INSET, bottom + 10);
            card->h = bottom + 36 - y;
            Ref<Group> over = content.add<Group>();
            kit::onTap(face, [&scene, over, id = post.id, right = width - 8, y] {
                if (over->count() == 0) look::bin(scene, over, right, y + 8, Platform::X, id);
            });
            y += card->h + page::GAP;
        }
        return y;
    });
}

void videos(Scene& scene, const Params& params) {
    db::Connection& db = scene.db();
    auto videos = store::videos(db, scene.who());
    int64_t likes = 0, opened = int64_t(params["open"].number());
    for (const store::Video& video : videos) likes += video.likes;
    Group& view = scene.view();
    page::backdrop(view);
    double top = page::header(view, "TicTok", {.onBack = back(scene), .rightReserve = 100});
    look::plus(scene, PINK, page::MARGIN, [&scene, top] {
        look::write(scene, top, {"Caption your video", 3, 40, store::video});
    });
    page::scroll(view, top, [&](Group& content, double width) {
        int64_t followers = social2::store::followers(db, scene.who(), Platform::TICTOK);
        double y = look::profile(scene, content, width, Platform::TICTOK, 0, followers,
                                 {{short3(double(followers)), "Followers"},
                                  {short3(double(likes)), "Likes"},
                                  {comma(int64_t(videos.size())), "Videos"}});
        if (videos.empty())
            return page::blank(content, width, y, "No videos yet - tap + to post your first one",
                               icons::get("video"), PINK);
        for (const store::Video& post : videos) {
            bool open = post.id == opened;
            Ref<Rect> card = rect(content, 0, y, width, 0, color::surfaceRaised, page::ROW_RADIUS);
            if (post.viral) look::viral(content, width - INSET, y + 12);
            Ref<Label> caption =
                label(content, post.caption, INSET, y + 14,
                      {.font = font::bold, .size = 14, .width = width - 28 - (post.viral ? 60 : 0)});
            double at = y + 14 + caption->height() + 14;
            auto line = [&](const std::string& text, double size = 11) {
                label(content, text, INSET, at, {.size = size, .color = color::textDim, .anchorY = 0.5});
                at += 18;
            };
            line(i18n::english("# {view|views}    # {like|likes}", short3(double(post.views)),
                               short3(double(post.likes))));
            label(content, look::date(post.week, post.year), width - INSET, at,
                  {.size = 11, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
            line(i18n::english("# {comment|comments}    # {share|shares}", short3(double(post.comments)),
                               short3(double(post.shares))));
            if (open) {
                auto comments = store::comments(db, scene.who(), post.id);
                at += 10;
                if (comments.empty()) line("No comments yet");
                for (const store::Comment& comment : comments) {
                    Ref<Label> author =
                        label(content, comment.author, INSET, at,
                              {.font = font::bold, .size = 11, .color = color::blue, .anchorY = 0.5});
                    double left = INSET + author->width() + 6;
                    kit::shrink(label(content, comment.text, left, at, {.size = 11, .anchorY = 0.5}),
                                width - 52 - left, 7);
                    at += 22;
                }
                at += 30;
            }
            card->h = at - y;
            kit::onTap(card, [&scene, id = open ? 0 : post.id] { scene.reload({{"open", id}}); });
            if (open) look::bin(scene, content, width - 8, at - 48, Platform::TICTOK, post.id);
            y += card->h + page::GAP;
        }
        return y;
    });
}

} // namespace game::classic
