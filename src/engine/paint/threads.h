// A few threads that share work among them.
#pragma once

#include <cstddef>
#include <functional>

namespace engine {

// Calls `work` with 0 to count - 1, several at a time, and returns when all have ended.
void inParallel(size_t count, const std::function<void(size_t index)>& work);
void setThreads(int count); // 1: everything on the calling one; 0: as many as the machine likes, at most 4

} // namespace engine
