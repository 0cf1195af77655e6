// Paints one picture from its description: things PARTS DESCRIPTION PICTURE
#include "things/easel.h"

#include <cstdint>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <stdexcept>
#include <turbojpeg.h>

namespace {

constexpr int JPEG_QUALITY = 88;

void saveJpeg(const paint::Layer& sheet, const std::string& file) {
    // The pixels are read directly from memory below, so cairo must first finish any drawing it
    // still holds back.
    cairo_surface_flush(sheet.surface());
    tjhandle press = tjInitCompress();
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    // With `bytes` null the library allocates the buffer itself, hence tjFree. BGRX is how cairo's
    // 32-bit pixels lie in memory on little-endian machines; the fourth byte is skipped, so a JPEG
    // has no transparency.
    int failed = tjCompress2(press, cairo_image_surface_get_data(sheet.surface()), sheet.width(),
                             cairo_image_surface_get_stride(sheet.surface()), sheet.height(), TJPF_BGRX, &bytes,
                             &size, TJSAMP_444, JPEG_QUALITY, 0);
    std::ofstream out(file, std::ios::binary);
    if (!failed) out.write(reinterpret_cast<char*>(bytes), std::streamsize(size));
    tjFree(bytes);
    tjDestroy(press);
    // Thrown only after both have been freed. The flush brings out write errors that buffering
    // would otherwise hide.
    if (failed || !out.flush()) throw std::runtime_error("cannot write " + file);
}

void paintPicture(const std::string& partFolder, const std::string& description, const std::string& picture) {
    // Must live longer than the easel, which only refers to it.
    things::Parts parts;
    for (const auto& file : std::filesystem::directory_iterator(partFolder))
        for (paint::Entry& part : paint::readDescription(file.path())) {
            if (part.name != "part" || part.words.size() != 1) part.fail("expected \"part NAME\"");
            // Copied before the part is moved away, as the message below still needs it.
            std::string name = part.words[0];
            if (!parts.emplace(name, std::move(part)).second)
                throw std::runtime_error(file.path().string() + ": there are two parts \"" + name + "\"");
        }
    std::vector<paint::Entry> entries = paint::readDescription(description);
    if (entries.empty() || entries[0].name != "picture" || entries[0].words.size() != 2)
        throw std::runtime_error(description + ": the first line is \"picture WIDTH HEIGHT\"");
    // Pixels in one unit, and how many units lie above 0.
    double fine = entries[0].number("fine", 1), above = entries[0].number("above", 0);
    paint::Layer sheet(int(std::stoi(entries[0].words[0]) * fine), int(std::stoi(entries[0].words[1]) * fine));
    cairo_scale(sheet.cairo(), fine, fine);
    // After the scaling, so `above` is in units: with fine=2 and above=100, height 0 lies 200
    // pixels down.
    cairo_translate(sheet.cairo(), 0, above);
    // The easel has no word "picture" and would reject it.
    entries.erase(entries.begin());
    things::Easel(sheet, parts).paint(entries);
    std::filesystem::create_directories(std::filesystem::path(picture).parent_path());
    picture.ends_with(".jpg") ? saveJpeg(sheet, picture) : sheet.save(picture);
}

} // namespace

int main(int count, char** words) {
    // Exits with 2 for a wrong call and 1 for a failed picture.
    if (count != 4) {
        std::cerr << "things PARTS DESCRIPTION PICTURE\n";
        return 2;
    }
    try {
        paintPicture(words[1], words[2], words[3]);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
    return 0;
}
