// X: one conversation.
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/x/strings.h"
#include "phone/x/view.h"
#include "ui/people.h"

namespace game::x {

using namespace game::ui;
using kit::label;
namespace font = theme::font;

namespace {

class Thread : public Screen {
    int64_t id = 0;
    store::Account person;

    void draw(const Params& params) override {
        theme::ScreenRect screen = theme::screen();
        id = int64_t(params["account"].number());
        person = account(id).value_or(store::Account{.name = "?"});
        double top = topBar({.onBack = [this] { back("x_messages", this->params()["fromParams"].record()); },
                             .title = person.name,
                             .subtitle = person.handle});
        view::line(view(), top, screen.width, screen.left);

        Ref<ScrollView> list = this->list(top + 1, people::WRITING_HEIGHT);
        Group& content = list->content();
        double width = list->width(), y = head(content, width);
        std::vector<store::Message> thread = store::thread(db(), who(), id);
        std::vector<people::Message> messages;
        for (const store::Message& message : thread) messages.push_back({message.fromPlayer, message.text});
        if (messages.empty()) {
            view::nothing(content, y - 24, width, strings::NOTHING_YET);
        } else {
            Ref<Group> bubbles = content.add<Group>();
            bubbles->x = view::MARGIN;
            y = people::messages(
                bubbles, y, width - 2 * view::MARGIN, messages,
                {.mine = view::BLUE, .theirs = Color{0.18, 0.2, 0.22}, .widest = 0.72, .tail = true});
            if (messages.back().mine)
                label(content, "Sent. They usually answer by the end of the week.", width - view::MARGIN, y - 4,
                      {.size = 12,
                       .color = view::MUTED,
                       .width = width - 2 * view::MARGIN,
                       .align = Align::RIGHT,
                       .anchorX = 1});
        }
        list->scrollTo(list->length());

        store::markDmsRead(db(), who(), id);
        people::writing(view(), navTop(),
                        {.placeholder = i18n::tr("Start a message"),
                         .send = "Send",
                         .accent = view::BLUE,
                         .ground = view::INK,
                         .onSend = [this](const std::string& text) { return send(text); },
                         .most = 0,
                         .blank = true});
        nav("mail");
    }

    double head(Group& content, double width) {
        constexpr double FACE = 64, HEIGHT = 138;
        double middle = width / 2;
        Ref<Circle> face =
            view::avatar(content, middle, 16 + FACE / 2, FACE, person.name, id, {}, person.kind != "news");
        if (person.id) kit::onTap(face, [this] { openProfile(id); });
        Ref<Label> name =
            label(content, "", middle, 98, {.font = font::bold, .size = 17, .anchorX = 0.5, .anchorY = 0.5});
        name->text = person.name;
        engine::fitText(name, {.width = width - 80, .smallest = 11, .ending = "…"});
        if (person.verified) view::tick(content, middle + name->width() / 2 + 12, 98);
        if (person.id)
            label(content,
                  person.handle + i18n::english(" · # {follower|followers}", view::count(person.followers)), middle,
                  118, {.size = 13, .color = view::MUTED, .anchorX = 0.5, .anchorY = 0.5});
        view::line(content, HEIGHT, width);
        return HEIGHT + 16;
    }

    bool send(const std::string& text) {
        Outcome sent = store::sendDm(db(), who(), id, text);
        if (sent) {
            engine::after(1, [this] { turnTo({}); });
            return true;
        }
        std::string why = sent.message == "EMPTY" ? std::string(strings::EMPTY_TWEET)
                          : sent.message == "TOO LONG"
                              ? "Too long: " + std::to_string(store::DM_MAX) + " characters at most."
                          : sent.message == "LIMIT" ? "That's enough messages for this week."
                                                    : sent.message;
        kit::toast(view(), why, kit::Kind::BAD);
        return false;
    }
};

const scenes::Entry<Thread> entry("x_thread", "SELECT id AS account FROM x_account");

} // namespace
} // namespace game::x
