#include "progress/events/look.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "music/artist/store.h"
#include "music/charts/look.h"
#include "music/sleeve/sleeve.h"
#include "ui/avatar.h"
#include "ui/icons.h"
#include "ui/page.h"

#include <cctype>

namespace game::events::look {

namespace {

// As words of their own: "Ada" isn't in "Canada".
bool names(const std::string& text, const std::string& name) {
    auto letter = [&](size_t at) { return at < text.size() && std::isalnum(uint8_t(text[at])); };
    for (size_t at = text.find(name); at != std::string::npos; at = text.find(name, at + 1))
        if (!(at > 0 && letter(at - 1)) && !letter(at + name.size())) return !name.empty();
    return false;
}

} // namespace

Subjects::Subjects(db::Connection& db, int who) : db(db), who(who), player(career::record(db, who).name) {
    for (auto& [id, title] :
         db.rows<int64_t, std::string>("SELECT id, title FROM songs WHERE who = ? AND released > 0", who))
        songs[title] = id;
    for (auto& [id, name] :
         db.rows<int64_t, std::string>("SELECT id, name FROM albums WHERE who = ? AND id > 1", who))
        albums[name] = id;
    for (const artist::store::Artist& artist : artist::store::scene(db, who)) artists[artist.name] = artist.id;
}

void Subjects::draw(Group& parent, const std::string& headline, const std::string& kind, Color tint, double x,
                    double y, double size) const {
    bool small = portrait(parent, headline, x, y, size);
    double side = small ? 0.4 * size : 0.82 * size, middle = small ? 0.86 * size : size / 2;
    ui::kit::rect(parent, x + middle - side / 2, y + middle - side / 2, side, side, tint, 0.28 * side)->fill =
        Gradient{tint, {0.55 * tint.r, 0.42 * tint.g, 0.6 * tint.b}};
    if (Ref<Image> sign = engine::addImage(parent, ui::icons::ofNews(kind), 0.56 * side, 0.56 * side)) {
        sign->x = x + middle;
        sign->y = y + middle;
    }
}

bool Subjects::portrait(Group& parent, const std::string& headline, double x, double y, double size) const {
    // A title stands in quotes, or at the end after a colon or an award.
    std::string title, words = headline;
    if (size_t from = words.find('"'), to = words.find('"', from + 1); to != std::string::npos) {
        title = words.substr(from + 1, to - from - 1);
        words.erase(from, to + 1 - from); // "Violet Nights" isn't by Violet
    } else if (size_t end = words.rfind("), "); end != std::string::npos) {
        title = words.substr(end + 3);
    } else if (size_t colon = words.rfind(": "); colon != std::string::npos) {
        title = words.substr(colon + 2);
    }
    bool own = names(words, player);
    const std::pair<const std::string, int64_t>* other = nullptr; // the longest name
    for (const auto& artist : artists)
        if ((!other || artist.first.size() > other->first.size()) && names(words, artist.first)) other = &artist;
    // Others, too, have a song of that title.
    if (own || !other) {
        if (auto song = songs.find(title); song != songs.end()) {
            sleeve::song(parent, db, who, song->second, x, y, size);
            return true;
        }
        if (auto album = albums.find(title); album != albums.end()) {
            ui::page::cover(parent, covers::album(album->second), x, y, size)->radius = 0.18 * size;
            return true;
        }
    }
    if (own) {
        constexpr Gradient GROUND{{0.98, 0.6, 0.5}, {0.5, 0.24, 0.62}};
        ui::avatar::face(parent, db, who, x + size / 2, y + size / 2, size, GROUND);
    } else if (other) {
        charts::look::avatar(parent, other->first, other->second, x, y, size, size / 2);
    }
    return own || other;
}

} // namespace game::events::look
