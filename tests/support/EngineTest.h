#pragma once

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/Files.h"
#include "engine/device/Links.h"
#include "support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

// A test on the real frame loop: an engine of its own, whose clocks move only as the test tells, whose files
// lie in a folder that goes with the test, and which opens no browser.
class EngineTest : public testing::Test {
protected:
    EngineTest() {
        Engine::SetDataFolder(_folder.Path());
        Engine::Part<Engine::Links>().SetBrowser([](const std::string&) {});
    }

    // Turns one frame, or several, that stand for this many seconds each.
    void Turn(double seconds = 0, int frames = 1) {
        for (int i = 0; i < frames; ++i)
            Game.Turn(seconds);
    }

    // Turns frames until the condition holds. While other threads have something under way, time stands still
    // and it waits for what they post. Gives up after many seconds of real time and prints the log.
    void TurnUntil(const std::function<bool()>& condition, double secondsPerFrame = 0) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        bool hasTakenIn = false;
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) {
                std::string log;
                for (const Engine::LogEntry& entry : Engine::Log::Recent())
                    log += entry.Message + "\n";
                FAIL() << "The condition did not come to hold. The log's last lines:\n" << log;
            }
            const bool isWaiting = Game.HasOutsideWork();
            const bool hasCome = Game.WaitForPostedWork(isWaiting ? 0.01 : 0.0005);
            // What has just ended is taken in before time goes on. But what posts in every frame must not
            // stop it.
            hasTakenIn = !isWaiting && hasCome && !hasTakenIn;
            Game.Turn(isWaiting || hasTakenIn ? 0 : secondsPerFrame);
        }
    }

    // Turns frames until the task has ended, and gives its result or raises its failure.
    template <class T>
    T Await(const Engine::Task<T>& task, double secondsPerFrame = 0) {
        TurnUntil([&] { return task.IsCompleted(); }, secondsPerFrame);
        return task.Get();
    }

    // The messages logged so far at this level.
    static std::vector<std::string> Logged(Engine::LogLevel level) {
        std::vector<std::string> messages;
        for (const Engine::LogEntry& entry : Engine::Log::Recent()) {
            if (entry.Level == level)
                messages.push_back(entry.Message);
        }
        return messages;
    }

private:
    // Made first, gone last: the game stores what is left when it ends.
    TemporaryFolder _folder;

protected:
    Engine::Runtime Game;
};
