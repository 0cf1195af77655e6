// What the look editors share: the frame with the character at its foot, grids of choices, close-ups and sliders.
//
//     editor::EditorFrame frame = editor::open(view(), {.title = "Clothes", .onBack = [=] { leaveTo("look"); }});
//     list = editor::list(view(), frame, params, [&](Group& content, double width) {
//         return editor::grid(content, 0, width, choices, 3);
//     });
//
// After a change the screen is drawn anew by `reload`, with its list where it was.
#pragma once

#include "ui/avatar.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <span>
#include <string>
#include <vector>

namespace game::look::editor {

using ui::avatar::CANVAS_HEIGHT, ui::avatar::CANVAS_WIDTH;
using ui::kit::Handler;

// ---- the frame

struct Tab {
    std::string icon;
    bool active = false;
    Handler onTap;
};
struct Action { // a round button in the top right
    std::string icon;
    Handler onTap;
};
struct OpenOptions {
    std::string title;
    Handler onBack;
    std::optional<Action> action;
    double reserve = 0; // kept free at the header's right
    std::vector<Tab> tabs;
    std::optional<ui::avatar::Tattoo> draft; // shown on the character
};
struct EditorFrame {
    double top = 0;           // of the content
    double bottomInset = 8;   // kept free for the character
    double previewHeight = 0; // 0 for a slot without a look
    std::optional<ui::avatar::AvatarParts> figure;
};
EditorFrame open(Group& parent, const OpenOptions& options);
void standBelow(Group& parent, double y); // the character alone, where a screen has room for it

Ref<ScrollView> list(Group& parent, const EditorFrame& frame, const Params& params, const ui::page::Build& build);
void reload(Scene& scene, Ref<ScrollView> list, Params params = {});

// ---- choices

Ref<Rect> cell(Group& parent, double x, double y, double size, bool selected = false);
void mark(Group& parent, double x, double y, double size); // the tick of the current choice

struct Choice {
    std::string name; // by which scripts tap it: "hair 12"
    bool selected = false;
    std::function<void(Group& parent, double centerX, double centerY, double cellSize)> draw;
    Handler onTap;
};
double grid(Group& parent, double y, double width, const std::vector<Choice>& choices, int columns = 5); // its end

// The same for many choices, with what stands above and below them: rows are built when they come near the window.
struct Grid {
    ui::page::Build above;
    std::vector<Choice> choices;
    int columns = 3;
    std::function<void(Group& content, double width)> below;
    double belowHeight = 0;
};
Ref<ScrollView> list(Group& parent, const EditorFrame& frame, const Params& params, const Grid& grid);

// Rows of round colours, the current one ringed; returns their end.
double swatches(Group& parent, double y, double width, std::span<const Color> colours, const Color& current,
                const std::string& name, const std::function<void(const Color&)>& onTap);

// ---- close-ups

// A square of the portrait's canvas. Those with a name have pictures that are cut for them.
struct Window {
    double x = 0, y = 0, side = 0; // x, y: its middle
    const char* name = nullptr;
};
namespace windows {
inline constexpr Window eyes{349, 535, 240, "eyes"}, nose{349, 566, 190, "nose"}, mouth{349, 628, 220, "mouth"},
    head{352, 474, 500, "head"}, chest{350, 860, 440, "chest"}, outfit{349, 870, 450, "outfit"},
    jewelry{350, 813, 260, "jewelry"}, jewelFace{349, 564, 300, "jewelFace"},
    jewelClose{349, 615, 150, "jewelClose"}, brows{349, 507, 270, "brows"}, beard{349, 606, 330, "beard"};
}
struct CropLayer {
    std::string file; // a layer of the portrait
    std::optional<Color> tint;
    double alpha = 1;
};
Ref<Group> crop(Group& parent, double centerX, double centerY, double size, const std::vector<CropLayer>& layers,
                const Window& window);

// The parts that close-ups are put together from.
using Layers = std::vector<CropLayer>;
using Features = ui::avatar::AvatarLook::Features;
Layers head(const Features& look, int sex);
Layers eyes(const Features& look, int sex);
Layers nose(const Features& look, int sex);
Layers lips(const Features& look, int sex);
Layers brows(const Features& look, int sex);
Layers beard(const Features& look, int sex);
Layers hairBehind(const Features& look);
Layers hairInFront(const Features& look);
Layers face(const Features& look, int sex); // head, eyes, nose and lips
Layers bodyOf(int sex, const Color& tint);
// An outfit on the character who wears or may buy it, from the nose down.
void outfit(Group& parent, double centerX, double centerY, double size, const Features& look, int sex, int id);
// One piece of jewellery on the character who wears or may buy it: near enough to see the smallest stud.
void jewel(Group& parent, double centerX, double centerY, double size, const Features& look, int sex, int id);
Layers tinted(const std::string& file, const Color& tint); // a colour layer with its lines, named "...c", "...b"
Layers operator+(Layers below, const Layers& above);

// ---- sliders

struct SliderOptions {
    std::string label;
    Color tint;
    double value = 0; // 0 to 100
    std::string suffix = "%";
    std::function<void(double value)> onChange, onEnd; // while the finger moves; when it has left
};
Ref<Label> slider(Group& parent, double x, double y, double width, const SliderOptions& options);

} // namespace game::look::editor
