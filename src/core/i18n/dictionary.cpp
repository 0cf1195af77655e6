#include "core/i18n/dictionary.h"

#include "core/i18n/arabic.h"
#include "core/i18n/chinese.h"
#include "core/i18n/french.h"
#include "core/i18n/letters.h"
#include "core/i18n/plural.h"
#include "core/i18n/po.h"
#include "engine/base/utf8.h"

#include <algorithm>

namespace game::i18n {

namespace {

constexpr std::string_view DIGITS = "0123456789", ELLIPSIS = "…";
constexpr size_t MOST_KNOWN = 50000; // results; counters on the screen make ever new texts

// The length of the number at the start of a text: digits with commas and points inside.
size_t numberLength(std::string_view s) {
    if (s.empty() || !isDigit(s[0])) return 0;
    size_t end = std::min(s.find_first_not_of("0123456789,."), s.size());
    return s.substr(0, end).find_last_of(DIGITS) + 1;
}

// The next place for a value; "#1" is one in a chart.
size_t placeIn(std::string_view text, size_t from) {
    size_t at = std::min(text.find('#', from), text.size());
    while (at + 1 < text.size() && isDigit(text[at + 1])) at = std::min(text.find('#', at + 1), text.size());
    return at;
}

// What stands around the places of "# fired you from #.".
std::vector<std::string_view> piecesOf(std::string_view key) {
    std::vector<std::string_view> pieces;
    for (size_t start = 0;;) {
        size_t end = placeIn(key, start);
        pieces.push_back(key.substr(start, end - start));
        if (end == key.size()) return pieces;
        start = end + 1;
    }
}

size_t lengthOf(const std::vector<std::string_view>& pieces) {
    size_t length = 0;
    for (std::string_view piece : pieces) length += piece.size();
    return length;
}

// What stands in quotes is a name, and so is what won: "Won: Best Album (Gramophones), Night Bus".
bool leadsToName(std::string_view piece) { return piece.ends_with('"') || piece.ends_with("“") || piece == "), "; }

// Whether names may stand in its places. "# weeks" only counts, or else it would find songs called "Seven weeks".
bool tellsOfNames(const std::vector<std::string_view>& pieces) {
    constexpr size_t SHORTEST = 6, SHORTEST_BEHIND_A_NAME = 7; // bytes
    if (pieces.size() < 2 || lengthOf(pieces) < SHORTEST) return false;
    // What a share does counts nothing, nor does what an artist plays.
    if (!pieces.front().empty() || pieces.back() == " crashes" || pieces.back() == " (Pop)") return true;
    bool oneWord = pieces.size() == 2 && std::all_of(pieces[1].begin() + 1, pieces[1].end(), isLetter);
    return !oneWord && lengthOf(pieces) >= SHORTEST_BEHIND_A_NAME;
}

bool inCapitals(std::string_view s) {
    return s.size() > 1 && std::ranges::all_of(s, [](char c) {
               return isCapital(c) || isBlank(c) || c == '-' || c == '.' || c == '#' || c == '$';
           });
}

// "United Kingdom" of "UNITED KINGDOM".
std::string eachWordLarge(std::string_view capitals) {
    std::string text(capitals);
    for (size_t i = 1; i < text.size(); i++)
        if (isCapital(text[i]) && isLetter(capitals[i - 1])) text[i] += 'a' - 'A';
    return text;
}

// The code's "Peak #" + place is "Peak ##" for translators. As in a Template, the mark belongs to the value.
constexpr std::string_view MARKED = "##";
size_t placesWithMarks(std::string_view text) {
    size_t count = 0;
    for (size_t at = 0; (at = text.find(MARKED, at)) != std::string_view::npos; at += MARKED.size()) count++;
    return count;
}
std::string withoutMarks(std::string text) {
    for (size_t at = 0; (at = text.find(MARKED, at)) != std::string::npos; at++) text.erase(at, 1);
    return text;
}

// "# {role|roles}" as "# role" and "# roles".
std::vector<std::string> inEachForm(const std::string& key) {
    size_t open = key.find('{'), close = key.find('}', open), bar = key.find('|', open);
    if (open == std::string::npos || close == std::string::npos || bar > close) return {key};
    std::vector<std::string> all;
    for (const std::string& rest : inEachForm(key.substr(close + 1)))
        for (std::string form : {key.substr(open + 1, bar - open - 1), key.substr(bar + 1, close - bar - 1)})
            all.push_back(join({key.substr(0, open), form, rest}));
    return all;
}

// Where one of the middle pieces stands. A name may have brackets of its own: of "Home (Live) (Soundify)" the last
// ones belong to "# (#)".
size_t nextPiece(std::string_view s, const std::vector<std::string_view>& pieces, size_t i, size_t from,
                 size_t end) {
    constexpr std::string_view BRACKET = " (";
    size_t at = s.find(pieces[i], from);
    if (pieces[i] != BRACKET || at == std::string_view::npos) return at;
    size_t behind = i + 2 == pieces.size() ? end : std::min(s.find(pieces[i + 1], at + BRACKET.size()), end);
    return std::max(at, s.rfind(BRACKET, behind - 1));
}

} // namespace

// Parts that the code joined with " - " have the dash that the language writes between words.
static std::string withDashes(std::string text, std::string_view language) {
    constexpr std::string_view HYPHEN = " - ";
    std::string_view dash = language == "RU" ? " — " : language == "LT" || language == "FR" ? " – " : HYPHEN;
    if (dash == HYPHEN) return text;
    for (size_t at = 0; (at = text.find(HYPHEN, at)) != std::string::npos; at += dash.size())
        text.replace(at, HYPHEN.size(), dash);
    return text;
}

// The same with the signs of an amount: "$20k", "x1.5", "4.7M".
static size_t amountLength(std::string_view s) {
    size_t sign = std::min(s.find_first_not_of("+-$x"), s.size()), length = numberLength(s.substr(sign));
    if (length == 0) return 0;
    length += sign;
    bool unit = length < s.size() && std::string_view("KMBkmb").find(s[length]) != std::string_view::npos;
    return unit && (length + 1 == s.size() || !isLetter(s[length + 1])) ? length + 1 : length;
}

Template::Template(std::string_view s, bool amounts) {
    for (size_t i = 0; i < s.size();) {
        size_t mark = s[i] == '#' ? 1 : 0;
        size_t length = mark + numberLength(s.substr(i + mark));
        if (amounts && (i == 0 || isBlank(s[i - 1]))) length = std::max(length, amountLength(s.substr(i)));
        if (length > 0) {
            text += '#';
            numbers.emplace_back(s.substr(i, length));
            i += length;
        } else {
            text += s[i++];
        }
    }
}

std::vector<std::string_view> parts(std::string_view text) {
    constexpr std::string_view MARKS[] = {"\n", "·", "•", "  -  ", "   "};
    std::vector<std::string_view> all;
    for (size_t start = 0;;) {
        size_t end = text.size(), length = 0;
        for (std::string_view mark : MARKS)
            if (size_t at = text.find(mark, start); at < end) {
                end = at;
                length = mark.size();
            }
        all.push_back(text.substr(start, end - start));
        if (length == 0) return all;
        all.push_back(text.substr(end, length));
        start = end + length;
    }
}

size_t numbered(std::string_view text, size_t at) {
    constexpr std::string_view CIRCLE = "\xE2\x91"; // "①" to "⑨" end with 0xA0 to 0xA8
    if (at + NUMBERED > text.size() || text.substr(at, CIRCLE.size()) != CIRCLE) return 0;
    int which = static_cast<unsigned char>(text[at + CIRCLE.size()]) - 0xA0;
    return which >= 0 && which < 9 ? size_t(which) + 1 : 0;
}

std::string fillNumbers(std::string_view text, const std::vector<std::string>& numbers, bool inFrench) {
    std::string result;
    size_t next = 0;
    for (size_t i = 0; i < text.size(); i++) {
        size_t which = numbered(text, i), length = which > 0 ? NUMBERED : 1;
        if (next < numbers.size() && placeIn(text, i) == i) which = ++next;
        if (which == 0 || which > numbers.size()) {
            result += text[i];
            continue;
        }
        const std::string& value = numbers[which - 1];
        if (inFrench) french::elide(result, value);
        result += value;
        i += length - 1;
        std::string_view rest = text.substr(i + 1);
        if (value.ends_with('.') && (rest == "." || rest.starts_with(". "))) i++; // "until 5 déc." ends there
    }
    return result;
}

Dictionary::Dictionary(const std::string& po, std::string code) : language(std::move(code)) {
    for (Entry& entry : readPo(po)) {
        if (entry.context.empty() && placesWithMarks(entry.english) == placesWithMarks(entry.translation))
            words.emplace(withoutMarks(entry.english), withoutMarks(entry.translation));
        else if (entry.context.empty())
            words.emplace(std::move(entry.english), std::move(entry.translation));
        else
            tables.emplace(entry.context + '\n' + entry.english, std::move(entry.translation));
    }
    constexpr size_t SHORTEST_HEAD = 6, SHORTEST_TAIL = 4; // bytes
    for (const auto& [key, translation] : words) {
        if (key.size() >= SHORTEST_HEAD &&
            (key.ends_with(ELLIPSIS) || std::string_view(" :-").find(key.back()) != std::string::npos))
            heads.push_back(key);
        if (key.size() >= SHORTEST_TAIL &&
            (key.starts_with(ELLIPSIS) || std::string_view(" :-(").find(key.front()) != std::string::npos))
            tails.push_back(key);
    }
    auto longer = [](const std::string& a, const std::string& b) { return a.size() > b.size(); };
    std::sort(heads.begin(), heads.end(), longer);
    std::sort(tails.begin(), tails.end(), longer);
    // Told in one of the forms that English has itself: "You won 1 of your 2 {nomination|nominations}."
    auto addForms = [this] {
        Words told;
        for (const auto& [key, translation] : words)
            if (key.find('{') != std::string::npos)
                for (std::string& form : inEachForm(key)) told.emplace(std::move(form), translation);
        words.merge(told);
    };
    addForms();
    // Cities, and news and notices that were written while the game spoke English.
    for (const auto& [key, translation] : tables)
        if (std::string english = key.substr(key.find('\n') + 1);
            key.starts_with("city\n") || english.find(' ') != std::string::npos)
            words.emplace(std::move(english), translation);
    addForms();
    for (const auto& [key, translation] : words)
        if (std::vector<std::string_view> pieces = piecesOf(key); tellsOfNames(pieces))
            sentences.push_back({std::move(pieces), &translation});
    std::sort(sentences.begin(), sentences.end(), [](const Sentence& a, const Sentence& b) {
        size_t ours = lengthOf(a.pieces), theirs = lengthOf(b.pieces);
        return ours != theirs ? ours > theirs : a.pieces < b.pieces;
    });
}

const std::string* Dictionary::find(std::string_view key) const {
    auto found = words.find(key);
    return found == words.end() ? nullptr : &found->second;
}

const std::string* Dictionary::keyed(const std::string& table, const std::string& english) const {
    auto found = tables.find(table + '\n' + english);
    return found == tables.end() ? nullptr : &found->second;
}

bool Dictionary::changes(const std::string& text) const {
    const std::string* found = find(text);
    return found && *found != text;
}

std::string Dictionary::translate(const std::string& text) {
    if (auto found = known.find(text); found != known.end()) return found->second;
    if (known.size() >= MOST_KNOWN) known.clear();
    looks = 0;
    std::string result = counted(compute(text), language);
    for (size_t at; (at = result.find(SETTLED)) != std::string::npos;) result.erase(at, SETTLED.size());
    if (result != text ||
        std::ranges::any_of(text, [](char c) { return (c & 0x80) != 0; })) // no name: "Home - Live"
        result = withDashes(result, language);
    // What stays as it is may be a name, or French that was joined with a colon: "Revenus: $20".
    if (language == "FR") result = french::withHardSpaces(result, result == text ? ":" : ":;!?");
    return known[text] = language == "ZH" ? chinese(result) : language == "AR" ? arabic::settled(result) : result;
}

std::string Dictionary::compute(const std::string& text) const {
    if (const std::string* exact = find(text)) return *exact;

    std::string found = inCapitals(text) ? shouted(text) : "";
    return found.empty() ? phrase(text) : found;
}

// "NEW SONG" is found as "New song", "New Song" or "new song" and comes back in capitals. Empty when it isn't.
std::string Dictionary::shouted(std::string_view s) const {
    std::string small = engine::utf8::lower(s), first = small;
    first.front() = s.front();
    for (const std::string& each : {first, eachWordLarge(s), small})
        if (const std::string* found = find(each)) return engine::utf8::upper(*found);
    return {};
}

bool Dictionary::knows(const std::string& text) {
    return translate(text) != text || find(text) || find(Template(text).text);
}

std::string Dictionary::sentence(std::string_view s) const {
    if (looks++ >= MOST_LOOKS) return {};
    for (const Sentence& sentence : sentences) {
        const auto& pieces = sentence.pieces;
        if (!s.starts_with(pieces.front()) || !s.ends_with(pieces.back())) continue;
        std::vector<std::string_view> values;
        size_t from = pieces.front().size(), end = s.size() - pieces.back().size();
        for (size_t i = 1; i < pieces.size(); i++) {
            bool last = i + 1 == pieces.size();
            size_t to = last ? end : nextPiece(s, pieces, i, from + 1, end);
            if (to == std::string_view::npos || to > end || to <= from) break;
            values.push_back(s.substr(from, to - from));
            from = to + pieces[i].size();
        }
        if (values.size() + 1 < pieces.size()) continue;
        // "MINOR SCANDAL: # came on stage late" begins before the colon.
        if (pieces.front().empty() && values.front().find(": ") != std::string_view::npos) continue;
        std::vector<std::string> told;
        for (size_t i = 0; i < values.size(); i++)
            told.push_back(leadsToName(pieces[i]) ? std::string(values[i]) : inPlace(values[i]));
        if (language == "AR")
            for (std::string& each : told)
                if (isLetter(each.front()) || isLetter(each.back())) each = arabic::isolated(each);
        return fillNumbers(*sentence.translation, told, language == "FR");
    }
    return {};
}

// "1 year ago" is found as "# years ago".
std::string Dictionary::findPlural(const Template& one) const {
    std::string many;
    size_t next = 0;
    for (size_t i = 0; i < one.text.size(); i++) {
        many += one.text[i];
        if (one.text[i] != '#' || next == one.numbers.size() || one.numbers[next++] != "1") continue;
        size_t word = i + 2, end = word;
        while (end < one.text.size() && isLetter(one.text[end])) end++;
        if (end <= word || one.text[i + 1] != ' ') continue;
        many += one.text.substr(i + 1, end - i - 1);
        bool capitals = isCapital(many.back()), country = many.ends_with("try") || many.ends_with("TRY");
        if (country) many.replace(many.size() - 1, 1, capitals ? "IE" : "ie");
        many += capitals ? 'S' : 's';
        i = end - 1;
    }
    return many.size() > one.text.size() ? counting(many) : std::string();
}

// "# PLAYS" is found as "# plays", too, which stands there in all its forms. Empty when it isn't.
std::string Dictionary::counting(std::string_view pattern) const {
    const std::string* found = find(pattern);
    return found ? *found : inCapitals(pattern) ? shouted(pattern) : "";
}

// What stands in a sentence's place. People, songs and films keep their names; countries and the game's own words
// follow the language: "Metal is booming: a hit movie soundtrack".
std::string Dictionary::inPlace(std::string_view value) const {
    if (value.empty()) return {};
    constexpr std::string_view ARTICLE = "the ";
    std::string country(value.starts_with(ARTICLE) ? value.substr(ARTICLE.size()) : value);
    for (const std::string& each : {std::string(value), country})
        if (const std::string* found = keyed("country", each)) return *found;
    if (const std::string* found = keyed("city", std::string(value))) return *found;
    if (size_t colon = value.find(": "); colon != std::string_view::npos) { // "GERMANY: Night Bus"
        std::string_view place = value.substr(0, colon);
        if (inCapitals(place) && keyed("country", eachWordLarge(place)))
            return join({inPlace(place), value.substr(colon)});
    }
    bool capitals = value.size() > 3 && inCapitals(value);
    if (capitals) {
        if (const std::string* found = keyed("country", eachWordLarge(value))) return engine::utf8::upper(*found);
        if (std::string found = shouted(value); !found.empty() && !find(value)) return found;
    }
    if (value.ends_with('.') || isDigit(value.front())) return phrase(value); // a sentence of its own, "3 weeks"

    // Genres and trades
    constexpr std::string_view WORDS[] = {"Country",     "Jazz",      "Metal",      "Pop",      "Rock",
                                          "Independent", "Beatmaker", "Songwriter", "Engineer", "Executive",
                                          "Hustler",     "Enforcer",  "Organizer",  "Engaged",  "Married"};
    bool oneName = isCapital(value.front()) && !capitals && value.find_first_of(" -") == std::string_view::npos;
    if (oneName && std::ranges::find(WORDS, value) == std::end(WORDS)) return std::string(value);
    if (const std::string* found = find(value)) return *found;
    if (Template t(value); !t.numbers.empty())
        if (const std::string* found = find(t.text)) return fillNumbers(*found, t.numbers);
    if (value.front() >= 'a' && value.front() <= 'z') { // written small there
        std::string capital(value);
        capital.front() -= 'a' - 'A';
        if (const std::string* found = find(capital)) return *found;
        if (const std::string* found = find(eachWordLarge(engine::utf8::upper(value)))) return *found;
        if (const std::string* found = find(engine::utf8::upper(value))) return engine::utf8::lower(*found);
    }
    std::string listed; // "children $20, partner $10"
    if (size_t comma = value.find(", "); comma != std::string_view::npos && comma > 0) {
        std::string_view first = value.substr(0, comma), rest = value.substr(comma + 2);
        std::string one = inPlace(first), others = inPlace(rest);
        listed = join({one, language == "AR" ? "، " : ", ", others});
        auto isWord = [&](std::string_view part, const std::string& told) {
            return told != part || find(Template(part).text); // "partner $10" in Swedish
        };
        if (isWord(first, one) && isWord(rest, others)) return listed;
    }
    std::string told = sentence(value);
    return !told.empty() ? told : !listed.empty() ? listed : std::string(value);
}

} // namespace game::i18n
