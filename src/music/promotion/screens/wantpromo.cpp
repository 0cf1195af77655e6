// What is just out shows itself, and the player is asked whether to promote it.
#include "career/era.h"
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "music/discography/store.h"
#include "music/promotion/store.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::promotion {

namespace {

using namespace ui;
using store::What;
namespace color = theme::color;
namespace font = theme::font;

class Question : public Scene {
protected:
    int64_t id = 0;

    struct Asked {
        int64_t song = 0; // what promotion costs depends on it
        std::string title;
        std::string picture, fallback;
        bool wide = false;
        std::string line, analogLine; // second of the question; an early career has radio and television
        std::string list, analogList; // scene behind "no"
        kit::Handler promote;
        bool open = true; // something of it isn't promoted yet
    };

    void ask(const Asked& asked) {
        bool analog = era::store::isAnalog(db(), who()) && !asked.analogLine.empty();
        store::Offer offer = store::offer(db(), who(), asked.song);
        auto leave = [this, list = analog ? asked.analogList : asked.list] { leaveTo(list); };
        page::backdrop(view());
        if (asked.open && (offer.free || offer.price(1) <= offer.cash)) {
            double text = buttonTop(2) - 22 - 2 * LINE;
            Ref<Image> sign = icons::draw(view(), "promo", theme::screen().centerX, text + LINE / 2 - 6, 120);
            sign->alpha = 0.07;
            sign->rotation = -12;
            release(asked, text);
            line("DO YOU WANT TO PROMOTE", text, font::semi, 15, color::textDim);
            line(analog ? asked.analogLine : asked.line, text + LINE, font::black, 19, color::text);
            answer("PROMOTE IT", "yes", 2, kit::ButtonStyle::FILLED, asked.promote);
            answer("NOT NOW", "back", 1, kit::ButtonStyle::SECONDARY, leave);
        } else { // that it is out is all there is to say
            double below = release(asked, buttonTop(1) - 22 - LINE);
            line("OUT NOW", below + 60, font::black, 22, color::hot);
            answer("OK", "back", 1, kit::ButtonStyle::FILLED, leave);
        }
        functions::mask(view());
    }

private:
    static constexpr double BUTTON = 54, LINE = 26;

    static double buttonTop(int fromBelow) {
        return theme::screen().bottom - fromBelow * (BUTTON + page::GAP) - page::GAP;
    }

    void answer(const char* text, const char* name, int fromBelow, kit::ButtonStyle style, kit::Handler onTap) {
        theme::ScreenRect screen = theme::screen();
        kit::button(view(), {.label = text,
                             .left = screen.left + page::MARGIN,
                             .top = buttonTop(fromBelow),
                             .width = screen.width - 2 * page::MARGIN,
                             .height = BUTTON,
                             .style = style,
                             .onTap = std::move(onTap)})
            .background->name = name;
    }

    // It shines above what is said of it. Answers where the picture ends.
    double release(const Asked& asked, double bottom) {
        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * page::MARGIN, top = screen.top + 24, room = bottom - top - 62;
        double pictureWidth = std::min(asked.wide ? width : 0.84 * width, asked.wide ? room * 16 / 9 : room);
        double pictureHeight = asked.wide ? pictureWidth * 9 / 16 : pictureWidth;
        double middle = top + (room - 8) / 2;
        double halo = 1.9 * std::max(pictureWidth, pictureHeight);
        for (auto [tint, x] : {std::pair(color::hot, -0.16), std::pair(page::accent::purple, 0.16)})
            if (Ref<Image> glow = engine::addImage(view(), "images/ui/glow.png", halo, halo)) {
                glow->x = screen.centerX + x * pictureWidth;
                glow->y = middle;
                glow->tint = tint;
                glow->blend = engine::Blend::ADD;
                glow->alpha = 0.5;
                motion::fadeIn(glow, 900, 120);
            }
        Ref<Group> sleeve = view().add<Group>();
        sleeve->x = screen.centerX;
        sleeve->y = middle;
        double x = -pictureWidth / 2, y = -pictureHeight / 2;
        for (int layer = 1; layer <= 4; layer++) {
            double spread = 5 * layer;
            kit::rect(sleeve, x - spread / 2, y + spread, pictureWidth + spread, pictureHeight,
                      engine::BLACK.withAlpha(0.14), spread);
        }
        Ref<Rect> picture = kit::rect(sleeve, x, y, pictureWidth, pictureHeight, engine::WHITE, 8);
        picture->fill = photo::exists(asked.picture)
                            ? photo::paint(asked.picture)
                            : Paint(engine::PictureFill{.file = "resources:" + asked.fallback});
        motion::pop(sleeve, 0.86, 420);
        double end = middle + pictureHeight / 2;
        line(i18n::named(asked.title), end + 28, font::black, 20, color::text);
        return end;
    }

    void line(const std::string& text, double y, const char* font, double size, Color color) {
        theme::ScreenRect screen = theme::screen();
        Ref<engine::Label> label =
            kit::label(view(), text, screen.centerX, y,
                       {.font = font, .size = size, .color = color, .anchorX = 0.5, .anchorY = 0.5});
        engine::fitText(label, {.width = screen.width - 2 * page::MARGIN, .smallest = 13, .ending = "…"});
    }
};

class SingleQuestion : public Question {
    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        std::string title = store::title(db(), who(), What::SONG, id);
        ask({.song = id,
             .title = title,
             .picture = covers::single(id),
             .fallback = "nophoto.jpg",
             .line = "THIS SINGLE ON UTUBE/SOUNDIFY?",
             .analogLine = "THIS SINGLE ON THE RADIO?",
             .list = "singles",
             .analogList = "singles",
             .promote = [=, this] {
                 leaveTo("promo2", {{"id", id}, {"what", int(What::SONG)}, {"name", title}, {"back", "singles"}});
             }});
    }
};

class AlbumQuestion : public Question {
    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        std::vector<store::Item> songs = store::items(db(), who(), What::SONG, id);
        ask({.song = songs.empty() ? 0 : songs[0].id,
             .title = discography::store::album(db(), who(), id).value_or(discography::store::Album{}).name,
             .picture = covers::album(id),
             .fallback = "nophoto.jpg",
             .line = "SONGS OF THIS ALBUM ON UTUBE/SOUNDIFY?",
             .analogLine = "SONGS OF THIS ALBUM ON THE RADIO?",
             .list = "albums",
             .analogList = "albums",
             .promote =
                 [this] {
                     leaveTo("promo", {{"from", int(What::SONG)}, {"albumId", id}, {"back", "albums"}});
                 },
             .open = std::ranges::any_of(songs, [](const store::Item& song) { return song.tier == 0; })});
    }
};

class VideoQuestion : public Question {
    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        std::string title = store::title(db(), who(), What::VIDEO, id);
        ask({.song = id,
             .title = title,
             .picture = covers::video(id),
             .fallback = "novideo.jpg",
             .wide = true,
             .line = "THIS MUSIC VIDEO ON UTUBE?",
             .analogLine = std::string("THIS MUSIC VIDEO ON ") + era::store::videoChannel(db(), who()) + "?",
             .list = "yt_videos",
             .analogList = "tv",
             .promote = [=, this] {
                 leaveTo("promo2", {{"id", id}, {"what", int(What::VIDEO)}, {"name", title}});
             }});
    }
};

const scenes::Entry<SingleQuestion> single("wantpromo", "SELECT id FROM songs WHERE released = 1 AND album = 1");
const scenes::Entry<AlbumQuestion> album("wantpromo2", "SELECT id FROM albums WHERE released = 1 AND id > 1");
const scenes::Entry<VideoQuestion> video("wantpromo3", "SELECT id FROM videos WHERE released = 1");

} // namespace
} // namespace game::promotion
