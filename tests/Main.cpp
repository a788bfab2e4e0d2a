#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <iostream>
#include "engine/core/Type.h"

/// CTest runs of each file the suite that is named as the file is. Whatever else it held would never run.
static bool IsEachSuiteRun() {
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    bool isEachRun = true;
    for (int i = 0; i < all.total_test_suite_count(); ++i) {
        const testing::TestSuite& suite = *all.GetTestSuite(i);
        const std::filesystem::path file = suite.GetTestInfo(0)->file(), name = suite.name();  // or "Sizes/Name"
        if (name.filename() == file.stem()) continue;
        std::cerr << file.string() << ": nobody runs the suite " << name << ", which is not named as its file is\n";
        isEachRun = false;
    }
    return isEachRun;
}

int main(int count, char** arguments) {
    testing::InitGoogleTest(&count, arguments);
    if (!IsEachSuiteRun()) return 1;
    engine::Types::Complete();
    std::string folder = testing::TempDir() + "tests-XXXXXX";  // of its own: the same test may run elsewhere
    if (!mkdtemp(folder.data())) return 1;
    setenv("TEST_TMPDIR", folder.c_str(), 1);
    const int failures = RUN_ALL_TESTS();
    std::filesystem::remove_all(folder);
    return failures;
}
