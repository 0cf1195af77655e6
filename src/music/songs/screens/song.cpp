// The workbench of an unreleased song: how good it is, and all that can still be done for it.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "music/promotion/store.h"
#include "music/releases/look.h"
#include "music/sleeve/sleeve.h"
#include "music/songs/store.h"
#include "music/songs/strings.h"
#include "ui/gestures.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::songs {

namespace {

using namespace ui;
namespace strings = songs::strings::song;
namespace color = theme::color;
namespace font = theme::font;

class SongPage : public Scene {
    store::Song song;
    career::Record me;
    Ref<Group> sheet;

    void create(const Params& params) override {
        std::optional<store::Song> found = store::song(db(), who(), int64_t(params["id"].number()));
        if (!found) return leaveTo("unreleased");
        song = *found;
        me = career::record(db(), who());
        page::backdrop(view());
        double top = page::header(view(), i18n::named(song.title),
                                  {.onBack = [this] { leaveTo("unreleased"); },
                                   .subtitle = model::credit({song.feat1, song.feat2, song.feat3}),
                                   .energy = me.energy});
        page::scroll(view(), top, [this](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        double y = rating(content, page::sectionHeader(content, 0, "SONG RATING"), width);
        y = parts(content, y, width);
        y = release(content, y, width);
        return actions(content, y + 8, width);
    }

    double rating(Group& content, double y, double width) {
        constexpr double HEIGHT = 84, COVER = 60;
        double value = song.rating();
        Color tint = releases::look::ratingColor(value);
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        sleeve::small(content, sleeve::ofSong(db(), who(), song.id), 12, y + 12, COVER);
        constexpr double LEFT = COVER + 30, END = 24;
        Ref<engine::Label> figure = kit::label(content, functions::fixed(value, 1), LEFT, y + HEIGHT / 2,
                                               {.font = font::black, .size = 44, .color = tint, .anchorY = 0.5});
        kit::shrink(figure, 0.55 * (width - LEFT - END), 24);
        kit::shrink(kit::label(content, model::word(value), width - END, y + HEIGHT / 2,
                               {.font = font::black, .size = 22, .color = tint, .anchorX = 1, .anchorY = 0.5}),
                    width - LEFT - figure->width() - 8 - END, 11);
        return y + HEIGHT + page::GAP;
    }

    double parts(Group& content, double y, double width) {
        kit::surface(content, 0, y, width, 5 * ROW + 8, {.paint = color::surfaceRaised});
        y += 2;
        part(content, y, width, strings::LYRICS, song.lyrics, me.lyrics, true);
        part(content, y + ROW, width, "FLOW", song.flow, me.flow, false);
        part(content, y + 2 * ROW, width, "PROD.", song.prod);
        part(content, y + 3 * ROW, width, strings::VOICE, song.voice);
        part(content, y + 4 * ROW, width, "STUDIO", song.quality);
        return y + 5 * ROW + 6 + page::GAP;
    }

    static constexpr double ROW = 48;
    void part(Group& content, double y, double width, const std::string& text, double score,
              std::optional<double> skill = {}, bool lyrics = false) {
        constexpr double INSET = 18, CHIP = 92, CHIP_HEIGHT = 26;
        const double FIGURE = std::min(84.0, width - 2 * INSET - CHIP - 34);
        double middle = y + 21;
        kit::shrink(kit::label(content, text, INSET, middle,
                               {.font = font::semi, .size = 13, .color = color::secondaryLabel, .anchorY = 0.5}),
                    FIGURE - 8, 9);
        Ref<engine::Label> figure = kit::label(content, functions::fixed(score, 1), INSET + FIGURE, middle,
                                               {.font = font::black, .size = 16, .anchorY = 0.5});
        kit::progressBar(content, INSET, y + ROW - 9, width - 2 * INSET, 5,
                         std::min(score, model::FULL) / model::FULL, releases::look::ratingColor(score));
        if (!skill) return;
        double x = width - INSET - CHIP;
        if (score >= model::FULL) {
            kit::label(
                content, "MAX", x + CHIP, middle,
                {.font = font::black, .size = 14, .color = page::accent::gold, .anchorX = 1, .anchorY = 0.5});
            return;
        }
        bool rested = model::boostCost(score) <= me.energy;
        Color tint = rested ? color::blue : color::textDim;
        Ref<Rect> chip = kit::rect(content, x, middle - CHIP_HEIGHT / 2, CHIP, CHIP_HEIGHT,
                                   tint.withAlpha(rested ? 0.24 : 0.12), CHIP_HEIGHT / 2);
        kit::label(
            content, "+" + functions::fixed(model::boostGain(*skill), 1), x + 12, middle,
            {.font = font::black, .size = 13, .color = rested ? color::text : color::textDim, .anchorY = 0.5});
        Ref<engine::Label> cost =
            kit::label(content, std::to_string(model::boostCost(score)), x + CHIP - 12, middle,
                       {.font = font::black, .size = 13, .color = tint, .anchorX = 1, .anchorY = 0.5});
        icons::draw(content, "energy", x + CHIP - 12 - cost->width() - 9, middle, 13, tint)->takesTouches = false;
        Ref<Rect> area = kit::tapArea( // a finger needs more than the chip
            content, x - 8, y, CHIP + 16, ROW,
            [this, lyrics] { // every one of many quick taps counts
                Outcome outcome = store::boost(db(), who(), song.id, lyrics);
                outcome ? reload() : answer(outcome);
            },
            chip);
        gestures::whileHeld(
            area,
            [=, this] {
                if (!store::boost(db(), who(), song.id, lyrics)) return;
                store::Song now = *store::song(db(), who(), song.id);
                double risen = lyrics ? now.lyrics : now.flow;
                figure->text = functions::fixed(risen, 1);
                cost->text = std::to_string(model::boostCost(risen));
            },
            [this] { reload(); });
        area->name = "boost " + std::string(lyrics ? "lyrics" : "flow");
    }

    double release(Group& content, double y, double width) {
        constexpr double HEIGHT = 50;
        bool single = song.album == releases::SINGLES;
        kit::Button button =
            kit::button(content, {.label = single ? strings::RELEASE : strings::RELEASE_SINGLES,
                                  .top = y + 4,
                                  .width = width,
                                  .height = HEIGHT,
                                  .disabled = !single,
                                  .onTap =
                                      [this] {
                                          leaveTo("createcover", {{"id", song.id}});
                                      },
                                  .onDisabledTap = [this] { kit::toast(view(), "It comes out with its album"); }});
        if (single && song.steps < promotion::store::stepCount(promotion::store::Coming::SINGLE))
            releases::look::promotionHint(button.group, width / 2 + button.caption->width() / 2 + 22, HEIGHT / 2,
                                          18);
        return y + 4 + HEIGHT + page::GAP;
    }

    double actions(Group& content, double y, double width) {
        bool full = song.feat1 != "-" && song.feat2 != "-" && song.feat3 != "-";
        page::GroupRow features{.title = strings::ADD_FEATURES + (full ? " (MAX 3)" : ""),
                                .icon = icons::get("feature"),
                                .tint = page::accent::teal};
        if (full)
            features.titleColor = color::textDim;
        else
            features.onTap = [this] {
                store::dropFeatures(db(), who());
                scenes::variables()["featsong"] = song.id;
                leaveTo("addfeat", {{"fromSong", 1}});
            };
        y = page::group(content, y, width,
                        {{.title = strings::CHANGE_ALBUM,
                          .icon = icons::get("album"),
                          .tint = page::accent::purple,
                          .onTap =
                              [this] {
                                  leaveTo("movesong2", {{"id", song.id}, {"album", song.album}});
                              }},
                         {.title = strings::CHANGE_TITLE,
                          .icon = icons::get("edit"),
                          .tint = page::accent::blue,
                          .onTap = [this] { rename(); }},
                         features},
                        16)
                .bottom;
        return page::group(content, y, width,
                           {{.title = strings::DELETE,
                             .destructive = true,
                             .onTap =
                                 [this] {
                                     store::remove(db(), who(), song.id);
                                     leaveTo("unreleased");
                                 },
                             .twice = true}})
            .bottom;
    }

    void rename() {
        if (sheet) return;
        theme::ScreenRect screen = theme::screen();
        constexpr double HEIGHT = 190, INSET = 20;
        double width = screen.width - 2 * page::MARGIN, half = (width - 2 * INSET - page::GAP) / 2;
        sheet = view().add<Group>();
        Ref<Rect> cover = kit::rect(sheet, screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                    color::background.withAlpha(0.6));
        cover->onTouch([](const engine::Touch&) { return true; });
        cover->onTap([](const engine::Tap&) { return true; });
        Ref<Group> panel = sheet->add<Group>();
        panel->x = screen.left + page::MARGIN;
        panel->y = screen.top + screen.height * 0.2;
        kit::surface(panel, 0, 0, width, HEIGHT);
        kit::label(panel, strings::CHANGE_TITLE, width / 2, 32,
                   {.font = font::black, .size = 17, .anchorX = 0.5, .anchorY = 0.5});
        kit::surface(panel, INSET, 58, width - 2 * INSET, 48, {.radius = 16, .paint = color::surfaceRaised});
        Ref<engine::TextField> field = panel->add<engine::TextField>(
            width - 2 * INSET - 24, 34,
            engine::FieldOptions{
                .text = song.title, .font = font::semi, .size = 17, .align = Align::CENTER, .noEmoji = true});
        field->x = width / 2;
        field->y = 82;
        field->name = "title";
        field->onSubmitted = [field] { field->blur(); };
        kit::button(panel, {.label = "CANCEL",
                            .left = INSET,
                            .top = 124,
                            .width = half,
                            .size = 15,
                            .style = kit::ButtonStyle::GHOST,
                            .onTap = [this] { sheet->remove(); }})
            .background->name = "back";
        kit::button(panel, {.label = "OK",
                            .left = INSET + half + page::GAP,
                            .top = 124,
                            .width = half,
                            .size = 15,
                            .style = kit::ButtonStyle::FILLED,
                            .onTap = [this, field] {
                                field->blur();
                                store::rename(db(), who(), song.id, field->text());
                                reload();
                            }});
        field->focus();
    }
};

// Onto another album, or off it.
class MoveSong : public Scene {
    void create(const Params& params) override {
        int64_t id = int64_t(params["id"].number()), album = int64_t(params["album"].number());
        page::backdrop(view());
        std::string title = db().value<std::string>(
            "SELECT name FROM albums WHERE who = ?1 AND id = ?2 AND (released = 0 OR id = 1)", who(), album);
        double top = page::header(view(), i18n::named(title),
                                  {.onBack =
                                       [this, id] {
                                           leaveTo("song", {{"id", id}});
                                       },
                                   .subtitle = "move to ..."});
        page::scroll(view(), top, [&](Group& content, double width) {
            constexpr double HEIGHT = 72;
            double y = 0;
            for (const store::Album& target : store::albumsFor(db(), who(), album)) {
                Ref<Rect> ground = kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
                bool single = target.id == releases::SINGLES;
                sleeve::small(content,
                              single ? sleeve::ofSong(db(), who(), id) : sleeve::ofAlbum(db(), who(), target.id),
                              10, y + 10, HEIGHT - 20);
                kit::shrink(kit::label(content, i18n::named(target.name), HEIGHT + 4, y + HEIGHT / 2,
                                       {.font = font::black, .size = 17, .anchorY = 0.5}),
                            width - HEIGHT - 36, 9);
                kit::chevron(content, width - 18, y + HEIGHT / 2);
                kit::onTap(ground, [this, id, to = target.id] {
                    store::moveTo(db(), who(), id, to);
                    leaveTo("song", {{"id", id}});
                });
                y += HEIGHT + page::GAP;
            }
            if (y == 0)
                return page::blank(content, width, 0, "No other album in progress", icons::get("album"),
                                   page::accent::purple);
            page::ornament(view(), top + y, "images/lp.png", page::accent::purple);
            return y;
        });
        functions::mask(view());
    }
};

const scenes::Entry<SongPage> page_("song", "SELECT id FROM songs WHERE released = 0 AND album = 1");
const scenes::Entry<MoveSong> move("movesong2", "SELECT id, album FROM songs WHERE released = 0");

} // namespace
} // namespace game::songs
