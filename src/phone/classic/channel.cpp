// The channel on the video site as it was: its head, and two playlists.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "phone/classic/look.h"
#include "phone/social2/view.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/photo.h"

namespace game::classic {

using namespace game::ui;
using kit::label;
using kit::rect;
namespace color = theme::color;
namespace font = theme::font;

static constexpr Color RED{0.77, 0.19, 0.17};

void channel(Scene& scene, const Params&) {
    db::Connection& db = scene.db();
    career::Record me = career::record(db, scene.who());
    struct Videos {
        int64_t count, views;
    };
    Videos videos =
        db.row<Videos>("SELECT COUNT(*), SUM(views) FROM videos WHERE who = ? AND released = 1", scene.who())
            .value();
    auto verses = store::verses(db, scene.who());
    Group& view = scene.view();
    page::backdrop(view);
    theme::ScreenRect screen = theme::screen();
    double top = page::header(view, i18n::named(me.name),
                              {.onBack = [&scene] { scene.leaveTo("socialmedia"); }, .rightReserve = 60});
    rect(view, screen.right - page::MARGIN - 48, screen.top + 17, 48, 28, RED, 9);
    icons::draw(view, "play", screen.right - page::MARGIN - 24, screen.top + 31, 14);

    page::scroll(view, top, [&](Group& content, double width) {
        constexpr double RADIUS = 44, ROW = 96;
        double middle = width / 2, y = 8 + RADIUS;
        social2::view::avatar(scene, content, middle, y, RADIUS, Platform::UTUBE);
        auto centred = [&](const std::string& text, const char* font, double size, Color color) {
            return label(content, text, middle, y,
                         {.font = font, .size = size, .color = color, .anchorX = 0.5, .anchorY = 0.5});
        };
        y += RADIUS + 22;
        Ref<Label> name = centred(i18n::named(me.name), font::black, 20, color::text);
        if (me.subs > 100'000) icons::draw(content, "music", middle + name->width() / 2 + 14, y, 14)->alpha = 0.3;
        y += 28;
        // Whoever visits their own channel can follow it, too.
        Ref<Label> subscribe = centred("SUBSCRIBE", font::black, 14, RED);
        double at = y;
        y += 24;
        auto line = [videos](int64_t subs) {
            return i18n::english("# {subscriber|subscribers} • # {video|videos}", functions::short3(double(subs)),
                                 functions::comma(videos.count));
        };
        Ref<Label> figures = centred(line(me.subs), font::regular, 12, color::textDim);
        y += 18;
        centred(i18n::english("# {view|views}", functions::comma(videos.views)), font::regular, 12, color::textDim);
        kit::tapArea(
            content, middle - 80, at - 18, 160, 36,
            [&scene, subscribe, figures, line, subs = me.subs, follows = std::make_shared<bool>(false)] {
                *follows = !*follows;
                subscribe->text = i18n::tr(*follows ? "SUBSCRIBED" : "SUBSCRIBE");
                figures->text = i18n::tr(line(subs + *follows));
                social2::store::addFollowers(scene.db(), scene.who(), Platform::UTUBE, *follows ? 1 : -1);
            },
            subscribe);
        y += 34;
        label(content, "Created playlists", 0, y, {.font = font::semi, .size = 16, .anchorY = 0.5});
        y += 20;

        auto playlist = [&](const std::string& title, int64_t count, double thumb, const std::string& file,
                            const char* missing, const char* target) {
            Ref<Rect> card = rect(content, 0, y, width, ROW, color::surfaceRaised, page::ROW_RADIUS);
            Ref<Rect> still = rect(content, 12, y + 12, thumb, 72, engine::WHITE, 10);
            still->fill = photo::exists(file) ? photo::paint(file) : engine::PictureFill{.file = missing};
            still->alpha = 0.85;
            label(content, functions::comma(count), 12 + thumb - 6, y + 76,
                  {.font = font::bold, .size = 12, .anchorX = 1, .anchorY = 0.5});
            double left = thumb + 26;
            kit::shrink(label(content, title, left, y + 28, {.font = font::medium, .size = 15, .anchorY = 0.5}),
                        width - left - 14, 9);
            label(content, i18n::named(me.name), left, y + 49,
                  {.size = 12, .color = color::textDim, .anchorY = 0.5});
            label(content, i18n::english("# {video|videos}", functions::comma(count)), left, y + 67,
                  {.size = 12, .color = color::textDim, .anchorY = 0.5});
            kit::onTap(card, [&scene, target] { scene.leaveTo(target); });
            y += ROW + page::GAP;
        };
        if (videos.count > 0) {
            int64_t newest = db.value<int64_t>(
                "SELECT id FROM videos WHERE who = ? AND released = 1 ORDER BY year DESC, week DESC, id DESC",
                scene.who());
            playlist("Music videos", videos.count, 128, covers::video(newest), "novideo.jpg", "yt_videos");
        }
        if (!verses.empty())
            playlist("Feat. " + i18n::named(me.name), int64_t(verses.size()), 72, covers::single(verses[0].id),
                     "nophoto.jpg", "yt_feats");
        return y;
    });
}

} // namespace game::classic
