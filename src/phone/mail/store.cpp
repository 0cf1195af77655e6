#include "phone/mail/store.h"

#include "career/record.h"
#include "core/db/transaction.h"
#include "phone/mail/letters.h"
#include "phone/mail/strings.h"
#include "ui/iphone/unread.h"
#include "world/band/store.h"

#include <algorithm>
#include <map>

namespace game::mail::store {

namespace {

// They come with the first look at the phone.
void ensure(db::Connection& db) {
    if (db.has("mail_state") && db.has("mail_sent")) return;
    db.exec("CREATE TABLE IF NOT EXISTS mail_state (who INT, key, read INT, flagged INT, deleted INT)");
    db.exec("CREATE TABLE IF NOT EXISTS mail_sent (who INT, id INTEGER PRIMARY KEY, recipient, subject, body, abs "
            "INT)");
    db.index("mail_state", "who, key");
    db.index("mail_sent", "who");
}

// What has been lying there for long counts as read.
bool readByItself(const MailMessage& mail, int now) {
    constexpr int FRESH = 2; // weeks
    return mail.abs < now - FRESH;
}

// The list has no room for "Hi Mara,".
std::string withoutGreeting(const std::string& letter, std::initializer_list<std::string> names) {
    size_t first = letter.find("\n\n");
    bool greets = std::ranges::any_of(
        names, [&](const std::string& name) { return !name.empty() && letter.find(name) < first; });
    return greets && first != std::string::npos ? letter.substr(first + 2) : letter;
}

} // namespace

Inbox messages(db::Connection& db, int who) {
    ensure(db);
    letters::Reader reader{.who = who, .me = career::record(db, who)};
    if (!reader.me.exists()) reader.me.year = 2000;
    int now = reader.now = reader.me.abs();
    // Nobody writes to the dead: what had come until then stays there.
    if (!reader.me.alive())
        reader.now = db.value<int>("SELECT MIN(?2, deathyear * 48 + deathWeek) FROM data WHERE who = ?1", who, now);
    reader.name = reader.me.name.empty() ? std::string(strings::YOU) : reader.me.name;
    Inbox inbox{letters::all(db, reader), now};

    struct State {
        std::string key;
        bool read, flagged, deleted;
    };
    std::map<std::string, State> states;
    for (State& state :
         db.rows<State>("SELECT key, read = 1, flagged = 1, deleted = 1 FROM mail_state WHERE who = ?", who))
        states.emplace(state.key, state);
    for (MailMessage& mail : inbox.messages) {
        if (!mail.color) mail.color = model::senderColor(mail.from);
        if (mail.preview.empty()) {
            mail.preview = withoutGreeting(mail.body, {reader.name, band::store::person(db, who)});
            std::ranges::replace(mail.preview, '\n', ' ');
        }
        auto state = states.find(mail.key);
        if (state == states.end())
            mail.read = readByItself(mail, inbox.now);
        else
            std::tie(mail.read, mail.flagged, mail.deleted) =
                std::tuple(state->second.read, state->second.flagged, state->second.deleted);
    }
    std::ranges::sort(inbox.messages, [](const MailMessage& a, const MailMessage& b) {
        return a.abs != b.abs ? a.abs > b.abs : a.key < b.key;
    });
    return inbox;
}

int unread(db::Connection& db, int who) {
    return int(std::ranges::count_if(messages(db, who).messages, &MailMessage::unread));
}

static const ui::iphone::Unread entry("mail", "unread message", unread);

void mark(db::Connection& db, int who, const std::string& key, Mark mark, bool value) {
    constexpr const char* COLUMNS[] = {"read", "flagged", "deleted"};
    ensure(db);
    db::transaction::run(db, [&] {
        if (!db.row<int>("SELECT 1 FROM mail_state WHERE who = ? AND key = ?", who, key)) {
            // With its first mark a mail doesn't become unread.
            std::vector<MailMessage> all =
                mark == Mark::READ ? std::vector<MailMessage>() : messages(db, who).messages;
            auto mail = std::ranges::find(all, key, &MailMessage::key);
            db.exec("INSERT INTO mail_state (who, key, read, flagged, deleted) VALUES (?, ?, ?, 0, 0)", who, key,
                    mail != all.end() && mail->read);
        }
        db.exec(std::string("UPDATE mail_state SET ") + COLUMNS[size_t(mark)] + " = ? WHERE who = ? AND key = ?",
                value, who, key);
    });
}

void send(db::Connection& db, int who, const std::string& recipient, const std::string& subject,
          const std::string& body) {
    ensure(db);
    career::Record me = career::record(db, who);
    db.exec("INSERT INTO mail_sent (who, recipient, subject, body, abs) VALUES (?, ?, ?, ?, ?)", who, recipient,
            subject, body, me.exists() ? me.abs() : 0);
}

std::vector<Sent> sent(db::Connection& db, int who) {
    ensure(db);
    return db.rows<Sent>("SELECT id, recipient, subject, body, abs FROM mail_sent WHERE who = ? ORDER BY id DESC",
                         who);
}

} // namespace game::mail::store
