/*
 * Finds scenes by id in JSON files that are parsed on first use and kept. `get` derives the file
 * from the id, `load` fetches it from the cache or the resources, and `within` picks the scene out
 * of its "scenes". Whatever is missing on the way gives null.
 */
#include "saga/scenes.h"

#include "engine/base/files.h"

#include <cctype>
#include <cstdio>
#include <map>
#include <nlohmann/json.hpp>

namespace game::saga::scenes {

namespace {

// Read once; one that isn't there is remembered, too.
const Script* load(const std::string& name) {
    static std::map<std::string, Script> read;
    // A new entry starts as null and stays so if reading fails. Map entries don't move, so
    // pointers given out survive later loads.
    auto [entry, fresh] = read.try_emplace(name);
    if (fresh)
        if (auto text = engine::files::read("resources:saga/" + name + ".json")) {
            // Parsing without exceptions yields a discarded value for bad JSON, which is no object
            // and so isn't kept.
            Script script = Script::parse(*text, nullptr, false);
            if (script.is_object()) entry->second = std::move(script);
        }
    return entry->second.is_null() ? nullptr : &entry->second;
}

const Script* within(const Script* module, std::string_view scene) {
    if (!module) return nullptr;
    auto scenes = module->find("scenes");
    if (scenes == module->end()) return nullptr;
    auto found = scenes->find(std::string(scene));
    return found == scenes->end() ? nullptr : &*found;
}

} // namespace

std::optional<int> chapterOf(std::string_view scene) {
    auto digit = [&](size_t i) { return std::isdigit(static_cast<unsigned char>(scene[i])) != 0; };
    if (scene.size() < 4 || scene[0] != 'c' || !digit(1) || !digit(2) || scene[3] != '_') return {};
    return (scene[1] - '0') * 10 + (scene[2] - '0');
}

const Script* chapter(int number) {
    if (number < 1 || number > 99) return nullptr;
    char name[8];
    std::snprintf(name, sizeof name, "ch%02d", number);
    return load(name);
}

const Script* get(std::string_view scene) {
    if (scene.starts_with("lab_")) return within(load("lab"), scene);
    std::optional<int> number = chapterOf(scene);
    return number ? within(chapter(*number), scene) : nullptr;
}

// Chapters that don't load are left out, so a position in the list needn't match the chapter's
// number.
std::vector<const Script*> all() {
    std::vector<const Script*> chapters;
    for (int number = 1; number <= CHAPTERS; number++)
        if (const Script* found = chapter(number)) chapters.push_back(found);
    return chapters;
}

} // namespace game::saga::scenes
