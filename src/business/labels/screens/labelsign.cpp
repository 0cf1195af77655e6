// The contract that a label offers: its terms to choose from, what it asks and gives, and the line to sign on.
#include "business/contracts/catalog.h"
#include "business/labelco/strings.h"
#include "business/labels/look.h"
#include "business/labels/model.h"
#include "business/labels/store.h"
#include "business/labels/strings.h"
#include "career/era.h"
#include "career/pay.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/time/months.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::labels {

namespace {

using namespace ui;
using contracts::terms::percent;
using store::LabelOffer;
using store::TermOption;
namespace strings = labels::strings::labelsign;
namespace color = theme::color;
namespace font = theme::font;

constexpr double BAR = 88; // height of the signatures below the contract
constexpr const char* PEN = "fonts/semiitalic.ttf";

std::string lower(const LabelOffer& offer, const TermOption& option) {
    return functions::dollars(contracts::terms::apply(offer, option).money) + " - YOU KEEP " +
           percent(option.share);
}

// What the label takes: with the artist's rounded part, 100 in all.
std::string rest(double share) { return std::to_string(100 - std::stoi(percent(share))) + "%"; }

class LabelSign : public Scene {
    LabelOffer offer;    // as the board made it
    LabelOffer contract; // under the chosen terms
    std::vector<TermOption> options;
    size_t chosen = 0;
    model::Date now;
    double level = 0;
    std::string artist;

    const TermOption* term() const { return options.empty() ? nullptr : &options[chosen]; }

    void create(const Params& params) override {
        offer = {.id = std::clamp(params["id"].whole(1), 1, int(contracts::catalog::LABELS.size())),
                 .money = int64_t(params["money"].number()),
                 .lp = params["lp"].whole(),
                 .ep = params["ep"].whole(),
                 .singles = params["singles"].whole(),
                 .weeks = params["weeks"].whole()};
        options = store::options(db(), who());
        if (!options.empty()) chosen = size_t(std::clamp(params["terms"].whole(1), 1, int(options.size()))) - 1;
        contract = term() ? contracts::terms::apply(offer, *term()) : offer;
        career::Record me = career::record(db(), who());
        now = {me.week, me.year};
        level = me.level;
        artist = i18n::named(me.name);

        page::backdrop(view());
        double top = page::header(view(), contracts::catalog::label(offer.id).name,
                                  {.onBack = [this] { leaveTo("labels"); },
                                   .subtitle = time::month(now.week) + " " + std::to_string(now.year)});
        page::scroll(
            view(), top, [this](Group& content, double width) { return draw(content, width); }, BAR);
        signatures();
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        double y = 0;
        if (!options.empty()) {
            y = page::sectionHeader(content, y, "TERMS");
            for (size_t i = 0; i < options.size(); i++) y = draw(content, y, width, i);
        }
        const contracts::catalog::Label& label = contracts::catalog::label(offer.id);
        model::Date end = model::end(now, contract.weeks);
        auto dot = [](const std::string& text) { return look::Line{"· " + text}; };
        y = look::card(content, y, width, strings::FEE, {{functions::dollars(contract.money), color::good, 26}});
        y = look::card(content, y, width, strings::ABOUT,
                       {dot(std::to_string(contract.lp) + "x LP album"),
                        dot(std::to_string(contract.ep) + "x EP album"),
                        dot(std::to_string(contract.singles) + "x single")});
        std::vector<look::Line> weeks{{i18n::english("# {week|weeks} (to ", contract.weeks) +
                                       time::month(end.week, i18n::ENGLISH) + " " + std::to_string(end.year) +
                                       ")"}};
        if (double fine = difficulty::effects::fines(level, double(contract.money)); fine > 0)
            weeks.push_back({strings::OR_ELSE(functions::dollars(fine)), color::bad});
        y = look::card(content, y, width, strings::HOW_LONG, weeks);
        std::vector<look::Line> shares{
            dot(rest(term() ? term()->share : career::LABEL_SHARE) + " " +
                (era::store::isAnalog(db(), who()) ? strings::OF_RECORDS : strings::OF_VIEWS))};
        if (term() && term()->cut360 > 0)
            shares.push_back(dot(percent(term()->cut360) + " " + strings::OF_CONCERTS));
        y = look::card(content, y, width, strings::SHARE, shares);
        if (term() && term()->masters != TermOption::Masters::UNSAID) y = rights(content, y, width, *term());
        return look::card(
            content, y, width, strings::MEANWHILE,
            {dot(strings::MORE_CONCERTS),
             dot(strings::FREE_STUDIO + " (" + functions::plain(label.studio) + ")"),
             dot(strings::FREE_PROMOTION(i18n::tr(contracts::catalog::PROMOTIONS.at(size_t(label.promo - 1))))),
             dot(std::to_string(label.off) + "% " + strings::DISCOUNT),
             {strings::DISCOUNT_TOO}});
    }

    static double rights(Group& content, double y, double width, const TermOption& term) {
        namespace says = labelco::strings::rights;
        bool mine = term.masters == TermOption::Masters::ARTIST;
        std::vector<look::Line> lines{{"· " + std::string(term.licenseWeeks > 0 ? says::LICENSED
                                                          : mine                ? says::YOURS
                                                                                : says::LABELS)}};
        if (term.cut360 > 0) lines.push_back({"· " + says::CUT_360(percent(term.cut360)), color::bad});
        return look::card(content, y, width, says::TITLE, lines);
    }

    double draw(Group& content, double y, double width, size_t i) {
        constexpr double INSET = 16, HEIGHT = 72;
        const TermOption& option = options[i];
        bool here = i == chosen;
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, HEIGHT,
                         {.radius = page::ROW_RADIUS, .paint = here ? color::accentDark : color::surfaceRaised});
        if (here)
            icons::draw(content, "check", width - INSET - 8, y + HEIGHT / 2, 18);
        else
            kit::onTap(ground, [this, i] { reload({{"terms", int(i) + 1}}); });
        double room = width - 2 * INSET - (here ? 26 : 0);
        auto line = [&](const std::string& text, double at, const char* weight, double size, Color tint) {
            kit::shrink(kit::label(content, text, INSET, y + at,
                                   {.font = weight, .size = size, .color = tint, .anchorY = 0.5}),
                        room, 7, 0.5);
        };
        line(std::string(option.name), 17, font::black, 14, color::text);
        line(lower(offer, option), 36, font::semi, 13, here ? color::text : color::good);
        line(std::string(option.note), 54, font::medium, 11, here ? color::text : color::secondaryLabel);
        return y + HEIGHT + page::GAP;
    }

    // The label has signed already, on the left.
    void signatures() {
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        double top = screen.bottom - BAR, column = (width - 20) / 2, right = left + column + 20;
        kit::rect(view(), screen.left, top, screen.width, BAR + screen.fullBottom - screen.bottom, color::surface);
        std::string label = contracts::catalog::label(offer.id).name;
        for (auto [x, who] : {std::pair{left, label}, {right, artist}}) {
            kit::rect(view(), x, top + 58, column, 1, color::separator);
            kit::label(view(), who, x == left ? x : x + column, top + 70,
                       {.size = 11,
                        .color = color::textDim,
                        .anchorX = x == left ? 0.0 : 1.0,
                        .anchorY = 0.5,
                        .fit = column});
        }
        write(label, left, top, column, color::text);

        kit::Button button = kit::button(
            view(),
            {.label = "SIGN", .left = right, .top = top + 8, .width = column, .style = kit::ButtonStyle::FILLED});
        kit::onTap(button.background, [=, this] {
            constexpr double SEEN = 2000; // milliseconds
            if (!store::sign(db(), who(), offer, term())) return leaveTo("studio");
            scenes::holdTaps(SEEN);
            button.group->remove();
            write(artist, right, top, column, color::accent);
            engine::after(SEEN, [this] { leaveTo("studio"); });
        });
    }
    void write(const std::string& name, double x, double top, double width, Color tint) {
        Ref<Label> signature =
            kit::label(view(), name, x + width / 2, top + 36,
                       {.font = PEN, .size = 24, .color = tint, .anchorX = 0.5, .anchorY = 0.5, .fit = width - 8});
        signature->rotation = -3;
    }
};

const scenes::Entry<LabelSign>
    entry("labelsign", "SELECT 3 AS id, 250000 AS money, 2 AS lp, 1 AS ep, 4 AS singles, 96 AS weeks");

} // namespace
} // namespace game::labels
