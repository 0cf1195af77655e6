#include "business/sidecareer/look.h"

#include "character/look/somebody.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/page.h"

#include <algorithm>
#include <cmath>

namespace game::sidecareer::look {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 16, BUTTON = 40;

// Small letters on a ground of their own colour need more light than it has.
Color lighter(Color color) {
    constexpr double PART = 0.4;
    return {color.r + (1 - color.r) * PART, color.g + (1 - color.g) * PART, color.b + (1 - color.b) * PART};
}

void bar(Group& content, double x, double y, double width, double part, Color tint) {
    constexpr double HEIGHT = 6;
    kit::rect(content, x, y, width, HEIGHT, color::background.withAlpha(0.6), HEIGHT / 2);
    if (part > 0) kit::rect(content, x, y, std::max(HEIGHT, width * std::min(part, 1.0)), HEIGHT, tint, HEIGHT / 2);
}

void pill(Group& content, double x, double y, double width, const Button& button) {
    bool quiet = button.paint.r == color::gray.r; // what one rather doesn't do
    kit::GlassOptions glass{
        .radius = BUTTON / 2, .soft = true, .tint = button.paint, .tintAlpha = quiet ? 0.2 : 0.7};
    if (button.disabled) {
        glass.shadow = false;
        glass.tint = color::disabled;
        glass.tintAlpha = 0.55;
    }
    Ref<Rect> ground = kit::glass(content, x, y, width, BUTTON, glass).ground;
    Ref<Label> caption = kit::label(content, button.label, x + width / 2, y + BUTTON / 2,
                                    {.font = font::semi,
                                     .size = 14,
                                     .color = button.disabled ? color::textDim : color::text,
                                     .centred = true,
                                     .fit = width - 14});
    if (!button.disabled && button.onTap)
        kit::onTap(ground, button.twice ? kit::twice(caption, button.onTap) : button.onTap);
}

} // namespace

Sign thing(const std::string& picture) {
    return [picture](Group& on, double x, double y) {
        Ref<Image> image = engine::addImage(on, picture, SIGN, SIGN);
        if (!image) return;
        image->x = x;
        image->y = y;
        image->takesTouches = false;
    };
}

Sign face(const std::string& name, int sex) {
    return [=](Group& on, double x, double y) {
        constexpr Color DAY{0.98, 0.72, 0.45}, EVENING{0.5, 0.28, 0.55};
        game::look::somebody::face(on, name, sex, x, y, SIGN, Gradient{DAY, EVENING});
    };
}

double card(Group& content, double y, double width, const Card& card) {
    // The ground comes first and gets its height at the end.
    Ref<Rect> ground = kit::surface(content, 0, y, width, 60, {.paint = color::surfaceRaised});
    bool leads = bool(card.onTap);
    double signTop = y + 14;
    double at = y + 14, right = width - INSET - (leads ? 14 : 0), room = right - INSET;
    if (!card.chips.empty()) {
        constexpr double HEIGHT = 19;
        double x = INSET, widest = 0;
        for (const Chip& chip : card.chips) {
            Ref<Label> text =
                kit::label(content, chip.text, x + 8, at + HEIGHT / 2,
                           {.font = font::black, .size = 9, .color = lighter(chip.color), .anchorY = 0.5});
            double w = text->width() + 16;
            if (x > INSET && x + w > width - INSET) {
                x = INSET;
                at += HEIGHT + 5;
                text->x = x + 8;
                text->y = at + HEIGHT / 2;
            }
            Ref<Rect> pill = kit::rect(content, x, at, w, HEIGHT, chip.color.withAlpha(0.3), HEIGHT / 2);
            pill->toBack();
            x += w + 6;
            widest = std::max(widest, x);
        }
        ground->toBack();
        at += HEIGHT + 8;
        if (widest > width - INSET - SIGN) signTop = at;
    }
    double high = std::max(SIGN, card.signHigh), signEnd = card.sign ? signTop + high : 0;
    auto beside = [&] { return at < signEnd - 4 ? SIGN + 10 : 0; };
    if (card.sign) card.sign(content, right - SIGN / 2, signTop + high / 2);
    if (!card.title.empty()) {
        Ref<Label> title = kit::label(
            content, card.title, INSET, at,
            {.font = font::black, .size = card.titleSize, .color = card.titleColor, .width = room - beside()});
        at += title->height() + 4;
    }
    for (const Line& line : card.lines) {
        double left = room - beside();
        if (!line.value.empty()) {
            double name = engine::measure(i18n::tr(line.text), {font::semi, 13}).width;
            Ref<Label> value = kit::label(content, line.value, right - beside(), at + 1,
                                          {.font = font::semi,
                                           .size = 13,
                                           .anchorX = 1,
                                           .fit = std::max(room * 0.6, room - beside() - name - 10)});
            left -= value->width() + 10;
        }
        Ref<Label> text = kit::label(content, line.text, INSET, at,
                                     {.font = font::semi, .size = 13, .color = line.color, .width = left});
        engine::fitText(text, {.smallest = 9}); // keeps a long word whole
        at += text->height() + 5;
    }
    at = std::max(at, signEnd + 4);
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
    std::string xp = career.nextXp ? functions::comma(career.xp) + " / " + functions::comma(*career.nextXp) + " XP"
                                   : functions::comma(career.xp) + " XP · TOP RANK";
    double part = career.nextXp ? double(career.xp - career.rankXp) / (*career.nextXp - career.rankXp) : 1;
    return page::banner(content, y, width,
                        {.caption = career.status,
                         .title = career.rank,
                         .text = xp + (career.more.empty() ? "" : " · " + career.more),
                         .more = career.below,
                         .picture = career.picture,
                         .tint = ACCENT,
                         .captionColor = career.statusColor,
                         .part = part});
}

double specialties(Group& content, double y, double width, const Specialties& career) {
    bool begins = career.current.empty();
    for (const Path& path : career.paths) {
        bool current = path.id == career.current;
        int needed = begins ? path.minXp : std::max(path.minXp, career.changedAt + XP_BETWEEN_PATHS);
        bool able = !career.paused && career.xp >= needed;
        y = card(content, y, width,
                 {.title = std::string(path.name),
                  .titleColor = (begins ? able : current) ? ACCENT
                                : begins                  ? color::textDim
                                                          : color::text,
                  .lines = {{std::string(path.description)}},
                  .buttons = {{.label = current  ? "CURRENT"
                                        : !able  ? std::to_string(needed) + " XP"
                                        : begins ? "JOIN · " + money(double(career.costs)) + " A WEEK"
                                                 : "SWITCH",
                               .disabled = current || !able,
                               .onTap = [choose = career.choose, id = path.id] { choose(id); }}}});
    }
    return y;
}

double running(Group& content, double y, double width, const Running& career) {
    constexpr double DOOR = 54;
    if (!career.decision.empty())
        y = button(content, y, width,
                   {.label = "DECISION WAITING · " + engine::utf8::upper(i18n::tr(career.decision)),
                    .paint = RED,
                    .onTap = [open = career.open, scene = career.decisionScene] { open(scene.c_str()); }});
    std::vector<page::GroupRow> doors;
    for (const Door& door : career.doors)
        doors.push_back({.title = door.label,
                         .icon = icons::get(door.icon),
                         .tint = door.tint,
                         .height = DOOR,
                         .onTap = [open = career.open, scene = door.scene] { open(scene); }});
    if (career.specialties.paused) doors[0].onTap = {}, doors[0].titleColor = color::textDim;
    y = page::group(content, y, width, doors, 12).bottom;
    y = button(content, y, width, career.relief);
    y = text(content, y, width, career.costs);
    y = page::sectionHeader(content, y, "SPECIALIZE AS YOU RISE");
    y = specialties(content, y, width, career.specialties);
    return button(content, y, width,
                  {.label = "LEAVE CAREER", .paint = color::disabled, .onTap = career.leave, .twice = true});
}

double button(Group& content, double y, double width, const Button& button) {
    pill(content, 0, y, width, button);
    return y + BUTTON + page::GAP;
}

double text(Group& content, double y, double width, const std::string& text, Color tint) {
    Ref<Label> label =
        kit::label(content, text, page::MARGIN, y + 4,
                   {.font = font::semi, .size = 13, .color = tint, .width = width - 2 * page::MARGIN});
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
