#include "music/analog/look.h"

#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/page.h"

namespace game::analog::look {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

double tiles(Group& content, double y, double width, const std::vector<Tile>& tiles) {
    double tile = (width - page::GAP * double(tiles.size() - 1)) / double(tiles.size());
    double height = tiles.front().note.empty() ? 68 : 86;
    double x = 0;
    for (const Tile& each : tiles) {
        kit::surface(content, x, y, tile, height, {.paint = color::surfaceRaised});
        auto line = [&](const std::string& text, double at, const char* weight, double size, Color tint) {
            kit::shrink(kit::label(content, text, x + 14, y + at,
                                   {.font = weight, .size = size, .color = tint, .anchorY = 0.5}),
                        tile - 24, 8);
        };
        line(each.caption, 18, font::semi, 10.5, color::secondaryLabel);
        line(each.value, 43, font::black, 21, each.tint);
        if (!each.note.empty()) line(each.note, 67, font::medium, 10.5, color::textDim);
        x += tile + page::GAP;
    }
    return y + height + page::GAP;
}

double title(Group& content, double y, const std::string& text) {
    kit::label(content, text, 4, y + 18, {.font = font::black, .size = 14, .anchorY = 0.5});
    return y + 36;
}

double hint(Group& content, double y, double width, const std::string& text) {
    Ref<engine::Label> label =
        kit::label(content, text, 16, y + 14, {.size = 13, .color = color::textDim, .width = width - 32});
    double height = label->height() + 28;
    kit::surface(content, 0, y, width, height, {.paint = color::surface})->toBack();
    return y + height + page::GAP;
}

double offer(Group& content, double y, double width, const Offer& offer) {
    constexpr double INSET = 16, PILL = 34;
    Ref<Group> card = content.add<Group>();
    card->y = y;
    kit::label(card, offer.title, INSET, 14, {.font = font::black, .size = 15, .color = offer.tint});
    Ref<engine::Label> info = kit::label(card, offer.info, INSET, 36,
                                         {.size = 13, .color = color::secondaryLabel, .width = width - 2 * INSET});
    double foot = 36 + info->height() + 10;
    double button = 0;
    if (!offer.button.empty() || !offer.closed.empty()) {
        const std::string& text = offer.button.empty() ? offer.closed : offer.button;
        Ref<engine::Label> caption = kit::label(card, text, 0, foot + PILL / 2,
                                                {.font = font::semi,
                                                 .size = 13,
                                                 .color = offer.button.empty() ? color::textDim : color::text,
                                                 .anchorX = 0.5,
                                                 .anchorY = 0.5});
        button = std::max(80.0, caption->width() + 24);
        caption->x = width - INSET - button / 2;
        Ref<Rect> ground = kit::rect(card, width - INSET - button, foot, button, PILL,
                                     offer.button.empty() ? color::fill : offer.tint, PILL / 2);
        caption->toFront();
        if (!offer.button.empty()) kit::onTap(ground, offer.onTap);
        button += 12;
    }
    kit::shrink(kit::label(card, offer.terms, INSET, foot + PILL / 2,
                           {.font = font::semi, .size = 12, .color = offer.termsTint, .anchorY = 0.5}),
                width - 2 * INSET - button, 8);
    double height = foot + PILL + 14;
    kit::surface(card, 0, 0, width, height, {.paint = color::surfaceRaised})->toBack();
    return y + height + page::GAP;
}

void act(Scene& scene, store::Outcome (*action)(db::Connection&, int who)) {
    store::Outcome outcome = action(scene.db(), scene.who());
    if (outcome.done)
        return scene.leaveTo("refresh", {{"scene", scene.name()}, {"params2", Params{{"toast", outcome.message}}}});
    if (!outcome.message.empty()) kit::toast(scene.view(), outcome.message, kit::Kind::BAD);
}

void greet(Scene& scene, const Params& params) {
    if (params.has("toast")) kit::toast(scene.view(), params["toast"].text(), kit::Kind::GOOD);
}

} // namespace game::analog::look
