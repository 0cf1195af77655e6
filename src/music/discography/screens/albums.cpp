// ALBUMS: all released ones, newest first.
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "music/discography/store.h"
#include "music/discography/strings.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::discography {

namespace {

using namespace ui;

class Albums : public Scene {
    void create(const Params&) override {
        std::vector<page::Release> items;
        for (const store::Album& album : store::albums(db(), who())) {
            std::string year = std::to_string(album.year);
            if (album.type == releases::MIXTAPE) year += " · " + i18n::tr("Mixtape");
            items.push_back({album.id, album.name, year});
        }
        std::string count = items.empty() ? "" : std::to_string(items.size()) + " released";
        page::backdrop(view());
        double top = page::header(view(), strings::settings::ALL_ALBUMS,
                                  {.onBack = [this] { leaveTo("settings"); }, .subtitle = count});
        if (items.empty())
            page::nothing(view(), top, "No released albums yet", icons::get("album"), page::accent::purple);
        else
            page::releaseList(view(), top, items, "album", [this](const page::Release& item) {
                leaveTo("album", {{"albumId", item.id}});
            });
        functions::mask(view());
    }
};

const scenes::Entry<Albums> entry("albums");

} // namespace
} // namespace game::discography
