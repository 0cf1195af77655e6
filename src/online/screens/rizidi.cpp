/*
 * Takes the player from connecting through sign-in to the tabs, and gives the pages their common
 * frame, list, text field and polling. Control runs from create through connect and afterSignIn to
 * openTab, and a step that fails ends in enter, which stores the state and draws. The page is not
 * patched but rebuilt by render from state_, with_, tab_ and sub_, so these must be set before it
 * is called. What was typed is kept by place() in drafts_, while underway_ and unsure_ hold
 * messages whose answer is still to come or never came. Answers wrapped in here() do nothing once
 * destroy has set gone_.
 */
#include "online/screens/rizidi.h"

#include "career/record.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/card.h"
#include "online/config.h"
#include "online/net.h"
#include "online/share.h"
#include "online/store.h"
#include "progress/sandbox/schema.h"
#include "ui/appkit.h"
#include "ui/icons.h"
#include "ui/ios/list.h"
#include "ui/motion.h"
#include "ui/page.h"

#include <algorithm>
#include <cstdlib>

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

// The order here is the order in the tab bar, and the first tab is the one that opens at the
// start. The keys are also compared as words elsewhere, such as "lobby" in place() and "friends"
// in onReady, so a renamed key must be changed there too.
const std::vector<Rizidi::Tab> Rizidi::TABS{{"chats", "Chats", "chats", &Rizidi::drawChats},
                                            {"lobby", "Lobby", "world", &Rizidi::drawLobby},
                                            {"friends", "Friends", "artists", &Rizidi::drawFriends},
                                            {"profile", "You", "", &Rizidi::drawYou}};

// What stood in the fields when the player left.
static struct {
    // Outlives the screen object, which is why it is static. The uid says whose drafts these are:
    // afterSignIn gives them back to that player alone.
    std::string uid;
    std::map<std::string, std::string> drafts;
    std::map<std::string, Unsure> unsure;
} left;

// connect comes last because it draws at once, and because its later steps need the tab to open
// and the stage name for the profile.
void Rizidi::create(const Params&) {
    tab_ = TABS.front().key;
    stageName_ = career::record(db(), who()).name;
    chatPrefs_ = chats::load();
    connect();
}

void Rizidi::willHide() {
    stopPolling();
    for (const Ref<engine::TextField>& field : account_.fields)
        if (field) field->blur();
    if (field_) field_->blur();
}

void Rizidi::destroy() {
    *gone_ = true;
    stopPolling();
    // A message still under way goes back into the draft, marked as unsure. With "hi" sent and the
    // field empty, the draft becomes "hi" again, and settle takes it out later if "hi" did arrive.
    // Where the player has typed something else since, that stays and the message is let go.
    for (const auto& [place, sent] : underway_) { // nobody hears any more whether it arrives
        std::string& draft = drafts_[place];
        if (!draft.empty() && draft != sent.text) continue;
        draft = sent.text;
        unsure_[place] = sent;
    }
    // Without a uid nobody was signed in, or signOut has already forgotten them, so there is
    // nobody to keep the drafts for.
    if (!profile_.uid.empty()) left = {profile_.uid, drafts_, unsure_};
}

void Rizidi::leave() {
    stopPolling();
    leaveTo("socialmedia");
}

// ---- the way in

void Rizidi::enter(State state, const std::string& why) {
    // The reason goes where the page to come looks for it: the sign-in form has its own error, the
    // gate reads reason_. Entered without a reason, the old one is wiped.
    state_ = state;
    (state == State::SIGN_IN ? account_.error : reason_) = why;
    render();
}

// Asks in turn whether the server can be reached, whether a sign-in is remembered, and whether
// that still holds. "signin-needed" leads to the form; other errors count as offline and offer
// another try.
void Rizidi::connect() {
    enter(State::CONNECTING);
    net::reachable(here([this](bool reached, const std::string& why) {
        if (!reached) return enter(State::OFFLINE, why);
        if (!net::remembered()) return enter(State::SIGN_IN);
        net::signIn(here([this](const net::Error& error) {
            if (error.empty()) return afterSignIn();
            error == "signin-needed" ? enter(State::SIGN_IN) : enter(State::OFFLINE, error);
        }));
    }));
}

// A chain in which each step waits for the one before: the profile, the admins, the claim, then
// the player's own standing. `standing` decides at the end between the ban and the tabs. It also
// runs when a lost sign-in is renewed, so it must cope with a screen that is already filled.
void Rizidi::afterSignIn() {
    store::ensureProfile(stageName_, here([this](const net::Error& error, const Profile& profile) {
                             if (error == "denied") return enter(State::SERVER);
                             if (error == "signin-needed") return enter(State::SIGN_IN);
                             if (!error.empty()) return enter(State::OFFLINE, error);
                             // Must come before the drafts are given back, since forget empties
                             // them. The same player coming back keeps what is on the screen's
                             // mind, as the uids are equal.
                             if (profile.uid != profile_.uid) forget(); // what was typed is the other's
                             if (profile.uid == left.uid)
                                 std::tie(drafts_, unsure_) = std::tie(left.drafts, left.unsure);
                             // Emptied whoever signed in: another player's drafts are dropped, and
                             // a second sign-in can't put old drafts over newer ones.
                             left = {};
                             profile_ = profile;
                             auto standing = [this](const net::Error&, const std::optional<admin::Sanction>& ban,
                                                    const std::optional<admin::Sanction>& mute) {
                                 mute_ = mute;
                                 ban_ = ban;
                                 if (ban) return enter(State::BANNED);
                                 // Set directly and not by enter, which would draw once more:
                                 // openTab below draws, and needs READY to get past the gate.
                                 state_ = State::READY;
                                 reconnecting_ = false;
                                 blocked_.clear();
                                 // The tabs don't wait for this. The list is drawn without it
                                 // first, and anew when the answer comes; after an error the set
                                 // stays empty.
                                 store::blocked(
                                     here([this](const net::Error& error, const std::set<std::string>& blocked) {
                                         if (!error.empty()) return;
                                         blocked_ = blocked;
                                         relist();
                                     }));
                                 openTab(tab_);
                                 onReady();
                             };
                             admin::load(here([this, standing](const net::Error&) {
                                 admin::claim(here([this, standing] {
                                     if (net::user) admin::status(net::user->uid, here(standing));
                                 }));
                             }));
                         }));
}

void Rizidi::onReady() {
    // Dropping friends_ marks them as not loaded, so the new ones are fetched when next needed.
    // While the Friends tab is open its list is left alone.
    store::syncAccepted(here([this](const net::Error&, int count) {
        if (count > 0 && tab_ != "friends") friends_.reset();
    }));
    pushCard(false);
    checkChallenge();
    // Taken out by the exchange, so that it is offered once and not again after the next sign-in.
    if (auto item = std::exchange(shared, std::nullopt))
        engine::after(500, here([this, item] { shareSheet({item->kind, item->title, item->line}); }));
}

// Whether so many seconds have passed since the last time; from now on they count anew.
static bool due(db::Connection& db, int who, const char* key, int64_t seconds) {
    // With 3600 seconds and a last time of 10000, 13599 is too early and 13600 is due. A last time
    // in the future, after the clock was set back, counts as due; otherwise it could block for as
    // long as the clock was moved. With 0 seconds it is due at any time.
    int64_t now = engine::clock::seconds();
    int64_t last = std::atoll(card::pref(db, who, key).value_or("0").c_str());
    if (last <= now && now - last < seconds) return false;
    // Noted before the work is done, so an attempt that fails waits for its next turn as well.
    card::setPref(db, who, key, std::to_string(now));
    return true;
}

// Even a forced card notes its time, so the hour starts anew from it. Sandbox careers are never
// put on the server.
void Rizidi::pushCard(bool force) {
    if (sandbox::schema::isSandbox(db(), who())) return;
    if (due(db(), who(), "cardTs", force ? 0 : 3600)) store::putCard(card::build(db(), who()));
}

void Rizidi::checkChallenge() {
    week_ = card::week();
    double score = card::score(db(), who(), week_);
    // Runs after the score was posted, so that the board already has it, and whether or not
    // posting went well. Where nothing is posted it is called directly with an empty error.
    auto read = here([this](const net::Error&) {
        store::challenge(week_, here([this](const net::Error& error, const std::vector<Score>& board) {
                             if (!error.empty()) return;
                             scores_ = board;
                             // In other places the scores are just stored, since drawing there
                             // would rebuild a page that doesn't show them.
                             if (state_ == State::READY && tab_ == "lobby" && !with_) render(); // above the room
                         }));
    });
    // The score is tested first: without one, due isn't asked and no time is noted, so the first
    // real score needn't wait ten minutes.
    if (score > 0 && due(db(), who(), "scoreTs", 600))
        store::postScore(week_, score, profile_.artist, read);
    else
        read("");
    rewardLastWeek(week_ - 1);
}

void Rizidi::rewardLastWeek(int64_t week) {
    store::challenge(week, here([this, week](const net::Error& error, const std::vector<Score>& board) {
                         if (!error.empty() || !net::user) return;
                         // The index on the board, 0 for the first. A player who isn't on it gets
                         // board.size(), which the next test turns away together with places that
                         // have no reward.
                         size_t place =
                             size_t(std::ranges::find(board, net::user->uid, &Score::uid) - board.begin());
                         if (place >= std::min(board.size(), card::REWARDS.size())) return;
                         // The server has just noted when this player came: a phone's date can be moved.
                         store::profile(here([=, this](const net::Error&, const std::optional<Profile>& mine) {
                             // `seen` is in milliseconds, card::week takes seconds. For the board
                             // of week 41 the server must have seen the player in week 42; the
                             // reward can't be had later.
                             if (mine && card::week(mine->seen / 1000) == week + 1) reward(week, int(place) + 1);
                         }));
                     }));
}

void Rizidi::reward(int64_t week, int place) {
    // Gives nothing when there is no reward to hand out, and then the player hears nothing either.
    // This runs at each sign-in, so the answer decides whether the toast appears.
    std::optional<card::ChallengeReward> reward = card::claim(db(), who(), week, place);
    if (!reward) return;
    toast("Weekly challenge: you placed #" + std::to_string(place) + "! +" + std::to_string(reward->popularity) +
          " popularity and $" + functions::comma(reward->cash) + ".");
    // Forced, because the hourly card may have gone out moments ago in onReady, before the reward.
    pushCard(true);
}

// The polling stops before the player is forgotten, so that no tick works with an empty profile.
// As forget also empties the uid, destroy won't keep this player's drafts.
void Rizidi::signOut() {
    stopPolling();
    net::signOut();
    chats::tellPhone(0);
    forget();
    enter(State::SIGN_IN);
}

// All that belongs to the player who was signed in.
void Rizidi::forget() {
    profile_ = {};
    ban_.reset();
    mute_.reset();
    blocked_.clear();
    requests_.clear();
    friends_.reset();
    cards_.reset();
    inbox_.reset();
    chat_ = {};
    room_ = {};
    with_.reset();
    drafts_.clear();
    unsure_.clear();
    underway_.clear();
    sub_.clear();
}

// ---- the frame

// Where a list is; nothing at the end of one that follows what comes.
static std::optional<double> placeIn(const ScrollView& list, bool follows) {
    // With a height of 600, a length of 1000 and a reserve of 92, the end is at 1092; from
    // position 484 on, the 8 points of slack included, the list counts as being there. Then no
    // place is given, and list() goes to the new end, however much was added.
    bool end = list.position() + list.bounds().height >= list.length() + list.endReserve - 8;
    return follows && end ? std::nullopt : std::optional(list.position());
}

// A page that is drawn anew keeps its place in the list, the keyboard, and the sheet that lies over it.
void Rizidi::render() {
    // What is to be kept must be read before the fields, the list and the layer are cleared below.
    // It is kept only if place() is what was drawn last: another page starts afresh.
    bool same = drawn_ == place(), typing = same && field_ && field_->focused();
    auto form = std::ranges::find_if(account_.fields, [](const auto& field) { return field && field->focused(); });
    // An index, because the fields themselves are made anew. SIZE_MAX stands for none and fails
    // the size test at the end.
    size_t typed = same && form != account_.fields.end() ? size_t(form - account_.fields.begin()) : SIZE_MAX;
    drawn_ = place();
    ScrollView* old = layer_ && relist_ ? page::list(*layer_) : nullptr;
    scrolled_ = same && old ? placeIn(*old, follows_) : std::nullopt;
    account_.fields.clear();
    account_.form = {};
    relist_ = {};
    field_ = {};
    badge_ = {};
    covered_ = 0;
    // The sheet lies in the layer and would be removed with it, so it waits in the view and is
    // moved onto the new layer at the end. On another place it is left to go with the old one.
    if (same && sheet_) sheet_->moveTo(view());
    if (layer_) layer_->remove();
    layer_ = view().add<Group>();
    theme::ScreenRect screen = theme::screen();
    kit::rect(layer_, screen.left, screen.fullTop, screen.width, screen.fullHeight, look::INK)
        ->onTap([](const engine::Tap&) { return true; });
    kit::rect(layer_, screen.left, screen.fullTop, screen.width, 260, look::INK)->fill =
        engine::Gradient{accent().withAlpha(0.22), accent().withAlpha(0)};
    if (state_ == State::SIGN_IN)
        drawAccount();
    else if (state_ != State::READY)
        drawGate();
    else if (with_)
        drawConversation();
    else
        for (const Tab& tab : TABS)
            if (tab_ == tab.key) (this->*tab.draw)();
    if (typing && field_) field_->focus();
    if (typed < account_.fields.size()) account_.fields[typed]->focus();
    // Pages without a poll of their own find the server again, too.
    if (state_ == State::READY && reconnecting_ && !poller_) poll(config::POLL_LIST, {});
    ios::homeIndicator(
        layer_, [this] { leave(); }, false);
    if (sheet_) sheet_->moveTo(*layer_);
    // The toasts hang in the view and not in the layer, so they outlast the drawing but would lie
    // beneath the new layer.
    if (toasts_) toasts_->toFront();
}

// The tab that is already open keeps its page in sub_, as when signing in again; another one
// begins at its first page. An open conversation is closed either way.
void Rizidi::openTab(const std::string& tab) {
    stopPolling();
    if (tab != tab_) sub_.clear();
    tab_ = tab;
    with_.reset();
    render();
}

// poller_ is 0 when nothing is polled, which render relies on to see whether the page has started
// a poll of its own.
void Rizidi::stopPolling() { engine::cancel(std::exchange(poller_, 0)); }

// There is one poll at a time, and a new one replaces the old. The work is done at once and then
// at each interval. The timer holds a plain `this`, not here(), so it must be stopped before the
// screen goes.
void Rizidi::poll(double interval, std::function<void()> work) {
    stopPolling();
    poller_ = engine::every(interval, 0, [this, work](int) { tick(work); });
    tick(work);
}

// While the connection is lost, the page's work rests and each tick asks for the server instead.
// That is why a poll with empty work is enough to find it again.
void Rizidi::tick(const std::function<void()>& work) {
    if (reconnecting_) {
        net::reachable(here([this](bool reached, const std::string&) {
            // Several questions may be under way at once. The first good answer ends the
            // reconnecting, and the later ones find it ended and don't draw again.
            if (!reached || !reconnecting_) return;
            reconnecting_ = false;
            stopPolling();
            render();
        }));
        return;
    }
    double now = engine::clock::running();
    // The server hears of the player at most once a minute, however short the interval: after a
    // touch at 1000 the next comes at 61000 or later.
    if (!touched_ || now - *touched_ >= 60000) {
        touched_ = now;
        store::touch();
    }
    if (work) work();
}

// Once the tabs are open, "offline" leaves the page standing with a note above it, and before that
// it leads to the gate. "denied" closes the way only before the tabs; later it is one refused
// request and gets a toast, like other errors.
bool Rizidi::failed(const std::string& word) {
    if (word == "offline" && state_ == State::READY) {
        // Only the first failure draws. The ones after it still answer true, so that callers don't
        // go on with a result they don't have.
        if (!std::exchange(reconnecting_, true)) render();
        return true;
    }
    if (word == "offline") return enter(State::OFFLINE, word), true;
    if (word == "denied" && state_ != State::READY) return enter(State::SERVER), true;
    if (word == "signin-needed") {
        stopPolling();
        if (state_ != State::SIGN_IN) enter(State::SIGN_IN);
        return true;
    }
    toast(look::errorText(word));
    return false;
}

bool Rizidi::muted() {
    // mute_ was read at sign-in and may have run out since, so its time is checked at each use.
    if (!mute_ || !admin::active(*mute_)) return false;
    toast(i18n::format("You're muted #.", i18n::tr(admin::untilText(*mute_))));
    return true;
}

void Rizidi::toast(const std::string& text) { // above the bars, which stay in use
    if (!toasts_) toasts_ = view().add<Group>();
    toasts_->toFront();
    // covered_ is measured from the bottom: with bars of 72 the toast stands 72 higher. render
    // sets it to 0, so on a page without a list the toast stays at its usual height.
    toasts_->y = -covered_;
    kit::toast(toasts_, text);
}

double Rizidi::frame(Group& parent, const std::string& title, kit::Handler onBack) {
    theme::ScreenRect screen = theme::screen();
    constexpr double BAR = 56, LEFT = 56;
    // Read before onBack is moved from below. Without a handler this is a main page: the button
    // leaves the screen, and the title is larger.
    bool main = !onBack;
    kit::backButton(parent, main ? [this] { leave(); } : std::move(onBack));
    Ref<Label> label = kit::label(parent, title, screen.left + LEFT, screen.top + 26,
                                  {.font = font::black, .size = main ? 30.0 : 20.0, .anchorY = 0.5});
    kit::shrink(*label, screen.width - LEFT - 16, 11, 0.5);
    return reconnecting(screen.top + BAR);
}

double Rizidi::reconnecting(double y) {
    if (state_ != State::READY || !reconnecting_) return y;
    kit::label(layer_, "Reconnecting…", theme::screen().centerX, y + 4,
               {.font = font::medium, .size = 13, .color = theme::color::warning, .centred = true});
    return y + 16;
}

static constexpr double TAB_BAR = 62;

// Stays 10 above the usable area and 36 above the glass's edge, whichever is higher. With both
// bottoms at 800 that is 764; with 800 and 834 it is 790.
double Rizidi::barsEnd() {
    constexpr double INDICATOR = 36; // the phone's own line takes touches below
    theme::ScreenRect screen = theme::screen();
    return std::min(screen.bottom - 10, screen.fullBottom - INDICATOR);
}
double Rizidi::tabBarTop() { return barsEnd() - TAB_BAR; }

double Rizidi::tabBar() {
    constexpr double HEIGHT = TAB_BAR, MARGIN = 16;
    theme::ScreenRect screen = theme::screen();
    double top = tabBarTop(), width = screen.width - 2 * MARGIN, slot = width / double(TABS.size());
    kit::rect(layer_, screen.left, top - 30, screen.width, screen.fullBottom - top + 30, look::INK)->fill =
        engine::Gradient{look::INK.withAlpha(0), look::INK};
    kit::glass(layer_, screen.left + MARGIN, top, width, HEIGHT, {.radius = HEIGHT / 2, .tint = look::PANEL});
    double left = screen.left + MARGIN;
    for (const Tab& tab : TABS) {
        bool current = tab_ == tab.key;
        Color ink = current ? accent() : engine::WHITE.withAlpha(0.62);
        Ref<Group> group = layer_->add<Group>();
        if (current) kit::rect(group, left + 5, top + 5, slot - 10, HEIGHT - 10, accent().withAlpha(0.16), 26);
        if (*tab.icon)
            icons::draw(group, tab.icon, left + slot / 2, top + 23, 22, ink);
        else
            look::avatar(group, left + slot / 2, top + 23, 24,
                         {profile_.shown(), profile_.color, profile_.uid, profile_.avatarV});
        kit::label(group, tab.label, left + slot / 2, top + 46,
                   {.font = font::medium, .size = 11, .color = ink, .centred = true, .fit = slot - 12});
        if (std::string_view(tab.key) == "chats") {
            // In a group of its own, so that a new count can be drawn without building the page
            // anew.
            badge_ = group->add<Group>();
            badge_->x = left + slot / 2 + 14;
            badge_->y = top + 15;
            drawBadge();
        }
        kit::tapArea(
            layer_, left, top, slot, HEIGHT, [this, key = tab.key] { openTab(key); }, group);
        left += slot;
    }
    return top;
}

void Rizidi::drawBadge() {
    badge_->clear();
    appkit::badge(badge_, 0, 0, unread(), theme::color::bad, 9);
}

void Rizidi::list(double top, const Build& build, const std::function<double()>& bars, bool follows) {
    Ref<Group> below = layer_->add<Group>(); // the bars lie over it
    // With the screen's bottom at 800 and the bar's top at 728, 72 are covered and the list keeps
    // 92 free at its end, so its last row can be scrolled clear of the bar.
    covered_ = theme::screen().bottom - (bars ? bars() : tabBar());
    follows_ = follows;
    double reserve = covered_ + 20;
    // Holds copies of the arguments, as it is called long after list() has returned. On the first
    // call there is no old list yet, and the place that render noted in scrolled_ is used.
    relist_ = [=, this](bool toEnd) {
        if (ScrollView* old = page::list(*below)) scrolled_ = placeIn(*old, follows);
        if (toEnd) scrolled_.reset();
        below->clear();
        Ref<ScrollView> list = page::scroll(below, top, build);
        list->endReserve = reserve;
        // A noted place wins. Without one, a list that follows or was told to go to its end starts
        // there, and others at the top.
        double place = scrolled_.value_or(follows || toEnd ? list->length() + reserve : 0);
        if (place > 0) list->scrollTo(place);
    };
    relist();
}

void Rizidi::relist(bool toEnd) {
    // render, called while the list draws, empties relist_; the copy keeps the running function
    // alive. On a page without a list nothing happens, so late answers may call this freely.
    auto draw = relist_; // a page may go while it draws
    if (draw) draw(toEnd);
}

double Rizidi::drawQuiet(Group& content, double width, const std::string& title, const std::string& text) {
    double y = std::max(20.0, theme::screen().height * 0.2);
    for (const std::string& line : {title, text}) {
        if (line.empty()) continue;
        bool head = &line == &title || line == title;
        Ref<Label> label = kit::label(content, line, width / 2, y,
                                      {.font = head ? font::semi : font::regular,
                                       .size = head ? 17.0 : 14.0,
                                       .color = head ? engine::WHITE : look::DIM,
                                       .width = width - 40,
                                       .align = Align::CENTER,
                                       .anchorX = 0.5});
        y += label->height() + 8;
    }
    return y;
}

// ---- writing

std::string Rizidi::place() const {
    // The key for drafts and unsure messages, and render's measure of "the same page". It gives
    // "login1" for a form, "lobby/general" for a room, and "chats/" with the uid for a
    // conversation, from whichever tab it was opened. The gates share the empty key.
    if (state_ == State::SIGN_IN) return account_.mode + std::to_string(account_.step);
    if (state_ != State::READY) return "";
    if (with_) return "chats/" + with_->uid;
    return tab_ + "/" + (tab_ == "lobby" ? room_.id : sub_);
}

double Rizidi::composer(double bottom, const Composer& options) {
    constexpr double HEIGHT = 44, ROUND = 44, GAP = 8;
    theme::ScreenRect screen = theme::screen();
    double top = bottom - 8 - HEIGHT, left = screen.left + 12, right = screen.right - 12;
    kit::rect(layer_, screen.left, top - 22, screen.width, 22, look::INK)->fill =
        engine::Gradient{look::INK.withAlpha(0), look::INK};
    kit::rect(layer_, screen.left, top, screen.width, screen.fullBottom - top, look::INK)
        ->onTap([](const engine::Tap&) { return true; });
    auto round = [&](double x, const char* icon, Color ground, Color ink, look::Handler onTap) {
        Ref<Group> group = layer_->add<Group>();
        Ref<Circle> circle = group->add<Circle>(ROUND / 2 - 2);
        circle->x = x;
        circle->y = top + HEIGHT / 2;
        circle->fill = ground;
        icons::draw(group, icon, x, top + HEIGHT / 2, 19, ink);
        kit::tapArea(layer_, x - ROUND / 2, top, ROUND, HEIGHT, std::move(onTap), group)->name = icon;
    };
    if (options.onAttach) {
        round(left + ROUND / 2, "add", engine::WHITE.withAlpha(0.1), engine::WHITE, options.onAttach);
        // The field takes what the buttons leave. On a screen 390 wide it gets 314, or 262 with
        // the attach button.
        left += ROUND + GAP;
    }
    Ref<engine::TextField> field = look::field(layer_, left, top - 2, right - ROUND - GAP - left,
                                               {.placeholder = options.placeholder, .most = config::MESSAGE_MAX});
    // keep must come before the typing handler is wrapped around onChanged: it sets the handler
    // that saves the draft, and would overwrite the wrapping.
    keep(field);
    if (options.onTyping) {
        field->onChanged = [before = field->onChanged, typing = options.onTyping](const std::string& text) {
            before(text);
            typing();
        };
    }
    auto send = [field, onSend = options.onSend] {
        if (field) onSend(std::string(field->text()));
    };
    field->onSubmitted = send;
    round(right - ROUND / 2, "send", accent(), look::INK, send);
    return top;
}

void Rizidi::keep(Ref<engine::TextField> field) {
    field_ = field;
    // Fixed when the field is made, so what is typed into it belongs to this place even if the
    // state has moved on.
    std::string key = place();
    if (auto draft = drafts_.find(key); draft != drafts_.end()) field->setText(draft->second);
    field->onChanged = [this, key](const std::string& text) { drafts_[key] = text; };
}

void Rizidi::write(const std::string& text) {
    drafts_[place()] = text;
    if (field_) field_->setText(text);
}

void Rizidi::sent(const std::string& at, const std::string& text) {
    // The answer may come when the player has typed on. With "hi" sent and "hi there" in the draft
    // now, nothing is cleared.
    if (drafts_[at] != text) return;
    drafts_.erase(at);
    if (place() == at && field_) field_->setText("");
}

void Rizidi::answer(const std::string& place, const Unsure& sent) {
    auto [from, to] = underway_.equal_range(place);
    // The same text may be under way twice, so one entry is taken out for one answer. What remains
    // is still waiting, and destroy turns it into a draft.
    auto found = std::find_if(from, to, [&](const auto& each) { return each.second == sent; });
    if (found != to) underway_.erase(found);
}

void Rizidi::settle(const std::vector<Message>& messages) {
    auto unsure = unsure_.find(place());
    if (unsure == unsure_.end()) return;
    // A copy, because the entry is erased below while its text is still needed.
    const Unsure last = unsure->second;
    std::string sent = store::clean(last.text).text;
    // The server holds the cleaned text, so that is compared. Only the player's own messages after
    // the last one known at sending count; an older one with the same words proves nothing.
    bool there = std::ranges::any_of(messages, [&](const Message& message) {
        return message.uid == profile_.uid && message.id > last.after && message.text == sent;
    });
    bool changed = drafts_[place()] != last.draft(); // by the player, who sees what has arrived
    if (!there && !changed) return;
    unsure_.erase(unsure);
    if (there && with_) store::hasArrived(with_->uid, with_->name, sent, profile_);
    // If "see you" got no answer and "at 8" was typed behind it, the draft is "see you at 8". Once
    // "see you" turns up in the list, just "at 8" is left to send. If it doesn't and the draft is
    // untouched, all stays as it is for a later look.
    if (!changed) write(last.since);
}

// ---- what stands before the tabs

void Rizidi::drawGate() {
    theme::ScreenRect screen = theme::screen();
    struct {
        std::string title, text, more, button;
        kit::Handler onTap;
    } gate;
    // The states are told apart first; what is left is offline, divided by reason_. An unknown
    // reason is shown as an error, so that a lost connection isn't blamed for it.
    if (state_ == State::CONNECTING) {
        gate = {"Connecting...", "Rizidi works online only.", "", "", {}};
    } else if (state_ == State::SERVER) {
        gate = {"Rizidi isn't ready",
                "You're online and signed in, but the server refused the request. The database rules for Rizidi "
                "need to be published (" +
                    std::string(config::SETUP) + ").",
                "", "Try Again", [this] { connect(); }};
    } else if (state_ == State::BANNED) {
        gate = {"You're banned", "An admin banned this account " + admin::untilText(*ban_) + ".",
                "The rest of the game is not affected.", "Sign Out", [this] { signOut(); }};
        if (!ban_->reason.empty()) gate.text += "\nReason: " + ban_->reason;
    } else if (reason_ == config::NOT_CONNECTED) {
        gate = {"", reason_, "", "Back to the phone", [this] { leave(); }};
    } else if (reason_ != "offline" && reason_ != "airplane" && reason_ != "radios") {
        gate = {"Rizidi isn't ready", look::errorText(reason_), "", "Try Again", [this] { connect(); }};
    } else {
        gate = {"You're offline",
                reason_ == "airplane" ? "Airplane Mode is on. Turn it off in Settings to use Rizidi."
                : reason_ == "radios" ? "Wi-Fi and Cellular are both off in Settings."
                                      : "Rizidi needs an internet connection. Check your connection and try again.",
                "Rizidi works online only: messages and cloud saves are never kept offline.", "Try Again",
                [this] { connect(); }};
    }

    double top = frame(layer_, "Rizidi"), width = std::min(screen.width - 32, 400.0),
           left = screen.centerX - width / 2;
    Ref<Group> panel = layer_->add<Group>();
    // Added first so that it lies beneath the contents, with no height until these have been laid
    // out and y is known.
    Ref<Rect> ground = kit::rect(panel, left, 0, width, 0, look::PANEL, 28);
    constexpr double ICON = 84;
    double y = 32;
    kit::rect(panel, screen.centerX - ICON / 2, y, ICON, ICON, engine::WHITE, 20)->fill =
        engine::PictureFill{"images/rizidi/icon.png"};
    y += ICON + 22;
    auto text = [&](const std::string& line, const char* face, double size, Color color) {
        if (line.empty()) return;
        Ref<Label> label = kit::label(panel, line, screen.centerX, y,
                                      {.font = face,
                                       .size = size,
                                       .color = color,
                                       .width = width - 48,
                                       .align = Align::CENTER,
                                       .anchorX = 0.5});
        y += label->height() + 10;
    };
    text(gate.title, font::black, 22, engine::WHITE);
    // Without a title the text takes its place and its look, as when this build has no server.
    gate.title.empty() ? text(gate.text, font::semi, 17, engine::WHITE)
                       : text(gate.text, font::regular, 15, look::DIM);
    text(gate.more, font::regular, 13, look::DIM.withAlpha(0.75));
    if (state_ == State::CONNECTING && motion::enabled()) {
        Ref<engine::Arc> ring = panel->add<engine::Arc>(11, 14, 0, 270);
        ring->x = screen.centerX;
        ring->y = y + 20;
        ring->fill = accent();
        engine::move(ring, {.rotation = 360}, {.time = 900, .easing = engine::ease::linear, .times = 0});
        y += 44;
    }
    if (!gate.button.empty())
        y = look::button(
            panel, left + 24, y + 10, width - 48,
            {.label = gate.button, .accent = accent(), .plain = state_ == State::BANNED, .onTap = gate.onTap});
    ground->h = y + 24;
    // The panel gets 38 hundredths of the free space above it, so it sits a little over the
    // middle. With 420 free it starts 159.6 below the header; when the space runs out, 8 remain.
    panel->y = top + std::max(8.0, (screen.bottom - top - y - 24) * 0.38);
}

static const scenes::Entry<Rizidi> entry("rizidi");

} // namespace game::online
