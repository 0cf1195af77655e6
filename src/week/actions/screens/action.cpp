// One offer of the week: what it brings, what it takes, and the two answers to it.
#include "career/era.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/connection.h"
#include "core/db/transaction.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "justice/criminal_career/model.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "week/actions/classic.h"
#include "week/actions/look.h"
#include "world/world/store.h"

#include <algorithm>

namespace game::actions {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

// Shows one offer and carries out the player's answer. Create loads the row and lays out the page;
// the buttons then lead to take or skip. Offers found in the catalog are settled by catalog::run,
// the others by classic::take, which may first ask for a target and is then called again with it.
class Action : public Scene {
    int type = 0;
    WeeklyOffer values;
    Description offer;
    career::Record me;
    Color tint;

    // The fields are filled before anything is drawn, because the header, tiles, lines and picture
    // read them.
    void create(const Params& params) override {
        type = params["type"].whole();
        auto found = actions::offer(db(), who(), type);
        // The row may have gone since the list was drawn, and without it there is nothing to show.
        if (!found) return leaveTo("ava_actions");
        values = *found;
        // For this type the stored risk is turned into the crime model's figure before describe
        // sees it, so the words and the tile agree. Only this screen's copy changes, not the row.
        if (type == KILLING) values.risk = criminal_career::model::crimeRisk(values.risk, 0, true);
        me = career::record(db(), who());
        offer = describe(type, values.cash, values.risk, values.energy, era::store::isAnalog(db(), who()), me.abs(),
                         world::store::home(db(), who()));
        tint = look::colorOf(offer.group);

        page::backdrop(view());
        theme::ScreenRect screen = theme::screen();
        double top = page::header(view(), offer.title,
                                  {.onBack = [this] { leaveTo("ava_actions"); },
                                   .subtitle = catalog::GROUPS[size_t(offer.group)].name,
                                   .cash = offer.needsCash ? std::optional(me.cash) : std::nullopt,
                                   .energy = me.energy});

        // The answers stand at the bottom, the figures above them, and the picture takes what is left.
        constexpr double LINE = 26, TILES = 66;
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        // From here y moves upwards. Each block is placed above the last one, so the calls must
        // keep this order.
        double y = buttons(left, width) - 14;
        y -= LINE * double(offer.lines.size());
        // The half puts y on the middle of the line, where line anchors its text: with two lines,
        // they stand 13 and 39 below the block's top.
        for (size_t i = 0; i < offer.lines.size(); i++) line(left, y + LINE * (double(i) + 0.5), width, i);
        y -= TILES + (offer.lines.empty() ? 0 : 10);
        tiles(left, y, width, TILES);
        // The picture starts 4 below the header and ends 10 above the tiles, hence both numbers in
        // its height.
        picture(left, top + 4, width, y - 10 - top - 4);
        functions::mask(view());
    }

    // The offer in a picture and a few words, side by side where the screen is short.
    void picture(double x, double y, double width, double height) {
        constexpr double INSET = 16, HIGH = 190, LARGEST = 210;
        kit::Glass card = kit::glass(view(), x, y, width, height, {.radius = 24, .tint = tint, .tintAlpha = 0.1});
        look::place(card.group, offer, width, height, 24, tint);
        Ref<Rect> rim = kit::rect(card.group, 0, 0, width, height, tint, 24);
        // The rectangle is made with a fill of the tint, which would cover the picture, so the
        // fill is emptied and the stroke alone remains.
        rim->fill = Paint{};
        rim->stroke = engine::Stroke{.paint = tint.withAlpha(0.55), .width = 1.2};
        if (height < HIGH) {
            kit::rect(card.group, 0, 0, width, height, engine::BLACK.withAlpha(0.4), 24);
            // A card 100 high gives an emblem of 84, and the words begin at 84 + 32 = 116.
            double size = std::min(92.0, height - INSET), left = size + 2 * INSET;
            look::emblem(card.group, offer, INSET + size / 2, height / 2, size);
            engine::TextStyle style = fitting(width - left - INSET, height - 2 * INSET);
            kit::label(card.group, offer.text, left, height / 2,
                       {.font = style.font, .size = style.size, .width = style.wrap, .anchorY = 0.5});
            return;
        }
        // The words are measured first, since the emblem gets the height they leave, and they are
        // asked to keep to half the card.
        engine::TextStyle style = fitting(width - 4 * INSET, height / 2);
        double text = engine::measure(offer.text, style).height;
        // With a height of 300 and words 40 high, the room is 300 - 40 - 40 = 220, and the emblem
        // 0.84 of that, 184.8. Its middle is then at 16 + 110 = 126.
        double room = height - text - 2.5 * INSET, size = std::min(0.84 * room, LARGEST);
        double middle = INSET + room / 2;
        halo(card.group, width, height, middle, size);
        // The emblem sits at (0, 0) in a group of its own, so that the pop moves around the
        // emblem's middle and not around the card's corner.
        Ref<Group> emblem = card.group->add<Group>();
        emblem->x = width / 2;
        emblem->y = middle;
        look::emblem(emblem, offer, 0, 0, size);
        motion::pop(emblem, 1.08, 320);
        kit::label(card.group, offer.text, width / 2, height - 1.25 * INSET - text / 2,
                   {.font = style.font,
                    .size = style.size,
                    .width = style.wrap,
                    .align = Align::CENTER,
                    .anchorX = 0.5,
                    .anchorY = 0.5});
    }

    // The offer's words, no higher than this and in lines of like length.
    engine::TextStyle fitting(double width, double height) const {
        constexpr double LARGEST = 15, SMALLEST = 11;
        engine::TextStyle style{.font = font::medium, .size = LARGEST, .wrap = width};
        auto high = [&] { return engine::measure(offer.text, style).height; };
        while (style.size > SMALLEST && high() > height) style.size--;
        // Narrowing stops at about half the width. The loop runs one step past the last width that
        // was measured and found good, and the line after it takes that step back: from 300, if
        // 244 needs another line, the result is 252.
        for (double lines = high(); style.wrap > width / 2 && high() <= lines;) style.wrap -= 8;
        style.wrap += 8;
        return style;
    }

    // Light in the colour of the offer's kind.
    void halo(Group& card, double width, double height, double middle, double size) {
        Ref<Group> inside = card.add<Group>();
        inside->clip = engine::Box{1, 1, width - 2, height - 2};
        inside->clipRadius = 23;
        Ref<Group> glow = inside->add<Group>();
        glow->x = width / 2;
        glow->y = middle;
        glow->blur = 0.3 * size;
        glow->add<Circle>(0.55 * size)->fill = tint.withAlpha(0.6);
    }

    // Shows two tiles, or three when the offer has a risk, and shares the width equally after
    // taking off the gaps between them. The first is called a price when the tone is bad.
    void tiles(double x, double y, double width, double height) {
        struct Tile {
            std::string value;
            const char* caption;
            Color ink;
        };
        // Energy turns to the bad colour when the player has too little of it, except for FIGHT.
        bool tired = values.energy > me.energy && type != FIGHT;
        std::vector<Tile> tiles{
            {offer.reward, offer.tone == catalog::Summary::BAD ? "PRICE" : "REWARD", look::colorOf(offer.tone)},
            {values.energy > 0 ? "-" + std::to_string(values.energy) : "0", "ENERGY",
             tired ? color::bad : color::text}};
        constexpr int HIGH = 30;
        // The risk is optional: without a value there is no tile, while a value of 0 would show
        // "0%". From 30 upwards it takes the bad colour.
        if (offer.risk)
            tiles.push_back(
                {std::to_string(*offer.risk) + "%", "RISK", *offer.risk >= HIGH ? color::bad : color::gold});

        double w = (width - page::GAP * double(tiles.size() - 1)) / double(tiles.size());
        for (const Tile& tile : tiles) {
            kit::Glass glass = kit::glass(view(), x, y, w, height, {.radius = 18, .soft = true});
            Ref<engine::Label> value =
                kit::label(glass.group, tile.value, w / 2, height / 2 - 8,
                           {.font = font::black, .size = 20, .color = tile.ink, .anchorX = 0.5, .anchorY = 0.5});
            kit::shrink(value, w - 14, 8);
            kit::label(glass.group, tile.caption, w / 2, height / 2 + 16,
                       {.font = font::semi, .size = 10, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
            x += w + page::GAP;
        }
    }

    // Here y is the middle of the line, not its top. The tint must be set by now, as the bullet
    // uses it.
    void line(double x, double y, double width, size_t index) {
        Ref<Circle> bullet = view().add<Circle>(3);
        bullet->x = x + 10;
        bullet->y = y;
        bullet->fill = tint;
        Ref<engine::Label> text =
            kit::label(view(), offer.lines[index], x + 22, y, {.font = font::medium, .size = 14, .anchorY = 0.5});
        kit::shrink(text, width - 26, 9);
    }

    // The two buttons are placed up from the screen's bottom edge: 40 for skipping, a gap of 6 and
    // 50 for doing it, so the returned top is 96 above their lower edge. Create stacks the rest of
    // the page on that value.
    double buttons(double x, double width) { // their top
        constexpr double DO_IT = 50, SKIP = 40;
        double bottom = theme::screen().bottom - 10, top = bottom - SKIP - 6 - DO_IT;
        bool deadly = type == DEALING || type == ROBBERY || type == KILLING; // one in fifty that go wrong
        kit::button(view(), {.label = deadly ? "DO IT - IT CAN KILL YOU" : "DO IT",
                             .left = x,
                             .top = top,
                             .width = width,
                             .height = DO_IT,
                             .radius = 25,
                             .size = 18,
                             .onTap = [this] { take(); }});
        kit::button(view(), {.label = "SKIP THIS OFFER",
                             .left = x,
                             .top = bottom - SKIP,
                             .width = width,
                             .height = SKIP,
                             .size = 14,
                             .style = kit::ButtonStyle::PLAIN,
                             .onTap = [this] {
                                 // Skipping goes through classic for both kinds of offer, those
                                 // from the catalog too.
                                 classic::skip(db(), who(), type);
                                 leaveTo("ava_actions");
                             }});
        return top;
    }

    // ---- the answer

    void take() { catalog::find(type) ? takeFromCatalog() : takeClassic(); }

    void takeFromCatalog() {
        // The notice is written in the same transaction as the result it tells of. The page is
        // left only afterwards, with the message passed on for the list to show.
        Outcome outcome = db::transaction::run(db(), [this] {
            Outcome outcome = catalog::run(db(), who(), type);
            if (outcome) week::notify(db(), who(), outcome.message);
            return outcome;
        });
        if (!outcome) return refused(outcome);
        leaveTo("ava_actions", {{"toast", outcome.message}, {"good", outcome.good}});
    }

    // The first call has target 0. If a target is needed, chooseTarget opens and calls this again
    // with the id of the chosen artist.
    void takeClassic(int64_t target = 0) {
        classic::Taken taken = classic::take(db(), who(), type, target);
        // This must be asked before the general test for failure, so that a missing target opens
        // the picker instead of being handled as a refusal.
        if (taken.needsTarget) return chooseTarget();
        if (!taken) return refused(taken);
        // A crime goes on to its own scene, which gets the crime and its risk; no news is passed.
        if (taken.crime > 0) return leaveTo(taken.scene, {{"crime", taken.crime}, {"risk", taken.risk}});
        std::string news = taken.message;
        // On the way home a reward that begins with a plus, such as "+$500", is shown in place of
        // the message, except after FIGHT.
        if (taken.scene == "home" && type != FIGHT && offer.reward.starts_with('+')) news = offer.reward;
        leaveTo(taken.scene, news.empty() ? Params{} : Params{{"toast", news}, {"good", taken.good}});
    }

    // With any lack other than OTHER the player stays on this screen and gets the reason through
    // answer.
    void refused(const Outcome& why) {
        if (why.lack == Outcome::Lack::OTHER) return leaveTo("ava_actions"); // it is gone
        answer(why);
    }

    // The card stands for 2400 ms, fades for 300 ms and then removes itself. The callback holds
    // its own reference to the group, because card is gone once this method returns.
    void nobody() {
        constexpr double WIDTH = 256, HEIGHT = 52, SHOWN_MS = 2400;
        theme::ScreenRect screen = theme::screen();
        kit::Glass card = kit::glass(view(), screen.centerX - WIDTH / 2, screen.centerY - HEIGHT / 2, WIDTH, HEIGHT,
                                     {.radius = HEIGHT / 2, .tint = color::bad, .tintAlpha = 0.7});
        kit::label(card.group, "No artists available to target", WIDTH / 2, HEIGHT / 2,
                   {.font = font::semi, .size = 15, .anchorX = 0.5, .anchorY = 0.5});
        engine::move(card.group, {.alpha = 0},
                     {.time = 300, .delay = SHOWN_MS, .done = [group = card.group] { group->remove(); }});
    }

    // Lays a full-screen list over the offer instead of changing scene, so closing it brings back
    // the same offer. With no artists a short notice appears and no picker is built.
    void chooseTarget() {
        auto artists =
            db().rows<int64_t, std::string>("SELECT id, name FROM rappers WHERE who = ? ORDER BY name", who());
        theme::ScreenRect screen = theme::screen();
        if (artists.empty()) return nobody();
        Ref<Group> picker = view().add<Group>();
        Ref<Rect> cover = kit::rect(picker, screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                    color::background.withAlpha(0.96));
        // The cover answers touches and taps itself, so that they do not reach the buttons of the
        // offer beneath.
        cover->onTouch([](const engine::Touch&) { return true; });
        cover->onTap([](const engine::Tap&) { return true; });
        // The 50 kept free on the right is for the cross, whose tap area is 44 square around an
        // icon of 20.
        double top = page::header(picker, "Choose a target", {.rightReserve = 50});
        double x = screen.right - page::MARGIN - 18, y = top - 32;
        Ref<Image> cross = icons::draw(picker, "close", x, y, 20);
        kit::tapArea(
            picker, x - 22, y - 22, 44, 44, [=] { picker->remove(); }, cross)
            ->name = "back";
        page::scroll(picker, top, [&](Group& content, double width) {
            constexpr double HEIGHT = 52;
            double y = 0;
            for (const auto& [id, name] : artists) {
                page::Row row = page::row(content, y, width, HEIGHT,
                                          {.accent = page::accent::pink, .glyph = "!", .chevron = true});
                Ref<engine::Label> label = kit::label(content, name, row.contentLeft, y + HEIGHT / 2,
                                                      {.font = font::semi, .size = 15, .anchorY = 0.5});
                engine::fitText(label, {.width = width - row.contentLeft - 34, .smallest = 11, .ending = "…"});
                // The id is copied into the callback, since the list of artists is local and the
                // tap comes later. The picker is removed before the offer is taken, so whatever
                // follows is not hidden by it.
                kit::onTap(row.surface, [this, picker, id = id] {
                    picker->remove();
                    takeClassic(id);
                });
                y += HEIGHT + page::GAP;
            }
            // The height of the content, which tells the scroll how far it reaches.
            return y;
        });
    }
};

// The name under which the list of offers opens this scene, passing the type that create reads.
const scenes::Entry<Action> action("action", "SELECT type FROM ava_actions");

} // namespace
} // namespace game::actions
