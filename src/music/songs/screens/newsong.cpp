// Writing a song: its title first, then who makes it and where. The choices stay while the player looks for
// featured artists or reads the bill, and end when the song is paid or given up.
#include "career/genres.h"
#include "career/record.h"
#include "character/look/somebody.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/widgets.h"
#include "music/charts/look.h"
#include "music/origins/look.h"
#include "music/origins/schema.h"
#include "music/sleeve/sleeve.h"
#include "music/songs/catalog.h"
#include "music/songs/store.h"
#include "music/songs/strings.h"
#include "music/studio/room.h"
#include "ui/avatar.h"
#include "ui/gestures.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/portrait.h"
#include "ui/scene.h"
#include "ui/statkit.h"
#include "world/band/look.h"
#include "world/band/store.h"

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
    static constexpr double TOTAL_SIZE = 15;
    Ref<engine::Label> total;
    Ref<Group> sleeve;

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
            avatar::preparePhoto(db(), who()); // for the sleeve, while the player writes
        }
        functions::mask(view());
    }

    void willShow(const Params&) override {
        countFeatures();
        if (sleeve) drawSleeve(); // the bill may have used its number
        addUp();
    }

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
        goBack("unreleased");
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
                               if (field->text().empty()) return functions::shake(field);
                               if (!career::record(db(), who()).free()) // said before anything is chosen
                                   return answer(refuse(songs::strings::NOT_FROM_PRISON));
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
                           {.font = font::black, .size = TOTAL_SIZE, .anchorX = 0.5, .anchorY = 0.5});
        kit::button(step, {.label = strings::NEXT,
                           .left = left,
                           .top = y + PILL + 12,
                           .width = width,
                           .height = NEXT,
                           .onTap = [this] { next(); }});
        addUp();
    }

    double rows(Group& content, double width) {
        store::Form::Chosen& chosen = form.chosen;
        double y = record(content, width);
        y = choice(content, y, width, "ALBUM", chosen.album, form.albums.size(), [&] {
            return chosen.album == 0
                       ? Lines{"SINGLE", "NOT ON AN ALBUM", sign("song")}
                       : Lines{form.albums[chosen.album].name, "ALBUM IN PROGRESS", sign("album"), "", true};
        });
        if (source) {
            std::string kind = origin->kind == origins::model::COVER      ? std::string(origins::look::COVER)
                               : origin->kind == origins::model::OFFICIAL ? "OFFICIAL REMIX"
                                                                          : "REMIX";
            std::string artist = source->artist.empty() ? "" : source->artist + " - ";
            show(row(content, y, width, strings::LYRICS),
                 {"ORIGINAL LYRICS (" + functions::plain(source->lyrics) + ")",
                  kind + ": " + artist + source->title, original()});
            y += HEIGHT + page::GAP;
        } else {
            y = people(content, y, width, strings::LYRICS, chosen.lyrics, form.lyrics);
        }
        if (form.flow.front().member != 0) {
            y = people(content, y, width, "FLOW", chosen.flow, form.flow);
            y = people(content, y, width, "VOICE", chosen.voice, form.voice);
        }
        y = people(content, y, width, strings::PRODUCER, chosen.producer, form.producers);
        y = choice(content, y, width, "STUDIO", chosen.studio, form.studios.size(), [&] {
            const store::Choice& studio = form.studios[chosen.studio];
            return priced(studio, [this, studio](Group& on) { place(on, studio); });
        });
        y = features(content, y, width);
        return choice(content, y, width, "GENRE", genre, catalog::SUBGENRES.size(), [this] {
            drawSleeve();
            std::string_view group = genres::chartGenre(catalog::SUBGENRES[genre]);
            return Lines{std::string(catalog::SUBGENRES[genre]), "",
                         sign("music", statkit::GENRE_COLORS.at(std::string(group)))};
        });
    }

    // ---- what the song will look like

    static constexpr double SLEEVE = 68;
    double record(Group& content, double width) {
        constexpr double TALL = SLEEVE + 16, LEFT = 8 + SLEEVE + 14;
        kit::surface(content, 0, 0, width, TALL, {.paint = color::surfaceRaised});
        sleeve = content.add<Group>();
        kit::label(content, strings::TITLE, LEFT, 18,
                   {.font = font::semi, .size = 10, .color = color::textDim, .anchorY = 0.5});
        Ref<engine::Label> name = kit::label(
            content, i18n::named(title), LEFT, 48,
            {.font = font::black, .size = 20, .width = width - LEFT - 14, .align = Align::LEFT, .anchorY = 0.5});
        engine::fitText(name, {.height = 48, .smallest = 13, .ending = "…"});
        return TALL + page::GAP;
    }
    // The same that it will wear once it is written.
    void drawSleeve() {
        sleeve->clear();
        career::Record me = career::record(db(), who());
        sleeve::small(*sleeve,
                      sleeve::Sleeve{.title = title,
                                     .artist = me.name,
                                     .genre = std::string(genres::chartGenre(catalog::SUBGENRES[genre])),
                                     .year = me.year,
                                     .seed = store::next(db()),
                                     .portrait = avatar::photo(db(), who())},
                      8, 8, SLEEVE);
    }

    // ---- the rows: a picture of who or what is chosen, and words about it

    using Picture = std::function<void(Group& on)>; // around (0, 0), PICTURE large
    struct Lines {
        std::string value, second;
        Picture picture;
        std::string figure = {}; // how good it is
        bool named = false;      // the player has written the value
    };
    static constexpr double HEIGHT = 62, ARROWS = 36,
                            PICTURE = 46; // all rows of a solo career stand on a usual phone

    // "GHOSTWRITER (4.5)": the figure stands on the picture.
    static Lines priced(const store::Choice& choice, Picture picture) {
        Lines lines{choice.label, money(choice.price), std::move(picture)};
        size_t open = choice.label.rfind(" (");
        if (open != std::string::npos && choice.label.ends_with(')')) {
            lines.value = choice.label.substr(0, open);
            lines.figure = choice.label.substr(open + 2, choice.label.size() - open - 3);
        }
        return lines;
    }

    static Picture sign(const std::string& icon, Color tint = color::textDim) {
        return [=](Group& on) {
            kit::rect(on, -PICTURE / 2, -PICTURE / 2, PICTURE, PICTURE, tint.withAlpha(0.2), 14);
            icons::draw(on, icon, 0, 0, 24, tint);
        };
    }

    // The sleeve of what is sung anew.
    Picture original() {
        return [this](Group& on) {
            constexpr double LEFT = -PICTURE / 2;
            if (source->artist.empty())
                sleeve::song(on, db(), who(), origin->srcId, LEFT, LEFT, PICTURE);
            else
                sleeve::small(on, sleeve::ofOthers(source->title, source->genre, source->year), LEFT, LEFT,
                              PICTURE);
        };
    }

    void person(Group& on, const store::Choice& choice, const std::string& name) {
        if (choice.member) {
            for (const band::store::BandMember& member : band::store::members(db(), who(), true))
                if (member.id == choice.member)
                    band::look::face(on, db(), who(), member.name, member.sex, member.isPlayer, 0, 0, PICTURE);
            return;
        }
        constexpr Gradient BOOTH{{0.3, 0.42, 0.72}, {0.16, 0.1, 0.34}};
        if (choice.own) return avatar::face(on, db(), who(), 0, 0, PICTURE, BOOTH);
        int sex = catalog::sexOf(name);
        if (!name.ends_with("TWINS")) return game::look::somebody::face(on, name, sex, 0, 0, PICTURE, BOOTH);
        for (double side : {-1.0, 1.0}) // nobody has ever seen one of them alone
            game::look::somebody::face(on, name, sex, side * 0.2 * PICTURE, side * 0.12 * PICTURE, 0.72 * PICTURE,
                                       BOOTH);
    }
    double people(Group& content, double y, double width, const std::string& caption, size_t& index,
                  const std::vector<store::Choice>& list) {
        return choice(content, y, width, caption, index, list.size(), [this, &index, &list] {
            const store::Choice& choice = list[index];
            Lines lines = priced(choice, {});
            lines.picture = [this, choice, name = lines.value](Group& on) { person(on, choice, name); };
            if (choice.member) lines.second.clear();
            return lines;
        });
    }

    void place(Group& on, const store::Choice& choice) {
        constexpr double WIDE = 168, SMALL = PICTURE / WIDE; // as on the studio's page, far away
        studio::store::Studio room = studio::store::load(db(), who());
        if (form.chosen.studio > 0) {
            int grade = choice.value < 4 ? 2 : choice.value < 9 ? 4 : choice.value < 10 ? 6 : 7;
            room.monitors = room.laptop = grade;
            room.adapt = grade < 6 ? grade : studio::room::FULLY_ADAPTED;
            room.walls = 1 + grade % 4;
            room.desk = 1 + grade % 3;
        }
        Ref<Group> far = on.add<Group>();
        far->xScale = far->yScale = SMALL;
        studio::room::draw(*far, room, -WIDE / 2, -WIDE / 2, WIDE, WIDE).wall->parent()->clipRadius = 14 / SMALL;
        far->kept = true;
    }

    struct Row {
        Ref<Rect> ground;
        Ref<Group> picture;
        Ref<engine::Label> caption, value, second;
        double room = 0;
    };
    static Row row(Group& content, double y, double width, const std::string& caption) {
        constexpr double LEFT = ARROWS + PICTURE + 11;
        Row row{.ground = kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised}),
                .picture = content.add<Group>(),
                .room = width - LEFT - ARROWS};
        row.picture->x = ARROWS + PICTURE / 2;
        row.picture->y = y + HEIGHT / 2;
        row.picture->takesTouches = false;
        auto line = [&](const char* font, double size, Color tint) {
            return kit::label(content, "", LEFT, y, {.font = font, .size = size, .color = tint, .anchorY = 0.5});
        };
        row.caption = line(font::semi, 10, color::textDim);
        row.caption->text = i18n::tr(caption);
        row.value = line(font::black, VALUE, color::text);
        row.second = line(font::semi, 12, color::textDim);
        return row;
    }
    static constexpr double VALUE = 15;
    std::optional<Row> guests; // the row of the featured artists
    static void show(const Row& row, const Lines& lines) {
        auto write = [&](engine::Label& label, const std::string& text, double size) {
            label.size = size;
            label.text = text;
            engine::fitText(label, {.width = row.room, .smallest = 10.5, .step = 0.5, .ending = "…"});
        };
        write(row.value, lines.named ? lines.value : i18n::tr(lines.value), VALUE);
        write(row.second, i18n::tr(lines.second), 12);
        double top = row.ground->y, lower = lines.second.empty() ? 7 : 0;
        row.caption->y = top + 13 + lower;
        row.value->y = top + 30 + lower;
        row.second->y = top + 48;
        row.picture->clear();
        if (lines.picture) lines.picture(row.picture);
        if (lines.figure.empty()) return;
        Ref<engine::Label> figure =
            kit::label(*row.picture, "", 0.36 * PICTURE, 0.4 * PICTURE,
                       {.font = font::black, .size = 10, .color = color::background, .centred = true});
        figure->text = lines.figure;
        double wide = figure->width() + 9;
        kit::rect(*row.picture, figure->x - wide / 2, figure->y - 7.5, wide, 15, color::gold, 7.5);
        figure->toFront();
    }

    double choice(Group& content, double y, double width, const std::string& caption, size_t& index, size_t count,
                  std::function<Lines()> lines) {
        Row shown = row(content, y, width, caption);
        show(shown, lines());
        auto arrow = [&](double x, size_t by, bool back) {
            Ref<Group> sign = kit::chevron(content, x, y + HEIGHT / 2, color::accent, 1.25);
            if (back) sign->rotation = 180;
            sign->takesTouches = false;
            auto step = [this, &index, count, by, shown, lines] {
                index = (index + by) % count;
                show(shown, lines());
                addUp();
            };
            Ref<Rect> area =
                kit::tapArea(content, back ? 0 : width - ARROWS - 10, y, ARROWS + 10, HEIGHT, step, sign);
            gestures::whileHeld(area, step);
            area->name = caption + (back ? " -" : " +");
        };
        if (count > 1) { // one step back is all the others forward
            arrow(ARROWS / 2, count - 1, true);
            arrow(width - ARROWS / 2, 1, false);
        }
        return y + HEIGHT + page::GAP;
    }

    double features(Group& content, double y, double width) {
        guests = row(content, y, width, strings::FEATS);
        kit::chevron(content, width - ARROWS / 2, y + HEIGHT / 2);
        countFeatures();
        kit::onTap(guests->ground, [] { scenes::enter("addfeat", {{"fromSong", 0}}); });
        return y + HEIGHT + page::GAP;
    }
    void countFeatures() {
        if (!guests) return;
        std::vector<store::Artist> all;
        for (const auto& artist : store::features(db(), who()))
            if (artist) all.push_back(*artist);
        std::string count = std::to_string(all.size()) + (all.size() == 1 ? " ARTIST" : " ARTISTS");
        show(*guests, {all.empty() ? std::string(strings::ADD_FEATS) : count, "TAP TO CHANGE",
                       all.empty() ? sign("feature") : [all](Group& on) {
                           double size = all.size() == 1 ? PICTURE : 0.7 * PICTURE,
                                  step = all.size() == 1 ? 0 : (PICTURE - size) / double(all.size() - 1);
                           for (size_t i = 0; i < all.size(); i++)
                               charts::look::avatar(on, all[i].name, all[i].id, -PICTURE / 2 + step * double(i),
                                                    -size / 2, size, size / 2);
                       }});
    }

    store::Prices prices() const {
        const store::Form::Chosen& chosen = form.chosen;
        return {source ? 0 : form.lyrics[chosen.lyrics].price, form.producers[chosen.producer].price,
                form.studios[chosen.studio].price};
    }
    void addUp() {
        if (!total) return;
        store::Bill bill = store::bill(db(), who(), prices());
        std::string sum = i18n::tr("TOTAL  " + money(bill.total));
        if (bill.discount && bill.total < bill.sum)
            sum += " · " + i18n::tr("-" + std::to_string(*bill.discount) + "% (LABEL)");
        total->text = std::move(sum);
        total->size = TOTAL_SIZE;
        kit::shrink(total, theme::screen().width - 2 * (page::MARGIN + 10), 11);
        bool tooMuch = bill.total > career::record(db(), who()).cash;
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
