#include "ui/emoji.h"

#include "engine/shapes.h"
#include "engine/text.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <string_view>

namespace game::ui::emoji {

namespace {

const std::map<std::string_view, const char*> NAMES{
    {"\u2764\uFE0F", "heart"},   {"\u2764", "heart"},         {"\U0001F602", "laugh"},  {"\U0001F525", "fire"},
    {"\U0001F44F", "clap"},      {"\U0001F62E", "wow"},       {"\U0001F622", "sad"},    {"\U0001F947", "medal1"},
    {"\U0001F948", "medal2"},    {"\U0001F949", "medal3"},    {"\U0001F3C6", "trophy"}, {"\U0001F3B5", "note"},
    {"\U0001F4BF", "disc"},      {"\U0001F4C8", "chart"},     {"\u2B50", "star"},       {"\u2B50\uFE0F", "star"},
    {"\U0001F91D", "handshake"}, {"\U0001F4E2", "megaphone"}, {"\U0001F4F7", "camera"}};

// The length of the emoji at the start of a text, or 0. The longest comes first: a heart takes its selector along.
size_t emojiAtStart(std::string_view text) {
    for (size_t length : {6, 4, 3})
        if (length <= text.size() && NAMES.contains(text.substr(0, length))) return length;
    return 0;
}

double pictureSize(double textSize) { return std::floor(textSize * 1.2 + 0.5); }

} // namespace

std::string file(const std::string& emoji) {
    auto name = NAMES.find(emoji);
    return name == NAMES.end() ? "" : std::string("images/emoji/") + name->second + ".png";
}

std::vector<Part> parts(const std::string& text) {
    std::vector<Part> parts;
    for (size_t at = 0; at < text.size();) {
        if (size_t length = emojiAtStart(std::string_view(text).substr(at))) {
            parts.push_back({true, text.substr(at, length)});
            at += length;
        } else {
            if (parts.empty() || parts.back().emoji) parts.push_back({});
            parts.back().text += text[at++];
        }
    }
    return parts;
}

Ref<Image> draw(Group& parent, const std::string& emoji, double x, double y, double size) {
    std::string picture = file(emoji);
    if (picture.empty()) return {};
    Ref<Image> image = engine::addImage(parent, picture, size, size);
    if (image) {
        image->x = x;
        image->y = y;
    }
    return image;
}

Line inline_(Group& parent, const std::string& text, double x, double y, const InlineOptions& options) {
    std::vector<Part> pieces = parts(text);
    auto build = [&](double size) {
        Line line{.group = parent.add<Group>()};
        double picture = pictureSize(size);
        for (const Part& part : pieces) {
            if (part.emoji && draw(line.group, part.text, line.width + picture / 2, 0, picture))
                line.width += picture + 1;
            else
                line.width +=
                    kit::label(line.group, part.text, line.width, 0,
                               {.font = options.font, .size = size, .color = options.color, .anchorY = 0.5})
                        ->width();
        }
        return line;
    };
    double size = options.size;
    Line line = build(size);
    while (options.maxWidth > 0 && line.width > options.maxWidth && size > options.minSize) {
        line.group->remove();
        size -= 0.5;
        line = build(size);
    }
    line.group->x = x - line.width * options.anchorX;
    line.group->y = y;
    return line;
}

} // namespace game::ui::emoji
