// MUSIC VIDEOS: all that the player has released, newest first, and the way to their promotion.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/releases/model.h"
#include "ui/ago.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/photo.h"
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
                                   .subtitle = std::to_string(videos.size()) + " videos",
                                   .rightReserve = 50});
        page::headerAction(view(), "images/promo.png", [this] { open("promo", {{"from", 1}}); });
        if (videos.empty())
            page::nothing(view(), top, "No music videos yet", "images/video.png", color::textDim);
        else
            page::rows(view(), top, videos.size(), HEIGHT,
                       [this, videos](Group& row, double width, size_t i) { draw(row, width, videos[i]); });
        functions::mask(view());
    }

    void draw(Group& row, double width, const Video& video) const {
        constexpr double HEIGHT = 92, INSET = 14, STILL = 112, LEFT = INSET + STILL + 12;
        kit::surface(row, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        std::string file = "video" + std::to_string(video.id) + ".jpg";
        Ref<Rect> still = kit::rect(row, INSET, (HEIGHT - 63) / 2, STILL, 63, engine::WHITE, 10);
        still->fill = photo::exists(file) ? photo::paint(file) : engine::PictureFill{.file = "novideo.jpg"};
        still->alpha = 0.85;
        std::string credit = releases::model::credit({video.feat1, video.feat2, video.feat3});
        Ref<Label> title = kit::label(
            row,
            me.name + " - " + video.title + " " + credit + (credit.empty() ? "" : " ") + "(Official Music Video)",
            LEFT, 14, {.font = theme::font::semi, .size = 13, .width = width - LEFT - INSET});
        title->lines = 3;
        kit::shrink(kit::label(row,
                               numbers::short_(double(video.views)) + " views · " +
                                   ago::text(video.year, video.week, me.year, me.week),
                               LEFT, HEIGHT - 18, {.size = 11, .color = color::textDim, .anchorY = 0.5}),
                    width - LEFT - INSET, 8);
    }
};

const scenes::Entry<MusicVideos> entry("yt_videos");

} // namespace
} // namespace game::utube
