// What the parts of HOME share, and what covers it while weeks are played.
#pragma once

#include "career/week/state.h"
#include "ui/home_prefs.h"
#include "ui/kit.h"

namespace game::home::look {

void press(const ui::kit::Glass& card, ui::kit::Handler onTap); // the card dims as a whole under the finger
std::string caption(const ui::home_prefs::QuickAction& action); // in the player's language where HOME has the word

// How far the weeks are, and where they lead. It covers HOME for as long as it lives.
class Progress {
public:
    // Takes all touches, so that nothing below it reacts.
    Progress(Group& parent, const WeekState& from, int weeks);
    Progress(const Progress&) = delete; // the bar's motion knows its place
    ~Progress();
    void set(double part); // 0 to 1

private:
    Ref<Group> all;
    Ref<Rect> bar;
    Ref<engine::Label> figure;
    double width = 0, reached = 0; // of the track, of the bar
    int shown = 0;                 // percent
};

} // namespace game::home::look
