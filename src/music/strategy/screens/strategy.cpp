// RELEASE STRATEGY: the four ways to push a released song again.
#include "career/era.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/strategy/store.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/words.h"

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

class Strategy : public Scene {
    int64_t id = 0;
    bool analog = false;

    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        analog = era::store::isAnalog(db(), who());
        std::optional<store::StrategyOptions> options = store::options(db(), who(), id);
        page::backdrop(view());
        double top = page::header(view(), options ? i18n::named(options->title) : "",
                                  {.onBack =
                                       [this] {
                                           leaveTo("single", {{"singleId", id}, {"from", 1}});
                                       },
                                   .subtitle = "RELEASE STRATEGY",
                                   .cash = options ? std::optional(options->cash) : std::nullopt,
                                   .energy = options ? std::optional(options->energy) : std::nullopt});
        if (!options) {
            theme::ScreenRect screen = theme::screen();
            kit::label(view(), "NOT AVAILABLE", screen.centerX, screen.centerY,
                       {.font = font::black, .size = 16, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
            return functions::mask(view());
        }
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = 0;
            for (const store::StrategyAction& action : options->actions) y = draw(content, y, width, action);
            page::ornament(view(), top + y, "images/a8.png", page::accent::purple);
            return y - page::GAP;
        });
        functions::mask(view());
    }

    double draw(Group& content, double y, double width, const store::StrategyAction& action) {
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
        std::string price = functions::dollars(action.cost) + " · " + words::energy(rules.energy);
        if (action.kind == Kind::PITCH) price += " · " + std::string(model::chanceWord(action.chance));
        std::string why =
            analog && action.blocked == "ALREADY ON A PLAYLIST" ? "ALREADY IN ROTATION" : action.blocked;
        text(blocked ? why : price, 30, font::bold, 13, blocked ? page::accent::pink : look.accent);
        if (!blocked)
            kit::onTap(row.surface,
                       [this, kind = action.kind] { answer(store::perform(db(), who(), id, kind, chance())); });
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Strategy> entry("strategy", "SELECT id FROM songs WHERE released = 1 AND album = 1");

} // namespace
} // namespace game::strategy
