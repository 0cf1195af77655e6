// The night run: a prison yard on a grid, from the bunk to a gap in the fence. Guards and searchlights move one
// step whenever the prisoner does. Every yard that is built can be left in `best` moves, and that is proved before
// anybody plays it.
//
//     nightrun::NightRunState run = nightrun::new_(nightrun::generate(seed, nightrun::spec(level, life)));
//     nightrun::step(run, 0, -1);
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::prison::nightrun {

inline constexpr int VISION = 2; // cells that a guard sees ahead

struct Cell { // counted from 1, from the upper left
    int x = 0, y = 0;
    bool operator==(const Cell&) const = default;
    Cell operator+(Cell by) const { return {x + by.x, y + by.y}; }
};
inline constexpr std::array<Cell, 5> MOVES{{{0, -1}, {1, 0}, {-1, 0}, {0, 1}, {0, 0}}}; // the last one waits

struct NightRunSpec {
    int width = 0, height = 0, guards = 0, blocks = 0, bushes = 0, lights = 0;
    int slack = 0; // moves beyond the fewest
};
NightRunSpec spec(double level, bool life); // of the career's difficulty

enum Tile : char { WALL = '#', GROUND = '.', GAP = 'E', BUSH = 'S', KEY = 'K' }; // KEY: the bolt cutters

struct Patrol { // of a guard, or of a searchlight's middle
    std::vector<Cell> cycle;
    Cell at(int time) const { return cycle[size_t(time) % cycle.size()]; }
    Cell heading(int time) const {
        Cell now = at(time), next = at(time + 1);
        return {next.x - now.x, next.y - now.y};
    }
};

struct NightRunBoard {
    int width = 0, height = 0;
    std::vector<std::string> tiles; // rows
    Cell start, exit;
    std::optional<Cell> key;
    std::vector<Patrol> guards, lights;
    int64_t seed = 0;
    int best = 0, slack = 0, moves = 0; // fewest, spare and all of them before dawn

    Tile tile(Cell cell) const {
        bool inside = cell.x >= 1 && cell.y >= 1 && cell.x <= width && cell.y <= height;
        return inside ? Tile(tiles[size_t(cell.y - 1)][size_t(cell.x - 1)]) : WALL;
    }
    void set(Cell cell, Tile tile) { tiles[size_t(cell.y - 1)][size_t(cell.x - 1)] = tile; }
};
NightRunBoard generate(int64_t seed, const NightRunSpec&);
std::optional<int> solve(const NightRunBoard&, int bound = 60); // the fewest moves, or nothing within the bound

// Which cells are watched at a time, and by whom.
struct VisionMap {
    enum Watch : char { NOBODY, LIGHT, GUARD };
    int width = 0;
    std::vector<Watch> cells;
    Watch at(Cell cell) const { return cells[size_t((cell.y - 1) * width + cell.x - 1)]; }
    Watch& at(Cell cell) { return cells[size_t((cell.y - 1) * width + cell.x - 1)]; }
};
VisionMap vision(const NightRunBoard&, int time);
std::vector<Cell> sight(const NightRunBoard&, const Patrol& guard, int time); // the cells ahead of a guard

struct NightRunState {
    NightRunBoard level;
    Cell at;
    int t = 0, left = 0;
    bool key = false;
    enum Status { PLAYING, ESCAPED, CAUGHT } status = PLAYING;
    enum Reason { NONE, SEEN, DAWN } reason = NONE;
    struct Event { // of the last step
        bool locked = false, picked = false;
        bool near = false; // somebody watches the next cell
    } event;
};
NightRunState new_(const NightRunBoard&);
bool step(NightRunState&, Cell move); // false: refused, and no move is spent
int stars(const NightRunState&);

// The yard's own generator: whole numbers from the remainder of its state.
class NightRunRandom {
public:
    explicit NightRunRandom(int64_t seed) : state((seed < 0 ? -seed : seed) % 2147483646 + 1) {}
    int draw(int from, int to) {
        state = state * 16807 % 2147483647;
        return from + int(state % (to - from + 1));
    }

private:
    int64_t state;
};

} // namespace game::prison::nightrun
