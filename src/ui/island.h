// The black pill at the top of the phone's screen. It shows what goes on (a song that plays, a tour, a job), opens
// into a card with more about it, and takes the notifications, one after another.
#pragma once

#include "engine/time.h"
#include "ui/theme.h"

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace game::ui::iphone {
class PhoneDevice;
}

namespace game::ui::island {

struct Track {
    std::string title, line;
    int length = 0; // seconds
};
struct Media {
    std::vector<Track> tracks; // at least one
    size_t index = 0;
    bool playing = true;
    int position = 0; // seconds
    const Track& current() const { return tracks[index < tracks.size() ? index : 0]; }
};
struct Action {
    std::string label;
    std::function<void()> onTap;
};

// Something that goes on.
struct PhoneActivity {
    std::string key;
    Color tint = engine::WHITE;
    std::string icon = "bell"; // of ui/icons.h
    std::string title, line;
    std::string value, short_;      // in the card and in the pill
    std::optional<double> progress; // 0 to 1
    std::string left, right;        // under its bar
    std::optional<Media> media;     // in place of icon, value and progress
    std::function<void()> open;
    std::optional<Action> action;
};

class Island {
public:
    Island(iphone::PhoneDevice& phone, Group& parent);

    void set(std::vector<PhoneActivity> list);
    void notify(const std::string& title, const std::string& text, double delay = 0, const std::string& app = {},
                std::optional<Color> tint = {});
    void expand();
    void collapse(bool force = false); // `force`: without waiting for the pill to come to rest

    enum class State { IDLE, COMPACT, EXPANDED, BANNER };
    State state() const { return state_; }
    const std::vector<PhoneActivity>& list() const { return list_; }
    size_t page() const { return page_; } // from 0

    struct Size {
        double width, height, radius;
    };
    double room() const; // between the clock and the signs beside it
    bool hasBubble() const;
    double compactWidth() const;
    Size size(State state) const;

private:
    struct Banner {
        std::string title, text, app;
        std::optional<Color> tint;
    };
    void morph(State state, std::function<void()> done);
    void stop();
    void settle(); // into the pill that suits the list
    void clear();
    void render(bool enters = true);
    void drawCompact(const PhoneActivity& activity);
    void drawExpanded(const PhoneActivity& activity);
    void drawBanner(const Banner& banner);
    void drawBubble();
    void mediaButtons(double y);
    void skipTrack(int step);
    void tapped();
    void show(size_t page);
    void turn(int step);
    void tick();
    void nextBanner();
    void dismiss();
    void fadeBelow(double alpha);

    iphone::PhoneDevice& phone_;
    const double W;
    std::vector<PhoneActivity> list_;
    size_t page_ = 0;
    State state_ = State::IDLE;
    std::deque<Banner> queue_;
    bool enters_ = true;           // what is drawn makes an entrance
    bool waiting_ = false;         // before the first banner of a batch
    int morphs_ = 0, banners_ = 0; // counted, so that what was waited for is known to be still wanted

    Ref<Rect> catcher_; // takes the fingers beside the open card
    Ref<Group> group_, bubble_, content_;
    Ref<Rect> shape_;
    Ref<Circle> lens_;
    engine::Motion morphing_ = 0, widening_ = 0, centring_ = 0;
    double grabbedAt_ = 0;

    // Of the open card, for the seconds that pass.
    Ref<Rect> fill_;
    double fillWidth_ = 0;
    Ref<Label> leftLabel_, rightLabel_;
};

} // namespace game::ui::island
