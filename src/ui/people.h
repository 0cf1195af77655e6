// What the social worlds on the phone draw alike: faces, names, hearts, comments, messages and stories. Each
// function draws into the group it gets first and answers where the next thing goes.
//
//     people::avatar(row, 20, 26, 40, {.name = account.name, .picture = file, .ground = toneOf(account.id)});
//     double end = people::name(row, 50, 18, {.text = account.name, .verified = account.verified});
#pragma once

#include "ui/kit.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class TextField;
}

namespace game::ui::people {

extern const Gradient TONES[8]; // of posts without a picture; in saves they count from 1

using Draw = std::function<void(Group& parent, double x, double y, double size)>; // a face in place of initials

struct Avatar {
    std::string name, picture; // the picture's file; initials where it is missing
    Paint ground, ring;        // none: a tone by the name; no ring
    Color ink = engine::WHITE;
    Draw draw;
    kit::Handler onTap;
};
Ref<Circle> avatar(Group& parent, double x, double y, double size, const Avatar& person); // around (x, y)

struct Name {
    std::string text;
    bool verified = false;
    double width = 0, size = 14; // cut to the width, the tick included; 0 = as long as it is
    Color color = theme::color::text;
    double smallest = 0; // written smaller, down to this, before it is cut
};
double name(Group& parent, double x, double middle, const Name& options); // the x behind it

// A heart or bookmark that turns in its place when it is tapped, with its count.
struct Mark {
    std::string icon, given; // of ui/icons.h, before and after
    Color lit;
    bool on = false;
    std::string (*count)(int64_t) = nullptr;
    int64_t others = 0; // without the player's own
    std::function<void(bool on)> onChange;
    Color dim = theme::color::textDim;
    double size = 18;
    bool zero = false;               // also says that there are none
    double countSize = 12, room = 0; // of the count; written smaller where it needs more room than this
};
double mark(Group& parent, double x, double middle, const Mark& options); // the x behind it

// A row of a comment, a notice or an activity.
struct Entry {
    Avatar avatar;
    double size = 36, reserve = 0; // `reserve` stays free at the right
    std::string head, text, foot;  // each on lines of its own, where it isn't empty
    std::optional<Color> ground;   // marks what is new
    kit::Handler onTap;
    bool verified = false; // a tick behind the head
};
double entry(Group& parent, double y, double width, const Entry& options); // y of what follows

struct Message {
    bool mine = false;
    std::string text;
};
struct Bubbles {
    Paint mine, theirs;
    double widest = 0.7; // at most this part of the width
    std::optional<Avatar> avatar;
    Color mineInk = engine::WHITE, theirsInk = engine::WHITE;
    bool tail = false; // the lower corner at the writer's side isn't round
};
double messages(Group& parent, double y, double width, const std::vector<Message>& all, const Bubbles& look);

// A line to write in above the screen's bottom edge. A refused text stays in the field.
struct Writing {
    std::string placeholder, send; // the word on the button
    Color accent, ground;
    std::function<bool(const std::string& text)> onSend;
    size_t most = 280;            // characters
    bool blank = false;           // also hands over a text of blanks, which the answer may refuse with a word
    std::optional<Avatar> avatar; // left of the line: who writes
};
inline constexpr double WRITING_HEIGHT = 56;
Ref<engine::TextField> writing(Group& parent, double bottom, const Writing& options);

// Pictures over the whole screen that go on by themselves. A tap at the right goes on, at the left back; a held
// finger stops them. `slide` is asked for each as it begins: there it counts as seen.
struct Slide {
    Gradient ground;
    Avatar avatar;
    std::string author, icon, text;
    std::string picture, foot; // a picture in place of the ground; the time below the author
    Draw scene;                // above the text, in place of the icon
};
struct Stories {
    size_t count = 0, first = 0;
    std::function<Slide(size_t index)> slide;
    kit::Handler onEnd, onClose; // after the last one; by the cross
    kit::Handler onAnswer;       // with it, a line to answer stands below
    kit::Handler onBack;         // by a tap at the left on the first one
    double milliseconds = 4000;
};
Ref<Group> stories(Group& view, const Stories& options);

} // namespace game::ui::people
