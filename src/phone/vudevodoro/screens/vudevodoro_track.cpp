// A TRACK on the upload platform: its waveform plays, and the comments pop up where they were written.
#include "core/i18n/i18n.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "phone/vudevodoro/screen.h"
#include "phone/vudevodoro/social.h"
#include "ui/motion.h"
#include "ui/page.h"

namespace game::vudevodoro {

namespace {

using namespace ui;
using look::short_;
using look::skin;

const char* kindLabel(const std::string& kind) {
    for (auto [key, label] : {std::pair{"demo", "Demo"},
                              {"snippet", "Snippet"},
                              {"freestyle", "Freestyle"},
                              {"remix", "Remix"},
                              {"type beat", "Type beat"},
                              {"official", "Official release"},
                              {"collab", "Collab"}})
        if (kind == key) return label;
    return kind.c_str();
}

class VudevodoroTrack : public Screen {
    static constexpr double LEFT = 54, LANE = 26,
                            WAVE = 72; // of the waveform; for the bubbles above it; its height

    int now = 0;
    reads::Page shown;
    std::vector<look::GeneratedComment> comments;
    int seconds = 0;
    bool uploads = false; // the player, too

    // The player: what is played, and how far.
    double position = 0, width = 0;
    size_t next = 0; // comment to pop up
    engine::Timer ticker = 0;
    look::Wave wave;
    Ref<Label> elapsed;
    Ref<Group> player, play, bubble;

    void create(const Params& params) override {
        auto track = reads::track(db(), who(), int64_t(params["id"].number()));
        now = reads::now(db(), who());
        if (track) shown = *track;
        page("Track", [&](Group& content, double width) {
            if (!track) return skin().empty(content, 20, width, "music", "This track is no longer on VudevOdoro.");
            return draw(content, width);
        });
    }

    double draw(Group& content, double width) {
        const ScTrack& track = shown.track;
        const ScArtist& by = shown.by;
        seconds = look::length(track.seed);
        readComments();

        double size = std::min({width, 240.0, 0.36 * theme::screen().height}); // the waveform is seen, too
        cover(content, {track.title, by.genre, track.week, track.song}, (width - size) / 2, 4, size, 16);
        print(content, (width - size) / 2, 4, size, track.seed);
        double y = size + 20;
        Ref<Label> title =
            kit::label(content, i18n::named(track.title), 0, y, {.font = theme::font::black, .size = 24});
        engine::fitText(title, {.width = width, .smallest = 14, .ending = "…"});
        y += 38;

        skin().avatar(content, 16, y + 16, 32, by.name, by.id);
        double pill = look::stage(content, width, y + 16, by.stage, true);
        std::string names = by.name;
        if (shown.with) names += " & " + shown.with->name;
        engine::fitText(kit::label(content, i18n::named(names), 42, y + 16,
                                   {.font = theme::font::semi, .size = 15, .anchorY = 0.5}),
                        {.width = width - 42 - pill - 10, .smallest = 10, .step = 0.5, .ending = "…"});
        kit::tapArea(content, 0, y - 6, width - 110, 44, [this] { openArtist(shown.by.id); });
        y += 44;

        y = drawPlayer(content, y, width);
        y = actions(content, y, width);
        y = skin().stats(content, y, width,
                         {{short_(track.plays), "Plays", "", {}},
                          {short_(track.likes), "Likes", "", {}},
                          {short_(track.reposts), "Reposts", "", {}},
                          {short_(track.comments), "Comments", "", {}}});
        std::string info =
            i18n::tr(kindLabel(track.kind)) + " · " + by.genre + " · " + look::ago(track.week, 0, now);
        if (track.viral > 0) info += " · went viral";
        kit::shrink(kit::label(content, info, 0, y - 6, {.size = 13, .color = look::MUTED}), width, 9, 0.5);
        y += 16;
        y = section(content, y, width, "Comments");
        if (comments.empty()) {
            kit::label(content, "No comments yet.", 0, y, {.size = 14, .color = look::MUTED});
            y += 30;
        }
        for (const look::GeneratedComment& comment : comments) y = drawComment(content, y, width, comment);
        return more(content, y + 14, width);
    }

    void readComments() {
        auto mine = social::comments(db(), who(), shown.track.id);
        ScTrack others = shown.track;
        others.comments -= double(mine.size());
        comments = look::comments(others, reads::pool(db(), who(), others.week), 14);
        auto me = reads::artist(db(), who(), PLAYER);
        uploads = bool(me);
        for (const social::Comment& own : mine)
            comments.push_back(
                {me ? me->name : "You", me ? me->handle : "you", PLAYER, own.at, own.text, own.abs, true});
        std::stable_sort(comments.begin(), comments.end(), [](auto& a, auto& b) { return a.at < b.at; });
    }

    // ---- the player

    double drawPlayer(Group& content, double y, double all) {
        width = all;
        player = content.add<Group>();
        player->y = y;
        double room = width - LEFT, top = LANE + 16;
        kit::LabelOptions time{.font = theme::font::semi, .size = 11, .color = look::MUTED};
        elapsed = kit::label(player, "0:00", LEFT, LANE, time);
        time.anchorX = 1;
        time.align = Align::RIGHT;
        kit::label(player, look::clock(seconds), width, LANE, time);
        wave = look::wave(player, LEFT, top, room, WAVE, shown.track.seed, {.grow = motion::entering()});
        for (const look::GeneratedComment& comment : comments) {
            Ref<Circle> dot = player->add<Circle>(5.0);
            dot->x = LEFT + comment.at * room;
            dot->y = top + WAVE + 8;
            dot->fill = comment.mine ? look::ACCENT : appkit::AppSkin::toneOf(comment.id);
            dot->stroke = engine::Stroke{.paint = engine::BLACK, .width = 1};
        }
        Ref<Rect> touched = kit::rect(player, LEFT, top, room, WAVE + 16, engine::BLACK.withAlpha(0.01));
        touched->onTap([this, room](const engine::Tap& tap) {
            seek((player->fromScreen({tap.x, tap.y}).x - LEFT) / room);
            return true;
        });

        play = player->add<Group>();
        play->x = 22;
        play->y = top + 0.36 * WAVE;
        Ref<Circle> button = play->add<Circle>(22.0);
        button->fill = look::ACCENT;
        button->name = "play";
        drawSign(false);
        kit::onTap(button, [this] {
            motion::pop(play, 1.12, 180);
            ticker ? stop() : start();
        });
        return y + top + WAVE + 30;
    }

    void drawSign(bool playing) {
        while (play->count() > 1) play->child(1).remove();
        if (playing) {
            for (double x : {-7.5, 2.5}) kit::rect(play, x, -8, 5, 16, engine::WHITE, 1.5)->takesTouches = false;
            return;
        }
        Ref<engine::Polygon> triangle =
            play->add<engine::Polygon>(std::vector<engine::Point>{{-6, -9}, {10, 0}, {-6, 9}});
        triangle->takesTouches = false;
    }

    void start() {
        constexpr double TICK = 100, SPEED = 10; // a second of the track each time
        drawSign(true);
        ticker = engine::every(TICK, 0, [this](int) { moveTo(position + TICK / 1000 / seconds * SPEED); });
        if (motion::enabled())
            engine::move(play, {.xScale = 1.07, .yScale = 1.07},
                         {.time = 520,
                          .delay = 200,
                          .easing = engine::ease::inOutSine,
                          .times = 0,
                          .thereAndBack = true,
                          .tag = "playing"});
    }

    void stop() {
        engine::cancel(ticker);
        ticker = 0;
        engine::cancelMotions("playing");
        play->xScale = play->yScale = 1;
        drawSign(false);
    }

    void moveTo(double to) {
        position = to;
        if (position >= 1) {
            stop();
            position = 0;
            next = 0;
        }
        wave.light(position);
        elapsed->text = look::clock(position * seconds);
        showPlace();
        while (next < comments.size() && comments[next].at <= position && position > 0) pop(comments[next++]);
    }

    // A finger on the waveform: from there on.
    void seek(double to) {
        position = std::clamp(to, 0.0, 0.999);
        next = size_t(std::find_if(comments.begin(), comments.end(), [&](auto& c) { return c.at > position; }) -
                      comments.begin());
        moveTo(position);
        if (!ticker) start();
    }

    void pop(const look::GeneratedComment& comment) {
        constexpr double HEIGHT = 24;
        if (bubble) bubble->remove();
        bubble = player->add<Group>();
        Ref<Label> text = kit::label(bubble, "@" + comment.handle + "  " + comment.text, 0, HEIGHT / 2,
                                     {.font = theme::font::medium, .size = 12, .anchorX = 0.5, .anchorY = 0.5});
        kit::shrink(text, width - 40, 9, 0.5);
        double wide = text->width() + 20;
        Ref<Rect> pill = kit::rect(bubble, -wide / 2, 0, wide, HEIGHT, {0.13, 0.13, 0.14}, HEIGHT / 2);
        pill->stroke = engine::Stroke{.paint = look::ACCENT, .width = 1};
        pill->toBack();
        bubble->x = std::clamp(LEFT + comment.at * (width - LEFT), wide / 2, width - wide / 2);
        motion::fadeIn(bubble, 160);
    }

    // ---- what the player can do

    double actions(Group& content, double y, double width) {
        const ScTrack& track = shown.track;
        double x = 0;
        auto add = [&](const std::string& label, bool filled, kit::Handler onTap) {
            constexpr double PADDING = 36, LINE = 42;
            double wide = engine::measure(i18n::tr(label), {.font = theme::font::semi, .size = 14}).width + PADDING;
            if (x > 0 && x + wide > width) {
                x = 0;
                y += LINE;
            }
            appkit::ButtonOptions options{.label = label, .left = x, .top = y, .outline = !filled, .onTap = onTap};
            x = look::button(content, options) + 8;
        };
        bool liked = social::isLiked(db(), who(), track.id), reposted = social::isReposted(db(), who(), track.id);
        add((liked ? "Liked " : "Like ") + short_(track.likes), liked,
            [this] { answer(social::like(db(), who(), shown.track.id)); });
        if (track.artist != PLAYER)
            add(reposted ? "Reposted" : "Repost", reposted,
                [this] { answer(social::repost(db(), who(), shown.track.id)); });
        add("Comment", false,
            [this, content = Ref<Group>(content), y, width] { quickComments(content, y + 42, width); });
        return y + 50;
    }

    // A comment belongs to the place that is heard.
    Ref<Group> panel;
    Ref<Label> place;
    double commentedAt() const { return position > 0 ? position : 0.5; }
    void showPlace() {
        if (place) place->text = i18n::format("Comment at #", look::clock(commentedAt() * seconds));
    }

    void quickComments(Ref<Group> content, double y, double width) {
        constexpr double HEIGHT = 104, INSET = 14, CHIP = 28;
        if (panel) return panel->remove();
        panel = content->add<Group>();
        panel->y = y;
        Ref<Rect> ground = kit::rect(panel, 0, 0, width, HEIGHT, {0.16, 0.16, 0.17}, 14);
        ground->stroke = engine::Stroke{.paint = look::ACCENT.withAlpha(0.5), .width = 1};
        ground->onTap([](const engine::Tap&) { return true; });
        place = kit::label(panel, "", INSET, 10, {.font = theme::font::semi, .size = 12, .color = look::MUTED});
        showPlace();
        double x = INSET, top = 32;
        for (const char* text : social::QUICK) {
            Ref<Rect> chip = kit::rect(panel, x, top, 0, CHIP, engine::WHITE.withAlpha(0.12), CHIP / 2);
            Ref<Label> label = kit::label(
                panel, text, 0, 0, {.font = theme::font::medium, .size = 12, .anchorX = 0.5, .anchorY = 0.5});
            double wide = label->width() + 22;
            if (x + wide > width - INSET) {
                x = INSET;
                top += 34;
            }
            if (top > 32 + 34) { // no room for a third row
                chip->remove();
                label->remove();
                break;
            }
            chip->x = x;
            chip->y = top;
            chip->w = wide;
            label->x = x + wide / 2;
            label->y = top + CHIP / 2;
            kit::onTap(chip,
                       [this, text] { answer(social::comment(db(), who(), shown.track.id, text, commentedAt())); });
            x += wide + 8;
        }
        motion::slideIn(panel, 0, -8, 180);
        engine::ScrollView* list = page::list(view());
        double hidden = panel->toScreen({0, HEIGHT}).y - list->toScreen({0, list->bounds().height}).y + 8;
        if (hidden > 0) list->scrollTo(list->position() + hidden, 200);
    }

    // ---- below

    double drawComment(Group& content, double y, double width, const look::GeneratedComment& comment) {
        std::string when =
            i18n::fill("at #", {look::clock(comment.at * seconds)}) + " · " + look::ago(comment.abs, 0, now);
        constexpr double FACE = 32, BESIDE = FACE + 12;
        people::Avatar face = look::face(comment.author, comment.id);
        if (!comment.mine || uploads) face.onTap = [this, id = comment.id] { openArtist(id); };
        people::avatar(content, FACE / 2, y + FACE / 2, FACE, face);
        Ref<Label> right = kit::label(content, when, width, y + 2,
                                      {.size = 11, .color = look::MUTED, .align = Align::RIGHT, .anchorX = 1});
        Ref<Label> head = kit::label(
            content, "@" + comment.handle, BESIDE, y,
            {.font = theme::font::semi, .size = 14, .color = comment.mine ? look::ACCENT : engine::WHITE});
        engine::fitText(head,
                        {.width = width - BESIDE - right->width() - 8, .smallest = 10, .step = 0.5, .ending = "…"});
        Ref<Label> text = kit::label(content, comment.text, BESIDE, y + 19, {.size = 14, .width = width - BESIDE});
        return std::max(y + FACE, text->y + text->height()) + 16;
    }

    double more(Group& content, double y, double width) {
        std::vector<appkit::ShelfItem> others;
        for (const reads::Track& track : reads::tracks(db(), who(), {.artist = shown.by.id, .limit = 6}))
            if (track.id != shown.track.id)
                others.push_back({.title = i18n::named(track.title),
                                  .subtitle = i18n::english("# {play|plays}", short_(track.plays)),
                                  .onTap = [this, id = track.id] { openTrack(id); },
                                  .picture = picture(track)});
        return skin().shelf(content, y, width, i18n::fill("More from #", {shown.by.name}), others);
    }
};

const scenes::Entry<VudevodoroTrack>
    track("vudevodoro_track", "SELECT COALESCE((SELECT id FROM sc_track ORDER BY comments DESC), 1) AS id");

} // namespace
} // namespace game::vudevodoro
