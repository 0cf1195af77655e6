// Whole files, by name, in the four folders that the game has. A plain name lies in the documents; others name
// their folder:
//
//     files::write("hints.txt", "home\n");
//     if (std::optional<std::string> text = files::read("resources:credits.txt")) ...
//     files::copy("resources:nophoto.jpg", "ig3.jpg");
//
// A name may hold folders ("images/a.png") but can't leave its own: "..", "/etc" and the like are refused, which
// means that such a file never exists and can't be written.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine::files {

// "documents", "caches" or "temporary", made when it is missing; "resources" or "pictures" (the user's own), which
// are read only. The engine sets them at the start, tests set their own.
void setFolder(const std::string& folder, const std::string& path);

std::optional<std::string> read(const std::string& name);         // nothing when it is missing
bool write(const std::string& name, const std::string& contents); // all or nothing; false when the disk refuses
bool exists(const std::string& name);
bool copy(const std::string& from, const std::string& to);
bool rename(const std::string& from, const std::string& to);
bool remove(const std::string& name); // a file, or a folder with all it holds; false when there was none

struct Entry {
    std::string name;
    bool folder = false;
    int64_t size = 0; // bytes
};
std::vector<Entry> list(const std::string& folder); // "documents:", "caches:avatars"; by name

// Where a file lies on the disk, for libraries that open it themselves. Throws std::invalid_argument for a refused
// name.
std::string path(const std::string& name);
// The same for a picture or sound that may lie in the documents, the caches or the resources: the first that has
// it, or only the folder that the name begins with. Nothing when it is missing.
std::optional<std::string> find(const std::string& name);

// Called with the path of every file that was written, replaced, renamed or removed, so that caches drop what they
// hold.
void onChange(std::function<void(const std::string& path)> listener);

} // namespace engine::files
