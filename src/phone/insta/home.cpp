// The photo network's feed with its stories, its reels, and the search.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/insta/app.h"
#include "phone/insta/model.h"
#include "phone/insta/texts.h"
#include "ui/fit.h"
#include "ui/icons.h"

#include <algorithm>

namespace game::insta {

using namespace game::ui;
using engine::BLACK;
using engine::WHITE;
using kit::label;
using kit::rect;
namespace font = theme::font;

static constexpr double TRAY = 100;

void App::feed(Group& layer, double top, bool reels) {
    std::vector<store::Item> items = reels ? store::reels(db(), who()) : store::feed(db(), who());
    Ref<ScrollView> list = column(layer, top, look::SKIN.NAV_HEIGHT);
    Group& content = list->content();
    double y = 0;
    if (!reels) {
        tray(content);
        y = TRAY;
    }
    if (items.empty()) {
        nothing(content, y, reels ? "No reels yet" : "No posts yet",
                "Tap + to create one, or follow some accounts.");
        return;
    }
    double end = y;
    for (const store::Item& item : items) end += height(reels || item.reel());
    label(content, "You're all caught up", screen.width / 2, end + 24,
          {.size = 13, .color = look::MUTED, .anchorX = 0.5, .anchorY = 0.5});
    cards(*list, y, std::move(items), reels);
}

void App::tray(Group& content) {
    constexpr double FACE = 56, STEP = 78, MIDDLE = 38, NAME = 82;
    double x = 16 + FACE / 2 + 4;
    auto name = [&](const std::string& text, bool dim) {
        ui::fit::cut(label(content, text, x, NAME,
                           {.size = 11, .color = dim ? look::MUTED : WHITE, .anchorX = 0.5, .anchorY = 0.5}),
                     STEP - 8);
    };
    Ref<Circle> mine = people::avatar(content, x, MIDDLE, FACE, myFace());
    Ref<Circle> plus = content.add<Circle>(10);
    plus->x = x + 20;
    plus->y = MIDDLE + 20;
    plus->fill = look::BLUE;
    plus->stroke = engine::Stroke{.paint = BLACK, .width = 2};
    icons::draw(content, "add", plus->x, plus->y, 12);
    name("Your story", true);
    kit::tapArea(
        content, x - STEP / 2, 0, STEP, TRAY - 4, [this] { create(); }, mine);

    std::vector<store::StoryGroup> groups = store::stories(db(), who());
    for (size_t i = 0; i < groups.size(); i++) {
        x += STEP;
        if (x > screen.width + 20) break;
        const store::Story& story = groups[i].stories[0];
        people::Avatar avatar = faceOf(story.name.empty() ? story.handle : story.name);
        avatar.ring = groups[i].seen ? Paint(look::SEEN) : Paint(look::RING);
        Ref<Circle> face = people::avatar(content, x, MIDDLE, FACE, avatar);
        name(story.handle, groups[i].seen);
        kit::tapArea(
            content, x - STEP / 2, 0, STEP, TRAY - 4, [=, this] { openStories(groups, i); }, face);
    }
    rect(content, 0, TRAY - 4, screen.width, 0.5, look::LINE);
}

// The viewer goes on from one account to the next.
void App::openStories(std::vector<store::StoryGroup> groups, size_t index) {
    if (index >= groups.size()) return pages->redraw(); // the tray tells what was seen
    const store::StoryGroup& group = groups[index];
    people::stories(view(),
                    {.count = group.stories.size(),
                     .slide =
                         [=, this](size_t i) {
                             const store::Story& story = group.stories[i];
                             store::seeStory(db(), who(), story.id);
                             Gradient tone = people::TONES[size_t(std::clamp(story.tone, 1, 8) - 1)];
                             people::Draw scene;
                             if (social::shots::Shot shot = social::shots::find(texts::STORY_SHOTS, story.text);
                                 shot.place)
                                 scene = [=](Group& slide, double x, double y, double size) {
                                     social::shots::framed(slide, x, y, size, shot, story.id, tone);
                                 };
                             return people::Slide{.ground = tone,
                                                  .avatar = faceOf(story.name.empty() ? story.handle : story.name),
                                                  .author = story.handle,
                                                  .icon = model::icon(int(story.id % int64_t(model::LOOKS)) + 1),
                                                  .text = i18n::tr(story.text),
                                                  .foot = look::ago(story.abs, now),
                                                  .scene = scene};
                         },
                     .onEnd = [=, this] { openStories(groups, index + 1); },
                     .onClose = [this] { pages->redraw(); },
                     .onAnswer = [this, id = group.stories[0].account] { openThread(id); },
                     .onBack = index == 0 ? kit::Handler{} : [=, this] { openStories(groups, index - 1); },
                     .milliseconds = 4200});
}

// ---- search

void App::search(Group& layer, double top) {
    constexpr double MARGIN = 14, FIELD = 46;
    std::string query = params()["q"].text();
    appkit::searchField(layer, screen.left + MARGIN, top, screen.width - 2 * MARGIN,
                        {.placeholder = "Search",
                         .text = query,
                         .ground = look::PANEL,
                         .muted = look::MUTED,
                         .onSubmit = [this](const std::string& text) {
                             engine::after(1, [this, text] { show("search", {{"q", text}}); });
                         }});
    Ref<ScrollView> list = column(layer, top + FIELD, look::SKIN.NAV_HEIGHT);
    Group& content = list->content();
    double y = 0;
    if (!query.empty()) {
        std::vector<store::Account> found = store::search(db(), who(), query);
        label(content, i18n::format("# {account|accounts} for \"#\"", found.size(), query), 16, 18,
              {.size = 13, .color = look::MUTED, .anchorY = 0.5, .fit = screen.width - 32});
        y = 34;
        for (const store::Account& person : found) {
            Ref<Group> place = content.add<Group>();
            place->y = y;
            row(place,
                {.name = person.shown(),
                 .head = person.handle,
                 .text = person.name + i18n::english(" · # {follower|followers}", look::count(person.followers)),
                 .tail = person.following ? " · Following" : "",
                 .verified = person.verified,
                 .onTap = [this, id = person.id] { openProfile(id); }});
            y += ROW;
        }
        y += 12;
    }
    tiles(*list, y, store::explore(db(), who()));
}

} // namespace game::insta
