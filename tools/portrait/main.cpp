// Paints the parts that people are put together from.
//
//     portrait paint DESCRIPTIONS FOLDER        every part into FOLDER
//     portrait sheet DESCRIPTIONS KIND FILE     people made of them, to look at: see sheet.cpp
//     portrait twins DESCRIPTIONS               outfits that share too much
#include "portrait/jobs.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <stdexcept>
#include <thread>

namespace portrait {

// The kinds must match the text before the slash in picture names. A kind may stand in several
// rows: each jewel is cut three times. The extern declaration in jobs.h is what makes this
// constant visible to other sources.
const std::vector<CloseUp> CLOSE_UPS = {
    {"head", {352, 474, 500}, 208, {"hair", "body", "eyes", "nose", "lips", "eyebrows"}},
    {"brows", {349, 507, 270}, 240, {"eyebrows", "body", "eyes", "nose", "lips"}},
    {"beard", {349, 606, 330}, 240, {"beard", "body", "eyes", "nose", "lips"}},
    {"eyes", {349, 535, 240}, 240, {"eyes", "body", "eyebrows", "nose"}},
    {"nose", {349, 566, 190}, 240, {"nose", "body", "eyes", "eyebrows", "lips"}},
    {"mouth", {349, 628, 220}, 240, {"lips", "body", "nose"}},
    {"outfit", {349, 870, 450}, 300, {"cloth", "body"}},
    {"chest", {350, 860, 440}, 220, {"chest", "body"}},
    {"jewelry", {350, 813, 260}, 300, {"jew", "body"}},
    {"jewelFace", {349, 564, 300}, 300, {"jew", "body", "eyes", "eyebrows", "nose", "lips"}},
    {"jewelClose", {349, 615, 150}, 300, {"jew", "body", "nose", "lips"}},
};

namespace {

std::vector<Entry> readFolder(const std::string& folder) {
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(folder)) files.push_back(file.path());
    // A directory is listed in no particular order; sorting keeps the order of the jobs the same
    // on each run and machine.
    std::sort(files.begin(), files.end());
    std::vector<Entry> all;
    for (const std::string& file : files)
        for (Entry& entry : paint::readDescription(file)) all.push_back(std::move(entry));
    return all;
}

// A kind may be one file or a folder of files: "hair" is read from the folder hair if there is
// one, otherwise from hair.txt.
std::vector<Entry> readKind(const std::string& folder, const std::string& name) {
    std::string path = folder + "/" + name;
    return std::filesystem::is_directory(path) ? readFolder(path) : paint::readDescription(path + ".txt");
}

// The game may ask for any of these; a missing one would be a hole in somebody's face.
void checkNumbers(const std::vector<Job>& jobs) {
    // Keys are kind and number with a space between, such as "cloth 12". The first one that is
    // missing throws; numbers beyond those listed here are allowed.
    std::set<std::string> there;
    for (const Job& job : jobs) there.insert(job.kind + " " + job.number);
    auto need = [&](const std::string& name) {
        if (!there.count(name)) throw std::runtime_error("nothing describes " + name);
    };
    const std::pair<const char*, int> LAST[] = {{"hair", 68}, {"eyes", 15},  {"eyebrows", 11}, {"nose", 10},
                                                {"lips", 20}, {"beard", 15}, {"cloth", 110},   {"jew", 34}};
    for (const auto& [kind, last] : LAST)
        for (int n = 1; n <= last; n++)
            if (kind != std::string("hair") || n != 32) need(kind + std::string(" ") + std::to_string(n));
    for (const char* name : {"cloth 0", "cloth jail1", "cloth jail2", "cloth mma1", "cloth mma2"}) need(name);
    // Two digits as readJobs composes them: 1 for broad or 2 for the others, then the number in
    // the description.
    for (int chest : {11, 12, 13, 14, 21, 22, 23, 24}) need("chest " + std::to_string(chest));
}

} // namespace

std::vector<Job> readJobs(const std::string& folder) {
    // The jobs run after this function has returned, so they share ownership of the figure and the
    // cuts instead of referring to locals.
    auto figure = std::make_shared<const Figure>(folder + "/figure.txt");
    auto cuts = std::make_shared<const std::vector<Entry>>(paint::readDescription(folder + "/cuts.txt"));
    std::vector<Job> jobs;
    jobs.push_back({"body", "", "bodies", [figure] { return paintBodies(*figure); }});
    jobs.push_back({"body", "head", "heads", [figure] { return paintHeads(*figure); }});
    auto add = [&](const std::string& file, const std::string& kind, const std::string& entryName,
                   const std::function<Pictures(const Entry&)>& paint) {
        // Numbers are compared as text and only within one call, so hair 5 and eyes 5 can both
        // exist.
        std::map<std::string, int> seen;
        for (Entry& entry : readKind(folder, file)) {
            if (entry.name != entryName) entry.fail("expected \"" + entryName + "\", not \"" + entry.name + "\"");
            if (entry.words.size() < 2) entry.fail("a style needs a number and a name");
            std::string number = entry.words[0];
            if (kind == "chest") number = (entry.has("broad") ? "1" : "2") + number;
            if (!seen.emplace(number, entry.line).second) entry.fail(kind + " " + number + " exists twice");
            // All checks that use the entry come before this line, which empties it. The pointer
            // is shared because std::function must be able to copy what it holds.
            auto own = std::make_shared<const Entry>(std::move(entry));
            // The painter is captured by value: the parameter refers to a temporary that is gone
            // before the job runs.
            jobs.push_back({kind, number, own->words[1], [own, paint] {
                                // Asking for the number and the name marks them as read. Otherwise
                                // expectAllRead would complain about them, as the painters have no
                                // need to ask for both.
                                for (size_t i = 0; i < 2; i++) own->has(own->words[i]);
                                Pictures out = paint(*own);
                                own->expectAllRead();
                                return out;
                            }});
        }
    };
    add("hair", "hair", "hair", [figure](const Entry& style) { return paintHair(*figure, style); });
    add("clothes", "cloth", "outfit",
        [figure, cuts](const Entry& style) { return paintOutfit(*figure, style, *cuts); });
    add("beards", "beard", "beard", [figure](const Entry& style) { return paintBeard(*figure, style); });
    add("jewels", "jew", "jewel", [figure](const Entry& style) { return paintJewel(*figure, style); });
    add("chests", "chest", "chest", paintChest);
    add("eyes", "eyes", "eyes", paintEyes);
    add("brows", "eyebrows", "brows", paintBrows);
    add("noses", "nose", "nose", paintNose);
    add("lips", "lips", "lips", paintLips);
    checkNumbers(jobs);
    return jobs;
}

// Each thread takes the next index until none is left, so a slow picture does not hold up the
// others. The first exception is kept and thrown again in the calling thread.
void paintAll(const std::vector<Job>& jobs, const std::function<void(Pictures)>& done) {
    std::atomic<size_t> next{0};
    std::exception_ptr failure;
    std::mutex guard;
    auto work = [&] {
        try {
            // The increment is atomic, so no two threads get the same job.
            for (size_t i; (i = next++) < jobs.size();) done(jobs[i].paint());
        } catch (...) {
            std::lock_guard lock(guard);
            if (!failure) failure = std::current_exception();
            // Stops the other threads from taking new jobs; those already being painted still
            // finish.
            next = jobs.size();
        }
    };
    std::vector<std::thread> threads;
    // Counts from 1 because the calling thread works too: 8 cores give 7 extra threads. The core
    // count may be reported as 0, and then the caller does everything alone.
    for (unsigned i = 1; i < std::max(1u, std::thread::hardware_concurrency()); i++) threads.emplace_back(work);
    work();
    // Joining has to come before the rethrow: the threads use the locals of this function, and
    // destroying a thread that is not joined ends the program.
    for (std::thread& thread : threads) thread.join();
    if (failure) std::rethrow_exception(failure);
}

namespace {

void saveCloseUp(const Picture& picture, const CloseUp& closeUp, const std::string& file) {
    // Pixels per canvas unit: 208 / 500 = .416 for "head".
    double k = closeUp.pixels / closeUp.window.side;
    Layer small(closeUp.pixels, closeUp.pixels);
    cairo_t* c = small.cairo();
    cairo_scale(c, k, k);
    // The offset is in canvas units because the scale is already set. It brings the middle of the
    // window to the middle of the small picture: for "head" it is -102, -224, so the point 352,
    // 474 lands on 250, 250, which is pixel 104 of 208.
    cairo_set_source_surface(c, picture.layer.surface(), closeUp.window.side / 2 - closeUp.window.x,
                             closeUp.window.side / 2 - closeUp.window.y);
    // The filter belongs to the current source, so it can only be set after the source.
    cairo_pattern_set_filter(cairo_get_source(c), CAIRO_FILTER_GOOD);
    cairo_paint(c);
    small.saveTrimmed(file);
}

void paintFolder(const std::vector<Job>& jobs, const std::string& folder) {
    // All folders are made before the threads start, so the callback below only has to write
    // files.
    for (const Job& job : jobs) {
        std::filesystem::create_directories(folder + "/" + job.kind);
        for (const CloseUp& closeUp : CLOSE_UPS)
            if (closeUp.kinds.count(job.kind))
                std::filesystem::create_directories(folder + "/thumb/" + closeUp.name + "/" + job.kind);
    }
    // Atomic because the callback runs on several threads at once. Close-ups are not counted.
    std::atomic<int> count{0};
    paintAll(jobs, [&](Pictures pictures) {
        for (const Picture& picture : pictures) {
            std::string file = folder + "/" + picture.name + ".png";
            if (picture.whole)
                picture.layer.save(file);
            else
                picture.layer.saveTrimmed(file);
            // "body/head3C" gives "body".
            std::string kind = picture.name.substr(0, picture.name.find('/'));
            for (const CloseUp& closeUp : CLOSE_UPS)
                if (closeUp.kinds.count(kind) && !picture.whole)
                    saveCloseUp(picture, closeUp, folder + "/thumb/" + closeUp.name + "/" + picture.name + ".png");
            count++;
        }
    });
    std::printf("%d pictures of people\n", count.load());
}

} // namespace

// What makes an outfit: two that share more than one of these look like copies.
int twins(const std::string& folder) {
    const char* const TRAITS[] = {"sleeve", "collar", "front", "cloth"};
    std::vector<Entry> outfits = readKind(folder, "clothes");
    int found = 0;
    for (size_t i = 0; i < outfits.size(); i++)
        for (size_t j = i + 1; j < outfits.size(); j++) {
            std::string shared;
            int count = 0;
            for (const char* trait : TRAITS) {
                // The two defaults differ on purpose: a trait that neither outfit mentions must
                // not count as shared.
                std::string a = outfits[i].text(trait, "?"), b = outfits[j].text(trait, "??");
                // The count doubles as the test for the comma, which goes before each trait but
                // the first.
                if (a == b) shared += std::string(count++ ? ", " : "") + trait + "=" + a;
            }
            if (count < 2) continue;
            found++;
            std::printf("%s %s and %s %s: %s\n", outfits[i].words[0].c_str(), outfits[i].words[1].c_str(),
                        outfits[j].words[0].c_str(), outfits[j].words[1].c_str(), shared.c_str());
        }
    std::printf("%zu outfits, %d pairs that share too much\n", outfits.size(), found);
    // Becomes the exit status, so a script can tell that pairs were found.
    return found ? 1 : 0;
}

} // namespace portrait

int main(int count, char** words) {
    using namespace portrait;
    std::vector<std::string> arguments(words + 1, words + count);
    try {
        // Handled before readJobs, as it needs only the clothes and no complete set of parts.
        if (arguments.size() >= 2 && arguments[0] == "twins") return twins(arguments[1]);
        if (arguments.size() >= 3) {
            // Reads and checks all descriptions before anything is painted, so a missing number
            // stops the run before a file is written.
            std::vector<Job> jobs = readJobs(arguments[1]);
            if (arguments[0] == "paint") {
                paintFolder(jobs, arguments[2]);
                return 0;
            }
            if (arguments[0] == "sheet") return sheet(jobs, {arguments.begin() + 2, arguments.end()});
        }
        std::fprintf(stderr,
                     "portrait paint DESCRIPTIONS FOLDER | sheet DESCRIPTIONS KIND FILE | twins DESCRIPTIONS\n");
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    return 1;
}
