#include "engine/paint/pictures.h"

#include "engine/base/files.h"
#include "engine/display.h"
#include "engine/paint/cache.h"
#include "engine/paint/effects.h"
#include "engine/paint/threads.h"

#include <SDL_image.h>
#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <deque>
#include <fstream>
#include <list>
#include <mutex>
#include <thread>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace engine::pictures {

namespace {

// More than phones' cameras take. A photo is read at a part of its size, any other picture whole.
constexpr int64_t MOST_PHOTO_PIXELS = 250'000'000, MOST_PIXELS = 50'000'000;

// With a window, pictures of more pixels are decoded beside the game: photos and sheets, but no part of a person,
// since people shouldn't appear limb by limb. So is what is shown about as large as the screen, such as a glow.
constexpr int64_t LARGE = 1'000'000, AS_LARGE_AS_PHONES = 2'000'000;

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

const unsigned char* begin(const std::string& bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}
using Reader = std::unique_ptr<void, decltype(&tjDestroy)>;

// The size is what the decoder itself will go by: a file can show another one to whoever else looks for it.
std::optional<Head> jpegHead(const std::string& bytes) {
    Head head{.kind = Head::JPEG};
    int sampling = 0, colours = 0;
    Reader reader(tjInitDecompress(), tjDestroy);
    tjDecompressHeader3(reader.get(), begin(bytes), bytes.size(), &head.width, &head.height, &sampling, &colours);
    if (colours == TJCS_CMYK || colours == TJCS_YCCK) head.kind = Head::OTHER; // as printers have them
    for (size_t at = 2; at + 9 < bytes.size() && uint8_t(bytes[at]) == 0xFF;) {
        uint8_t marker = uint8_t(bytes[at + 1]);
        size_t length = number(bytes, at + 2, 2);
        if (marker == 0xE1 && length > 16 && head.turn == 1) // other notes have the same mark
            head.turn = orientation(bytes, at + 4, at + 2 + length);
        at += marker == 0xFF ? 1 : 2 + length;
    }
    head.canvasWidth = head.width, head.canvasHeight = head.height;
    if (head.turn > 4) std::swap(head.canvasWidth, head.canvasHeight);
    return head;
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
    if (!head || head->width <= 0 || head->height <= 0) return {};
    bool photo = head->kind == Head::JPEG;
    if (int64_t(head->width) * head->height > (photo ? MOST_PHOTO_PIXELS : MOST_PIXELS)) return {};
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
    if (int64_t(image.width) != head.width || int64_t(image.height) != head.height) {
        png_image_free(&image);
        return {};
    }
    auto picture = std::make_shared<Pixels>(head.width, head.height, false);
    if (!png_image_finish_read(&image, nullptr, picture->data.data(), 0, nullptr)) return {};
    multiply(*picture);
    return picture;
}

std::shared_ptr<Pixels> decodeJpeg(const std::string& bytes, const Head& head, double width, double height) {
    int part = 1; // reads every pixel, or a half, quarter or eighth of them each way
    if (head.turn > 4) std::swap(width, height);
    while (part < 8 && width > 0 && head.width / (2 * part) >= width && head.height / (2 * part) >= height)
        part *= 2;
    Reader reader(tjInitDecompress(), tjDestroy);
    auto picture = std::make_shared<Pixels>((head.width + part - 1) / part, (head.height + part - 1) / part, false);
    auto* data = reinterpret_cast<unsigned char*>(picture->data.data());
    int failed = tjDecompress2(reader.get(), begin(bytes), bytes.size(), data, picture->width, 0, picture->height,
                               TJPF_BGRA, TJFLAG_LIMITSCANS); // each of them takes as long as a picture
    if (failed && tjGetErrorCode(reader.get()) != TJERR_WARNING) return {};
    // Cameras write harmless oddities, but a file that lacks its end is only a part of the photo.
    size_t end = bytes.rfind("\xFF\xD9");
    if (failed && (end == std::string::npos || end < bytes.size() / 2)) return {};
    picture->opaque = true;
    return picture;
}

std::shared_ptr<Pixels> upright(std::shared_ptr<Pixels> picture, int turn) {
    if (turn == 1) return picture;
    bool across = turn > 4;
    auto result = std::make_shared<Pixels>(across ? picture->height : picture->width,
                                           across ? picture->width : picture->height, false);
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

// A picture that was asked for: the file in a size, or one cell of it.
struct Wish {
    uint64_t key = 0;
    std::string path;
    uint64_t version = 0;
    double width = 0, height = 0;
    Grid grid;
    bool large = false; // takes longer than a frame may wait
};

struct Library {
    std::unordered_map<std::string, std::optional<File>> files; // by the name that the game uses
    double scale = 1;
    uint64_t version = 0;
    std::vector<Wish> wishes;
    std::unordered_set<uint64_t> wished; // what waits or is being fetched, and what couldn't be read ...
    std::unordered_set<uint64_t> broken; // ... which is this
    size_t awaited = 0;
};
Library& library() {
    static Library& library = *new Library;
    static bool listening = (files::onChange(forget), true);
    (void)listening;
    return library;
}

std::string contents(const std::string& path, size_t most = std::string::npos) {
    std::ifstream stream(path, std::ios::binary);
    std::string bytes;
    for (char part[1 << 14]; bytes.size() < most && stream;) {
        stream.read(part, sizeof part);
        bytes.append(part, size_t(stream.gcount()));
    }
    return bytes;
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
        std::optional<Head> head = read(contents(*path, 1 << 14));
        if (!head) head = read(contents(*path)); // a photo may begin with long notes
        if (head) return File{*path, *head, double(density), ++library().version};
    }
    return {};
}

const std::optional<File>& fileOf(const std::string& name) {
    auto [place, fresh] = library().files.try_emplace(name);
    if (fresh && !name.empty()) place->second = locate(name);
    return place->second;
}

Picture readyOr(Wish&& wish, const File& file) {
    if (Picture ready = cache::find(wish.key)) return ready;
    wish.large = int64_t(file.head.width) * file.head.height > LARGE ||
                 wish.width * wish.height > double(AS_LARGE_AS_PHONES);
    library().awaited += !library().broken.contains(wish.key);
    if (library().wished.insert(wish.key).second) library().wishes.push_back(std::move(wish));
    return {};
}

// ---- decoding, on any thread

// Films and moving grounds go through the cells of a sheet one by one: the last two sheets stay decoded as long as
// somebody asks for one now and then.
class Sheets {
public:
    void pass() { // a frame
        constexpr int PATIENCE = 600;
        std::lock_guard lock(mutex_);
        if (++idle_ > PATIENCE) ready_.clear();
    }
    std::shared_ptr<const Pixels> find(uint64_t key) {
        std::lock_guard lock(mutex_);
        idle_ = 0;
        for (auto& [known, sheet] : ready_)
            if (known == key) return sheet;
        return {};
    }
    void keep(uint64_t key, std::shared_ptr<const Pixels> sheet) {
        std::lock_guard lock(mutex_);
        if (ready_.size() == 2) ready_.pop_back();
        ready_.emplace_front(key, std::move(sheet));
    }

private:
    std::mutex mutex_;
    int idle_ = 0; // frames
    std::list<std::pair<uint64_t, std::shared_ptr<const Pixels>>> ready_;
};
Sheets& sheets() {
    static Sheets sheets;
    return sheets;
}

std::shared_ptr<const Pixels> sheetOf(const Wish& wish) {
    uint64_t key = Hash(wish.path, wish.version);
    std::shared_ptr<const Pixels> sheet = sheets().find(key);
    if (sheet) return sheet;
    sheet = decode(contents(wish.path));
    if (sheet) sheets().keep(key, sheet);
    return sheet;
}

std::shared_ptr<const Pixels> cellOf(const Pixels& sheet, const Grid& grid) {
    int width = sheet.width / grid.columns, height = sheet.height / grid.rows;
    int left = grid.cell % grid.columns * width, top = grid.cell / grid.columns * height;
    auto cell = std::make_shared<Pixels>(width, height, false);
    if (top + height > sheet.height) return {};
    for (int y = 0; y < height; y++) std::copy_n(sheet.row(top + y) + left, width, cell->row(y));
    cell->opaque = sheet.opaque;
    return cell;
}

bool fetch(const Wish& wish) try {
    std::shared_ptr<const Pixels> picture;
    if (wish.grid.columns * wish.grid.rows > 1) {
        picture = sheetOf(wish);
        if (picture) picture = cellOf(*picture, wish.grid);
        // A cell is shown for a moment only: making it larger is left to the painter.
        if (picture && picture->width > 1.5 * wish.width)
            picture = effects::resized(*picture, wish.width, wish.height);
    } else {
        picture = decode(contents(wish.path), wish.width, wish.height);
        if (picture && (picture->canvasWidth != wish.width || picture->canvasHeight != wish.height))
            picture = effects::resized(*picture, wish.width, wish.height);
    }
    if (!picture) return false;
    const_cast<Pixels&>(*picture).key = wish.key;
    cache::keep(picture);
    return true;
} catch (const std::bad_alloc&) {
    return false;
}

// Decodes beside the game while it has a window.
class Loader {
public:
    explicit Loader(std::function<void()> woken) : woken_(std::move(woken)) {
        for (int i = 0; i < 2; i++) threads_.emplace_back([this] { work(); });
    }
    ~Loader() {
        {
            std::lock_guard lock(mutex_);
            ending_ = true;
        }
        more_.notify_all();
        for (std::thread& thread : threads_) thread.join();
    }

    struct Done {
        uint64_t key;
        bool well;
    };
    // Answers what has come since the last call, or couldn't be read.
    std::vector<Done> add(std::vector<Wish> wishes, bool patient) {
        std::unique_lock lock(mutex_);
        for (Wish& wish : wishes) queue_.push_back(std::move(wish)), open_++;
        more_.notify_all();
        if (patient) done_.wait(lock, [&] { return open_ == 0; });
        return std::exchange(come_, {});
    }

private:
    void work() {
        std::unique_lock lock(mutex_);
        while (true) {
            more_.wait(lock, [&] { return ending_ || !queue_.empty(); });
            if (ending_) return;
            Wish wish = std::move(queue_.front());
            queue_.pop_front();
            lock.unlock();
            bool well = fetch(wish);
            lock.lock();
            come_.push_back({wish.key, well});
            if (--open_ == 0) done_.notify_all();
            woken_();
        }
    }

    std::function<void()> woken_;
    std::mutex mutex_;
    std::condition_variable more_, done_;
    std::deque<Wish> queue_;
    std::vector<std::thread> threads_;
    size_t open_ = 0; // waiting or being decoded
    std::vector<Done> come_;
    bool ending_ = false;
};
std::unique_ptr<Loader> loader;

} // namespace

std::shared_ptr<Pixels> decode(const std::string& bytes, double width, double height) {
    std::optional<Head> head = read(bytes);
    if (!head) return {};
    std::shared_ptr<Pixels> picture;
    if (head->kind == Head::PNG) picture = decodePng(bytes, *head);
    if (head->kind == Head::JPEG) picture = decodeJpeg(bytes, *head, width, height);
    if (head->kind == Head::OTHER) {
        Loaded loaded = loadOther(bytes);
        if (!loaded) return {};
        picture = std::make_shared<Pixels>(loaded->w, loaded->h, false);
        for (int y = 0; y < loaded->h; y++)
            std::memcpy(picture->row(y), static_cast<char*>(loaded->pixels) + y * loaded->pitch,
                        size_t(loaded->w) * 4);
        multiply(*picture);
    }
    if (!picture) return {};
    picture = upright(picture, head->turn);
    picture->x = head->x;
    picture->y = head->y;
    if (head->kind == Head::PNG)
        picture->canvasWidth = head->canvasWidth, picture->canvasHeight = head->canvasHeight;
    return picture;
}

std::optional<Shape> shapeOf(const std::string& bytes) {
    std::optional<Head> head = read(bytes);
    if (!head) return {};
    return Shape{head->canvasWidth, head->canvasHeight, head->turn == 1};
}

std::optional<Point> naturalSize(const std::string& name) {
    const std::optional<File>& file = fileOf(name);
    if (!file) return {};
    return Point{file->head.canvasWidth / file->density, file->head.canvasHeight / file->density};
}

Box painted(const std::string& name) {
    constexpr int SOFT = 2; // pixels by which an edge may grow where it is shown in another size
    const std::optional<File>& file = fileOf(name);
    if (!file) return {0, 0, 1, 1};
    const Head& head = file->head;
    double width = head.canvasWidth, height = head.canvasHeight;
    int left = std::max(0, head.x - SOFT), top = std::max(0, head.y - SOFT);
    int right = std::min(head.canvasWidth, head.x + head.width + SOFT);
    int bottom = std::min(head.canvasHeight, head.y + head.height + SOFT);
    if (head.turn != 1) return {0, 0, 1, 1};                                 // a photo, which has no margins
    if (head.width * head.height == 1 && width > 1) return {0.5, 0.5, 0, 0}; // a canvas on which there is nothing
    return {left / width, top / height, (right - left) / width, (bottom - top) / height};
}

Picture scaled(const std::string& name, double width, double height) {
    const std::optional<File>& file = fileOf(name);
    if (!file) return {};
    width = std::max(1.0, std::round(width)), height = std::max(1.0, std::round(height));
    if (width * height > double(MOST_PIXELS)) return {};
    return readyOr({Hash(file->path, file->version, width, height), file->path, file->version, width, height, {}},
                   *file);
}

size_t awaited() { return library().awaited; }

Picture whole(const std::string& name) {
    const std::optional<File>& file = fileOf(name);
    return file ? scaled(name, file->head.canvasWidth, file->head.canvasHeight) : Picture();
}

Picture cell(const std::string& name, const Grid& grid, double width, double height) {
    const std::optional<File>& file = fileOf(name);
    if (!file || grid.columns < 1 || grid.rows < 1) return {};
    Hash key(file->path, file->version, grid.columns, grid.rows, grid.cell, std::round(width), std::round(height));
    return readyOr({key, file->path, file->version, std::round(width), std::round(height), grid}, *file);
}

bool load(bool patient) {
    std::vector<Wish> wishes = std::exchange(library().wishes, {}), later;
    sheets().pass();
    // What takes longer than a frame may wait is left to the loader. The order is that of drawing, so a screen full
    // of people fills up one by one.
    constexpr auto PATIENCE = std::chrono::milliseconds(14); // leaves time for painting
    const auto start = std::chrono::steady_clock::now();
    enum Result : char { LEFT, FAILED, WELL };
    std::vector<Result> results(wishes.size(), LEFT);
    inParallel(wishes.size(), [&](size_t i) {
        const Wish& wish = wishes[i];
        bool sheet = wish.grid.columns * wish.grid.rows > 1 && sheets().find(Hash(wish.path, wish.version));
        if (loader && !patient && ((wish.large && !sheet) || std::chrono::steady_clock::now() - start > PATIENCE))
            return;
        results[i] = fetch(wish) ? WELL : FAILED;
    });
    std::vector<Loader::Done> done;
    for (size_t i = 0; i < wishes.size(); i++) {
        if (results[i] != LEFT) done.push_back({wishes[i].key, results[i] == WELL});
        if (results[i] == LEFT) later.push_back(std::move(wishes[i]));
    }
    if (loader)
        for (Loader::Done each : loader->add(std::move(later), patient)) done.push_back(each);
    for (auto [key, well] : done)
        if (well)
            library().wished.erase(key); // it may be asked for again when the cache has dropped it
        else
            library().broken.insert(key);
    return !done.empty();
}

void loadBeside(std::function<void()> woken) {
    loader.reset();
    if (woken) loader = std::make_unique<Loader>(std::move(woken));
}

void setScale(double pixelsPerUnit) {
    if (library().scale == pixelsPerUnit) return;
    library().scale = pixelsPerUnit;
    library().files.clear();
}

void forget(const std::string& path) {
    size_t dropped = std::erase_if(library().files, [&](const auto& entry) {
        return !entry.second || entry.second->path == path; // a missing one may have come
    });
    if (dropped) stage().changed();
}

} // namespace engine::pictures
