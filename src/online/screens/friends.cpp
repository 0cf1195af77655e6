// The Friends tab: the player's code and others' codes, who asks to be a friend, and how the friends' careers go.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/card.h"
#include "online/screens/rizidi.h"
#include "online/store.h"
#include "online/times.h"
#include "ui/page.h"

#include <algorithm>

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

namespace {

// Draws the Friends tab and fetches what it shows. drawFriends sets up the fixed upper part and a
// list of three sections (requests, leaderboard, friends), then calls loadFriends, whose answers
// fill `requests_`, `friends_` and `cards_` and have the list drawn again each time. A section
// takes the height where it begins and returns where the next one does, so one without data can
// return the same height and take no room. `friends_` and `cards_` have no value until they are
// loaded, which is not the same as being empty.
bool isActive(const Profile& player) { return times::active(player.seen); }
std::string named(const std::string& name) { return name.empty() ? "Player" : name; }

// `key` is what card::rank sorts by, `label` what the player reads, translated.
struct Measure {
    const char *key, *label;
};
// `board_` is an index into this, and drawBoard puts a "$" before the values of index 2, so the
// order matters: moving the net worth means changing that number too.
constexpr std::array<Measure, 3> MEASURES{{{"weekly", "Weekly streams"}, {"fans", "Fans"}, {"worth", "Net worth"}}};

} // namespace

// Code and field stand on the layer itself, outside the list, so the answers that redraw the list
// don't touch a code being typed. Loading comes last, once there is a list to draw again.
void Rizidi::drawFriends() {
    constexpr double BUTTON = 84, CODE = 68;
    theme::ScreenRect screen = theme::screen();
    double y = frame(layer_, "Friends"), left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
    kit::rect(layer_, left, y, width, CODE, look::PANEL, 20);
    kit::label(layer_, "YOUR FRIEND CODE", left + 16, y + 12, {.font = font::semi, .size = 11, .color = accent()});
    std::string code = profile_.code.empty() ? "------" : profile_.code;
    look::words(layer_, code, left + 16, y + 28, {.font = font::black, .size = 24});
    look::button(layer_, left + width - BUTTON - 12, y + 14, BUTTON,
                 {.label = "Share", .accent = accent(), .height = 40, .onTap = [this, code] {
                      // If the phone offers no way to share, the code is shown in a toast to be
                      // passed on by word.
                      if (!engine::device::share("Add me on Rizidi in Glowmont: my friend code is " + code + "."))
                          toast("Tell your friends: " + code + ".");
                  }});
    y += CODE + 10;
    Ref<engine::TextField> field = look::field(layer_, left, y, width - BUTTON - 8,
                                               {.placeholder = "Friend's code", .noEmoji = true, .most = 20});
    keep(field);
    // The same function serves the keyboard's own key and the Add button.
    auto add = [this, field] {
        field->blur();
        askFriend(field->text());
    };
    field->onSubmitted = add;
    look::button(layer_, left + width - BUTTON, y, BUTTON, {.label = "Add", .accent = accent(), .onTap = add});
    list(y + look::FIELD + 10, [this](Group& content, double width) {
        double y = drawRequests(content, 0, width);
        y = drawBoard(content, y, width);
        return drawFriendList(content, y, width);
    });
    loadFriends();
}

// Two steps: the code gives the player, then the request goes to their uid. A code that belongs to
// nobody ends in the same failure as an error.
void Rizidi::askFriend(const std::string& code) {
    store::byCode(code,
                  here([=, this, key = place()](const net::Error& error, const std::optional<Profile>& player) {
                      // `key` was taken when the question was asked, so the end of it concerns the
                      // place where the code was typed, even if the player has moved on since.
                      if (!error.empty() || !player) return void(failed(error));
                      store::sendRequest(player->uid, profile_,
                                         here([=, this, name = named(player->shown())](const net::Error& error) {
                                             if (!error.empty()) return void(failed(error));
                                             toast(i18n::format("Friend request sent to #.", name));
                                             sent(key, code);
                                         }));
                  }));
}

// Two chains run side by side: the requests, and the friends with their cards. Answers that come
// after the player has left the tab are dropped.
void Rizidi::loadFriends() {
    store::requests(here([this](const net::Error& error, const std::vector<FriendRequest>& requests) {
        if (!error.empty() || tab_ != "friends") return;
        requests_ = requests;
        // Requests of blocked players are taken out before the list is drawn, so they appear
        // neither in the section nor in its count.
        std::erase_if(requests_, [&](const FriendRequest& request) { return blocked_.contains(request.from); });
        relist();
        std::vector<std::string> uids;
        for (const FriendRequest& request : requests_) uids.push_back(request.from);
        meet(uids);
    }));
    // Accepted requests are brought in first, so that new friends are already among those fetched
    // next. An error of this step is passed over, and the friends are asked for all the same.
    store::syncAccepted(here([this](const net::Error&, int) {
        store::friends(here([this](const net::Error& error, const std::vector<Profile>& friends) {
            if (tab_ != "friends" || !net::user) return;
            if (!error.empty()) return void(failed(error));
            friends_ = friends;
            // The friends show at once; the leaderboard follows when the cards are there.
            relist();
            // The player's own uid goes along, as they stand on the leaderboard among their
            // friends.
            std::vector<std::string> uids{profile_.uid};
            for (const Profile& each : friends) uids.push_back(each.uid);
            store::cards(uids, here([this](const std::map<std::string, CareerCard>& cards) {
                             if (tab_ != "friends" || !net::user) return;
                             cards_ = cards;
                             (*cards_)[profile_.uid] = card::build(db(), who()); // with the present figures
                             relist();
                         }));
        }));
    }));
}

double Rizidi::drawRequests(Group& content, double y, double width) {
    constexpr double ROW = 60, ACCEPT = 78, DECLINE = 80;
    if (requests_.empty()) return y;
    y = page::sectionHeader(content, y, "FRIEND REQUESTS  ·  " + std::to_string(requests_.size()));
    for (const FriendRequest& request : requests_) {
        std::string name = named(request.name);
        look::avatar(content, 22, y + ROW / 2, 40, {.name = name, .uid = request.from});
        // From the name at 50 up to 6 before the Accept button: a width of 358 leaves 358 - 50 -
        // 78 - 80 - 14 = 136.
        double room = width - 50 - ACCEPT - DECLINE - 14;
        std::string nick = store::nick(request.from);
        // With a nick below it, the name moves up by 8 and may be only 32 high instead of 40; the
        // words shrink or are cut to fit.
        Ref<Label> label = look::words(content, name, 50, y + ROW / 2 - (nick.empty() ? 0 : 8),
                                       {.font = font::semi, .size = 15, .width = room, .anchorY = 0.5});
        engine::fitText(label, {.height = nick.empty() ? 40.0 : 32.0, .smallest = 10, .ending = "…"});
        look::fit(*look::words(content, nick, 50, y + ROW - 12, {.size = 12, .color = look::DIM, .anchorY = 0.5}),
                  room, 8);
        // Makes the callback for both buttons. After an error everything stays as it was.
        // Otherwise the requests are emptied until they are loaded again, and if there is
        // something to say, the friends are forgotten too, so that the list shows "Loading..." and
        // not a state without the new friend.
        auto answered = [this](const std::string& said) {
            return here([this, said](const net::Error& error) {
                if (!error.empty()) return void(failed(error));
                requests_.clear();
                if (!said.empty()) friends_.reset();
                render();
                if (!said.empty()) toast(said);
            });
        };
        look::button(content, width - ACCEPT - DECLINE - 8, y + 12, ACCEPT,
                     {.label = "Accept", .accent = accent(), .height = 36, .onTap = [=, from = request.from] {
                          store::acceptRequest(from, answered(i18n::format("# is your friend now.", name)));
                      }});
        look::button(content, width - DECLINE, y + 12, DECLINE,
                     {.label = "Decline", .plain = true, .height = 36, .onTap = [=, from = request.from] {
                          store::declineRequest(from, answered(""));
                      }});
        y += ROW;
    }
    return y + 12;
}

// As wide as their words are, and all in one row.
void Rizidi::drawMeasures(Group& content, double y, double width) {
    constexpr double HEIGHT = 32, INSET = 11, GAP = 6;
    // Starting with `all` above the width forces the first pass, which tries 13. Each pass takes
    // off 0.5 and measures the translated labels again, down to 8 at the least, where the chips
    // stay even if they are too wide. Labels of 100, 30 and 60 need 190 + 3 * 22 + 2 * 6 = 268.
    double size = 13.5, all = width + 1;
    while (all > width && size > 8) {
        size -= 0.5;
        all = GAP * (MEASURES.size() - 1);
        for (const Measure& each : MEASURES)
            all += engine::measure(i18n::tr(each.label), {font::semi, size}).width + 2 * INSET;
    }
    double x = 0;
    for (size_t i = 0; i < MEASURES.size(); i++) {
        bool chosen = i == board_;
        Ref<Group> chip = content.add<Group>();
        // The ground is made first so that it lies beneath the words, with no width at first; it
        // gets one from the label as soon as that is drawn.
        Ref<Rect> ground =
            kit::rect(chip, x, y, 0, HEIGHT, chosen ? accent() : engine::WHITE.withAlpha(0.09), HEIGHT / 2);
        ground->w =
            kit::label(
                chip, MEASURES[i].label, x + INSET, y + HEIGHT / 2,
                {.font = font::semi, .size = size, .color = chosen ? look::INK : engine::WHITE, .anchorY = 0.5})
                ->width() +
            2 * INSET;
        // The chosen chip takes no tap, as it would only draw the same again.
        if (!chosen)
            kit::onTap(
                ground,
                [this, i] {
                    board_ = i;
                    relist();
                },
                chip);
        x += double(ground->w) + GAP;
    }
}

// Stands only when there is at least one friend and the cards have come; until then the friends
// move up into its place.
double Rizidi::drawBoard(Group& content, double y, double width) {
    constexpr double ROW = 34;
    if (!friends_ || friends_->empty() || !cards_) return y;
    y = page::sectionHeader(content, y, "LEADERBOARD");
    drawMeasures(content, y, width);
    y += 42;
    std::vector<card::CardRankEntry> ranking = card::rank(*cards_, MEASURES[board_].key);
    if (ranking.empty()) {
        kit::label(content, "Nobody shows their net worth yet.", 0, y + 6, {.size = 14, .color = look::DIM});
        return y + ROW + 12;
    }
    // At most eight are shown, so a player ranked ninth doesn't see a row of their own. Places are
    // simply counted, and equal values get different ones.
    for (size_t i = 0; i < std::min<size_t>(8, ranking.size()); i++) {
        const card::CardRankEntry& entry = ranking[i];
        look::standing(content, 0, y + ROW / 2, width,
                       {.place = i + 1,
                        .name = entry.card.artist,
                        .value = (board_ == 2 ? "$" : "") + card::short_(entry.value),
                        .mine = entry.uid == profile_.uid,
                        .accent = accent()});
        y += ROW;
    }
    return y + 16;
}

// The same line of text serves both for friends not loaded yet and for a player who has none.
double Rizidi::drawFriendList(Group& content, double y, double width) {
    constexpr double ROW = 64, MESSAGE = 86;
    if (!friends_ || friends_->empty()) {
        y = page::sectionHeader(content, y, "YOUR FRIENDS");
        Ref<Label> text = kit::label(
            content,
            friends_ ? "No friends yet. Share your code, or send a request with theirs above." : "Loading...", 16,
            y, {.size = 15, .color = look::DIM, .width = width - 32});
        return y + text->height() + 12;
    }
    std::vector<Profile> sorted = *friends_;
    // Active friends come first, and within both groups the order stays. Of A, B, C, D with only B
    // and D active it makes B, D, A, C; `others` points at A and `active` is 2.
    auto others = std::ranges::stable_partition(sorted, isActive).begin();
    size_t active = size_t(others - sorted.begin());
    for (size_t i = 0; i < sorted.size(); i++) {
        const Profile& player = sorted[i];
        if (i == 0 && active > 0) y = page::sectionHeader(content, y, "ONLINE  ·  " + std::to_string(active));
        // Begins the second group. If nobody is active, this happens at 0, with no gap above and a
        // heading for all friends. If everybody is, the index is never reached and the heading
        // left out.
        if (i == active) y = page::sectionHeader(content, y + (i ? 10 : 0), i ? "OTHERS" : "YOUR FRIENDS");
        double middle = y + ROW / 2;
        std::string name = named(player.shown());
        const Person person{player.uid, name};
        // The whole row opens the player's page; the Message button is laid over its right end
        // afterwards.
        kit::tapArea(content, 0, y, width, ROW, [this, person] { showPlayer(person); });
        look::avatar(content, 24, middle, 44, {name, player.color, player.uid, player.avatarV});
        look::button(
            content, width - MESSAGE, middle - 18, MESSAGE,
            {.label = "Message", .plain = true, .height = 36, .onTap = [this, person] { openChat(person); }});
        if (i < active) {
            Ref<Circle> dot = content.add<Circle>(6);
            dot->x = 40;
            dot->y = middle + 15;
            dot->fill = look::ACTIVE;
            dot->stroke = engine::Stroke{.paint = look::INK, .width = 2.5};
        }
        const double room = width - 58 - MESSAGE - 8;
        // A status the player has set takes the whole line. Without one it is made of presence and
        // career.
        std::string line = player.status;
        bool two = false; // lines below the name
        if (line.empty()) {
            line = i18n::tr(times::presence(player.seen));
            std::string career =
                cards_ && cards_->contains(player.uid) ? i18n::tr(card::line(cards_->at(player.uid))) : "";
            // Both parts are joined by a dot if they fit the room at size 12, else they take two
            // lines and the name moves up from 11 to 18 above the middle. If one part is empty,
            // the other stands alone without a dot.
            bool both = !line.empty() && !career.empty();
            two = both && engine::measure(line + " · " + career, {font::regular, 12}).width > room;
            line += (two ? "\n" : both ? " · " : "") + career;
        }
        look::words(
            content, name, 58, middle - (two ? 18 : 11),
            {.font = font::semi, .size = 16, .color = look::nameColor(player.style), .anchorY = 0.5, .fit = room});
        look::words(content, line, 58, middle + (two ? 10 : 11),
                    {.size = two ? 12.0 : 13.0,
                     .color = i < active ? look::ACTIVE : look::DIM,
                     .anchorY = 0.5,
                     .fit = room});
        y += ROW;
        // No line after the last row of either group: with 2 active of 4 friends, only the rows 0
        // and 2 get one.
        if (i + 1 != active && i + 1 != sorted.size())
            kit::rect(content, 58, y, width - 58, 0.5, theme::color::separator);
    }
    return y;
}

} // namespace game::online
