// TOUR AREA: promoters' offers and the four sizes of tour, with what each still asks for. The first of four steps.
#include "career/record.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/video/look.h"
#include "ui/even.h"
#include "ui/listscene.h"
#include "world/tours/catalog.h"
#include "world/tours/look.h"
#include "world/tours/store.h"
#include "world/tours/strings.h"
#include "world/world/schema.h"
#include "world/world/store.h"

#include <cmath>

namespace game::tours {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

// LEFT is 14 + 84 + 12 = 110, where the text beside a full-size picture starts. Locked cards have
// a smaller picture and work out their own TEXT instead.
constexpr double INSET = 14, PICTURE = 84, LEFT = INSET + PICTURE + 12;

// Shows one of three pages: the running tour, the rest after a tour, or the list of offers and
// areas to book. header loads rest, running and abroad from the store, and draw reads them without
// asking again, so header has to run first.
class Area : public ListScene {
    int rest = 0;
    std::optional<store::RunningTour> running;
    bool abroad = false;
    // Filled by locked, card by card, and handed to even once the last area is drawn.
    std::vector<Ref<Label>> missing; // what the areas still ask for

    Header header() override {
        rest = store::restLeft(db(), who());
        running = store::running(db(), who());
        // Only picks the wording of the rank line in look::itemText; it has no part in whether an
        // area is open.
        abroad = world::store::home(db(), who()) != world::catalog::US;
        // A running tour takes precedence over rest in title and picture, in the same order as in
        // draw. The step count appears only when there is something to book.
        return {running ? strings::ON_TOUR : strings::TOUR_AREA,
                {.onBack = [this] { goBack("studio"); },
                 .subtitle = rest > 0 || running ? "" : "1/4",
                 .cash = career::record(db(), who()).cash},
                running    ? "images/tour" + std::to_string(running->area) + ".png"
                : rest > 0 ? "images/tour1.png"
                           : "",
                page::accent::purple};
    }

    double draw(Group& content, double width) override {
        // The credit card is drawn while the arguments are evaluated, and the y it returns is
        // where the tour begins. The resting page goes without that card.
        if (running) return touring(content, credit(content, width), width);
        if (rest > 0) return resting(content, width);
        double y = credit(content, width);
        std::vector<store::TourOffer> offers = store::offers(db(), who());
        if (!offers.empty()) y = page::sectionHeader(content, y + 4, strings::OFFERS);
        for (const store::TourOffer& offer : offers) y = offered(content, y, width, offer);
        if (!offers.empty()) y += 10;
        for (int area = catalog::REGIONAL; area <= catalog::WORLD; area++) {
            // Checked afresh for each area on every draw. The whole result goes to locked, which
            // needs the failed items for its lines and the number of items for its progress bar.
            access::AccessCheck check = store::check(db(), who(), area);
            y = check.open ? open(content, y, width, area) : locked(content, y, width, area, check);
        }
        // Called after the loop so that it gets the lines of all locked cards together, not those
        // of one card at a time.
        even(missing);
        return y;
    }

    // Expects running to hold a value, as does stage; draw calls it only in that case.
    double touring(Group& content, double y, double width) {
        // TIRED equals the fatigue above which model::cancelChance rises from 0, so the warning
        // colour and text start where cancellations become possible. Change the two together.
        constexpr double TILE = 70, HEALTH = 96, TIRED = 70;
        const store::RunningTour& tour = *running;
        y = stage(content, y, width) + page::GAP;

        // Keeps name, value and colour of a tile side by side, so another figure needs only a row
        // here and a new divisor for the tile width.
        struct {
            strings::Text name;
            std::string value;
            Color tint;
        } figures[] = {
            {strings::TICKETS_SOLD, functions::short_yt(double(tour.sold)), color::text},
            {strings::EARNED, (tour.profit < 0 ? "-$" : "$") + functions::short_yt(std::abs(double(tour.profit))),
             tour.profit < 0 ? color::bad : color::good},
            {strings::CANCELLED, std::to_string(tour.cancelled), tour.cancelled ? color::bad : color::text}};
        // Three tiles share the width left by the two gaps between them. x moves on inside the
        // loop, while y moves once after it because the tiles form one row.
        double third = (width - 2 * page::GAP) / 3, x = 0;
        for (auto& [name, value, tint] : figures) {
            kit::surface(content, x, y, third, TILE, {.paint = color::surfaceRaised});
            kit::label(content, value, x + third / 2, y + 28,
                       {.font = font::black, .size = 20, .color = tint, .centred = true, .fit = third - 12});
            kit::label(content, name, x + third / 2, y + 51,
                       {.font = font::semi,
                        .size = 9,
                        .color = color::secondaryLabel,
                        .centred = true,
                        .fit = third - 10});
            x += third + page::GAP;
        }
        y += TILE + page::GAP;

        bool tired = tour.fatigue > TIRED;
        // Red above 70, gold above 35 and teal up to 35.
        Color tint = tired ? color::bad : tour.fatigue > TIRED / 2 ? color::gold : page::accent::teal;
        kit::surface(content, 0, y, width, HEALTH, {.paint = color::surfaceRaised});
        kit::label(content, strings::FATIGUE, INSET, y + 22,
                   {.font = font::semi, .size = 12, .color = color::secondaryLabel, .anchorY = 0.5});
        kit::label(content, std::to_string(std::lround(tour.fatigue)) + "%", width - INSET, y + 22,
                   {.font = font::black, .size = 18, .anchorX = 1, .anchorY = 0.5});
        kit::progressBar(content, INSET, y + 40, width - 2 * INSET, 8, tour.fatigue / 100, tint);
        kit::label(content, tired ? strings::TIRED : strings::RESTED, INSET, y + 56,
                   {.size = 12, .color = color::textDim, .width = width - 2 * INSET});
        return y + HEALTH + page::GAP;
    }

    // The stage of this week, with its city and its crowd, and how much of the tour is played.
    double stage(Group& content, double y, double width) {
        // PEOPLE is the height of the crowd picture as a share of its width, 0.2. FOOT is the
        // strip below the stage that holds the area, the weeks and the progress bar.
        constexpr double PEOPLE = 96.0 / 480, FOOT = 50;
        const store::RunningTour& tour = *running;
        double height = std::round(width * video::look::ASPECT);
        // Weeks already played: a tour of 10 weeks with 7 left gives 3. It serves as the seed of
        // the stage as well as the progress shown below it.
        int done = tour.weeks - tour.left;
        kit::surface(content, 0, y, width, height + FOOT, {.paint = color::surfaceRaised});
        Ref<Group> scene = content.add<Group>();
        scene->y = y;
        // Cuts the scene to the stage, because the crowd picture reaches a little below it. The
        // box starts at 0, 0 since the group itself is already moved to y.
        scene->clip = engine::Box{0, 0, width, height};
        scene->clipRadius = theme::radius::card;
        scene->kept = true;
        // The seed changes only when a week has been played, so drawing the page again within a
        // week asks for the same still.
        video::look::still(*scene, db(), who(),
                           {.concept_ = "performance",
                            .theme = "",
                            .location = tour.area == catalog::REGIONAL ? "club" : "stadium",
                            .seed = done},
                           0, 0, width);
        // Added after the still but before the crowd and the text, so the shade lies over the
        // backdrop alone.
        kit::rect(*scene, 0, 0, width, height, engine::WHITE)->fill =
            engine::Gradient{engine::BLACK.withAlpha(0.6), engine::BLACK.withAlpha(0)};
        // The crowd is optional: without its image the stage is drawn all the same.
        if (Ref<Image> people = engine::addImage(*scene, "images/awards/audience.png", width, width * PEOPLE)) {
            people->x = width / 2;
            // y is the middle of the picture. At width 300 the crowd is 60 high and centred at
            // height - 26, so its lower edge ends 4 below the stage and the clip hides any gap.
            people->y = height - width * PEOPLE / 2 + 4;
        }
        // Adds to content rather than to the scene, so positions count from the top of the card
        // and lines may lie in the foot, outside the clip.
        auto line = [&](const std::string& text, double at, const char* face, double size, Color tint) {
            kit::label(content, text, INSET, y + at,
                       {.font = face, .size = size, .color = tint, .anchorY = 0.5, .fit = width - 2 * INSET});
        };
        line(i18n::named(tour.name), 20, font::semi, 13, color::text.withAlpha(0.85));
        line(store::city(db(), who(), tour), 42, font::black, 24, color::text);
        // Areas count from 1 and the names from 0, hence the - 1 here and on the cards below.
        line(strings::AREAS[tour.area - 1] + "  ·  " + std::to_string(tour.showsAWeek) + " " + strings::PER_WEEK,
             height + 18, font::semi, 12, color::textDim);
        kit::label(content, std::to_string(done) + " / " + std::to_string(tour.weeks) + " " + strings::WEEKS,
                   width - INSET, y + height + 18, {.font = font::bold, .size = 12, .anchorX = 1, .anchorY = 0.5});
        // max keeps a tour with 0 weeks from dividing by zero.
        kit::progressBar(content, INSET, y + height + 33, width - 2 * INSET, 6,
                         double(done) / std::max(1, tour.weeks), color::warning);
        return y + height + FOOT;
    }

    // The card starts at 20, so that offset is added to each line and to the returned height. The
    // big figure is the number of weeks still to rest.
    double resting(Group& content, double width) {
        constexpr double HEIGHT = 220;
        kit::surface(content, 0, 20, width, HEIGHT, {.paint = color::surfaceRaised});
        auto line = [&](const std::string& text, double y, double size, Color tint) {
            // The limit lies between the title at 15, which gets the heavy face, and the last line
            // at 14, which does not.
            kit::label(content, text, width / 2, 20 + y,
                       {.font = size > 14 ? font::black : font::semi,
                        .size = size,
                        .color = tint,
                        .centred = true,
                        .fit = width - 2 * INSET});
        };
        line(strings::REST_FIRST, 38, 15, color::text);
        line(strings::AGAIN_IN, 66, 11, color::textDim);
        line(std::to_string(rest), 126, 72, page::accent::teal);
        line(strings::REST_WEEKS, 184, 14, color::textDim);
        return HEIGHT + 20;
    }

    // Fixed at the top of the page, so it takes no y and returns the one below it. Inside, the
    // local credit hides the method's name.
    double credit(Group& content, double width) {
        constexpr double HEIGHT = 66, TRUSTED = 40;
        double credit = store::credit(db(), who());
        // Teal from 40, which is what the catalog asks for a CONTINENTAL tour; REGIONAL and
        // NATIONAL ask for less, WORLD for 50.
        Color tint = credit >= TRUSTED ? page::accent::teal : color::bad;
        kit::surface(content, 0, 0, width, HEIGHT, {.paint = color::surfaceRaised});
        // Rounded down, as access::check does for its credit item: 29.9 reads 29/100 and not the
        // 30 it falls short of. Made before the caption, whose room depends on how wide this
        // figure turns out.
        Ref<engine::Label> figure =
            kit::label(content, std::to_string(int(std::floor(credit))) + "/100", width - INSET, 24,
                       {.font = font::black, .size = 18, .anchorX = 1, .anchorY = 0.5});
        kit::shrink(kit::label(content, strings::CREDIT, INSET, 24,
                               {.font = font::semi, .size = 12, .color = color::secondaryLabel, .anchorY = 0.5}),
                    width - 2 * INSET - figure->width() - 8, 8, 0.5);
        kit::progressBar(content, INSET, 44, width - 2 * INSET, 8, credit / 100, tint);
        return HEIGHT + page::GAP;
    }

    // Lines of a card beside its picture; answers the y below.
    static double line(Group& content, double y, double width, const std::string& text, double size, Color tint) {
        // The label is anchored at its middle, hence the 0.7 of the size, and the next line starts
        // 1.55 sizes further down: a line of 17 advances y by 26.35.
        kit::label(content, text, LEFT, y + size * 0.7,
                   {.font = size > 14 ? font::black : font::semi,
                    .size = size,
                    .color = tint,
                    .anchorY = 0.5,
                    .fit = width - LEFT - INSET});
        return y + size * 1.55;
    }

    double offered(Group& content, double y, double width, const store::TourOffer& offer) {
        constexpr double HEIGHT = 126, BUTTON = 36;
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        look::picture(content, offer.area, INSET + PICTURE / 2, y + HEIGHT / 2, PICTURE);
        // Each call returns the y for the next line, so the order of the calls is the order on the
        // card.
        double next =
            line(content, y + 12, width,
                 strings::AREAS[offer.area - 1] + " · " + std::to_string(offer.shows) + " " + strings::CONCERTS, 17,
                 color::text);
        next = line(content, next, width, strings::GUARANTEED, 11, color::good);
        line(content, next, width, i18n::format("# {week|weeks} left", offer.weeksLeft), 11, color::textDim);
        // The tap handler copies the offer, since the list it comes from is local to draw and gone
        // by the time of a tap.
        kit::button(content, {.label = strings::ACCEPT,
                              .left = LEFT,
                              .top = y + HEIGHT - BUTTON - 10,
                              .width = width - LEFT - INSET,
                              .height = BUTTON,
                              .size = 13,
                              .style = kit::ButtonStyle::FILLED,
                              .onTap = [this, offer] { accept(offer); }});
        return y + HEIGHT + page::GAP;
    }

    // Leads straight to the third step, because an offer already fixes area and shows. The offer's
    // id travels along, and on that path it is not marked as taken here.
    void accept(const store::TourOffer& offer) {
        if (Outcome able = store::free(db(), who()); !able) return answer(able);
        // Checked again at the tap, because an offer is listed whether or not its area is open to
        // the artist.
        bool possible = store::check(db(), who(), offer.area).open;
        // The revenue is asked for only if the area is open, so an empty value has two causes,
        // which the lines below tell apart.
        std::optional<int64_t> revenue = possible ? store::offeredRevenue(db(), who(), offer) : std::nullopt;
        if (revenue)
            return leaveTo(
                "tours3",
                {{"area", offer.area}, {"shows", offer.shows}, {"revenue", *revenue}, {"offer", offer.id}});
        // A closed area leaves the offer in place. If the area is open but there is no revenue,
        // the offer is taken off the list first and then answered.
        if (!possible) return answer(refuse(strings::WITHDRAWN));
        store::takeOffer(db(), who(), offer.id);
        answer(inVain(strings::WITHDRAWN));
    }

    double open(Group& content, double y, double width, int number) {
        const catalog::Area& area = catalog::area(number);
        constexpr double HEIGHT = 112;
        Ref<Rect> card = kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        look::picture(content, number, INSET + PICTURE / 2, y + HEIGHT / 2, PICTURE);
        double next = line(content, y + 10, width, strings::AREAS[number - 1], 17, color::text);
        // A share of the usual revenue in percent: a revx of 1.25 reads 125%.
        std::string share = std::to_string(std::lround(100 * area.revx)) + "%";
        // Right-to-left languages get the caption first and the figure after it.
        next = line(content, next, width,
                    i18n::isRTL() ? strings::FEE + " " + share : share + " " + std::string(strings::FEE), 12,
                    color::good);
        next = line(content, next, width, strings::COSTS + ": " + look::dollars(area.costs) + "/" + strings::A_SHOW,
                    12, color::bad);
        // Asks the store, since area.deposit is the amount before the difficulty profile's upkeep
        // factor.
        next = line(content, next, width,
                    strings::DEPOSIT + " " + look::dollars(store::depositFor(db(), who(), number)), 10,
                    color::textDim);
        line(content, next, width, strings::REST_AFTER + " " + std::to_string(area.rest) + " " + strings::WEEKS, 10,
             color::textDim);
        kit::chevron(content, width - 20, y + 26);
        kit::onTap(card, [this, number] {
            // Tested at the tap rather than while drawing, so the card stays visible and the tap
            // can answer with the reason.
            if (Outcome able = store::free(db(), who()); !able) return answer(able);
            // Hides the member of the same name and means something else: whether the tour needs
            // the step that picks countries. That holds for areas 3 and 4 while the world feature
            // is enabled.
            bool abroad = number >= catalog::CONTINENTAL && world::schema::enabled;
            leaveTo(abroad ? "tours_countries" : "tours2", {{"area", number}});
        });
        return y + HEIGHT + page::GAP;
    }

    // Only what is still missing, the first few of it.
    double locked(Group& content, double y, double width, int number, const access::AccessCheck& check) {
        constexpr size_t SHOWN = 3;
        // Text starts at 14 + 56 + 12 = 82, further left than on open cards because the picture is
        // smaller.
        constexpr double SIZE = 56, TEXT = INSET + SIZE + 12, LINE = 20;
        std::vector<std::string> texts;
        for (const access::AccessItem& item : check.items)
            if (!item.ok) {
                texts.push_back(look::itemText(item, abroad));
                if (item.key != "tier") continue; // everybody knows one's own fame
                std::string& text = texts.back();
                size_t own = text.find(": "), wanted = text.find(" / ");
                // Drops the artist's own tier and keeps the wanted one: in "Fame: A / B" own is 4
                // and wanted 7, so 4 characters go from position 6 and "Fame: B" remains. The npos
                // test is needed because a missing " / " would still compare greater than own.
                if (own < wanted && wanted != std::string::npos) text.erase(own + 2, wanted + 3 - own - 2);
            }
        // Must come before the list is shortened, while its size is still the number of failed
        // items.
        size_t met = check.items.size() - texts.size();
        // Four lines are shown in full, since replacing a single one with "and 1 more" would save
        // no room. Five become three and "and 2 more".
        if (texts.size() > SHOWN + 1) {
            size_t more = texts.size() - SHOWN;
            texts.resize(SHOWN);
            texts.push_back(i18n::format("and # more", more));
        }
        // One line would need 80, less than the 84 of picture and margins, so the picture decides;
        // from two lines on, at 100, the text does.
        double height = std::max(SIZE + 2 * INSET, 50 + LINE * double(texts.size()) + 10);
        kit::surface(content, 0, y, width, height, {.paint = color::surfaceRaised});
        look::picture(content, number, INSET + SIZE / 2, y + INSET + SIZE / 2, SIZE, 0.6);
        // Made before the area's name, which may only use the width this label leaves.
        Ref<Label> locked =
            kit::label(content, strings::LOCKED, width - INSET, y + 20,
                       {.font = font::bold, .size = 11, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        kit::label(
            content, strings::AREAS[number - 1], TEXT, y + 20,
            {.font = font::black, .size = 17, .anchorY = 0.5, .fit = width - TEXT - INSET - 10 - locked->width()});
        // Share of the listed demands that are met: 6 of 8 fill three quarters. Demands that check
        // leaves out do not count.
        kit::progressBar(content, TEXT, y + 36, width - TEXT - INSET, 5,
                         double(met) / double(std::max<size_t>(1, check.items.size())), color::gold);
        double middle = y + 48 + LINE / 2;
        for (const std::string& text : texts) {
            // Kept as well as drawn, so that draw can treat these lines together with those of the
            // other cards.
            missing.push_back(kit::label(content, text, TEXT, middle,
                                         {.font = font::semi,
                                          .size = 13,
                                          .color = color::secondaryLabel,
                                          .anchorY = 0.5,
                                          .fit = width - TEXT - INSET}));
            middle += LINE;
        }
        return y + height + page::GAP;
    }
};

// Registers the page under the name by which scenes are opened, like "tours2" and "tours3" above.
const scenes::Entry<Area> entry("tours1");

} // namespace
} // namespace game::tours
