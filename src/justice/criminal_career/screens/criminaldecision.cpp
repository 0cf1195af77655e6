// CAREER DECISION: what has come up, and two ways to deal with it.
#include "justice/criminal_career/look.h"
#include "ui/icons.h"
#include "ui/listscene.h"

namespace game::criminal_career {

namespace {

using namespace ui;

class CriminalDecision : public ListScene {
    career::Record me;

    Header header() override {
        me = career::record(db(), who());
        bool open = store::currentEvent(db(), who());
        return {"CAREER DECISION",
                {.onBack = [this] { goBack("criminalcareer"); }, .cash = me.cash},
                open ? "images/safe.png" : "",
                page::accent::pink};
    }

    double draw(Group& content, double width) override {
        const catalog::Event* event = store::currentEvent(db(), who());
        if (!event)
            return page::blank(content, width, 0, "There is no unresolved decision.", icons::get("crime"),
                               page::accent::pink);
        if (me.jailed()) return look::text(content, 0, width, "This decision will wait until your release.");
        double y = page::banner(content, 0, width,
                                {.title = std::string(event->name),
                                 .text = std::string(event->text),
                                 .picture = "images/a4.png",
                                 .tint = look::ACCENT,
                                 .titleColor = look::ACCENT});
        for (const catalog::Choice& choice : event->choices)
            y = look::card(content, y, width,
                           {.lines = {{std::string(choice.detail)}},
                            .buttons = {{.label = std::string(choice.label),
                                         .disabled = choice.cost > me.cash,
                                         .onTap = [this, &choice] { choose(choice.id); }}}});
        return y;
    }

    void choose(std::string_view choice) {
        Outcome outcome = store::resolveEvent(db(), who(), choice);
        outcome ? leaveTo("criminalcareer") : answer(outcome);
    }
};

const scenes::Entry<CriminalDecision> entry("criminaldecision");

} // namespace
} // namespace game::criminal_career
