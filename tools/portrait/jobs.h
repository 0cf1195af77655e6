// All that is to be painted, as independent jobs.
#pragma once

#include "portrait/parts.h"

namespace portrait {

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
