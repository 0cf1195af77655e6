#include "phone/vudevodoro/look.h"

#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/pool.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/motion.h"

#include <cmath>
#include <numbers>
#include <set>

namespace game::vudevodoro::look {

namespace font = ui::theme::font;
namespace kit = ui::kit;
using engine::Bars;
using engine::WHITE;

namespace {

struct Shown {
    const char* label;
    Color color;
};
constexpr std::array<Shown, 8> STAGES{{{"Bedroom", {0.45, 0.45, 0.48}},
                                       {"Buzzing", {0.98, 0.78, 0.22}},
                                       {"Rising", {1, 0.55, 0.15}},
                                       {"Blowing up", {1, 0.3, 0.3}},
                                       {"Signed", {0.35, 0.62, 1}},
                                       {"Plateau", {0.55, 0.55, 0.58}},
                                       {"Fading", {0.45, 0.45, 0.48}},
                                       {"Inactive", {0.3, 0.3, 0.32}}}};
const Shown& shownStage(int stage) { return STAGES[size_t(std::clamp(stage, 1, 8) - 1)]; }

constexpr Pool<18> PRAISE({"this goes crazy", "on repeat all week", "the beat switch tho", "underrated fr",
                           "who else found this before it blew up", "this needs to be on every playlist", "chills",
                           "the production is insane", "this hook is stuck in my head", "certified heater",
                           "ok this one is special", "vocals are so clean", "the bass on this", "no skips",
                           "came here from a repost, not leaving", "you're going places", "masterpiece",
                           "pure vibes"});
constexpr Pool<10> MILD({"solid track", "decent but the mix is muddy", "the second verse is better", "nice vibe",
                         "needs a remix", "where's the full version", "close to something great",
                         "hmm not your best", "drop the stems", "ok I see you"});
constexpr Pool<7> TIMED({"this part >>>", "the drop here", "wait for it", "best part", "the switch up",
                         "goosebumps right here", "rewinding this part"});

// Calls `frame` with the running time until the object is gone or it answers false.
void animate(Ref<Bars> bars, std::function<bool(double passed)> frame) {
    double begun = engine::clock::running();
    engine::eachFrame([=](double now) { return bars && ui::motion::enabled() && frame(now - begun); });
}

void scaled(Ref<Bars> shown, const std::vector<Bars::Bar>& full, const std::function<double(size_t)>& part) {
    std::vector<Bars::Bar> bars = shown->bars;
    for (size_t i = 0; i < bars.size(); i++) bars[i].height = full[i].height * part(i);
    shown->bars = std::move(bars);
}

// The bars rise one after another.
void grow(Ref<Bars> shown) {
    if (!ui::motion::enabled()) return;
    constexpr double TIME = 360, ALL = 420;
    std::vector<Bars::Bar> full = shown->bars;
    auto frame = [=](double passed) {
        scaled(shown, full, [&](size_t i) {
            double t = std::clamp((passed - std::floor(double(i) * ALL / double(full.size()))) / TIME, 0.0, 1.0);
            return 0.05 + 0.95 * engine::ease::outQuad(t);
        });
        return passed < TIME + ALL;
    };
    frame(0);
    animate(shown, frame);
}

} // namespace

const ui::appkit::AppSkin& skin() {
    static const ui::appkit::AppSkin SKIN(
        {.accent = ACCENT, .onAccent = WHITE, .ink = engine::BLACK, .panel = {0.11, 0.11, 0.12}, .muted = MUTED});
    return SKIN;
}

std::string short_(double n) {
    auto written = [](double n, const char* letter) {
        std::string text = functions::fixed(n, 1);
        if (text.ends_with(".0")) text.resize(text.size() - 2);
        return text + letter;
    };
    if (n >= 1e9) return written(n / 1e9, "B");
    if (n >= 1e6) return written(n / 1e6, "M");
    if (n >= 1e4) return functions::fixed(n / 1e3, 0) + "K";
    if (n >= 1e3) return written(n / 1e3, "K");
    return std::to_string(int64_t(std::floor(n)));
}

std::string ago(int abs, int hour, int now) {
    constexpr std::array DAYS{"Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday", "Sunday"};
    auto past = [](int count, const char* one, const char* several) {
        return count == 1 ? std::string(one) : i18n::fill(several, {count});
    };
    int weeks = now - abs;
    if (weeks <= 0) return DAYS[size_t(std::clamp(hour / 24, 0, 6))];
    if (weeks < 4) return past(weeks, "1 week ago", "# weeks ago");
    if (weeks < 48) return past(weeks / 4, "1 month ago", "# months ago");
    return past(weeks / 48, "1 year ago", "# years ago");
}

int length(int64_t seed) { return 110 + int(seed % 130); }

std::string clock(double seconds) {
    int whole = int(seconds), rest = whole % 60;
    return std::to_string(whole / 60) + (rest < 10 ? ":0" : ":") + std::to_string(rest);
}

std::string line(const reads::Event& event) {
    auto at = [](const std::string& handle) { return "@" + (handle.empty() ? "someone" : handle); };
    std::string actor = at(event.actorHandle), target = at(event.targetHandle),
                title = event.trackTitle.empty() ? event.text : event.trackTitle;
    const std::string& kind = event.kind;
    if (kind == "upload" && event.target) return i18n::fill("# and # dropped \"#\"", {actor, target, title});
    if (kind == "upload") return i18n::fill("# posted a new track", {actor});
    if (kind == "repost") return i18n::fill("# reposted #'s \"#\"", {actor, target, title});
    if (kind == "viral") return i18n::fill("\"#\" by # is catching fire", {title, actor});
    if (kind == "stage") {
        for (auto [stage, sentence] : {std::pair{"Buzzing", "# is buzzing"},
                                       {"Rising", "# is rising fast"},
                                       {"Blowing up", "# is blowing up"},
                                       {"Plateau", "# has hit a plateau"},
                                       {"Fading", "# has gone quiet"}})
            if (event.text == stage) return i18n::fill(sentence, {actor});
        return actor + ": " + i18n::tr(event.text);
    }
    if (kind == "signed") return i18n::fill("# signed a record deal", {actor});
    if (kind == "breakthrough") return i18n::fill("# broke out of the underground", {actor});
    if (kind == "beef") return i18n::fill("# and # are beefing", {actor, target});
    if (kind == "crew") return i18n::fill("# and # started a crew", {actor, target});
    if (kind == "wave")
        return event.text.ends_with(" is having a moment") ? event.text : "A new sound is taking over";
    if (kind == "comeback") return i18n::fill("# is back after a long break", {actor});
    if (kind == "quit") return i18n::fill("# stepped away from music", {actor});
    return actor;
}

const char* stageLabel(int stage) { return shownStage(stage).label; }

ui::people::Avatar face(const std::string& name, int64_t artist) {
    Color tone = ui::appkit::AppSkin::toneOf(artist);
    return {.name = name, .ground = Gradient{tone, {tone.r * 0.45, tone.g * 0.45, tone.b * 0.45}}};
}

double stage(Group& parent, double x, double y, int stage, bool alignRight) {
    constexpr double HEIGHT = 20;
    const auto& [text, color] = shownStage(stage);
    Ref<Rect> pill = kit::rect(parent, x, y - HEIGHT / 2, 0, HEIGHT, color.withAlpha(0.18), HEIGHT / 2);
    pill->stroke = engine::Stroke{.paint = color.withAlpha(0.5), .width = 1};
    Ref<Label> label = kit::label(parent, text, x, y,
                                  {.font = font::semi, .size = 11, .color = color, .anchorX = 0.5, .anchorY = 0.5});
    double width = label->width() + 18;
    pill->w = width;
    if (alignRight) pill->x = x - width;
    label->x = pill->x + width / 2;
    return width;
}

Wave wave(Group& parent, double x, double y, double width, double height, int64_t seed,
          const WaveOptions& options) {
    constexpr double MIRROR = 0.72, REFLECTED = 0.36;
    size_t count = size_t(std::max(8.0, std::floor(width / (options.bar + options.gap))));
    double room = options.mirror ? MIRROR * height : height;
    ChartRandom random(seed % 2147483646);
    double loud = 0.25 + 0.3 * random.fraction(), level = 0.4;
    std::vector<Bars::Bar> up(count), down(count);
    for (size_t i = 0; i < count; i++) {
        double p = (double(i) + 0.5) / double(count);
        double envelope = 0.28 + 0.72 * std::pow(std::sin(std::numbers::pi * std::min(1.0, 1.05 * p)), 0.6);
        if (loud < p && p < loud + 0.22) envelope *= 1.18;
        level = std::clamp(0.45 * level + 0.55 * envelope * (0.35 + 0.75 * random.fraction()), 0.08, 1.0);
        up[i].height = std::max(2.0, level * room);
        down[i].height = REFLECTED * up[i].height;
    }
    double all = double(count) * (options.bar + options.gap) - options.gap;
    auto add = [&](double top, double high, double base, std::vector<Bars::Bar> bars) {
        Ref<Bars> strip = parent.add<Bars>(all, high, options.bar, std::move(bars));
        strip->anchorX = strip->anchorY = 0;
        strip->x = x;
        strip->y = top;
        strip->base = base;
        strip->takesTouches = false;
        return strip;
    };
    Wave wave{add(y, room, 1, std::move(up)), {}, y + room};
    if (options.mirror) wave.reflection = add(wave.base + 1, REFLECTED * room, 0, std::move(down));
    wave.light(options.lit);
    if (options.grow) {
        grow(wave.bars);
        if (wave.reflection) grow(wave.reflection);
    }
    return wave;
}

void Wave::light(double part) const {
    auto paint = [&](Ref<Bars> strip, Color lit, Color dark) {
        if (!strip) return;
        std::vector<Bars::Bar> all = strip->bars;
        size_t upTo = size_t(std::clamp(part, 0.0, 1.0) * double(all.size()));
        for (size_t i = 0; i < all.size(); i++) all[i].color = i < upTo ? lit : dark;
        strip->bars = std::move(all);
    };
    paint(bars, ACCENT, WHITE.withAlpha(0.42));
    paint(reflection, ACCENT.withAlpha(0.35), WHITE.withAlpha(0.14));
}

void dance(const Wave& wave) {
    struct Bob {
        double from = 1, to = 1, begun = 0, time = 0;
    };
    Ref<Bars> shown = wave.bars;
    std::vector<Bars::Bar> full = shown->bars;
    auto random = std::make_shared<ChartRandom>(int64_t(full.size()) * 7919 + 17);
    auto bobs = std::make_shared<std::vector<Bob>>(full.size());
    animate(shown, [=](double passed) {
        scaled(shown, full, [&](size_t i) {
            Bob& bob = (*bobs)[i];
            if (passed >= bob.begun + bob.time) {
                double time = 260 + double(random->integer(0, 420));
                bob = {bob.to, 0.45 + 0.6 * random->fraction(), passed, time};
            }
            return bob.from + (bob.to - bob.from) * engine::ease::inOutSine((passed - bob.begun) / bob.time);
        });
        return true;
    });
}

std::vector<GeneratedComment> comments(const ScTrack& track, const std::vector<reads::Author>& pool, int max) {
    std::vector<GeneratedComment> all;
    if (pool.empty()) return all;
    ChartRandom random((track.seed * 31 + 7) % 2147483646);
    int64_t count = std::min<int64_t>(max, int64_t(track.comments));
    std::set<std::string_view> said;
    for (int64_t i = 0; i < count; i++) {
        size_t author = size_t(random.integer(1, int64_t(pool.size())) - 1);
        if (pool[author].id == track.artist) author = size_t(random.integer(1, int64_t(pool.size()))) % pool.size();
        GeneratedComment comment{pool[author].name, pool[author].handle, pool[author].id, random.fraction()};
        double roll = random.fraction();
        if (roll < 0.22)
            comment.text = clock(comment.at * length(track.seed)) + " " + std::string(TIMED.pick(random, said));
        else
            comment.text = roll < 0.22 + 0.78 * track.quality ? PRAISE.pick(random, said) : MILD.pick(random, said);
        comment.abs = track.week + int(6 * std::pow(random.fraction(), 3));
        all.push_back(std::move(comment));
    }
    std::stable_sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.at < b.at; });
    return all;
}

double button(Group& parent, const ui::appkit::ButtonOptions& options) {
    Ref<Group> moving = parent.add<Group>();
    ui::appkit::ButtonOptions drawn = options;
    drawn.onTap = {};
    ui::appkit::Button button = skin().button(moving, drawn);
    // It springs about its middle.
    double x = options.left + button.width / 2, y = options.top + options.height / 2;
    for (size_t i = 0; i < moving->count(); i++) {
        moving->child(i).x -= x;
        moving->child(i).y -= y;
    }
    moving->x = x;
    moving->y = y;
    if (options.onTap) kit::onTap(button.shape, options.onTap, moving);
    return options.left + button.width;
}

} // namespace game::vudevodoro::look
