// The running contract: what is delivered, how long there is for the rest, and the ways out.
#include "business/labels/look.h"
#include "business/labels/model.h"
#include "business/labels/store.h"
#include "business/labels/strings.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "core/numbers.h"
#include "core/time/calendar.h"
#include "core/time/months.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "week/studio/store.h"

#include <algorithm>

namespace game::labels {

namespace {

using namespace ui;
namespace strings = labels::strings::labelcontract;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 16;

class LabelContract : public Scene {
    studio::store::Contract contract;
    model::Date now;
    int64_t cash = 0;
    double level = 0;

    void create(const Params&) override {
        auto running = studio::store::contract(db(), who());
        if (!running) return leaveTo("labels"); // it has ended since the notice came
        career::Record me = career::record(db(), who());
        cash = me.cash;
        level = me.level;
        now = {me.week, me.year};
        page::backdrop(view());
        contract = *running;
        double top = page::header(view(), contract.name,
                                  {.onBack = [this] { goBack("studio"); },
                                   .subtitle = time::month(now.week) + " " + std::to_string(now.year)});
        page::scroll(view(), top, [this, top](Group& content, double width) {
            double height = draw(content, width);
            page::ornament(view(), top + height, "images/notebook.png", color::gold);
            return height;
        });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        double y = quotas(content, width);
        y = time(content, y, width);
        if (contract.fulfilled()) {
            kit::button(content, {.label = "END THE CONTRACT",
                                  .left = 0,
                                  .top = y,
                                  .width = width,
                                  .height = 50,
                                  .style = kit::ButtonStyle::FILLED,
                                  .onTap = [this] {
                                      store::terminate(db(), who());
                                      leaveTo("studio");
                                  }});
            y += 50 + page::GAP;
        }
        if (!contract.fulfilled()) y = warning(content, y, width);
        return contract.lpDone < contract.lp ? wayOut(content, y, width) : y;
    }

    double quotas(Group& content, double width) {
        constexpr double ROW = 54, HEAD = 40;
        double height = HEAD + 3 * ROW;
        kit::card(content, 0, 0, width, height, color::surfaceRaised);
        look::emblem(content, contract.name, width - INSET - 12, 22, 26);
        kit::label(content, strings::CONTRACT, INSET, 22,
                   {.font = font::semi, .size = 13, .color = color::secondaryLabel, .anchorY = 0.5});
        struct {
            const char *what, *tracks;
            int done, all;
        } rows[] = {{"LP Album", "9+ ", contract.lpDone, contract.lp},
                    {"EP Album", "3-8 ", contract.epDone, contract.ep},
                    {"Single", "", contract.singlesDone, contract.singles}};
        double y = HEAD;
        for (const auto& row : rows) {
            bool met = row.done >= row.all;
            Ref<Label> what =
                kit::label(content, row.what, INSET, y + 16, {.font = font::semi, .size = 16, .anchorY = 0.5});
            if (*row.tracks)
                kit::label(content, row.tracks + std::string(strings::TRACKS), INSET + what->width() + 8, y + 17,
                           {.font = font::medium, .size = 12, .color = color::secondaryLabel, .anchorY = 0.5});
            double right = width - INSET;
            if (met) {
                icons::draw(content, "check", right - 8, y + 16, 18, color::accent);
                right -= 26;
            }
            kit::label(content, std::to_string(row.done) + "/" + std::to_string(row.all), right, y + 16,
                       {.font = font::black, .size = 17, .anchorX = 1, .anchorY = 0.5});
            kit::progressBar(content, INSET, y + 34, width - 2 * INSET, 6,
                             row.all == 0 ? 1 : std::min(1.0, double(row.done) / row.all),
                             met ? color::accent : color::purple);
            y += ROW;
        }
        return height + page::GAP;
    }

    double time(Group& content, double y, double width) {
        constexpr double HEIGHT = 112;
        kit::card(content, 0, y, width, HEIGHT, color::surfaceRaised);
        std::string left =
            std::to_string(contract.weeks) + " " + (contract.weeks == 1 ? strings::WEEK : strings::WEEKS);
        Ref<Label> figure = kit::label(content, left, width / 2 + 14, y + 30,
                                       {.font = font::black, .size = 24, .anchorX = 0.5, .anchorY = 0.5});
        icons::draw(content, "history", width / 2 - figure->width() / 2 - 4, y + 30, 22, color::secondaryLabel);
        auto line = [&](const std::string& text, double at, const char* weight, Color tint) {
            kit::shrink(kit::label(content, text, width / 2, y + at,
                                   {.font = weight, .size = 14, .color = tint, .anchorX = 0.5, .anchorY = 0.5}),
                        width - 2 * INSET, 8);
        };
        bool done = contract.fulfilled();
        line(done ? strings::FULFILLED : strings::MUST_FULFILL, 64, font::semi, done ? color::accent : color::text);
        model::Date end = model::end(now, contract.weeks);
        std::string lastDay = time::calendar::dateText(end.year, end.week, 1);
        line(done ? strings::CAN_TERMINATE : strings::BEFORE + " " + lastDay, 86, font::medium,
             color::secondaryLabel);
        return y + HEIGHT + page::GAP;
    }

    // What the week will charge, which isn't the price of leaving at once.
    double warning(Group& content, double y, double width) {
        auto fine = int64_t(difficulty::effects::fines(level, double(contract.fine)));
        if (fine <= 0) return y;
        auto line = [&](const std::string& text, double size, Color tint) {
            kit::shrink(
                kit::label(content, text, width / 2, y + 14,
                           {.font = font::semi, .size = size, .color = tint, .anchorX = 0.5, .anchorY = 0.5}),
                width - 2 * INSET, 8);
            y += 20;
        };
        line(strings::FINE + " $" + functions::comma(fine), 15, color::bad);
        line(strings::FINE_IF_LATE, 13, color::secondaryLabel);
        return y + 14;
    }

    double wayOut(Group& content, double y, double width) {
        constexpr double HEIGHT = 50;
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, HEIGHT, {.radius = HEIGHT / 2, .paint = color::surfaceRaised});
        icons::draw(content, "close", 26, y + HEIGHT / 2, 18, color::bad)->takesTouches = false;
        Ref<Label> caption = kit::label(
            content, strings::BREAK + (contract.fine > 0 ? " · " + functions::dollars(contract.fine) : ""),
            width / 2 + 10, y + HEIGHT / 2,
            {.font = font::semi, .size = 15, .color = color::bad, .anchorX = 0.5, .anchorY = 0.5});
        caption->takesTouches = false;
        kit::shrink(caption, width - 76, 8);
        kit::Handler leave = kit::twice(
            caption,
            [this] {
                Outcome left = store::breakDeal(db(), who());
                left ? leaveTo("studio") : answer(left);
            },
            strings::SURE);
        kit::onTap(ground, [this, caption, leave] {
            if (contract.fine <= cash) return leave();
            caption->text = strings::CANT_AFFORD;
        });
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<LabelContract> entry("labelcontract");

} // namespace
} // namespace game::labels
