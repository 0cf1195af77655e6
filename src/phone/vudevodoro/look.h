// What the platform's screens share: their skin, the artists' stages, short numbers and times, the sentences of the
// feed, and for each track a waveform, a length and comments that belong to it for ever.
#pragma once

#include "engine/shapes.h"
#include "phone/vudevodoro/reads.h"
#include "ui/appkit.h"
#include "ui/people.h"

namespace game::vudevodoro::look {

inline constexpr Color ACCENT{1, 0.4, 0.08}, MUTED{0.6, 0.6, 0.62};
const ui::appkit::AppSkin& skin();

std::string short_(double count);            // "1.5K", "12K", "2.5M"
std::string ago(int abs, int hour, int now); // "Tuesday", "3 weeks ago"
int length(int64_t seed);                    // of a track, in seconds
std::string clock(double seconds);           // "1:05"
std::string line(const reads::Event&);       // "@lilnova and @its909 dropped "Night Bus""
const char* stageLabel(int stage);
ui::people::Avatar face(const std::string& name, int64_t artist);

// A stage's pill, with its left or right end at x; answers its width.
double stage(Group&, double x, double y, int stage, bool alignRight = false);

struct WaveOptions {
    double bar = 2, gap = 1;
    bool mirror = true;
    double lit = 0; // this part of it, 0 to 1
    bool grow = false;
};
struct Wave {
    Ref<engine::Bars> bars, reflection;
    double base = 0;               // y of the line that the bars stand on
    void light(double part) const; // while the track plays
};
Wave wave(Group&, double x, double y, double width, double height, int64_t seed, const WaveOptions& = {});
void dance(const Wave&); // its bars bob for as long as they are there

struct GeneratedComment {
    std::string author, handle;
    int64_t id = 0;
    double at = 0; // of the track, 0 to 1
    std::string text;
    int abs = 0;
    bool mine = false;
};
std::vector<GeneratedComment> comments(const ScTrack&, const std::vector<reads::Author>& pool, int max = 12);

// The skin's button, which springs under the finger; answers its right end.
double button(Group&, const ui::appkit::ButtonOptions&);

} // namespace game::vudevodoro::look
