#pragma once

#include "engine/core/MainThread.h"

namespace QLCore::Ads::Utils {

// Runs the work at once on the main thread, and posts it there from other threads. All callbacks of the
// mediation SDK go through this function, since it may call on threads of its own.
inline void RunOnMainThread(std::function<void()> work) {
    if (Engine::IsMainThread())
        work();
    else
        Engine::PostToMainThread(std::move(work));
}

}
