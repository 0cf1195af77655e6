// The legacy of a career, its way into the hall of fame, and the decisions of a story career.
#pragma once

#include "career/week/state.h"
#include "progress/story/model.h"
#include "progress/story/strings.h"

#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::story::store {

// ---- the legacy

struct ReportLine {
    const char* key; // under which the hall remembers it
    double model::Figures::*figure;
    strings::Text text;
    bool besides = false; // music
};
extern const std::vector<ReportLine> LINES;

struct LegacyReport {
    model::Figures figures;
    int64_t score = 0;
    size_t tier = 0; // place in TIERS
    std::string uid; // after the retirement
};
LegacyReport legacy(db::Connection&, int who);
bool besidesMusic(const model::Figures&); // not one song came out, but much else happened

// The career enters the hall, and its save can't be played on. Nothing for an empty slot.
std::optional<LegacyReport> retire(db::Connection&, int who);

struct HallEntry {
    int who = 0; // 0 once its save is gone
    std::string uid, name;
    int64_t score = 0;
    std::string tier;
    int year = 0, week = 0; // of the retirement
    bool submitted = false;
    std::string figures;
};
std::vector<HallEntry> hall(db::Connection&); // the best first

// What is told about a career that is over.
std::string epilogue(const HallEntry&);

// ---- the chapters

struct ArcView {
    int64_t id = 0;
    std::string kind, title;
    int beat = 1;
    bool open = false; // a decision waits
    std::string text;
    std::vector<model::Beat::Answer> choices;
    std::vector<std::string> past; // the answers given
    int openedAbs = 0, answeredAbs = 0;
};
std::optional<ArcView> arc(db::Connection&, int who); // the chapter that isn't over
model::ArcFacts facts(db::Connection&, int who);
void apply(db::Connection&, int who, const model::ArcEffects&, bool weekly = false);
bool choose(db::Connection&, int who, int index,
            bool late = false); // counts from 1; false when there's no such one

} // namespace game::story::store
