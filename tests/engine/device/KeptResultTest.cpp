/*
 * Checks that results written under a function name and its inputs are read back for the same name
 * and inputs, and that anything else counts as no result. The folder comes from the environment
 * variable KEPT_RESULTS, which the fixture points into a temporary folder for each test and puts
 * back afterwards. A failed read returns false and does not throw, so callers can simply compute
 * again.
 */
#include "engine/device/KeptResult.h"

#include "engine/device/Files.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace Engine;
namespace fs = std::filesystem;

namespace {

class KeptResultTest : public ::testing::Test {
protected:
    KeptResultTest() {
        // The value is copied into a string because setenv may invalidate the pointer that getenv
        // returned.
        if (const char* before = std::getenv("KEPT_RESULTS"))
            _before = before;
        UseFolder(_folder.Path() / "results");
    }

    ~KeptResultTest() override {
        if (_before)
            UseFolder(*_before);
        else
            unsetenv("KEPT_RESULTS");
    }

    static void UseFolder(const fs::path& folder) { setenv("KEPT_RESULTS", folder.c_str(), 1); }

    // Searches from the temporary folder, not from "results" within it, because the iterator
    // throws if its starting folder does not exist.
    std::vector<fs::path> Files() const {
        std::vector<fs::path> files;
        for (const auto& entry : fs::recursive_directory_iterator(_folder.Path())) {
            if (entry.is_regular_file())
                files.push_back(entry.path());
        }
        return files;
    }

    const std::vector<float> _input{1, 2.5f};
    const std::vector<int> _numbers{7, -1, 0};
    const std::vector<double> _nothing;
    std::vector<int> _readNumbers;
    // Starts with one element, so reading an empty result has to clear it to pass.
    std::vector<double> _readNothing{1};

private:
    const TemporaryFolder _folder;
    std::optional<std::string> _before;
};

TEST_F(KeptResultTest, IsReadAgainForTheSameFunctionAndInputOnly) {
    EXPECT_FALSE(KeptResult("Sort", _input, 3).Read(_readNumbers, _readNothing));
    KeptResult("Sort", _input, 3).Write(_numbers, _nothing);
    // Each of these three lookups differs from the written one in a single part: the number, the
    // vector or the name.
    EXPECT_FALSE(KeptResult("Sort", _input, 4).Read(_readNumbers, _readNothing));
    EXPECT_FALSE(KeptResult("Sort", std::vector{1.0f}, 3).Read(_readNumbers, _readNothing));
    EXPECT_FALSE(KeptResult("Turn", _input, 3).Read(_readNumbers, _readNothing));
    ASSERT_TRUE(KeptResult("Sort", _input, 3).Read(_readNumbers, _readNothing));
    EXPECT_EQ(_readNumbers, _numbers);
    EXPECT_EQ(_readNothing, _nothing);
}

TEST_F(KeptResultTest, ADamagedFileIsNoResult) {
    const KeptResult result("Sort", _input);
    result.Write(_numbers);
    const fs::path file = Files().at(0);
    const Bytes whole = ReadFile(file);
    // An empty file, one cut off early, and one that lacks just its last byte.
    for (const std::size_t size : {std::size_t(0), std::size_t(10), whole.size() - 1}) {
        WriteFile(file, ByteView(whole).first(size));
        EXPECT_FALSE(result.Read(_readNumbers)) << size;
    }
}

TEST_F(KeptResultTest, ResultsOfEarlierBuildsAreDeleted) {
    KeptResult("Sort", _input).Write(_numbers);
    const fs::path build = Files().at(0).parent_path();
    // The files lie in a folder for the build. Under the name "1" it looks like that of another
    // build, which the next use must remove.
    fs::rename(build, build.parent_path() / "1");
    EXPECT_FALSE(KeptResult("Sort", _input).Read(_readNumbers));
    EXPECT_THAT(Files(), ::testing::IsEmpty());
}

TEST_F(KeptResultTest, NothingIsKeptWithoutAFolderThatCanBeWritten) {
    // Nothing can be created below /dev/null, as it is not a folder. Writing must then pass
    // without an exception.
    for (const char* folder : {"", "/dev/null/results"}) {
        UseFolder(folder);
        const KeptResult result("Sort", _input);
        result.Write(_numbers);
        EXPECT_FALSE(result.Read(_readNumbers)) << folder;
    }
}

}
