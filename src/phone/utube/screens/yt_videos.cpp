// MUSIC VIDEOS: all that the player has released, newest first, and the way to their promotion.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/songs/model.h"
#include "music/video/look.h"
#include "ui/ago.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::utube {

using namespace game::ui;
namespace color = theme::color;

namespace {

class MusicVideos : public Scene {
    struct Video {
        int64_t id;
        std::string title, feat1, feat2, feat3;
        int64_t views;
        int year, week;
    };
    career::Record me;

    void create(const Params&) override {
        constexpr double HEIGHT = 92;
        me = career::record(db(), who());
        auto videos =
            db().rows<Video>("SELECT id, title, feat1, feat2, feat3, views, year, week FROM videos WHERE who = ? "
                             "AND released = 1 ORDER BY year DESC, week DESC, id DESC",
                             who());
        page::backdrop(view());
        double top = page::header(view(), engine::utf8::upper(i18n::tr("Music videos")),
                                  {.onBack = [this] { leaveTo("yt"); },
                                   .subtitle = i18n::english("# {video|videos}", videos.size()),
                                   .rightReserve = 50});
        page::headerAction(view(), "images/promo.png", [this] { leaveTo("promo", {{"from", 1}}); });
        if (videos.empty())
            page::nothing(view(), top, "No music videos yet", "images/video.png", color::textDim);
        else
            page::rows(view(), top, videos.size(), HEIGHT,
                       [this, videos](Group& row, double width, size_t i) { draw(row, width, videos[i]); });
        functions::mask(view());
    }

    void draw(Group& row, double width, const Video& video) const {
        constexpr double HEIGHT = 92, INSET = 12, STILL = 104, LEFT = INSET + STILL + 12;
        kit::surface(row, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        video::look::thumbnail(row, db(), who(), video.id, INSET, (HEIGHT - STILL * video::look::ASPECT) / 2, STILL,
                               10);
        std::string credit = songs::model::credit({video.feat1, video.feat2, video.feat3});
        double room = width - LEFT - INSET, middle = HEIGHT / 2 - (credit.empty() ? 9 : 17);
        Ref<Label> title = kit::label(
            row, i18n::named(video.title), LEFT, middle,
            {.font = theme::font::black, .size = 16, .width = room, .align = Align::LEFT, .anchorY = 0.5});
        title->lines = 2;
        auto line = [&](const std::string& text, double at) {
            kit::label(
                row, text, LEFT, middle + title->height() / 2 + at,
                {.font = theme::font::medium, .size = 11, .color = color::textDim, .width = room, .anchorY = 0.5})
                ->lines = 1;
        };
        line(i18n::english("# {view|views} · ", numbers::short_(double(video.views))) +
                 ago::text(video.year, video.week, me.year, me.week),
             11);
        if (!credit.empty()) line(credit, 27);
    }
};

const scenes::Entry<MusicVideos> entry("yt_videos");

} // namespace
} // namespace game::utube
