/*
 * Finds the story scene that waits for a career and moves the story on once the scenes of a stage
 * are seen. chapter() joins saved progress with the written script, and pending() and complete()
 * both build on it and on unseen(). complete() goes from INTRO to PLAY and from OUTRO to the next
 * INTRO; it leaves PLAY alone.
 */
#include "saga/director.h"

#include "saga/scenes.h"
#include "saga/store.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace game::saga::director {

using schema::State;

ChapterStatus chapter(db::Connection& db, int who) {
    schema::Progress now = schema::progress(db, who);
    ChapterStatus status{.number = now.chapter, .state = now.state};
    if (const scenes::Script* written = scenes::chapter(now.chapter)) {
        // Points into the script itself, so it holds only as long as that script does.
        if (auto title = written->find("title"); title != written->end()) status.title = &*title;
        status.intro = written->value("intro", std::vector<std::string>());
        status.outro = written->value("outro", std::vector<std::string>());
    }
    return status;
}

static std::optional<std::string> unseen(db::Connection& db, int who, const std::vector<std::string>& scenes) {
    for (const std::string& scene : scenes)
        if (!store::seen(db, who, scene)) return scene;
    return {};
}

std::optional<std::string> pending(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    ChapterStatus now = chapter(db, who);
    if (now.state == State::PLAY) return {};
    return unseen(db, who, now.state == State::INTRO ? now.intro : now.outro);
}

void complete(db::Connection& db, int who) {
    if (!schema::enabled) return;
    ChapterStatus now = chapter(db, who);
    int abs = store::now(db, who);
    // An empty list counts as seen, so a chapter without an intro goes straight to PLAY. One call
    // makes at most one step.
    if (now.state == State::INTRO && !unseen(db, who, now.intro))
        schema::setProgress(db, who, {now.number, State::PLAY}, abs);
    else if (now.state == State::OUTRO && !unseen(db, who, now.outro))
        schema::setProgress(db, who, {std::min(schema::CHAPTERS, now.number + 1), State::INTRO}, abs);
}

} // namespace game::saga::director
