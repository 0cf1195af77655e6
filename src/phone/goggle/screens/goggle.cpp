// GOGGLE: the phone's browser and search engine over this career. Parameters: `q` shows the results of a search,
// `article` a story of the news; `from` is the app that the story's page leads back to.
#include "engine/shapes.h"
#include "engine/touch.h"
#include "phone/goggle/browser.h"

#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/app.h"
#include "engine/base/utf8.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/widgets.h"
#include "phone/goggle/cards.h"
#include "ui/icons.h"
#include "ui/ios/list.h"

#include <algorithm>

namespace game::goggle {

namespace kit = ui::kit;

void Browser::create(const Params& params) {
    me = career::record(db(), who());
    look::era = model::era(me.year);
    query = params["q"].text();
    engine::Box all = engine::app::screen();
    kit::rect(view(), all.x, all.y, all.width, all.height, look::PAGE);
    stack.emplace(view());
    int64_t article = params["article"].whole();
    if (article) fromApp = params["from"].text();
    BrowserPage page{.id = article};
    if (article && frame::story(*this, article))
        stack->start([this, page](Group& layer) { return frame::draw(*this, layer, page); });
    else
        closePages();
    ui::ios::homeIndicator(
        view(), [this] { leaveToPhone(); }, false);
    functions::mask(view());
}

// ---- pages

void Browser::closePages() {
    based = true;
    stack->start([this](Group& layer) {
        query.empty() ? home::draw(*this, layer) : results::draw(*this, layer);
        return true;
    });
}

void Browser::openPage(BrowserPage page) {
    // What the player chooses on a page stays with it, also below other pages.
    auto record = std::make_shared<BrowserPage>(std::move(page));
    stack->push(
        [this, record](Group& layer) {
            switch (record->kind) {
            case BrowserPage::ACCOUNT: pages::account(*this, layer); return true;
            case BrowserPage::REPUTATION: pages::reputation(*this, layer); return true;
            case BrowserPage::PROMOTE: pages::promote(*this, layer, *record); return true;
            case BrowserPage::TRENDS: pages::trends(*this, layer, *record); return true;
            default: return frame::draw(*this, layer, *record);
            }
        },
        ui::Pages::Way::FADE);
}

void Browser::closePage() {
    bool last = stack->depth() <= (based ? 2 : 1);
    if (last && !fromApp.empty()) return leaveTo(fromApp);
    if (stack->depth() > 1)
        stack->pop();
    else
        closePages();
}

void Browser::render() { stack->redraw(); }

void Browser::turn(Tab to) {
    tab = to;
    closePages();
}

void Browser::openBookmark(const store::Bookmark& bookmark) {
    if (bookmark.kind == "site") {
        if (const auto* site = news::sites::find(bookmark.title))
            openPage({.kind = BrowserPage::SITE, .site = std::string(site->key)});
    } else if (bookmark.kind == "web") {
        if (const auto* site = webdata::find(bookmark.title))
            openPage({.kind = BrowserPage::WEB, .site = std::string(site->key)});
    } else if (frame::story(*this, bookmark.ref)) {
        openPage({.id = bookmark.ref});
    } else {
        say("This story is no longer online.", kit::Kind::BAD);
    }
}

void Browser::openArtist(int64_t id, bool world) {
    Params params{{"id", id}, {"from", "goggle"}, {"fromParams", Params{{"q", query}}}};
    if (world) params.set("world", true);
    leaveTo("artist_profile", params);
}

void Browser::leaveToPhone() { leaveTo("socialmedia"); }

void Browser::say(const std::string& text, kit::Kind kind) { kit::toast(view(), text, kind); }
void Browser::say(const Outcome& outcome) { say(outcome.message, outcome ? kit::Kind::GOOD : kit::Kind::BAD); }

std::string Browser::picture() const { return "goggle" + std::to_string(who()) + ".jpg"; }

// ---- searching

void Browser::runSearch(const std::string& text) {
    query = engine::utf8::trim(text);
    tab = Tab::ALL;
    asked.clear();
    store::remember(db(), who(), query);
    closePages();
}

double Browser::searchPill(Group& page, double x, double y, double w, const std::string& text) {
    constexpr double HEIGHT = 46, ROW = 44, BUTTON = 40, LEFT = 44;
    double middle = y + HEIGHT / 2;
    Ref<Rect> ground = kit::rect(page, x, y, w, HEIGHT, look::FIELD, look::isPlain() ? 3 : HEIGHT / 2);
    ui::icons::draw(page, "search", x + 24, middle, 18, look::GREY);
    double room = w - LEFT - 2 * BUTTON - 8,
           length = engine::measure(text, {.font = look::regular(), .size = 16}).width;
    Ref<engine::TextField> field =
        page.add<engine::TextField>(room, HEIGHT,
                                    engine::FieldOptions{.placeholder = "Search",
                                                         .text = text,
                                                         .font = look::regular(),
                                                         .size = 16 * std::clamp(room / (length + 4), 0.7, 1.0),
                                                         .color = look::INK,
                                                         .most = 60});
    field->anchorX = 0;
    field->anchorY = 0;
    field->x = x + LEFT;
    field->y = y;
    ground->onTap([field](const engine::Tap&) {
        if (field) field->focus();
        return true;
    });
    auto glyph = [&](const char* icon, double right, void (Browser::*act)()) {
        Ref<Image> image = ui::icons::draw(page, icon, x + w - right, middle, 20, look::BLUE);
        Ref<Rect> area = kit::tapArea(
            page, x + w - right - BUTTON / 2, y, BUTTON, HEIGHT, [this, act] { (this->*act)(); }, image);
        area->name = icon;
    };
    glyph("mic", 66, &Browser::listen);
    glyph("camera", 28, &Browser::lens);

    Ref<Group> layer = page;
    auto list = std::make_shared<Ref<Group>>();
    field->onChanged = [=, this](const std::string& typed) {
        if (*list) (*list)->remove();
        std::vector<model::Suggestion> found = store::suggest(db(), who(), typed);
        if (found.empty()) return;
        *list = layer->add<Group>();
        Group& box = **list;
        Ref<Rect> card = kit::rect(box, x, y + HEIGHT + 6, w, ROW * double(found.size()), look::CARD, 14);
        card->stroke = engine::Stroke{.paint = look::LINE, .width = 1};
        for (size_t i = 0; i < found.size(); i++) {
            double at = y + HEIGHT + 6 + ROW * double(i);
            ui::icons::draw(box, "search", x + 24, at + ROW / 2, 15, look::GREY);
            look::text(box, found[i].text, x + LEFT, at + ROW / 2,
                       {.size = 15, .fit = w - LEFT - 16, .anchorY = 0.5, .name = true});
            look::hit(box, x, at, w, ROW, [this, text = found[i].text] { runSearch(text); });
        }
    };
    field->onSubmitted = [this, field] {
        if (field) runSearch(std::string(field->text()));
    };
    return y + HEIGHT;
}

ui::sheet::Sheet Browser::sheet(const std::string& title, const std::string& text, const std::vector<Row>& rows) {
    constexpr double TOP = 28, ROW = 54, BOTTOM = 34;
    ui::theme::ScreenRect screen = ui::theme::screen();
    double width = screen.width - 48;
    engine::Size words = engine::measure(i18n::tr(text), {.font = look::regular(), .size = 14, .wrap = width});
    double head = TOP + 30 + words.height + 18;
    ui::sheet::Sheet sheet = ui::sheet::open(view(), head + ROW * double(rows.size()) + BOTTOM, look::CARD);
    sheet.veil->fill = engine::BLACK.withAlpha(0.45);
    Group& panel = sheet.panel;
    kit::label(panel, title, screen.centerX, TOP,
               {.font = look::semi(), .size = 19, .color = look::INK, .anchorX = 0.5});
    kit::label(panel, text, screen.centerX, TOP + 30,
               {.font = look::regular(),
                .size = 14,
                .color = look::GREY,
                .width = width,
                .align = engine::Align::CENTER,
                .anchorX = 0.5});
    for (size_t i = 0; i < rows.size(); i++) {
        double y = head + ROW * double(i);
        kit::rect(panel, screen.left, y, screen.width, 1, look::LINE);
        look::text(panel, rows[i].label, screen.centerX, y + ROW / 2,
                   {.size = 16, .color = look::LINK, .fit = width, .anchorX = 0.5, .anchorY = 0.5, .name = true});
        look::hit(panel, screen.left, y, screen.width, ROW, sheet.then(rows[i].onTap));
    }
    return sheet;
}

// Hears a song that plays somewhere: one of the player's newest or of the strongest ones around.
void Browser::listen() {
    constexpr double HEARING = 1200;
    std::vector<std::string> songs = db().rows<std::string>(
        "SELECT title FROM songs WHERE who = ? AND released = 1 ORDER BY id DESC LIMIT 3", who());
    for (const store::SceneSong& song : store::sceneSongs(db(), who(), "", 2)) songs.push_back(song.title);
    ui::sheet::Sheet ears = sheet("Listening...", "Hold your phone near the music", {});
    engine::after(HEARING, [=, this] {
        if (!ears.group) return; // nobody waited for it
        ears.group->remove();
        if (songs.empty()) return say("Couldn't hear a song. Try again.", kit::Kind::BAD);
        runSearch(songs[size_t(engine::clock::seconds()) % songs.size()]);
    });
}

void Browser::lens() {
    std::vector<Row> rows;
    for (const std::string& name : db().rows<std::string>("SELECT name FROM albums WHERE who = ? AND released = 1 "
                                                          "AND id > 1 ORDER BY year DESC, id DESC LIMIT 5",
                                                          who()))
        rows.push_back({name, [this, name] { runSearch(name); }});
    if (rows.empty()) return say("Release an album and its cover can be searched.");
    sheet("Search by cover", "Pick a cover to search for", rows);
}

static const scenes::Entry<Browser> entry("goggle", "SELECT name AS q FROM data");

} // namespace game::goggle
