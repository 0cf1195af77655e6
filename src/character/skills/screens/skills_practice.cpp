// Practice of one skill: its three moves, what a session costs and what it brings.
#include "career/record.h"
#include "character/skills/look.h"
#include "character/skills/store.h"
#include "character/skills/strings.h"
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/page.h"

namespace game::skills {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Practice : public Scene {
    const model::SkillDef* skill = nullptr;
    std::string back;
    int abs = 0, energy = 0, left = 0;

    void create(const Params& params) override {
        skill = &model::skill(params["skill"].text("lyrics"));
        back = params["back"].text("skills2");
        career::Record me = career::record(db(), who());
        abs = me.abs();
        energy = int(me.energy);
        left = store::sessionsLeft(db(), who(), abs);
        int sessions = store::week(db(), who(), abs).sessions;
        page::backdrop(view());
        double top = page::header(view(), std::string(skill->name),
                                  {.onBack = [this] { leaveTo(back); },
                                   .subtitle = strings::WEEK_SESSIONS + ": " + std::to_string(sessions),
                                   .energy = energy});
        page::scroll(view(), top, [this, top](Group& content, double width) {
            double y = page::sectionHeader(content, 0, strings::PRACTICE);
            model::Levels levels = store::levels(db(), who(), skill->key);
            for (size_t i = 0; i < levels.size(); i++) y = draw(content, y, width, skill->moves[i], levels[i]);
            y = look::hint(content, y, width);
            std::string_view key = skill->key;
            page::ornament(view(), top + y,
                           key == "lyrics"   ? "images/notebook.png"
                           : key == "voice"  ? "images/a2.png"
                           : key == "acting" ? "images/clapper.png"
                                             : "images/headphones.png",
                           page::accent::purple);
            return y;
        });
        functions::mask(view());
    }

    double draw(Group& content, double y, double width, std::string_view move, int level) {
        constexpr double HEIGHT = 138, INSET = 16, BUTTON = 132;
        const model::CoachDef* coach = store::coachOf(db(), who(), skill->key);
        bool focused = store::week(db(), who(), abs).focus == skill->key;
        bool streak = store::streakMove(db(), who(), abs) == move;
        int gain = model::gain({focused, streak, coach != nullptr});
        std::string tags;
        auto tag = [&](bool applies, const std::string& text) {
            if (applies) tags += (tags.empty() ? "" : " · ") + text;
        };
        tag(focused, strings::FOCUS);
        tag(streak, strings::STREAK);
        tag(coach, coach ? std::string(coach->name) : "");

        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        Ref<engine::Label> name = kit::label(content, std::string(move), INSET, y + 24,
                                             {.font = font::black, .size = 17, .anchorY = 0.5});
        Ref<engine::Label> figure = kit::label(content, "", width - INSET, y + 24,
                                               {.font = font::black, .size = 20, .anchorX = 1, .anchorY = 0.5});
        look::rolling(figure, std::string(move), level);
        Ref<engine::Label> unit =
            kit::label(content, strings::LEVEL, width - INSET - 32, y + 25,
                       {.font = font::semi, .size = 11, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        kit::shrink(name, width - 2 * INSET - 32 - unit->width() - 8, 11);
        kit::progressBar(content, INSET, y + 44, width - 2 * INSET, 6, double(level) / model::MAX_MOVE);
        if (level >= model::MAX_MOVE) {
            kit::label(content, strings::FULL, INSET, y + 96,
                       {.font = font::black, .size = 22, .color = page::accent::gold, .anchorY = 0.5});
            return y + HEIGHT + page::GAP;
        }
        kit::shrink(kit::label(content, "+" + std::to_string(gain) + (gain == 1 ? " LEVEL" : " LEVELS"), INSET,
                               y + (tags.empty() ? 98 : 88),
                               {.font = font::black, .size = 15, .color = color::good, .anchorY = 0.5}),
                    width - 2 * INSET - BUTTON - 8, 9);
        if (!tags.empty())
            kit::label(content, tags, INSET, y + 101,
                       {.font = font::semi,
                        .size = 10.5,
                        .color = page::accent::gold,
                        .width = width - 2 * INSET - BUTTON - 10});

        int cost = model::cost(level);
        kit::Button button = kit::button(
            content, {.label = strings::PRACTICE,
                      .left = width - INSET - BUTTON,
                      .top = y + 74,
                      .width = BUTTON,
                      .height = 46,
                      .size = 13,
                      .style = kit::ButtonStyle::FILLED,
                      .disabled = left == 0 || energy < cost,
                      .onTap = [this, move] { answer(store::practice(db(), who(), skill->key, move, abs)); }});
        button.background->name = "practice " + std::string(move);
        kit::shrink(button.caption, 70, 8);
        button.caption->x = button.caption->x - 20;
        Color tint = energy < cost ? color::textDim : color::text;
        Ref<engine::Label> price =
            kit::label(button.group, std::to_string(cost), BUTTON - 14, 23,
                       {.font = font::black, .size = 14, .color = tint, .anchorX = 1, .anchorY = 0.5});
        icons::draw(button.group, "energy", BUTTON - 14 - price->width() - 9, 23, 14, tint)->takesTouches = false;
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Practice> entry("skills_practice");

} // namespace
} // namespace game::skills
