/*
 * Checks a film's script without showing it and gathers the problems as sentences. Reader first
 * notes where the labels stand, then checks step after step, and last follows the jumps to find
 * what cannot be reached. A shot has its words compared with the catalogues and is then compiled
 * once for each language, to learn its length and who is on the screen. Except for a scene without
 * steps, a reported problem ends at most the check of its own step, so one run can report many.
 * Apart from that, flags() gathers which films read and write which flags.
 */
#include "saga/film/validate.h"

#include "saga/film/compile.h"
#include "saga/text.h"

#include <cmath>

namespace game::saga::film::validate {

namespace {

constexpr std::string_view STEPS[] = {"shot", "decide", "effects", "end", "label", "goto", "set", "if"};
constexpr std::string_view EFFECTS[] = {"cash",    "stat", "popularity", "stress", "followers", "relationship",
                                        "journal", "news", "loyalty",    "jail",   "cast"};

// A string comes without quotes, anything else as its JSON text, so a label written as the number
// 3 is also found by a jump to "3".
std::string word(const Json& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }
// Something that is not an object counts as lacking the key, so callers may pass a value of any
// kind and get otherwise back.
std::string word(const Json& record, const char* key, const char* otherwise = "(none)") {
    auto found = record.is_object() ? record.find(key) : record.end();
    return found == record.end() ? otherwise : word(*found);
}
std::string excerpt(const std::string& text) { return text.substr(0, 30); }

// Holds the id, the scene and the options by reference, so it may not outlive them. It serves for
// one read(), since labels and problems are not cleared.
class Reader {
public:
    Reader(const std::string& id, const Json& scene, const ValidateOptions& options)
        : id(id), scene(scene), options(options) {}

    std::vector<std::string> read() {
        if (!scene.is_object() || !scene.contains("steps") || !scene["steps"].is_array() || scene["steps"].empty())
            return {id + ": no steps"};
        const Json& steps = scene["steps"];
        // The labels are gathered in a pass of their own, so that a jump may lead forward to a
        // label that comes later. Of two with the same name the later one counts from then on, and
        // the duplicate is reported.
        for (size_t i = 0; i < steps.size(); i++)
            if (kind(steps[i]) == "label") {
                std::string name = operand(steps[i], 1);
                if (labels.contains(name)) say(at(i) + ": duplicate label " + name);
                labels[name] = i;
            }
        for (size_t i = 0; i < steps.size(); i++) step(steps[i], i);
        reach(steps);
        return problems;
    }

private:
    // A step that is not a filled array yields its JSON text, which matches no operation. A bare
    // string "end" keeps its quotes that way and is not taken for the step ["end"].
    static std::string kind(const Json& step) {
        return step.is_array() && !step.empty() ? word(step[0]) : step.dump();
    }
    static std::string operand(const Json& step, size_t i) { return i < step.size() ? word(step[i]) : "(none)"; }
    // Steps are numbered from 1 for the reader: index 0 is reported as #1.
    std::string at(size_t step) const { return id + " #" + std::to_string(step + 1); }
    void say(std::string problem) { problems.push_back(std::move(problem)); }

    void label(const std::string& name, size_t step) {
        if (!labels.contains(name)) say(at(step) + ": no label " + name);
    }

    // Takes a plain string or an array of English and Polish. With polish wanted, ["Hi", ""]
    // leaves one entry and is reported as lacking its Polish text. Lengths are counted in bytes,
    // so a Polish letter outside ASCII counts as two. Tokens are checked only if the options bring
    // a list of them.
    void text(const std::string& where, const Json& text) {
        std::vector<std::string> entries;
        if (text.is_string()) {
            entries = {text.get<std::string>()};
            if (options.polish) say(where + ": a plain string has no Polish text: " + excerpt(entries[0]));
        } else if (text.is_array() && !text.empty() && text[0].is_string() && text[0] != "") {
            entries = {text[0].get<std::string>()};
            if (text.size() > 1 && text[1].is_string() && text[1] != "") entries.push_back(text[1]);
        }
        if (entries.empty() || entries[0].empty()) return say(where + ": no English text");
        if (options.polish && entries.size() < 2) say(where + ": no Polish text: " + excerpt(entries[0]));
        for (const std::string& entry : entries) {
            if (entry.size() > options.maxLine)
                say(where + ": a line is too long (" + std::to_string(entry.size()) + "): " + excerpt(entry));
            if (!options.tokens) continue;
            for (const std::string& token : text::tokens(entry))
                if (!options.tokens->contains(token)) say(where + ": unknown token {" + token + "}");
        }
    }

    void effects(const std::string& where, const Json& list) {
        for (const Json& effect : list) {
            std::string op = word(effect, "op");
            if (!verbs::isOne(EFFECTS, op)) say(where + ": unknown effect " + op);
            // The && stops at a missing text, so the lookup after it finds the key present.
            if ((op == "journal" || op == "news") && !(effect.contains("text") && effect["text"].is_array()))
                say(where + ": a journal / news line needs { English, Polish }");
        }
    }

    void step(const Json& step, size_t number) {
        std::string what = kind(step), where = at(number);
        // An unknown operation ends the check of this step, since the meaning of its operands is
        // unknown too.
        if (!verbs::isOne(STEPS, what)) return say(where + ": unknown operation " + what);
        if (what == "shot") shot(step.size() > 1 ? step[1] : Json::object(), number);
        if (what == "effects" && step.size() > 1) effects(where, step[1]);
        if (what == "goto") label(operand(step, 1), number);
        if (what == "if") {
            if (step.size() < 2 || !step[1].is_object() || !step[1].contains("flag"))
                say(where + ": an if without a flag");
            label(operand(step, 2), number);
        }
        if (what == "decide") {
            // A decision without a list is treated as an empty one and thus falls under the same
            // report as one with too few options. A wrong number of options also ends the check,
            // so their texts and jumps are not looked at.
            const Json list = step.size() > 1 ? step[1] : Json::array();
            if (!list.is_array() || list.size() < 2 || list.size() > 3)
                return say(where + ": a decision needs two or three options");
            for (size_t i = 0; i < list.size(); i++) {
                text(where + " option " + std::to_string(i + 1), list[i].value("label", Json()));
                if (list[i].contains("jump")) label(word(list[i]["jump"]), number);
                if (list[i].contains("effects")) effects(where, list[i]["effects"]);
            }
        }
    }

    // Without a list of speakers nobody is a stranger, and the checks of characters pass.
    bool stranger(const std::string& role) const { return options.speakers && !options.speakers->contains(role); }

    void shot(const Json& shot, size_t number) {
        std::string where = at(number) + " (shot " + word(shot, "id", "") + ")";
        auto known = [&](const char* what, bool ok, const std::string& value) {
            if (!ok) say(where + ": unknown " + what + " " + value);
        };
        // Asks for the kind as well as the name, so an ambience given as a shot's music is
        // reported.
        auto sound = [](const std::string& name, std::string_view kind) {
            const audio_catalog::FilmSound* found = audio_catalog::get(name);
            return found && (kind.empty() || found->kind == kind);
        };
        if (!shot.contains("id")) say(where + ": a shot without an id");
        // A set is required: if it is missing, "(none)" is looked up and reported. Grade, music
        // and ambience are checked just where they are given.
        known("set", sets_catalog::has(word(shot, "set")), word(shot, "set"));
        if (shot.contains("grade"))
            known("grade", verbs::isOne(verbs::GRADES, word(shot, "grade")), word(shot, "grade"));
        if (shot.contains("music")) known("music", sound(word(shot, "music"), "music"), word(shot, "music"));
        if (shot.contains("ambience"))
            known("ambience", sound(word(shot, "ambience"), "ambience"), word(shot, "ambience"));
        const Json cast = shot.value("cast", Json::object());
        for (const auto& [role, entry] : cast.items()) {
            known("character", !stranger(role), role);
            // The same default goes to the check and to the message, so an entry that leaves out
            // its place is judged as standing at "center".
            known("position", verbs::isOne(verbs::POSITIONS, word(entry, "at", "center")),
                  word(entry, "at", "center"));
            known("mood", verbs::isOne(verbs::MOODS, word(entry, "mood", "neutral")),
                  word(entry, "mood", "neutral"));
        }
        const Json timeline = shot.value("timeline", Json::array());
        for (size_t i = 0; i < timeline.size(); i++) cue(where, timeline[i], i + 1);
        for (size_t language : {0, 1}) pass(shot, where, language);
    }

    // In a cue the verb stands at index 1 and its operands from index 2, with an object of options
    // allowed at the end. An unknown verb is left to compile(), whose report pass() hands on.
    void cue(const std::string& where, const Json& cue, size_t number) {
        auto verb = verbs::lookup(cue.size() > 1 ? word(cue[1]) : "");
        if (!verb) return;
        std::string name = "cue " + std::to_string(number);
        // Leaves the options out of the count: a cue of four parts that ends in an object has
        // count 3 and thus one operand, at index 2.
        size_t count = cue.size() > 2 && cue.back().is_object() ? cue.size() - 1 : cue.size();
        // The verb's spec tells how many operands are lines of speech or writing. With texts at 1
        // only index 2 is checked, and operands after it are not taken for text.
        for (size_t i = 2; i < std::min(count, size_t(2 + verb->spec->texts)); i++)
            text(where + " " + name, cue[i]);

        // A missing operand becomes "(none)", so the lookups below report it like an unknown name.
        std::string first = count > 2 ? word(cue[2]) : "(none)";
        const Json options = count < cue.size() ? cue.back() : Json::object();
        auto known = [&](const char* what, bool ok, const std::string& value) {
            if (!ok) say(where + ": " + name + ": unknown " + what + " " + value);
        };
        const std::string& is = verb->name;
        if (verb->kind == verbs::Kind::ACTOR) {
            known("character", !stranger(verb->target), verb->target);
            if (is == "enter" || is == "exit" || is == "walk_to" || is == "run_to")
                known("position", verbs::isOne(verbs::POSITIONS, first), first);
            if (options.contains("mood"))
                known("mood", verbs::isOne(verbs::MOODS, word(options, "mood")), word(options, "mood"));
            if (is == "mood") known("mood", verbs::isOne(verbs::MOODS, first), first);
            if (is == "emote") known("emote", verbs::isOne(verbs::EMOTES, first), first);
            if (is == "hold" || is == "drop") known("prop", verbs::isOne(verbs::PROPS, first), first);
        } else if (is == "beat") {
            known("beat", verbs::isOne(verbs::BEATS, first), first);
        } else if (is == "music" || is == "ambience" || is == "sfx" || is == "stinger") {
            // Music and ambience without a name fade out.
            bool silence = count <= 2 && (is == "music" || is == "ambience");
            // Options do not count as a name: music with nothing but an object after it has count
            // 2 and is silence, while sfx without a name is reported.
            known("sound", silence || audio_catalog::has(first), first);
        } else if (is == "grade") {
            known("grade", verbs::isOne(verbs::GRADES, first), first);
        }
    }

    // The shot as it is played in English and in Polish.
    void pass(const Json& shot, const std::string& where, size_t language) {
        const char* name = language ? "PL" : "EN";
        // The function picks the words of one language, 0 for English and 1 for Polish. A plain
        // string serves for both, and a missing entry becomes an empty text.
        CompiledShot made = compile(shot, [&](const Json& text) -> std::string {
            if (text.is_string()) return text.get<std::string>();
            return text.is_array() && language < text.size() && text[language].is_string()
                       ? text[language].get<std::string>()
                       : std::string();
        });
        // Unknown verbs are taken from the English pass alone, as they would be the same in the
        // Polish one. Other problems are reported for either language, with its name.
        for (const std::string& problem : made.problems)
            if (!language || problem.find("unknown verb") == std::string::npos)
                say(id + " (" + name + ") " + problem);
        if (made.duration > options.maxShot)
            say(where + ": the shot is " + std::to_string(int(std::floor(made.duration + 0.5))) + " s long");
        // Follows who is on the screen, beginning with the shot's cast. Events are taken in the
        // order of the list, so the result rests on compile() giving them in the order of time. An
        // exit needs its actor present as well and removes them only afterwards, so whatever they
        // do later is reported.
        std::set<std::string> present;
        for (const auto& [role, entry] : made.cast.items()) present.insert(role);
        for (const FilmEvent& event : made.events) {
            if (event.kind != verbs::Kind::ACTOR) continue;
            if (event.verb == "enter") {
                present.insert(event.target);
                continue;
            }
            if (!present.contains(event.target)) {
                char time[32];
                std::snprintf(time, sizeof time, "%.1f", event.t);
                say(where + ": " + name + ": " + event.target + " " + event.verb + " at " + time +
                    " s is not on the screen");
            }
            if (event.verb == "exit") present.erase(event.target);
        }
    }

    // Walks over every way through the film from step 0, with a stack in place of recursion. One
    // way that ends is enough for the film to count as ending. A label followed by a goto back to
    // it visits both steps, finds no end and is reported.
    void reach(const Json& steps) {
        std::set<size_t> visited;
        std::vector<size_t> stack{0};
        bool ends = false;
        auto go = [&](const std::string& name) {
            // A jump to a label that does not exist leads nowhere here, as step() has already
            // reported it.
            if (auto found = labels.find(name); found != labels.end()) stack.push_back(found->second);
        };
        while (!stack.empty()) {
            size_t i = stack.back();
            stack.pop_back();
            // A step is followed just once, which also ends the walk where jumps form a circle.
            if (!visited.insert(i).second) continue;
            // Running past the last step counts as an end, like an end step.
            if (i >= steps.size() || kind(steps[i]) == "end") {
                ends = true;
                continue;
            }
            std::string what = kind(steps[i]);
            if (what == "goto") {
                go(operand(steps[i], 1));
            } else if (what == "decide" && steps[i].size() > 1) {
                // An option without a jump goes on with the next step. If all options jump, the
                // step after the decision is reached only by other ways.
                for (const Json& option : steps[i][1])
                    option.contains("jump") ? go(word(option["jump"])) : stack.push_back(i + 1);
            } else {
                // An if may go either way, so both its label and the next step are followed.
                if (what == "if") go(operand(steps[i], 2));
                stack.push_back(i + 1);
            }
        }
        if (!ends) say(id + ": the film never ends");
        // A label that nobody jumps to does nothing by itself, so it is spared; the steps behind
        // it are still reported.
        for (size_t i = 0; i < steps.size(); i++)
            if (!visited.contains(i) && kind(steps[i]) != "label")
                say(at(i) + ": unreachable step " + kind(steps[i]));
    }

    const std::string& id;
    const Json& scene;
    const ValidateOptions& options;
    std::map<std::string, size_t> labels;
    std::vector<std::string> problems;
};

} // namespace

std::vector<std::string> film(const std::string& id, const Json& scene, const ValidateOptions& options) {
    return Reader(id, scene, options).read();
}

// Files a film's id under each flag that it reads in an if or writes in a set step or in an option
// of a decision. A film that reads a flag twice stands there twice.
Flags flags(const std::map<std::string, const Json*>& scenes) {
    Flags all;
    for (const auto& [id, scene] : scenes)
        for (const Json& step : scene->value("steps", Json::array())) {
            std::string what = step.empty() ? "" : word(step[0]);
            if (what == "if" && step.size() > 1) all.read[word(step[1], "flag")].push_back(id);
            if (what == "set" && step.size() > 1) all.written[word(step[1])].push_back(id);
            if (what == "decide" && step.size() > 1)
                for (const Json& option : step[1]) {
                    const Json set = option.value("set", Json::object());
                    for (const auto& [flag, value] : set.items()) all.written[flag].push_back(id);
                }
        }
    // Runs after all films are read, because a flag may be written in a later film than the one
    // that asks for it.
    for (const auto& [flag, scenes] : all.read)
        if (!all.written.contains(flag)) all.unwritten.push_back(flag);
    return all;
}

} // namespace game::saga::film::validate
