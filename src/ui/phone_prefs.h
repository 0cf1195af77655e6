// The settings of a career's phone, one small file a slot. Values are texts; a switch is "1" or "0". All functions
// speak of the current slot.
//
//     if (phone_prefs::on("sounds")) ...
//     phone_prefs::set("focus", "work");
#pragma once

#include "core/i18n/i18n.h"

#include <optional>
#include <string>

namespace game::ui::phone_prefs {

std::string fileFor(int slot);

std::optional<std::string> get(const std::string& key); // what is stored, or the default, or nothing
bool on(const std::string& key);
double number(const std::string& key, double fallback = 0);
void set(const std::string& key, const i18n::Value& value);

void newCareer(int slot); // all settings back to their defaults
void reset();

// Sound effects and vibration as this phone wants them; the soundtrack has a switch of its own.
void applyAudio();

std::optional<std::string> focus();                   // "dnd", "personal", "work", "sleep", or nothing
bool notificationsShow(const std::string& app = {});  // of any app, or of this one
std::string time(const std::string& pattern);         // of the phone's clock
std::string deviceName(const std::string& name = {}); // `name` is the artist's

} // namespace game::ui::phone_prefs
