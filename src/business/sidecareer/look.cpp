#include "business/sidecareer/look.h"

#include "core/amounts.h"
#include "core/functions.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/page.h"

#include <algorithm>
#include <cmath>

namespace game::sidecareer::look {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 16, BUTTON = 40;

void bar(Group& content, double x, double y, double width, double part, Color tint) {
    constexpr double HEIGHT = 6;
    kit::rect(content, x, y, width, HEIGHT, color::background.withAlpha(0.6), HEIGHT / 2);
    if (part > 0) kit::rect(content, x, y, std::max(HEIGHT, width * std::min(part, 1.0)), HEIGHT, tint, HEIGHT / 2);
}

void pill(Group& content, double x, double y, double width, const Button& button) {
    Ref<Rect> ground = kit::surface(
        content, x, y, width, BUTTON,
        {.radius = BUTTON / 2, .paint = button.disabled ? color::disabled : button.paint.withAlpha(0.85)});
    Ref<Label> caption = kit::label(content, button.label, x + width / 2, y + BUTTON / 2,
                                    {.font = font::black,
                                     .size = 13,
                                     .color = button.disabled ? color::textDim : color::text,
                                     .centred = true,
                                     .fit = width - 14});
    if (!button.disabled && button.onTap)
        kit::onTap(ground, button.twice ? kit::twice(caption, button.onTap) : button.onTap);
}

} // namespace

double card(Group& content, double y, double width, const Card& card) {
    // The ground comes first and gets its height at the end.
    Ref<Rect> ground = kit::surface(content, 0, y, width, 60, {.paint = color::surfaceRaised});
    bool leads = bool(card.onTap);
    double at = y + 14, room = width - 2 * INSET - (leads ? 14 : 0);
    if (!card.chips.empty()) {
        constexpr double HEIGHT = 19;
        double x = INSET;
        for (const Chip& chip : card.chips) {
            Ref<Label> text = kit::label(content, chip.text, x + 8, at + HEIGHT / 2,
                                         {.font = font::black, .size = 9, .color = chip.color, .anchorY = 0.5});
            double w = text->width() + 16;
            Ref<Rect> pill = kit::rect(content, x, at, w, HEIGHT, chip.color.withAlpha(0.16), HEIGHT / 2);
            pill->toBack();
            x += w + 6;
        }
        ground->toBack();
        at += HEIGHT + 8;
    }
    if (!card.title.empty()) {
        Ref<Label> title =
            kit::label(content, card.title, INSET, at,
                       {.font = font::black, .size = card.titleSize, .color = card.titleColor, .width = room});
        at += title->height() + 4;
    }
    for (const Line& line : card.lines) {
        double left = room;
        if (!line.value.empty()) {
            double name = engine::measure(i18n::tr(line.text), {font::semi, 13}).width;
            Ref<Label> value = kit::label(
                content, line.value, width - INSET, at + 1,
                {.font = font::semi, .size = 13, .anchorX = 1, .fit = std::max(room * 0.6, room - name - 10)});
            left -= value->width() + 10;
        }
        Ref<Label> text = kit::label(content, line.text, INSET, at,
                                     {.font = font::semi, .size = 13, .color = line.color, .width = left});
        at += text->height() + 5;
    }
    if (card.progress) {
        bar(content, INSET, at + 4, width - 2 * INSET, *card.progress, card.progressColor);
        at += 16;
    }
    if (!card.buttons.empty()) {
        at += 6;
        double w = (width - 2 * INSET - page::GAP * double(card.buttons.size() - 1)) / double(card.buttons.size());
        for (size_t i = 0; i < card.buttons.size(); i++)
            pill(content, INSET + double(i) * (w + page::GAP), at, w, card.buttons[i]);
        at += BUTTON + 2;
    }
    at += 10;
    ground->setSize(width, at - y);
    if (leads) {
        kit::chevron(content, width - INSET - 6, (y + at) / 2);
        kit::onTap(ground, card.onTap);
    }
    return at + page::GAP;
}

double standing(Group& content, double y, double width, const Standing& career) {
    constexpr double HEIGHT = 148;
    double middle = width / 2, room = width - 2 * INSET;
    kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
    auto line = [&](const std::string& text, double at, const char* font, double size, Color tint) {
        kit::label(content, text, middle, y + at,
                   {.font = font, .size = size, .color = tint, .centred = true, .fit = room});
    };
    line(career.status, 22, font::black, 12, career.statusColor);
    line(career.rank, 52, font::black, 28, color::text);
    std::string xp = career.nextXp ? functions::comma(career.xp) + " / " + functions::comma(*career.nextXp) + " XP"
                                   : functions::comma(career.xp) + " XP · TOP RANK";
    line(xp + (career.more.empty() ? "" : " · " + career.more), 82, font::semi, 13, color::textDim);
    double part = career.nextXp ? double(career.xp - career.rankXp) / (*career.nextXp - career.rankXp) : 1;
    bar(content, INSET, y + 98, room, part, ACCENT);
    line(career.below, 125, font::semi, 12, color::textDim);
    return y + HEIGHT + page::GAP;
}

double button(Group& content, double y, double width, const Button& button) {
    pill(content, 0, y, width, button);
    return y + BUTTON + page::GAP;
}

double text(Group& content, double y, double width, const std::string& text, Color tint) {
    Ref<Label> label =
        kit::label(content, text, 4, y + 4, {.font = font::semi, .size = 13, .color = tint, .width = width - 8});
    return y + 4 + label->height() + 14;
}

std::string money(double amount) {
    auto whole = int64_t(std::floor(amount));
    if (whole < 1'000'000) return functions::dollars(whole);
    std::string millions = functions::fixed(std::floor(amount / 100'000) / 10, 1);
    if (millions.ends_with(".0")) millions.resize(millions.size() - 2);
    return "$" + millions + "M";
}

} // namespace game::sidecareer::look
