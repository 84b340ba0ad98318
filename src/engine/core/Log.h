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
    // What went wrong, for entries of level Exception; else none.
    std::exception_ptr Failure;
    // The calls that led to an entry of level Exception; else empty.
    std::string Trace;
    // The id of the object that it is about, or 0.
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

    // Writes a failure with its type and words. Cancellation is written like any other failure: callers that
    // want it silent test for it first.
    static void Exception(std::exception_ptr failure, const Object* context = nullptr);

    // Calls the function; a failure that leaves it is written.
    template <class F>
    static void Guard(F&& function, const Object* context = nullptr) {
        try {
            function();
        } catch (...) {
            Exception(std::current_exception(), context);
        }
    }

    static SharedEventPort<void(const LogEntry&)>& Written();

    // The latest entries, oldest first: what a failing test prints. Long messages are cut off.
    static std::vector<LogEntry> Recent();

    // Whether entries also go to standard error. On at first.
    static void SetPrinted(bool isPrinted);

private:
    friend class Runtime;

    // Forgets listeners and entries: a new run begins.
    static void Reset();
};

// The calls that led to this one, the innermost first, one a line. As many of them as the
// caller says are left out.
std::string CallTrace(int skipped = 0);

// The type and words of a failure, as in "Engine.FormatError: Unknown escape", and then of what led to it.
std::string DescriptionOf(const std::exception_ptr& failure);

// The words of a failure alone.
std::string MessageOf(const std::exception_ptr& failure);

}
