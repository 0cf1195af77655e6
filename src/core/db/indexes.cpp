/*
 * Brings the indexes of a save up to a fixed list. The names in `sqlite_master` are read first;
 * then one pass over the list builds each index name from its table and columns and creates what
 * is missing, all in a single transaction. Names alone decide what is missing, so an index of the
 * right name is taken as done, whatever it covers.
 */
#include "core/db/indexes.h"

#include "core/db/transaction.h"

#include <unordered_set>

namespace game::db::indexes {

namespace {

// An entry whose columns change gets a new name and so a new index. The old one stays in saves
// that have it, since nothing here drops it.
struct Index {
    // Spelt as in the save, capitals included: `ensure` compares exactly, though SQLite doesn't,
    // and passes over a table it can't find without a word.
    const char* table;
    // The order counts: "who, released" serves a search by slot, or by slot and release, but
    // hardly one by release alone. Plain column names only: the text goes into the index name too,
    // where a bracket would break the statement, and `tryExec` would hide that.
    const char* columns;
};

// clang-format off
constexpr Index INDEXES[] = {
    {"songs", "who, released"}, {"songs", "who, album"}, {"albums", "who, released"}, {"videos", "who, released"},
    {"videos", "who, album"}, {"rappers", "who, selected"}, {"rappers", "who, relationship"}, {"hot", "who, id"},
    {"hot200", "who, id"}, {"chartsHistory", "who, id"}, {"albumsHistory", "who, id"},
    {"stats", "who, year, week"}, {"noti", "who"}, {"requests", "who"}, {"instagram", "who"}, {"twitter", "who"},
    {"tiktok", "who"}, {"tiktok_post", "who"}, {"social_comment", "who, platform, post"},
    {"social_viral", "who, platform, post"}, {"awards", "who, year"}, {"tours", "who, finished"},
    {"labels", "who, now"}, {"ava_actions", "who"}, {"houses", "who, bought"}, {"vehicles", "who, bought"},
    {"merch", "who, bought"}, {"clothes", "who, bought"}, {"jew", "who, bought"}, {"npc_artist", "who"},
    {"npc_songs", "who, t0"}, {"npc_songs", "who, genre, score"}, {"npc_songs", "artist"},
    {"npc_albums", "who, t0"}, {"npc_albums", "who, genre, score"}, {"npc_albums", "artist"},
    {"item_genre", "kind, id"}, {"chart_stat", "who, kind, ref"}, {"artist_origin", "who, artist"},
    {"dating_prefs", "who"}, {"mail_state", "who, key"}, {"mail_sent", "who"}, {"ig_account", "who, following"},
    {"ig_post", "who, abs"}, {"ig_post", "who, account"}, {"ig_story", "who, abs"},
    {"ig_comment", "who, target, post"}, {"ig_like", "who, target, post"}, {"ig_saved", "who, target, post"},
    {"ig_dm", "who, account"}, {"ig_notice", "who, read"}, {"fb_account", "who, relation"},
    {"fb_post", "who, abs"}, {"fb_post", "who, author"}, {"fb_comment", "who, post"}, {"fb_react", "who, post"},
    {"fb_notice", "who, read"}, {"wellbeing", "who"}, {"scandal", "who, open"}, {"label_terms", "who, labelId"},
    {"offer", "who"}, {"staff", "who, role"}, {"loan", "who"}, {"tax_log", "who, year"}, {"rival", "who, state"},
    {"tour_state", "who, tourId"}, {"release_plan", "who, id"}, {"news", "who, kind"}, {"goal", "who, key"},
    {"trend", "who"}, {"listener_year", "who, year"}, {"listener_base", "who"}, {"song_state", "who, kind, id"},
    {"stream_week", "who, kind, id"}, {"stream_event", "who, year, week"}, {"platform_profile", "who, platform"},
    {"platform_week", "who, platform, year, week"}, {"platform_song", "who, platform, songId"},
    {"platform_opt", "who, songId"}, {"platform_playlist", "who, endAbs"}, {"platform_deal", "who, state"},
    {"platform_pitch", "who, result"}, {"platform_meta", "who"}, {"era_state", "who"}, {"genre_now", "who"},
    {"genre_share", "who, abs"}, {"npc_era", "who, artist"}, {"airplay", "who, songId"}, {"tv_rotation", "who"},
    {"release_format", "who, kind, id"}, {"physical_week", "who, year, week"}, {"analog_meta", "who"},
    {"song_origin", "who, songId"}, {"distribution", "who"}, {"dist_pending", "who, due"},
    {"dist_release", "who, kind, id"}, {"dist_advance", "who, state"}, {"label_co", "who, id"},
    {"label_roster", "who, state, labelId"}, {"label_roster", "who, artist"},
    {"label_share", "who, labelId, abs"}, {"label_week", "who, abs"}, {"social2_post", "who, platform"},
    {"social2_meta", "who, platform"}, {"social2_week", "who, platform, abs"}, {"tiktok_sound", "who, songId"},
    {"skill_move", "who"}, {"skill_week", "who, week"}, {"skill_coach", "who"}, {"skill_session", "who, song"},
    {"clock", "who"}, {"action_slot", "who"}, {"prison", "who"}, {"parole", "who"}, {"producer_career", "who"},
    {"producer_job", "who, status"}, {"producer_staff", "who"}, {"producer_event", "who"},
    {"producer_catalog", "who, released"}, {"actor_audition", "who, stage"}, {"actor_contract", "who, phase"},
    {"actor_take", "who, contract"},
};
// clang-format on

} // namespace

// A second call changes nothing, but tries again what was refused for a missing column.
void ensure(Connection& db) {
    std::vector<std::string> names = db.rows<std::string>("SELECT name FROM sqlite_master");
    std::unordered_set<std::string> existing(names.begin(), names.end());
    // Spares a commit for each index. If a failure ends the transaction from inside, `tryExec`
    // throws instead of answering false, so the rest isn't written outside it.
    transaction::run(db, [&] {
        for (const Index& index : INDEXES) {
            // For "songs" and "who, released" this becomes idx_songs_who_released.
            // `Connection::index` names by the same rule, so neither repeats what the other has
            // made.
            std::string name = std::string("idx_") + index.table + "_";
            for (const char* c = index.columns; *c; c++)
                if (*c != ' ') name += *c == ',' ? '_' : *c;
            // A table of an older save may lack the column; then it does without the index.
            if (existing.contains(index.table) && !existing.contains(name))
                db.tryExec("CREATE INDEX " + name + " ON " + index.table + " (" + index.columns + ")");
        }
    });
}

} // namespace game::db::indexes
