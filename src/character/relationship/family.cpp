#include "character/relationship/family.h"

#include "career/record.h"
#include "character/relationship/artists/store.h"
#include "character/relationship/rules.h"
#include "core/db/connection.h"

#include <algorithm>

namespace game::relationship::family {

using namespace time::calendar;

static void addArtists(db::Connection& db, int who, FamilySummary& family) {
    if (!db.has("artist_meta")) return;
    bool ties = db.has("artist_ties");
    struct Tie {
        std::string name;
        bool romance, mentor;
        std::string stage;
        int since;
        bool graduated;
    };
    std::string columns = ties ? "romanceSince, graduated" : "0, 0",
                joined = ties ? "LEFT JOIN artist_ties t ON t.who = m.who AND t.rapperId = m.rapperId " : "";
    for (const Tie& tie :
         db.rows<Tie>("SELECT name, romance, mentor, stage, " + columns + " FROM artist_meta m JOIN rappers r ON " +
                          "r.who = m.who AND r.id = m.rapperId " + joined + "WHERE m.who = ? ORDER BY name",
                      who)) {
        if (tie.romance)
            family.romances.push_back({tie.name, std::string(artists::stageLabel(tie.stage)),
                                       tie.since > 0 ? std::optional(yearOf(tie.since)) : std::nullopt});
        if (tie.mentor) family.mentees.push_back(tie.name);
        if (tie.graduated) family.graduates.push_back(tie.name);
    }
}

static void addPartner(db::Connection& db, int who, FamilySummary& family) {
    struct Row {
        int64_t id;
        std::string name;
        int age, metAbs;
    };
    family.former = db.value<int>("SELECT COUNT(*) FROM partners WHERE who = ? AND ended = 1", who);
    auto row =
        db.row<Row>("SELECT id, name, age, metAbs FROM partners WHERE who = ? AND ended = 0 ORDER BY id DESC", who);
    if (!row) return;
    family.partner = {row->name, rules::partnerAge(row->age, row->metAbs, family.now), "", yearOf(row->metAbs), {}};
    if (db.has("partner_meta"))
        family.partner->stage =
            db.value<std::string>("SELECT stage FROM partner_meta WHERE partnerId = ?", row->id);
    if (db.has("partner_milestones"))
        if (auto married =
                db.row<int>("SELECT abs FROM partner_milestones WHERE partnerId = ? AND kind = 'married'", row->id))
            family.partner->marriedYear = yearOf(*married);
}

static void addChildren(db::Connection& db, int who, FamilySummary& family) {
    if (!db.has("partner_children")) return;
    struct Row {
        std::string name, sex;
        int bornAbs;
        std::optional<int> dueAbs;
    };
    for (const Row& child :
         db.rows<Row>("SELECT name, sex, bornAbs, dueAbs FROM partner_children WHERE who = ? ORDER BY id", who)) {
        int weeks = family.now - child.bornAbs;
        if (child.bornAbs > 0)
            family.children.push_back(
                {child.name.empty() ? "Baby" : child.name, child.sex, weeks / WEEKS_IN_YEAR, weeks / 4});
        else
            family.expecting = std::max(0, child.dueAbs.value_or(family.now) - family.now);
    }
}

FamilySummary summary(db::Connection& db, int who) {
    FamilySummary family{.now = career::record(db, who).abs()};
    addArtists(db, who, family);
    if (!db.has("partners")) return family;
    addPartner(db, who, family);
    addChildren(db, who, family);
    return family;
}

} // namespace game::relationship::family
