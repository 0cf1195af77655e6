// The plays of the best tracks of each title that went cold: a search shows no others. So an old track may go once
// enough tracks of its title have more. Tracks with few plays go anyway and aren't counted.
//
//     if (best.outshine(track.title, track.plays)) ...
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::vudevodoro {

class Titles {
public:
    static constexpr size_t FOUND = 12; // tracks of a search

    void add(int64_t track, const std::string& title, double plays); // in the order in which they go cold
    bool outshine(const std::string& title, double plays) const;

    static Titles read(db::Connection&, int who);
    void write(db::Connection&, int who) const; // now and then: what went cold since is read from its rows
    static void ensure(db::Connection&);

private:
    std::map<std::string, std::vector<double>> best; // the most first
    int64_t next = 0;                                // the first track that isn't counted yet
};

} // namespace game::vudevodoro
