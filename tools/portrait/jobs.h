// All that is to be painted, as independent jobs.
#pragma once

#include "portrait/parts.h"

#include <functional>
#include <set>

namespace portrait {

// A square of the canvas: its middle and its side.
struct Window {
    double x, y, side;
};
// The close-ups that the look editors show. For these the pictures are also cut small, since a page of hairstyles
// would otherwise unpack hundreds of whole canvases.
struct CloseUp {
    std::string name;
    Window window;
    int pixels;
    std::set<std::string> kinds; // which parts appear in it
};
extern const std::vector<CloseUp> CLOSE_UPS;

struct Job {
    std::string kind; // "hair", "eyes", "cloth" ...
    std::string number;
    std::string title;
    std::function<Pictures()> paint;
};

// Reads all descriptions below the folder.
std::vector<Job> readJobs(const std::string& folder);
// On all cores; `done` is called from several threads.
void paintAll(const std::vector<Job>& jobs, const std::function<void(Pictures)>& done);
int sheet(const std::vector<Job>& jobs, const std::vector<std::string>& what); // see sheet.cpp

} // namespace portrait
