// What players see of each other, read from what other programs may have written: every text has a limit, and what
// is of no use is missing.
#pragma once

#include "online/identity.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace game::online {

template <class Type>
using Got = std::function<void(const net::Error& error, const Type& value)>;

struct RizidiStyle {
    std::string accent = "mint", name, bubble = "solid", banner = "none";
};

struct Profile {
    std::string uid;
    std::string name, artist; // nickname, and the stage name of the open career
    std::string code, color, provider, status;
    int64_t seen = 0; // milliseconds since 1970
    int avatarV = 0;  // version of the picture, 0 for none
    RizidiStyle style;
    const std::string& shown() const { return artist.empty() ? name : artist; }
    // Artists may have the same name; a nickname belongs to one player.
    std::string nick() const { return name.empty() || name == "Player" ? "" : "@" + name; }
};

struct CareerCard {
    std::string artist, best, label, home;
    int year = 0, peak = 0, level = 0, awards = 0, trophies = 0; // `peak` 0: never charted
    double fans = 0, weekly = 0, bestStreams = 0;
    std::optional<double> worth;  // whoever hides it has none
    std::optional<int> countries; // only with `home`
};

struct Message {
    std::string id, uid, text;
    int64_t ts = 0;

    // ---- of a room
    std::string name, nc; // sender, and the colour of the name
    int av = 0;           // version of the sender's picture

    // ---- of a conversation
    struct Reply {
        std::string id, text;
    };
    struct Card {
        std::string kind, title, line; // "song", "chart", "album" or "award"
    };
    struct Invite {
        std::string artist;
        double fans = 0;
        bool accepted = false;
    };
    std::string img; // base64, see avatars::messagePhoto
    std::optional<Reply> reply;
    std::optional<Card> card;
    std::optional<Invite> invite;
    std::map<std::string, std::string> re; // who -> one of rizidi_rules::REACTION_LIST
};

struct InboxEntry {
    std::string other, name, last;
    int64_t ts = 0;
    int unread = 0;
};
struct FriendRequest {
    std::string from, name;
    int64_t ts = 0;
};
struct Score {
    std::string uid, name;
    double score = 0;
};

} // namespace game::online
