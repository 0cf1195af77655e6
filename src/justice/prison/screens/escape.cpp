// NIGHT RUN: a way out of prison, step by step, between guards who move when the prisoner does.
#include "justice/prison/escape.h"
#include "career/record.h"
#include "core/random.h"
#include "engine/shapes.h"
#include "engine/sound.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "justice/prison/convict.h"
#include "justice/prison/look.h"
#include "justice/prison/strings.h"
#include "justice/prison/yard.h"
#include "ui/avatar.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/sounds.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>

namespace game::prison {

namespace {

using namespace ui;
using nightrun::Cell, nightrun::NightRunBoard, nightrun::NightRunState;
namespace color = theme::color;
namespace font = theme::font;
namespace ease = engine::ease;

class Escape : public Scene {
    NightRunBoard board;
    std::optional<NightRunState> run;
    escape::EscapeAttempt attempt;
    std::optional<yard::Yard> field;
    Ref<Group> briefing, pad, toasted;
    Ref<engine::Label> energyLine, dawnIn, cutters;
    Ref<Image> cuttersIcon;
    Ref<Rect> morning;
    Ref<Group> marker;
    double barLeft = 0, barWidth = 0;
    bool life = false, swiped = false, close = false;

    void create(const Params&) override {
        yard::sky(view());
        theme::ScreenRect screen = theme::screen();
        morning = kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, engine::WHITE);
        morning->fill = Gradient{yard::DAWN.withAlpha(0), yard::DAWN.withAlpha(0.75)};
        morning->alpha = 0;
        briefing = view().add<Group>();
        kit::roundBack(briefing, screen.left + page::MARGIN, screen.top + 10, [this] { leaveTo("home"); });
        kit::label(briefing, strings::ESCAPE_TITLE, screen.left + 64, screen.top + 28,
                   {.font = font::black, .size = 24, .anchorY = 0.5, .fit = screen.width - 84});
        if (escape::available(db(), who())) {
            brief(screen.top + 62);
        } else {
            look::Column column(briefing, screen.top + screen.height * 0.36);
            column.line(strings::NOT_NOW, {.size = 16, .color = yard::DIM, .wrap = true});
            look::button(briefing, strings::CONTINUE, look::TEAL, [this] { leaveTo("home"); });
        }
        functions::mask(view());
    }

    // ---- before the night

    void brief(double y) {
        career::Record me = career::record(db(), who());
        theme::ScreenRect screen = theme::screen();
        life = store::life(db(), who());
        board = nightrun::generate(chance().integer(1, (1 << 30) - 1), nightrun::spec(me.level, life));

        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        double start = screen.bottom - page::MARGIN - look::BUTTON;
        bool small = start - y < 420;
        look::Column column(briefing, y);
        if (life)
            column.line(strings::MAX_SECURITY, {.size = 13, .color = yard::BAD, .font = font::black, .gap = 8});
        column.line(strings::ESCAPE_RULES, {.size = small ? 12.0 : 14.0, .wrap = true, .gap = small ? 6.0 : 14.0});

        constexpr double ENERGY_LINE = 26;
        double night = small ? 92 : 150;
        double room = start - ENERGY_LINE - night - 12 - column.y, row = std::clamp(room / 5, 22.0, 46.0);
        std::pair<yard::Sample, const i18n::Text&> legend[] = {{yard::Sample::GUARD, strings::LEGEND_GUARD},
                                                               {yard::Sample::LIGHT, strings::LEGEND_LIGHT},
                                                               {yard::Sample::BUSH, strings::LEGEND_BUSH},
                                                               {yard::Sample::CUTTERS, strings::LEGEND_CUTTERS},
                                                               {yard::Sample::GAP, strings::LEGEND_GAP}};
        double at = column.y + std::max(0.0, (room - 5 * row) / 2), size = row - 5;
        for (const auto& [sample, text] :
             legend) { // a long text takes a second line, for which its neighbours leave room
            yard::sample(briefing, sample, left + 8 + size / 2, at + row / 2, size);
            kit::label(
                briefing, text, left + size + 20, at + row / 2,
                {.font = font::semi, .size = 12, .color = yard::DIM, .width = width - size - 24, .anchorY = 0.5});
            at += row;
        }
        tonight(left, start - ENERGY_LINE - night - 6, width, night);
        energyLine = kit::label(briefing, "-" + std::to_string(escape::ENERGY) + " / " + std::to_string(me.energy),
                                screen.centerX, start - ENERGY_LINE / 2,
                                {.font = font::black,
                                 .size = 14,
                                 .color = me.energy >= escape::ENERGY ? yard::DIM : yard::BAD,
                                 .centred = true});
        icons::draw(briefing, "energy", screen.centerX - energyLine->width() / 2 - 11, start - ENERGY_LINE / 2, 14,
                    page::accent::blue);
        look::button(briefing, strings::START, look::TEAL, [this] { begin(); });
    }

    // The night's yard as a plan beside its figures.
    void tonight(double left, double top, double width, double height) {
        kit::surface(briefing, left, top, width, height,
                     {.paint = Gradient{{0.16, 0.15, 0.3, 0.95}, {0.09, 0.08, 0.2, 0.95}}});
        double plan = 0, tile = std::floor((height - 20) / board.height);
        if (tile >= 8) {
            plan = tile * board.width + 14;
            Ref<Group> map = briefing->add<Group>();
            map->kept = true;
            map->x = left + width - plan;
            map->y = top + (height - tile * board.height) / 2;
            engine::after(20, [this, map, tile] { // the page stands first
                sketch(map, tile);
                motion::fadeIn(map, 180);
            });
        }
        double room = width - 32 - plan, y = top + 12;
        kit::label(briefing, strings::TONIGHT, left + 16, y,
                   {.font = font::black, .size = 16, .color = yard::CUTTERS, .fit = room});
        y += 24;
        auto text = [&](const std::string& text, Color tint) {
            Ref<engine::Label> label = kit::label(briefing, text, left + 16, y,
                                                  {.font = font::semi, .size = 12, .color = tint, .width = room});
            engine::fitText(label, {.height = top + height - 8 - y, .smallest = 8, .step = 0.5});
            y += label->height() + 6;
        };
        std::string yard = strings::TONIGHT_LINE(int(board.guards.size()), int(board.lights.size()), board.moves);
        constexpr std::string_view DOT = " · ";
        for (size_t dot; plan > 0 && (dot = yard.find(DOT)) != std::string::npos;)
            yard.replace(dot, DOT.size(), "\n");
        text(yard, color::text);
        int manhunt = escape::manhuntWeeks(life, 1);
        text(life ? strings::ESCAPE_STAKES_LIFE(escape::COOLDOWN_WEEKS, manhunt)
                  : strings::ESCAPE_STAKES(convict::scaled(db(), who(), escape::FAIL_WEEKS), escape::COOLDOWN_WEEKS,
                                           manhunt),
             yard::DIM);
    }

    void sketch(Group& map, double tile) const {
        constexpr Color PAPER{0.25, 0.27, 0.47}, BLOCK{0.5, 0.5, 0.7}, LEAF{0.18, 0.5, 0.42};
        auto cell = [&](Cell at, Color tint, double radius = 1.5) {
            kit::rect(map, (at.x - 1) * tile + 0.5, (at.y - 1) * tile + 0.5, tile - 1, tile - 1, tint, radius);
        };
        for (int y = 1; y <= board.height; y++)
            for (int x = 1; x <= board.width; x++) {
                bool border = x == 1 || y == 1 || x == board.width || y == board.height;
                nightrun::Tile tile = board.tile({x, y});
                cell({x, y}, tile == nightrun::GAP    ? yard::CHAIN
                             : border                 ? look::INK.withAlpha(0.8)
                             : tile == nightrun::WALL ? BLOCK
                             : tile == nightrun::BUSH ? LEAF
                             : tile == nightrun::KEY  ? yard::CUTTERS
                                                      : PAPER);
            }
        cell(board.start, yard::PLAYER, tile / 2);
    }

    void begin() {
        escape::EscapeAttempt tried = escape::begin(db(), who());
        if (!tried) return functions::shake(energyLine);
        attempt = tried;
        run = nightrun::new_(board);
        briefing->remove();
        drawRun();
        functions::mask(view());
    }

    // ---- the run

    void drawRun() {
        theme::ScreenRect screen = theme::screen();
        bool small = screen.height < 560;
        double left = screen.left + page::MARGIN, right = screen.right - page::MARGIN, y = screen.top + 22;
        dawnIn = kit::label(view(), "", left, y, {.font = font::black, .size = 18, .anchorY = 0.5});
        cutters = kit::label(view(), strings::CUTTERS, right, y,
                             {.font = font::black, .size = 13, .anchorX = 1, .anchorY = 0.5, .fit = 96});
        cuttersIcon = engine::addImage(view(), "images/escape/cutters.png", 26, 26);
        if (cuttersIcon) cuttersIcon->x = right - cutters->width() - 16, cuttersIcon->y = y;
        kit::label(view(), strings::BEST(run->level.best), screen.centerX, y,
                   {.font = font::semi, .size = 12, .color = yard::DIM, .centred = true});
        bar(left, right, y + 26);

        double button = small ? 44 : 50, padHeight = small ? button : 3 * button + 8;
        double top = y + 44, bottom = screen.bottom - 10 - padHeight;
        Color skin = yard::PLAYER;
        if (std::optional<avatar::AvatarLook> me = avatar::load(db(), who()))
            skin = avatar::skinTint(me->look.skin);
        field.emplace(view(), run->level, engine::Box{screen.left + 6, top, screen.width - 12, bottom - top - 8},
                      skin);
        motion::fadeIn(field->group, 300);
        touches();
        pad = view().add<Group>();
        pad->x = screen.centerX;
        pad->y = bottom + padHeight / 2;
        engine::after(20, [this, button, small] { drawPad(button, small); });
        headUp();
    }

    // From the moon to the sun.
    void bar(double left, double right, double y) {
        barLeft = left + 18;
        barWidth = right - left - 36;
        kit::rect(view(), barLeft, y - 1.5, barWidth, 3, engine::WHITE, 1.5)->fill =
            Gradient{{0.5, 0.55, 0.8}, yard::DAWN, engine::Toward::RIGHT};
        auto disc = [&](Group& on, double x, double y, double radius, Paint fill) {
            Ref<Circle> disc = on.add<Circle>(radius);
            disc->x = x;
            disc->y = y;
            disc->fill = fill;
        };
        disc(view(), left + 7, y, 7, Color{0.95, 0.93, 0.83});
        disc(view(), left + 10.5, y - 1.5, 6, Color{0.06, 0.065, 0.17}); // a crescent
        for (int ray = 0; ray < 8; ray++) {
            double angle = ray * std::numbers::pi / 4;
            Ref<engine::Polyline> line = view().add<engine::Polyline>(
                std::vector<engine::Point>{{8 * std::cos(angle), 8 * std::sin(angle)},
                                           {10.5 * std::cos(angle), 10.5 * std::sin(angle)}},
                engine::Stroke{.paint = yard::DAWN, .width = 2});
            line->x = right - 8;
            line->y = y;
        }
        disc(view(), right - 8, y, 6, yard::DAWN);
        // Up to each star a run earns one more.
        const NightRunBoard& yard = run->level;
        for (int moves : {yard.best + 1, yard.best + yard.slack / 2 + 1})
            star(view(), barLeft + barWidth * moves / yard.moves, y, 13, true);
        marker = view().add<Group>();
        marker->y = y;
        disc(marker, 0, 0, 8, look::INK);
        disc(marker, 0, 0, 6, yard::PLAYER);
    }

    void headUp() {
        double part = 1 - double(run->left) / run->level.moves;
        dawnIn->text = strings::DAWN_IN(run->left);
        dawnIn->fill = part > 0.75 ? yard::BAD : color::text;
        double x = barLeft + barWidth * part;
        motion::enabled() ? void(engine::move(marker, {.x = x}, {.time = yard::STEP})) : void(marker->x = x);
        morning->alpha = std::pow(part, 1.3);
        field->grow(0.6 * std::pow(part, 2));
        cutters->fill = run->key ? yard::CUTTERS : yard::DIM;
        if (cuttersIcon) cuttersIcon->alpha = run->key ? 1 : 0.3;
    }

    // A swipe is one step that way; a tap goes to a cell beside the prisoner, or waits.
    void touches() {
        engine::Box box = field->box();
        Ref<Rect> area = kit::rect(view(), box.x, box.y, box.width, box.height, engine::WHITE.withAlpha(0.01));
        area->onTouch([this, area](const engine::Touch& touch) {
            double dx = touch.x - touch.startX, dy = touch.y - touch.startY;
            bool far = std::abs(dx) + std::abs(dy) > field->tile / 2;
            if (touch.phase == engine::Touch::BEGAN) {
                area->capture();
                swiped = false;
            } else if (far && !swiped && touch.phase != engine::Touch::CANCELLED) {
                swiped = true;
                move(std::abs(dx) > std::abs(dy) ? Cell{dx > 0 ? 1 : -1, 0} : Cell{0, dy > 0 ? 1 : -1});
            } else if (touch.phase == engine::Touch::ENDED && !swiped) {
                Cell at = field->cellAt({touch.x, touch.y});
                Cell by{at.x - run->at.x, at.y - run->at.y};
                if (std::abs(by.x) + std::abs(by.y) <= 1) move(by);
            }
            return true;
        });
    }

    // In a cross, or in one line where that would leave the yard no room.
    void drawPad(double size, bool line) {
        double pitch = size + 4;
        struct Key {
            Cell move;
            const char* name;
            double turn;
            int inLine;
        };
        for (const Key& key : {Key{{0, -1}, "up", 0, -1}, Key{{1, 0}, "right", 90, 2}, Key{{0, 1}, "down", 180, 1},
                               Key{{-1, 0}, "left", 270, -2}}) {
            Cell at = line ? Cell{key.inLine, 0} : key.move;
            kit::Glass glass = kit::glass(pad, at.x * pitch - size / 2, at.y * pitch - size / 2, size, size,
                                          {.radius = size * 0.32, .soft = true});
            glass.ground->name = key.name;
            double s = size * 0.17;
            Ref<engine::Polygon> arrow = glass.group->add<engine::Polygon>(
                std::vector<engine::Point>{{0, -s}, {1.15 * s, 0.8 * s}, {-1.15 * s, 0.8 * s}});
            arrow->x = arrow->y = size / 2;
            arrow->rotation = key.turn;
            arrow->fill = engine::WHITE;
            arrow->takesTouches = false;
            kit::onTap(
                glass.ground, [this, by = key.move] { move(by); }, glass.group);
        }
        kit::Glass wait = kit::glass(pad, -size / 2, -size / 2, size, size,
                                     {.radius = size / 2, .soft = true, .tint = look::PURPLE, .tintAlpha = 0.5});
        kit::label(wait.group, strings::WAIT, size / 2, size / 2,
                   {.font = font::black, .size = 11, .centred = true, .fit = size - 8})
            ->takesTouches = false;
        kit::onTap(
            wait.ground, [this] { move({}); }, wait.group);
    }

    void move(Cell by) {
        if (!run || run->status != NightRunState::PLAYING) return;
        Cell from = run->at;
        if (!nightrun::step(*run, by)) {
            if (run->event.locked) toast(strings::LOCKED, yard::CHAIN);
            return;
        }
        field->walk(from, run->at);
        if (run->event.picked) {
            field->take();
            toast(strings::GOT_CUTTERS, yard::CUTTERS);
        }
        field->watch(run->t);
        headUp();
        if (run->status != NightRunState::PLAYING) return end();
        if (run->event.near) {
            if (!close) toast(strings::CLOSE, yard::BAD);
            field->startle();
        }
        close = run->event.near;
    }

    void toast(const std::string& text, Color tint) {
        if (toasted) toasted->remove();
        toasted = view().add<Group>();
        Ref<engine::Label> label = kit::label(
            toasted, text, 0, 0,
            {.font = font::black, .size = 13, .color = tint, .centred = true, .fit = field->box().width - 24});
        double width = label->width() + 28;
        kit::rect(toasted, -width / 2, -14, width, 28, look::INK.withAlpha(0.9), 14)->toBack();
        toasted->x = theme::screen().centerX;
        toasted->y = field->box().bottom() - 8; // over the fence, where nobody walks
        toasted->takesTouches = false;
        if (!motion::enabled()) return;
        motion::fadeIn(toasted, 150);
        engine::move(toasted, {.alpha = 0},
                     {.time = 400, .delay = 1450, .done = [gone = toasted] { gone->remove(); }});
    }

    // ---- how it ends

    void flash(Color tint, double time) {
        if (!motion::enabled()) return;
        theme::ScreenRect screen = theme::screen();
        Ref<Rect> flash = kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, tint);
        flash->takesTouches = false;
        engine::move(flash, {.alpha = 0}, {.time = time, .done = [flash] { flash->remove(); }});
    }

    void end() {
        bool out = run->status == NightRunState::ESCAPED;
        int stars = nightrun::stars(*run), manhunt = 0;
        // Written before it is shown, so that nobody loses it who closes the game now.
        if (out)
            manhunt = escape::succeed(db(), who(), attempt, stars);
        else
            escape::fail(db(), who(), attempt);
        if (out) {
            field->away();
            flash(yard::GOOD.withAlpha(0.35), 700);
        } else {
            constexpr int SIREN = 2; // sound channel
            engine::sound::play(sounds::get("audio/caught.mp3"), {.channel = SIREN});
            kit::haptic();
            if (toasted) toasted->remove();
            field->caught(run->reason == NightRunState::SEEN ? run->t : 0);
            flash(yard::BAD.withAlpha(0.45), 650);
        }
        engine::after(motion::enabled() ? 650 : 1, [=, this] { result(out, stars, manhunt); });
    }

    void result(bool out, int stars, int manhunt) {
        pad->remove();
        if (toasted) toasted->remove();
        theme::ScreenRect screen = theme::screen();
        Ref<Rect> veil = kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                   engine::BLACK.withAlpha(0.6));
        motion::fadeIn(veil, 250);

        Ref<Group> card = view().add<Group>();
        look::Column column(card, 20);
        column.line(out ? strings::ESCAPED : strings::CAUGHT,
                    {.size = 32, .color = out ? yard::GOOD : yard::BAD, .font = font::black, .gap = 10});
        if (out) {
            for (int i = 0; i < 3; i++) award(card, screen.centerX + (i - 1) * 58, column.y + 28, i < stars, i);
            column.room(66);
        }
        std::string text;
        if (out) {
            const i18n::Text* lines[] = {&strings::STARS_1, &strings::STARS_2, &strings::STARS_3};
            text = (*lines[std::clamp(stars, 1, 3) - 1])(manhunt);
        } else {
            text = std::string(run->reason == NightRunState::DAWN ? strings::DAWN : strings::SEEN) + " " +
                   (attempt.life ? strings::CAUGHT_LIFE_LINE(escape::COOLDOWN_WEEKS)
                                 : strings::CAUGHT_LINE(attempt.failWeeks, escape::COOLDOWN_WEEKS));
        }
        column.line(text, {.size = 14, .color = {0.78, 0.8, 0.88}, .wrap = true, .gap = 20});
        Ref<Rect> ground = kit::surface(card, screen.left + page::MARGIN, 0, screen.width - 2 * page::MARGIN,
                                        column.y, {.paint = Color{0.1, 0.095, 0.2}});
        ground->stroke = engine::Stroke{.paint = out ? yard::GOOD : yard::BAD, .width = 2};
        ground->toBack();
        card->y = screen.bottom - 2 * page::MARGIN - look::BUTTON - column.y;
        motion::slideIn(card, 0, 40);
        look::button(view(), strings::CONTINUE, look::PURPLE, [this] { leaveTo("home"); })->name = "back";
        functions::mask(view());
    }

    static Ref<engine::Polygon> star(Group& on, double x, double y, double size, bool earned) {
        std::vector<engine::Point> points;
        for (int i = 0; i < 10; i++) {
            double angle = i * std::numbers::pi / 5, r = i % 2 ? size / 4 : size / 2;
            points.push_back({r * std::sin(angle), -r * std::cos(angle)});
        }
        Ref<engine::Polygon> star = on.add<engine::Polygon>(points);
        star->x = x;
        star->y = y;
        star->fill = earned ? Paint(Gradient{{1, 0.9, 0.5}, {0.98, 0.68, 0.14}}) : Paint(Color{0.28, 0.28, 0.4});
        star->stroke = engine::Stroke{.paint = look::INK, .width = size / 17};
        return star;
    }
    static void award(Group& on, double x, double y, bool earned, int order) {
        Ref<engine::Polygon> star = Escape::star(on, x, y + (order == 1 ? -5 : 0), 50, earned);
        if (!earned || !motion::enabled()) return;
        star->xScale = star->yScale = 0;
        engine::move(star, {.xScale = 1, .yScale = 1},
                     {.time = 320, .delay = 250.0 * (order + 1), .easing = ease::outBack});
    }
};

const scenes::Entry<Escape> entry("escape");

} // namespace
} // namespace game::prison
