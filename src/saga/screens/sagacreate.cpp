// WHO ARE YOU?: a name, a sex and a hometown begin a story; the rest is the same for everybody.
#include "career/boot.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "saga/cast.h"
#include "saga/start.h"
#include "saga/strings.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::saga {

using namespace ui;
namespace {

// Collects the form in its members and starts the career from it. The controls change sex and
// hometown directly, while the two names stay in their fields until begin reads them. begin covers
// the screen, and a timer then writes the career and leaves.
class SagaCreate : public Scene {
    static constexpr size_t LONGEST = 20; // bytes of a stage name
    Ref<engine::TextField> name, fullName;
    Ref<Label> tooLong, town;
    kit::Segmented sexes;
    // Both count from 1, as StoryStartForm expects; the arrays on this screen subtract 1.
    int sex = 1, hometown = 1;
    // Set once the name has been accepted. The work starts 50 ms later, and a second tap in
    // between must not start it again.
    bool begun = false;

    void create(const Params&) override {
        strings::Own own;
        page::backdrop(view());
        double top = page::header(view(), strings::CREATE.str(), {.onBack = [this] { leaveTo("sagamenu"); }});
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN, y = top + 4;
        // Takes the same y as the caption of the stage name, at the right end of that line. It
        // stays hidden until begin finds the name too long.
        tooLong = kit::label(view(), strings::TOO_LONG.str(), left + width, y,
                             {.font = theme::font::bold, .size = 12, .color = theme::color::bad, .anchorX = 1});
        tooLong->visible = false;

        // It is used four times on the way down, so the narrow gap saves 32 in all.
        const double gap = screen.height < 520 ? 8 : 16; // else the button covers the last lines
        // caption and field both move the shared y on, so the order of the calls below is the
        // layout, from top to bottom.
        auto caption = [&](const strings::Pair& text) {
            kit::label(view(), text.str(), left + 6, y,
                       {.font = theme::font::bold, .size = 12, .color = theme::color::secondaryLabel});
            y += 20;
        };
        auto field = [&](const char* text) {
            constexpr double HEIGHT = 48;
            kit::card(view(), left, y, width, HEIGHT);
            // The field is 32 narrower than its card, which leaves 16 on either side, and it is
            // placed by its middle.
            Ref<engine::TextField> field = view().add<engine::TextField>(
                width - 32, HEIGHT,
                engine::FieldOptions{
                    .text = text, .font = theme::font::bold, .size = 16, .align = Align::CENTER, .noEmoji = true});
            field->x = screen.centerX;
            field->y = y + HEIGHT / 2;
            field->onSubmitted = [field] {
                if (field) field->blur();
            };
            y += HEIGHT + gap;
            return field;
        };
        caption(strings::NAME);
        // Filled in as real text, not as a hint, so the form can be sent without typing. The name
        // has 14 bytes and stays under LONGEST.
        name = field("Young Glowmont");
        caption(strings::FULL_NAME);
        fullName = field("Alex Glowmont");
        caption(strings::SEX);
        for (int choice : {1, 2}) sexButton(choice, left, y, (width - page::GAP) / 2);
        y += 44 + gap;
        caption(strings::HOMETOWN);
        towns(left, y, width);
        y += 48 + gap + 4;
        kit::label(view(), strings::WARNING.str(), screen.centerX, y,
                   {.size = 14,
                    .color = theme::color::secondaryLabel,
                    .width = width,
                    .align = Align::CENTER,
                    .anchorX = 0.5});
        kit::button(view(), {.label = strings::BEGIN.str(),
                             .left = screen.centerX - 90,
                             .top = screen.bottom - 48 - 16,
                             .width = 180,
                             .height = 48,
                             .onTap = [this] { begin(); }});
        functions::mask(view());
    }

    // Index 0 belongs to choice 1, index 1 to choice 2.
    Ref<Rect> sexCards[2];
    void sexButton(int choice, double left, double y, double width) {
        double x = left + (choice - 1) * (width + page::GAP);
        Ref<Rect> card = kit::rect(view(), x, y, width, 44, theme::color::surfaceRaised, 22);
        sexCards[choice - 1] = card;
        kit::label(view(), (choice == 1 ? strings::MALE : strings::FEMALE).str(), x + width / 2, y + 22,
                   {.font = theme::font::semi, .size = 15, .anchorX = 0.5, .anchorY = 0.5});
        kit::onTap(card, [this, choice] { choose(choice); });
        // choose paints both cards, so the first call has to wait until the second card exists.
        // This relies on create adding 1 before 2.
        if (choice == 2) choose(sex);
    }
    void choose(int choice) {
        sex = choice;
        for (int i : {0, 1}) sexCards[i]->fill = i + 1 == sex ? theme::color::hot : theme::color::surfaceRaised;
    }

    void towns(double left, double y, double width) {
        constexpr double SIDE = 70, HEIGHT = 48;
        kit::card(view(), left, y, width, HEIGHT);
        town = kit::label(view(), "", left + width / 2, y + HEIGHT / 2,
                          {.font = theme::font::bold, .size = 16, .anchorX = 0.5, .anchorY = 0.5});
        // Walks in a ring, with hometown from 1 to count. `count` is added because % of a negative
        // number is negative in C++. With five towns, going back from 1 gives (0 - 1 + 5) % 5 + 1
        // = 5, and going on from 5 gives (4 + 1 + 5) % 5 + 1 = 1.
        auto step = [this](int by) {
            int count = int(cast::HOMETOWNS.size());
            hometown = (hometown - 1 + by + count) % count + 1;
            town->text = cast::HOMETOWNS[size_t(hometown - 1)];
        };
        // A step of 0 moves nothing and writes the name of the first town into the empty label.
        step(0);
        for (int by : {-1, 1}) {
            double x = by < 0 ? left : left + width - SIDE;
            Ref<Image> arrow =
                icons::draw(view(), by < 0 ? icons::Name("back") : "next", x + SIDE / 2, y + HEIGHT / 2, 20);
            // `step` is copied into the tap's callback, for the local one ends with this method.
            // The copy holds just `this`, so both arrows change the same hometown.
            kit::tapArea(
                view(), x, y, SIDE, HEIGHT, [=] { step(by); }, arrow);
        }
    }

    void begin() {
        if (begun) return;
        name->blur();
        fullName->blur();
        // size() counts bytes, not letters: twenty plain letters pass, while eleven Polish letters
        // of two bytes each make 22 and are refused.
        tooLong->visible = name->text().size() > LONGEST;
        if (tooLong->visible) return;
        // Set after the check, so a name that was refused can be shortened and sent again.
        begun = true;
        // All that the timer needs is gathered here, and the timer takes the form by copy, since
        // begin has returned by the time it fires.
        start::StoryStartForm form{.name = name->text(),
                                   .fullName = fullName->text(),
                                   .sex = sex,
                                   .hometown = hometown,
                                   .language = globals.L,
                                   .game = newgame::seed::settings(db())};
        // The one in create ended with create, and the loading text is a text of this screen too.
        strings::Own own;
        theme::ScreenRect screen = theme::screen(true);
        Ref<Rect> cover =
            kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, theme::color::surface);
        // Takes the touches and taps while the career is written, so that the form below can't be
        // used any more.
        cover->onTouch([](const engine::Touch&) { return true; });
        cover->onTap([](const engine::Tap&) { return true; });
        kit::label(view(), strings::LOADING.str() + "...", screen.centerX, screen.centerY,
                   {.font = theme::font::black, .size = 18, .anchorX = 0.5, .anchorY = 0.5});
        engine::after(50, [this, form] { // drawn before the work begins
            // When nothing was written there is no career to enter. The menu receives the problem
            // as a parameter and shows it as a toast.
            if (!start::create(db(), who(), form))
                return leaveTo("sagamenu", {{"problem", "THE CAREER COULDN'T BE SAVED"}});
            // Comes after create, once the new career's rows are there, and before home is
            // entered.
            career::boot::ensureAll(db(), who());
            leaveTo("home");
        });
    }
};

const engine::scenes::Entry<SagaCreate> sagacreate("sagacreate");

} // namespace
} // namespace game::saga
