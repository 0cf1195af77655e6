// Keys, events and the loop, until app.cpp opens a window; that commit deletes this file.
#include "engine/inside.h"

#include <vector>

namespace engine {

namespace {
std::vector<std::function<bool(app::Key)>> keys;
std::vector<std::pair<app::Event, std::function<void()>>> events;
} // namespace

void app::onKey(std::function<bool(Key)> listener) { keys.push_back(std::move(listener)); }
void app::on(Event event, std::function<void()> listener) { events.emplace_back(event, std::move(listener)); }
int app::run() { return 0; }

bool inside::key(app::Key key) {
    bool consumed = false;
    for (size_t i = keys.size(); i-- > 0 && !consumed;) call(0, "key", [&] { consumed = keys[i](key); });
    return consumed;
}

void inside::event(app::Event event) {
    for (auto& [when, listener] : events)
        if (when == event) call(0, "event", listener);
}

} // namespace engine
