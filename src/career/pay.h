// What music pays where nothing else was agreed.
#pragma once

namespace game::career {

inline constexpr double STREAM_PAY = 0.005; // dollars, without streaming services
inline constexpr double LABEL_SHARE = 0.2;  // the artist's part of what comes out under a label

} // namespace game::career
