// STUDIO & CATALOG: the gear, the publishing deal, and what every delivered production still earns.
#include "business/producer_career/store.h"
#include "business/sidecareer/look.h"
#include "career/era.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::producer_career {

using functions::dollars;

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace look = sidecareer::look;

class ProducerStudio : public Scene {
    store::CareerRecord career;
    career::Record me;
    std::vector<store::CatalogEntry> entries;

    void create(const Params&) override {
        career = store::read(db(), who());
        me = career::record(db(), who());
        entries = store::catalog(db(), who());
        page::backdrop(view());
        double top = page::header(view(), "STUDIO & CATALOG",
                                  {.onBack = [this] { leaveTo("producercareer"); }, .cash = me.cash});
        // A long career has produced hundreds: what is further down is drawn when it comes into view.
        constexpr double ROW = 68;
        double head = 0;
        Ref<ScrollView> list =
            page::scroll(view(), top, [&](Group& content, double width) { return head = studio(content, width); });
        double width = list->width() - 2 * page::MARGIN;
        if (!entries.empty())
            list->rows(
                entries.size(), ROW,
                [this, width](Group& row, size_t i) { recording(row, width, entries[entries.size() - 1 - i]); },
                head);
        else
            page::ornament(view(), top + head, "images/cassette.png", page::accent::gold);
        functions::mask(view());
    }

    int64_t royalty(const store::CatalogEntry& entry) const {
        return store::payout(me.level, double(model::royalty(entry, career)));
    }

    double studio(Group& content, double width) {
        const catalog::Gear& gear = model::gear(career.studioTier);
        bool free = career.running() && !me.jailed(),
             tape = career.studioTier == 0 && era::store::isAnalog(db(), who());
        double y = look::card(
            content, 0, width,
            {.sign = look::thing("images/headphones.png"),
             .title = (tape ? "TAPE RIG" : engine::utf8::upper(i18n::tr(std::string(gear.name)))) +
                      (career.deal ? " · PUBLISHING DEAL" : ""),
             .titleColor = look::ACCENT,
             .titleSize = 20,
             .lines = {{career.deal ? "Your catalog is published under a deal."
                                    : "A bigger studio polishes every production."},
                       {.text = "Gear quality bonus", .value = "+" + functions::fixed(gear.quality, 1) + " of 10"},
                       {.text = "Weekly upkeep", .value = dollars(model::weeklyUpkeep(career))},
                       {career.deal ? "The deal pays 1.5x royalties; fees grow 25%"
                                    : "Each tier lifts what you deliver"}}});
        if (career.studioTier + 1 < int(catalog::GEAR.size())) {
            const catalog::Gear& next = model::gear(career.studioTier + 1);
            y = look::button(content, y, width,
                             {.label = career.active ? "UPGRADE · " + dollars(next.cost) + " · " +
                                                           engine::utf8::upper(i18n::tr(std::string(next.name)))
                                                     : "ENROL FIRST",
                              .disabled = !free || me.cash < next.cost,
                              .onTap = [this] { answer(store::buyGear(db(), who())); }});
        }
        if (!career.deal) {
            bool known = career.xp >= catalog::SUPER_PRODUCER, rich = me.cash >= catalog::DEAL_COST;
            y = look::button(content, y, width,
                             {.label = !known ? "UNLOCK AT SUPER PRODUCER · 1500 XP"
                                       : rich ? "SIGN THE PUBLISHING DEAL · " + dollars(catalog::DEAL_COST)
                                              : "NEED " + dollars(catalog::DEAL_COST),
                              .paint = color::purple,
                              .disabled = !free || !known || !rich,
                              .onTap = [this] { answer(store::claimDeal(db(), who())); }});
        }
        y = look::text(
            content, y, width,
            "Every delivered production pays royalties each week; it fades to half after 12 weeks out. A label "
            "can buy one outright when the offer comes.");
        if (entries.empty()) return y;
        int64_t sum = 0;
        for (const store::CatalogEntry& entry : entries) sum += royalty(entry);
        return page::sectionHeader(content, y, "CATALOG · " + dollars(sum) + " A WEEK");
    }

    void recording(Group& content, double width, const store::CatalogEntry& entry) {
        constexpr double HEIGHT = 60, INSET = 16;
        kit::surface(content, 0, 0, width, HEIGHT, {.paint = color::surfaceRaised});
        Ref<Label> pay = kit::label(content, dollars(royalty(entry)) + "/wk", width - INSET, 21,
                                    {.font = font::black,
                                     .size = 14,
                                     .color = entry.boost ? look::ACCENT : color::textDim,
                                     .anchorX = 1,
                                     .anchorY = 0.5});
        Ref<Label> quality =
            kit::label(content, "quality " + functions::fixed(entry.quality, 1), width - INSET, 41,
                       {.font = font::semi, .size = 12, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        double room = width - 2 * INSET - std::max(pay->width(), quality->width()) - 10;
        kit::label(content, entry.name + " · " + entry.type + (entry.boost ? " · PUBLISHING HELD" : ""), INSET, 21,
                   {.font = font::black, .size = 14, .anchorY = 0.5, .fit = room});
        kit::label(content, i18n::format("For #", entry.artist) + " · " + entry.genre, INSET, 41,
                   {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5, .fit = room});
    }
};

const scenes::Entry<ProducerStudio> entry("producerstudio");

} // namespace
} // namespace game::producer_career
