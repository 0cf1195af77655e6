// Turns a shot into events in the order of their times, with their texts in the language that is played.
#pragma once

#include "saga/film/verbs.h"

#include <functional>
#include <nlohmann/json.hpp>

namespace game::saga::film {

struct FilmEvent {
    double t = 0, dur = 0; // seconds of the shot
    verbs::Kind kind = verbs::Kind::GLOBAL;
    std::string target, verb; // the role of an actor's
    std::vector<Json> args;
    Json opts = Json::object();
    int order = 0;        // in which they were written
    size_t cue = 0;       // from 1; 0 for what the shot begins with
    bool opening = false; // an actor who stands there from the start
};
struct SpokenLine {
    double t0 = 0, t1 = 0;
    std::string who; // nobody for a narrator
};
struct CompiledShot {
    std::string id, set;
    std::vector<FilmEvent> events;
    std::vector<SpokenLine> lines;
    Json cast = Json::object();
    std::optional<Json> camera;
    std::optional<std::string> grade, music, ambience;
    std::string transition = "cut";
    std::optional<double> handheld;
    std::vector<std::string> problems;
    double duration = 0;
};

using Resolve = std::function<std::string(const Json& text)>;
CompiledShot compile(const Json& shot, const Resolve& resolve); // never throws for a fault of the script

} // namespace game::saga::film
