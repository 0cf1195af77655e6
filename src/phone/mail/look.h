// The pieces of the Mail app: senders' pictures, the row of a list that can be swiped, and the bar at the bottom.
#pragma once

#include "phone/mail/model.h"
#include "ui/ios/list.h"

#include <memory>

namespace game::mail::look {

using ui::kit::Handler;

inline constexpr double ROW = 92, TOOLBAR = 46, AVATAR = 40;

void avatar(Group& parent, double x, double y, double size, const std::string& name, Color color); // around (x, y)

// What the player wrote stays as it is in every language.
Ref<Label> asWritten(Group& parent, const std::string& text, double x, double y,
                     const ui::kit::LabelOptions& options);

struct Row {
    std::string from, subject, preview, date;
    std::string face; // whose initials stand beside it
    Color color;
    bool unread = false, flagged = false;
    Handler onOpen, onChanged; // `onChanged`: a side has acted, and its motion is over
    struct Side {
        std::string label, icon;
        Color color;
        Handler act;
    };
    // Under the row, to be seen when it is swiped; none for what the player wrote. The first one is a mark, the
    // second one takes the row away.
    std::optional<std::pair<Side, Side>> sides;
};
// The one row of a list that rests open. Another one that is touched closes it.
using Opened = std::shared_ptr<Handler>;
void row(Group& parent, double width, const Row&, const Opened&);

Ref<Rect> area(Group& parent, double x, double y, double width, Handler onTap, Ref<Object> scaled); // takes taps

// Answers the group to draw on: its y counts from the bar's upper edge.
Ref<Group> toolbar(Group& layer);
double toolbarHeight(); // above the screen's bottom
void tool(Group& toolbar, double x, const std::string& icon, Handler onTap, std::optional<Color> color = {});

} // namespace game::mail::look
