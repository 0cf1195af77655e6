#include "music/artist/profile_data.h"

#include <algorithm>
#include <cmath>

namespace game::artist::profile_data {

namespace {

constexpr int64_t MODULUS = 2147483647;

constexpr std::array<std::string_view, 4> BIOS{
    "{name} makes {genre} music in {city} and has been releasing it since {debut}. Fans and critics alike call "
    "them a "
    "{tag}. They work with {label}.",
    "{name} came up in {city} around {debut}. Their sound is that of a {tag}, and it found its audience through "
    "{label}.",
    "{name} is from {city} and turned to {genre} in {debut}. Every project since then has come out through "
    "{label}.",
    "A {genre} act from {city} with a first release in {debut}. Known in the scene as a {tag}, now with {label}."};

std::string lower(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}

// The articles have a generator of their own, so that nothing else can change what they say.
class Draws {
public:
    explicit Draws(int64_t seed) : state(seed % MODULUS) {
        if (state <= 0) state += MODULUS - 1;
    }
    int upTo(int count) { // 1 to count
        state = state * 16807 % MODULUS;
        return std::min(int(std::floor(double(state) / MODULUS * count)) + 1, count);
    }

private:
    int64_t state;
};

} // namespace

int64_t nameHash(std::string_view name) {
    int64_t hash = 0;
    for (size_t i = 0; i < name.size(); i++)
        hash = (hash + int64_t(uint8_t(name[i])) * (int64_t(i + 1) * 31)) % MODULUS;
    return hash;
}

ArtistProfile generate(const Fields& fields) {
    Draws draws(nameHash(fields.name) + fields.id * 131 + fields.who * 7);
    ArtistProfile profile;
    if (!fields.name.empty()) profile.name = fields.name;
    if (!fields.genre.empty()) profile.genre = fields.genre;
    profile.debut = fields.debut;
    profile.city = CITIES[draws.upTo(CITIES.size()) - 1];
    profile.label = LABELS[draws.upTo(LABELS.size()) - 1];
    profile.tag = TAGS[draws.upTo(TAGS.size()) - 1];
    profile.bio = bio(profile, draws.upTo(BIOS.size()));
    return profile;
}

std::string bio(const ArtistProfile& profile, int template_) {
    const std::pair<std::string_view, std::string> fields[] = {
        {"{name}", profile.name},      {"{genre}", profile.genre},
        {"{city}", profile.city},      {"{debut}", std::to_string(profile.debut)},
        {"{tag}", lower(profile.tag)}, {"{label}", profile.label}};
    std::string_view rest = BIOS[std::clamp(template_, 1, int(BIOS.size())) - 1];
    std::string text;
    while (!rest.empty()) {
        auto field = std::find_if(std::begin(fields), std::end(fields),
                                  [&](const auto& field) { return rest.starts_with(field.first); });
        if (field == std::end(fields)) {
            text += rest.front();
            rest.remove_prefix(1);
        } else {
            text += field->second;
            rest.remove_prefix(field->first.size());
        }
    }
    return text;
}

std::string newcomer(std::string_view tag) {
    return "A newcomer whom the scene knows as a " + lower(std::string(tag)) + ". A first record is still to come.";
}

} // namespace game::artist::profile_data
