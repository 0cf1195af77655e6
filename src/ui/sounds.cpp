/*
 * Effects and streams have separate tables, so one file can be held as both; a name goes in with 0
 * first and is loaded only if it was new.
 */
#include "ui/sounds.h"

#include <map>

namespace game::ui::sounds {

using engine::sound::Handle;

Handle get(const std::string& file) {
    static std::map<std::string, Handle> loaded;
    auto [entry, isNew] = loaded.try_emplace(file, 0);
    if (isNew) entry->second = engine::sound::load(file);
    return entry->second;
}

Handle stream(const std::string& file) {
    static std::map<std::string, Handle> opened;
    auto [entry, isNew] = opened.try_emplace(file, 0);
    if (isNew) entry->second = engine::sound::stream(file);
    return entry->second;
}

} // namespace game::ui::sounds
