// A phone that a film holds up before its picture: counters that run, messages, hearts, and banners of its own.
#pragma once

#include "engine/shapes.h"
#include "ui/theme.h"

#include <string>
#include <vector>

namespace game::saga::film {

using ui::theme::ScreenRect;

class PhoneOverlay {
public:
    PhoneOverlay(Group& parent, const ScreenRect& screen, double bar); // below a bar of that height
    void makeRoom(bool people);                                        // for their faces: then it is shorter
    void show(const std::string& app, bool clip = false); // a clip of a washing machine that plays a drum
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
        double leaves = 2, age = 0; // when it has been read
    };
    void layOut();

    const ScreenRect screen_;
    const double width_, left_, top_, full_;
    double height_ = 0;
    Ref<Group> device_, content_, banners_, drum_;
    Ref<engine::Rect> frame_, ground_;
    Ref<engine::Label> app_;
    bool visible_ = false;
    double slide_ = 0;
    std::vector<Counter> counters_;
    std::vector<Bubble> bubbles_;
    std::vector<Heart> hearts_;
    std::vector<Banner> shown_;
};

} // namespace game::saga::film
