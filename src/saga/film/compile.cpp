/*
 * Compiles a written shot into a list of timed events that can be played straight through. The
 * constructor copies the shot's settings, open() adds what stands or sounds from the start, and
 * cue() turns each entry of the timeline into events, timed by itself or by the cue before. run()
 * then sorts them, looks for lines that overlap and settles the duration. Faults of the script are
 * gathered in `problems` while the compiling goes on.
 */
#include "saga/film/compile.h"

#include "core/numbers.h"

#include <algorithm>
#include <cmath>

namespace game::saga::film {

namespace {

constexpr double TAIL = 0.6, NEAR = 0.000001;

// A value of another type counts as missing, so the caller's default takes its place.
std::optional<std::string> word(const Json& shot, const char* key) {
    auto found = shot.find(key);
    return found != shot.end() && found->is_string() ? std::optional(found->get<std::string>()) : std::nullopt;
}
std::optional<double> number(const Json& record, const char* key) {
    auto found = record.find(key);
    return found != record.end() && found->is_number() ? std::optional(found->get<double>()) : std::nullopt;
}

class Compiler {
public:
    Compiler(const Json& shot, const Resolve& resolve) : shot(shot), resolve(resolve) {
        made.id = word(shot, "id").value_or("");
        made.set = word(shot, "set").value_or("");
        made.transition = word(shot, "enter").value_or("cut");
        made.grade = word(shot, "grade");
        made.music = word(shot, "music");
        made.ambience = word(shot, "ambience");
        made.handheld = number(shot, "handheld");
        if (auto camera = shot.find("camera"); camera != shot.end()) made.camera = *camera;
        if (auto cast = shot.find("cast"); cast != shot.end() && cast->is_object()) made.cast = *cast;
    }

    CompiledShot run() {
        open();
        if (auto timeline = shot.find("timeline"); timeline != shot.end())
            for (size_t i = 0; i < timeline->size(); i++) cue((*timeline)[i], i + 1);
        // The sort isn't stable, so `order` decides between equal times. The opening events are
        // added first and thus come before a cue at 0.
        auto earlier = [](const FilmEvent& a, const FilmEvent& b) {
            return a.t != b.t ? a.t < b.t : a.order < b.order;
        };
        std::ranges::sort(made.events, earlier);
        std::ranges::stable_sort(made.lines, {}, &SpokenLine::t0);
        // Sorted by their start, neighbours are enough to find an overlap. NEAR lets a line begin
        // where the last one ends in spite of rounding.
        for (size_t i = 1; i < made.lines.size(); i++)
            if (made.lines[i].t0 < made.lines[i - 1].t1 - NEAR)
                problem("two lines at once around " + functions::fixed(made.lines[i].t0, 1) + " s");
        // A written `dur` wins. Otherwise an end at 4.2 gives 4.8 with the usual tail.
        made.duration = number(shot, "dur").value_or(end + number(shot, "tail").value_or(TAIL));
        return std::move(made);
    }

private:
    void problem(const std::string& text) { made.problems.push_back(made.id + ": " + text); }

    // Events go through here, so that `order` stays unique and `end` follows the latest finish.
    void add(FilmEvent event) {
        event.order = int(made.events.size()) + 1;
        end = std::max(end, event.t + event.dur);
        made.events.push_back(std::move(event));
    }

    // Puts the cast in place at 0, with `mood` preferred to `pose`, and starts music, ambience and
    // grade. `instant` tells the handlers not to let them walk in or the colour drift.
    void open() {
        for (const auto& [role, entry] : made.cast.items()) {
            Json opts{{"instant", true}};
            if (entry.contains("mood"))
                opts["mood"] = entry["mood"];
            else if (entry.contains("pose"))
                opts["mood"] = entry["pose"];
            if (entry.contains("prop")) opts["prop"] = entry["prop"];
            add({.kind = verbs::Kind::ACTOR,
                 .target = role,
                 .verb = "enter",
                 .args = {entry.value("at", Json("center"))},
                 .opts = std::move(opts),
                 .opening = true});
        }
        if (made.music)
            add({.verb = "music", .args = {*made.music}, .opts = shot.value("musicOptions", Json::object())});
        if (made.ambience) add({.verb = "ambience", .args = {*made.ambience}});
        if (made.grade) add({.verb = "grade", .args = {*made.grade}, .opts = {{"instant", true}}});
    }

    // After a cue from 2 to 5, "after" gives 5 and "with" gives 2; a number is a time of the shot.
    // A time that can't be read is reported and treated as "after".
    double begin(const Json& at, size_t number) {
        if (at.is_number()) return at.get<double>();
        std::string text = at.is_string() ? at.get<std::string>() : at.dump();
        if (text != "after" && text != "with") {
            problem("cue " + std::to_string(number) + ": bad time " + text);
            return last.t1;
        }
        if (number == 1) problem("cue 1: '" + text + "' has no cue before it");
        return text == "after" ? last.t1 : last.t0;
    }

    // A cue is written as time, verb, arguments and, if the last entry is an object, options. One
    // with an unknown verb is reported and left out, and `last` stays as it was, so a following
    // "after" counts from the last cue that was understood.
    void cue(const Json& written, size_t number_) {
        std::string name = written.size() > 1 && written[1].is_string() ? written[1].get<std::string>() : "";
        auto verb = verbs::lookup(name);
        if (!verb) return problem("cue " + std::to_string(number_) + ": unknown verb " + name);
        FilmEvent event{.kind = verb->kind, .target = verb->target, .verb = verb->name, .cue = number_};
        size_t count = written.size();
        if (count > 2 && written.back().is_object()) event.opts = written[--count];
        for (size_t i = 2; i < count; i++)
            event.args.push_back(int(i) - 2 < verb->spec->texts ? Json(resolve(written[i])) : written[i]);
        event.t = begin(written[0], number_) + number(event.opts, "gap").value_or(0);
        event.dur = verbs::duration(*verb->spec, event.args, event.opts);
        if (event.verb == "say" || event.verb == "narrate")
            made.lines.push_back({event.t, event.t + event.dur, event.target});
        // Must be set before the event is moved away below. The gap is part of it, so later cues
        // follow the shifted time.
        last = {event.t, event.t + event.dur, ""};
        if (event.kind == verbs::Kind::GLOBAL && event.verb == "beat")
            beat(event);
        else
            add(std::move(event));
    }

    // Breaks a beat into single ticks; the beat itself isn't added. At 120 bpm over 2 s the period
    // is 0.5 and four ticks fall at 0, 0.5, 1 and 1.5 after its start.
    void beat(const FilmEvent& cue) {
        double period = 60 / number(cue.opts, "bpm").value_or(120) * number(cue.opts, "every").value_or(1);
        // Written this way round it also turns away NaN, which fails every comparison.
        if (!(period > 0)) return;
        // NEAR saves the last tick from rounding: 0.6 / 0.2 comes out just below 3 and would
        // otherwise be cut to 2.
        int count = int(std::floor(cue.dur / period + NEAR));
        for (int tick = 0; tick < count; tick++) {
            Json opts{{"tick", tick}};
            // The options that the player reads again at each tick.
            for (const char* key : {"who", "power", "bpm", "color"})
                if (cue.opts.contains(key)) opts[key] = cue.opts[key];
            add({.t = cue.t + tick * period, .verb = "beat_tick", .args = cue.args, .opts = opts, .cue = cue.cue});
        }
    }

    const Json& shot;
    const Resolve& resolve;
    CompiledShot made;
    double end = 0;
    SpokenLine last; // the times of the cue before
};

} // namespace

CompiledShot compile(const Json& shot, const Resolve& resolve) { return Compiler(shot, resolve).run(); }

} // namespace game::saga::film
