// CREDITS: who made the game, and what others made that is in it. A material's licence is drawn in place.
#include "engine/base/files.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "shell/help/catalog.h"
#include "ui/glowmontlogo.h"
#include "ui/scene.h"

#include <nlohmann/json.hpp>

namespace game::help {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr double PADDING = 18;

struct Material {
    std::string name, by, licence, use, text;
};

std::vector<Material> readMaterials() {
    std::vector<Material> materials;
    std::string file = engine::files::read("resources:licences.json").value_or("");
    nlohmann::json list = nlohmann::json::parse(file, nullptr, false);
    if (!list.is_array()) return materials;
    for (const nlohmann::json& one : list)
        materials.push_back({one.value("name", ""), one.value("by", ""), one.value("licence", ""),
                             one.value("use", ""), one.value("text", "")});
    return materials;
}

class Credits : public Scene {
    void create(const Params&) override {
        materials = readMaterials();
        showAll();
    }

    void showAll() {
        view().clear();
        page::backdrop(view());
        double top = page::header(view(), "CREDITS", {.onBack = [this] { leaveTo("options2"); }});
        page::scroll(view(), top, [this](Group& content, double width) {
            constexpr double LOGO = 220;
            Ref<glowmontlogo::TitleLogo> logo =
                glowmontlogo::new_(content, {.width = std::min(LOGO, 0.7 * width), .x = width / 2, .y = 44});
            double y = logo->viewHeight() + 36;
            for (const catalog::Credits& section : catalog::credits()) {
                y = page::sectionHeader(content, y, section.header);
                y = panel(content, y, width, section.rows) + 14;
            }
            Ref<Label> rest = kit::label(content, "AND EVERYONE ELSE WHO PUT EFFORT INTO MAKING THIS GAME BETTER",
                                         width / 2, y + 6,
                                         {.font = font::semi,
                                          .size = 12,
                                          .color = color::textDim,
                                          .width = width - 40,
                                          .align = Align::CENTER,
                                          .anchorX = 0.5});
            return licences(content, y + 6 + rest->height() + 20, width);
        });
        functions::mask(view());
    }

    static double panel(Group& content, double y, double width, const std::vector<catalog::Credit>& rows) {
        constexpr double HEIGHT = 62;
        kit::surface(content, 0, y, width, HEIGHT * double(rows.size()), {.paint = color::surfaceRaised});
        for (const catalog::Credit& row : rows) {
            kit::label(content, row.role, PADDING, y + 20,
                       {.font = font::semi, .size = 10, .color = color::textDim, .anchorY = 0.5});
            double room = width - 2 * PADDING;
            if (!row.handle.empty()) {
                Ref<Label> handle = kit::label(
                    content, row.handle, width - PADDING, y + 40,
                    {.font = font::semi, .size = 12, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
                room -= handle->width() + 10;
            }
            Ref<Label> name =
                kit::label(content, row.name, PADDING, y + 40, {.font = font::black, .size = 18, .anchorY = 0.5});
            kit::shrink(name, room, 10);
            y += HEIGHT;
            if (&row != &rows.back()) kit::rect(content, PADDING, y, width - PADDING, 1, color::separator);
        }
        return y;
    }

    // ---- what others made

    double licences(Group& content, double y, double width) {
        if (materials.empty()) return y;
        std::vector<page::GroupRow> rows;
        for (const Material& material : materials)
            rows.push_back({.title = material.name, .subtitle = material.by, .onTap = [this, material] {
                                showLicence(material);
                            }});
        return page::group(content, page::sectionHeader(content, y, "MADE WITH"), width, rows).bottom;
    }

    void showLicence(const Material& material) {
        view().clear();
        page::backdrop(view());
        double top = page::header(view(), engine::utf8::upper(material.name), {.onBack = [this] { showAll(); }});
        page::scroll(view(), top, [&](Group& content, double width) {
            double y =
                panel(content, 0, width,
                      {{"BY", material.by, ""}, {"LICENCE", material.licence, ""}, {"USED FOR", material.use, ""}});
            Ref<Label> text = kit::label(content, material.text, 6, y + 18,
                                         {.size = 12, .color = Color{0.74, 0.74, 0.78}, .width = width - 12});
            return text->y + text->height() + 20;
        });
        functions::mask(view());
    }

    std::vector<Material> materials;
};

const scenes::Entry<Credits> credits("credits");

} // namespace

} // namespace game::help
