/*
 * Holds the fixed texts of the older help pages and the credits. Each function builds its list on
 * the first call and hands out the same one from then on, so references into it stay valid.
 */
#include "shell/help/catalog.h"

namespace game::help::catalog {

namespace accent = ui::page::accent;

const std::vector<Tab>& tabs() {
    // The picture follows the scene, not the label: MUSIC gets images/settings.png, so another
    // scene name needs another picture.
    static const std::vector<Tab> all = {{"HOME", "home"},    {"MUSIC", "settings"},   {"PROJECTS", "third"},
                                         {"MONEY", "studio"}, {"INTERNET", "actions"}, {"OPTIONS", "options"}};
    return all;
}

const std::vector<Question>& questions() {
    // Matched to tabs() by place: the album question is third, like PROJECTS. There are fewer
    // questions than tabs, so check the size before using a tab's index. By these numbers a gold
    // single takes 500,000 x 150 = 75,000,000 streams; guide() repeats them and has to agree.
    static const std::vector<Question> all = {
        {"How do I become popular?", "POPULARITY",
         "Release music that people talk about and keep doing it: more than half of your popularity is how many "
         "know "
         "you, a third is how much they talk about you now, and the rest is what the industry thinks of your "
         "work."},
        {"When does my music turn gold?", "CERTIFICATIONS",
         "At 500,000 units a single or an album turns gold, at 1,000,000 platinum and at 10,000,000 diamond; 150 "
         "streams of a single count as one unit."},
        {"How do I release an album?", "ALBUMS",
         "Open PROJECTS, record the songs, put them on an album under UNRELEASED and choose a cover, then release "
         "it "
         "when you are happy with the order."}};
    return all;
}

const std::vector<Credits>& credits() {
    // A row with two texts leaves its handle empty.
    static const std::vector<Credits> all = {
        {"PUBLISHED BY", {{"PUBLISHER", "Kelmo Games"}}},
        {"MADE BY", {{"DEVELOPER", "Kelmo Games"}, {"CHARACTER DESIGNER", "Kelmo Art Room"}}},
        {"MUSIC", {{"MUSIC PRODUCER", "Corner Store"}, {"BEATS AND TRACKS", "Lamplight Kid", "@lamplightkid"}}},
        {"THANK YOU", {{"FOR THE CONTRIBUTION TO THIS GAME", "Everyone who played it early and wrote to us"}}},
        {"FIND US", {{"WEBSITE AND SOCIAL MEDIA", "@kelmogames"}}}};
    return all;
}

} // namespace game::help::catalog
