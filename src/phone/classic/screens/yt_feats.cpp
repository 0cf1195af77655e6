// FEAT.: the player's verses on other artists' songs.
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "phone/classic/look.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"

namespace game::classic {

using namespace game::ui;

namespace {

class Verses : public Scene {
    void create(const Params&) override {
        constexpr double HEIGHT = 92, COVER = 64, LEFT = COVER + 28;
        std::string me = career::record(db(), who()).name;
        auto verses = store::verses(db(), who());
        page::backdrop(view());
        double top = page::header(
            view(), "Feat. " + i18n::named(me),
            {.onBack = [this] { leaveTo("yt"); }, .subtitle = i18n::english("# {video|videos}", verses.size())});
        if (verses.empty())
            page::nothing(view(), top, "No features yet", icons::get("feature"), page::accent::teal);
        page::rows(view(), top, verses.size(), HEIGHT, [verses, me](Group& row, double width, size_t index) {
            const store::Verse& verse = verses[index];
            kit::rect(row, 0, 0, width, HEIGHT, theme::color::surfaceRaised, page::ROW_RADIUS);
            page::cover(row, covers::song(verse.id, verse.album), 14, 14, COVER);
            std::string second = verse.second.empty() || verse.second == "-" ? "" : ", " + verse.second;
            Ref<Label> title =
                kit::label(row, verse.artist + " - " + verse.title + " ft. " + me + second + " (Audio)", LEFT, 14,
                           {.font = theme::font::semi, .size = 13, .width = width - LEFT - 14});
            title->lines = 3;
            kit::label(row, verse.artist + i18n::english(" · # {view|views}", numbers::short_(double(verse.views))),
                       LEFT, HEIGHT - 18,
                       {.size = 11, .color = theme::color::textDim, .anchorY = 0.5, .fit = width - LEFT - 14});
        });
        functions::mask(view());
    }
};

const scenes::Entry<Verses> entry("yt_feats");

} // namespace
} // namespace game::classic
