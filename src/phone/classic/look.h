// The screens of the older apps, and what they share.
#pragma once

#include "career/record.h"
#include "phone/classic/store.h"
#include "ui/kit.h"
#include "ui/scene.h"

namespace game::classic {

// The scene of a platform draws one of these while the posting engine sleeps.
void photos(Scene&, const Params&);
void tweets(Scene&, const Params&);
void videos(Scene&, const Params&);
void channel(Scene&, const Params&);

namespace look {

std::string date(int week, int year); // "Sept 09"

// The round "+" at the header's right; it does nothing for the dead.
void plus(Scene&, Color, double right, ui::kit::Handler onTap);
// A card with the player's picture, name and handle, and figures over their words below.
struct Figure {
    std::string value, what;
};
double profile(Scene&, Group& parent, double width, Platform, int64_t verifiedFrom, int64_t followers,
               const std::vector<Figure>& figures);
void viral(Group& parent, double right, double y); // a mark
// A bin, once something was tapped; a tap on it deletes the post.
void bin(Scene&, Group& parent, double right, double y, Platform, int64_t post);

// The field for a post's words, in place of the list.
struct Words {
    const char* placeholder;
    size_t least, most; // bytes
    store::Posted (*post)(db::Connection&, int who, const std::string& text);
};
void write(Scene&, double top, const Words&);

} // namespace look
} // namespace game::classic
