// Languages. The code writes every text in English; what is drawn passes through `tr` on its way to the display.
// Texts that are built from parts are written with "#" for each value:
//
//     label(view, "NEW CAREER", ...);                      // translated when it is drawn
//     toast(i18n::format("# joined the band", name));      // the sentence first, then its values
//
// The translations lie in assets/i18n, one PO file a language: "#" stands for every number and value.
#pragma once

#include "core/functions.h"

#include <array>
#include <initializer_list>
#include <map>
#include <string>
#include <vector>

namespace game::i18n {

struct Language {
    const char* name; // in its own words
    const char* word; // for "language"
    const char* code;
    bool rightToLeft = false;
};
constexpr int ENGLISH = 1, LANGUAGE_COUNT = 14; // languages count from 1
extern const std::array<Language, LANGUAGE_COUNT> LANGUAGES;

// Without a number they speak of the current language; English for a number that is none.
const Language& language(int number = 0);
std::string flagImage(int number = 0);
bool isRTL(int number = 0);
std::string font(const std::string& name, int number = 0); // Chinese and Arabic have fonts of their own

std::string tr(const std::string& text, int number = 0);

struct Text { // a value to fill in: a text, or a number in its shortest form
    Text(std::string text) : text(std::move(text)) {}
    Text(const char* text) : text(text) {}
    template <class Number>
    requires std::is_arithmetic_v<Number> Text(Number n) : text(functions::plain(double(n))) {}
    std::string text;
};
std::string fill(const std::string& text, const std::vector<Text>& values);

template <class... Values>
std::string format(const std::string& text, const Values&... values) {
    return fill(tr(text), {Text(values)...});
}

// A feature's texts by key, in English. The languages keep them under the table's name, apart from all other texts.
//
//     const i18n::Table TEXTS("home", {{"FREE_AGAIN", "You are free again"}});
//     notify(db, who, TEXTS("FREE_AGAIN"));
class Table {
public:
    Table(const char* name, std::initializer_list<std::pair<const char* const, const char*>> texts);
    std::string operator()(const std::string& key,
                           int number = 0) const; // the key itself when there is no such text
    bool has(const std::string& key) const { return texts.contains(key); }

private:
    std::string name;
    std::map<std::string, std::string> texts;
};

// Tests bring a few words of their own, in the form of a PO file.
void setDictionary(int number, const std::string& po);

// With MISSING_TEXTS=PL:missing.po in the environment, a run writes every text that it drew and that has no
// translation in that language to the file, ready to be filled in.

} // namespace game::i18n
