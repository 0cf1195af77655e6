// MEDIA: before the internet there is no phone in the pocket, but radio, television and record shops.
#include "core/db/connection.h"
#include "core/functions.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/analog/look.h"
#include "music/analog/strings.h"
#include "music/era/history.h"
#include "music/era/store.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"

namespace game::phone::home {

namespace {

using namespace ui;
using analog::strings::TEXTS;
namespace color = theme::color;
namespace font = theme::font;
namespace media = analog::store;

class PhoneHome : public Scene {
    void create(const Params&) override {
        // The phone itself isn't built yet.
        if (!era::store::isAnalog(db(), who())) return leaveTo("actions", {{"toast", "NOT AVAILABLE YET"}});
        int year = db().value<int>("SELECT year FROM data WHERE who = ?", who());
        page::backdrop(view());
        double top = page::header(view(), "MEDIA", {.onBack = [this] { leaveTo("actions"); }});
        page::scroll(view(), top, [&](Group& content, double width) {
            int left = era::history::INTERNET_YEAR - year;
            Ref<engine::Label> line =
                kit::label(content, left <= 1 ? TEXTS("INTERNET_NEXT") : analog::strings::text("INTERNET_IN", left),
                           4, 4, {.font = font::bold, .size = 12, .color = color::gold, .width = width - 8});
            double y = 4 + line->height() + 12;
            media::TvOverview tv = media::tv(db(), who());
            media::Sales week = media::records(db(), who()).week;
            y = card(content, y, width, "radio", analog::look::RADIO, TEXTS("RADIO"),
                     functions::comma(media::radio(db(), who()).spins) + " " + TEXTS("RADIO_SUB"), "radio");
            y = card(content, y, width, "tv", analog::look::TV, analog::catalog::TV_NAME,
                     tv.hasTv ? numbers::short_(double(tv.viewers)) + " " + TEXTS("VIEWERS") : TEXTS("TV_SOON"),
                     "tv");
            y = card(content, y, width, "record", analog::look::FORMATS[0], TEXTS("RECORDS"),
                     functions::comma(week.singles + week.albums) + " " + TEXTS("RECORDS_SUB"), "records");
            return card(content, y, width, "stats", {0.98, 0.78, 0.18}, TEXTS("GENRES"), TEXTS("GENRES_SUB"),
                        "genremarket");
        });
        functions::mask(view());
    }

    double card(Group& content, double y, double width, const std::string& icon, Color tint,
                const std::string& title, const std::string& line, const std::string& scene) {
        constexpr double HEIGHT = 76, TEXT = 76;
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        kit::rect(content, 15, y + HEIGHT / 2 - 23, 46, 46, tint, 23)->takesTouches = false;
        icons::draw(content, icon, 38, y + HEIGHT / 2, 26)->takesTouches = false;
        kit::shrink(kit::label(content, title, TEXT, y + 28, {.font = font::black, .size = 16, .anchorY = 0.5}),
                    width - 146, 9);
        kit::shrink(kit::label(content, line, TEXT, y + 52,
                               {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5}),
                    width - 120, 9);
        kit::chevron(content, width - 20, y + HEIGHT / 2);
        kit::onTap(ground, [this, scene] { open(scene, {{"from", name()}}); });
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<PhoneHome> entry("socialmedia");

} // namespace
} // namespace game::phone::home
