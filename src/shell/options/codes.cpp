#include "shell/options/codes.h"

#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/game.h"
#include "core/numbers.h"
#include "core/settings.h"
#include "engine/base/utf8.h"
#include "engine/net.h"

#include <cmath>
#include <nlohmann/json.hpp>

namespace game::options::codes {

namespace {

using Json = nlohmann::json;

std::string encoded(const std::string& text) {
    constexpr const char* DIGITS = "0123456789ABCDEF";
    std::string out;
    for (unsigned char c : text) {
        if (std::isalnum(c) || c == '-' || c == '_' || c == '.')
            out += char(c);
        else
            out += {'%', DIGITS[c >> 4], DIGITS[c & 15]};
    }
    return out;
}

engine::net::Request request(const std::string& name, const std::string& value) {
    return {.method = "POST",
            .address = settings::get("promo_codes"),
            .headers = {{"Content-Type", "application/x-www-form-urlencoded"}, {"Accept-Language", "en-US"}},
            .body = name + "=" + encoded(value)};
}

// Numbers may come as texts. Anything but a plain, finite one makes the reply unreadable.
bool number(const Json& offer, const char* name, double& value) {
    auto found = offer.find(name);
    if (found == offer.end()) return false;
    if (found->is_string()) return functions::number(found->get<std::string>(), value);
    if (!found->is_number()) return false;
    value = found->get<double>();
    return std::isfinite(value);
}

std::string text(const Json& offer, const char* name) {
    auto found = offer.find(name);
    if (found == offer.end() || found->is_null()) return {};
    return found->is_string() ? found->get<std::string>() : found->dump();
}

// The gift and the note that the code is used are written together.
Outcome give(db::Connection& db, int who, const std::string& code, const Offer& offer) {
    if (offer.uses <= 0) return refuse("CODE INACTIVE (" + code + ")");
    return db::transaction::run(db, [&]() -> Outcome {
        if (db.row<int>("SELECT 1 FROM codes2 WHERE code = ?", code))
            return refuse("YOU ALREADY USED THIS CODE (" + code + ")");
        if (!career::record(db, who).exists()) return refuse("NETWORK ERROR"); // it is gone
        purse::earn(db, who, {offer.cash, offer.energy});
        db.exec("INSERT INTO codes2 (code) VALUES (?)", code);
        return done(offer.description);
    });
}

} // namespace

std::optional<std::vector<Offer>> read(const std::string& reply) {
    constexpr double MOST = 1e15; // dollars
    Json list = Json::parse(reply, nullptr, false);
    if (!list.is_array()) return std::nullopt;
    std::vector<Offer> offers;
    for (const Json& item : list) {
        Offer offer;
        double cash = 0, energy = 0;
        if (!item.is_object() || !number(item, "uses", offer.uses) || !number(item, "cash", cash) ||
            !number(item, "energy", energy) || std::abs(cash) > MOST || std::abs(energy) > MOST)
            return std::nullopt;
        offer.id = text(item, "id");
        offer.description = engine::utf8::repair(text(item, "descr"));
        offer.cash = int64_t(cash);
        offer.energy = int64_t(energy);
        offers.push_back(offer);
    }
    return offers;
}

void redeem(int who, const std::string& typed, std::function<void(const Outcome&)> answer) {
    std::string code = engine::utf8::upper(typed);
    engine::net::send(request("code", code), [=](const engine::net::Answer& reply) {
        if (!reply.good()) return answer(refuse("NETWORK ERROR"));
        if (reply.body == "0") return answer(refuse("NO CODE (" + code + ")"));
        std::optional<std::vector<Offer>> offers = read(reply.body);
        if (!offers || !globals.db) return answer(refuse("NETWORK ERROR"));
        for (const Offer& offer : *offers) {
            Outcome result = give(*globals.db, who, code, offer); // the save may have been opened anew meanwhile
            if (result)
                engine::net::send(request("id", offer.id), [](const engine::net::Answer& spent) {
                    if (!spent.good()) std::fprintf(stderr, "a promotion code wasn't spent: %d\n", spent.status);
                });
            answer(result);
        }
    });
}

} // namespace game::options::codes
