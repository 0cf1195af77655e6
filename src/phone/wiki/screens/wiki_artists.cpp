// All articles on the scene's artists, from A to Z or by a search, and the way to write another one.
#include "career/era.h"
#include "engine/base/utf8.h"
#include "engine/text.h"
#include "music/artist/look.h"
#include "music/artist/newcomers.h"
#include "music/artist/schema.h"
#include "music/artist/store.h"
#include "phone/wiki/strings.h"
#include "ui/scene.h"

namespace game::wiki {

namespace {

namespace look = artist::look;
namespace newcomers = artist::newcomers;
using artist::store::Artist;

class Directory : public Scene {
    Params own; // to come back to this view
    std::string search;
    Ref<ScrollView> list;
    Ref<engine::TextField> field;

    void create(const Params& params) override {
        own = {{"q", params["q"]}, {"from", params["from"]}, {"fromParams", params["fromParams"]}};
        search = params["q"].text();
        look::page(view());
        double top =
            look::topBar(view(), [this] { leaveTo(own["from"].text("wiki"), own["fromParams"].record()); });
        ui::theme::ScreenRect screen = ui::theme::screen();
        Ref<Group> head = view().add<Group>();
        head->x = screen.left;
        head->y = top + 10;
        look::Field input =
            look::field(head, 0, screen.width,
                        {.placeholder = era::store::isAnalog(db(), who()) ? "Search" : "Search the wiki",
                         .text = search,
                         .size = 15,
                         .noEmoji = true});
        field = input.input;
        field->onSubmitted = [this] {
            own.set("q", field->text());
            leaveTo(name(), own);
        };
        std::vector<Artist> artists;
        double y = 0, width = 0;
        list = look::scroll(view(), top + 10 + input.bottom - 8, [&](Group& content, double across) {
            width = across;
            artists = artist::store::directory(db(), who(), search);
            return y = start(content, width, artists.size());
        });
        if (!artists.empty()) index(std::move(artists), y, width);
        if (double place = params["place"].number(); place > 0) list->scrollTo(place);
        functions::mask(view());
    }

    double start(Group& content, double width, size_t found) {
        double y;
        if (search.empty()) {
            y = look::title(content, 0, width, "Artists", "Every act on the scene");
            y = look::paragraph(
                content, y, width,
                "Know an act that is missing? Write its article and it joins the scene with a debut "
                "single.",
                {.color = look::MUTED});
            y = writeOne(content, y, width, {});
            y = newest(content, y, width);
            y = look::section(content, y, width, "All artists");
        } else {
            y = look::title(content, 0, width, "Search results", i18n::format("for \"#\"", search));
            y = look::section(content, y, width, std::to_string(found) + (found == 1 ? " article" : " articles"));
        }
        if (found > 0) return y;
        y = look::paragraph(content, y, width, "There is no article with that name. You can create it.",
                            {.color = look::MUTED});
        return writeOne(content, y, width, search);
    }

    double writeOne(Group& content, double y, double width, const std::string& called) {
        Params params{{"from", own["from"]}, {"fromParams", own["fromParams"]}};
        if (!called.empty()) params.set("name", called);
        return look::button(content, y, width, "Create article", [this, params] { leaveTo("wiki_new", params); });
    }

    look::Handler article(int64_t id) {
        return [this, id] {
            own.set("place", list->position());
            leaveTo("artist_profile", {{"id", id}, {"from", name()}, {"fromParams", own}});
        };
    }

    double newest(Group& content, double y, double width) {
        std::vector<newcomers::Origin> origins = newcomers::origins(db(), who(), 6);
        if (origins.empty()) return y;
        y = look::section(content, y, width, "New on the scene");
        for (const newcomers::Origin& origin : origins) {
            look::link(content, origin.name, look::MARGIN, y, article(origin.artist));
            const strings::Text& came = origin.kind == "player"       ? strings::INTRODUCED
                                        : origin.kind == "soundcrowd" ? strings::FOUND
                                                                      : strings::DEBUTED;
            y = look::paragraph(content, y + 19, width, origin.genre + " · " + came(origin.year),
                                {.size = 12, .color = look::MUTED});
        }
        return y;
    }

    // Only what is near the window is drawn: hundreds of names.
    void index(std::vector<Artist> artists, double y, double width) {
        constexpr double LINE = 28, HEADING = 32;
        std::vector<double> places{y};
        std::vector<std::string> headings;
        std::string last;
        for (const Artist& artist : artists) {
            std::string first = engine::utf8::upper(engine::utf8::cut(artist.name, 1));
            bool heads = search.empty() && first != last;
            headings.push_back(heads ? first : "");
            last = first;
            places.push_back(places.back() + LINE + (heads ? HEADING : 0));
        }
        list->rows(std::move(places), [=, this, artists = std::move(artists),
                                       headings = std::move(headings)](Group& row, size_t i) {
            double y = 0;
            if (!headings[i].empty()) {
                ui::kit::label(row, "", look::MARGIN, 5, {.font = look::SERIF, .size = 18, .color = look::INK})
                    ->text = headings[i];
                y = HEADING;
            }
            look::link(row, artists[i].name, look::MARGIN + 12, y + 4, article(artists[i].id));
            ui::kit::label(row, artists[i].genre, width - look::MARGIN, y + 5,
                           {.size = 12, .color = look::MUTED, .anchorX = 1});
        });
    }
};

const scenes::Entry<Directory> entry("wiki_artists");

} // namespace
} // namespace game::wiki
