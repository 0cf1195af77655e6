// The browser on the phone: a home page, the results of a search, and pages that lie on each other. What draws a
// page gets the browser and calls it back.
#pragma once

#include "career/record.h"
#include "phone/goggle/look.h"
#include "phone/goggle/store.h"
#include "phone/news/sites.h"
#include "ui/pages.h"
#include "ui/scene.h"
#include "ui/sheet.h"

#include <memory>
#include <optional>
#include <set>

namespace game::goggle {

struct BrowserPage {
    enum Kind { ACCOUNT, REPUTATION, PROMOTE, TRENDS, ARTICLE, SITE, SECTION, REVIEW, WEB } kind = ARTICLE;
    std::string site;   // key of the paper or web site
    std::string view;   // the section's title; of a web site its board, tab or inner page
    int64_t id = 0;     // of the news, song, album or artist
    bool mine = false;  // the song or album is the player's
    std::string thread; // of the forum

    // What the player has chosen on it.
    int tier = 2, weeks = 4, range = 12;
    std::vector<store::Name> compare;
};

class Browser : public Scene {
public:
    enum class Tab { ALL, NEWS, TRENDS };

    void create(const Params&) override;

    void openPage(BrowserPage);
    void closePage();
    void closePages(); // back to the results, or home
    void render();     // in its place, after a tap that changed something
    void turn(Tab);    // of the results
    void runSearch(const std::string& text);
    void openBookmark(const store::Bookmark&);
    void openArtist(int64_t id, bool world = false); // in the encyclopedia
    void leaveToPhone();

    void say(const std::string& text, ui::kit::Kind kind = ui::kit::Kind::INFO);
    void say(const Outcome&);
    std::string picture() const; // the player's, in this app
    std::string playerName() const { return me.name.empty() ? "You" : me.name; }

    // Draws the field to search with; answers its bottom. Suggestions lie over what `page` holds below it.
    double searchPill(Group& page, double x, double y, double w, const std::string& text);

    career::Record me; // as the browser was opened
    std::string query; // empty: the home page shows
    Tab tab = Tab::ALL;
    std::set<std::string> asked, votes, notes; // open questions and notes, and the forum's votes of this visit

private:
    void listen();
    void lens();
    struct Row {
        std::string label;
        ui::kit::Handler onTap;
    };
    ui::sheet::Sheet sheet(const std::string& title, const std::string& text, const std::vector<Row>& rows);

    std::optional<ui::Pages> stack;
    bool based = false; // the results or the home page lie below all others
    std::string fromApp;
};

// The faces of the browser; each fills a layer over the whole screen.
namespace home {
void draw(Browser&, Group& layer);
}
namespace results {
void draw(Browser&, Group& layer);
}
namespace pages {
void account(Browser&, Group& layer);
void reputation(Browser&, Group& layer);
void promote(Browser&, Group& layer, BrowserPage&);
void trends(Browser&, Group& layer, BrowserPage&);
std::string word(int score); // for a reputation
std::string signedScore(int score);
} // namespace pages
namespace frame {
bool draw(Browser&, Group& layer, const BrowserPage&); // false: what it shows is gone
// A list of stories, the newest first, without one of them.
double stories(Browser&, Group& content, double y, double width, const news::sites::NewsSite&, const char* heading,
               int most, int64_t except);
std::optional<news::sites::Story> story(Browser&, int64_t id);
std::vector<news::sites::Story> newestOf(Browser&, const std::vector<std::string_view>& kinds, int most);
} // namespace frame

} // namespace game::goggle
