// Rizidi's screen: the way from connecting to the signed-in player's pages, and what these share. Each page is
// drawn in a file of its own. Answers of the server that come when the screen has gone are dropped.
#pragma once

#include "engine/time.h"
#include "online/chats.h"
#include "online/cloud.h"
#include "online/look.h"
#include "online/moderation.h"
#include "online/store.h"
#include "ui/scene.h"

#include <map>
#include <memory>

namespace game::online {

struct Unsure {              // was sent and got no answer
    std::string text, after; // the last message before it
    std::string since;       // what was typed behind it
    std::string draft() const { return text + (since.empty() ? "" : " " + since); }
    bool operator==(const Unsure&) const = default;
};

class Rizidi : public Scene {
public:
    void create(const Params&) override;
    void willHide() override;
    void destroy() override;

private:
    enum class State { CONNECTING, OFFLINE, SIGN_IN, SERVER, BANNED, READY };
    struct Tab {
        const char *key, *label, *icon; // no icon: the player's own picture
        void (Rizidi::*draw)();
    };
    static const std::vector<Tab> TABS;

    // ---- the way in
    void connect();
    void afterSignIn();
    void enter(State state, const std::string& why = {});
    void onReady();
    void pushCard(bool force);
    void checkChallenge();
    void rewardLastWeek(int64_t week);
    void reward(int64_t week, int place);
    void signOut();
    void forget();

    // ---- the frame
    void render();
    void openTab(const std::string& tab);
    void leave();
    void poll(double interval, std::function<void()> work);
    void stopPolling();
    void tick(const std::function<void()>& work);
    bool failed(const std::string& word); // true: the screen has changed
    bool muted();                         // and tells the player
    void toast(const std::string& text);
    double frame(Group& parent, const std::string& title, look::Handler onBack = {}); // y of the content
    double reconnecting(double y);                                                    // says so above the content
    double tabBar();                                                                  // its top
    static double barsEnd();
    static double tabBarTop();
    void drawBadge();
    // `bars` draws what covers the list's end, and answers its top: the tab bar without it. A list that `follows`
    // begins at its end, and stays there.
    using Build = std::function<double(Group& content, double width)>;
    void list(double top, const Build& build, const std::function<double()>& bars = {}, bool follows = false);
    void relist(bool toEnd = false); // draws the list anew, else in its place
    double drawQuiet(Group& content, double width, const std::string& title, const std::string& text);
    Color accent() const { return look::accent(profile_.style.accent); }

    struct Choice {
        std::string label;
        std::optional<Color> color;
        look::Handler onTap;
        bool primary = false;
        bool words = false; // somebody's own, which no language changes
    };
    struct Person { // as their messages name them
        std::string uid, name;
        std::string shown() const { return name.empty() ? "Player" : name; }
    };

    // ---- sheets: player.cpp
    void openSheet(double header, const std::function<void(Group& panel)>& draw,
                   const std::vector<Choice>& choices);
    void offer(const std::string& title, const std::string& text, const std::vector<Choice>& choices);
    // `text` and `message`: what they wrote, and its id in the room, where that led here.
    void showPlayer(const Person& person, const std::string& text = {}, const std::string& message = {});
    void meet(std::vector<std::string> uids); // reads their nicknames, which stand beside names on the list
    void showChallenge();
    void introduce(Group& panel, const Person& person);
    void invite(const Person& person); // to a song
    void block(const Person& person, bool on);

    // ---- admin.cpp
    void moderate(const Person& person, const std::string& message, const std::string& reason);
    void sentence(const Person& person, bool mute, const std::string& reason);
    net::Done moderated(const std::string& said);
    void drawAdmin();
    void loadPanel();
    void reloadPanel();
    void find(const std::string& text);
    void readFound(); // how it stands with them now
    void announce(const std::string& text);
    void clearLobby();
    double drawCounts(Group& content, double y, double width);
    double drawFound(Group& content, double y, double width);
    double drawAnnouncement(Group& content, double y, double width);
    double drawReports(Group& content, double y, double width);
    double drawReport(Group& content, double y, double width, const admin::Report& report);
    double drawSanctions(Group& content, double y, double width, bool mutes);

    // ---- cloud.cpp
    void drawCloud();
    double drawSlot(Group& content, double y, double width, int slot);
    void loadSlots();
    void tapSlot(const std::string& action, int slot);
    void transfer(const std::string& doing);
    void transferred(const net::Error& error, const std::string& said);

    // ---- writing: what was typed stays with its place until it is sent
    struct Composer {
        std::string placeholder;
        std::function<void(const std::string& text)> onSend;
        look::Handler onAttach, onTyping;
    };
    std::string place() const;                                    // the page, the conversation or the room
    double composer(double bottom, const Composer& options);      // its top
    void keep(Ref<engine::TextField> field);                      // makes it the place's field
    void write(const std::string& text);                          // into it
    void sent(const std::string& place, const std::string& text); // it goes, unless something else stands there now
    void answer(const std::string& place, const Unsure& sent);
    void settle(const std::vector<Message>& messages); // what arrived after all isn't sent again

    // ---- chats.cpp
    void drawChats();
    double drawChatList(Group& content, double width);
    void chatSheet(const InboxEntry& entry);
    void tookInbox(const std::vector<InboxEntry>& inbox);
    int unread() const;

    // ---- conversation.cpp
    void openChat(const Person& with);
    void drawConversation();
    double drawPartner();
    void showPresence();
    double drawReplyBar(double bottom);
    double drawMessages(Group& content, double width);
    void viewPhoto(const std::string& file);
    void messageMenu(const Message& message);
    void sendMessage(const std::string& text, store::Extras extras);
    void refreshConversation(bool force, const std::function<void()>& arrived = {});
    void readUntilNow(const std::string& uid);

    // ---- attach.cpp
    void attachSheet();
    void sendPhoto();
    void pickRelease(bool album, const std::function<void(const Message::Card& card)>& picked);
    void acceptInvite(const Message& message);
    void takeAnswers(const std::vector<Message>& messages);
    void shareSheet(const Message::Card& item);

    // ---- lobby.cpp
    void drawLobby();
    double drawRooms(double y);
    double drawChallenge(double y);
    double drawNotice(double y);
    void countHere();
    void refreshLobby(); // after something there was deleted
    void sendToRoom(const std::string& text);

    // ---- before the tabs: rizidi.cpp, account.cpp
    void drawGate();
    void drawAccount();
    void drawLink(double y, const std::string& text, const std::string& mode);
    void submitAccount();
    void accountAnswered(const std::string& mode, const net::Error& error);
    void slideTo(double y);

    // ---- friends.cpp
    void drawFriends();
    void askFriend(const std::string& code);
    void loadFriends();
    double drawRequests(Group& content, double y, double width);
    void drawMeasures(Group& content, double y, double width);
    double drawBoard(Group& content, double y, double width);
    double drawFriendList(Group& content, double y, double width);

    // ---- you.cpp, and its pages by `sub_`
    void drawYou();
    void drawProfile();
    double drawFace(Group& content, double width);
    double drawCard(Group& content, double y, double width);
    void pictureSheet();
    void drawCustomize();
    double swatches(Group& content, double y, double width, bool names);
    double bubbleStyles(Group& content, double y, double width);
    double banners(Group& content, double y, double width);
    void saveStatus(const std::string& text);
    void restyle(const RizidiStyle& style, const std::string& said);

    template <class Work>
    auto here(Work work) {
        return [gone = gone_, work = std::move(work)](const auto&... answer) {
            if (!*gone) work(answer...);
        };
    }

    // For what the player does: goes on, or says why not.
    net::Done answered(std::function<void()> then) {
        return here([this, then = std::move(then)](const net::Error& error) {
            if (error.empty()) return then();
            failed(error);
        });
    }

    State state_ = State::CONNECTING;
    std::string reason_; // why it is offline
    bool reconnecting_ = false;
    std::string tab_, sub_;      // `sub_`: a page of the You tab
    std::optional<Person> with_; // the open conversation's
    std::string stageName_;
    Profile profile_;
    std::optional<admin::Sanction> mute_, ban_;
    std::set<std::string> blocked_;
    int64_t week_ = 0; // the challenge's
    std::vector<Score> scores_;

    struct Account { // the forms
        std::string mode = "login";
        int step = 1;
        std::map<std::string, std::string> values;
        bool busy = false;
        std::string error, info;
        Ref<Group> form;
        std::vector<Ref<engine::TextField>> fields;
    } account_;

    std::optional<std::vector<InboxEntry>> inbox_; // none while it is loaded
    chats::Prefs chatPrefs_;
    struct Chat { // the conversation that was opened last
        std::string uid;
        std::optional<std::vector<Message>> messages;
        std::vector<Message> sending;
        std::optional<Message::Reply> reply; // what the next message answers
        std::string latest, signature;       // the other's last words; what is drawn
        int64_t seen = -1, present = 0;      // when the other one read it, and was in Rizidi at all
        bool changed = true;                 // perhaps somebody has reacted to an old message
        double readAt = 0;                   // when the whole conversation was read
        std::optional<int64_t> typed;        // the last mark that the other one typed
        int64_t latestAt = 0;                // of the other's last words
        double typedAt = -1e9;               // when it was new here
        bool typing = false;
        Ref<Label> line; // says how present the other one is
    } chat_;
    struct Room {
        std::string id = "general", announcement;
        std::optional<std::vector<Message>> messages;
        int looks = 0;
        Ref<Label> here;
    } room_;
    std::map<std::string, std::string> drafts_; // by place
    std::map<std::string, Unsure> unsure_;
    std::multimap<std::string, Unsure> underway_; // the answer may still come
    Ref<engine::TextField> field_;

    std::vector<FriendRequest> requests_;
    std::optional<std::vector<Profile>> friends_; // none while they are loaded
    std::optional<std::map<std::string, CareerCard>> cards_;
    size_t board_ = 0; // what the friends are ranked by

    struct Panel { // the admins'
        bool announcing = false, loaded = false;
        std::string query, draft; // as typed
        std::optional<Profile> found;
        std::optional<admin::Sanction> ban, mute; // of who was found
        std::optional<admin::Counts> numbers;
        std::optional<std::vector<admin::Report>> reports;
        std::vector<admin::Sanction> bans, mutes;
        std::string announcement;
    } panel_;

    struct Cloud {
        std::optional<std::map<int, store::CloudSave>> slots; // none while they are loaded
        std::string busy, armed; // what is under way; the button that asked "for sure?"
    } cloud_;

    Ref<Group> layer_, sheet_, badge_, toasts_;
    double covered_ = 0; // by the bars, from the bottom
    std::function<void(bool toEnd)> relist_;
    std::string drawn_;              // the place that is shown
    std::optional<double> scrolled_; // where its list was; none: where it begins
    bool follows_ = false;
    engine::Timer poller_ = 0;
    std::optional<double> touched_;
    std::shared_ptr<bool> gone_ = std::make_shared<bool>(false);
};

} // namespace game::online
