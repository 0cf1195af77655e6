/*
 * Writes pictures to files as JPEG or PNG, from two sources. A photo file is decoded, scaled and
 * written back over itself. A group is recorded into a drawing list, again after each load of
 * pictures it lacked, then painted into memory and encoded. Recording alone also serves to request
 * pictures ahead of time. An encoder that fails gives an empty string, which keeps the file from
 * being written.
 */
#include "engine/photo.h"

#include "engine/base/files.h"
#include "engine/base/utf8.h"
#include "engine/paint/effects.h"
#include "engine/paint/painter.h"
#include "engine/paint/pictures.h"
#include "engine/paint/recorder.h"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cmath>

namespace engine::photo {

namespace {

constexpr double QUALITY = 0.86;

std::string jpeg(const Pixels& picture, double quality) { // what is see-through shows black
    std::unique_ptr<void, decltype(&tjDestroy)> writer(tjInitCompress(), tjDestroy);
    // The library allocates this buffer itself, so it has to go back through tjFree, after the
    // copy into the string.
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    int failed =
        tjCompress2(writer.get(), reinterpret_cast<const unsigned char*>(picture.data.data()), picture.width, 0,
                    picture.height, TJPF_BGRX, &bytes, &size, quality > 0.9 ? TJSAMP_444 : TJSAMP_420,
                    std::clamp(int(std::lround(quality * 100)), 1, 100), 0);
    std::string result = failed ? "" : std::string(reinterpret_cast<char*>(bytes), size);
    tjFree(bytes);
    return result;
}

std::string png(const Pixels& picture) {
    Pixels::Data plain = picture.data;
    for (uint32_t& p : plain) { // colours without their opacity in them
        uint32_t a = p >> 24;
        // Opacity 0 would divide by zero, and 255 changes nothing.
        if (a == 0 || a == 255) continue;
        // Half of `a` is added to round: a part of 64 at opacity 128 gives (16320 + 64) / 128 =
        // 128. The limit keeps a part that exceeds its opacity from spilling into the next byte.
        auto part = [&](int shift) { return std::min(255u, ((p >> shift & 255) * 255 + a / 2) / a) << shift; };
        p = a << 24 | part(16) | part(8) | part(0);
    }
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(picture.width);
    image.height = png_uint_32(picture.height);
    image.format = PNG_FORMAT_BGRA;
    // Room for the worst case; writing sets `size` to the true length, to which the string is then
    // cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, 0);
    if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, plain.data(), 0, nullptr)) return "";
    bytes.resize(size);
    return bytes;
}

} // namespace

bool shrink(const std::string& file, int longest) {
    std::optional<std::string> bytes = files::read(file);
    if (!bytes) return false;
    std::optional<pictures::Shape> shape = pictures::shapeOf(*bytes);
    if (!shape) return false;
    // Never above 1, so small photos don't grow. 4000 by 3000 with a longest side of 1280 gives
    // 0.32, thus 1280 by 960.
    double scale = std::min(1.0, double(longest) / std::max(shape->width, shape->height));
    // Nothing to rewrite, but the photo is still decoded, so that a broken one answers false.
    if (scale == 1 && shape->upright) return pictures::decode(*bytes) != nullptr;
    double width = std::round(shape->width * scale), height = std::round(shape->height * scale);
    std::shared_ptr<const Pixels> picture = pictures::decode(*bytes, width, height);
    if (!picture) return false;
    // The decoder may answer with another size than the one asked for.
    if (picture->width != width || picture->height != height) picture = effects::resized(*picture, width, height);
    // A name without a dot gives an empty ending and therefore a PNG. The name alone picks the
    // format, not what the file held before.
    std::string ending = utf8::lower(file.substr(std::min(file.rfind('.'), file.size())));
    std::string result = ending == ".jpg" || ending == ".jpeg" ? jpeg(*picture, QUALITY) : png(*picture);
    return !result.empty() && files::write(file, result);
}

namespace {

struct Size {
    int width, height;
    Size(const Box& box, double pixelsPerUnit)
        : width(int(std::lround(box.width * pixelsPerUnit))), height(int(std::lround(box.height * pixelsPerUnit))) {
    }
};

List record(const Group& group, const Box& box, double pixelsPerUnit) {
    Size size(box, pixelsPerUnit);
    List list;
    // The transform puts the box's corner at 0, 0: with x = 10 and 2 pixels per unit, 10 lands on
    // 2 * 10 - 20 = 0.
    Recorder recorder(list, {0, 0, size.width, size.height},
                      {pixelsPerUnit, 0, 0, pixelsPerUnit, -box.x * pixelsPerUnit, -box.y * pixelsPerUnit});
    group.draw(recorder);
    return list;
}

} // namespace

bool prepare(const Group& group, const Box& box, double pixelsPerUnit) {
    size_t awaited = pictures::awaited();
    // The list is dropped; drawing is done for the requests it causes, which show as a change in
    // the count.
    record(group, box, pixelsPerUnit);
    if (pictures::awaited() == awaited) return true;
    stage().changed(); // the next frame fetches them
    return false;
}

bool snapshot(const Group& group, const Box& box, double pixelsPerUnit, const std::string& file, double quality) {
    Size size(box, pixelsPerUnit);
    // Checked before anything is drawn: at the upper limit the pixels alone take 256 MiB.
    if (size.width < 1 || size.height < 1 || size.width > 8192 || size.height > 8192) return false;
    List list = record(group, box, pixelsPerUnit);
    while (pictures::load(true)) // a picture may lie behind a mask that came just now
        list = record(group, box, pixelsPerUnit);
    Pixels picture(size.width, size.height);
    paintAll(list, picture);
    std::string bytes = jpeg(picture, quality);
    return !bytes.empty() && files::write(file, bytes);
}

} // namespace engine::photo
