// Where the player writes a post: words on a coloured ground, a photo, a song, a feeling.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/fb/app.h"
#include "ui/icons.h"
#include "ui/photo.h"

#include <algorithm>

namespace game::fb {

// Draws the page where a post is written and hands the finished post to the store. One Draft,
// shared by pointer, is read at each drawing; the tap handlers change it and call render(), so the
// screen follows from it. The photo is the exception: it lives as a file at pendingPhoto(who()),
// and whether that file exists decides if a photo is attached. drawCompose() lays the blocks out
// downwards and lets options() finish the page, while publish() merges draft and file into one
// store::Draft.
struct Draft { // as long as its page is open
    std::string text;
    int tone = 0; // 1 to 8, or none
    int64_t song = 0;
    // Kept beside the id so that the song card and the ready-made text need no query. It stays
    // behind when a photo sets song to 0, so test song, not title.
    std::string title;
    size_t feeling = 0; // 0: none
    // Whether the list of songs is unfolded under its row.
    bool pickSong = false;
};

// Index 0 means no feeling. The row in options() steps through by std::size, so a word added at
// the end joins in by itself; it must read well after "- feeling ".
static constexpr const char* FEELINGS[] = {"",          "blessed",       "grateful", "excited",
                                           "motivated", "in the studio", "thankful"};

// The pushed function owns a share of the draft, so each drawing of this page meets the same words
// and choices, while opening the page anew begins with an empty draft.
void App::openCompose() {
    auto draft = std::make_shared<Draft>();
    push([=, this](Group& layer) { return drawCompose(layer, draft); });
}

// Works from a running y: each block that applies draws itself there and moves y past it, and a
// block left out takes no room.
bool App::drawCompose(Group& layer, const std::shared_ptr<Draft>& draft) {
    constexpr double FACE = 44, PLAIN = 110, TONED = 230;
    // The pointer is captured, not the contents, so Post sends what the draft holds at the tap.
    double top = pageBar(layer, "Create post", {.label = "Post", .onTap = [=, this] { publish(*draft); }});
    std::string pending = pendingPhoto(who());
    bool photo = photo::exists(pending);
    scroller(layer, top, bottom(), [&](Group& content, double width) {
        people::avatar(content, MARGIN + FACE / 2, 12 + FACE / 2, FACE, faceOf(0, name));
        double left = MARGIN + FACE + 10;
        Ref<Label> me =
            label(content, "", left, 23, {.font = font::semi, .size = 16, .color = look::TEXT, .anchorY = 0.5});
        me->text = name;
        kit::shrink(me, width - left - MARGIN, 10, 0.5);
        Ref<Rect> chip = rect(content, left, 35, 0, 22, look::SELECTED, 6);
        icons::draw(content, "artists", left + 14, 46, 13, look::ACCENT);
        // The text starts 25 into the chip, so 34 leaves 9 after it: a word 46 wide gives a chip
        // of 80.
        chip->w = 34 + label(content, "Friends", left + 25, 46,
                             {.font = font::semi, .size = 12, .color = look::ACCENT, .anchorY = 0.5})
                           ->width();
        double y = FACE + 24;

        // A photo or a song hides the coloured ground but leaves draft->tone alone, so the colour
        // returns once they are gone.
        bool toned = draft->tone > 0 && !photo && !draft->song;
        double height = toned ? TONED : PLAIN, inset = toned ? 2 * MARGIN : MARGIN;
        if (toned) rect(content, 0, y, width, height, WHITE)->fill = look::tone(draft->tone);
        auto field =
            content.add<engine::TextField>(width - 2 * inset, height - 2 * MARGIN,
                                           engine::FieldOptions{.placeholder = "What's on your mind?",
                                                                .text = draft->text,
                                                                .font = toned ? font::black : font::regular,
                                                                .size = toned ? 26.0 : 18,
                                                                .color = toned ? WHITE : look::TEXT,
                                                                .align = toned ? Align::CENTER : Align::LEFT,
                                                                .noEmoji = true,
                                                                .several = true});
        field->x = width / 2;
        field->y = y + height / 2;
        // settle() makes the field only as tall as its words, so the whole ground gets a tap area
        // that focuses it. The field must then come to the front, or that area would lie over it.
        if (toned) { // in the middle of its ground
            kit::tapArea(content, 0, y, width, height, [field] { field->focus(); });
            field->toFront();
        }
        // The style has to match the field's toned font, size and width, or the measured height is
        // wrong. The field gets the text's height plus 8, up to 230 less two margins; without a
        // tone it keeps its full height.
        auto settle = [=, most = height - 2 * MARGIN] {
            engine::TextStyle style{.font = font::black, .size = 26, .wrap = width - 2 * inset};
            if (toned) field->h = std::min(most, engine::measure(field->shown(), style).height + 8);
        };
        settle();
        // Saves the words at each change, because the next drawing builds a new field from
        // draft->text. It need not render, as the field already shows them.
        field->onChanged = [=](const std::string& text) {
            draft->text = text;
            settle();
        };
        y += height + (toned ? 12 : 0);

        if (photo) {
            double middle = width / 2, wide = width - 2 * MARGIN;
            photo::Frame frame = photo::frame(content, pending, middle, y, wide, 0.56, 1);
            Ref<Group> cross = content.add<Group>();
            cross->x = width - MARGIN - 24;
            cross->y = y + 24;
            cross->add<Circle>(15.0)->fill = BLACK.withAlpha(0.65);
            icons::draw(cross, "close", 0, 0, 15);
            // A target of 48 by 48 centred on the cross, whose disc is only 30 across.
            kit::tapArea(
                content, cross->x - 24, y, 48, 48,
                [=, this] {
                    // Deleting the file is what detaches the photo; the next drawing then finds
                    // none.
                    engine::files::remove(pending);
                    render();
                },
                cross);
            y += frame.height + 12;
        }
        if (draft->song) {
            constexpr double CARD = 64;
            rect(content, MARGIN, y, width - 2 * MARGIN, CARD, look::PANEL, 12);
            icons::badge(content, "music", MARGIN + 32, y + CARD / 2, 40, look::PURPLE);
            double from = MARGIN + 64, room = width - from - 2 * MARGIN;
            Ref<Label> title = label(content, "", from, y + 23,
                                     {.font = font::bold, .size = 16, .color = look::TEXT, .anchorY = 0.5});
            title->text = draft->title;
            kit::shrink(title, room, 10, 0.5);
            Ref<Label> artist =
                label(content, "", from, y + 43, {.size = 13, .color = look::MUTED, .anchorY = 0.5});
            artist->text = i18n::format("Song · #", name);
            kit::shrink(artist, room, 9, 0.5);
            y += CARD + 12;
        }
        if (draft->feeling) {
            label(content, "- feeling " + std::string(FEELINGS[draft->feeling]), MARGIN, y + 8,
                  {.size = 15, .color = look::MUTED, .anchorY = 0.5});
            y += 26;
        }

        constexpr double SWATCH = 27, STEP = 33; // all nine fit the narrowest screen
        for (int tone = 0; tone <= 8; tone++) {
            double x = MARGIN + tone * STEP;
            // The ninth swatch ends at MARGIN + 291; on a narrower page the last ones are dropped
            // rather than cut.
            if (x + SWATCH > width) break;
            Ref<Rect> swatch = rect(content, x, y + 6, SWATCH, SWATCH, look::RAISED, 9);
            if (tone > 0) swatch->fill = look::tone(tone);
            // Tested before tone 0, so that the plain swatch too gets the accent border when
            // chosen.
            if (tone == draft->tone)
                swatch->stroke = engine::Stroke{.paint = look::ACCENT, .width = 3};
            else if (tone == 0)
                swatch->stroke = engine::Stroke{.paint = look::LINE, .width = 1};
            // Each area is a whole STEP wide, so neighbours touch without overlapping: tone 1 runs
            // from MARGIN + 29 to MARGIN + 62, where tone 2 begins.
            kit::tapArea(
                content, x - 4, y, STEP, SWATCH + 12,
                [=, this] {
                    draft->tone = tone;
                    render();
                },
                swatch);
        }
        y = look::hairline(content, y + SWATCH + 18, width);
        return options(content, y, width, draft);
    });
    return true;
}

// Takes y by value and returns the bottom of the page, which drawCompose() passes on to the
// scroller.
double App::options(Group& content, double y, double width, const std::shared_ptr<Draft>& draft) {
    constexpr double ROW = 52, SONG = 42;
    std::string pending = pendingPhoto(who());
    bool photo = photo::exists(pending);
    // Moves the y it captured by reference below the row just drawn, so the order of the calls is
    // the order on screen.
    auto row = [&](const char* text, Color color, const char* icon, bool active, kit::Handler onTap) {
        Ref<Rect> area = rect(content, 0, y, width, ROW, look::INK);
        icons::draw(content, icon, MARGIN + 14, y + ROW / 2, 24, color);
        label(content, text, MARGIN + 42, y + ROW / 2, {.size = 16, .color = look::TEXT, .anchorY = 0.5});
        if (active) icons::draw(content, "check", width - MARGIN - 12, y + ROW / 2, 20, look::ACCENT);
        kit::onTap(area, std::move(onTap));
        y = look::hairline(content, y + ROW, width);
    };
    row("Photo/video", look::GREEN, "look", photo, [=, this] {
        if (photo) {
            engine::files::remove(pending);
            return render();
        }
        // The song is dropped in the callback, not before, so it stays chosen until a photo has
        // been picked.
        photo::pick(pending, [=, this] {
            draft->song = 0;
            render();
        });
    });
    row("Share a song", {0.55, 0.35, 0.9}, "music", draft->song != 0, [=, this] {
        draft->pickSong = !draft->pickSong;
        render();
    });
    if (draft->pickSong) {
        constexpr int MOST = 8;
        auto songs = db().rows<int64_t, std::string>(
            "SELECT id, title FROM songs WHERE who = ? AND released = 1 ORDER BY id DESC LIMIT ?", who(), MOST);
        if (songs.empty()) {
            label(content, "Release a song first.", MARGIN + 42, y + SONG / 2,
                  {.size = 15, .color = look::MUTED, .anchorY = 0.5});
            y += SONG;
        }
        for (const auto& [id, title] : songs) {
            bool chosen = id == draft->song;
            Ref<Rect> area = rect(content, 0, y, width, SONG, look::INK);
            Ref<Label> name = label(content, "", MARGIN + 42, y + SONG / 2,
                                    {.font = chosen ? font::semi : font::regular,
                                     .size = 15,
                                     .color = chosen ? look::ACCENT : look::TEXT,
                                     .anchorY = 0.5});
            name->text = title;
            kit::shrink(name, width - 2 * MARGIN - 42, 10, 0.5);
            // Copies id and title, because the songs vector is gone when the tap comes.
            kit::onTap(area, [=, this, id = id, title = title] {
                draft->song = id;
                draft->title = title;
                draft->pickSong = false;
                // The counterpart of the photo row, which drops the song: a post carries one or
                // the other.
                engine::files::remove(pending);
                render();
            });
            y += SONG;
        }
        y = look::hairline(content, y, width);
    }
    row("Feeling/activity", {0.97, 0.73, 0.16}, "fame", draft->feeling != 0, [=, this] {
        // Goes round: (6 + 1) % 7 is 0, so a tap on the last feeling clears it.
        draft->feeling = (draft->feeling + 1) % std::size(FEELINGS);
        render();
    });
    row("Tag people", look::ACCENT, "artists", false, [this] { toast("Tagging comes soon."); });
    // The cost and the weekly limit are only shown here; whether a post goes through is the answer
    // of store::publish().
    return y + 16 +
           label(content,
                 "Posting uses " + std::to_string(store::COST) + " energy (you have " +
                     std::to_string(career::record(db(), who()).energy) + "). Up to " +
                     std::to_string(store::PER_WEEK) + " posts a week.",
                 MARGIN, y + 14, {.size = 13, .color = look::MUTED, .width = width - 2 * MARGIN})
               ->height() +
           16;
}

void App::publish(const Draft& draft) {
    std::string pending = pendingPhoto(who());
    store::Draft post{.text = draft.text, .tone = draft.tone};
    if (draft.song) {
        post.kind = "song";
        post.ref = draft.song;
    }
    bool photo = photo::exists(pending);
    // Comes after the song, so a photo decides the kind if both are present. The tone is cleared
    // because the draft may still hold one chosen before the photo.
    if (photo) {
        post.kind = "photo";
        post.tone = 0;
    }
    // "Hello" with feeling 1 becomes "Hello - feeling blessed."; with no words it is just "-
    // feeling blessed."
    if (draft.feeling)
        post.text += (post.text.empty() ? "" : " ") + ("- feeling " + std::string(FEELINGS[draft.feeling]) + ".");
    // Tested after the feeling is added, so the ready-made text appears only when the player gave
    // neither words nor a feeling.
    if (post.kind == "song" && post.text.empty())
        post.text = "New music: \"" + draft.title + "\" is out now. Go stream it!";
    store::Posted posted = store::publish(db(), who(), post);
    // On refusal the page, the draft and the pending photo all stay, ready for another try. The
    // photo is moved only after success, since its new name needs posted.id.
    if (!posted) return toast(posted.message);
    // A photo that can't be moved waits for the next post.
    if (photo) engine::files::rename(pending, postPhoto(who(), posted.id));
    start("home", true);
    toast(posted.message);
}

} // namespace game::fb
