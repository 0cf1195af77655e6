#include "music/awards/model.h"

#include "core/random.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game::awards::model {

using catalog::Measure;

CeremonyDates dates(const Ceremony& ceremony, int year) {
    int night = time::calendar::absWeek(year, ceremony.week);
    int end = night - ceremony.windowEnd;
    return {end - WEEKS + 1, end, night - ceremony.lead, night};
}

bool held(const Ceremony& ceremony, int year) { return ceremony.founded <= year; }

bool votingOpen(const Ceremony& ceremony, int year, int abs) {
    CeremonyDates when = dates(ceremony, year);
    return ceremony.campaign && held(ceremony, year) && when.endAbs < abs && abs < when.ceremonyAbs;
}

std::optional<Due> due(const Ceremony& ceremony, int abs) {
    for (int year : {abs / WEEKS, abs / WEEKS + 1}) {
        if (!held(ceremony, year)) continue;
        CeremonyDates when = dates(ceremony, year);
        if (abs == when.nominationAbs) return Due{year, Phase::NOMINATIONS};
        if (abs == when.ceremonyAbs) return Due{year, Phase::CEREMONY};
    }
    return {};
}

double playerFactor(double bars) { return PLAYER_EDGE / std::pow(std::max(0.5, bars), 0.3); }

// ---- the field

static bool isWork(Kind kind) { return kind == Kind::SONG || kind == Kind::ALBUM || kind == Kind::VIDEO; }

static bool inWindow(const AwardEntry& entry, const CeremonyDates& when, int year) {
    if (!isWork(entry.kind)) return entry.windowYear.value_or(year) == year;
    return entry.releaseAbs && when.startAbs <= *entry.releaseAbs && *entry.releaseAbs <= when.endAbs;
}

static Nominee contender(const AwardEntry& entry) {
    Nominee nominee;
    static_cast<AwardEntry&>(nominee) = entry;
    return nominee;
}

// Each artist by the sum of the works, in the order in which they first appear.
static std::vector<Nominee> artists(const std::vector<const AwardEntry*>& works) {
    struct Sum {
        size_t works = 0;
        std::map<std::string, int> genres;
    };
    std::vector<Nominee> all;
    std::vector<Sum> sums;
    std::unordered_map<std::string, size_t> places;
    for (const AwardEntry* work : works) {
        auto [place, isNew] = places.emplace(work->artist, all.size());
        if (isNew) {
            Nominee artist;
            artist.kind = Kind::ARTIST;
            artist.npc = work->npc;
            artist.artist = work->artist;
            artist.artistName = artist.title = work->artistName;
            size_t digits = work->artist.find_first_of("0123456789");
            if (work->npc && digits != std::string::npos)
                artist.ref = std::strtoll(work->artist.c_str() + digits, nullptr, 10);
            all.push_back(std::move(artist));
            sums.emplace_back();
        }
        Nominee& artist = all[place->second];
        Sum& sum = sums[place->second];
        if (work->peak > 0 && (artist.peak == 0 || work->peak < artist.peak)) artist.peak = work->peak;
        artist.weeks += work->weeks;
        artist.streams += work->streams;
        artist.sales += work->sales;
        artist.views += work->views;
        artist.craft += work->craft;
        artist.buzz = std::max(artist.buzz, work->buzz);
        sum.works++;
        if (!work->genre.empty()) sum.genres[work->genre]++;
    }
    for (size_t i = 0; i < all.size(); i++) {
        all[i].craft /= double(sums[i].works);
        auto most = std::ranges::max_element(sums[i].genres, {}, [](const auto& genre) { return genre.second; });
        if (most != sums[i].genres.end()) all[i].genre = most->first;
    }
    return all;
}

std::vector<Nominee> field(const Ceremony& ceremony, const AwardCategory& category,
                           const std::vector<AwardEntry>& entries, const AwardContext& context) {
    constexpr int SUMMER_BEGINS = 17, SUMMER_ENDS = 32;
    CeremonyDates when = dates(ceremony, context.year);
    std::string_view genre = category.genre.empty() ? ceremony.genre : category.genre;
    auto fits = [&](const AwardEntry& entry) {
        return inWindow(entry, when, context.year) &&
               (genre.empty() || entry.genre == genre || !isWork(entry.kind));
    };
    if (category.entry == Kind::ARTIST || category.entry == Kind::NEW_ARTIST) {
        std::vector<const AwardEntry*> works;
        for (const AwardEntry& entry : entries)
            if (isWork(entry.kind) && fits(entry)) works.push_back(&entry);
        std::vector<Nominee> all = artists(works);
        if (category.entry == Kind::NEW_ARTIST)
            std::erase_if(all, [&](const Nominee& artist) {
                auto first = context.artistFirst.find(artist.artist);
                return first == context.artistFirst.end() || first->second < when.startAbs ||
                       first->second > when.endAbs;
            });
        return all;
    }
    std::vector<Nominee> all;
    for (const AwardEntry& entry : entries) {
        if (entry.kind != category.entry || !fits(entry) || (category.collab && !entry.collab)) continue;
        int week = time::calendar::weekOf(entry.releaseAbs.value_or(WEEKS));
        if (category.summer && (week < SUMMER_BEGINS || week > SUMMER_ENDS)) continue;
        all.push_back(contender(entry));
    }
    return all;
}

// ---- scores

ScoreParts weightsFor(const Ceremony& ceremony, const AwardCategory& category) {
    if (category.measure == Measure::CHART) return {0.8, 0.2, 0, 0};
    if (category.measure == Measure::CRAFT) return {0.15, 0.1, 0.6, 0.15};
    if (category.measure == Measure::CONCEPT) return {0.1, 0.15, 0.6, 0.15};
    switch (ceremony.voteOn(category)) {
    case Vote::FANS: return {0.2, 0.5, 0.05, 0.25};
    case Vote::NUMBERS: return {0.6, 0.4, 0, 0};
    default: return {0.25, 0.2, 0.4, 0.15};
    }
}

double combine(const ScoreParts& parts, const ScoreParts& weights, bool npc, const AwardContext& context) {
    double buzz = npc ? parts.buzz : std::min(1.0, parts.buzz + context.campaign);
    double sum = weights.chart * parts.chart + weights.audience * parts.audience + weights.craft * parts.craft +
                 weights.buzz * buzz;
    return npc ? sum : sum * context.playerFactor;
}

static double audience(const AwardEntry& entry, Measure measure) {
    if (measure == Measure::STREAMS) return entry.streams;
    if (measure == Measure::SALES) return entry.sales;
    switch (entry.kind) {
    case Kind::ALBUM: return entry.sales;
    case Kind::VIDEO: return entry.views;
    case Kind::TOUR: return entry.tickets;
    case Kind::SOCIAL: return entry.followers;
    default: return entry.streams + 10 * entry.sales + 0.2 * entry.views;
    }
}

void score(std::vector<Nominee>& field, const Ceremony& ceremony, const AwardCategory& category,
           const AwardContext& context) {
    double largest = 0;
    for (const Nominee& one : field) largest = std::max(largest, audience(one, category.measure));
    ScoreParts weights = weightsFor(ceremony, category);
    for (Nominee& one : field) {
        double chart =
            one.peak <= 0 ? 0 : 0.7 * (101 - std::min(one.peak, 100)) / 100 + 0.3 * std::min(1.0, one.weeks / 30.0);
        double craft = category.measure == Measure::CONCEPT ? one.concept_.value_or(one.craft) : one.craft;
        one.parts = {chart, largest > 0 ? std::sqrt(std::max(0.0, audience(one, category.measure)) / largest) : 0,
                     std::clamp(craft, 0.0, 1.0), std::clamp(one.buzz, 0.0, 1.0)};
        one.score = combine(one.parts, weights, one.npc, context);
    }
}

std::vector<Nominee> nominate(std::vector<Nominee> field, size_t most) {
    std::vector<size_t> order(field.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, [&](size_t left, size_t right) {
        const Nominee &a = field[left], &b = field[right];
        if (a.score != b.score) return a.score > b.score;
        if (a.parts.craft != b.parts.craft) return a.parts.craft > b.parts.craft;
        if (a.npc != b.npc) return a.npc;
        return a.ref < b.ref;
    });
    std::vector<Nominee> best;
    for (size_t place : order) {
        if (best.size() == most) break;
        if (std::ranges::find(best, field[place].artist, &Nominee::artist) == best.end())
            best.push_back(std::move(field[place]));
    }
    return best;
}

void odds(std::vector<Nominee>& list, Vote vote, const std::map<std::string, int>& wins) {
    if (list.empty()) return;
    // The lower, the surer the best one wins.
    double temperature = vote == Vote::JURY ? 0.056 : vote == Vote::FANS ? 0.088 : 0.031;
    double best = std::ranges::max(list, {}, &Nominee::score).score, sum = 0;
    for (Nominee& one : list) {
        auto won = wins.find(one.artist);
        one.weight =
            std::exp((one.score - best) / temperature) * std::pow(FATIGUE, won == wins.end() ? 0 : won->second);
        sum += one.weight;
    }
    for (Nominee& one : list) one.odds = one.weight / sum;
}

std::vector<Nominee> shortlist(const Ceremony& ceremony, const AwardCategory& category,
                               const std::vector<AwardEntry>& entries, const AwardContext& context) {
    std::vector<Nominee> all = field(ceremony, category, entries, context);
    if (all.size() < MIN_FIELD) return {};
    score(all, ceremony, category, context);
    std::vector<Nominee> best = nominate(std::move(all));
    odds(best, ceremony.voteOn(category));
    for (size_t i = 0; i < best.size(); i++) best[i].rank = int(i) + 1;
    return best;
}

// ---- the night

int64_t seed(int who, int year, int ceremony, int category) {
    return (who * int64_t(7919) + year * int64_t(104729) + ceremony * 1009 + category * 31 + 17) % 2147483646 + 1;
}

size_t draw(const std::vector<Nominee>& list, int64_t seed) {
    ChartRandom random(seed);
    random.fraction(); // seeds of neighbours begin alike
    double r = random.fraction(), sum = 0;
    for (size_t i = 0; i < list.size(); i++)
        if (r <= (sum += list[i].odds)) return i;
    return list.size() - 1;
}

size_t decideNight(std::vector<Nominee>& nominees, const Ceremony& ceremony, const AwardCategory& category,
                   AwardContext& context) {
    ScoreParts weights = weightsFor(ceremony, category);
    for (Nominee& one : nominees) one.score = combine(one.parts, weights, one.npc, context);
    odds(nominees, ceremony.voteOn(category), context.wins);
    size_t winner = draw(nominees, seed(context.who, context.year, ceremony.id, category.id));
    for (size_t i = 0; i < nominees.size(); i++) nominees[i].won = i == winner;
    context.wins[nominees[winner].artist]++;
    return winner;
}

WinEffect winEffect(const Ceremony& ceremony, const AwardCategory& category) {
    constexpr std::array<double, 3> FANS_BY_PRESTIGE{0.01, 0.02, 0.03};
    return {category.general ? GENERAL_POPULARITY : WIN_POPULARITY,
            FANS_BY_PRESTIGE[size_t(ceremony.prestige) - 1]};
}

} // namespace game::awards::model
