// RIVALS: the feud that runs, three answers to it, and those of earlier years.
#include "career/record.h"
#include "character/relationship/look.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "justice/rivals/model.h"
#include "justice/rivals/store.h"
#include "music/charts/look.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>

namespace game::rivals {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Rivals : public ListScene {
    career::Record me;
    std::optional<store::Rival> rival;

    Header header() override {
        me = career::record(db(), who());
        rival = store::current(db(), who());
        return {"RIVALS",
                {.onBack = [this] { goBack("stats_intro"); },
                 .subtitle = rival ? "A BEEF IS RUNNING" : "",
                 .cash = me.cash,
                 .energy = me.energy},
                "images/a5.png",
                page::accent::blue};
    }

    double draw(Group& content, double width) override {
        std::vector<store::Rival> past = store::past(db(), who());
        double y = rival ? answers(content, poster(content, width) + page::GAP, width) : nobody(content, width);
        if (past.empty()) return y;
        y = page::sectionHeader(content, y + 6, "EARLIER");
        constexpr double ROW = 62, FACE = 42, LEFT = 12 + FACE + 12;
        kit::surface(content, 0, y, width, ROW * double(past.size()), {.paint = color::surfaceRaised});
        for (const store::Rival& each : past) {
            charts::look::avatar(content, each.name, each.artist, 12, y + (ROW - FACE) / 2, FACE, FACE / 2);
            kit::label(content, each.name, LEFT, y + 22,
                       {.font = font::semi, .size = 16, .anchorY = 0.5, .fit = width - LEFT - 12});
            kit::label(content,
                       "DISS " + std::to_string(each.dissOut) + "   BATTLES " + std::to_string(each.wins) + " - " +
                           std::to_string(each.losses),
                       LEFT, y + 42, {.size = 12, .color = color::secondaryLabel, .anchorY = 0.5});
            if (&each != &past.back()) kit::rect(content, LEFT, y + ROW - 0.5, width - LEFT, 0.5, color::separator);
            y += ROW;
        }
        return y;
    }

    double nobody(Group& content, double width) {
        return page::banner(content, 0, width,
                            {.title = "NO RIVAL RIGHT NOW",
                             .text = "A famous artist may start a beef with you.",
                             .picture = "images/mma.png",
                             .tint = page::accent::pink}) +
               page::GAP;
    }

    // The two of them, as on the poster of a fight; the fire between them is as high as the feud is hot.
    double poster(Group& content, double width) {
        constexpr double STAGE = 146, NAMES = 36, FACE = 84, MIDDLE = 66, INSET = 16;
        constexpr Color NIGHT{0.16, 0.07, 0.2}, DUSK{0.42, 0.12, 0.26};
        double under = STAGE + NAMES, height = under + 82, heat = rival->heat / 100;
        kit::rect(content, 0, 0, width, height, engine::WHITE, theme::radius::card)->fill = Gradient{NIGHT, DUSK};
        Ref<Group> stage = content.add<Group>();
        stage->clip = engine::Box{0, 0, width, STAGE};
        fire(stage, width / 2, STAGE, heat);
        double inset = std::max(FACE / 2 + 18, width * 0.21);
        auto person = [&](double x, const std::string& name, auto&& face) {
            Ref<Circle> ring = stage->add<Circle>(FACE / 2 + 4);
            ring->fill = Gradient{{1, 0.72, 0.35}, page::accent::pink};
            ring->x = x;
            ring->y = MIDDLE;
            face(x, MIDDLE);
            bool left = x < width / 2;
            kit::label(content, i18n::named(name), left ? INSET : width - INSET, STAGE + 15,
                       {.font = font::black,
                        .size = 15,
                        .anchorX = left ? 0.0 : 1.0,
                        .anchorY = 0.5,
                        .fit = width / 2 - INSET - 8});
        };
        person(inset, me.name, [&](double x, double y) { relationship::look::me(stage, db(), who(), x, y, FACE); });
        person(width - inset, rival->name, [&](double x, double y) {
            relationship::look::artist(stage, x, y, FACE, rival->name, rival->rapper);
        });
        kit::label(stage, "VS", width / 2, MIDDLE, {.font = font::black, .size = 30, .centred = true});

        kit::label(content, "HEAT", INSET, under + 4, {.font = font::black, .size = 14});
        kit::label(content, std::to_string(int(std::floor(rival->heat + 0.5))), width - INSET, under + 2,
                   {.font = font::black, .size = 17, .color = page::accent::pink, .anchorX = 1});
        kit::progressBar(content, INSET, under + 30, width - 2 * INSET, 8, heat, page::accent::pink);
        kit::label(content, "DISS TRACKS " + std::to_string(rival->dissOut), INSET, under + 54,
                   {.font = font::semi, .size = 12, .color = color::text, .fit = width / 2 - INSET - 4});
        kit::label(
            content, "CHART BATTLES " + std::to_string(rival->wins) + " - " + std::to_string(rival->losses),
            width - INSET, under + 54,
            {.font = font::semi, .size = 12, .color = color::text, .anchorX = 1, .fit = width / 2 - INSET - 4});
        return height;
    }

    void fire(Ref<Group> stage, double x, double ground, double heat) {
        constexpr Color GLOW{0.93, 0.3, 0.3};
        if (Ref<Image> glow = engine::addImage(stage, "images/glow.png", 300, 260)) {
            glow->x = x;
            glow->y = ground;
            glow->tint = GLOW;
            glow->alpha = 0.25 + 0.55 * heat;
        }
        double size = 56 + 92 * heat;
        for (double side : {-0.55, 0.55, 0.0}) { // two small ones behind a large one
            double part = side == 0 ? 1 : 0.66;
            Ref<Image> flame = engine::addImage(stage, "images/flame.png", size * part, size * part);
            if (!flame) return;
            flame->x = x + side * size;
            flame->y = ground + 4;
            flame->anchorY = 1;
            flame->takesTouches = false;
            if (motion::enabled())
                engine::move(flame, {.xScale = 0.93, .yScale = 1.1},
                             {.time = 420 + 150 * part + 90 * side,
                              .easing = engine::ease::inOutSine,
                              .times = 0,
                              .thereAndBack = true});
        }
    }

    double answers(Group& content, double y, double width) {
        constexpr const char* ONCE = "ONCE A WEEK";
        bool ignored = store::ignoredNow(db(), who(), *rival), heated = rival->heat >= model::SETTLE_BELOW;
        bool free = !me.jailed(); // no song is written in a cell
        kit::Handler write = [this] { leaveTo("newsong", {{"diss", 1}, {"id", rival->rapper}}); };
        y = row(content, y, width, "DISS TRACK", free ? "FANS LOVE IT, THE RIVAL GETS ANGRY" : "NOT FROM PRISON",
                "mic", page::accent::pink, free ? write : kit::Handler());
        y = row(
            content, y, width, "IGNORE", ignored ? ONCE : "THE HEAT FALLS, THE FANS WANT AN ANSWER", "sound-off",
            page::accent::gray, ignored ? kit::Handler() : [this] { answer(store::ignore(db(), who())); });
        std::string price = functions::comma(store::settleCost(db(), who(), *rival));
        return row(
            content, y, width, "SETTLE", heated ? "TOO HEATED. WAIT" : "A JOINT TRACK - $" + price + " - 15 ENERGY",
            "deals", page::accent::teal, heated ? kit::Handler() : [this] { answer(store::settle(db(), who())); });
    }

    double row(Group& content, double y, double width, const std::string& title, const std::string& subtitle,
               const std::string& icon, Color tint, kit::Handler onTap) {
        constexpr double HEIGHT = 66;
        bool able = bool(onTap);
        page::Row row = page::row(content, y, width, HEIGHT,
                                  {.accent = able ? tint : color::gray, .icon = icons::get(icon), .chevron = able});
        double middle = y + HEIGHT / 2, room = width - row.contentLeft - 34;
        kit::label(content, title, row.contentLeft, middle - 10,
                   {.font = font::black, .size = 15, .alpha = able ? 1 : 0.5, .anchorY = 0.5, .fit = room});
        Ref<engine::Label> label = kit::label(
            content, subtitle, row.contentLeft, middle + 12,
            {.font = font::semi, .size = 11, .color = able ? color::textDim : page::accent::pink, .anchorY = 0.5});
        kit::shrink(label, room, 8);
        if (able) kit::onTap(row.surface, std::move(onTap));
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Rivals> entry("rivals");

} // namespace
} // namespace game::rivals
