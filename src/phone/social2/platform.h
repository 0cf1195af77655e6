// The scene of a platform's app. It draws the app while there is an internet, and a page that says so before.
//
//     class TicTok : public PlatformScene {
//         void draw(const Params& params) override { ... }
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

    void back() { leaveTo("socialmedia"); }
    void turnTo(int tab); // another tab, from its top
    // The sheet for name, bio and pictures on this app; `tab` shows them afterwards.
    void editProfile(const std::string& app, int tab, ui::profile_editor::Options look, const std::string& saved);

    // The player before the camera, for posts without a picture: as high as asked, from the lower edge at `baseY`
    // up.
    void performer(Group& parent, double x, double baseY, double height, bool mirrored);
    bool hasPerformer();

private:
    std::optional<std::optional<ui::avatar::AvatarLook>> figure; // looked up when it is first needed
    void create(const Params& params) override;
    void wait();
};

} // namespace game::social2
