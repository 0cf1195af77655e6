// Rows in the order of their keys, asked for one after the other: mostly the next one is meant.
//
//     InOrder genres(rows, &Genre::song);
//     for (const Song& song : songs)
//         if (auto genre = genres.find(song.id)) ...
#pragma once

#include <algorithm>
#include <functional>

namespace game {

template <class Rows, class Key>
class InOrder {
public:
    InOrder(Rows& rows, Key key) : rows(rows), key(std::move(key)) {}
    auto find(const auto& wanted) -> decltype(std::declval<Rows&>().data()) {
        auto meant = [&] { return next < rows.size() && std::invoke(key, rows[next]) == wanted; };
        if (!meant()) next = size_t(std::ranges::lower_bound(rows, wanted, {}, key) - rows.begin());
        return meant() ? &rows[next++] : nullptr;
    }

private:
    Rows& rows;
    Key key;
    size_t next = 0;
};

} // namespace game
