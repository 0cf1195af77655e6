/*
 * Maps names such as "caches:a.png" to places below a few known folders and does the game's file
 * work there. split finds the folder, place refuses names that would lead out of it, and writable
 * also refuses the folders that are only read. Writing goes through replace, so a reader meets the
 * old contents or the new. After a successful write, rename or removal the listeners get the full
 * path. Most failures come back as false or an empty optional; path and setFolder can throw.
 */
#include "engine/base/files.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <map>
#include <stdexcept>
#include <unistd.h>

namespace engine::files {

namespace fs = std::filesystem;

namespace {

// Until the engine or a test has said where they are, nothing of the player's is touched, and nothing is kept.
struct Nowhere {
    // The process number keeps programs that run at the same time apart.
    const fs::path path = fs::temp_directory_path() / ("game-" + std::to_string(getpid()));
    ~Nowhere() {
        std::error_code error;
        // With an error code a failed removal doesn't throw out of the destructor.
        fs::remove_all(path, error);
    }
} const nowhere;
const fs::path BESIDE_PROGRAM = fs::canonical("/proc/self/exe").parent_path();
// Has to stand below nowhere and BESIDE_PROGRAM, since a file's globals are initialized in their
// order and these paths are built from both.
std::map<std::string, fs::path> folders = {{"resources", BESIDE_PROGRAM / "resources"},
                                           {"documents", nowhere.path / "documents"},
                                           {"caches", nowhere.path / "caches"},
                                           {"temporary", nowhere.path},
                                           {"pictures", nowhere.path / "pictures"}};
std::vector<std::function<void(const std::string&)>> listeners;

bool readOnly(const std::string& folder) { return folder == "resources" || folder == "pictures"; }

void changed(const fs::path& path) {
    for (size_t i = 0; i < listeners.size(); i++) listeners[i](path.string());
}

// The folder's name and what follows it; a name without a folder lies in the documents.
std::pair<std::string, std::string> split(const std::string& name) {
    size_t colon = name.find(':');
    // Only a known folder counts as one: "caches:a/b.png" becomes caches and a/b.png, but
    // "12:30.txt" stays whole and lies in the documents.
    if (colon != std::string::npos && folders.contains(name.substr(0, colon)))
        return {name.substr(0, colon), name.substr(colon + 1)};
    return {"documents", name};
}

std::optional<fs::path> place(const std::string& name) {
    auto [folder, rest] = split(name);
    fs::path inside(rest);
    // Joining an absolute path would replace the folder altogether, and the system's calls would
    // end the name at a zero byte.
    if (inside.is_absolute() || rest.find('\0') != std::string::npos) return std::nullopt;
    // Whole parts are compared, so "a/../b" is refused while "a..b" is a valid name.
    for (const fs::path& part : inside)
        if (part == "..") return std::nullopt;
    return folders.at(folder) / inside;
}

std::optional<fs::path> writable(const std::string& name) {
    return readOnly(split(name).first) ? std::nullopt : place(name);
}

// Written beside the old file, brought to the disk and renamed over it: whatever happens, one of the two is whole.
bool replace(const fs::path& path, const std::string& contents) {
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    fs::path beside = path.string() + ".new";
    // Truncating gets rid of what an interrupted attempt left. The mode lets only the owner read
    // and write, and the renamed file keeps it.
    int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    size_t written = 0;
    while (written < contents.size()) {
        // One call may take only a part of the bytes, so the loop goes on behind those already
        // written; a signal in between just means another try.
        ssize_t count = ::write(file, contents.data() + written, contents.size() - written);
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) break;
        written += size_t(count);
    }
    // The contents must be on the disk before the rename, or a loss of power could leave the new
    // name with incomplete data.
    bool whole = written == contents.size() && fsync(file) == 0;
    // close stands first so that the file is closed even when the writing failed.
    whole = close(file) == 0 && whole;
    if (whole) fs::rename(beside, path, error);
    if (whole && !error) return true;
    fs::remove(beside, error);
    return false;
}

} // namespace

// The folder must be one of those in the map, otherwise at throws. Folders that are only read
// aren't created.
void setFolder(const std::string& folder, const std::string& path) {
    std::error_code error;
    if (!readOnly(folder)) fs::create_directories(path, error);
    folders.at(folder) = path;
}

std::optional<std::string> read(const std::string& name) {
    std::optional<fs::path> from = place(name);
    std::error_code error;
    if (!from || !fs::is_regular_file(*from, error)) return std::nullopt;
    std::ifstream file(*from, std::ios::binary);
    std::string contents(size_t(fs::file_size(*from, error)), '\0');
    // An empty file gives an empty text, not nullopt. One that shrank since its size was asked
    // gives nullopt, because the read comes up short.
    if (!file || error || !file.read(contents.data(), std::streamsize(contents.size()))) return std::nullopt;
    return contents;
}

bool write(const std::string& name, const std::string& contents) {
    std::optional<fs::path> to = writable(name);
    if (!to || !replace(*to, contents)) return false;
    changed(*to);
    return true;
}

bool exists(const std::string& name) {
    std::optional<fs::path> there = place(name);
    std::error_code error;
    // A disk that doesn't answer may have it: what is taken for missing is written anew.
    return there && fs::status(*there, error).type() != fs::file_type::not_found;
}

bool copy(const std::string& from, const std::string& to) {
    std::optional<std::string> contents = read(from);
    return contents && write(to, *contents);
}

// Both ends must be writable, as the source disappears. A file already at the target is replaced.
bool rename(const std::string& from, const std::string& to) {
    std::optional<fs::path> source = writable(from), target = writable(to);
    if (!source || !target) return false;
    std::error_code error;
    fs::create_directories(target->parent_path(), error);
    fs::rename(*source, *target, error);
    if (error) return false;
    if (int folder = open(target->parent_path().c_str(), O_RDONLY | O_CLOEXEC); folder >= 0) {
        fsync(folder); // so that a loss of power doesn't bring the old name back
        close(folder);
    }
    changed(*source);
    changed(*target);
    return true;
}

bool remove(const std::string& name) {
    std::optional<fs::path> there = writable(name);
    // Names such as "caches:" or "caches:." mean the folder itself, and remove_all would take
    // everything in it.
    fs::path inside = fs::path(split(name).second).lexically_normal();
    if (!there || inside.empty() || inside == ".") return false; // the folders themselves stay
    std::error_code error;
    // A count of 0 means that nothing was there, so no change is reported.
    if (fs::remove_all(*there, error) == 0 || error) return false;
    changed(*there);
    return true;
}

std::vector<Entry> list(const std::string& folder) {
    std::vector<Entry> found;
    std::optional<fs::path> there = place(folder);
    std::error_code error;
    if (!there) return found;
    // A folder that is missing or can't be opened sets the error and gives an empty list.
    for (fs::directory_iterator file(*there, error), end; !error && file != end; file.increment(error)) {
        std::error_code gone; // between the listing and the question
        bool isFolder = file->is_directory(gone);
        // A size that can't be told comes out as -1.
        found.push_back(
            {file->path().filename().string(), isFolder, isFolder ? 0 : int64_t(file->file_size(gone))});
    }
    // The system lists in no particular order.
    std::sort(found.begin(), found.end(), [](const Entry& a, const Entry& b) { return a.name < b.name; });
    return found;
}

// For code that opens the file itself. The file needn't exist; what is written this way bypasses
// replace and the listeners.
std::string path(const std::string& name) {
    std::optional<fs::path> there = place(name);
    if (!there) throw std::invalid_argument("not a file of the game: " + name);
    return there->string();
}

std::optional<std::string> find(const std::string& name) {
    std::error_code error;
    // The two differ when the name brought its folder along, and then only that folder is asked.
    if (split(name).second != name) return exists(name) ? std::optional(path(name)) : std::nullopt;
    // The first match wins, so a file in the documents or caches hides a shipped one of the same
    // name.
    for (const char* folder : {"documents:", "caches:", "resources:"})
        if (std::optional<fs::path> there = place(folder + name); there && fs::is_regular_file(*there, error))
            return there->string();
    return std::nullopt;
}

void onChange(std::function<void(const std::string& path)> listener) { listeners.push_back(std::move(listener)); }

} // namespace engine::files
