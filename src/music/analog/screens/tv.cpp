// MuzikTV: the one channel that shows videos.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/analog/look.h"
#include "music/analog/strings.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/words.h"

namespace game::analog {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr std::array<Color, 4> LEVELS{{{0.55, 0.58, 0.64}, look::BLUE, {0.98, 0.78, 0.18}, {0.95, 0.4, 0.55}}};

class Television : public Scene {
    store::TvOverview tv;

    void create(const Params&) override {
        tv = store::tv(db(), who());
        std::string viewers = i18n::english("# {viewer|viewers}", numbers::short_(double(tv.viewers)));
        page::backdrop(view());
        double top = page::header(
            view(), catalog::TV_NAME,
            {.onBack = [this] { leaveTo("socialmedia"); }, .subtitle = tv.hasTv ? viewers : strings::TV_SOON});
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = tv.hasTv ? draw(content, width) : soon(content, width);
            if (tv.hasTv && tv.videos.empty()) page::ornament(view(), top + y, look::TV_PICTURE, look::TV);
            return y;
        });
        functions::mask(view());
    }

    static double soon(Group& content, double width) {
        constexpr double PICTURE = 160, HEIGHT = PICTURE + 80;
        kit::surface(content, 0, 0, width, HEIGHT, {.paint = color::surfaceRaised});
        look::picture(content, look::TV_PICTURE, width / 2, 20 + PICTURE / 2, PICTURE);
        kit::shrink(
            kit::label(content, strings::TV_SOON, width / 2, HEIGHT - 32,
                       {.font = font::black, .size = 18, .color = look::TV, .anchorX = 0.5, .anchorY = 0.5}),
            width - 32, 10);
        return HEIGHT;
    }

    double draw(Group& content, double width) {
        double popularity = career::record(db(), who()).popularity;
        look::Offer live{.picture = "images/a6.png",
                         .title = strings::LIVE,
                         .info = strings::LIVE_INFO,
                         .terms = words::energy(catalog::TV_LIVE.energy),
                         .tint = look::TV,
                         .termsTint = color::secondaryLabel,
                         .onTap = [this] { answer(store::tvLive(db(), who())); }};
        if (popularity < catalog::LIVE_POPULARITY)
            live.closed = strings::NEED_POP(catalog::LIVE_POPULARITY);
        else
            book(live, store::Action::LIVE);
        look::Offer interview{.picture = "images/a2.png",
                              .title = strings::INTERVIEW,
                              .info = strings::INTERVIEW_INFO,
                              .terms = words::energy(catalog::TV_INTERVIEW.energy),
                              .tint = look::TV,
                              .termsTint = color::secondaryLabel,
                              .onTap = [this] { answer(store::tvInterview(db(), who())); }};
        book(interview, store::Action::INTERVIEW);

        double y = look::offer(content, 0, width, live);
        y = look::offer(content, y, width, interview);
        y = look::title(content, y, strings::ROTATION);
        if (tv.videos.empty()) return look::hint(content, y, width, strings::NO_VIDEOS);
        for (const store::TvOverview::Video& video : tv.videos) y = row(content, y, width, video);
        return y;
    }

    void book(look::Offer& offer, store::Action action) {
        if (!career::record(db(), who()).alive())
            offer.closed = "ENDED";
        else if (int weeks = store::cooldown(db(), who(), action))
            offer.closed = strings::COOLDOWN(weeks);
        else
            offer.button = strings::BOOK;
    }

    static double row(Group& content, double y, double width, const store::TvOverview::Video& video) {
        constexpr double HEIGHT = 62;
        Color tint = LEVELS[size_t(std::clamp(video.level, 1, 4) - 1)];
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        kit::rect(content, 8, y + 12, 4, HEIGHT - 24, tint, 2);
        Ref<engine::Label> viewers =
            kit::label(content, i18n::english("# {viewer|viewers}", numbers::short_(double(video.viewers))),
                       width - 16, y + HEIGHT / 2,
                       {.font = font::semi, .size = 12, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        engine::fitText(kit::label(content, i18n::named(video.title), 24, y + 22,
                                   {.font = font::black, .size = 15, .anchorY = 0.5}),
                        {.width = width - 52 - viewers->width(), .smallest = 15, .ending = "…"});
        kit::label(content, std::string(video.levelName()), 24, y + 43,
                   {.font = font::semi, .size = 11, .color = tint, .anchorY = 0.5});
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Television> entry("tv");

} // namespace
} // namespace game::analog
