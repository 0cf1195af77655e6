// What each cue of a script does on the stage.
#include "engine/text.h"
#include "saga/film/player.h"
#include "ui/kit.h"

#include <algorithm>

namespace game::saga::film {

using namespace ui;

namespace {

// Like its neighbours below, it falls back on a default where a value is missing or of another
// type, so a careless script doesn't stop the film.
std::string text(const FilmEvent& event, size_t index, const std::string& otherwise = {}) {
    return index < event.args.size() && event.args[index].is_string() ? event.args[index].get<std::string>()
                                                                      : otherwise;
}
double number(const FilmEvent& event, size_t index, double otherwise) {
    return index < event.args.size() && event.args[index].is_number() ? event.args[index].get<double>() : otherwise;
}
std::string option(const FilmEvent& event, const char* name, const std::string& otherwise = {}) {
    auto found = event.opts.find(name);
    return found != event.opts.end() && found->is_string() ? found->get<std::string>() : otherwise;
}
std::optional<double> amount(const FilmEvent& event, const char* name) {
    auto found = event.opts.find(name);
    return found != event.opts.end() && found->is_number() ? std::optional(found->get<double>()) : std::nullopt;
}
// Null and false count as not set, but 0 and an empty string do count as set.
bool isSet(const FilmEvent& event, const char* name) {
    auto found = event.opts.find(name);
    return found != event.opts.end() && !found->is_null() && *found != false;
}
// Needs an array of at least three numbers; a fourth, such as an alpha, is ignored.
Color color(const FilmEvent& event, const Color& otherwise) {
    auto found = event.opts.find("color");
    if (found == event.opts.end() || !found->is_array() || found->size() < 3) return otherwise;
    return {(*found)[0].get<double>(), (*found)[1].get<double>(), (*found)[2].get<double>()};
}

} // namespace

// The kind, settled when the shot was compiled, picks the handler. In act() a verb without a
// branch becomes a gesture; in shoot(), call() and direct() it does nothing.
void FilmPlayer::dispatch(const FilmEvent& event) {
    switch (event.kind) {
    case verbs::Kind::ACTOR: return act(event);
    case verbs::Kind::CAMERA: return shoot(event);
    // The second argument keeps its JSON type, and is null if the script gives none.
    case verbs::Kind::WORLD: return set_->setState(text(event, 0), event.args.size() > 1 ? event.args[1] : Json());
    case verbs::Kind::PHONE: return call(event);
    case verbs::Kind::GLOBAL: return direct(event);
    }
}

// In the hand towards the middle of the picture, before whoever stands there.
void FilmPlayer::hold(Actor& who, const std::string& prop, double x) {
    // Somebody in the middle counts as standing left; the 1 keeps rounding from turning the prop
    // round there.
    who.puppet->hold(prop, x > screen_.centerX + 1);
    who.holds = true;
    arrange();
}

// Entering, walking and speaking take the actor by reference from actor(), while the other verbs
// ask present() first. `place` is just the first argument: a position, a mood, a prop or the
// spoken words, depending on the verb.
void FilmPlayer::act(const FilmEvent& event) {
    const std::string& verb = event.verb;
    const std::string place = text(event, 0);
    if (verb == "enter") {
        Actor& who = actor(event.target);
        if (isSet(event, "mood")) who.puppet->setMood(option(event, "mood"));
        // The puppet isn't in its place yet, so the hand is chosen by where it will stand.
        if (isSet(event, "prop")) hold(who, option(event, "prop"), positionX(place));
        if (isSet(event, "instant")) {
            who.puppet->group->x = positionX(place);
        } else {
            const bool fromRight = place == "right" || place == "offright";
            // Without `from` they come in from the side nearer to their place: for "right" from
            // "offright", for "center" from "offleft".
            who.puppet->group->x = positionX(option(event, "from", fromRight ? "offright" : "offleft"));
            moveActor(who, positionX(place), event.dur, "outQuad");
        }
        return faceEachOther();
    }
    if (verb == "walk_to" || verb == "run_to") return moveActor(actor(event.target), positionX(place), event.dur);
    if (verb == "say") {
        Actor& who = actor(event.target);
        if (isSet(event, "mood")) who.puppet->setMood(option(event, "mood"));
        faceEachOther();
        // The speaker's place on the screen, from stage and camera: with the centre and the camera
        // at 200, a zoom of 1.5 and the puppet at 260, it is 200 + 60 * 1.5 = 290. It is worked
        // out once, as the line begins.
        subtitles_.show(who.who.name, place, who.who.look.accent,
                        screen_.centerX + (who.puppet->group->x - camera_.x) * camera_.zoom, event.t,
                        event.t + event.dur);
        // Mouths run on the puppet's own clock, whereas the subtitle above takes times of the
        // shot.
        who.puppet->talk(who.puppet->time() + event.dur);
        return;
    }
    // Whoever isn't there can't act, so the cue is dropped silently.
    Actor* who = present(event.target);
    if (!who) return;
    // Reads the argument again, because `place` would be empty where the script names no side.
    if (verb == "exit")
        moveActor(*who, positionX(text(event, 0, "offleft")), event.dur, "inQuad");
    else if (verb == "run" || verb == "halt")
        who->running = verb == "run";
    else if (verb == "mood")
        who->puppet->setMood(place);
    else if (verb == "hold")
        hold(*who, place, who->puppet->group->x);
    else if (verb == "drop")
        who->puppet->drop();
    else
        who->puppet->gesture(verb, place, event.dur);
}

// Moves one field of the camera from its present value. Its address serves as `of`, so a new zoom
// ends the old one while a pan goes on. The name of the curve goes through curve(), since the
// option is a temporary string and the tween only keeps a view.
void FilmPlayer::moveCamera(double FilmCamera::*what, double to, const FilmEvent& event) {
    tweens_.add({.apply = [this, what](double value) { camera_.*what = value; },
                 .from = camera_.*what,
                 .to = to,
                 .t0 = event.t,
                 .dur = event.dur,
                 .ease = curve(option(event, "ease", "inOutSine")),
                 .of = &(camera_.*what)});
}

void FilmPlayer::shoot(const FilmEvent& event) {
    // Push multiplies by it and pull divides, so one after the other leads back to the zoom
    // before.
    constexpr double CLOSER = 1.12;
    const std::string& verb = event.verb;
    // Kept as optionals, because a pan or cut leaves alone what the script doesn't mention. x and
    // y count from the middle of the screen.
    const auto x = amount(event, "x"), y = amount(event, "y"), zoom = amount(event, "zoom"),
               roll = amount(event, "roll");
    if (verb == "push") moveCamera(&FilmCamera::zoom, zoom.value_or(camera_.zoom * CLOSER), event);
    if (verb == "pull") moveCamera(&FilmCamera::zoom, zoom.value_or(camera_.zoom / CLOSER), event);
    if (verb == "pan") {
        if (x) moveCamera(&FilmCamera::x, screen_.centerX + *x, event);
        if (y) moveCamera(&FilmCamera::y, screen_.centerY + *y, event);
        if (zoom) moveCamera(&FilmCamera::zoom, *zoom, event);
    }
    if (verb == "whip") {
        moveCamera(&FilmCamera::x, screen_.centerX + x.value_or(160), event);
        // The streak outlasts the swing by 0.15 s.
        grade_.streak(screen_.centerY + y.value_or(0), event.dur + 0.15);
        grade_.flash(engine::WHITE, 0.2);
    }
    if (verb == "rack") { // what isn't in focus is darker, and people are painted soft
        // Any argument but "bg" puts the people in focus: focus_ goes to 1 and the set dims to
        // 0.6. For "bg" they go to 0.55 and the set to 1.
        const bool far = text(event, 0) == "bg";
        auto fade = [&](std::function<void(double)> apply, double from, double to, const void* of) {
            tweens_.add({.apply = std::move(apply),
                         .from = from,
                         .to = to,
                         .t0 = event.t,
                         .dur = event.dur,
                         .ease = "inOutSine",
                         .of = of});
        };
        fade([this](double value) { focus_ = value; }, focus_, far ? 0.55 : 1, &focus_);
        // The lambda holds its own Ref to the group and so doesn't reach through set_ later.
        fade([set = set_->group](double value) { set->alpha = value; }, set_->group->alpha, far ? 1 : 0.6,
             &set_->group);
    }
    if (verb == "cut") {
        if (x) camera_.x = screen_.centerX + *x;
        if (y) camera_.y = screen_.centerY + *y;
        if (zoom) camera_.zoom = *zoom;
        if (roll) camera_.roll = *roll;
    }
    if (verb == "roll") moveCamera(&FilmCamera::roll, roll.value_or(4), event);
    // Adds to a shake that is still going on, up to a trauma of 1.
    if (verb == "shake") camera_.shake(amount(event, "power").value_or(0.6));
    if (verb == "handheld") camera_.sway = number(event, 0, 0.2);
}

void FilmPlayer::call(const FilmEvent& event) {
    const std::string& verb = event.verb;
    // Compiling resolves texts among the arguments but not among the options, so the app's name is
    // resolved here.
    if (verb == "show")
        phone_.show(event.opts.contains("app") ? context_.resolve(event.opts["app"]) : "", isSet(event, "clip"));
    if (verb == "hide") phone_.hide();
    if (verb == "msg") phone_.msg(text(event, 0), text(event, 1), isSet(event, "mine"));
    if (verb == "counter") {
        // Has to live until the call below is over, which gets a pointer to it, or null where no
        // start is written.
        auto from = amount(event, "from");
        phone_.counter(text(event, 0), number(event, 1, 0), event.dur, from ? &*from : nullptr);
    }
    if (verb == "hearts") phone_.hearts(int(amount(event, "count").value_or(12)));
    if (verb == "notify") phone_.notify(text(event, 0), text(event, 1));
}

// Separate ifs and not a chain, because one verb may do two things: a buzzing "sfx" both sounds
// and shows.
void FilmPlayer::direct(const FilmEvent& event) {
    const std::string& verb = event.verb;
    // -1 stands for a fade that the script doesn't give.
    const double fade = amount(event, "fade").value_or(-1);
    if (verb == "narrate") subtitles_.show("", text(event, 0), looks::PINK, 0, event.t, event.t + event.dur);
    if (verb == "title") title(event);
    if (verb == "lower_third") lowerThird(event);
    if (verb == "flash") grade_.flash(color(event, engine::WHITE), amount(event, "power").value_or(0.85));
    if (verb == "grade") grade_.setGrade(text(event, 0), isSet(event, "instant"));
    if (verb == "vignette") grade_.setVignette(number(event, 0, 0.5));
    if (verb == "bars") grade_.setBars(text(event, 0) != "close");
    if (verb == "dip") {
        // Leaves `of` null on purpose: with a common one, adding the way back would remove the way
        // to black.
        auto to = [&](double from, double value, double t0, std::string_view ease) {
            tweens_.add({.apply = [this](double now) { dip_ = now; },
                         .from = from,
                         .to = value,
                         .t0 = t0,
                         .dur = event.dur / 2,
                         .ease = ease});
        };
        // A dip at 4 that lasts 2 is black at 5 and clear at 6. It starts from the present value,
        // so a dip during another doesn't jump.
        to(dip_, 1, event.t, "inQuad");
        // Waits in the list until its half begins. Added second, it also has the last word in the
        // frame that crosses the middle.
        to(1, 0, event.t + event.dur / 2, "outQuad");
    }
    if (verb == "freeze") {
        freezeLeft_ = event.dur;
        grade_.frame(true);
        grade_.flash(engine::WHITE, 0.5);
    }
    if (verb == "slowmo") {
        slowScale_ = number(event, 0, 0.3);
        // Counted from the clock's present time, not from the time written for the cue.
        slowUntil_ = clock_.now() + event.dur;
    }
    if (verb == "light") {
        const auto x = amount(event, "x"), y = amount(event, "y");
        // One coordinate is enough for a light with a place; the other then stays at the middle.
        // With neither, the whole picture lights up.
        if (x || y)
            grade_.glow(screen_.centerX + x.value_or(0), screen_.centerY + y.value_or(0),
                        color(event, {1, 0.9, 0.7}), amount(event, "radius").value_or(140),
                        amount(event, "life").value_or(0.8));
        else
            grade_.flash(color(event, {1, 0.9, 0.7}), amount(event, "power").value_or(0.25));
    }
    if (verb == "beat_tick") beat(event);
    if (verb == "music") mix_.music(text(event, 0), fade);
    if (verb == "ambience") mix_.ambience(text(event, 0), fade);
    if (verb == "sfx" || verb == "stinger") mix_.effect(text(event, 0), amount(event, "vol").value_or(1));
    if (verb == "sfx" && text(event, 0) == "phone_buzz") // seen as well, for whoever plays without sound
        for (auto& [role, actor] : actors_) actor.puppet->ring();
}

// Handles one tick as compiling made it, with `tick` counted from 0. Power scales the camera's
// jumps, the shake and the flash, but not the nod.
void FilmPlayer::beat(const FilmEvent& event) {
    const std::string style = text(event, 0);
    const double power = amount(event, "power").value_or(1), length = 60 / amount(event, "bpm").value_or(120);
    // A nod takes four fifths of a beat and at most 0.5 s: 0.4 s at 120 bpm, and 0.5 instead of
    // 0.8 at 60.
    if (style == "bob")
        if (Actor* who = present(option(event, "who")))
            who->puppet->gesture("nod", {}, std::min(0.5, 0.8 * length));
    if (style == "pulse") camera_.pulse(0.012 * power);
    if (style == "kick") {
        camera_.pulse(0.03 * power);
        // The shake comes on ticks 0, 4, 8 and so on, the first of each group of four.
        if (int(amount(event, "tick").value_or(0)) % 4 == 0) camera_.shake(0.12 * power);
    }
    if (style == "flash") grade_.flash(color(event, {1, 0.85, 0.9}), 0.12 * power);
}

// Adds the bands and words to timed_, each with the moments at which it begins and ends.
void FilmPlayer::title(const FilmEvent& event) {
    const double t1 = event.t + event.dur, width = screen_.width - 40;
    // Darkest behind the words, which stand on people's clothes.
    constexpr double HALF = 56;
    const double y = screen_.bottom - grade_.barSize - 98; // below their faces, where nobody speaks yet
    const Color dark{0, 0, 0, 0.66}, clear{0, 0, 0, 0};
    // Two gradients meet dark edge to dark edge. The upper band starts at y - 40 and the lower at
    // y + 16, so the darkest line runs between the big words at y and the small ones at y + 46.
    for (bool lower : {false, true}) {
        Ref<Rect> band = kit::rect(timedLayer_, screen_.left, y - 40 + lower * HALF, screen_.width, HALF, dark);
        band->fill = lower ? Gradient{dark, clear} : Gradient{clear, dark};
        timed_.push_back({band, event.t, t1, 0.5, 0.5});
    }
    Ref<Label> big = kit::label(
        timedLayer_, text(event, 0), screen_.centerX, y,
        {.font = theme::font::black, .size = 34, .width = width, .align = Align::CENTER, .centred = true});
    // Long titles may shrink from 34 to 18 in steps of 2 to fit a height of 50.
    engine::fitText(*big, {.height = 50, .smallest = 18, .step = 2});
    timed_.push_back({big, event.t, t1, 0.5, 0.5});
    if (text(event, 1).empty()) return;
    Ref<Label> small = kit::label(timedLayer_, text(event, 1), screen_.centerX, y + 46,
                                  {.font = theme::font::semi,
                                   .size = 14,
                                   .color = looks::PINK,
                                   .width = width,
                                   .align = Align::CENTER,
                                   .centred = true});
    // The second line follows 0.3 s later and ends together with the title.
    timed_.push_back({small, event.t + 0.3, t1, 0.5, 0.5});
}

// Stands at the top of the screen, 26 below the upper bar's full height, whether or not the bars
// are closed. The stripe is 4 wide and the words start 12 from its left edge.
void FilmPlayer::lowerThird(const FilmEvent& event) {
    const double t1 = event.t + event.dur, y = screen_.top + grade_.barSize + 26, width = screen_.width - 60;
    timed_.push_back({kit::rect(timedLayer_, screen_.left + 16, y, 4, 40, looks::PINK), event.t, t1, 0.3, 0.4});
    timed_.push_back({kit::label(timedLayer_, text(event, 0), screen_.left + 28, y - 1,
                                 {.font = theme::font::black, .size = 15, .width = width}),
                      event.t, t1, 0.3, 0.4});
    // Without a second text the stripe and the first line stand alone.
    if (text(event, 1).empty()) return;
    timed_.push_back(
        {kit::label(timedLayer_, text(event, 1), screen_.left + 28, y + 20,
                    {.font = theme::font::semi, .size = 11, .color = Color{0.8, 0.82, 0.92}, .width = width}),
         event.t + 0.15, t1, 0.3, 0.4});
}

} // namespace game::saga::film
