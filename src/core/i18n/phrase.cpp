#include "core/i18n/dictionary.h"
#include "core/i18n/letters.h"

#include <algorithm>

namespace game::i18n {

// A text that the files don't hold as it stands, but of which they know parts.
struct Dictionary::Phrase {
    const Dictionary& words;
    const std::string_view s;
    const Template t{s};
    const size_t core = s.find_last_not_of(":.!?") + 1; // where its end mark begins

    // Each step knows one kind of text and says nothing to others. The first answer holds, so what is sure comes
    // before what is guessed.
    std::string told() const {
        using Step = std::string (Phrase::*)() const;
        constexpr Step STEPS[] = {
            &Phrase::whole,            // "New song"
            &Phrase::counted,          // "7 weeks"
            &Phrase::indented,         // "  New song"
            &Phrase::joined,           // "New song · 3 days left"
            &Phrase::tagged,           // "They all watched it #NightBus"
            &Phrase::sentence,         // "Zoë joined the band"
            &Phrase::severalSentences, // "Zoë joined the band. The others hope that it lasts."
            &Phrase::thingThenNumbers, // "Peak 4, 5"
            &Phrase::numberThenThing,  // "Night Bus: 3 plays"
            &Phrase::amount,           // "Dancers  $20k"
            &Phrase::shortCount,       // "12.5K A WEEK"
            &Phrase::wordsBehindName,  // "Ann Lee days left"
            &Phrase::bracketed,        // "Ann Lee apologised (A LATE SHOW)"
            &Phrase::headed,           // "SUMMER SEASON: Summer is here"
            &Phrase::marked,           // "New song!"
            &Phrase::beginning,        // "Waiting for Night Bus"
            &Phrase::ending,           // "Zoë 2 joined the band"
        };
        for (Step step : STEPS)
            if (std::string found = (this->*step)(); !found.empty()) return found;
        return std::string(s);
    }

    std::string whole() const { return known(s); }

    std::string counted() const {
        if (t.numbers.empty()) return {};
        std::string found = words.counting(t.text);
        return fillNumbers(found.empty() ? words.findPlural(t) : found, t.numbers);
    }

    std::string indented() const {
        size_t from = s.find_first_not_of(BLANKS), to = s.find_last_not_of(BLANKS) + 1;
        if (to == 0 || (from == 0 && to == s.size())) return {};
        std::string inside(s.substr(from, to - from)), found = words.compute(inside);
        return found == inside ? "" : join({s.substr(0, from), found, s.substr(to)});
    }

    std::string joined() const {
        std::vector<std::string_view> all = parts(s);
        if (all.size() == 1) return {};
        if (Template inner(s.substr(0, core)); core < s.size()) // "12 sold · new." is one text
            if (const std::string* found = words.find(inner.text))
                return join({fillNumbers(*found, inner.numbers), s.substr(core)});
        std::string result;
        for (size_t i = 0; i < all.size(); i++) result += i % 2 == 0 ? words.phrase(all[i]) : std::string(all[i]);
        return result;
    }

    std::string tagged() const {
        size_t tag = s.rfind(" #");
        if (tag == std::string_view::npos || tag + 2 >= s.size() || !isLetter(s[tag + 2])) return {};
        return s.find(' ', tag + 1) == std::string_view::npos ? with("", changed(s.substr(0, tag)), s.substr(tag))
                                                              : "";
    }

    std::string sentence() const { return words.sentence(s); }

    // The first of them may be written as one.
    std::string severalSentences() const {
        for (size_t blank = s.rfind(' '); blank != std::string_view::npos && blank > 1;
             blank = s.rfind(' ', blank - 1)) {
            if (std::string_view(".!?").find(s[blank - 1]) == std::string_view::npos) continue;
            std::string_view before = s.substr(0, blank);
            std::string found = known(before);
            if (found.empty()) found = words.sentence(before);
            if (!found.empty()) return join({found, " ", words.phrase(s.substr(blank + 1))});
        }
        return {};
    }

    std::string thingThenNumbers() const {
        if (t.numbers.empty()) return {};
        std::string_view thing = thingBefore(t.text);
        return fillNumbers(with("", known(thing), std::string_view(t.text).substr(thing.size())), t.numbers);
    }

    std::string numberThenThing() const {
        if (t.numbers.empty()) return {};
        std::string_view all = t.text;
        size_t last = all.rfind('#') + 1, thing = std::min(all.find_first_not_of(BLANKS, last), all.size());
        if (thing == all.size()) return {};
        if (std::string found = thing == last ? "" : words.counting(all.substr(last - 1)); !found.empty())
            return fillNumbers(join({all.substr(0, last - 1), found}), t.numbers);
        return fillNumbers(with(all.substr(0, thing), known(all.substr(thing))), t.numbers);
    }

    std::string amount() const {
        if (t.numbers.empty()) return {};
        Template amounts(s, true);
        std::string found = words.counting(amounts.text);
        if (found.empty()) {
            std::string_view thing = thingBefore(amounts.text);
            found = with("", known(thing), std::string_view(amounts.text).substr(thing.size()));
        }
        return fillNumbers(found, amounts.numbers);
    }

    std::string shortCount() const {
        size_t count = s.find_first_not_of("0123456789,.");
        if (s.empty() || !isDigit(s[0]) || count == std::string_view::npos) return {};
        if (std::string_view("KMB").find(s[count]) != std::string_view::npos) count++;
        size_t thing = s.find_first_not_of(BLANKS, count);
        if (thing == std::string_view::npos || thing == count) return {};
        if (const std::string* found = words.find(join({"# ", s.substr(thing)})))
            return fillNumbers(*found, {std::string(s.substr(0, count))});
        return with(s.substr(0, thing), known(s.substr(thing)));
    }

    // The longest ending of plain words behind a blank. What is written like a name is one: "Wild Money" stays
    // whole.
    std::string wordsBehindName() const {
        size_t plain = s.size();
        while (plain > 0 &&
               (isLetter(s[plain - 1]) || isBlank(s[plain - 1]) || s[plain - 1] == '.' || s[plain - 1] == '-'))
            plain--;
        for (size_t i = std::max<size_t>(plain, 1); i < s.size(); i++) {
            if (!isLetter(s[i]) || !isBlank(s[i - 1])) continue;
            if (i > 1 && s[i - 2] == '&') return {}; // "Vinegar & Gold"
            bool name = isCapital(s[i]) && i + 1 < s.size() && !isCapital(s[i + 1]);
            if (name && std::ranges::any_of(s.substr(0, i), letter)) continue;
            // "NIGHT BUS RECORDS" is a name too.
            bool all = std::ranges::all_of(s, [](char c) { return letter(c) || isBlank(c); });
            if (all && isCapital(s[i]) && s.find(' ', i) == std::string_view::npos) return {};
            return with(s.substr(0, i), known(s.substr(i)));
        }
        return {};
    }

    std::string bracketed() const {
        size_t open = s.rfind(" (");
        if (!s.ends_with(')') || open == std::string_view::npos || open == 0) return {};
        std::string before = changed(s.substr(0, open));
        return before.empty() ? ""
                              : join({before, " (", words.inPlace(s.substr(open + 2, s.size() - open - 3)), ")"});
    }

    std::string headed() const {
        constexpr std::string_view COLON = ": ";
        size_t colon = s.find(COLON);
        if (colon == std::string_view::npos) return {};
        std::string head = known(s.substr(0, colon));
        return head.empty() ? "" : with(head + std::string(COLON), changed(s.substr(colon + COLON.size())));
    }

    std::string marked() const {
        if (core == 0 || core == s.size()) return {};
        std::string before(s.substr(0, core)), found = words.compute(before);
        if (found == before) return {};
        return found.ends_with('.') && s.substr(core) == "." ? found : join({found, s.substr(core)}); // "Nov."
    }

    std::string beginning() const {
        for (const std::string& head : words.heads)
            if (s.starts_with(head)) return join({*words.find(head), s.substr(head.size())});
        return {};
    }

    std::string ending() const {
        for (const std::string& tail : words.tails) {
            if (!s.ends_with(tail)) continue;
            std::string_view before = s.substr(0, s.size() - tail.size());
            char last = before.empty() ? ' ' : before.back();
            if (isBlank(last) || isDigit(last) || last == ':' || last == '-' || last == ')' ||
                before.ends_with("–") || before.ends_with("—"))
                return join({before, *words.find(tail)});
        }
        return {};
    }

private:
    static bool letter(char c) { return isLetter(c) || (c & 0x80) != 0; } // of any language

    // Nothing when there is none.
    std::string known(std::string_view text) const {
        const std::string* found = text.empty() ? nullptr : words.find(text);
        return found ? *found : "";
    }
    std::string changed(std::string_view text) const {
        std::string found = words.phrase(text);
        return found == text ? "" : found;
    }
    static std::string with(std::string_view before, const std::string& found, std::string_view behind = "") {
        return found.empty() ? found : join({before, found, behind});
    }

    // What is counted in "Peak #, #". Nothing when more words follow: "Block 9 Bernice" is an artist.
    static std::string_view thingBefore(std::string_view text) {
        size_t first = text.find('#');
        if (first == std::string_view::npos) return {};
        bool tag = first + 1 < text.size() && isLetter(text[first + 1]); // "... #HipHopEra"
        bool more = !tag && std::ranges::any_of(text.substr(first), letter);
        return more ? std::string_view() : trimRight(text.substr(0, first));
    }
};

std::string Dictionary::phrase(std::string_view s) const {
    return looks < MOST_LOOKS ? Phrase{*this, s}.told() : std::string(s);
}

} // namespace game::i18n
