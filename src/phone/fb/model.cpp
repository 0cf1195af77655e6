#include "phone/fb/model.h"

#include "core/i18n/i18n.h"
#include "phone/fb/texts.h"

#include <algorithm>

namespace game::fb::model {

std::string name(Random& random) {
    std::string first(texts::FIRST_NAMES.pick(random));
    return first + " " + std::string(texts::LAST_NAMES.pick(random));
}
int sexOf(std::string_view name) {
    constexpr std::string_view MEN[] = {"Aaron",  "Ben",  "Caleb", "Colin", "Derek", "Erik",  "Frank",
                                        "Gordon", "Ian",  "Joel",  "Keith", "Leon",  "Lucas", "Marcus",
                                        "Martin", "Neil", "Oscar", "Peter", "Simon", "Theo",  "Walter"};
    std::string_view first = name.substr(0, name.find(' '));
    if (std::ranges::find(MEN, first) != std::end(MEN)) return 1;
    for (size_t i = 0; i < texts::FIRST_NAMES.size(); i++)
        if (texts::FIRST_NAMES[i] == first) return 2;
    return 0;
}
std::string town(Random& random) { return std::string(texts::TOWNS.pick(random)); }
std::string work(Random& random) { return std::string(texts::WORKPLACES.pick(random)); }
std::string relation(Random& random) { return std::string(texts::RELATION_LABELS.pick(random)); }

static Written lifeEvent(Random& random, Said& said) {
    constexpr size_t COUNT = std::size(texts::LIFE_EVENTS);
    size_t drawn = size_t(random.integer(0, COUNT - 1)), at = drawn;
    while (!said.insert(texts::LIFE_EVENTS[at].headline).second)
        if (at = (at + 1) % COUNT; at == drawn) break;
    const texts::LifeEvent& event = texts::LIFE_EVENTS[at];
    std::string place = work(random); // drawn for each, though only some name it
    auto icon = std::ranges::find(LIFE_ICONS, std::string_view(event.icon),
                                  [](const char* name) { return std::string_view(name); });
    return {"life", i18n::english(event.headline, place), int(icon - std::begin(LIFE_ICONS)) + 1};
}

Written personPost(Random& random, const Context& context, Said& said) {
    constexpr int SONG = 14, HOMETOWN = 20, LIFE = 30, PHOTO = 55; // per cent, added up
    constexpr double KNOWN = 30;
    int64_t roll = random.integer(1, 100);
    if (roll <= SONG && context.song) {
        bool remembered = !context.dead.empty() && context.song->artist == context.dead;
        std::string_view line = remembered ? texts::OLD_SONGS.pick(random, said) : texts::SONGS.pick(random, said);
        return {"status", i18n::english(line, context.song->title, context.song->artist)};
    }
    if (roll <= HOMETOWN && !context.player.empty() && context.popularity >= KNOWN)
        return {"status", i18n::english(texts::HOMETOWN.pick(random, said), context.player)};
    if (roll <= LIFE) return lifeEvent(random, said);
    if (roll <= PHOTO) {
        std::string caption(texts::PHOTOS.pick(random, said));
        return {"photo", caption, int(random.integer(1, 8))};
    }
    return {"status", std::string(texts::EVERYDAY.pick(random, said))};
}

std::string artistPost(Random& random, Said& said) { return std::string(texts::ARTISTS.pick(random, said)); }

std::string comment(Random& random, bool fan, Said& said, social::talk::Standing standing) {
    using social::talk::Standing;
    if (standing == Standing::AWAY) return std::string(texts::TO_PRISON.pick(random, said));
    if (standing == Standing::DEAD) return std::string(texts::TO_THE_DEAD.pick(random, said));
    return std::string(fan && standing == Standing::KNOWN ? texts::ADMIRERS.pick(random, said)
                                                          : texts::FRIENDS.pick(random, said));
}

} // namespace game::fb::model
