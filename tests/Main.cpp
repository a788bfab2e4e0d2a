#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include "engine/core/Type.h"

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    engine::Types::Complete();
    std::string folder = testing::TempDir() + "tests-XXXXXX";  // of its own: the same test may run elsewhere
    if (!mkdtemp(folder.data())) return 1;
    setenv("TEST_TMPDIR", folder.c_str(), 1);
    const int failures = RUN_ALL_TESTS();
    std::filesystem::remove_all(folder);
    return failures;
}
