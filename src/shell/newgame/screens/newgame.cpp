// NEW CAREER: who the artist is, when the career starts, and how hard it will be.
#include "character/look/somebody.h"
#include "character/shop/economy.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "progress/story/schema.h"
#include "shell/challenges/catalog.h"
#include "shell/newgame/look.h"
#include "shell/newgame/seed.h"
#include "shell/newgame/strings.h"
#include "ui/avatar.h"
#include "ui/difficulty_bar.h"
#include "ui/gestures.h"
#include "ui/icons.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "world/band/schema.h"
#include "world/band/strings.h"

#include <algorithm>

namespace game::newgame {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

struct DeathMode {
    const char *name, *description;
    int minYears, maxYears; // after the start
};
constexpr DeathMode DEATH_MODES[] = {{"DEFAULT", "ANYTIME YOU CAN DIE WITHIN 5 TO 10 YEARS", 5, 10},
                                     {"100+", "DEATH OVER 100 YEARS OLD", 86, 105}};
constexpr int OLDEST = 50, FIRST_YEAR = 1970, LAST_YEAR = 2028, FIRST_DIGITAL_YEAR = 2001;
using seed::YOUNGEST;
constexpr size_t LONGEST_NAME = 20; // bytes
constexpr const char *NAME = "Young Glowmont", *FULL_NAME = "Alex Glowmont";

class NewGame : public Scene {
    struct Choice {
        int sex = 1, age = YOUNGEST, year = 2024, death = 1;
        int difficulty = int(difficulty::profiles::LEVELS.size());
        int challenge = 1;
        bool band = false;
        int face = 0; // of those that were offered
    } choice;
    bool submitting = false;
    Ref<engine::TextField> name, fullName;
    Ref<Label> tooLong;

    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "NEW CAREER", {.onBack = [this] { leaveTo("menu"); }});
        theme::ScreenRect screen = theme::screen();
        constexpr double PLAY = 48, PILLS = 34, BOTTOM = PLAY + PILLS + 3 * page::GAP;
        // The rows fill the screen; where they would be cramped they scroll.
        double room = screen.bottom - BOTTOM - top - 4;
        Ref<ScrollView> list = page::scroll(
            view(), top, [&](Group& content, double width) { return rows(content, width, room); }, BOTTOM);
        list->locked = list->length() <= room + 24;
        pills(screen.bottom - PLAY - PILLS - 2 * page::GAP, PILLS);
        kit::Button play = kit::button(view(), {.left = screen.left + page::MARGIN,
                                                .top = screen.bottom - PLAY - page::GAP,
                                                .width = screen.width - 2 * page::MARGIN,
                                                .height = PLAY,
                                                .onTap = [this] { submit(); }});
        if (Ref<Image> icon = engine::addImage(play.group, "images/play.png", 24, 24)) {
            icon->x = (screen.width - 2 * page::MARGIN) / 2;
            icon->y = PLAY / 2;
        }
        functions::mask(view());
    }

    // ---- the rows

    static constexpr double CAPTION = 16, BETWEEN = 6;
    static constexpr double HERO = 4.1;

    double rows(Group& content, double width, double room) {
        constexpr double SHORT = 450, LOWEST = 34, HIGHEST = 50;
        const bool small =
            room < SHORT; // a tablet's: the face stands beside the names, and the age beside the year
        const double TALL = small ? 1.75 : 1.45; // a tall card, in low ones
        double low = small ? (room + BETWEEN - 6 * (CAPTION + BETWEEN)) / (3 + 3 * TALL)
                           : std::clamp((room - 7 * (CAPTION + BETWEEN)) / (3 + 3 * TALL + HERO), LOWEST, HIGHEST);
        double tall = TALL * low, half = (width - page::GAP) / 2, y = 0;
        auto card = [&](const std::string& caption, double height, double w = 0, double x = 0) {
            kit::label(
                content, caption, x + 6, y + 1,
                {.font = font::bold, .size = 11, .color = color::secondaryLabel, .fit = (w > 0 ? w : width) - 8});
            Ref<Group> card = content.add<Group>();
            card->x = x;
            card->y = y + CAPTION;
            kit::surface(card, 0, 0, w > 0 ? w : width, height, {.radius = std::min(18.0, height / 2)});
            y += CAPTION + height + BETWEEN;
            return card;
        };

        // On a short screen the face gives way to the difficulty, which nobody should have to look for.
        constexpr double SMALL_HERO = 2;
        double others = 3 * (low + tall) + 6 * (CAPTION + BETWEEN),
               stage = std::clamp(room - others, SMALL_HERO * low, HERO * low);
        const double right = half + page::GAP, wide = small ? half : width;
        if (small) stage = 2 * (CAPTION + low) + BETWEEN;
        hero(content, wide, stage);
        if (!small) y = stage + BETWEEN;
        // Both names beside or below the one who bears them.
        double nameX = small ? right : 0, captionY = y;
        Ref<Group> row = card(strings::NAME, low, half, nameX);
        name = field(row, half, low, NAME, strings::NAME);
        tooLong = kit::label(content, "MAX. 20", nameX + half - 6, captionY + 1,
                             {.font = font::bold, .size = 11, .color = color::bad, .anchorX = 1});
        tooLong->alpha = 0;
        if (!small) y = captionY;
        row = card(strings::FULL_NAME, low, half, right);
        fullName = field(row, half, low, FULL_NAME, strings::FULL_NAME);
        captionY = y;
        row = card(strings::AGE, low, wide);
        stepper(
            row, wide, low, choice.age, YOUNGEST, [] { return OLDEST; }, number(row, wide, low, choice.age));
        if (small) y = captionY;
        row = card(strings::YEAR, low, wide, small ? right : 0);
        years(row, wide, low);

        row = card("DEATH MODE", tall);
        stepper(
            row, width, tall, choice.death, 1, [] { return int(std::size(DEATH_MODES)); },
            described(row, width, tall, [this] {
                const DeathMode& mode = DEATH_MODES[choice.death - 1];
                return Described{mode.name, mode.description, choice.death == 1};
            }));
        row = card(strings::DIFFICULTY, tall);
        difficulties(row, width, tall);
        row = card(strings::START, tall);
        stepper(
            row, width, tall, choice.challenge, 1,
            [this] { return challenges::catalog::count(story::schema::bestLegacy(db())); },
            described(row, width, tall, [this] {
                const auto& challenge = challenges::catalog::LIST[size_t(choice.challenge - 1)];
                return Described{challenge.name, challenge.description};
            }));
        return y - BETWEEN;
    }

    Ref<engine::TextField> field(Group& card, double width, double height, const char* text,
                                 const std::string& name) {
        Ref<engine::TextField> field =
            card.add<engine::TextField>(width - 18, height,
                                        engine::FieldOptions{.text = text,
                                                             .font = font::semi,
                                                             .size = width < 150 ? 12.5 : 15.0,
                                                             .align = Align::CENTER,
                                                             .noEmoji = true});
        field->x = width / 2;
        field->y = height / 2;
        field->name = name;
        field->onSubmitted = [field] { field->blur(); };
        return field;
    }

    // An arrow at each end of a card. Past one end of the choice comes the other. `show` draws the choice.
    void stepper(Group& card, double width, double height, int& value, int first, std::function<int()> last,
                 std::function<void()> show) {
        constexpr double STRIP = 70;
        constexpr int LONG = 20; // values: too many to be tapped through
        show();
        for (int by : {-1, 1}) {
            Ref<Group> arrow = card.add<Group>();
            arrow->x = by < 0 ? 22 : width - 22;
            arrow->y = height / 2;
            if (Ref<Image> icon = engine::addImage(arrow, "images/arrow.png", 16, 16)) {
                icon->xScale = by;
                icon->tint = color::accent;
            }
            kit::Handler step = [=, &value] {
                int end = last();
                value += by;
                if (value > end) value = first;
                if (value < first) value = end;
                show();
            };
            Ref<Rect> area = kit::tapArea(card, by < 0 ? 0 : width - STRIP, 0, STRIP, height, step, arrow);
            area->name = by < 0 ? "less" : "more";
            if (last() - first >= LONG) gestures::whileHeld(area, step);
        }
    }

    std::function<void()> number(Group& card, double width, double height, const int& value) {
        Ref<Label> label = kit::label(card, "", width / 2, height / 2,
                                      {.font = font::black, .size = 20, .anchorX = 0.5, .anchorY = 0.5});
        return [=, &value] { label->text = std::to_string(value); };
    }

    struct Described {
        const char *name, *description;
        bool matters = false; // more than the others: who overlooks it regrets it years later
    };
    std::function<void()> described(Group& card, double width, double height, std::function<Described()> texts) {
        constexpr double SIDES = 44;
        const double size = std::min(17.0, 0.38 * height);
        Ref<Label> title = kit::label(card, "", width / 2, height / 2 - std::min(10.0, 0.2 * height),
                                      {.font = font::black, .size = size, .anchorX = 0.5, .anchorY = 0.5});
        Ref<Label> line = kit::label(
            card, "", width / 2, height / 2 + std::min(12.0, 0.24 * height),
            {.font = font::medium, .size = 11, .color = color::secondaryLabel, .anchorX = 0.5, .anchorY = 0.5});
        return [=] {
            auto [name, description, matters] = texts();
            title->text = i18n::tr(name);
            line->text = i18n::tr(description);
            line->fill = matters ? color::gold : color::secondaryLabel;
            title->size = size;
            line->size = 11;
            kit::shrink(title, width - 2 * SIDES, 11);
            kit::shrink(line, width - 2 * SIDES, 7, 0.5);
        };
    }

    // ---- who it is about

    // Every career begins with other faces; a tap shows the next one.
    avatar::AvatarLook face() {
        int64_t careers = db().value<int64_t>("SELECT id FROM game ORDER BY rowid DESC LIMIT 1");
        avatar::AvatarLook look = game::look::somebody::portrait(
            "career " + std::to_string(careers) + " face " + std::to_string(choice.face), choice.sex, choice.age);
        look.clothesId = std::to_string(shop::economy::wardrobe(choice.sex).outfit);
        look.jewelry.clear();
        return look;
    }

    // On a small stage, with a light on them.
    void hero(Group& content, double width, double height) {
        constexpr double RADIUS = 24, SEEN = 560, BELOW = 230; // of the portrait: head and shoulders
        const bool narrow = width < 200;
        // Another face stands below the arrow, also on a low stage.
        const double ROUND = narrow ? std::min(32.0, 0.35 * height) : 40, BESIDE = narrow ? 5 : 14;
        Ref<Group> stage = content.add<Group>();
        Ref<Rect> ground = kit::surface(stage, 0, 0, width, height, {.radius = RADIUS});
        ground->fill = Gradient{{0.36, 0.13, 0.42}, {0.1, 0.07, 0.2}};
        for (auto [size, alpha] : {std::pair(0.62, 0.1), {0.5, 0.12}, {0.38, 0.14}}) {
            Ref<engine::Circle> light = stage->add<engine::Circle>(height * size);
            light->x = width / 2;
            light->y = height * 0.52;
            light->fill = Color{1, 0.62, 0.72}.withAlpha(alpha);
            light->takesTouches = false;
        }
        stage->clip = engine::Box{0, 0, width, height};
        stage->clipRadius = RADIUS;
        Ref<Group> figure = stage->add<Group>();
        auto show = [=, this] {
            figure->clear();
            double scale = height / SEEN;
            avatar::draw(figure, face(),
                         {.x = width / 2 + (avatar::CANVAS_WIDTH / 2 - avatar::FACE_X) * scale,
                          .baseY = height + BELOW * scale,
                          .scale = scale,
                          .sex = choice.sex});
        };
        kit::label(stage, strings::SEX, 14, 12, {.font = font::bold, .size = 11, .color = color::secondaryLabel});
        stepper(
            stage, width, height, choice.sex, 1, [] { return 2; }, show);
        Ref<engine::Circle> next = stage->add<engine::Circle>(ROUND / 2);
        next->x = narrow ? width - BESIDE - ROUND / 2 : width / 2 + std::min(width / 2 - 70, 0.72 * height);
        next->y = height - BESIDE - ROUND / 2;
        next->fill = color::surfaceRaised;
        next->name = "another face";
        icons::draw(stage, "repost", next->x, next->y, 18)->takesTouches = false;
        auto another = [=, this] {
            choice.face++;
            show();
        };
        kit::onTap(next, another);
        kit::tapArea(stage, width / 2 - 0.3 * height, 0.08 * height, 0.6 * height, 0.84 * height, another, figure);
    }

    void years(Group& card, double width, double height) {
        std::function<void()> year = number(card, width, height, choice.year);
        Ref<Label> era =
            kit::label(card, "", width - 6, 1 - CAPTION, {.font = font::bold, .size = 11, .anchorX = 1});
        stepper(
            card, width, height, choice.year, FIRST_YEAR, [] { return LAST_YEAR; },
            [=, this] {
                year();
                bool analog = choice.year < FIRST_DIGITAL_YEAR;
                era->text = i18n::tr(analog ? "ANALOG ERA" : "DIGITAL ERA");
                era->size = 11;
                kit::shrink(era, width - 56, 8); // beside "YEAR"
                era->fill = analog ? color::gold : color::textDim;
            });
    }

    void difficulties(Group& card, double width, double height) {
        constexpr double NAMES = 28; // below the bar, and room around both
        double bar = width - 96, high = std::min(0.36 * height, height - NAMES),
               middle = height / 2 - 4 - 0.1 * high;
        std::function<double(int)> positionOf = difficulty::bar::draw(card, width / 2, middle, bar, high);
        Ref<Rect> ring = card.add<Rect>(bar / 4 + 2, high + 6, 0.3 * high + 3);
        ring->fill = Paint{};
        ring->stroke = engine::Stroke{.paint = engine::WHITE, .width = 3};
        ring->x = positionOf(choice.difficulty);
        ring->y = middle;
        constexpr double BESIDE = 90; // the caption
        Ref<Label> meaning =
            kit::label(card, "", width - 6, 1 - CAPTION, {.font = font::bold, .color = color::gold, .anchorX = 1});
        auto show = [=, this] {
            meaning->text = strings::FIRST_HIT[size_t(choice.difficulty - 1)];
            meaning->size = 11;
            kit::shrink(meaning, width - BESIDE, 7, 0.5);
            engine::cancelMotions(ring);
            engine::move(ring, {.x = positionOf(choice.difficulty)},
                         {.time = 250, .easing = engine::ease::outQuart});
        };
        const int levels = int(difficulty::profiles::LEVELS.size());
        stepper(
            card, width, height, choice.difficulty, 1, [levels] { return levels; }, show);
        for (int level = 1; level <= levels; level++) // a finger on a level chooses it
            kit::tapArea(card, positionOf(level) - bar / 8, 0, bar / 4, height, [=, this] {
                choice.difficulty = level;
                show();
            });
    }

    // ---- below them

    void pills(double y, double height) {
        constexpr Color CHOSEN{0.4, 0.6, 0.98}, OTHER{0.15, 0.19, 0.25};
        theme::ScreenRect screen = theme::screen();
        double width = (screen.width - 2 * page::MARGIN - page::GAP) / 2, x = screen.left + page::MARGIN;
        auto pill = [&](const std::string& text, double x) {
            Ref<Rect> ground = kit::rect(view(), x, y, width, height, OTHER, height / 2);
            kit::label(view(), text, x + width / 2, y + height / 2,
                       {.font = font::bold, .size = 14, .centred = true});
            return ground;
        };
        Ref<Rect> solo = pill(band::strings::SOLO, x), band = pill(band::strings::BAND, x + width + page::GAP);
        auto show = [=, this] {
            solo->fill = choice.band ? OTHER : CHOSEN;
            band->fill = choice.band ? CHOSEN : OTHER;
        };
        show();
        kit::onTap(solo, [=, this] {
            choice.band = false;
            show();
        });
        kit::onTap(band, [=, this] {
            choice.band = true;
            show();
        });
    }

    // ---- the start

    void submit() {
        if (submitting) return;
        name->blur();
        fullName->blur();
        if (name->text().size() > LONGEST_NAME) {
            tooLong->alpha = 0.85;
            functions::shake(tooLong);
            return;
        }
        submitting = true;
        seed::NewCareerForm form = this->form();
        look::loading(view());
        engine::after(50, [this, form] { begin(form); }); // drawn before the work begins
    }

    seed::NewCareerForm form() {
        const DeathMode& death = DEATH_MODES[choice.death - 1];
        auto given = [](const std::string& text, const char* otherwise) { // nobody is called by a few blanks
            return engine::utf8::trim(text).empty() ? otherwise : text;
        };
        return {.name = given(name->text(), NAME),
                .fullName = given(fullName->text(), FULL_NAME),
                .sex = choice.sex,
                .startYear = choice.year,
                .age = choice.age,
                .deathMinYears = death.minYears,
                .deathMaxYears = death.maxYears,
                .buzz = difficulty::profiles::LEVELS[size_t(choice.difficulty - 1)],
                .language = globals.L,
                .challenge = choice.challenge,
                .look = face().look,
                .game = seed::settings(db())};
    }

    void begin(const seed::NewCareerForm& form) {
        try {
            db::transaction::run(db(), [&] {
                seed::write(db(), who(), form);
                if (choice.band) band::schema::plan(db(), who());
            });
        } catch (const std::exception& error) {
            db::transaction::report("a new career", error);
            std::string problem = i18n::tr("THE CAREER COULDN'T BE SAVED");
            if (auto* refusal = dynamic_cast<const db::Error*>(&error))
                problem += ": " + i18n::tr(refusal->message());
            return leaveTo("menu", {{"problem", problem}});
        }
        leaveTo(choice.band ? "bandsetup" : "chrap");
    }
};

const scenes::Entry<NewGame> newgame("newgame");

} // namespace
} // namespace game::newgame
