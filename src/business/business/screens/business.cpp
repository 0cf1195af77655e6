// BUSINESS: one tile for each thing that money can do, with what it does now.
#include "business/business/hub.h"
#include "business/business/schema.h"
#include "business/business/store.h"
#include "business/stocks/catalog.h"
#include "business/stocks/schema.h"
#include "business/wealth/store.h"
#include "career/record.h"
#include "core/numbers.h"
#include "ui/icons.h"
#include "ui/listscene.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>

namespace game::business {

using functions::dollars;

namespace {

using namespace ui;
namespace accent = page::accent;

struct Place {
    std::string_view section, title, scene, icon;
    Color tint;
};
constexpr Place PLACES[] = {{"MONEY", "OFFERS", "offers", "offers", accent::gold},
                            {"MONEY", "STAFF", "staff", "staff", accent::teal},
                            {"MONEY", "BANK", "bank", "bank", accent::blue},
                            {"MONEY", "INVESTMENTS", "invest", "invest", accent::teal},
                            {"MONEY", "BRAND DEALS", "deals", "deals", accent::purple},
                            {"LABELS", "YOUR LABEL", "label_hq", "label", accent::pink},
                            {"LABELS", "LABEL MARKET", "labelmarket", "market", accent::gold},
                            {"LABELS", "YOUR MASTERS", "label_masters", "record", accent::teal},
                            {"LABELS", "DISTRIBUTION", "distribution", "distribution", accent::blue},
                            {"AWARDS", "AWARDS", "awards_hub", "award", accent::gold},
                            {"AWARDS", "AWARD CAMPAIGN", "campaign", "award", accent::pink}};

std::map<std::string_view, hub::Tile::Subtitle>& tiles() {
    static std::map<std::string_view, hub::Tile::Subtitle> all;
    return all;
}

class Business : public ListScene {
    void enter(const std::string& scene) {
        if (scene != "invest" || !stocks::schema::enabled) return leaveTo(scene);
        bool app = career::record(db(), who()).year >= stocks::catalog::APP_YEAR;
        leaveTo(app ? "vevedizir" : "broker", {{"back", name()}});
    }

    Header header() override {
        return {"BUSINESS", {.onBack = [this] { leaveTo("stats_intro"); }}};
    }

    double draw(Group& content, double width) override {
        double y = 0;
        for (std::string_view section : {"MONEY", "LABELS", "AWARDS"}) {
            std::vector<page::GroupRow> rows;
            for (const Place& place : PLACES) {
                auto tile = tiles().find(place.scene);
                if (place.section != section || tile == tiles().end()) continue;
                rows.push_back({.title = std::string(place.title),
                                .subtitle = tile->second(db(), who()),
                                .icon = icons::get(std::string(place.icon)),
                                .tint = place.tint,
                                .onTap = [this, scene = std::string(place.scene)] { enter(scene); }});
            }
            if (rows.empty()) continue;
            y = page::sectionHeader(content, y, std::string(section));
            y = page::group(content, y, width, rows).bottom;
        }
        return y;
    }
};

const scenes::Entry<Business> entry("business");

const hub::Tile ENTRIES[] = {
    {"offers",
     [](db::Connection& db, int who) -> std::string {
         size_t open = store::offers(db, who).size();
         return open ? std::to_string(open) + " OPEN - FILM, GAME, ADVERT" : "NOTHING RIGHT NOW";
     }},
    {"staff",
     [](db::Connection& db, int who) {
         auto staff = store::staff(db, who);
         return std::to_string(std::ranges::count_if(staff, [](const auto& role) { return role.level > 0; })) +
                " OF 3 HIRED";
     }},
    {"bank",
     [](db::Connection& db, int who) {
         store::BankState bank = store::bank(db, who);
         return bank.balance > 0 ? "DEBT " + dollars(bank.balance) : "CREDIT UP TO " + dollars(double(bank.limit));
     }},
    {"invest",
     [](db::Connection& db, int who) { return "PORTFOLIO " + dollars(wealth::store::portfolioValue(db, who)); }},
    {"deals", [](db::Connection&, int) -> std::string { return "FACE OF A BRAND, WEEKLY PAY"; }}};

} // namespace

hub::Tile::Tile(const char* scene, Subtitle subtitle) {
    bool known = std::ranges::find(PLACES, std::string_view(scene), &Place::scene) != std::end(PLACES);
    if (known && tiles().emplace(scene, subtitle).second) return;
    std::fprintf(stderr, "%s has no free place in BUSINESS\n", scene);
    std::abort();
}

} // namespace game::business
