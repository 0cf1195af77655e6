#include "music/analog/look.h"

#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/analog/strings.h"
#include "ui/page.h"

#include <algorithm>

namespace game::analog::look {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

Ref<Image> picture(Group& parent, const std::string& file, double x, double y, double size) {
    Ref<Image> image = engine::addImage(parent, file, size, size);
    if (!image) return image;
    image->x = x;
    image->y = y;
    image->takesTouches = false;
    return image;
}

double tiles(Group& content, double y, double width, const std::vector<Tile>& tiles) {
    constexpr double INSET = 14, PICTURE = 44;
    double tile = (width - page::GAP * double(tiles.size() - 1)) / double(tiles.size());
    double above = tiles.front().picture.empty() ? 0 : PICTURE + 4;
    double height = above + (tiles.front().note.empty() ? 68 : 86);
    double x = 0;
    std::array<std::vector<Ref<engine::Label>>, 3> lines;
    for (const Tile& each : tiles) {
        kit::surface(content, x, y, tile, height, {.paint = color::surfaceRaised});
        if (above > 0) picture(content, each.picture, x + INSET + PICTURE / 2 - 2, y + 12 + PICTURE / 2, PICTURE);
        auto line = [&](size_t place, const std::string& text, double at, const char* weight, double size,
                        Color tint) {
            lines[place].push_back(kit::label(content, text, x + INSET, y + above + at,
                                              {.font = weight, .size = size, .color = tint, .anchorY = 0.5}));
        };
        line(0, each.caption, 18, font::semi, 10.5, color::secondaryLabel);
        line(1, each.value, 43, font::black, 21, each.tint);
        if (!each.note.empty()) line(2, each.note, 67, font::medium, 10.5, color::textDim);
        x += tile + page::GAP;
    }
    for (auto& line : lines) { // as large as the longest text allows, and all alike
        double size = 100;
        for (auto& label : line) {
            kit::shrink(label, tile - INSET - 8, 7, 0.5);
            size = std::min(size, label->size.get());
        }
        for (auto& label : line) label->size = size;
    }
    return y + height + page::GAP;
}

double title(Group& content, double y, const std::string& text) {
    kit::shrink(kit::label(content, text, 4, y + 18, {.font = font::black, .size = 14, .anchorY = 0.5}),
                theme::screen().width - 2 * page::MARGIN - 8, 10, 0.5);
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
    constexpr double INSET = 16, PILL = 36, PICTURE = 56;
    Ref<Group> card = content.add<Group>();
    card->y = y;
    double left = INSET + PICTURE + 12;
    picture(card, offer.picture, INSET + PICTURE / 2 - 2, 14 + PICTURE / 2, PICTURE);
    kit::shrink(kit::label(card, offer.title, left, 14, {.font = font::black, .size = 15, .color = offer.tint}),
                width - left - INSET, 10);
    Ref<engine::Label> info = kit::label(
        card, offer.info, left, 35, {.size = 13, .color = color::secondaryLabel, .width = width - left - INSET});
    double foot = std::max(35 + info->height(), 14 + PICTURE) + 10;
    const std::string& text = offer.button.empty() ? offer.closed : offer.button;
    double button = 0;
    if (!text.empty()) {
        bool open = !offer.button.empty();
        Ref<engine::Label> caption = kit::label(card, text, 0, foot + PILL / 2,
                                                {.font = font::semi,
                                                 .size = 13,
                                                 .color = open ? color::text : color::textDim,
                                                 .anchorX = 0.5,
                                                 .anchorY = 0.5});
        kit::shrink(caption, 0.6 * width - 24, 9, 0.5); // the terms stand beside it
        button = std::max(80.0, caption->width() + 24);
        caption->x = width - INSET - button / 2;
        Ref<Rect> ground =
            kit::rect(card, width - INSET - button, foot, button, PILL, open ? offer.tint : color::fill, PILL / 2);
        caption->toFront();
        if (open) kit::onTap(ground, offer.onTap);
        button += 12;
    }
    double row = text.empty() ? 18 : PILL; // without a button there is only a line of text
    engine::fitText(kit::label(card, offer.terms, INSET, foot + row / 2,
                               {.font = font::semi, .size = 12, .color = offer.termsTint, .anchorY = 0.5}),
                    {.width = width - 2 * INSET - button, .smallest = 10, .ending = "…"});
    double height = foot + row + 14;
    kit::surface(card, 0, 0, width, height, {.paint = color::surfaceRaised})->toBack();
    return y + height + page::GAP;
}

double pressing(Group& content, double y, double width, const std::string& title, const std::string& note,
                const store::Unreleased& record, const model::Formats& all,
                std::function<void(size_t format)> onTap, Color noteTint) {
    constexpr double INSET = 16, PILL = 40;
    kit::surface(content, 0, y, width, 40 + PILL + 14, {.paint = color::surfaceRaised});
    Ref<engine::Label> right = kit::label(content, note, width - INSET, y + 22,
                                          {.size = 12, .color = noteTint, .anchorX = 1, .anchorY = 0.5});
    kit::shrink(right, (width - 2 * INSET) * 0.55, 9, 0.5);
    kit::shrink(kit::label(content, title, INSET, y + 22, {.font = font::black, .size = 15, .anchorY = 0.5}),
                width - 2 * INSET - right->width() - 10, 9, 0.5);
    // One text size for all pills, and for each what its text needs of the row.
    constexpr double PADDING = 16, BETWEEN = 6;
    struct Pill {
        size_t format;
        Ref<engine::Label> text;
    };
    std::vector<Pill> pills;
    for (size_t i = 0; i < all.size(); i++)
        if (all[i])
            pills.push_back(
                {i, kit::label(content, strings::FORMATS.at(i) + " " + functions::dollars(record.prices[i]), 0,
                               y + 40 + PILL / 2,
                               {.font = font::semi,
                                .size = 12,
                                .color = record.on[i] ? color::text : color::textDim,
                                .anchorX = 0.5,
                                .anchorY = 0.5})});
    double room = width - 2 * INSET - BETWEEN * double(pills.size() - 1), needed = 0;
    for (double size = 12; size >= 8; size -= 0.5) {
        needed = 0;
        for (Pill& pill : pills) {
            pill.text->size = size;
            needed += pill.text->width() + PADDING;
        }
        if (needed <= room) break;
    }
    double x = INSET, more = (room - needed) / double(pills.size());
    for (Pill& pill : pills) {
        size_t i = pill.format;
        double wide = pill.text->width() + PADDING + more;
        Ref<Rect> ground = kit::rect(content, x, y + 40, wide, PILL,
                                     record.on[i] ? FORMATS[i].withAlpha(0.85) : color::fill, PILL / 2);
        pill.text->x = x + wide / 2;
        pill.text->toFront();
        kit::onTap(ground, [onTap, i] { onTap(i); });
        x += wide + BETWEEN;
    }
    return y + 40 + PILL + 14 + page::GAP;
}

} // namespace game::analog::look
