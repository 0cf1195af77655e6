// The halftime show, over SUMMARY in the week in which everybody watches it.
#include "career/chapters.h"
#include "career/record.h"
#include "career/week/state.h"
#include "core/db/connection.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "music/superbowl/model.h"
#include "music/superbowl/store.h"
#include "music/superbowl/strings.h"
#include "ui/avatar.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <cmath>

namespace game::superbowl {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Superbowl : public Scene {
    std::vector<Ref<Object>> rows;

    void create(const Params&) override {
        constexpr double CLOSE = 52;
        std::optional<store::HalftimeShow> show = store::show(db(), who());
        page::backdrop(view());
        int year = career::record(db(), who()).year;
        double top = page::header(view(), strings::SUPERBOWL, {.subtitle = std::to_string(year)});
        if (show)
            page::scroll(
                view(), top, [&](Group& content, double width) { return draw(content, width, *show); },
                CLOSE + page::MARGIN + page::GAP);
        else
            page::nothing(view(), top, "Week 5 will tell who plays.", "images/ui/award.png", color::gold);
        motion::stagger(rows, 220, 70);

        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * page::MARGIN;
        Ref<Rect> close = kit::surface(view(), screen.left + page::MARGIN, screen.bottom - page::MARGIN - CLOSE,
                                       width, CLOSE, {.radius = CLOSE / 2, .paint = color::gold});
        kit::label(view(), show && show->mine() ? std::string(strings::CLOSE) : i18n::tr("OK"), screen.centerX,
                   screen.bottom - page::MARGIN - CLOSE / 2,
                   {.style = theme::type::button, .color = engine::BLACK, .centred = true, .fit = width - 32});
        close->name = "back";
        kit::onTap(close, [this] { scenes::overlayOpen() ? scenes::closeOverlay() : leaveTo("home"); });
        functions::mask(view());
    }

    double draw(Group& content, double width, const store::HalftimeShow& show) {
        double y = stadium(content, width);

        Ref<Label> figure =
            kit::label(content, "", width / 2, y + 28, {.style = theme::type::hero, .color = color::gold});
        figure->anchorX = figure->anchorY = 0.5;
        auto million = [](double viewers) {
            return std::to_string(int(std::floor(viewers))) + std::string(strings::MILLION);
        };
        figure->text = million(show.viewers);
        kit::shrink(figure, width, 20);
        motion::countUp(figure, show.viewers, million, 700);
        motion::pop(figure, 1.12, 260);
        kit::label(content, strings::VIEWERS, width / 2, y + 62,
                   {.size = 15, .color = color::textDim, .centred = true, .fit = width});
        y += 84;

        y = headliner(content, y, width, show);
        if (!show.mine()) {
            if (!career::record(db(), who()).free()) return y; // nobody sits there from a cell
            y = line(content, y, width, strings::WATCHED, color::text);
            if (career::livesOtherwise(db(), who())) return y;
            // Who is far from it hears what it takes.
            constexpr int NEAR = 2; // fame levels
            int fame = week::state::NO_FAME_TIER - week::state::load(db(), who()).fameTier;
            return line(content, y, width,
                        model::headlines(fame + NEAR) ? strings::WATCH : strings::FROM_AFAR(model::LEAST_FAME),
                        color::textDim, font::bold);
        }
        y = row(content, y, width, strings::PAYDAY, functions::dollars(show.payday), color::good);
        y = row(content, y, width, strings::POPULARITY, "+" + std::to_string(model::REWARD_POPULARITY),
                color::good);
        if (!show.cashDone) return line(content, y, width, strings::YOU, color::gold, font::bold);
        y = line(content, y, width, strings::FANS, color::text);
        return line(content, y, width, strings::YOU_OWNED, color::gold, font::bold);
    }

    static double stadium(Group& content, double width) {
        constexpr double SHAPE = 400.0 / 720, BAR = 34;
        double height = std::min(width * SHAPE, theme::screen().height * 0.26);
        Ref<Rect> picture = content.add<Rect>(width, height + BAR, theme::radius::card);
        picture->anchorX = picture->anchorY = 0;
        picture->fill = color::gold;
        Ref<Rect> stadium = content.add<Rect>(width, height);
        stadium->anchorX = stadium->anchorY = 0;
        stadium->corners = std::array<double, 4>{theme::radius::card, theme::radius::card, 0, 0};
        stadium->fill = engine::PictureFill{"images/awards/halftime.jpg"};
        kit::label(content, strings::SUBTITLE, width / 2, height + BAR / 2,
                   {.font = font::bold, .size = 13, .color = engine::BLACK, .centred = true, .fit = width - 32});
        return height + BAR + 6;
    }

    double headliner(Group& content, double y, double width, const store::HalftimeShow& show) {
        constexpr double FACE = 38;
        double next = row(content, y, width, strings::HEADLINE, "", color::text, 64);
        Ref<Group> card = *static_cast<Group*>(rows.back().get());
        double x = 16 + FACE / 2, middle = (next - y - page::GAP) / 2;
        if (show.mine())
            avatar::face(card, db(), who(), x, middle, FACE, color::gold);
        else
            charts::look::avatar(card, show.name, show.headliner, x - FACE / 2, middle - FACE / 2, FACE, FACE / 2);
        kit::label(card, show.mine() ? engine::utf8::upper(show.name) : show.name, 16 + FACE + 12, middle + 9,
                   {.font = font::black,
                    .size = 18,
                    .color = show.mine() ? color::gold : color::text,
                    .anchorY = 0.5,
                    .fit = width - FACE - 44});
        return next;
    }

    // What it is on the left, what it comes to on the right; without a figure it stands above a name.
    double row(Group& content, double y, double width, const std::string& caption, const std::string& value,
               Color tint, double height = 48) {
        Ref<Group> card = content.add<Group>();
        card->y = y;
        kit::surface(card, 0, 0, width, height, {.paint = color::surfaceRaised});
        double right = width - 16;
        if (!value.empty()) {
            Ref<Label> figure =
                kit::label(card, value, right, height / 2,
                           {.font = font::black, .size = 18, .color = tint, .anchorX = 1, .anchorY = 0.5});
            right -= figure->width() + 12;
        }
        double x = value.empty() ? 66 : 16;
        kit::label(card, caption, x, value.empty() ? height / 2 - 12 : height / 2,
                   {.size = 13, .color = color::textDim, .anchorY = 0.5, .fit = right - x});
        rows.push_back(card);
        return y + height + page::GAP;
    }

    double line(Group& content, double y, double width, const std::string& text, Color tint,
                const char* face = font::regular) {
        Ref<Label> label = kit::label(content, text, width / 2, y + 4,
                                      {.font = face,
                                       .size = 15,
                                       .color = tint,
                                       .width = width,
                                       .align = engine::Align::CENTER,
                                       .anchorX = 0.5});
        rows.push_back(label);
        return y + label->height() + 8;
    }
};

const scenes::Entry<Superbowl> superbowl("superbowl");

} // namespace
} // namespace game::superbowl
