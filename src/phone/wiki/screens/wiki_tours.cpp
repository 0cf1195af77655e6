// All finished tours of the player, the newest first.
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "phone/wiki/list.h"
#include "ui/scene.h"

namespace game::wiki {

namespace {

class Tours : public Scene {
    void create(const Params&) override {
        std::vector<list::Row> rows;
        for (auto& [year, name, profit] : db().rows<int, std::string, int64_t>(
                 "SELECT year, name, profit FROM tours WHERE who = ? AND finished = 1 ORDER BY id DESC", who()))
            rows.push_back({year, i18n::named(name), "", "$" + functions::comma(profit), profit >= 0});
        list::show(view(), {"Tours", career::record(db(), who()).name, "TOTAL PROFIT", "No finished tours yet"},
                   std::move(rows), [this] { goBack("wiki"); });
    }
};

const scenes::Entry<Tours> entry("wiki_tours");

} // namespace
} // namespace game::wiki
