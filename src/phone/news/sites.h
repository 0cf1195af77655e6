// The six papers of this world. Each covers some kinds of news; from one row of the news they make an article, the
// same one at every visit.
//
//     for (const std::string& paragraph : sites::article(story).paragraphs) ...
#pragma once

#include "core/i18n/i18n.h"
#include "ui/theme.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::news::sites {

struct NewsSite {
    std::string_view key, name, domain;
    std::vector<std::string_view> kinds; // of news that it covers
    Color ink, paper, accent;            // of its masthead, and of its own marks
    std::string_view tagline;
    std::vector<i18n::TextOf<"section of a paper">> sections;
    std::vector<std::string_view> writers;
};
extern const std::vector<NewsSite> LIST;

const NewsSite& forKind(std::string_view kind);
const NewsSite* find(std::string_view typed); // by name, address or their beginning; nullptr for none
const NewsSite* get(std::string_view key);

struct Story { // a row of the news
    int64_t id = 0;
    int year = 0, week = 0;
    std::string kind, headline;
};
struct Subject {             // what its article can speak of
    std::string name, title; // of whom, and of which song or album
    int number = 0;          // of the year's stories of this kind, from 1
};
Subject research(db::Connection&, int who, const Story&);
struct Article {
    const NewsSite* site = nullptr;
    std::string writer;
    std::vector<std::string> paragraphs; // the headline as a sentence comes first
    std::string slug;                    // of its address
};
Article article(const Story&, const Subject& = {});

// What a section lists: a page of its own, or the stories of some kinds.
enum class Page { STORIES, CHARTS, AWARDS, REVIEWS, BEST_NEW_MUSIC, PHOTOS };
struct SiteSection {
    Page page = Page::STORIES;
    std::vector<std::string_view> kinds;
};
SiteSection section(const NewsSite&, std::string_view title);

std::string plain(std::string_view text); // in small letters, without all that is neither letter nor digit

} // namespace game::news::sites
