// The page of a released song: how it streams, what can be done for it, its cover and its video.
#include "career/era.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/week/state.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/releases.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/data.h"
#include "music/discography/look.h"
#include "music/discography/store.h"
#include "music/discography/strings.h"
#include "music/listeners/lifecycle.h"
#include "music/origins/look.h"
#include "music/origins/schema.h"
#include "music/releases/look.h"
#include "music/songs/model.h"
#include "music/streams/look.h"
#include "music/streams/schema.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "world/band/look.h"
#include "world/world/breakdown.h"

#include <cmath>

namespace game::discography {

namespace {

using namespace ui;
using store::Song;
namespace strings = discography::strings::single;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 14;

class Single : public Scene {
    int64_t id = 0, album = 0;
    bool fromAlbum = false, analog = false;
    std::string artist;
    std::optional<Song> song, video;

    void create(const Params& params) override {
        id = int64_t(params["singleId"].number());
        album = int64_t(params["albumId"].number());
        fromAlbum = params["from"].whole() == 2;
        song = store::song(db(), who(), id);
        video = store::video(db(), who(), id);
        analog = era::store::isAnalog(db(), who());
        artist = career::record(db(), who()).name;
        page::backdrop(view());
        double top = page::header(view(), song ? i18n::named(song->title) : "",
                                  {.onBack = [this] { back(); }, .subtitle = i18n::named(artist)});
        page::scroll(view(), top, [this](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    void back() {
        if (fromAlbum && !params().has("back"))
            leaveTo("album", {{"albumId", album}});
        else
            goBack("singles");
    }

    double draw(Group& content, double width) {
        double y = fromAlbum && song && !song->isSingle() ? makeSingle(content, width) : streams(content, width);
        if (song && !fromAlbum) {
            StoredWeek now = week::state::stored(db(), who());
            int age = listeners::lifecycle::age(now.week, now.year, song->week, song->year);
            double trend = streams::look::trendCard(content, y, width, db(), who(),
                                                    {listeners::audience::Kind::SONG, id}, age);
            if (trend > 0) {
                y += trend + page::GAP;
                kit::button(content, {.label = "RELEASE STRATEGY",
                                      .top = y,
                                      .width = width,
                                      .height = 46,
                                      .size = 15,
                                      .style = kit::ButtonStyle::FILLED,
                                      .onTap = [this] {
                                          leaveTo("strategy", {{"id", id}});
                                      }});
                y += 46 + page::GAP;
            }
        }
        if (song && !fromAlbum && origins::schema::enabled && !origins::store::isDerived(db(), who(), id))
            y = remix(content, y, width);
        y = section(content, y + 4, width, "AUDIO", analog ? "RADIO" : "SOUNDIFY");
        if (song) y = audio(content, y, width);
        y = band::look::credits(content, y, width, db(), who(), id);
        y = section(content, y + 4, width, "MUSIC VIDEO", era::store::videoChannel(db(), who()));
        y = still(content, y, width);
        return song ? world::breakdown::card(content, y, width, "songs", id) : y;
    }

    double remix(Group& content, double y, double width) {
        constexpr double HEIGHT = 46;
        kit::Glass glass =
            kit::glass(content, 0, y, width, HEIGHT,
                       {.radius = HEIGHT / 2, .soft = true, .tint = page::accent::purple, .tintAlpha = 0.6});
        kit::label(glass.group, "NEW REMIX", width / 2, HEIGHT / 2,
                   {.font = font::semi, .size = 15, .anchorX = 0.5, .anchorY = 0.5});
        kit::onTap(glass.ground, [this] {
            origins::look::write(*this, {std::string(origins::model::REMIX), std::string(origins::model::OWN), id});
        });
        return y + HEIGHT + page::GAP;
    }

    double streams(Group& content, double width) {
        constexpr double HEIGHT = 84;
        int64_t views = (song ? song->views : 0) + (video ? video->views : 0);
        kit::surface(content, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        double middle = width / 2;
        if (song) {
            middle = 0.32 * width;
            rated(content, 0.79 * width, HEIGHT, store::rating(db(), who(), id));
        }
        Ref<engine::Label> figure = kit::label(content, "", middle, HEIGHT / 2 - 8,
                                               {.font = font::black, .size = 32, .anchorX = 0.5, .anchorY = 0.5});
        auto text = [](double value) { return functions::comma(int64_t(value)); };
        figure->text = text(double(views));
        kit::shrink(figure, 2 * middle - 2 * INSET, 14);
        motion::countTo(figure, motion::remember("single." + std::to_string(id), double(views)), double(views),
                        text);
        kit::label(content, analog ? strings::PLAYS : strings::STREAMS, middle, HEIGHT - 20,
                   {.font = font::bold, .size = 12, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        return HEIGHT + page::GAP;
    }

    // Mostly the reason for that figure.
    static void rated(Group& content, double x, double height, double rating) {
        Color tint = releases::look::ratingColor(rating);
        kit::label(content, functions::fixed(rating, 1), x, height / 2 - 8,
                   {.font = font::black, .size = 24, .color = tint, .anchorX = 0.5, .anchorY = 0.5});
        kit::label(content, songs::model::word(rating), x, height - 20,
                   {.font = font::bold, .size = 12, .color = tint, .anchorX = 0.5, .anchorY = 0.5});
    }

    // An album's track can come out again by itself.
    double makeSingle(Group& content, double width) {
        constexpr double HEIGHT = 72, COST = 62;
        kit::surface(content, 0, 0, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        icons::draw(content, "energy", 26, HEIGHT / 2, 20, page::accent::blue);
        Ref<engine::Label> cost =
            kit::label(content, std::to_string(store::SINGLE_ENERGY), 40, HEIGHT / 2,
                       {.font = font::black, .size = 20, .color = page::accent::blue, .anchorY = 0.5});
        kit::Button button = kit::button(content, {.label = strings::TURN_INTO_SINGLE,
                                                   .left = COST,
                                                   .top = 12,
                                                   .width = width - COST - 12,
                                                   .height = HEIGHT - 24,
                                                   .size = 16});
        kit::shrink(button.caption, width - COST - 44, 9);
        kit::Handler make = kit::twice(
            button.caption,
            [this] {
                Outcome made = store::makeSingle(db(), who(), id, album);
                made ? leaveTo("settings") : answer(made);
            },
            strings::SURE);
        kit::onTap(button.background, [this, cost, make] {
            Outcome able = purse::afford(db(), who(), {.energy = store::SINGLE_ENERGY});
            if (able) return make();
            functions::shake(cost);
            answer(able);
        });
        return HEIGHT + page::GAP;
    }

    double section(Group& content, double y, double width, const std::string& title, const std::string& service) {
        kit::label(content, title, 4, y + 12, {.font = font::black, .size = 15, .anchorY = 0.5});
        Ref<Image> icon = icons::draw(content, "play", width - 12, y + 12, 16, color::textDim);
        kit::label(content, service, width - 26, y + 12,
                   {.font = font::bold, .size = 11, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
        if (icon) icon->takesTouches = false;
        return y + 30;
    }

    static std::string credited(const std::string& artist, const Song& song, const std::string& kind) {
        std::string names = songs::model::names(song.features());
        return artist + " - " + song.title + " " + (names.empty() ? "" : "ft. " + names + " ") + kind;
    }
    static std::string figures(const Song& song, const char* told) {
        return i18n::english(told, functions::short_yt(double(song.views)), song.year);
    }

    double audio(Group& content, double y, double width) {
        constexpr double COVER = 104, HEIGHT = COVER + 2 * INSET, TEXT = COVER + 2 * INSET;
        kit::surface(content, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
        std::string own = covers::single(id);
        Ref<Rect> cover = look::cover(content, covers::song(id, song->album), INSET, y + INSET, COVER);
        if (!fromAlbum) {
            kit::onTap(cover, [this, own] { look::replacePicture(*this, own, "singles"); });
            cover->name = "cover";
        }
        Ref<engine::Label> title = kit::label(content, credited(artist, *song, "(Audio)"), TEXT, y + INSET + 4,
                                              {.font = font::semi, .size = 16, .width = width - TEXT - INSET});
        engine::fitText(title, {.height = 72, .smallest = 10, .ending = "…"});
        Ref<engine::Label> line =
            kit::label(content, figures(*song, analog ? "# {play|plays} · #" : "# {stream|streams} · #"), TEXT,
                       y + HEIGHT - INSET - 10, {.size = 13, .color = color::textDim, .anchorY = 0.5});
        kit::shrink(line, width - TEXT - INSET, 9);
        return y + HEIGHT + page::GAP;
    }

    double still(Group& content, double y, double width) {
        double height = std::floor(width * 9 / 16);
        Ref<Rect> picture = kit::rect(content, 0, y, width, height, engine::WHITE, page::ROW_RADIUS);
        std::string own = covers::video(id);
        bool exists = video && engine::files::exists(own);
        picture->fill = engine::PictureFill{.file = exists ? own : "resources:novideo.jpg"};
        if (!exists) picture->alpha = video ? 0.45 : 0.2;
        y += height + page::GAP;
        if (!video) { // where it is made
            if (song && !fromAlbum) kit::onTap(picture, [this] { leaveTo("unr_vid"); });
            return y;
        }
        kit::onTap(picture, [this, own] { look::replacePicture(*this, own, "singles"); });
        picture->name = "still";
        Ref<engine::Label> title = kit::label(content, credited(artist, *video, "(Official Music Video)"), 4, y + 2,
                                              {.font = font::semi, .size = 15, .width = width - 8});
        engine::fitText(title, {.height = 40, .smallest = 10, .ending = "…"});
        y += title->height() + 8;
        kit::label(content, figures(*video, analog ? "# {viewer|viewers} · #" : "# {view|views} · #"), 4, y,
                   {.size = 13, .color = color::textDim});
        return y + 24;
    }
};

const scenes::Entry<Single> entry("single", "SELECT id AS singleId FROM songs WHERE released = 1 AND album = 1");

} // namespace
} // namespace game::discography
