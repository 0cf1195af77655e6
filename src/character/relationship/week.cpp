// A week of love: neglect, births and birthdays, the bill, artists' ties, paparazzi, and nights that come to light.
#include "career/chapters.h"
#include "career/news.h"
#include "career/record.h"
#include "career/ties.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "career/week/waiting.h"
#include "character/relationship/artists/store.h"
#include "character/relationship/schema.h"
#include "character/relationship/store.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/random.h"
#include "music/streams/schema.h"
#include "world/band/store.h"

namespace game::relationship {

namespace {

constexpr double PAPARAZZI_CHANCE = 0.02, FOUND_OUT_CHANCE = 0.25;
constexpr int FOUND_OUT = -15;

void bill(db::Connection& db, int who, const WeekState& state) {
    auto bill = store::payBill(db, who, state.abs(), state.fameTier);
    if (!bill) return;
    using namespace rules;
    std::string items;
    for (Item item : {PARTNER, CELEBRITY, ARTISTS, MENTEES, CHILDREN, SUPPORT, CONNECTIONS, PLUS})
        if (auto paid = bill->items[item])
            items += (items.empty() ? "" : ", ") + std::string(ITEM_NAMES[item]) + " $" + functions::comma(*paid);
    std::string owed = functions::comma(bill->owed);
    if (bill->paid > 0)
        week::notify(db, who, "Love cost you $" + functions::comma(bill->paid) + " this week (" + items + ").",
                     week::Weight::RECEIPT, "relantionship");
    if (bill->owed > 0)
        week::notify(db, who,
                     (bill->paid > 0 ? "You could not pay $" + owed + " of this week's love bill."
                                     : "You could not pay this week's love bill: $" + owed + " owed.") +
                         (bill->noticed.empty() ? "" : " " + bill->noticed + " noticed.") +
                         (bill->plusCancelled ? " Your PLUS plan was cancelled." : ""),
                     week::Weight::ROUTINE, "relantionship");
}

struct Partner {
    int64_t id;
    std::string name;
    int anniversaryAbs;
    bool celebrity;
};
std::optional<Partner> partnerOf(db::Connection& db, int who) {
    return db.row<Partner>(
        "SELECT partners.id, name, anniversaryAbs, celebrity FROM partners JOIN partner_meta ON partnerId = "
        "partners.id WHERE partners.who = ? AND ended = 0 ORDER BY partners.id DESC",
        who);
}

void nightsOut(db::Connection& db, int who, int abs) {
    std::optional<Partner> partner = partnerOf(db, who);
    for (int week : db.rows<int>(
             "SELECT atWeek FROM partner_hookups WHERE who = ? AND settled = 0 AND target <> 'partner' AND "
             "atWeek < ? ORDER BY rowid",
             who, abs)) {
        if (partner && chance().fraction() < FOUND_OUT_CHANCE) {
            db.exec("UPDATE partners SET affinity = MAX(0, affinity + ?), upset = 1 WHERE id = ?", FOUND_OUT,
                    partner->id);
            store::tell(db, who, partner->id, abs, "cheated", FOUND_OUT,
                        partner->name + " found out about a night out.");
            week::notify(db, who, partner->name + " found out. Resolve it before anything else.",
                         week::Weight::NEWS, "relantionship");
        }
        db.exec("UPDATE partner_hookups SET settled = 1 WHERE who = ? AND atWeek = ?", who, week);
    }
}

void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled) return;
    int abs = state.abs();
    bool alive = !store::tooLate(db, who); // the family and its bill live on
    store::tick(db, who, abs);
    std::string name = band::store::billed(db, who);
    auto report = [&](const char* kind, const std::string& headline) {
        career::report(db, who, state.year, state.week, kind, headline);
    };
    for (const store::Birth& birth : store::births(db, who, abs)) {
        std::string born = i18n::fill(
            birth.sex == "girl" ? "A girl was born to # and #" : "A boy was born to # and #", {name, birth.parent});
        week::notify(db, who, born, week::Weight::TRIUMPH, "relantionship"); // the name waits on HOME, too
        report("birth", born);
    }
    for (const store::Birthday& day : store::birthdays(db, who, abs))
        week::notify(db, who,
                     day.name + " turns " + std::to_string(day.age) + " this week." +
                         (day.partner && alive ? " A GIFT would be remembered." : ""),
                     week::Weight::MOMENT, "relantionship");
    bill(db, who, state);
    std::vector<artists::TieEvent> ties = artists::tick(db, who, abs);
    if (alive)
        for (const artists::TieEvent& event : artists::drama(db, who, abs)) ties.push_back(event);
    for (const artists::TieEvent& event : ties) {
        week::notify(db, who, event.text, event.over ? week::Weight::DANGER : week::Weight::NEWS,
                     event.over ? "relantionship" : "");
        if (!event.headline.empty()) report("relationship", event.headline);
    }

    if (std::optional<Partner> partner = partnerOf(db, who); partner && alive) {
        if (rules::anniversary(partner->anniversaryAbs, abs))
            week::notify(db, who, "Your anniversary with " + partner->name + ". Time to CELEBRATE.",
                         week::Weight::MOMENT, "relantionship");
        if (partner->celebrity && chance().fraction() < PAPARAZZI_CHANCE) {
            std::string seen =
                "PAPARAZZI: " + (name.empty() ? "You" : name) + " and " + partner->name + " spotted together";
            week::notify(db, who, seen, week::Weight::NEWS, "relantionship");
            report("relationship", seen);
            career::addPopularity(db, who, 2);
        }
    }
    for (auto& [stage, price] :
         db.rows<std::string, int64_t>("SELECT stage, price FROM artist_meta JOIN rappers ON rappers.id = rapperId "
                                       "WHERE artist_meta.who = ? AND romance = 1",
                                       who))
        if (rules::isCelebrityArtist(price)) career::addPopularity(db, who, artists::weeklyPopularity(stage));
    for (int64_t mentee : db.rows<int64_t>("SELECT rapperId FROM artist_meta WHERE who = ? AND mentor = 1", who))
        ties::change(db, who, mentee, 1);
    nightsOut(db, who, abs);
}
const week::pipeline::Part part("week.relationship.update", update);

const week::Waiting waiting([](db::Connection& db, int who) {
    std::vector<week::Decision> lines;
    if (!schema::enabled) return lines;
    for (int64_t child :
         db.rows<int64_t>("SELECT id FROM partner_children WHERE who = ? AND named = 0 AND bornAbs > ?", who,
                          career::record(db, who).abs() - rules::NEWBORN))
        lines.push_back({i18n::tr("Give the baby a name"), "child_name", week::Decision::WAITS, child});
    auto waits = db.row<std::string, int64_t>(
        "SELECT name, dating_matches.rowid FROM dating_matches JOIN dating_profiles ON key = profileKey AND "
        "dating_profiles.who = dating_matches.who WHERE dating_matches.who = ? AND status = 'matched' ORDER BY "
        "matchedAbs, dating_matches.rowid",
        who);
    if (waits && !store::barred(db, who) && !store::locked(db, who))
        lines.push_back({i18n::format("# would like to meet you", std::get<0>(*waits)), "relantionship",
                         week::Decision::WAITS, std::get<1>(*waits)});
    auto upset = db.rows<std::string>( // as LOVE will find them
        "SELECT name FROM partners JOIN partner_meta ON partner_meta.partnerId = partners.id WHERE partners.who = ? "
        "AND ended = 0 AND (dates > 0 OR stage <> '') AND (upset = 1 OR lastAbs + ? <= ?)",
        who, rules::UPSET_AFTER_IDLE_WEEKS, career::record(db, who).abs());
    for (const std::string& name : upset)
        lines.push_back({i18n::format("# is upset with you - make up", name), "relantionship"});
    return lines;
});

const career::Chapters chapters([](db::Connection& db, int who, int year) -> std::vector<career::Chapter> {
    if (!schema::enabled) return {};
    std::string text;
    for (
        const std::string& note : db.rows<std::string>(
            "SELECT note FROM partner_events e WHERE who = ? AND atWeek BETWEEN ? AND ? AND (kind = 'birth' OR (kind IN "
            "('breakup', 'ended') AND EXISTS (SELECT 1 FROM partners WHERE id = e.partnerId AND dates >= 3)) OR "
            "(kind = 'milestone' AND note <> 'Your family grew.')) ORDER BY rowid DESC LIMIT 3", // no mere
                                                                                                 // acquaintance
            who, time::calendar::absWeek(year, 1), time::calendar::absWeek(year, time::calendar::WEEKS_IN_YEAR)))
        text = i18n::tr(note) + (text.empty() ? "" : " ") + text;
    if (text.empty()) return {};
    return {{"heart-fill", "LOVE & FAMILY", text}};
});

} // namespace
} // namespace game::relationship
