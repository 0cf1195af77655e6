// AGENT: who opens doors, and what they take for it.
#include "business/actor_career/look.h"
#include "career/era.h"
#include "career/record.h"
#include "ui/listscene.h"

#include <cmath>

namespace game::actor_career {

namespace {

using namespace ui;
namespace color = theme::color;

class ActorAgent : public ListScene {
    career::Record me;

    Header header() override {
        me = career::record(db(), who());
        return {"AGENT", {.onBack = [this] { leaveTo("actorcareer"); }, .cash = me.cash}};
    }

    std::string note(const catalog::Agent& agent) {
        constexpr int SERIES = 2; // tier whose series stream once there is an internet
        if (agent.tier == SERIES && era::store::isAnalog(db(), who()))
            return "A real talent agency: drama series, better odds, safer deals.";
        return std::string(agent.note);
    }

    double draw(Group& content, double width) override {
        store::CareerRecord career = store::read(db(), who());
        double y =
            look::text(content, 0, width,
                       "An agent gets you into rooms you can't open alone, raises your odds and asks harder when "
                       "you negotiate. They take a cut of every deal you sign.");
        for (int id = 1; id < int(catalog::AGENTS.size()); id++) {
            const catalog::Agent& agent = model::agent(id);
            bool current = career.agent == id;
            std::string needs =
                agent.minXp > 0 ? "Needs " + std::to_string(agent.minXp) + " XP" : "Signs newcomers";
            look::Button button{.label = "SIGN · " + look::money(agent.fee),
                                .disabled = career.xp < agent.minXp || me.cash < agent.fee,
                                .onTap = [this, id] { answer(store::hireAgent(db(), who(), id)); }};
            if (current) button = {.label = "LEAVE THIS AGENT", .paint = color::gray, .twice = true};
            if (current)
                button.onTap = [this] {
                    store::fireAgent(db(), who());
                    reload();
                };
            y = look::card(
                content, y, width,
                {.chips = {{"TIER " + std::to_string(agent.tier)}},
                 .sign = look::face(std::string(agent.name), 1 + agent.tier % 2),
                 .title = std::string(agent.name),
                 .titleColor = current ? look::ACCENT : color::text,
                 .lines = {{note(agent)},
                           {needs, color::textDim,
                            std::to_string(int(std::lround(agent.commission * 100))) + "% of every deal"}},
                 .buttons = {button}});
        }
        return look::text(content, y, width, "Deals already signed keep the commission they were signed with.");
    }
};

const scenes::Entry<ActorAgent> entry("actor_agent");

} // namespace
} // namespace game::actor_career
