#include "business/actor_career/look.h"

#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "music/sleeve/designers.h"

namespace game::actor_career::look {

std::string counted(int n, const std::string& what) { return std::to_string(n) + " " + what + (n == 1 ? "" : "s"); }

std::string kind(const catalog::Type& type) { return engine::utf8::upper(i18n::tr(std::string(type.name))); }

std::string genre(const std::string& name) {
    static constexpr i18n::TextOf<"film"> CRIME = "Crime";
    return name == CRIME.english ? std::string(CRIME) : i18n::tr(name);
}

Sign poster(const std::string& title, const std::string& genre) {
    return [=](Group& on, double x, double y) {
        constexpr double SCALE = POSTER / sleeve::POSTER_HEIGHT;
        Ref<Group> sheet = on.add<Group>();
        sheet->x = x - SCALE * sleeve::POSTER_WIDTH / 2;
        sheet->y = y - POSTER / 2;
        sheet->xScale = sheet->yScale = SCALE;
        sheet->clip = engine::Box{0, 0, sleeve::POSTER_WIDTH, sleeve::POSTER_HEIGHT};
        sheet->clipRadius = 5 / SCALE;
        sheet->takesTouches = false;
        sheet->kept = true;
        sleeve::poster(*sheet, title, genre);
    };
}

std::string terms(const model::Listing& offer) {
    if (offer.kind == "tv")
        return (offer.season > 1 ? "Season " + std::to_string(offer.season) + " · " : "") +
               money(double(offer.perEpisode)) + " an episode · " + counted(offer.episodes, "episode");
    return money(double(offer.fee)) +
           (offer.backend > 0 ? " + " + std::to_string(offer.backend) + "% of the box office" : "");
}

Line deadline(const store::Audition& row, int now) {
    int left = row.weeksLeft(now);
    return {i18n::format("# {week|weeks} left to answer", left),
            left > 1 ? ui::theme::color::textDim : ui::theme::color::bad};
}

} // namespace game::actor_career::look
