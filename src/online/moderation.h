// Admins, and what they do: bans, mutes, reports, the announcement, and pictures or texts that have to go.
#pragma once

#include "online/records.h"

#include <set>

namespace game::online::admin {

using net::Done;

inline constexpr int64_t FOREVER = 9007199254740000;

struct Sanction {
    std::string uid, name, reason, by;
    int64_t until = 0, ts = 0; // milliseconds since 1970
};
struct Report {
    std::string id, by, about, text, where;
    int64_t ts = 0;
};

inline std::set<std::string> set; // all admins, as last loaded
bool is(const std::string& uid);
bool amI();
void load(Done done = {});
void claim(std::function<void()> done); // settles after a sign-in whether the player is one

bool active(const Sanction&);
std::string untilText(const Sanction&); // "permanently", "until 18:30, 04 May"
// The player's ban and mute, where there are any in force.
void status(
    const std::string& uid,
    std::function<void(const net::Error&, const std::optional<Sanction>& ban, const std::optional<Sanction>& mute)>
        done);

// Without minutes for good.
void ban(const std::string& uid, const std::string& name, std::optional<int> minutes, const std::string& reason,
         Done done);
void mute(const std::string& uid, const std::string& name, std::optional<int> minutes, const std::string& reason,
          Done done);
void unban(const std::string& uid, Done done);
void unmute(const std::string& uid, Done done);
void sanctions(const std::string& branch,
               Got<std::vector<Sanction>> done); // "bans" or "mutes" in force, newest first

void reports(Got<std::vector<Report>> done); // newest first
void dismiss(const std::string& id, Done done);
void deleteMessage(const std::string& id, const std::string& room, Done done);
void clearLobby(Done done);
void announcement(Got<std::string> done); // "" for none
void announce(const std::string& text, Done done);
void find(const std::string& text, Got<std::optional<Profile>> done); // by nickname or friend code
void removePicture(const std::string& uid, Done done);
void clearStatus(const std::string& uid, Done done);
void setAdmin(const std::string& uid, bool on, Done done);

struct Counts {
    int players = 0, admins = 0, reports = 0, lobby = 0, bans = 0;
};
void overview(std::function<void(const Counts&)> done);

} // namespace game::online::admin
