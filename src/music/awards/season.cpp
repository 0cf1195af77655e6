// The season's two steps: an edition is nominated, then decided, each once.
#include "career/audience.h"
#include "career/news.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "music/awards/store.h"
#include "music/awards/strings.h"
#include "music/listeners/audience.h"

#include <cmath>

namespace game::awards::store {

namespace {

// Whoever has the most nominations or trophies of an edition; the player wins a tie.
struct Leader {
    std::string artist, name;
    int count = 0;
};
Leader leader(const std::map<std::string, int>& counts, const std::map<std::string, std::string>& names) {
    Leader best;
    for (const auto& [artist, count] : counts)
        if (count > best.count || (count == best.count && artist == model::PLAYER))
            best = {artist, names.at(artist), count};
    return best;
}

// Neighbours in a season, and the same evening a year later, have other headlines. The first one also fits a name
// that can't be there: of the dead, or of somebody in prison.
template <size_t SIZE>
const strings::Text& inTurn(const std::array<strings::Text, SIZE>& wordings, const Ceremony& ceremony, int year,
                            const career::Record& me) {
    return wordings[me.alive() && me.free() ? size_t(ceremony.id + year) % SIZE : 0];
}

void headline(db::Connection& db, int who, int abs, const std::string& text) {
    career::report(db, who, time::calendar::yearOf(abs), time::calendar::weekOf(abs), "award", text);
}

// What has won is heard on playlists again: a song, or all of an album.
void liftSongs(db::Connection& db, int who, const model::Nominee& winner) {
    if (winner.kind != model::Kind::SONG && winner.kind != model::Kind::ALBUM) return;
    db.exec(
        "UPDATE song_state SET plWeeks = MAX(COALESCE(plWeeks, 0), ?), plMult = MAX(COALESCE(plMult, 1), ?) WHERE "
        "who = ?3 AND kind = 'song' AND id IN (SELECT id FROM songs WHERE who = ?3 AND CASE WHEN ?4 THEN id = ?5 "
        "ELSE ?5 IN (album, album2) END)",
        model::BUMP_WEEKS, model::BUMP_MULT, who, winner.kind == model::Kind::SONG, winner.ref);
}

} // namespace

bool nominate(db::Connection& db, int who, const Ceremony& ceremony, int year, int abs) {
    if (db.value<bool>("SELECT EXISTS (SELECT 1 FROM award_ceremony WHERE who = ? AND year = ? AND ceremony = ?)",
                       who, year, ceremony.id))
        return false;
    Contenders season = entries(db, who, ceremony, year);
    std::map<std::string, int> counts;
    std::map<std::string, std::string> names;
    db::transaction::run(db, [&] {
        for (const AwardCategory& category : ceremony.categories)
            for (const model::Nominee& one : model::shortlist(ceremony, category, season.entries, season.context)) {
                counts[one.artist]++;
                names[one.artist] = one.artistName;
                db.exec("INSERT INTO award_nominee (who, year, ceremony, category, rank, kind, ref, npc, artist, "
                        "name, title, genre, pChart, pAudience, pCraft, pBuzz, score, odds, won) "
                        "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, 0)",
                        who, year, ceremony.id, category.id, one.rank, catalog::name(one.kind), one.ref, one.npc,
                        one.artist, one.artistName, one.title, one.genre, one.parts.chart, one.parts.audience,
                        one.parts.craft, one.parts.buzz, one.score, one.odds);
                if (!one.npc)
                    db.exec("INSERT INTO awards (who, awardID, year, what, win) VALUES (?, ?, ?, ?, 0)", who,
                            catalog::awardId(ceremony.id, category.id), year, one.title);
            }
        db.exec("INSERT INTO award_ceremony (who, year, ceremony, state, nominatedAbs, heldAbs) "
                "VALUES (?, ?, ?, 'nominated', ?, ?)",
                who, year, ceremony.id, abs, model::dates(ceremony, year).ceremonyAbs);
        if (counts.contains(model::PLAYER)) career::addPopularity(db, who, model::NOMINATION_POPULARITY);

        auto mine = counts.find(model::PLAYER);
        if (mine != counts.end())
            week::notify(db, who, strings::NOMINATED_NOTE(ceremony.name, mine->second), week::Weight::TRIUMPH,
                         "awards_hub");
        else
            week::notify(db, who, strings::NOMINATED_NONE(ceremony.name), week::Weight::RECEIPT, "awards_hub");
        if (Leader first = leader(counts, names); first.count >= 2)
            headline(db, who, abs,
                     inTurn(strings::HEAD_LEADS, ceremony, year, career::record(db, who))(first.name, ceremony.name,
                                                                                          first.count));
        else if (first.count == 1)
            headline(db, who, abs, strings::HEAD_NOMINEES(ceremony.name));
    });
    return true;
}

std::optional<NightResult> decide(db::Connection& db, int who, const Ceremony& ceremony, int year, int abs) {
    std::optional<EditionView> night = edition(db, who, year, ceremony.id);
    if (!night || night->state != State::NOMINATED) return {};
    // In the order of the evening: who has won before is weighed down by it.
    std::ranges::sort(night->categories, {}, [](const EditionCategory& held) { return held.category; });

    model::AwardContext context{.who = who, .year = year};
    context.playerFactor = model::playerFactor(difficulty::effects::bars(career::record(db, who).level));
    if (int level = campaign(db, who, ceremony, year); level > 0)
        context.campaign = model::CAMPAIGN_BUZZ[size_t(level) - 1];

    NightResult result;
    double growth = 1;
    db::transaction::run(db, [&] {
        for (EditionCategory& held : night->categories) {
            const model::Nominee& winner =
                held.nominees[model::decideNight(held.nominees, ceremony, *held.category, context)];
            for (const model::Nominee& one : held.nominees) {
                db.exec(
                    "UPDATE award_nominee SET score = ?, odds = ?, won = ? WHERE who = ? AND year = ? AND ceremony "
                    "= ? AND category = ? AND rank = ?",
                    one.score, one.odds, one.won, who, year, ceremony.id, held.category->id, one.rank);
                result.nominations += !one.npc;
            }
            result.byArtist[winner.artist]++;
            result.names[winner.artist] = winner.artistName;
            if (winner.npc) continue;
            result.wins++;
            if (!result.firstWin) result.firstWin = held.category;
            model::WinEffect effect = model::winEffect(ceremony, *held.category);
            result.popularity += effect.popularity;
            growth *= 1 + effect.fans;
            db.exec("UPDATE awards SET win = 1 WHERE who = ? AND awardID = ? AND year = ?", who,
                    catalog::awardId(ceremony.id, held.category->id), year);
            liftSongs(db, who, winner);
        }
        growth = std::min(growth, model::MOST_GROWTH);
        result.fans = growth - 1;
        result.popularity = std::min(result.popularity, model::MOST_POPULARITY);
        if (result.popularity > 0) career::addPopularity(db, who, result.popularity);
        if (growth > 1) audience::change(db, who, {.fans = audience::now(db, who).fans * (growth - 1)});
        db.exec(
            "UPDATE award_ceremony SET state = 'decided', heldAbs = ? WHERE who = ? AND year = ? AND ceremony = ?",
            abs, who, year, ceremony.id);

        auto firstWin = [&] {
            return strings::HEAD_WIN(result.names.at(model::PLAYER), strings::category(*result.firstWin, year),
                                     ceremony.name);
        };
        if (result.wins > 0) // with a single nomination there is no count to tell, but what was won
            week::notify(db, who,
                         result.nominations == 1
                             ? firstWin()
                             : strings::NIGHT_NOTE(ceremony.name, result.wins, result.nominations),
                         week::Weight::TRIUMPH, "awards_hub");
        else if (result.nominations > 0)
            week::notify(db, who, strings::NIGHT_NOTHING(ceremony.name, result.nominations), week::Weight::NEWS,
                         "awards_hub");
        if (Leader first = leader(result.byArtist, result.names); first.count >= 3)
            headline(db, who, abs,
                     inTurn(strings::HEAD_SWEEP, ceremony, year, career::record(db, who))(first.name, ceremony.name,
                                                                                          first.count));
        else if (result.firstWin)
            headline(db, who, abs, firstWin());
        else if (first.count > 0)
            headline(
                db, who, abs,
                inTurn(strings::HEAD_NIGHT, ceremony, year, career::record(db, who))(ceremony.name, first.name));
    });
    return result;
}

void weekly(db::Connection& db, int who, int abs) {
    constexpr int GRACE = 8; // weeks in which a missed night is held after all
    int now = time::calendar::yearOf(abs);
    for (const Ceremony& ceremony : catalog::ceremonies())
        for (int year : {now, now + 1}) {
            if (!model::held(ceremony, year)) continue;
            model::CeremonyDates when = model::dates(ceremony, year);
            if (when.nominationAbs <= abs && abs < when.ceremonyAbs)
                nominate(db, who, ceremony, year, abs);
            else if (when.ceremonyAbs <= abs && abs < when.ceremonyAbs + GRACE)
                decide(db, who, ceremony, year, abs);
        }
}

} // namespace game::awards::store
