#include "phone/social2/platform.h"

#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "phone/social/profile.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>
#include <sstream>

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

void PlatformScene::turnTo(int tab) { Scene::turnTo({{"tab", tab}, {"edit", {}}}); }

void PlatformScene::editProfile(Platform app, const Value& tab, profile_editor::Options look,
                                const std::string& saved) {
    std::string artist = career::record(db(), who()).name;
    const Params& draft = params()["draft"].record();
    bool again = params()["edit"].truth();
    look.picture = profile::picture(app, who());
    look.fallback = avatar::photo(db(), who());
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

Ref<ScrollView> PlatformScene::list(Group& parent, double top, double reserve) {
    theme::ScreenRect screen = theme::screen();
    Ref<ScrollView> list = parent.add<ScrollView>(screen.width, std::floor(screen.bottom - reserve - top));
    list->x = screen.left;
    list->y = top;
    motion::fadeIn(list, 180);
    return list;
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

std::string PlatformScene::portrait(Platform app) const {
    std::string file = profile::picture(app, who());
    return photo::exists(file) ? file : avatar::photo(db(), who());
}

Paint PlatformScene::still(const store::Post& post, const Gradient& ground) const {
    Paint own = photo::paint(photo::postName(who(), post.id));
    return own != Paint{} ? own : ground;
}

bool PlatformScene::pictured(const Paint& still) { return std::holds_alternative<engine::PictureFill>(still); }

void PlatformScene::words(Group& parent, const std::string& text, double x, double y, double width, double height) {
    constexpr double SIZE = 12, SMALLEST = 8;
    Ref<engine::Label> label = kit::label(parent, text, x, y,
                                          {.font = theme::font::semi,
                                           .size = SIZE,
                                           .width = width,
                                           .align = engine::Align::CENTER,
                                           .anchorX = 0.5,
                                           .anchorY = 0.5});
    // A long hashtag is written smaller rather than on two lines.
    double longest = 0;
    std::istringstream words(text);
    for (std::string word; words >> word;)
        longest = std::max(longest, engine::measure(word, {.font = label->font, .size = SIZE}).width);
    if (longest > width) label->size = std::max(SMALLEST, std::floor(SIZE * width / longest * 2) / 2);
    engine::fitText(label, {.height = height, .smallest = SMALLEST, .ending = "…"});
}

double PlatformScene::grid(ScrollView& list, double top, double aspect, size_t count, Tile tile) {
    constexpr size_t COLUMNS = 3;
    double width = (theme::screen().width - (COLUMNS - 1)) / COLUMNS, height = std::floor(width * aspect);
    size_t rows = (count + COLUMNS - 1) / COLUMNS;
    list.rows(
        rows, height + 1,
        [=, tile = std::move(tile)](Group& row, size_t index) {
            for (size_t i = index * COLUMNS; i < std::min(count, (index + 1) * COLUMNS); i++)
                tile(row, i, double(i % COLUMNS) * (width + 1), width, height);
        },
        top);
    return top + double(rows) * (height + 1);
}

} // namespace game::social2
