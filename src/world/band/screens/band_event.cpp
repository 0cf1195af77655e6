// BAND EVENT: something happened between the members, and the leader has two ways to answer.
#include "career/week/state.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "world/band/look.h"
#include "world/band/store.h"
#include "world/band/strings.h"

#include <algorithm>

namespace game::band {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 16;

// Keeps no data of its own: each `draw` reads the open event and its members again. The tap on an
// answer passes just a number to the store, which finds out for itself what is open.
class BandEvent : public ListScene {
    Header header() override {
        return {strings::EVENT, {.onBack = [this] { goBack("band"); }}};
    }

    double draw(Group& content, double width) override {
        std::optional<store::OpenBandEvent> open = store::openEvent(db(), who());
        // Covers both no open event and one without a definition; everything below reads `event`
        // and `wording` unchecked.
        if (!open || !open->event)
            return page::blank(content, width, 0, strings::NO_EVENT, icons::get("artists"), page::accent::purple);
        // Either may be empty, for instance the second in an event about one member, so both stay
        // optional down to `person` and `story`.
        std::optional<model::BandMember> member = store::member(db(), who(), open->member),
                                         second = store::member(db(), who(), open->second);
        double y = story(content, width, *open->wording, member, second);
        y = page::sectionHeader(content, y + 12, strings::CHOOSE);
        // Answers are numbered from 1, as `store::resolve` gets them, while the array counts from
        // 0.
        for (int number : {1, 2}) {
            const events::BandEventDef::Choice& choice = open->event->choices[size_t(number - 1)];
            // A copy, since the definitions are constant and shared. Clearing `second` changes
            // merely what the card says; the effects themselves aren't passed on.
            events::BandEffects effects = choice.effects;
            if (second && second->isPlayer) effects.second = 0; // the player's mood is the player's
            y = answerCard(content, y, width, events::label(choice, person(member), person(second)), effects,
                           number);
        }
        // Effects count in wages, not dollars, so the price of one is explained below the answers,
        // but just when at least one of them has such an effect.
        if (std::ranges::none_of(open->event->choices,
                                 [](const auto& choice) { return choice.effects.wages != 0; }))
            return y;
        // Worked out from the present tier score: 4 gives 300 * 2.4 = 720, shown as $700.
        int wage = model::wage(week::state::tierScore(db(), who()));
        kit::label(content, i18n::format("One wage is $#.", functions::comma(wage)), width / 2, y + 14,
                   {.size = 12, .color = color::textDim, .centred = true});
        return y + 32;
    }

    // Somebody missing becomes an empty name that isn't the player, so the wording functions get
    // two persons in any case.
    static events::Person person(const std::optional<model::BandMember>& member) {
        return member ? events::Person{member->name, member->isPlayer} : events::Person{};
    }

    // Fills the card from the top down, with y as its height so far, and returns that height for
    // what follows.
    double story(Group& content, double width, const events::BandEventDef::Wording& event,
                 const std::optional<model::BandMember>& member, const std::optional<model::BandMember>& second) {
        constexpr double FACE = 92;
        Ref<Group> card = content.add<Group>();
        double y = INSET;
        if (member || second) {
            bool both = member && second;
            auto face = [&](const std::optional<model::BandMember>& whose, double x) {
                if (whose)
                    look::face(card, db(), who(), whose->name, whose->sex, whose->isPlayer, x, y + FACE / 2, FACE);
            };
            // Two faces stand 0.58 of a face to either side of the middle: centres about 107 apart
            // for a width of 92, so some 15 lie between them. One alone is centred, whichever of
            // the two it is.
            face(member, width / 2 - (both ? FACE * 0.58 : 0));
            face(second, width / 2 + (both ? FACE * 0.58 : 0));
            // Moved on after both faces, because the lambda reads y by reference and they must
            // share a row.
            y += FACE + 14;
        }
        kit::label(card, event.title, width / 2, y + 10,
                   {.font = font::black, .size = 20, .centred = true, .fit = width - 2 * INSET});
        y += 30;
        Ref<Label> text = kit::label(card, events::text(event, person(member), person(second)), width / 2, y,
                                     {.size = 15,
                                      .color = color::label.withAlpha(0.85),
                                      .width = width - 2 * INSET,
                                      .align = Align::CENTER,
                                      .anchorX = 0.5});
        // The wrapped text decides the height, so it has to be laid out before it can be measured.
        y += text->height() + INSET;
        // The background comes last, when the height is known, and is then sent behind the faces
        // and texts it would otherwise cover.
        kit::surface(card, 0, 0, width, y, {.paint = color::surfaceRaised})->toBack();
        return y;
    }

    // `effects` is what to show, as adjusted by `draw`; `number` picks the colour and is what a
    // tap sends.
    double answerCard(Group& content, double y, double width, const std::string& label,
                      const events::BandEffects& effects, int number) {
        constexpr double HEIGHT = 68;
        Ref<Rect> ground = kit::surface(content, 0, y, width, HEIGHT,
                                        {.paint = number == 1 ? page::accent::blue : page::accent::purple});
        kit::label(content, label, width / 2, y + 25,
                   {.font = font::black, .size = 16, .centred = true, .fit = width - 2 * INSET});
        kit::label(content, events::describe(effects), width / 2, y + 47,
                   {.font = font::semi, .size = 11, .centred = true, .fit = width - 2 * INSET});
        kit::onTap(ground, [this, number] {
            Outcome outcome = store::resolve(db(), who(), number);
            // A refusal is shown here and the page stays open for another try. Success leaves for
            // the band's page, which is handed the message as a toast.
            if (!outcome) return answer(outcome);
            leaveTo("band", {{"toast", outcome.message}});
        });
        return y + HEIGHT + page::GAP;
    }
};

// The banner on the band's page opens this one by that name.
const scenes::Entry<BandEvent> entry("band_event");

} // namespace
} // namespace game::band
