// A main screen behind the dock: date, cash and energy on top, one list, and the tabs below.
//
//     class Projects : public frame::TabScene {
//         double draw(Group& content, double width) override { ... return height; }
//     };
#pragma once

#include "career/record.h"
#include "core/db/connection.h"
#include "core/time/months.h"
#include "ui/chrome.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::frame {

inline ui::chrome::TopBar topBar(Group& view, const career::Record& me) {
    return ui::chrome::topBar(view, {.cash = double(me.cash),
                                     .energy = double(me.energy),
                                     .monthText = time::month(me.week),
                                     .yearText = std::to_string(me.year)});
}

class TabScene : public Scene {
protected:
    career::Record me;
    virtual double draw(Group& content, double width) = 0; // answers the height

    // What each of the blocks may grow by, up to `most`, to fill a long screen; `usual` is their height together.
    double spare(double usual, int blocks, double most) const {
        return std::clamp((ui::chrome::dockTop() - 2 * ui::page::GAP - top - usual) / blocks, 0.0, most);
    }

private:
    double top = 0; // of the list

    void create(const Params& params) final {
        using namespace ui;
        page::backdrop(view());
        me = career::record(db(), who());
        top = topBar(view(), me).contentTop + 4;
        page::scroll(
            view(), top, [this](Group& content, double width) { return draw(content, width); },
            theme::screen().bottom - chrome::dockTop() + page::GAP);
        chrome::dock(view(), name(), [this](const std::string& tab) { leaveTo(tab); });
        if (std::string text = params["toast"].text(); !text.empty()) kit::toast(view(), text);
        functions::mask(view());
    }
};

} // namespace game::frame
