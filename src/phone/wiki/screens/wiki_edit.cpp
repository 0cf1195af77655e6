// The player rewrites the article of an artist whom they introduced.
#include "engine/text.h"
#include "music/artist/look.h"
#include "music/artist/store.h"
#include "phone/wiki/forms.h"
#include "ui/scene.h"

namespace game::wiki {

namespace {

namespace look = artist::look;
namespace newcomers = artist::newcomers;
namespace store = artist::store;

class EditArticle : public Scene {
    int64_t id = 0;
    Params article;
    store::Profile profile;
    Ref<engine::TextField> bio;

    void create(const Params& params) override {
        id = int64_t(params["id"].number());
        article = params["article"].record();
        if (article.begin() == article.end()) article = {{"id", id}};
        look::page(view());
        double top = look::topBar(view(), [this] { leaveTo("artist_profile", article); });
        std::optional<store::ArtistView> artist = store::view(db(), who(), id);
        bool mine = artist && store::editable(db(), who(), id);
        look::scroll(view(), top, [&](Group& content, double width) {
            if (mine) return form(content, width, *artist);
            return look::paragraph(content, look::title(content, 0, width, "Edit article", ""), width,
                                   forms::NOT_YOURS);
        });
        functions::mask(view());
    }

    double form(Group& content, double width, const store::ArtistView& artist) {
        constexpr double BOX = 84;
        double y = look::title(content, 0, width, "Edit article", artist.name);
        auto count = [](size_t characters) {
            return std::to_string(characters) + " / " + std::to_string(store::MAX_BIO);
        };
        Ref<engine::Label> counter = ui::kit::label(content, "", width - look::MARGIN, y + 3,
                                                    {.size = 12, .color = look::MUTED, .anchorX = 1});
        look::Field text = look::field(content, look::subsection(content, y, width, "Biography"), width,
                                       {.placeholder = "A few sentences about the artist",
                                        .text = artist.bio,
                                        .several = true,
                                        .most = store::MAX_BIO},
                                       BOX);
        bio = text.input;
        counter->text = count(bio->length());
        bio->onChanged = [=, this](const std::string&) { counter->text = count(bio->length()); };

        auto choose = [&](const std::string& title, std::vector<std::string> choices, const std::string& present,
                          std::string& field) {
            size_t chosen = forms::offer(choices, present);
            field = choices[chosen];
            y = look::choices(content, y, width, title, choices, chosen,
                              [choices, &field](size_t i) { field = choices[i]; });
        };
        y = text.bottom;
        choose("Hometown", forms::texts(newcomers::PLAYER_CITIES), artist.city, profile.city);
        choose("Label", forms::texts(newcomers::PLAYER_LABELS), artist.label, profile.label);
        y = look::paragraph(
            content, y, width,
            "The name and the genre stay: the charts and your address book know the artist by them.",
            {.size = 12, .color = look::MUTED});
        return look::button(content, y, width, "Save", [this] { save(); });
    }

    void save() {
        profile.bio = bio->text();
        std::string refusal = store::updateProfile(db(), who(), id, profile);
        if (!refusal.empty()) return forms::refuse(view(), refusal);
        leaveTo("artist_profile", article);
    }
};

const scenes::Entry<EditArticle> entry("wiki_edit", "SELECT artist AS id FROM artist_origin WHERE kind = 'player'");

} // namespace
} // namespace game::wiki
