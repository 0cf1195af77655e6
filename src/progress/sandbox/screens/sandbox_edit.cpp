// SANDBOX: the career by the player's own rules.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "music/era/dynamics.h"
#include "music/era/store.h"
#include "progress/sandbox/schema.h"
#include "progress/sandbox/store.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/statkit.h"

#include <algorithm>
#include <cmath>

namespace game::sandbox {

namespace {

using namespace ui;
using store::SandboxField;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 18;

std::string amount(std::optional<int64_t> value, bool money) {
    constexpr int64_t SHORT = 10'000, BEYOND = 1'000'000'000'000; // has no short form
    if (!value) return "-";
    return (money ? "$" : "") +
           (*value >= SHORT && *value < BEYOND ? functions::short_yt(double(*value)) : functions::comma(*value));
}

struct Mode {
    const char *key, *label, *text;
};
constexpr Mode MODES[] = {{"dynamic", "Dynamic", "Genres boom and slump, with a cause the news names."},
                          {"history", "History", "The market drifts with music history, no booms."},
                          {"frozen", "Frozen", "The shares stay exactly where you set them."}};

// Slides up from the bottom, with keys for a number.
class Editor {
public:
    using Store = std::function<bool(int64_t value)>; // false: it couldn't be set
    Editor(Group& view, const SandboxField& field, int64_t value, Store store)
        : field(field), entry(std::to_string(std::max<int64_t>(0, value))), store(std::move(store)) {
        screen = theme::screen();
        width = std::min(screen.width, 420.0);
        sheet = view.add<Group>();
        Ref<Rect> dark = kit::rect(sheet, screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                   engine::BLACK.withAlpha(0.6));
        dark->onTouch([](const engine::Touch&) { return true; });
        dark->name = "back";
        dark->onTap([this](const engine::Tap&) {
            close();
            return true;
        });
        card = sheet->add<Group>();
        double height = draw();
        card->x = screen.centerX - width / 2;
        card->y = screen.bottom - height;
        if (!motion::enabled()) return;
        card->y = screen.bottom;
        engine::move(card, {.y = screen.bottom - height}, {.time = 240, .easing = engine::ease::outCubic});
    }

private:
    const SandboxField& field;
    std::string entry; // digits
    Store store;
    theme::ScreenRect screen;
    double width = 0;
    Ref<Group> sheet, card;
    Ref<Label> shown;

    void close() {
        if (sheet) sheet->remove();
    }

    double draw() {
        constexpr double PAD = 18, KEY = 46, GAP = 8, BUTTON = 50;
        Ref<Rect> ground = kit::rect(card, 0, 0, width, 10, color::surfaceRaised, 26);
        ground->onTouch([](const engine::Touch&) { return true; });
        ground->onTap([](const engine::Tap&) { return true; });
        kit::rect(card, width / 2 - 18, 8, 36, 4, engine::WHITE.withAlpha(0.25), 2);
        kit::label(card, field.label, PAD, 36, {.font = font::black, .size = 18, .anchorY = 0.5});
        kit::label(card, i18n::tr("Max " + amount(field.max, field.money)), width - PAD, 36,
                   {.font = font::medium, .size = 13, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        shown = kit::label(card, "", width / 2, 82,
                           {.font = font::black, .size = 40, .color = color::gold, .centred = true});
        show();
        double y = quick(116, PAD) + 12, w = (width - 2 * PAD - 2 * GAP) / 3;
        constexpr const char* KEYS[] = {"1", "2", "3", "4", "5", "6", "7", "8", "9", "00", "0", "⌫"};
        for (size_t i = 0; i < std::size(KEYS); i++) {
            double x = PAD + double(i % 3) * (w + GAP), top = y + double(i / 3) * (KEY + GAP);
            Ref<Rect> key = kit::rect(card, x, top, w, KEY, color::fill, 14);
            kit::label(card, KEYS[i], x + w / 2, top + KEY / 2, {.font = font::semi, .size = 20, .centred = true});
            kit::onTap(key, [this, text = std::string(KEYS[i])] { press(text); });
        }
        y += 4 * (KEY + GAP) + 6;
        constexpr Color DARK{0.16, 0.08, 0.02};
        kit::Glass set = kit::glass(card, PAD, y, width - 2 * PAD, BUTTON,
                                    {.radius = BUTTON / 2, .soft = true, .tint = color::gold});
        static constexpr i18n::TextOf<"sandbox"> SET = "Set"; // also a short "September" in other languages
        kit::label(set.group, SET, width / 2 - PAD, BUTTON / 2,
                   {.font = font::black, .size = 18, .color = DARK, .centred = true});
        kit::onTap(set.ground, [this] {
            int64_t value = std::stoll(entry);
            Store store = this->store;
            close();
            store(value);
        });
        double height = y + BUTTON + 22;
        ground->setSize(width, height + 30); // its round corners below the screen
        return height;
    }

    double quick(double y, double pad) {
        constexpr double HEIGHT = 32, GAP = 8;
        double x = pad;
        for (int64_t value : field.quick) {
            std::string text = value == field.max && value > 1000
                                   ? i18n::tr("Max")
                                   : (field.money ? "$" : "") + (value >= 1000 ? functions::short_yt(double(value))
                                                                               : std::to_string(value));
            double w = engine::measure(text, {font::semi, 14}).width + 24;
            if (x + w > width - pad) break;
            Ref<Rect> chip = kit::rect(card, x, y, w, HEIGHT, color::gold.withAlpha(0.16), HEIGHT / 2);
            kit::label(card, text, x + w / 2, y + HEIGHT / 2,
                       {.font = font::semi, .size = 14, .color = color::gold, .centred = true});
            kit::onTap(chip, [this, value] {
                entry = std::to_string(value);
                show();
            });
            x += w + GAP;
        }
        return y + HEIGHT;
    }

    void press(const std::string& key) {
        constexpr size_t DIGITS = 13;
        if (key == "⌫")
            entry.pop_back();
        else if (entry.size() < DIGITS)
            entry += key;
        entry.erase(0, entry.find_first_not_of('0'));
        if (entry.empty()) entry = "0";
        entry = std::to_string(std::min<int64_t>(field.max, std::stoll(entry)));
        show();
    }
    void show() {
        shown->text = (field.money ? "$" : "") + functions::comma(std::stoll(entry));
        shown->size = 40;
        kit::shrink(shown, width - 36, 16, 2);
    }
};

struct Sign {
    std::string_view field;
    const char* icon;
    Color tint;
};
constexpr Sign SIGNS[] = {{"cash", "cash", page::accent::teal},        {"energy", "energy", page::accent::blue},
                          {"popularity", "fame", page::accent::gold},  {"fans", "heart-fill", page::accent::pink},
                          {"casual", "artists", page::accent::purple}, {"lyrics", "edit", page::accent::pink},
                          {"flow", "music", page::accent::teal},       {"voice", "mic", page::accent::blue},
                          {"prod", "producer", page::accent::gold},    {"acting", "reels", page::accent::purple},
                          {"", "social", page::accent::blue}};

class SandboxEdit : public Scene {
    std::unique_ptr<Editor> editor;

    void create(const Params& params) override {
        page::backdrop(view());
        double top = page::header(view(), "SANDBOX",
                                  {.onBack = [this] { leaveTo("home"); }, .subtitle = "Your career, your rules"});
        page::scroll(view(), top, [this](Group& content, double width) {
            double y = 0;
            const char* group = "";
            for (const SandboxField& field : store::FIELDS) {
                if (std::string_view(group) != field.group) y = section(content, y, group = field.group);
                y = row(content, y, width, field);
                if (field.key == "popularity") y = holding(content, y, width);
            }
            y = market(content, section(content, y, "GENRE MARKET"), width);
            kit::label(content, "Sandbox careers never go on the global leaderboard.", width / 2, y + 20,
                       {.size = 12,
                        .color = color::textDim,
                        .width = width,
                        .align = engine::Align::CENTER,
                        .centred = true});
            return y + 40;
        });
        functions::mask(view());
        if (std::string text = params["toast"].text(); !text.empty()) kit::toast(view(), text, kit::Kind::GOOD);
    }

    // Draws the new state and says what has changed.
    void tell(const std::string& text) { reload({{"toast", text}}); }

    static double section(Group& content, double y, const char* title) {
        double top = y > 0 ? y + 10 : 0;
        kit::label(content, title, 4, top, {.font = font::black, .size = 13, .color = color::textDim});
        return top + 26;
    }

    double row(Group& content, double y, double width, const SandboxField& field) {
        constexpr double HEIGHT = 50;
        std::optional<int64_t> value = store::value(db(), who(), field.key);
        const Sign& sign = *std::ranges::find_if(
            SIGNS, [&](const Sign& each) { return each.field.empty() || each.field == field.key; });
        page::Row row = page::row(content, y, width, HEIGHT,
                                  {.accent = value ? sign.tint : page::accent::gray,
                                   .icon = icons::get(sign.icon),
                                   .chevron = value.has_value()});
        Ref<Label> held = kit::label(content, amount(value, field.money), width - 36, y + HEIGHT / 2,
                                     {.font = font::black,
                                      .size = 16,
                                      .color = value ? color::gold : color::textDim,
                                      .anchorX = 1,
                                      .anchorY = 0.5});
        kit::label(content, field.label, row.contentLeft, y + HEIGHT / 2,
                   {.font = font::semi,
                    .size = 15,
                    .alpha = value ? 1 : 0.4,
                    .anchorY = 0.5,
                    .fit = width - 46 - held->width() - row.contentLeft});
        if (value) kit::onTap(row.surface, [this, &field, now = *value] { edit(field, now); });
        return y + HEIGHT + 6;
    }

    void edit(const SandboxField& field, int64_t now) {
        editor = std::make_unique<Editor>(view(), field, now, [this, &field](int64_t wanted) {
            std::optional<int64_t> stored = store::set(db(), who(), field.key, wanted);
            if (stored)
                tell(i18n::format("# set to #.", i18n::tr(field.label), amount(stored, field.money)));
            else
                kit::toast(view(), "Not available in this career.", kit::Kind::BAD);
            return stored.has_value();
        });
    }

    double holding(Group& content, double y, double width) {
        std::optional<double> held = store::held(db(), who());
        std::string text = held ? i18n::format("Held at #. Tap to let it move with your career.", std::round(*held))
                                : "It moves with your career. Set it to hold it.";
        Ref<Label> label = kit::label(content, text, INSET, y + 6,
                                      {.font = font::medium,
                                       .size = 12,
                                       .color = held ? color::gold : color::textDim,
                                       .width = width - 2 * INSET});
        if (held)
            kit::tapArea(
                content, 0, y - 4, width, 36,
                [this] {
                    store::hold(db(), who(), std::nullopt);
                    tell("Popularity moves with your career again.");
                },
                label);
        return y + 17 + label->height();
    }

    // ---- the genre market

    double market(Group& content, double y, double width) {
        y = modes(content, y, width);
        std::optional<era::model::Shares> shares = era::store::shares(db(), who());
        if (!shares) {
            kit::label(content, "The genre market opens with the era update.", INSET, y,
                       {.size = 13, .color = color::textDim, .width = width - 2 * INSET});
            return y + 40;
        }
        for (size_t genre = 0; genre < shares->size(); genre++)
            y = share(content, y, width, genre, (*shares)[genre]);
        if (schema::market(db(), who()) != "frozen") {
            Ref<Label> note = kit::label(
                content, "In Dynamic and History the market moves on from what you set. Frozen keeps it.", INSET,
                y + 4, {.size = 12, .color = color::textDim, .width = width - 2 * INSET});
            y += note->height() + 14;
        }
        constexpr double BUTTON = 44;
        kit::button(content, {.label = "RESET TO HISTORY",
                              .top = y,
                              .width = width,
                              .height = BUTTON,
                              .size = 15,
                              .style = kit::ButtonStyle::GHOST,
                              .onTap = [this] {
                                  store::resetMarket(db(), who());
                                  tell("The genre market is back to history.");
                              }});
        return moves(content, y + BUTTON + 12, width);
    }

    double modes(Group& content, double y, double width) {
        constexpr double HEIGHT = 40, GAP = 8;
        constexpr Color DARK{0.16, 0.08, 0.02};
        std::string now = schema::market(db(), who()), text;
        double w = (width - 2 * GAP) / 3, x = 0;
        for (const Mode& mode : MODES) {
            bool chosen = now == mode.key;
            if (chosen) text = mode.text;
            Ref<Rect> chip =
                kit::rect(content, x, y, w, HEIGHT, chosen ? color::gold : color::surfaceRaised, HEIGHT / 2);
            kit::label(content, mode.label, x + w / 2, y + HEIGHT / 2,
                       {.font = font::bold,
                        .size = 14,
                        .color = chosen ? DARK : color::text,
                        .centred = true,
                        .fit = w - 16});
            if (!chosen)
                kit::onTap(chip, [this, &mode] {
                    schema::setMarket(db(), who(), mode.key);
                    tell(i18n::format("Genre market: #.", i18n::tr(mode.label)));
                });
            x += w + GAP;
        }
        Ref<Label> line =
            kit::label(content, text, 4, y + HEIGHT + 8, {.size = 12, .color = color::textDim, .width = width - 8});
        return y + HEIGHT + 8 + line->height() + 10;
    }

    double share(Group& content, double y, double width, size_t genre, double share) {
        constexpr double HEIGHT = 50, BUTTON = 32, STEP = 0.02;
        std::string name(genres::LIST[genre]);
        Color tint = statkit::GENRE_COLORS.at(name);
        double middle = y + HEIGHT / 2, right = width - 12 - 2 * BUTTON - 6;
        page::row(content, y, width, HEIGHT);
        kit::rect(content, INSET, middle - 13, 8, 8, tint, 4);
        kit::label(content, name, INSET + 16, middle - 9, {.font = font::semi, .size = 14, .anchorY = 0.5});
        kit::label(content, functions::fixed(share * 100, 1) + "%", right - 10, middle - 9,
                   {.font = font::black, .size = 14, .anchorX = 1, .anchorY = 0.5});
        kit::progressBar(content, INSET, middle + 7, right - 10 - INSET, 5, share, tint);
        for (int sign : {-1, 1}) {
            double x = right + (sign > 0 ? BUTTON + 6 : 0);
            Ref<Rect> button = kit::rect(content, x, middle - BUTTON / 2, BUTTON, BUTTON, color::fill, BUTTON / 2);
            kit::label(content, sign > 0 ? "+" : "−", x + BUTTON / 2, middle,
                       {.font = font::bold, .size = 18, .centred = true});
            kit::onTap(button, [this, genre, wanted = share + sign * STEP] {
                store::setShare(db(), who(), genre, wanted);
                reload({{"toast", ""}});
            });
        }
        return y + HEIGHT + 6;
    }

    double moves(Group& content, double y, double width) {
        if (!db().has("genre_move")) return y;
        for (const auto& move :
             db().rows<era::dynamics::GenreMove>("SELECT id, genre, kind = 'boom', strength, startAbs, "
                                                 "length, cause FROM genre_move WHERE who = ? ORDER BY id",
                                                 who())) {
            std::string text = i18n::format(std::string(era::dynamics::headline(move)), i18n::tr(move.genre),
                                            i18n::tr(std::string(era::dynamics::cause(move))));
            y += 9 + kit::label(content, (move.boom ? "▲ " : "▼ ") + text, INSET, y + 2,
                                {.font = font::medium,
                                 .size = 12,
                                 .color = move.boom ? color::good : color::bad,
                                 .width = width - 2 * INSET})
                         ->height();
        }
        return y;
    }
};

const scenes::Entry<SandboxEdit> entry("sandbox_edit");

} // namespace
} // namespace game::sandbox
