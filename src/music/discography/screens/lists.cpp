// ALBUMS, SINGLES and ALL YOUR SONGS: everything released, at any length.
#include "core/functions.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "music/discography/store.h"
#include "music/discography/strings.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::discography {

namespace {

using namespace ui;
using strings::MUSIC;

void nothing(Group& view, double top, const std::string& text, const std::string& icon, Color accent) {
    page::scroll(view, top, [&](Group& content, double width) {
        constexpr double HEIGHT = 64;
        page::Row row = page::row(content, 0, width, HEIGHT, {.accent = accent, .icon = icons::get(icon)});
        kit::label(content, text, row.contentLeft, HEIGHT / 2, {.color = theme::color::textDim, .anchorY = 0.5});
        return HEIGHT;
    });
}

std::string released(size_t count) { return count > 0 ? std::to_string(count) + " released" : ""; }

class Albums : public Scene {
    void create(const Params&) override {
        std::vector<page::Release> items;
        for (const store::Album& album : store::albums(db(), who())) {
            std::string year = std::to_string(album.year);
            if (album.type == releases::model::MIXTAPE) year += " · " + i18n::tr("Mixtape");
            items.push_back({album.id, album.name, year});
        }
        page::backdrop(view());
        double top = page::header(view(), MUSIC("ALL_ALBUMS"),
                                  {.onBack = [this] { leaveTo("settings"); }, .subtitle = released(items.size())});
        if (items.empty())
            nothing(view(), top, "No released albums yet", "album", page::accent::purple);
        else
            page::releaseList(view(), top, items, "album", [this](const page::Release& item) {
                open("album", {{"albumId", item.id}});
            });
        functions::mask(view());
    }
};

class Singles : public Scene {
    void create(const Params&) override {
        std::vector<page::Release> items;
        for (const store::Single& single : store::singles(db(), who()))
            items.push_back({single.id, single.title, std::to_string(single.year)});
        page::backdrop(view());
        double top = page::header(view(), MUSIC("ALL_SINGLES"),
                                  {.onBack = [this] { leaveTo("settings"); }, .subtitle = released(items.size())});
        if (items.empty())
            nothing(view(), top, "No released singles yet", "song", page::accent::pink);
        else
            page::releaseList(view(), top, items, "single", [this](const page::Release& item) {
                open("single", {{"albumId", 0}, {"singleId", item.id}, {"from", 1}});
            });
        functions::mask(view());
    }
};

class AllSongs : public Scene {
    static constexpr double WIDTH = 52, HEIGHT = 34, ICON = 20; // of a button
    double top = 0;
    Ref<Group> list;
    std::array<Ref<Group>, 3> buttons;

    void create(const Params&) override {
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        top = page::header(view(), MUSIC("ALL_SONGS"), {.onBack = [this] { leaveTo("settings"); }});
        for (int i = 0; i < 3; i++) {
            kit::Glass glass = kit::glass(view(), screen.left + page::MARGIN + i * (WIDTH + page::GAP), top, WIDTH,
                                          HEIGHT, {.radius = HEIGHT / 2, .soft = true});
            std::string file = "images/sort" + std::to_string(i + 1) + ".png";
            if (Ref<Image> icon = engine::addImage(glass.group, file, ICON, ICON)) {
                icon->x = WIDTH / 2;
                icon->y = HEIGHT / 2;
                icon->takesTouches = false;
            }
            kit::onTap(glass.ground, [this, i] { show(store::Order(i)); });
            glass.ground->name = "sort" + std::to_string(i + 1);
            buttons[size_t(i)] = glass.group;
        }
        top += HEIGHT + 12;
        list = view().add<Group>();
        show(store::Order::NEWEST);
        functions::mask(view());
    }

    void show(store::Order order) {
        for (size_t i = 0; i < buttons.size(); i++) buttons[i]->alpha = i == size_t(order) ? 1 : 0.4;
        list->clear();
        std::vector<store::Song> songs = store::songs(db(), who(), order);
        if (songs.empty()) return nothing(*list, top, "No released songs yet", "song", page::accent::pink);
        page::rows(*list, top, songs.size(), page::SONG_HEIGHT, [songs](Group& row, double width, size_t i) {
            const store::Song& song = songs[i];
            page::songRow(
                row, width,
                {.id = song.id, .album = song.album, .title = song.title, .month = song.week, .year = song.year},
                line(song));
        });
    }

    static std::string line(const store::Song& song) {
        constexpr size_t LONGEST = 36;
        std::string names = releases::model::names(song.features());
        std::string text = functions::comma(song.views) + (names.empty() ? "" : " · " + names);
        return engine::utf8::count(text) > LONGEST ? engine::utf8::cut(text, LONGEST) + "..." : text;
    }
};

const scenes::Entry<Albums> albums("albums");
const scenes::Entry<Singles> singles("singles");
const scenes::Entry<AllSongs> allSongs("allsongs");

} // namespace
} // namespace game::discography
