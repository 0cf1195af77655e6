// COLLAB ALBUMS: who wants to make one, those there are, and what they have earned both.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "music/collab/store.h"
#include "music/collab/strings.h"
#include "ui/listscene.h"

#include <cmath>

namespace game::collab {

namespace {

using namespace ui;
namespace strings = collab::strings::collabs;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 14;

class Collabs : public ListScene {
    std::vector<store::CollabAlbum> albums;

    Header header() override {
        albums = store::albums(db(), who());
        page::headerAction(view(), "images/create.png", [this] { leaveTo("newalbum"); });
        std::string count = std::to_string(albums.size()) + (albums.size() == 1 ? " album" : " albums");
        return {
            "COLLAB ALBUMS",
            {.onBack = [this] { goBack("third"); }, .subtitle = albums.empty() ? "" : count, .rightReserve = 50},
            "images/lp.png",
            color::purple};
    }

    double draw(Group& content, double width) override {
        double y = page::sectionHeader(content, 0, strings::OFFERS);
        std::vector<store::Offer> offers = store::offers(db(), who());
        if (offers.empty()) y = box(content, y, width, strings::NO_OFFERS, "");
        for (const store::Offer& offer : offers) y = card(content, y, width, offer);

        y = page::sectionHeader(content, y + 4, strings::ALBUMS);
        if (albums.empty()) return box(content, y, width, strings::EMPTY, strings::EMPTY_2);
        for (const store::CollabAlbum& album : albums) y = row(content, y, width, album);
        return totals(content, y + 4, width);
    }

    static double box(Group& content, double y, double width, const std::string& text, const std::string& more) {
        constexpr double TOP = 18, LINE = 24;
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, 54, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        kit::label(content, text, width / 2, y + TOP + 9,
                   {.font = font::semi, .size = 15, .centred = true, .fit = width - 2 * INSET});
        if (!more.empty())
            ground->h = TOP + LINE +
                        kit::label(content, more, width / 2, y + TOP + LINE,
                                   {.size = 13,
                                    .color = color::textDim,
                                    .width = width - 2 * INSET,
                                    .align = engine::Align::CENTER,
                                    .anchorX = 0.5})
                            ->height() +
                        TOP - 2;
        return y + ground->h + page::GAP;
    }

    double card(Group& content, double y, double width, const store::Offer& offer) {
        constexpr double HEIGHT = 140, FACE = 52, TEXT = INSET + FACE + 12, BUTTON = 42;
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        charts::look::avatar(content, offer.name, offer.rapper, INSET, y + INSET, FACE, FACE / 2);
        double room = width - TEXT - INSET;
        kit::label(content, offer.name, TEXT, y + 26,
                   {.font = font::black, .size = 18, .anchorY = 0.5, .fit = room});
        std::string line =
            strings::OFFER_LINE + " (" + strings::SPLIT + ": " + std::to_string(std::lround(offer.split)) + "%)";
        if (int left = offer.weeksLeft(career::record(db(), who()).abs()); left > 0)
            line += i18n::format(" · # {week|weeks} left", left);
        Ref<Label> text =
            kit::label(content, line, TEXT, y + 38, {.size = 13, .color = color::textDim, .width = room});
        engine::fitText(text, {.height = 34, .smallest = 10, .step = 0.5});
        double half = (width - 2 * INSET - page::GAP) / 2, top = y + HEIGHT - BUTTON - 12;
        kit::button(content, {.label = strings::ACCEPT,
                              .left = INSET,
                              .top = top,
                              .width = half,
                              .height = BUTTON,
                              .size = 15,
                              .style = kit::ButtonStyle::FILLED,
                              .onTap = [this, id = offer.id] {
                                  leaveTo("collab_create", {{"offerId", id}});
                              }});
        kit::button(content, {.label = strings::DECLINE,
                              .left = INSET + half + page::GAP,
                              .top = top,
                              .width = half,
                              .height = BUTTON,
                              .size = 15,
                              .style = kit::ButtonStyle::GHOST,
                              .onTap = [this, id = offer.id] {
                                  store::declineOffer(db(), who(), id);
                                  reload();
                              }});
        return y + HEIGHT + page::GAP;
    }

    double row(Group& content, double y, double width, const store::CollabAlbum& album) {
        double height = album.released() ? 80 : 64, side = height - 20, text = 10 + side + 12, end = width - 32;
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, height, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        page::cover(content, covers::album(album.album), 10, y + 10, side);
        kit::chevron(content, width - 18, y + height / 2);
        if (album.income > 0) {
            Ref<Label> income =
                kit::label(content, "+$" + functions::comma(album.income), end, y + height / 2 - 11,
                           {.font = font::black, .size = 14, .color = color::good, .anchorX = 1, .anchorY = 0.5});
            end -= income->width() + 8;
        }
        kit::label(content, album.title.empty() ? "?" : i18n::named(album.title), text, y + height / 2 - 11,
                   {.font = font::black, .size = 16, .anchorY = 0.5, .fit = end - text});
        kit::label(content,
                   strings::WITH + " " + album.name + " · " +
                       (album.released() ? strings::RELEASED : strings::IN_PROGRESS),
                   text, y + height / 2 + 11,
                   {.font = font::medium,
                    .size = 13,
                    .color = album.released() ? color::textDim : color::gold,
                    .anchorY = 0.5,
                    .fit = width - 32 - text});
        kit::onTap(ground, [this, album] {
            album.released() ? leaveTo("album", {{"albumId", album.album}})
                             : leaveTo("u_album", {{"id", album.album}});
        });
        return y + height + page::GAP;
    }

    double totals(Group& content, double y, double width) {
        constexpr double HEIGHT = 74;
        store::CollabTotals sum = store::totals(db(), who());
        double half = (width - page::GAP) / 2;
        auto tile = [&](double x, int64_t amount, const std::string& caption, Color tint) {
            kit::StatTile tile =
                kit::statTile(content, x, y, half, HEIGHT, functions::dollars(amount), caption, {.tint = tint});
            kit::shrink(tile.caption, half - 32, 9, 0.5);
        };
        tile(0, sum.income, strings::STATS_INCOME, color::good);
        tile(half + page::GAP, sum.share, strings::STATS_SHARE, color::text);
        return y + HEIGHT;
    }
};

const scenes::Entry<Collabs> entry("collabs");

} // namespace
} // namespace game::collab
