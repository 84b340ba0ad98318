/*
 * Collects log entries from any thread in one state that lasts as long as the process. The writing
 * functions meet in Record, which prints and stores an entry under the state's lock and hands it
 * to the listeners once that lock is released. Exceptions first pass through DescriptionOf, which
 * turns them and what is nested in them into one text.
 */
#include "engine/core/Log.h"

#include "engine/scene/Object.h"
#include "engine/values/TypeName.h"

#include <cstdio>
#include <deque>
#include <execinfo.h>

namespace Engine {

namespace {

constexpr std::size_t KeptEntries = 200;
// In bytes. Only the beginning of a longer message is kept.
constexpr std::size_t LongestKeptMessage = 4000;

// Lock guards Recent and IsPrinted; Written brings a lock of its own.
struct State {
    std::mutex Lock;
    std::deque<LogEntry> Recent;
    bool IsPrinted = true;
    SharedEvent<void(const LogEntry&)> Written;
};

State& TheState() {
    // Never destroyed: threads may write until the very end.
    static auto& state = *new State;
    return state;
}

const char* NameOf(LogLevel level) {
    switch (level) {
    case LogLevel::Info:
        return "info";
    case LogLevel::Warning:
        return "warning";
    case LogLevel::Error:
        return "error";
    case LogLevel::Assert:
        return "assert";
    case LogLevel::Exception:
        return "exception";
    }
    return "";
}

std::string Beginning(std::string_view message) {
    if (message.size() <= LongestKeptMessage)
        return std::string(message);
    // Do not cut in the middle of a UTF-8 character.
    std::size_t end = LongestKeptMessage;
    // message[end] is the first byte left out. With a three-byte character in bytes 3999 to 4001,
    // end moves from 4000 back to 3999, so the whole character is dropped.
    while (end > 0 && (message[end] & 0xC0) == 0x80)
        --end;
    return std::string(message.substr(0, end)) + "...";
}

void Record(
    LogLevel level, std::string_view message, const Object* context, std::exception_ptr failure = nullptr) {
    // Built before locking, so that collecting a trace holds up no other writer. The 2 stands for
    // Record and Log::Exception: unless calls are inlined, the trace starts at the latter's
    // caller.
    const LogEntry entry{
        level, std::string(message), failure, failure ? CallTrace(2) : "", context ? context->Id() : 0};
    State& state = TheState();
    {
        const std::lock_guard lock(state.Lock);
        if (state.IsPrinted)
            fmt::print(stderr, "[{}] {}\n", NameOf(level), message);
        if (state.Recent.size() == KeptEntries)
            state.Recent.pop_front();
        // Only this kept copy is shortened; the listeners below get the whole message.
        state.Recent.push_back({level, Beginning(message), failure, entry.Trace, entry.Context});
    }
    // A thread cannot lock a std::mutex twice, so a listener that calls Recent would hang if the
    // lock were still held here.
    state.Written.ForEach([&](auto&& call) {
        try {
            call(entry);
        } catch (const std::exception& error) {
            // Writing this to the log would call the same listener again.
            fmt::print(stderr, "A listener of the log has failed: {}\n", error.what());
        }
    });
}

}

void Log::Info(std::string_view message, const Object* context) {
    Record(LogLevel::Info, message, context);
}

void Log::Warning(std::string_view message, const Object* context) {
    Record(LogLevel::Warning, message, context);
}

void Log::Error(std::string_view message, const Object* context) {
    Record(LogLevel::Error, message, context);
}

void Log::Write(LogLevel level, std::string_view message, const Object* context) {
    Record(level, message, context);
}

void Log::Assert(bool condition, std::string_view message, const Object* context) {
    if (!condition)
        Record(LogLevel::Assert, message, context);
}

void Log::Exception(std::exception_ptr failure, const Object* context) {
    Record(LogLevel::Exception, DescriptionOf(failure), context, failure);
}

SharedEventPort<void(const LogEntry&)>& Log::Written() {
    return TheState().Written;
}

std::vector<LogEntry> Log::Recent() {
    State& state = TheState();
    const std::lock_guard lock(state.Lock);
    return {state.Recent.begin(), state.Recent.end()};
}

void Log::SetPrinted(bool isPrinted) {
    State& state = TheState();
    const std::lock_guard lock(state.Lock);
    state.IsPrinted = isPrinted;
}

void Log::Reset() {
    State& state = TheState();
    // Done before locking, because destroying a handler destroys its captures, and a destructor
    // that writes to the log needs the lock itself.
    state.Written.Clear();
    const std::lock_guard lock(state.Lock);
    state.Recent.clear();
}

std::string CallTrace(int skipped) {
    std::array<void*, 32> calls = {};
    const int count = backtrace(calls.data(), static_cast<int>(calls.size()));
    // backtrace_symbols allocates one block for all names, so a single free releases them. It
    // returns null on failure, and the trace then stays empty.
    const std::unique_ptr<char*, decltype(&std::free)> names(
        backtrace_symbols(calls.data(), count), &std::free);
    std::string trace;
    // The extra 1 leaves out CallTrace itself: with skipped = 2, the first name taken is at index
    // 3.
    for (int i = skipped + 1; i < count && names; ++i)
        trace.append(names.get()[i]).append("\n");
    return trace;
}

std::string DescriptionOf(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& error) {
        const std::string description = FullTypeName(typeid(error)) + ": " + error.what();
        // Exceptions thrown with std::throw_with_nested also derive from nested_exception. Its
        // pointer is null if no exception was being handled at that time.
        const auto* nested = dynamic_cast<const std::nested_exception*>(&error);
        if (!nested || !nested->nested_ptr())
            return description;
        return description + " <- " + DescriptionOf(nested->nested_ptr());
    } catch (...) {
        return "Unknown failure";
    }
}

std::string MessageOf(const std::exception_ptr& failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "Unknown failure";
    }
}

}
