// The player's own pictures: files in the documents, picked from the device, shrunk, and drawn.
//
//     photo::circle(view(), 60, 90, 42, {.file = "ig" + slot + ".jpg", .onPicked = [this] { redraw(); }});
#pragma once

#include "core/game.h"
#include "ui/theme.h"

#include <cstdint>
#include <functional>
#include <string>

namespace game::ui::photo {

inline constexpr int MAX_PIXELS = 1280; // the longest side of a stored photo

bool exists(const std::string& file);

// Picks a photo from the device into a file. `select` answers in any case, `pick` only when one was chosen.
void select(const std::string& file, std::function<void(bool chosen)> answer = {});
void pick(const std::string& file, std::function<void()> onDone = {});

// ---- photos of posts. While a post is being written its photo waits under the composer's key ("ig", "twitter").
std::string postName(int slot, int64_t postId);
std::string pendingName(const std::string& key);
void attach(const std::string& key, std::function<void()> onDone = {});
void clearPending(const std::string& key);
bool finalize(const std::string& key, int slot, int64_t postId); // the post is written: its photo gets its name

// ---- drawing
Paint paint(const std::string& file); // nothing where the file is missing

struct Frame {
    Ref<Group> group;
    double height = 0;
};
// The picture across `width`, centred on x and cut to an aspect (height by width) between the two given.
Frame frame(Group& parent, const std::string& file, double x, double y, double width, double minAspect = 0.56,
            double maxAspect = 1.25);

struct CircleOptions {
    std::string file; // a tap picks another photo into it
    std::string fallback;
    std::function<void()> onPicked;
    double badge = 0; // size of a pencil at the circle's edge
};
Ref<Circle> circle(Group& parent, double x, double y, double radius, const CircleOptions& options = {});

// ---- sizes
bool shrink(const std::string& file, int limit = MAX_PIXELS);
void shrinkOld(); // once on each device: pictures from before photos were shrunk

} // namespace game::ui::photo
