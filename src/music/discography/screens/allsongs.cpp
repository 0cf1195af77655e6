// ALL YOUR SONGS: everything released, in three orders.
#include "core/numbers.h"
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

class AllSongs : public Scene {
    static constexpr double WIDTH = 52, HEIGHT = 34, ICON = 20; // of a button
    double top = 0;
    Ref<Group> list;
    std::array<Ref<Group>, 3> buttons;

    void create(const Params&) override {
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        top = page::header(view(), strings::settings::ALL_SONGS, {.onBack = [this] { leaveTo("settings"); }});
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
        if (songs.empty())
            return page::nothing(*list, top, "No released songs yet", icons::get("song"), page::accent::pink);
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
        std::string names = songs::model::names(song.features());
        std::string text = functions::comma(song.views) + (names.empty() ? "" : " · " + names);
        return engine::utf8::count(text) > LONGEST ? engine::utf8::cut(text, LONGEST) + "..." : text;
    }
};

const scenes::Entry<AllSongs> entry("allsongs");

} // namespace
} // namespace game::discography
