// BAND: how well it plays together, what waits for an answer, and who is in it.
#include "career/record.h"
#include "character/skills/store.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/listscene.h"
#include "world/band/look.h"
#include "world/band/store.h"
#include "world/band/strings.h"

#include <cmath>

namespace game::band {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 14;

// `header` loads the record and the members, and `draw` works from them, so `header` has to run
// first. The parts of the page are stacked: each takes the y where it starts or begins at the top,
// and returns the y for the next, gap included.
class Band : public ListScene {
    career::Record me;
    std::vector<model::BandMember> members;

    Header header() override {
        // Both are read again on each call, so a member hired or gone since the last one is taken
        // into account.
        me = career::record(db(), who());
        members = store::members(db(), who());
        return {i18n::named(engine::utf8::upper(me.name)),
                {.onBack = [this] { goBack("stats_intro"); }, .subtitle = strings::BAND},
                "images/a6.png",
                page::accent::pink};
    }

    double draw(Group& content, double width) override {
        double y = together(content, width);
        // Needs the event's definition as well as the open row. The event page makes the same
        // test, so the banner isn't offered for something that page would show as blank.
        if (auto open = store::openEvent(db(), who()); open && open->event) {
            constexpr double HEIGHT = 64;
            Ref<Rect> banner = kit::surface(content, 0, y, width, HEIGHT, {.paint = page::accent::pink});
            kit::label(content, strings::OPEN_EVENT, INSET + 4, y + 22,
                       {.font = font::semi, .size = 11, .anchorY = 0.5, .fit = width - 60});
            kit::label(content, open->wording->title, INSET + 4, y + 43,
                       {.font = font::black, .size = 16, .anchorY = 0.5, .fit = width - 60});
            kit::chevron(content, width - 22, y + HEIGHT / 2, engine::WHITE);
            kit::onTap(banner, [this] { leaveTo("band_event"); });
            y += HEIGHT + page::GAP;
        }
        // Every entry of `members` counts towards MOST, the player's too when listed: with four
        // there is a button, with five it is gone and the cards move up.
        if (members.size() < model::MOST) {
            kit::button(content, {.label = strings::HIRE_MUSICIAN,
                                  .left = 0,
                                  .top = y + 4,
                                  .width = width,
                                  .height = 48,
                                  .size = 15,
                                  .style = kit::ButtonStyle::SECONDARY,
                                  .onTap = [this] { leaveTo("band_hire"); }});
            // The button begins 4 below y, so the 8 leaves another 4 under it before the usual
            // gap.
            y += 48 + 8 + page::GAP;
        }
        for (const model::BandMember& member : members) y = card(content, y, width, member);
        return y;
    }

    // Starts at the top of the page, so it takes no y and has to be drawn before the rest.
    double together(Group& content, double width) {
        constexpr double HEIGHT = 92;
        double chemistry = store::chemistry(db(), who());
        // Sessions are those of the week `me` stands in, which is why the record must have been
        // loaded.
        int sessions = skills::store::week(db(), who(), me.abs()).sessions;
        kit::surface(content, 0, 0, width, HEIGHT, {.paint = color::surfaceRaised});
        kit::label(content, strings::CHEMISTRY, INSET, 24,
                   {.font = font::semi, .size = 12, .color = color::secondaryLabel, .anchorY = 0.5});
        // The figure is rounded but the bar below isn't: 62.5 reads "63%" and fills 0.625 of the
        // bar.
        kit::label(content, std::to_string(std::lround(chemistry)) + "%", width - INSET, 24,
                   {.font = font::black, .size = 20, .anchorX = 1, .anchorY = 0.5});
        kit::progressBar(content, INSET, 44, width - 2 * INSET, 8, chemistry / 100, page::accent::purple);
        kit::label(content, strings::SESSIONS + ": " + std::to_string(sessions), INSET, 72,
                   {.font = font::semi,
                    .size = 11,
                    .color = sessions > 0 ? page::accent::teal : color::textDim,
                    .anchorY = 0.5,
                    .fit = width - 2 * INSET});
        return HEIGHT + page::GAP;
    }

    // Widths are settled from the outside in: what sits at an edge is made first and measured, and
    // what lies between gets the room that is left.
    double card(Group& content, double y, double width, const model::BandMember& member) {
        constexpr double HEIGHT = 138, FACE = 66, LEFT = INSET + FACE + 12;
        Ref<Rect> ground = kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        look::face(content, db(), who(), member.name, member.sex, member.isPlayer, INSET + FACE / 2,
                   y + 12 + FACE / 2, FACE);
        // 34 is kept free for the chevron. The player's badge is drawn before the name because its
        // width shortens the name's room: at width 360, `right` is 326, and a badge 30 wide brings
        // it to 286, leaving 194 from LEFT, which is 92.
        double right = width - 34;
        if (member.isPlayer)
            right -= 10 + kit::label(
                              content, strings::YOU, right, y + 24,
                              {.font = font::black, .size = 12, .color = color::gold, .anchorX = 1, .anchorY = 0.5})
                              ->width();
        kit::label(content, member.name, LEFT, y + 24,
                   {.font = font::black, .size = 17, .anchorY = 0.5, .fit = right - LEFT});
        kit::label(content, look::part(member.role, member.trait), LEFT, y + 45,
                   {.font = font::semi,
                    .size = 11,
                    .color = color::secondaryLabel,
                    .anchorY = 0.5,
                    .fit = width - LEFT - 34});
        Ref<Label> morale = kit::label(content, strings::MORALE, LEFT, y + 68,
                                       {.font = font::semi, .size = 10, .color = color::textDim, .anchorY = 0.5});
        constexpr double METER = 40;
        // The morale label's length depends on its wording, so the meter starts where the label
        // really ends.
        double from = LEFT + morale->width() + 8;
        // Comes before the bar, which needs its width. The fit holds back METER and a gap of 10:
        // at width 360 with a morale label 50 wide, `from` is 150, pay may take 146, and the bar
        // still gets 40.
        Ref<Label> pay = kit::label(content, look::pay(member), width - INSET, y + 68,
                                    {.font = font::semi,
                                     .size = 11,
                                     .color = color::gold,
                                     .anchorX = 1,
                                     .anchorY = 0.5,
                                     .fit = width - INSET - from - METER - 10});
        // A short pay text leaves a longer bar. The floor of 20 keeps the width from reaching 0 or
        // below on a narrow page.
        kit::progressBar(content, from, y + 65, std::max(20.0, width - INSET - pay->width() - 10 - from), 6,
                         member.morale / 100, look::mood(member.morale));
        look::skills(content, INSET, y + 94, width - 2 * INSET, member.skills);
        kit::chevron(content, width - 20, y + 34);
        // The id is copied into the handler. `member` refers into `members`, which `header`
        // replaces, so a reference kept until the tap could dangle.
        kit::onTap(ground, [this, id = member.id] { leaveTo("band_member", {{"id", id}}); });
        return y + HEIGHT + page::GAP;
    }
};

// The event page goes back to this name, and leaves to it after an answer; a change has to be made
// there too.
const scenes::Entry<Band> entry("band");

} // namespace
} // namespace game::band
