// What the screens of videos share: the pictures of the shoots, dots, chips and a row with a picture.
//
//     look::still(content, {.concept_ = "dance", .location = "beach"}, cast, 0, y, width);
#pragma once

#include "music/video/store.h"
#include "ui/page.h"

#include <functional>
#include <string>
#include <vector>

namespace game::video::look {

using ui::kit::Handler;
inline constexpr double ASPECT = 9.0 / 16; // height by width of everything that is filmed

// ---- pictures

// How a video looks: its place, its light, its people and what it is, in one picture.
struct Still {
    std::string concept_ = "performance", theme = "love", location = "studio", cast = "none";
    int64_t seed = 0; // the song: who else is in it
};
Still stillOf(const model::VideoPlan&, int64_t song);
Ref<Group> still(Group& parent, db::Connection&, int who, const Still&, double x, double y, double width,
                 double radius = 0);

// The picture of a finished video: the player's own, or the one from the shoot.
void thumbnail(Group& parent, db::Connection&, int who, int64_t video, double x, double y, double width,
               double radius);
// Of a live session or lyric video.
void thumbnail(Group& parent, db::Connection&, int who, const store::Extra&, double x, double y, double width,
               double radius);
// Writes the picture from the shoot to the file that all lists show.
void print(db::Connection&, int who, int64_t video);
bool prepare(db::Connection&, int who,
             int64_t video); // fetches what it needs beside the game; true when all is there

// ---- figures and choices

Color fit(int level);                                      // 1 red to 3 green
Color grade(int points);                                   // of quality
double dots(Group& parent, double x, double y, int level); // the width taken

struct Chip {
    std::string key, name;
    int fit = 0; // its dots, 1 to 3
    bool disabled = false;
};
// Answers the height.
double chips(Group& parent, double y, double width, const std::vector<Chip>& chips, const std::string& selected,
             const std::function<void(const std::string& key)>& onPick, Color accent = ui::theme::color::accent);

// The lines of a shoot, the newest first; answers the y below them.
double diary(Group& parent, double y, double width, const std::vector<store::DiaryLine>& lines);

// A wide button at the screen's foot, and the room that it takes of a list above.
inline constexpr double FOOT = 54 + 16;
Ref<engine::Label> footButton(Group& view, const std::string& text, Color color, Handler onTap,
                              bool disabled = false);

std::string stateOf(const store::Clip&); // "Viral · 1.2M views"
std::string weeks(int count);            // "1 week", "2 weeks"
std::string when(int abs);               // "Week 12 · 1999"

} // namespace game::video::look
