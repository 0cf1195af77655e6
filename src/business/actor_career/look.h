// What the acting pages say alike.
#pragma once

#include "business/actor_career/store.h"
#include "business/sidecareer/look.h"
#include "core/i18n/i18n.h"

namespace game::actor_career::look {

using namespace sidecareer::look;

// "$6,000 an episode · 1 episode", "$2.5M + 4% of the box office"
std::string terms(const model::Listing&);
inline constexpr double POSTER = 75; // high
Sign poster(const std::string& title, const std::string& genre);
std::string counted(int n, const std::string& what); // "1 week", "5 weeks"
std::string kind(const catalog::Type& type);         // "STUDIO FILM"
std::string genre(const std::string& name);          // of a film: "Crime" isn't what the law calls so
Line deadline(const store::Audition&, int now);      // "2 weeks left to answer"

inline constexpr i18n::TextOf<"film"> CREDITS = "CREDITS"; // the roles, not who made the game
inline constexpr i18n::TextOf<"film"> RECORDING = "2 a week · about # weeks";
inline constexpr i18n::TextOf<"no further seasons"> NO_SEASONS = "None";
inline constexpr i18n::TextOf<"no share of the box office"> NO_SHARE = "None";

} // namespace game::actor_career::look
