// X: what is talked about, whom one could follow, and a search through both.
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/x/strings.h"
#include "phone/x/view.h"
#include "ui/appkit.h"
#include "ui/icons.h"

namespace game::x {

using namespace game::ui;
using kit::label;
namespace font = theme::font;

namespace {

class Explore : public Screen {
    void draw(const Params& params) override {
        constexpr double GAP = 6;
        theme::ScreenRect screen = theme::screen();
        std::string query = params["q"].text();
        double top = screen.top + GAP;
        appkit::searchField(view(), screen.left + view::MARGIN, top, screen.width - 2 * view::MARGIN,
                            {.placeholder = "Search",
                             .text = query,
                             .ground = {0.13, 0.14, 0.16},
                             .muted = view::MUTED,
                             .onSubmit = [this](const std::string& text) { look(text); }});
        top += appkit::SEARCH_HEIGHT + GAP;
        view::line(view(), top, screen.width, screen.left);
        Ref<ScrollView> list = this->list(top + 1);
        Group& content = list->content();
        double width = list->width();
        if (query.empty())
            suggestions(content, trends(content, width), width);
        else
            results(*list, query);
        nav("explore");
    }

    void look(const std::string& text) {
        engine::after(1, [this, text] { turnTo({{"q", text}}); });
    }

    double heading(Group& content, double y, const std::string& text) {
        label(content, text, view::MARGIN, y + 26, {.font = font::black, .size = 19, .anchorY = 0.5});
        return y + 48;
    }

    double trends(Group& content, double width) {
        constexpr size_t LISTED = 8;
        constexpr double HEIGHT = 66, SMALLEST = 10;
        constexpr int COUNTED = 5; // nobody believes in a trend of one post
        double y = heading(content, 0, strings::TRENDS);
        std::vector<store::Trend> topics = store::trends(db(), who());
        if (topics.size() > LISTED) topics.resize(LISTED);
        for (size_t i = 0; i < topics.size(); i++, y += HEIGHT) {
            const store::Trend& trend = topics[i];
            Ref<Group> row = content.add<Group>();
            row->y = y;
            kit::tapArea(
                row, 0, 0, width, HEIGHT,
                [this, topic = trend.topic] {
                    // What was cut off a headline isn't part of it.
                    size_t from = topic.starts_with('#'),
                           end = topic.ends_with("...") ? topic.size() - 3 : topic.size();
                    look(topic.substr(from, end - from));
                },
                row);
            label(row, std::to_string(i + 1) + " · Trending", view::MARGIN, 14,
                  {.size = 13, .color = view::MUTED, .anchorY = 0.5});
            Ref<Label> topic = label(row, "", view::MARGIN, 33, {.font = font::bold, .size = 16, .anchorY = 0.5});
            topic->text = trend.topic;
            engine::fitText(topic, {.width = width - 60, .smallest = SMALLEST, .step = 0.5, .ending = "…"});
            label(row, trend.posts < COUNTED ? "Trending in music" : view::count(trend.posts) + " posts",
                  view::MARGIN, 52, {.size = 13, .color = view::MUTED, .anchorY = 0.5});
            icons::draw(row, "more", width - view::MARGIN - 8, 14, 16, view::MUTED);
        }
        return y;
    }

    void suggestions(Group& content, double y, double width) {
        view::line(content, y, width);
        y = heading(content, y, strings::WHO_TO_FOLLOW);
        for (const store::Account& person : store::suggestions(db(), who())) y = account(content, y, width, person);
    }

    double account(Group& content, double y, double width, const store::Account& person) {
        Ref<Group> row = content.add<Group>();
        row->y = y;
        view::account(
            row, width,
            {.account = person, .onTap = [this, id = person.id] { openProfile(id); }, .pill = followPill(person)});
        return y + view::ACCOUNT;
    }

    void results(ScrollView& list, const std::string& query) {
        store::Found found = store::search(db(), who(), query);
        double y = 0, width = list.width();
        if (found.accounts.empty() && found.tweets.empty()) {
            view::nothing(list.content(), y, width, i18n::format("No results for \"#\"", query));
            return;
        }
        for (const store::Account& person : found.accounts) y = account(list.content(), y, width, person);
        std::vector<view::Card> cards;
        for (const store::Item& item : found.tweets) {
            cards.push_back(card(item));
            cards.back().onOpen = [this, id = item.account] { openProfile(id); };
        }
        view::posts(list, y, std::move(cards));
    }
};

const scenes::Entry<Explore> entry("x_explore");

} // namespace
} // namespace game::x
