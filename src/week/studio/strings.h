// The texts of the MONEY tab, by number. Side jobs take their titles from here too.
#pragma once

#include "core/i18n/i18n.h"

namespace game::studio::strings {

inline const i18n::Table TEXTS("studio", {{"1", "VEHICLES"},
                                          {"2", "REAL ESTATE"},
                                          {"3", "CLOTHES"},
                                          {"4", "DISHWASHER"},
                                          {"5", "CLEANER"},
                                          {"6", "DOG WALKER"},
                                          {"7", "BABYSITTER"},
                                          {"8", "WAITER"},
                                          {"9", "CASHIER"},
                                          {"10", "FOOD DELIVERY"},
                                          {"11", "TAXI DRIVER"},
                                          {"12", "MECHANIC"},
                                          {"13", "JEWELRY"},
                                          {"14", "FACTORIES"},
                                          {"15", "Spending"},
                                          {"16", "week"},
                                          {"17", "RECORD LABEL"},
                                          {"18", "INDEPENDENT"},
                                          {"19", "Click Here To see all Contracts!"},
                                          {"20", "weeks"},
                                          {"21", "JOB"},
                                          {"23", "Weeks to fight"},
                                          {"24", "TOURS"},
                                          {"25", "TOUR"},
                                          {"26", "CLUB DJ"},
                                          {"27", "MUSIC TEACHER"},
                                          {"28", "GANG MEMBER"},
                                          {"29", "BURGER FLIPPER"},
                                          {"30", "GHOSTWRITER"},
                                          {"31", "BURGLAR"},
                                          {"32", "ACTOR"}});

} // namespace game::studio::strings
