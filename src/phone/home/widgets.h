// The cards on the phone's home screen: who follows the artist, and two that the player chooses.
#pragma once

#include "phone/home/store.h"
#include "ui/iphone/phone.h"

#include <array>

namespace game::phone::home {

struct WidgetKind {
    const char *key, *label, *title;
    Color tint;
};
inline constexpr std::array<WidgetKind, 5> WIDGETS{
    {{"nextweek", "Next week", "NEXT WEEK", {1, 0.62, 0.3}},
     {"nowplaying", "Now playing", "NOW PLAYING", {0.12, 0.84, 0.38}},
     {"money", "Money", "MONEY", {1, 0.8, 0.3}},
     {"audience", "Audience", "AUDIENCE", {0.88, 0.25, 0.52}},
     {"popularity", "Popularity", "POPULARITY", {0.98, 0.36, 0.36}}}};

class Widgets {
public:
    Widgets(ui::iphone::PhoneDevice& phone, const store::Figures& figures, std::function<void()> openMusic,
            std::function<void()> openStocks);

    struct Place {
        int page = 1;
        double top = 0, height = 0;
    };
    void summary();
    void draw(const Place& place);
    void choose(); // opens the sheet with all kinds

    static constexpr double SUMMARY_TOP = 54, SUMMARY_HEIGHT = 112, MARGIN = 12;

private:
    using Card = void (Widgets::*)(Group& card, double w, double h, const WidgetKind& kind);
    void nextWeek(Group& card, double w, double h, const WidgetKind& kind);
    void nowPlaying(Group& card, double w, double h, const WidgetKind& kind);
    void money(Group& card, double w, double h, const WidgetKind& kind);
    void audience(Group& card, double w, double h, const WidgetKind& kind);
    void popularity(Group& card, double w, double h, const WidgetKind& kind);
    void onTap(Group& card, double w, double h, std::function<void()> act);
    void drawChoices(Group& panel);

    ui::iphone::PhoneDevice& phone_;
    const store::Figures& figures_;
    const std::function<void()> openMusic_, openStocks_;
    Place place_;
    std::vector<Ref<Group>> cards_;
    Ref<Group> sheet_;
};

} // namespace game::phone::home
