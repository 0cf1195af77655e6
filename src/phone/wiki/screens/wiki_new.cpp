// An article on an artist that doesn't exist yet, and does from then on.
#include "career/genres.h"
#include "core/random.h"
#include "music/artist/look.h"
#include "phone/wiki/forms.h"
#include "ui/scene.h"

namespace game::wiki {

namespace {

namespace look = artist::look;
namespace newcomers = artist::newcomers;

class NewArticle : public Scene {
    Params back; // of the directory
    Ref<engine::TextField> title;
    size_t genre = 0, city = 0, label = 0; // the first city is a surprise

    void create(const Params& params) override {
        back = {{"from", params["from"]}, {"fromParams", params["fromParams"]}};
        look::page(view());
        double top = look::topBar(view(), [this] { leaveTo("wiki_artists", back); });
        look::scroll(view(), top, [&](Group& content, double width) {
            double y = look::title(content, 0, width, "Create article", "A new artist joins the scene");
            look::Field name = look::field(
                content, look::subsection(content, y, width, "Name"), width,
                {.placeholder = "Stage name", .text = params["name"].text(), .size = 15, .noEmoji = true});
            title = name.input;
            std::vector<std::string> cities = forms::texts(newcomers::PLAYER_CITIES);
            cities.insert(cities.begin(), "Surprise me");
            y = look::choices(content, name.bottom, width, "Genre", forms::texts(genres::LIST), genre,
                              [this](size_t i) { genre = i; });
            y = look::choices(content, y, width, "Hometown", cities, city, [this](size_t i) { city = i; });
            y = look::choices(content, y, width, "Label", forms::texts(newcomers::PLAYER_LABELS), label,
                              [this](size_t i) { label = i; });
            y = look::paragraph(
                content, y, width,
                "The artist starts small, with a debut single out this week. They join your address "
                "book, so you can work with them.",
                {.size = 12, .color = look::MUTED});
            return look::button(content, y, width, "Publish", [this] { publish(); });
        });
        functions::mask(view());
    }

    void publish() {
        newcomers::Checked checked = newcomers::valid(db(), who(), title->text());
        if (!checked.refusal.empty()) return forms::refuse(view(), checked.refusal);
        std::string_view home =
            city > 0 ? newcomers::PLAYER_CITIES[city - 1] : chance().pick(artist::profile_data::CITIES);
        auto power = int(chance().integer(newcomers::PLAYER_POWER.low, newcomers::PLAYER_POWER.high));
        newcomers::Created created = newcomers::create(db(), who(),
                                                       {.name = checked.name,
                                                        .genre = std::string(genres::LIST[genre]),
                                                        .power = power,
                                                        .origin = "player",
                                                        .city = std::string(home),
                                                        .label = std::string(newcomers::PLAYER_LABELS[label])});
        if (!created.refusal.empty()) return forms::refuse(view(), created.refusal);
        leaveTo("artist_profile", {{"id", created.artist}, {"from", "wiki_artists"}, {"fromParams", back}});
    }
};

const scenes::Entry<NewArticle> entry("wiki_new");

} // namespace
} // namespace game::wiki
