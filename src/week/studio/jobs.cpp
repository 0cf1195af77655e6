#include "week/studio/jobs.h"

#include "career/job.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/db/transaction.h"
#include "core/numbers.h"

namespace game::studio::jobs {

using functions::plain;

namespace {

using enum Category;

constexpr JobNeeds VEHICLE{.vehicle = true};
constexpr JobNeeds RIDE_APP{.vehicle = true, .online = true};
constexpr JobNeeds popular(double least) { return {.popularity = least}; }
constexpr JobNeeds producing(double least) {
    return {.skill = &JobFacts::prod, .skillLeast = least, .skillLabel = "production"};
}

constexpr SideJob LIST[] = {
    {"DISHWASHER", 200, 10, 2, EVERYDAY, "home", "Scrub pots in a busy kitchen."},
    {"CLEANER", 260, 10, 4, EVERYDAY, "house", "Offices after hours."},
    {"DOG WALKER", 150, 10, 2, EVERYDAY, "love", "Five dogs, one park."},
    {"BABYSITTER", 440, 20, 8, EVERYDAY, "health", "Kids, snacks, bedtime stories."},
    {"WAITER", 340, 15, 4, EVERYDAY, "merch", "Tables, tips and long shifts."},
    {"CASHIER", 390, 15, 8, EVERYDAY, "cash", "The till at the corner store."},
    {"FOOD DELIVERY", 300, 15, 2, ROAD, "car", "Hot food, fast, across town.", VEHICLE},
    {"TAXI DRIVER", 500, 25, 4, ROAD, "car", "Nights behind the wheel.", VEHICLE},
    {"MECHANIC", 830, 30, 24, ROAD, "settings", "Engines, oil and long weeks.", VEHICLE},
    {"CLUB DJ", 1030, 50, 30, MUSIC, "record", "Rock the crowd until 4 a.m."},
    {"MUSIC TEACHER", 930, 30, 12, MUSIC, "music", "Teach scales to beginners."},
    {"GANG MEMBER", 1000, 60, 18, STREET, "crime", "Fast money, real risk."},
    {"BURGER FLIPPER", 360, 40, 8, EVERYDAY, "merch", "Burgers and fries on rotation."},
    {"GHOSTWRITER", 1060, 70, 12, MUSIC, "edit", "Write hits for other people."},
    {"BURGLAR", 1100, 75, 16, STREET, "crime", "Nobody needs to know.", VEHICLE},
    {"ACTOR", 2500, 85, 8, CREATOR, "fame", "A role on screen."},
    {"BARISTA", 280, 15, 4, EVERYDAY, "merch", "Latte art and early mornings."},
    {"RETAIL ASSISTANT", 300, 15, 4, EVERYDAY, "merch", "Folding shirts, helping customers."},
    {"WAREHOUSE WORKER", 420, 30, 6, EVERYDAY, "deals", "Lift, pack, scan, repeat."},
    {"SECURITY GUARD", 480, 30, 8, EVERYDAY, "lock", "Night shifts at the mall."},
    {"CLUB BOUNCER", 520, 35, 6, EVERYDAY, "lock", "The door of the hottest club in town."},
    {"TATTOO APPRENTICE", 350, 25, 12, EVERYDAY, "edit", "Learn the craft from a master.", popular(5)},
    {"PERSONAL TRAINER", 650, 30, 8, EVERYDAY, "health", "Get people in shape.", popular(5)},
    {"RIDE-SHARE DRIVER", 460, 20, 4, ROAD, "car", "Fares across the city, your own hours.", RIDE_APP},
    {"MOVING CREW", 600, 40, 4, ROAD, "deals", "Couches up four flights of stairs.", VEHICLE},
    {"TOUR BUS DRIVER",
     950,
     45,
     8,
     ROAD,
     "car",
     "Drive another artist's tour.",
     {.vehicle = true, .popularity = 10}},
    {"MUSIC VIDEO EXTRA", 250, 10, 1, MUSIC, "fame", "A day on set, one week of pay."},
    {"BEAT SELLER", 500, 15, 12, MUSIC, "record", "Sell your beats to other artists.", producing(15)},
    {"SESSION MUSICIAN", 700, 25, 6, MUSIC, "music", "Play on other artists' records.", producing(25)},
    {"BACKING VOCALIST",
     750,
     25,
     6,
     MUSIC,
     "studio",
     "Sing harmonies in the studio.",
     {.skill = &JobFacts::voice, .skillLeast = 25, .skillLabel = "voice"}},
    {"BACKUP DANCER", 600, 35, 4, MUSIC, "fame", "Dance behind a headliner.", popular(15)},
    {"STUDIO ENGINEER", 900, 30, 10, MUSIC, "record", "Mix and master other artists' songs.", producing(40)},
    {"SONGWRITER FOR HIRE",
     1400,
     40,
     8,
     MUSIC,
     "edit",
     "Your lyrics, their voice.",
     {.skill = &JobFacts::lyrics, .skillLeast = 45, .skillLabel = "lyrics"}},
    {"RADIO HOST", 1800, 45, 12, MUSIC, "studio", "Your own show on the radio.", popular(40)},
    {"TALENT SHOW JUDGE", 5000, 60, 6, CREATOR, "fame", "Judge the next big thing on TV.", popular(70)},
    {"BRAND AMBASSADOR", 8000, 30, 8, CREATOR, "fame", "Be the face of a brand.", popular(85)},
    {"LIVE STREAMER",
     400,
     20,
     8,
     CREATOR,
     "studio",
     "Go live and chat with fans.",
     {.followers = &JobFacts::subs, .followersLeast = 1000, .followersLabel = "UTube subscribers"}},
    {"SOCIAL MEDIA MANAGER",
     850,
     25,
     10,
     CREATOR,
     "social",
     "Run the accounts of a brand.",
     {.followers = &JobFacts::instagramFollowers,
      .followersLeast = 5000,
      .followersLabel = "InstaGraph followers"}},
};
static_assert(std::size(LIST) == 38);

std::string skill(const JobNeeds& needs) { return std::string(needs.skillLabel) + " " + plain(needs.skillLeast); }
std::string followers(const JobNeeds& needs) {
    return functions::comma(needs.followersLeast) + " " + needs.followersLabel;
}

} // namespace

std::span<const SideJob> list() { return LIST; }

static_assert(std::string_view(LIST[ACTOR - 1].title.english) == "ACTOR");

const SideJob* find(int id) { return id >= 1 && id <= int(std::size(LIST)) ? &LIST[id - 1] : nullptr; }

JobFacts facts(db::Connection& db, int who) {
    return db
        .row<JobFacts>("SELECT jail, popularity, prod, lyrics, voice, subs, ig_followers, (SELECT COUNT(*) FROM "
                       "vehicles WHERE vehicles.who = data.who AND bought = 1) FROM data WHERE who = ?",
                       who)
        .value_or(JobFacts{});
}

std::string name(const SideJob& job) { return job.title; }

std::string check(int id, const JobFacts& facts) {
    const SideJob* job = find(id);
    if (facts.jail == career::JAILED) return "Not from prison";
    if (facts.jail == career::DEAD) return "Too late for that.";
    if (!job) return "";
    const JobNeeds& needs = job->needs;
    if (needs.vehicle && facts.vehicles == 0) return "YOU NEED A VEHICLE";
    if (facts.popularity < needs.popularity) return "Needs popularity " + plain(needs.popularity);
    if (needs.skill && facts.*needs.skill < needs.skillLeast) return "Needs " + skill(needs);
    if (needs.followers && facts.*needs.followers < needs.followersLeast) return "Needs " + followers(needs);
    return "";
}

std::string needsText(int id) {
    const SideJob* job = find(id);
    if (!job) return "";
    std::string text;
    auto add = [&](const std::string& need) { text += (text.empty() ? "" : ", ") + need; };
    if (job->needs.vehicle) add("a vehicle");
    if (job->needs.popularity > 0) add("popularity " + plain(job->needs.popularity));
    if (job->needs.skill) add(skill(job->needs));
    if (job->needs.followers) add(followers(job->needs));
    return text;
}

std::string take(db::Connection& db, int who, int id) {
    return db::transaction::run(db, [&]() -> std::string {
        const SideJob& job = LIST[id - 1];
        career::Job now = career::job(db, who);
        if (now.id != 0 && !find(int(now.id))) return "You have other work at the moment"; // a tour, or a fight
        std::string refusal = check(id, facts(db, who));
        if (refusal.empty()) career::setJob(db, who, {id, job.energy, job.pay, job.weeks});
        return refusal;
    });
}

} // namespace game::studio::jobs
