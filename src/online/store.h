// Everything that Rizidi reads and writes about players and their talk. An error is "" when it went well, a word of
// `net`, or a sentence for the player; what a refused operation was given stays unsent.
#pragma once

#include "online/records.h"

#include <array>
#include <set>
#include <utility>

namespace game::online::store {

using net::Done;

inline constexpr std::array<std::pair<const char*, const char*>, 3> ROOMS{
    {{"general", "General"}, {"tips", "Help & Tips"}, {"trade", "Trading Codes"}}};
// The room of each of the game's languages, in their order, and its label.
inline constexpr std::array<std::pair<const char*, const char*>, 14> LANG_ROOMS{{{"en", "English"},
                                                                                 {"pl", "Polski"},
                                                                                 {"pt", "Português"},
                                                                                 {"de", "Deutsch"},
                                                                                 {"fr", "Français"},
                                                                                 {"es", "Español"},
                                                                                 {"it", "Italiano"},
                                                                                 {"zh", "中文"},
                                                                                 {"cs", "Čeština"},
                                                                                 {"sv", "Svenska"},
                                                                                 {"ru", "Русский"},
                                                                                 {"sk", "Slovenčina"},
                                                                                 {"lt", "Lietuvių"},
                                                                                 {"ar", "العربية"}}};

struct Cleaned {
    std::string text, why; // why it can't be sent, "" for a good one
};
Cleaned clean(const std::string& text); // bad words become stars
std::string pairKey(const std::string& a, const std::string& b);

// ---- profiles and friend codes
void profile(Got<std::optional<Profile>> done);                        // mine
void ensureProfile(const std::string& artist, Got<Profile> done);      // after every sign-in
void setLook(const RizidiStyle& style, Done done);                     // mine
void setStatus(const std::string& status, Done done);                  // "" takes it away
void player(const std::string& uid, Got<std::optional<Profile>> done); // kept for a minute
void players(const std::vector<std::string>& uids, Got<std::vector<Profile>> done);
const Profile* kept(const std::string& uid); // as it was read last, or nothing
std::string nick(const std::string& uid);    // "@ann" of a kept one
void forget(const std::string& uid);         // that player's profile has changed
void byCode(const std::string& code, Got<std::optional<Profile>> done);
void touch(); // I am here

// ---- rooms: the newest messages, oldest first
void lobby(Got<std::vector<Message>> done, const std::string& room = "general");
void sendLobby(const std::string& text, const Profile& me, Done done, const std::string& room = "general");

// ---- conversations
struct Extras {
    std::string img;
    std::optional<Message::Reply> reply;
    std::optional<Message::Card> card;
    std::optional<Message::Invite> invite;
    bool none() const { return img.empty() && !reply && !card && !invite; }
};
void inbox(Got<std::vector<InboxEntry>> done); // newest first
// Not `whole`: reactions to what stands before the last photo are as they were, and the photos don't travel again.
void conversation(const std::string& other, Got<std::vector<Message>> done, bool whole = true);
void send(const std::string& other, const std::string& otherName, const std::string& text, const Profile& me,
          Done done, const Extras& extras = {});
// It was sent, and only the answer was lost.
void hasArrived(const std::string& other, const std::string& otherName, const std::string& text, const Profile& me);
void react(const std::string& other, const std::string& message, const std::string& emoji, Done done); // "": none
void markRead(const std::string& other);
void markSeen(const std::string& other);
void seenOf(const std::string& other, Got<int64_t> done); // milliseconds since 1970, 0 for never
void typing(const std::string& other);
void typingOf(const std::string& other, Got<int64_t> done);

// ---- friends
void friends(Got<std::vector<Profile>> done); // by name
void addFriend(const std::string& uid, Done done);
void sendRequest(const std::string& to, const Profile& me, Done done);
void requests(Got<std::vector<FriendRequest>> done); // newest first
void acceptRequest(const std::string& from, Done done);
void declineRequest(const std::string& from, Done done);
void syncAccepted(Got<int> done); // friends who said yes since the last time
void blocked(Got<std::set<std::string>> done);
void block(const std::string& uid, bool on, Done done);
void report(const std::string& about, const std::string& text, const std::string& where,
            Done done); // "dm", "lobby"

// ---- careers
void putCard(const CareerCard& card, Done done = {});
void card(const std::string& uid, Got<std::optional<CareerCard>> done);
void cards(const std::vector<std::string>& uids,
           std::function<void(const std::map<std::string, CareerCard>&)> done);
void postScore(int64_t week, double score, const std::string& name, Done done = {});
void challenge(int64_t week, Got<std::vector<Score>> done); // the best first

} // namespace game::online::store
