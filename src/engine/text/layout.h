// Where the glyphs of a text go, in parts of the text size. One layout serves every size at which the lines break
// alike; a text of one line is laid out once for all sizes.
#pragma once

#include "engine/text.h"
#include "engine/text/fonts.h"

#include <memory>
#include <vector>

namespace engine::text {

struct Glyph {
    FontId font;
    uint32_t index;
    float x, y; // on the base line; y downwards from the text's top
};

struct Layout {
    std::vector<Glyph> glyphs;
    double width = 0, height = 0;
    int lines = 0;
    bool torn = false; // a line ends inside a word, which is longer than the line
};

std::shared_ptr<const Layout> layout(const std::string& text, const TextStyle& style);

// Keeps what was asked for lately: when one half is full, the half before it is dropped.
template <class Key, class Value, class Hash = std::hash<Key>>
class Kept {
public:
    explicit Kept(size_t most) : half_(most / 2) {}
    const Value* find(const Key& key) {
        if (auto found = young_.find(key); found != young_.end()) return &found->second.first;
        auto found = old_.find(key);
        if (found == old_.end()) return nullptr;
        auto [value, weight] = std::move(found->second);
        old_.erase(found);
        return &add(key, std::move(value), weight);
    }
    const Value& add(const Key& key, Value value, size_t weight) {
        if (weight_ + weight > half_) old_ = std::move(young_), young_.clear(), weight_ = 0;
        weight_ += weight;
        return young_.insert_or_assign(key, std::pair(std::move(value), weight)).first->second.first;
    }

private:
    std::unordered_map<Key, std::pair<Value, size_t>, Hash> young_, old_;
    size_t half_, weight_ = 0;
};

} // namespace engine::text
