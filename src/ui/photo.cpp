#include "ui/photo.h"

#include "engine/base/files.h"
#include "engine/base/utf8.h"
#include "engine/photo.h"
#include "engine/shapes.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "ui/kit.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <memory>

namespace game::ui::photo {

namespace files = engine::files;

static constexpr const char* NO_PHOTO = "nophoto.jpg";

bool exists(const std::string& file) { return !file.empty() && files::exists(file); } // "" is the folder

void select(const std::string& file, std::function<void(bool chosen)> answer) {
    // Beside the old picture, which stays until there is a whole new one.
    std::string picked = "picked_" + file;
    engine::device::pickPhoto(picked, [=](bool chosen) {
        bool done = chosen && shrink(picked) && files::rename(picked, file);
        if (!done) files::remove(picked);
        if (chosen && !done) kit::toast(engine::stage(), "Could not read that photo.", kit::Kind::BAD);
        if (answer) answer(done);
    });
}

void pick(const std::string& file, std::function<void()> onDone) {
    select(file, [=](bool chosen) {
        if (chosen && onDone) onDone();
    });
}

// ---- photos of posts

std::string postName(int slot, int64_t postId) {
    return "social2_post" + std::to_string(slot) + "_" + std::to_string(postId) + ".jpg";
}

std::string pendingName(const std::string& key) {
    return "social2_pending_" + key + std::to_string(globals.Who) + ".jpg";
}

void attach(const std::string& key, std::function<void()> onDone) { pick(pendingName(key), std::move(onDone)); }
void clearPending(const std::string& key) { files::remove(pendingName(key)); }

bool finalize(const std::string& key, int slot, int64_t postId) {
    return files::rename(pendingName(key), postName(slot, postId));
}

// ---- drawing

Paint paint(const std::string& file) {
    if (!exists(file)) return {};
    return engine::PictureFill{.file = file};
}

Frame frame(Group& parent, const std::string& file, double x, double y, double width, double minAspect,
            double maxAspect) {
    if (!exists(file)) return {};
    Frame frame{.group = parent.add<Group>()};
    Ref<Image> picture = engine::addImage(frame.group, file);
    if (!picture) {
        frame.group->remove();
        return {};
    }
    double own = picture->w > 0 ? picture->h / picture->w : 1;
    frame.height = std::floor(width * std::clamp(own, minAspect, maxAspect));
    frame.group->x = x - width / 2;
    frame.group->y = y;
    frame.group->clip = engine::Box{0, 0, width, frame.height};
    double scale = std::max(width / picture->w, frame.height / picture->h);
    picture->setSize(picture->w * scale, picture->h * scale);
    picture->x = width / 2;
    picture->y = frame.height / 2;
    return frame;
}

Ref<Circle> circle(Group& parent, double x, double y, double radius, const CircleOptions& options) {
    std::string shown = NO_PHOTO;
    if (!options.file.empty() && exists(options.file))
        shown = options.file;
    else if (!options.fallback.empty() && files::exists(options.fallback))
        shown = options.fallback;
    Ref<Circle> circle = parent.add<Circle>(radius);
    circle->x = x;
    circle->y = y;
    circle->fill = engine::PictureFill{.file = shown};

    auto breathe = [=] {
        if (motion::enabled())
            engine::move(circle, {.xScale = 1.04, .yScale = 1.04},
                         {.time = 1800, .easing = engine::ease::inOutSine, .times = 0, .thereAndBack = true});
    };
    breathe();

    auto pickAnother = [file = options.file, onPicked = options.onPicked] { pick(file, onPicked); };
    if (!options.file.empty())
        circle->onTap([=](const engine::Tap&) {
            constexpr double POP = 200;
            engine::cancelMotions(circle);
            motion::pop(circle, 1.15, POP);
            engine::after(POP, breathe);
            pickAnother();
            return true;
        });
    if (options.badge > 0)
        if (Ref<Image> badge = engine::addImage(parent, "images/edit.png", options.badge, options.badge)) {
            badge->x = x + 0.72 * radius;
            badge->y = y + 0.72 * radius;
            if (!options.file.empty()) kit::onTap(badge, pickAnother);
        }
    return circle;
}

// ---- sizes

bool shrink(const std::string& file, int limit) { return engine::photo::shrink(file, limit); }

void shrinkOld() {
    constexpr const char* MARKER = "photos_shrunk.txt";
    constexpr int64_t LARGE = 600 * 1024; // bytes
    constexpr double FIRST = 1500, NEXT = 300;
    if (files::exists(MARKER)) return;
    auto waiting = std::make_shared<std::deque<std::string>>();
    for (const files::Entry& entry : files::list("documents:")) {
        std::string name = engine::utf8::lower(entry.name);
        bool picture = name.ends_with(".jpg") || name.ends_with(".jpeg") || name.ends_with(".png");
        if (!entry.folder && picture && entry.size > LARGE) waiting->push_back(entry.name);
    }
    // One at a time, so that play doesn't stall; a pass that is broken off starts again with the next run.
    auto work = std::make_shared<std::function<void()>>();
    *work = [=, self = std::weak_ptr(work)] {
        if (!waiting->empty()) {
            shrink(waiting->front());
            waiting->pop_front();
        }
        if (waiting->empty())
            files::write(MARKER, "1");
        else
            engine::after(
                NEXT, [next = self.lock()] { (*next)(); }, engine::Owner::NONE);
    };
    engine::after(
        FIRST, [work] { (*work)(); }, engine::Owner::NONE);
}

} // namespace game::ui::photo
