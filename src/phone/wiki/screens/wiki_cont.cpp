// All label contracts of the player, the newest first.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "phone/wiki/list.h"
#include "ui/scene.h"

#include <cmath>

namespace game::wiki {

namespace {

class Contracts : public Scene {
    void create(const Params&) override {
        std::vector<list::Row> rows;
        // The fee of a contract that the player bought out is kept as a negative one.
        for (auto& [year, name, fee] : db().rows<int, std::string, int64_t>(
                 "SELECT year, name, fee FROM labels WHERE who = ? ORDER BY id DESC", who()))
            rows.push_back({year, i18n::named(name), "", "$" + functions::comma(std::abs(fee)), fee >= 0});
        list::show(view(), {"Contracts", career::record(db(), who()).name, "FEE", "No contracts yet"},
                   std::move(rows), [this] { leaveTo("wiki"); });
    }
};

const scenes::Entry<Contracts> entry("wiki_cont");

} // namespace
} // namespace game::wiki
