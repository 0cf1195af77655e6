// The scene of a platform's app: as it is while the posting engine is awake, and as it was before.
//
//     class TicTok : public PlatformScene {
//         void draw(const Params& params) override { ... }
//         void older(const Params& params) override { classic::videos(*this, params); }
//     };
#pragma once

#include "career/record.h"
#include "phone/social2/view.h"
#include "ui/avatar.h"
#include "ui/profile_editor.h"

namespace game::social2 {

class PlatformScene : public Scene {
protected:
    virtual void draw(const Params& params) = 0;
    virtual void older(const Params& params) = 0;

    void back() { leaveTo("socialmedia"); }
    void turnTo(int tab); // another tab, from its top
    // The sheet for name, bio and pictures on this app; `tab` shows them afterwards.
    void editProfile(Platform, const Value& tab, ui::profile_editor::Options look, const std::string& saved);

    Ref<ScrollView> list(Group& parent, double top, double reserve = 0); // as wide as the screen
    // The player before the camera, for posts without a picture: as high as asked, from the lower edge at `baseY`
    // up.
    void performer(Group& parent, double x, double baseY, double height, bool mirrored);
    bool hasPerformer();

    std::string portrait(Platform) const; // the file of the player's picture there, or of none
    // What a post shows: its picture, or a ground for its words.
    Paint still(const store::Post&, const Gradient& ground) const;
    static bool pictured(const Paint& still);
    static void words(Group& parent, const std::string& text, double x, double y, double width, double height);
    // Tiles in three columns from `top` on, of this height by width.
    using Tile = std::function<void(Group& row, size_t index, double x, double width, double height)>;
    static double grid(ScrollView& list, double top, double aspect, size_t count, Tile); // y of what follows

private:
    std::optional<std::optional<ui::avatar::AvatarLook>> figure; // looked up when it is first needed
    void create(const Params& params) override;
};

} // namespace game::social2
