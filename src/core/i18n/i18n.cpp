#include "core/i18n/i18n.h"

#include "core/game.h"
#include "core/i18n/arabic.h"
#include "core/i18n/chinese.h"
#include "core/i18n/dictionary.h"
#include "core/i18n/french.h"
#include "core/i18n/names.h"
#include "core/i18n/plural.h"
#include "core/i18n/po.h"
#include "engine/base/files.h"
#include "engine/base/utf8.h"

#include <cstdio>
#include <cstdlib>
#include <memory>
#include <set>

namespace game::i18n {

const std::array<Language, LANGUAGE_COUNT> LANGUAGES = {{
    {"English", "Language", "EN"},
    {"Polski", "Język", "PL"},
    {"Português", "Idioma", "PT"},
    {"Deutsch", "Sprache", "DE"},
    {"Français", "Langue", "FR"},
    {"Español", "Idioma", "ES"},
    {"Italiano", "Lingua", "IT"},
    {"中文", "语言", "ZH"},
    {"Čeština", "Jazyk", "CS"},
    {"Svenska", "Språk", "SV"},
    {"Русский", "Язык", "RU"},
    {"Slovenčina", "Jazyk", "SK"},
    {"Lietuvių", "Kalba", "LT"},
    {"العربية", "اللغة", "AR", true},
}};

namespace {

constexpr int CHINESE = 8, ARABIC = 14;

// The fonts of the interface, which hold Latin, Greek and Cyrillic letters only. Brand marks and emoji aren't here.
const std::set<std::string> LATIN_FONTS = {
    "fonts/black.ttf",
    "fonts/exbold.ttf",
    "fonts/semi.ttf",
    "fonts/semiitalic.ttf",
    "fonts/reg.ttf",
    "fonts/med.ttf",
    "fonts/ybold.ttf",
    "fonts/ymed.ttf",
    "fonts/yt.ttf",
    "fonts/Inter-Regular.ttf",
    "fonts/Inter-Medium.ttf",
    "fonts/Inter-SemiBold.ttf",
    "fonts/Inter-Bold.ttf",
    "fonts/InterDisplay-Bold.ttf",
    "fonts/Inter/static/Inter_18pt-Light.ttf",
    "fonts/Inter/static/Inter_18pt-Regular.ttf",
    "fonts/Inter/static/Inter_18pt-Medium.ttf",
    "fonts/Inter/static/Inter_18pt-SemiBold.ttf",
    "fonts/Inter/static/Inter_18pt-Bold.ttf",
    "fonts/Inter/static/Inter_18pt-ExtraBold.ttf",
    "fonts/Inter/static/Inter_18pt-Black.ttf",
    "fonts/helvetica-255/Helvetica.ttf",
    "fonts/helvetica-255/Helvetica-Bold.ttf",
    "fonts/helvetica-255/helvetica-light-587ebe5a59211.ttf",
};

int current(int number) {
    if (number == 0) number = globals.L;
    return number >= 1 && number <= LANGUAGE_COUNT ? number : ENGLISH;
}

std::array<std::unique_ptr<Dictionary>, LANGUAGE_COUNT + 1> dictionaries;

Dictionary& dictionary(int number) {
    std::unique_ptr<Dictionary>& dictionary = dictionaries[size_t(number)];
    if (!dictionary) {
        const char* code = LANGUAGES[size_t(number - 1)].code;
        dictionary = std::make_unique<Dictionary>(
            engine::files::read("resources:i18n/" + engine::utf8::lower(code) + ".po").value_or(""), code);
    }
    return *dictionary;
}

// Gathers what has no translation, in the form in which the translators' files need it.
class Collector {
public:
    Collector() {
        const char* wish = std::getenv("MISSING_TEXTS");
        std::string text = wish ? wish : "";
        for (size_t i = 1; i < LANGUAGE_COUNT; i++)
            if (text.starts_with(std::string(LANGUAGES[i].code) + ":")) {
                number = int(i) + 1;
                file = text.substr(3);
            }
    }
    ~Collector() {
        if (missing.empty() || file.empty()) return;
        if (FILE* out = std::fopen(file.c_str(), "a")) {
            for (const auto& [table, text] : missing) {
                if (!table.empty()) std::fprintf(out, "msgctxt %s\n", quotePo(table).c_str());
                std::fprintf(out, "msgid %s\nmsgstr \"\"\n\n", quotePo(text).c_str());
            }
            std::fclose(out);
        }
    }
    void look(const std::string& text) {
        if (number == 0 || dictionary(number).knows(text)) return;
        for (std::string_view part : parts(text)) {
            size_t from = std::min(part.find_first_not_of(' '), part.size());
            std::string inside(part.substr(from, part.find_last_not_of(' ') + 1 - from));
            if (std::string pattern = Template(inside).text;
                !known(pattern) && !dictionary(number).knows(inside) && !isName(inside))
                missing.emplace("", pattern);
        }
    }
    void look(const Text& text, const std::string& result) {
        if (number == 0) return;
        for (const char* count : {"1", "2", "5"}) // will be drawn too, in any of its forms
            features.insert(Template(counted(fillNumbers(result, std::vector<std::string>(9, count)),
                                             LANGUAGES[size_t(number - 1)].code))
                                .text);
        const Dictionary& words = dictionary(number);
        if (!words.keyed(text.table, text.english) && !words.keyed(text.table, Template(text.english).text))
            missing.emplace(text.table, text.english);
    }

    int number = 0;                                        // of the language; none without
    std::set<std::pair<std::string, std::string>> missing; // table and text

private:
    // Whether there are no words in it but those of the features' own texts.
    bool known(std::string text) const {
        for (const std::string& each : features)
            for (size_t at; !each.empty() && (at = text.find(each)) != std::string::npos;)
                text.erase(at, each.size());
        return engine::utf8::upper(text) == engine::utf8::lower(text);
    }
    struct Longer {
        bool operator()(const std::string& a, const std::string& b) const {
            return a.size() != b.size() ? a.size() > b.size() : a < b;
        }
    };

    std::string file;
    std::set<std::string, Longer> features;
};

Collector& collector() {
    static Collector collector;
    return collector;
}

} // namespace

const Language& language(int number) { return LANGUAGES[size_t(current(number) - 1)]; }

std::string flagImage(int number) { return "images/flag/" + engine::utf8::lower(language(number).code) + ".png"; }

bool isRTL(int number) { return language(number).rightToLeft; }

std::string font(const std::string& name, int number) {
    number = current(number);
    if ((number != CHINESE && number != ARABIC) || !LATIN_FONTS.contains(name)) return name;
    return number == CHINESE ? "fonts/NotoSansSC-Subset.ttf" : "fonts/DejaVuSans.ttf";
}

static int inEnglish = 0; // how many ask for it

InEnglish::InEnglish() : language(globals.L) {
    inEnglish++;
    globals.L = ENGLISH;
}
InEnglish::~InEnglish() {
    inEnglish--;
    globals.L = language;
}

std::string tr(const std::string& text, int number) {
    if (text.ends_with(SETTLED)) {
        std::string told = text.substr(0, text.size() - SETTLED.size());
        return current(number) == ARABIC ? arabic::settled(told) : told;
    }
    if (inEnglish == 0) collector().look(text);
    number = current(number);
    return number == ENGLISH || text.empty() ? text : dictionary(number).translate(text);
}

std::string named(const std::string& name) {
    int number = current(0);
    return number != ENGLISH && dictionary(number).translate(name) != name ? name + std::string(SETTLED) : name;
}

std::string fill(const std::string& text, const std::vector<Value>& values) {
    std::vector<std::string> texts;
    for (const Value& value : values) texts.push_back(value.text);
    std::string result = fillNumbers(text, texts, language().code == std::string_view("FR"));
    if (text.find('{') != std::string::npos) result = counted(result, language().code);
    return current(0) == CHINESE ? chinese(result) : result;
}

Value::Value(const Text& text) : text(text) {}

// "Last 12 weeks" may be kept as "Last # weeks". Its open places get numbers, so that they can change their order.
static std::string withItsNumbers(const Text& text, int language) {
    Template t(text.english);
    const std::string* found = dictionary(language).keyed(text.table, t.text);
    if (!found) return text.english;
    char places = 0;
    for (std::string& number : t.numbers)
        if (number == "#") number = std::string("\xE2\x91") + char(0xA0 + places++); // "①" and on
    return counted(fillNumbers(*found, t.numbers), LANGUAGES[size_t(language) - 1].code);
}

std::string Text::in(int language) const {
    int number = current(language);
    const std::string* translated = number == ENGLISH ? nullptr : dictionary(number).keyed(table, english);
    // Else the words that all features share: as a part of a sentence they'd stay English.
    if (!translated && number != ENGLISH) translated = dictionary(number).find(english);
    std::string result = translated ? *translated : number == ENGLISH ? english : withItsNumbers(*this, number);
    if (translated && dictionary(number).changes(result)) result += SETTLED;
    collector().look(*this, result);
    return result;
}

void collectMissing(int number) {
    collector().number = number;
    collector().missing.clear();
}

std::vector<std::string> missing() {
    std::vector<std::string> texts;
    for (const auto& [table, text] : collector().missing) texts.push_back(text);
    return texts;
}

void setDictionary(int number, const std::string& po) {
    std::unique_ptr<Dictionary>& words = dictionaries.at(size_t(number));
    words.reset(); // the next text reads the language's own
    if (!po.empty()) words = std::make_unique<Dictionary>(po, LANGUAGES.at(size_t(number - 1)).code);
}

} // namespace game::i18n
