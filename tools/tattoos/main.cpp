// Paints the tattoos that the game's parlour offers.
//
//     tattoos paint DESCRIPTIONS FONTS FOLDER              tattoos/1.png to 158.png, and small in thumb/tattoos/
//     tattoos sheet DESCRIPTIONS FONTS FILE [from] [to]    to look at: on three skins, and as small as on HOME
#include "tattoos/needle.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

namespace tattoos {

using namespace paint;

constexpr int COUNT = 158; // saved careers hold their numbers

struct Book {
    Drawings drawings;            // parts by their names
    std::map<int, Entry> tattoos; // by number
};

// Takes the .txt files right in the folder, not those in folders below it. The first entry that is
// nameless, of an unknown kind or a repeat ends the reading.
Book read(const std::string& folder) {
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".txt") files.push_back(file.path());
    // The directory gives its files in no fixed order. Sorted, the same file gets the blame for a
    // duplicate on each run.
    std::sort(files.begin(), files.end());
    Book book;
    for (const std::string& file : files)
        for (Entry& entry : readDescription(file)) {
            if (entry.words.empty()) entry.fail("it needs a name");
            // A copy, because the entry is moved into the book while the message about duplicates
            // still needs its name. A tattoo's name is read as a number, so 7 and 07 are the same
            // one.
            std::string name = entry.words[0];
            bool fresh = false;
            if (entry.name == "drawing")
                fresh = book.drawings.emplace(name, std::move(entry)).second;
            else if (entry.name == "tattoo")
                fresh = book.tattoos.emplace(std::atoi(name.c_str()), std::move(entry)).second;
            else
                entry.fail("expected \"drawing\" or \"tattoo\"");
            if (!fresh) throw std::runtime_error(file + ": " + name + " exists twice");
        }
    return book;
}

// Sets a picture of SIDE by SIDE pixels with its upper left corner at x, y. Moving comes before
// scaling, so x and y stay in the page's units: for size 160 the scale is 160 / 400 = .4.
void put(Layer& page, const Layer& tattoo, double x, double y, double size) {
    cairo_t* c = page.cairo();
    cairo_save(c);
    cairo_translate(c, x, y);
    cairo_scale(c, size / SIDE, size / SIDE);
    cairo_set_source_surface(c, tattoo.surface(), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(c), CAIRO_FILTER_GOOD);
    cairo_paint(c);
    cairo_restore(c);
}

void paintFolder(const Book& book, Fonts& fonts, const std::string& folder) {
    constexpr int SMALL = 160;
    // Checked before a folder is made, so a book with gaps writes nothing.
    for (int n = 1; n <= COUNT; n++)
        if (!book.tattoos.count(n)) throw std::runtime_error("nothing describes tattoo " + std::to_string(n));
    const std::string large = folder + "/tattoos/", small = folder + "/thumb/tattoos/";
    std::filesystem::create_directories(large);
    std::filesystem::create_directories(small);
    for (const auto& [number, entry] : book.tattoos) {
        Layer tattoo = draw(entry, book.drawings, fonts), thumb(SMALL, SMALL);
        put(thumb, tattoo, 0, 0, SMALL);
        tattoo.save(large + std::to_string(number) + ".png");
        thumb.save(small + std::to_string(number) + ".png");
    }
}

void sheet(const Book& book, Fonts& fonts, const std::string& file, int from, int to) {
    constexpr int LARGE = 190, SMALL = 60, COLUMNS = 8;
    const Colour SKINS[] = {hex(0xfcdac6), hex(0xc18058), hex(0x5b3529)};
    std::vector<int> shown;
    for (const auto& [number, tattoo] : book.tattoos)
        if (number >= from && number <= to) shown.push_back(number);
    // Rounds up: 9 tattoos give (9 + 7) / 8 = 2 rows. An empty choice gives 0, and the page still
    // gets the height of one row.
    int rows = (int(shown.size()) + COLUMNS - 1) / COLUMNS;
    Layer page(COLUMNS * LARGE, std::max(1, rows) * (LARGE + SMALL));
    for (size_t i = 0; i < shown.size(); i++) {
        Layer tattoo = draw(book.tattoos.at(shown[i]), book.drawings, fonts);
        double x = double(i % COLUMNS) * LARGE, y = double(i / COLUMNS) * (LARGE + SMALL);
        // With i = 8 * row + column, i + row is 9 * row + column, so the remainder by 3 depends on
        // the column alone and each column keeps its skin down the page.
        page.fill(box(x, y, LARGE, LARGE), SKINS[(i + i / COLUMNS) % 3]);
        put(page, tattoo, x, y, LARGE);
        for (int k = 0; k < 3; k++) {
            double left = x + k * LARGE / 3.;
            // A third of 190 is 63.33, so strips are a pixel wider to leave no seam, and the next
            // one paints over the surplus. The small picture needs 3 + 58 = 61 of that width.
            page.fill(box(left, y + LARGE, LARGE / 3. + 1, SMALL), SKINS[k]);
            put(page, tattoo, left + 3, y + LARGE + 1, SMALL - 2);
        }
        cairo_set_font_size(page.cairo(), 13);
        cairo_move_to(page.cairo(), x + 4, y + 14);
        page.source(hex(0x2030c0));
        cairo_show_text(page.cairo(), std::to_string(shown[i]).c_str());
    }
    page.save(file);
}

} // namespace tattoos

int main(int count, char** words) {
    using namespace tattoos;
    std::string what = count > 1 ? words[1] : "";
    try {
        // The program's own name counts too, so 5 means that all three paths are given. Wrong
        // words and exceptions both end with 1.
        if (count >= 5 && (what == "paint" || what == "sheet")) {
            Book book = read(words[2]);
            Fonts fonts(words[3]);
            if (what == "paint")
                paintFolder(book, fonts, words[4]);
            else
                sheet(book, fonts, words[4], count > 5 ? std::atoi(words[5]) : 1,
                      count > 6 ? std::atoi(words[6]) : COUNT);
            return 0;
        }
        std::fprintf(stderr,
                     "tattoos paint DESCRIPTIONS FONTS FOLDER | sheet DESCRIPTIONS FONTS FILE [from] [to]\n");
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    return 1;
}
