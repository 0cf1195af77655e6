// What a career keeps of its business: licensing offers and staff.
#pragma once

#include <string_view>

namespace game::db {
class Connection;
}

namespace game::business::schema {

void ensure(db::Connection& db, int who);
int level(db::Connection& db, int who, std::string_view role); // 0: nobody is hired
void refresh(db::Connection& db, int who);                     // what the staff does to pay, taxes and fines

} // namespace game::business::schema
