// YOUR STORY: the chapter that runs, the scenes that were seen and can be seen again, and the journal.
#include "core/i18n/i18n.h"
#include "core/time/calendar.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "saga/director.h"
#include "saga/store.h"
#include "saga/strings.h"
#include "saga/text.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <nlohmann/json.hpp>

namespace game::saga {

using namespace ui;
namespace {

// Builds the page from top to bottom in one scrolled group. chapter, line, row and note each
// return the y where the next piece begins, so a new section only has to pass y on. The texts
// depend on strings::language, which create sets before it draws.
class Saga : public Scene {
    // The pair goes to text::pick as a list: language 1 takes the first, 2 the second. For
    // language 3 there is no third entry, so the English one is looked up in the dictionary.
    static std::string say(const char* english, const char* polish) {
        return text::pick(nlohmann::json::array({english, polish}), strings::language);
    }

    void create(const Params&) override {
        strings::Own own; // chosen by `say`
        director::ChapterStatus now = director::chapter(db(), who());
        page::backdrop(view());
        double top = page::header(view(), say("YOUR STORY", "TWOJA HISTORIA"),
                                  {.onBack = [this] { leaveTo("stats_intro"); }});
        // It holds `now` by reference and relies on the language set above, so it is meant to run
        // while create does. The y it returns is the foot of the content.
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = chapter(content, width, now) + 20;
            y = page::sectionHeader(content, y, say("SCENES SEEN", "OBEJRZANE SCENY"));
            std::vector<store::Seen> seen = store::seenList(db(), who());
            // The list comes with the oldest scene first, while the journal below comes with the
            // newest entry first.
            for (const store::Seen& scene : seen) y = row(content, y, width, scene.scene);
            if (seen.empty()) y = line(content, y, width, say("Nothing yet.", "Jeszcze nic."));
            y = page::sectionHeader(content, y + 12, say("JOURNAL", "DZIENNIK"));
            std::vector<store::Entry> journal = store::journal(db(), who());
            for (const store::Entry& entry : journal) y = note(content, y, width, entry);
            if (journal.empty())
                y = line(content, y, width, say("Nothing written down yet.", "Jeszcze nic nie zapisano."));
            return y;
        });
        functions::mask(view());
    }

    double chapter(Group& content, double width, const director::ChapterStatus& now) {
        constexpr double PAD = 20;
        // Made with a height of 1 so that it exists before its labels; the real height is set at
        // the end, when the title has been measured.
        Ref<Rect> card = kit::card(content, 0, 0, width, 1, theme::color::surfaceRaised);
        double y = PAD;
        kit::label(content, i18n::fill(say("CHAPTER #", "ROZDZIAŁ #"), {now.number}), PAD, y,
                   {.font = theme::font::semi, .size = 13, .color = theme::color::secondaryLabel});
        y += 22;
        // A chapter may have no title; then the state moves up into its place.
        if (now.title) {
            Ref<Label> title = kit::label(content, text::pick(*now.title, strings::language), PAD, y,
                                          {.font = theme::font::black, .size = 28, .width = width - 2 * PAD});
            y += title->height() + 8;
        }
        // Any state other than INTRO and OUTRO reads as the player's move.
        std::string state = now.state == schema::State::INTRO   ? say("THE CHAPTER OPENS", "ROZDZIAŁ SIĘ ZACZYNA")
                            : now.state == schema::State::OUTRO ? say("THE CHAPTER ENDS", "ROZDZIAŁ SIĘ KOŃCZY")
                                                                : say("YOUR MOVE", "TWÓJ RUCH");
        kit::label(content, state, PAD, y, {.font = theme::font::bold, .size = 14, .color = theme::color::hot});
        // Without a title y runs 20, 42, 80, so the card is 80 high. A title that is 34 high adds
        // 34 + 8 and makes it 122.
        y += 18 + PAD;
        card->h = y;
        return y;
    }

    double line(Group& content, double y, double width, const std::string& text) {
        constexpr double IN = 16; // as the headers
        // The text may wrap, so the measured height of the label decides where the next piece
        // begins.
        return y +
               kit::label(content, text, IN, y,
                          {.size = 15, .color = theme::color::secondaryLabel, .width = width - 2 * IN})
                   ->height() +
               8;
    }

    double row(Group& content, double y, double width, const std::string& id) {
        constexpr double ROW = 56;
        // A scene that was seen may have no script now. Its row then shows the id, and so does a
        // script without a title.
        const scenes::Script* scene = scenes::get(id);
        Ref<Rect> card = kit::card(content, 0, y, width, ROW);
        // Made at x = 0, for its width depends on the word in it; the pill and the label are moved
        // to the right edge afterwards.
        kit::Chip chip = kit::chip(content, say("REPLAY", "OBEJRZYJ"), 0, y + ROW / 2 - 11, theme::color::accent);
        chip.pill->x = width - 14 - chip.width;
        chip.label->x = chip.pill->x + 8;
        Ref<Label> title = kit::label(
            content, scene ? text::pick(scene->value("title", nlohmann::json(id)), strings::language) : id, 16,
            y + ROW / 2, {.font = theme::font::semi, .size = 16, .anchorY = 0.5});
        // The 44 are the 16 before the title, 14 between title and chip, and 14 after the chip. In
        // a width of 360 with a chip of 70 the pill stands at 276 and the title may run from 16 to
        // 262.
        engine::fitText(title, {.width = width - chip.width - 44, .smallest = 11, .ending = "…"});
        // The id is copied, as the list it comes from is gone by the time of the tap. `replay`
        // keeps finish in the film from writing anything, and `back` brings the player here again.
        kit::onTap(card, [this, id] { leaveTo("film", {{"scene", id}, {"replay", true}, {"back", "saga"}}); });
        return y + ROW + page::GAP;
    }

    double note(Group& content, double y, double width, const store::Entry& entry) {
        constexpr double PAD = 16;
        Ref<Rect> card = kit::card(content, 0, y, width, 1);
        Ref<Label> text =
            kit::label(content, "", PAD, y + PAD, {.size = 15, .width = width - 2 * PAD, .align = Align::LEFT});
        // store::apply writes its texts in English, so an entry is translated when it is shown. It
        // is set before the height is read on the next line, else an empty label would be
        // measured.
        text->text = i18n::tr(entry.text, strings::language);
        double below = y + PAD + text->height() + 8;
        kit::label(content,
                   say("WEEK", "TYDZ.") + " " + std::to_string(time::calendar::weekOf(entry.abs)) + " - " +
                       std::to_string(time::calendar::yearOf(entry.abs)),
                   PAD, below, {.font = theme::font::medium, .size = 12, .color = theme::color::secondaryLabel});
        // The card reaches from y to the end of the week line plus the padding. A text 18 high
        // puts `below` at y + 42 and makes the card 74 high.
        card->h = below + 16 + PAD - y;
        return y + double(card->h) + page::GAP;
    }
};

const engine::scenes::Entry<Saga> saga_("saga");

} // namespace
} // namespace game::saga
