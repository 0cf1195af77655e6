// Figures of a thousand songs that all change every week stand in one value of the save: a row for each would take
// most of the week's time.
//
//     struct Heard { int64_t song, streams; };
//     db.exec("INSERT INTO heard (who, songs) VALUES (?, CAST(? AS BLOB))", who, db::pack(songs));
//     std::vector<Heard> songs = db::unpack<Heard>(db.value<std::string>("SELECT songs FROM heard WHERE who = ?",
//     who));
#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace game::db {

namespace packed {
void add(std::string& value, std::span<const int64_t> numbers);
void fill(std::string& value); // so that it mostly keeps its length from week to week
size_t count(std::string_view value);
void take(std::string_view& value, std::span<int64_t> numbers); // the next ones, which must be there

template <class Row>
using Numbers = std::array<int64_t, sizeof(Row) / sizeof(int64_t)>;
} // namespace packed

template <class Row>
std::string pack(const std::vector<Row>& rows) {
    static_assert(std::has_unique_object_representations_v<Row>, "nothing but whole numbers of 64 bits");
    std::string value;
    value.reserve(rows.size() * sizeof(Row) / 2);
    for (const Row& row : rows) packed::add(value, std::bit_cast<packed::Numbers<Row>>(row));
    packed::fill(value);
    return value;
}

template <class Row>
std::vector<Row> unpack(const std::string& value) {
    packed::Numbers<Row> one;
    std::vector<Row> rows;
    size_t count = packed::count(value) / one.size();
    rows.reserve(count);
    for (std::string_view left = value; count > 0; count--) {
        packed::take(left, one);
        rows.push_back(std::bit_cast<Row>(one));
    }
    return rows;
}

} // namespace game::db
