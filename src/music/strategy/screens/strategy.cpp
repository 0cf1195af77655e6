// RELEASE STRATEGY: the four ways to push a released song again.
#include "core/functions.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/era/store.h"
#include "music/strategy/store.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::strategy {

namespace {

using namespace ui;
using model::Kind;
namespace color = theme::color;
namespace font = theme::font;

struct Look {
    const char *icon, *hint;
    Color accent;
};
constexpr Look LOOKS[] = {
    {"play", "THE CASUAL AUDIENCE GROWS FOR WEEKS", page::accent::teal},
    {"create", "AN OLD SONG COMES BACK", page::accent::purple},
    {"video", "A SMALLER COMEBACK, CHEAPER", page::accent::blue},
    {"radio", "A SURE COMEBACK AND A FEW WEEKS ON THE AIR", page::accent::gold},
};

// Before the internet the same moves go by other names.
std::string named(Kind kind, bool analog) {
    if (analog && kind == Kind::PITCH) return "PITCH TO DJS";
    if (analog && kind == Kind::LYRIC) return "POSTER CAMPAIGN";
    return model::rules(kind).label;
}

constexpr const char* MESSAGE = "strategyMessage"; // of the last move, until the screen is drawn again

class Strategy : public Scene {
    int64_t id = 0;
    bool analog = false;
    Ref<engine::Label> cash, energy;

    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        analog = era::store::isAnalog(db(), who());
        std::optional<store::StrategyOptions> options = store::options(db(), who(), id);
        page::backdrop(view());
        double top = page::header(view(), options ? options->title : "",
                                  {.onBack =
                                       [this] {
                                           leaveTo("single", {{"singleId", id}, {"from", 1}});
                                       },
                                   .subtitle = "RELEASE STRATEGY"});
        if (!options) {
            theme::ScreenRect screen = theme::screen();
            kit::label(view(), "NOT AVAILABLE", screen.centerX, screen.centerY,
                       {.font = font::black, .size = 16, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
            return functions::mask(view());
        }
        top = purse(top, *options);
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = message(content, width);
            for (const store::StrategyAction& action : options->actions)
                y = draw(content, y, width, action, *options);
            return y - page::GAP;
        });
        functions::mask(view());
    }

    double purse(double top, const store::StrategyOptions& options) {
        constexpr double HEIGHT = 40;
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN,
               middle = top + HEIGHT / 2;
        kit::glass(view(), left, top, width, HEIGHT, {.radius = HEIGHT / 2, .soft = true});
        cash = kit::label(view(), numbers::money(double(options.cash)), left + 18, middle,
                          {.font = font::black,
                           .size = 16,
                           .color = options.cash < 0 ? color::bad : color::good,
                           .anchorY = 0.5});
        energy = kit::label(
            view(), std::to_string(options.energy), left + width - 18, middle,
            {.font = font::black, .size = 16, .color = page::accent::blue, .anchorX = 1, .anchorY = 0.5});
        icons::draw(view(), "energy", left + width - 30 - energy->width(), middle, 16, page::accent::blue);
        return top + HEIGHT + 12;
    }

    double message(Group& content, double width) {
        constexpr double HEIGHT = 52;
        std::any& kept = scenes::variables()[MESSAGE];
        const auto* text = std::any_cast<std::string>(&kept);
        if (!text) return 0;
        kit::surface(content, 0, 0, width, HEIGHT,
                     {.radius = page::ROW_RADIUS, .paint = color::gold.withAlpha(0.14)});
        kit::shrink(
            kit::label(content, *text, width / 2, HEIGHT / 2,
                       {.font = font::black, .size = 15, .color = color::gold, .anchorX = 0.5, .anchorY = 0.5}),
            width - 28, 9);
        kept.reset();
        return HEIGHT + page::GAP;
    }

    double draw(Group& content, double y, double width, const store::StrategyAction& action,
                const store::StrategyOptions& options) {
        constexpr double HEIGHT = 92, HINT = 11;
        const model::Rules& rules = model::rules(action.kind);
        const Look& look = LOOKS[size_t(action.kind)];
        bool blocked = !action.blocked.empty();
        page::Row row = page::row(content, y, width, HEIGHT,
                                  {.accent = blocked ? page::accent::gray : look.accent,
                                   .icon = icons::get(look.icon),
                                   .chevron = !blocked});
        double room = width - row.contentLeft - 30;
        // The three texts stand about the middle; a long hint takes two lines.
        Ref<engine::Label> hint =
            kit::label(content, look.hint, row.contentLeft, 0,
                       {.font = font::medium, .size = HINT, .color = color::textDim, .width = room});
        double line = y + (HEIGHT - 42 - hint->height()) / 2;
        hint->y = line + 42;
        auto text = [&](const std::string& text, double at, const char* font, double size, Color color) {
            kit::shrink(kit::label(content, text, row.contentLeft, line + at,
                                   {.font = font, .size = size, .color = color, .anchorY = 0.5}),
                        room, 8, 0.5);
        };
        text(named(action.kind, analog), 9, font::black, 16, color::text.withAlpha(blocked ? 0.5 : 1));
        std::string price =
            "$" + functions::comma(action.cost) + "  -  " + std::to_string(rules.energy) + " ENERGY";
        if (action.kind == Kind::PITCH) price += "  -  CHANCE " + std::string(model::chanceWord(action.chance));
        std::string why =
            analog && action.blocked == "ALREADY ON A PLAYLIST" ? "ALREADY IN ROTATION" : action.blocked;
        text(blocked ? why : price, 30, font::bold, 13, blocked ? page::accent::pink : look.accent);
        if (!blocked)
            kit::onTap(row.surface,
                       [this, action, needed = rules.energy, has = options.energy, cash = options.cash] {
                           if (cash < action.cost) return functions::shake(this->cash);
                           if (has < needed) return functions::shake(energy);
                           perform(action.kind);
                       });
        return y + HEIGHT + page::GAP;
    }

    void perform(Kind kind) {
        scenes::variables()[MESSAGE] = store::perform(db(), who(), id, kind, chance()).message;
        leaveTo("refresh", {{"scene", name()}, {"params2", Params{{"id", id}}}});
    }
};

const scenes::Entry<Strategy> entry("strategy", "SELECT id FROM songs WHERE released = 1 AND album = 1");

} // namespace
} // namespace game::strategy
