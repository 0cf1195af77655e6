// The four tabs of the love page. Each draws itself below `y` and answers where it ends; whatever is tapped goes
// through the page, which is drawn anew with the answer.
#pragma once

#include "character/relationship/artists/store.h"
#include "character/relationship/dating/store.h"
#include "character/relationship/health/store.h"
#include "character/relationship/look.h"
#include "core/numbers.h"
#include "ui/scene.h"

#include <functional>

namespace game::relationship::tabs {

struct Page {
    Scene& scene;
    const store::LoveView& love;
    std::function<void(const Outcome&)> answer;         // after something was done or refused
    std::function<void(const std::string& why)> refuse; // why it can't be done now
    std::function<void()> redraw;
    size_t& card;                                // of the dating deck
    std::string& people;                         // in that deck
    bool& slide;                                 // the next card comes in from the side
    double& deck;                                // where the cards lie
    double& matches;                             // and those who answered
    std::function<void(const Outcome&)> browsed; // new cards are looked at, wherever the tap was
    db::Connection& db() const { return scene.db(); }
    int who() const { return scene.who(); }
};

double love(const Page&, Group& content, double y, double width);
double dating(const Page&, Group& content, double y, double width);
double health(const Page&, Group& content, double y, double width);
double artists(const Page&, Group& content, double y, double width);

inline std::string money(int64_t amount) { return functions::dollars(double(amount)); }

// A heading; its rules open at a tap on the "i" at its end. Answers the y below it.
double section(const Page&, Group& content, double y, double width, const std::string& heading,
               const std::string& rules);
// A card behind what was drawn into a group of its own; the y below it.
double card(Ref<Group> inside, double width, double height, const Paint& ground = look::palette::panel);
// A wrapped text; the y below it.
double paragraph(Group& parent, double x, double y, double width, const std::string& text,
                 Color color = look::palette::muted, Align align = Align(0));

} // namespace game::relationship::tabs
