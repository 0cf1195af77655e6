// MAKE IT A COLLAB: an album in the making gets a partner, and both agree on their parts.
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/artist_catalog/catalog.h"
#include "music/charts/look.h"
#include "music/collab/store.h"
#include "music/collab/strings.h"
#include "music/roster/look.h"
#include "music/sleeve/sleeve.h"
#include "ui/avatar.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::collab {

namespace {

using namespace ui;
namespace strings = collab::strings::collab_create;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 14, ROW = 70, BUTTON = 50;

class Create : public Scene {
    std::optional<store::Offer> offer;
    std::vector<store::CollabCandidate> candidates; // who would do it first
    std::vector<store::UnreleasedAlbum> albums;
    int64_t fixed = 0, album = 0, partner = 0; // `fixed`: the album that the screen was opened for
    int split = model::OFFER_SPLIT;

    void create(const Params& params) override {
        read(params);
        page::backdrop(view());
        double top =
            page::header(view(), "MAKE IT A COLLAB",
                         {.onBack =
                              [this] {
                                  fixed && !offer ? leaveTo("u_album", {{"id", fixed}}) : leaveTo("collabs");
                              },
                          .subtitle = offer ? strings::OFFER_BY + " " + offer->name : ""});
        theme::ScreenRect screen = theme::screen();
        double height = 0;
        Ref<ScrollView> list = page::scroll(
            view(), top, [&](Group& content, double width) { return height = terms(content, width); },
            BUTTON + 2 * page::GAP);
        // The address book can be long: its rows come into being near the window.
        double width = list->width() - 2 * page::MARGIN;
        if (!candidates.empty())
            list->rows(
                candidates.size(), ROW + page::GAP,
                [this, width](Group& row, size_t i) { candidate(row, width, candidates[i]); }, height);
        bool begin = albums.empty() && !fixed;
        kit::button(view(), {.label = begin ? std::string("NEW ALBUM") : std::string(strings::CONFIRM),
                             .left = screen.left + page::MARGIN,
                             .top = screen.bottom - BUTTON - page::GAP,
                             .width = screen.width - 2 * page::MARGIN,
                             .height = BUTTON,
                             .disabled = !begin && (!album || !partner),
                             .onTap = [this, begin] { begin ? leaveTo("newalbum") : confirm(); }});
        functions::mask(view());
    }

    void read(const Params& params) {
        if (params.has("offerId")) offer = store::offer(db(), who(), params["offerId"].whole());
        candidates = store::candidates(db(), who());
        std::ranges::stable_partition(candidates, &store::CollabCandidate::eligible);
        if (offer) std::erase_if(candidates, [this](const auto& each) { return each.rapper != offer->rapper; });
        albums = store::unreleasedAlbums(db(), who());
        fixed = params["albumId"].whole();
        album = params["album"].whole(int(fixed));
        if (!album && !albums.empty()) album = albums[0].id;
        partner = params["rapper"].whole();
        if (offer)
            partner = offer->rapper;
        else if (!partner && fixed && !candidates.empty() && candidates[0].eligible)
            partner = candidates[0].rapper;
        split = offer ? int(std::lround(offer->split)) : params["split"].whole(model::OFFER_SPLIT);
    }

    const store::CollabCandidate* chosen() const {
        auto found = std::ranges::find(candidates, partner, &store::CollabCandidate::rapper);
        return partner && found != candidates.end() ? &*found : nullptr;
    }

    // All that stands above the partners.
    double terms(Group& content, double width) {
        double y = 0;
        if (!fixed) {
            y = page::sectionHeader(content, y, strings::ALBUM);
            if (albums.empty()) y = box(content, y, width, strings::RECORD_FIRST, "");
            for (const store::UnreleasedAlbum& each : albums) y = row(content, y, width, each);
        }
        y = shares(content, page::sectionHeader(content, y + (fixed ? 0 : 4), strings::SPLIT), width);
        y = page::sectionHeader(content, y + 4, strings::PARTNER);
        return candidates.empty() ? box(content, y, width, strings::NOT_ELIGIBLE, strings::NOT_ELIGIBLE_2) : y;
    }

    static double box(Group& content, double y, double width, const std::string& text, const std::string& more) {
        double height = more.empty() ? 54 : 76;
        kit::surface(content, 0, y, width, height, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        kit::label(content, text, width / 2, y + (more.empty() ? height / 2 : 28),
                   {.font = font::semi, .size = 14, .centred = true, .fit = width - 2 * INSET});
        kit::label(content, more, width / 2, y + 50,
                   {.size = 13, .color = color::textDim, .centred = true, .fit = width - 2 * INSET});
        return y + height + page::GAP;
    }

    static double badge(Group& row, double right, double middle) {
        constexpr double HEIGHT = 22;
        Ref<Label> text =
            kit::label(row, "PICKED", right - 10, middle,
                       {.font = font::black, .size = 10, .color = engine::BLACK, .anchorX = 1, .anchorY = 0.5});
        double width = text->width() + 20;
        kit::rect(row, right - width, middle - HEIGHT / 2, width, HEIGHT, color::accent, HEIGHT / 2);
        text->toFront();
        return width + 8;
    }

    double row(Group& content, double y, double width, const store::UnreleasedAlbum& each) {
        constexpr double HEIGHT = 74, SLEEVE = 54, TEXT = SLEEVE + 24;
        bool picked = each.id == album;
        Ref<Rect> ground =
            kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        if (picked) ground->stroke = engine::Stroke{.paint = color::accent, .width = 1.5};
        sleeve::small(content, sleeve::ofAlbum(db(), who(), each.id), 10, y + 10, SLEEVE);
        double end = width - INSET;
        if (picked) end -= badge(content, end, y + HEIGHT / 2);
        kit::label(content, each.name, TEXT, y + HEIGHT / 2 - 10,
                   {.font = font::black, .size = 17, .anchorY = 0.5, .fit = end - TEXT});
        kit::label(content, i18n::english("# {track|tracks}", each.tracks), TEXT, y + HEIGHT / 2 + 12,
                   {.size = 13, .color = color::textDim, .anchorY = 0.5});
        if (!picked) kit::onTap(ground, [this, id = each.id] { reload({{"album", id}}); });
        return y + HEIGHT + page::GAP;
    }

    void face(Group& parent, const store::CollabCandidate& each, double x, double y, double size) {
        roster::look::portrait(parent, each.name, artist_catalog::catalog::genreOf(each.name), each.rapper, x, y,
                               size);
    }

    // Both artists, and between them how the money is parted, as far as the partner goes along.
    double shares(Group& content, double y, double width) {
        constexpr double CARD = 148, FACE = 84, PILL = 44, BAR = 30, LEFT = INSET + FACE / 2;
        constexpr Color THEIRS = color::hot;
        const store::CollabCandidate* other = chosen();
        kit::surface(content, 0, y, width, CARD,
                     {.radius = 24, .paint = Gradient{{0.24, 0.15, 0.3}, {0.1, 0.1, 0.16}}})
            ->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.12), .width = 1};
        double middle = y + 14 + FACE / 2, right = width - LEFT;
        for (auto [x, tint] : {std::pair(LEFT, color::accent), std::pair(right, THEIRS)}) {
            if (Ref<Image> glow = engine::addImage(content, "images/ui/glow.png", 1.9 * FACE, 1.5 * FACE)) {
                glow->x = x;
                glow->y = middle;
                glow->tint = tint;
                glow->alpha = 0.5;
            }
            Ref<Circle> ring = content.add<Circle>(FACE / 2 + 3);
            ring->x = x;
            ring->y = middle;
            ring->fill = tint;
        }
        avatar::face(content, db(), who(), LEFT, middle, FACE, Gradient{{0.2, 0.62, 0.56}, {0.07, 0.25, 0.3}});
        if (other) {
            face(content, *other, right, middle, FACE);
        } else {
            Ref<Circle> nobody = content.add<Circle>(FACE / 2);
            nobody->x = right;
            nobody->y = middle;
            nobody->fill = Color{0.2, 0.15, 0.24};
            icons::draw(content, "add", right, middle, 30, THEIRS);
        }
        double room = right - LEFT - FACE - 16;
        kit::label(content, "×", width / 2, middle - 12, {.font = font::black, .size = 38, .centred = true});
        if (other)
            kit::label(content, other->name, width / 2, middle + 20,
                       {.font = font::bold, .size = 14, .color = THEIRS, .centred = true, .fit = room});
        double from = INSET, long_ = width - 2 * INSET, mine = long_ * split / 100, top = y + CARD - BAR - 10;
        kit::rect(content, from, top, long_, BAR, THEIRS, BAR / 2);
        Ref<Rect> part = kit::rect(content, from, top, mine, BAR, color::accent);
        part->corners = std::array<double, 4>{BAR / 2, 0, 0, BAR / 2};
        auto percent = [&](int value, double x) {
            kit::label(content, std::to_string(value) + "%", x, top + BAR / 2,
                       {.font = font::black, .size = 15, .color = engine::BLACK.withAlpha(0.85), .centred = true});
        };
        percent(split, from + mine / 2);
        percent(100 - split, from + mine + (long_ - mine) / 2);
        y += CARD + page::GAP;

        std::vector<int> percents{split};
        if (!offer)
            percents =
                other ? model::splits(other->relationship, other->rivalState) : std::vector{model::OFFER_SPLIT};
        if (percents.size() > 1) {
            double w = (width - page::GAP * double(percents.size() - 1)) / double(percents.size()), x = 0;
            for (int percent : percents) {
                bool picked = percent == split;
                Ref<Rect> ground =
                    kit::rect(content, x, y, w, PILL, picked ? color::accent : color::fill, PILL / 2);
                kit::label(content, std::to_string(percent) + "%", x + w / 2, y + PILL / 2,
                           {.font = font::black,
                            .size = 17,
                            .color = picked ? engine::BLACK : color::text,
                            .centred = true});
                if (!picked) kit::onTap(ground, [this, percent] { reload({{"split", percent}}); });
                x += w + page::GAP;
            }
            y += PILL + 6;
        }
        if (!other) return y;
        std::string wish = other->name + " wants at least " + std::to_string(100 - percents.back()) + "%";
        kit::label(content, wish, 4, y + 8,
                   {.size = 13, .color = color::textDim, .anchorY = 0.5, .fit = width - 8});
        return y + 22;
    }

    void candidate(Group& row, double width, const store::CollabCandidate& each) {
        constexpr double FACE = 50, TEXT = INSET + FACE + 12;
        bool picked = each.rapper == partner;
        Ref<Rect> ground =
            kit::surface(row, 0, 0, width, ROW, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        if (picked) ground->stroke = engine::Stroke{.paint = color::accent, .width = 1.5};
        face(row, each, INSET + FACE / 2 - 3, ROW / 2, FACE);
        const double end = width - INSET;
        double beside = picked ? badge(row, end, ROW / 2 - 10) : 0; // of the name: the line below is long
        kit::label(row, each.name, TEXT, ROW / 2 - 10,
                   {.font = font::bold, .size = 16, .anchorY = 0.5, .fit = end - beside - TEXT});
        std::string below =
            functions::dollars(each.price) + " a verse · relationship " + std::to_string(each.relationship);
        if (!picked && !each.eligible) below = strings::NOT_ELIGIBLE;
        kit::label(
            row, below, TEXT, ROW / 2 + 12,
            {.size = each.eligible ? 13.0 : 11.0, .color = color::textDim, .anchorY = 0.5, .fit = end - TEXT});
        if (!each.eligible && !picked) row.alpha = 0.45;
        if (each.eligible && !picked && !offer)
            kit::onTap(ground, [this, id = each.rapper] {
                reload({{"rapper", id}, {"split", model::OFFER_SPLIT}});
            });
    }

    void confirm() {
        Outcome agreed = offer ? store::acceptOffer(db(), who(), offer->id, album, split)
                               : store::tag(db(), who(), album, partner, split);
        agreed ? leaveTo("u_album", {{"id", album}}) : answer(agreed);
    }
};

const scenes::Entry<Create> entry("collab_create",
                                  "SELECT id AS albumId FROM albums WHERE released = 0 AND id > 1");

} // namespace
} // namespace game::collab
