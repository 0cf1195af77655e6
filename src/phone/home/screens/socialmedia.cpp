// MEDIA: before the internet there is no phone in the pocket, but radio, television and record shops.
#include "core/db/connection.h"
#include "core/functions.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/analog/look.h"
#include "music/analog/strings.h"
#include "music/era/history.h"
#include "music/era/store.h"
#include "ui/numbers.h"
#include "ui/page.h"

#include <algorithm>

namespace game::phone::home {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace look = analog::look;
namespace media = analog::store;

class PhoneHome : public Scene {
    double height = 0; // of a card: four fill the screen

    void create(const Params&) override {
        // The phone itself isn't built yet.
        if (!era::store::isAnalog(db(), who())) return leaveTo("actions", {{"toast", "NOT AVAILABLE YET"}});
        int year = db().value<int>("SELECT year FROM data WHERE who = ?", who());
        page::backdrop(view());
        double top = page::header(view(), "MEDIA", {.onBack = [this] { leaveTo("actions"); }});
        page::scroll(view(), top, [&](Group& content, double width) {
            int left = era::history::INTERNET_YEAR - year;
            Ref<engine::Label> line =
                kit::label(content, left <= 1 ? analog::strings::INTERNET_NEXT : analog::strings::INTERNET_IN(left),
                           4, 4, {.font = font::bold, .size = 12, .color = color::gold, .width = width - 8});
            double y = 4 + line->height() + 12;
            constexpr double ROWS = 4;
            height = std::clamp((theme::screen().bottom - top - y) / ROWS - page::GAP - 4, 76.0, 124.0);
            media::TvOverview tv = media::tv(db(), who());
            media::Sales week = media::records(db(), who()).week;
            y = card(content, y, width, look::RADIO_PICTURE, look::RADIO, analog::strings::RADIO,
                     functions::comma(media::radio(db(), who()).spins) + " " + analog::strings::RADIO_SUB, "radio");
            y = card(content, y, width, look::TV_PICTURE, look::TV, analog::catalog::TV_NAME,
                     tv.hasTv ? numbers::short_(double(tv.viewers)) + " " + analog::strings::VIEWERS
                              : analog::strings::TV_SOON,
                     "tv");
            y = card(content, y, width, look::FORMAT_PICTURES[0], look::FORMATS[0], analog::strings::RECORDS,
                     functions::comma(week.singles + week.albums) + " " + analog::strings::RECORDS_SUB, "records");
            return card(content, y, width, "images/genres.png", color::gold, analog::strings::GENRES,
                        analog::strings::GENRES_SUB, "genremarket");
        });
        functions::mask(view());
    }

    double card(Group& content, double y, double width, const std::string& picture, Color tint,
                const std::string& title, const std::string& line, const std::string& scene) {
        constexpr double INSET = 16;
        kit::Glass glass =
            kit::glass(content, 0, y, width, height, {.radius = 22, .soft = true, .tint = tint, .tintAlpha = 0.1});
        double size = std::min(height - 20, 76.0), middle = height / 2, left = INSET + size + 16;
        look::picture(glass.group, picture, INSET + size / 2, middle, size);
        kit::shrink(
            kit::label(glass.group, title, left, middle - 11, {.font = font::black, .size = 18, .anchorY = 0.5}),
            width - left - 34, 9);
        kit::shrink(kit::label(glass.group, line, left, middle + 12,
                               {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5}),
                    width - left - 34, 9);
        kit::chevron(glass.group, width - 20, middle, engine::WHITE.withAlpha(0.4));
        kit::onTap(glass.ground, [this, scene] { open(scene, {{"from", name()}}); });
        return y + height + page::GAP;
    }
};

const scenes::Entry<PhoneHome> entry("socialmedia");

} // namespace
} // namespace game::phone::home
