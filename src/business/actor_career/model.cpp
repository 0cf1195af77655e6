#include "business/actor_career/model.h"

#include "business/sidecareer/bill.h"
#include "core/random.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace game::actor_career::model {

using namespace catalog;

namespace {

int percent(double x, int least, int most) { return int(std::clamp(std::floor(x), double(least), double(most))); }

int64_t inFiveHundreds(double pay) { return int64_t(std::floor(pay / 500)) * 500; }

// Of a list, by its id, or the one that stands in for it.
template <class List>
const auto& find(const List& list, std::string_view id, size_t otherwise) {
    for (const auto& each : list)
        if (each.id == id) return each;
    return list[otherwise];
}

std::string title(Random& random, const Type& type) {
    if (type.id == "commercial") return std::string(random.pick(BRANDS));
    std::string opener(random.pick(OPENERS));
    if (type.kind == "tv") return opener + " " + std::string(random.pick(SERIES));
    std::string name = opener + " " + std::string(random.pick(NOUNS));
    return type.id == "cameo" ? "\"" + name + "\" (music video)" : name;
}

std::string maker(Random& random, const Type& type, bool online) {
    if (type.kind == "ad") return std::string(online ? random.pick(BRANDS) : random.pick(OLD_BRANDS));
    if (type.kind == "tv") return std::string(online ? random.pick(NETWORKS) : random.pick(OLD_NETWORKS));
    return std::string(type.id == "indie" ? random.pick(INDIES) : random.pick(STUDIOS));
}

} // namespace

CareerRank rank(int xp) { return sidecareer::rankOf(RANKS, xp); }

const Agent& agent(int id) { return AGENTS[id > 0 && id < int(AGENTS.size()) ? size_t(id) : 0]; }
const Type& type(std::string_view id) { return find(TYPES, id, 0); }
const Size& size(std::string_view id) { return find(SIZES, id, 1); }
const Approach& approach(std::string_view id) { return find(APPROACHES, id, 0); }

std::string_view genreMove(std::string_view genre) {
    auto found = std::ranges::find(GENRES, genre, &Genre::name);
    return found == GENRES.end() ? "EMOTION" : found->move;
}

int Profile::move(std::string_view genre) const {
    auto found = moves.find(genreMove(genre));
    return found == moves.end() ? 0 : found->second;
}

// ---- auditions and offers

int required(const Type& type, const Size& size) { return std::max(ACTING_TO_JOIN, type.acting + size.acting); }

std::string locked(const Type& type, const Profile& profile) {
    if (profile.agentTier < type.agent) return "NEEDS AN AGENT (TIER " + std::to_string(type.agent) + ")";
    if (profile.popularity < type.pop) return "NEEDS POPULARITY " + std::to_string(type.pop);
    return "";
}

int chance(int required, const Profile& profile, bool prepared, bool callback) {
    return percent(50 + (profile.acting - required) * 3 + profile.popularity * 0.15 + profile.agentTier * 5 +
                       profile.reputation * 0.1 + (prepared ? 15 : 0) - (callback ? 10 : 0),
                   5, 95);
}

Listing audition(Random& random, const Profile& profile) {
    std::vector<const Type*> shut, open;
    for (const Type& type : TYPES)
        if (profile.online || type.id != "streaming")
            (locked(type, profile).empty() ? open : shut).push_back(&type);

    // Mostly the best that is open; now and then a look at what isn't yet.
    const Type* chosen;
    if (!shut.empty() && random.integer(1, 100) <= 18) {
        chosen = shut[size_t(random.integer(1, int64_t(std::min<size_t>(shut.size(), 2)))) - 1];
    } else {
        auto count = int64_t(open.size());
        int64_t place = std::max<int64_t>(1, count - random.integer(0, std::min<int64_t>(count - 1, 3)));
        if (random.integer(1, 100) <= 35) place = random.integer(1, count);
        chosen = open[size_t(place - 1)];
    }
    const Type& type = *chosen;
    static constexpr std::array<std::string_view, 4> PARTS{"CAMEO", "SUPPORTING", "SUPPORTING", "LEAD"};
    std::string_view part = type.kind == "ad" ? (random.integer(1, 1), PARTS[3]) : random.pick(PARTS);
    const Size& size = model::size(part);

    Listing listing{.type = std::string(type.id), .kind = std::string(type.kind), .size = std::string(part)};
    listing.genre = random.pick(GENRES).name;
    listing.title = title(random, type);
    listing.maker = maker(random, type, profile.online);
    if (type.id == "commercial") listing.title = listing.maker + " - TV spot"; // for the brand that pays for it
    listing.director = random.pick(DIRECTORS);
    listing.costar = random.pick(COSTARS);
    listing.required = required(type, size);
    int64_t pay = inFiveHundreds(double(random.integer(type.minPay, type.maxPay)) * size.pay);
    if (type.kind == "tv") {
        listing.perEpisode = pay;
        listing.episodes = int(random.integer(type.least, type.most));
        listing.options = part == "CAMEO" ? 0 : type.options;
        listing.exclusive = part == "LEAD" && type.options > 0;
        listing.weeks = std::max(1, (listing.episodes + 1) / 2);
        return listing;
    }
    listing.fee = pay;
    listing.weeks = type.least;
    if (type.backend > 0 && part == "LEAD") listing.backend = int(random.integer(1, type.backend));
    if (type.backend > 0 && part == "SUPPORTING") listing.backend = int(random.integer(0, type.backend / 2));
    return listing;
}

int walkChance(int pushes, int tier, int reputation) {
    return percent(22 + pushes * 18 - tier * 6 - reputation * 0.1, 5, 85);
}

void push(Listing& offer, int tier) {
    double factor = 1.12 + tier * 0.03;
    offer.fee = inFiveHundreds(double(offer.fee) * factor);
    offer.perEpisode = inFiveHundreds(double(offer.perEpisode) * factor);
    if (offer.backend > 0) offer.backend = std::min(15, offer.backend + 1);
}

// ---- on the set

int scenesPerWeek(std::string_view kind, std::string_view size) {
    return kind == "tv" ? 2 : model::size(size).scenes;
}

int scenes(std::string_view kind, std::string_view size, int weeks, int episodes) {
    return kind == "tv" ? episodes : scenesPerWeek(kind, size) * std::max(1, weeks);
}

static double quality(const Approach& approach, const Profile& profile, std::string_view genre, int prep) {
    double effective = std::min(100.0, profile.acting * 0.8 + profile.move(genre) * 0.6);
    return approach.base + effective * approach.skill + prep;
}

int expected(const Approach& approach, const Profile& profile, std::string_view genre, int prep) {
    return percent(quality(approach, profile, genre, prep), 5, 100);
}

int take(Random& random, const Approach& approach, const Profile& profile, std::string_view genre, int prep) {
    double swing = double(random.integer(-approach.spread, approach.spread));
    return percent(quality(approach, profile, genre, prep) + swing, 5, 100);
}

int moodAfter(int mood, int quality, const Approach& approach) {
    int change = quality >= 80 ? 6 : quality >= 65 ? 3 : quality < 40 ? -7 : quality < 50 ? -3 : 0;
    if (approach.id == "IMPROVISE") change *= 2;
    return std::clamp(mood + change, 0, 100);
}

// ---- what becomes of it

int projectQuality(Random& random, const Type& type) {
    int kind = type.kind == "film" ? 6 : type.kind == "tv" ? 4 : 0;
    return percent(double(random.integer(35, 80)) + kind + type.agent * 3, 25, 95);
}

int reviews(int performance, int projectQuality) {
    return percent(performance * 0.55 + projectQuality * 0.45, 0, 100);
}

int64_t opening(Random& random, const Type& type, int reviews, double popularity, std::string_view size) {
    double budget = type.budget > 0 ? type.budget : 200'000, draw = size == "LEAD" ? 0.8 : 0.3;
    return int64_t(std::floor(budget * (0.25 + reviews / 100.0) * (1 + popularity / 100 * draw) *
                              double(random.integer(70, 130)) / 100));
}

int64_t weekGross(int64_t opening, int weeksOut) {
    constexpr double HOLD = 0.58;
    return int64_t(std::floor(double(opening) * std::pow(HOLD, weeksOut)));
}

double rating(Random& random, int reviews) {
    return percent(double(reviews) + double(random.integer(-8, 8)), 10, 100) / 10.0;
}

int renewChance(double meanRating) { return percent((meanRating - 4.5) * 22, 5, 95); }

double renewRaise(Random& random, double meanRating) {
    return 1.1 + std::max(0.0, (meanRating - 6) * 0.08) + double(random.integer(0, 10)) / 100;
}

double fame(const Type& type, const Size& size, int reviews) {
    return std::floor(type.fame * size.fame * (0.4 + reviews / 100.0) * 10) / 10;
}

int xp(const Type& type, const Size& size, int performance) {
    return int(std::floor(type.xp * size.xp * std::max(0.4, performance / 65.0)));
}

int64_t weeklyBill(double cash, double share) {
    return int64_t(std::floor(double(sidecareer::weeklyBill(cash)) * 0.5 * share));
}

std::string fill(std::string text, const std::string& costar, const std::string& director) {
    auto replace = [&](std::string_view place, const std::string& name) {
        for (size_t at; (at = text.find(place)) != std::string::npos;) text.replace(at, place.size(), name);
    };
    replace("{costar}", costar.empty() ? "Your co-star" : costar);
    replace("{director}", director.empty() ? "The director" : director);
    return text;
}

} // namespace game::actor_career::model
