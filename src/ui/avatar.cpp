/*
 * Paints a character from stacked, tinted pictures of one common canvas size, for full portraits,
 * round faces and photo files. load() gathers a look from the database, layersOf() turns it into
 * an ordered list of pictures, and draw() adds them with the tattoos between the skin and the
 * rest. Each place that needs a crop works out a scale and an origin from rows of the canvas and
 * hands them to draw(). Photos are cached under a name that contains a hash of the look, so a
 * changed look leads to a new file. The scale of the latest draw() is kept in one shared variable
 * that readyScale() reads.
 */
#include "ui/avatar.h"

#include "core/db/connection.h"
#include "core/game.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/photo.h"
#include "engine/shapes.h"
#include "engine/time.h"
#include "ui/portrait.h"
#include "ui/pose.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <functional>
#include <memory>

namespace game::ui::avatar {

namespace {

// Takes a colour written as 0xRRGGBB apart into parts from 0 to 1: 0xffe8da has the bytes 255, 232
// and 218 and gives about 1, 0.91 and 0.85.
constexpr Color hex(int rgb) { return {(rgb >> 16 & 255) / 255.0, (rgb >> 8 & 255) / 255.0, (rgb & 255) / 255.0}; }

// One row of the table `look`. The fields stand in the order of the columns that load() selects,
// so a change to one needs the same change to the other.
struct Row {
    double skinR, skinG, skinB;
    int eyes, nose, mouth, hair;
    double hairR, hairG, hairB;
    int brows;
    double browsR, browsG, browsB;
    int beard;
    double beardR, beardG, beardB, irisR, irisG, irisB;
    int chest;
};

// One picture of the stack. `turns` has two kinds of nothing: 0 belongs to the head and tilts with
// it without sliding sideways, while no value means the body, which the pose leaves alone.
struct Layer {
    std::string file;
    std::optional<Color> tint;
    bool loses = false;          // its colour when the character dies
    bool shadow = false;         // is part of the figure's outline
    std::optional<double> turns; // belongs to the head; by how many pixels of the canvas it moves in a full turn
};

struct Layers {
    std::vector<Layer> skin, rest; // below and above the tattoos
};

// The order within both lists is the order of painting, later pictures covering earlier ones. In
// the file names "c" or "C" marks the part that takes a tint, and "b" or "B" the part painted over
// it untinted.
Layers layersOf(const AvatarLook& figure, const Options& options) {
    const AvatarLook::Features& look = figure.look;
    Color skin = skinTint(look.skin);
    std::string sex = std::to_string(options.sex), hair = "hair/" + std::to_string(look.hair);
    FacePictures face = facePictures(look, options.sex);
    bool prisoner = options.jail == career::JAILED;
    Layers layers;
    // The back of the hair comes first so that neck, body and head cover it. The head comes last,
    // over the neck.
    layers.skin = {{hair + "cb", look.hairTint, true, true, turning::BEHIND},
                   {hair + "bb", {}, false, true, turning::BEHIND},
                   {"body/neckC", skin, true, true},
                   {"body/neckB", {}, false, true},
                   {"body/bodyC" + sex, skin, true, true},
                   {face.head + "C", skin, true, true, 0}};
    layers.rest = {{"body/bodyB" + sex, {}, false, true},
                   {"chest/" + sex + std::to_string(look.chest)},
                   {face.head + "B", {}, false, true, 0},
                   {face.brows + "c", look.browsTint, true, false, turning::BROWS},
                   {face.brows + "b", {}, false, false, turning::BROWS},
                   {face.eyes + "w", {}, false, false, turning::EYES},
                   {face.eyes + "c", look.iris, true, false, turning::EYES},
                   {face.eyes + "b", {}, false, false, turning::EYES},
                   {face.nose, {}, false, false, turning::NOSE},
                   {face.lips, {}, true, false, turning::MOUTH},
                   {"cloth/" + (prisoner ? "jail" + sex : figure.clothesId), {}, true, true}};
    // Called twice, because necklaces and the like go below beard and fringe but what hangs on the
    // ears goes above them. A prisoner gets none in either call.
    auto jewelry = [&](bool onEars) {
        for (const std::string& piece : figure.jewelry)
            if (int id = std::atoi(piece.c_str()); !prisoner && turning::onEars(id) == onEars)
                layers.rest.push_back({"jew/" + piece, {}, true, true, turning::ofJewel(id)});
    };
    jewelry(false);
    layers.rest.insert(layers.rest.end(), {{face.beard + "c", look.beardTint, true, true, turning::BEARD},
                                           {face.beard + "b", {}, false, true, turning::BEARD},
                                           {hair + "cf", look.hairTint, true, true, turning::FRINGE},
                                           {hair + "bf", {}, false, true, turning::FRINGE}});
    jewelry(true);
    return layers;
}

// Adds one layer at the size of the whole canvas, so that layers fit together without offsets of
// their own. The answer is empty if there is no picture, and callers have to check it.
Ref<Image> add(Group& group, const Layer& layer, const Options& options, const Pose& pose = {}) {
    Ref<Image> image = engine::addImage(group, "look/" + layer.file + ".png", CANVAS_WIDTH * options.scale,
                                        CANVAS_HEIGHT * options.scale);
    if (!image) return {};
    // The pose is measured in pixels of the canvas, hence the scale: with a turn of 0.5, a layer
    // whose `turns` is 8 moves by 4 pixels, which is 2 on the screen at scale 0.5.
    image->x = options.x + pose.turn * layer.turns.value_or(0) * options.scale;
    image->y = options.baseY + (layer.turns ? pose.low : 0) * options.scale;
    // The lower edge of the picture rests on y, so baseY is the bottom of the canvas and rows are
    // counted up from there.
    image->anchorY = 1;
    image->tint = layer.tint.value_or(engine::WHITE);
    if (options.jail == career::DEAD && layer.loses) image->filter = Image::Filter::GREY;
    return image;
}

// The figure's outline, soft and dark.
void addShadow(Group& parent, const Layers& layers, const Options& options) {
    constexpr double DARK = 0.4, SOFT = 35, LOWER = 0.0013; // of the screen's height
    // Only the origin is changed, in a copy, and no pose is passed on: the shadow takes neither
    // turn nor tilt from the figure.
    Options below = options;
    below.baseY += LOWER * engine::app::contentHeight();
    Ref<Group> shadow = parent.add<Group>();
    shadow->blur = SOFT * options.scale;
    shadow->alpha = DARK;
    for (const std::vector<Layer>* part : {&layers.skin, &layers.rest})
        for (const Layer& layer : *part)
            if (layer.shadow)
                if (Ref<Image> image = add(shadow, layer, below)) image->tint = engine::BLACK;
}

// Tilts what is added to it, in the coordinates of the group around it.
Ref<Group> tilted(Group& parent, const Pose& pose, const Options& options) {
    // The pivot's place on the canvas, carried to the parent's coordinates: columns count from the
    // middle, which lies at options.x, and rows from the bottom, which lies at baseY.
    engine::Point neck{options.x + (PIVOT_X - CANVAS_WIDTH / 2) * options.scale,
                       options.baseY + (PIVOT_Y - CANVAS_HEIGHT) * options.scale};
    // Two groups are needed to rotate about the neck: the outer one stands on it and turns, the
    // inner one takes the shift back. With the neck at (100, 300), a child at (100, 300) ends up
    // at the outer group's origin and does not move.
    Ref<Group> around = parent.add<Group>();
    around->x = neck.x;
    around->y = neck.y;
    around->rotation = pose.tilt;
    Ref<Group> inner = around->add<Group>();
    inner->x = -neck.x;
    inner->y = -neck.y;
    return inner;
}

// Holds the tattoos of the head, which are measured like its parts.
Ref<Group> measuredHead(Group& parent, const Options& options) {
    double axis = options.x + (FACE_X - CANVAS_WIDTH / 2) * options.scale;
    double chin = options.baseY + (CHIN - CANVAS_HEIGHT) * options.scale;
    Ref<Group> head = parent.add<Group>();
    head->xScale = WIDE;
    head->yScale = HIGH;
    // Keeps the axis of the face in place while the group is stretched: a point at x lands on x *
    // WIDE + axis - axis * WIDE, which is the axis again for x = axis. The next line does the same
    // for the chin and then lowers it.
    head->x = axis - axis * WIDE;
    head->y = chin + LOWER * options.scale - chin * HIGH;
    return head;
}

// Is it above the neck?
bool onHead(const Tattoo& tattoo) {
    // In the units of a tattoo's y, where 50 is the middle of its range and smaller is higher.
    // Exactly 52 still counts as body.
    constexpr double NECK = 52;
    return tattoo.y < NECK;
}

// Always answers an image, so that AvatarParts::tattoos has one entry for each tattoo of the look,
// in the same order.
Ref<Image> addTattoo(Group& group, const Tattoo& tattoo, const Options& options) {
    Ref<Image> image = engine::addImage(group, pictureOf(tattoo));
    if (!image) { // its picture is gone
        image = group.add<Image>("", 1, 1);
        image->visible = false;
    }
    if (options.jail == career::DEAD) image->filter = Image::Filter::GREY;
    placeTattoo(image, tattoo, options.x, options.baseY, options.scale);
    return image;
}

} // namespace

// Pairs of the colour kept in the database and the colour the skin is painted with. skinTint()
// looks up the first and answers the second.
const std::array<SkinTone, 15> SKIN_TONES = {{{{1, 0.98, 0.94}, hex(0xffe8da)},
                                              {{0.94, 0.88, 0.85}, hex(0xfcdac6)},
                                              {{0.88, 0.77, 0.72}, hex(0xf6ccb0)},
                                              {{0.82, 0.66, 0.58}, hex(0xf0bf9e)},
                                              {{0.76, 0.55, 0.45}, hex(0xe7b08c)},
                                              {{0.73, 0.47, 0.36}, hex(0xdda079)},
                                              {{0.53, 0.38, 0.32}, hex(0xd09068)},
                                              {{0.56, 0.34, 0.24}, hex(0xc18058)},
                                              {{0.42, 0.25, 0.18}, hex(0xb0704a)},
                                              {{0.38, 0.23, 0.16}, hex(0x9e613f)},
                                              {{0.31, 0.19, 0.13}, hex(0x8c5437)},
                                              {{0.29, 0.17, 0.12}, hex(0x7b4930)},
                                              {{0.22, 0.13, 0.09}, hex(0x714432)},
                                              {{0.13, 0.08, 0.05}, hex(0x663b2c)},
                                              {{0.11, 0.07, 0.051}, hex(0x5b3529)}}};

// Finds the nearest stored tone, so values that were rounded or are not in the table still get a
// painted colour. For (0.9, 0.8, 0.75) the squared distance to the third tone is 0.0022 and to the
// second 0.018, so it is painted as 0xf6ccb0. On a tie the earlier tone wins.
Color skinTint(Color stored) {
    auto distance = [&](const SkinTone& tone) {
        double r = tone.stored.r - stored.r, g = tone.stored.g - stored.g, b = tone.stored.b - stored.b;
        return r * r + g * g + b * b;
    };
    return std::min_element(SKIN_TONES.begin(), SKIN_TONES.end(),
                            [&](const SkinTone& a, const SkinTone& b) { return distance(a) < distance(b); })
        ->painted;
}

// A tattoo with a picture of its own is found by its id, the others by the number of their image,
// which several tattoos can share.
std::string pictureOf(const Tattoo& tattoo) {
    if (tattoo.type == Tattoo::OWN_PICTURE) return "tattoo" + std::to_string(tattoo.id) + ".png";
    return "look/tattoos/" + std::to_string(tattoo.image) + ".png";
}

// Empty if the character has no row in `look`; the other tables are not asked then. `draft` is not
// filled in here.
std::optional<AvatarLook> load(db::Connection& db, int who) {
    std::optional<Row> row = db.row<Row>(
        "SELECT skin_r, skin_g, skin_b, eyes, nose, mouth, hair, hair_r, hair_g, hair_b, eyeb, eyeb_r, eyeb_g, "
        "eyeb_b, beard, beard_r, beard_g, beard_b, eyes_r, eyes_g, eyes_b, chest FROM look WHERE who = ?",
        who);
    if (!row) return {};
    return AvatarLook{
        .look = {.skin = {row->skinR, row->skinG, row->skinB},
                 .eyes = row->eyes,
                 .nose = row->nose,
                 .mouth = row->mouth,
                 .hair = row->hair,
                 .hairTint = {row->hairR, row->hairG, row->hairB},
                 .brows = row->brows,
                 .browsTint = {row->browsR, row->browsG, row->browsB},
                 .beard = row->beard,
                 .beardTint = {row->beardR, row->beardG, row->beardB},
                 .iris = {row->irisR, row->irisG, row->irisB},
                 .chest = row->chest},
        .clothesId = db.value<std::string>("SELECT id FROM clothes WHERE who = ? AND now = 1", who),
        .jewelry = db.rows<std::string>("SELECT id FROM jew WHERE who = ? AND now = 1 ORDER BY rowid", who),
        .tattoos = db.rows<Tattoo>(
            "SELECT type, id, image, x, y, size, rotation, opacity FROM tattoos WHERE who = ? ORDER BY id", who)};
}

// Works out the file names that depend on more than one feature. The shape of the head follows
// from the mouth, and a man's beard has to fit that head.
FacePictures facePictures(const AvatarLook::Features& look, int sex) {
    constexpr int FEMALE = 2, HEADS = 7, FIRST = 1, HER_FIRST = 9;
    // Every career starts with mouth 1, which is a man's.
    int mouth = sex == FEMALE && look.mouth == FIRST ? HER_FIRST : look.mouth;
    // Heads repeat after seven mouths. A man's mouth 9 gives head "12" and beards ending in "_12";
    // his mouths 1 and 8 both give "11", the head without a number. A woman's mouth 1 has become 9
    // and gives "22". The lips keep the full number.
    std::string head = std::to_string(sex) + std::to_string(mouth % HEADS), her = sex == FEMALE ? "f" : "";
    if (head == "11") head = ""; // the first has no number
    return {.head = "body/head" + head,
            .brows = "eyebrows/" + std::to_string(look.brows) + her,
            .eyes = "eyes/" + std::to_string(look.eyes) + her,
            .nose = "nose/" + std::to_string(look.nose) + her,
            .lips = "lips/" + std::to_string(mouth),
            .beard = "beard/" + std::to_string(look.beard) + (sex == FEMALE || head.empty() ? "" : "_" + head)};
}

namespace {
// The scale of the latest draw(), 0 before the first. Faces set it as well; Photo::compose() puts
// the former value back.
double latestScale = 0;
}

// Answers the latest scale if it is within 8% of the wanted one, so that the next draw() asks for
// pictures of the same size again. After 0.5, a wish for 0.52 gives 0.5 and one for 0.6 stays 0.6.
// Before the first draw() the wish is returned unchanged.
double readyScale(double scale) {
    constexpr double NEAR = 0.08;
    return std::abs(latestScale - scale) < NEAR * scale ? latestScale : scale;
}

// Paints from the bottom up: shadow, skin, tattoos, then lines, face and clothes. What it returns
// lets the caller reach the images of the head and the tattoos afterwards.
AvatarParts draw(Group& parent, const AvatarLook& look, const Options& options) {
    latestScale = options.scale;
    Layers layers = layersOf(look, options);
    if (options.shadow) addShadow(parent, layers, options);

    AvatarParts parts{.x = options.x, .baseY = options.baseY, .scale = options.scale};
    Pose pose = poseOf(options.sex, look.look.eyes, look.look.mouth);
    if (look.draft || std::ranges::any_of(look.tattoos, onHead)) pose = {}; // tattoos stay where they were placed
    // Adds a run of layers to a group. Neighbouring layers of the head share one tilted group; a
    // layer of the body ends it, and the next one of the head opens another, which keeps the order
    // of painting. Without a tilt they go straight into the group but still slide and sink with
    // the pose.
    auto keep = [&](Ref<Group> group, const std::vector<Layer>& part) {
        group->kept = true;
        Ref<Group> head; // what comes next to each other on the head is tilted as one picture
        for (const Layer& layer : part) {
            if (!layer.turns || pose.tilt == 0)
                head = {};
            else if (!head)
                head = tilted(group, pose, options);
            Ref<Image> image = add(head ? head : group, layer, options, pose);
            if (image && layer.file.starts_with("body/head")) parts.head = image; // the lines, which come last
        }
    };
    // Kept as one, skin and clothes appear together. A tattoo that is being placed would have all painted anew.
    Ref<Group> person = parent.add<Group>();
    person->kept = !look.tattoos.empty() && !look.draft;
    Ref<Group> figure = person->add<Group>();
    keep(figure, layers.skin);
    // With nothing to put in between, both lists go into one group, and no mask is set up.
    if (look.tattoos.empty() && !look.draft) {
        keep(figure, layers.rest);
        return parts;
    }
    Ref<Group> tattoos = person->add<Group>();
    // Keeps tattoos within the outline of the body. The mask covers the canvas exactly, with its
    // top left half a width to the left of x and a full height above baseY.
    tattoos->mask = Group::Mask{.file = "look/body/bodyMask" + std::to_string(options.sex) + ".png",
                                .x = options.x - CANVAS_WIDTH / 2 * options.scale,
                                .y = options.baseY - CANVAS_HEIGHT * options.scale,
                                .xScale = options.scale,
                                .yScale = options.scale};
    // Both groups lie under the mask. Tattoos of the head get a group of their own because they
    // are stretched to the head's measures; they are therefore all painted above those of the
    // body.
    Ref<Group> body = tattoos->add<Group>(), head = measuredHead(tattoos, options);
    auto place = [&](const Tattoo& tattoo) { return addTattoo(onHead(tattoo) ? head : body, tattoo, options); };
    for (const Tattoo& tattoo : look.tattoos) parts.tattoos.push_back(place(tattoo));
    // Added after the finished tattoos, so it lies on top of the others in its group.
    if (look.draft) parts.draft = place(*look.draft);
    keep(person->add<Group>(), layers.rest);
    return parts;
}

// A round portrait centred on (x, y). Without a look only the coloured disc is left.
void face(Group& parent, const std::optional<AvatarLook>& look, int sex, double x, double y, double size,
          const Paint& ground) {
    constexpr double CROWN = 310, SHOULDERS = 805; // rows of the portrait that fill the disc
    Ref<Group> frame = parent.add<Group>();
    frame->x = x - size / 2;
    frame->y = y - size / 2;
    frame->takesTouches = false;
    Ref<engine::Circle> disc = frame->add<engine::Circle>(size / 2);
    disc->x = disc->y = size / 2;
    disc->fill = ground;
    if (!look) return;
    frame->clip = engine::Box{0, 0, size, size};
    frame->clipRadius = size / 2;
    // Makes the rows from CROWN to SHOULDERS as high as the disc: 805 - 310 = 495 rows, so a size
    // of 99 gives a scale of 0.2. The origin below then puts row 805 on the lower edge and the
    // column FACE_X in the middle.
    double scale = size / (SHOULDERS - CROWN);
    draw(frame, *look,
         {.x = size / 2 + (CANVAS_WIDTH / 2 - FACE_X) * scale,
          .baseY = size + (CANVAS_HEIGHT - SHOULDERS) * scale,
          .scale = scale,
          .sex = sex,
          .shadow = false});
}

void face(Group& parent, db::Connection& db, int who, double x, double y, double size, const Paint& ground) {
    face(parent, load(db, who), db.value<int>("SELECT sex FROM data WHERE who = ?", who), x, y, size, ground);
}

namespace {

// All that can be seen of somebody, in one number.
size_t fingerprint(const AvatarLook& figure, int sex) {
    constexpr const char* PAINTED = "2 "; // another number when everybody is painted anew
    const AvatarLook::Features& look = figure.look;
    std::string seen = PAINTED + figure.clothesId;
    // The bar between values keeps different looks apart: 1 and 12 would otherwise read the same
    // as 11 and 2. Numbers are written with six decimals, so smaller differences do not count.
    auto add = [&](double value) { seen += '|' + std::to_string(value); };
    for (int number : {sex, look.eyes, look.nose, look.mouth, look.hair, look.brows, look.beard, look.chest})
        add(number);
    for (Color tint : {look.skin, look.hairTint, look.browsTint, look.beardTint, look.iris})
        for (double part : {tint.r, tint.g, tint.b}) add(part);
    for (const std::string& piece : figure.jewelry) seen += '|' + piece;
    for (const Tattoo& tattoo : figure.tattoos)
        for (double value : {double(tattoo.id), double(tattoo.image), tattoo.x, tattoo.y, tattoo.size,
                             tattoo.rotation, tattoo.opacity})
            add(value);
    return std::hash<std::string>()(seen);
}

} // namespace

namespace {

constexpr double SIDE = 320; // of the photo

// A character's photo and the file it belongs in. The constructor reads the database once; what
// follows works on that copy, even if the look changes meanwhile.
struct Photo {
    std::optional<AvatarLook> look;
    int sex = 1;
    std::string start, file; // `start`: of the names of all photos in this slot

    // The underscore ends the number, so that the start for 1 does not match the files of 12. The
    // file is named last, as its name needs both look and sex, and stays empty without a look.
    Photo(db::Connection& db, int who)
        : look(load(db, who)), sex(db.value<int>("SELECT sex FROM data WHERE who = ?", who)),
          start("portrait" + std::to_string(who) + "_") {
        if (look) file = "caches:" + start + std::to_string(fingerprint(*look, sex)) + ".jpg";
    }
    // Somebody without a look counts as painted, since there is nothing to paint. Callers of
    // compose() need a look.
    bool painted() const { return !look || engine::files::exists(file); }
    void compose(Group& page) const {
        constexpr double CROWN = 285, SHOULDERS = 835;
        Ref<Rect> wall = page.add<Rect>(SIDE, SIDE);
        wall->x = wall->y = SIDE / 2;
        wall->fill = engine::Gradient{{0.98, 0.6, 0.5}, {0.5, 0.24, 0.62}};
        // 835 - 285 = 550 rows fill the 320 of the photo, a scale of about 0.58. The latest scale
        // is saved because draw() overwrites it, and readyScale() should go on answering for what
        // is on the screen.
        double scale = SIDE / (SHOULDERS - CROWN), before = latestScale;
        draw(page, *look,
             {.x = SIDE / 2 + (CANVAS_WIDTH / 2 - FACE_X) * scale,
              .baseY = SIDE + (CANVAS_HEIGHT - SHOULDERS) * scale,
              .scale = scale,
              .sex = sex});
        latestScale = before;
    }
    void paint(const Group& page) const {
        constexpr double QUALITY = 0.9;
        // Clears the slot of earlier looks, so that one photo per character remains. This has to
        // come before the snapshot, whose file has the same start and would be removed too.
        for (const engine::files::Entry& old : engine::files::list("caches:"))
            if (old.name.starts_with(start)) engine::files::remove("caches:" + old.name);
        engine::photo::snapshot(page, {0, 0, SIDE, SIDE}, 1, file, QUALITY);
    }
};

} // namespace

// Answers the file of the photo and, if it is not there yet, paints it within the call.
// preparePhoto() can do that work beforehand.
std::string photo(db::Connection& db, int who) {
    Photo photo(db, who);
    if (!photo.look) return "nophoto.jpg";
    if (!photo.painted()) {
        Group page;
        photo.compose(page);
        photo.paint(page);
    }
    return photo.file;
}

// Paints the photo ahead of time, once its page is ready. If it is not ready after the last try,
// nothing is written, and photo() paints it when asked.
void preparePhoto(db::Connection& db, int who) {
    constexpr double APART = 200;
    constexpr int TRIES = 10;
    auto photo = std::make_shared<const Photo>(db, who);
    if (photo->painted()) return;
    auto page = std::make_shared<Group>();
    photo->compose(*page);
    // Shared, because the callback needs the timer that every() only returns after the callback
    // has been made. The callback also holds the page and the photo, which outlive this function
    // that way.
    auto timer = std::make_shared<engine::Timer>();
    *timer = engine::every(APART, TRIES, [=](int) {
        if (!engine::photo::prepare(*page, {0, 0, SIDE, SIDE}, 1)) return;
        engine::cancel(*timer);
        // Asked again, since photo() may have written the file between two tries.
        if (!photo->painted()) photo->paint(*page);
    });
}

// Turns a tattoo's stored numbers into a place on the screen. 50 is the neutral value of x, y and
// rotation; a size of 100 gives a scale of 0.5 and an opacity of 100 is solid.
Placement tattooPlacement(const Tattoo& tattoo, double x, double baseY, double scale) {
    constexpr double STEP = 0.004,
                     RAISED = 0.16; // of the screen, for a portrait that is scaled by 0.0005 its height
    // k compares the portrait with one scaled by 0.0005 of the height. With w = 400, h = 800 and
    // scale 0.4 it is 1: x = 60 lies 16 to the right, y = 50 lies 128 above baseY and y = 40 lies
    // 160 above. The height cancels out vertically, but sideways the ratio of w to h remains.
    double w = globals.w > 0 ? globals.w : engine::app::contentWidth(),
           h = globals.h > 0 ? globals.h : engine::app::contentHeight(), k = scale / (0.0005 * h);
    return {.x = x + (tattoo.x - 50) * STEP * w * k,
            .y = baseY + (-RAISED * h + (tattoo.y - 50) * STEP * h) * k,
            .size = tattoo.size * 0.005 * k,
            .rotation = (tattoo.rotation - 50) * 3.6,
            .alpha = tattoo.opacity * 0.01};
}

// Sets each value outright and adds to none, so it can be called again for the same image when the
// tattoo's numbers change. The arguments have to be those the portrait was drawn with.
void placeTattoo(Ref<Image> image, const Tattoo& tattoo, double x, double baseY, double scale) {
    Placement place = tattooPlacement(tattoo, x, baseY, scale);
    image->x = place.x;
    image->y = place.y;
    image->xScale = place.size; // its width and height stay the picture's own
    image->yScale = place.size;
    image->rotation = place.rotation;
    image->alpha = place.alpha;
}

} // namespace game::ui::avatar
