#pragma once

#include "engine/tasks/Task.h"

namespace Engine {

// Waits for the task, and gives the failure or cancellation that ended it, or none. It is for coroutines that
// clean up after a failure with more waits, since a catch block cannot co_await.
template <class T>
Task<std::exception_ptr> FailureOf(const Task<T>& task) {
    const TaskSource<std::exception_ptr> ended;
    task.Then([task, ended] { ended.TrySetResult(task.Failure()); });
    return ended.Task();
}

}
