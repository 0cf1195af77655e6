// Reads gettext's PO files: "#:" comments, msgctxt, msgid and msgstr, texts over several lines.
#pragma once

#include <string>
#include <vector>

namespace game::i18n {

struct Entry {
    std::string context, english, translation;
};

std::vector<Entry> readPo(const std::string& file); // finished entries only
std::string quotePo(const std::string& text);

} // namespace game::i18n
