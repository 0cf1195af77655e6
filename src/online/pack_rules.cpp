#include "online/pack_rules.h"

#include "engine/base/utf8.h"
#include "online/read.h"

namespace game::online::pack_rules {

namespace {

namespace utf8 = engine::utf8;

// Line breaks, and marks that turn the direction of whatever stands beside the name.
bool control(char32_t c) {
    return c < 32 || (c >= 127 && c < 160) || (c >= 0x2028 && c <= 0x202E) || (c >= 0x2066 && c <= 0x2069) ||
           c == 0xFEFF;
}

bool isName(const read::Json& value) {
    if (!value.is_string()) return false;
    const auto& name = value.get_ref<const std::string&>();
    if (name.size() > LONGEST_NAME || !utf8::valid(name) || read::text(value).empty()) return false;
    for (size_t at = 0; at < name.size(); at = utf8::next(name, at))
        if (control(utf8::decode(name, at))) return false;
    return true;
}

} // namespace

std::string problem(const read::Json& pack) {
    size_t count = 0;
    std::string found;
    read::each(read::field(pack, "artists"), [&](const std::string&, const read::Json& artist) {
        count++;
        const read::Json& price = read::field(artist, "price");
        if (!isName(read::field(artist, "nick")))
            found = "An artist in this pack has no name, or one that can't be used.";
        else if (!price.is_number() || !(price.get<double>() >= 0 && price.get<double>() <= HIGHEST_PRICE))
            found = "An artist in this pack has no price, or one that can't be paid.";
    });
    if (count > MOST_ARTISTS) return "This pack has too many artists.";
    return found;
}

} // namespace game::online::pack_rules
