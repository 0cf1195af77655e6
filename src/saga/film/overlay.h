// A phone that a film holds up before its picture: counters that run, messages, hearts, and banners of its own.
#pragma once

#include "engine/display.h"
#include "ui/theme.h"

#include <string>
#include <vector>

namespace game::saga::film {

using ui::theme::ScreenRect;

class PhoneOverlay {
public:
    PhoneOverlay(Group& parent, const ScreenRect& screen, double bar); // below a bar of that height
    void show(const std::string& app);
    void hide() { visible_ = false; }
    void counter(const std::string& label, double to, double seconds, const double* from = nullptr);
    void msg(const std::string& who, const std::string& text, bool mine);
    void hearts(int count);
    void notify(const std::string& title, const std::string& body);
    void update(double seconds);
    void clear(); // at once

    static std::string grouped(double number); // "1 234 567"

private:
    struct Counter {
        std::string label;
        Ref<engine::Label> number;
        double value = 0, from = 0, to = 0, t = 0, dur = 0;
    };
    struct Bubble {
        Ref<Group> group;
        double height, age = 0, target = 0;
    };
    struct Heart {
        Ref<Group> group;
        double age, speed, sway;
    };
    struct Banner {
        Ref<Group> group;
        double age = 0;
    };
    void layOut();

    const ScreenRect screen_;
    const double width_, height_, left_, top_;
    Ref<Group> device_, content_, banners_;
    Ref<engine::Label> app_;
    bool visible_ = false;
    double slide_ = 0;
    std::vector<Counter> counters_;
    std::vector<Bubble> bubbles_;
    std::vector<Heart> hearts_;
    std::vector<Banner> shown_;
};

} // namespace game::saga::film
