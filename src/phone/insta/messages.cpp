// The photo network's messages: everybody with whom the player writes, and one conversation.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "phone/insta/app.h"

namespace game::insta {

using namespace game::ui;
using engine::BLACK;
using kit::label;
namespace font = theme::font;

void App::openInbox() {
    pages->push([this](Group& layer) {
        constexpr int SUGGESTED = 6;
        constexpr double LEFT = 16, TITLE = 40;
        double top = page(layer, handle, "Messages");
        Ref<ScrollView> list = column(layer, top);
        Group& content = list->content();
        title(content, LEFT, 24, "Messages");
        double y = TITLE;
        auto add = [&](Row person, int64_t id) {
            Ref<Group> place = content.add<Group>();
            place->y = y;
            person.onTap = [this, id] { openThread(id); };
            if (person.fresh) {
                Ref<Circle> dot = place->add<Circle>(4.5);
                dot->x = screen.width - LEFT - 5;
                dot->y = ROW / 2;
                dot->fill = look::BLUE;
                dot->name = "unread";
                person.reserve = 24;
            }
            row(place, person);
            y += ROW;
        };
        std::vector<store::Conversation> talks = store::inbox(db(), who());
        if (talks.empty())
            y += label(content, "No messages yet. Open a profile and tap Message.", LEFT, y + 4,
                       {.size = 13, .color = look::MUTED, .width = screen.width - 2 * LEFT})
                     ->height() +
                 8;
        for (const store::Conversation& talk : talks) {
            const std::string& name = talk.name.empty() ? talk.handle : talk.name;
            add({.name = name,
                 .head = name,
                 .text = (talk.mine ? "You: " : "") + talk.text,
                 .tail = " · " + look::ago(talk.abs, now),
                 .fresh = talk.unread > 0,
                 .message = true},
                talk.account);
        }
        y += 10;
        title(content, LEFT, y + 24, "Suggested");
        y += TITLE;
        for (const store::Account& person : store::accounts(db(), who(), store::Circle::PEN_PALS, SUGGESTED))
            add({.name = person.shown(),
                 .head = person.shown(),
                 .text = person.handle,
                 .verified = person.verified},
                person.id);
        return true;
    });
}

void App::openThread(int64_t id) {
    pages->push([this, id](Group& layer) {
        constexpr double LEFT = 14, HEAD = 146, FACE = 72;
        std::optional<store::Account> person = store::account(db(), who(), id);
        if (!person) return false;
        store::readThread(db(), who(), id);
        double top = page(layer, person->shown(), person->handle), middle = screen.width / 2;
        Ref<ScrollView> list = column(layer, top, people::WRITING_HEIGHT);
        list->endReserve = 10;
        Group& content = list->content();
        people::Avatar face = faceOf(person->shown());
        face.onTap = [this, id] { openProfile(id); };
        people::avatar(content, middle, 16 + FACE / 2, FACE, face);
        face.onTap = {};
        label(content, "", middle, 104, {.font = font::semi, .size = 16, .anchorX = 0.5, .anchorY = 0.5})->text =
            person->shown();
        label(content, person->handle + " · InstaGraph", middle, 124,
              {.size = 13, .color = look::MUTED, .anchorX = 0.5, .anchorY = 0.5});

        std::vector<people::Message> messages;
        for (const store::Message& message : store::thread(db(), who(), id))
            messages.push_back({message.fromMe, message.text});
        Ref<Group> bubbles = content.add<Group>();
        bubbles->x = LEFT;
        people::messages(bubbles, HEAD, screen.width - 2 * LEFT, messages,
                         {.mine = Gradient{{0.55, 0.25, 0.95}, {0.2, 0.45, 1}, engine::Toward::RIGHT},
                          .theirs = Color{0.16, 0.16, 0.17},
                          .avatar = face});
        list->scrollTo(list->length());
        talk = list;
        people::writing(layer, screen.bottom,
                        {.placeholder = i18n::tr("Message..."),
                         .send = "Send",
                         .accent = look::BLUE,
                         .ground = BLACK,
                         .onSend = [this, id](const std::string& text) {
                             if (tooLate() || !store::send(db(), who(), id, text)) return false;
                             redrawLater(true);
                             return true;
                         }});
        return true;
    });
}

} // namespace game::insta
