// MUSIC VIDEO: which song gets one.
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/video/look.h"
#include "music/video/schema.h"
#include "music/video/strings.h"
#include "ui/scene.h"

namespace game::video {

namespace {

using namespace ui;
namespace strings = video::strings::video1;

class SongPick : public Scene {
    bool released = true;
    Ref<Group> list;

    void create(const Params&) override {
        page::backdrop(view());
        double top = page::header(view(), "MUSIC VIDEO", {.onBack = [this] { leaveTo("unr_vid"); }});
        theme::ScreenRect screen = theme::screen();
        kit::segmented(view(), {.items = {strings::RELEASED, strings::UNRELEASED},
                                .left = screen.left + page::MARGIN,
                                .top = top,
                                .width = screen.width - 2 * page::MARGIN,
                                .height = 36,
                                .onSelect = [this, top](size_t index) {
                                    if (released == (index == 0)) return;
                                    released = index == 0;
                                    draw(top + 46);
                                }});
        list = view().add<Group>();
        draw(top + 46);
        functions::mask(view());
    }

    std::string subtitleOf(int64_t song) const {
        store::Made made = store::made(db(), who(), song);
        std::string text = store::genreOf(db(), who(), song);
        if (made.music) text += " · Music video";
        if (made.live) text += " · Live session";
        if (made.lyric) text += " · Lyric video";
        return text;
    }

    void draw(double top) {
        list->clear();
        std::vector<store::Song> songs = store::songs(db(), who(), released);
        if (!schema::enabled) // then a song has no more than its one video
            std::erase_if(songs,
                          [this](const store::Song& song) { return store::made(db(), who(), song.id).music; });
        if (songs.empty())
            return page::nothing(list, top, "No songs without a video", "images/video.png", page::accent::blue);
        page::rows(list, top, songs.size(), page::SONG_HEIGHT, [this, songs](Group& row, double width, size_t i) {
            const store::Song& song = songs[i];
            page::songRow(row, width, {song.id, song.album, song.title, song.week, song.year}, subtitleOf(song.id));
            kit::tapArea(row, 0, 0, width, page::SONG_HEIGHT, [this, id = song.id] {
                leaveTo(schema::enabled ? "video_kind" : "video2", {{"id", id}});
            });
        });
    }
};

const scenes::Entry<SongPick> entry("video1");

} // namespace
} // namespace game::video
