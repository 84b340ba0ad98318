#pragma once

#include "engine/core/MainThread.h"

namespace QLCore::Ads::Utils {

// Everything that the mediation SDK tells comes this way, since it may call on threads of its own: the work
// is done at once on the main thread, and posted to it from others.
inline void RunOnMainThread(std::function<void()> work) {
    if (Engine::IsMainThread())
        work();
    else
        Engine::PostToMainThread(std::move(work));
}

}
