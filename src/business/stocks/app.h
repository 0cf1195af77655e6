// Vevedizir, the broker's app: one screen, whose tabs are drawn by files of their own.
#pragma once

#include "business/stocks/look.h"
#include "ui/scene.h"

namespace game::online::market {
struct LiveCompany;
}

namespace game::stocks {

namespace online {
struct LiveSnapshot;
} // namespace online

class Vevedizir : public Scene {
    void create(const Params& params) override;

    double home(Group& content, double width);
    double markets(Group& content, double width);
    double activity(Group& content, double width);
    double live(Group& content, double width);
    void noMarket(Group& page, double width, const std::string& why);
    void liveMarket(Group& page, double width, const online::LiveSnapshot& market);
    double companyRow(Group& page, double y, double width, const game::online::market::LiveCompany& company,
                      const std::string& value, const std::string& more);

    void show(const std::string& ticker);                     // its own page, and back to this place
    void enter(const std::string& scene, Params params = {}); // which comes back to this tab
    // A way on with a title and what is behind it.
    double card(Group& content, double y, double width, const std::string& title, const std::string& text,
                Color accent, ui::kit::Handler onTap = {});
    Ref<Rect> rowArea(Group& content, double y, double width, double height, const std::string& ticker);
};

} // namespace game::stocks
