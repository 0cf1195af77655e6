// The texts of the label market, of the player's own label and of the masters.
#pragma once

#include "core/i18n/i18n.h"

namespace game::labelco::strings {

using Text = i18n::TextOf<"labelco">;

// ---- what an action answers

inline constexpr Text HIRED = "Department hired", UPGRADED = "Department upgraded", FIRED = "Department closed",
                      STAFF_MAX = "Already at the top level.", FOUND_FIRST = "Found a label first.",
                      SIGNED = "Signed to a development deal", GONE = "That's no longer available.",
                      NOT_NOW = "Not now. Try again in a week.",
                      NOT_YOURS = "This artist isn't signed to your label.";
inline constexpr Text PLAN_SET = "Development plan changed", AUTOPILOT_ON = "Your team plans the releases now",
                      AUTOPILOT_OFF = "You plan the releases again", PLANNED = "It's on the release schedule",
                      ONE_PLANNED = "This artist already has a release on the schedule.",
                      CANCELLED = "Pulled from the schedule", DROPPED = "DROPPED";
inline constexpr Text NEED_LEGAL_2 = "360 deals need a legal department at level 2.",
                      NEED_LEGAL_3 = "Buying a label needs a legal department at level 3.",
                      NEED_LEGAL_4 = "Poaching needs a legal department at level 4.",
                      NO_360 = "No 360 deal: they keep their tour money.";
inline constexpr Text DIST_SIGNED = "Your records now ship with a major",
                      DIST_ALREADY = "You have a distributor already.",
                      DIST_LOCKED = "The deal binds you for its first two years.",
                      DIST_ENDED = "You distribute your own records again", IMPRINT_OPEN = "Your imprint is open",
                      IMPRINT_MAX = "Two imprints are as many as a label can run.",
                      NAME_BAD = "A name has 2 to 32 characters.", CATALOG_BOUGHT = "The back catalogue is yours",
                      NOT_FOR_SALE = "That label isn't for sale.",
                      ACQUIRED = "The label is yours, and so is its roster",
                      POACHED = "They left their label for yours",
                      POACH_NO = "They are staying, and their label knows that you called.";
inline constexpr Text MASTERS_BOUND = "Your label won't sell its masters while you are under contract.",
                      MASTERS_UNHEARD = "Your label waits for its first week before it sells this song.",
                      MASTER_BOUGHT = "The master is yours";

// ---- the week's notices

inline constexpr Text PUSHED = "Your promo team got #'s new release on the big playlists",
                      ON_AIR = "Your promo team got #'s new release on the big stations",
                      STAFF_QUIT = "Your label is broke: the head of # walked out",
                      NEW_PROSPECTS = "Your A&R team found # (#)",
                      AT_POTENTIAL = "# has nothing left to learn in camp",
                      HIT = "A hit for your label: # debuts in the top 10",
                      FLOP = "A flop for your label: hardly anybody heard the new #",
                      RIVAL_TOOK = "# lured # away from your label", RENEWED = "# renewed the deal with your label",
                      LEFT = "# left your label (unhappy)",
                      MASTERS_BACK = "Your licence ran out: the masters are yours now",
                      STATEMENT = "Royalty statement: # to the label, # to you, # from tours and brands";

// ---- lists

namespace dept {
inline constexpr Text AR = "A&R", MARKETING = "Marketing", PROMO = "Radio & streaming", RADIO = "Radio",
                      LEGAL = "Legal", FINANCE = "Finance";
inline constexpr Text
    AR_NOTE = "Finds more talent, reads their potential, develops artists faster, picks better singles.",
    MARKETING_NOTE = "Campaigns cost less and lift releases more.",
    PROMO_NOTE = "Pitches releases to playlists and radio: a push now and then.",
    RADIO_NOTE = "Pitches releases to the radio: a push now and then.", // before the internet
    LEGAL_NOTE = "Better deals. 360 deals at level 2, buying labels at 3, poaching at 4.",
    FINANCE_NOTE = "Lower overheads, a monthly forecast, a better IPO valuation.";
} // namespace dept

namespace plan {
inline constexpr Text CAMP = "Camp", IMAGE = "Image", SOCIAL = "Buzz", REST = "Rest";
inline constexpr Text CAMP_NOTE = "Writing camps and coaches: power grows towards the artist's potential.",
                      IMAGE_NOTE = "Stylists, photographers, a look of their own: every release hits harder.",
                      SOCIAL_NOTE = "Interviews and fan events: buzz for the next release. It fades quickly.",
                      REST_NOTE = "Time off. Nothing grows but the mood.",
                      NONE_NOTE = "Nobody looks after this artist yet. Choose a plan.";
} // namespace plan

namespace kind {
inline constexpr Text SINGLE = "Single", EP = "EP", ALBUM = "Album";
}
namespace budget {
inline constexpr Text DEMO = "Demo", STUDIO = "Studio", PREMIUM = "Premium";
}
namespace campaign {
inline constexpr Text NONE = "No promo", SMALL = "Small", BIG = "Big", MASSIVE = "Massive";
inline constexpr std::array ALL{NONE, SMALL, BIG, MASSIVE};
} // namespace campaign
namespace state {
inline constexpr Text PLANNED = "Scheduled", OUT = "Just out", HIT = "Hit", FLOP = "Flop", DONE = "Solid";
}
namespace offer {
inline constexpr Text LOW = "Lowball", FAIR = "Fair", STAR = "Star deal", DEAL360 = "360";
inline constexpr std::array ALL{LOW, FAIR, STAR, DEAL360};
} // namespace offer

// ---- the headquarters

namespace hq {
inline constexpr Text TAB_HQ = "HQ", TAB_ROSTER = "Roster", TAB_AR = "A&R", TAB_STAFF = "Staff",
                      TAB_DEALS = "Deals";
inline constexpr Text FOUND_TITLE = "Start your own label",
                      FOUND_NOTE = "Sign artists, plan their records and keep what the majors would take. "
                                   "Hit or no hit, the office costs # a week, and each artist another #.",
                      NAME = "Name on the door", GENRE = "House sound",
                      POPULARITY = "Popularity # needed, you have #", FOUND = "Found the label",
                      FOUNDED = "Doors open. Now sign somebody";
inline constexpr Text WEEK_PROFIT = "This week's profit, with your own songs", SHARE = "Market share",
                      RANK = "No. # of # labels", PRESTIGE = "Prestige", PRESTIGE_SUB = "Artists sign for less",
                      ARTISTS = "Artists", ARTISTS_SUB = "Under contract", SALARIES = "Payroll",
                      SALARIES_SUB = "A week, all staff", FORECAST = "Next four weeks: about #";
inline constexpr Text ALERTS = "On your desk", ALL_QUIET = "Nothing urgent. Enjoy your coffee.",
                      ALERT_LEAVING = "# may leave in # {week|weeks}: the mood is low",
                      ALERT_UNHAPPY = "# is unhappy and may leave",
                      ALERT_PLAN = "# could get better: choose a plan",
                      ALERT_FADING = "The talk about # is dying down", ALERT_RELEASE = "#: # out any day now",
                      IMPRINT_LINE = "Imprint: # (#)";
inline constexpr Text CLOSE_LABEL = "Close the label", CLOSE_LABEL_SURE = "Sure? All contracts end today";
inline constexpr Text NO_ROSTER = "No artists yet. A&R knows whom you could sign.", AUTOPILOT = "Autopilot",
                      MORALE = "Mood #%", WEEKS_LEFT = "# wk left";

inline constexpr Text PROSPECTS = "New talent",
                      NO_PROSPECTS = "Nobody new this week. A bigger A&R department hears more demos.",
                      PROSPECT_SUB = "#  ·  # years  ·  power #", POTENTIAL = "Potential", BUZZ = "Buzz",
                      SIGN_FOR = "Sign · #", FREE_AGENTS = "Artists you can bid for",
                      NO_AGENTS = "Every artist is under contract.", AGENT_SUB = "#  ·  power #",
                      ENDS_IN = "free in # wk", ASKS = "asks # + #%";

inline constexpr Text HEAD = "Head: #", NOBODY = "Nobody hired", SALARY = "# a week", HIRE = "Hire · #",
                      UPGRADE = "Upgrade · #", CLOSE = "Close", CLOSE_SURE = "Close it?";

inline constexpr Text DISTRIBUTION = "Distribution",
                      DISTRIBUTION_NOTE = "A major puts your records in every shop: 10% more reach for 15% of your "
                                          "income. Binding for two years.",
                      DIST_WITH = "Distributed by #", DIST_TERMS = "10% more reach, 15% of the income", END = "End",
                      SIGN = "Sign", OF_MARKET = "#% of the market", BUY_SURE = "Sure?";
inline constexpr Text IMPRINTS = "Imprints",
                      IMPRINTS_NOTE = "A second name on the door for # wins over artists of its genre.",
                      IMPRINT_NAME = "# #", OPEN = "Open";
inline constexpr Text CATALOGS = "Back catalogues",
                      CATALOGS_NOTE = "Old songs keep paying. Buy what their artists still own.",
                      CATALOG_SUB = "# {song|songs}  ·  # a year", NO_CATALOGS = "No catalogue is for sale.";
inline constexpr Text ACQUIRE = "Labels for sale", ACQUIRE_NOTE = "You take over the whole roster, moods and all.",
                      TARGET_SUB = "# {artist|artists}  ·  #% of the market", NO_TARGETS = "No label is for sale.";
inline constexpr Text POACH = "Poaching",
                      POACH_NOTE = "Buy an artist out of a rival's contract. Rivals remember every call.",
                      POACH_SUB = "power #  ·  #";
} // namespace hq

// ---- an artist's page

namespace art {
inline constexpr Text DEAL_360 = "360 deal", POWER = "Power", MORALE = "Mood", IMAGE = "Image", BUZZ = "Buzz",
                      CONTRACT = "Contract", ROYALTY = "Royalty";
inline constexpr Text DEVELOPMENT = "Development", PER_WEEK = " / wk", FREE = "Free", AUTOPILOT = "Autopilot",
                      AUTOPILOT_NOTE = "Your team schedules a new release every few months, and pays for it.",
                      CAMPAIGN_NOTE =
                          "Until you schedule something, this artist releases at will. Each time, promo is:";
inline constexpr Text PLAN_RELEASE = "Next release", IN_WEEKS = "In # {week|weeks}",
                      WEEKS_AGO = "# {week|weeks} ago", PLAN_FOR = "Schedule it · #",
                      ONE_PLANNED = "One release is on the schedule", RELEASES = "Releases", CANCEL = "Pull it",
                      CANCEL_SURE = "Lose the money?", DROP = "Drop from the label",
                      DROP_SURE = "Sure? Their contract ends today";
} // namespace art

// ---- the masters

namespace masters {
inline constexpr Text TITLE = "YOUR MASTERS",
                      NO_DEAL = "No label contract is running. What you release now belongs to you.",
                      SONGS = "Songs made under contract", NONE = "No label holds a song of yours.",
                      YOURS = "Yours", BUY = "Buy · #", CLASSIC = "Classic record deal", DEAL_360 = "360 deal",
                      LICENSE = "Licensing deal", DISTRIBUTION = "Distribution only";
} // namespace masters
namespace rights {
inline constexpr Text TITLE = "Who owns the masters?", LICENSED = "The label for 5 years, then you",
                      YOURS = "You do, from the first day", LABELS = "The label does",
                      CUT_360 = "It also takes # of tours and brands";
} // namespace rights

// ---- the market

namespace market {
inline constexpr Text NO_ARTISTS = "No artists", NO_RELEASES = "No releases";
}

} // namespace game::labelco::strings
