#include "phone/wiki/article.h"

#include "business/actor_career/store.h"
#include "business/producer_career/store.h"
#include "business/wealth/lifestyle.h"
#include "core/db/connection.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "music/artist/strings.h"
#include "phone/wiki/strings.h"
#include "week/studio/store.h"
#include "world/band/schema.h"
#include "world/band/store.h"

namespace game::wiki::article {

namespace {

constexpr const char* INDEPENDENT = "Independent";

// "1 album", "3 albums", in the language of the game.
std::string counted(int count, const char* things) { return i18n::format(things, count); }

std::string joined(const std::vector<std::string>& names) {
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? "" : ", ") + name;
    return list;
}

} // namespace

Facts facts(db::Connection& db, int who) {
    Facts facts{.me = career::record(db, who)};
    if (!facts.me.alive()) facts.died = db.value<int>("SELECT deathyear FROM data WHERE who = ?", who);
    facts.label = db.value<std::string>("SELECT name FROM labels WHERE who = ? AND now = 1", who);
    facts.own = studio::store::ownLabel(db, who);
    facts.roles = actor_career::store::read(db, who).credits;
    facts.productions = producer_career::store::read(db, who).productions;
    std::tie(facts.first, facts.songs, facts.singles) =
        db.row<int, int, int>(
              "SELECT MIN(year), COUNT(*), SUM(album = 1) FROM songs WHERE who = ? AND released = 1", who)
            .value_or(std::tuple(0, 0, 0));
    facts.elsewhere =
        db.value<int>(
            "SELECT COUNT(*) FROM songs LEFT JOIN labels ON labels.id = songs.label WHERE songs.who = ? AND "
            "released = 1 AND COALESCE(labels.name, '') <> ?",
            who, facts.label) > 0;
    facts.albums = db.value<int>("SELECT COUNT(*) FROM albums WHERE who = ? AND released = 1 AND id > 1", who);
    facts.worth = std::max<int64_t>(0, facts.me.cash + wealth::lifestyle::worth(db, who).assets);
    facts.family = relationship::family::summary(db, who);
    if (band::schema::isBand(db, who)) {
        facts.leader = band::store::person(db, who);
        if (facts.leader == facts.me.name && !facts.me.fullName.empty()) facts.leader = facts.me.fullName;
        std::vector<std::string> names;
        for (const band::store::BandMember& member : band::store::members(db, who)) names.push_back(member.name);
        facts.members = joined(names);
    }
    return facts;
}

std::string lead(const Facts& facts) {
    const std::string &name = facts.me.name, &full = facts.me.fullName;
    std::string who = full.empty() || full == name ? name : std::string(strings::KNOWN(full, name)), what;
    std::string albums = counted(facts.albums, "# {album|albums}"), songs = counted(facts.songs, "# {song|songs}");
    if (!facts.leader.empty()) {
        if (facts.songs == 0) return strings::BAND_UPCOMING(name, facts.leader);
        return facts.died ? strings::BAND_WAS(name, facts.leader, facts.first, facts.died, albums, songs)
                          : strings::BAND(name, facts.leader, facts.first, albums, songs);
    }
    const std::string& label = facts.home();
    bool signed_ = !label.empty();
    if (facts.songs == 0 && facts.roles + facts.productions > 0)
        what = facts.productions == 0 ? strings::ACTED(facts.roles)
               : facts.roles == 0     ? strings::PRODUCED(facts.productions)
                                      : strings::ACTED_AND_PRODUCED(facts.roles, facts.productions);
    else if (facts.songs == 0 && !facts.own.empty())
        what = strings::FOUNDED(facts.own);
    else if (facts.songs == 0)
        what = facts.died ? strings::NEVER_RELEASED : strings::UPCOMING;
    else if (facts.elsewhere)
        what = facts.died ? strings::WAS_ELSEWHERE(facts.first, facts.died, albums, songs)
                          : strings::ACTIVE_ELSEWHERE(facts.first, albums, songs);
    else if (facts.died)
        what = signed_ ? strings::WAS_ACTIVE(facts.first, facts.died, albums, songs, label)
                       : strings::WAS_INDEPENDENT(facts.first, facts.died, albums, songs);
    else
        what = signed_ ? strings::ACTIVE(facts.first, albums, songs, label)
                       : strings::INDEPENDENT(facts.first, albums, songs);
    return who + " " + what;
}

Rows background(const Facts& facts) {
    std::string birth = std::to_string(facts.me.birth), died = std::to_string(facts.died), active = "N/A";
    if (facts.first)
        active = std::to_string(facts.first) + " – " + (facts.died ? died : std::string(artist::strings::PRESENT));
    Rows rows;
    if (!facts.leader.empty())
        rows = {{"Members", facts.members}};
    else
        rows = {{"Full name", facts.me.fullName},
                facts.died ? std::pair<std::string, std::string>{"Born / death", birth + " / " + died}
                           : std::pair<std::string, std::string>{"Born", birth + " (age " +
                                                                             std::to_string(facts.me.age()) + ")"}};
    rows.insert(rows.end(), {{"Net worth", "$" + functions::comma(facts.worth)},
                             {"Label", facts.home().empty() ? INDEPENDENT : facts.home()},
                             {"Years active", active},
                             {"Albums", std::to_string(facts.albums)},
                             {"Singles", std::to_string(facts.singles)},
                             {"Songs released", std::to_string(facts.songs)}});
    return rows;
}

Rows family(const relationship::family::FamilySummary& family) {
    Rows rows;
    if (const auto& partner = family.partner) {
        rows.emplace_back("Partner", partner->name + ", " + std::to_string(partner->age));
        std::string status = strings::TOGETHER(partner->since);
        if (partner->stage == "engaged") status = "Engaged";
        if (partner->stage == "married" || partner->stage == "family")
            status = partner->marriedYear ? strings::MARRIED_SINCE(*partner->marriedYear)
                                          : std::string(strings::MARRIED);
        rows.emplace_back("Status", status);
    } else {
        rows.emplace_back("Partner", strings::SINGLE);
    }
    rows.emplace_back("Children", family.children.empty() ? "None" : std::to_string(family.children.size()));
    constexpr int TODDLER = 2; // years
    for (const auto& child : family.children) {
        std::string age =
            child.age >= TODDLER ? counted(child.age, "# {year|years}") : counted(child.months, "# {month|months}");
        rows.emplace_back(child.name, child.sex == "girl" ? strings::DAUGHTER(age) : strings::SON(age));
    }
    if (family.expecting)
        rows.emplace_back("Expecting", strings::DUE(counted(*family.expecting, "# {week|weeks}")));
    if (family.former > 0) rows.emplace_back("Past relationships", std::to_string(family.former));
    for (const auto& romance : family.romances) {
        std::string stage = engine::utf8::lower(i18n::tr(romance.label));
        rows.emplace_back("Seeing (artist)", romance.since
                                                 ? std::string(strings::SEEING(romance.name, stage, *romance.since))
                                                 : romance.name + ", " + stage);
    }
    if (!family.mentees.empty()) rows.emplace_back("Mentoring", joined(family.mentees));
    if (!family.graduates.empty()) rows.emplace_back("Mentees who made it", joined(family.graduates));
    return rows;
}

std::vector<std::string> categories(const Facts& facts) {
    std::vector<std::string> all{facts.leader.empty() ? "Musicians" : "Bands"};
    if (facts.leader.empty()) {
        all.push_back(i18n::format("# births", facts.me.birth));
        all.push_back(facts.died ? "Deceased musicians" : "Living people");
    }
    if (!facts.label.empty()) all.push_back(strings::LABEL_ARTISTS(facts.label));
    return all;
}

} // namespace game::wiki::article
