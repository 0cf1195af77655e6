// UTUBE: the player's channel, its music videos and uploads, shorts, and what the figures say.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "phone/classic/look.h"
#include "phone/social/profile.h"
#include "phone/utube/utube.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <algorithm>

namespace game::utube {

namespace profile = social::profile;

static constexpr const char* TABS[] = {"Home", "Videos", "Shorts", "Analytics"};

void UTube::draw(const Params& params) {
    tab = std::clamp(params["tab"].whole(HOME), int(HOME), int(ANALYTICS));
    screen = theme::screen();
    left = screen.left + page::MARGIN;
    width = screen.width - 2 * page::MARGIN;
    me = career::record(db(), who());
    account = store::account(db(), who(), Platform::UTUBE);
    channel = profile::name(db(), who(), Platform::UTUBE, me.name);
    picture = portrait(Platform::UTUBE);

    rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, INK);
    pages = view().add<Group>();
    header();
    show();
    if (params["edit"].truth()) edit();
}

void UTube::older(const Params& params) { classic::channel(*this, params); }

void UTube::upload() {
    view::sheet({*this, Platform::UTUBE, {0.8, 0.1, 0.1}, here()}, "Upload",
                {{"Music video", "In the video studio", [this] { leaveTo("unr_vid"); }}});
}

void UTube::edit() {
    editProfile(Platform::UTUBE, HOME,
                {.appName = "UTube",
                 .accent = {0.24, 0.62, 1},
                 .title = "Customize channel",
                 .nameLabel = "Channel name",
                 .bioLabel = "Description",
                 .bannerLabel = "Banner"},
                "Channel updated");
}

void UTube::header() {
    constexpr double LEAST = 10, MOST = 24;
    double middle = screen.top + 28;
    kit::backButton(view(), [this] { back(); });
    double x = screen.left + 62;
    rect(view(), x, middle - 10, 29, 20, RED, 6);
    icons::draw(view(), "play", x + 15, middle, 11);
    label(view(), "UTube", x + 35, middle, {.font = font::black, .size = 19, .anchorY = 0.5});
    view::avatar(*this, view(), screen.right - 31, middle, 15, Platform::UTUBE, here());
    kit::Glass add = kit::glass(view(), screen.right - 90, middle - 17, 34, 34, {.radius = 17, .shadow = false});
    icons::draw(view(), "add", screen.right - 73, middle, 18);
    kit::onTap(add.ground, [this] { upload(); });

    double y = screen.top + 72, size = 15;
    auto between = [&] { // the names of the tabs
        double widths = 0;
        for (const char* tab : TABS) widths += engine::measure(i18n::tr(tab), {font::semi, size}).width;
        return (width - widths) / double(std::size(TABS) - 1);
    };
    while (between() < LEAST && size > 9) size -= 0.5;
    const double BETWEEN = std::clamp(between(), LEAST, MOST);
    x = left;
    for (int i = HOME; i <= ANALYTICS; i++) {
        tabs.push_back(label(view(), TABS[i - 1], x, y, {.font = font::semi, .size = size, .anchorY = 0.5}));
        double own = tabs.back()->width();
        kit::tapArea(view(), x - BETWEEN / 2, y - 20, own + BETWEEN, 38, [this, i] { turn(i); });
        x += own + BETWEEN;
    }
    top = y + 20;
    rect(view(), screen.left, top - 0.5, screen.width, 0.5, WHITE.withAlpha(0.15));
    bar = rect(view(), 0, top - 2.5, 10, 2.5, RED, 1.25);
}

void UTube::turn(int to) {
    constexpr double SHIFT = 40;
    if (to == tab) return;
    double side = to > tab ? 1 : -1;
    Ref<ScrollView> old = list;
    list = nullptr;
    tab = to;
    show(motion::enabled());
    if (!motion::enabled()) return old->remove();
    old->takesTouches = false;
    engine::move(old, {.x = screen.left - side * SHIFT, .alpha = 0},
                 {.time = 200, .easing = engine::ease::inQuad, .done = [old] { old->remove(); }});
    list->x = screen.left + side * SHIFT;
    list->alpha = 0;
    engine::move(list, {.x = screen.left, .alpha = 1}, {.time = 240, .easing = engine::ease::outCubic});
}

void UTube::show(bool slides) {
    for (int i = HOME; i <= ANALYTICS; i++) tabs[size_t(i - 1)]->fill = i == tab ? WHITE : MUTED;
    Ref<Label> current = tabs[size_t(tab - 1)];
    engine::Motion running = 0;
    if (slides)
        running = engine::move(bar, {.x = current->x, .width = current->width()},
                               {.time = 260, .easing = engine::ease::outCubic});
    if (!running) {
        bar->x = current->x;
        bar->w = current->width();
    }

    if (list) list->remove();
    list = pages->add<ScrollView>(screen.width, screen.bottom - top);
    list->x = screen.left;
    list->y = top;
    Ref<Group> content = list->content().add<Group>();
    content->x = page::MARGIN;
    double y = tab == HOME     ? home(content)
               : tab == VIDEOS ? videos(content)
               : tab == SHORTS ? shorts(content)
                               : figures(content);
    rect(content, 0, y, 1, 28, BLACK.withAlpha(0));
    if (!slides) motion::fadeIn(list, 180);
}

static const scenes::Entry<UTube> entry("yt");

} // namespace game::utube
