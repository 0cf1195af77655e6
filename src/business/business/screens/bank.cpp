// BANK: what is owed, what can be borrowed, and the last taxes.
#include "business/business/store.h"
#include "business/solvency/store.h"
#include "business/solvency/strings.h"
#include "business/wealth/lifestyle.h"
#include "career/record.h"
#include "core/numbers.h"
#include "core/time/calendar.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/listscene.h"

#include <algorithm>
#include <cmath>

namespace game::business {

using functions::dollars;

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Bank : public ListScene {
    static constexpr double INSET = 16;
    store::BankState bank;

    Header header() override {
        bank = store::bank(db(), who());
        return {"BANK",
                {.onBack = [this] { goBack("business"); }, .cash = bank.cash},
                "images/safe.png",
                page::accent::teal};
    }

    double draw(Group& content, double width) override {
        double y = warnings(content, width);
        y = debt(content, y, width);
        auto rounded = [&](double part) {
            return int64_t(std::floor(double(bank.available) * part / 1000)) * 1000;
        };
        constexpr double SAMPLE = 100'000;
        std::string rate = functions::fixed(100 * double(store::interest(db(), who(), SAMPLE)) / SAMPLE, 1);
        y = page::sectionHeader(content, y, "BORROW · " + rate + "% INTEREST A WEEK");
        y = amounts(
            content, y, width, {rounded(0.25), rounded(0.5), rounded(1)}, color::blue,
            [this](int64_t amount) { borrow(amount); },
            [this](int64_t amount) { return dollars(store::interest(db(), who(), double(amount))) + "/week"; });
        double payable = std::min(bank.balance, double(std::max<int64_t>(0, bank.cash)));
        auto part = [&](double part) { return int64_t(std::floor(payable * part)); };
        y = page::sectionHeader(content, y, "REPAY");
        y = amounts(content, y, width, {part(0.25), part(0.5), part(1)}, color::accent,
                    [this](int64_t amount) { answer(store::repay(db(), who(), amount)); });
        std::vector<page::GroupRow> weekly;
        if (int64_t tax = store::wealthTax(db(), who()))
            weekly.push_back({.title = "Wealth tax", .subtitle = "On your cash", .value = dollars(tax)});
        if (int64_t living = wealth::lifestyle::due(db(), who()))
            weekly.push_back(
                {.title = "Lifestyle", .subtitle = "Grows with all you own", .value = dollars(living)});
        if (!weekly.empty()) {
            y = page::sectionHeader(content, y, "EVERY WEEK");
            y = page::group(content, y, width, weekly).bottom;
        }
        y = page::sectionHeader(content, y, "INCOME TAX");
        std::vector<page::GroupRow> taxes;
        auto row = [&](const std::string& title, const store::BankState::Tax& tax) {
            taxes.push_back({.title = title,
                             .subtitle = "On a profit of " + dollars(double(std::max<int64_t>(0, tax.profit))),
                             .value = dollars(double(tax.tax))});
        };
        if (auto next = store::incomeTax(db(), who(), career::record(db(), who()).year))
            row("Due at the end of the year", *next);
        if (bank.lastTax) row(std::to_string(bank.lastTax->year), *bank.lastTax);
        return page::group(content, y, width, taxes).bottom;
    }

    // Nobody borrows more than a year brings without knowing what it costs.
    void borrow(int64_t amount) {
        auto lend = [this, amount] { answer(store::borrow(db(), who(), amount)); };
        if (amount <= bank.yearly) return lend();
        int64_t cost = store::interest(db(), who(), double(amount));
        kit::dialog(view(), {.title = "BORROW · " + dollars(amount),
                             .text = "That is more than you earn in a year. It costs " + dollars(cost) + " a week.",
                             .answers = {{"BORROW", kit::ButtonStyle::FILLED, lend}, {"NOT NOW"}}});
    }

    // What the bank will do about an empty account, and what it has done.
    double warnings(Group& content, double width) {
        namespace solvency = game::solvency;
        double y = warning(content, 0, width, solvency::store::warning(db(), who()));
        if (!bank.banned) return y;
        int until = solvency::store::state(db(), who()).bankruptUntil;
        return warning(content, y, width, solvency::strings::BANK_BANNED(time::calendar::yearOf(until)));
    }

    static double warning(Group& content, double y, double width, const std::string& text) {
        if (text.empty()) return y;
        constexpr double PADDING = 14;
        Ref<Rect> card = kit::surface(content, 0, y, width, 50, {.paint = color::bad.withAlpha(0.22)});
        Ref<Label> words = kit::label(content, text, INSET, y + PADDING,
                                      {.font = font::semi, .size = 14, .width = width - 2 * INSET});
        card->setSize(width, words->height() + 2 * PADDING);
        return y + words->height() + 2 * PADDING + page::GAP;
    }

    double debt(Group& content, double y, double width) {
        double limit = std::max(double(bank.limit), bank.balance);
        y = page::banner(content, y, width,
                         {.caption = "YOU OWE",
                          .title = dollars(bank.balance),
                          .picture = "images/piggy.png",
                          .tint = page::accent::blue,
                          .titleColor = bank.balance > 0 ? color::bad : color::text,
                          .part = limit > 0 ? bank.balance / limit : 0});
        return page::group(content, y, width,
                           {{.title = "Interest a week", .value = dollars(double(bank.interest)), .height = 42},
                            {.title = "The bank lends up to", .value = dollars(double(bank.limit)), .height = 42}},
                           page::GAP)
            .bottom;
    }

    static double amounts(Group& content, double y, double width, const std::vector<int64_t>& list, Color tint,
                          const std::function<void(int64_t)>& onTap,
                          const std::function<std::string(int64_t)>& note = {}) {
        const double HEIGHT = note ? 60 : 48;
        double w = (width - 2 * page::GAP) / 3;
        for (size_t i = 0; i < list.size(); i++) {
            int64_t amount = list[i];
            double x = double(i) * (w + page::GAP);
            Ref<Rect> ground = kit::surface(content, x, y, w, HEIGHT,
                                            {.paint = amount > 0 ? tint.withAlpha(0.28) : color::disabled});
            bool noted = note && amount > 0;
            if (noted)
                kit::label(
                    content, note(amount), x + w / 2, y + 42,
                    {.font = font::semi, .size = 12, .color = color::textDim, .centred = true, .fit = w - 12});
            kit::label(content, amount > 0 ? dollars(double(amount)) : "-", x + w / 2,
                       noted ? y + 22 : y + HEIGHT / 2,
                       {.font = font::black,
                        .size = 16,
                        .color = amount > 0 ? color::text : color::textDim,
                        .centred = true,
                        .fit = w - 12});
            if (amount > 0) kit::onTap(ground, [onTap, amount] { onTap(amount); });
        }
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Bank> entry("bank");

} // namespace
} // namespace game::business
