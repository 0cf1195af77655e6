// Pictures of players, and photos in conversations. They travel as texts, and each is kept on the phone as a file
// of the caches that can be drawn.
#pragma once

#include "engine/shapes.h"
#include "online/records.h"

namespace game::online::avatars {

inline constexpr double PROFILE_SIZE = 112, PHOTO_SIZE = 480; // sides, in units of the screen
inline constexpr size_t PROFILE_MAX = 120000, PHOTO_MAX = 118000;

// The signed-in player's own. `choose` never answers when no photo is picked.
void choose(Got<int> done); // the new version
void useFile(const std::string& file, Got<int> done);
void remove(net::Done done);

void fetch(const std::string& uid, int version, std::function<void(const std::string& file)> done); // "" for none
// Fills the shape and hides the initials as soon as the picture is there. Does nothing for a player without one.
void apply(engine::Ref<engine::Shape> shape, engine::Ref<engine::Object> initials, const std::string& uid,
           int version);

struct Photo {
    std::string text, why; // for store::Extras::img; or why it can't be sent
};
Photo encodePhoto(const std::string& file);
std::string messagePhoto(const std::string& messageId,
                         const std::string& img); // the file, "" when it is no picture
bool unpacked(const std::string& messageId);      // its photo is a file already

} // namespace game::online::avatars
