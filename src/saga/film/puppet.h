// A person on the stage of a film, put together from the pictures of their portrait: breathes, blinks, speaks,
// walks, feels, turns away and holds things. All by the film's own time.
#pragma once

#include "engine/layers.h"
#include "saga/film/looks.h"
#include "saga/film/sets.h"

#include <functional>

namespace game::saga::film {

class Puppet {
public:
    struct Options {
        double size = 320; // half the screen's height
        std::string mood = "neutral";
        Color light = engine::WHITE; // in which the set bathes its people
    };
    Puppet(Group& parent, const looks::CastLook& look, const Options& options);
    ~Puppet();
    Puppet(const Puppet&) = delete;

    static constexpr double BELOW = 120; // so much of the figure is drawn under its feet
    Ref<Group> group;                    // stands on its origin

    void setMood(std::string_view mood);
    void talk(double until) { talkUntil_ = until; } // by `time`
    void gesture(std::string_view name, std::string_view argument = {}, double seconds = 0);
    void emote(std::string_view name);
    void hold(std::string_view prop, bool leftHand = false);
    void drop();
    void ring(); // the phone, if they hold one
    void setMoving(bool on) { walk_.target = on; }
    void face(double side) { side_ = side; } // to whom it speaks: -1 on the left, 1 on the right
    void light(const Edge& edge);            // along the outline, from behind
    void dim(double to) { dimmed_ = to; }    // out of the camera's focus
    void update(double seconds);
    double time() const { return time_; }

private:
    struct Layer {
        Ref<Image> image;
        std::string file;
        double turns = 0; // how far a turned head moves it
    };
    struct Eased {
        double rate, value = 0, target = 0;
        void step(double seconds) { value += (target - value) * std::min(1.0, seconds * rate); }
    };
    struct Gesture {
        std::string name;
        double t0, dur;
    };
    struct Drop {
        Ref<Object> object;
        enum Kind { FALL, PULSE, RISE, TWINKLE } kind;
        double x, y, driftX, driftY, since;
    };
    Layer& add(Group& parent, const std::string& file, Color tint = engine::WHITE, double turns = 0);
    void show(Layer& layer, const std::string& file);
    void showMouth(int mouth);
    void showEyes(int eyes);
    void showBrows(int brows);
    void fetchFaces();
    void drawForearm(Group& hand);
    void showBelow(int without = 0);
    void turnHead();
    void blinkAndTalk();
    void updateEmotes();
    void updateProp(double tone);
    void outline();

    looks::CastLook look_;
    double s_, u_; // a picture's pixel; the unit of motions
    const looks::Mood* mood_ = nullptr;
    Ref<Group> flip_, rig_, below_, belowRim_, props_, effects_, soon_;
    Ref<engine::TintedGroup> rims_[3], back_, body_, head_;
    std::vector<Layer> layers_;
    size_t lips_ = 0, eyes_ = 0, brows_ = 0;
    Color lit_;
    double dimmed_ = 1;
    double time_ = 0, talkUntil_ = 0, blinkAt_, blinkUntil_ = -1;
    bool talking_ = false, blinking_ = false;
    int mouth_ = -1;
    Eased walk_{6}, lean_{5}, slump_{3}, sit_{3}, fall_{3.5}, lookX_{6}, lookY_{6};
    double side_ = 0, shownTurn_ = 9;
    double turn_ = 0, turnFrom_ = 0, turnTo_ = 0, turnTime_ = 1;
    std::vector<Gesture> gestures_;
    std::vector<Drop> drops_;
    Ref<engine::TintedGroup> prop_;
    Ref<Image> shine_; // of the phone in it
    double ringUntil_ = 0;
    Edge edge_;
};

} // namespace game::saga::film
