// Motion, all of it switchable by the player. Screens fade and rise into place by themselves, and the rows of their
// lists follow one after another; nothing has to be called for that.
//
// A figure that rolls from what the player saw last time to its new value:
//
//     motion::countTo(label, motion::remember("stats.fans", fans), fans, numbers::short_);
//
// With motion off, each function here shows its end at once.
#pragma once

#include "ui/theme.h"

#include <functional>
#include <string>
#include <vector>

namespace game::ui::motion {

inline constexpr double ENTER_MS = 170;    // a screen's entrance
inline constexpr double ENTER_RISE = 10;   // starts so far below its place
inline constexpr double ENTER_FROM = 0.35; // and at this opacity
inline constexpr double OVERLAY_MS = 160;
inline constexpr double CASCADE_STEP = 22; // each band of rows waits so much longer
inline constexpr double CASCADE_MAX = 200;
inline constexpr size_t CASCADE_LIMIT = 400; // groups of more objects come at once
inline constexpr double COUNT_MS = 450;

bool enabled();
void set(bool on); // kept for the next start

bool entering();   // a screen is being built that will make an entrance
bool navigating(); // any screen is being built

struct CascadeOptions {
    double top = 0, rowHeight = 56;
    size_t from = 0;     // the first child to take part
    bool always = false; // also when no screen is entering; for rows that are added later
    double skipTall = 0; // leaves alone what is higher than this
};
// The group's children fade in, the lower the later. `page::scroll` does this for its content.
void cascade(Group& group, const CascadeOptions& options = {});

// Keeps a figure for as long as the game runs; answers what was kept before, or nothing the first time.
std::optional<double> remember(const std::string& key, double value);

using Format = std::function<std::string(double value)>; // none: plain digits
struct CountOptions {
    double time = COUNT_MS, delay = 0;
    std::function<void()> onDone;
};
// Shows `to`, rolling there from `from` while a screen is being entered.
void countTo(Ref<Label> label, std::optional<double> from, double to, const Format& format = {},
             const CountOptions& options = {});
// Counts up from 0, at any time.
void countUp(Ref<Label> label, double value, const Format& format = {}, double time = 600);

void fadeIn(Ref<Object> object, double time = 250, double delay = 0);
void grow(Ref<Object> object, double time = 400, double delay = 0); // upwards from flat
void pop(Ref<Object> object, double scale = 1.25, double time = 220);
void slideIn(Ref<Object> object, double dx = 0, double dy = 0, double time = 260, double delay = 0);
void stagger(const std::vector<Ref<Object>>& objects, double time = 200, double step = 60);

// Lets every change of scene pass through here. `ui::start` calls it.
void install();

} // namespace game::ui::motion
