// A panel that comes up from the screen's bottom over whatever is there. A tap beside it closes it.
//
//     sheet::Sheet sheet = sheet::open(view(), 240, SKIN.PANEL);
//     kit::onTap(row, sheet.then([=] { report(post); }));
#pragma once

#include "ui/kit.h"

namespace game::ui::sheet {

struct Sheet {
    Ref<Group> group, panel; // the panel's y counts from its upper edge
    Ref<Rect> veil;
    void close() const;
    kit::Handler then(kit::Handler handler) const; // closes first
    void onLeave(kit::Handler handler) const;      // in place of closing, after a tap beside it or the back key
};
Sheet open(Group& parent, double height, Color ground);

} // namespace game::ui::sheet
