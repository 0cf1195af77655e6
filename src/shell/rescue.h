// Keeps one older good copy of the save, finds out whether the save is damaged, and leads back to the copy, or on
// with what can still be read.
#pragma once

#include "core/outcome.h"

#include <cstdint>
#include <optional>
#include <string>

namespace game::shell::rescue {

// While the title stands: the save is examined, and copied once a day. The older copy stays until the storage has
// found the newer one in order.
void watch();
bool isDue(); // the copy is older than a day
// The storage looks through the save, beside the game. A damaged one is mended, or the game says so in place of
// playing on.
void examine(bool suspected = false);
bool isWhole(const std::string& path);   // takes a second for a long career
bool isDamaged(const std::string& path); // and not only out of reach

std::optional<int64_t> copied(); // when, in seconds since 1970; nothing without a copy
std::optional<int64_t> played(); // the same for the save
bool isWritable();               // as far as the system is concerned
bool isReadable();               // careers of a damaged save

// These leave all older files in the folder, under names of their own.
bool mend();        // a new file with all rows takes the save's place, if they can be read: all else is made anew
Outcome salvage();  // one with the rows that can still be read does
Outcome goBack();   // the copy takes the save's place
bool beginAnew();   // no save and no copy are left in their places
void finishGoing(); // before the save is opened: the game may have been killed on the way back to the copy
// A file and its journal, under the next free name: what was set aside is never written over. The three newest
// stay, and all copies.
bool setAside(const std::string& name, const std::string& as);

} // namespace game::shell::rescue
