/*
 * Checks that files are written whole or not at all, are readable by their owner alone, and that
 * failures are thrown as IoError. The tests work in the data folder and count its entries to
 * notice files left behind.
 */
#include "engine/device/Files.h"

#include "engine/core/Error.h"
#include "support/EngineTest.h"

using namespace Engine;
namespace fs = std::filesystem;

namespace {

class FilesTest : public EngineTest {
protected:
    std::size_t FilesInFolder() const {
        return static_cast<std::size_t>(
            std::distance(fs::directory_iterator(DataFolder()), fs::directory_iterator()));
    }
};

TEST_F(FilesTest, WritesAndReadsWholeFilesForTheirOwnerOnly) {
    const std::string path = DataFolder() + "/file";
    const Bytes content = {0, 255, '\n', 0, 7};
    WriteFile(path, content);
    EXPECT_EQ(ReadFile(path), content);
    WriteTextFile(path, "");
    EXPECT_EQ(ReadTextFile(path), "");
    // Both writes went to one path, so a second entry would be a leftover of the writing.
    EXPECT_EQ(FilesInFolder(), 1u);
    EXPECT_EQ(fs::status(path).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST_F(FilesTest, AFailedWriteLeavesTheOldContentAndNothingBeside) {
    // A folder of this name cannot be replaced by a file.
    fs::create_directories(DataFolder() + "/taken/inner");
    EXPECT_THROW(WriteTextFile(DataFolder() + "/taken", "new"), IoError);
    EXPECT_TRUE(fs::is_directory(DataFolder() + "/taken/inner"));
    // The folder itself is the one entry, so the failed write has removed whatever it had made
    // beside it.
    EXPECT_EQ(FilesInFolder(), 1u);
    EXPECT_THROW(WriteTextFile(DataFolder() + "/missing/file", "new"), IoError);
}

TEST_F(FilesTest, WhatIsNoFileCannotBeRead) {
    EXPECT_THROW(ReadFile(DataFolder() + "/missing"), IoError);
    EXPECT_THROW(ReadTextFile(DataFolder()), IoError);
}

TEST_F(FilesTest, TheDataFolderIsMadeAndNamedWithoutASlashAtItsEnd) {
    // Two levels are missing, and both have to be made.
    const std::string folder = DataFolder() + "/new/folder";
    SetDataFolder(folder + "/");
    EXPECT_EQ(DataFolder(), folder);
    EXPECT_EQ(fs::status(folder).permissions(), fs::perms::owner_all);
}

}
