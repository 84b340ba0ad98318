/*
 * Checks that a store of texts and numbers, kept in an SQLite file, outlives the game, a killed
 * process, a half-written file and a damaged one. Most tests play several games in a row on one
 * temporary folder: InAGame starts a Runtime, hands over its store and ends the game again, so the
 * next call sees only what reached the disk. Others work on the file directly between games to
 * bring about states that a crash would leave.
 */
#include "engine/device/KeyValueStore.h"

#include "engine/values/Text.h"
#include "support/EngineTest.h"

#include <csignal>
#include <fstream>
#include <sqlite3.h>
#include <sys/wait.h>

using namespace Engine;
namespace fs = std::filesystem;

namespace {

class KeyValueStoreTest : public testing::Test {
protected:
    // Calls the function within a game of its own.
    template <class F>
    auto InAGame(F play) const {
        // The order matters: the data folder is set within the running game and before the store
        // is first asked for. The game ends on return, after the function has run, and changes not
        // yet saved are written then.
        Runtime game;
        SetDataFolder(_folder.Path());
        return play(Part<KeyValueStore>());
    }

    std::string File() const { return (_folder.Path() / "settings.db").string(); }

    TemporaryFolder _folder;
};

TEST_F(KeyValueStoreTest, EntriesOutliveTheGame) {
    // The explicit length keeps the zero byte after the z. The quote and the SQL behind it must be
    // stored as plain text.
    const std::string text("z\0\xC3\xA9'; DROP TABLE settings; --", 31);
    InAGame([&](KeyValueStore& store) {
        EXPECT_FALSE(store.Has("text"));
        EXPECT_EQ(store.GetText("text", "none"), "none");
        EXPECT_EQ(store.GetInt("int", 5), 5);
        EXPECT_EQ(store.GetFloat("float", 0.5F), 0.5F);
        store.SetText("text", text);
        // The smallest int, written as a difference because 2147483648 does not fit an int
        // literal.
        store.SetInt("int", -2147483647 - 1);
        store.SetFloat("float", 0.1F);
        store.SetInt("deleted", 1);
        store.Save();
        // This change and the deletion come after Save, so the next game finds them only if ending
        // the game stores them too.
        store.SetText("empty", "");
        store.Delete("deleted");
        EXPECT_EQ(store.GetText("text"), text);
    });
    InAGame([&](KeyValueStore& store) {
        EXPECT_EQ(store.GetText("text"), text);
        EXPECT_EQ(store.GetInt("int"), -2147483647 - 1);
        EXPECT_EQ(store.GetFloat("float"), 0.1F);
        EXPECT_TRUE(store.Has("empty"));
        EXPECT_FALSE(store.Has("deleted"));
        EXPECT_EQ(store.GetInt("text", 3), 3) << "of another kind";
    });
    EXPECT_EQ(fs::status(File()).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST_F(KeyValueStoreTest, SavesWhenTheApplicationPauses) {
    Runtime game;
    SetDataFolder(_folder.Path());
    Part<KeyValueStore>().SetInt("key", 1);
    game.ReportPause(true);
    game.Turn();
    // A second store reads the file while the game still runs, so the value must have been written
    // by the pause and not by the end of the game.
    EXPECT_EQ(KeyValueStore().GetInt("key"), 1);
}

// Two entries always change together. Whenever the process is killed, both are from the same save, and no
// completed save is lost.
TEST_F(KeyValueStoreTest, AKilledProcessLeavesTheLastSave) {
    for (const int savesBeforeTheEnd : {1, 7, 20}) {
        std::array<int, 2> pipe = {};
        ASSERT_EQ(::pipe(pipe.data()), 0);
        // The child saves in an endless loop and reports each completed save through the pipe. The
        // parent kills it after the chosen number of reports.
        const pid_t process = fork();
        if (process == 0) {
            Runtime game;
            SetDataFolder(_folder.Path());
            auto& store = Part<KeyValueStore>();
            for (int i = 1;; ++i) {
                store.SetInt("first", i);
                // The long text between the two numbers makes each save larger, which gives the
                // kill more chance to land within one.
                store.SetText("text", std::string(50000, 'x'));
                store.SetInt("second", i);
                store.Save();
                if (write(pipe[1], &i, sizeof i) != sizeof i)
                    _exit(1);
            }
        }
        // With the parent's writing end closed, read returns 0 once the child is gone, and the
        // test fails instead of waiting forever.
        close(pipe[1]);
        int saved = 0;
        while (saved < savesBeforeTheEnd)
            ASSERT_EQ(read(pipe[0], &saved, sizeof saved), static_cast<ssize_t>(sizeof saved));
        kill(process, SIGKILL);
        // Waits until the process has really ended, so that it no longer holds the file when the
        // next game opens it.
        waitpid(process, nullptr, 0);
        close(pipe[0]);
        InAGame([&](KeyValueStore& store) {
            // The child may have completed further saves between its last report read here and the
            // kill, so the number can be higher but not lower.
            EXPECT_GE(store.GetInt("first"), saved);
            EXPECT_EQ(store.GetInt("first"), store.GetInt("second"));
        });
    }
}

// The state of the disk after a crash in the middle of a save: the journal is complete, and the file is
// partly new and cut off.
TEST_F(KeyValueStoreTest, AFileThatWasCutOffInMidWriteHasTheLastSave) {
    InAGame([](KeyValueStore& store) {
        for (int i = 0; i < 100; ++i)
            store.SetText(std::to_string(i), std::string(1000, 'a'));
    });
    sqlite3* writer = nullptr;
    ASSERT_EQ(sqlite3_open(File().c_str(), &writer), SQLITE_OK);
    ASSERT_EQ(sqlite3_exec(writer, "BEGIN; UPDATE settings SET value = replace(value, 'a', 'b');", nullptr,
                  nullptr, nullptr),
        SQLITE_OK);
    // Writes the changed pages to the file though the transaction is still open. SQLite keeps the
    // old pages in the file ending in "-journal" until the commit.
    ASSERT_EQ(sqlite3_db_cacheflush(writer), SQLITE_OK);
    // Both files are copied before the connection closes, since closing rolls the transaction back
    // and would undo this state.
    const std::string file = ReadTextFile(File());
    const std::string journal = ReadTextFile(File() + "-journal");
    sqlite3_close(writer);
    ASSERT_TRUE(Contains(file, "bbbb")) << "nothing has been written yet";

    // Both files are put back for each length, because the game before has already recovered from
    // them. The journal must restore the old text even where the file was cut off.
    for (const std::size_t left : {file.size(), file.size() / 2, std::size_t(4096)}) {
        WriteTextFile(File(), file.substr(0, left));
        WriteTextFile(File() + "-journal", journal);
        InAGame([&](KeyValueStore& store) {
            for (int i = 0; i < 100; ++i)
                EXPECT_EQ(store.GetText(std::to_string(i)), std::string(1000, 'a')) << left;
        });
    }
}

TEST_F(KeyValueStoreTest, ADamagedFileIsPutAsideAndTheGameGoesOn) {
    WriteTextFile(File(), std::string(5000, 'x'));
    InAGame([](KeyValueStore& store) {
        EXPECT_FALSE(store.Has("key"));
        store.SetInt("key", 1);
    });
    InAGame([](KeyValueStore& store) { EXPECT_EQ(store.GetInt("key"), 1); });
    EXPECT_EQ(ReadTextFile(File() + ".damaged"), std::string(5000, 'x'));
}

TEST_F(KeyValueStoreTest, WhatCanStillBeReadOfADamagedFileIsKept) {
    InAGame([](KeyValueStore& store) {
        for (int i = 100; i < 200; ++i)
            store.SetText(std::to_string(i), std::string(1000, 'a'));
    });
    std::string file = ReadTextFile(File());
    // Overwrites the last tenth of the file. Entry 100 must survive this and entry 199 is lost.
    std::fill(file.end() - static_cast<std::ptrdiff_t>(file.size() / 10), file.end(), 'x');
    WriteTextFile(File(), file);
    // The second game shows that the rescued entries were stored again, not just read once.
    for (int game = 0; game < 2; ++game) {
        InAGame([](KeyValueStore& store) {
            EXPECT_EQ(store.GetText("100"), std::string(1000, 'a'));
            EXPECT_FALSE(store.Has("199"));
        });
    }
}

TEST_F(KeyValueStoreTest, ChangesWaitWhileTheyCannotBeStored) {
    InAGame([&](KeyValueStore& store) {
        store.SetInt("key", 1);
        fs::remove(File());
        // A folder in place of the file makes saving fail. The store logs an error and keeps the
        // change, which the end of the game writes once the folder is gone.
        fs::create_directory(File());
        store.Save();
        EXPECT_EQ(Log::Recent().back().Level, LogLevel::Error);
        fs::remove(File());
    });
    InAGame([](KeyValueStore& store) { EXPECT_EQ(store.GetInt("key"), 1); });
}

}
