#include "engine/paint/pixels.h"

#include <cstdlib>
#include <new>
#ifdef __linux__
#include <sys/mman.h>
#endif
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {

namespace {
constexpr size_t LARGE_PAGE = 2 << 20, LARGE = 1 << 20;
}

// The C library learns to keep large blocks in its heap, which then has holes that nobody can use: after an hour it
// held more than all pictures. Blocks of their own go back at once.
static void keepApart() {
#ifdef __GLIBC__
    static const bool done = mallopt(M_MMAP_THRESHOLD, 1 << 19) && mallopt(M_TRIM_THRESHOLD, 8 << 20);
    (void)done;
#endif
}

void* pictureMemory(size_t bytes) {
    keepApart();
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

void giveMemoryBack() {
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

} // namespace engine
