// THE SHOOT: how it goes, what has to be decided, and its diary.
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/video/look.h"
#include "ui/listscene.h"
#include "ui/numbers.h"

#include <algorithm>
#include <cmath>

namespace game::video {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Diary : public ListScene {
    std::optional<store::Production> work;

    Header header() override {
        work = store::prod(db(), who(), params()["id"].whole());
        return {work && !work->music() ? "LIVE SESSION" : "THE SHOOT",
                {.onBack = [this] { goBack("unr_vid"); },
                 .subtitle = work ? i18n::named(work->title) : "",
                 .cash = career::record(db(), who()).cash}};
    }

    double draw(Group& content, double width) override {
        if (!work) return 0;
        double y = status(content, width);
        if (const catalog::Event* event = catalog::find(catalog::EVENTS, work->event))
            y = decision(content, y, width, *event);
        y = page::sectionHeader(content, y, "DIARY");
        return look::diary(content, y, width, store::diary(db(), who(), work->id));
    }

    double status(Group& content, double width) {
        constexpr double INSET = 16;
        look::Still still = look::stillOf(work->plan, work->song);
        if (!work->music()) still.theme = "";
        double picture = width * look::ASPECT;
        Ref<Rect> ground = kit::surface(content, 0, 0, width, picture, {.paint = color::surfaceRaised});
        look::still(content, db(), who(), still, 0, 0, width, theme::radius::card);
        double y = picture + 14;
        std::string state = work->done             ? "Final cut ready"
                            : work->weeksLeft <= 0 ? "In the edit"
                                                   : look::weeks(work->weeksLeft) + " left";
        Ref<Label> left =
            kit::label(content, state, INSET, y + 8,
                       {.font = font::black, .size = 17, .anchorY = 0.5, .fit = (width - 2 * INSET) * 0.6});
        if (work->music()) {
            int quality = model::quality(work->plan);
            kit::shrink(
                kit::label(
                    content, "Quality so far " + std::to_string(quality) + "/100", width - INSET, y + 8,
                    {.font = font::semi, .size = 14, .color = look::grade(quality), .anchorX = 1, .anchorY = 0.5}),
                width - 2 * INSET - left->width() - 10, 9);
        }
        double all = std::max(1, work->weeks), part = (all - std::max(0, work->weeksLeft)) / all;
        kit::progressBar(content, INSET, y + 28, width - 2 * INSET, 6, std::max(0.04, part), color::blue);
        std::string line = "A filmed live performance";
        if (work->music()) {
            auto theme = catalog::find(catalog::THEMES, work->plan.theme);
            line = store::conceptName(db(), who(), work->plan.concept_) + " · " +
                   std::string(theme ? theme->name : "") + " · " +
                   std::string(model::location(work->plan.location).name) + " · " + work->plan.director;
        }
        Ref<Label> below =
            kit::label(content, line, INSET, y + 46,
                       {.font = font::medium, .size = 13, .color = color::textDim, .width = width - 2 * INSET});
        double height = y + 46 + below->height() + 12;
        ground->setSize(width, height);
        return height + page::GAP;
    }

    // What a choice does, in a few words.
    std::string effects(const catalog::Event& event, int choice) const {
        model::ChoiceEffect effect = model::applyChoice(work->plan, &event, choice);
        std::string text;
        auto add = [&](const std::string& part) { text += (text.empty() ? "" : " · ") + part; };
        if (effect.quality != 0)
            add("quality " + std::string(effect.quality > 0 ? "+" : "") + std::to_string(effect.quality));
        double cost = std::floor(double(effect.cost) * store::prices(db(), who()));
        if (cost > 0) add("-" + numbers::money(cost));
        if (effect.weeks > 0) add("+" + look::weeks(effect.weeks));
        if (effect.marketing > 0) add("more hype");
        if (effect.scandal > 0) add("a risk");
        return text.empty() ? "no change" : text;
    }

    double decision(Group& content, double y, double width, const catalog::Event& event) {
        constexpr double INSET = 16, BUTTON = 60;
        y = page::sectionHeader(content, y, "A DECISION");
        Ref<Rect> ground = kit::surface(content, 0, y, width, 10, {.paint = color::surfaceRaised});
        Ref<Label> text = kit::label(content, std::string(event.text), INSET, y + INSET,
                                     {.font = font::semi, .size = 16, .width = width - 2 * INSET});
        double height = text->height() + 2 * INSET;
        ground->setSize(width, height);
        y += height + page::GAP;
        for (int choice : {1, 2}) {
            Ref<Group> button = content.add<Group>();
            button->y = y;
            Ref<Rect> area =
                kit::rect(button, 0, 0, width, BUTTON, choice == 1 ? color::blue : color::fill, page::ROW_RADIUS);
            kit::label(button, std::string(event.choices[size_t(choice - 1)].label), width / 2, 21,
                       {.font = font::black, .size = 16, .centred = true, .fit = width - 2 * INSET});
            kit::label(button, effects(event, choice), width / 2, 42,
                       {.font = font::medium,
                        .size = 12,
                        .color = engine::WHITE.withAlpha(0.75),
                        .centred = true,
                        .fit = width - 2 * INSET});
            kit::onTap(
                area, [this, choice] { answer(store::answer(db(), who(), work->id, choice)); }, button);
            y += BUTTON + page::GAP;
        }
        Ref<Label> note = kit::label(content, "Not answered by the end of the week: the first choice.", 4, y,
                                     {.size = 12, .color = color::textDim, .width = width - 8});
        return y + note->height() + 10;
    }
};

const scenes::Entry<Diary> entry("video_diary", "SELECT id FROM video_prod ORDER BY eventKey IS NULL, id DESC");

} // namespace
} // namespace game::video
