// COURT: the case that waits. The player takes what the prosecution asks for, or lets twelve people decide.
#include "career/record.h"
#include "character/look/somebody.h"
#include "core/random.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "justice/prison/convict.h"
#include "justice/prison/look.h"
#include "justice/prison/schema.h"
#include "justice/prison/strings.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "world/band/store.h"

#include <algorithm>
#include <array>

namespace game::prison {

namespace {

using namespace ui;
using sentence::Verdict;
namespace color = theme::color;
namespace ease = engine::ease;

const i18n::Text& chargeText(int crime) {
    switch (crime) {
    case sentence::DRUGS: return strings::CHARGE_DRUGS;
    case sentence::ROBBERY: return strings::CHARGE_ROBBERY;
    case sentence::MURDER: return strings::CHARGE_MURDER;
    case sentence::ORGANIZED: return strings::CHARGE_ORGANIZED;
    case sentence::SECURITIES: return strings::CHARGE_SECURITIES;
    default: return strings::CHARGE_OTHER;
    }
}

// Twelve people in their box. Who leans towards an acquittal sits up, in a green light.
class Jury {
public:
    static constexpr size_t SEATS = 12, ROW = 6;
    static constexpr double RAIL = 16;

    // Smaller where there is little room for them. Answers their height.
    double fit(double width, double room) {
        constexpr double LEAST = 24, MOST = 58;
        pitch = std::min(width / ROW, std::clamp((room - 14 - RAIL) / 2, LEAST, MOST));
        return height();
    }

    void draw(Group& parent, double y, double width, int64_t seed) {
        constexpr Color WOOD{0.42, 0.2, 0.16}, DARK{0.2, 0.09, 0.12}, EDGE{0.66, 0.36, 0.24};
        box = parent.add<Group>();
        box->y = y;
        double h = height();
        kit::rect(box, 0, 0, width, h, engine::WHITE, theme::radius::card)->fill =
            Gradient{DARK, {0.3, 0.14, 0.15}};
        size = pitch - 8;
        ChartRandom random(seed);
        for (size_t i = 0; i < SEATS; i++) {
            Seat& seat = seats[i];
            seat.y = 10 + (i < ROW ? 0 : pitch) + size / 2;
            seat.group = box->add<Group>();
            seat.group->x = (double(i % ROW) + 0.5) * width / ROW;
            seat.group->y = seat.y;
            seat.ring = seat.group->add<Circle>(size / 2 + 2.5);
            seat.ring->fill = UNDECIDED;
            int sex = 1 + int(random.integer(0, 1));
            // No two of them have the same face.
            std::string name = "juror " + std::to_string(SEATS * size_t(random.integer(0, 32)) + i);
            // They come in one after the other; a face takes a moment to draw.
            engine::after(40.0 * double(i + 1), [=, group = seat.group, size = size] {
                Ref<Group> face = group->add<Group>();
                face->kept = true;
                game::look::somebody::face(face, name, sex, 0, 0, size,
                                           Gradient{{0.55, 0.5, 0.66}, {0.25, 0.19, 0.34}});
                motion::slideIn(face, 0, 14, 200);
            });
        }
        Ref<Rect> rail = kit::rect(box, 0, h - RAIL, width, RAIL, engine::WHITE);
        rail->corners = {0, 0, theme::radius::card, theme::radius::card};
        rail->fill = Gradient{EDGE, WOOD};
        kit::rect(box, 0, h - RAIL, width, 1.5, {1, 0.8, 0.55, 0.5});
    }

    // Some of them change their minds.
    void waver(Random& random) {
        for (int change = 0; change < 4; change++)
            lean(size_t(random.integer(0, SEATS - 1)), random.fraction() < 0.5 ? FREE : GUILTY);
    }
    void agree(bool free) {
        for (size_t i = 0; i < SEATS; i++) lean(i, free ? FREE : GUILTY);
    }

private:
    static constexpr Color UNDECIDED{0.5, 0.42, 0.5, 0.6}, FREE = color::good, GUILTY = color::bad;
    struct Seat {
        Ref<Group> group;
        Ref<Circle> ring;
        double y = 0;
    };
    std::array<Seat, SEATS> seats;
    Ref<Group> box;
    double size = 0, pitch = 0;

    double height() const { return 2 * pitch + 14 + RAIL; }

    void lean(size_t i, Color to) {
        Seat& seat = seats[i];
        seat.ring->fill = to;
        double y = seat.y + (to == FREE ? -3 : 3);
        engine::cancelMotions(seat.group);
        if (motion::enabled())
            engine::move(seat.group, {.y = y}, {.time = 160, .easing = ease::outBack});
        else
            seat.group->y = y;
    }
};

class Court : public Scene {
    store::PrisonCase case_;
    convict::CourtCharge charge;
    Jury jury;
    Ref<Group> choice; // the two buttons, and what the judge says above them
    double free = 0;   // where the verdict will stand

    void create(const Params& params) override {
        page::backdrop(view());
        if (schema::enabled) {
            if (!store::pendingCase(db(), who()) && params.has("crime"))
                store::openCase(db(), who(), params["crime"].whole(), params["risk"].whole());
        }
        std::optional<store::PrisonCase> pending = store::pendingCase(db(), who());
        if (!schema::enabled || !pending) {
            look::button(view(), strings::CONTINUE, look::TEAL, [this] { leaveTo("home"); })->name = "back";
            functions::mask(view());
            return;
        }
        case_ = *pending;
        charge = convict::charge(db(), who(), case_);
        career::Record me = career::record(db(), who());

        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * page::MARGIN;
        double buttons = screen.bottom - 2 * look::BUTTON - page::GAP - page::MARGIN;
        bool small = screen.height < 600;
        Ref<Group> courtroom = view().add<Group>();
        double top = small ? screen.top + 4 : look::courtroom(*courtroom);
        Ref<Group> group = view().add<Group>();
        look::Column column(group, 0);
        column.line(strings::COURT, {.size = small ? 22.0 : 30.0, .font = theme::font::black, .gap = 2});
        column.line(chargeText(charge.crime), {.size = 16, .font = theme::font::black, .gap = 8});
        column.line(me.fullName + "  " + std::string(strings::AKA) + "  " + band::store::person(db(), who()),
                    {.size = 14, .color = color::textDim, .gap = 4});
        column.line(strings::PRIORS + (": " + std::to_string(charge.priors)),
                    {.size = 13, .color = page::accent::pink, .gap = small ? 8.0 : 18.0});
        column.line(strings::ASKS, {.size = 11, .color = color::textDim, .gap = 2});
        column.line(
            charge.life ? std::string(strings::LIFE) : sentence::weeksText(charge.weeks),
            {.size = 22, .color = charge.life ? color::bad : color::text, .font = theme::font::black, .gap = 2});
        if (!charge.life) column.line(strings::RISK, {.size = 11, .color = color::textDim, .gap = 2});
        column.room(small ? 4 : 14);
        double box = column.y;
        choice = view().add<Group>();
        double noteHeight = judge(0, width);
        const double below = small ? 4 : 14;
        column.room(jury.fit(width, buttons - top - box - noteHeight - 2 * below) + below);

        // A low screen shows as much of the room as it has left, from the bench upwards.
        constexpr double WITH_JUDGE = 70;
        if (double spare = buttons - top - column.y - noteHeight - 12; small && spare > WITH_JUDGE) {
            double foot = look::courtroom(*courtroom);
            top = std::min(foot, top + spare);
            courtroom->y = top - foot;
        }
        group->y = top;
        Ref<Group> seats = group->add<Group>();
        seats->x = screen.left + page::MARGIN;
        jury.draw(seats, box, width, charge.crime * 7919 + charge.priors * 104729 + me.abs());
        free = group->y + column.y;
        said->y = free + std::max(0.0, (buttons - free - noteHeight) / 2 - 6);

        look::button(
            choice, strings::ACCEPT, look::TEAL, [this] { accept(); }, look::BUTTON + page::GAP);
        look::button(choice, strings::TRIAL, look::PURPLE, [this] { goToTrial(); });
        functions::mask(view());
    }

    // What the judge has to say, beside the one who says it. Answers its height.
    Ref<Group> said;
    double judge(double y, double width) {
        constexpr double FACE = 50;
        said = choice->add<Group>();
        said->x = theme::screen().left + page::MARGIN;
        double at = y;
        auto say = [&](const std::string& text, Color tint) {
            Ref<engine::Label> label =
                kit::label(said, text, FACE + 14, at,
                           {.font = theme::font::semi, .size = 13, .color = tint, .width = width - FACE - 18});
            at += label->height() + 4;
        };
        if (charge.revoked) say(strings::REVOKED_NOTE, color::bad);
        if (charge.fugitive) say(strings::FUGITIVE_NOTE, color::bad);
        if (!charge.revoked && !charge.fugitive) say(strings::JUDGE_LINE, color::text);
        look::judge(said, FACE / 2 + 2, std::max(FACE, at - y) / 2, FACE);
        return std::max(FACE, at - y);
    }

    void accept() {
        if (!choice) return;
        choice->remove();
        Verdict asked{charge.life ? Verdict::LIFE : Verdict::TIME, charge.months};
        jury.agree(false);
        show(convict::resolve(db(), who(), case_, asked));
    }

    void goToTrial() {
        if (!choice) return;
        choice->remove();
        int roll = int(chance().integer(1, 100));
        // The outcome is in the save before anybody sees it.
        convict::VerdictResult result =
            convict::resolve(db(), who(), case_, sentence::afterTrial(charge.months, charge.life, roll));
        Ref<Group> waiting = view().add<Group>();
        look::Column column(waiting, free + 30);
        column.line(strings::ON_TRIAL, {.size = 20, .font = theme::font::black});
        constexpr double OUT = 1400, OUT_AT_REST = 400, WAVER = 175;
        bool moves = motion::enabled();
        if (moves) {
            engine::move(waiting, {.alpha = 0.25}, {.time = 350, .times = 0, .thereAndBack = true});
            auto minds = std::make_shared<ChartRandom>(roll * 7919 + charge.months);
            engine::every(WAVER, int(OUT / WAVER) - 1, [this, minds](int) { jury.waver(*minds); });
        }
        engine::after(moves ? OUT : OUT_AT_REST, [this, waiting, result] {
            waiting->remove();
            jury.agree(result.verdict == Verdict::FREE || result.returned);
            show(result);
        });
    }

    void show(const convict::VerdictResult& result) {
        theme::ScreenRect screen = theme::screen();
        bool acquitted = result.verdict == Verdict::FREE;
        const i18n::Text& line = result.returned                   ? strings::RETURNED
                                 : acquitted                       ? strings::ACQUITTED
                                 : result.verdict == Verdict::LIFE ? strings::LIFE_LINE
                                                                   : strings::SENTENCED;
        constexpr double HEIGHT = 92;
        double bottom = screen.bottom - 2 * page::MARGIN - look::BUTTON;
        double top = std::min(bottom - HEIGHT, free + (bottom - free - HEIGHT) / 2);
        Ref<Group> card = view().add<Group>();
        kit::surface(card, screen.left + page::MARGIN, top, screen.width - 2 * page::MARGIN, HEIGHT,
                     {.shadow = true, .paint = color::surfaceRaised});
        look::Column column(card, top + 14);
        column.line(
            result.text,
            {.size = 30, .color = acquitted ? color::good : color::text, .font = theme::font::black, .gap = 4});
        column.line(line, {.size = 12.5, .color = color::textDim, .wrap = true});
        gavel(card, screen.right - page::MARGIN - 36, top - 16);
        look::button(view(), strings::CONTINUE, look::PURPLE, [this, result] {
            if (result.verdict == Verdict::FREE) return leaveTo("home");
            if (result.verdict == Verdict::LIFE) return leaveTo("lifesentence");
            leaveTo("jail", {{"weeks", result.weeks}, {"sentenceText", result.text}});
        })->name = "back";
        functions::mask(view());
    }

    // It comes down once, and everything feels it.
    void gavel(Ref<Group> card, double x, double y) {
        constexpr double SIZE = 58;
        Ref<Image> gavel = engine::addImage(card, "images/gavel.png", SIZE, SIZE);
        if (!gavel) return;
        gavel->x = x;
        gavel->y = y;
        if (!motion::enabled()) return;
        kit::haptic();
        gavel->rotation = 50;
        engine::move(gavel, {.rotation = 0}, {.time = 200, .easing = ease::inQuad, .done = [card] {
                                                  engine::move(card, {.y = 5},
                                                               {.time = 140, .easing = ease::continuousLoop});
                                              }});
    }
};

const scenes::Entry<Court> entry("court", "SELECT 30 AS crime, 62 AS risk");

} // namespace
} // namespace game::prison
