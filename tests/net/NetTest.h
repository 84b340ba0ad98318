#pragma once

#include "engine/values/Bytes.h"
#include "localserver/GameServer.h"
#include "support/EngineTest.h"

// Entries in their order, which any thread may write.
class Journal {
public:
    void Write(std::string entry) {
        const std::lock_guard lock(_lock);
        _entries.push_back(std::move(entry));
    }

    std::vector<std::string> Entries() const {
        const std::lock_guard lock(_lock);
        return _entries;
    }

    void Clear() {
        const std::lock_guard lock(_lock);
        _entries.clear();
    }

private:
    mutable std::mutex _lock;
    std::vector<std::string> _entries;
};

// A test with a game server of its own, on this machine.
class NetTest : public EngineTest {
protected:
    // Runs frames until the journal has this many entries, and returns them all.
    std::vector<std::string> Await(const Journal& journal, std::size_t count) {
        TurnUntil([&] { return journal.Entries().size() >= count; });
        return journal.Entries();
    }

    using EngineTest::Await;

    void AwaitLog(Engine::LogLevel level, const std::string& text) {
        TurnUntil([&] { return HasLogged(level, text); });
    }

    static bool HasLogged(Engine::LogLevel level, const std::string& text) {
        return std::ranges::any_of(Logged(level),
            [&](const std::string& message) { return message.find(text) != std::string::npos; });
    }

    // Written by the server's handlers and by the client's, which both end before the journals do.
    Journal Received;
    Journal Reports;
    LocalServer::GameServer Server;
};
