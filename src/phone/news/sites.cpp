#include "phone/news/sites.h"

#include "career/record.h"
#include "core/db/connection.h"
#include "engine/base/utf8.h"
#include "music/scene/schema.h"
#include "phone/news/strings.h"
#include "phone/news/texts.h"
#include "world/band/store.h"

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
     {"trend", "goal", "artist", "farewell", "film", "band", "tour", "era"},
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
     {"scandal", "court", "beef", "rival"},
     WHITE,
     ALARM,
     ALARM,
     "Celebrity gossip and entertainment news",
     {"HOME", "PHOTOS", "VIDEOS", "HIP HOP", "SPORTS"},
     {"TMZee Staff", "TMZee Staff", "the TMZee Hip Hop desk"}},
    {"peoples",
     "People's Weekly",
     "peoplesweekly.glow",
     {"life", "relationship", "health", "wedding", "birth", "death"},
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

// A place in quotes is the title's, any other one the name's.
static bool forTitle(std::string_view text, size_t place) { return place > 0 && text[place - 1] == '"'; }

static bool fits(std::string_view text, const Subject& subject) {
    for (size_t at = text.find('#'); at != text.npos; at = text.find('#', at + 1))
        if ((forTitle(text, at) ? subject.title : subject.name).empty()) return false;
    return true;
}

static std::string filled(const std::string& text, const Subject& subject) {
    std::vector<i18n::Value> values;
    for (size_t at = text.find('#'); at != text.npos; at = text.find('#', at + 1))
        values.emplace_back(forTitle(text, at) ? subject.title : subject.name);
    return i18n::fill(i18n::tr(text), values);
}

static const texts::Kind& textsOf(std::string_view kind) {
    if (kind == "court") kind = "scandal"; // the same reporters wait at that door
    auto found = std::ranges::find(texts::KINDS, kind, &texts::Kind::name);
    return found == texts::KINDS.end() ? texts::KINDS[0] : *found;
}

Subject research(db::Connection& db, int who, const Story& story) {
    Subject subject;
    constexpr int64_t SCENE = scene::schema::NPC_OFFSET;
    constexpr std::string_view PERSONAL[] = {"wedding", "birth", "death", "relationship", "life", "health", "film"};
    auto ref = db.row<int64_t>("SELECT ref FROM news WHERE who = ? AND id = ?", who, story.id).value_or(0);
    std::string player = career::record(db, who).name;
    if (utf8::lower(story.headline).find(utf8::lower(player)) != std::string::npos)
        subject.name = std::ranges::count(PERSONAL, story.kind) ? band::store::person(db, who) : player;
    else if ((story.kind == "chart" || story.kind == "release") && ref >= SCENE)
        subject.name =
            db.value<std::string>("SELECT name FROM npc_artist WHERE id = (SELECT artist FROM npc_songs WHERE "
                                  "who = ? AND id = ?)",
                                  who, ref - SCENE);
    else if (story.kind == "world" && ref > 0)
        subject.name = db.value<std::string>("SELECT name FROM world_artist WHERE who = ? AND id = ?", who, ref);
    size_t from = story.headline.find('"'), to = story.headline.rfind('"');
    if (from < to) subject.title = story.headline.substr(from + 1, to - from - 1);
    // All of a year are kept as long as one of them. What has no texts of its own shares the first kind's turns.
    const std::string_view texts = textsOf(story.kind).name;
    subject.number = int(
        std::ranges::count_if(db.rows<std::string>("SELECT kind FROM news WHERE who = ? AND year = ? AND id <= ?",
                                                   who, story.year, story.id),
                              [&](const std::string& kind) { return textsOf(kind).name == texts; }));
    return subject;
}

Article article(const Story& story, const Subject& subject) {
    Article result{.site = &forKind(story.kind)};
    int64_t id = story.id;
    result.writer = result.site->writers[size_t(id) % result.site->writers.size()];
    result.slug = slugOf(story.headline);
    result.paragraphs.push_back(sentence(i18n::tr(story.headline)));

    // A contract or a decision has no title, and isn't reviewed like a record.
    const texts::Kind& kind = textsOf(story.kind == "release" && subject.title.empty() ? "goal" : story.kind);
    // Nothing comes again before all has been said, and then beside something else.
    auto turn = size_t(subject.number > 0 ? subject.number - 1 : id);
    auto next = [&](const auto& list, size_t place, auto fits) {
        std::vector<const std::decay_t<decltype(list[0])>*> all;
        for (const auto& each : list)
            if (fits(each)) all.push_back(&each);
        size_t january = size_t(story.year) * (place + 7); // doesn't begin like the last one
        return *all[(turn + turn / all.size() * place + january) % all.size()];
    };
    auto paragraph = [&](size_t group) {
        const char* text =
            next(kind.groups[group], group, [&](const char* text) { return text && fits(text, subject); });
        result.paragraphs.push_back(filled(text, subject));
    };
    paragraph(0);
    paragraph(1);
    const texts::Quote& quote = next(kind.quotes, 3, [](const texts::Quote& each) { return each.text != nullptr; });
    result.paragraphs.push_back(strings::SAID(i18n::tr(quote.text), i18n::tr(quote.speaker)));
    paragraph(2);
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
        {"rollingrock",
         "MUSIC",
         {Page::STORIES, {"trend", "goal", "release", "artist", "farewell", "band", "tour"}}},
        {"rollingrock", "TV & MOVIES", {Page::STORIES, {"film"}}},
        {"rollingrock", "CULTURE", {Page::STORIES, {"trend", "life", "era"}}},
        {"pitchfolk", "NEWS", {Page::STORIES, {"release", "chart"}}},
        {"pitchfolk", "REVIEWS", {Page::REVIEWS, {}}},
        {"pitchfolk", "BEST NEW MUSIC", {Page::BEST_NEW_MUSIC, {}}},
        {"tmzee", "PHOTOS", {Page::PHOTOS, {}}},
        {"tmzee", "HIP HOP", {Page::STORIES, {"beef", "scandal", "release", "rival"}}},
        {"peoples", "CELEBRITY", {Page::STORIES, {"life", "scandal", "relationship", "wedding", "birth", "death"}}},
        {"peoples", "HUMAN INTEREST", {Page::STORIES, {"life", "health", "birth"}}},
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
