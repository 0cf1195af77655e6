// The Mail app under a finger.
#include "career_player.h"
#include "phone/mail/store.h"
#include "ui/motion.h"

using namespace game;
namespace script = engine::script;

namespace {

struct Reader : CareerPlayer {
    Reader() : CareerPlayer(2012) {
        save().exec(
            "INSERT INTO songs (who, id, title, album, released, views) VALUES (?1, 3, 'Night Bus', 1, 1, 90), "
            "(?1, 4, 'Paper Moon', 1, 1, 50)",
            globals.Who);
        enter("mail");
    }
    int unread() const { return mail::store::unread(save(), globals.Who); }
    Reader& swipe(const std::string& text, double by) {
        script::Seen row = script::find(text, 1, false).value();
        double x = by < 0 ? 300 : 20, y = row.y + row.height / 2;
        drag(x, y, x + by, y, 200);
        wait();
        return *this;
    }
};

} // namespace

TEST(MailApp, IsKeptCleanWithSwipes) {
    Reader player;
    int unread = player.unread();
    player.swipe("\"Night Bus\"", 30); // too short for anything
    EXPECT_EQ(player.unread(), unread);
    player.swipe("\"Night Bus\"", 130);
    EXPECT_EQ(player.unread(), unread - 1);
    player.swipe("\"Night Bus\"", 50);
    EXPECT_TRUE(player.sees("mail.png"));
    player.tap("\"Night Bus\"").wait(); // closes it
    EXPECT_TRUE(player.sees("Read All") && !player.sees("mail.png"));
    player.swipe("\"Night Bus\"", -160);
    EXPECT_FALSE(player.sees("\"Night Bus\""));
    player.swipe("\"Paper Moon\"", -60).tap("Trash").wait();
    EXPECT_FALSE(player.sees("\"Paper Moon\""));
    EXPECT_EQ(player.unread(), unread - 2);

    player.tap("Mailboxes").wait();
    player.tap("Trash").wait();
    EXPECT_FALSE(player.sees("Read All"));
    player.swipe("\"Paper Moon\"", -160);
    EXPECT_FALSE(player.sees("\"Paper Moon\""));
    EXPECT_EQ(player.unread(), unread - 1);
}

TEST(MailApp, ReadsAndAnswers) {
    Reader player;
    int unread = player.unread();
    player.tap("\"Night Bus\"").wait();
    EXPECT_EQ(player.unread(), unread - 1);
    player.tap("Mark Unread").wait();
    EXPECT_EQ(player.unread(), unread);
    player.tap("\"Night Bus\"").wait();
    player.tap("reply").wait();
    player.type("To:", "  ").tap("send").wait(100);
    EXPECT_TRUE(mail::store::sent(player.save(), globals.Who).empty());
    player.type("To:", " Mum ").type("Subject:", "").tap("send").wait();
    player.tap("end").wait(); // the flag
    player.tap("Inbox").wait();
    player.tap("Mailboxes").wait();
    player.tap("Flagged").wait();
    EXPECT_TRUE(player.sees("\"Night Bus\""));
    player.tap("Mailboxes").wait();
    player.tap("Sent").wait();
    EXPECT_TRUE(player.sees("To: Mum") && player.sees("(No Subject)"));

    // What is searched for stays while a mail is read.
    player.tap("Mailboxes").wait();
    player.tap("All Inboxes").wait();
    player.type("Search", "PAPER moon").submit().wait();
    EXPECT_TRUE(player.sees("1 Unread") && !player.sees("\"Night Bus\""));
    player.tap("\"Paper Moon\"").wait();
    player.tap("All Inboxes").wait();
    EXPECT_FALSE(player.sees("\"Night Bus\""));
}

TEST(MailApp, AgreesWithTheBadge) {
    Reader player;
    ui::motion::set(false);
    player.enter("socialmedia");
    EXPECT_TRUE(player.sees(std::to_string(player.unread())));
    player.tap("Mail").wait(1000);
    player.tap("Read All").wait(100);
    player.tap("home indicator").wait(1000);
    EXPECT_EQ(player.scene(), "socialmedia");
    EXPECT_GT(player.unread(), 0); // of other categories
    EXPECT_TRUE(player.sees(std::to_string(player.unread())));
    ui::motion::set(true);
}
