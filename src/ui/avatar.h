// The character's portrait: skin, face, hair, tattoos, clothes and jewellery in layers, each as the player has
// chosen it.
//
//     if (std::optional<avatar::AvatarLook> look = avatar::load(db(), who()))
//         avatar::draw(view(), *look, {.x = 160, .baseY = 400, .scale = 0.35, .sex = 2});
#pragma once

#include "career/record.h"
#include "ui/theme.h"

#include <array>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::ui::avatar {

inline constexpr double CANVAS_WIDTH = 734, CANVAS_HEIGHT = 1028; // of every layer
inline constexpr double FACE_X = 349;                             // on it: the middle of the face

// A save keeps a tone as `stored`; it is painted as `painted`, on which every face stays readable.
struct SkinTone {
    Color stored, painted;
};
extern const std::array<SkinTone, 15> SKIN_TONES;
Color skinTint(Color stored); // what a stored skin is painted with; that of the nearest tone for any other colour

struct Tattoo {
    enum Type { DESIGN = 0, OWN_PICTURE = 1 };
    int type = DESIGN;
    int64_t id = 0;
    int64_t image = 0; // number of the design or of the player's picture
    double x = 50, y = 20, size = 100, rotation = 50, opacity = 100; // 0 to 100 each
};
std::string pictureOf(const Tattoo& tattoo); // its file

struct AvatarLook {
    struct Features { // numbers of the pictures, and tints as they are stored
        Color skin;
        int eyes = 1, nose = 1, mouth = 1;
        int hair = 1;
        Color hairTint;
        int brows = 1;
        Color browsTint;
        int beard = 1;
        Color beardTint, iris;
        int chest = 1;
    } look;
    std::string clothesId;            // of the worn outfit, or a name such as "mma1"
    std::vector<std::string> jewelry; // ids of the worn pieces
    std::vector<Tattoo> tattoos;
    std::optional<Tattoo> draft; // one that isn't bought yet; above the others
};
std::optional<AvatarLook> load(db::Connection& db, int who); // nothing for a slot without a look

// The pictures of a face below "look/", without "c.png" for the part that is tinted and "b.png" for its lines.
// The same numbers make another face of a man than of a woman, and the jaw comes with the mouth.
struct FacePictures {
    std::string head, brows, eyes, nose, lips, beard; // the head's end in "C.png" and "B.png"
};
FacePictures facePictures(const AvatarLook::Features& look, int sex);

struct Options {
    double x = 0, baseY = 0; // the middle of its lower edge
    double scale = 1;
    int sex = 1; // 1 male, 2 female
    int jail = career::FREE;
    bool shadow = true; // behind the figure
};
struct AvatarParts {
    Ref<Image> head;                 // takes the taps, where there are any
    std::vector<Ref<Image>> tattoos; // one for each of the look's tattoos
    Ref<Image> draft;
    double x = 0, baseY = 0, scale = 1;
};
// A portrait of nearly this size was just drawn? Its size, for which all pictures are ready; otherwise `scale`.
double readyScale(double scale);
// What rests is kept as a ready picture, so a portrait costs its many layers only once.
AvatarParts draw(Group& parent, const AvatarLook& look, const Options& options);

// The career's artist in a disc, down to the shoulders; (x, y) is its middle. Only the disc for a slot without a
// look.
void face(Group& parent, db::Connection& db, int who, double x, double y, double size, const Paint& ground);
// The same for anybody else.
void face(Group& parent, const std::optional<AvatarLook>& look, int sex, double x, double y, double size,
          const Paint& ground);

// The same as a picture file, for wherever the player has chosen no photo. It is painted anew when the look
// changes.
std::string photo(db::Connection& db, int who);

struct Placement {
    double x = 0, y = 0; // of the picture's middle
    double size = 0;     // times the picture's own
    double rotation = 0; // degrees
    double alpha = 0;
};
Placement tattooPlacement(const Tattoo& tattoo, double x, double baseY, double scale);
// Again and again while the player moves it; x, baseY and scale are those of the portrait.
void placeTattoo(Ref<Image> image, const Tattoo& tattoo, double x, double baseY, double scale);

} // namespace game::ui::avatar
