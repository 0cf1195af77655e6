// What the page of a player's company hands to the order ticket: all that a quote needs.
#pragma once

#include "business/stocks/online.h"
#include "engine/scene.h"

namespace game::stocks {

inline engine::Params ticketFor(const online::market::LivePage& page) {
    const online::market::LiveCompany& company = page.company;
    engine::Params record{
        {"ticker", company.ticker},       {"owner", company.owner},           {"status", company.status},
        {"createdAt", company.createdAt}, {"price", company.price},           {"index", company.index},
        {"cash", company.pool.cash},      {"virtual", company.pool.virtual_}, {"shares", company.pool.shares}};
    engine::Params ticket{{"id", company.id}, {"company", record}};
    if (page.holding)
        ticket.set("holding", engine::Params{{"shares", page.holding->shares},
                                             {"cost", page.holding->cost},
                                             {"div", page.holding->div}});
    return ticket;
}

inline std::optional<online::market::LivePage> ticketOf(const engine::Params& ticket) {
    if (ticket["id"].missing()) return {};
    const engine::Params &company = ticket["company"].record(), &holding = ticket["holding"].record();
    online::market::LivePage page{
        {.id = ticket["id"].text(),
         .owner = company["owner"].text(),
         .ticker = company["ticker"].text(),
         .status = company["status"].text(),
         .createdAt = company["createdAt"].number(),
         .pool = {company["cash"].number(), company["virtual"].number(), company["shares"].number()},
         .price = company["price"].number(),
         .index = company["index"].number()},
        {}};
    if (!ticket["holding"].missing())
        page.holding = {holding["shares"].number(), holding["cost"].number(), holding["div"].number()};
    return page;
}

} // namespace game::stocks
