// The encyclopedia's article on the player.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "music/artist/look.h"
#include "phone/wiki/article.h"
#include "phone/wiki/strings.h"
#include "ui/avatar.h"
#include "ui/photo.h"
#include "ui/scene.h"

namespace game::wiki {

namespace {

namespace look = artist::look;
using look::Item;

class Wiki : public Scene {
    article::Facts facts;

    look::Handler other(const std::string& scene) {
        return [this, scene] { leaveTo(scene, {{"from", name()}}); };
    }

    void create(const Params&) override {
        facts = article::facts(db(), who());
        look::page(view());
        double top = look::topBar(
            view(), [this] { leaveTo("actions"); }, other("wiki_artists"));
        look::scroll(view(), top, [&](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        double y = look::title(content, 0, width, i18n::named(facts.me.name));
        y = summary(content, y, width);
        y = career(content, look::section(content, y, width, "Music career"), width);
        y = look::subsection(content, look::section(content, y, width, "Personal life"), width,
                             facts.leader.empty() ? "FAMILY" : i18n::named(facts.leader));
        std::vector<std::vector<Item>> rows;
        for (auto& [label, value] : article::family(facts.family)) rows.push_back({{label, {}}, {value, {}}});
        y = look::table(content, y, width, {"", ""}, rows, {0.42, 0.58});
        y = look::links(content, look::section(content, y, width, "See also"), width,
                        {{"Other artists", other("wiki_artists")}, {"Create an article", other("wiki_new")}}, {},
                        "  ·  ");
        std::vector<Item> categories;
        for (std::string& category : article::categories(facts)) categories.push_back({std::move(category), {}});
        return look::categories(content, y + 6, width, categories);
    }

    double summary(Group& content, double y, double width) {
        const std::string me = i18n::named(facts.me.name);
        look::Infobox box{.title = me,
                          .picture = engine::PictureFill{.file = ui::avatar::photo(db(), who())},
                          .caption = facts.died ? me : std::string(strings::IN_YEAR(me, facts.me.year)),
                          .band = "Background information"};
        for (const char* app : {"ig", "soundify", "twitter"})
            if (std::string file = app + std::to_string(who()) + ".jpg"; ui::photo::exists(file)) {
                box.picture = ui::photo::paint(file);
                break;
            }
        for (auto& [label, value] : article::background(facts)) box.rows.push_back({label, value, {}});
        y = look::infobox(content, y, width, box);
        return look::paragraph(content, y, width, article::lead(facts));
    }

    double career(Group& content, double y, double width) {
        for (auto [title, scene] : {std::pair("Contracts", "wiki_cont"), std::pair("Awards", "wiki_awards"),
                                    std::pair("Tours", "wiki_tours")}) {
            y = look::subsection(content, y, width, title);
            double lead =
                ui::kit::label(content, "Main article:", look::MARGIN, y, {.size = 13.5, .color = look::MUTED})
                    ->width();
            look::link(content, "Full list", look::MARGIN + lead + 5, y, [this, scene] { leaveTo(scene); },
                       {.size = 13.5});
            y += 28;
        }
        return y;
    }
};

const scenes::Entry<Wiki> entry("wiki");

} // namespace
} // namespace game::wiki
