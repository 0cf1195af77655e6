// What all rooms know of the player's releases: what an album can be, and the names of their pictures in the
// documents.
#pragma once

#include <cstdint>
#include <string>

namespace game::releases {

inline constexpr int64_t SINGLES = 1; // the album of every career that holds its singles

// Of songs.released. VERSE is the player's on somebody else's song; above it stand the weeks until that comes out.
inline constexpr int WRITTEN = 0, OUT = 1, VERSE = 2;

enum AlbumType { ALBUM = 1, LP = 2, MIXTAPE = 3 }; // of albums.type

} // namespace game::releases

namespace game::covers {

inline std::string single(int64_t song) { return "single" + std::to_string(song) + ".jpg"; }
inline std::string album(int64_t album) { return "album" + std::to_string(album) + ".jpg"; }
inline std::string video(int64_t video) { return "video" + std::to_string(video) + ".jpg"; }

// A song has the picture of its album; the "album" 1 holds the singles, which have one each.
inline std::string song(int64_t song, int64_t album) { return album <= 1 ? single(song) : covers::album(album); }

} // namespace game::covers
