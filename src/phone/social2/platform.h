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
    void editProfile(const std::string& app, int tab, ui::profile_editor::Options look, const std::string& saved);

    // The player before the camera, for posts without a picture: as high as asked, from the lower edge at `baseY`
    // up.
    void performer(Group& parent, double x, double baseY, double height, bool mirrored);
    bool hasPerformer();

private:
    std::optional<std::optional<ui::avatar::AvatarLook>> figure; // looked up when it is first needed
    void create(const Params& params) override;
};

} // namespace game::social2
