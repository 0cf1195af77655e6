// Plays a story's scene as a film: takes one shot after the other from its runner, sets the stage, moves everything
// by the film's own time, and lets the player of the game decide.
#pragma once

#include "saga/film/camera.h"
#include "saga/film/clock.h"
#include "saga/film/compile.h"
#include "saga/film/grade.h"
#include "saga/film/mix.h"
#include "saga/film/overlay.h"
#include "saga/film/puppet.h"
#include "saga/film/subtitles.h"
#include "saga/runner.h"

#include <memory>

namespace game::saga::film {

class FilmPlayer {
public:
    struct Speaker {
        std::string name;
        looks::CastLook look;
    };
    struct Context {
        ScreenRect screen;
        Runner runner;
        Resolve resolve;
        std::function<void(const Json& effects)> apply;
        std::function<Speaker(const std::string& role)> speaker;
        std::function<void()> onFinish;
    };
    FilmPlayer(Group& parent, Context context);
    ~FilmPlayer();

    void start();
    void step(double seconds); // of real time since the last frame
    void pause(bool on);       // its sound too
    bool paused() const { return paused_; }
    void skipLine(); // or the pause before one
    void fastForward();
    bool choosing() const { return bool(decision_); }
    void choose(int option); // from 1
    bool finished() const { return done_; }
    double now() const { return clock_.now(); }

private:
    struct Actor {
        Speaker who;
        std::unique_ptr<Puppet> puppet;
        double moveUntil = 0;
        bool running = false, holds = false;
        std::optional<double> backstage; // comes later, from there: its pictures are fetched as the shot begins
    };
    struct Timed {
        Ref<Object> object;
        double t0, t1, fadeIn, fadeOut;
    };

    void next();
    void finish();
    void clearShot();
    void startShot(const Json& shot);
    void placeCamera();
    void tick(double seconds);
    double targetScale() const;
    void endSkip();
    void updateTimed();
    void showDecision(const std::vector<std::string>& options);
    void makeRoom(double seconds);

    void measureStage();
    void dressBackstage();
    void leaveBackstage();
    double positionX(const std::string& name) const;
    Actor& actor(const std::string& role);
    Actor* present(const std::string& role);
    void moveActor(Actor&, double x, double seconds, std::string_view ease = "inOutQuad");
    void faceEachOther();
    void arrange();

    // handlers.cpp: what cues do
    void dispatch(const FilmEvent&);
    void act(const FilmEvent&);
    void hold(Actor&, const std::string& prop, double x);
    void shoot(const FilmEvent&);
    void call(const FilmEvent&);
    void direct(const FilmEvent&);
    void beat(const FilmEvent&);
    void title(const FilmEvent&);
    void lowerThird(const FilmEvent&);
    void moveCamera(double FilmCamera::*what, double to, const FilmEvent&);

    Context context_;
    const ScreenRect screen_;
    Ref<Group> root_, cameraLayer_, timedLayer_, subLayer_, uiLayer_;
    FilmCamera camera_;
    FilmGrade grade_;
    PhoneOverlay phone_;
    Subtitles subtitles_;
    FilmMix mix_;
    TweenList tweens_;
    CompiledShot shot_;
    FilmClock<FilmEvent> clock_;
    Ref<Group> back_, fore_;
    Ref<engine::CoarseGroup> actorLayer_;
    std::unique_ptr<FilmSet> set_;
    std::map<std::string, Actor> actors_;
    std::vector<Timed> timed_;
    Ref<Group> decision_;
    size_t cards_ = 0;
    std::optional<double> skipUntil_, slowUntil_;
    double focus_ = 1;                              // on the people
    double feet_ = 0, figureSize_ = 0, spread_ = 1; // smaller and wider apart where three stand together
    double waited_ = 0;
    double calm_ = 0; // seconds in which no tap counts
    double scale_ = 1, slowScale_ = 1, freezeLeft_ = 0, dip_ = 0;
    bool started_ = false, fast_ = false, done_ = false, paused_ = false;
};

} // namespace game::saga::film
