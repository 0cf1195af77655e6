/*
 * Keeps one picture of the screen up to date: the stage is recorded as a list of commands, and
 * only those 64-row bands are painted whose hash differs from the last one. drawFrame does the
 * round: record, load missing pictures and record again, hash the bands, then paint the changed
 * ones in parallel. setScreen throws the hashes away, so that nothing painted for an earlier
 * screen counts as up to date. writeFrame repeats drawFrame until nothing moves and saves the
 * picture as PNG. They share the one Frame that current() holds, without a lock.
 */
#include "engine/paint/frame.h"

#include "engine/pace.h"
#include "engine/paint/cache.h"
#include "engine/paint/painter.h"
#include "engine/paint/pictures.h"
#include "engine/paint/recorder.h"
#include "engine/paint/threads.h"

#include <png.h>

#include <algorithm>

namespace engine {

namespace {

// Rows that are compared and painted as one. The bands are always the same, so a pixel never depends on which
// others were painted with it, or by which thread.
constexpr int BAND = 64;

struct Frame {
    frame::Screen screen;
    Pixels picture{0, 0};
    uint64_t revision = 0; // of the display when it was painted
    List list;
    std::vector<uint64_t> hashes; // of each band
    std::vector<PixelBox> changed;
    bool complete = true;
};
Frame& current() {
    static Frame frame;
    return frame;
}

uint32_t packed(const Color& c) {
    auto byte = [](double value) { return uint32_t(std::clamp(value, 0.0, 1.0) * 255 + 0.5); };
    return 0xFF000000 | byte(c.r) << 16 | byte(c.g) << 8 | byte(c.b);
}

void record(Frame& f) {
    double unit = f.screen.pixelsPerUnit;
    f.list.clear();
    Recorder recorder(f.list, {0, 0, f.screen.width, f.screen.height},
                      {unit, 0, 0, unit, f.screen.left, f.screen.top});
    const Group& root = stage();
    if (!root.visible || root.alpha <= 0) return;
    recorder.push(root.place(), root.alpha, root.blend);
    root.draw(recorder);
    recorder.pop();
}

} // namespace

bool frameComplete() { return current().complete; }

namespace frame {

void setScreen(const Screen& screen) {
    Frame& f = current();
    if (screen == f.screen) return;
    f.screen = screen;
    if (f.picture.width != screen.width || f.picture.height != screen.height)
        f.picture = Pixels(screen.width, screen.height);
    f.hashes.clear();
    pictures::setScale(screen.pixelsPerUnit);
    // Ready pictures fill the screen some eleven times.
    constexpr size_t LEAST = 48 << 20, MOST = 100 << 20, SCREENS = 11;
    // In bytes, at four a pixel: 1920 x 1080 x 4 x 11 gives 91,238,400, which lies between the
    // limits of 50,331,648 and 104,857,600 and is taken as it is. The factors are size_t before
    // they are multiplied, so the product doesn't overflow an int.
    cache::setLimit(std::clamp(size_t(screen.width) * size_t(screen.height) * 4 * SCREENS, LEAST, MOST));
    stage().changed();
}

const Screen& screen() { return current().screen; }
const Pixels& picture() { return current().picture; }
const std::vector<PixelBox>& changedRows() { return current().changed; }

} // namespace frame

namespace inside {

bool drawFrame() {
    Frame& f = current();
    f.changed.clear();
    uint64_t now = revision();
    if (f.revision == now) return false;
    f.revision = now;
    beginFrame();

    size_t awaited = pictures::awaited();
    record(f);
    if (pictures::load()) { // now with the pictures that were missing
        awaited = pictures::awaited();
        record(f);
    }
    // The count is read before each recording, so the frame is complete if the last one didn't add
    // to the pictures still awaited.
    f.complete = pictures::awaited() == awaited;
    int width = f.screen.width, height = f.screen.height;

    size_t count = size_t((height + BAND - 1) / BAND);
    std::vector<Hash> hashes(count, Hash(packed(f.screen.background)));
    std::vector<std::vector<uint32_t>> commands(count);
    for (uint32_t i = 0; i < f.list.commands.size(); i++) {
        const Command& command = f.list.commands[i];
        // A box from row 60 to 130 counts for bands 0, 1 and 2. It must lie within the screen's
        // rows, since the band is used as an index unchecked.
        for (int band = command.box.top / BAND; band * BAND < command.box.bottom; band++) {
            hashes[size_t(band)].add(command.hash);
            commands[size_t(band)].push_back(i);
        }
    }
    std::vector<size_t> changed;
    f.hashes.resize(count, 0);
    for (size_t band = 0; band < count; band++) {
        if (f.hashes[band] == hashes[band]) continue;
        f.hashes[band] = hashes[band];
        changed.push_back(band);
        int top = int(band) * BAND, bottom = std::min(top + BAND, height);
        // Neighbouring bands are joined: with a height of 150, changes in bands 1 and 2 give the
        // one box from 64 to 150.
        if (!f.changed.empty() && f.changed.back().bottom == top)
            f.changed.back().bottom = bottom;
        else
            f.changed.push_back({0, top, width, bottom});
    }
    inParallel(changed.size(), [&](size_t i) {
        int top = int(changed[i]) * BAND, bottom = std::min(top + BAND, height);
        paintBand(f.list, commands[changed[i]],
                  {f.picture.row(top), width, top, bottom, false, packed(f.screen.background)});
    });
    if (stillMoving()) stage().changed(); // what was stretched is drawn anew when it rests
    return !changed.empty();
}

bool writeFrame(const std::string& path) {
    do drawFrame();
    while (stillMoving()); // what was scaled a moment ago rests now
    const Pixels& picture = frame::picture();
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(picture.width);
    image.height = png_uint_32(picture.height);
    image.format = PNG_FORMAT_BGR;
    image.flags = PNG_IMAGE_FLAG_FAST;
    std::vector<uint8_t> rows;
    rows.reserve(picture.data.size() * 3);
    // Blue lies in a pixel's lowest byte, so the bytes go out in the order of BGR. The stride of 0
    // below tells libpng that the rows follow each other without a gap.
    for (uint32_t p : picture.data) rows.insert(rows.end(), {uint8_t(p), uint8_t(p >> 8), uint8_t(p >> 16)});
    return png_image_write_to_file(&image, path.c_str(), 0, rows.data(), 0, nullptr) != 0;
}

} // namespace inside
} // namespace engine
