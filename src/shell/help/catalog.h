// What the help pages and the credits tell.
#pragma once

#include "ui/page.h"

#include <string>
#include <vector>

namespace game::help::catalog {

struct Section {
    std::string heading;
    std::vector<std::string> lines;
    bool dock = false; // shows which sign of the dock has which name
};

struct GuideTopic {
    std::string key, title, subtitle;
    Color accent = ui::page::accent::blue;
    std::string icon; // picture file
    std::vector<Section> sections;
};
const std::vector<GuideTopic>& guide(); // the first one stands for what is new

struct Change {
    std::string name, words;
};
// What changed in one area of the game: each item with a sentence or two.
struct WhatsNewArea {
    std::string key; // of the topic that explains it, or none
    std::string title, tagline;
    Color accent;
    std::string picture;
    std::vector<Change> items;
};
const std::vector<WhatsNewArea>& areas(); // of this version

struct EarlierRelease {
    std::string version, name;
    std::vector<WhatsNewArea> areas;
};
const std::vector<EarlierRelease>& earlier(); // the newest first

// ---- the older pages

struct Tab {
    std::string label, scene;
    std::string icon() const { return "images/" + scene + ".png"; }
};
const std::vector<Tab>& tabs(); // of the dock

struct Question {
    std::string question, title, answer;
};
const std::vector<Question>& questions(); // each belongs to the tab in its place

// ---- credits

struct Credit {
    std::string role, name, handle;
};
struct Credits {
    std::string header;
    std::vector<Credit> rows;
};
const std::vector<Credits>& credits();

} // namespace game::help::catalog
