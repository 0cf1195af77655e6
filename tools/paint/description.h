// Pictures are described in small texts. One line is one entry:
//
//     # hair that falls in waves, parted on the left
//     lock  ink=4.8 strands=3  -34,284:6 -100,304:34 -150,392:44 -196,752:1
//         -190,800 -180,820
//     collar round colour=c4472f
//         stitch yellow
//
// A name, then in any order: words, settings `name=value`, and points `x,y` with an optional width `:w` and an
// optional `!` for a corner. What is indented deeper belongs to the line above: further entries, or, if the line
// starts with a point, more of its points. `#` starts a note when a blank or the line's start is before it.
#pragma once

#include "paint/colour.h"
#include "paint/shape.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace paint {

struct Entry {
    std::string name;
    std::vector<std::string> words;
    std::map<std::string, std::string> settings;
    Points points;
    std::vector<Entry> parts;
    std::string file;
    int line = 0;

    bool has(const std::string& word) const; // as a word or as a setting
    double number(const std::string& setting, double otherwise) const;
    std::string text(const std::string& setting, const std::string& otherwise) const;
    Colour colour(const std::string& setting, Colour otherwise) const; // ff8800, or ff8800/0.5 with its opacity
    std::vector<double> numbers(const std::string& setting) const;     // 1/2/3
    const Entry* part(const std::string& name) const;                  // the first of that name, or nothing

    // Throws with file and line, as the parser does.
    [[noreturn]] void fail(const std::string& why) const;
    // A description may not hold what nobody reads: names the settings and words that were never asked for.
    void expectAllRead() const;

private:
    mutable std::set<std::string> asked;
};

std::vector<Entry> readDescription(const std::string& file);
std::vector<Entry> parseDescription(const std::string& text, const std::string& file);

} // namespace paint
