// X: a new post of the player.
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/social2/store.h"
#include "phone/social2/view.h"
#include "phone/x/strings.h"
#include "phone/x/view.h"
#include "ui/photo.h"

#include <array>

namespace game::x {

using namespace game::ui;
using kit::label;
using kit::rect;
namespace font = theme::font;

namespace {

struct Kind {
    const char* key;
    social2::model::KindName label;
};
constexpr std::array KINDS{Kind{"tweet", "Post"}, Kind{"hottake", "Hot take"},  Kind{"thread", "Thread"},
                           Kind{"poll", "Poll"},  Kind{"subtweet", "Subtweet"}, Kind{"spaces", "Spaces"}};
constexpr const char* PENDING = about(Platform::X).key; // the photo that waits for the next post

class Compose : public Screen {
    std::string kind;
    Ref<engine::TextField> field;
    Ref<Group> choice; // the kinds and what the chosen one costs
    Ref<Label> counter;
    double left = 0, width = 0, choiceTop = 0;

    void draw(const Params& params) override {
        constexpr double FACE = 40, TEXT = 104;
        theme::ScreenRect screen = theme::screen();
        left = screen.left + view::MARGIN;
        width = screen.width - 2 * view::MARGIN;
        kind = params["kind"].text("tweet");

        double y = screen.top + 26;
        Ref<Label> cancel = label(view(), "Cancel", left, y, {.size = 16, .anchorY = 0.5});
        kit::tapArea(
            view(), screen.left, y - 25, cancel->width() + 32, 50, [this] { leaveTo("x_home"); }, cancel)
            ->name = "back";
        Ref<Rect> post = rect(view(), screen.right - view::MARGIN - 68, y - 16, 68, 32, view::BLUE, 16);
        kit::shrink(label(view(), strings::POST, screen.right - view::MARGIN - 34, y,
                          {.font = font::bold, .size = 15, .anchorX = 0.5, .anchorY = 0.5}),
                    60, 9, 0.5);
        kit::onTap(post, [this] { send(); });

        y += 36;
        view::avatar(view(), left + FACE / 2, y + FACE / 2, FACE, shown, who(), face());
        field = view().add<engine::TextField>(width - FACE - 12, TEXT,
                                              engine::FieldOptions{.placeholder = strings::WHATS_HAPPENING,
                                                                   .text = params["text"].text(),
                                                                   .font = font::regular,
                                                                   .size = 18,
                                                                   .noEmoji = true,
                                                                   .several = true});
        field->anchorX = field->anchorY = 0;
        field->x = left + FACE + 12;
        field->y = y + 8;
        field->onChanged = [this](const std::string&) { count(); };

        y = photoRow(y + 8 + TEXT + 8);
        view::line(view(), y, screen.width, screen.left);
        label(view(), strings::KIND, left, y + 20,
              {.font = font::bold, .size = 14, .color = view::BLUE, .anchorY = 0.5});
        choiceTop = y + 38;
        choice = view().add<Group>();
        y = choose() + 14;

        view::line(view(), y, screen.width, screen.left);
        counter =
            label(view(), "", screen.right - view::MARGIN, y + 18, {.size = 13, .anchorX = 1, .anchorY = 0.5});
        label(view(), strings::WORDS_HELP, left, y + 36, {.size = 13, .color = view::MUTED, .width = width});
        count();
    }

    void count() {
        bool over = field->length() > model::MAX_LENGTH;
        counter->text = std::to_string(field->length()) + " / " + std::to_string(model::MAX_LENGTH);
        counter->fill = over ? view::PINK : view::MUTED;
    }

    double photoRow(double y) {
        constexpr double THUMB = 48;
        double textLeft = left + 52;
        std::string file = photo::pendingName(PENDING);
        auto again = [this] { reload({{"text", field->text()}, {"kind", kind}}); };
        if (photo::exists(file)) {
            Ref<Rect> thumb = rect(view(), textLeft, y, THUMB, THUMB, engine::WHITE, 10);
            thumb->fill = photo::paint(file);
            thumb->stroke = engine::Stroke{.paint = view::LINE, .width = 1};
            Ref<Label> remove = label(view(), "Remove", textLeft + THUMB + 14, y + THUMB / 2,
                                      {.font = font::semi, .size = 14, .color = view::PINK, .anchorY = 0.5});
            kit::tapArea(
                view(), textLeft + THUMB, y, remove->width() + 28, THUMB,
                [=] {
                    photo::clearPending(PENDING);
                    again();
                },
                remove);
            return y + THUMB + 12;
        }
        Ref<Rect> add = rect(view(), textLeft, y, 112, 32, view::INK, 16);
        add->stroke = engine::Stroke{.paint = view::BLUE, .width = 1};
        kit::shrink(label(view(), "Add photo", textLeft + 56, y + 16,
                          {.font = font::semi, .size = 14, .color = view::BLUE, .anchorX = 0.5, .anchorY = 0.5}),
                    100, 9, 0.5);
        kit::onTap(add, [=] { photo::attach(PENDING, again); });
        return y + 32 + 12;
    }

    double choose() {
        constexpr double GAP = 8, HEIGHT = 32, STEP = 40;
        constexpr Color RIM{0.33, 0.39, 0.44};
        choice->clear();
        double button = (width - 2 * GAP) / 3;
        for (size_t i = 0; i < KINDS.size(); i++) {
            bool chosen = KINDS[i].key == kind;
            double x = left + double(i % 3) * (button + GAP), y = choiceTop + double(i / 3) * STEP;
            Ref<Rect> ground = rect(choice, x, y, button, HEIGHT, chosen ? view::BLUE : view::INK, HEIGHT / 2);
            if (!chosen) ground->stroke = engine::Stroke{.paint = RIM, .width = 1};
            kit::shrink(label(choice, KINDS[i].label, x + button / 2, y + HEIGHT / 2,
                              {.font = font::semi, .size = 13, .anchorX = 0.5, .anchorY = 0.5}),
                        button - 12, 9, 0.5);
            kit::onTap(ground, [this, key = KINDS[i].key] {
                kind = key;
                choose();
            });
        }
        constexpr double HINT = 36; // two lines
        double y = choiceTop + 2 * STEP + 2;
        social2::store::Check check = social2::store::check(db(), who(), Platform::X, kind);
        const social2::model::PostKind* rules = social2::model::find(Platform::X, kind);
        std::string hint =
            check ? std::to_string(rules->energy) + " energy" : social2::view::sentence(check.message);
        if (check && rules->risky) hint = i18n::tr(hint) + " · " + i18n::tr("it can go viral, or get ratioed");
        label(choice, hint, left, y, {.size = 13, .color = check ? view::MUTED : view::PINK, .width = width});
        return y + HINT;
    }

    void send() {
        std::string text = field->text();
        field->blur();
        store::Posted posted = store::post(db(), who(), kind, text, chance());
        if (!posted) {
            std::string why = posted.message == "EMPTY"      ? strings::EMPTY_TWEET
                              : posted.message == "TOO LONG" ? strings::TOO_LONG
                                                             : posted.message;
            kit::toast(view(), why, kit::Kind::BAD);
            return;
        }
        if (photo::exists(photo::pendingName(PENDING))) photo::finalize(PENDING, who(), posted.id);
        leaveTo("x_home", {{"toast", posted.message}});
    }
};

const scenes::Entry<Compose> entry("x_compose");

} // namespace
} // namespace game::x
