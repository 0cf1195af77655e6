#include "online/look.h"

#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/pictures.h"
#include "online/store.h"

#include <algorithm>

namespace game::online::look {

using namespace game::ui;
namespace font = theme::font;

Color accent(const std::string& key) {
    const auto* found = std::ranges::find_if(ACCENTS, [&](const Tone& tone) { return key == tone.key; });
    return found == ACCENTS.end() ? ACCENTS[0].color : found->color;
}

Color nameColor(const RizidiStyle& style) { return style.name.empty() ? engine::WHITE : accent(style.name); }

std::optional<engine::Gradient> banner(const std::string& key) {
    for (const Banner& banner : BANNERS)
        if (key == banner.key) return engine::Gradient{banner.from, banner.to, engine::Toward::RIGHT};
    return std::nullopt;
}

static Color faceColor(const Face& face) {
    static constexpr std::array<std::pair<const char*, Color>, 6> COLORS{{{"teal", {0.15, 0.75, 0.7}},
                                                                          {"violet", {0.55, 0.4, 0.95}},
                                                                          {"orange", {0.98, 0.55, 0.25}},
                                                                          {"pink", {0.95, 0.35, 0.6}},
                                                                          {"blue", {0.25, 0.55, 0.98}},
                                                                          {"lime", {0.55, 0.85, 0.3}}}};
    for (const auto& [key, color] : COLORS)
        if (face.color == key) return color;
    size_t sum = 0;
    for (char c : face.name) sum += static_cast<unsigned char>(c);
    return COLORS[sum % COLORS.size()].second;
}

static std::string initials(const std::string& name) {
    std::string letters;
    bool within = false;
    for (char c : name) {
        bool lower = c >= 'a' && c <= 'z';
        bool letter = lower || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
        if (letter && !within && letters.size() < 2) letters += lower ? char(c - 32) : c;
        within = letter;
    }
    return letters.empty() ? "?" : letters;
}

Ref<Circle> avatar(Group& parent, double x, double y, double size, const Face& face) {
    Color tone = faceColor(face);
    Ref<Circle> circle = parent.add<Circle>(size / 2);
    circle->x = x;
    circle->y = y;
    circle->fill = engine::Gradient{tone, {tone.r * 0.55, tone.g * 0.55, tone.b * 0.55}};
    circle->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.25), .width = 1};
    Ref<Label> letters = kit::label(parent, "", x, y, {.font = font::bold, .size = size * 0.38, .centred = true});
    letters->text = initials(face.name);
    const Profile* kept = face.version ? nullptr : store::kept(face.uid);
    if (face.version || kept) // at once: lists that are drawn anew don't blink
        avatars::apply(circle, letters, face.uid, face.version.value_or(kept ? kept->avatarV : 0));
    if (!face.version && !face.uid.empty())
        store::player(face.uid, [=, uid = face.uid](const net::Error&, const std::optional<Profile>& player) {
            if (circle && player) avatars::apply(circle, letters, uid, player->avatarV);
        });
    return circle;
}

double adminBadge(Group& parent, double x, double y, bool bright) {
    constexpr double HEIGHT = 16;
    Ref<Group> badge = parent.add<Group>();
    Ref<Label> label = kit::label(badge, "ADMIN", x, y,
                                  {.font = font::bold, .size = 9, .color = theme::color::gold, .centred = true});
    double width = label->width() + 12;
    kit::rect(badge, x - width / 2, y - HEIGHT / 2, width, HEIGHT,
              bright ? INK.withAlpha(0.8) : theme::color::gold.withAlpha(0.18), HEIGHT / 2)
        ->toBack();
    return width;
}

void fit(Label& label, double width, double smallest) {
    engine::fitText(label, {.width = width, .smallest = smallest, .step = 0.5, .ending = "…"});
}

Ref<Label> words(Group& parent, const std::string& text, double x, double y, const kit::LabelOptions& options) {
    kit::LabelOptions free = options;
    free.fit = 0;
    Ref<Label> label = kit::label(parent, "", x, y, free);
    label->text = text;
    if (options.fit > 0) fit(*label, options.fit);
    return label;
}

void standing(Group& parent, double x, double middle, double width, const Standing& standing) {
    static constexpr std::array MEDALS{"🥇", "🥈", "🥉"};
    words(parent,
          standing.place <= MEDALS.size() ? MEDALS[standing.place - 1] : "#" + std::to_string(standing.place),
          x + 16, middle, {.size = 15, .centred = true});
    Ref<Label> value = words(parent, standing.value, x + width, middle,
                             {.font = font::semi, .size = 15, .anchorX = 1, .anchorY = 0.5});
    std::string name = standing.name.empty() ? "?" : standing.name;
    if (standing.mine) name += "  " + i18n::tr("(you)");
    words(parent, name, x + 40, middle,
          {.font = font::medium,
           .size = 15,
           .color = standing.mine ? standing.accent : engine::WHITE,
           .anchorY = 0.5,
           .fit = width - 52 - value->width()});
}

Ref<engine::TextField> field(Group& parent, double x, double y, double width, engine::FieldOptions options) {
    constexpr double INSET = 16;
    Ref<Rect> ground = kit::rect(parent, x, y, width, FIELD, engine::WHITE.withAlpha(0.07), 14);
    ground->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.1), .width = 1};
    // What it asks for can be longer than the field.
    Ref<Label> asked = kit::label(parent, options.placeholder, 0, 0, {.size = 15});
    kit::shrink(*asked, width - 2 * INSET, 10, 0.5);
    options.font = font::regular;
    options.size = asked->size;
    asked->remove();
    Ref<engine::TextField> field = parent.add<engine::TextField>(width - 2 * INSET, FIELD, std::move(options));
    field->anchorX = 0;
    field->anchorY = 0;
    field->x = x + INSET;
    field->y = y;
    return field;
}

double button(Group& parent, double x, double y, double width, const Button& options) {
    const double height = options.height;
    Ref<Group> group = parent.add<Group>();
    Ref<Rect> ground = kit::rect(group, x, y, width, height,
                                 options.plain ? engine::WHITE.withAlpha(0.1) : options.accent, height / 2);
    kit::label(group, options.label, x + width / 2, y + height / 2,
               {.font = font::semi,
                .size = height < 44 ? 14.0 : 16.0,
                .color = options.plain ? engine::WHITE : INK,
                .centred = true,
                .fit = width - 16});
    if (options.onTap) kit::onTap(ground, options.onTap, group);
    return y + height;
}

std::string errorText(const std::string& word) {
    if (word == "offline" || word.ends_with("(HTTP network error)")) return "You're offline.";
    if (word == "signin-needed") return "Sign in to Rizidi";
    if (word == "denied") return "The Rizidi server refused the request. Its rules may not be set up yet.";
    if (word.find(" failed (") != std::string::npos) return "The server has a problem. Try again in a moment.";
    return word;
}

} // namespace game::online::look
