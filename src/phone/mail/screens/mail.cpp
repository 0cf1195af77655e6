// The Mail app: mailboxes, their lists, mails, and the sheet on which one is written.
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/widgets.h"
#include "phone/mail/look.h"
#include "phone/mail/store.h"
#include "ui/appkit.h"
#include "ui/icons.h"
#include "ui/iphone/draw.h"
#include "ui/motion.h"
#include "ui/pages.h"
#include "ui/scene.h"

#include <algorithm>
#include <sstream>

namespace game::mail {

namespace {

using namespace ui;
using ios::C, ios::MARGIN;
using iphone::draw::box, iphone::draw::disc, iphone::draw::line;
using store::Mark;
namespace font = theme::font;

// title() uses these values as indices, so its titles must stand in the same order.
enum class Mailbox { INBOX, ALL, VIP, FLAGGED, SENT, TRASH };

const char* title(Mailbox mailbox) {
    constexpr const char* TITLES[] = {"Inbox", "All Inboxes", "VIP", "Flagged", "Sent", "Trash"};
    return TITLES[size_t(mailbox)];
}

// The colour is a member of the palette, not a value, so the one that holds in `C` is read
// whenever the pills are drawn.
struct Category {
    Box box;
    const char *label, *icon;
    Color ios::Palette::*color;
};
// categories() picks an entry by the number of its Box, so the order here must follow that enum.
constexpr Category CATEGORIES[] = {{Box::PRIMARY, "Primary", "nick", &ios::Palette::blue},
                                   {Box::TRANSACTIONS, "Transactions", "cash", &ios::Palette::green},
                                   {Box::UPDATES, "Updates", "news", &ios::Palette::purple},
                                   {Box::PROMOTIONS, "Promotions", "offers", &ios::Palette::pink}};

// Pages are kept as functions that draw them, and a redraw runs such a function again. Lists and
// mails fetch the inbox anew each time, so handlers write to the store and then redraw or pop
// instead of changing `inbox`. What has to outlast a redraw lies in a View that the page's
// function shares. What a handler needs later is copied into it, because the references it was
// made from are gone when the player taps.
class Mail : public Scene {
    // A mailbox as it was left: it stays while a mail of it is read.
    struct View {
        Mailbox mailbox;
        // Counts only in the Inbox; the other mailboxes show mail of all categories.
        Box category = Box::PRIMARY;
        std::string query, typed; // what is searched for, and what stands in the field since
    };
    using Draw = Pages::Draw;

    std::unique_ptr<Pages> pages;
    store::Inbox inbox; // as of the last drawing
    std::string me;

    // The mailboxes are the first page and the Inbox is pushed on top of them at once, so the app
    // opens in the Inbox and its back button still finds the mailboxes below.
    void create(const Params&) override {
        me = career::record(db(), who()).name;
        pages = std::make_unique<Pages>(view());
        pages->start([this](Group& layer) { return drawBoxes(layer); });
        openBox(Mailbox::INBOX);
        functions::mask(view()); // above the pages that slide
    }

    void leave() { leaveTo("socialmedia"); }

    // ---- what all pages have

    void begin(Group& layer) {
        ios::applyAppearance();
        ios::ground(layer);
        // Replaces the whole list. Pointers and references into the former one, such as those from
        // find(), must not be used after this.
        inbox = store::messages(db(), who());
    }
    // Called when the page's own content is drawn, so that the dimming and the home indicator come
    // on top of it.
    void end(Group& layer) {
        ios::dim(layer);
        ios::homeIndicator(layer, [this] { leave(); });
    }

    // Answers null when no mail has the key. The pointer leads into `inbox` and holds until the
    // next begin().
    const MailMessage* find(const std::string& key) const {
        auto mail = std::ranges::find(inbox.messages, key, &MailMessage::key);
        return mail == inbox.messages.end() ? nullptr : &*mail;
    }
    // Writes to the store alone, and `inbox` shows the old mark until a page is drawn again. The
    // haptic answers a single act of the player; opening a mail and "Read All" go to the store
    // directly, so that it is not felt for each mail.
    void mark(const std::string& key, Mark mark, bool value) {
        store::mark(db(), who(), key, mark, value);
        kit::haptic();
    }
    // Takes the state after the change, not the one before it.
    void toast(bool trashed) { kit::toast(view(), trashed ? "Moved to Trash" : "Moved to Inbox"); }

    // The function that draws the sheet keeps copies of both strings, since the caller's may be
    // gone when it runs. Without them the sheet starts with an empty recipient and subject.
    void write(const std::string& to = {}, const std::string& subject = {}) {
        pages->push([=, this](Group& layer) { return drawSheet(layer, to, subject); }, Pages::Way::RISE);
    }
    void addWriting(Group& toolbar) {
        look::tool(toolbar, theme::screen().width - 30, "compose", [this] { write(); });
    }

    // ---- mailboxes

    void openBox(Mailbox mailbox) {
        // A new View for each visit, so a mailbox opens without a search and on the primary
        // category. While its page stays below a mail, the same View brings back both.
        auto state = std::make_shared<View>(View{mailbox});
        pages->push([=, this](Group& layer) { return drawList(layer, state); });
    }

    // A deleted mail lies in the Trash and nowhere else, even if it is flagged or from somebody
    // close. The categories of the Inbox are not looked at here; items() does that, so INBOX and
    // ALL get the same answer.
    static bool lies(const MailMessage& mail, Mailbox mailbox) {
        if (mailbox == Mailbox::TRASH) return mail.deleted;
        bool there = mailbox == Mailbox::FLAGGED ? mail.flagged : mailbox == Mailbox::VIP ? mail.vip : true;
        return there && !mail.deleted;
    }

    bool drawBoxes(Group& layer) {
        begin(layer);
        auto count = [&](Mailbox mailbox, bool unread) {
            return std::ranges::count_if(inbox.messages, [=](const MailMessage& mail) {
                return lies(mail, mailbox) && (!unread || !mail.read);
            });
        };
        // Nothing is written for a number of 0. The inner handlers copy what they use, as they run
        // after drawBoxes() has returned.
        auto row = [&](Mailbox mailbox, const char* icon, double size, Color color, ptrdiff_t number) {
            return ios::PhoneRow{.title = title(mailbox),
                                 .icon = {.draw = [=](Group& group, double x,
                                                      double y) { icons::draw(group, icon, x, y, size, color); }},
                                 .value = number > 0 ? std::to_string(number) : "",
                                 .chevron = true,
                                 .onTap = [=, this] { openBox(mailbox); }};
        };
        double top = ios::navBar(layer, {.back = "Home", .onBack = [this] { leave(); }});
        ios::scroll(
            layer, top,
            [&](Group& content, double width) {
                using enum Mailbox;
                double y = ios::largeTitle(content, 0, "Mailboxes") + 4;
                // The first three numbers tell what is unread; those of Flagged, Sent and Trash
                // tell how much lies there.
                y = ios::section(content, y, width,
                                 {row(ALL, "requests", 21, C.blue, count(ALL, true)),
                                  row(INBOX, "requests", 21, C.blue, count(INBOX, true)),
                                  row(VIP, "fame", 20, C.blue, count(VIP, true)),
                                  row(FLAGGED, "end", 21, C.orange, count(FLAGGED, false))});
                return ios::section(content, y, width,
                                    {row(SENT, "share", 19, C.blue, ptrdiff_t(store::sent(db(), who()).size())),
                                     row(TRASH, "delete", 21, C.blue, count(TRASH, false))},
                                    {.header = "Pear Cloud"});
            },
            look::toolbarHeight());
        Ref<Group> bar = look::toolbar(layer);
        kit::label(bar, "Updated Just Now", theme::screen().width / 2, look::TOOLBAR / 2,
                   {.size = 11, .color = C.text, .centred = true});
        addWriting(bar);
        end(layer);
        return true;
    }

    // ---- the list of a mailbox

    struct Item {
        look::Row row;
        std::string key;
    };
    using State = std::shared_ptr<View>;

    // Needs the inbox that begin() has fetched, also for Sent, whose dates count from `inbox.now`.
    std::vector<Item> items(const State& state) {
        std::vector<Item> items;
        Mailbox mailbox = state->mailbox;
        if (mailbox == Mailbox::SENT) {
            for (const store::Sent& mail : store::sent(db(), who())) {
                // Dressed as a mail so that the same search serves both kinds. The recipient
                // stands in for the sender, without the "To:" that the row shows.
                MailMessage text{.from = mail.recipient, .subject = mail.subject, .body = mail.body};
                if (!state->query.empty() && !model::matches(text, state->query)) continue;
                // No sides, so the row cannot be swiped, and no key, since sent mail has no marks.
                // A mail without a week counts as of now and reads "Today".
                items.push_back({{.from = i18n::format("To: #", mail.recipient),
                                  .subject = mail.subject,
                                  .preview = mail.body,
                                  .date = model::date(mail.abs > 0 ? mail.abs : inbox.now, inbox.now),
                                  .face = mail.recipient,
                                  .color = C.gray,
                                  .onOpen = [=, this] {
                                      pages->push([=, this](Group& layer) { return drawSent(layer, mail); });
                                  }}});
            }
            return items;
        }
        for (const MailMessage& mail : inbox.messages) {
            // The category holds during a search too: in the Inbox only the chosen one is
            // searched, in All Inboxes every one.
            if (!lies(mail, mailbox) || (mailbox == Mailbox::INBOX && mail.box != state->category)) continue;
            if (state->query.empty() || model::matches(mail, state->query))
                items.push_back({rowOf(mail, title(mailbox)), mail.key});
        }
        return items;
    }

    // `read` and `trashed` are copied as the row shows them, and a side sets the opposite. The
    // result therefore fits the label that the player saw. The mail must come with a colour, which
    // is taken without asking.
    look::Row rowOf(const MailMessage& mail, const std::string& mailbox) {
        std::string key = mail.key;
        bool read = mail.read, trashed = mail.deleted;
        // Label and icon name what the swipe will do: a mail that is read offers "Unread".
        look::Row::Side turn{read ? "Unread" : "Read", read ? "mail" : "check", C.blue,
                             [=, this] { mark(key, Mark::READ, !read); }};
        look::Row::Side move{trashed ? "Inbox" : "Trash", trashed ? "requests" : "delete", trashed ? C.blue : C.red,
                             [=, this] {
                                 mark(key, Mark::DELETED, !trashed);
                                 toast(!trashed);
                             }};
        // Opening passes on the key and not the mail, so drawMail() finds its marks as they are
        // then. `mailbox` is the title that its back button will show.
        return {
            .from = mail.from,
            .subject = mail.subject,
            .preview = mail.preview,
            .date = model::date(mail.abs, inbox.now),
            .face = mail.from,
            .color = *mail.color,
            .unread = !read,
            .flagged = mail.flagged,
            .onOpen = [=, this] { pages->push([=, this](Group& layer) { return drawMail(layer, key, mailbox); }); },
            .onChanged = [this] { pages->redraw(); },
            .sides = std::pair(turn, move)};
    }

    bool drawList(Group& layer, const State& state) {
        begin(layer);
        // The only place where typed text becomes the query, so whatever redraws the list, a swipe
        // or another category too, also applies the search. It must come before items(), which
        // filters by it.
        state->query = state->typed;
        std::vector<Item> items = this->items(state);
        // Sent mail has no marks to set, and the Trash goes without the button as well.
        bool marks = state->mailbox != Mailbox::SENT && state->mailbox != Mailbox::TRASH;
        ios::NavBarOptions bar{.back = "Mailboxes", .onBack = [this] { pages->pop(); }};
        // Keeps a copy of the shown items, so the button touches only what the category and the
        // search have let through.
        if (marks) bar.right = {.label = "Read All", .onTap = [=, this] { readAll(items); }};
        double top = ios::navBar(layer, bar);
        double width = theme::screen().width, y = 0;
        // `y` is the outer variable, moved on while the head of the list is laid out; the rows
        // below start from it. An empty list answers its height without moving `y`, as no rows
        // follow.
        Ref<ScrollView> list = ios::scroll(
            layer, top,
            [&](Group& content, double) {
                y = ios::largeTitle(content, 0, title(state->mailbox));
                y = search(content, y, width, state);
                if (state->mailbox == Mailbox::INBOX) y = categories(content, y, width, state);
                if (items.empty()) return empty(content, y, width, *state);
                kit::rect(content, 0, y, width, 0.5, C.separator);
                return y;
            },
            look::toolbarHeight());
        // The slot `opened` is made once for each drawing of the list and shared by all its rows.
        // The half point keeps the first row clear of the separator.
        if (!items.empty())
            list->rows(
                items.size(), look::ROW,
                [=, opened = std::make_shared<kit::Handler>()](Group& row, size_t i) {
                    look::row(row, width, items[i].row, opened);
                },
                y + 0.5);

        Ref<Group> tools = look::toolbar(layer);
        // Counts the shown items, not the whole mailbox. With none unread the line tells their
        // number instead: one gives "1 Message", none "0 Messages".
        auto unread = std::ranges::count_if(items, [](const Item& item) { return item.row.unread; });
        kit::label(tools, "Updated Just Now", width / 2, 16, {.size = 11, .color = C.text, .centred = true});
        kit::label(tools,
                   unread > 0          ? std::to_string(unread) + " Unread"
                   : items.size() == 1 ? "1 Message"
                                       : std::to_string(items.size()) + " Messages",
                   width / 2, 31, {.size = 10, .color = C.secondary, .centred = true});
        addWriting(tools);
        end(layer);
        return true;
    }

    void readAll(const std::vector<Item>& items) {
        bool any = std::ranges::any_of(items, [](const Item& item) { return item.row.unread; });
        // With nothing to mark there is no write, no haptic and no redraw.
        if (!any) return;
        // One transaction for all the marks, however long the list is.
        db::transaction::run(db(), [&] {
            for (const Item& item : items)
                if (item.row.unread) store::mark(db(), who(), item.key, Mark::READ, true);
        });
        kit::haptic();
        pages->redraw();
    }

    // Typing only fills `typed`. The list is drawn anew when the field is left, because a redraw
    // makes a new field and would take this one from under the player's fingers.
    double search(Group& content, double y, double width, const State& state) {
        constexpr double LENS = 30;
        Ref<Rect> ground = ios::searchBox(content, y, width);
        Ref<engine::TextField> field = content.add<engine::TextField>(
            ground->width() - LENS - 10, 30,
            engine::FieldOptions{
                .placeholder = "Search", .text = state->query, .font = font::regular, .size = 16, .color = C.text});
        // A field is placed by its middle, so half its width is added to bring the left edge just
        // behind the lens.
        field->x = MARGIN + LENS + field->width() / 2;
        field->y = ground->y;
        field->onChanged = [state](const std::string& text) { state->typed = text; };
        field->onEnded = [=, this] {
            // After drawList() both are equal, so leaving a field that was not changed draws
            // nothing.
            if (state->typed != state->query) pages->redraw();
        };
        return y + 48;
    }

    // The chosen category is a wide pill with its label, and the other three share what is left.
    // With a room of 334 and a label 90 wide the pill takes 142, and the others get 58, as a third
    // of 192 would be more than that. With a room of 260 they get 118 / 3, about 39.
    double categories(Group& content, double y, double width, const State& state) {
        constexpr double HEIGHT = 40, BETWEEN = 8, COMPACT = 58, BESIDE = 52;
        const Category& chosen = CATEGORIES[size_t(state->category)];
        double room = width - 2 * MARGIN - 3 * BETWEEN;
        // Made before the pills because its width decides theirs. It gets its x and comes to the
        // front once its own pill is drawn.
        Ref<Label> label = kit::label(content, chosen.label, 0, y + HEIGHT / 2,
                                      {.font = font::semi, .size = 15, .color = engine::WHITE, .anchorY = 0.5});
        constexpr double LEAST = 34; // of a compact one on a narrow screen
        // The label gives way first: in a room of 260 it may be 260 - 102 - 52 = 106 wide, which
        // leaves the other three 34 each.
        kit::shrink(label, room - 3 * LEAST - BESIDE, 7, 0.5);
        double wide = label->width() + BESIDE, compact = std::min(COMPACT, (room - wide) / 3), x = MARGIN;
        for (const Category& category : CATEGORIES) {
            Color color = C.*category.color;
            // Comparing addresses works because `chosen` refers into the same array.
            if (&category == &chosen) {
                kit::rect(content, x, y, wide, HEIGHT, color, HEIGHT / 2);
                icons::draw(content, category.icon, x + 24, y + HEIGHT / 2, 19);
                label->x = x + 39;
                label->toFront();
                x += wide + BETWEEN;
                continue;
            }
            Ref<Rect> pill = kit::rect(content, x, y, compact, HEIGHT,
                                       ios::light ? Color{0.89, 0.89, 0.91} : Color{0.17, 0.17, 0.18}, HEIGHT / 2);
            pill->name = category.label;
            kit::onTap(pill, [=, this, box = category.box] {
                state->category = box;
                pages->redraw();
            });
            icons::draw(content, category.icon, x + compact / 2, y + HEIGHT / 2, 20, C.secondary);
            // Counts the whole category, whatever is searched for. unread() leaves out mail in the
            // Trash.
            auto unread = std::ranges::count_if(
                inbox.messages, [&](const MailMessage& mail) { return mail.box == category.box && mail.unread(); });
            appkit::badge(content, x + compact - 9, y + 5, unread, color);
            x += compact + BETWEEN;
        }
        return y + HEIGHT + 12;
    }

    // A search that finds nothing says so with its query; otherwise the line depends on the
    // mailbox. The height comes from the label, since the text may wrap.
    static double empty(Group& content, double y, double width, const View& view) {
        auto line = [&] {
            switch (view.mailbox) {
            case Mailbox::TRASH: return "Deleted mail stays here.";
            case Mailbox::FLAGGED: return "Flag a message to keep it here.";
            case Mailbox::VIP: return "Mail from the people closest to you comes here.";
            case Mailbox::SENT: return "What you send shows up here.";
            default: return "New mail shows up here every week.";
            }
        };
        bool searched = !view.query.empty();
        y += 70;
        icons::draw(content, searched ? "search" : "mail", width / 2, y, 46, C.tertiary);
        kit::label(content, searched ? "No Results" : "No Mail", width / 2, y + 48,
                   {.font = font::semi, .size = 20, .color = C.text, .centred = true});
        Ref<Label> text =
            kit::label(content, searched ? "Nothing matches \"" + view.query + "\"." : line(), width / 2, y + 66,
                       {.size = 14,
                        .color = C.secondary,
                        .width = width - 4 * MARGIN,
                        .align = Align::CENTER,
                        .anchorX = 0.5});
        return y + 66 + text->height();
    }

    // ---- a mail

    struct Head {
        // Serves received and sent mail alike. An empty `date` means that none is drawn.
        std::string face, from, to, date, subject;
        Color color;
        bool flagged = false;
    };
    double head(Group& content, double width, const Head& head) {
        constexpr double LEFT = 68;
        double right = width - MARGIN;
        look::avatar(content, 36, 28, look::AVATAR, head.face, head.color);
        // Only the sender's line gives way to the date. Without one the name may reach to the
        // margin.
        if (!head.date.empty())
            right -= kit::label(content, head.date, right, 18,
                                {.size = 14, .color = C.secondary, .anchorX = 1, .anchorY = 0.5})
                         ->width() +
                     8;
        if (head.flagged) icons::draw(content, "end", width - MARGIN - 7, 39, 15, C.orange);
        kit::shrink(look::asWritten(content, head.from, LEFT, 18,
                                    {.font = font::semi, .size = 16, .color = C.text, .anchorY = 0.5}),
                    right - LEFT, 9, 0.5);
        // This line ends early in any case, so that the flag beside it finds its place.
        kit::shrink(look::asWritten(content, i18n::format("To: #", head.to), LEFT, 39,
                                    {.size = 14, .color = C.secondary, .anchorY = 0.5}),
                    width - 2 * MARGIN - LEFT - 8, 9, 0.5);
        Ref<Label> subject =
            look::asWritten(content, head.subject, MARGIN, 64,
                            {.font = font::bold, .size = 21, .color = C.text, .width = width - 2 * MARGIN});
        // A long subject wraps, so the separator and all below it hang on the height it has come
        // to.
        double y = 64 + subject->height() + 12;
        kit::rect(content, MARGIN, y, width - MARGIN, 0.5, C.separator);
        return y + 14;
    }
    // Line by line: what is set in stays set in where it goes on.
    static double body(Group& content, double y, double width, const std::string& text) {
        constexpr double INDENT = 10;
        // An empty line is given the height of an "M", so that paragraphs stay apart.
        double size = ios::textSize(16), blank = engine::measure("M", {.font = ios::font(), .size = size}).height;
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);) {
            // Two leading blanks set a line in by 10. This has to be seen before trim() takes them
            // away. The label itself starts further right, so its wrapped lines are set in too.
            double left = MARGIN + (line.starts_with("  ") ? INDENT : 0);
            line = engine::utf8::trim(line);
            Ref<Label> label = look::asWritten(
                content, line, left, y,
                {.font = ios::font(), .size = size, .color = C.text, .width = width - MARGIN - left});
            y += line.empty() ? blank : label->height();
        }
        return y;
    }

    // Each drawing looks the mail up again by its key, and draws nothing when it is no longer
    // there.
    bool drawMail(Group& layer, const std::string& key, const std::string& back) {
        begin(layer);
        const MailMessage* found = find(key);
        if (!found) return false;
        // A copy, because `inbox` is replaced by the next begin() while the handlers below still
        // need the mail.
        MailMessage mail = *found;
        // Seeing a mail makes it read, also when the page is drawn again after a change of its
        // flag.
        if (!mail.read) store::mark(db(), who(), key, Mark::READ, true);
        double top = ios::navBar(layer, {.back = back,
                                         .onBack = [this] { pages->pop(); },
                                         .right = {.label = "Mark Unread", .onTap = [=, this] {
                                                       // Leaves the page instead of redrawing it, since
                                                       // drawing it would mark the mail as read again.
                                                       mark(key, Mark::READ, false);
                                                       pages->pop();
                                                   }}});
        ios::scroll(
            layer, top,
            [&](Group& content, double width) {
                double y = head(content, width,
                                {mail.from, mail.from, me, model::date(mail.abs, inbox.now), mail.subject,
                                 *mail.color, mail.flagged});
                y = body(content, y, width, mail.body) + 20;
                // Mail whose action has no scene ends with its text.
                if (!mail.action) return y;
                constexpr double HEIGHT = 46;
                Ref<Rect> button = kit::rect(content, MARGIN, y, width - 2 * MARGIN, HEIGHT, C.blue, 12);
                kit::label(content, mail.action.label, width / 2, y + HEIGHT / 2,
                           {.font = font::semi, .size = 16, .color = engine::WHITE, .centred = true});
                kit::onTap(button, [this, scene = mail.action.scene] { leaveTo(scene); });
                return y + HEIGHT;
            },
            look::toolbarHeight());

        Ref<Group> bar = look::toolbar(layer);
        // Three equal steps from the first tool to the one that addWriting() puts 30 from the
        // right edge. A width of 390 gives steps of 110 and tools at 30, 140, 250 and 360.
        double width = theme::screen().width, step = (width - 60) / 3;
        look::tool(
            bar, 30, "end",
            [=, this] {
                // Sets the opposite of what was drawn. The redraw takes a new copy of the mail, so
                // the next tap turns it back.
                mark(key, Mark::FLAGGED, !mail.flagged);
                pages->redraw();
            },
            mail.flagged ? C.orange : C.blue);
        // The same tool moves mail to the Trash and out of it. Either way the mail leaves the
        // mailbox it was opened from, or the Trash, so the page closes. The toast lies on the
        // scene's view and not on the page that goes.
        look::tool(bar, 30 + step, mail.deleted ? "requests" : "delete", [=, this] {
            mark(key, Mark::DELETED, !mail.deleted);
            pages->pop();
            toast(!mail.deleted);
        });
        // Replying goes to the name in `from`, as the mail has no other address.
        look::tool(bar, 30 + 2 * step, "reply", [=, this] { write(mail.from, "Re: " + mail.subject); });
        addWriting(bar);
        end(layer);
        return true;
    }

    // Draws from the copy that the list's handler kept, so nothing is looked up or marked. The
    // empty string in the head leaves out the date.
    bool drawSent(Group& layer, const store::Sent& mail) {
        begin(layer);
        double top = ios::navBar(layer, {.back = title(Mailbox::SENT), .onBack = [this] { pages->pop(); }});
        ios::scroll(layer, top, [&](Group& content, double width) {
            double y = head(content, width, {me, me, mail.recipient, "", mail.subject, C.gray});
            return body(content, y, width, mail.body);
        });
        end(layer);
        return true;
    }

    // ---- writing

    bool drawSheet(Group& layer, const std::string& to, const std::string& subject) {
        constexpr double HEADER = 52, LINE = 46, BOX = 210;
        ios::applyAppearance();
        ios::ground(layer);
        theme::ScreenRect screen = theme::screen();
        double width = screen.width, top = screen.top + 10;
        Ref<Group> sheet = layer.add<Group>();
        sheet->x = screen.left;
        sheet->y = top;
        kit::rect(sheet, 0, 0, width, screen.fullBottom - top, C.cell)->corners = {12, 12, 0, 0};

        // Drawn first, because the tap area and the room for the title are both measured by the
        // width of this word, which differs between languages.
        Ref<Label> cancel =
            kit::label(sheet, "Cancel", MARGIN, HEADER / 2, {.size = 16, .color = C.blue, .anchorY = 0.5});
        look::area(
            sheet, 0, 4, cancel->width() + 2 * MARGIN, [this] { pages->pop(); }, cancel)
            ->name = "back";
        // The title gives up as much on the right as "Cancel" takes on the left, so it stays in
        // the middle without touching it.
        kit::label(sheet, "New Message", width / 2, HEADER / 2,
                   {.font = font::semi,
                    .size = 16,
                    .color = C.text,
                    .centred = true,
                    .fit = width - 2 * (cancel->width() + MARGIN + 8)});
        // Disc and strokes lie in one group, so that the tap area can scale them together.
        // `ground` is kept to be recoloured.
        Ref<Group> arrow = sheet->add<Group>();
        arrow->x = width - 32;
        arrow->y = HEADER / 2;
        Ref<Circle> ground = disc(arrow, 0, 0, 15, C.tertiary);
        line(arrow, {{0, 7}, {0, -7}}, 2.4, engine::WHITE);
        line(arrow, {{-5.5, -1.5}, {0, -7}, {5.5, -1.5}}, 2.4, engine::WHITE);

        // Each call of field() moves `y` down by one line, so the order of the calls is the order
        // on the sheet. Three fields bring it from 52 to 190, and the text then reaches from 200
        // to 410 with its middle at 305.
        double y = HEADER;
        auto field = [&](const char* name, const std::string& text, const std::string& placeholder) {
            // The field starts behind its name, however wide that is, and fills the line up to the
            // margin.
            double x =
                MARGIN +
                kit::label(sheet, name, MARGIN, y + LINE / 2, {.size = 16, .color = C.secondary, .anchorY = 0.5})
                    ->width() +
                8;
            Ref<engine::TextField> field = sheet->add<engine::TextField>(
                width - MARGIN - x, 34,
                engine::FieldOptions{
                    .placeholder = placeholder, .text = text, .font = font::regular, .size = 16, .color = C.text});
            field->name = name;
            field->x = x + field->width() / 2;
            field->y = y + LINE / 2;
            y += LINE;
            kit::rect(sheet, MARGIN, y - 0.5, width - MARGIN, 0.5, C.separator);
            return field;
        };
        Ref<engine::TextField> recipient = field("To:", to, "");
        field("Cc/Bcc, From:", "", me);
        Ref<engine::TextField> about = field("Subject:", subject, "");
        // The closing line is ordinary text in the field: the player can delete it, and it is sent
        // with what else stands there.
        Ref<engine::TextField> text =
            sheet->add<engine::TextField>(width - 2 * MARGIN, BOX,
                                          engine::FieldOptions{.text = "\n\n" + i18n::tr("Sent from my iPear"),
                                                               .font = font::regular,
                                                               .size = 16,
                                                               .color = C.text,
                                                               .several = true});
        text->name = "text";
        text->x = width / 2;
        text->y = y + 10 + BOX / 2;

        // Blanks alone are no recipient. Both lambdas hold the fields by Ref copies, since they
        // run long after this function has returned.
        auto ready = [=] { return !engine::utf8::trim(recipient->text()).empty(); };
        auto show = [=] { ground->fill = ready() ? C.blue : C.tertiary; };
        // Called once by hand because a reply comes with its recipient: the arrow has to be blue
        // before anything is typed.
        show();
        recipient->onChanged = [=](const std::string&) { show(); };
        look::area(
            sheet, width - 54, 4, 44,
            [=, this] {
                // The grey arrow still takes taps, and tells what is missing instead of sending.
                if (!ready()) {
                    kit::toast(view(), "Add a recipient first.");
                    return;
                }
                // The fields are read at the moment of the tap. The recipient is trimmed as in
                // ready(), while the subject is replaced only when it is quite empty.
                store::send(db(), who(), std::string(engine::utf8::trim(recipient->text())),
                            about->text().empty() ? "(No Subject)" : about->text(), text->text());
                pages->pop();
                kit::toast(view(), "Message sent");
            },
            arrow)
            ->name = "send";
        end(layer);
        return true;
    }
};

// Creating this object ties the scene's name to the class, so nothing else here has to mention
// Mail.
const scenes::Entry<Mail> entry("mail");

} // namespace
} // namespace game::mail
