#include "phone/news/sites.h"

#include "engine/base/utf8.h"
#include "phone/news/strings.h"
#include "phone/news/texts.h"

#include <algorithm>
#include <cctype>

namespace game::news::sites {

namespace utf8 = engine::utf8;

static constexpr Color BLACK = engine::BLACK, WHITE = engine::WHITE, RED{0.8, 0.07, 0.11}, NIGHT{0.08, 0.08, 0.08},
                       CORAL{0.92, 0.2, 0.2}, ALARM{0.85, 0, 0}, ROSE{0.82, 0.1, 0.2}, NAVY{0.05, 0.12, 0.25};

const std::vector<NewsSite> LIST = {
    {"billbored",
     "Billbored",
     "billbored.glow",
     {"chart", "award", "world"},
     BLACK,
     WHITE,
     BLACK,
     "Charts, music news and more",
     {"CHARTS", "MUSIC", "VIDEO", "AWARDS", "CULTURE"},
     {"Harriet Tollivant", "Emeka Standring", "Theodora Quennick", "Ludo Pennyfather", "Mirela Ostrowick"}},
    {"rollingrock",
     "Rolling Rock",
     "rollingrock.glow",
     {"trend", "goal", "artist", "band", "tour", "era"},
     WHITE,
     RED,
     RED,
     "Music, film, TV and political news coverage",
     {"MUSIC", "POLITICS", "TV & MOVIES", "CULTURE", "RS RECOMMENDS"},
     {"Gus Marrowell", "Delphine Rookhurst", "Santiago Velmonte", "Bev Tarrowby", "Hank Loosemore"}},
    {"pitchfolk",
     "Pitchfolk",
     "pitchfolk.glow",
     {"release", "collab"},
     NIGHT,
     WHITE,
     CORAL,
     "The most trusted voice in music",
     {"NEWS", "REVIEWS", "BEST NEW MUSIC", "FEATURES", "LISTS"},
     {"Ottoline Vask", "Casimir Dunleath", "Wren Hallodane", "Isolde Fenwright", "Anselm Prykett"}},
    {"tmzee",
     "TMZee",
     "tmzee.glow",
     {"scandal", "beef", "rival"},
     WHITE,
     ALARM,
     ALARM,
     "Celebrity gossip and entertainment news",
     {"HOME", "PHOTOS", "VIDEOS", "HIP HOP", "SPORTS"},
     {"TMZee Staff", "TMZee Staff", "the TMZee Hip Hop desk"}},
    {"peoples",
     "People's Weekly",
     "peoplesweekly.glow",
     {"life", "relationship", "health"},
     WHITE,
     ROSE,
     ROSE,
     "Celebrity news, exclusives and photos",
     {"CELEBRITY", "ROYALS", "TV", "STYLE", "HUMAN INTEREST"},
     {"Rosalind Merriweld", "Tobias Lamplugh", "Noor Haverstock", "Constance Applegarth", "Genevieve Softley"}},
    {"forbz",
     "Forbz",
     "forbz.glow",
     {"market", "money"},
     WHITE,
     NAVY,
     NAVY,
     "Business, money and the music industry",
     {"BUSINESS", "MONEY", "MARKETS", "LISTS"},
     {"Bartholomew Ledgerwood", "Imogen Farthingale", "Percival Tuppenhall"}}};

std::string plain(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); i++)
        if (std::isalnum(uint8_t(text[i]))) result += char(std::tolower(uint8_t(text[i])));
    return result;
}

const NewsSite& forKind(std::string_view kind) {
    for (const NewsSite& site : LIST)
        if (std::ranges::find(site.kinds, kind) != site.kinds.end()) return site;
    return LIST[1];
}

const NewsSite* get(std::string_view key) {
    auto found = std::ranges::find(LIST, key, &NewsSite::key);
    return found == LIST.end() ? nullptr : &*found;
}

const NewsSite* find(std::string_view typed) {
    constexpr size_t BEGINNING = 5; // letters that suffice
    std::string text = plain(typed);
    if (text.empty()) return nullptr;
    for (const NewsSite& site : LIST) {
        std::string name = plain(site.name), domain = plain(site.domain);
        if (text == name || text == domain || text == site.key) return &site;
        if (text.size() >= BEGINNING && (name.starts_with(text) || domain.starts_with(text))) return &site;
    }
    return nullptr;
}

static std::string sentence(std::string headline) {
    headline += '.';
    if (headline.ends_with("..")) headline.pop_back();
    if (headline.ends_with("!.")) headline.pop_back();
    return headline;
}

static std::string slugOf(const std::string& headline) {
    constexpr size_t LONGEST = 40; // characters
    std::string slug, small = utf8::lower(headline.empty() ? "story" : headline);
    bool blank = false;
    for (char c : small) {
        bool letter = std::isalnum(uint8_t(c)) || (c & 0x80);
        if (std::isspace(uint8_t(c))) blank = true;
        if (!letter) continue;
        if (blank) slug += '-';
        blank = false;
        slug += c;
    }
    return utf8::cut(slug, LONGEST);
}

Article article(const Story& story) {
    Article result{.site = &forKind(story.kind)};
    int64_t id = story.id;
    result.writer = result.site->writers[size_t(id) % result.site->writers.size()];
    result.slug = slugOf(story.headline);
    result.paragraphs.push_back(sentence(i18n::tr(story.headline)));

    int64_t state = id % 2147483647;
    auto draw = [&](const auto& list, auto there) {
        size_t count = size_t(std::ranges::count_if(list, there));
        state = (state * 1103515245 + 12345) % 2147483648;
        return size_t(state / 65536) % count;
    };
    auto found = std::ranges::find(texts::KINDS, story.kind, &texts::Kind::name);
    const texts::Kind& kind = found == texts::KINDS.end() ? texts::KINDS[0] : *found;
    auto written = [](const char* text) { return text != nullptr; };
    size_t first = size_t(std::ranges::count_if(kind.groups[0], written));
    result.paragraphs.push_back(kind.groups[0][size_t(id + 2) % first]);
    result.paragraphs.push_back(kind.groups[1][draw(kind.groups[1], written)]);
    const texts::Quote& quote =
        kind.quotes[draw(kind.quotes, [](const auto& each) { return each.text != nullptr; })];
    result.paragraphs.push_back(strings::SAID(i18n::tr(quote.text), i18n::tr(quote.speaker)));
    result.paragraphs.push_back(kind.groups[2][draw(kind.groups[2], written)]);
    return result;
}

SiteSection section(const NewsSite& site, std::string_view title) {
    struct Special {
        std::string_view site, title;
        SiteSection section;
    };
    static const std::vector<Special> SPECIAL = {
        {"billbored", "CHARTS", {Page::CHARTS, {}}},
        {"billbored", "MUSIC", {Page::STORIES, {"chart", "release", "trend"}}},
        {"billbored", "AWARDS", {Page::AWARDS, {}}},
        {"rollingrock", "MUSIC", {Page::STORIES, {"trend", "goal", "release", "artist", "band", "tour"}}},
        {"rollingrock", "CULTURE", {Page::STORIES, {"trend", "life", "era"}}},
        {"pitchfolk", "NEWS", {Page::STORIES, {"release", "chart"}}},
        {"pitchfolk", "REVIEWS", {Page::REVIEWS, {}}},
        {"pitchfolk", "BEST NEW MUSIC", {Page::BEST_NEW_MUSIC, {}}},
        {"tmzee", "PHOTOS", {Page::PHOTOS, {}}},
        {"tmzee", "HIP HOP", {Page::STORIES, {"beef", "scandal", "release", "rival"}}},
        {"peoples", "CELEBRITY", {Page::STORIES, {"life", "scandal", "relationship"}}},
        {"peoples", "HUMAN INTEREST", {Page::STORIES, {"life", "health"}}},
        {"forbz", "BUSINESS", {Page::STORIES, {"market", "money"}}},
        {"forbz", "MONEY", {Page::STORIES, {"money"}}},
        {"forbz", "MARKETS", {Page::STORIES, {"market"}}}};
    for (const Special& special : SPECIAL)
        if (special.site == site.key && special.title == title) return special.section;
    SiteSection own{.kinds = site.kinds};
    std::ranges::sort(own.kinds);
    return own;
}

} // namespace game::news::sites
