// YOUR STORIES: the three slots of the story careers.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "saga/schema.h"
#include "saga/strings.h"
#include "shell/slots/store.h"
#include "ui/page.h"
#include "ui/phone_prefs.h"
#include "ui/scene.h"

namespace game::saga {

using namespace ui;
namespace {

// Lists the slots and leads each to its next screen. The slot's number is the `who` of its career
// in the database, and enter makes it the current one.
class SagaMenu : public Scene {
    static constexpr double ROW = 84;

    // The fields stand in the order of the columns that create selects; change both together.
    struct Slot {
        std::string name;
        int year = 0, week = 0;
    };

    void create(const Params& params) override {
        strings::Own own;
        // Comes before the list, as isStory and progress are asked about the slots while it is
        // drawn.
        schema::ensureTables(db());
        page::backdrop(view());
        double top = page::header(view(), strings::SELECT_STORY.str(), {.onBack = [this] { leaveTo("modes"); }});
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = 0;
            for (int slot : schema::SLOTS) {
                auto career = db().row<Slot>("SELECT name, year, week FROM data WHERE who = ?", slot);
                // Taken means a row in data and a career that is a story. Without the row isStory
                // isn't asked, and when either is missing the slot is offered for a new story.
                career&& schema::isStory(db(), slot) ? taken(content, y, width, slot, *career)
                                                     : empty(content, y, width, slot);
                y += ROW + page::GAP;
            }
            return y;
        });
        functions::mask(view());
        // Comes from the creation screen when the career couldn't be written; on an ordinary visit
        // it is empty.
        if (std::string problem = params["problem"].text(); !problem.empty())
            kit::toast(view(), problem, kit::Kind::BAD);
    }

    void taken(Group& content, double y, double width, int slot, const Slot& career) {
        Ref<Rect> card = kit::card(content, 0, y, width, ROW, theme::color::surfaceRaised);
        kit::rect(content, 0, y + 18, 4, ROW - 36, theme::color::hot, 2);
        Ref<Label> name =
            kit::label(content, "", 20, y + ROW / 2 - 12, {.font = theme::font::black, .size = 17, .anchorY = 0.5});
        name->text = engine::utf8::upper(career.name);
        // The name starts at 20 and may take width - 130, so it ends 110 before the right edge and
        // leaves that room to the chapter chip.
        kit::shrink(name, width - 130, 9);
        kit::label(
            content, i18n::fill(strings::DATE.str(), {career.year, career.week}), 20, y + ROW / 2 + 14,
            {.font = theme::font::medium, .size = 13, .color = theme::color::secondaryLabel, .anchorY = 0.5});
        kit::Chip chip =
            kit::chip(content, i18n::fill(strings::CHAPTER.str(), {schema::progress(db(), slot).chapter}), 0,
                      y + ROW / 2 - 11, theme::color::hot);
        // The chip's width depends on the chapter's number, so it is made first and then set 16
        // from the right edge.
        chip.pill->x = width - 16 - chip.width;
        chip.label->x = chip.pill->x + 8;
        // The slot is copied into the callback, for the loop in create has moved on by then.
        kit::onTap(card, [this, slot] { enter(slot, "home"); });
    }

    void empty(Group& content, double y, double width, int slot) {
        Ref<Rect> card = kit::card(content, 0, y, width, ROW);
        card->alpha = 0.85;
        kit::label(
            content, "+", width / 2, y + 28,
            {.font = theme::font::black, .size = 26, .color = theme::color::hot, .anchorX = 0.5, .anchorY = 0.5});
        kit::label(content, strings::NEW_STORY.str(), width / 2, y + 58,
                   {.font = theme::font::semi, .size = 13, .anchorX = 0.5, .anchorY = 0.5});
        kit::onTap(card, [this, slot] { enter(slot, "sagacreate"); });
    }

    // The order matters. globals.Who comes first, because applyAudio and the next screen are
    // handed no slot. A new career's preferences are set up before applyAudio puts them to use.
    void enter(int slot, const std::string& scene) {
        globals.Who = slot;
        if (scene == "sagacreate") phone_prefs::newCareer(slot);
        phone_prefs::applyAudio();
        // Just for a slot that holds a career; for an empty one there is nothing to open until the
        // creation screen has written it.
        if (scene == "home") slots::store::open(db(), slot);
        leaveTo(scene);
    }
};

const engine::scenes::Entry<SagaMenu> sagamenu("sagamenu");

} // namespace
} // namespace game::saga
