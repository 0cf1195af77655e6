// The night of a ceremony: category after category its nominees, a sealed envelope and the winner, and in the end
// what the night has brought. A tap always moves it on; with motion off every page is there at once.
#include "core/db/connection.h"
#include "core/numbers.h"
#include "core/random.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "music/awards/look.h"
#include "music/awards/night.h"
#include "music/awards/strings.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace game::awards {

namespace {

using namespace ui;
using engine::Course;
using engine::Target;
using model::Nominee;
namespace color = theme::color;
namespace font = theme::font;
namespace ease = engine::ease;

// go() puts this tag on its motions and endStep() cancels by it. A motion started straight through
// engine::move without the tag runs on when the page turns.
constexpr const char* STEP = "ceremony"; // on the motions that end with their step
constexpr double BAR = 44;               // the top bar
constexpr Color PANEL{0.07, 0.055, 0.085, 0.9};

// Writes only the values that the target holds, so the rest of the object stays as it is. Rotation
// is not among them: the motions that turn something belong to the confetti, which is thrown only
// while moves is true.
void put(Ref<Object> object, const Target& to) {
    if (to.x) object->x = *to.x;
    if (to.y) object->y = *to.y;
    if (to.xScale) object->xScale = *to.xScale;
    if (to.yScale) object->yScale = *to.yScale;
    if (to.alpha) object->alpha = *to.alpha;
}

class Night : public Scene {
    // The phase decides what a tap does and whether reveal() may run. A category goes from INTRO
    // through WAITING to REVEALED, then the next one starts at INTRO again. RESULTS can follow
    // from any other phase, because the skip button calls results() directly.
    enum class Phase { OPENING, INTRO, WAITING, REVEALED, RESULTS } phase = Phase::OPENING;

    store::EditionView edition;
    // The categories in the order they are shown; position is the index of the current one. The
    // dots, the banner and celebrate() all read order[position], so position has to be set before
    // any of them is called.
    std::vector<store::EditionCategory> order;
    size_t position = 0;
    bool replay = false;

    theme::ScreenRect screen;
    double left = 0, width = 0; // of the page
    bool compact = false;
    look::AwardPalette palette;

    Ref<Group> layer, dots, skip; // the pages lie in the layer
    // page takes what the current step draws. leaving is the page before it while it slides out;
    // endStep() removes it, so two old pages never slide at once.
    Ref<Group> page, leaving;

    // ---- steps

    bool moves = false;                          // things take their time
    std::vector<engine::Timer> timers;           // of this step
    std::vector<std::function<void()>> arrivals; // put everything that is still on its way in its place
    // Zero means that no riser is playing. reveal() and results() both take the channel with
    // std::exchange, so whichever comes first fades the sound and the other finds zero.
    int riser = 0;                               // its channel

    // With motion off the work runs at once, inside the call, before the caller's next statement.
    // Callers must therefore have set up whatever the work needs before they hand it over.
    void later(double delay, std::function<void()> work) {
        if (moves)
            timers.push_back(engine::after(delay, std::move(work)));
        else
            work();
    }
    // An empty object is passed over, so callers need not check for pictures that failed to load
    // or for a missing verdict. With motion off the end values are set and done is called straight
    // away. A there-and-back motion would then stay at its far end, so such motions are started
    // only while moves is true.
    void go(Ref<Object> object, const Target& to, Course course = {}) {
        if (!object) return;
        if (!moves) {
            put(object, to);
            if (course.done) course.done();
            return;
        }
        course.tag = STEP;
        engine::move(object, to, std::move(course));
    }
    // Comes from (dx, dy) beside its place, unseen and maybe smaller.
    void arrive(Ref<Object> object, double dx, double dy, const Course& course, double scale = 1) {
        // The object must already stand where it belongs, because that place is read before it is
        // shifted. A card at y 300 with dy 16 starts unseen at 316 and moves back to 300. With
        // motion off it simply stays where it is.
        if (!object || !moves) return;
        Target place{.x = object->x,
                     .y = object->y,
                     .xScale = object->xScale,
                     .yScale = object->yScale,
                     .alpha = object->alpha};
        // Kept so that settle() can finish the arrival early when a tap or the reveal comes before
        // the motion has ended.
        arrivals.push_back([object, place] { put(object, place); });
        object->x += dx;
        object->y += dy;
        object->xScale *= scale;
        object->yScale *= scale;
        object->alpha = 0;
        go(object, place, course);
    }
    // Nothing of the last step may happen any more.
    void endStep() {
        // The list is emptied before the timers are cancelled, so the next step starts with none.
        // This also ends the timer of a step that a tap has overtaken, such as the opening's own
        // call of category(0).
        for (engine::Timer timer : std::exchange(timers, {})) engine::cancel(timer);
        engine::cancelMotions(STEP);
        // The slide that would have removed the old page in its done was cancelled just above, so
        // the page is removed here.
        if (leaving) leaving->remove();
        // The setting is read again at each step, so a change takes effect from the next one. It
        // also overwrites a false that moveOn() has set, which is why reveal() calls endStep()
        // only while moves is true.
        moves = motion::enabled();
    }
    // Belongs after endStep(): a motion still running would otherwise go on moving the things that
    // have just been put in place.
    void settle() {
        for (const auto& arrival : std::exchange(arrivals, {})) arrival();
    }
    void turnPage() {
        endStep();
        // These arrivals belong to the page that is going. They are dropped and not run, since
        // nobody needs its things in place any more.
        arrivals.clear();
        leaving = std::exchange(page, layer->add<Group>());
        if (!leaving) return;
        if (!moves) return leaving->remove();
        // The old page fades out to the left while category() brings the new one in from the
        // right. done holds its own reference, because leaving may name another page later.
        go(leaving, {.x = -48, .alpha = 0},
           {.time = 240, .easing = ease::inQuad, .done = [gone = leaving] { gone->remove(); }});
    }

    // ---- the scene

    void create(const Params& params) override {
        auto found = store::edition(db(), who(), params["year"].whole(), params["ceremony"].whole());
        replay = params["replay"].truth();
        screen = theme::screen();
        compact = screen.height < 560;
        width = std::min(screen.width - 32, 520.0);
        left = screen.centerX - width / 2;
        palette = found ? look::palette(found->ceremony->color) : look::palette();
        moves = motion::enabled();
        look::stage(view(), palette.main, found ? found->ceremony->id * 13 : 13);
        // Without an edition or without categories there is just a message and the button.
        // Returning here keeps the rest from running, which reads edition.ceremony and order[0]
        // without a check.
        if (!found || found->categories.empty()) {
            kit::label(view(), strings::NOM_NONE, screen.centerX, screen.centerY,
                       {.style = theme::type::headline, .centred = true, .fit = width});
            doneButton(view());
            return functions::mask(view());
        }
        edition = std::move(*found);
        // Marked as soon as the scene opens, so a night that is left or skipped halfway counts as
        // shown too. A replay leaves the mark alone.
        if (!replay) store::markShown(db(), who(), edition.year, edition.ceremony->id);
        order = night::runningOrder(edition);

        // Unseen, it catches taps anywhere below the top bar. It is added before the layer and so
        // lies beneath the pages, which lets their buttons take their own taps first. It stops
        // short of the bar, so a near miss beside skip or close does not move the night on.
        Ref<Rect> floor = kit::rect(view(), screen.left, screen.top + BAR, screen.width,
                                    screen.fullBottom - screen.top - BAR, engine::BLACK);
        floor->visible = false;
        floor->takesWhenHidden = true;
        floor->onTap([this](const engine::Tap&) {
            moveOn();
            return true;
        });
        layer = view().add<Group>();
        topBar();
        // With motion off the opening is left out, since it does nothing but lead to the first
        // category.
        moves ? opening() : category(0);
        functions::mask(view());
    }
    void destroy() override { look::stopSounds(); }

    void topBar() {
        constexpr double EMBLEM = 30, CLOSE = 30;
        const engine::TextStyle small{font::semi, 13};
        // As wide as its word plus 26, between 54 and 100. A word 40 wide gives 66; in a long
        // translation the button stops at 100 and the label has to fit into 88.
        double leave = std::clamp(engine::measure(strings::SHOW_SKIP, small).width + 26, 54.0, 100.0);
        double middle = screen.top + BAR / 2 + 4, x = left + EMBLEM + 8;
        // What is left for the name between the emblem and the two buttons. On a page 358 wide
        // with a skip button of 66 that is 358 - 66 - 30 - 16 - 38 = 208.
        double room = left + width - leave - CLOSE - 16 - x;
        const catalog::Ceremony& show = *edition.ceremony;
        // Measured at 11 although the label asks for 14: the full name is kept as long as it would
        // fit at the smaller size, and only beyond that does the short name take its place.
        bool fits = engine::measure(show.name, {font::bold, 11}).width <= room;
        look::emblem(view(), edition.ceremony->key, left + EMBLEM / 2, middle, EMBLEM);
        kit::label(view(), fits ? show.name : show.shortName, x, middle - 8,
                   {.font = font::bold, .size = 14, .color = palette.light, .anchorY = 0.5, .fit = room});
        if (replay) {
            kit::label(view(), std::to_string(edition.year), x, middle + 9,
                       {.style = theme::type::caption, .anchorY = 0.5});
        } else {
            look::Chip live = look::chip(
                view(), strings::SHOW_TONIGHT + " · " + std::to_string(edition.year), x, middle + 10,
                {.size = 8, .pad = 12, .height = 16, .fill = Color{0.86, 0.12, 0.2}, .anchorX = 0, .fit = room});
            // Goes past go() on purpose of its lifetime: the chip belongs to the top bar, which
            // outlasts the pages, so the pulse must not carry the step's tag.
            if (moves) engine::move(live.group, {.alpha = 0.6}, {.time = 900, .times = 0, .thereAndBack = true});
        }
        skip = barButton(left + width - CLOSE - 6 - leave / 2, middle, leave, [this] { results(); });
        kit::label(skip, strings::SHOW_SKIP, 0, 0,
                   {.font = small.font, .size = small.size, .centred = true, .fit = leave - 12});
        Ref<Group> close = barButton(left + width - CLOSE / 2, middle, CLOSE, [this] { finish(); });
        icons::draw(close, "close", 0, 0, 14);
        close->name = "back";
        dots = view().add<Group>();
    }

    Ref<Group> barButton(double x, double y, double wide, kit::Handler onTap) {
        Ref<Group> button = view().add<Group>();
        button->x = x;
        button->y = y;
        Ref<Rect> ground = button->add<Rect>(wide, 30.0, 15.0);
        ground->fill = Color{0, 0, 0, 0.45};
        ground->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.3), .width = 1};
        kit::onTap(ground, std::move(onTap));
        return button;
    }

    // Draws the whole row anew from phase and position, so both must be set before the call. The
    // opening and the results show no dots.
    void drawDots() {
        dots->clear();
        if (phase == Phase::OPENING || phase == Phase::RESULTS) return;
        for (size_t i = 0; i < order.size(); i++) {
            Ref<Circle> dot = dots->add<Circle>(i == position ? 4.0 : 2.6);
            // Centred around the middle of the screen, 13 apart: five dots lie at -26, -13, 0, 13
            // and 26.
            dot->x = screen.centerX + (double(i) - double(order.size() - 1) / 2) * 13;
            dot->y = screen.top + BAR + (compact ? 7 : 14);
            dot->fill = i < position    ? palette.main.withAlpha(0.5)
                        : i == position ? palette.main
                                        : engine::WHITE.withAlpha(0.22);
        }
    }

    // During a category the first tap shows the winner and the second goes on to the next
    // category, or to the results after the last. On the results page a tap does nothing.
    void moveOn() {
        if (phase == Phase::OPENING) return category(0);
        if (phase == Phase::INTRO || phase == Phase::WAITING) {
            endStep();
            settle();
            // With moves off, reveal() puts everything in its end state within this call. The
            // sounds still play, but there is no confetti and the hint does not pulse.
            moves = false;
            // The tap may come in INTRO, before the timer has set WAITING, and reveal() returns at
            // once in any other phase.
            phase = Phase::WAITING;
            reveal();
            moves = motion::enabled();
        } else if (phase == Phase::REVEALED) {
            position + 1 < order.size() ? category(position + 1) : results();
        }
    }

    // ---- the opening

    void opening() {
        // Made directly and not through turnPage(), as there is no page yet that would have to
        // leave. The phase is still OPENING from its initial value.
        page = layer->add<Group>();
        double y = screen.centerY - 40, size = compact ? 130 : 168;
        Ref<Image> light = look::glow(page, screen.centerX, y, size, palette.main, 0.6);
        arrive(light, 0, 0, {.time = 700});
        look::breathe(look::glow(page, screen.centerX, y, size * 0.6, palette.light, 0.12));
        Ref<Image> emblem = look::emblem(page, edition.ceremony->key, screen.centerX, y, size);
        arrive(emblem, 0, 0, {.time = 640, .delay = 120, .easing = ease::outBack}, 0.7);
        Ref<Label> name = kit::label(page, edition.ceremony->name, screen.centerX, y + size / 2 + 22,
                                     {.font = font::black,
                                      .size = compact ? 26.0 : 32.0,
                                      .width = width,
                                      .align = engine::Align::CENTER,
                                      .anchorX = 0.5});
        arrive(name, 0, 10, {.time = 420, .delay = 420});
        // The ceremony's name may wrap within the page width, so this line is placed by the height
        // the name really has.
        Ref<Label> count =
            kit::label(page, look::caps(strings::OPEN_CATEGORIES(order.size())), screen.centerX,
                       name->y + name->height() + 22 - 10,
                       {.font = font::bold, .size = 13, .color = palette.light, .centred = true, .fit = width});
        arrive(count, 0, 0, {.time = 420, .delay = 620});
        look::sound("crowd", 0.35, 2600);
        // A tap may get there first. category() then cancels this timer by way of turnPage(), so
        // the first category is not started twice.
        later(2000, [this] { category(0); });
    }

    // ---- a category

    struct Card {
        // The frame, the veil and the won chip exist on each card from the start with alpha 0.
        // reveal() merely fades in those that apply, so nothing has to be laid out again.
        Ref<Group> group, won;
        Ref<Rect> frame, veil;
        bool winner = false;
    };
    std::vector<Card> cards;
    struct Envelope {
        Ref<Group> group, seal;
        Ref<Image> flap;
        Ref<Rect> letter;
        // Lies on the page beside the envelope's group, so it does not swell or drop with it and
        // reveal() has to fade it separately.
        Ref<Label> line;
    } envelope;
    struct Banner {
        Ref<Group> group, verdict;
        Ref<Image> halo;
        double x = 0, y = 0;
    } banner;
    Ref<Label> hint;

    void category(size_t next) {
        if (next > 0) look::sound("whoosh", 0.5);
        // Must come before anything is drawn, because it makes the new page. drawDots() follows
        // once phase and position are set.
        turnPage();
        phase = Phase::INTRO;
        position = next;
        drawDots();
        const store::EditionCategory& held = order[position];
        double counter = screen.top + (compact ? 68 : 82), x = screen.centerX;

        Ref<Label> number =
            kit::label(page, look::caps(strings::SHOW_CATEGORY_OF(position + 1, order.size())), x, counter,
                       {.font = font::bold, .size = 11, .color = color::text.withAlpha(0.6), .centred = true});
        Ref<Label> name =
            kit::label(page, strings::category(*held.category, edition.year), x, counter + (compact ? 20 : 26),
                       {.style = theme::type::title, .centred = true, .fit = width});
        Ref<Rect> rule = page->add<Rect>(46.0, 3.0, 1.5);
        rule->x = x;
        rule->y = counter + (compact ? 36 : 50);
        rule->fill = palette.main;
        // Later categories slide in as a whole page, matching the old one's way out. The first has
        // the opening before it or nothing at all, so its heading appears piece by piece.
        if (position > 0) {
            arrive(page, 48, 0, {.time = 280, .easing = ease::outCubic});
        } else {
            arrive(number, 0, 0, {.time = 300});
            arrive(name, 0, 0, {.time = 380, .delay = 60});
            arrive(rule, 0, 0, {.time = 420, .delay = 160, .easing = ease::outCubic}, 0.01);
        }

        // Laid out from both ends: the hint and the envelope's band from the bottom, the heading
        // from the top, and the cards get the room between. On a tall screen from 0 to 800, middle
        // is 706, top is 152 and room is 484.
        double foot = screen.bottom - 16, band = compact ? 96 : 120, middle = foot - 18 - band / 2;
        double top = counter + (compact ? 46 : 70), room = middle - band / 2 - 10 - top;
        size_t count = held.nominees.size();
        double height = std::clamp(std::floor(room / double(count)) - 8, 40.0, 56.0);
        // Cards stand 8 apart if they fit, otherwise closer, so that the last one ends where the
        // room does. Eight nominees in a room of 286 get height 40 and step 246 / 7 = 35.1, and
        // the last card ends at 286. The max keeps a single nominee from dividing by zero.
        double step = std::min(height + 8, (room - height) / std::max(1.0, double(count) - 1));
        cards.clear();
        for (size_t i = 0; i < count; i++) {
            cards.push_back(card(held.nominees[i], top + step * double(i), height));
            arrive(cards.back().group, 0, 16,
                   {.time = 380, .delay = 140 + 75 * double(i), .easing = ease::outCubic});
        }
        // Room the cards leave over makes the envelope larger and lifts it a little. Five cards
        // with step 64 in a room of 484 leave 164: the envelope goes up by 32.8 and grows by the
        // full 0.45, which is reached at 67.5.
        double spare = std::max(0.0, room - step * double(count));
        seal(middle - spare * 0.2, band, (compact ? 0.72 : 1) + std::min(0.45, spare / 150));
        // After the cards and the envelope, so that the banner lies in front of both when it
        // appears.
        prepareBanner(middle, band);
        hint =
            kit::label(page, "", x, foot,
                       {.font = font::medium, .size = 13, .color = color::text.withAlpha(0.75), .centred = true});

        // About when the last card has arrived. With five nominees it starts at 440 and ends at
        // 820, and ready is 815; the envelope then comes in until 1275 and opens by itself at
        // 2315.
        double ready = 140 + 75 * double(count) + 300;
        arrive(envelope.group, 0, 40, {.time = 460, .delay = ready, .easing = ease::outBack});
        arrive(envelope.line, 0, 0, {.time = 300, .delay = ready + 260});
        // With motion off this runs immediately, and it has to, because the direct call of
        // reveal() below needs the phase WAITING.
        later(ready, [this] {
            phase = Phase::WAITING;
            if (moves) riser = look::sound("riser", 0.55);
        });
        if (!moves) return reveal();
        later(ready + 460, [this] {
            // Read when the envelope has just arrived, and multiplied, because seal() gave it a
            // scale of its own: 1.45 swells to 1.508 and not to 1.04.
            double scale = envelope.group->xScale;
            go(envelope.group, {.xScale = 1.04 * scale, .yScale = 1.04 * scale},
               {.time = 260, .times = 2, .thereAndBack = true});
        });
        later(ready + 1500, [this] { reveal(); });
    }

    // y is the card's upper edge, but the group is placed at its centre, so the winner grows
    // evenly around its middle in reveal(). Everything inside is measured from that centre.
    Card card(const Nominee& one, double y, double height) {
        constexpr double RADIUS = 16;
        bool small = height < 50;
        Card card{.group = page->add<Group>(), .winner = one.won};
        card.group->x = screen.centerX;
        card.group->y = y + height / 2;
        Group& group = card.group;
        // right is the edge up to which the names may run, and it moves left with each chip. On a
        // width of 358 with the large face, the names start at -121 and right starts at 165.
        double edge = -width / 2, face = small ? 28 : 36, x = edge + 12 + face + 10, right = -edge - 14;
        Ref<Rect> ground = group.add<Rect>(width, height, RADIUS);
        ground->fill = PANEL;
        ground->stroke = engine::Stroke{.paint = one.npc ? engine::WHITE.withAlpha(0.08) : color::tint,
                                        .width = one.npc ? 1.0 : 1.5};
        look::face(group, db(), who(), one, edge + 12 + face / 2, 0, face);
        if (!one.npc)
            right -=
                look::chip(
                    group, strings::NOM_YOU, right, 0,
                    {.size = 9, .pad = 14, .height = 19, .ink = engine::BLACK, .fill = color::tint, .anchorX = 1})
                    .width +
                6;
        // Made for losers as well, and its width is always taken from the names. They need not be
        // fitted again at the reveal, and their size does not give the winner away beforehand.
        look::Chip won = look::chip(group, strings::NOM_WON, right, 0,
                                    {.size = 9,
                                     .pad = 14,
                                     .height = 19,
                                     .ink = palette.ink,
                                     .fill = look::metal(palette.main),
                                     .anchorX = 1});
        card.won = won.group;
        card.won->alpha = 0;
        right -= won.width + 8;
        look::Names names = look::names(one);
        bool two = !names.second.empty();
        kit::label(group, names.first, x, two ? (small ? -7 : -9) : 0,
                   {.font = font::semi,
                    .size = small ? 14.0 : 16.0,
                    .color = one.npc ? color::text : look::mix(color::tint, engine::WHITE, 0.2),
                    .anchorY = 0.5,
                    .fit = right - x});
        if (two)
            kit::label(group, names.second, x, small ? 9 : 10,
                       {.size = small ? 11.0 : 13.0,
                        .color = color::text.withAlpha(0.6),
                        .anchorY = 0.5,
                        .fit = right - x});
        // The frame and then the veil are added last, so they lie over the face and the names. The
        // veil reaches 1 past the card on each side, to dim its outline too.
        card.frame = group.add<Rect>(width, height, RADIUS);
        card.frame->fill = Gradient{palette.main.withAlpha(0.22), palette.main.withAlpha(0)};
        card.frame->stroke = engine::Stroke{.paint = palette.main, .width = 2.5};
        card.frame->alpha = 0;
        card.veil = group.add<Rect>(width + 2, height + 2, RADIUS);
        card.veil->fill = Color{0.02, 0.015, 0.03};
        card.veil->alpha = 0;
        return card;
    }

    // The order of adding makes the layers: back, letter, front, flap, seal. The letter is hidden
    // behind the front until reveal() pushes it up.
    void seal(double middle, double band, double scale) {
        constexpr double WIDE = 132, HIGH = 87;
        envelope = {};
        envelope.group = page->add<Group>();
        Group& group = envelope.group;
        group.x = screen.centerX;
        group.y = middle - (compact ? 8 : 10);
        group.xScale = group.yScale = scale;
        Ref<Rect> back = group.add<Rect>(WIDE - 8, HIGH - 6, 5.0);
        back->fill = palette.dark;
        envelope.letter = group.add<Rect>(WIDE - 28, HIGH - 24, 4.0);
        envelope.letter->fill = Gradient{{1, 0.98, 0.93}, {0.86, 0.82, 0.78}};
        // Both pieces hang from their upper edge. That lets the flap turn about its fold when
        // reveal() takes its yScale below zero. A picture that is not there gives an empty
        // reference, which is handed back as it is.
        auto paper = [&](const char* file, double y, double height) {
            Ref<Image> image = engine::addImage(group, std::string("images/awards/") + file, WIDE, height);
            if (image) {
                image->tint = look::mix(palette.main, engine::WHITE, 0.12);
                image->y = y;
                image->anchorY = 0;
            }
            return image;
        };
        paper("envelope.png", -HIGH / 2, HIGH);
        envelope.flap = paper("flap.png", -HIGH / 2 + 1, WIDE * 124 / 256);
        envelope.seal = group.add<Group>();
        envelope.seal->y = 6;
        engine::addImage(envelope.seal, "images/awards/seal.png", 40, 40);
        look::emblem(envelope.seal, edition.ceremony->key, 0.5, 1, 21);
        envelope.line = kit::label(
            page, look::caps(strings::SHOW_WINNER_IS), screen.centerX, middle + band / 2 - (compact ? 4 : 6),
            {.font = font::bold, .size = 11, .color = palette.light, .centred = true, .fit = width});
    }

    // Builds the banner complete but hidden before the envelope opens. The halo and the verdict
    // lie on the page and not in the group, so they keep their size while the banner grows and are
    // faded in separately.
    void prepareBanner(double middle, double band) {
        banner = {};
        banner.x = screen.centerX;
        banner.y = middle + 6;
        banner.halo = look::glow(page, banner.x, banner.y, width * 0.44, palette.main, 0.7, 0.7);
        if (banner.halo) banner.halo->alpha = 0;
        banner.group = page->add<Group>();
        banner.group->x = banner.x;
        banner.group->y = banner.y;
        banner.group->visible = false;

        const store::EditionCategory& held = order[position];
        auto won = std::ranges::find_if(held.nominees, &Nominee::won);
        // Without a winner the group stays empty and the verdict unset; reveal() then finds no
        // winning card and leaves the banner hidden. If several have won, the banner names the
        // first, though each of their cards is marked.
        if (won == held.nominees.end()) return;
        Group& group = banner.group;
        // The statuette is taller than the plate and rises above it. With a band of 120 and a
        // width of 358, the plate is 86 high and the figure 112; the names start at -72 and have
        // 235 to run.
        double height = band - 34, edge = width / 2, figure = height + 26, x = -edge + 24 + figure * 0.74;
        Ref<Rect> plate = group.add<Rect>(width, height, 20.0);
        plate->fill = Gradient{palette.light, look::mix(palette.main, engine::BLACK, 0.12)};
        plate->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.6), .width = 1.5};
        Ref<Rect> sheen = group.add<Rect>(width - 12, height * 0.42, 14.0);
        sheen->y = -height * 0.24;
        sheen->fill = Gradient{engine::WHITE.withAlpha(0.34), engine::WHITE.withAlpha(0.04)};
        look::statuette(group, edition.ceremony->key, -edge + 14 + figure * 0.37, height / 2 - 5, figure);
        look::Names names = look::names(*won);
        kit::label(group, names.first, x, names.second.empty() ? 3 : -6,
                   {.style = theme::type::title, .color = palette.ink, .anchorY = 0.5, .fit = edge - 16 - x});
        if (!names.second.empty())
            kit::label(group, names.second, x, 18,
                       {.font = font::semi,
                        .size = 15,
                        .color = palette.ink.withAlpha(0.75),
                        .anchorY = 0.5,
                        .fit = edge - 16 - x});

        // Compares places in the list and not odds. Among equal highest odds the first nominee is
        // the favourite, so a winner further down with the same odds is announced as an upset.
        auto favourite = std::ranges::max_element(held.nominees, {}, &Nominee::odds);
        look::Chip verdict =
            look::chip(page, won == favourite ? strings::SHOW_FAVOURITE : strings::SHOW_UPSET,
                       banner.x + (x + edge) / 2, banner.y - height / 2 - 2,
                       {.pad = 22, .ink = palette.light, .fill = Color{0.06, 0.05, 0.08}, .stroke = palette.main});
        banner.verdict = verdict.group;
        banner.verdict->alpha = 0;
    }

    // ---- the winner

    void reveal() {
        // The timer and a tap can both lead here; whichever comes second finds REVEALED and does
        // nothing.
        if (phase != Phase::WAITING) return;
        // Skipped when moves is false, since endStep() would switch it on again and the tap would
        // no longer show everything at once. moveOn() has by then ended the step itself.
        if (moves) endStep();
        settle();
        phase = Phase::REVEALED;
        look::fadeSound(std::exchange(riser, 0), 250);
        look::sound("paper", 0.9);

        go(envelope.seal, {.xScale = 1.7, .yScale = 1.7, .alpha = 0}, {.time = 200, .easing = ease::outQuad});
        go(envelope.flap, {.yScale = -0.8}, {.time = 260, .delay = 60});
        // The flap turns from 60 to 320, so this falls in the middle of its turn. Before that it
        // has to cover the letter, afterwards the letter has to cover it.
        later(190, [flap = envelope.flap] { // upright: it falls open behind the letter
            if (!flap) return;
            flap->toBack();
            flap->y += 6;
        });
        go(envelope.letter, {.y = -30}, {.time = 260, .delay = 150, .easing = ease::outBack});
        go(envelope.line, {.alpha = 0}, {.time = 200, .delay = 120});
        // Sinks and fades only after the letter has begun to rise, and overlaps with the banner,
        // which starts at 360 in the same place.
        go(envelope.group, {.y = envelope.group->y + 26, .alpha = 0},
           {.time = 280, .delay = 330, .easing = ease::inQuad});

        bool won = false;
        for (const Card& card : cards) {
            won |= card.winner;
            if (!card.winner) {
                go(card.veil, {.alpha = 0.64}, {.time = 360, .delay = 560});
                continue;
            }
            go(card.frame, {.alpha = 1}, {.time = 420, .delay = 560});
            go(card.group, {.xScale = 1.035, .yScale = 1.035},
               {.time = 420, .delay = 560, .easing = ease::outBack});
            go(card.won, {.alpha = 1}, {.time = 240, .delay = 640});
        }
        if (won) {
            banner.group->visible = true;
            // The small, unseen start is set only if a motion follows from it. Otherwise the
            // banner is already at its place and size.
            if (moves) {
                banner.group->xScale = banner.group->yScale = 0.55;
                banner.group->y = banner.y + 18;
                banner.group->alpha = 0;
            }
            go(banner.group, {.y = banner.y, .xScale = 1, .yScale = 1, .alpha = 1},
               {.time = 460, .delay = 360, .easing = ease::outBack});
            go(banner.halo, {.alpha = 0.8}, {.time = 600, .delay = 420});
            go(banner.verdict, {.alpha = 1}, {.time = 260, .delay = 820});
            later(420, [this] { celebrate(); });
        }
        hint->text = i18n::tr(strings::SHOW_TAP);
        // The label was fitted while it was still empty, so the width has to be checked again now
        // that it has its text.
        kit::shrink(hint, width, 9);
        if (!moves) return;
        hint->alpha = 0;
        // The pulse starts once the hint has faded in, so the two do not pull at the same alpha.
        // It goes through go() and ends with the step.
        go(hint, {.alpha = 1}, {.time = 300, .delay = 1100, .done = [this] {
                                    go(hint, {.alpha = 0.45}, {.time = 900, .times = 0, .thereAndBack = true});
                                }});
    }

    void celebrate() {
        const std::vector<Nominee>& nominees = order[position].nominees;
        // More than one nominee may have won, so all of them are looked at. The player's own win
        // brings louder applause, a further sound and a buzz; for anyone else it ends with the
        // applause.
        bool mine = std::ranges::any_of(nominees, [](const Nominee& one) { return one.won && !one.npc; });
        look::sound("impact", 0.7);
        look::sound("applause", mine ? 0.9 : 0.55);
        if (!mine) return;
        look::sound("big_moment", 0.8, 3600);
        kit::haptic();
        if (moves) confetti(page, banner.x, banner.y, int(position) * 97 + edition.year);
    }

    // Bursts upwards and rains down. The same win always throws it the same way.
    void confetti(Group& parent, double x, double y, int seed) {
        constexpr int PIECES = 36;
        const std::array<Color, 4> colors{palette.main, palette.light, engine::WHITE, color::tint};
        // Shared, because the pieces draw from it again when they begin to fall, long after this
        // function has returned.
        auto random = std::make_shared<ChartRandom>(seed);
        auto between = [random](double least, double most) { return least + random->fraction() * (most - least); };
        for (int k = 1; k <= PIECES; k++) {
            Ref<Shape> piece;
            // The test for three comes first, which divides the 36 pieces evenly: 12 circles, 12
            // wide strips and 12 narrow ones.
            if (k % 3 == 0)
                piece = parent.add<Circle>(2.6);
            else if (k % 2 == 0)
                piece = parent.add<Rect>(4.0, 9.0);
            else
                piece = parent.add<Rect>(3.0, 12.0);
            piece->fill = colors[size_t(k % 4)];
            // A tap on a piece has to reach the floor below, or the confetti would hold up the
            // night.
            piece->takesTouches = false;
            piece->x = x;
            piece->y = y;
            // y grows downwards, so angles between -0.95 and -0.05 of pi all point up. The values
            // are drawn in the order they stand here; changing that order changes the throw for
            // the same seed.
            double angle = between(-0.95, -0.05) * std::numbers::pi, far = between(70, 170), turn = between(0, 360),
                   spin = between(-200, 200);
            piece->rotation = turn;
            // Starts from where the burst has left the piece, which is why x, y and rotation are
            // read here and not earlier. The piece removes itself at the end; if the page turns
            // first, it goes with the page.
            auto fall = [this, piece, between] {
                double time = between(800, 1300), drift = between(-30, 30), drop = between(140, 260),
                       more = between(-360, 360);
                go(piece,
                   {.x = piece->x + drift, .y = piece->y + drop, .rotation = piece->rotation + more, .alpha = 0},
                   {.time = time, .easing = ease::inQuad, .done = [piece] { piece->remove(); }});
            };
            go(piece, {.x = x + far * std::cos(angle), .y = y + far * std::sin(angle), .rotation = turn + spin},
               {.time = 420, .easing = ease::outQuad, .done = fall});
        }
    }

    // ---- the results

    int placed = 0; // things on the page so far, which follow one after another

    template <class Thing>
    Thing follow(Thing thing) {
        // Counted before it is used, so the first thing starts after 420, the second after 480 and
        // the fifth after 660. The thing is handed back, so a label can be made, sent on its way
        // and measured in one go.
        placed++;
        arrive(thing, 0, 12, {.time = 360, .delay = 360 + 60.0 * placed, .easing = ease::outCubic});
        return thing;
    }

    // If the ceremony has a genre and the player has no song in it, the text says so. Otherwise
    // one of several messages is picked by year and ceremony: the same night always gives the same
    // one, and the next year moves on by one.
    std::string unnamed() {
        const catalog::Ceremony& show = *edition.ceremony;
        bool another = !show.genre.empty() &&
                       !db().row<int>("SELECT 1 FROM item_genre WHERE who = ? AND kind = 'song' AND genre = ?",
                                      who(), std::string(show.genre));
        if (another) return strings::SHOW_OTHER_MUSIC;
        return strings::SHOW_NOT_NOMINATED[size_t(edition.year + show.id) % strings::SHOW_NOT_NOMINATED.size()];
    }

    void results() {
        // The results are worked out from the whole edition and not from what has been revealed,
        // so the skip button may bring them up at any point. A second call changes nothing.
        if (phase == Phase::RESULTS) return;
        // Skipping may leave out the reveal that would have faded the riser.
        look::fadeSound(std::exchange(riser, 0), 200);
        turnPage();
        phase = Phase::RESULTS;
        drawDots();
        skip->visible = false;
        placed = 0;
        night::Results night = night::results(edition);
        bool won = !night.mine.empty(), nominated = night.nominations > 0;
        double x = screen.centerX, heading = screen.top + (compact ? 62 : 78), figure = compact ? 96 : 136;
        // y runs down the page as the parts are added. On a tall screen with top 0, foot is 228
        // and y starts at 240; a nomination takes it to 312 and a win to 342.
        double foot = heading + 14 + figure, y = foot + 12;

        kit::label(page, look::caps(strings::SHOW_RESULTS), x, heading,
                   {.font = font::bold, .size = 13, .color = palette.light, .centred = true, .fit = width});
        Ref<Image> light =
            look::glow(page, x, foot - figure / 2, compact ? 90 : 120, palette.main, won ? 0.55 : 0.14);
        arrive(light, 0, 0, {.time = 700, .delay = 200});
        // Waits for the light's arrival, which ends at 200 + 700, so the two do not work on it
        // together.
        if (won) later(900, [light] { look::breathe(light, 1.08, 1400); });
        arrive(look::statuette(page, edition.ceremony->key, x, foot, figure, !won), 0, 26,
               {.time = 520, .delay = 120, .easing = ease::outCubic});

        if (nominated) {
            Ref<Label> count = kit::label(
                page, std::to_string(night.mine.size()), x, y + 22,
                {.style = theme::type::hero, .color = won ? palette.main : color::secondaryLabel, .centred = true});
            if (won) {
                motion::countUp(count, double(night.mine.size()), {}, 600);
                // Shortly after the count has reached its end at 600.
                later(680, [count] { motion::pop(count, 1.2, 280); });
            }
            follow(kit::label(page,
                              look::caps((night.mine.size() == 1 ? strings::TROPHY : strings::TROPHIES) + "  ·  " +
                                         strings::SHOW_WINS_OF(night.mine.size(), night.nominations)),
                              x, y + 52,
                              {.font = font::bold,
                               .size = 12,
                               .color = color::text.withAlpha(0.7),
                               .centred = true,
                               .fit = width}));
            y += 72;
            if (won) {
                follow(
                    look::chip(page, strings::SHOW_EFFECT(night.popularity, night.fans), x, y + 6,
                               {.size = 11, .height = 24, .ink = engine::BLACK, .fill = color::good, .fit = width})
                        .group);
                y += 30;
            }
        } else {
            Ref<Label> text = follow(kit::label(page, unnamed(), x, y,
                                                {.size = 15,
                                                 .color = color::text.withAlpha(0.8),
                                                 .width = width - 12,
                                                 .align = engine::Align::CENTER,
                                                 .anchorX = 0.5}));
            // The message may take several lines, so its real height decides where the lists
            // begin.
            y += text->height() + 18;
        }
        double end = screen.bottom - 70 - 10; // above the button
        // The player's wins take their room first and hand on where they stopped; the other
        // winners get what remains above end.
        y = myWins(night, y, end);
        bigWinners(night, y, end, nominated ? 3 : 5);
        // The button gets a group of its own, so that follow() can move it as one thing.
        Ref<Group> button = page->add<Group>();
        doneButton(button);
        follow(button);
        if (won) look::sound("applause", 0.8);
    }

    double myWins(const night::Results& night, double y, double end) {
        constexpr double ROW = 52, PITCH = 60, MORE = 22;
        size_t shown = 0;
        for (; shown < night.mine.size(); shown++) {
            const night::Results::Win& win = night.mine[shown];
            // A row is shown only if the line counting the rest would still fit below it, unless
            // it is the last win. With y 380 and end 500, three wins show one row, as the second
            // would need 440 + 58 + 22 = 520; of two wins both are shown, the second ending at
            // 498.
            if (y + 58 + (shown + 1 < night.mine.size() ? MORE : 0) > end) break;
            Ref<Group> row = page->add<Group>();
            row->x = left;
            row->y = y;
            kit::rect(row, 0, 0, width, ROW, PANEL, 16)->stroke =
                engine::Stroke{.paint = palette.main.withAlpha(0.45), .width = 1};
            look::emblem(row, edition.ceremony->key, 30, ROW / 2, 36);
            kit::label(row, strings::category(*win.category, edition.year), 58, 17,
                       {.font = font::semi, .size = 15, .anchorY = 0.5, .fit = width - 72});
            kit::label(row, win.title, 58, 36, {.style = theme::type::footnote, .anchorY = 0.5, .fit = width - 72});
            follow(row);
            y += PITCH;
        }
        if (shown == night.mine.size()) return y;
        follow(kit::label(page, strings::MORE(night.mine.size() - shown), screen.centerX, y + 6,
                          {.font = font::semi, .size = 13, .color = palette.light, .centred = true}));
        return y + 24;
    }

    void bigWinners(const night::Results& night, double y, double end, size_t most) {
        constexpr double ROW = 30;
        // At least 60 must be free. After the 6 and the heading's 22 that leaves 32, so one row of
        // 30 always fits and the count below cannot come out as zero or negative.
        if (night.others.empty() || y + 60 > end) return;
        y += 6;
        // The smallest of the wanted number, the winners there are and the rows that fit. With y
        // 406 and end 500, (500 - 406 - 22) / 30 gives 2.
        size_t rows = std::min({most, night.others.size(), size_t((end - y - 22) / ROW)});
        follow(kit::rect(page, left - 8, y - 8, width + 16, 28 + ROW * double(rows) + 6, PANEL, 16));
        follow(kit::label(page,
                          look::caps(night.mine.empty() ? strings::SHOW_BIG_WINNERS : strings::SHOW_OTHER_WINNERS),
                          left, y, {.font = font::bold, .size = 11, .color = color::text.withAlpha(0.6)}));
        y += 22;
        std::vector<Ref<Label>> names;
        // The names get 64 percent of the width and the number of wins 30 at the right; the track
        // has the rest. A width of 358 puts the bar at 229 with a track of 99.
        const double bar = 0.64 * width, track = width - 30 - bar;
        for (size_t i = 0; i < rows; i++, y += ROW) {
            const night::Results::Winner& winner = night.others[i];
            Ref<Group> row = page->add<Group>();
            row->x = left;
            row->y = y + ROW / 2;
            Ref<Circle> disc = row->add<Circle>(10);
            disc->x = 10;
            disc->fill = i == 0 ? palette.main : palette.main.withAlpha(0.18);
            kit::label(
                row, std::to_string(i + 1), 10, 0,
                {.font = font::bold, .size = 11, .color = i == 0 ? palette.ink : palette.light, .centred = true});
            names.push_back(kit::label(row, winner.name, 30, 0,
                                       {.font = font::semi, .size = 15, .anchorY = 0.5, .fit = bar - 42}));
            kit::rect(row, bar, -2.5, track, 5, color::fill, 2.5);
            // Measured against the first entry, which fills the track: one win against its five
            // gives about 20 of 99. At least 4 is drawn, so a small share stays visible.
            kit::rect(row, bar, -2.5, std::max(4.0, track * winner.wins / night.others[0].wins), 5, palette.main,
                      2.5);
            kit::label(row, std::to_string(winner.wins), width, 0,
                       {.font = font::black, .size = 15, .color = palette.light, .anchorX = 1, .anchorY = 0.5});
            follow(row);
        }
        even(names);
    }

    // Takes its parent, because it goes on the page's own group in the results but directly on the
    // view when there is no night to show.
    void doneButton(Group& parent) {
        look::button(parent, strings::SHOW_DONE, {left, screen.bottom - 70, width, 52}, palette,
                     [this] { finish(); });
    }

    // The sounds stop now and not only in destroy(), so they do not run on while the overlay
    // fades. Opened as an overlay the scene closes itself; otherwise it goes back to the hub.
    void finish() {
        look::stopSounds();
        if (scenes::overlayOpen()) return scenes::closeOverlay(scenes::Closing::FADE, motion::enabled() ? 200 : 0);
        goBack("awards_hub");
    }
};

// The query names its columns year and ceremony, as create() reads them from its params. It leaves
// out ceremonies still in the state nominated and puts the latest year first.
const scenes::Entry<Night> ceremony("ceremony",
                                    "SELECT year, ceremony FROM award_ceremony WHERE state != 'nominated' ORDER BY "
                                    "year DESC, ceremony");

} // namespace
} // namespace game::awards
