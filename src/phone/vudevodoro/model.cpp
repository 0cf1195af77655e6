#include "phone/vudevodoro/model.h"

#include "core/difficulty/profiles.h"
#include "core/scattered.h"
#include "music/artist/newcomers.h"
#include "music/scene/catalog.h"

#include <cmath>

namespace game::vudevodoro {

namespace model {

namespace {

constexpr std::array<const char*, 6> UPLOADS{"demo", "snippet", "freestyle", "remix", "type beat", "official"};

double kindWeight(const std::string& kind) {
    if (kind == "demo") return 0.55;
    if (kind == "snippet") return 0.35;
    if (kind == "freestyle") return 0.6;
    if (kind == "remix") return 0.8;
    if (kind == "type beat") return 0.5;
    if (kind == "official") return 1;
    if (kind == "collab") return 1.1;
    return 0.6;
}

// The part of an audience that hears a track in a week.
double exposure(double listeners) { return 0.38 / (1 + std::pow(listeners / 50'000, 0.35)); }

Stage stageOf(double followers) {
    if (followers >= THRESHOLDS.blowing) return BLOWING;
    if (followers >= THRESHOLDS.rising) return RISING;
    if (followers >= THRESHOLDS.buzzing) return BUZZING;
    return BEDROOM;
}

bool taken(const ScWorld& world, std::string ScArtist::*field, const std::string& text) {
    return std::any_of(world.artists.begin(), world.artists.end(),
                       [&](const ScArtist& artist) { return artist.*field == text; });
}

// There are few names for bands. Whoever draws one that is taken gets another, by a luck that nothing else hangs
// on.
std::string unusedName(const ScWorld& world, std::string name, const std::string& genre) {
    constexpr int TRIES = 40;
    ChartRandom other = scattered(world.seed + world.nextArtist);
    for (int i = 0; i < TRIES && taken(world, &ScArtist::name, name); i++)
        name = artist::newcomers::name(other, genre);
    return name;
}

// The same for the title of a track: nobody puts up two of one name within a few months.
std::string unusedTitle(const ScWorld& world, int64_t artist, std::string title) {
    std::set<std::string> taken;
    for (const ScTrack& track : world.tracks)
        if (track.artist == artist && track.week >= world.abs - HOT_WEEKS) taken.insert(track.title);
    if (!taken.contains(title)) return title;
    ChartRandom other = scattered(world.seed + world.nextTrack);
    return scene::catalog::title(other, taken);
}

std::string unusedHandle(const ScWorld& world, const std::string& handle) {
    std::string free = handle;
    for (int number = 2; taken(world, &ScArtist::handle, free); number++) free = handle + std::to_string(number);
    return free;
}

void moveWaves(ScWorld& world, Random& random) {
    for (StyleWave& wave : world.waves) {
        double u = random.fraction();
        bool rising = world.abs - wave.born < wave.peakAt;
        wave.heat = std::clamp(wave.heat + (rising ? 0.05 + 0.04 * u : -(0.025 + 0.02 * u)), 0.0, 1.0);
    }
    std::erase_if(world.waves,
                  [&](const StyleWave& wave) { return wave.heat <= 0.02 && world.abs - wave.born >= wave.peakAt; });
    if (world.waves.size() >= 2 || random.fraction() >= 0.03) return;

    size_t genre = size_t(random.integer(1, int64_t(STYLES.size())) - 1);
    const std::string& style = random.pick(STYLES[genre]);
    for (const StyleWave& wave : world.waves)
        if (wave.style == style) return;
    int peakAt = int(random.integer(14, 30));
    world.waves.push_back({style, std::string(genres::LIST[genre]), 0.05, world.abs, peakAt});
    event(world, "wave", 0, 0, 0, style + " is having a moment", random);
}

// One week of a world: the artists by followers, and what its parts share.
class Week {
public:
    Week(ScWorld& world, Random& random, const difficulty::profiles::DifficultyProfile& profile)
        : world(world), random(random), reach(profile.scReach), lift(profile.scBreakthrough),
          yearly(int(std::max(1.0, std::floor(3 * lift + 0.5)))) {}

    void run() {
        join();
        order();
        uploads();
        for (ScTrack& track : world.tracks)
            if (track.hot) play(track);
        for (ScArtist* artist : list) {
            if (!artist->quit())
                career(*artist);
            else if (!artist->player())
                comeBack(*artist);
            artist->momentum *= 0.5;
        }
    }

private:
    struct Simulated {
        ScArtist* artist;
        int weight; // of the chance to upload
    };
    ScWorld& world;
    Random& random;
    const double reach, lift;
    const int yearly; // breakthroughs at most
    int active = 0;
    std::vector<ScArtist*> list;
    std::vector<Simulated> simulated;
    std::vector<ScArtist*> reposters;

    bool luck(double chance) { return random.fraction() < chance; }
    void tell(const char* kind, const ScArtist& actor, int64_t target = 0, const std::string& text = "") {
        event(world, kind, actor.id, target, 0, text, random);
    }

    void join() {
        active = int(std::count_if(world.artists.begin(), world.artists.end(),
                                   [](const ScArtist& artist) { return !artist.quit(); }));
        int start = world.start ? world.start : world.abs;
        int target = std::min(POPULATION_CAP, POPULATION_START + int(std::floor((world.abs - start) / 2.0)));
        for (int attempts = std::min(3, target - active); attempts > 0; attempts--) {
            if (!luck(0.5)) continue;
            tell("join", newArtist(world, random, world.abs));
            active++;
        }
    }

    void order() {
        struct Ranked { // sorted without looking at each artist again and again
            double followers;
            size_t place; // among all, by their ids
            ScArtist* artist;
        };
        std::vector<Ranked> all, known;
        all.reserve(world.artists.size());
        for (ScArtist& artist : world.artists) all.push_back({artist.followers, all.size(), &artist});
        // Few have passed another since last week, and sorting those is quick.
        if (world.ranks.size() > all.size()) world.ranks.clear();
        known.reserve(all.size());
        for (size_t place : world.ranks) known.push_back(all[place]);
        known.insert(known.end(), all.begin() + ptrdiff_t(world.ranks.size()), all.end());
        std::ranges::stable_sort(known, [](const Ranked& a, const Ranked& b) {
            return a.followers != b.followers ? a.followers > b.followers : a.place < b.place;
        });
        world.ranks.clear();
        list.reserve(known.size());
        for (const Ranked& each : known) {
            world.ranks.push_back(each.place);
            list.push_back(each.artist);
        }
        for (size_t place = 0; place < list.size(); place++) {
            ScArtist* artist = list[place];
            if (place < FULL || artist->player() || world.watch.contains(artist->id))
                simulated.push_back({artist, 1});
            else if ((artist->id + world.abs) % 4 == 0)
                simulated.push_back({artist, 4});
        }
        for (auto& [artist, weight] : simulated)
            if (!artist->quit() && !artist->player() && artist->network > 0.55) reposters.push_back(artist);
    }

    // Nobody uploads for ever. It makes room for new artists, or a few giants would be left after decades.
    double zeal(const ScArtist& artist) const {
        constexpr double VETERAN = 10, HALVES = 3; // years
        return std::exp2(-std::max(0.0, (world.abs - artist.joined) / 48.0 - VETERAN) / HALVES);
    }

    // The first in the list who suits, other than the artist, the player and those who quit.
    template <class Test>
    ScArtist* partner(const ScArtist& artist, Test suits) {
        for (ScArtist* other : list)
            if (other != &artist && !other->player() && !other->quit() && suits(*other)) return other;
        return nullptr;
    }

    void uploads() {
        for (auto& [artist, weight] : simulated) {
            if (artist->quit() || artist->player()) continue;
            double chance = 0.05 + 0.22 * artist->consistency + 0.05 * artist->ambition;
            if (artist->stage == FADING) chance *= 0.4;
            if (artist->stage == SIGNED) chance *= 0.6;
            chance *= zeal(*artist);
            if (!luck(std::min(0.9, chance * weight))) continue;

            std::string kind = UPLOADS[std::min(size_t(6 * random.fraction()), UPLOADS.size() - 1)];
            if (artist->stage >= RISING && luck(0.45)) kind = "official";
            Upload upload;
            if (artist->crew && luck(0.25))
                if (ScArtist* friend_ =
                        partner(*artist, [&](const ScArtist& other) { return other.crew == artist->crew; })) {
                    upload.feat = friend_->id;
                    kind = "collab";
                }
            addTrack(world, random, *artist, kind, upload);
        }
    }

    void play(ScTrack& track) {
        ScArtist* artist = world.artists.find(track.artist);
        int age = world.abs - track.week;
        if (!artist || age > HOT_WEEKS) {
            track.hot = false;
            track.last = 0;
            return;
        }
        double audience = artist->followers + artist->reach;
        if (const ScArtist* featured = track.feat ? world.artists.find(track.feat) : nullptr)
            audience += featured->followers / 2;
        double base = audience * exposure(audience) * kindWeight(track.kind) * fresh(age);
        double q = std::pow(track.quality, 1.6);
        double launch = age <= 3 ? (40 + 900 * q * random.fraction()) * artist->trust : 0;
        double plays = (base * (0.6 + q) + launch) * (1 + 1.5 * wave(world, artist->style)) * reach *
                       std::exp((random.fraction() - 0.5) * 0.5);
        if (artist->beef) plays *= 1.35;

        if (age <= 2 && track.viral == 0 && luck(VIRAL_CHANCE * track.quality * track.quality * lift)) {
            track.viral = 4 + 21 * random.fraction();
            track.viralUntil = world.abs + int(random.integer(2, 3));
            event(world, "viral", artist->id, 0, track.id, track.title, random);
        }
        if (track.viral > 0 && world.abs <= track.viralUntil) plays += (base + launch + 400) * track.viral * reach;
        if (age <= 4 && !reposters.empty()) repost(track, *artist, plays);
        if (auto boosts = world.boosts.find(track.id); boosts != world.boosts.end())
            for (const ScBoost& boost : boosts->second)
                if (world.abs <= boost.untilAbs && boost.audience > 0)
                    plays +=
                        boost.audience * exposure(boost.audience) * boost.share * (0.4 + track.quality) * reach;

        plays = std::floor(plays);
        track.last = plays;
        track.plays += plays;
        track.likes += std::floor(plays * (0.02 + 0.05 * track.quality) + random.fraction());
        track.reposts += std::floor(plays * 0.0015 * track.quality + random.fraction());
        track.comments += std::floor(plays * 0.0025 + random.fraction());
        artist->plays += plays;
        artist->momentum += plays;
        artist->followers += plays * (0.01 + 0.03 * track.quality) * (1 + 0.3 * artist->ambition);
    }

    // A well-connected artist may share a new track.
    void repost(ScTrack& track, const ScArtist& artist, double& plays) {
        if (!luck(0.12 + 0.25 * track.quality)) return;
        const ScArtist& by = *random.pick(reposters);
        if (by.id == artist.id) return;
        bool friends = by.crew && by.crew == artist.crew;
        if (!friends && !luck(track.quality)) return;
        double gain = by.followers * exposure(by.followers) * 0.35 * track.quality * reach;
        plays += gain;
        track.reposts++;
        if (gain > 500 && gain > 0.3 * plays) event(world, "repost", by.id, artist.id, track.id, "", random);
    }

    static Stage climbed(const ScArtist& artist, int idle) {
        Stage stage = artist.stage;
        if (stage == SIGNED) return idle > 30 ? FADING : SIGNED;
        // Back from a break, the player stands where the followers say.
        if (stage == FADING && artist.player() && idle <= 16) stage = BEDROOM;
        if (artist.followers >= THRESHOLDS.blowing && artist.momentum > artist.followers / 4)
            stage = BLOWING;
        else if (stage < RISING && artist.followers >= THRESHOLDS.rising)
            stage = RISING;
        else if (stage < BUZZING && artist.followers >= THRESHOLDS.buzzing)
            stage = BUZZING;
        if (stage == BLOWING && artist.momentum < 0.05 * artist.followers) stage = PLATEAU;
        if ((stage == PLATEAU || stage == RISING) && idle > 16) stage = FADING;
        return stage;
    }

    void career(ScArtist& artist) {
        int idle = world.abs - artist.lastUpload;
        if (idle > 8) artist.followers *= 1 - 0.004 * std::min(idle / 8.0, 4.0);
        artist.peak = std::max(artist.peak, artist.followers);
        Stage before = artist.stage;
        artist.stage = climbed(artist, idle);
        if (artist.stage != before) tell("stage", artist, before, STAGE_NAMES[artist.stage]);
        if (artist.player()) return;

        bool up = artist.stage == RISING || artist.stage == BLOWING;
        if (!artist.signed_ && up && luck(0.004 * (1 + artist.talent))) {
            artist.signed_ = true;
            artist.stage = SIGNED;
            tell("signed", artist);
        }
        breakThrough(artist);
        if (!artist.crew && artist.network > 0.6 && luck(0.01)) foundCrew(artist);
        if (!artist.beef && artist.volatility > 0.55 && artist.stage >= BUZZING) {
            if (luck(0.006)) startBeef(artist);
        } else if (artist.beef && world.abs - artist.beefSince > 6) {
            if (ScArtist* rival = world.artists.find(artist.beef); rival && rival->beef == artist.id)
                rival->beef = 0;
            artist.beef = 0;
        }
        if (artist.stage != SIGNED && idle > 20 && luck(0.02 + 0.03 * artist.volatility)) {
            artist.stage = QUIT;
            artist.quitAt = world.abs;
            active--;
            tell("quit", artist);
        }
    }

    void breakThrough(ScArtist& artist) {
        if (int year = world.abs / 48; world.btYear != year) {
            world.btYear = year;
            world.btCount = 0;
        }
        if (artist.broke || (artist.stage != BLOWING && artist.stage != SIGNED) ||
            artist.followers < BREAKTHROUGH_FOLLOWERS * reach || world.btCount >= yearly ||
            !luck(BREAKTHROUGH_CHANCE * lift * (0.5 + artist.talent)))
            return;
        artist.broke = true;
        world.btCount++;
        world.breakthroughs++;
        tell("breakthrough", artist);
    }

    void foundCrew(ScArtist& artist) {
        ScArtist* found = partner(artist, [&](const ScArtist& other) {
            return other.network > 0.4 && other.genre == artist.genre && other.style == artist.style;
        });
        if (!found) return;
        artist.crew = found->crew = found->crew ? found->crew : artist.id;
        tell("crew", artist, found->id);
    }

    void startBeef(ScArtist& artist) {
        ScArtist* rival = partner(artist, [&](const ScArtist& other) {
            return !other.beef && other.stage >= BUZZING && other.crew != artist.crew &&
                   other.genre == artist.genre;
        });
        if (!rival) return;
        artist.beef = rival->id;
        rival->beef = artist.id;
        artist.beefSince = rival->beefSince = world.abs;
        tell("beef", artist, rival->id);
    }

    void comeBack(ScArtist& artist) {
        if (world.abs - artist.quitAt <= 24 || !luck(0.004 * (0.5 + artist.ambition) * zeal(artist)) ||
            active >= POPULATION_CAP)
            return;
        active++;
        artist.stage = BUZZING;
        artist.lastUpload = world.abs;
        tell("comeback", artist);
        addTrack(world, random, artist, "official");
    }
};

} // namespace

double fresh(int age) { return std::exp(-age / 3.2) + 0.025; }

std::string handleOf(const std::string& name) {
    std::string handle;
    for (char c : name) {
        if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
        if ((c >= 'a' && c <= 'z') || (c >= '0' && c <= '9')) handle += c;
    }
    return handle.empty() ? "artist" : handle;
}

std::string handle(const std::string& name, Random& random) {
    std::string base = handleOf(name);
    int64_t form = random.integer(1, 6);
    if (form == 1) return base + std::to_string(random.integer(1, 99));
    if (form == 2) return base + "beats";
    if (form == 3) return "its" + base;
    return base;
}

ScEvent& event(ScWorld& world, const std::string& kind, int64_t actor, int64_t target, int64_t track,
               const std::string& text, Random& random) {
    int hour = int(random.integer(0, 167));
    return world.events.emplace_back(ScEvent{world.abs, hour, kind, actor, target, track, text});
}

ScArtist& newArtist(ScWorld& world, Random& random, int abs, const std::optional<Known>& known) {
    ScArtist artist;
    size_t genre = std::min(size_t(std::pow(random.fraction(), 1.7) * 6), STYLES.size() - 1);
    artist.genre = genres::LIST[genre];
    artist.name = unusedName(world, artist::newcomers::name(random, artist.genre), artist.genre);
    artist.id = world.nextArtist++;
    artist.handle = unusedHandle(world, handle(artist.name, random));
    artist.style = random.pick(STYLES[genre]);
    artist.talent = std::clamp(std::pow(random.fraction(), 1.4), 0.05, 1.0);
    artist.consistency = 0.15 + 0.85 * random.fraction();
    artist.ambition = random.fraction();
    artist.network = random.fraction();
    artist.volatility = std::pow(random.fraction(), 2);
    artist.stage = known ? known->stage : BEDROOM;
    artist.followers = known ? known->followers : double(random.integer(5, 120));
    artist.lastUpload = artist.joined = abs;
    return world.artists.add(std::move(artist));
}

void seed(ScWorld& world, Random& random) {
    if (!world.start) world.start = world.abs;
    for (int i = 0; i < POPULATION_START; i++) {
        double rarity = std::pow(1 / std::max(random.fraction(), 0.0002), 1.3);
        double followers = std::floor(std::min(180'000.0, 8 * rarity));
        Stage stage = stageOf(followers);
        int abs = world.abs - int(random.integer(0, 40));
        ScArtist& artist = newArtist(world, random, abs, Known{followers, stage});
        artist.peak = followers;
        if (stage >= RISING) artist.momentum = followers * (0.3 + 0.5 * random.fraction());
        artist.plays = std::floor(followers * (20 + 40 * random.fraction()));
    }
}

double wave(const ScWorld& world, const std::string& style) {
    for (const StyleWave& wave : world.waves)
        if (wave.style == style) return wave.heat;
    return 0;
}

ScTrack& addTrack(ScWorld& world, Random& random, ScArtist& artist, const std::string& kind, const Upload& upload) {
    ScTrack track;
    track.quality =
        upload.quality
            ? *upload.quality
            : std::clamp(artist.talent * (0.65 + 0.55 * random.fraction()) + 0.15 * wave(world, artist.style), 0.02,
                         1.2);
    track.id = world.nextTrack++;
    track.artist = artist.id;
    track.title =
        upload.title.empty() ? unusedTitle(world, artist.id, scene::catalog::title(random)) : upload.title;
    track.kind = kind;
    track.seed = random.integer(1, 2147483646);
    track.week = artist.lastUpload = world.abs;
    track.feat = upload.feat;
    track.song = upload.song;
    event(world, "upload", artist.id, track.feat, track.id, track.title, random);
    return world.tracks.add(std::move(track));
}

const std::vector<ScEvent>& step(ScWorld& world, Random& random,
                                 const difficulty::profiles::DifficultyProfile& profile) {
    world.abs++;
    world.events.clear();
    moveWaves(world, random);
    Week(world, random, profile).run();
    return world.events;
}

} // namespace model
} // namespace game::vudevodoro
