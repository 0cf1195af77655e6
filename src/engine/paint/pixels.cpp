#include "engine/paint/pixels.h"

#include <cstdlib>
#include <new>
#ifdef __linux__
#include <sys/mman.h>
#endif

namespace engine {

namespace {
constexpr size_t LARGE_PAGE = 2 << 20, LARGE = 1 << 20;
}

void* pictureMemory(size_t bytes) {
    if (bytes < LARGE) return ::operator new(bytes);
    size_t rest = bytes % LARGE_PAGE;
    if (rest > LARGE_PAGE * 5 / 8) bytes += LARGE_PAGE - rest; // what nearly fills a large page gets a whole one
    void* memory = nullptr;
    if (posix_memalign(&memory, LARGE_PAGE, bytes) != 0) throw std::bad_alloc();
#ifdef __linux__
    madvise(memory, bytes, MADV_HUGEPAGE);
#endif
    return memory;
}

void freePictureMemory(void* memory, size_t bytes) {
    if (bytes < LARGE)
        ::operator delete(memory);
    else
        std::free(memory);
}

} // namespace engine
