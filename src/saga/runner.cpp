/*
 * Interprets a scene's steps as a small program: `advance` runs labels, jumps, flags and
 * conditions silently and returns at the first step that the caller must act on. After a CHOICE
 * the caller has to call `choose` before it may advance again. `choose` queues the option's
 * effects and moves `next_`, and the next `advance` empties that queue before it reads further
 * steps. Shots and effects are handed out as pointers into the scene, which must therefore outlive
 * the runner and its actions.
 */
#include "saga/runner.h"

namespace game::saga {

using scenes::Script;

namespace {

// NONE is static because the runner keeps the returned reference; a scene without a list of steps
// then simply ends at once.
const Script& stepsOf(const Script& scene) {
    static const Script NONE = Script::array();
    auto steps = scene.find("steps");
    return steps == scene.end() || !steps->is_array() ? NONE : *steps;
}

std::string word(const Script& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }
std::string word(const Script& step, size_t i) { return i < step.size() ? word(step[i]) : ""; }

} // namespace

std::map<std::string, size_t> Runner::index(const std::string& id, const Script& scene) {
    std::map<std::string, size_t> labels;
    const Script& steps = stepsOf(scene);
    for (size_t i = 0; i < steps.size(); i++)
        if (word(steps[i], 0) == "label" && !labels.emplace(word(steps[i], 1), i).second)
            throw ScriptError("duplicate label " + word(steps[i], 1) + " in " + id);
    return labels;
}

// `id` has been moved from by the time the labels are indexed, so `id_` is used; it is declared
// before `labels_` and thus ready.
Runner::Runner(std::string id, const Script& scene, StoryHost host)
    : id_(std::move(id)), steps_(stepsOf(scene)), host_(std::move(host)), labels_(index(id_, scene)) {}

void Runner::jump(const std::string& label) {
    auto found = labels_.find(label);
    if (found == labels_.end()) throw ScriptError("no label " + label + " in " + id_);
    next_ = found->second;
}

// The first key present decides, in the order unset, is, isnot. A flag without a value fails `is`
// but passes `isnot`.
bool Runner::holds(const Script& condition) const {
    std::optional<std::string> value = host_.get(word(condition.value("flag", Script(""))));
    if (condition.value("unset", false)) return !value;
    if (auto is = condition.find("is"); is != condition.end()) return value == word(*is);
    if (auto isnot = condition.find("isnot"); isnot != condition.end()) return value != word(*isnot);
    return value.has_value();
}

RunnerAction Runner::advance() {
    if (choice_) throw ScriptError("answer the choice first (runner:choose)");
    if (!queue_.empty()) {
        RunnerAction action = queue_.front();
        queue_.pop_front();
        return action;
    }
    if (finished_) return {};
    for (int pass = 1;; pass++) {
        // Counts the steps of this one call, so jumping back is fine as long as some action comes
        // between.
        if (pass > MOST_STEPS) throw ScriptError("the film " + id_ + " loops");
        if (next_ >= steps_.size()) {
            finished_ = true;
            return {.op = RunnerAction::END};
        }
        const Script& step = steps_[next_++];
        std::string kind = word(step, 0);
        if (kind == "label") continue;
        if (kind == "goto") {
            jump(word(step, 1));
        } else if (kind == "set") {
            // `["set", "x"]` without a value clears the flag. In a replay nothing is written, yet
            // conditions still read the host's flags.
            if (!host_.replay)
                host_.set(word(step, 1), step.size() > 2 ? std::optional(word(step, 2)) : std::nullopt);
        } else if (kind == "if") {
            if (holds(step.at(1))) jump(word(step, 2));
        } else if (kind == "shot") {
            return {.op = RunnerAction::SHOT, .shot = &step.at(1)};
        } else if (kind == "decide") {
            choice_ = &step.at(1);
            RunnerAction action{.op = RunnerAction::CHOICE};
            for (const Script& option : *choice_) action.options.push_back(host_.resolve(option.at("label")));
            return action;
        } else if (kind == "effects") {
            return {.op = RunnerAction::EFFECTS, .effects = &step.at(1), .replay = host_.replay};
        } else if (kind == "end") {
            finished_ = true;
            return {.op = RunnerAction::END};
        } else {
            throw ScriptError("unknown operation " + kind + " in " + id_);
        }
    }
}

// Looks straight down the list without following jumps or testing conditions, so the shot found
// may not be the one played next.
const Script* Runner::upcoming() const {
    for (size_t i = next_; i < steps_.size(); i++)
        if (word(steps_[i], 0) == "shot") return &steps_[i].at(1);
    return nullptr;
}

// A wrong number throws before anything changes, and the choice stays open.
void Runner::choose(int number) {
    if (!choice_) throw ScriptError("there is no choice to answer");
    if (number < 1 || size_t(number) > choice_->size()) throw ScriptError("no option " + std::to_string(number));
    const Script& option = (*choice_)[size_t(number - 1)];
    choice_ = nullptr;
    if (auto flags = option.find("set"); flags != option.end() && !host_.replay)
        for (const auto& [flag, value] : flags->items()) host_.set(flag, word(value)); // by their names
    if (auto effects = option.find("effects"); effects != option.end())
        queue_.push_back({.op = RunnerAction::EFFECTS, .effects = &*effects, .replay = host_.replay});
    if (auto label = option.find("jump"); label != option.end()) jump(word(*label));
}

} // namespace game::saga
