// CAREER DECISION: what has come up, and two ways to deal with it.
#include "business/producer_career/store.h"
#include "business/sidecareer/look.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "ui/icons.h"
#include "ui/listscene.h"

#include <algorithm>

namespace game::producer_career {

namespace {

using namespace ui;
namespace color = theme::color;
namespace look = sidecareer::look;

class ProducerEvent : public ListScene {
    career::Record me;

    Header header() override {
        me = career::record(db(), who());
        bool open = store::currentEvent(db(), who());
        return {"CAREER DECISION",
                {.onBack = [this] { goBack("producercareer"); }, .cash = me.cash},
                open ? "images/cassette.png" : "",
                page::accent::gold};
    }

    double draw(Group& content, double width) override {
        const catalog::Event* event = store::currentEvent(db(), who());
        if (!event)
            return page::blank(content, width, 0, "There is no unresolved decision.", icons::get("producer"),
                               page::accent::gold);
        if (me.jailed()) return look::text(content, 0, width, "This decision will wait until you are back.");
        std::vector<store::CatalogEntry> made = store::catalog(db(), who());
        const auto& tellings = catalog::TELLINGS[size_t(event - catalog::EVENTS.data())];
        double y = page::banner(content, 0, width,
                                {.title = std::string(event->name),
                                 .text = std::string(tellings[made.size() % tellings.size()]),
                                 .picture = "images/headphones.png",
                                 .tint = look::ACCENT});
        // All but the quarrel with the staff are about the newest production.
        bool about = event != &catalog::EVENTS.back() && !made.empty();
        if (about) y = production(content, y, width, made.back());
        for (const catalog::Choice& choice : event->choices) {
            int64_t amount = choice.cost;
            if (about && choice.id == std::string_view("refund"))
                amount = std::clamp<int64_t>(me.cash, 0, made.back().fee);
            if (about && choice.id == std::string_view("sell"))
                amount = store::outright(me.level, made.back().quality);
            std::string cost = amount > 0 ? " · $" + functions::comma(amount) : "";
            y = look::card(content, y, width,
                           {.lines = {{std::string(choice.detail)}},
                            .buttons = {{.label = std::string(choice.label) + cost,
                                         .disabled = choice.cost > me.cash,
                                         .onTap = [this, &choice] { choose(choice.id); }}}});
        }
        return y;
    }

    double production(Group& content, double y, double width, const store::CatalogEntry& entry) {
        int64_t royalty = store::payout(me.level, double(model::royalty(entry, store::read(db(), who()))));
        return look::card(content, y, width,
                          {.title = entry.name + " · " + entry.type,
                           .lines = {{.text = i18n::format("For #", entry.artist) + " · " + entry.genre,
                                      .value = functions::dollars(double(royalty)) + "/wk"},
                                     {.text = "quality " + functions::fixed(entry.quality, 1)}}});
    }

    void choose(std::string_view choice) {
        Outcome outcome = store::resolveEvent(db(), who(), choice);
        outcome ? leaveTo("producercareer") : answer(outcome);
    }
};

const scenes::Entry<ProducerEvent> entry("producerevent");

} // namespace
} // namespace game::producer_career
