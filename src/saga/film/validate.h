// Reads a scene as its author's strictest colleague: every fault that would stop it or be seen on the stage.
#pragma once

#include <map>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace game::saga::film::validate {

struct ValidateOptions {
    bool polish = false;                           // every text needs its Polish half
    size_t maxLine = 150;                          // bytes of a text
    std::optional<std::set<std::string>> tokens;   // that a text may use
    std::optional<std::set<std::string>> speakers; // who may stand on the stage
    double maxShot = 90;                           // seconds
};
std::vector<std::string> film(const std::string& id, const nlohmann::json& scene, const ValidateOptions& = {});

struct Flags {
    std::map<std::string, std::vector<std::string>> read, written; // by which scenes
    std::vector<std::string> unwritten;                            // read, but never written
};
Flags flags(const std::map<std::string, const nlohmann::json*>& scenes);

} // namespace game::saga::film::validate
