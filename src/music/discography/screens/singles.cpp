// SINGLES: all released ones, newest first.
#include "career/era.h"
#include "music/discography/store.h"
#include "music/discography/strings.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"

namespace game::discography {

namespace {

using namespace ui;

class Singles : public Scene {
    void create(const Params&) override {
        std::vector<page::Release> items;
        const char* plays = era::store::isAnalog(db(), who()) ? "# {play|plays} · #" : "# {stream|streams} · #";
        for (const store::Single& single : store::singles(db(), who()))
            items.push_back({single.id, single.title,
                             i18n::english(plays, numbers::short_(double(single.views)), single.year)});
        std::string count = items.empty() ? "" : std::to_string(items.size()) + " released";
        page::backdrop(view());
        double top = page::header(view(), strings::settings::ALL_SINGLES,
                                  {.onBack = [this] { goBack("settings"); }, .subtitle = count});
        if (items.empty())
            page::nothing(view(), top, "No released singles yet", icons::get("song"), page::accent::pink);
        else
            page::releaseList(view(), top, items, "single", [this](const page::Release& item) {
                leaveTo("single", {{"albumId", 0}, {"singleId", item.id}, {"from", 1}});
            });
        functions::mask(view());
    }
};

const scenes::Entry<Singles> entry("singles");

} // namespace
} // namespace game::discography
