#pragma once

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/Files.h"
#include "engine/device/Links.h"
#include "support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

// A test on the real frame loop. The engine's clocks move only when the test moves them, its files are in a
// temporary folder, and it opens no browser.
class EngineTest : public testing::Test {
protected:
    EngineTest() {
        Engine::SetDataFolder(_folder.Path());
        Engine::Part<Engine::Links>().SetBrowser([](const std::string&) {});
    }

    // Runs one or several frames, which last this many seconds each.
    void Turn(double seconds = 0, int frames = 1) {
        for (int i = 0; i < frames; ++i)
            Game.Turn(seconds);
    }

    // Runs frames until the condition holds. While other threads work for the game, its time stands still.
    // Fails after a minute of real time and thousands of frames, which take longer on a slow machine, and
    // prints the log.
    void TurnUntil(const std::function<bool()>& condition, double secondsPerFrame = 0) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        constexpr int FewestFrames = 6000;
        bool hasHandledResults = false;
        for (int frame = 0; !condition(); ++frame) {
            if (frame >= FewestFrames && std::chrono::steady_clock::now() > end) {
                std::string log;
                for (const Engine::LogEntry& entry : Engine::Log::Recent())
                    log += entry.Message + "\n";
                FAIL() << "The condition did not come to hold. The log's last lines:\n" << log;
            }
            const bool isWaiting = Game.HasOutsideWork();
            const bool hasArrived = Game.WaitForPostedWork(isWaiting ? 0.01 : 0.0005);
            // Results that have just arrived are handled before time goes on. But work that is posted in
            // every frame must not stop time.
            hasHandledResults = !isWaiting && hasArrived && !hasHandledResults;
            Game.Turn(isWaiting || hasHandledResults ? 0 : secondsPerFrame);
        }
    }

    // Runs frames until the task has ended, and returns its result or throws its failure.
    template <class T>
    T Await(const Engine::Task<T>& task, double secondsPerFrame = 0) {
        TurnUntil([&] { return task.IsCompleted(); }, secondsPerFrame);
        return task.Get();
    }

    // The messages that have been logged at this level.
    static std::vector<std::string> Logged(Engine::LogLevel level) {
        std::vector<std::string> messages;
        for (const Engine::LogEntry& entry : Engine::Log::Recent()) {
            if (entry.Level == level)
                messages.push_back(entry.Message);
        }
        return messages;
    }

private:
    // Declared first, because the game still writes files when it ends.
    TemporaryFolder _folder;

protected:
    Engine::Runtime Game;
};
