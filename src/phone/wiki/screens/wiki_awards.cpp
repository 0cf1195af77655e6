// All nominations of the player and what became of them, the latest year first.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "music/awards/strings.h"
#include "phone/wiki/list.h"
#include "ui/scene.h"

namespace game::wiki {

namespace {

std::string awardName(int64_t id, int year) {
    constexpr std::array CLASSIC{"Artist of the Year",
                                 "Album Debut of the Year",
                                 "Favourite Music Video",
                                 "Favourite Social Artist",
                                 "Favourite Hip-Hop Artist",
                                 "Favourite Hip-Hop Song",
                                 "Best Tour",
                                 "Best Collaboration",
                                 "Best Live Performance",
                                 "Producer of the Year"};
    if (id >= 1 && id <= int64_t(CLASSIC.size())) return CLASSIC[size_t(id - 1)];
    auto [ceremony, category] = awards::catalog::fromAwardId(id);
    return ceremony && category ? awards::strings::category(*category, year) + " · " + ceremony->shortName : "";
}

class Awards : public Scene {
    void create(const Params&) override {
        std::vector<list::Row> rows;
        for (auto& [year, id, work, won] : db().rows<int, int64_t, std::string, bool>(
                 "SELECT year, awardID, what, win = 1 FROM awards WHERE who = ? ORDER BY year DESC, awardID",
                 who()))
            rows.push_back({year, awardName(id, year), i18n::named(work), won ? "Won" : "Nominated", won});
        list::show(view(), {"Awards", career::record(db(), who()).name, "", "No nominations yet"}, std::move(rows),
                   [this] { leaveTo("wiki"); });
    }
};

const scenes::Entry<Awards> entry("wiki_awards");

} // namespace
} // namespace game::wiki
