// Walks through a scene's steps and stops at each that needs the stage: a shot, a decision, changes of the save,
// the end. Faults of a script are thrown; a test looks for them in all chapters.
//
//     Runner runner(id, *scenes::get(id), host);
//     for (Action next = runner.advance(); next.op != Action::END; next = runner.advance()) ...
#pragma once

#include "saga/scenes.h"

#include <deque>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>

namespace game::saga {

struct ScriptError : std::runtime_error {
    using runtime_error::runtime_error;
};

// What a scene knows of its career.
struct StoryHost {
    bool replay = false; // nothing is written
    std::function<std::string(const scenes::Script& text)> resolve;
    std::function<std::optional<std::string>(const std::string& flag)> get;
    std::function<void(const std::string& flag, const std::optional<std::string>& value)> set; // no value clears it
};

struct RunnerAction {
    enum Op { SHOT, CHOICE, EFFECTS, END, NOTHING } op = NOTHING; // nothing: the end has been told
    const scenes::Script* shot = nullptr;
    std::vector<std::string> options;
    const scenes::Script* effects = nullptr;
    bool replay = false; // the effects of a replay aren't applied
};

class Runner {
public:
    static constexpr int MOST_STEPS = 20'000; // between two actions

    Runner(std::string id, const scenes::Script& scene, StoryHost host);
    RunnerAction advance();
    void choose(int option);                // from 1
    const scenes::Script* upcoming() const; // the shot that stands next in the script, or nothing
    bool finished() const { return finished_; }

    static std::map<std::string, size_t> index(const std::string& id, const scenes::Script& scene); // labels

private:
    void jump(const std::string& label);
    bool holds(const scenes::Script& condition) const;

    std::string id_;
    const scenes::Script& steps_;
    StoryHost host_;
    std::map<std::string, size_t> labels_;
    size_t next_ = 0;
    std::deque<RunnerAction> queue_;
    const scenes::Script* choice_ = nullptr;
    bool finished_ = false;
};

} // namespace game::saga
