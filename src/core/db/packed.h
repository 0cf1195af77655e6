// Figures of a thousand songs that all change every week stand in one value of the save: a row for each would take
// most of the week's time.
//
//     struct Heard { int64_t song, streams; };
//     db.exec("INSERT INTO heard VALUES (?, CAST(? AS BLOB))", who, db::pack(songs));
//     std::vector<Heard> songs = db::unpack<Heard>(db.value<std::string>("SELECT songs FROM heard WHERE who = ?",
//     who));
#pragma once

#include <bit>
#include <cstring>
#include <string>
#include <type_traits>
#include <vector>

namespace game::db {

static_assert(std::endian::native == std::endian::little, "a save is opened on other machines, too");

template <class Row>
std::string pack(const std::vector<Row>& rows) {
    static_assert(std::is_trivially_copyable_v<Row> && std::has_unique_object_representations_v<Row>,
                  "whole numbers without gaps between them");
    return std::string(reinterpret_cast<const char*>(rows.data()), rows.size() * sizeof(Row));
}

template <class Row>
std::vector<Row> unpack(const std::string& value) {
    std::vector<Row> rows(value.size() / sizeof(Row));
    if (!rows.empty()) std::memcpy(rows.data(), value.data(), rows.size() * sizeof(Row));
    return rows;
}

} // namespace game::db
