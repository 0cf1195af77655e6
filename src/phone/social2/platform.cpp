#include "phone/social2/platform.h"

#include "engine/shapes.h"
#include "engine/text.h"
#include "phone/social/profile.h"
#include "ui/kit.h"
#include "ui/page.h"

namespace game::social2 {

using namespace game::ui;
namespace profile = social::profile;

void PlatformScene::create(const Params& params) {
    if (store::active(db(), who()))
        draw(params);
    else
        older(params);
    functions::mask(view());
    if (std::string toast = params["toast"].text(); !toast.empty()) kit::toast(view(), toast, kit::Kind::GOOD);
}

void PlatformScene::turnTo(int tab) { leaveTo("refresh", {{"scene", name()}, {"params2", Params{{"tab", tab}}}}); }

void PlatformScene::editProfile(const std::string& app, int tab, profile_editor::Options look,
                                const std::string& saved) {
    std::string artist = career::record(db(), who()).name;
    const Params& draft = params()["draft"].record();
    bool again = params()["edit"].truth();
    look.picture = profile::picture(app, who());
    look.banner = profile::banner(app, who());
    look.bioMax = profile::bioMax(app);
    look.name = again ? draft["name"].text() : profile::name(db(), who(), app, artist);
    look.bio = again ? draft["bio"].text() : profile::get(db(), who(), app).bio;
    look.namePlaceholder = artist;
    look.onSave = [=, this](const std::string& name, const std::string& bio) {
        profile::set(db(), who(), app, name, bio);
        answer(done(saved), {{"tab", tab}, {"edit", {}}});
    };
    look.onReopen = [=, this](const profile_editor::Draft& draft) {
        reload({{"tab", tab}, {"edit", true}, {"draft", Params{{"name", draft.name}, {"bio", draft.bio}}}});
    };
    look.onClose = [=, this] { reload({{"edit", {}}}); };
    profile_editor::open(view(), look);
}

bool PlatformScene::hasPerformer() {
    if (!figure) figure = avatar::load(db(), who());
    return figure->has_value();
}

void PlatformScene::performer(Group& parent, double x, double baseY, double height, bool mirrored) {
    if (!hasPerformer()) return;
    Ref<Group> stage = parent.add<Group>();
    stage->x = x;
    stage->y = baseY;
    stage->xScale = mirrored ? -1 : 1;
    stage->takesTouches = false;
    avatar::draw(stage, **figure,
                 {.scale = avatar::readyScale(height / avatar::CANVAS_HEIGHT),
                  .sex = career::record(db(), who()).sex,
                  .shadow = false});
}

} // namespace game::social2
