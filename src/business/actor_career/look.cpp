#include "business/actor_career/look.h"

namespace game::actor_career::look {

std::string counted(int n, const std::string& what) { return std::to_string(n) + " " + what + (n == 1 ? "" : "s"); }

std::string terms(const model::Listing& offer) {
    if (offer.kind == "tv")
        return (offer.season > 1 ? "Season " + std::to_string(offer.season) + " · " : "") +
               money(double(offer.perEpisode)) + " an episode · " + counted(offer.episodes, "episode");
    return money(double(offer.fee)) +
           (offer.backend > 0 ? " + " + std::to_string(offer.backend) + "% of the box office" : "");
}

} // namespace game::actor_career::look
