#include "music/streams/strings.h"

namespace game::streams::strings {

const i18n::Table TEXTS("streams", {{"PLAYLIST", "was added to a playlist"},
                                    {"VIRAL", "is going viral"},
                                    {"COMEBACK", "is back in the charts of the playlists"},
                                    {"DRIFT", "Your fans are drifting away. Release something!"}});

} // namespace game::streams::strings
