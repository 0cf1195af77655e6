#include "progress/liveops/model.h"

#include "engine/time.h"

#include <algorithm>
#include <cmath>

namespace game::liveops::model {

namespace {

const std::vector<Season> SEASONS{
    {"new_year", "AWARD SEASON", 1, 4, "The award season is on - everybody talks about the nominees", {}},
    {"spring", "SPRING RELEASES", 5, 16, "Spring releases: pop starts to warm up", {{"Pop", 1.05}}},
    {"summer",
     "SUMMER SEASON",
     17,
     32,
     "Summer is here: pop and hip-hop own the playlists",
     {{"Pop", 1.08}, {"Hip-Hop", 1.05}},
     "Summer is here: pop and hip-hop own the radio"},
    {"school",
     "BACK TO SCHOOL",
     33,
     40,
     "Back to school: hip-hop and rock fill the playlists",
     {{"Hip-Hop", 1.06}, {"Rock", 1.04}},
     "Back to school: hip-hop and rock fill the radio"},
    {"holidays",
     "HOLIDAY SEASON",
     41,
     48,
     "The holiday season: everybody streams more",
     {{"*", 1.07}},
     "The holiday season: everybody buys records"},
};

using Figures = CareerFigures;

// Their order is part of which one comes when.
constexpr Challenge CHALLENGES[] = {
    {"song", &Figures::songs, Challenge::ADD, 1, "Release a new song"},
    {"video", &Figures::videos, Challenge::ADD, 1, "Release a music video"},
    {"fans", &Figures::fans, Challenge::GROW, 0.02, "Grow your fans by 2%"},
    {"followers", &Figures::followers, Challenge::GROW, 0.03, "Gain 3% more followers", nullptr, true},
    {"streams", &Figures::streams, Challenge::GROW, 0.04, "Add 4% to your total streams"},
    {"cash", &Figures::cash, Challenge::GROW, 0.05, "Grow your cash by 5%"},
    {"album", &Figures::albums, Challenge::ADD, 1, "Release an album"},
};
constexpr Challenge DAILY[] = {
    {"single", &Figures::songs, Challenge::ADD, 1, "Release a single"},
    {"album", &Figures::albums, Challenge::ADD, 1, "Release an album"},
    {"video", &Figures::videos, Challenge::ADD, 1, "Release a music video"},
    {"record", nullptr, Challenge::ADD, 3, "Record 3 songs", "1"},
    {"feat", nullptr, Challenge::ADD, 1, "Get a featured artist on a song", "feat1 <> '-'"},
};

const Challenge* find(std::span<const Challenge> list, std::string_view key) {
    auto found = std::ranges::find(list, key, &Challenge::key);
    return found == list.end() ? nullptr : &*found;
}

const Challenge* from(std::span<const Challenge> list, size_t place, const Possible& possible) {
    for (size_t i = 0; i < list.size(); i++) {
        const Challenge& challenge = list[(place + i) % list.size()];
        if (!possible || possible(challenge)) return &challenge;
    }
    return nullptr;
}

} // namespace

const Season& seasonOf(int week) {
    for (const Season& season : SEASONS)
        if (season.first <= week && week <= season.last) return season;
    return SEASONS.front();
}

const Season* startsIn(int week) {
    const Season& season = seasonOf(week);
    return season.first == week ? &season : nullptr;
}

int weeksLeft(int week) { return seasonOf(week).last - week; }

std::vector<genres::Trend> trends(int week, std::span<const std::string_view> genres) {
    std::vector<genres::Trend> trends;
    for (const Season::Boost& boost : seasonOf(week).boosts)
        for (std::string_view genre : boost.genre == "*" ? genres : std::span(&boost.genre, 1))
            trends.push_back({std::string(genre), boost.mult, ""});
    return trends;
}

const Challenge* weekly(std::string_view key) { return find(CHALLENGES, key); }
const Challenge* daily(std::string_view key) { return find(DAILY, key); }

bool opens(int week) { return (week - 1) % WEEKS == 0; }

std::string text(const Challenge& challenge, bool analog) {
    return analog && challenge.metric == &Figures::streams ? "Add 4% to your total plays" : challenge.text;
}

const Challenge* pick(int abs, const Possible& possible) {
    return from(CHALLENGES, size_t(5 * (abs / WEEKS) + 3), possible);
}

const Challenge* pickDaily(int64_t day, const Possible& possible) {
    return from(DAILY, size_t(day) * (std::size(DAILY) + 2) + 3, possible);
}

double progress(const Challenge& challenge, double start, double now) {
    if (challenge.kind == Challenge::ADD) return std::clamp((now - start) / challenge.amount, 0.0, 1.0);
    if (start <= 0) return now > 0;
    return std::clamp((now / start - 1) / challenge.amount, 0.0, 1.0);
}

int64_t today() { return engine::clock::seconds() / 86'400; }

int nextStreak(const std::optional<Day>& before, int64_t today) {
    return before && before->done && before->day == today - 1 ? before->streak + 1 : 1;
}

} // namespace game::liveops::model
