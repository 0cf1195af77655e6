// SUMMARY of a booking: what the tour takes and brings, and its name.
#include "career/record.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "ui/even.h"
#include "ui/listscene.h"
#include "world/tours/catalog.h"
#include "world/tours/look.h"
#include "world/tours/model.h"
#include "world/tours/store.h"
#include "world/tours/strings.h"

namespace game::tours {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 16;
constexpr size_t LONGEST_NAME = 30;

class Summary : public ListScene {
    store::Booking booking;
    Ref<engine::TextField> field;

    Header header() override {
        const engine::Params& given = params();
        booking = {.area = given["area"].whole(1),
                   .shows = given["shows"].whole(4),
                   .showsAWeek = std::max(1, given["freq"].whole(1)),
                   .revenue = int64_t(given["revenue"].number()),
                   .offer = int64_t(given["offer"].number())};
        for (const engine::Value& code : given["countries"].list()) booking.countries.push_back(code.text());
        return {strings::SUMMARY,
                {.onBack =
                     [this] {
                         field->blur();
                         leaveTo("tours3", params());
                     },
                 .subtitle = "4/4",
                 .cash = career::record(db(), who()).cash}};
    }

    double draw(Group& content, double width) override {
        int weeks = booking.shows / booking.showsAWeek;
        int64_t costs = catalog::area(booking.area).costs, profit = booking.revenue - costs;
        double y = plan(content, width, weeks);

        if (int tired = model::firstTiredWeek(booking.showsAWeek, weeks))
            y += kit::label(content, strings::TIRING(tired), width / 2, y - 2,
                            {.font = font::semi,
                             .size = 12,
                             .color = color::gold,
                             .width = width - 2 * INSET,
                             .align = engine::Align::CENTER,
                             .anchorX = 0.5})
                     ->height() +
                 page::GAP;

        double half = (width - page::GAP) / 2;
        amount(content, 0, y, half, strings::FEE, look::dollars(booking.revenue) + "/" + strings::A_SHOW,
               color::good);
        amount(content, half + page::GAP, y, half, strings::TOUR_COSTS,
               look::dollars(-costs) + "/" + strings::A_SHOW, color::bad);
        y += 64 + page::GAP;

        kit::surface(content, 0, y, width, 116, {.paint = color::surfaceRaised});
        caption(content, strings::PROFIT, width / 2, y + 20, width - 2 * INSET);
        struct {
            strings::Text name;
            int64_t amount;
        } spans[] = {{strings::SHOW, profit},
                     {strings::WEEK, profit * booking.showsAWeek},
                     {strings::TOUR, profit * booking.shows}};
        double column = (width - 2 * INSET) / 3, x = INSET + column / 2;
        for (auto& [name, money] : spans) {
            caption(content, name, x, y + 44, column);
            kit::label(content, (money < 0 ? "-$" : "$") + functions::short_yt(std::abs(double(money))), x, y + 66,
                       {.font = font::black, .size = 20, .centred = true, .fit = column - 6});
            x += column;
        }
        kit::label(
            content,
            "+" + std::to_string(store::ticketBonus(booking.area, booking.shows)) + "% " + strings::FROM_TICKETS,
            width / 2, y + 96, {.font = font::semi, .size = 12, .color = page::accent::teal, .centred = true});
        y += 116 + page::GAP;

        int64_t deposit = booking.offer ? 0 : store::depositFor(db(), who(), booking.area);
        y = cost(content, y, width, strings::DEPOSIT, deposit);
        if (!booking.countries.empty())
            y = cost(content, y, width, "VISAS", store::visas(db(), who(), booking.countries));
        return start(content, y + 6, width);
    }

    double plan(Group& content, double width, int weeks) {
        constexpr double HEIGHT = 104, PICTURE = 80;
        kit::surface(content, 0, 0, width, HEIGHT, {.paint = color::surfaceRaised});
        look::picture(content, booking.area, INSET + PICTURE / 2, HEIGHT / 2, PICTURE);
        struct {
            strings::Text name;
            int value;
        } lines[] = {{strings::TOUR_WEEKS, weeks},
                     {strings::SHOWS_WEEKLY, booking.showsAWeek},
                     {strings::ENERGY_WEEKLY, model::ENERGY * booking.showsAWeek}};
        double y = 24;
        std::vector<Ref<Label>> texts;
        for (auto& [name, value] : lines) {
            texts.push_back(kit::label(content, name + ": " + std::to_string(value), INSET + PICTURE + 14, y,
                                       {.font = font::semi, .size = 12, .anchorY = 0.5}));
            kit::shrink(texts.back(), width - PICTURE - 14 - 2 * INSET, 9, 0.5); // its end is the figure
            y += 28;
        }
        even(texts);
        return HEIGHT + page::GAP;
    }

    static void caption(Group& content, const std::string& text, double x, double y, double room) {
        kit::label(content, text, x, y,
                   {.font = font::semi, .size = 11, .color = color::secondaryLabel, .centred = true, .fit = room});
    }
    static void amount(Group& content, double x, double y, double width, const std::string& name,
                       const std::string& value, Color tint) {
        kit::surface(content, x, y, width, 64, {.paint = color::surfaceRaised});
        caption(content, name, x + width / 2, y + 19, width - 12);
        kit::label(content, value, x + width / 2, y + 42,
                   {.font = font::black, .size = 16, .color = tint, .centred = true, .fit = width - 16});
    }
    static double cost(Group& content, double y, double width, const std::string& name, int64_t price) {
        kit::label(content, name + ": " + look::dollars(-price), width / 2, y + 12,
                   {.font = font::semi,
                    .size = 13,
                    .color = price > 0 ? color::bad : color::good,
                    .centred = true,
                    .fit = width});
        return y + 24;
    }

    double start(Group& content, double y, double width) {
        constexpr double FIELD = 50, BUTTON = 50;
        kit::surface(content, 0, y, width, FIELD, {.radius = FIELD / 2, .paint = color::surfaceRaised});
        field = content.add<engine::TextField>(width - 2 * INSET, FIELD - 8,
                                               engine::FieldOptions{.placeholder = strings::NAME_IT,
                                                                    .font = font::semi,
                                                                    .size = 17,
                                                                    .align = Align::CENTER,
                                                                    .noEmoji = true,
                                                                    .most = LONGEST_NAME});
        field->x = width / 2;
        field->y = y + FIELD / 2;
        field->onSubmitted = [this] { field->blur(); };
        y += FIELD + page::GAP;
        kit::button(content, {.label = "START THE TOUR",
                              .left = 0,
                              .top = y,
                              .width = width,
                              .height = BUTTON,
                              .onTap = [this] { book(); }})
            .background->name = "start";
        return y + BUTTON + page::GAP;
    }

    void book() {
        booking.name = field->text();
        if (booking.name.empty()) return functions::shake(field);
        field->blur();
        Outcome booked = store::book(db(), who(), booking);
        if (!booked) return answer(booked);
        leaveTo("studio");
    }
};

const scenes::Entry<Summary> entry("tours4", "SELECT 1 AS area, 8 AS shows, 6000 AS revenue, 2 AS freq");

} // namespace
} // namespace game::tours
