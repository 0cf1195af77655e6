// SOUNDTRACK: what is playing, and all tracks to choose from.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/icons.h"
#include "ui/music.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::title {

namespace kit = ui::kit;
namespace music = ui::music;
namespace page = ui::page;
namespace theme = ui::theme;
namespace color = ui::theme::color;
namespace font = ui::theme::font;

namespace {

constexpr Color NEAR_BLACK{0.05, 0.05, 0.06};
constexpr const char *PLAY = "images/play.png", *PAUSE = "images/pause.png", *SKIP = "images/ui/forward.png";
constexpr double CARD_HEIGHT = 170, INSET = 16, ROW_HEIGHT = 56;

// The seconds get a leading zero, the minutes do not, and there is no step to hours: 65 gives
// "1:05" and 3600 gives "60:00".
std::string minutes(int seconds) {
    std::string rest = std::to_string(seconds % 60);
    return std::to_string(seconds / 60) + ":" + (rest.size() < 2 ? "0" : "") + rest;
}

// An index past the end of the list gives an empty credit. A track that names nobody is credited
// to music::composer().
std::string credit(int index) { // of a track, from 1
    if (index > int(music::TRACKS().size())) return "";
    const std::string& by = music::TRACKS()[size_t(index - 1)].by;
    return i18n::format("by #", by.empty() ? music::composer() : by);
}

// The objects are built once in create(), and update() then writes the state of the music into
// them. The listener holds a bare pointer to the scene, so leave() and destroy() both take it off
// before the scene is gone.
class Soundtrack : public Scene {
    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "SOUNDTRACK", {.onBack = [this] { leave(); }});
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = nowPlaying(content, width);
            // A missing row or value counts as 1, so the note appears just when another number is
            // stored.
            if (db().row<int>("SELECT tutorial FROM game").value_or(1) != 1) y = note(content, y, width);
            kit::label(content, "TRACKS", 0, y + 8, {.font = font::black, .size = 12, .color = color::textDim});
            y += 30;
            // The loop counts from 0, but row(), credit() and music::play() are given numbers from
            // 1.
            for (size_t i = 0; i < music::TRACKS().size(); i++) y = row(content, y, width, int(i) + 1);
            return y;
        });
        functions::mask(view());
        // Set after the page is built, because update() writes to title, by, time and bar without
        // testing them. The direct call that follows fills in the first state, as the labels start
        // out blank.
        music::onChange([this] { update(); });
        update();
    }

    void destroy() override { music::onChange(); }

    void leave() {
        music::onChange();
        leaveTo("options");
    }

    // Builds the card with blank labels and an almost empty bar, and keeps the references and
    // widths that update() needs. Returns the y where the next thing goes.
    double nowPlaying(Group& content, double width) {
        kit::surface(content, 0, 0, width, CARD_HEIGHT,
                     {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        kit::rect(content, INSET, INSET, 64, 64, color::purple.withAlpha(0.35), 14);
        ui::icons::draw(content, "music", INSET + 32, INSET + 32, 30);
        title = kit::label(content, " ", INSET + 78, INSET + 10, {.font = font::black, .size = 18});
        titleWidth = width - 2 * INSET - 78;
        Ref<Label> now = kit::label(content, "NOW PLAYING", INSET + 78, INSET + 45,
                                    {.font = font::semi, .size = 11, .color = color::textDim, .anchorY = 0.5});
        by = kit::label(content, " ", INSET + 78 + now->width() + 6, INSET + 45,
                        {.font = font::semi, .size = 11, .color = color::textDim, .anchorY = 0.5});
        // What is left of the line after both insets, the picture's 78, the words "NOW PLAYING"
        // and a gap of 6. It depends on the measured width of those words, so that label has to
        // exist first.
        byWidth = width - INSET - 78 - INSET - now->width() - 6;

        barWidth = width - 2 * INSET;
        kit::rect(content, INSET, 92, barWidth, 6, engine::WHITE.withAlpha(0.12), 3);
        bar = kit::rect(content, INSET, 92, 2, 6, color::accent, 3);
        // Held at its left end, so that a change of w in update() lengthens the bar to the right
        // and not both ways.
        bar->anchorX = 0;
        bar->x = INSET;
        time = kit::label(content, " ", width - INSET, 102, {.size = 11, .color = color::textDim, .anchorX = 1});

        double y = CARD_HEIGHT - 12 - 34, middle = width / 2;
        // The x given is the middle of the button, hence the shift by half its width.
        auto button = [&](double x, double wide, Color ground, kit::Handler onTap) {
            Ref<Rect> pill = kit::rect(content, x - wide / 2, y, wide, 34, ground, 17);
            kit::onTap(pill, std::move(onTap));
        };
        button(middle - 70, 56, color::surface, music::previous);
        button(middle, 60, color::accent, music::toggle);
        button(middle + 70, 56, color::surface, music::next);
        // Gives back an empty reference if the picture can't be had, which the callers test for.
        // The picture lets touches through, so that a tap on it reaches the pill below.
        auto icon = [&](const char* file, double x, double size) {
            Ref<Image> image = engine::addImage(content, file, size, size);
            if (!image) return image;
            image->x = x;
            image->y = y + 17;
            image->takesTouches = false;
            return image;
        };
        // There is one skip picture; a negative xScale mirrors it to point back.
        if (Ref<Image> back = icon(SKIP, middle - 70, 16)) {
            back->xScale = -1;
            back->name = "backward.png";
        }
        icon(SKIP, middle + 70, 16);
        if ((sign = icon(PLAY, middle, 18))) sign->tint = NEAR_BLACK;
        return CARD_HEIGHT + page::GAP;
    }

    // Returns the y below the text. The height is measured, since the number of lines depends on
    // the width and on the wording.
    double note(Group& content, double y, double width) {
        Ref<Label> label =
            kit::label(content, "Music is off: tap a track to play it, or turn music on in Settings.", width / 2, y,
                       {.font = font::semi,
                        .size = 10,
                        .color = color::textDim,
                        .width = width - 2 * INSET,
                        .align = Align::CENTER,
                        .anchorX = 0.5});
        return y + label->height() + 4;
    }

    double row(Group& content, double y, double width, int index) {
        const music::Track& track = music::TRACKS()[size_t(index - 1)];
        Ref<Group> place = content.add<Group>(); // fades in with the list; the group in it tells which track it is
        place->y = y;
        // update() sets the alpha of this inner group, so it doesn't overwrite a fade that runs on
        // the outer one.
        Ref<Group> group = place->add<Group>();
        Ref<Rect> card = kit::surface(group, 0, 0, width, ROW_HEIGHT,
                                      {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        kit::onTap(card, [index] { music::play(index, true); });
        Ref<Circle> dot = group->add<Circle>(4);
        dot->x = 13;
        dot->y = ROW_HEIGHT / 2;
        dot->fill = color::accent;
        dot->visible = false;
        kit::label(group, std::to_string(index) + ".", 24, ROW_HEIGHT / 2,
                   {.font = font::bold, .size = 12, .color = color::textDim, .anchorY = 0.5});
        Ref<Label> name = kit::label(group, track.title, 50, 11, {.font = font::bold, .size = 14});
        // The name starts at 50 and may reach to width - 80, which keeps it clear of the time at
        // the right.
        kit::shrink(name, width - 130, 9);
        kit::label(group, credit(index), 50, 31, {.size = 11, .color = color::textDim});
        kit::label(group, minutes(track.seconds), width - INSET, ROW_HEIGHT / 2,
                   {.size = 11, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        // Must be added in the order of the tracks: update() takes rows[i] for track i + 1.
        rows.push_back({group, dot});
        return y + ROW_HEIGHT + page::GAP;
    }

    void update() {
        music::TrackState state = music::current();
        // Back to full size before shrinking; otherwise a short title would keep the small size of
        // a long one shown before it. The credit below is treated the same way.
        title->size = 18;
        title->text = state.title;
        kit::shrink(title, titleWidth, 10);
        by->size = 11;
        by->text = credit(state.index);
        kit::shrink(by, byWidth, 7);
        if (sign) sign->file = state.playing ? PAUSE : PLAY;
        time->text = minutes(state.elapsed) + " / " + minutes(state.seconds);
        // A length of 0 gives an empty bar instead of a division by zero, and the part stops at 1.
        // With 45 of 180 seconds it is 0.25, so a bar of 300 is filled to 75.
        double part = state.seconds > 0 ? std::min(1.0, double(state.elapsed) / state.seconds) : 0;
        // At least 2 wide, so that the start of a track still shows a mark.
        bar->w = std::max(2.0, barWidth * part);
        for (size_t i = 0; i < rows.size(); i++) {
            // The current track stays bright while paused, but its dot shows only while it plays.
            bool isCurrent = int(i) + 1 == state.index;
            rows[i].group->alpha = isCurrent ? 1 : 0.7;
            rows[i].dot->visible = isCurrent && state.playing;
        }
    }

    struct Row {
        Ref<Group> group;
        Ref<Circle> dot;
    };
    Ref<Label> title, by, time;
    Ref<Image> sign; // of the button that plays and pauses
    Ref<Rect> bar;
    double barWidth = 0, titleWidth = 0, byWidth = 0;
    std::vector<Row> rows;
};

scenes::Entry<Soundtrack> soundtrack("soundtrack");

} // namespace

} // namespace game::title
