#include "engine/paint/pictures.h"

#include "engine/base/files.h"
#include "engine/display.h"
#include "engine/paint/cache.h"
#include "engine/paint/effects.h"

#include <SDL_image.h>
#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <unordered_map>

namespace engine::pictures {

namespace {

constexpr int64_t MOST_PIXELS = 120'000'000; // more than any phone's camera takes

// What the head of a file tells.
struct Head {
    enum Kind { PNG, JPEG, OTHER } kind = OTHER;
    int width = 0, height = 0;             // stored pixels
    int x = 0, y = 0;                      // where they lie on the canvas
    int canvasWidth = 0, canvasHeight = 0; // as shown
    int turn = 1;                          // how the camera was held, as photos note it: 1 upright, 2 to 8
};

uint32_t number(const std::string& bytes, size_t at, int count, bool littleEndian = false) {
    uint32_t result = 0;
    for (int i = 0; i < count; i++) {
        size_t place = at + size_t(littleEndian ? count - 1 - i : i);
        result = result << 8 | (place < bytes.size() ? uint8_t(bytes[place]) : 0);
    }
    return result;
}

// The mark in the camera's notes: a table of tags, of which 0x112 is the orientation.
int orientation(const std::string& bytes, size_t notes, size_t end) {
    if (bytes.compare(notes, 6, std::string("Exif\0\0", 6)) != 0) return 1;
    size_t base = notes + 6;
    bool little = bytes[base] == 'I';
    size_t table = base + number(bytes, base + 4, 4, little);
    uint32_t count = std::min(number(bytes, table, 2, little), 500u);
    for (uint32_t i = 0; i < count; i++) {
        size_t entry = table + 2 + size_t(i) * 12;
        if (entry + 12 > end) break;
        if (number(bytes, entry, 2, little) != 0x112) continue;
        uint32_t turn = number(bytes, entry + 8, 2, little);
        return turn >= 1 && turn <= 8 ? int(turn) : 1;
    }
    return 1;
}

std::optional<Head> pngHead(const std::string& bytes) {
    Head head{.kind = Head::PNG};
    for (size_t at = 8; at + 12 <= bytes.size();) {
        size_t length = number(bytes, at, 4), data = at + 8;
        std::string kind = bytes.substr(at + 4, 4);
        if (kind == "IHDR") {
            head.width = head.canvasWidth = int(number(bytes, data, 4));
            head.height = head.canvasHeight = int(number(bytes, data + 4, 4));
        } else if (kind == "oFFs") {
            head.x = int(number(bytes, data, 4));
            head.y = int(number(bytes, data + 4, 4));
        } else if (kind == "tEXt" && bytes.compare(data, 7, std::string("canvas\0", 7)) == 0) {
            int width = 0, height = 0;
            std::string text = bytes.substr(data + 7, std::min<size_t>(length, 64) - 7);
            if (std::sscanf(text.c_str(), "%6dx%6d", &width, &height) == 2 && width > 0 && height > 0)
                head.canvasWidth = width, head.canvasHeight = height;
        } else if (kind == "IDAT") {
            break;
        }
        at = data + length + 4;
    }
    if (head.x < 0 || head.y < 0 || head.x + head.width > head.canvasWidth ||
        head.y + head.height > head.canvasHeight)
        head.x = head.y = 0, head.canvasWidth = head.width, head.canvasHeight = head.height;
    return head;
}

std::optional<Head> jpegHead(const std::string& bytes) {
    Head head{.kind = Head::JPEG};
    for (size_t at = 2; at + 9 < bytes.size() && uint8_t(bytes[at]) == 0xFF;) {
        uint8_t marker = uint8_t(bytes[at + 1]);
        if (marker == 0xFF) {
            at++;
            continue;
        }
        size_t length = number(bytes, at + 2, 2);
        if (marker == 0xE1 && length > 16) head.turn = orientation(bytes, at + 4, at + 2 + length);
        if (marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC) {
            head.height = head.canvasHeight = int(number(bytes, at + 5, 2));
            head.width = head.canvasWidth = int(number(bytes, at + 7, 2));
            if (head.turn > 4) std::swap(head.canvasWidth, head.canvasHeight);
            return head;
        }
        at += 2 + length;
    }
    return {};
}

using Loaded = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Loaded loadOther(const std::string& bytes) {
    SDL_Surface* raw = IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1);
    Loaded loaded(raw, SDL_FreeSurface);
    if (!raw) return loaded;
    return {SDL_ConvertSurfaceFormat(raw, SDL_PIXELFORMAT_ARGB8888, 0), SDL_FreeSurface};
}

std::optional<Head> read(const std::string& bytes) {
    std::optional<Head> head;
    if (bytes.compare(0, 8, "\x89PNG\r\n\x1a\n") == 0) {
        head = pngHead(bytes);
    } else if (bytes.compare(0, 2, "\xFF\xD8") == 0) {
        head = jpegHead(bytes);
    } else if (Loaded loaded = loadOther(bytes)) {
        head = Head{.width = loaded->w, .height = loaded->h, .canvasWidth = loaded->w, .canvasHeight = loaded->h};
    }
    if (!head || head->width <= 0 || head->height <= 0 || int64_t(head->width) * head->height > MOST_PIXELS)
        return {};
    return head;
}

void multiply(Pixels& picture) { // colours by their opacity
    uint32_t least = 255;
    for (uint32_t& p : picture.data) {
        uint32_t a = p >> 24;
        least = std::min(least, a);
        if (a == 255) continue;
        uint32_t odd = (p >> 8 & 0xFF) * a + 0x80, even = (p & 0xFF00FF) * a + 0x800080;
        odd = (odd + (odd >> 8)) >> 8 & 0xFF;
        even = (even + (even >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
        p = a << 24 | odd << 8 | even;
    }
    picture.opaque = least == 255;
}

std::shared_ptr<Pixels> decodePng(const std::string& bytes, const Head& head) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return {};
    image.format = PNG_FORMAT_BGRA;
    auto picture = std::make_shared<Pixels>(head.width, head.height);
    if (!png_image_finish_read(&image, nullptr, picture->data.data(), 0, nullptr)) return {};
    multiply(*picture);
    return picture;
}

std::shared_ptr<Pixels> decodeJpeg(const std::string& bytes, const Head& head, double width, double height) {
    int part = 1; // reads every pixel, or a half, quarter or eighth of them each way
    if (head.turn > 4) std::swap(width, height);
    while (part < 8 && width > 0 && head.width / (2 * part) >= width && head.height / (2 * part) >= height)
        part *= 2;
    std::unique_ptr<void, decltype(&tjDestroy)> reader(tjInitDecompress(), tjDestroy);
    auto picture = std::make_shared<Pixels>((head.width + part - 1) / part, (head.height + part - 1) / part);
    auto* data = reinterpret_cast<unsigned char*>(picture->data.data());
    int failed = tjDecompress2(reader.get(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(),
                               data, picture->width, 0, picture->height, TJPF_BGRA, 0);
    if (failed && tjGetErrorCode(reader.get()) != TJERR_WARNING) return {};
    picture->opaque = true;
    return picture;
}

std::shared_ptr<Pixels> upright(std::shared_ptr<Pixels> picture, int turn) {
    if (turn == 1) return picture;
    bool across = turn > 4;
    auto result = std::make_shared<Pixels>(across ? picture->height : picture->width,
                                           across ? picture->width : picture->height);
    bool mirrored = turn == 2 || turn == 3 || turn == 7 || turn == 8;
    bool reversed = turn == 3 || turn == 4 || turn == 6 || turn == 7;
    for (int y = 0; y < result->height; y++)
        for (int x = 0; x < result->width; x++) {
            int u = across ? y : x, v = across ? x : y;
            result->row(y)[x] =
                picture->row(reversed ? picture->height - 1 - v : v)[mirrored ? picture->width - 1 - u : u];
        }
    result->opaque = picture->opaque;
    return result;
}

// ---- files by name

struct File {
    std::string path;
    Head head;
    double density = 1; // pixels a content unit: 2 for "@2x"
    uint64_t version = 0;
};

struct Library {
    std::unordered_map<std::string, std::optional<File>> files; // by the name that the game uses
    double scale = 1;
    uint64_t version = 0;
};
Library& library() {
    static Library& library = *new Library;
    static bool listening = [] {
        files::onChange(forget);
        return true;
    }();
    (void)listening;
    return library;
}

std::string contents(const std::string& path) {
    std::ifstream stream(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

std::optional<File> locate(const std::string& name) {
    double scale = library().scale;
    size_t dot = std::min(name.rfind('.'), name.size());
    std::vector<int> order = scale >= 3.6   ? std::vector{4, 2, 1}
                             : scale >= 1.8 ? std::vector{2, 1, 4}
                                            : std::vector{1, 2, 4};
    for (int density : order) {
        std::string variant = name;
        if (density > 1) variant.insert(dot, "@" + std::to_string(density) + "x");
        std::optional<std::string> path = files::find(variant);
        if (!path) continue;
        if (auto head = read(contents(*path))) return File{*path, *head, double(density), ++library().version};
    }
    return {};
}

const std::optional<File>& fileOf(const std::string& name) {
    auto [place, fresh] = library().files.try_emplace(name);
    if (fresh && !name.empty()) place->second = locate(name);
    return place->second;
}

} // namespace

std::shared_ptr<Pixels> decode(const std::string& bytes, double width, double height) {
    std::optional<Head> head = read(bytes);
    if (!head) return {};
    std::shared_ptr<Pixels> picture;
    if (head->kind == Head::PNG) picture = decodePng(bytes, *head);
    if (head->kind == Head::JPEG) picture = decodeJpeg(bytes, *head, width, height);
    if (!picture) {
        Loaded loaded = loadOther(bytes);
        if (!loaded) return {};
        picture = std::make_shared<Pixels>(loaded->w, loaded->h);
        for (int y = 0; y < loaded->h; y++)
            std::memcpy(picture->row(y), static_cast<char*>(loaded->pixels) + y * loaded->pitch,
                        size_t(loaded->w) * 4);
        multiply(*picture);
    }
    picture = upright(picture, head->turn);
    picture->x = head->x;
    picture->y = head->y;
    if (head->kind == Head::PNG)
        picture->canvasWidth = head->canvasWidth, picture->canvasHeight = head->canvasHeight;
    return picture;
}

std::optional<Point> naturalSize(const std::string& name) {
    const std::optional<File>& file = fileOf(name);
    if (!file) return {};
    return Point{file->head.canvasWidth / file->density, file->head.canvasHeight / file->density};
}

Picture scaled(const std::string& name, double width, double height) {
    const std::optional<File>& file = fileOf(name);
    if (!file) return {};
    width = std::max(1.0, std::round(width)), height = std::max(1.0, std::round(height));
    if (width * height > double(MOST_PIXELS)) return {};
    Hash key(file->path, file->version, width, height);
    if (Picture ready = cache::find(key)) return ready;
    auto source = decode(contents(file->path), width, height);
    if (!source) return {};
    Picture picture = source;
    if (source->canvasWidth != width || source->canvasHeight != height)
        picture = effects::resized(*source, width, height);
    const_cast<Pixels&>(*picture).key = key;
    cache::keep(picture);
    return picture;
}

Picture whole(const std::string& name) {
    const std::optional<File>& file = fileOf(name);
    if (!file) return {};
    return scaled(name, file->head.canvasWidth, file->head.canvasHeight);
}

void setScale(double pixelsPerUnit) {
    if (library().scale == pixelsPerUnit) return;
    library().scale = pixelsPerUnit;
    library().files.clear();
}

void wait() {}

void forget(const std::string& path) {
    size_t dropped = std::erase_if(library().files, [&](const auto& entry) {
        return !entry.second || entry.second->path == path; // a missing one may have come
    });
    if (dropped) stage().changed();
}

} // namespace engine::pictures
