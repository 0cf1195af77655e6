#include "paint/description.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace paint {

namespace {

// Reads a number at `at` and moves behind it.
bool readNumber(const char*& at, double& value) {
    char* end;
    value = std::strtod(at, &end);
    if (end == at) return false;
    at = end;
    return true;
}

bool startsLikePoint(const std::string& word) {
    return word.find(',') != std::string::npos && word.find('=') == std::string::npos;
}

Point readPoint(const std::string& word, const Entry& entry) {
    Point p;
    const char* at = word.c_str();
    bool good = readNumber(at, p.x) && *at++ == ',' && readNumber(at, p.y);
    if (good && *at == ':') good = readNumber(++at, p.width);
    if (good && *at == '!') p.corner = true, at++;
    if (!good || *at) entry.fail("\"" + word + "\" is no point (x,y or x,y:width or x,y!)");
    return p;
}

} // namespace

void Entry::fail(const std::string& why) const {
    throw std::runtime_error(file + ":" + std::to_string(line) + ": " + why);
}

bool Entry::has(const std::string& word) const {
    asked.insert(word);
    return settings.count(word) || std::find(words.begin(), words.end(), word) != words.end();
}

std::string Entry::text(const std::string& setting, const std::string& otherwise) const {
    asked.insert(setting);
    auto found = settings.find(setting);
    return found == settings.end() ? otherwise : found->second;
}

double Entry::number(const std::string& setting, double otherwise) const {
    std::string value = text(setting, "");
    if (value.empty()) return otherwise;
    const char* at = value.c_str();
    double result;
    if (!readNumber(at, result) || *at) fail(setting + "=" + value + " is no number");
    return result;
}

std::vector<double> Entry::numbers(const std::string& setting) const {
    std::string value = text(setting, "");
    std::vector<double> out;
    for (const char* at = value.c_str(); *at;) {
        double number;
        if (!readNumber(at, number) || (*at && *at != '/')) fail(setting + "=" + value + " is no list like 1/2/3");
        out.push_back(number);
        if (*at) at++;
    }
    return out;
}

Colour Entry::colour(const std::string& setting, Colour otherwise) const {
    std::string value = text(setting, "");
    if (value.empty()) return otherwise;
    char* end;
    unsigned long rgb = std::strtoul(value.c_str(), &end, 16);
    double alpha = 1;
    bool good = end == value.c_str() + 6;
    if (good && *end == '/') alpha = std::strtod(end + 1, &end);
    if (!good || *end) fail(setting + "=" + value + " is no colour like ff8800 or ff8800/0.5");
    return hex(unsigned(rgb), alpha);
}

const Entry* Entry::part(const std::string& name) const {
    for (const Entry& entry : parts)
        if (entry.name == name) return &entry;
    return nullptr;
}

void Entry::expectAllRead() const {
    for (const auto& [name, value] : settings)
        if (!asked.count(name)) fail(this->name + " knows no " + name + "=" + value);
    for (const std::string& word : words)
        if (!asked.count(word)) fail(this->name + " does not know the word \"" + word + "\"");
}

std::vector<Entry> parseDescription(const std::string& text, const std::string& file) {
    Entry root;
    root.file = file;
    struct Open {
        int indent;
        Entry* entry;
    };
    std::vector<Open> open{{-1, &root}};
    std::istringstream lines(text);
    std::string line;
    for (int number = 1; std::getline(lines, line); number++) {
        std::istringstream in(line);
        std::vector<std::string> words;
        for (std::string word; in >> word && word[0] != '#';) words.push_back(word);
        if (words.empty()) continue;
        int indent = int(line.find_first_not_of(' '));
        while (open.back().indent >= indent) open.pop_back();
        Entry* entry = open.back().entry;
        size_t first = 0;
        if (!startsLikePoint(words[0])) {
            // Growing the list moves its entries, but only the last one of each list is still open.
            entry->parts.emplace_back();
            entry = &entry->parts.back();
            entry->file = file;
            entry->line = number;
            entry->name = words[0];
            open.push_back({indent, entry});
            first = 1;
        } else if (entry == &root) {
            root.line = number;
            root.fail("points without a name before them");
        }
        for (size_t i = first; i < words.size(); i++) {
            const std::string& word = words[i];
            size_t equals = word.find('=');
            if (equals != std::string::npos)
                entry->settings[word.substr(0, equals)] = word.substr(equals + 1);
            else if (startsLikePoint(word))
                entry->points.push_back(readPoint(word, *entry));
            else
                entry->words.push_back(word);
        }
    }
    return root.parts;
}

std::vector<Entry> readDescription(const std::string& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error("cannot read " + file);
    std::ostringstream text;
    text << in.rdbuf();
    return parseDescription(text.str(), file);
}

} // namespace paint
