// UPLOAD: a sheet over the platform's app. Choose what goes up, then slide it there.
#include "core/i18n/i18n.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "music/scene/catalog.h"
#include "phone/vudevodoro/player.h"
#include "phone/vudevodoro/screen.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"

namespace game::vudevodoro {

namespace {

using namespace ui;
using look::skin;

class VudevodoroUpload : public Screen {
    static constexpr double INSET = 20, TRACK = 56, KNOB = 24, SLIDE_MS = 200;

    player::PlayerAccount account;
    const player::Kind* kind = nullptr;
    int64_t song = 0;
    std::string title;
    std::set<std::string> titles; // that the player has used
    int draws = 0;
    bool finished = false; // nothing can be tapped any more

    Ref<Group> sheet, lower; // all of it; what depends on the choice
    std::vector<Ref<Rect>> tiles;
    double height = 0, width = 0;

    void create(const Params&) override {
        account = player::account(db(), who());
        for (const player::Song& each : account.songs) titles.insert(each.title);
        for (const reads::Track& track :
             reads::tracks(db(), who(), {.artist = PLAYER, .order = reads::Order::NEW, .limit = 100}))
            titles.insert(track.title.substr(0, track.title.find(" ("))); // without "(snippet)"
        theme::ScreenRect screen = theme::screen();
        Ref<Rect> veil = kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                   engine::BLACK.withAlpha(0.6));
        veil->name = "back";
        veil->onTap([this](const engine::Tap&) {
            close();
            return true;
        });
        height = std::min(screen.fullHeight - 40, 600.0);
        width = screen.width;
        sheet = view().add<Group>();
        sheet->x = screen.left;
        sheet->y = screen.fullBottom - height;
        Ref<Rect> ground = kit::rect(sheet, 0, 0, width, height, {0.09, 0.09, 0.1});
        ground->corners = std::array{22.0, 22.0, 0.0, 0.0};
        ground->onTouch([](const engine::Touch&) { return true; });
        ground->onTap([](const engine::Tap&) { return true; });
        kit::rect(sheet, width / 2 - 18, 8, 36, 4, engine::WHITE.withAlpha(0.25), 2);

        kit::label(sheet, "Upload", INSET, 22, {.font = theme::font::black, .size = 24});
        Ref<Group> cross = sheet->add<Group>();
        cross->x = width - INSET - 16;
        cross->y = 38;
        cross->add<Circle>(16.0)->fill = engine::WHITE.withAlpha(0.1);
        icons::draw(cross, "close", 0, 0, 14);
        kit::tapArea(
            sheet, cross->x - 22, cross->y - 22, 44, 44, [this] { close(); }, cross);
        std::string line = i18n::fill("Energy #", {account.data.energy});
        if (int count = account.uploadsThisWeek)
            line += "  ·  " + i18n::fill(count == 1 ? "# upload this week" : "# uploads this week", {count});
        kit::label(sheet, line, INSET, 54, {.size = 13, .color = look::MUTED});

        double y = kinds(84);
        lower = sheet->add<Group>();
        lower->y = y;
        drawLower();
        functions::mask(view());
        if (motion::enabled()) {
            double rest = sheet->y;
            sheet->y = screen.fullBottom;
            engine::move(sheet, {.y = rest}, {.time = 260, .easing = engine::ease::outCubic});
        }
    }

    void close() {
        if (finished) return;
        finished = true;
        if (!scenes::overlayOpen()) return leaveTo("vudevodoro");
        scenes::closeOverlay(scenes::Closing::SLIDE_DOWN, SLIDE_MS);
    }

    // ---- what goes up

    double kinds(double y) {
        constexpr double GAP = 10, HEIGHT = 54;
        double wide = (width - 2 * INSET - GAP) / 2;
        for (size_t i = 0; i < player::KINDS.size(); i++) {
            const player::Kind& each = player::KINDS[i];
            Ref<Group> tile = sheet->add<Group>();
            tile->x = INSET + double(i % 2) * (wide + GAP) + wide / 2;
            tile->y = y + double(i / 2) * (HEIGHT + GAP) + HEIGHT / 2;
            Ref<Rect> ground = kit::rect(tile, -wide / 2, -HEIGHT / 2, wide, HEIGHT, skin().PANEL, 14);
            kit::shrink(kit::label(tile, each.label, 14 - wide / 2, -18, {.font = theme::font::semi, .size = 15}),
                        wide - 28, 10);
            kit::label(tile, i18n::fill("# energy", {each.energy}), 14 - wide / 2, 3,
                       {.size = 12, .color = account.data.energy < each.energy ? theme::color::bad : look::MUTED});
            tiles.push_back(ground);
            kit::onTap(ground, [this, &each, tile] {
                if (finished) return;
                choose(each);
                motion::pop(tile, 1.06, 220);
            });
        }
        return y + 2 * (HEIGHT + GAP) + 6;
    }

    void choose(const player::Kind& chosen) {
        kind = &chosen;
        song = 0;
        title.clear();
        if (!songs()) shuffle();
        for (size_t i = 0; i < tiles.size(); i++) {
            bool on = &player::KINDS[i] == kind;
            tiles[i]->fill = on ? Color{0.24, 0.1, 0.03} : skin().PANEL;
            tiles[i]->stroke = on ? engine::Stroke{.paint = look::ACCENT, .width = 2} : engine::Stroke{};
        }
        drawLower();
    }
    bool songs() const { return kind && kind->key == std::string_view("song"); }

    void shuffle() {
        ChartRandom random((engine::clock::seconds() * 13 + ++draws * 7919) % 2147483646 + 1);
        std::set<std::string> taken = titles;
        title = scene::catalog::title(random, taken);
    }

    void drawLower() {
        lower->clear();
        wave = {};
        double y = 0, wide = width - 2 * INSET, bottom = height - lower->y - 28 - TRACK;
        if (!songs() || bottom > 200) // on a small screen the songs need the room
            y += 12 + kit::label(lower, kind ? kind->note : "What are you putting out?", INSET, y,
                                 {.size = 14, .color = look::MUTED, .width = wide})
                          ->height();
        if (songs())
            songList(y, wide, std::max(80.0, bottom - y - 12));
        else
            recording(kind ? titleBox(y, wide) : y, bottom, wide);
        slider(bottom);
    }

    // What goes up, in the free room above the slider. It fills as the knob is moved.
    look::Wave wave;
    void recording(double top, double bottom, double wide) {
        constexpr double HIGH = 120;
        double high = std::min(HIGH, bottom - top - 40);
        if (high < 30) return;
        wave = look::wave(lower, INSET, (top + bottom - high) / 2, wide, high,
                          1 + int64_t(std::hash<std::string>()(title) % 1'000'000),
                          {.bar = 3, .gap = 2, .grow = true});
        wave.bars->alpha = wave.reflection->alpha = kind ? 1 : 0.4;
    }

    double titleBox(double y, double wide) {
        constexpr double HEIGHT = 64;
        kit::rect(lower, INSET, y, wide, HEIGHT, skin().PANEL, 14);
        kit::label(lower, "TITLE", INSET + 14, y + 11,
                   {.font = theme::font::bold, .size = 10, .color = look::MUTED});
        constexpr double BUTTON = 84;
        engine::fitText(
            kit::label(lower, i18n::named(title), INSET + 14, y + 28, {.font = theme::font::semi, .size = 17}),
            {.width = wide - BUTTON - 38, .smallest = 11, .step = 0.5, .ending = "…"});
        look::button(lower, {.label = "Shuffle",
                             .left = INSET + wide - BUTTON - 12,
                             .top = y + HEIGHT / 2 - 17,
                             .width = BUTTON,
                             .outline = true,
                             .onTap = [this] {
                                 if (finished) return;
                                 shuffle();
                                 drawLower();
                             }});
        return y + HEIGHT;
    }

    double scrolled = 0; // the list of songs
    void songList(double y, double wide, double high) {
        if (account.songs.empty()) {
            kit::label(lower, "No songs yet. Record one in the studio first.", INSET, y,
                       {.size = 14, .color = look::MUTED, .width = wide});
            return;
        }
        constexpr double ROW = 54;
        Ref<ScrollView> list = lower->add<ScrollView>(wide, high);
        list->x = INSET;
        list->y = y;
        double at = 0;
        for (const player::Song& each : account.songs) {
            Ref<Rect> row = kit::rect(list->content(), 1, at + 1, wide - 2, ROW - 8, skin().PANEL, 12);
            if (each.id == song) row->stroke = engine::Stroke{.paint = look::ACCENT, .width = 2};
            engine::fitText(
                kit::label(
                    list->content(), i18n::named(each.title), 14, at + 7,
                    {.font = theme::font::semi, .size = 14, .color = each.uploaded ? look::MUTED : engine::WHITE}),
                {.width = wide - 28, .smallest = 10, .step = 0.5, .ending = "…"});
            kit::label(list->content(),
                       each.uploaded   ? "Already on VudevOdoro"
                       : each.released ? "Released · goes up as an official track"
                                       : "Unreleased · goes up as a snippet",
                       14, at + 26, {.size = 11, .color = look::MUTED});
            if (!each.uploaded)
                kit::onTap(row, [this, id = each.id, list] {
                    if (finished) return;
                    song = id;
                    scrolled = list->position();
                    drawLower();
                });
            at += ROW;
        }
        list->scrollTo(scrolled);
    }

    // ---- the slider

    Ref<Group> knob;
    Ref<Label> caption;

    std::string missing() const {
        if (!kind) return "Pick what to upload";
        if (account.data.energy < kind->energy) return "Not enough energy";
        if (songs() && !song) return "Pick a song";
        return "";
    }

    void slider(double y) {
        std::string lacks = missing();
        bool ready = lacks.empty();
        double wide = width - 2 * INSET, middle = y + TRACK / 2;
        double start = INSET + TRACK / 2, end = INSET + wide - TRACK / 2;
        kit::rect(lower, INSET, y, wide, TRACK, {0.15, 0.15, 0.16}, TRACK / 2);
        caption = kit::label(lower, ready ? "Slide to upload" : lacks, width / 2 + 12, middle,
                             {.font = theme::font::semi,
                              .size = 15,
                              .color = ready ? engine::WHITE : look::MUTED,
                              .anchorX = 0.5,
                              .anchorY = 0.5});
        knob = lower->add<Group>();
        knob->x = start;
        knob->y = middle;
        Ref<Circle> disc = knob->add<Circle>(KNOB);
        disc->fill = ready ? look::ACCENT : Color{0.28, 0.28, 0.3};
        knob->add<engine::Polygon>(std::vector<engine::Point>{{-5, -8}, {9, 0}, {-5, 8}})->takesTouches = false;
        if (!ready) return;
        disc->name = "slide";
        disc->onTouch([this, start, end](const engine::Touch& touch) {
            if (finished) return true;
            if (touch.phase == engine::Touch::BEGAN) {
                touch.target->capture();
                engine::cancelMotions(knob); // it may be on its way back
                engine::cancelMotions(caption);
            }
            knob->x = std::clamp(start + touch.x - touch.startX, start, end);
            double way = (knob->x - start) / (end - start);
            caption->alpha = 1 - way;
            wave.light(way);
            if (touch.phase != engine::Touch::ENDED && touch.phase != engine::Touch::CANCELLED) return true;
            if (touch.phase == engine::Touch::ENDED && knob->x >= end - 6)
                upload(start);
            else
                slideBack(start);
            return true;
        });
    }

    void slideBack(double start) {
        wave.light(0);
        engine::move(knob, {.x = start}, {.time = SLIDE_MS});
        engine::move(caption, {.alpha = 1}, {.time = SLIDE_MS});
    }

    void upload(double start) {
        Outcome outcome = player::upload(db(), who(), {kind->key, song, title});
        if (!outcome) {
            kit::toast(view(), outcome.message, kit::Kind::BAD);
            return slideBack(start);
        }
        finished = true;
        while (knob->count() > 1) knob->child(1).remove();
        icons::draw(knob, "check", 0, 0, 22);
        motion::pop(knob, 1.25, 240);
        caption->text = i18n::tr("Uploaded.");
        caption->alpha = 1;
        bool over = scenes::overlayOpen();
        // The app below shows the new track; this sheet is gone by then.
        Params home = params()["home"].record();
        home.set("tab", 4);
        home.set("toast", outcome.message);
        engine::after(
            motion::enabled() ? 420 : 1,
            [over, home] {
                if (over) scenes::closeOverlay(scenes::Closing::SLIDE_DOWN, SLIDE_MS);
                engine::after(
                    SLIDE_MS + 20,
                    [home] {
                        scenes::leaveTo("refresh", {{"scene", "vudevodoro"}, {"params2", home}});
                    },
                    engine::Owner::NONE);
            },
            engine::Owner::NONE);
    }
};

const scenes::Entry<VudevodoroUpload> upload("vudevodoro_upload");

} // namespace
} // namespace game::vudevodoro
