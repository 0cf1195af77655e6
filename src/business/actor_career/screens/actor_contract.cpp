// THE OFFER: its terms, and how much further they would go.
#include "business/actor_career/look.h"
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "ui/listscene.h"

#include <cmath>

namespace game::actor_career {

namespace {

using namespace ui;
namespace color = theme::color;

class ActorContract : public ListScene {
    std::optional<store::Audition> offer;

    Header header() override {
        offer = store::audition(db(), who(), int(params()["slot"].whole()));
        return {"THE OFFER", {.onBack = [this] { leaveTo("actor_auditions"); }}};
    }

    double draw(Group& content, double width) override {
        if (!offer || offer->stage != "offer") {
            double y =
                look::text(content, 0, width, offer && !offer->note.empty() ? offer->note : "This offer is gone.");
            return look::button(content, y, width,
                                {.label = "BACK TO THE BOARD", .onTap = [this] { leaveTo("actor_auditions"); }});
        }
        const catalog::Type& type = model::type(offer->type);
        double y =
            look::card(content, 0, width,
                       {.chips = {{look::kind(type)}, {offer->size + " ROLE", look::RED}},
                        .sign = look::poster(offer->title, offer->genre),
                        .signHigh = look::POSTER,
                        .title = offer->title,
                        .titleSize = 22,
                        .lines = {{offer->maker + " · directed by " + offer->director},
                                  {look::genre(offer->genre) + " · " + i18n::format("with #", offer->costar)},
                                  look::deadline(*offer, career::record(db(), who()).abs())}});
        y = page::sectionHeader(content, y, "THE TERMS");
        store::CareerRecord career = store::read(db(), who());
        const catalog::Agent& agent = model::agent(career.agent);
        y = look::card(content, y, width, {.lines = terms(agent)});

        std::string clash = clashes();
        if (!clash.empty()) y = look::text(content, y, width, clash, color::bad);
        int slot = offer->slot;
        y = look::button(
            content, y, width,
            {.label = "ACCEPT AND SIGN", .paint = color::good, .disabled = !clash.empty(), .onTap = [this, slot] {
                 sign(slot);
             }});
        y = look::button(content, y, width,
                         {.label = "PUSH FOR MORE · " +
                                   std::to_string(model::walkChance(offer->pushes, agent.tier, career.reputation)) +
                                   "% THEY WALK",
                          .paint = look::ACCENT,
                          .onTap = [this, slot] { answer(store::push(db(), who(), slot)); }});
        y = look::button(content, y, width,
                         {.label = "DECLINE",
                          .paint = color::disabled,
                          .onTap =
                              [this, slot] {
                                  store::decline(db(), who(), slot);
                                  leaveTo("actor_auditions");
                              },
                          .twice = true});
        if (offer->pushes > 0)
            y = look::text(content, y, width,
                           "You pushed " + look::counted(offer->pushes, "time") +
                               ". A better agent lowers the risk.");
        return y;
    }

    std::vector<look::Line> terms(const catalog::Agent& agent) const {
        const store::Audition& o = *offer;
        std::vector<look::Line> lines;
        auto add = [&](const std::string& name, const std::string& value) {
            lines.push_back({.text = name, .value = value});
        };
        double total = double(o.kind == "tv" ? o.perEpisode * o.episodes : o.fee);
        if (o.kind == "tv") {
            add("Season", std::to_string(o.season));
            add("Pay per episode", look::money(double(o.perEpisode)));
            add("Episodes this season", std::to_string(o.episodes));
            add("Recording", look::RECORDING(o.weeks));
            add("More seasons", o.options > 0 ? std::to_string(o.options) + " (the network decides)"
                                              : std::string(look::NO_SEASONS));
            add("Exclusivity", o.exclusive ? "No other series" : "No");
            add("Paid", "On every episode recorded");
        } else {
            add(o.kind == "ad" ? "Fee" : "Fee (half now, half at the wrap)", look::money(total));
            if (o.kind == "film")
                add("Box office",
                    o.backend > 0 ? std::to_string(o.backend) + "%, every week" : std::string(look::NO_SHARE));
            add("Shoot", look::counted(o.weeks, "week") + " · " +
                             look::counted(model::scenesPerWeek(o.kind, o.size), "scene") + " a week");
            if (o.kind == "film") add("Release", std::to_string(catalog::POST_WEEKS) + " weeks after the wrap");
        }
        add("Agent's commission",
            agent.tier == 0 ? "None (no agent)" : std::to_string(int(std::lround(agent.commission * 100))) + "%");
        add("You keep", look::money(total * (1 - agent.commission)) + (o.backend > 0 ? " + box office" : ""));
        return lines;
    }

    std::string clashes() {
        if (auto series = store::exclusive(db(), who());
            series && offer->kind == "tv" && series->title != offer->title)
            return "Your contract with " + series->title + " is exclusive.";
        if (auto shoot = store::onSet(db(), who()); shoot && offer->kind != "ad")
            return "You are on set for " + shoot->title +
                   (shoot->wrapsThisWeek() ? " - shoot its last scenes this week, then sign."
                                           : " - the schedules clash until it wraps.");
        return "";
    }

    void sign(int slot) {
        store::Signed done = store::accept(db(), who(), slot);
        done ? leaveTo("actor_set", {{"id", done.contract}}) : answer(done);
    }
};

const scenes::Entry<ActorContract> entry("actor_contract",
                                         "SELECT slot FROM actor_audition ORDER BY stage = 'offer' DESC");

} // namespace
} // namespace game::actor_career
