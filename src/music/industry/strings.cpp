#include "music/industry/strings.h"

namespace game::industry::strings {

const i18n::Table
    TEXTS("industry",
          {{"ERA_BOOM", "enters a golden era - the whole scene is moving to"},
           {"ERA_SLUMP", "is fading: a long dry spell begins for"},
           {"ERA_OVER", "era is over"},
           {"CROSSOVER", "brings new listeners to"},
           {"TITLE", "AWARD CAMPAIGN"},
           {"INFO", "Spend in the autumn (weeks 36-48) to be nominated more often at the awards in January."},
           {"CLOSED", "OPEN IN WEEKS 36 - 48"},
           {"BOUGHT", "CAMPAIGN BOOKED"},
           {"ALREADY", "YOU ALREADY BOOKED ONE THIS YEAR"},
           {"NEED_CASH", "NOT ENOUGH CASH"},
           {"NEED_ENERGY", "NOT ENOUGH ENERGY"},
           {"NOMINATIONS", "NOMINATION BARS"},
           {"BOOKED", "BOOKED FOR THE NEXT AWARDS"},
           {"BOOK", "BOOK"}});

} // namespace game::industry::strings
