/*
 * Turns what a player does with friends, rooms, conversations and careers into reads and writes on
 * a tree of JSON records, and the answers back into typed values. A public function builds a path,
 * often from `me()` or `pairKey()`, hands it to `net`, and calls `done` from the answer. What
 * comes back goes through the readers of the unnamed namespace first, which cut, clamp or drop
 * what doesn't fit. Between calls it keeps the profiles read lately, the last conversation, and
 * the times of the last message and the last typing notice. `ensureProfile()` makes the profile
 * and friend code that the other calls build on.
 */
#include "online/store.h"

#include "core/random.h"
#include "engine/time.h"
#include "online/config.h"
#include "online/net.h"
#include "online/read.h"
#include "online/rizidi_rules.h"

#include <algorithm>

namespace game::online::store {

using engine::utf8::cutBytes;
using net::Error;
using net::Json;

namespace {

// The 32 signs leave out I, O, 0 and 1, which are easily mistaken for each other. `newProfile()`
// draws indexes 0 to 31 here and 0 to 5 in the colours, so those ranges must change together with
// the lists.
constexpr const char *ALPHABET = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789",
                     *COLORS[] = {"teal", "violet", "orange", "pink", "blue", "lime"};
// Names and previews are measured in bytes, so a letter outside ASCII takes more than one of them.
constexpr size_t CODE_LENGTH = 6, LONGEST_NAME = 64, PREVIEW_MAX = 60;
constexpr int CODE_TRIES = 6;
constexpr int64_t KEPT = 60;        // seconds
constexpr double TYPING_GAP = 3000; // milliseconds
constexpr const char* BAD_WORDS[] = {"fuck",   "shit",  "bitch",  "cunt",   "whore", "slut",
                                     "nigger", "nigga", "faggot", "retard", "kike"};

// The typing time starts far below zero so that the first notice goes out even when the clock has
// just begun: at 500 the gap is already 10500, more than 3000.
double lastSend = 0, lastTyping = -10000;
// A negative span counts as outside, so a clock that was set back makes a kept profile stale
// instead of keeping it for too long.
bool within(double since, double gap) { return since >= 0 && since < gap; }
struct Known {
    Profile profile;
    int64_t read = 0;
};
// Filled by `player()` and emptied one by one by `forget()`. An entry older than `KEPT` stays
// until it is read again, because `kept()` and `nick()` still show it.
std::map<std::string, Known> known;

// Empty when nobody is signed in. Paths are built from it without a check, so a caller needs a
// user first; `touch()` tests that for itself.
std::string me() { return net::user ? net::user->uid : ""; }
std::string shownName(const Profile& profile) {
    return profile.shown().empty() ? "Player" : cutBytes(profile.shown(), LONGEST_NAME);
}

// Makes an answer handler out of a `Done` that cares for the error alone. An empty `done` is fine,
// which `putCard()` and `postScore()` need, as theirs is empty by default.
net::Answer only(Done done) {
    return [done = std::move(done)](const Error& error, const Json&) {
        if (done) done(error);
    };
}
// Refusals found before any request go through `net::later`, as a kept profile does in `player()`,
// instead of calling `done` from within the caller's own call.
void fail(const Done& done, const std::string& why) {
    net::later([=] { done(why); });
}

// Builds a profile from whatever stands in the record. A style field without text falls back to
// its default, such as "mint", and `avatarV` is clamped before it becomes an int, so 5000000000
// turns into 1000000000.
Profile readProfile(const std::string& uid, const Json& record) {
    const Json& style = read::field(record, "style");
    auto chosen = [&](const char* name, const std::string& otherwise) {
        std::string text = read::text(style, name, 16);
        return text.empty() ? otherwise : text;
    };
    return {.uid = uid,
            .name = read::text(record, "name", LONGEST_NAME),
            .artist = read::text(record, "artist", LONGEST_NAME),
            .code = read::text(record, "code", CODE_LENGTH),
            .color = read::text(record, "color", 16),
            .provider = read::text(record, "provider", 16),
            .status = read::text(record, "status", PREVIEW_MAX),
            .seen = read::whole(record, "seen"),
            .avatarV = int(std::clamp<int64_t>(read::whole(record, "avatarV"), 0, 1000000000)),
            .style = {.accent = chosen("accent", "mint"),
                      .name = chosen("name", ""),
                      .bubble = chosen("bubble", "solid"),
                      .banner = chosen("banner", "none")}};
}

// A conversation has two people, so two reactions are enough. An emoji outside the list is skipped
// and doesn't use up one of the two places.
std::map<std::string, std::string> readReactions(const Json& record) {
    std::map<std::string, std::string> reactions;
    read::each(record, [&](const std::string& who, const Json& emoji) {
        std::string text = read::text(emoji, 16);
        if (std::ranges::count(rizidi_rules::REACTION_LIST, text) && reactions.size() < 2) reactions[who] = text;
    });
    return reactions;
}

// Limits each field by itself, so one bad field costs only that field and not the message.
Message readMessage(const std::string& id, const Json& record) {
    Message message{.id = id,
                    .uid = read::text(record, "uid", 128),
                    .text = read::text(record, "text", config::MESSAGE_MAX),
                    .ts = read::whole(record, "ts"),
                    .name = read::text(record, "name", LONGEST_NAME),
                    .nc = read::text(record, "nc", 16),
                    .av = int(std::clamp<int64_t>(read::whole(record, "av"), 0, 1000000000))};
    // An image that is too long is left out whole, not cut like a text, since part of an image's
    // data is of no use.
    if (const Json& img = read::field(record, "img");
        img.is_string() && img.get_ref<const std::string&>().size() <= rizidi_rules::IMG_MAX)
        message.img = img;
    if (const Json& reply = read::field(record, "reply"); reply.is_object())
        message.reply = {.id = read::text(reply, "id", 64), .text = read::text(reply, "text", PREVIEW_MAX)};
    if (const Json& card = read::field(record, "card"); card.is_object())
        message.card = {.kind = read::text(card, "kind", 16),
                        .title = read::text(card, "title", 80),
                        .line = read::text(card, "line", 120)};
    // Only a real JSON true counts as accepted, not 1 or "true", and a negative number of fans
    // becomes 0.
    if (const Json& invite = read::field(record, "invite"); invite.is_object())
        message.invite = {.artist = read::text(invite, "artist", LONGEST_NAME),
                          .fans = std::max(0.0, read::number(invite, "fans")),
                          .accepted = read::field(invite, "accepted") == Json(true)};
    message.re = readReactions(read::field(record, "re"));
    return message;
}

std::vector<Message> readMessages(const Json& branch, size_t most) {
    std::vector<Message> messages;
    read::each(branch, [&](const std::string& id, const Json& record) {
        if (!record.is_object() || net::encode(id) != id) return; // nobody could react to it, nor take it away
        Message message = readMessage(id, record);
        // Judged after reading, so a message whose only content was an oversized image is dropped
        // here too.
        bool says =
            !message.text.empty() || !message.img.empty() || message.reply || message.card || message.invite;
        if (says) messages.push_back(std::move(message));
    });
    // Ordered by id and not by `ts`: `newest()` asks for the last keys and `conversation()`
    // compares ids with the photo's, and the three must agree on what is newer.
    std::ranges::sort(messages, {}, &Message::id);
    // The oldest stand in front and go first: of 83 messages with a limit of 80, the first three
    // are erased.
    if (messages.size() > most) messages.erase(messages.begin(), messages.end() - long(most));
    return messages;
}

constexpr size_t TALK = 80, ROOM = 60; // messages that are read
// Holds one conversation at a time. `wholeTalk()` replaces it after a read that went well, and
// `conversation()` then renews its end in place.
struct {
    std::string path;
    std::vector<Message> messages;
} lastTalk; // as it was read

std::string newest(size_t count) { return "orderBy=\"$key\"&limitToLast=" + std::to_string(count); }
// Both "" and "general" lead to the lobby, while "tips" gives "/rooms/tips".
std::string roomPath(const std::string& room) {
    return room.empty() || room == "general" ? "/lobby" : "/rooms/" + room;
}
std::string dm(const std::string& other) { return "/dms/" + pairKey(me(), other); }

// Why it must wait, or "" when it may go: then the next one has to wait.
std::string pace() {
    // Rooms and conversations share this one gap. The time is taken before the request leaves, so
    // a message that fails on the way counts as well; callers therefore ask only once everything
    // else is in order.
    double now = engine::clock::running();
    if (within(now - lastSend, config::SEND_GAP)) return "Slow down a little.";
    lastSend = now;
    return "";
}

// Draws a code, looks whether it is taken, claims it, and then writes the profile. Each taken code
// costs one try and starts over with a new draw, while an error ends the search at once.
void newProfile(const std::string& artist, int tries, const Got<Profile>& done) {
    if (tries == 0) return done("No free friend code was found. Try again.", {});
    std::string code;
    for (size_t i = 0; i < CODE_LENGTH; i++) code += ALPHABET[size_t(chance().integer(0, 31))];
    net::get("/codes/" + code, "", [=](const Error& error, const Json& taken) {
        if (!error.empty()) return done(error, {});
        if (!taken.is_null()) return newProfile(artist, tries - 1, done);
        // The code is claimed before the profile is written, so a stored profile doesn't carry a
        // code that was never entered under "/codes".
        net::put("/codes/" + code, me(), [=](const Error& error, const Json&) {
            if (!error.empty()) return done(error, {});
            Json record{{"name", net::user && !net::user->name.empty() ? net::user->name : "Player"},
                        {"artist", cutBytes(artist, LONGEST_NAME)},
                        {"code", code},
                        {"color", COLORS[size_t(chance().integer(0, 5))]},
                        {"provider", net::user ? net::user->provider : ""},
                        {"seen", net::TIMESTAMP}};
            // The profile is handed over together with the error, even when the write failed, so
            // the receiver must look at the error first.
            net::put("/profiles/" + me(), record,
                     [=](const Error& error, const Json&) { done(error, readProfile(me(), record)); });
        });
    });
}

} // namespace

// Squeezes blanks, refuses empty or too long texts, then stars bad words. "  hi \n\n there "
// becomes "hi there": control characters turn into spaces, and a space is kept only after
// something that isn't one.
Cleaned clean(const std::string& typed) {
    std::string text;
    for (char c : typed) {
        // The cast keeps the bytes of UTF-8 letters, 128 and above, from looking negative and
        // being turned into spaces.
        if ((unsigned char)c <= 32 || c == 127) c = ' ';
        if (c != ' ' || (!text.empty() && text.back() != ' ')) text += c;
    }
    if (text.ends_with(' ')) text.pop_back();
    if (text.empty()) return {"", "Write a message first."};
    if (text.size() > config::MESSAGE_MAX) return {"", "Messages are at most 300 characters."};
    // Only A to Z are lowered, byte for byte, so a position found in this copy is the same
    // position in `text`.
    std::string lower = text;
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c = char(c + 32);
    // Each word gives way to as many stars as it has letters, so the later positions stay right.
    // The search runs on the untouched copy, so a word that overlaps one already starred is still
    // found, also inside longer words.
    for (std::string_view word : BAD_WORDS)
        for (size_t at = 0; (at = lower.find(word, at)) != std::string::npos; at += word.size())
            text.replace(at, word.size(), word.size(), '*');
    return {text, ""};
}

// The smaller uid comes first, so both players reach the same record: ("b", "a") and ("a", "b")
// both give "a_b".
std::string pairKey(const std::string& a, const std::string& b) { return std::min(a, b) + "_" + std::max(a, b); }

// ---- profiles and friend codes

void profile(Got<std::optional<Profile>> done) {
    // No error together with no profile means that none is stored yet, which is how
    // `ensureProfile()` tells a new player from a failed read.
    std::string uid = me();
    net::get("/profiles/" + uid, "", [=](const Error& error, const Json& record) {
        done(error, record.is_object() ? std::optional(readProfile(uid, record)) : std::nullopt);
    });
}

// A player without a profile or without a code gets a new one; otherwise the stored one is brought
// up to date with the artist, the account's name and the time.
void ensureProfile(const std::string& artist, Got<Profile> done) {
    profile([=](const Error& error, const std::optional<Profile>& stored) {
        if (!error.empty()) return done(error, {});
        if (!stored || stored->code.empty()) return newProfile(artist, CODE_TRIES, done);
        Profile mine = *stored;
        mine.artist = cutBytes(artist, LONGEST_NAME);
        if (net::user && !net::user->name.empty()) mine.name = net::user->name;
        Json fresh{{"name", mine.name}, {"seen", net::TIMESTAMP}}, named = fresh;
        named["artist"] = mine.artist;
        // The first try sends the artist too. If that is denied and the artist had changed, a
        // second write leaves the artist out, so the name and the time still arrive.
        net::patch("/profiles/" + me(), named, [=](const Error& error, const Json&) {
            if (error != "denied" || mine.artist == stored->artist) return done(error, mine);
            // Whoever is muted keeps the name that the others know.
            Profile known = mine;
            // The caller gets the artist that is really stored, not the one that was refused.
            known.artist = stored->artist;
            net::patch("/profiles/" + me(), fresh, [=](const Error& error, const Json&) { done(error, known); });
        });
    });
}

void setLook(const RizidiStyle& style, Done done) {
    Json record{{"accent", style.accent}, {"name", style.name}, {"bubble", style.bubble}, {"banner", style.banner}};
    net::patch("/profiles/" + me(), Json::object({{"style", record}}), only(std::move(done)));
}

void setStatus(const std::string& status, Done done) {
    Cleaned cleaned = clean(status);
    // `clean()` refuses an empty text, but here that is the way to take the status away, so its
    // reason counts only when something was typed.
    if (!engine::utf8::trim(status).empty() && !cleaned.why.empty()) return fail(done, cleaned.why);
    net::patch("/profiles/" + me(), Json::object({{"status", cutBytes(cleaned.text, PREVIEW_MAX)}}),
               only(std::move(done)));
}

void player(const std::string& uid, Got<std::optional<Profile>> done) {
    int64_t now = engine::clock::seconds();
    // A profile read 59 seconds ago is answered from memory, one of 60 seconds is read again.
    if (auto found = known.find(uid); found != known.end() && within(double(now - found->second.read), KEPT))
        return net::later([done, profile = found->second.profile] { done("", profile); });
    net::get("/profiles/" + uid, "", [=](const Error& error, const Json& record) {
        // A failed read or a missing record is not remembered, so the next call asks again, and an
        // older entry stays for `kept()`.
        if (!record.is_object()) return done(error, std::nullopt);
        Profile profile = readProfile(uid, record);
        known[uid] = {profile, engine::clock::seconds()};
        done("", profile);
    });
}

// Asks for each player separately and answers once, after the last one. The list must not be
// empty, since only an arriving player calls `done`; `friends()` handles that case before it comes
// here.
void players(const std::vector<std::string>& uids, Got<std::vector<Profile>> done) {
    struct Gathered {
        std::vector<Profile> found;
        size_t waiting;
    };
    // The count is complete before the first request, so an early answer can't bring it to zero.
    // The callbacks share the ownership, as they outlive this call.
    auto all = std::make_shared<Gathered>(Gathered{{}, uids.size()});
    for (const std::string& uid : uids)
        player(uid, [=](const Error&, const std::optional<Profile>& profile) {
            // Players who couldn't be read are left out without an error, and the rest stand in
            // the order in which they arrived.
            if (profile) all->found.push_back(*profile);
            if (--all->waiting == 0) done("", all->found);
        });
}

// The pointer leads into `known`. It stays good while other players are added, but not after
// `forget()` for this uid, so don't hold on to it.
const Profile* kept(const std::string& uid) {
    auto found = known.find(uid);
    return found == known.end() ? nullptr : &found->second.profile;
}

std::string nick(const std::string& uid) {
    const Profile* profile = kept(uid);
    return profile ? profile->nick() : "";
}

void forget(const std::string& uid) { known.erase(uid); }

// Forgives how the code was typed: "ab-cd 23" is looked up as "ABCD23", since small letters are
// raised and other signs are skipped.
void byCode(const std::string& typed, Got<std::optional<Profile>> done) {
    std::string code;
    for (char c : typed) {
        if (c >= 'a' && c <= 'z') c = char(c - 32);
        if ((c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9')) code += c;
    }
    if (code.size() != CODE_LENGTH)
        return net::later([=] { done("A friend code has 6 letters and digits.", std::nullopt); });
    net::get("/codes/" + code, "", [=](const Error& error, const Json& owner) {
        std::string unknown = "No player has the code " + code + ".";
        if (!error.empty()) return done(error, std::nullopt);
        if (!owner.is_string()) return done(unknown, std::nullopt);
        std::string uid = read::text(owner, 128);
        if (uid == me()) return done("That's your own code.", std::nullopt);
        // A code whose owner has no profile gets the same answer as a code that nobody has.
        player(uid, [=](const Error& error, const std::optional<Profile>& profile) {
            done(!error.empty() ? error : profile ? "" : unknown, profile);
        });
    });
}

void touch() {
    if (net::user) net::patch("/profiles/" + me(), Json::object({{"seen", net::TIMESTAMP}}));
}

// ---- rooms

void lobby(Got<std::vector<Message>> done, const std::string& room) {
    net::get(roomPath(room), newest(ROOM),
             [=](const Error& error, const Json& branch) { done(error, readMessages(branch, ROOM)); });
}

void sendLobby(const std::string& typed, const Profile& mine, Done done, const std::string& room) {
    auto [text, why] = clean(typed);
    // The pace is asked last, because asking uses up the turn: a text that was refused shouldn't
    // make the corrected one wait.
    if (why.empty()) why = pace();
    if (!why.empty()) return fail(done, why);
    // The name, and below it the look, are copied into the message as they are now, so it can be
    // shown without reading its sender's profile.
    Json record{{"uid", me()}, {"name", shownName(mine)}, {"text", text}, {"ts", net::TIMESTAMP}};
    if (mine.avatarV > 0) record["av"] = mine.avatarV;
    if (!mine.style.name.empty()) record["nc"] = mine.style.name;
    net::post(roomPath(room), record, only(std::move(done)));
}

// ---- conversations

void inbox(Got<std::vector<InboxEntry>> done) {
    net::get("/inbox/" + me(), "", [=](const Error& error, const Json& branch) {
        std::vector<InboxEntry> entries;
        read::each(branch, [&](const std::string& other, const Json& record) {
            if (record.is_object())
                entries.push_back({.other = other,
                                   .name = read::text(record, "name", LONGEST_NAME),
                                   .last = read::text(record, "last", PREVIEW_MAX),
                                   .ts = read::whole(record, "ts"),
                                   .unread = int(std::clamp<int64_t>(read::whole(record, "unread"), 0, 1000000))});
        });
        // Entries with the same time keep the order in which they were read.
        std::ranges::stable_sort(entries, std::greater(), &InboxEntry::ts);
        done(error, entries);
    });
}

// After an error the kept conversation stays as it was, so a short read can still build on it.
static void wholeTalk(const std::string& path, const Got<std::vector<Message>>& done) {
    net::get(path, newest(TALK), [=](const Error& error, const Json& branch) {
        std::vector<Message> messages = readMessages(branch, TALK);
        if (error.empty()) lastTalk = {path, messages};
        done(error, messages);
    });
}

// Looks for the last photo in the kept talk and asks only for what follows it. Without a kept talk
// on this path, or without a photo in it, everything is read.
void conversation(const std::string& other, Got<std::vector<Message>> done, bool whole) {
    std::string path = dm(other), photo;
    if (!whole && lastTalk.path == path)
        for (const Message& message : lastTalk.messages)
            if (!message.img.empty()) photo = message.id;
    if (photo.empty()) return wholeTalk(path, done);
    // The photo's reactions are fetched by themselves, since the next request begins behind the
    // photo and would miss them.
    net::get(path + "/" + photo + "/re", "", [=](const Error& error, const Json& reactions) {
        if (!error.empty()) return done(error, {});
        // For a photo with the id "abc" the read starts at "abc-", which sorts after "abc" and
        // before any later key, so the photo itself isn't sent again.
        std::string after = "&startAt=%22" + photo + "-%22"; // no key begins lower
        net::get(path, newest(TALK) + after, [=](const Error& error, const Json& branch) {
            if (!error.empty()) return done(error, {});
            std::vector<Message>& messages = lastTalk.messages;
            auto last = std::ranges::find(messages, photo, &Message::id);
            // Another conversation may have been read while the two answers were on their way, so
            // the path and the photo are looked up anew before anything is changed.
            if (lastTalk.path != path || last == messages.end()) return wholeTalk(path, done);
            last->re = readReactions(reactions);
            // Everything behind the photo is replaced, not added to, so messages that were taken
            // away disappear and changed reactions show.
            messages.erase(last + 1, messages.end());
            for (const Message& message : readMessages(branch, TALK))
                if (message.id > photo) messages.push_back(message); // whatever the server sends
            // With 50 messages up to the photo and 40 behind it, the oldest 10 go. Once the photo
            // itself drops out this way, the next call finds none, or an earlier one, to start
            // from.
            if (messages.size() > TALK) messages.erase(messages.begin(), messages.end() - TALK);
            done("", messages);
        });
    });
}

// Both see the talk on their lists.
static void list(const std::string& other, const std::string& otherName, std::string preview, const Profile& mine) {
    // Three bytes are set aside for the dots, so the result is at most 60 bytes, within what
    // `inbox()` reads.
    if (preview.size() > PREVIEW_MAX) preview = cutBytes(preview, PREVIEW_MAX - 3) + "...";
    Json entry{
        {"name", cutBytes(otherName, LONGEST_NAME)}, {"last", preview}, {"ts", net::TIMESTAMP}, {"unread", 0}};
    net::patch("/inbox/" + me() + "/" + other, entry);
    // The same entry is turned around for the other player: it now carries my name, and the unread
    // count goes up instead of being set to 0. Neither write reports a failure.
    entry.update({{"name", shownName(mine)}, {"unread", net::INCREMENT}});
    net::patch("/inbox/" + other + "/" + me(), entry);
}

void hasArrived(const std::string& other, const std::string& otherName, const std::string& typed,
                const Profile& mine) {
    list(other, otherName, clean(typed).text, mine);
}

void send(const std::string& other, const std::string& otherName, const std::string& typed, const Profile& mine,
          Done done, const Extras& extras) {
    Cleaned cleaned = clean(typed);
    bool blank = typed.find_first_not_of(" \t\r\n\v\f") == std::string::npos;
    // Extras may travel without words, but a text that is there must still pass: one that is too
    // long is refused even with a photo.
    std::string why = blank && !extras.none() ? "" : cleaned.why;
    if (why.empty()) why = pace();
    if (!why.empty()) return fail(done, why);

    std::string preview;
    Json record{{"uid", me()}, {"text", cleaned.text}, {"ts", net::TIMESTAMP}};
    if (!extras.img.empty()) {
        record["img"] = extras.img;
        preview = "📷 Photo";
    }
    if (extras.reply)
        record["reply"] = {{"id", extras.reply->id}, {"text", cutBytes(extras.reply->text, PREVIEW_MAX)}};
    if (extras.card) {
        std::string title = cutBytes(extras.card->title, 80);
        record["card"] = {
            {"kind", extras.card->kind}, {"title", title}, {"line", cutBytes(extras.card->line, 120)}};
        preview = "🎵 " + title;
    }
    if (extras.invite) {
        record["invite"] = {{"artist", cutBytes(extras.invite->artist, LONGEST_NAME)},
                            {"fans", extras.invite->fans}};
        if (extras.invite->accepted) record["invite"]["accepted"] = true;
        preview = "🤝 Invite to collab";
    }
    // Words win over everything else in the preview. Among extras the later step wins: an invite
    // over a card, a card over a photo.
    if (!cleaned.text.empty()) preview = cleaned.text;
    // The lists change only after the message is stored, so a failed one leaves no preview and no
    // unread count behind.
    net::post(dm(other), record, [=](const Error& error, const Json&) {
        if (error.empty()) list(other, otherName, preview, mine);
        done(error);
    });
}

void react(const std::string& other, const std::string& message, const std::string& emoji, Done done) {
    // My uid is the key, so each player has one reaction per message and a new emoji replaces the
    // old one.
    std::string path = dm(other) + "/" + message + "/re/" + me();
    if (emoji.empty())
        net::delete_(path, only(std::move(done)));
    else
        net::put(path, emoji, only(std::move(done)));
}

void markRead(const std::string& other) {
    // Only the count is patched, so the name, the preview and the time of the entry stay.
    net::patch("/inbox/" + me() + "/" + other, Json::object({{"unread", 0}}));
}
void markSeen(const std::string& other) { net::put("/seen/" + pairKey(me(), other) + "/" + me(), net::TIMESTAMP); }

static void mark(const std::string& branch, const std::string& other, const Got<int64_t>& done) {
    net::get("/" + branch + "/" + pairKey(me(), other) + "/" + other, "",
             [=](const Error& error, const Json& time) {
                 // The answer is a bare number, while `read::whole` wants a field of a record, so
                 // it is wrapped in one.
                 done(error, read::whole(Json::object({{"time", time}}), "time"));
             });
}
void seenOf(const std::string& other, Got<int64_t> done) { mark("seen", other, done); }
void typingOf(const std::string& other, Got<int64_t> done) { mark("typing", other, done); }

void typing(const std::string& other) {
    double now = engine::clock::running();
    // Can be called at every keystroke: after a notice at 10000, calls up to 12999 do nothing and
    // the one at 13000 writes again.
    if (within(now - lastTyping, TYPING_GAP)) return;
    lastTyping = now;
    net::put("/typing/" + pairKey(me(), other) + "/" + me(), net::TIMESTAMP);
}

// ---- friends

void friends(Got<std::vector<Profile>> done) {
    net::get("/friends/" + me(), "", [=](const Error& error, const Json& branch) {
        std::vector<std::string> uids;
        read::each(branch, [&](const std::string& uid, const Json&) { uids.push_back(uid); });
        if (uids.empty()) return done(error, {});
        players(uids, [=](const Error&, std::vector<Profile> found) {
            // Profiles arrive in no fixed order, so the uid decides between equal names and the
            // list looks the same each time.
            std::ranges::sort(found, {}, [](const Profile& p) { return std::pair(p.shown(), p.uid); });
            done("", found);
        });
    });
}

static std::string mine(const char* branch, const std::string& uid) {
    return std::string("/") + branch + "/" + me() + "/" + uid;
}
void addFriend(const std::string& uid, Done done) { net::put(mine("friends", uid), true, only(std::move(done))); }

void sendRequest(const std::string& to, const Profile& profile, Done done) {
    // Stored with the receiver under the sender's uid, so asking twice leaves one request.
    net::put("/requests/" + to + "/" + me(), {{"name", shownName(profile)}, {"ts", net::TIMESTAMP}},
             only(std::move(done)));
}

void requests(Got<std::vector<FriendRequest>> done) {
    net::get("/requests/" + me(), "", [=](const Error& error, const Json& branch) {
        std::vector<FriendRequest> found;
        read::each(branch, [&](const std::string& from, const Json& record) {
            found.push_back({from, read::text(record, "name", LONGEST_NAME), read::whole(record, "ts")});
        });
        std::ranges::stable_sort(found, std::greater(), &FriendRequest::ts);
        done(error, found);
    });
}

void acceptRequest(const std::string& from, Done done) {
    // The sender's notice comes first, my own list second, and the request is removed last. If a
    // step fails, the request is still there to accept again, and repeating the earlier writes
    // only stores the same values.
    net::put("/accepted/" + from + "/" + me(), true, [=](const Error& error, const Json&) {
        if (!error.empty()) return done(error);
        addFriend(from, [=](const Error& error) {
            if (!error.empty()) return done(error);
            declineRequest(from, done);
        });
    });
}
void declineRequest(const std::string& from, Done done) {
    net::delete_(mine("requests", from), only(std::move(done)));
}

// The other end of `acceptRequest()`: enters those who accepted in my list and then removes their
// notices.
void syncAccepted(Got<int> done) {
    net::get("/accepted/" + me(), "", [=](const Error& error, const Json& branch) {
        std::vector<std::string> uids;
        read::each(branch, [&](const std::string& uid, const Json&) { uids.push_back(uid); });
        if (uids.empty()) return done(error, 0);
        auto waiting = std::make_shared<size_t>(uids.size());
        for (const std::string& uid : uids)
            addFriend(uid, [=, answer = mine("accepted", uid)](const Error& error) {
                if (error.empty()) net::delete_(answer); // else the next time tries again
                // Failed writes are counted down too, or `done` would never come. The number it
                // gets is that of the notices found.
                if (--*waiting == 0) done("", int(uids.size()));
            });
    });
}

void blocked(Got<std::set<std::string>> done) {
    net::get("/blocks/" + me(), "", [=](const Error& error, const Json& branch) {
        std::set<std::string> uids;
        read::each(branch, [&](const std::string& uid, const Json&) { uids.insert(uid); });
        done(error, uids);
    });
}
void block(const std::string& uid, bool on, Done done) {
    // Being there is what counts, since `blocked()` takes each key whatever its value; unblocking
    // must therefore delete the entry, not write false.
    if (on)
        net::put(mine("blocks", uid), true, only(std::move(done)));
    else
        net::delete_(mine("blocks", uid), only(std::move(done)));
}

void report(const std::string& about, const std::string& text, const std::string& where, Done done) {
    net::post("/reports",
              {{"by", me()},
               {"about", about},
               {"text", cutBytes(text, config::MESSAGE_MAX)},
               {"where", where},
               {"ts", net::TIMESTAMP}},
              only(std::move(done)));
}

// ---- careers

void putCard(const CareerCard& card, Done done) {
    Json record{{"ts", net::TIMESTAMP}};
    auto number = [&](const char* name, double value) {
        // Rounded down and held between 0 and the field's limit: 12.9 is stored as 12 and -3 as 0.
        // `readCard()` applies the same limits.
        record[name] = std::clamp(std::floor(value), 0.0, rizidi_rules::limit(name));
    };
    auto text = [&](const char* name, const std::string& value) {
        // For texts the limit is a length in bytes, and an empty one is left out of the record.
        if (!value.empty()) record[name] = cutBytes(value, size_t(rizidi_rules::limit(name)));
    };
    text("artist", card.artist.empty() ? "Player" : card.artist);
    text("label", card.label);
    text("home", card.home);
    number("year", card.year);
    number("fans", card.fans);
    number("level", card.level);
    number("weekly", card.weekly);
    number("awards", card.awards);
    number("trophies", card.trophies);
    // The best song and its streams belong together, so without streams neither is written.
    if (card.bestStreams > 0) {
        text("best", card.best);
        number("bestStreams", card.bestStreams);
    }
    if (card.peak > 0) number("peak", card.peak);
    if (card.worth) number("worth", *card.worth);
    if (card.countries) number("countries", *card.countries);
    net::put("/cards/" + me(), record, only(std::move(done)));
}

static CareerCard readCard(const Json& record) {
    auto number = [&](const char* name) {
        // Clamped before some of these become ints, so a huge stored number can't overflow them.
        return std::clamp(read::number(record, name), 0.0, rizidi_rules::limit(name));
    };
    auto text = [&](const char* name) { return read::text(record, name, size_t(rizidi_rules::limit(name))); };
    CareerCard card{.artist = text("artist"),
                    .best = text("best"),
                    .label = text("label"),
                    .home = text("home"),
                    .year = int(number("year")),
                    .peak = int(number("peak")),
                    .level = int(number("level")),
                    .awards = int(number("awards")),
                    .trophies = int(number("trophies")),
                    .fans = number("fans"),
                    .weekly = number("weekly"),
                    .bestStreams = number("bestStreams")};
    // Asks for a number first, so that a value that isn't shared stays unset instead of showing as
    // 0.
    if (read::field(record, "worth").is_number()) card.worth = number("worth");
    if (read::field(record, "countries").is_number()) card.countries = int(number("countries"));
    return card;
}

void card(const std::string& uid, Got<std::optional<CareerCard>> done) {
    net::get("/cards/" + uid, "", [=](const Error& error, const Json& record) {
        done(error, record.is_object() ? std::optional(readCard(record)) : std::nullopt);
    });
}

void cards(const std::vector<std::string>& uids,
           std::function<void(const std::map<std::string, CareerCard>&)> done) {
    // Nothing would count down to zero for an empty list, so it is answered here.
    if (uids.empty()) return net::later([=] { done({}); });
    auto found = std::make_shared<std::map<std::string, CareerCard>>();
    auto waiting = std::make_shared<size_t>(uids.size());
    for (const std::string& uid : uids)
        card(uid, [=](const Error&, const std::optional<CareerCard>& card) {
            // A player without a card, or whose read failed, is simply not in the map; no error is
            // passed on.
            if (card) (*found)[uid] = *card;
            if (--*waiting == 0) done(*found);
        });
}

void postScore(int64_t week, double score, const std::string& name, Done done) {
    // Each player has one place per week, so a further post replaces the former. The highest score
    // allowed depends on the week.
    net::put("/challenge/" + std::to_string(week) + "/" + me(),
             {{"score", std::clamp(std::floor(score), 0.0, rizidi_rules::mostScore(week))},
              {"name", cutBytes(name, LONGEST_NAME)},
              {"ts", net::TIMESTAMP}},
             only(std::move(done)));
}

void challenge(int64_t week, Got<std::vector<Score>> done) {
    net::get("/challenge/" + std::to_string(week), "", [=](const Error& error, const Json& branch) {
        std::vector<Score> scores;
        read::each(branch, [&](const std::string& uid, const Json& record) {
            scores.push_back({uid, read::text(record, "name", LONGEST_NAME), read::number(record, "score")});
        });
        // The minus puts the highest first: 900 and 500 sort as -900 and -500. Equal scores are
        // ordered by uid, so the ranking doesn't change between reads.
        std::ranges::sort(scores, {}, [](const Score& s) { return std::pair(-s.score, s.uid); });
        done(error, scores);
    });
}

} // namespace game::online::store
