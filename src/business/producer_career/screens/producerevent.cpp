// CAREER DECISION: what has come up, and two ways to deal with it.
#include "business/producer_career/store.h"
#include "business/sidecareer/look.h"
#include "career/record.h"
#include "core/functions.h"
#include "ui/icons.h"
#include "ui/listscene.h"

namespace game::producer_career {

namespace {

using namespace ui;
namespace color = theme::color;
namespace look = sidecareer::look;

class ProducerEvent : public ListScene {
    career::Record me;

    Header header() override {
        me = career::record(db(), who());
        return {"CAREER DECISION", {.onBack = [this] { leaveTo("producercareer"); }, .cash = me.cash}};
    }

    double draw(Group& content, double width) override {
        const catalog::Event* event = store::currentEvent(db(), who());
        if (!event)
            return page::blank(content, width, 0, "There is no unresolved decision.", icons::get("producer"),
                               page::accent::gold);
        if (me.jail == 1) return look::text(content, 0, width, "This decision will wait until you are back.");
        double y = page::banner(content, 0, width,
                                {.title = std::string(event->name),
                                 .text = std::string(event->text),
                                 .picture = "images/headphones.png",
                                 .tint = look::ACCENT});
        for (const catalog::Choice& choice : event->choices) {
            std::string cost = choice.cost > 0 ? " · $" + functions::comma(choice.cost) : "";
            y = look::card(content, y, width,
                           {.lines = {{std::string(choice.detail)}},
                            .buttons = {{.label = std::string(choice.label) + cost,
                                         .disabled = choice.cost > me.cash,
                                         .onTap = [this, &choice] { choose(choice.id); }}}});
        }
        return y;
    }

    void choose(std::string_view choice) {
        Outcome outcome = store::resolveEvent(db(), who(), choice);
        outcome ? leaveTo("producercareer") : answer(outcome);
    }
};

const scenes::Entry<ProducerEvent> entry("producerevent");

} // namespace
} // namespace game::producer_career
