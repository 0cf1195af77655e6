// Rizidi's screen: the way from connecting to the signed-in player's pages, and what these share. Each page is
// drawn in a file of its own. Answers of the server that come when the screen has gone are dropped.
#pragma once

#include "engine/time.h"
#include "online/cloud.h"
#include "online/look.h"
#include "online/moderation.h"
#include "ui/scene.h"

#include <map>
#include <memory>

namespace game::online {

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
    void signOut();

    // ---- the frame
    void render();
    void openTab(const std::string& tab);
    void leave();
    void poll(double interval, std::function<void()> work);
    void stopPolling();
    void tick(const std::function<void()>& work);
    bool failed(const std::string& word); // true: the screen has changed
    void toast(const std::string& text);
    double frame(Group& parent, const std::string& title, look::Handler onBack = {}); // y of the content
    double tabBar();                                                                  // its top
    void list(double top, const std::function<double(Group& content, double width)>& build);
    void relist(); // draws the list anew in its place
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

    // ---- chats.cpp and conversation.cpp
    void drawChats();
    void openChat(const Person& with);
    void drawConversation();

    // ---- lobby.cpp
    void drawLobby();
    void refreshLobby(); // after something there was deleted

    // ---- before the tabs: rizidi.cpp, account.cpp
    void drawGate();
    void drawAccount();
    void drawLink(double y, const std::string& text, const std::string& mode);
    void submitAccount();
    void accountAnswered(const std::string& mode, const net::Error& error);
    void slideTo(double y);

    // ---- friends.cpp
    void drawFriends();
    void askFriend(Ref<engine::TextField> field);
    void loadFriends();
    double drawRequests(Group& content, double y, double width);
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

    Ref<Group> layer_, sheet_;
    std::function<void()> relist_;
    engine::Timer poller_ = 0;
    std::optional<double> touched_;
    std::shared_ptr<bool> gone_ = std::make_shared<bool>(false);
};

} // namespace game::online
