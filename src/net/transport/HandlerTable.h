#pragma once

#include "engine/core/Event.h"

#include <atomic>
#include <map>
#include <mutex>
#include <string>

namespace Gravelwing {

// The handlers of one kind of event, by the events' names. Handlers may be added on any thread.
template <class T>
class HandlerTable {
public:
    using Handlers = typename Engine::SharedEvent<void(const T&)>::Frozen;

    void Add(std::string_view eventName, const Engine::Callback<void(const T&)>& handler) {
        const std::lock_guard lock(_lock);
        _handlers[std::string(eventName)].Subscribe(handler);
        ++_version;
    }

    // One thread's view of the table. It locks the table only after a handler was added, because there may be
    // hundreds of thousands of events a second.
    class Reader {
    public:
        explicit Reader(const HandlerTable& table)
            : _table(table) {}

        // Returns the handlers, or null if there are none.
        const Handlers* Find(std::string_view eventName) {
            if (_version != _table._version) {
                const std::lock_guard lock(_table._lock);
                for (const auto& [name, handlers] : _table._handlers)
                    _handlers[name] = handlers.Freeze();
                _version = _table._version;
            }
            // The same event often arrives many times in a row.
            if (_latest == _handlers.end() || _latest->first != eventName)
                _latest = _handlers.find(eventName);
            return _latest == _handlers.end() ? nullptr : &_latest->second;
        }

    private:
        const HandlerTable& _table;
        int _version = 0;
        std::map<std::string, Handlers, std::less<>> _handlers;
        typename std::map<std::string, Handlers, std::less<>>::const_iterator _latest = _handlers.end();
    };

private:
    mutable std::mutex _lock;
    std::map<std::string, Engine::SharedEvent<void(const T&)>> _handlers;
    std::atomic<int> _version = 0;
};

}
