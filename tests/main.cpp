// Starts every test program. Tests run side by side, so each run gets a temporary folder of its own:
// testing::TempDir() names it, and it is gone afterwards, with all that players and files left in it.
#include "engine/base/files.h"

#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>

// Without the leak check this is never called. The font library keeps its lists as offsets, which the check can't
// follow; the window library leaves its line to the desktop open.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:libdbus\n"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
// Freed memory is watched for a while; the usual 256 MB of it would take a third of the time.
extern "C" const char* __asan_default_options() { return "quarantine_size_mb=16"; }

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    std::string folder = std::filesystem::temp_directory_path() / "game-test-XXXXXX";
    if (!mkdtemp(folder.data())) return 1;
    setenv("TEST_TMPDIR", (folder + "/").c_str(), 1);
    setenv("TMPDIR", folder.c_str(), 1);
    for (const char* own : {"documents", "caches", "temporary", "pictures"})
        engine::files::setFolder(own, folder + "/" + own);
    int result = RUN_ALL_TESTS();
    std::error_code busy;
    std::filesystem::remove_all(folder, busy);
    return result;
}
