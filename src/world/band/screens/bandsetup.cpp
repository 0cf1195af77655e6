// YOUR BAND: put together before the career begins, first the band, then one page for each member.
#include "career/record.h"
#include "career/week/notices.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "world/band/look.h"
#include "world/band/setup.h"
#include "world/band/store.h"
#include "world/band/strings.h"

namespace game::band {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 14, ROW = 46;
// Upper limits for the two name fields, handed to the text field as `most`, so a longer name is
// stopped while typing and not by a later check.
constexpr size_t LONGEST_BAND = 25, LONGEST_NAME = 20;

// Walks through one page for the band and one for each member, all working on `draft`. Nothing is
// stored until found() accepts the whole draft on the last page, so going back and changing things
// costs nothing. Each change rebuilds the page from the draft, which is why typed text has to be
// moved into it first.
class BandSetup : public Scene {
    setup::BandDraft draft;
    size_t step = 0; // 0 for the band, then its members
    Ref<Group> shown;
    // Empty on the player's own page, where the name is a plain label.
    Ref<engine::TextField> field; // holds the band's or the member's name

    void create(const Params&) override {
        std::string player = career::record(db(), who()).name;
        draft = setup::new_(player, 3, chance());
        // A name is filled in from the start, so NEXT works without typing: a player called Ann
        // begins with \"Ann & Co\".
        draft.name = player + " & Co";
        page::backdrop(view());
        // The pages get a group of their own, so draw() can clear it and leave the backdrop
        // standing.
        shown = view().add<Group>();
        draw();
        functions::mask(view());
    }

    // Only for steps from 1 on. At step 0 the unsigned subtraction would wrap round to a huge
    // index.
    setup::DraftMember& member() { return draft.members[step - 1]; }

    // Where the text goes depends on `step`, so this has to run before the step changes. Without a
    // field it does nothing, which also makes a second call harmless.
    void takeName() {
        if (!field) return;
        (step == 0 ? draft.name : member().name) = field->text();
        field->blur();
        field = {};
    }
    // Every change takes the typed name over and draws the page anew.
    kit::Handler changing(std::function<void()> change) {
        // The order matters for PREVIOUS: on step 2 the typed name belongs to members[1], and
        // taken over after step-- it would land on members[0], the player.
        return [this, change] {
            takeName();
            change();
            draw();
        };
    }

    void draw() {
        // The height of the buttons with 12 above and below, 74 in all. The scrolling part keeps
        // this much free at the bottom.
        constexpr double BUTTONS = 50 + 2 * 12;
        // Let go before the group is cleared, because the next page may have no name field and
        // takeName() would then read the old one.
        field = {};
        shown->clear();
        std::string title =
            step == 0 ? std::string(strings::BAND_SETUP) : strings::MEMBER_OF(int(step), int(draft.members.size()));
        // The step is tested first, since member() has no meaning on the band's page.
        bool you = step > 0 && member().isPlayer;
        page::HeaderOptions options{.subtitle = you ? std::string(strings::YOU) : ""};
        if (step == 0) options.onBack = [this] { leaveTo("menu"); }; // the slot leads back here
        double top = page::header(shown, title, options);
        page::scroll(
            shown, top,
            [this](Group& content, double width) {
                return step == 0 ? bandPage(content, width) : memberPage(content, width);
            },
            BUTTONS);
        // With the bottom of the screen at 800 the buttons start at 738 and end at 788, which
        // leaves the lower 12.
        buttons(theme::screen().bottom - BUTTONS + 12);
    }

    void buttons(double y) {
        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * page::MARGIN, x = screen.left + page::MARGIN;
        auto button = [&](const std::string& text, double share, kit::ButtonStyle style, kit::Handler onTap) {
            // Shares that add up to 1 fill the row exactly, gaps included. With a width of 390 and
            // a GAP of 10, the shares 0.25, 0.27 and 0.48 give 90, 98 and 182, and two gaps make
            // up the 390.
            double w = share * (width + page::GAP) - page::GAP;
            kit::Button made = kit::button(shown, {.label = text,
                                                   .left = x,
                                                   .top = y,
                                                   .width = w,
                                                   .height = 50,
                                                   .size = 15,
                                                   .style = style,
                                                   .onTap = std::move(onTap)});
            kit::shrink(made.caption, w - 16, 9);
            x += w + page::GAP;
            return made.background;
        };
        if (step == 0) {
            button(strings::NEXT, 1, kit::ButtonStyle::PRIMARY, [this] { next(); });
            return;
        }
        button(strings::PREVIOUS, 0.25, kit::ButtonStyle::SECONDARY, changing([this] { step--; }))->name = "back";
        // Rerolls the member on this page only; the typed name is taken over first, then replaced
        // unless the member is the player.
        button(strings::REROLL, 0.27, kit::ButtonStyle::SECONDARY,
               changing([this] { setup::reroll(draft, step - 1, chance()); }));
        bool last = step == draft.members.size();
        // next() takes the name over and draws by itself, so it is not wrapped in changing().
        button(last ? strings::START_BAND : strings::NEXT, 0.48, kit::ButtonStyle::PRIMARY, [this] { next(); });
    }

    // Checks just the page being left: the points of a member, or that the band has a name. An
    // empty member name passes here and is caught by found() at the end.
    void next() {
        takeName();
        Outcome ready = step > 0             ? model::allocate(member().points)
                        : draft.name.empty() ? refuse(strings::NAME_BAND)
                                             : done();
        bool last = step == draft.members.size();
        // Founding can fail as well, so its outcome replaces the page's own and falls through to
        // the toast below.
        if (ready && last) ready = found();
        if (ready && last) return leaveTo("chrap");
        // Cannot run past the last member, because a success there has already left the scene.
        if (ready) step++;
        draw();
        // Shown after draw() and in the view itself, so that it lies over the new page and is not
        // cleared with it.
        if (!ready) kit::toast(view(), ready.message, kit::Kind::BAD);
    }

    Outcome found() {
        // All pages are checked again, because PREVIOUS leaves a page without looking at its
        // points.
        if (Outcome ready = setup::ready(draft); !ready) return ready;
        store::BandSpec spec{draft.name, {}};
        for (const setup::DraftMember& each : draft.members)
            spec.members.push_back(
                {each.name, each.sex, each.age, each.role, each.trait, each.points, each.isPlayer});
        // The band and the notice about it are written in one transaction, and the notice only
        // once the band exists.
        return db::transaction::run(db(), [&] {
            Outcome founded = store::createBand(db(), who(), spec);
            if (founded) // HOME shows the player alone
                week::notify(db(), who(), strings::TOGETHER(draft.name), week::Weight::NEWS, "band");
            return founded;
        });
    }

    // ---- what the pages are made of

    double caption(Group& content, double y, const std::string& text) {
        kit::label(content, text, INSET, y + 10,
                   {.font = font::semi, .size = 11, .color = color::secondaryLabel, .anchorY = 0.5});
        return y + 22;
    }

    // Leaves its field in `field`, so a page can have one name field; a second would hide the
    // first from takeName().
    void nameField(Group& content, double x, double y, double width, const std::string& text,
                   const std::string& name, size_t most) {
        kit::surface(content, x, y, width, ROW, {.radius = 16, .paint = color::surfaceRaised});
        field = content.add<engine::TextField>(width - 24, ROW - 6,
                                               engine::FieldOptions{.text = text,
                                                                    .font = font::semi,
                                                                    .size = 17,
                                                                    .align = Align::CENTER,
                                                                    .noEmoji = true,
                                                                    .most = most});
        // The field is placed by its middle, unlike the surface behind it, which takes its top
        // left corner.
        field->x = x + width / 2;
        field->y = y + ROW / 2;
        field->name = name;
        // Submitting only ends the typing. The text reaches the draft with the next change or
        // step.
        field->onSubmitted = [this] { field->blur(); };
    }

    // Side by side, the chosen one in blue.
    double choices(Group& content, double y, double width, const std::vector<std::string>& texts, size_t chosen,
                   std::function<void(size_t)> choose) {
        // The gaps come off before dividing. Four texts in a width of 330 with a GAP of 10 get
        // (330 - 30) / 4 = 75 each.
        double each = (width - page::GAP * double(texts.size() - 1)) / double(texts.size());
        for (size_t i = 0; i < texts.size(); i++) {
            double x = double(i) * (each + page::GAP);
            Ref<Rect> ground =
                kit::rect(content, x, y, each, 42, i == chosen ? page::accent::blue : color::fill, 21);
            // Texts of one or two bytes, such as the counts, are set at 17. Longer ones shrink
            // with their column: at 75 wide, 75 / 7.6 is about 9.9, and 11 is the ceiling.
            kit::label(content, texts[i], x + each / 2, y + 21,
                       {.font = font::bold,
                        .size = texts[i].size() > 2 ? std::min(11.0, each / 7.6) : 17,
                        .centred = true,
                        .fit = each - 10});
            kit::onTap(ground, changing([choose, i] { choose(i); }));
        }
        return y + 42 + page::GAP;
    }

    double bandPage(Group& content, double width) {
        // The help text wraps, so its measured height decides where the name field begins.
        double y = kit::label(content, strings::BAND_HELP, INSET, 0,
                              {.size = 14, .color = color::textDim, .width = width - 2 * INSET})
                       ->height() +
                   18;
        y = caption(content, y, strings::BAND_NAME);
        nameField(content, 0, y, width, draft.name, strings::BAND_NAME, LONGEST_BAND);
        y = caption(content, y + ROW + 14, strings::MEMBERS);
        // Index and count differ by LEAST: with LEAST at 2, a band of 3 marks index 1, and a tap
        // on index 3 asks for 5. The first text has to match LEAST.
        y = choices(content, y, width, {"2", "3", "4", "5"}, draft.members.size() - model::LEAST,
                    [this](size_t i) { setup::setCount(draft, int(i + model::LEAST), chance()); });
        y = together(content, y + 8, width);
        return y + kit::label(content, strings::WHO_YOU_ARE, INSET, y,
                              {.size = 13, .color = color::textDim, .width = width - 2 * INSET})
                       ->height();
    }

    // All faces, as on the cover of a first record.
    double together(Group& content, double y, double width) {
        constexpr double HEIGHT = 150;
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surface});
        // Faces shrink when the band grows. At a width of 360, three members get columns of about
        // 110 and the full 84, while five get 66.4 and faces of 60.4.
        double column = (width - 2 * INSET) / double(draft.members.size()), size = std::min(84.0, column - 6);
        for (size_t i = 0; i < draft.members.size(); i++) {
            const setup::DraftMember& each = draft.members[i];
            double x = INSET + column * (double(i) + 0.5);
            look::face(content, db(), who(), each.name, each.sex, each.isPlayer, x, y + 62, size);
            // Shows the first word of the name. Without a space, find() returns npos and substr()
            // keeps the whole name.
            kit::label(content,
                       each.isPlayer ? std::string(strings::YOU) : each.name.substr(0, each.name.find(' ')), x,
                       y + 116,
                       {.font = font::bold,
                        .size = 12,
                        .color = each.isPlayer ? color::gold : color::text,
                        .centred = true,
                        .fit = column - 4});
            kit::label(content, each.role, x, y + 132,
                       {.font = font::semi,
                        .size = std::min(9.0, column / 8),
                        .color = color::textDim,
                        .centred = true,
                        .fit = column - 4});
        }
        return y + HEIGHT + 14;
    }

    double memberPage(Group& content, double width) {
        constexpr double FACE = 84, LEFT = FACE + 14;
        setup::DraftMember& me = member();
        look::face(content, db(), who(), me.name, me.sex, me.isPlayer, FACE / 2, FACE / 2, FACE);
        double y = caption(content, 8, "");
        // The player's name comes from the career record and is not editable here, so no field is
        // made and takeName() leaves it alone.
        if (me.isPlayer)
            kit::label(content, i18n::named(me.name), LEFT + 4, FACE / 2,
                       {.font = font::black, .size = 22, .anchorY = 0.5, .fit = width - LEFT - 4});
        else
            nameField(content, LEFT, FACE / 2 - ROW / 2, width - LEFT, me.name, strings::NAME, LONGEST_NAME);

        std::vector<std::string> roles;
        for (const model::Role& role : model::ROLES) roles.emplace_back(role.name);
        // A role that is not in the table gives an index past the end, and then choices() marks
        // none of the buttons.
        size_t role = size_t(std::ranges::find(model::ROLES, me.role, &model::Role::name) - model::ROLES.begin());
        // Choosing a role also resets the points to those suggested for it. The handlers call
        // member() at the tap instead of keeping `me`, a reference into a vector that can be
        // resized.
        y = choices(content, FACE + 12, width, roles, role,
                    [this](size_t i) { setup::setRole(member(), model::ROLES[i].name); });

        y = stepper(content, y, width, strings::TRAIT, me.trait, color::text, "<", ">",
                    [this](int by) { setup::cycleTrait(member(), by); });
        auto trait = std::ranges::find(model::TRAITS, me.trait, &model::Trait::name);
        // A trait without an entry in the table has no hint, and the rows below move up.
        if (trait != model::TRAITS.end())
            y += 8 + kit::label(content, trait->hint, INSET, y,
                                {.size = 12, .color = color::textDim, .fit = width - 2 * INSET})
                         ->height();
        // Captions for model::SKILLS by index, so both lists need the same order and length.
        constexpr const char* NAMES[] = {"LYRICS", "FLOW", "VOICE", "PRODUCTION"};
        for (size_t i = 0; i < model::SKILLS.size(); i++)
            y = stepper(content, y, width, NAMES[i], std::to_string(model::pointsOf(me.points, model::SKILLS[i])),
                        page::accent::teal, "-", "+",
                        [this, i](int by) { setup::addPoint(member(), model::SKILLS[i], by); });
        int left = me.remaining();
        kit::label(content, strings::POINTS_LEFT + ": " + std::to_string(left), width / 2, y + 14,
                   {.font = font::bold,
                    .size = 14,
                    .color = left == 0 ? page::accent::teal : color::gold,
                    .centred = true});
        return y + 30;
    }

    double stepper(Group& content, double y, double width, const std::string& name, const std::string& value,
                   Color tint, const char* less, const char* more, std::function<void(int by)> change) {
        // RIGHT is the part with both knobs and the value. At a width of 360 the knobs are centred
        // on 196 and 336, and the value on 266, halfway between.
        constexpr double KNOB = 36, RIGHT = 176;
        kit::surface(content, 0, y, width, ROW, {.radius = 16, .paint = color::surfaceRaised});
        kit::label(content, name, INSET, y + ROW / 2,
                   {.font = font::semi,
                    .size = 13,
                    .color = color::secondaryLabel,
                    .anchorY = 0.5,
                    .fit = width - RIGHT - 2 * INSET});
        kit::label(content, value, width - RIGHT / 2 - 6, y + ROW / 2,
                   {.font = font::black, .size = 15, .color = tint, .centred = true, .fit = RIGHT - 2 * KNOB - 12});
        for (int by : {-1, 1}) {
            double x = by < 0 ? width - RIGHT - 6 + KNOB / 2 : width - 6 - KNOB / 2;
            Ref<Rect> knob =
                kit::rect(content, x - KNOB / 2, y + (ROW - KNOB) / 2, KNOB, KNOB, color::fill, KNOB / 2);
            // The row's name is part of it, as in \"FLOW +\", so the knobs of different rows can
            // be told apart.
            knob->name = name + (by < 0 ? " -" : " +");
            kit::label(content, by < 0 ? less : more, x, y + ROW / 2,
                       {.font = font::black, .size = 17, .centred = true});
            // `by` is copied, so each knob keeps its own -1 or 1 after the loop has ended.
            kit::onTap(knob, changing([change, by] { change(by); }));
        }
        return y + ROW + 6;
    }
};

const scenes::Entry<BandSetup> entry("bandsetup");

} // namespace
} // namespace game::band
