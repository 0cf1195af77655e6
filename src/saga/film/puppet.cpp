/*
 * Builds a person from stacked pictures and moves them by the time passed to update(). The groups
 * are nested: the outer one is placed by the owner, flip_ mirrors, rig_ leans and falls, and body,
 * head and back hair move within it. Calls such as gesture(), hold(), emote() and light() mostly
 * store targets, start times or new objects; update() then adds up the offsets of all that is
 * going on, writes them to the groups, and lets the outlines follow. Faces change by swapping the
 * files of layers already in place.
 */
#include "saga/film/puppet.h"

#include "core/random.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "saga/film/props.h"
#include "ui/pose.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game::saga::film {

using namespace ui::avatar;
using std::numbers::pi;

namespace {

constexpr double TURNING = 0.6, BLINK = 0.12, EMOTE = 1.5, BEHIND = 0.42;
constexpr double HEAD_TILT = 2; // degrees towards whom it speaks to

double part(double seconds, double of) { return std::min(1.0, seconds / of); }

} // namespace

// Lengths in the pictures' own units are multiplied by s_, many movements by u_, which is twice as
// large: at a size of 400 they are 0.5 and 1. The random first blink keeps puppets made together
// from blinking in step.
Puppet::Puppet(Group& parent, const looks::CastLook& look, const Options& options)
    : look_(look), s_(options.size / 800), u_(options.size / 400), lit_(options.light),
      blinkAt_(1.5 + 2.5 * chance().fraction()) {
    group = parent.add<Group>();
    group->takesTouches = false;
    flip_ = group->add<Group>();
    rig_ = flip_->add<Group>();
    // Added before the parts, the rims lie behind them, and only what sticks out past a part's
    // edge is seen as light.
    for (auto& rim : rims_) {
        rim = rig_->add<engine::TintedGroup>();
        rim->blend = engine::Blend::ADD;
        rim->visible = false;
        rim->rim = 4;
    }
    // Here the loop's group hides the member of that name. The order is the drawing order: hair
    // behind, body, head, then props and effects over them.
    for (Ref<engine::TintedGroup>* group : {&back_, &body_, &head_}) {
        *group = rig_->add<engine::TintedGroup>();
        (*group)->tint = lit_;
    }
    props_ = rig_->add<Group>();
    effects_ = rig_->add<Group>();

    const AvatarLook& figure = look_.figure;
    const AvatarLook::Features& face = figure.look;
    const FacePictures pictures = facePictures(face, look_.sex);
    const Color skin = skinTint(face.skin);
    const std::string sex = std::to_string(look_.sex), hair = "hair/" + std::to_string(face.hair);
    add(back_, hair + "cb", face.hairTint, turning::BEHIND);
    add(back_, hair + "bb", engine::WHITE, turning::BEHIND);

    // The pictures end at the waist. Mirrored, they go on a little: seen when the bars close or the camera draws
    // back.
    below_ = body_->add<Group>();
    belowRim_ = rims_[1]->add<Group>();
    // Both groups must exist by now, since this sets the clip of each.
    showBelow();
    for (bool mirrored : {true, false}) {
        Group& to = mirrored ? *below_ : *body_;
        auto layer = [&](const std::string& file, Color tint = engine::WHITE) {
            if (Layer& made = add(to, file, tint); mirrored && made.image) made.image->yScale = -1;
        };
        layer("body/neckC", skin);
        layer("body/neckB");
        layer("body/bodyC" + sex, skin);
        layer("body/bodyB" + sex);
        layer("chest/" + sex + std::to_string(face.chest));
        layer("cloth/" + figure.clothesId);
        // A jewel for which ofJewel gives no turn belongs to the body and is added here, mirrored
        // copy included. The others go on the head further down, where they shift as it turns.
        for (const std::string& jewel : figure.jewelry)
            if (!turning::ofJewel(std::atoi(jewel.c_str()))) layer("jew/" + jewel);
    }

    add(head_, pictures.head + "C", skin);
    add(head_, pictures.head + "B");
    // The index of the first brow layer, noted before it is added. showBrows() counts on c and b
    // following in this order, showEyes() likewise on w, c and b from eyes_, so no layer may be
    // put in between.
    brows_ = layers_.size();
    add(head_, pictures.brows + "c", face.browsTint, turning::BROWS);
    add(head_, pictures.brows + "b", engine::WHITE, turning::BROWS);
    eyes_ = layers_.size();
    add(head_, pictures.eyes + "w", engine::WHITE, turning::EYES);
    add(head_, pictures.eyes + "c", face.iris, turning::EYES);
    add(head_, pictures.eyes + "b", engine::WHITE, turning::EYES);
    add(head_, pictures.nose, engine::WHITE, turning::NOSE);
    lips_ = layers_.size();
    add(head_, pictures.lips, engine::WHITE, turning::MOUTH);
    add(head_, pictures.beard + "c", face.beardTint, turning::BEARD);
    add(head_, pictures.beard + "b", engine::WHITE, turning::BEARD);
    add(head_, hair + "cf", face.hairTint, turning::FRINGE);
    add(head_, hair + "bf", engine::WHITE, turning::FRINGE);
    for (const std::string& jewel : figure.jewelry)
        if (auto turns = turning::ofJewel(std::atoi(jewel.c_str())))
            add(head_, "jew/" + jewel, engine::WHITE, *turns);

    // The outlines that light from behind draws.
    Ref<Group> parts[] = {back_, body_, head_};
    // Only direct pictures are taken: below_ is a group, so the cast skips it, and the body's
    // shapes are mirrored into belowRim_ here instead. Of the head, just the head itself and the
    // hair give a shape; eyes, nose and mouth lie inside the outline.
    for (int i = 0; i < 3; i++)
        for (size_t k = 0; k < parts[i]->count(); k++)
            if (auto* layer = dynamic_cast<Image*>(&parts[i]->child(k))) {
                bool outer = layer->file->find("/head") != std::string::npos ||
                             layer->file->find("hair/") != std::string::npos || i == 1;
                if (!outer || layer->file->find("chest/") != std::string::npos) continue;
                for (bool mirrored : {false, true}) {
                    if (mirrored && i != 1) continue;
                    Group& to = mirrored ? *belowRim_ : *rims_[i];
                    Ref<Image> shape = to.add<Image>(layer->file, layer->w, layer->h);
                    shape->x = layer->x;
                    shape->y = layer->y;
                    shape->anchorY = 1;
                    shape->yScale = mirrored ? -1 : 1;
                    shape->tint = engine::BLACK;
                    shape->filter = Image::Filter::INVERTED;
                }
            }

    // The mood comes first because fetchFaces() reads mood_. The update of zero seconds then puts
    // every part in place without removing the pictures just fetched.
    setMood(options.mood);
    fetchFaces();
    update(0);
}

// The mouths with which they will speak and the closed eyes, too faint to be seen: read in the first picture, since
// each would hold up a later one.
void Puppet::fetchFaces() {
    constexpr double UNSEEN = 0.004;
    soon_ = rig_->add<Group>();
    soon_->alpha = UNSEEN;
    AvatarLook::Features face = look_.figure.look;
    std::vector<std::string> files;
    // A 0 stands for the mood's resting mouth, which is on show already.
    for (int mouth : mood_->talk)
        if (mouth) files.push_back(looks::mouthPicture(face, look_.sex, mouth));
    face.eyes = looks::CLOSED_EYES;
    for (const char* part : {"w", "c", "b"}) files.push_back(facePictures(face, look_.sex).eyes + part);
    // unique() drops only neighbours that are equal, so the names have to be sorted first.
    std::ranges::sort(files);
    files.erase(std::ranges::unique(files).begin(), files.end());
    for (const std::string& file : files)
        if (Ref<Image> image =
                engine::addImage(soon_, "look/" + file + ".png", CANVAS_WIDTH * s_, CANVAS_HEIGHT * s_)) {
            image->anchorY = 1;
            image->x = (CANVAS_WIDTH / 2 - PIVOT_X) * s_;
        }
}

// Everything the puppet draws hangs below this group and goes with it.
Puppet::~Puppet() {
    if (group) group->remove();
}

// A missing picture still gets a hidden layer, so the offsets from brows_, eyes_ and lips_ hold
// for every look.
Puppet::Layer& Puppet::add(Group& parent, const std::string& file, Color tint, double turns) {
    Layer layer{.file = "look/" + file + ".png", .turns = turns};
    // Some parts have no picture, such as the hair behind a shaven head.
    layer.image = engine::addImage(parent, layer.file, CANVAS_WIDTH * s_, CANVAS_HEIGHT * s_);
    if (!layer.image) {
        layer.image = parent.add<Image>("", CANVAS_WIDTH * s_, CANVAS_HEIGHT * s_);
        layer.image->visible = false;
    }
    // Pictures of the head are moved down by as much as update() moves the head's group up. At
    // rest the two cancel out and head and body fit as drawn, yet the head rotates about the pivot
    // and not about the feet.
    const bool head = &parent == back_.get() || &parent == head_.get();
    layer.image->anchorY = 1;
    layer.image->x = (CANVAS_WIDTH / 2 - PIVOT_X) * s_; // the face's middle stands over the feet
    layer.image->y = head ? (CANVAS_HEIGHT - PIVOT_Y) * s_ : 0;
    layer.image->tint = tint;
    layers_.push_back(layer);
    return layers_.back();
}

void Puppet::show(Layer& layer, const std::string& file) {
    std::string path = "look/" + file + ".png";
    // Blinking and talking ask for the same picture again and again; the file is set only when it
    // differs.
    if (layer.file == path) return;
    layer.file = path;
    layer.image->file = path;
}

void Puppet::showMouth(int mouth) {
    if (mouth_ == mouth) return;
    mouth_ = mouth;
    // Jaw, beard and lipstick stay the person's own.
    show(layers_[lips_], looks::mouthPicture(look_.figure.look, look_.sex, mouth));
}

// 0 means the person's own eyes. The features are changed in a copy, so the look itself stays as
// it was.
void Puppet::showEyes(int eyes) {
    AvatarLook::Features face = look_.figure.look;
    if (eyes) face.eyes = eyes;
    const std::string file = facePictures(face, look_.sex).eyes;
    const char* parts[] = {"w", "c", "b"};
    for (size_t i = 0; i < 3; i++) show(layers_[eyes_ + i], file + parts[i]);
}

void Puppet::showBrows(int brows) {
    AvatarLook::Features face = look_.figure.look;
    if (brows) face.brows = brows;
    const std::string file = facePictures(face, look_.sex).brows;
    show(layers_[brows_], file + "c");
    show(layers_[brows_ + 1], file + "b");
}

// Moods are told apart by address and the pointer is kept, so what moodOf() returns must outlive
// the puppet.
void Puppet::setMood(std::string_view name) {
    const looks::Mood& mood = looks::moodOf(name);
    if (mood_ == &mood) return;
    mood_ = &mood;
    showMouth(mood.mouth);
    showEyes(mood.eyes);
    showBrows(mood.brows);
}

// There are two kinds. The timed ones are queued with their start, may overlap and end by
// themselves; seconds above 0 replaces the usual duration. The rest set a target that is eased
// towards and held until another call changes it, as "stand" does for sitting, slumping, leaning
// and falling. A name that is not known does nothing.
void Puppet::gesture(std::string_view name, std::string_view argument, double seconds) {
    static const std::pair<std::string_view, double> TIMED[] = {{"nod", 0.7},  {"shake", 0.9},  {"shrug", 0.9},
                                                                {"tilt", 0.8}, {"flinch", 0.5}, {"tremble", 1.5},
                                                                {"jump", 0.6}, {"stagger", 0.8}};
    for (const auto& [timed, usual] : TIMED)
        if (name == timed) gestures_.push_back({std::string(name), time_, seconds > 0 ? seconds : usual});
    if (name == "lean_in") lean_.target = 1;
    if (name == "lean_back") lean_.target = -0.6;
    if (name == "slump") slump_.target = 1;
    if (name == "sit") sit_.target = 1;
    if (name == "fall") {
        fall_.target = 1;
        group->toFront(); // else the others hide all but an arm
    }
    if (name == "stand") sit_.target = slump_.target = lean_.target = fall_.target = 0;
    if (name == "turn_away" || name == "turn_back") {
        // It starts from the present state, so a turn broken off halfway goes back from 0.5
        // without a jump.
        turnFrom_ = turn_;
        turnTo_ = name == "turn_away";
        turnTime_ = 0;
    }
    if (name == "look") {
        // Each look sets both axes: "up" after "left" brings the eyes back to the middle sideways.
        lookX_.target = argument == "left" ? -1 : argument == "right" ? 1 : 0;
        lookY_.target = argument == "up" ? -1 : argument == "down" ? 1 : 0;
    }
    if (name == "emote") emote(argument);
}

// Without the arm on one side: -1 for the left one, 1 for the right one.
void Puppet::showBelow(int without) {
    constexpr double SIDE = CANVAS_WIDTH / 2;
    const double waist = look_.sex == 2 ? 145 : 172;
    const double left = without < 0 ? waist : SIDE, right = without > 0 ? waist : SIDE;
    // Only the mirrored part below the picture's end is cut, and its outline with it. With the
    // right arm gone and sex 2, it reaches to 145 on the right instead of half the canvas, so no
    // hanging arm shows beside the raised one.
    for (Ref<Group>& part : {std::ref(below_), std::ref(belowRim_)})
        part->clip = engine::Box{-left * s_, -1, (left + right) * s_, BELOW + 1};
}

void Puppet::hold(std::string_view name, bool leftHand) {
    // One prop at a time. drop() also brings both lower arms back, so it has to run before one of
    // them is hidden.
    drop();
    showBelow(leftHand ? -1 : 1);
    prop_ = props_->add<engine::TintedGroup>();
    prop_->tint = lit_;
    prop_->x = (leftHand ? -70 : 70) * s_;
    // The hand is drawn once, as a right one; the left is its mirror image.
    prop_->xScale = leftHand ? -1 : 1;
    prop_->y = -230 * s_;
    const Color skin = skinTint(look_.figure.look.skin);
    // From back to front: palm, forearm, prop, fingers. In another order the prop would lie on top
    // of the hand or vanish behind it.
    props::palm(prop_, s_, skin);
    drawForearm(prop_);
    props::draw(prop_, name, s_);
    props::fingers(prop_, s_, skin);
    if (name != "phone") return;
    constexpr double REACH = 190;
    // The glow is a sibling of the prop, not its child: it escapes the prop's tint and stays still
    // while the phone shakes. For other props shine_ stays empty, and ring() does nothing.
    shine_ = props_->add<Image>("images/film/glow.png", 2 * REACH * s_, 2 * REACH * s_);
    shine_->x = prop_->x;
    shine_->y = prop_->y;
    shine_->tint = Color{0.45, 0.75, 1};
    shine_->blend = engine::Blend::ADD;
    shine_->alpha = 0;
}

// From the elbow, at the lower end of the picture, to the hand. Sleeves that are longer than to the elbow reach the
// lowest rows of their pictures: these, end to end, clothe it; of shorter ones there is nothing.
void Puppet::drawForearm(Group& hand) {
    constexpr double WRIST_X = 4, WRIST_Y = 77, ELBOW_Y = 240, BARE = 52, ROWS = 16, SEAM = 2, HEM = 3.5;
    const double sleeve = look_.sex == 2 ? -184.5 : -213, wide = look_.sex == 2 ? 61 : 64; // as it hangs
    // The elbow lies as far to this side as the sleeve hangs on the other. For sex 2: 70 + 4 +
    // 110.5 = 184.5. With dy = 163 the arm is about 196.9 long and turned by about -34 degrees;
    // down its own y axis then leads from wrist to elbow.
    const double dx = -sleeve - 70 - WRIST_X, dy = ELBOW_Y - WRIST_Y, length = std::hypot(dx, dy);
    Ref<Group> arm = hand.add<Group>();
    arm->x = WRIST_X * s_;
    arm->y = WRIST_Y * s_;
    arm->rotation = -std::atan2(dx, dy) * 180 / pi;
    props::forearm(arm, s_, BARE, length, skinTint(look_.figure.look.skin));
    // Shows a strip of the sleeve's lowest rows, with the sleeve's middle moved to x = 0. A plain
    // strip runs from 18 rows above the picture's end at its top to 2 above it at y = 16; a
    // mirrored one starts at 2 and is back at 18 there. Put in turns, they meet in the same row,
    // so the cloth has no visible break.
    auto piece = [&](double top, bool mirrored, double wide, double high, Color tint) {
        Ref<Group> rows = arm->add<Group>();
        rows->kept = true; // all share a few small pictures
        rows->y = top * s_;
        rows->clip = engine::Box{-wide / 2 * s_, 0, wide * s_, high * s_};
        Ref<Image> cloth = engine::addImage(rows, "look/cloth/" + look_.figure.clothesId + ".png",
                                            CANVAS_WIDTH * s_, CANVAS_HEIGHT * s_);
        // Without a picture of the clothes the arm stays bare.
        if (!cloth) return;
        cloth->anchorY = 1;
        cloth->x = (CANVAS_WIDTH / 2 - PIVOT_X - sleeve) * s_;
        cloth->y = (mirrored ? -SEAM : ROWS + SEAM) * s_;
        cloth->yScale = mirrored ? -1 : 1;
        cloth->tint = tint;
    };
    auto sleeved = [&](double hem, Color tint) {
        constexpr double STEP = 2;
        const double radius = wide / 2 + hem; // of the elbow
        // Rounds the elbow with strips 2 apart, from the farthest inwards, each as wide as the
        // circle at its y. With a radius of 34 the first has y = 32 and is about 23 wide. y stays
        // below the radius, so the root is never taken of a negative number.
        for (double y = STEP * std::ceil(radius / STEP - 1); y > 0; y -= STEP)
            piece(length + y - STEP, false, 2 * std::sqrt(radius * radius - y * y), STEP + SEAM, tint);
        piece(-hem, false, 2 * radius, hem + SEAM, tint);
        // Each strip is SEAM higher than its step, and the next one covers the surplus, so no gap
        // opens between them. A length of 196.9 takes 13 strips, the last with 4.9 left to cover.
        for (int i = 0; i * ROWS < length; i++)
            piece(i * ROWS, i % 2, 2 * radius, std::min(ROWS, length - i * ROWS) + SEAM, tint);
    };
    // The black sleeve is wider by HEM all around and must come first; the white one on top leaves
    // it as an outline.
    sleeved(HEM, engine::BLACK);
    sleeved(0, engine::WHITE);
}

// The references aren't reset here: later checks of prop_ and shine_ count on their being empty
// once the object is removed.
void Puppet::drop() {
    if (prop_) prop_->remove();
    if (shine_) shine_->remove();
    showBelow();
}

void Puppet::ring() {
    constexpr double AS_LONG_AS_ITS_SOUND = 0.9;
    if (shine_) ringUntil_ = time_ + AS_LONG_AS_ITS_SOUND;
}

void Puppet::updateProp(double tone) {
    if (!prop_) return;
    prop_->tint = Color{lit_.r * tone, lit_.g * tone, lit_.b * tone};
    if (!shine_) return;
    const bool rings = time_ < ringUntil_;
    shine_->alpha = rings ? 0.75 + 0.25 * std::sin(18 * time_) : 0;
    // The glow's x serves as the resting place, so the shaking never adds up and the phone ends
    // exactly where it was.
    prop_->x = shine_->x + (rings ? 2.2 * u_ * std::sin(70 * time_) : 0);
}

void Puppet::emote(std::string_view name) {
    // Takes a place in the picture's coordinates and turns it into one relative to the feet. The
    // start is stored beside the drift, since updateEmotes() computes each position from it
    // afresh.
    auto add = [&](Ref<Object> object, Drop::Kind kind, double px, double py, double driftX, double driftY) {
        object->x = (px - PIVOT_X) * s_;
        object->y = (py - CANVAS_HEIGHT) * s_;
        drops_.push_back({object, kind, object->x, object->y, driftX * s_, driftY * s_, time_});
    };
    auto drop = [&](double radius, Color color) {
        Ref<Group> tear = effects_->add<Group>();
        // The tip's lower corners lie on the circle's edge (0.86² + 0.5² is about 1), so triangle
        // and circle join into one drop.
        Ref<engine::Polygon> tip =
            tear->add<engine::Polygon>(std::vector<engine::Point>{{0, -2.1 * radius * s_},
                                                                  {0.86 * radius * s_, -0.5 * radius * s_},
                                                                  {-0.86 * radius * s_, -0.5 * radius * s_}});
        Ref<Circle> round = tear->add<Circle>(radius * s_);
        tip->fill = round->fill = color;
        Ref<Circle> glint = tear->add<Circle>(radius * 0.3 * s_);
        glint->x = -0.35 * radius * s_;
        glint->fill = Color{1, 1, 1, 0.8};
        return tear;
    };
    if (name == "cry")
        for (double x : {290, 408}) add(drop(12, {0.55, 0.8, 1, 0.9}), Drop::FALL, x, 540, 0, 140);
    if (name == "sweat") add(drop(14, {0.6, 0.85, 1, 0.95}), Drop::FALL, 467, 420, 16, 120);
    if (name == "anger")
        for (double turn : {20, 110}) {
            Ref<Rect> bar = effects_->add<Rect>(44 * s_, 9 * s_, 4 * s_);
            bar->fill = Color{0.9, 0.12, 0.15};
            bar->rotation = turn;
            add(bar, Drop::PULSE, 441, 372, 0, 0);
        }
    if (name == "shock") {
        Ref<Label> mark =
            effects_->add<Label>("!", engine::TextStyle{.font = ui::theme::font::black, .size = 102.4 * s_});
        mark->fill = Color{1, 0.9, 0.3};
        add(mark, Drop::RISE, PIVOT_X, 250, 0, -26);
    }
    if (name == "sparkle")
        for (int i = 0; i < 4; i++) {
            Ref<Rect> star = effects_->add<Rect>(26 * s_, 26 * s_);
            star->fill = Color{1, 0.95, 0.5};
            star->rotation = 45;
            add(star, Drop::TWINKLE, 214 + 90 * i, i % 2 ? 330 : 410, 0, -20);
        }
}

void Puppet::updateEmotes() {
    // q is the share of EMOTE that has passed. At 1 the object and its entry go together. Falling
    // and rising ones fade slowly at first: halfway, 1 - 0.25 = 0.75 is left.
    std::erase_if(drops_, [&](Drop& drop) {
        const double q = (time_ - drop.since) / EMOTE;
        if (q >= 1) {
            drop.object->remove();
            return true;
        }
        drop.object->x = drop.x + drop.driftX * q;
        drop.object->y = drop.y + drop.driftY * q;
        if (drop.kind == Drop::PULSE) {
            drop.object->alpha = 0.4 + 0.6 * std::abs(std::sin(12 * q));
            drop.object->xScale = 1 + 0.2 * std::sin(12 * q);
        } else if (drop.kind == Drop::TWINKLE) {
            drop.object->alpha = std::sin(pi * q);
            drop.object->xScale = drop.object->yScale = 0.4 + q;
        } else {
            drop.object->alpha = 1 - q * q;
        }
        return false;
    });
}

void Puppet::light(const Edge& edge) {
    edge_ = edge;
    outline();
}

void Puppet::outline() {
    constexpr double WIDTH = 1.5;
    constexpr double BESIDE = 40; // a lamp so far to the side lights only that one
    // A lamp 10 to the right gives 10 / 40 = 0.25, one at 40 or more the full 1. The puppet's own
    // x counts, so the lit side changes as it walks past the lamp.
    const double side = edge_.lamp ? std::clamp((*edge_.lamp - group->x) / BESIDE, -1.0, 1.0) : edge_.side;
    Ref<Group> parts[] = {back_, body_, head_};
    for (int i = 0; i < 3; i++) {
        rims_[i]->visible = edge_.alpha > 0.01;
        rims_[i]->alpha = std::min(1.0, edge_.alpha) * dimmed_;
        rims_[i]->tint = edge_.color;
        // In a mirrored figure x runs the other way; the sign keeps the light on the same side of
        // the screen.
        rims_[i]->x = parts[i]->x + side * WIDTH * (flip_->xScale < 0 ? -1 : 1);
        rims_[i]->y = parts[i]->y - WIDTH * 0.5;
        rims_[i]->rotation = parts[i]->rotation;
        rims_[i]->yScale = parts[i]->yScale;
    }
}

// In few steps: each is a new picture of the head.
void Puppet::turnHead() {
    constexpr double STEPS = 3;
    // Uses the target of the look, not its eased value, so the pictures change once and not at
    // every step on the way. With side_ at 1, 0.7 * 3 = 2.1 is rounded to 2, a turn of 2/3.
    const double turn = std::round(std::clamp(side_ * 0.7 + lookX_.target, -1.0, 1.0) * STEPS) / STEPS;
    if (turn == shownTurn_) return;
    shownTurn_ = turn;
    // Each part shifts by its own amount, which makes the flat face seem to turn; layers with 0
    // stay.
    for (Layer& layer : layers_)
        if (layer.turns != 0) layer.image->x = (CANVAS_WIDTH / 2 - PIVOT_X + turn * layer.turns) * s_;
}

void Puppet::blinkAndTalk() {
    if (!blinking_ && time_ >= blinkAt_) {
        blinking_ = true;
        blinkUntil_ = time_ + BLINK;
        blinkAt_ = time_ + 2 + 3.5 * chance().fraction();
        showEyes(looks::CLOSED_EYES);
    } else if (blinking_ && time_ >= blinkUntil_) {
        blinking_ = false;
        showEyes(mood_->eyes);
    }
    if (time_ < talkUntil_) {
        talking_ = true;
        // Eight mouths a second. The list must not be empty, or this divides by zero.
        int frame = mood_->talk[size_t(8 * time_) % mood_->talk.size()];
        showMouth(frame ? frame : mood_->mouth);
    } else if (talking_) {
        talking_ = false;
        showMouth(mood_->mouth);
    }
}

void Puppet::update(double seconds) {
    time_ += seconds;
    // The first step with real time means that the faint pictures have had their turn.
    if (seconds > 0 && soon_) soon_->remove();
    const double t = time_, u = u_, breath = std::sin(2.1 * t);
    // The offsets begin with breathing and swaying; everything below adds to them, and the groups
    // are written only at the end. So a nod while walking or slumping keeps both movements.
    double bodyY = 0, bodyS = 0.011 * breath, headY = 1.6 * u * breath, headRot = 0.9 * std::sin(0.7 * t);
    double headX = 1.4 * u * std::sin(0.9 * t), rigX = 0, rigY = 0, rigRot = 0;

    for (Eased* eased : {&walk_, &lean_, &slump_, &sit_, &fall_, &lookX_, &lookY_}) eased->step(seconds);
    if (walk_.value > 0.02) {
        const double w = std::sin(9 * t);
        rigY -= 7 * u * std::abs(w) * walk_.value;
        rigRot += 1.6 * w * walk_.value;
        headRot -= 1.2 * w * walk_.value;
    }
    headY += 22 * u * slump_.value + 8 * u * lean_.value + 8 * u * lookY_.value;
    headRot += 6 * slump_.value + HEAD_TILT * side_;
    bodyS -= 0.03 * slump_.value;
    rigY += 70 * u * sit_.value + 62 * u * fall_.value;
    rigRot += 82 * fall_.value;
    rigX -= 50 * u * fall_.value;
    headX += 11 * u * lookX_.value;

    // The predicate also applies the gesture. It runs once for each entry, so no gesture counts
    // twice in a step.
    std::erase_if(gestures_, [&](const Gesture& gesture) {
        double p = (t - gesture.t0) / gesture.dur;
        if (p >= 1) return true;
        p = std::max(0.0, p);
        const std::string& name = gesture.name;
        if (name == "nod") {
            // The square gives two dips in one period, the second weaker: about 8.3 at p = 0.25
            // and 7.0 at 0.75.
            const double down = std::sin(2 * pi * p);
            headY += 9 * down * down * (1 - 0.3 * p);
            headRot += 2.5 * down;
        } else if (name == "shake") {
            headRot += 8 * std::sin(4 * pi * p) * (1 - p);
        } else if (name == "shrug") {
            const double k = std::sin(pi * p);
            bodyY -= 9 * k, headY -= 5 * k, bodyS += 0.012 * k;
        } else if (name == "tilt") {
            headRot += 9 * std::sin(pi * p);
        } else if (name == "flinch") {
            // Strongest at once and then easing off, unlike the sine curves, which start from
            // nothing.
            const double k = (1 - p) * (1 - p);
            bodyS -= 0.05 * k, headY += 8 * k, headRot -= 5 * k, rigX -= 6 * k;
        } else if (name == "tremble") {
            rigX += 2.2 * std::sin(90 * p);
            headRot += 1.4 * std::sin(70 * p + 1);
        } else if (name == "jump") {
            rigY -= 34 * std::sin(pi * p);
        } else if (name == "stagger") {
            rigX += 16 * std::sin(2 * pi * p) * (1 - p);
            rigRot += 7 * std::sin(2 * pi * p) * (1 - p);
        }
        return false;
    });

    if (turnTime_ < TURNING) {
        turnTime_ += seconds;
        turn_ = turnFrom_ + (turnTo_ - turnFrom_) * part(turnTime_, TURNING);
    }
    // Through the cosine the figure narrows to a line at 0.5 and widens again mirrored. The darker
    // shade for the back sets in at that moment, when its jump can't be seen.
    flip_->xScale = turn_ <= 0.001 ? 1 : turn_ >= 0.999 ? -1 : std::cos(pi * turn_);
    const double tone = (turn_ > 0.5 ? BEHIND : 1) * dimmed_; // seen from behind, in their own shadow
    for (Ref<engine::TintedGroup> part : {back_, body_, head_})
        part->tint = Color{lit_.r * tone, lit_.g * tone, lit_.b * tone};
    updateProp(tone);

    blinkAndTalk();
    turnHead();

    rig_->xScale = rig_->yScale = 1 + 0.07 * lean_.value;
    rig_->x = rigX;
    rig_->y = rigY;
    rig_->rotation = rigRot;
    body_->y = bodyY;
    body_->yScale = 1 + bodyS;
    head_->x = headX;
    // The shrug's bodyY is added here too, so the head rises with the shoulders. The back hair
    // then copies the head's place and rotation, or it would come loose.
    head_->y = (PIVOT_Y - CANVAS_HEIGHT) * s_ + headY + bodyY;
    head_->rotation = headRot;
    back_->x = head_->x;
    back_->y = head_->y;
    back_->rotation = headRot;
    // Must follow the lines above, since the rims copy the place, rotation and stretch that the
    // parts were just given.
    outline();
    updateEmotes();
}

} // namespace game::saga::film
