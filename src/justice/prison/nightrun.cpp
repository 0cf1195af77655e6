#include "justice/prison/nightrun.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace game::prison::nightrun {

NightRunSpec spec(double level, bool life) {
    struct Row {
        double level;
        NightRunSpec spec;
    };
    static constexpr Row ROWS[] = {{1, {7, 10, 2, 3, 3, 0, 9}},
                                   {0.6, {8, 11, 3, 4, 3, 1, 7}},
                                   {0.25, {8, 12, 4, 5, 3, 1, 6}},
                                   {0.1, {9, 13, 5, 6, 2, 2, 5}}};
    NightRunSpec spec =
        std::ranges::min_element(ROWS, {}, [&](const Row& row) { return std::abs(row.level - level); })->spec;
    if (life) {
        spec.guards++;
        spec.slack = std::max(4, spec.slack - 1);
    }
    return spec;
}

// ---- who sees what

std::vector<Cell> sight(const NightRunBoard& board, const Patrol& guard, int time) {
    std::vector<Cell> seen;
    Cell cell = guard.at(time), ahead = guard.heading(time);
    for (int i = 0; i < VISION; i++) {
        cell = cell + ahead;
        Tile tile = board.tile(cell);
        if (tile == WALL || tile == BUSH) break;
        seen.push_back(cell);
    }
    return seen;
}

VisionMap vision(const NightRunBoard& board, int time) {
    VisionMap map{board.width, std::vector(size_t(board.width * board.height), VisionMap::NOBODY)};
    for (const Patrol& light : board.lights)
        for (int dx : {-1, 0, 1}) {
            Cell cell = light.at(time) + Cell{dx, 0};
            Tile tile = board.tile(cell);
            if (tile != WALL && tile != BUSH) map.at(cell) = VisionMap::LIGHT;
        }
    for (const Patrol& guard : board.guards) {
        map.at(guard.at(time)) = VisionMap::GUARD;
        for (Cell cell : sight(board, guard, time)) map.at(cell) = VisionMap::GUARD;
    }
    return map;
}

// ---- a move

namespace {

struct Trial {
    enum Result { BLOCKED, LOCKED, SEEN, OK, OUT } result;
    Cell cell;
    bool key = false;
};
// All move together, so a cell counts as watched when it is before or after the move.
Trial tryMove(const NightRunBoard& board, Cell from, bool key, Cell move, const VisionMap& before,
              const VisionMap& after) {
    Cell to = from + move;
    Tile tile = board.tile(to);
    if (tile == WALL) return {Trial::BLOCKED, from, key};
    if (tile == GAP) return {key ? Trial::OUT : Trial::LOCKED, key ? to : from, key};
    if (before.at(to) != VisionMap::NOBODY || after.at(to) != VisionMap::NOBODY) return {Trial::SEEN, to, key};
    return {Trial::OK, to, key || board.key == to};
}

} // namespace

std::optional<int> solve(const NightRunBoard& board, int bound) {
    struct State {
        Cell cell;
        bool key;
    };
    std::vector<State> layer{{board.start, !board.key}}, next;
    VisionMap now = vision(board, 0);
    for (int time = 0; time < bound && !layer.empty(); time++) {
        VisionMap then = vision(board, time + 1);
        std::vector<bool> known(size_t(board.width * board.height * 2));
        next.clear();
        for (const State& state : layer)
            for (Cell move : MOVES) {
                Trial trial = tryMove(board, state.cell, state.key, move, now, then);
                if (trial.result == Trial::OUT) return time + 1;
                if (trial.result != Trial::OK) continue;
                auto place = size_t(((trial.cell.y - 1) * board.width + trial.cell.x - 1) * 2 + trial.key);
                if (known[place]) continue;
                known[place] = true;
                next.push_back({trial.cell, trial.key});
            }
        std::swap(layer, next);
        now = std::move(then);
    }
    return {};
}

NightRunState new_(const NightRunBoard& board) {
    return {.level = board, .at = board.start, .left = board.moves, .key = !board.key};
}

bool step(NightRunState& run, Cell move) {
    run.event = {};
    if (run.status != NightRunState::PLAYING) return false;
    const NightRunBoard& board = run.level;
    VisionMap after = vision(board, run.t + 1);
    Trial trial = tryMove(board, run.at, run.key, move, vision(board, run.t), after);
    run.event.locked = trial.result == Trial::LOCKED;
    if (trial.result == Trial::BLOCKED || trial.result == Trial::LOCKED) return false;
    run.event.picked = trial.key && !run.key;
    run.at = trial.cell;
    run.key = trial.key;
    run.t++;
    run.left--;
    if (trial.result == Trial::OUT) {
        run.status = NightRunState::ESCAPED;
    } else if (trial.result == Trial::SEEN || run.left <= 0) {
        run.status = NightRunState::CAUGHT;
        run.reason = trial.result == Trial::SEEN ? NightRunState::SEEN : NightRunState::DAWN;
    } else {
        for (Cell side : MOVES) {
            Cell beside = run.at + side;
            if (side != Cell{} && board.tile(beside) != WALL && after.at(beside) != VisionMap::NOBODY)
                run.event.near = true;
        }
    }
    return true;
}

int stars(const NightRunState& run) {
    constexpr int USUAL_SLACK = 6;
    int best = run.level.best, slack = run.level.slack > 0 ? run.level.slack : USUAL_SLACK;
    if (run.status != NightRunState::ESCAPED) return 0;
    if (best == 0) return 1;
    return run.t <= best + 1 ? 3 : run.t <= best + slack / 2 + 1 ? 2 : 1;
}

// ---- building a yard

namespace {

// Whether the gap and the cutters can be walked to, if nobody looked.
bool reachesTargets(const NightRunBoard& board) {
    std::vector<std::string> tiles = board.tiles;
    std::vector<Cell> queue{board.start};
    int missing = board.key ? 2 : 1;
    for (size_t i = 0; i < queue.size() && missing > 0; i++) {
        missing -= queue[i] == board.exit || board.key == queue[i];
        for (Cell move : MOVES) {
            Cell to = queue[i] + move;
            if (board.tile(to) == WALL) continue;
            char& tile = tiles[size_t(to.y - 1)][size_t(to.x - 1)];
            if (tile == WALL) continue;
            tile = WALL; // known
            queue.push_back(to);
        }
    }
    return missing == 0;
}

class Builder {
public:
    Builder(NightRunRandom& random, const NightRunSpec& spec, int64_t seed) : random(random), spec(spec) {
        board.width = W;
        board.height = H;
        board.seed = seed;
        board.tiles.assign(size_t(H), std::string(size_t(W), WALL));
        for (int y = 2; y < H; y++)
            for (int x = 2; x < W; x++) board.set({x, y}, GROUND);
        board.exit = {random.draw(2, W - 1), 1};
        board.set(board.exit, GAP);
        board.start = {random.draw(2, W - 1), H - 1};
        for (int i = 0; i < spec.blocks; i++) block();
        for (int tries = 1; tries <= 40 && !board.key; tries++) cutters(tries);
        for (int tries = 0, bushes = 0; tries < 40 && bushes < spec.bushes; tries++) bushes += bush();
        for (int i = 0; i < spec.lights; i++) light();
        for (int tries = 0; tries < 200 && int(board.guards.size()) < spec.guards; tries++) guard();
    }
    NightRunBoard board;

private:
    NightRunRandom& random;
    const NightRunSpec& spec;
    const int W = spec.width, H = spec.height;

    void block() {
        int w = random.draw(1, 2), h = random.draw(1, 2);
        int left = random.draw(2, W - w), top = random.draw(3, H - 2 - h);
        auto fill = [&](Tile tile) {
            for (int y = top; y < top + h; y++)
                for (int x = left; x < left + w; x++) board.set({x, y}, tile);
        };
        fill(WALL);
        if (!reachesTargets(board)) fill(GROUND);
    }

    // In the half away from the gap, so that fetching them is a detour.
    void cutters(int tries) {
        constexpr int PICKY = 25; // tries
        bool gapLeft = 2 * board.exit.x <= W;
        int x = gapLeft ? random.draw((W + 1) / 2, W - 1) : random.draw(2, W / 2 + 1);
        int y = random.draw(2, std::max(2, 2 * H / 3));
        auto [least, most] = std::minmax(board.start.x, board.exit.x);
        bool between = x >= least && x <= most;
        bool far = std::abs(x - board.exit.x) >= 2 && distance({x, y}, board.start) >= 3;
        if ((between && tries <= PICKY) || !far || board.tile({x, y}) != GROUND) return;
        board.set({x, y}, KEY);
        board.key = Cell{x, y};
        if (reachesTargets(board)) return;
        board.set({x, y}, GROUND);
        board.key.reset();
    }

    bool bush() {
        int x = random.draw(2, W - 1), y = random.draw(2, H - 2);
        if (board.tile({x, y}) != GROUND || Cell{x, y} == Cell{board.exit.x, 2}) return false;
        board.set({x, y}, BUSH);
        return true;
    }

    void light() {
        int y = random.draw(3, H - 3);
        Patrol sweep;
        for (int x = 2; x < W; x++) sweep.cycle.push_back({x, y});
        for (int x = W - 2; x > 2; x--) sweep.cycle.push_back({x, y});
        std::ranges::rotate(sweep.cycle, sweep.cycle.begin() + random.draw(0, 2 * W - 7));
        board.lights.push_back(std::move(sweep));
    }

    void guard() {
        int x = random.draw(2, W - 1), y = random.draw(2, H - 3);
        if (board.tile({x, y}) != GROUND || distance({x, y}, board.start) < 3) return;
        int length = random.draw(2, 5);
        Cell ahead = random.draw(1, 2) == 1 ? Cell{1, 0} : Cell{0, 1};
        std::vector<Cell> beat{{x, y}};
        while (int(beat.size()) < length) {
            Cell next = beat.back() + ahead;
            if (board.tile(next) != GROUND || next.y >= H - 1) break;
            beat.push_back(next);
        }
        if (beat.size() < 2) return;
        for (size_t back = beat.size() - 2; back > 0; back--) beat.push_back(beat[back]);
        board.guards.push_back({std::move(beat)});
        if (vision(board, 0).at(board.start) != VisionMap::NOBODY) board.guards.pop_back();
    }

    static int distance(Cell a, Cell b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y); }
};

NightRunBoard measured(NightRunBoard board, int best, int slack) {
    board.best = best;
    board.slack = slack;
    board.moves = best + slack;
    return board;
}

} // namespace

NightRunBoard generate(int64_t seed, const NightRunSpec& wanted) {
    NightRunRandom random(seed);
    NightRunSpec spec = wanted;
    for (int tries = 1; tries <= 40; tries++) {
        if (tries == 21 || tries == 33) spec.guards--;
        NightRunBoard board = Builder(random, spec, seed).board;
        if (int(board.guards.size()) < spec.guards || !board.key) continue;
        if (vision(board, 0).at(board.start) != VisionMap::NOBODY) continue;
        if (std::optional<int> best = solve(board, 70)) return measured(std::move(board), *best, spec.slack);
    }
    spec.guards = spec.lights = 0; // a yard that nobody watches can always be left
    NightRunBoard board = Builder(random, spec, seed).board;
    int best = solve(board, 90).value_or(90);
    return measured(std::move(board), best, spec.slack);
}

} // namespace game::prison::nightrun
