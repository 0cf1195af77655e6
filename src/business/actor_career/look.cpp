#include "business/actor_career/look.h"

#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"

namespace game::actor_career::look {

std::string counted(int n, const std::string& what) { return std::to_string(n) + " " + what + (n == 1 ? "" : "s"); }

std::string kind(const catalog::Type& type) { return engine::utf8::upper(i18n::tr(std::string(type.name))); }

std::string genre(const std::string& name) {
    static constexpr i18n::TextOf<"film"> CRIME = "Crime";
    return name == CRIME.english ? std::string(CRIME) : i18n::tr(name);
}

Sign poster(const catalog::Type& type) {
    return thing(type.id == "cameo"  ? "images/awards/mvmas.png"
                 : type.kind == "ad" ? "images/a8.png"
                 : type.kind == "tv" ? "images/a3.png"
                                     : "images/awards/reels.png");
}

std::string terms(const model::Listing& offer) {
    if (offer.kind == "tv")
        return (offer.season > 1 ? "Season " + std::to_string(offer.season) + " · " : "") +
               money(double(offer.perEpisode)) + " an episode · " + counted(offer.episodes, "episode");
    return money(double(offer.fee)) +
           (offer.backend > 0 ? " + " + std::to_string(offer.backend) + "% of the box office" : "");
}

} // namespace game::actor_career::look
