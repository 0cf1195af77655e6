// Writing a song: its title first, then who makes it and where. The choices stay while the player looks for
// featured artists or reads the bill, and end when the song is paid or given up.
#include "career/record.h"
#include "core/amounts.h"
#include "core/db/connection.h"
#include "core/functions.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/widgets.h"
#include "music/origins/look.h"
#include "music/origins/schema.h"
#include "music/songs/catalog.h"
#include "music/songs/store.h"
#include "music/songs/strings.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::songs {

namespace {

using namespace ui;
namespace strings = songs::strings::newsong;
namespace color = theme::color;
namespace font = theme::font;

std::string money(int64_t price) { return price == 0 ? "FREE" : functions::dollars(price); }

class NewSong : public Scene {
    store::Form form;
    std::string title, suffix;
    std::optional<origins::store::Origin> origin;
    std::optional<origins::store::OriginSource> source;
    size_t genre = 0;

    double top = 0, left = 0, width = 0;
    Ref<Group> step; // the title's field, then the form
    Ref<engine::TextField> field;
    Ref<engine::Label> total, feats;

    void create(const Params& params) override {
        store::dropFeatures(db(), who()); // of a song that was left when the program ended
        form = store::form(db(), who());
        if (params["diss"].whole() == 1)
            if (auto target = db().row<std::string>("SELECT name FROM rappers WHERE who = ? AND id = ?", who(),
                                                    int64_t(params["id"].number())))
                suffix = " (" + *target + " Diss)"; // rivals know by it that it is about them
        if (params.has("origin") && origins::schema::enabled) findSource(params);

        theme::ScreenRect screen = theme::screen();
        left = screen.left + page::MARGIN;
        width = screen.width - 2 * page::MARGIN;
        page::backdrop(view());
        top = page::header(view(), "NEW SONG", {.onBack = [this] { giveUp(); }});
        step = view().add<Group>();
        if (source) {
            title = origins::store::title(origin->kind, *source, career::record(db(), who()).name);
            drawForm();
        } else {
            askTitle();
        }
        functions::mask(view());
    }

    void willShow(const Params&) override { countFeatures(); }

    void findSource(const Params& params) {
        origins::store::Origin wanted{params["origin"].text(), params["srcKind"].text(),
                                      int64_t(params["srcId"].number())};
        source = origins::store::source(db(), who(), wanted.srcKind, wanted.srcId);
        if (!source) return;
        origin = wanted;
        for (size_t i = 0; i < catalog::SUBGENRES.size(); i++)
            if (catalog::SUBGENRES[i] == source->genre) genre = i;
    }

    void giveUp() {
        if (field) field->blur();
        store::dropFeatures(db(), who());
        leaveTo("unreleased");
    }

    void askTitle() {
        constexpr double FIELD = 60;
        double y = top + 24;
        kit::surface(step, left, y, width, FIELD, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        field = step->add<engine::TextField>(width - 32, 40,
                                             engine::FieldOptions{.placeholder = strings::TITLE_PLACEHOLDER,
                                                                  .font = font::semi,
                                                                  .size = 20,
                                                                  .align = Align::CENTER,
                                                                  .noEmoji = true});
        field->x = left + width / 2;
        field->y = y + FIELD / 2;
        field->onSubmitted = [this] { field->blur(); };
        kit::button(step, {.label = strings::NEXT,
                           .left = left,
                           .top = y + FIELD + 16,
                           .width = width,
                           .height = 50,
                           .onTap = [this] {
                               if (field->text().empty()) return;
                               title = field->text() + suffix;
                               field->blur();
                               drawForm();
                           }});
        page::ornament(step, y + FIELD + 66, "images/a2.png", page::accent::teal);
        field->focus();
    }

    // ---- the form

    void drawForm() {
        constexpr double NEXT = 50, PILL = 34;
        step->clear();
        double bottom = NEXT + PILL + 2 * 12;
        page::scroll(
            step, top, [this](Group& content, double width) { return rows(content, width); }, bottom + 8);
        double y = theme::screen().bottom - bottom;
        kit::Glass pill = kit::glass(step, left, y, width, PILL, {.radius = PILL / 2, .soft = true});
        total = kit::label(pill.group, "", width / 2, PILL / 2,
                           {.font = font::black, .size = 15, .anchorX = 0.5, .anchorY = 0.5});
        kit::button(step, {.label = strings::NEXT,
                           .left = left,
                           .top = y + PILL + 12,
                           .width = width,
                           .height = NEXT,
                           .onTap = [this] { next(); }});
        addUp();
    }

    double rows(Group& content, double width) {
        namespace accent = page::accent;
        store::Form::Chosen& chosen = form.chosen;
        double y = fixed(content, 0, width, {strings::TITLE, "song", accent::pink}, {title, "", true});
        y = choice(content, y, width, {"ALBUM", "album", accent::purple}, chosen.album, form.albums.size(), [&] {
            return chosen.album == 0 ? Lines{"SINGLE", "NOT ON AN ALBUM"}
                                     : Lines{form.albums[chosen.album].name, "ALBUM IN PROGRESS", true};
        });
        Caption words{strings::LYRICS, "edit", accent::gold};
        if (source) {
            std::string kind = origin->kind == origins::model::COVER      ? std::string(origins::look::COVER)
                               : origin->kind == origins::model::OFFICIAL ? "OFFICIAL REMIX"
                                                                          : "REMIX";
            std::string artist = source->artist.empty() ? "" : source->artist + " - ";
            y = fixed(content, y, width, words,
                      {"ORIGINAL LYRICS (" + functions::plain(source->lyrics) + ")",
                       kind + ": " + artist + source->title});
        } else {
            y = choice(content, y, width, words, chosen.lyrics, form.lyrics.size(),
                       [&] { return priced(form.lyrics[chosen.lyrics]); });
        }
        if (form.flow.front().member != 0) {
            y = choice(content, y, width, {"FLOW", "mic", accent::pink}, chosen.flow, form.flow.size(), [&] {
                return Lines{form.flow[chosen.flow].label, ""};
            });
            y = choice(content, y, width, {"VOICE", "studio", accent::purple}, chosen.voice, form.voice.size(),
                       [&] {
                           return Lines{form.voice[chosen.voice].label, ""};
                       });
        }
        y = choice(content, y, width, {strings::PRODUCER, "producer", accent::blue}, chosen.producer,
                   form.producers.size(), [&] { return priced(form.producers[chosen.producer]); });
        y = choice(content, y, width, {"STUDIO", "sound-on", accent::teal}, chosen.studio, form.studios.size(),
                   [&] { return priced(form.studios[chosen.studio]); });
        y = features(content, y, width);
        return choice(content, y, width, {"GENRE", "music", accent::purple}, genre, catalog::SUBGENRES.size(),
                      [this] {
                          return Lines{std::string(catalog::SUBGENRES[genre]), ""};
                      });
    }

    struct Caption {
        std::string text, icon;
        Color tint;
    };
    struct Lines {
        std::string value, second;
        bool named = false; // the player has written the value
    };
    static Lines priced(const store::Choice& choice) { return {choice.label, money(choice.price)}; }

    static constexpr double HEIGHT = 66, ARROWS = 46; // all rows of a solo career stand on a usual phone
    struct Row {
        Ref<Rect> ground;
        Ref<engine::Label> value, second;
    };
    Row row(Group& content, double y, double width, const Caption& caption, const Lines& lines, double side) {
        constexpr double ICON = 11;
        Row row{kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised}), {}, {}};
        Ref<engine::Label> text =
            kit::label(content, caption.text, width / 2 + ICON / 2 + 2, y + 13,
                       {.font = font::semi, .size = 10, .color = caption.tint, .anchorX = 0.5, .anchorY = 0.5});
        if (Ref<Image> icon = icons::draw(content, caption.icon, text->x - text->width() / 2 - 4 - ICON / 2, y + 13,
                                          ICON, caption.tint))
            icon->takesTouches = false;
        row.value = kit::label(content, "", width / 2, 0,
                               {.font = font::black, .size = 17, .anchorX = 0.5, .anchorY = 0.5});
        row.second =
            kit::label(content, "", width / 2, y + 52,
                       {.font = font::semi, .size = 12, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        show(row, lines, width - 2 * side);
        return row;
    }
    static void show(const Row& row, const Lines& lines, double room) {
        auto write = [room](engine::Label& label, const std::string& text, double size) {
            label.size = size;
            label.text = text;
            engine::fitText(label, {.width = room, .ending = "…"});
        };
        write(row.value, lines.named ? lines.value : i18n::tr(lines.value), 17);
        write(row.second, i18n::tr(lines.second), 12);
        row.value->y = row.ground->y + (lines.second.empty() ? 40 : 33);
    }

    double fixed(Group& content, double y, double width, const Caption& caption, const Lines& lines) {
        row(content, y, width, caption, lines, 14);
        return y + HEIGHT + page::GAP;
    }

    double choice(Group& content, double y, double width, const Caption& caption, size_t& index, size_t count,
                  std::function<Lines()> lines) {
        Row shown = row(content, y, width, caption, lines(), ARROWS);
        auto arrow = [&](double x, size_t by, bool back) {
            Ref<Group> sign = kit::chevron(content, x, y + HEIGHT / 2, color::accent, 1.25);
            if (back) sign->rotation = 180;
            sign->takesTouches = false;
            Ref<Rect> area = kit::tapArea(
                content, x - ARROWS / 2, y, ARROWS, HEIGHT,
                [this, &index, count, by, shown, lines, width] {
                    index = (index + by) % count;
                    show(shown, lines(), width - 2 * ARROWS);
                    addUp();
                },
                sign);
            area->name = caption.text + (back ? " -" : " +");
        };
        if (count > 1) { // one step back is all the others forward
            arrow(ARROWS / 2, count - 1, true);
            arrow(width - ARROWS / 2, 1, false);
        }
        return y + HEIGHT + page::GAP;
    }

    double features(Group& content, double y, double width) {
        Row shown =
            row(content, y, width, {strings::FEATS, "feature", page::accent::teal}, {"", "TAP TO CHANGE"}, ARROWS);
        feats = shown.value;
        kit::chevron(content, width - 22, y + HEIGHT / 2);
        countFeatures();
        kit::onTap(shown.ground, [] { scenes::enter("addfeat", {{"fromSong", 0}}); });
        return y + HEIGHT + page::GAP;
    }
    void countFeatures() {
        if (!feats) return;
        int count = 0;
        for (const auto& artist : store::features(db(), who())) count += artist.has_value();
        feats->text = count == 0 ? strings::ADD_FEATS
                                 : i18n::tr(std::to_string(count) + (count == 1 ? " ARTIST" : " ARTISTS"));
    }

    store::Prices prices() const {
        const store::Form::Chosen& chosen = form.chosen;
        return {source ? 0 : form.lyrics[chosen.lyrics].price, form.producers[chosen.producer].price,
                form.studios[chosen.studio].price};
    }
    void addUp() {
        store::Prices sum = prices();
        if (!total) return;
        total->text = i18n::tr("TOTAL  " + money(sum.lyrics + sum.producer + sum.studio));
        bool tooMuch = store::bill(db(), who(), sum).total > career::record(db(), who()).cash;
        total->fill = tooMuch ? color::bad : color::text;
    }

    void next() {
        const store::Form::Chosen& chosen = form.chosen;
        store::takeBack(db(), who()); // one that was left when the program ended on its bill
        store::write(db(), who(),
                     {.title = title,
                      .album = form.albums[chosen.album].id,
                      .lyrics = form.lyrics[chosen.lyrics],
                      .producer = form.producers[chosen.producer],
                      .studio = form.studios[chosen.studio],
                      .flow = form.flow[chosen.flow],
                      .voice = form.voice[chosen.voice],
                      .subgenre = catalog::SUBGENRES[genre],
                      .origin = origin});
        store::Prices sum = prices();
        scenes::enter("songsummary", {{"lyrics", sum.lyrics}, {"prod", sum.producer}, {"studio", sum.studio}});
    }
};

const scenes::Entry<NewSong> entry("newsong");

} // namespace
} // namespace game::songs
