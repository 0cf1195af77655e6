// RADIO: which station plays what, and the tour of them all.
#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/analog/look.h"
#include "music/analog/strings.h"
#include "ui/even.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/words.h"

#include <algorithm>

namespace game::analog {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

std::string capitals(const std::string& text) { return engine::utf8::upper(text); }

class Radio : public Scene {
    store::RadioOverview radio;
    std::vector<Ref<Label>> notes; // of all stations

    void create(const Params&) override {
        radio = store::radio(db(), who());
        page::backdrop(view());
        double top =
            page::header(view(), strings::RADIO,
                         {.onBack = [this] { goBack("socialmedia"); },
                          .subtitle = i18n::english("# {spin|spins} this week", functions::comma(radio.spins))});
        page::scroll(view(), top, [this](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        double y = look::tiles(content, 0, width,
                               {{i18n::tr("SPINS"), functions::comma(radio.spins), "", look::RADIO},
                                {capitals(strings::REACH), numbers::short_(double(radio.reach)), "", look::BLUE}});
        y = tour(content, y, width);
        if (radio.spins == 0) y = look::hint(content, y, width, strings::NO_SPINS);
        for (const store::StationOverview& station : radio.stations) y = draw(content, y, width, station);
        even(notes);
        return y;
    }

    double tour(Group& content, double y, double width) {
        look::Offer offer{.picture = "images/tour1.png",
                          .title = strings::TOUR,
                          .info = strings::TOUR_INFO,
                          .tint = look::RADIO,
                          .termsTint = color::secondaryLabel};
        if (radio.tour) {
            offer.terms =
                strings::TOUR_ON + " " + radio.tour->title + " (" + std::to_string(radio.tour->weeksLeft) + ")";
            offer.termsTint = color::good;
        } else {
            offer.terms =
                words::energy(catalog::RADIO_TOUR.energy) + " · $" + functions::comma(store::tourCost(db(), who()));
            if (!career::record(db(), who()).alive())
                offer.closed = "ENDED";
            else if (int weeks = store::cooldown(db(), who(), store::Action::TOUR))
                offer.closed = strings::COOLDOWN(weeks);
            else
                offer.button = strings::GO;
            offer.onTap = [this] { answer(store::radioTour(db(), who())); };
        }
        return look::offer(content, y, width, offer);
    }

    static std::string genres(const catalog::Station& station) {
        constexpr double LIKED = 0.5;
        std::vector<std::string> liked;
        for (size_t i = 0; i < station.fit.size(); i++)
            if (station.fit[i] >= LIKED) liked.emplace_back(genres::LIST[i]);
        std::ranges::sort(liked);
        std::string all;
        for (const std::string& genre : liked)
            all += (all.empty() ? "" : i18n::isRTL() ? "، " : ", ") + i18n::tr(genre);
        return all;
    }

    double draw(Group& content, double y, double width, const store::StationOverview& station) {
        constexpr double INSET = 16, LINE = 28, BADGE = 36, TEXT = INSET + BADGE + 12;
        constexpr size_t MOST = 5;
        size_t songs = std::min(MOST, station.songs.size());
        const double first = songs ? 76 : 62; // below what the figures are
        double height = first + LINE * double(songs) + (songs ? 6 : 0);
        kit::surface(content, 0, y, width, height, {.paint = color::surfaceRaised});
        Ref<engine::Label> spins = kit::label(
            content, i18n::english("# {spin|spins}", functions::comma(station.spins)), width - INSET, y + 22,
            {.font = font::black, .size = 14, .color = look::RADIO, .anchorX = 1, .anchorY = 0.5});
        kit::shrink(spins, 0.35 * width, 8, 0.5);
        kit::shrink(kit::label(content, std::string(station.station->name), TEXT, y + 22,
                               {.font = font::black, .size = 15, .anchorY = 0.5}),
                    width - TEXT - INSET - spins->width() - 10, 9);
        notes.push_back(kit::label(
            content,
            capitals(strings::FIT) + ": " + genres(*station.station) +
                i18n::english("  ·  # {listener|listeners} reached", numbers::short_(double(station.reach))),
            TEXT, y + 44, {.size = 12, .color = color::textDim, .anchorY = 0.5}));
        kit::shrink(notes.back(), width - TEXT - INSET, 8, 0.5);
        icons::badge(content, "radio", INSET + BADGE / 2, y + 33, BADGE, look::RADIO);
        if (songs)
            kit::label(content, i18n::tr("SPINS") + " · " + i18n::tr("PEAK") + " · " + i18n::tr("TOTAL"),
                       width - INSET, y + 69,
                       {.font = font::semi,
                        .size = 9.5,
                        .color = color::textDim,
                        .anchorX = 1,
                        .anchorY = 0.5,
                        .fit = width - 2 * INSET});
        for (size_t i = 0; i < songs; i++) {
            const store::Airplay& song = station.songs[i];
            double middle = y + first + LINE * (double(i) + 0.5);
            Ref<engine::Label> figures = kit::label(
                content,
                std::to_string(song.spins) + " · " + std::to_string(song.peak) + " · " +
                    functions::comma(song.total),
                width - INSET, middle,
                {.font = font::medium, .size = 12, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
            kit::label(content, std::to_string(i + 1), INSET, middle,
                       {.font = font::black, .size = 13, .color = look::RADIO, .anchorY = 0.5});
            engine::fitText(kit::label(content, i18n::named(song.title), INSET + 20, middle,
                                       {.font = font::semi, .size = 14, .anchorY = 0.5}),
                            {.width = width - 2 * INSET - 30 - figures->width(), .smallest = 14, .ending = "…"});
        }
        return y + height + page::GAP;
    }
};

const scenes::Entry<Radio> entry("radio");

} // namespace
} // namespace game::analog
