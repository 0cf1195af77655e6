// MUSIC AWARDS, over the first summary of a year while there are no ceremonies: ten nominations appear one by one,
// then the player uncovers the verdicts.
#include "career/record.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "music/awards/classic.h"
#include "music/awards/look.h"
#include "music/awards/strings.h"
#include "progress/events/schema.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::awards {

namespace {

using namespace ui;
using classic::Verdict;
namespace color = theme::color;
namespace font = theme::font;

class Awards : public Scene {
    static constexpr double SECOND = 1000, BUTTON = 52;
    std::vector<Verdict> verdicts;
    std::vector<Ref<Group>> rows;
    size_t shown = 0, next = 0;                 // rows on the screen; the verdict that comes next
    bool busy = true;                           // nothing can be started
    double nomination = 0, win = 0, height = 0; // middles of two columns, and a row's height
    double text = 0;                            // where the names begin
    Ref<Rect> button;
    Ref<Label> caption;

    void create(const Params&) override {
        verdicts = classic::judge(db(), who());
        look::stage(view(), {0.8, 0.6, 0.28});
        theme::ScreenRect screen = theme::screen();
        double top = page::header(
            view(), "MUSIC AWARDS",
            {.onBack = [this] { finish(); }, .subtitle = std::to_string(career::record(db(), who()).year - 1)});
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        win = width - 32;
        nomination = win - 58;
        constexpr double CAPTIONS = 24;
        double bottom = screen.bottom - page::MARGIN - BUTTON;
        height = std::clamp((bottom - 10 - top - CAPTIONS) / double(verdicts.size()), 30.0, 64.0);
        text = std::min(50.0, height - 10) + 16;
        kit::label(view(), strings::CLASSIC_AWARD, left + text, top + 10,
                   {.style = theme::type::caption, .anchorY = 0.5});
        for (auto [text, x] :
             {std::pair(strings::CLASSIC_NOMINATION, nomination), std::pair(strings::CLASSIC_WIN, win)})
            kit::label(view(), text, left + x, top + 10,
                       {.style = theme::type::caption, .centred = true, .fit = 68});
        double size = 15; // of all names alike
        for (const Verdict& verdict : verdicts)
            while (size > 8 &&
                   engine::measure(i18n::tr(verdict.category), {font::bold, size}).width > nomination - 22 - text)
                size--;
        for (size_t i = 0; i < verdicts.size(); i++)
            rows.push_back(row(left, top + CAPTIONS + height * double(i), width, size, i));

        button = kit::surface(view(), left, bottom, width, BUTTON, {.radius = BUTTON / 2, .paint = color::gold});
        caption = kit::label(view(), "", left + width / 2, bottom + BUTTON / 2,
                             {.style = theme::type::button, .color = engine::BLACK, .centred = true});
        button->visible = false;
        kit::onTap(button, [this] {
            if (!busy) pending() ? uncover() : finish();
        });
        functions::mask(view());
        if (motion::enabled())
            engine::every(SECOND, int(rows.size()), [this](int) { showNext(); });
        else
            while (shown < rows.size()) showNext();
    }

    // What each category honours stands before its name; it lights up with a nomination.
    Ref<Group> row(double x, double y, double width, double size, size_t index) {
        constexpr const char* THINGS[] = {
            "awards/crown",       "lp",    "awards/mvmas", "awards/pmas",    "a2",
            "awards/gramophones", "tour2", "a6",           "awards/culture", "headphones"};
        const Verdict& verdict = verdicts[index];
        Ref<Group> row = view().add<Group>();
        row->x = x;
        row->y = y;
        row->visible = false;
        bool lit = verdict.nominated;
        Ref<Rect> ground = kit::rect(row, 0, 2, width, height - 4, engine::WHITE, 14);
        ground->fill = lit ? Gradient{{0.5, 0.35, 0.09, 0.96}, {0.13, 0.085, 0.08, 0.94}, engine::Toward::RIGHT}
                           : Gradient{{0.09, 0.07, 0.1, 0.88}, {0.05, 0.04, 0.07, 0.88}, engine::Toward::RIGHT};
        if (lit) ground->stroke = engine::Stroke{.paint = color::gold.withAlpha(0.5), .width = 1};
        double picture = height - 12;
        if (Ref<Image> thing = engine::addImage(
                row, std::string("images/") + THINGS[index % std::size(THINGS)] + ".png", picture, picture)) {
            thing->x = picture / 2 + 8;
            thing->y = height / 2;
            if (!lit) {
                thing->filter = Image::Filter::GREY;
                thing->alpha = 0.4;
            }
        }
        double room = nomination - 22 - text;
        bool named = lit && !verdict.work.empty() && height > 40;
        kit::label(row, verdict.category, text, height / 2 - (named ? std::min(9.0, 0.19 * height) : 0),
                   {.font = lit ? font::bold : font::semi,
                    .size = size,
                    .color = engine::WHITE.withAlpha(lit ? 1 : 0.55),
                    .anchorY = 0.5});
        if (named) {
            Ref<Label> work = kit::label(row, "", text, height / 2 + std::min(11.0, 0.2 * height),
                                         {.font = font::medium, .size = 12, .color = color::gold, .anchorY = 0.5});
            work->text = verdict.work; // as the player called it
            engine::fitText(work, {.width = room, .smallest = 10, .ending = "…"});
        }
        return row;
    }

    Ref<Image> mark(size_t index, double x, bool good) {
        return icons::draw(rows[index], good ? icons::Name("check") : "close", x, height / 2, good ? 20 : 15,
                           good ? color::good : color::textDim);
    }

    void showNext() {
        size_t index = shown++;
        const Verdict& verdict = verdicts[index];
        if (verdict.nominated) classic::nominate(db(), who(), verdict);
        rows[index]->visible = true;
        motion::fadeIn(rows[index]);
        Ref<Image> tick = mark(index, nomination, verdict.nominated);
        if (verdict.nominated && tick) motion::pop(tick);
        if (!verdict.nominated) mark(index, win, false);
        if (shown == rows.size()) ready();
    }

    // Whether a nomination is still without its verdict.
    bool pending() {
        while (next < verdicts.size() && !verdicts[next].nominated) next++;
        return next < verdicts.size();
    }
    void ready() {
        busy = false;
        button->visible = true;
        button->fill = color::gold;
        caption->text = i18n::tr(pending() ? "START" : "OK");
    }

    // ---- a verdict

    void uncover() {
        constexpr int FROM = 5;
        busy = true;
        button->fill = color::disabled;
        caption->text = "";
        if (!motion::enabled()) return decide();
        Ref<Label> count = kit::label(rows[next], "", win, height / 2,
                                      {.font = font::black, .size = 28, .color = color::gold, .centred = true});
        engine::every(SECOND, FROM + 1, [this, count](int call) {
            if (call > FROM) {
                count->remove();
                return decide();
            }
            count->text = std::to_string(FROM + 1 - call);
            count->xScale = count->yScale = 1;
            engine::move(count, {.xScale = 0.4, .yScale = 0.4}, {.time = SECOND * 0.95});
        });
    }

    void decide() {
        const Verdict& verdict = verdicts[next];
        if (Ref<Image> verdictMark = verdict.won ? look::emblem(rows[next], "classic", win, height / 2, height - 10)
                                                 : mark(next, win, false))
            motion::slideIn(verdictMark, 120, 0, 900);
        if (verdict.won) {
            classic::win(db(), who(), verdict);
            look::sound("applause", 0.8);
            theme::ScreenRect screen = theme::screen();
            Ref<Rect> flash = kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                        color::gold.withAlpha(0.25));
            flash->takesTouches = false;
            engine::move(flash, {.alpha = 0}, {.time = 1500, .done = [flash] { flash->remove(); }});
        }
        next++;
        ready();
    }

    // Who doesn't wait for the verdicts gets them all the same.
    void finish() {
        for (; shown < verdicts.size(); shown++)
            if (verdicts[shown].nominated) classic::nominate(db(), who(), verdicts[shown]);
        for (; pending(); next++)
            if (verdicts[next].won) classic::win(db(), who(), verdicts[next]);
        if (!scenes::overlayOpen()) return leaveTo("home");
        scenes::closeOverlay();
        if (events::schema::enabled) scenes::overlay("yearreview");
    }
    void destroy() override { look::stopSounds(); }
};

const scenes::Entry<Awards> awards("awards");

} // namespace
} // namespace game::awards
