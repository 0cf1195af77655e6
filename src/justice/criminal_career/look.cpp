#include "justice/criminal_career/look.h"

#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/time.h"
#include "ui/motion.h"
#include "ui/page.h"

#include <algorithm>
#include <array>

namespace game::criminal_career::look {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

static void siren(Group& on, double x, Color tint, double heat, double time) {
    Ref<Image> glow = engine::addImage(on, "images/glow.png", 300, 300);
    if (!glow) return;
    glow->x = x;
    glow->y = 60;
    glow->tint = tint;
    glow->alpha = 0.75 * heat;
    if (!motion::enabled()) return;
    engine::move(glow, {.alpha = 0.12 * heat},
                 {.time = time, .easing = engine::ease::inOutSine, .times = 0, .thereAndBack = true});
}

double street(Group& content, double width, const store::CriminalCareerRecord& career, const career::Record& me) {
    constexpr double HEIGHT = 214, INSET = 16;
    constexpr Color NIGHT{0.05, 0.035, 0.1};
    Ref<Rect> picture = kit::rect(content, 0, 0, width, HEIGHT, engine::WHITE, theme::radius::card);
    picture->fill = engine::PictureFill{.file = "images/shoot/streets.jpg"};
    if (career.heat > 0) {
        Ref<Group> lights = content.add<Group>();
        lights->clip = engine::Box{0, 0, width, HEIGHT};
        lights->clipRadius = theme::radius::card;
        siren(lights, 0.12 * width, {0.95, 0.15, 0.25}, career.heat / 100.0, 620);
        siren(lights, 0.88 * width, {0.2, 0.4, 1}, career.heat / 100.0, 540);
    }
    Ref<Rect> shade = kit::rect(content, 0, 0.3 * HEIGHT, width, 0.7 * HEIGHT, engine::WHITE);
    shade->corners = {0, 0, theme::radius::card, theme::radius::card};
    shade->fill = Gradient{NIGHT.withAlpha(0), NIGHT.withAlpha(0.94)};

    model::CareerRank rank = model::rank(career.xp);
    bool ended = !career.ending.empty(), jailed = me.jailed();
    std::string status = ended            ? "CAREER ENDED · " + engine::utf8::upper(career.ending)
                         : !career.active ? "NOT ENROLLED"
                         : jailed         ? "ACTIVE · PAUSED IN PRISON"
                                          : "ACTIVE";
    double room = width - 2 * INSET, y = HEIGHT - 100;
    kit::label(content, status, INSET, y,
               {.font = font::black, .size = 11, .color = ended ? color::bad : ACCENT, .fit = room});
    double size = i18n::isRTL() ? 20 : 26; // Arabic letters reach far below their line
    kit::label(content, rank.name, INSET, y + 15, {.font = font::black, .size = size, .fit = room});
    std::string xp = std::to_string(career.xp) +
                     (rank.nextXp ? " / " + std::to_string(*rank.nextXp) + " XP" : " XP · TOP RANK") + " · " +
                     std::string(model::path(career.path).name);
    kit::label(content, xp, INSET, y + 48, {.font = font::semi, .size = 13, .fit = room});
    kit::label(content,
               "Reputation " + std::to_string(career.reputation) + " · Investigation " +
                   std::to_string(career.investigations) + "%",
               INSET, y + 66, {.font = font::semi, .size = 12, .color = Color{0.78, 0.74, 0.86}, .fit = room});
    double part = rank.nextXp ? double(career.xp - rank.xp) / (*rank.nextXp - rank.xp) : 1;
    kit::progressBar(content, INSET, y + 87, room, 5, part, ACCENT);
    return HEIGHT + page::GAP;
}

Sign face(int id) {
    constexpr std::array WOMEN{2, 4, 5};
    return sidecareer::look::face("outfit " + std::to_string(id), std::ranges::count(WOMEN, id) ? 2 : 1);
}

} // namespace game::criminal_career::look
