#include "phone/social2/model.h"

#include "phone/social2/captions.h"
#include "phone/social2/sounds.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace game::social2::model {

namespace {

int64_t whole(double value) { return int64_t(std::floor(value)); }

// clang-format off
constexpr PostKind ALL[] = {
    {Platform::UTUBE, "short", "SHORT", 5, 0, 0.6, 0.45, 0.003},
    {Platform::UTUBE, "lyric", "LYRIC VIDEO", 10, 1500, 0.35, 0.8, 0.004, Need::SONG},
    {Platform::UTUBE, "bts", "BEHIND THE SCENES", 10, 500, 0.15, 0.75, 0.008},
    {Platform::UTUBE, "vlog", "VLOG", 15, 0, 0.2, 0.7, 0.006},
    {Platform::UTUBE, "live", "LIVESTREAM", 25, 0, 0.1, 0, 0.01, Need::NOTHING, false, 0.02},
    {Platform::INSTAGRAPH, "post", "POST", 5, 0, 0.3, 0.4, 0.01},
    {Platform::INSTAGRAPH, "story", "STORY", 3, 0, 0.15, 0, 0.004, Need::NOTHING, false, 0.01, 1},
    {Platform::INSTAGRAPH, "reel", "REEL", 8, 0, 1.2, 0.55, 0.012},
    {Platform::INSTAGRAPH, "collab", "COLLAB", 8, 0, 0.5, 0.5, 0.02, Need::ARTIST},
    {Platform::INSTAGRAPH, "sponsored", "SPONSORED", 5, 0, 0.25, 0.3, 0.002, Need::NOTHING, false, 0, 0, 50'000, 4},
    {Platform::X, "tweet", "TWEET", 5, 0, 0.3, 0.2, 0.006},
    {Platform::X, "hottake", "HOT TAKE", 5, 0, 0.6, 0.2, 0.01, Need::NOTHING, true},
    {Platform::X, "thread", "THREAD", 10, 0, 0.45, 0.3, 0.008},
    {Platform::X, "poll", "POLL", 5, 0, 0.35, 0.2, 0.004, Need::TWO_SONGS},
    {Platform::X, "subtweet", "SUBTWEET", 5, 0, 0.5, 0.2, 0.01, Need::BEEF, true},
    {Platform::X, "spaces", "SPACES", 20, 0, 0.08, 0, 0.01, Need::RELEASE, false, 0.02},
    {Platform::TICTOK, "clip", "POST", 5, 0, 2, 0.35, 0.008},
    {Platform::TICTOK, "snippet", "SNIPPET", 5, 0, 2.5, 0.35, 0.008, Need::UNRELEASED},
    {Platform::TICTOK, "challenge", "DANCE CHALLENGE", 10, 8000, 3, 0.5, 0.01, Need::SONG},
    {Platform::TICTOK, "duet", "DUET", 8, 0, 2, 0.35, 0.015, Need::ARTIST},
};
// clang-format on

bool space(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

} // namespace

const std::span<const PostKind> KINDS = ALL;

std::span<const PostKind> kinds(Platform platform) {
    auto first = std::ranges::find(ALL, platform, &PostKind::platform);
    auto last = std::find_if(first, std::end(ALL), [&](const PostKind& kind) { return kind.platform != platform; });
    return {first, last};
}

const PostKind* find(Platform platform, std::string_view key) {
    auto found = std::ranges::find_if(
        ALL, [&](const PostKind& kind) { return kind.platform == platform && kind.key == key; });
    return found == std::end(ALL) ? nullptr : found;
}

int64_t verifiedFrom(Platform platform) {
    return platform == Platform::INSTAGRAPH ? 50'000 : platform == Platform::X ? 25'000 : 100'000;
}

double online(int year) {
    constexpr std::array<std::pair<int, double>, 7> ONLINE{
        {{2000, 0.4e9}, {2005, 1e9}, {2010, 2e9}, {2015, 3.2e9}, {2020, 4.6e9}, {2025, 5.6e9}, {2035, 6.8e9}}};
    auto next = std::ranges::find_if(ONLINE, [&](const auto& each) { return each.first >= year; });
    double people = next == ONLINE.end() ? ONLINE.back().second : next->second;
    if (next != ONLINE.begin() && next != ONLINE.end())
        people = std::lerp(next[-1].second, next->second,
                           double(year - next[-1].first) / double(next->first - next[-1].first));
    return people;
}

int64_t reach(const PostKind& kind, double base, double popularity, double luck) {
    constexpr double LEAST = 20;
    return whole(std::max(base * kind.reach * (0.6 + popularity / 100) * luck, LEAST));
}

double engagement(double followers, double popularity, double trust) {
    double eager = 0.12 - 0.012 * std::log10(std::max(followers, 10.0)) + 0.0004 * popularity;
    return std::clamp(eager * trust, 0.01, 0.15);
}

int64_t followersWon(const PostKind& kind, double views) { return whole(views * kind.follow); }

double newcomers(double followers, double listeners) {
    constexpr double TIMES = 10, LEAST = 100'000;
    return std::min(1.0, TIMES * std::max(listeners, LEAST) / std::max(followers, 1.0));
}

std::string_view risk(Random& random) {
    double roll = random.fraction();
    return roll < RATIO_CHANCE ? "ratio" : roll < RATIO_CHANCE + VIRAL_CHANCE ? "viral" : "fine";
}

int64_t adMoney(double longViews, double shortViews, int64_t subscribers) {
    constexpr double MOST = 500'000'000; // that are paid for: uploads all day long would pay more than tours
    if (subscribers < PARTNER_SUBS) return 0;
    return whole(std::min(longViews + shortViews * SHORTS_PART, MOST) / 1000 * RPM);
}

int playButton(int64_t subscribers) {
    return int(std::ranges::count_if(PLAY_BUTTONS,
                                     [&](const PlayButton& button) { return subscribers >= button.subscribers; }));
}

int64_t soundCapacity(double appeal, double audience) {
    appeal = std::max(appeal, 0.1);
    double most = double(sounds::MOST) * appeal / (appeal + 1); // a star's songs have not all the same
    return whole(std::min(appeal * audience * 0.05 + 200, most));
}

int64_t soundStep(double creations, double capacity, double push, Random& random) {
    constexpr double RATE = 0.5, SEED = 0.002, FADING = 0.92;
    capacity = std::max(capacity, 1.0);
    double growth = RATE * push * (0.8 + 0.4 * random.fraction()) * creations * (1 - creations / capacity);
    double seed = creations < 10 ? capacity * SEED : 0;
    return std::max<int64_t>(0, whole(growth < 0 ? creations * FADING : creations + growth + seed));
}

double soundLift(double creations) { return 1 + 0.8 * std::min(creations / SOUND_SCALE, 1.0); }

std::string caption(std::string_view kind, Random& random, const std::string& subject, const std::string& second) {
    auto pool = std::ranges::find(CAPTIONS, kind, &Pool::kind);
    double drawn = random.fraction();
    if (pool == std::end(CAPTIONS)) return "...";
    size_t at = size_t(drawn * double(pool->lines.size()));
    auto needsSubject = [](std::string_view line) { return line.find(PLACE) != line.npos; };
    if (subject.empty() && !std::ranges::all_of(pool->lines, needsSubject)) // nothing is out yet that it could name
        while (needsSubject(pool->lines[at])) at = (at + 1) % pool->lines.size();
    std::string_view line = pool->lines[at];

    bool two = line.find(PLACE) != line.rfind(PLACE);
    std::string values[] = {!subject.empty() ? subject
                            : two            ? "this"
                                             : "the new one",
                            !second.empty() ? second : "that"};
    std::string filled;
    for (std::string& value : values) {
        size_t at = line.find(PLACE);
        if (at == line.npos) break;
        filled += line.substr(0, at);
        if (filled.ends_with('#')) std::erase_if(value, space); // a hashtag is one word
        filled += value;
        line.remove_prefix(at + PLACE.size());
    }
    return filled + std::string(line);
}

std::string_view brand(int abs) { return BRANDS[size_t(abs) % std::size(BRANDS)]; }

} // namespace game::social2::model
