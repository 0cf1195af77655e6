// The texts of the market: what it answers, what its papers write, and what its app says. Headlines, notices and
// posts are kept in English by the save.
#pragma once

#include "core/i18n/i18n.h"

#include <string_view>

namespace game::stocks::strings {

using Text = i18n::TextOf<"stocks">;

// ---- what a trade answers: amount and name
inline constexpr Text BOUGHT = "Bought # of #", SOLD = "Sold # of #";
// Each # is filled by the call, in order, as in LISTED_TODAY(each.name). The 51% is no #: it is
// spelled out here and again in LIVE_IPO_NOTE, LOCKUP and LIVE_FLOOR, so another share means
// changing all four. NEED_CASH also serves ANSWERS, and a new wording shows there too.
inline constexpr Text TOO_LITTLE = "That's too little to trade.", NEED_CASH = "Not enough cash.",
                      NOTHING_TO_SELL = "You don't own any.", NOT_LISTED = "Not on the market.",
                      STAKE_FLOOR = "You must keep 51% of your label.",
                      LOCKED = "Your shares are locked until week #.",
                      MOST_CONTRACTS = "You can hold # option contracts of a paper at most.";

// 3 becomes "3M".
inline constexpr Text MONTHS_SHORT = "#M"; // under a chart

// ---- headlines; most begin with the company's name
inline constexpr Text LISTED_TODAY = "# lists on the market today", DELISTED = "# is taken off the market",
                      SPLIT = "# splits its shares #-for-1",
                      MARKET_CRASH = "The market is crashing. Nobody can say where the floor is",
                      MARKET_RECOVERY = "The worst is over: the market climbs again";
// These four take no value, as they speak of the whole market and not of one company. Such news
// can go to store::report() without a ticker, which is then stored as NULL.
inline constexpr Text SHOCK_BLACK_MONDAY = "Black Monday: the market loses a fifth of its worth in one day",
                      SHOCK_DOTCOM = "The dot-com bubble bursts: internet shares fall, and go on falling",
                      SHOCK_CRISIS = "The banks are in trouble, and the market is in free fall",
                      SHOCK_PANDEMIC = "A new virus worries the world, and the market drops like a stone";
// Ties a short key to the headline for it. Only the headline has places to fill; the key is for
// finding the entry.
struct Event {
    // A view of a literal, which lives as long as the program. A key put together at run time
    // would need an owner of its own.
    std::string_view key;
    Text text;
};
// "exit" and "collapse" name the Venture Fund outright and have no place for a company, so they
// suit no other paper. In "internet" the name comes in the middle. store::report() saves the
// finished sentence and not the key, so a new wording here changes no news that a career already
// has.
inline constexpr Event EVENTS[] = {{"launch", "# jumps on a product launch"},
                                   {"record", "# soars on a record quarter"},
                                   {"rumor", "# climbs on a takeover rumour"},
                                   {"breach", "# slides after a data breach"},
                                   {"recall", "# slides after it calls a product back"},
                                   {"ceo", "# falls as its CEO quits in a scandal"},
                                   {"lawsuit", "# dips on a lawsuit"},
                                   {"exit", "Venture Fund up: one of its startups is bought for a fortune"},
                                   {"collapse", "Venture Fund down: one of its startups goes under"},
                                   {"rally", "# rallies hard"},
                                   {"crash", "# crashes"},
                                   {"internet", "The internet changes everything: # moves"},
                                   {"awards", "# rises on its artists' awards"},
                                   {"superbowl", "# rises after the halftime show"},
                                   {"scandal", "# falls: its face is in a scandal"}};

// ---- notices
inline constexpr Text BIG_MOVE_UP = "Your # is up #% this week", BIG_MOVE_DOWN = "Your # is down #% this week",
                      BOND_MATURED = "Your # is due: # is back in your account",
                      OPTION_PAID = "Your # option paid #", OPTION_EXPIRED = "Your # option expired worthless",
                      OPTION_SOON = "Your # option expires next week";

// ---- what the market does to a star
inline constexpr Text A_FRIEND = "a friend in the business", TIP_NOTE = "# has a tip for you about #",
                      RUMOR_UP = "Hearing big things about #. You didn't get it from us",
                      RUMOR_DOWN = "Desks are being emptied at #. You didn't get it from us",
                      X_UP = "# is up #% this week", X_DOWN = "# is down #% this week";
// PROBE_OPEN and PROBE_NEWS take the name of the paper, PROBE_FINE takes the amount, and
// PROBE_CASE and PROBE_CLEARED take nothing. STOCK_OFFER takes three values: the percentage, the
// shares and what they are worth a week. Its capitals are part of the text, so whatever is filled
// in should suit them.
inline constexpr Text PROBE_OPEN = "The Securities Watch Bureau looks into your trades in #",
                      PROBE_NEWS = "The Securities Watch Bureau asks who knew what about #",
                      PROBE_FINE = "Insider trading: the Securities Watch Bureau fines you #",
                      PROBE_CASE = "Insider trading: the Securities Watch Bureau takes you to court",
                      PROBE_CLEARED = "The Securities Watch Bureau closes your file. Nothing was found",
                      STOCK_OFFER = "#% OF IT IN SHARES: #, WORTH # A WEEK",
                      WRAPPED_READY = "Your year on the market is ready on Vevedizir";

// ---- the app
inline constexpr Text TAB_HOME = "Home", TAB_MARKETS = "Markets", TAB_ACTIVITY = "Activity", TAB_LIVE = "Live";
// Week first, then year: 12 and 1987 give "Week 12, 1987". MATURES takes them in the same order.
inline constexpr Text WEEK_OF = "Week #, #"; // and the year
// CHART_LATER, NO_HOLDINGS, NO_NEWS and NO_ACTIVITY are whole sentences for a part that has
// nothing to show yet; the others are titles. NO_HOLDINGS sends the player to "Markets", the word
// of TAB_MARKETS, so the two must be renamed together.
inline constexpr Text INVESTING = "Investing", BUYING_POWER = "Buying power", HOLDINGS = "Holdings",
                      MOVERS = "This week's movers", NEWS = "News",
                      CHART_LATER = "Your chart begins with your second week",
                      NO_HOLDINGS = "Nothing here yet. Find something you believe in under Markets.",
                      NO_NEWS = "A quiet week on the market.",
                      NO_ACTIVITY = "No trades yet. The first one will stand here for ever.";
// The braces hold the singular and the plural, and the number chooses: 1 gives "1 week left", 3
// gives "3 weeks left". LIVE_DAYS and YEARS work alike.
inline constexpr Text MATURES = "due in week #, #", WEEKS_LEFT = "# {week|weeks} left", CALL = "Call", PUT = "Put";
// The # in WRAPPED stands for the year: 1999 gives "Your 1999 on Vevedizir".
inline constexpr Text YOUR_LABEL = "Your label", IPO_TITLE = "Take your label public",
                      WRAPPED = "Your # on Vevedizir", WRAPPED_OPEN = "Your year on the market is in";

// LISTS_IN takes a year, the same measure by which store::listNew() decides whether a paper may
// come to the market.
inline constexpr Text INDICES = "Indices", HEATMAP = "Sectors this week", GAINERS = "Gainers", LOSERS = "Losers",
                      UPCOMING = "Still to come", LISTS_IN = "lists in #";
// The place in the list is the only link to the enum: value 0 reads "Music", value 8 "Venture". A
// sector added in the middle of the enum needs its name at the same place here, or each name after
// it moves to the wrong sector. Nothing here checks the length.
inline constexpr Text SECTORS[] = {"Music",  "Tech",  "Media", "Consumer", "Real estate",
                                   "Crypto", "Bonds", "Index", "Venture"};             // as `Sector` counts them
// Also found by place. "Real estate", "Crypto" and "Bonds" stand in both lists but at other
// places, 2 to 4 here and 4 to 6 in SECTORS, so a number of one enum must not be used with the
// list of the other.
inline constexpr Text KINDS[] = {"Stocks", "Funds", "Real estate", "Crypto", "Bonds"}; // as `Kind` counts them
// Names an entry of the activity list. The keys are words that stock_trade holds, mostly in its
// column `kind`; "buy" and "sell" are values of `side`.
struct Act {
    // Must be spelled as the trades are stored, since saved careers hold these words.
    std::string_view key;
    Text text;
};
// There is no entry for the kind "trade", which wrapped() counts: for an ordinary purchase or sale
// the side gives the name. paidIn() and wrapped() spell several of these keys out in their SQL,
// among them "vest", "ipo", "buyback" and "income". To rename one means changing the queries and
// the stored rows as well, or old trades lose their name and their place in the sums.
inline constexpr Act ACTS[] = {{"buy", "Bought"},
                               {"sell", "Sold"},
                               {"bond", "Bond"},
                               {"call", "Call option"},
                               {"put", "Put option"},
                               {"income", "Dividends and coupons"},
                               {"matured", "Bond repaid"},
                               {"exercised", "Option paid out"},
                               {"expired", "Option expired"},
                               {"vest", "Shares from your brand deal"},
                               {"ipo", "Your label went public"},
                               {"buyback", "Label bought back"},
                               {"moved", "Moved from Investments"}};

// ---- the market of players' companies
inline constexpr Text LIVE_CONNECTING = "Connecting to Vevedizir Live",
                      LIVE_SIGN_IN = "On Vevedizir Live, players list their labels and studios and trade in each "
                                     "other's. Sign in on RIZIDI to join them.",
                      LIVE_OFFLINE = "You're offline. The others trade on without you.",
                      LIVE_SANDBOX = "Vevedizir Live is closed to Sandbox careers.",
                      LIVE_OPEN_RIZIDI = "Open RIZIDI", LIVE_RETRY = "Try again";
// LIVE_CLAIMED tells a shareholder what came in, while LIVE_PAID further down tells an owner what
// went out; both take an amount. LIVE_TOO_NEW is also the text of an entry in ANSWERS, so the page
// and a refused order say the same. LIVE_CAP begins in lower case, as it continues a line rather
// than opening one.
inline constexpr Text LIVE_SUB = "Labels and studios of players from all over the world",
                      LIVE_CLAIMED = "# in dividends", LIVE_CLAIMED_SUB = "From the shares you hold",
                      LIVE_TOO_NEW = "You can trade on Vevedizir Live a day after joining.",
                      LIVE_YOUR_COMPANIES = "Your companies", LIVE_CAP = "worth #",
                      LIVE_GO_PUBLIC = "Go public on Vevedizir Live",
                      LIVE_GO_PUBLIC_SUB = "Let other players buy into your label or studio",
                      LIVE_INVESTMENTS = "Your investments", LIVE_SHARES = "# shares", LIVE_MARKET = "The market",
                      LIVE_EMPTY = "No companies yet. Somebody has to be the first.", LIVE_HALTED_TAG = "halted",
                      LIVE_BOARDS = "Leaderboards", LIVE_BOARDS_SUB = "Companies, investors and dividends",
                      LIVE_FEED = "What's happening";
// LIVE_PAID_SINCE and LIVE_GOT_SINCE are a pair for a save that is older than the orders. The
// wording tells which way the money went, so the # takes the amount without a sign: 300 spent is
// "You paid $300", not "-$300". The seven days in LIVE_IPO_NOTE are spelled out and stand again in
// LIVE_LOCKED of ANSWERS; the two must agree.
inline constexpr Text LIVE_MARKET_LOCAL = "The market", LIVE_MARKET_LIVE = "Vevedizir Live",
                      LIVE_KIND_LABEL = "Label", LIVE_KIND_STUDIO = "Studio",
                      LIVE_NOTHING_TO_LIST =
                          "Other players buy into labels and producers' studios. You have neither yet.",
                      LIVE_IPO_SUB = "Let other players own a part of #. They get a part of its profits, too.",
                      LIVE_IPO_NOTE =
                          "You keep the rest, and at least 51% of it. Your own shares can't be sold in the "
                          "first seven days.",
                      LIVE_PAID_SINCE =
                          "This save is older than your orders on the live market. You paid # for them.",
                      LIVE_GOT_SINCE = "This save is older than your orders on the live market. They brought #.",
                      LIVE_LISTED_NOTE = "Other players trade in it already.", LIVE_SEE_IT = "See how it does",
                      LIVE_TICKER = "Its ticker", LIVE_SENDING = "Sending it to the market",
                      LIVE_IMPACT = "Price impact", LIVE_ONLINE_DOLLARS = "# there";
// Prices grow with a career's years; the market has players from all of them.
inline constexpr Text LIVE_RATE =
    "Everybody here trades in the same dollars, whatever year their career is in. One of "
    "them is worth # of yours.";
// The # is an amount of money, already formatted with its currency, since the text brings no sign
// of its own.
inline constexpr Text LIVE_PAID = "# paid to your shareholders", LIVE_PAID_SUB = "A part of your companies' profit";
// What is reached comes first, what is needed second: 3 and 10 give "3 of 10 productions
// finished". IPO_NEED_WEEKS and IPO_NEED_ARTISTS keep the same order. LIVE_NONE is shared with
// ANSWERS.
inline constexpr Text LIVE_NEED_PRODUCTIONS = "# of # productions finished", LIVE_NEED_PROFIT = "A year in profit",
                      LIVE_NEED_NOT_LOCAL = "Not listed on Vevedizir", LIVE_NONE = "There's nothing there.";
// nickname, ticker, amount
inline constexpr Text FEED_LIST = "# listed # at #", FEED_DIV = "# paid the owners of # #",
                      FEED_BUY = "# bought # for #", FEED_SELL = "# sold # for #";

// ---- a company's page there, and the boards
inline constexpr Text LIVE_WEEK = "this week", LIVE_NO_HISTORY = "The chart begins with the first trades",
                      LIVE_HALTED_NOTE = "Trading is halted while an admin takes a look.",
                      LIVE_DELISTED_NOTE =
                          "It has left the market. Whoever holds shares gets a part of the cash that is left.",
                      LIVE_HOLDERS = "Shareholders", LIVE_LAST_PROFIT = "Last profit", LIVE_PE = "Price to profit",
                      LIVE_DIVIDENDS_PAID = "Dividends paid", LIVE_YOUR_STAKE = "Your stake",
                      LIVE_OWED = "Dividends for you", LIVE_LOCKUP = "Your shares are locked",
                      LIVE_DAYS = "# {day|days}", LIVE_UNLOCKED = "You can sell", LIVE_CASH_OUT = "Cash out",
                      LIVE_CLAIM = "Claim", LIVE_ADMIN = "Admin", LIVE_HALT = "Halt trading",
                      LIVE_RESUME = "Resume trading", LIVE_DELIST = "Take it off the market";
// LIVE_BOARD_SPLIT takes the result of trades first and dividends second. Swapped, they would
// still read well and be wrong, as both are amounts.
inline constexpr Text LIVE_BOARD_COMPANIES = "Companies", LIVE_BOARD_INVESTORS = "Investors",
                      LIVE_BOARD_DIVIDENDS = "Dividends",
                      LIVE_BOARD_SPLIT = "# from trades, # in dividends"; // the first may be below 0

// Each stands in for one empty board, investors or dividends.
inline constexpr Text LIVE_NO_INVESTORS = "Nobody has traded yet.", LIVE_NO_DIVIDENDS = "No dividends yet.";

// ---- one instrument
inline constexpr Text BUY = "Buy", SELL = "Sell", BUY_SHARE = "Buy #", SELL_SHARE = "Sell #", OPTIONS = "Options",
                      POSITION = "Your position", SHARES = "Shares", AVG_COST = "Average cost",
                      MARKET_VALUE = "Market value", TOTAL_RETURN = "Total return", STATS = "Stats",
                      RANGE52 = "52-week range", VOLATILITY = "Volatility", SECTOR = "Sector",
                      YIELD = "Dividend yield", ABOUT = "About", RATE = "Rate today", TERM = "Term",
                      YEARS = "# {year|years}", YOUR_BONDS = "Your bonds", YOUR_OPTIONS = "Your options";
// From the calmest to the wildest, found by place from 0 to 3. Whatever turns a paper's volatility
// into a place must rise with it and stop at 3.
inline constexpr Text VOLATILITIES[] = {"Calm", "Moderate", "Lively", "Wild"};

// ---- options
inline constexpr Text EXPIRY = "# weeks", STRIKE = "Strike", PREMIUM = "Premium", PER_CONTRACT = "per contract",
                      CONTRACTS = "Contracts", PAYOFF = "Profit at expiry", BREAKEVEN = "Breakeven",
                      MAX_LOSS = "Most you can lose",
                      OPTIONS_NOTE =
                          "A call earns when the price rises above the strike, a put when it falls below. One "
                          "contract covers 100 shares. If it ends on the wrong side, the premium is gone, "
                          "and nothing more.";

// ---- the ticket
inline constexpr Text AVAILABLE = "# available", OWNED = "# shares owned", IN_DOLLARS = "Dollars",
                      IN_SHARES = "Shares", MAX = "Max", MARKET_PRICE = "Market price", FILL_PRICE = "Fill price",
                      EST_SHARES = "Shares, about", EST_CREDIT = "You get, about", FEE = "Commission",
                      TOTAL = "Total", SLIDE_BUY = "Slide to buy", SLIDE_SELL = "Slide to sell";

// ---- the label goes public
inline constexpr Text IPO_NO_LABEL = "Found a label of your own first. The market waits.",
                      IPO_ALREADY = "Your label is on a market already.",
                      IPO_NOT_READY = "Your label isn't ready for the market yet.",
                      IPO_NEED_WEEKS = "# of # weeks in business", IPO_NEED_ARTISTS = "# of # artists signed",
                      IPO_NEED_STANDING = "3% share or prestige 60 (now #% and #)",
                      IPO_NEWS = "# goes public as #: #% on its first day", IPO_DONE = "# is on the market",
                      BUYBACK_DONE = "# is all yours again";
// The underwriter's 7%, the 24 weeks and the 51% are written into the texts and not filled in, so
// they don't follow a change of the rules by themselves. Only MULTIPLE, IPO_SUB and BUYBACK take a
// value: a multiple of 15 reads "15 times a year's profit", IPO_SUB wants the label's name, and
// BUYBACK the price of all the shares that are outside.
inline constexpr Text IPO_SUB = "Sell a part of # to the world. Its buyers get that part of the profits.",
                      REQUIREMENTS = "To go public", FLOAT = "Part to sell", VALUATION = "Valuation",
                      MULTIPLE = "# times a year's profit", IPO_PRICE = "Price per share",
                      UNDERWRITER = "Underwriter (7%)", PROCEEDS = "You receive",
                      LOCKUP =
                          "For 24 weeks after the first day you can't sell your own shares, and 51% of the label "
                          "always stay with you.",
                      GO_PUBLIC = "Go public", FIRST_DAY = "First day", DONE = "Done", YOUR_STAKE = "Your stake",
                      BUYBACK = "Buy it all back for #", VIEW_STOCK = "See the share";

// ---- what the market of players' companies and the way to it answer
struct Answer {
    // Compared whole and with its case by answer(), so it must match the code that comes in letter
    // for letter.
    std::string_view key;
    Text text;
};
// Entries that share a text with a page use its constant, which has to be declared above this
// list. The others carry their sentence here, with limits such as $500,000 and seven days written
// out. Keys should differ: the search stops at the first match, and a second entry of the same key
// would never be read.
inline constexpr Answer ANSWERS[] = {
    {"LIVE_SIGN_IN", LIVE_SIGN_IN},
    {"LIVE_OFFLINE", LIVE_OFFLINE},
    {"LIVE_NO_ANSWER", "No answer. If it got through, it counts the next time you open Live."},
    {"LIVE_DENIED", "The market refused that."},
    {"LIVE_BUSY", "Too many orders at once. Try again."},
    {"LIVE_NONE", LIVE_NONE},
    {"LIVE_HALTED", "Nobody can trade in it right now."},
    {"LIVE_OWN", "You can't buy shares of your own company."},
    {"LIVE_MIN", "That's too little for one order."},
    {"LIVE_MAX", "One order is $500,000 at most."},
    {"LIVE_LOCKED", "Your shares are locked for seven days."},
    {"LIVE_FLOOR", "You must keep 51% of your company."},
    {"LIVE_NO_BUYERS", "Nobody wants that many right now."},
    {"LIVE_DAY_LIMIT", "That's all for today. Come back tomorrow."},
    {"LIVE_TOO_NEW", LIVE_TOO_NEW},
    {"LIVE_TICKER_TAKEN", "Another company has that ticker."},
    {"LIVE_LISTED", "You have one of its kind on the market already."},
    {"NEED_CASH", NEED_CASH},
    {"IPO_NOT_READY", IPO_NOT_READY}};
// A sentence that is no key stays as it is.
inline std::string answer(const std::string& key) {
    // "NEED_CASH" becomes "Not enough cash.", while "Not on the market." matches no key and comes
    // back unchanged. So a caller can pass both codes and finished sentences without telling them
    // apart.
    for (const Answer& each : ANSWERS)
        if (each.key == key) return each.text;
    // A code without an entry in ANSWERS ends here too and would reach the player as it is, so
    // each new code needs its entry.
    return key;
}

// ---- the inbox
inline constexpr Text INBOX = "Inbox", NO_INBOX = "Nobody has told you anything. Perhaps that's for the best.",
                      TIP_INSIDER = "Insider tip", TIP_RUMOR = "Rumour",
                      TIP_UP = "# says that # will rise next week", TIP_DOWN = "# says that # will fall next week",
                      TIP_WARNING = "Trading on this is against the law", TIP_TRADED = "You traded on this",
                      TIP_EXPIRED = "That week is over";
// The places differ from text to text: PROBE_RUNNING takes the paper and then the week,
// PROBE_RESULT_FINE the fine and then the paper, and the last two only the paper. A call that
// gives the paper first every time would turn the fine's sentence around.
inline constexpr Text PROBE_TITLE = "Securities Watch Bureau",
                      PROBE_RUNNING = "Your trades in # are under review until week #.",
                      PROBE_RESULT_FINE = "You paid a fine of # for your trades in #.",
                      PROBE_RESULT_CASE = "Your trades in # went to court.",
                      PROBE_RESULT_CLEARED = "Your trades in # were found to be in order.";

// ---- the year in pictures
inline constexpr Text WRAPPED_TAP = "Tap to continue", WRAPPED_RETURN = "Your portfolio this year",
                      WRAPPED_VS = "The Star 500: #", WRAPPED_BEAT = "You beat the market",
                      WRAPPED_LOST = "The market had the better year", WRAPPED_WINNER = "Your best idea",
                      WRAPPED_LOSER = "We don't talk about", WRAPPED_INCOME = "Earned while you slept",
                      WRAPPED_TRADES = "Trades";

// ---- the newspaper
inline constexpr Text DAILY_TICKER = "The Daily Ticker", BROKER = "Your broker: Whitlock & Sons",
                      MARKET_STORY = "The market today",
                      BROKER_NOTE =
                          "Whitlock & Sons take orders by telephone, $40 and one per cent. Please let it ring.";

} // namespace game::stocks::strings
