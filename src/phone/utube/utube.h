// The channel on UTube: one screen with four tabs. Each tab draws itself in a file of its own.
#pragma once

#include "engine/touch.h"
#include "phone/social2/platform.h"
#include "phone/utube/analytics.h"
#include "ui/kit.h"

namespace game::utube {

using namespace game::ui;
using engine::BLACK;
using engine::WHITE;
using kit::label;
using kit::rect;
namespace color = theme::color;
namespace font = theme::font;
namespace model = social2::model;
namespace store = social2::store;
namespace view = social2::view;
using analytics::Metric;

inline constexpr Color RED{1, 0, 0}, INK{0.06, 0.06, 0.06}, CARD{0.15, 0.15, 0.15}, MUTED{0.67, 0.67, 0.67},
    GOLD{0.96, 0.78, 0.18};
enum Tab { HOME = 1, VIDEOS, SHORTS, ANALYTICS };

std::string count(int64_t n);                                       // "1.2K"
Ref<Label> fitted(Ref<Label> label, double width, double smallest); // smaller, then cut
Ref<Label> two(Ref<Label> label);                                   // at most two lines

class UTube : public social2::PlatformScene {
    theme::ScreenRect screen;
    double left = 0, width = 0, top = 0; // of the content
    career::Record me;
    store::SocialAccount account;
    std::string channel, picture;

    int tab = HOME;
    bool popular = false; // uploads by their views
    int period = 12;      // weeks of the figures
    Metric metric = Metric::VIEWS;
    Ref<Group> pages; // the current tab's list, and the one that is leaving
    Ref<ScrollView> list;
    Ref<Rect> bar;
    std::vector<Ref<Label>> tabs;

    // ---- the frame
    void draw(const Params& params) override;
    void older(const Params& params) override;
    void header();
    void turn(int to);
    void show(bool slides = false); // draws the current tab's content, in place of what stood there
    void upload();
    void edit();
    Params here() const { return {{"tab", tab}, {"edit", {}}}; }

    // ---- pieces of all tabs
    double section(Group& parent, const std::string& text, double y);
    double nothing(Group& parent, double y, const std::string& icon, const std::string& text, bool uploads = false);
    void button(Group& parent, double x, double y, double w, const std::string& text, Color ground, Color ink,
                kit::Handler onTap, const std::string& icon = "");
    // Some tiles side by side: a value over what it is.
    double tiles(Group& parent, double y, double w,
                 const std::vector<std::pair<std::string, std::string>>& figures);
    Ref<Rect> thumbnail(Group& parent, const store::Post& post, double x, double y, double w, double h,
                        double radius = 10);
    std::string about(const store::Post& post) const;
    static std::string kindOf(const store::Post& post);
    auto opens(const store::Post& post) {
        return [this, post] { details(post); };
    }
    // An upload, a music video or a place in the chart: the picture, and up to three lines beside it.
    static constexpr double ROW = 84, PICTURE = 150, ROW_GAP = 12;
    void lines(Group& parent, double y, const std::string& title, const std::string& second,
               const std::string& third);
    void videoStill(Group& parent, double y, const std::string& file);
    void details(const store::Post& post);
    void progress(Group& parent, double y, double w, double part, double time, double delay);

    // ---- the tabs; each answers its height
    double home(Group& content);
    double milestone(Group& content, double y);
    double latest(Group& content, double y);

    double videos(Group& content);
    double chips(Group& content, double y, const std::vector<std::string>& names, size_t chosen,
                 std::function<void(size_t)> onSelect);
    double shorts(Group& content);

    double figures(Group& content);
    static constexpr int PERIODS[] = {4, 12, 48};
    struct Column {
        Metric metric;
        const char* name;
        Color color;
        const char* sign;
    };
    static constexpr Column COLUMNS[] = {{Metric::VIEWS, "Views", {0.24, 0.65, 1}, ""},
                                         {Metric::SUBSCRIBERS, "Subscribers", {0.3, 0.85, 0.5}, "+"},
                                         {Metric::REVENUE, "Revenue", {1, 0.78, 0.25}, "$"}};
    static std::string weeksAgo(size_t weeks);
    static std::pair<std::string, Color> changeText(const analytics::Figures& figures);
    double chart(Group& content, double y, const std::vector<store::Week>& history);
    double topContent(Group& content, double y);
};

} // namespace game::utube
