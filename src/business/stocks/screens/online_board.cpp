// Who leads the live market: its companies, its investors, and who pays the most.
#include "business/stocks/look.h"
#include "business/stocks/online.h"
#include "business/stocks/strings.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::stocks {

namespace {

using namespace ui;
using online::Error;
namespace market = game::online::market;
namespace color = look::color;
namespace font = look::font;

struct Row {
    std::string title, more, value;
    Color ink = color::text;
    std::string company; // that it opens
};

std::string nickname(const std::string& nick) { return "@" + (nick.empty() ? "?" : nick); }
double paid(const market::LiveCompany& company) { return company.index * game::online::amm::SHARES; }

std::vector<Row> investors(const std::vector<market::BoardRow>& board) {
    std::vector<Row> rows;
    for (const market::BoardRow& each : board) {
        double total = each.total();
        rows.push_back({nickname(each.nick),
                        strings::LIVE_BOARD_SPLIT(look::short_(each.gains), look::short_(each.divs)),
                        (total >= 0 ? "+" : "") + look::short_(total), look::trend(total), ""});
    }
    return rows;
}

std::vector<Row> companies(std::vector<market::LiveCompany> all, bool dividends) {
    if (dividends) std::erase_if(all, [](const auto& each) { return !(paid(each) > 0); });
    std::ranges::stable_sort(all, std::ranges::greater(),
                             dividends ? &market::LiveCompany::index : &market::LiveCompany::cap);
    std::vector<Row> rows;
    for (const market::LiveCompany& each : all)
        rows.push_back({each.ticker + " · " + each.name, nickname(each.nick),
                        look::short_(dividends ? paid(each) : each.cap), color::text, each.id});
    return rows;
}

class OnlineBoard : public Scene {
    static constexpr double CHIPS = 50;
    Ref<Group> page;
    Ref<engine::ScrollView> list;
    double width = 0;

    void create(const Params& params) override {
        std::string board = params["board"].text("companies");
        double top = look::frame(view(), strings::LIVE_BOARDS, [this] {
            Params back = this->params()["back"].record();
            if (!back.has("tab")) back.set("tab", "live");
            leaveTo("vevedizir", back);
        });
        chips(top, board);
        list = page::scroll(view(), top + CHIPS, [&](Group& content, double width) {
            this->width = width;
            page = content.add<Group>();
            return look::waiting(page, width, strings::LIVE_CONNECTING, color::ember);
        });
        functions::mask(view());

        if (board == "investors")
            market::board([this, page = page](const Error& error, const auto& all) {
                if (page) show(error, investors(all), strings::LIVE_NO_INVESTORS);
            });
        else
            market::companies([this, page = page, board](const Error& error, const auto& all) {
                bool dividends = board == "dividends";
                if (page)
                    show(error, companies(all, dividends),
                         dividends && !all.empty() ? strings::LIVE_NO_DIVIDENDS : strings::LIVE_EMPTY);
            });
    }

    void chips(double top, const std::string& board) {
        const std::pair<const char*, std::string> BOARDS[] = {{"companies", strings::LIVE_BOARD_COMPANIES},
                                                              {"investors", strings::LIVE_BOARD_INVESTORS},
                                                              {"dividends", strings::LIVE_BOARD_DIVIDENDS}};
        constexpr double GAP = 8, HEIGHT = 34;
        theme::ScreenRect screen = theme::screen();
        double each = (screen.width - 2 * page::MARGIN + GAP) / 3, x = screen.left + page::MARGIN;
        for (const auto& [key, text] : BOARDS) {
            bool on = key == board;
            Ref<Rect> pill = kit::rect(view(), x, top + 4, each - GAP, HEIGHT,
                                       on ? color::ember : engine::WHITE.withAlpha(0.08), HEIGHT / 2);
            look::text(view(), text, x + (each - GAP) / 2, top + 4 + HEIGHT / 2,
                       {.font = font::bold,
                        .size = 13,
                        .color = on ? color::ground : color::dim,
                        .anchorX = 0.5,
                        .fit = each - GAP - 14});
            if (!on)
                kit::onTap(pill, [this, key = std::string(key)] {
                    kit::haptic();
                    turnTo({{"board", key}});
                });
            x += each;
        }
    }

    void show(const Error& error, const std::vector<Row>& rows, const std::string& none) {
        constexpr double HEIGHT = 56, TEXT = 40;
        page->clear();
        if (!error.empty() || rows.empty()) {
            look::waiting(page, width,
                          error.empty()             ? none
                          : error == "LIVE_OFFLINE" ? strings::LIVE_OFFLINE
                                                    : strings::LIVE_NONE);
            return;
        }
        list->rows(rows.size(), HEIGHT, [this, rows](Group& line, size_t i) {
            const Row& row = rows[i];
            constexpr double MIDDLE = HEIGHT / 2;
            look::text(line, std::to_string(i + 1), 13, MIDDLE,
                       {.font = font::bold,
                        .size = 15,
                        .color = i == 0  ? color::ember
                                 : i < 3 ? color::text
                                         : color::faint,
                        .anchorX = 0.5});
            Ref<Label> value = look::text(line, row.value, width, MIDDLE,
                                          {.font = font::bold, .color = row.ink, .anchorX = 1, .fit = 120});
            double room = width - TEXT - value->width() - 12;
            look::text(line, row.title, TEXT, 19, {.font = font::bold, .fit = room});
            look::text(line, row.more, TEXT, 38, {.size = 12, .color = color::dim, .fit = room});
            look::hairline(line, HEIGHT, width);
            if (!row.company.empty())
                kit::tapArea(line, -8, 2, width + 16, HEIGHT - 4, [this, id = row.company] {
                    kit::haptic();
                    leaveTo("online_company", {{"id", id}, {"back", params()["back"]}});
                });
        });
        motion::cascade(list->content());
    }
};

const scenes::Entry<OnlineBoard> entry("online_board");

} // namespace
} // namespace game::stocks
