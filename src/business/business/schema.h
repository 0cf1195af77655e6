// What a career keeps of its business: the terms of its label contracts, licensing offers, staff, the loan and the
// taxes of past years.
#pragma once

#include "career/switches.h"

#include <string_view>

namespace game::db {
class Connection;
}

namespace game::business::schema {

void ensure(db::Connection& db, int who);
int level(db::Connection& db, int who, std::string_view role); // 0: nobody is hired
void refresh(db::Connection& db, int who);                     // what the staff does to pay, taxes and fines

} // namespace game::business::schema
