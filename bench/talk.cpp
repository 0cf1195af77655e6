// Times a conversation of Rizidi at 1080 x 2160, as long as it gets, every fourth message with a photo: the list
// built anew as an answer comes, its first picture, and a frame while it scrolls.
#include "engine/paint/threads.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "measure.h"
#include "online/bubbles.h"
#include "online/pictures.h"
#include "ui/page.h"
#include "ui/scene.h"

using namespace engine;
using namespace game::online;

int main() {
    setThreads(1);
    app::start({.window = false, .width = 1080, .height = 2160, .date = "2026-01-05", .seed = 1});
    game::ui::start();
    std::string photo = avatars::encodePhoto("resources:nophoto.jpg").text;
    std::vector<Message> messages;
    // Senders change after every three messages: 0 to 2 are from bob, 3 to 5 from ann. They are 70
    // seconds apart, and the last is 70 seconds old. The photo is encoded once, and its text goes
    // into 20 of them.
    for (int i = 0; i < 80; i++)
        messages.push_back(
            {.id = "m" + std::to_string(i),
             .uid = i / 3 % 2 ? "ann" : "bob",
             .text = "Message " + std::to_string(i) + " is neither very short nor is it all that long",
             .ts = engine::clock::seconds() * 1000 - (80 - i) * 70000,
             .img = i % 4 ? "" : photo});
    // The phone has drawn texts before.
    bubbles::draw(stage(), 300, {{.id = "x", .uid = "ann", .text = "Hi", .ts = messages[0].ts}},
                  {.me = "ann", .with = "b"});
    // Draws the greeting so that the first round doesn't pay for a cold start with texts; the
    // stage is cleared before the list is built.
    inside::drawFrame();
    std::vector<double> build, first, scroll;
    for (int round = 0; round < 9; round++) {
        stage().clear();
        Ref<ScrollView> list;
        build.push_back(measure::milliseconds([&] {
            list = game::ui::page::scroll(stage(), 60, [&](Group& content, double width) {
                return bubbles::draw(content, width, messages, {.me = "ann", .with = "bob"});
            });
            // Going to the end belongs to the build, as a conversation opens at its newest
            // message.
            list->scrollTo(list->length());
        }));
        first.push_back(measure::milliseconds([] { inside::drawFrame(); }));
        for (int frame = 0; frame < 40; frame++) {
            // Moves 20 units back towards older messages each frame, 800 in a round. The move
            // isn't timed, just the drawing.
            list->scrollTo(list->position() - 20);
            scroll.push_back(measure::milliseconds([] { inside::drawFrame(); }));
        }
    }
    // The first round is printed beside the middle of all nine, since later rounds can use what it
    // left in the caches.
    std::printf(
        "conversation of 80: build %.1f ms (first %.1f), picture %.1f ms (first %.1f), scrolling %.1f ms, at "
        "most %.1f\n",
        measure::middle(build), build[0], measure::middle(first), first[0], measure::middle(scroll),
        *std::max_element(scroll.begin(), scroll.end()));
}
