// The game's name, written stroke by stroke: its first letter is put together as a guitar, a star spins into the O,
// and a string under the word is plucked.
//
//     Ref<TitleLogo> logo = glowmontlogo::new_(view(), {.width = 300, .idle = true, .spin = 40});
#pragma once

#include "engine/shapes.h"
#include "engine/time.h"
#include "ui/theme.h"

#include <functional>
#include <optional>

namespace game::ui::glowmontlogo {

inline constexpr Color GOLD{214 / 255.0, 182 / 255.0, 122 / 255.0};

struct Options {
    double width = 270;
    std::optional<double> x, y; // of its middle; the content's own
    double speed = 1;           // 0.5 is twice as fast, 0 shows it finished
    Color color = engine::WHITE;
    Color starColor = GOLD; // also of the string, the nut and the headstock's tip
    Color fretColor{0.07, 0.07, 0.09};
    bool idle = false; // plucks the string every 7 seconds
    double spin = 0;   // seconds in which the star turns once; 0 = it rests
    std::function<void()> onComplete;
};

class TitleLogo : public Group {
public:
    explicit TitleLogo(const Options& options);
    void start();
    void finish();  // jumps to the finished logo, as a tap does
    void destroy(); // stops it and takes it away; `onComplete` is not called any more
    double viewHeight() const;

private:
    struct Stroke {
        std::vector<engine::Point> way;
        double delay, duration;
        Ref<engine::Polygon> ink;
    };
    struct Peg {
        Ref<Rect> bar;
        double rest, start; // its angle, and when it comes
    };
    struct Fret {
        Ref<Rect> bar;
        double y;
    };
    void buildWord(Group& design);
    void buildGuitar(Group& design);
    void showAt(double time); // seconds of the schedule
    void showStrokes(double time);
    void showGuitar(double time);
    void showStar(double time);
    void drawString(double part, const std::function<double(double)>& offset = {});
    void pluck(double amplitude);
    void flourish();

    Options options_;
    double scale_;
    bool finished_ = false, destroyed_ = false, plucked_ = false;
    std::vector<Stroke> strokes_;
    Ref<Group> neck_, bowl_, foot_, tip_;
    std::vector<Fret> frets_; // the nut first
    std::vector<Peg> pegs_;
    Ref<engine::Polygon> star_;
    Ref<engine::Polyline> string_;
    engine::Timer clock_ = 0, vibration_ = 0, idle_ = 0;
    double started_ = 0, struck_ = 0; // the first frame of the writing and of the string's vibration
    std::vector<engine::Timer> flashes_;
};

Ref<TitleLogo> new_(Group& parent, const Options& options = {});

} // namespace game::ui::glowmontlogo
