// A story's scene, played as a film. HOME enters it while a scene waits, the story's own screen to see one again.
#include "core/db/connection.h"
#include "core/db/transaction.h"
#include "engine/pace.h"
#include "engine/text.h"
#include "engine/time.h"
#include "saga/cast.h"
#include "saga/director.h"
#include "saga/film/player.h"
#include "saga/scenes.h"
#include "saga/store.h"
#include "ui/kit.h"
#include "ui/scene.h"

namespace game::saga {

using namespace ui;

// Draws a script through a FilmPlayer and keeps its results in memory until the scene ends. create
// sets up the host, the player, the curtain and the controls; from then on the frame callback
// moves the film on, the player calls back into apply and speaker, and finish writes flags_ and
// effects_ and leaves. A replay plays the same way, but finish writes nothing for it.
class Film : public Scene {
    void create(const Params& params) override {
        const theme::ScreenRect screen = theme::screen(true);
        scene_ = params["scene"].text();
        replay_ = params["replay"].truth();
        back_ = params["back"].text("home");
        kit::rect(view(), screen.left, screen.top, screen.width, screen.height, engine::BLACK);
        const scenes::Script* script = saga::scenes::get(scene_);
        // An unknown scene is finished at once, before there is a player. Outside a replay it is
        // still marked as seen and completed, and the screen passes on to back_.
        if (!script) return finish();

        host_ = store::host(db(), who(), globals.L, replay_);
        me_ = avatar::load(db(), who());
        // Whatever is not 2 counts as 1, so sex_ holds one of the two values.
        sex_ = db().value<int>("SELECT sex FROM data WHERE who = ?", who()) == 2 ? 2 : 1;
        // The runner gets this copy, not host_ itself. Its resolve and get go through `this` to
        // the host_ of the moment, so when apply makes host_ anew, a runner that is already
        // playing sees the new names.
        StoryHost host = host_;
        host.resolve = [this](const scenes::Script& text) { return host_.resolve(text); };
        // What the scene has decided goes before what is stored. An entry without a value counts
        // too: if a flag is stored as "1" and the scene clears it, flags_ holds none for it and
        // the scene reads none, not "1".
        host.get = [this](const std::string& flag) {
            auto decided = flags_.find(flag);
            return decided == flags_.end() ? host_.get(flag) : decided->second;
        };
        // Kept in memory until finish. A flag that is set twice keeps its last value.
        host.set = [this](const std::string& flag, const std::optional<std::string>& value) {
            flags_[flag] = value;
        };
        player_ = std::make_unique<film::FilmPlayer>(
            view(), film::FilmPlayer::Context{.screen = screen,
                                              .runner = Runner(scene_, *script, host),
                                              .resolve = host.resolve,
                                              .apply = [this](const scenes::Script& effects) { apply(effects); },
                                              .speaker = [this](const std::string& role) { return speaker(role); },
                                              .onFinish = [this] { finish(); }});
        player_->start();
        curtain_ = kit::rect(view(), screen.left, screen.top, screen.width, screen.height, engine::BLACK);
        addControls(screen);
        before_ = engine::clock::running();
        engine::eachFrame([this](double) {
            // before_ moves on ahead of the early returns below, so the time of a paused frame is
            // dropped and not handed to the player in one leap when the film resumes.
            const double now = engine::clock::running(), passed = now - std::exchange(before_, now);
            // finish can also be reached between two frames, for instance from a tap, so this is
            // asked before the player is touched.
            if (finished_) return false;
            player_->pause(!engine::watched());
            if (player_->paused()) return true;
            if (curtain_) {
                waited_ += passed;
                // On the first frame that counts, waited_ was 0 and now equals passed, so the
                // curtain stays for at least that one. With frames of 16 ms: 16 == 16 waits; then
                // 32 != 16, and the curtain goes as soon as the frame is complete, or once
                // LONGEST_WAIT is reached.
                if (waited_ == passed || (!engine::frameComplete() && waited_ < LONGEST_WAIT)) return true;
                curtain_->remove();
            }
            // The clock counts milliseconds, the player seconds.
            player_->step(passed / 1000);
            // Asked again because the step itself may have ended the scene through onFinish.
            return !finished_;
        });
    }

    // A game that is closed in the middle begins the scene anew, so what it changes is written at its end. Only who
    // was cast is known at once; they keep their role.
    void apply(const scenes::Script& effects) {
        // A cast effect is stored alone, as a list of one; the others queue in effects_ in the
        // order in which they came, which is the order finish hands them on.
        for (const scenes::Script& effect : effects)
            if (effect.value("op", "") == "cast")
                store::apply(db(), who(), scenes::Script::array({effect}));
            else
                effects_.push_back(effect);
        // The host's resolve holds the tokens that were read when it was made, so a role cast just
        // now would be missing from the texts without a new one.
        host_ = store::host(db(), who(), globals.L, replay_);
    }

    film::FilmPlayer::Speaker speaker(const std::string& role) {
        const cast::StorySpeaker who = cast::speaker(db(), this->who(), role, globals.L);
        film::FilmPlayer::Speaker speaker{.name = who.name};
        // The player is drawn with their own avatar if one was loaded. Without it they fall
        // through to the same path as everybody else: an invented look first, then one made from
        // the name.
        if (who.player && me_)
            speaker.look = {.sex = sex_, .figure = *me_};
        else if (const looks::CastLook* look = looks::invented(who.look))
            speaker.look = *look;
        else
            speaker.look = looks::forName(who.look);
        return speaker;
    }

    // A tap hurries the line that is spoken; SKIP asks once more.
    void addControls(const theme::ScreenRect& screen) {
        constexpr double WIDTH = 80, HEIGHT = 44, ASKS = 2000;
        // Almost transparent, it lies over the whole screen to take the taps.
        Ref<Rect> anywhere =
            kit::rect(view(), screen.left, screen.top, screen.width, screen.height, Color{0, 0, 0, 0.01});
        anywhere->onTap([this](const engine::Tap&) {
            // While a choice is open the tap is answered with false and no line is skipped.
            if (!player_ || player_->choosing()) return false;
            player_->skipLine();
            return true;
        });
        Ref<Label> skip = kit::label(view(), " ", screen.right - 16, screen.top + 22,
                                     {.font = theme::font::black,
                                      .size = 11,
                                      .color = Color{0.85, 0.85, 0.9},
                                      .anchorX = 1,
                                      .anchorY = 0.5});
        skip->text = "SKIP"; // the same in every language
        kit::tapArea(view(), screen.right - WIDTH, screen.top, WIDTH, HEIGHT, [this, skip] {
            // The old timer goes first, else it could disarm a question that was asked after it.
            engine::cancel(asking_);
            // The exchange reads the old state and flips it. First tap: armed_ was false, becomes
            // true, and the label asks. Second tap within 2000 ms: it was true, becomes false, and
            // the film runs ahead. If the second tap doesn't come, the timer disarms it and the
            // next tap asks again.
            if (std::exchange(armed_, !armed_)) {
                skip->text = "SKIP";
                player_->fastForward();
                return;
            }
            skip->text = "SKIP?";
            asking_ = engine::after(ASKS, [this, skip] {
                armed_ = false;
                skip->text = "SKIP";
            });
        });
    }

    void finish() {
        // The first call wins; a later one would write the effects twice and leave twice.
        if (std::exchange(finished_, true)) return;
        if (!replay_)
            db::transaction::run(db(), [this] {
                // One transaction holds the flags, the effects, the seen mark and the step of the
                // chapter, so that they are stored together. A flag without a value is deleted by
                // store::set.
                for (const auto& [flag, value] : flags_) store::set(db(), who(), flag, value);
                if (!effects_.empty()) store::apply(db(), who(), effects_);
                store::markSeen(db(), who(), scene_);
                director::complete(db(), who());
            });
        // finish may be running inside create or inside the player's own step. Leaving a moment
        // later lets that call return before destroy drops the player.
        engine::after(1, [this] { leaveTo(back_); });
    }

    void destroy() override {
        player_.reset();
        smooth_.reset();
    }

    static constexpr double LONGEST_WAIT = 2000;
    // Made together with the scene and held until destroy.
    std::optional<engine::Smooth> smooth_{std::in_place};
    Ref<Rect> curtain_; // until everybody is in the first picture
    // Milliseconds behind the curtain; paused frames don't count.
    double waited_ = 0;

    std::string scene_, back_;
    bool replay_ = false, finished_ = false, armed_ = false;
    StoryHost host_;
    // What this play decided; an entry without a value means that the flag was cleared.
    std::map<std::string, std::optional<std::string>> flags_;
    scenes::Script effects_ = scenes::Script::array();
    std::optional<avatar::AvatarLook> me_;
    int sex_ = 1;
    std::unique_ptr<film::FilmPlayer> player_;
    engine::Timer asking_ = 0;
    double before_ = 0; // the last frame's time
};
static const engine::scenes::Entry<Film> film_("film", engine::scenes::NO_SCREEN); // it passes on to another

} // namespace game::saga
