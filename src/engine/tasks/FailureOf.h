#pragma once

#include "engine/tasks/Task.h"

namespace Engine {

// Ends when the task has ended, and gives the failure or cancellation that ended it, or none. For a coroutine
// that has something to do in any case: unlike in a handler, it may wait again there.
template <class T>
Task<std::exception_ptr> FailureOf(const Task<T>& task) {
    const TaskSource<std::exception_ptr> ended;
    task.Then([task, ended] { ended.TrySetResult(task.Failure()); });
    return ended.Task();
}

}
