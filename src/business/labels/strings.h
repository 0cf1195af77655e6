// The texts of the offers board, of the contract page and of the running contract.
#pragma once

#include "core/i18n/i18n.h"

namespace game::labels::strings {

inline const i18n::Table BOARD("labels", {{"1", "weeks"}, {"3", "NO OFFERS"}});

inline const i18n::Table SIGN("labelsign", {{"1", "Contract fee"},
                                            {"2", "What is the contract about?"},
                                            {"3", "How much time do you have?"},
                                            {"4", "weeks (to"},
                                            {"6", "Labels take % from your revenue"},
                                            {"7", "from views (label songs)"},
                                            {"8", "from concerts & shows"},
                                            {"9", "more concerts & shows"},
                                            {"10", "During the contract:"},
                                            {"11", "our studio for free"},
                                            {"12", "promotion for free"},
                                            {"13", "off on features, video directors,"},
                                            {"14", "producers, ghostwriters and studio"}});

inline const i18n::Table CONTRACT("labelcontract", {{"CONTRACT", "CONTRACT"},
                                                    {"WEEKS", "weeks"},
                                                    {"MUST_FULFILL", "You have to fulfill your contract"},
                                                    {"BEFORE", "before"},
                                                    {"WEEK", "week"},
                                                    {"FINE", "You will pay a fine of"},
                                                    {"FINE_IF_LATE", "if you don't do it on time"},
                                                    {"FULFILLED", "You've fulfilled your contract"},
                                                    {"CAN_TERMINATE", "You can terminate it now"},
                                                    {"TRACKS", "tracks"},
                                                    {"BREAK", "BREAK THE DEAL & PAY A FINE"},
                                                    {"CANT_AFFORD", "YOU CAN'T AFFORD THIS"},
                                                    {"SURE", "ARE YOU SURE?"}});

} // namespace game::labels::strings
