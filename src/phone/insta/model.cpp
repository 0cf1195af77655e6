#include "phone/insta/model.h"

#include "phone/insta/texts.h"
#include "phone/social/network.h"
#include "phone/social/text.h"

namespace game::insta::model {

std::string icon(int number) {
    constexpr const char* ICONS[LOOKS] = {"music", "studio", "fame", "look", "world", "record", "love", "album"};
    return ICONS[number >= 1 && size_t(number) <= LOOKS ? number - 1 : 0];
}

std::string caption(Random& random, std::string_view kind, Said& said) {
    return std::string(kind == "artist"    ? texts::ARTISTS.pick(random, said)
                       : kind == "creator" ? texts::CREATORS.pick(random, said)
                       : kind == "brand"   ? texts::BRANDS.pick(random, said)
                                           : texts::FANS.pick(random, said));
}

// What fans show while they speak of the player, in the order of `Feat`.
static const social::shots::Shot& about(social::talk::Feat feat) {
    using namespace social::shots;
    static constexpr Shot SHOTS[] = {
        {"", RADIO},   {"", RECORDS},           {"", ROOFS, CONFETTI}, {"", STADIUM, CROWD}, {"", LOFT, CONFETTI},
        {"", TEA},     {"", COTTAGE, CONFETTI}, {"", TERRACE},         {"", LETTER},         {"", STOOPS},
        {"", POSTERS}, {"", RECORDS},           {"", RADIO},           {"", SET, CLAPPER}};
    static_assert(std::size(SHOTS) == size_t(social::talk::Feat::FILM) + 1);
    return SHOTS[size_t(feat)];
}

social::shots::Shot shot(std::string_view caption, int icon) {
    for (const social::talk::Line& line : texts::TALK)
        if (social::network::says(caption, line.text)) return about(line.feat);
    using namespace social::shots;
    constexpr const char* PLACES[LOOKS] = {CLUB, STUDIO, STADIUM, STREETS, TEMPLE, ROAD, BEACH, MANSION};
    Shot shot = find(texts::ARTIST_SHOTS, caption);
    if (!shot.place) shot = find(texts::FAN_SHOTS, caption);
    if (!shot.place) shot.place = PLACES[icon >= 1 && size_t(icon) <= LOOKS ? icon - 1 : 0];
    return shot;
}

std::string comment(Random& random, double popularity, const std::set<std::string>& said,
                    social::talk::Standing standing) {
    constexpr int SHORT_PERCENT = 55;
    bool here = standing != social::talk::Standing::AWAY && standing != social::talk::Standing::DEAD;
    if (random.integer(1, 100) > SHORT_PERCENT || !here)
        return social::text::comment(random, popularity, said, standing);
    Said heard(said.begin(), said.end());
    return std::string(texts::COMMENTS.pick(random, heard));
}

std::string handle(std::string_view name) {
    std::string handle;
    for (char c : name) {
        if (c >= 'A' && c <= 'Z') c = char(c - 'A' + 'a');
        if ((c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_' || c == '.') handle += c;
    }
    return handle;
}

} // namespace game::insta::model
