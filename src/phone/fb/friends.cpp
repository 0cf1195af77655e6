// Whom the player knows on the friends network, and what happened there lately.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "phone/fb/app.h"
#include "ui/icons.h"

#include <algorithm>
#include <ranges>

namespace game::fb {

// A button that changes how the player knows somebody.
look::Button App::tie(const char* label, bool primary, const store::Account& account, store::Tie tie,
                      const std::string& said) {
    // Copies the id, because the account is only a reference and may be gone by the time of the
    // tap; [=] copies the text of said for the same reason. The tie is stored before render(), so
    // the new drawing already reflects it.
    return {label, primary, [=, this, id = account.id] {
                store::friend_(db(), who(), id, tie);
                // An empty text means the change happens without a toast.
                if (!said.empty()) toast(said);
                render();
                kit::holdForAnswer(); // somebody else stands there now
            }};
}

// Draws one row of height FRIEND from y and returns its bottom edge. The buttons come ready-made
// from tie(), so the row knows nothing of what they change.
double App::friendRow(Group& parent, double y, double width, const store::Account& account,
                      const std::vector<look::Button>& buttons, const std::string& subtitle) {
    constexpr double FACE = 76, HEIGHT = FRIEND;
    double left = MARGIN + FACE + 12, room = width - left - MARGIN;
    Ref<Circle> face =
        people::avatar(parent, MARGIN + FACE / 2, y + HEIGHT / 2, FACE, faceOf(account.id, account.name));
    Ref<Label> name =
        label(parent, "", left, y + 18, {.font = font::semi, .size = 17, .color = look::TEXT, .anchorY = 0.5});
    name->text = account.name;
    kit::shrink(name, room, 11, 0.5);
    // A given subtitle wins, then mutual friends, then the account's note: 3 mutual friends give
    // "3 mutual friends", none gives the note, and "Request sent" hides both.
    std::string below = !subtitle.empty()    ? subtitle
                        : account.mutual > 0 ? i18n::english("# mutual {friend|friends}", account.mutual)
                                             : account.note;
    label(parent, below, left, y + 38, {.size = 14, .color = look::MUTED, .anchorY = 0.5, .fit = room});
    auto open = [this, id = account.id] { openProfile(id); };
    // The face side opens the profile over the full height, but the name only from y + 4 to y +
    // 32, which leaves the buttons at y + 51 their own taps. The name's width is read after the
    // shrink, so the area fits what is shown.
    kit::tapArea(parent, 0, y, left, HEIGHT, open, face);
    kit::tapArea(parent, left, y + 4, name->width(), 28, open, name);
    look::buttons(parent, left, y + 51, room, buttons);
    return y + HEIGHT;
}

bool App::drawFriends(Group& layer) {
    double top = homeBack(layer, "Friends");
    Ref<ScrollView> list = scroller(layer, top, tabBar(layer));
    auto mode = [&](const char* label, bool all) {
        // The chip writes allFriends before start(), because the drawing reads it to choose
        // between the two lists.
        return look::Chip{label, allFriends == all, [=, this] {
                              allFriends = all;
                              start("friends");
                          }};
    };
    double y =
        look::chips(list->content(), 6, list->width(), {mode("Suggestions", false), mode("Your friends", true)});
    // There may be hundreds of artists: each row is drawn when it comes near.
    std::vector<Row> rows = allFriends ? friendList(list->width()) : suggestions(list->width());
    // Holds one entry more than there are rows, the last being the end of the list: from 56,
    // heights of 40 and 68 give 56, 96 and 164.
    std::vector<double> places{y + 6};
    for (const Row& row : rows) places.push_back(places.back() + row.height);
    // The rows move into the drawing function, which outlives this call. The places must be summed
    // before that, as the move empties the vector.
    list->rows(std::move(places), [rows = std::move(rows)](Group& row, size_t index) { rows[index].draw(row); });
    return true;
}

// Returns heights and drawing functions, with nothing drawn yet. The count heading is a row like
// the others, so it scrolls along and is there even with no friends.
std::vector<App::Row> App::friendList(double width) {
    constexpr double FACE = 52, ROW = 68;
    std::vector<store::Account> friends = store::accounts(db(), who(), "friend", "person");
    std::vector<Row> rows{{look::HEADING, [count = friends.size()](Group& row) {
                               look::heading(row, 0, i18n::english("# {friend|friends}", count));
                           }}};
    // Each function keeps its own copy of person through [=], since the friends vector is gone
    // when a row is finally drawn.
    for (const store::Account& person : friends)
        rows.push_back(
            {ROW, [=, this](Group& row) {
                 // The further 40 keeps long names clear of the "more" icon at the right.
                 double left = MARGIN + FACE + 12, room = width - left - MARGIN - 40;
                 Ref<Rect> area = rect(row, 0, 0, width, ROW, look::INK);
                 people::avatar(row, MARGIN + FACE / 2, ROW / 2, FACE, faceOf(person.id, person.name));
                 Ref<Label> name = label(row, "", left, 25,
                                         {.font = font::semi, .size = 16, .color = look::TEXT, .anchorY = 0.5});
                 name->text = person.name;
                 kit::shrink(name, room, 11, 0.5);
                 label(row, i18n::english("# mutual {friend|friends}", person.mutual), left, 45,
                       {.size = 13, .color = look::MUTED, .anchorY = 0.5, .fit = room});
                 kit::onTap(area, [this, id = person.id] { openProfile(id); });
                 Ref<Image> more = icons::draw(row, "more", width - MARGIN - 10, ROW / 2, 20, look::MUTED);
                 // Only the onTap of the button is used, so its empty label and false are never
                 // seen. One tap unfriends at once, with no question first.
                 kit::tapArea(row, width - 54, 0, 54, ROW,
                              tie("", false, person, store::Tie::UNFRIEND, "Unfriended " + person.name + ".").onTap,
                              more);
             }});
    return rows;
}

// Lists, from top to bottom, received requests, requests already sent, suggested people and
// artists. A button's render() builds the lists anew from the store, which is how an account moves
// from one group to another.
std::vector<App::Row> App::suggestions(double width) {
    using enum store::Tie;
    std::vector<Row> rows;
    auto heading = [&](const std::string& text) {
        rows.push_back({look::HEADING, [=](Group& row) { look::heading(row, 0, text); }});
    };
    // Copies the account and its buttons into the row, which is drawn after the vectors here are
    // gone.
    auto add = [&](const store::Account& account, std::vector<look::Button> buttons,
                   const std::string& subtitle = {}) {
        rows.push_back({FRIEND, [=, this](Group& row) { friendRow(row, 0, width, account, buttons, subtitle); }});
    };

    std::vector<store::Account> requests = store::accounts(db(), who(), "request", "person");
    rows.push_back({look::HEADING, [count = requests.size()](Group& row) {
                        Ref<Label> heading = look::heading(row, 0, "Friend requests");
                        // The count stands 8 to the right of the heading, so it needs the
                        // heading's measured width; zero is left out, as the row below says it.
                        if (count > 0)
                            label(row, std::to_string(count), heading->x + heading->width() + 8, heading->y,
                                  {.font = font::bold, .size = 18, .color = look::ALERT, .anchorY = 0.5});
                    }});
    if (requests.empty())
        rows.push_back({34, [](Group& row) {
                            label(row, "No new requests.", MARGIN, 10,
                                  {.size = 15, .color = look::MUTED, .anchorY = 0.5});
                        }});
    for (const store::Account& person : requests)
        add(person, {tie("Confirm", true, person, CONFIRM, "You are now friends with " + person.name + "."),
                     tie("Delete", false, person, DELETE_, "Request removed.")});
    // A row of its own for the line that closes the requests, 10 high with the line at 9.
    rows.push_back({10, [=](Group& row) { look::hairline(row, 9, width); }});

    heading("People you may know");
    // Sent requests stay under the same heading as suggestions and come first, with Cancel in
    // place of Add friend. They are shown in the reverse of the order the store returns.
    std::vector<store::Account> sent = store::accounts(db(), who(), "sent", "person");
    for (const store::Account& person : std::views::reverse(sent))
        add(person, {tie("Cancel", false, person, CANCEL, "Request cancelled.")}, "Request sent");
    for (const store::Account& person : store::accounts(db(), who(), "suggested", "person"))
        add(person, {tie("Add friend", true, person, ADD, "Friend request sent to " + person.name + "."),
                     tie("Remove", false, person, REMOVE)});

    heading("Artists to follow");
    // The follower count goes in as the subtitle, so friendRow() shows it in place of mutual
    // friends or a note.
    for (const store::Account& artist : store::accounts(db(), who(), "suggested", "artist"))
        add(artist, {tie("Follow", true, artist, FOLLOW, "You follow " + artist.name + ".")},
            i18n::english("# {follower|followers} · Musician/band", short3(double(artist.followers))));
    return rows;
}

// ---- notices

bool App::drawNotifications(Group& layer) {
    double top = homeBack(layer, "Notifications");
    // Shared, because the measuring and the drawing function both need the list after this method
    // has returned.
    auto all = std::make_shared<const std::vector<store::Notice>>(store::notices(db(), who()));
    Ref<ScrollView> list = scroller(layer, top, tabBar(layer));
    double width = list->width();
    if (all->empty()) look::nothing(list->content(), 0, width, "No notifications yet.");
    ui::rows(
        list, 0, all->size(),
        [=, this](size_t index) {
            // The height depends on how the text wraps, so the row is drawn into a throwaway group
            // to learn it. Using notice() for both keeps the measured height equal to the drawn
            // one.
            Group probe;
            return notice(probe, width, *all, index);
        },
        [=, this](Group& row, size_t index) { notice(row, width, *all, index); }, pages->place());
    // Has to come after the notices are loaded: the rows work from that copy, whose read flags
    // still tell new from old.
    store::markRead(db(), who()); // what is new stays marked until the next drawing
    return true;
}

// Draws one notice from the top of its row, with a section heading above it where one is due, and
// returns the full height including that heading. It takes the whole list because the heading
// depends on the notice before.
double App::notice(Group& row, double width, const std::vector<store::Notice>& all, size_t index) {
    constexpr double FACE = 56, PAD = 10, LEFT = MARGIN + FACE + 14;
    struct Kind {
        std::string_view kind;
        Color color;
        const char* icon;
    };
    // The last entry, with the empty kind, serves any kind not named above it and must stay last.
    static constexpr Kind KINDS[] = {
        {"comment", look::GREEN, "news"},         {"react", look::ACCENT, "love"},
        {"request", look::ACCENT, "artists"},     {"accepted", look::ACCENT, "artists"},
        {"birthday", {0.95, 0.35, 0.55}, "fame"}, {"", look::ACCENT, "bell"}};
    const store::Notice& notice = all[index];
    double y = 0;
    // A heading appears where the read state changes: flags of new, new, read, read put "New" over
    // the first row and "Earlier" over the third.
    if (index == 0 || all[index - 1].read != notice.read) {
        look::heading(row, y, notice.read ? "Earlier" : "New");
        y += look::HEADING;
    }
    // Laid down first so that it lies beneath the text, with height 0 until the text has been
    // measured.
    Ref<Rect> area = rect(row, 0, y, width, 0, notice.read ? look::INK : look::SELECTED);
    Ref<Label> text = label(row, notice.text, LEFT, y + PAD + 2,
                            {.font = notice.read ? font::regular : font::semi,
                             .size = 15,
                             .color = look::TEXT,
                             .width = width - LEFT - MARGIN});
    double bottom = y + PAD + 2 + text->height() + 4;
    label(row, look::age(notice.abs, now, look::hours(all[0].id - notice.id)), LEFT, bottom,
          {.size = 13, .color = notice.read ? look::MUTED : look::ACCENT});
    // Comes to the larger of 56 and the text height plus 24, plus 20 of padding. A text 18 high
    // gives 76, where the face decides; one 54 high gives 98. The 18 is room for the age line.
    area->h = std::max(FACE, bottom + 18 - y - PAD) + 2 * PAD;
    double middle = y + PAD + FACE / 2;
    // A notice with account 0 belongs to nobody else, so the player's own name and face stand
    // there.
    people::avatar(row, MARGIN + FACE / 2, middle, FACE,
                   faceOf(notice.account, notice.account ? notice.name : name));
    // The search stops one short of the end, so a miss returns the address of the last entry, the
    // fallback, and kind can always be read.
    const Kind* kind = std::find_if(std::begin(KINDS), std::end(KINDS) - 1,
                                    [&](const Kind& kind) { return kind.kind == notice.kind; });
    Ref<Circle> badge = row.add<Circle>(11);
    // Puts the badge 21 right of and 20 below the centre of the face, about 29 away, so it sits on
    // the rim of a circle of radius 28.
    badge->x = MARGIN + FACE - 7;
    badge->y = middle + FACE / 2 - 8;
    badge->fill = kind->color;
    badge->stroke = engine::Stroke{.paint = WHITE, .width = 1.5};
    icons::draw(row, kind->icon, badge->x, badge->y, 13);
    // A post takes precedence over the account behind it; with neither, the row gets no tap
    // handler.
    if (notice.post > 0)
        kit::onTap(area, [this, id = notice.post] { openPost(id); });
    else if (notice.account > 0)
        kit::onTap(area, [this, id = notice.account] { openProfile(id); });
    return y + area->h;
}

} // namespace game::fb
