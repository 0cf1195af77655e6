// CUSTOMIZE HOME: blocks, room and shortcuts of HOME, with a small picture of what comes of them.
#include "career/week/state.h"
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "ui/avatar.h"
#include "ui/home_prefs.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "week/home/look.h"

#include <algorithm>

namespace game::home {

namespace {

using namespace ui;
using home_prefs::HomePrefs;
namespace color = theme::color;
namespace font = theme::font;

Color colorOf(const home_prefs::QuickAction& action) { return {action.red, action.green, action.blue}; }

// The phone in miniature, filled from the dock up.
class Preview {
public:
    Preview(Group& parent, double x, double y, const HomePrefs& prefs, db::Connection& db, int who) : prefs(prefs) {
        kit::rect(parent, x - FRAME, y - FRAME, WIDTH + 2 * FRAME, HEIGHT + 2 * FRAME, {0.16, 0.16, 0.18}, 24);
        phone = parent.add<Group>();
        phone->x = x;
        phone->y = y;
        phone->clip = engine::Box{0, 0, WIDTH, HEIGHT};
        phone->clipRadius = 18;
        Ref<Rect> ground = kit::rect(phone, 0, 0, WIDTH, HEIGHT, engine::WHITE);
        ground->fill = engine::Gradient{{0.14, 0.07, 0.13}, {0.02, 0.07, 0.08}};

        size_t size = prefs.layout == "compact" ? 0 : prefs.layout == "roomy" ? 2 : 1;
        constexpr double ROW[] = {11, 13, 16}, FEED[] = {7, 9, 15}, TILES[] = {12, 12, 15};
        cells(1, 12, CELL);
        Ref<Rect> advance = cells(1, 10, CELL);
        advance->fill = engine::Gradient{{1, 0.76, 0.28}, {1, 0.5, 0.14}, engine::Toward::RIGHT};
        if (prefs.quick && !prefs.actions.empty()) shortcuts(ROW[size]);
        if (prefs.careers) cells(2, ROW[size], CELL);
        if (prefs.feed) feed(FEED[size], size + 1);
        if (prefs.tiles) cells(2, TILES[size], CELL);
        topBar();
        character(db, who);
    }

    static constexpr double WIDTH = 132, HEIGHT = 236;

private:
    static constexpr double FRAME = 6, INSET = 8, GAP = 4, TOP = 20;
    static constexpr Color CELL{1, 1, 1, 0.16};

    Ref<Rect> box(double x, double y, double w, double h, Color fill) {
        return kit::rect(phone, x, y, w, h, fill, std::min(h / 2, 5.0));
    }
    // A row of equal cells above what is there; answers the last.
    Ref<Rect> cells(size_t count, double height, Color fill) {
        bottom -= height + GAP;
        double width = (WIDTH - 2 * INSET - GAP * double(count - 1)) / double(count);
        Ref<Rect> last;
        for (size_t i = 0; i < count; i++)
            last = box(INSET + double(i) * (width + GAP), bottom, width, height, fill);
        return last;
    }
    void dot(double x, double y, double radius, Color fill) {
        Ref<Circle> circle = phone->add<Circle>(radius);
        circle->x = x;
        circle->y = y;
        circle->fill = fill;
    }
    void shortcuts(double height) {
        cells(prefs.actions.size(), height, CELL);
        double pitch = (WIDTH - 2 * INSET + GAP) / double(prefs.actions.size());
        for (size_t i = 0; i < prefs.actions.size(); i++)
            if (const home_prefs::QuickAction* action = home_prefs::action(prefs.actions[i]))
                dot(INSET + (double(i) + 0.5) * pitch - GAP / 2, bottom + height / 2, 2.5, colorOf(*action));
    }
    void feed(double height, size_t lines) {
        cells(1, height, CELL);
        double pitch = height / double(lines + 1);
        for (size_t i = 0; i < lines; i++)
            kit::rect(phone, INSET + 10, bottom + pitch * double(i + 1) - 0.75, i == 0 ? 78 : 60, 1.5,
                      engine::WHITE.withAlpha(i == 0 ? 0.8 : 0.4), 0.75);
    }
    void topBar() {
        box(INSET, 9, 26, 4, engine::WHITE.withAlpha(0.8));
        box(WIDTH - INSET - 20, 7, 20, 8, CELL);
        box(WIDTH - INSET - 38, 7, 15, 8, CELL);
    }
    void character(db::Connection& db, int who) {
        double width = WIDTH - 2 * INSET, height = bottom - GAP - TOP, x = prefs.stats ? WIDTH * 0.29 : WIDTH / 2;
        kit::rect(phone, INSET, TOP, width, height, engine::WHITE.withAlpha(0.07), 7);
        if (std::optional<avatar::AvatarLook> look = avatar::load(db, who)) {
            WeekState state = week::state::load(db, who);
            Ref<Group> frame = phone->add<Group>();
            frame->clip = engine::Box{INSET, TOP - 6, width, height + 6};
            frame->clipRadius = 7;
            avatar::draw(frame, *look,
                         {.x = x,
                          .baseY = TOP + height,
                          .scale = std::min(height, width) / 800,
                          .sex = state.sex,
                          .jail = state.jail,
                          .shadow = false});
        }
        double middle = TOP + height / 2, left = WIDTH / 2 + 8;
        if (prefs.stats) {
            box(left, middle - 16, 46, 12, CELL);
            box(left, middle, 46, 16, CELL);
            box(left + 5, middle + 9, 28, 3, color::accent);
        } else {
            box(WIDTH - INSET - 30, TOP + 5, 25, 7, CELL);
            box(WIDTH - INSET - 30, TOP + 15, 25, 7, CELL);
        }
    }

    const HomePrefs& prefs;
    Ref<Group> phone;
    double bottom = HEIGHT - 2; // of what is still free
};

class HomeCustomize : public Scene {
    HomePrefs prefs;
    double top = 0;
    Ref<ScrollView> list;
    std::string flipped; // the switch that has just been touched

    void create(const Params&) override {
        prefs = home_prefs::load();
        page::backdrop(view());
        top = page::header(view(), "CUSTOMIZE HOME", {.onBack = [this] { leaveTo("home"); }});
        draw();
        functions::mask(view());
    }

    void draw() {
        double position = list ? list->position() : 0;
        if (list) list->remove();
        list = page::scroll(view(), top, [this](Group& content, double width) {
            double y = preview(content, width);
            y = presets(content, y, width);
            y = blocks(content, y, width);
            y = layouts(content, y, width);
            y = shortcuts(content, y, width);
            y = more(content, y, width);
            page::Grouped reset =
                page::group(content, y, width, {{.title = "Reset to default", .destructive = true, .onTap = [this] {
                                                     home_prefs::reset();
                                                     prefs = home_prefs::load();
                                                     draw();
                                                 }}});
            kit::button(content, {.label = "DONE",
                                  .top = reset.bottom,
                                  .width = width,
                                  .style = kit::ButtonStyle::FILLED,
                                  .onTap = [this] { leaveTo("home"); }});
            return reset.bottom + 44;
        });
        list->scrollTo(position);
        flipped.clear();
    }

    void change() {
        home_prefs::save(prefs);
        draw();
    }

    double preview(Group& content, double width) {
        Preview(content, (width - Preview::WIDTH) / 2, 8, prefs, db(), who());
        return 8 + Preview::HEIGHT + 20;
    }

    double presets(Group& content, double y, double width) {
        constexpr double HEIGHT = 92, INSET = 10;
        y = page::sectionHeader(content, y, "PRESETS");
        const std::vector<home_prefs::HomePreset>& all = home_prefs::presets();
        double w = (width - page::GAP * double(all.size() - 1)) / double(all.size()), x = 0;
        for (const home_prefs::HomePreset& preset : all) {
            bool chosen = preset.set == prefs;
            Ref<Rect> card = kit::surface(content, x, y, w, HEIGHT);
            if (chosen) card->stroke = engine::Stroke{.paint = color::accent, .width = 2};
            Ref<engine::Label> name =
                kit::label(content, preset.name, x + INSET, y + 12,
                           {.font = font::black, .size = 14, .color = chosen ? color::accent : color::text});
            kit::shrink(name, w - 2 * INSET, 9);
            Ref<engine::Label> note = kit::label(content, preset.note, x + INSET, y + 33,
                                                 {.size = 11, .color = color::textDim, .width = w - 2 * INSET});
            engine::fitText(note, {.height = HEIGHT - 40, .smallest = 8, .step = 0.5});
            kit::onTap(card, [this, set = preset.set] {
                prefs = set;
                change();
            });
            x += w + page::GAP;
        }
        return y + HEIGHT + 20;
    }

    double blocks(Group& content, double y, double width) {
        y = page::sectionHeader(content, y, "BLOCKS");
        std::vector<page::GroupRow> rows;
        for (const home_prefs::Block& block : home_prefs::BLOCKS)
            rows.push_back(
                {.title = block.title, .subtitle = block.note, .chevron = false, .onTap = [this, &block] {
                     prefs.*block.shown = !(prefs.*block.shown);
                     flipped = block.key;
                     change();
                 }});
        page::Grouped group = page::group(content, y, width, rows);
        for (size_t i = 0; i < rows.size(); i++) {
            const home_prefs::Block& block = home_prefs::BLOCKS[i];
            kit::toggle(content, width - 16, group.rows[i].area->y + 30, prefs.*block.shown, flipped == block.key);
        }
        return group.bottom;
    }

    double layouts(Group& content, double y, double width) {
        constexpr double SLIDE = 200; // the thumb arrives before the page is drawn anew
        y = page::sectionHeader(content, y, "LAYOUT");
        auto& all = home_prefs::LAYOUTS;
        size_t selected = size_t(std::find(all.begin(), all.end(), prefs.layout) - all.begin());
        kit::segmented(content, {.items = {"Compact", "Standard", "Roomy"},
                                 .top = y,
                                 .width = width,
                                 .selected = selected,
                                 .onSelect = [this](size_t index) {
                                     if (prefs.layout == home_prefs::LAYOUTS[index]) return;
                                     prefs.layout = home_prefs::LAYOUTS[index];
                                     engine::after(SLIDE, [this] { change(); });
                                 }});
        Ref<engine::Label> note =
            kit::label(content, "Compact fits small phones; Roomy has bigger cards and a three-line feed.",
                       page::MARGIN, y + 40, {.style = theme::type::footnote, .width = width - 2 * page::MARGIN});
        return y + 40 + note->height() + 20;
    }

    double shortcuts(Group& content, double y, double width) {
        constexpr double HEIGHT = 52, BUTTON = 30;
        y = page::sectionHeader(content, y, "QUICK ACTIONS");
        std::vector<std::string>& keys = prefs.actions;
        if (keys.empty()) {
            kit::label(content, "No shortcuts: add one below.", page::MARGIN, y + 4,
                       {.style = theme::type::footnote});
            return y + 40;
        }
        for (size_t i = 0; i < keys.size(); i++) {
            const home_prefs::QuickAction* action = home_prefs::action(keys[i]);
            if (!action) continue;
            double middle = y + HEIGHT / 2, right = width - 14 - BUTTON / 2;
            page::Row row = page::row(content, y, width, HEIGHT,
                                      {.accent = colorOf(*action), .icon = icons::get(action->icon)});
            Ref<engine::Label> number =
                kit::label(content, std::to_string(i + 1) + ".", row.contentLeft, middle,
                           {.font = font::semi, .size = 14, .color = color::textDim, .anchorY = 0.5});
            Ref<engine::Label> name = kit::label(content, look::caption(*action), number->x + 20, middle,
                                                 {.font = font::black, .size = 14, .anchorY = 0.5});
            kit::shrink(name, right - 2 * (BUTTON + 6) - BUTTON / 2 - 8 - name->x, 8);
            auto button = [&](const char* sign, double x, bool active, kit::Handler onTap) {
                Ref<Circle> ground = content.add<Circle>(BUTTON / 2);
                ground->x = x;
                ground->y = middle;
                ground->fill = color::fill;
                Ref<engine::Label> glyph = kit::label(
                    content, sign, x, middle, {.font = font::bold, .size = 15, .anchorX = 0.5, .anchorY = 0.5});
                if (!active) ground->alpha = glyph->alpha = 0.3;
                if (active) kit::onTap(ground, std::move(onTap));
            };
            auto swap = [this](size_t a, size_t b) {
                std::swap(prefs.actions[a], prefs.actions[b]);
                change();
            };
            button("↑", right - 2 * (BUTTON + 6), i > 0, [=] { swap(i, i - 1); });
            button("↓", right - BUTTON - 6, i + 1 < keys.size(), [=] { swap(i, i + 1); });
            button("×", right, true, [=, this] {
                prefs.actions.erase(prefs.actions.begin() + ptrdiff_t(i));
                change();
            });
            y += HEIGHT + page::GAP;
        }
        return y + 12;
    }

    double more(Group& content, double y, double width) {
        constexpr double HEIGHT = 34, FULL = 0.35;
        bool full = prefs.actions.size() >= home_prefs::MAX_ACTIONS;
        y = page::sectionHeader(content, y, "ADD");
        if (full) {
            kit::label(content, "Four at most: remove one first.", page::MARGIN, y - 4,
                       {.style = theme::type::caption, .fit = width - page::MARGIN});
            y += 18;
        }
        double x = 0;
        for (const home_prefs::QuickAction& action : home_prefs::ACTIONS) {
            if (std::find(prefs.actions.begin(), prefs.actions.end(), action.key) != prefs.actions.end()) continue;
            Ref<Group> chip = content.add<Group>();
            Ref<engine::Label> text = kit::label(chip, "+ " + look::caption(action), 14, HEIGHT / 2,
                                                 {.font = font::bold, .size = 12, .anchorY = 0.5});
            double w = text->width() + 28;
            if (x > 0 && x + w > width) {
                x = 0;
                y += HEIGHT + page::GAP;
            }
            chip->x = x;
            chip->y = y;
            Ref<Rect> pill = kit::rect(chip, 0, 0, w, HEIGHT, colorOf(action).withAlpha(0.28), HEIGHT / 2);
            text->toFront();
            if (full)
                chip->alpha = FULL;
            else
                kit::onTap(pill, [this, key = action.key] {
                    prefs.actions.push_back(key);
                    change();
                });
            x += w + page::GAP;
        }
        return y + HEIGHT + 24;
    }
};

const scenes::Entry<HomeCustomize> homeCustomize("home_customize");

} // namespace
} // namespace game::home
