// One language's words, and how a text that was put together finds its translation piece by piece.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace game::i18n {

// A text with its numbers taken out: "Week 7 of 48" is "Week # of #" with "7" and "48". A "#" that the text has
// itself belongs to the number behind it: "Peak #3" is "Peak #" with "#3".
struct Template {
    // With `amounts` their signs go out too: "Dancers  $20k" is "Dancers  #".
    explicit Template(std::string_view text, bool amounts = false);
    std::string text;
    std::vector<std::string> numbers;
};

class Dictionary {
public:
    Dictionary(const std::string& po, std::string language); // its code
    std::string translate(const std::string& text);          // the text itself when nothing fits
    const std::string* keyed(const std::string& table, const std::string& english) const;
    const std::string* find(std::string_view english) const; // exactly so, in the words that all features share
    bool changes(const std::string& text) const; // whether it is an English text, too: "Post" for "Publier"
    bool knows(const std::string& text);         // also what is the same in both languages
    bool empty() const { return words.empty(); }

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    using Words = std::unordered_map<std::string, std::string, Hash, std::equal_to<>>;

    // "# joined the band" without its places, which may hold names. `pieces` has one more than there are places.
    struct Sentence {
        std::vector<std::string_view> pieces;
        const std::string* translation;
    };

    struct Phrase;

    std::string findPlural(const Template& one) const;
    std::string counting(std::string_view pattern) const;
    std::string phrase(std::string_view s) const;
    std::string shouted(std::string_view s) const;
    std::string sentence(std::string_view s) const; // empty when none fits
    std::string inPlace(std::string_view value) const;
    std::string compute(const std::string& text) const;

    const std::string language;
    Words words, tables;
    std::vector<std::string> heads, tails; // keys that texts begin or end with, longest first
    std::vector<Sentence> sentences;       // the one with the most words first
    Words known;                           // results so far
    // Through all sentences, for one text: the game's own take a dozen, one that a player made up could take hours.
    static constexpr int MOST_LOOKS = 200;
    mutable int looks = 0;
};

// Which of its values stands at this place of a text, if a translation numbers them to bring them into another
// order: "②年第①周" for "Week #, #". 0 where there is no such mark; it is three bytes long.
size_t numbered(std::string_view text, size_t at);
constexpr size_t NUMBERED = 3;

// Behind a translation that is another text's English: it isn't translated again when it is drawn.
constexpr std::string_view SETTLED = "\u2060";

// What a text consists of, with the marks between: "Comedy · 8 episodes" is "Comedy ", "·" and " 8 episodes".
std::vector<std::string_view> parts(std::string_view text);
std::string fillNumbers(std::string_view text, const std::vector<std::string>& numbers, bool inFrench = false);

} // namespace game::i18n
