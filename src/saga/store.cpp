/*
 * Keeps a story career's flags, seen scenes and journal in tables, with `who` in each query. host
 * wraps the flags and the text tokens in callbacks for a scene that plays; apply carries out the
 * effects that a scene leaves behind. Changes of more than one statement run in a transaction.
 */
#include "saga/store.h"

#include "career/record.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "saga/cast.h"
#include "saga/effects.h"
#include "saga/text.h"

namespace game::saga::store {

std::optional<std::string> get(db::Connection& db, int who, const std::string& flag) {
    // If a key had more than one row, the newest would count.
    return db.row<std::string>("SELECT value FROM saga_flag WHERE who = ? AND key = ? ORDER BY rowid DESC", who,
                               flag);
}

void set(db::Connection& db, int who, const std::string& flag, const std::optional<std::string>& value) {
    // Deleting first leaves one row per key, and none when there is no value. The transaction
    // keeps the old value from being lost if the INSERT fails.
    db::transaction::run(db, [&] {
        db.exec("DELETE FROM saga_flag WHERE who = ? AND key = ?", who, flag);
        if (value) db.exec("INSERT INTO saga_flag (who, key, value) VALUES (?, ?, ?)", who, flag, *value);
    });
}

int now(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    return me.exists() ? me.abs() : 0;
}

bool seen(db::Connection& db, int who, const std::string& scene) {
    return db.value<bool>("SELECT EXISTS (SELECT 1 FROM saga_seen WHERE who = ? AND scene = ?)", who, scene);
}

void markSeen(db::Connection& db, int who, const std::string& scene, std::optional<int> abs) {
    if (!seen(db, who, scene))
        db.exec("INSERT INTO saga_seen (who, scene, abs) VALUES (?, ?, ?)", who, scene, abs.value_or(now(db, who)));
}

std::vector<Seen> seenList(db::Connection& db, int who) {
    // rowid keeps scenes of the same week in the order in which they were seen.
    return db.rows<Seen>("SELECT scene, abs FROM saga_seen WHERE who = ? ORDER BY abs, rowid", who);
}

std::vector<Entry> journal(db::Connection& db, int who) {
    return db.rows<Entry>("SELECT abs, text FROM saga_log WHERE who = ? ORDER BY abs DESC, rowid DESC", who);
}

StoryHost host(db::Connection& db, int who, int language, bool replay) {
    return {.replay = replay,
            .resolve = [language, tokens = cast::tokens(db, who, language)](
                           const scenes::Script& text) { return text::resolve(text, language, tokens); },
            .get = [&db, who](const std::string& flag) { return get(db, who, flag); },
            .set = [&db, who](const std::string& flag,
                              const std::optional<std::string>& value) { set(db, who, flag, value); }};
}

// Works on a copy in which each "text" has become one English string with its names filled in: a
// pair of English and Polish is reduced to the English one. The names are those from before the
// effects, as the tokens are read first.
void apply(db::Connection& db, int who, const nlohmann::json& effects) {
    text::StoryTokens tokens = cast::tokens(db, who, i18n::ENGLISH);
    nlohmann::json spoken = effects;
    for (nlohmann::json& effect : spoken)
        if (auto written = effect.find("text"); written != effect.end())
            *written = text::resolve(*written, i18n::ENGLISH, tokens);
    db::transaction::run(db, [&] { effects::apply(db, who, spoken, now(db, who)); });
}

} // namespace game::saga::store
