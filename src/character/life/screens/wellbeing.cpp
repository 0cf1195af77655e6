// WELLBEING: what stress does to the career, what helps, and the scandals that want an answer.
#include "character/life/store.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <cmath>

namespace game::life {

using functions::dollars;

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace accent = page::accent;

using View = store::WellbeingView;

constexpr double INSET = 16;

// Rounds halves up: 12.5 gives "13", 0.4 gives "0". The store's idea of being calm, stress below
// 0.5, follows from this.
std::string rounded(double value) { return std::to_string(int(std::floor(value + 0.5))); }

// Draws one snapshot from store::view and doesn't update it in place; what a tap changed shows
// when the scene is built anew. The drawing methods each take a y and return the y where the next
// block starts. Tap handlers outlive create and with it the snapshot, so they may capture ids,
// keys and function pointers by value but no reference into the view.
class Wellbeing : public Scene {
    void create(const Params& params) override {
        std::optional<View> now = store::view(db(), who());
        page::backdrop(view());
        page::HeaderOptions header{.onBack = [this] { goBack("stats_intro"); }};
        if (now) {
            header.subtitle = now->word;
            header.cash = now->cash;
            header.energy = now->energy;
        }
        double top = page::header(view(), "WELLBEING", header);
        // The message is the one tell passes along after a success; the list then starts below the
        // banner instead of below the header.
        if (std::string message = params["message"].text(); !message.empty()) top = banner(top, message);
        page::scroll(view(), top, [&](Group& content, double width) {
            // Without a character there is only the header and an empty list of height 0.
            if (!now) return 0.0;
            // The inner call draws the stress card first, and its result is the y at which the
            // care rows begin.
            double y = care(content, stress(content, width, *now), width, *now);
            if (now->scandals.empty())
                page::ornament(view(), top + y, "images/tea.png", accent::teal);
            else
                y = page::sectionHeader(content, y + page::GAP, "SCANDALS");
            for (const View::Scandal& each : now->scandals) y = scandal(content, y, width, each);
            return y;
        });
        functions::mask(view());
    }

    // What came of it stands above the list until the next tap.
    void tell(const Outcome& outcome) {
        // A success travels as a bare done() with its text as the parameter that create turns into
        // the banner. A refusal is handed on as it is, with its own message.
        if (outcome)
            answer(done(), {{"message", outcome.message}});
        else
            answer(outcome);
    }

    double banner(double y, const std::string& message) {
        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * page::MARGIN;
        Ref<Group> card = view().add<Group>();
        card->x = screen.left + page::MARGIN;
        card->y = y;
        Ref<Label> text = kit::label(card, message, width / 2, 12,
                                     {.font = font::bold,
                                      .size = 14,
                                      .color = color::gold,
                                      .width = width - 2 * INSET,
                                      .align = Align::CENTER,
                                      .anchorX = 0.5});
        // The label wraps at its width, so the height is known only once it has been laid out: 12
        // units above the text and 12 below. That is why the surface is made after the text and
        // then sent behind it.
        double height = text->height() + 24;
        kit::surface(card, 0, 0, width, height, {.paint = color::surfaceRaised})->toBack();
        motion::slideIn(card, 0, -8);
        return y + height + page::GAP;
    }

    static double stress(Group& content, double width, const View& now) {
        constexpr double BAR = 52;
        // Three steps: bad from PAY_FROM up, gold from 30, good below that. The figure and the bar
        // share the colour.
        Color tint = now.stress >= model::PAY_FROM ? color::bad : now.stress >= 30 ? color::gold : color::good;
        Ref<Group> card = content.add<Group>();
        kit::label(card, "STRESS", INSET, 28, {.font = font::black, .size = 16, .anchorY = 0.5});
        Ref<Label> figure =
            kit::label(card, rounded(now.stress) + " - " + now.word, width - INSET, 28,
                       {.font = font::black, .size = 20, .color = tint, .anchorX = 1, .anchorY = 0.5});
        // The 80 units keep the figure clear of the title at the left edge of the same line,
        // however long the word for the stress is.
        kit::shrink(figure, width - 2 * INSET - 80, 11);
        double bar = width - 2 * INSET;
        kit::progressBar(card, INSET, BAR, bar, 8, now.stress / 100, tint);
        // The bar stands for 0 to 100, so a mark sits at its share of the length, less 1 to centre
        // its width of 2. With a bar of 300, a mark at 60 is drawn from 16 + 180 - 1 = 195 to 197.
        // It reaches 3 units above and below the bar, which is 8 high.
        for (double mark : {model::PAY_FROM, model::BURNOUT_AT})
            kit::rect(card, INSET + bar * mark / 100 - 1, BAR - 3, 2, 14, color::text.withAlpha(0.45), 1);

        double y = BAR + 20;
        // Moves y on by the real height of the text, so a line that wraps pushes down the ones
        // after it and makes the card taller.
        auto line = [&](const std::string& text, Color ink) {
            y += kit::label(card, text, INSET, y, {.font = font::medium, .size = 11, .color = ink, .width = bar})
                     ->height() +
                 5;
        };
        if (now.stress > model::PAY_FROM)
            line("PAY -" + rounded(std::max(1.0, 100 * (1 - now.payFactor))) + "%, THE FANS DRIFT", color::bad);
        else
            line("NO HARM DONE YET (FROM 60: LESS PAY, DRIFTING FANS)", color::textDim);
        line("AT 90: BURNOUT, HALF ENERGY NEXT WEEK", color::textDim);
        line("ENERGY SPENT AND JOBS RAISE IT, A WEEK OF REST TAKES " + rounded(model::REST) + " OFF",
             color::textDim);
        // Drawn last because the height depends on the lines above. With the 5 that follow the
        // last line, the 9 leave 14 units below the text.
        kit::surface(card, 0, 0, width, y + 9, {.paint = color::surfaceRaised})->toBack();
        return y + 9 + page::GAP;
    }

    // Lays out the four kinds of care from one table, so that a row differs from the next only in
    // its texts, its price and the store function it calls.
    double care(Group& content, double y, double width, const View& now) {
        struct Row {
            const char *title, *icon;
            Color tint;
            // Points into the view that create holds, which is enough while the rows are drawn; a
            // tap handler must not keep it.
            const View::Care& care;
            std::string text;
            Outcome (*take)(db::Connection&, int who);
        };
        // The mark also ends the text, so that a caller can append what the care does: 20 energy
        // and no cost give "20 ENERGY - ", and a cost would stand in front of that.
        auto price = [](const View::Care& care, const std::string& mark = " - ") {
            return (care.cost > 0 ? dollars(care.cost) + mark : "") + std::to_string(care.energy) + " ENERGY" +
                   mark;
        };
        const Row rows[] = {
            {"REHAB", "bed", accent::teal, now.rehab,
             price(now.rehab) + "TAKES " + rounded(model::REHAB_RELIEF) + " OFF", store::rehab},
            {"PRESS INTERVIEW", "mic", accent::blue, now.interview, price(now.interview) + "REACH MORE LISTENERS",
             store::interview},
            {"THERAPY", "chats", accent::teal, now.therapy,
             price(now.therapy) + "TAKES " + rounded(model::THERAPY_RELIEF) + " OFF", store::therapy},
            {"SWITCH OFF", "moon", accent::blue, now.off,
             "FREE - TAKES " + rounded(model::OFF_RELIEF) + " OFF, SOME FANS DRIFT", store::switchOff}};
        std::vector<Ref<Label>> texts;
        for (const Row& row : rows) {
            constexpr double HEIGHT = 64;
            bool able = bool(row.care.able);
            // What is missing can be saved for.
            std::string refusal =
                (row.care.able.lack == Outcome::Lack::OTHER ? "" : price(row.care, " · ")) + row.care.able.message;
            Ref<Group> group = content.add<Group>();
            group->y = y;
            page::Row drawn = page::row(
                group, 0, width, HEIGHT,
                {.accent = able ? row.tint : accent::gray, .icon = icons::get(row.icon), .chevron = able});
            kit::label(group, row.title, drawn.contentLeft, HEIGHT / 2 - 10,
                       {.font = font::black, .size = 15, .anchorY = 0.5, .fit = width - drawn.contentLeft - 34});
            // A refusal goes into the list itself and not into the row's group, because the group
            // is faded to half below and the reason should stay readable. Outside the group its
            // position needs the row's y added.
            Ref<Label> text = kit::label(
                able ? *group : content, able ? row.text : refusal, drawn.contentLeft,
                HEIGHT / 2 + 11 + (able ? 0 : y),
                {.font = font::semi, .size = 12, .color = able ? color::textDim : accent::pink, .anchorY = 0.5});
            kit::shrink(text, width - drawn.contentLeft - 32, 8, 0.5);
            texts.push_back(text);
            // Only the function pointer is copied into the handler. The store checks price and
            // waiting time again when it is called, so a row drawn as able can still be refused.
            if (able)
                kit::onTap(drawn.surface, [this, take = row.take] { tell(take(db(), who())); });
            else
                group->alpha = 0.5;
            y += HEIGHT + page::GAP;
        }
        // Needs the labels of all the rows, each already shrunk to its own room, and so comes
        // after the loop.
        even(texts);
        return y;
    }

    // Builds the card from top to bottom with `bottom` as the running edge: the head, the story,
    // the call to answer, one button for each entry of model::ANSWERS, and at last the surface in
    // the height that came out.
    double scandal(Group& content, double y, double width, const View::Scandal& scandal) {
        constexpr double HEAD = 56, BUTTON = 44, GAP = 6;
        Ref<Group> card = content.add<Group>();
        card->y = y;
        page::Row head =
            page::row(card, 0, width, HEAD, {.accent = accent::pink, .glyph = std::to_string(scandal.severity)});
        kit::shrink(kit::label(card, model::severityWord(scandal.severity) + ": " + scandal.kind, head.contentLeft,
                               HEAD / 2, {.font = font::black, .size = 15, .anchorY = 0.5}),
                    width - head.contentLeft - INSET, 8, 0.5);
        double bottom = HEAD;
        auto line = [&](const std::string& text, const char* weight, double size, Color tint) {
            bottom += kit::label(card, text, INSET, bottom,
                                 {.font = weight, .size = size, .color = tint, .width = width - 2 * INSET})
                          ->height() +
                      8;
        };
        line(scandal.story, font::regular, 14, color::text);
        // From the first full week on, the text warns of growth instead of naming the time left.
        line(std::string("ANSWER IT") + (scandal.weeksOpen >= 1 ? " - IT IS GROWING" : " WITHIN 2 WEEKS"),
             font::bold, 11, accent::pink);
        bottom += 4;
        for (const model::Answer& each : model::ANSWERS) {
            option(card, bottom, width, scandal, each, BUTTON);
            bottom += BUTTON + GAP;
        }
        // Swaps the gap after the last button for the card's inset: 6 are already there, 10 are
        // added, which makes 16.
        bottom += INSET - GAP;
        kit::surface(card, 0, 0, width, bottom, {.paint = color::secondaryGroupedBackground})->toBack();
        return y + bottom + page::GAP;
    }

    // Draws one answer as a button, with its odds in the caption and its price at the right edge.
    void option(Group& card, double y, double width, const View::Scandal& scandal, const model::Answer& answer,
                double height) {
        std::string text(answer.label);
        // An answer without odds keeps its plain label; odds of 0.65 add " 65%".
        if (std::optional<double> odds = model::odds(answer.key, scandal.severity))
            text += " " + rounded(100 * *odds) + "%";
        // `right` is the free edge and moves left with each thing drawn there. With a room of 300
        // it starts at 284; the energy icon takes it to 270 and a number 20 wide to 242. The
        // caption, which starts at 16, may then be 226 wide.
        double room = width - 2 * INSET, middle = height / 2, right = room - 16;
        kit::Button button = kit::button(card, {.label = text,
                                                .left = INSET,
                                                .top = y,
                                                .width = room,
                                                .height = height,
                                                .size = 14,
                                                .style = kit::ButtonStyle::GHOST,
                                                .onTap = [this, id = scandal.id, key = answer.key] {
                                                    // Id and key are copied, since the scandal belongs
                                                    // to the snapshot. A second tap after the scandal
                                                    // was settled finds no open row in the store and
                                                    // costs nothing.
                                                    tell(store::respond(db(), who(), id, key));
                                                }});
        auto price = [&](const std::string& amount, Color tint) {
            Ref<Label> label =
                kit::label(button.group, amount, right, middle,
                           {.font = font::bold, .size = 13, .color = tint, .anchorX = 1, .anchorY = 0.5});
            right -= label->width() + 8;
        };
        if (answer.energy > 0) {
            icons::draw(button.group, "energy", right - 5, middle, 14, accent::blue);
            right -= 14;
            price(std::to_string(answer.energy), accent::blue);
        }
        // Uses the same model::answerCost as store::respond, so the price on the button is the
        // price that gets charged.
        if (answer.cost > 0)
            price("$" + functions::short_yt(double(model::answerCost(answer, scandal.severity))), color::good);
        // Moves the caption from its place in the button to the left edge, and shrinks it now that
        // the prices have taken their room.
        button.caption->anchorX = 0;
        button.caption->x = 16;
        kit::shrink(button.caption, right - 16, 9);
    }
};

// Registers the scene under its name, the same one the weekly update passes along with its
// notices.
const scenes::Entry<Wellbeing> entry("wellbeing");

} // namespace
} // namespace game::life
