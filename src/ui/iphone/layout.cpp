/*
 * Turns the arrangement of apps into text and back, moves single apps, and repairs an arrangement
 * so that it fits the rules. Reading checks only the shape of the text, so a parsed layout has to
 * pass through normalize before its keys and sizes can be relied on. The same goes after a move,
 * which may leave a page with more apps than it holds. Places count from 1, while the vectors
 * beneath count from 0.
 */
#include "ui/iphone/layout.h"

#include <algorithm>
#include <utility>

namespace game::ui::iphone {

namespace {

// Empty pieces are kept, and there is always at least one: "a//b" gives three, an empty text one.
// That is how an empty page keeps its place between others.
std::vector<std::string> cut(const std::string& text, char at) {
    std::vector<std::string> pieces;
    size_t from = 0;
    for (size_t to; (to = text.find(at, from)) != std::string::npos; from = to + 1)
        pieces.push_back(text.substr(from, to - from));
    pieces.push_back(text.substr(from));
    return pieces;
}

Keys keys(const std::string& text) {
    Keys found = cut(text, ',');
    std::erase(found, "");
    return found;
}

std::string join(const std::vector<std::string>& pieces, char with) {
    std::string text;
    for (size_t i = 0; i < pieces.size(); i++) text += (i > 0 ? std::string(1, with) : "") + pieces[i];
    return text;
}

} // namespace

// "1|a,b/|c" gives a page with a and b, an empty page, and a dock with c.
std::optional<HomeLayout> parseLayout(const std::string& text) {
    std::vector<std::string> fields = cut(text, '|');
    if (fields.size() != 3 || fields[0] != "1") return {};
    HomeLayout layout;
    for (const std::string& page : cut(fields[1], '/')) layout.pages.push_back(keys(page));
    layout.dock = keys(fields[2]);
    return layout;
}

// A key must not contain a comma, slash or bar, since it would be split there when read back.
std::string layoutText(const HomeLayout& layout) {
    std::vector<std::string> pages;
    for (const Keys& page : layout.pages) pages.push_back(join(page, ','));
    return "1|" + join(pages, '/') + "|" + join(layout.dock, ',');
}

HomeLayout::Place HomeLayout::whereIs(const std::string& key) const {
    auto indexIn = [&](const Keys& keys) {
        auto found = std::find(keys.begin(), keys.end(), key);
        return found == keys.end() ? 0 : int(found - keys.begin()) + 1;
    };
    for (size_t page = 0; page < pages.size(); page++)
        if (int index = indexIn(pages[page])) return {int(page) + 1, index};
    return {0, indexIn(dock)};
}

bool HomeLayout::moveApp(const std::string& key, const Place& target) {
    Place from = whereIs(key);
    if (from.index == 0) return false;
    // Done before the references are taken, because growing the vector may move its pages.
    if (target.page > 0 && pages.size() < size_t(target.page)) pages.resize(size_t(target.page));
    Keys& source = from.page > 0 ? pages[size_t(from.page) - 1] : dock;
    Keys& goal = target.page > 0 ? pages[size_t(target.page) - 1] : dock;
    if (target.page == 0 && from.page > 0 && dock.size() >= DOCK_CAPACITY) {
        size_t index = size_t(std::clamp(target.index, 1, int(DOCK_CAPACITY)));
        std::swap(source[size_t(from.index) - 1], dock[index - 1]);
        return true;
    }
    // Taken out before it is put in, so the target counts places without the app: in a, b, c,
    // moving a to 3 gives b, c, a. The key must not refer to a string inside these lists, as
    // erasing shifts them.
    source.erase(source.begin() + from.index - 1);
    goal.insert(goal.begin() + std::clamp(target.index, 1, int(goal.size()) + 1) - 1, key);
    return true;
}

void normalize(HomeLayout& layout, const LayoutRules& rules) {
    std::vector<Keys>& pages = layout.pages;
    std::set<std::string> placed;
    // The first occurrence wins, with the pages read before the dock.
    auto keep = [&](Keys& keys) {
        std::erase_if(
            keys, [&](const std::string& key) { return !rules.apps.contains(key) || !placed.insert(key).second; });
    };
    for (Keys& page : pages) keep(page);
    keep(layout.dock);

    // Asking also marks the app as placed, so a yes is given once and must be followed by placing
    // it.
    auto missing = [&](const std::string& key) { return rules.apps.contains(key) && placed.insert(key).second; };
    if (pages.empty()) pages.emplace_back();
    for (size_t page = 0; page < rules.standard.pages.size(); page++)
        for (const std::string& key : rules.standard.pages[page])
            if (missing(key)) pages[std::min(page, pages.size() - 1)].push_back(key);
    for (const std::string& key : rules.standard.dock)
        if (missing(key)) (layout.dock.size() < DOCK_CAPACITY ? layout.dock : pages[0]).push_back(key);
    for (; layout.dock.size() > DOCK_CAPACITY; layout.dock.pop_back()) pages.back().push_back(layout.dock.back());

    // What has no room on a page opens the next one.
    for (int page = 1; page <= int(pages.size()) && page < rules.maxPages; page++)
        while (int(pages[size_t(page) - 1].size()) > rules.capacity(page)) {
            // The new page comes before the reference, which growing the vector could invalidate.
            // Last apps go to the front of the next page one by one, so 17 and 18 arrive there
            // still in that order.
            if (size_t(page) == pages.size()) pages.emplace_back();
            Keys& from = pages[size_t(page) - 1];
            pages[size_t(page)].insert(pages[size_t(page)].begin(), from.back());
            from.pop_back();
        }

    // Running backwards, an erased page shifts only those already looked at. The first page is
    // never removed.
    for (size_t page = pages.size(); page >= 2; page--) {
        bool spare = rules.sparePage && page == pages.size();
        if (pages[page - 1].empty() && !rules.fixedPages.contains(int(page)) && !spare)
            pages.erase(pages.begin() + long(page) - 1);
    }
    while (int(pages.size()) < rules.minPages) pages.emplace_back();
}

} // namespace game::ui::iphone
