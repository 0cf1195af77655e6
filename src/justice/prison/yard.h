// The prison yard by moonlight, drawn from above: what stands there, who watches it, and the prisoner who crosses
// it.
#pragma once

#include "justice/prison/nightrun.h"
#include "ui/theme.h"

#include <vector>

namespace game::prison::yard {

using nightrun::Cell, nightrun::NightRunBoard;

inline constexpr Color BAD{0.98, 0.3, 0.32}, GOOD{0.2, 0.86, 0.62}, CUTTERS{0.98, 0.78, 0.18},
    CHAIN{0.78, 0.36, 0.22}, OPEN{0, 0.8, 0.66}, LIGHT{0.85, 0.92, 1}, BEAM{1, 0.93, 0.55}, DAWN{0.98, 0.55, 0.3},
    PLAYER{1, 0.56, 0.16}, DIM{0.6, 0.65, 0.75};

inline constexpr double STEP = 120; // milliseconds from cell to cell

void sky(Group& parent);

// A square of the yard with something on it, for the legend; (x, y) is its middle.
enum class Sample { GUARD, LIGHT, BUSH, CUTTERS, GAP };
void sample(Group& parent, Sample, double x, double y, double size);

class Yard {
public:
    // As large as fits between the edges, in whole units a cell. `skin` is the prisoner's.
    Yard(Group& parent, const NightRunBoard&, engine::Box room, Color skin);

    void watch(int time); // guards and searchlights step on, with what they see
    void walk(Cell from, Cell to);
    void take();             // the cutters, and the gap opens
    void startle();          // it was close
    void away();             // through the gap, into the dark
    void caught(int time);   // by whoever saw it
    void grow(double light); // of the morning, 0 to 1

    Cell cellAt(engine::Point screen) const; // may lie outside
    engine::Box box() const;                 // on the screen
    double tile = 0;
    Ref<Group> group;

private:
    struct Actor { // somebody on foot
        Ref<Group> group;
        Ref<Image> figure;
        Ref<Image> skin;
        const char* kind = "";
        Cell cell;
    };
    struct Bush {
        Ref<Image> leaves;
        Cell cell;
    };
    const NightRunBoard& board;
    Ref<Group> floor, lit, lamps, steps, cones, people, dots, gap, cutters;
    Ref<Rect> morning;
    std::vector<Actor> guards;
    std::vector<Ref<Group>> lights;
    std::vector<Bush> bushes;
    Actor me;

    // The middle of a cell. The fence around the yard needs less room than who walks in it.
    static constexpr double FENCE = 0.56;
    double place(int cell, int last) const {
        return tile * (cell <= 1 ? FENCE / 2 : cell >= last ? FENCE * 1.5 + last - 2 : FENCE + cell - 1.5);
    }
    double x(int column) const { return place(column, board.width); }
    double y(int row) const { return place(row, board.height); }
    static double length(int cells) { return cells - 2 + 2 * FENCE; } // in tiles
    double width() const { return tile * length(board.width); }
    double height() const { return tile * length(board.height); }
    void ground();
    void fence();
    void blocks();
    void drawGap(bool open);
    Actor actor(const char* kind, Cell cell, Color skin);
    void face(Actor&, Cell heading);
    void go(Actor&, Cell to, double aside = 0);
    void cone(const nightrun::Patrol&, int time);
    void sortPeople();
};

} // namespace game::prison::yard
