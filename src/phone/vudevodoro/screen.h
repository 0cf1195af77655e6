// What the platform's screens have in common: the ways between them, and rows of tracks and artists.
#pragma once

#include "phone/vudevodoro/look.h"
#include "ui/scene.h"

namespace game::vudevodoro {

struct TrackRow {
    int rank = 0; // 0 none
    std::string right;
};

class Screen : public Scene {
protected:
    static constexpr double PICTURE = 48, BESIDE = PICTURE + 12; // of a row: its picture, and where its text begins
    static constexpr double LEVEL = 26; // from the top to the middle of the way back, and of what stands beside it

    // The way back here, for a screen that is opened from here: it finds the list at its place.
    Params here() const;
    void goBack(); // to where this screen was opened, or to the platform's home
    void openTrack(int64_t id) { leaveTo("vudevodoro_track", {{"id", id}, {"back", here()}}); }
    void openArtist(int64_t id) { leaveTo("vudevodoro_artist", {{"id", id}, {"back", here()}}); }

    // Each answers the y of what follows.
    double trackRow(Group&, double y, double width, const reads::Track&, const TrackRow& = {});
    double artistRow(Group&, double y, double width, const ScArtist&, const std::string& subtitle = "");
    double section(Group&, double y, double width, const std::string& title, const std::string& text = "");

    // A track's sleeve, as all other places that know the song show it.
    struct Cover {
        std::string title, genre;
        int week = 0;
        int64_t song = 0; // of the player
    };
    static Cover coverOf(const reads::Track& track) { return {track.title, track.genre, track.week, track.song}; }
    void cover(Group&, const Cover&, double x, double y, double size, double radius = 6);
    ui::appkit::Picture picture(const reads::Track&); // on a shelf, with its waveform

    // The frame of a screen that was opened from another one: its title, the way back, and one list.
    void page(const std::string& title, const std::function<double(Group& content, double width)>& draw);
    void sayToast();
};

void print(Group&, double x, double y, double size, int64_t seed); // the track's waveform on its cover
void hairline(Group&, double x, double y, double width);

} // namespace game::vudevodoro
