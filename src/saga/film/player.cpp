/*
 * Plays a film shot by shot. next() asks the runner what comes: effects are applied at once, a
 * shot is compiled and started, a choice puts up cards, and anything else ends the film. step()
 * turns the time of a frame into film time and hands it in slices to tick(), which sends out the
 * events that are due and then moves people, set, phone and camera. At the end of a shot step()
 * calls next(); while cards are up it doesn't, and choose() goes on instead. Once done_ is set,
 * neither moves the film any more.
 */
#include "saga/film/player.h"

#include "engine/pace.h"
#include "engine/text.h"
#include "ui/kit.h"

#include <algorithm>
#include <set>

namespace game::saga::film {

using namespace ui;

namespace {

constexpr double SLICE = 0.1; // of film time at most, also while it runs fast
// Seconds of film for one real second: the picture creeps behind a decision and races while
// skipping.
constexpr double DECIDING = 0.2, FAST = 40, SKIPPING = 12;
constexpr double CALM = 0.6; // a tap so soon after the picture changed was meant for what was there before

Ref<Group> layer(Group& parent) { return parent.add<Group>(); }

// A key that is missing or holds something else than a number gives the default, so a shot may
// leave out what it doesn't need.
double number(const Json& record, const char* key, double otherwise) {
    auto found = record.find(key);
    return found != record.end() && found->is_number() ? found->get<double>() : otherwise;
}

} // namespace

// The layers are made from back to front: camera, timed things with the phone, subtitles, cards.
// timedLayer_ and subLayer_ are filled while phone_ and subtitles_ are initialised, so they have
// to be declared ahead of these, and grade_ too, whose barSize both read.
FilmPlayer::FilmPlayer(Group& parent, Context context)
    : context_(std::move(context)), screen_(context_.screen), root_(layer(parent)), cameraLayer_(layer(root_)),
      camera_(cameraLayer_, screen_), grade_(root_, screen_),
      phone_(*(timedLayer_ = layer(root_)), screen_, grade_.barSize),
      subtitles_(*(subLayer_ = layer(root_)), screen_, screen_.bottom - grade_.barSize - 12) {
    uiLayer_ = layer(root_);
    grade_.setBars(true);
    grade_.setVignette(0.85);
    grade_.setGrain(0.07);
}

// Sets done_ itself and doesn't call finish(), so a film that is dropped midway doesn't report its
// end.
FilmPlayer::~FilmPlayer() {
    done_ = true;
    if (root_) clearShot();
    if (root_) root_->remove();
}

void FilmPlayer::start() {
    calm_ = CALM;
    next();
}

void FilmPlayer::pause(bool on) {
    // The sound hears of a change only, not of a second pause(true).
    if (std::exchange(paused_, on) != on) mix_.pause(on);
}

// Effects take no time, so the loop goes on to the next action at once. Those of a replay were
// already applied and are passed over.
void FilmPlayer::next() {
    while (!done_) {
        RunnerAction action = context_.runner.advance();
        switch (action.op) {
        case RunnerAction::SHOT: return startShot(*action.shot);
        case RunnerAction::CHOICE: return showDecision(action.options);
        case RunnerAction::EFFECTS:
            if (!action.replay) context_.apply(*action.effects);
            break;
        default: return finish();
        }
    }
}

void FilmPlayer::finish() {
    // However often the end is reached, onFinish is called once.
    if (std::exchange(done_, true)) return;
    mix_.stopAll(0.6);
    context_.onFinish();
}

// People and set go before the layers they are drawn in. The tweens must go as well, since they
// carry the addresses of actors that no longer exist.
void FilmPlayer::clearShot() {
    actors_.clear();
    set_.reset();
    for (Ref<Group> group : {back_, Ref<Group>(actorLayer_), fore_})
        if (group) group->remove();
    for (const Timed& timed : timed_) timed.object->remove();
    timed_.clear();
    tweens_.clear();
    subtitles_.hide();
    phone_.clear();
}

void FilmPlayer::startShot(const Json& shot) {
    clearShot();
    shot_ = compile(shot, context_.resolve);
    clock_ = FilmClock<FilmEvent>(shot_.events);
    started_ = true;
    waited_ = 0;
    back_ = layer(camera_.root);
    actorLayer_ = camera_.root->add<engine::CoarseGroup>();
    actorLayer_->coarse = false;
    fore_ = layer(camera_.root);
    set_ = std::make_unique<FilmSet>(shot_.set, back_, fore_);
    // Has to come before step(0): the first events create people, and these take their size, feet
    // and places from it.
    measureStage();
    focus_ = 1;
    camera_.reset();
    camera_.setLayers(set_->layers);
    placeCamera();

    const std::string& enter = shot_.transition;
    if (enter == "dip" || enter == "dissolve")
        tweens_.add({.apply = [this](double value) { dip_ = value; },
                     .from = 1,
                     .to = 0,
                     .dur = enter == "dip" ? 0.9 : 0.5,
                     .ease = "outQuad"});
    // The tween hasn't run yet, and grade_ needs the black now.
    if (enter == "dip" || enter == "dissolve") dip_ = 1;
    if (enter == "whip") grade_.flash(engine::WHITE, 0.7);
    grade_.dip(dip_);
    skipUntil_.reset();
    slowUntil_.reset(); // its end was a time of the shot before
    // Sends out the events at time 0 and puts everything in its place without any time passing. A
    // shot without length ends in here and calls next(), which may finish the film; hence the
    // check that follows.
    step(0);
    if (!done_) dressBackstage();
}

// The start is set first, because the tweens read it as their origin. In "from", x and y are added
// to the place after reset(); in "to" they count from the screen's centre: with that at 195, a
// "to" of x = 30 ends at 225. What "to" doesn't name stays still.
void FilmPlayer::placeCamera() {
    const Json camera = shot_.camera.value_or(Json::object());
    camera_.sway = shot_.handheld.value_or(number(camera, "handheld", 0));
    const Json from = camera.value("from", Json::object()), to = camera.value("to", Json::object());
    camera_.x += number(from, "x", 0);
    camera_.y += number(from, "y", 0);
    camera_.zoom = number(from, "zoom", 1);
    camera_.roll = number(from, "roll", 0);
    struct Way {
        const char* name;
        double FilmCamera::*what;
        double origin;
    };
    const Way ways[] = {{"x", &FilmCamera::x, screen_.centerX},
                        {"y", &FilmCamera::y, screen_.centerY},
                        {"zoom", &FilmCamera::zoom, 0},
                        {"roll", &FilmCamera::roll, 0}};
    const std::string_view ease = curve(camera.value("ease", "inOutSine"));
    for (const Way& way : ways)
        if (to.contains(way.name))
            tweens_.add({.apply = [this, what = way.what](double value) { camera_.*what = value; },
                         .from = camera_.*way.what,
                         .to = way.origin + number(to, way.name, 0),
                         .dur = number(camera, "dur", shot_.duration),
                         .ease = ease,
                         .of = &(camera_.*way.what)});
}

// The first that applies wins: a decision slows down even a fast film, and haste goes before slow
// motion.
double FilmPlayer::targetScale() const {
    return decision_ ? DECIDING : fast_ ? FAST : skipUntil_ ? SKIPPING : slowUntil_ ? slowScale_ : 1;
}

void FilmPlayer::step(double seconds) {
    constexpr double LONGEST = 0.1; // a frame that comes late doesn't make the film jump
    if (done_) return;
    seconds = std::min(seconds, LONGEST);
    // Counted in real seconds, so that slow or fast film doesn't change how long taps are ignored.
    calm_ -= seconds;
    // A shot that rises from black waits there for its people's pictures.
    constexpr double PATIENCE = 1;
    // This ends after a second of waiting, so a picture that never arrives can't hold the film.
    // The step(0) from startShot() passes, as its seconds are 0.
    if (seconds > 0 && dip_ >= 1 && clock_.now() == 0 && !engine::frameComplete() && waited_ < PATIENCE) {
        waited_ += seconds;
        return;
    }
    makeRoom(seconds);
    const double target = targetScale();
    // Speeding up is immediate, slowing down is gradual: from 1 towards 0.2, a frame of 1/60
    // second gives 1 - 0.8 * 7 / 60 = 0.91.
    scale_ = scale_ < target ? target : scale_ + (target - scale_) * std::min(1.0, 7 * seconds);
    double left = seconds * scale_;
    if (freezeLeft_ > 0) {
        freezeLeft_ -= seconds;
        grade_.fadeFlash(seconds); // it lights the frozen picture and doesn't hide it
        // A freeze lasts in real seconds. tick(0) still runs below and draws the picture without
        // moving it on.
        left = 0;
        if (freezeLeft_ <= 0) grade_.frame(false);
    }
    if (!started_) return;
    do {
        const bool skips = bool(skipUntil_);
        // At 40 times the speed a frame of 1/60 second is 0.67 of film and becomes seven slices.
        // While skipping, a slice also ends where the skip does, so the line that follows isn't
        // cut; the 1e-6 makes sure that the loop gets on.
        const double slice = std::min({left, SLICE, skips ? std::max(1e-6, *skipUntil_ - clock_.now()) : SLICE});
        left -= slice;
        tick(slice);
        // The rest of this frame's haste is dropped.
        if (skips && !skipUntil_) break; // what follows begins at its beginning
    } while (left > 1e-9 && !done_ && !decision_ && clock_.now() < shot_.duration);
    if (done_ || decision_ || clock_.now() < shot_.duration) return;
    endSkip();
    next();
}

// At once: a short line that follows would be over before it was read.
void FilmPlayer::endSkip() {
    if (std::exchange(skipUntil_, std::nullopt)) scale_ = 1;
}

// The order matters. People take their real places before events read them, and events come before
// the tweens, so that a move that starts now already counts in this tick. Puppets get the edge
// light that the set had after its last update.
void FilmPlayer::tick(double seconds) {
    if (seconds > 0) leaveBackstage();
    clock_.advance(seconds, [this](const FilmEvent& event) { dispatch(event); });
    const double now = clock_.now();
    if (skipUntil_ && *skipUntil_ <= now) endSkip();
    if (slowUntil_ && *slowUntil_ <= now) slowUntil_.reset();
    tweens_.update(now);
    subtitles_.update(now);
    updateTimed();
    actorLayer_->coarse = focus_ < 0.99;
    for (auto& [role, actor] : actors_) {
        actor.puppet->setMoving(actor.running || now < actor.moveUntil);
        actor.puppet->light(set_->edge);
        actor.puppet->dim(focus_ * set_->tone);
        actor.puppet->update(seconds);
    }
    set_->update(seconds);
    phone_.update(seconds);
    camera_.update(seconds);
    grade_.dip(dip_);
    grade_.update(seconds);
}

void FilmPlayer::updateTimed() {
    const double now = clock_.now();
    std::erase_if(timed_, [&](const Timed& timed) {
        if (now >= timed.t1) {
            timed.object->remove();
            return true;
        }
        // The lesser of the two fades counts: something from 2 to 5 that comes in 0.5 and leaves
        // in 1 is at half strength at 2.25 and at 4.5.
        timed.object->alpha =
            std::clamp(std::min((now - timed.t0) / timed.fadeIn, (timed.t1 - now) / timed.fadeOut), 0.0, 1.0);
        return false;
    });
}

// ---- people

// Three who stand side by side at once would hide the middle one's face: the shot shows them from further away.
void FilmPlayer::measureStage() {
    std::set<std::string> there;
    size_t most = 0;
    for (const FilmEvent& event : shot_.events) {
        if (event.kind != verbs::Kind::ACTOR) continue;
        const std::string place = event.args.empty() || !event.args[0].is_string() ? "" : event.args[0];
        if (event.verb == "exit" || (event.verb == "enter" && place.starts_with("off")))
            there.erase(event.target);
        else if (event.verb == "enter" || event.verb == "walk_to" || event.verb == "run_to")
            there.insert(event.target);
        most = std::max(most, there.size());
    }
    const bool wide = most > 2;
    figureSize_ = std::min(screen_.height / 2, wide ? 0.77 * screen_.width : screen_.height);
    spread_ = wide ? 1.25 : 1;
    phone_.makeRoom(most > 0);
    // Above the lower bar: what is said stands before their waists, what they hold stays in sight.
    feet_ = screen_.bottom - grade_.barSize - 46;
}

// An unknown name means the middle. On a screen 390 wide from 0, left is at 105, or at 83 when the
// shot is wide.
double FilmPlayer::positionX(const std::string& name) const {
    const double part = name == "left"       ? 0.27
                        : name == "right"    ? 0.73
                        : name == "offleft"  ? -0.5 // with both sleeves
                        : name == "offright" ? 1.5
                                             : 0.5;
    return screen_.centerX + screen_.width * (part - 0.5) * spread_;
}

// Whoever comes later stands in the first picture, too faint to be seen: else their layers would be read in the
// middle of the shot, which stops for it. So does who comes with the next one, unless it rises from black.
void FilmPlayer::dressBackstage() {
    constexpr double UNSEEN = 0.004;
    for (auto& [role, actor] : actors_) actor.puppet->light(set_->edge);
    std::vector<FilmEvent> coming = shot_.events;
    if (const Json* next = context_.runner.upcoming()) {
        const CompiledShot soon = compile(*next, context_.resolve);
        // Other transitions start from black, where step() can wait for pictures.
        if (soon.transition == "cut" || soon.transition == "whip")
            coming.insert(coming.end(), soon.events.begin(), soon.events.end());
    }
    for (const FilmEvent& event : coming)
        if (event.kind == verbs::Kind::ACTOR) actor(event.target).puppet->light(set_->edge);
    for (auto& [role, actor] : actors_) {
        Group& group = *actor.puppet->group;
        // Who already stands in the picture stays there. The others keep their real place in
        // backstage until leaveBackstage() gives it back.
        if (group.x >= screen_.left && group.x <= screen_.right) continue;
        actor.backstage = group.x;
        group.x = screen_.centerX;
        group.alpha = UNSEEN;
    }
}

void FilmPlayer::leaveBackstage() {
    for (auto& [role, actor] : actors_)
        if (auto place = std::exchange(actor.backstage, std::nullopt)) {
            actor.puppet->group->x = *place;
            actor.puppet->group->alpha = 1;
        }
}

FilmPlayer::Actor* FilmPlayer::present(const std::string& role) {
    auto found = actors_.find(role);
    return found == actors_.end() ? nullptr : &found->second;
}

// Creates who isn't there yet, out of sight on the left; present() just looks. Any event that
// names a role can thus be the first.
FilmPlayer::Actor& FilmPlayer::actor(const std::string& role) {
    if (Actor* there = present(role)) return *there;
    Actor& actor = actors_[role];
    actor.who = context_.speaker(role);
    actor.puppet = std::make_unique<Puppet>(
        actorLayer_, actor.who.look,
        Puppet::Options{.size = figureSize_ * actor.who.look.scale, .light = set_->people});
    actor.puppet->group->x = positionX("offleft");
    actor.puppet->group->y = feet_;
    arrange();
    return actor;
}

// Who holds something stands in front, and before them who is smaller.
void FilmPlayer::arrange() {
    // The second pass goes over the first, so someone small ends up before someone who holds
    // something.
    for (auto& [role, actor] : actors_)
        if (actor.puppet && actor.holds) actor.puppet->group->toFront();
    for (auto& [role, actor] : actors_)
        if (actor.puppet && actor.who.look.scale < 1) actor.puppet->group->toFront();
}

// Starts from where the figure stands at this moment, so a new move doesn't jump. moveUntil tells
// tick() how long the figure counts as moving.
void FilmPlayer::moveActor(Actor& actor, double x, double seconds, std::string_view ease) {
    tweens_.add({.apply = [group = actor.puppet->group](double value) { group->x = value; },
                 .from = actor.puppet->group->x,
                 .to = x,
                 .t0 = clock_.now(),
                 .dur = seconds,
                 .ease = ease,
                 .of = &actor});
    actor.moveUntil = clock_.now() + seconds;
}

// Towards the others who are there.
void FilmPlayer::faceEachOther() {
    for (auto& [role, one] : actors_) {
        double others = 0, count = 0;
        for (auto& [name, other] : actors_) {
            const double x = other.puppet->group->x;
            if (&other == &one || x < screen_.left || x > screen_.right) continue;
            others += x, count++;
        }
        // The mean place of the others on the screen, less one's own, over 0.3 of the width: on
        // 390, someone 58.5 to the right gives 0.5, and from 117 on it is a full 1. Who is alone
        // looks ahead.
        const double way = count ? others / count - one.puppet->group->x : 0;
        one.puppet->face(std::clamp(way / (screen_.width * 0.3), -1.0, 1.0));
    }
}

// ---- decisions and haste

void FilmPlayer::showDecision(const std::vector<std::string>& options) {
    constexpr double HEIGHT = 58, GAP = 8;
    // Haste ends here, so that the film goes on at its usual pace after the choice.
    fast_ = false;
    skipUntil_.reset();
    mix_.duck(true);
    decision_ = uiLayer_->add<Group>();
    cards_ = options.size();
    calm_ = CALM;
    kit::rect(decision_, screen_.left, screen_.fullTop, screen_.width, screen_.fullHeight, Color{0, 0, 0, 0.45})
        ->takesTouches = false;
    double y = screen_.bottom - grade_.barSize - 18 - double(options.size()) * (HEIGHT + GAP);
    for (size_t i = 0; i < options.size(); i++, y += HEIGHT + GAP) {
        Ref<Group> card = decision_->add<Group>();
        const double x = screen_.left + 14, width = screen_.width - 28;
        Ref<Rect> ground = kit::surface(card, x, y, width, HEIGHT, {.radius = 16, .paint = Color{0.1, 0.1, 0.16}});
        Ref<Group> edge = card->add<Group>();
        edge->takesTouches = false;
        // The clip leaves 5 of a rounded shape 40 wide, so the coloured edge follows the card's
        // corners.
        edge->clip = engine::Box{x, y, 5, HEIGHT};
        kit::rect(edge, x, y, 40, HEIGHT, looks::PINK.withAlpha(0.95), 16);
        Ref<Label> text =
            kit::label(card, options[i], screen_.left + 34, y + HEIGHT / 2,
                       {.font = theme::font::bold, .size = 13, .width = screen_.width - 68, .anchorY = 0.5});
        engine::fitText(*text, {.height = HEIGHT - 10, .smallest = 10});
        kit::onTap(
            ground,
            [this, i] {
                // Cards count from 0, the runner's options from 1.
                if (calm_ <= 0) choose(int(i) + 1);
            },
            card);
    }
}

// The picture moves up behind the cards, as far as people are drawn below the waist: their faces stay in sight.
void FilmPlayer::makeRoom(double seconds) {
    constexpr double CARD = 35, RATE = 5;
    if (!decision_) return;
    // How far the figures reach below the lower bar's edge at this zoom; lifting further would
    // show where they are cut off. Three cards ask for 105, and with 80 to spare it is 80. The
    // inner max keeps the upper limit of clamp from falling below the lower, which isn't allowed.
    const double spare = (feet_ + Puppet::BELOW - camera_.y) * camera_.zoom - (screen_.height / 2 - grade_.barSize);
    const double lift = std::clamp(CARD * double(cards_), 0.0, std::max(0.0, spare));
    camera_.lift += (lift - camera_.lift) * std::min(1.0, RATE * seconds);
}

// The runner must know the choice before next() asks it to advance. calm_ starts anew, so a second
// tap doesn't skip the line that follows.
void FilmPlayer::choose(int option) {
    if (!decision_) return;
    decision_->remove();
    mix_.duck(false);
    calm_ = CALM;
    context_.runner.choose(option);
    next();
}

void FilmPlayer::skipLine() {
    constexpr double NEARLY = 0.05;
    if (!started_ || decision_ || done_ || calm_ > 0) return;
    const double now = clock_.now();
    skipUntil_ = shot_.duration;
    for (const SpokenLine& line : shot_.lines)
        if (line.t1 > now + NEARLY) {
            skipUntil_ = line.t0 > now ? line.t0 : line.t1;
            break;
        }
}

// Lasts across shots until the next decision clears it.
void FilmPlayer::fastForward() {
    if (!decision_) fast_ = true;
}

} // namespace game::saga::film
