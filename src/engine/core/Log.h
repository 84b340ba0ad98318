#pragma once

#include "engine/core/Event.h"

#include <exception>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class Object;

enum class LogLevel { Info, Warning, Error, Assert, Exception };

struct LogEntry {
    LogLevel Level;
    std::string Message;
    // The exception, for entries of level Exception; else none.
    std::exception_ptr Failure;
    // The call stack, for entries of level Exception; else empty.
    std::string Trace;
    // The id of the object that the entry is about, or 0.
    int Context = 0;
};

// The engine's log. Any thread may write; listeners run on the writing thread, inside the call.
class Log {
public:
    static void Info(std::string_view message, const Object* context = nullptr);
    static void Warning(std::string_view message, const Object* context = nullptr);
    static void Error(std::string_view message, const Object* context = nullptr);

    // The same with a level that is only known at run time.
    static void Write(LogLevel level, std::string_view message, const Object* context = nullptr);

    // Writes the message at level Assert if the condition does not hold.
    static void Assert(bool condition, std::string_view message, const Object* context = nullptr);

    // Writes an exception with its type and message. Cancellation is written like any other failure: callers
    // that want it silent test for it first.
    static void Exception(std::exception_ptr failure, const Object* context = nullptr);

    // Calls the function and writes any exception that leaves it.
    template <class F>
    static void Guard(F&& function, const Object* context = nullptr) {
        try {
            function();
        } catch (...) {
            Exception(std::current_exception(), context);
        }
    }

    static SharedEventPort<void(const LogEntry&)>& Written();

    // The latest entries, oldest first, for tests to print when they fail. Long messages are cut off.
    static std::vector<LogEntry> Recent();

    // Whether entries also go to standard error. On by default.
    static void SetPrinted(bool isPrinted);

private:
    friend class Runtime;

    // Removes all listeners and entries, for a new run of the engine.
    static void Reset();
};

// The call stack, one call a line, the innermost first. The given number of innermost calls is left out.
std::string CallTrace(int skipped = 0);

// The type and message of an exception, as in "Engine.FormatError: Unknown escape", followed by those of the
// exceptions nested in it.
std::string DescriptionOf(const std::exception_ptr& failure);

// The message of an exception, without its type.
std::string MessageOf(const std::exception_ptr& failure);

}
