// VIDEOS: what is being shot, what waits for its upload, and everything that is out.
#include "career/era.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/video/look.h"
#include "music/video/schema.h"
#include "ui/fit.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/scene.h"

namespace game::video {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double HEADING = 34, ROW = 74 + page::GAP;

class Videos : public Scene {
    struct Entry { // a heading has nothing but a title
        std::string title, subtitle, value;
        std::function<void(Group& row, double x, double y, double width)> picture;
        kit::Handler onTap;
        bool hot = false;
        bool heading() const { return !onTap; }
    };
    std::vector<Entry> entries;

    void create(const Params& params) override {
        size_t count = schema::enabled ? list() : older();
        std::string counted =
            std::to_string(count) + (schema::enabled ? count == 1 ? " video" : " videos" : " in progress");
        page::backdrop(view());
        double top = page::header(
            view(), schema::enabled ? "VIDEOS" : "UNRELEASED VIDEOS",
            {.onBack = [this] { goBack("third"); }, .subtitle = count ? counted : "", .rightReserve = 50});
        page::headerAction(view(), icons::get("add"), [this] { leaveTo("video1"); });

        // Rows come into being when they are near the window: a long career has hundreds.
        std::vector<double> places{0};
        for (const Entry& entry : entries) places.push_back(places.back() + (entry.heading() ? HEADING : ROW));
        Ref<ScrollView> view = page::scroll(this->view(), top, [](Group&, double) { return 0; });
        double width = view->width() - 2 * page::MARGIN;
        view->rows(places, [this, width](Group& row, size_t i) { draw(row, width, entries[i]); });
        motion::cascade(view->content());
        page::ornament(this->view(), top + places.back(), "images/clapper.png", page::accent::blue);
        functions::mask(this->view());
        if (std::string text = params["toast"].text(); !text.empty())
            kit::toast(this->view(), text, kit::Kind::GOOD);
    }

    void draw(Group& row, double width, const Entry& entry) const {
        if (entry.heading()) {
            kit::label(row, entry.title, 4, HEADING - 14,
                       {.font = font::black, .size = 13, .color = color::textDim, .anchorY = 0.5});
            return;
        }
        constexpr double HEIGHT = ROW - page::GAP, INSET = 9;
        const double PICTURE = (HEIGHT - 2 * INSET) / look::ASPECT * (width < fit::NARROW ? 0.7 : 1),
                     TEXT = INSET + PICTURE + 12;
        Ref<Rect> card =
            kit::surface(row, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        entry.picture(row, INSET, (HEIGHT - PICTURE * look::ASPECT) / 2, PICTURE);
        double end = width - 32;
        kit::chevron(row, width - 18, HEIGHT / 2);
        // The title takes the whole line; the figure stands beside what is below it.
        Ref<Label> value;
        if (!entry.value.empty())
            value = kit::label(row, entry.value, end, 0,
                               {.font = font::black, .size = 14, .anchorX = 1, .anchorY = 0.5});
        Ref<Label> below = kit::label(row, entry.subtitle, TEXT, 0,
                                      {.font = font::medium,
                                       .size = 12,
                                       .color = color::textDim,
                                       .width = end - TEXT - (value ? value->width() + 8 : 0)});
        engine::fitText(below, {.height = 32, .smallest = 8, .step = 0.5, .ending = "…"});
        double middle = (HEIGHT - below->height() - 22) / 2 + 10;
        below->y = middle + 13;
        if (value) value->y = below->y + below->height() / 2;
        engine::fitText(kit::label(row, i18n::named(entry.title), TEXT, middle,
                                   {.font = font::black,
                                    .size = 15,
                                    .color = entry.hot ? page::accent::pink : color::text,
                                    .anchorY = 0.5}),
                        {.width = end - TEXT, .smallest = 13, .ending = "…"});
        kit::onTap(card, entry.onTap);
    }

    void heading(const std::string& text) { entries.push_back({text, "", "", {}, {}}); }
    void icon(Entry& entry, const std::string& name, Color tint) const {
        entry.picture = [=](Group& row, double x, double y, double width) {
            double height = width * look::ASPECT;
            kit::rect(row, x, y, width, height, engine::WHITE, 11)->fill =
                engine::Gradient{tint.withAlpha(0.75), tint.withAlpha(0.3)};
            icons::draw(row, name, x + width / 2, y + height / 2, 26);
        };
    }

    size_t list() {
        std::vector<store::Production> productions = store::productions(db(), who());
        if (!productions.empty()) heading("IN PRODUCTION");
        for (const store::Production& work : productions) {
            bool waits = !work.event.empty();
            std::string state = waits                ? "Needs a decision"
                                : work.weeksLeft > 0 ? look::weeks(work.weeksLeft) + " left"
                                                     : "In the edit";
            look::Still still = look::stillOf(work.plan, work.song);
            if (!work.music()) still.theme = "";
            entries.push_back({work.title, (work.music() ? "Music video · " : "Live session · ") + state, "",
                               [this, still](Group& row, double x, double y, double width) {
                                   look::still(row, db(), who(), still, x, y, width, 11);
                               },
                               [this, id = work.id] {
                                   leaveTo("video_diary", {{"id", id}});
                               },
                               waits});
        }

        std::vector<store::Video> ready = store::ready(db(), who());
        if (!ready.empty()) heading(era::store::isAnalog(db(), who()) ? "UNRELEASED" : "READY TO UPLOAD");
        for (const store::Video& video : ready) {
            std::string line = video.premiereAbs > 0 ? "Premiere next week" : "Dir. by " + video.director;
            if (video.premiereAbs == 0 && video.quality > 0) line += " · quality " + std::to_string(video.quality);
            entries.push_back({video.title, line, "", pictureOf(video.id), [this, id = video.id] {
                                   leaveTo("u_video", {{"id", id}});
                               }});
        }

        std::vector<store::Video> released = store::released(db(), who());
        if (!released.empty()) heading("RELEASED");
        for (const store::Video& video : released)
            entries.push_back({video.title, "Dir. by " + video.director, numbers::short_(double(video.views)),
                               pictureOf(video.id), [this, id = video.id] {
                                   leaveTo("video_page", {{"id", id}});
                               }});

        std::vector<store::Extra> extras = store::extras(db(), who());
        if (!extras.empty()) heading("LYRIC VIDEOS & LIVE SESSIONS");
        for (const store::Extra& extra : extras)
            entries.push_back({extra.title, extra.kind == "live" ? "Live session" : "Lyric video",
                               numbers::short_(double(extra.views)),
                               [this, extra](Group& row, double x, double y, double width) {
                                   look::thumbnail(row, db(), who(), extra, x, y, width, 11);
                               },
                               [this, id = extra.id] {
                                   leaveTo("video_page", {{"id", id}, {"extra", true}});
                               }});

        constexpr int CLIPS = 8;
        std::vector<store::Clip> clips = store::shorts(db(), who(), CLIPS);
        if (!clips.empty()) heading("SHORT CLIPS");
        for (const store::Clip& clip : clips) {
            Entry entry{clip.title,
                        about(catalog::clipOn(clip.platform)).name + (" · " + look::stateOf(clip)),
                        "",
                        {},
                        [this, song = clip.song] {
                            leaveTo("video_short", {{"id", song}, {"back", "unr_vid"}});
                        },
                        clip.viral == 1};
            icon(entry, "reels", page::accent::pink);
            entries.push_back(std::move(entry));
        }

        size_t count = productions.size() + ready.size() + released.size() + extras.size();
        if (entries.empty()) {
            Entry none{i18n::tr("No videos yet"), "Tap + to make one", "", {}, [this] { leaveTo("video1"); }};
            icon(none, "camera", page::accent::blue);
            entries.push_back(std::move(none));
        }
        heading("");
        Entry chart{i18n::tr("Hot Videos"), "The week's most watched videos", "", {}, [this] {
                        leaveTo("billboard", {{"tab", "videos"}});
                    }};
        icon(chart, "chart", page::accent::gold);
        entries.push_back(std::move(chart));
        return count;
    }

    std::function<void(Group&, double, double, double)> pictureOf(int64_t video) {
        return [this, video](Group& row, double x, double y, double width) {
            look::thumbnail(row, db(), who(), video, x, y, width, 11);
        };
    }

    // A save whose videos are still made by their directors alone.
    size_t older() {
        std::vector<store::Video> ready = store::ready(db(), who());
        for (const store::Video& video : ready) {
            std::string album =
                db().value<std::string>("SELECT name FROM albums WHERE who = ? AND id = ?", who(), video.album);
            Entry entry{video.title, "Dir. by " + video.director + " · " + album, "", {}, [this, id = video.id] {
                            leaveTo("u_video", {{"id", id}});
                        }};
            icon(entry, "video", page::accent::blue);
            entries.push_back(std::move(entry));
        }
        if (ready.empty()) heading("No unreleased videos");
        return ready.size();
    }
};

const scenes::Entry<Videos> entry("unr_vid");

} // namespace
} // namespace game::video
