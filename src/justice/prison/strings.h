// What is said before courts, behind bars and on the run.
#pragma once

#include "core/i18n/i18n.h"

namespace game::prison::strings {

using Text = i18n::TextOf<"prison">;
using Arrest = i18n::TextOf<"jail">;

inline constexpr Arrest HANDS_UP = "HANDS UP!", POLICE = "The police caught you", GETTING = "You're getting",
                        IN_PRISON = "in prison";
inline constexpr i18n::TextOf<"home"> WEEKS_LEFT = "You are in prison (weeks left: #)";

// ---- the court

inline constexpr Text COURT = "COURT", CHARGE_DRUGS = "DRUG DEALING", CHARGE_ROBBERY = "ARMED ROBBERY",
                      CHARGE_MURDER = "CONTRACT KILLING", CHARGE_ORGANIZED = "ORGANIZED CRIME",
                      CHARGE_SECURITIES = "SECURITIES FRAUD", CHARGE_OTHER = "THE PEOPLE";
inline constexpr Text AKA = "alias", PRIORS = "PRIOR CONVICTIONS", ASKS = "THE PROSECUTION ASKS FOR",
                      RISK = "A TRIAL MAY MAKE IT LONGER",
                      REVOKED_NOTE = "You were on parole. That makes it half as long again.",
                      FUGITIVE_NOTE = "You were on the run. What you still owe comes on top.",
                      JUDGE_LINE = "\"You stand before this court for one reason: you had a choice.\"",
                      ACCEPT = "ACCEPT THE SENTENCE", TRIAL = "TAKE IT TO TRIAL", ON_TRIAL = "THE JURY IS OUT";
inline constexpr Text NOT_GUILTY = "NOT GUILTY", ACQUITTED = "You walk out of the courthouse a free person.",
                      RETURNED = "Not guilty of this. The old sentence waits.", SENTENCED = "SENTENCED",
                      LIFE = "LIFE SENTENCE",
                      LIFE_LINE = "The judge puts the gavel down once. There is nothing left to appeal.",
                      LIFE_BODY = "# will spend the rest of life behind bars.", // full name
    LIFE_LAST = "Only a way out at night is left.", LIFE_SERVING = "You are serving a life sentence";
inline constexpr Text MONTH = "# MONTH", MONTHS = "# MONTHS", YEAR = "# YEAR", YEARS = "# YEARS",
                      CONTINUE = "CONTINUE";

// ---- parole

inline constexpr Text PAROLE_WAITS = "The parole board hears you this week", PAROLE_HEARING = "PAROLE HEARING",
                      PAROLE_BOARD = "Before the board", PLEAD = "PLEAD YOUR CASE",
                      PAROLE_LINE = "\"Say it in your own words. Why should this board trust you?\"",
                      SERVED = "# / # MONTHS", GRANTED = "GRANTED", DENIED = "DENIED",
                      GRANTED_LINE = "\"One chance. I will be watching.\"",
                      DENIED_LINE = "\"Next time bring me something better than regret.\"";
inline constexpr Text PAROLE_START = "Ms. Ortega is your parole officer now. Stay clean.",
                      PAROLE_STATUS = "On parole: # {week|weeks} left",
                      PAROLE_COMPLETE = "Parole complete. The state is done with you.",
                      PAROLE_REVOKED = "PAROLE REVOKED";

// the artist's name
inline constexpr Text ARREST_NEWS = "# was arrested", ACQUITTAL_NEWS = "# was acquitted and went home";
inline constexpr Text SENTENCE_NEWS = "# goes to prison", LIFE_NEWS = "# goes to prison for life";

// ---- a way out at night

inline constexpr Text ESCAPE_OFFER = "ESCAPE ATTEMPT", ESCAPE_SUB = "A night run";
// weeks of the manhunt; the artist's name
inline constexpr Text ESCAPED_LINE = "You are out. The manhunt will last # weeks",
                      ESCAPE_NEWS = "# has escaped from prison";
// weeks more to serve, weeks until the next attempt
inline constexpr Text CAUGHT_LINE =
                          "# {week is|weeks are} added to your sentence, and the next chance comes in # weeks.",
                      CAUGHT_LIFE_LINE = "The next chance comes in # weeks.";
inline constexpr Text FUGITIVE_STATUS = "On the run: # {week|weeks} until the manhunt ends",
                      MANHUNT_OVER = "The manhunt is called off. Nobody is looking for you any more",
                      RECAPTURED = "The police found you: back to prison for # {week|weeks}",
                      RECAPTURED_LIFE = "The police found you: back to prison for life",
                      RECAPTURED_NEWS = "# was found and is back in prison";

inline constexpr Text ESCAPE_TITLE = "NIGHT RUN", NOT_NOW = "No escape now. Tonight the yard is watched too well.",
                      MAX_SECURITY = "MAXIMUM SECURITY: one guard more, and less time",
                      ESCAPE_RULES =
                          "Swipe or tap to take a step. Fetch the bolt cutters, then reach the gap before dawn. "
                          "Nobody moves until you do, and white dots show where the guards step next.",
                      LEGEND_GUARD = "Guard - sees two steps ahead", LEGEND_LIGHT = "Searchlight - sweeps its row",
                      LEGEND_BUSH = "Bush - nobody sees you", LEGEND_CUTTERS = "Bolt cutters - for the chain",
                      LEGEND_GAP = "The gap - chained until you cut it";
inline constexpr Text TONIGHT = "TONIGHT", TONIGHT_LINE = "Guards: # · Searchlights: # · Moves: #",
                      // weeks more to serve, weeks until the next attempt, weeks of the manhunt
    ESCAPE_STAKES = "Caught: # more {week|weeks}, and no other try for # weeks. Out: a manhunt for # weeks.",
                      ESCAPE_STAKES_LIFE = "Caught: no other try for # weeks. Out: a manhunt for # weeks.",
                      START = "START THE RUN";
inline constexpr Text DAWN_IN = "DAWN IN #", WAIT = "WAIT", CUTTERS = "CUTTERS", BEST = "BEST #",
                      LOCKED = "Chained. You need the bolt cutters", GOT_CUTTERS = "Got the cutters. Now the gap",
                      CLOSE = "That was close", ESCAPED = "YOU'RE OUT", CAUGHT = "CAUGHT",
                      DAWN = "The sun was faster.", SEEN = "You were seen.";
// weeks of the manhunt
inline constexpr Text STARS_1 = "Out, with half the prison awake. The manhunt lasts # weeks.",
                      STARS_2 = "Out, and only the dog noticed. The manhunt lasts # weeks.",
                      STARS_3 = "Out, and nobody knew before breakfast. The manhunt lasts # weeks.";

} // namespace game::prison::strings
