// A finished music video waits: it goes out now, has its premiere next week, or goes into the bin.
#include "career/era.h"
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "music/video/look.h"
#include "music/video/schema.h"
#include "music/video/strings.h"
#include "ui/numbers.h"
#include "ui/photo.h"
#include "ui/scene.h"

#include <memory>

namespace game::video {

namespace {

using namespace ui;
namespace strings = video::strings::u_video;
namespace color = theme::color;
namespace font = theme::font;

class Upload : public Scene {
    int64_t id = 0;

    void create(const Params& params) override {
        id = params["id"].whole();
        auto found = store::video(db(), who(), id);
        page::backdrop(view());
        if (!found) {
            page::header(view(), "", {.onBack = [this] { goBack("unr_vid"); }});
            return functions::mask(view());
        }
        const store::Video& video = *found;
        auto song = store::song(db(), who(), id);
        auto meta = schema::enabled ? store::meta(db(), who(), id) : std::nullopt;
        bool out = song && song->released != releases::WRITTEN, booked = video.premiereAbs > 0;
        bool premiere = meta && !booked;

        double top =
            page::header(view(), i18n::named(video.title),
                         {.onBack = [this] { goBack("unr_vid"); }, .subtitle = "Dir. by " + video.director});
        constexpr double BUTTON = 48, STEP = BUTTON + page::GAP;
        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * page::MARGIN, left = screen.left + page::MARGIN;
        double rows = premiere ? 3 : 2, foot = rows * STEP + (out ? 0 : 26) + page::GAP;
        page::scroll(
            view(), top, [&](Group& content, double width) { return draw(content, width, video, meta, booked); },
            foot);

        double y = screen.bottom - foot;
        auto button = [&](const std::string& text, Color tint, bool enabled, kit::Handler onTap) {
            Ref<Group> row = view().add<Group>();
            row->x = left;
            row->y = y;
            Ref<Rect> ground = kit::rect(row, 0, 0, width, BUTTON, tint, BUTTON / 2);
            Ref<Label> caption = kit::label(row, text, width / 2, BUTTON / 2,
                                            {.font = font::black, .size = 16, .centred = true, .fit = width - 32});
            if (enabled)
                kit::onTap(ground, std::move(onTap), row);
            else
                row->alpha = 0.4;
            y += STEP;
            return std::pair(ground, caption);
        };
        bool analog = era::store::isAnalog(db(), who());
        button(analog ? std::string("SEND TO ") + era::store::videoChannel(db(), who())
                      : std::string(strings::UPLOAD),
               color::blue, out && !booked, [this] { release(); });
        if (premiere)
            button("PREMIERE NEXT WEEK · " + numbers::money(double(store::premiereCost(db(), who()))),
                   color::purple, out, [this] { book(); });
        auto [ground, caption] = button(strings::DELETE, color::hotDark, true, {});
        kit::onTap(ground, kit::twice(caption, [this] { remove(); }));
        if (!out)
            kit::label(view(), strings::NOT_OUT + " (audio)", screen.centerX, y + 8,
                       {.font = font::semi, .size = 13, .color = color::bad, .centred = true, .fit = width});
        functions::mask(view());
        if (meta) fetch();
    }

    // While the player still looks at it, so that the release needn't wait for its picture.
    void fetch() {
        constexpr double APART = 200;
        constexpr int TRIES = 5;
        auto timer = std::make_shared<engine::Timer>();
        *timer = engine::every(APART, TRIES, [=, this](int) {
            if (look::prepare(db(), who(), id)) engine::cancel(*timer);
        });
    }

    double draw(Group& content, double width, const store::Video& video, const std::optional<store::Meta>& meta,
                bool booked) {
        constexpr double INSET = 16;
        double picture = width * look::ASPECT;
        look::thumbnail(content, db(), who(), video.id, 0, 0, width, theme::radius::card);
        double y = picture + page::GAP;
        if (!meta) return y;
        auto theme = catalog::find(catalog::THEMES, meta->theme);
        std::string line = store::conceptName(db(), who(), meta->concept_) + " · " +
                           std::string(theme ? theme->name : "") + (booked ? " · Premiere next week" : "");
        Ref<Rect> ground = kit::surface(content, 0, y, width, 68, {.paint = color::surfaceRaised});
        kit::label(content, "Quality " + std::to_string(meta->quality) + "/100", INSET, y + 23,
                   {.font = font::black, .size = 18, .color = look::grade(meta->quality), .anchorY = 0.5});
        Ref<Label> below =
            kit::label(content, line, INSET, y + 39,
                       {.font = font::medium, .size = 13, .color = color::textDim, .width = width - 2 * INSET});
        double height = 39 + below->height() + 13;
        ground->setSize(width, height);
        y += height + page::GAP;
        std::vector<store::DiaryLine> lines = store::diaryOf(db(), who(), video.id);
        return lines.empty() ? y : look::diary(content, page::sectionHeader(content, y, "THE SHOOT"), width, lines);
    }

    void release() {
        Outcome out = store::release(db(), who(), id);
        if (!out) return answer(out);
        look::print(db(), who(), id);
        leaveTo("createcover4", {{"id", id}});
    }
    void book() {
        Outcome booked = store::premiere(db(), who(), id);
        if (!booked) return answer(booked);
        look::print(db(), who(), id);
        leaveTo("unr_vid", {{"toast", booked.message}});
    }
    void remove() {
        store::remove(db(), who(), id);
        engine::files::remove(covers::video(id));
        leaveTo("unr_vid");
    }
};

const scenes::Entry<Upload> entry("u_video", "SELECT id FROM videos WHERE released = 0");

} // namespace
} // namespace game::video
