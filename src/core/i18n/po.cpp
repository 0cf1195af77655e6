/*
 * Turns the text of a PO file into entries, and quotes texts for writing one. The reader goes line
 * by line with a pointer to the field being filled: keyword lines move it, and lines that begin
 * with a quote add to the field it points at. An entry ends when a comment or a new key follows
 * its translation.
 */
#include "core/i18n/po.h"

#include <sstream>

namespace game::i18n {

namespace {

std::string unquote(const std::string& line) {
    std::string text;
    size_t start = line.find('"'), end = line.rfind('"');
    // Equal positions mean no quote at all (both npos) or a lone one.
    if (start == end) return text;
    for (size_t i = start + 1; i < end; i++) {
        if (line[i] == '\\' && i + 1 < end) {
            char c = line[++i];
            text += c == 'n' ? '\n' : c == 't' ? '\t' : c;
        } else {
            text += line[i];
        }
    }
    return text;
}

} // namespace

std::vector<Entry> readPo(const std::string& file) {
    std::vector<Entry> entries;
    Entry entry;
    std::string* part = nullptr;
    bool unsure = false;
    auto finish = [&] {
        // The file's header has an empty msgid and drops out here, as untranslated entries do.
        if (!entry.english.empty() && !entry.translation.empty() && !unsure) entries.push_back(entry);
        entry = {};
        part = nullptr;
        unsure = false;
    };
    std::istringstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        if (line.starts_with('#')) {
            // This must come before the fuzzy test: finish clears unsure, and the flag belongs to
            // the entry below the comment.
            if (part == &entry.translation) finish();
            if (line.starts_with("#,") && line.find("fuzzy") != std::string::npos) unsure = true;
        } else if (line.starts_with("msgctxt ") || line.starts_with("msgid ")) {
            if (part == &entry.translation) finish();
            part = line.starts_with("msgid ") ? &entry.english : &entry.context;
            *part = unquote(line);
        } else if (line.starts_with("msgstr ")) {
            part = &entry.translation;
            *part = unquote(line);
        } else if (line.starts_with('"') && part) {
            *part += unquote(line);
        }
    }
    // No line follows the last entry to close it.
    finish();
    return entries;
}

// Undoes what unquote does: a line break becomes a backslash and "n", so the result stays on one
// line.
std::string quotePo(const std::string& text) {
    std::string quoted = "\"";
    for (char c : text) {
        if (c == '\n')
            quoted += "\\n";
        else if (c == '\t')
            quoted += "\\t";
        else
            quoted += (c == '"' || c == '\\' ? "\\" : "") + std::string(1, c);
    }
    return quoted + "\"";
}

} // namespace game::i18n
