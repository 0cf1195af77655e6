// Languages. The code writes every text in English; what is drawn passes through `tr` on its way to the display.
// Texts that are built from parts are written with "#" for each value:
//
//     label(view, "NEW CAREER", ...);                      // translated when it is drawn
//     toast(i18n::format("# joined the band", name));      // the sentence first, then its values
//
// The translations lie in assets/i18n, a folder a language and a PO file a feature: "#" stands for every number and
// value. A counted thing stands there in all its forms, "# {tydzień|tygodnie|tygodni}", and its number chooses.
// tools/languages joins them.
#pragma once

#include "core/numbers.h"

#include <algorithm>
#include <array>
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

// What somebody called a song, an album or themselves, to draw it: a song "Home" stays "Home", also behind "3. ".
std::string named(const std::string& name);

// As long as it lives, all texts are English. Whatever a transaction writes is; so are screens that speak it in
// every language.
class InEnglish {
public:
    InEnglish();
    ~InEnglish();
    InEnglish(const InEnglish&) = delete;

private:
    const int language; // of the game
};

struct Text;
struct Value { // to fill in: a text, or a number in its shortest form
    Value(std::string text) : text(std::move(text)) {}
    Value(const char* text) : text(text) {}
    Value(const Text& text);
    template <class Number>
    requires std::is_arithmetic_v<Number> Value(Number n) : text(functions::plain(double(n))) {}
    std::string text;
};
std::string fill(const std::string& text, const std::vector<Value>& values);

template <class... Values>
std::string format(const std::string& text, const Values&... values) {
    return fill(tr(text), {Value(values)...});
}

// The same in English, to be saved, or joined with others before it is drawn.
template <class... Values>
std::string english(std::string_view text, const Values&... values) {
    InEnglish saved;
    return fill(std::string(text), {Value(values)...});
}

// A feature's own text. It is written in English, becomes a string of the current language wherever one is wanted,
// and may have places for values. The languages keep it under its table's name, apart from all other texts.
//
//     using Text = i18n::TextOf<"home">;                             // in the feature's strings.h
//     inline constexpr Text FREE_AGAIN = "You are free again",
//                           WEEKS_LEFT = "Weeks left: #";
//
//     notify(db, who, strings::FREE_AGAIN);
//     notify(db, who, strings::WEEKS_LEFT(4));
struct Text {
    const char *table, *english;

    std::string in(int language = 0) const;
    operator std::string() const { return in(); }
    template <class... Values>
    std::string operator()(const Values&... values) const {
        return fill(*this, {Value(values)...});
    }
};
inline std::string operator+(const Text& a, const std::string& b) { return std::string(a) + b; }
inline std::string operator+(const std::string& a, const Text& b) { return a + std::string(b); }

template <size_t SIZE>
struct TableName {
    constexpr TableName(const char (&name)[SIZE]) { std::copy_n(name, SIZE, text); }
    char text[SIZE];
};
template <TableName TABLE>
struct TextOf : Text {
    constexpr TextOf(const char* english) : Text{TABLE.text, english} {}
};

// Tests bring a few words of their own, in the form of a PO file; with "" the language has its own again.
void setDictionary(int number, const std::string& po);

// With MISSING_TEXTS=PL:missing.po in the environment, a run lists every text that it drew and that has no
// translation in that language. `tools/languages/languages.py file pl missing.po` puts them into their features'
// files. A test can ask for the same: from now on, and what there was.
void collectMissing(int number);
std::vector<std::string> missing();

} // namespace game::i18n
