#pragma once

#include "engine/tasks/Cancellation.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Cancels the source, if there is one. Failures are ignored.
inline void Kill(const std::optional<Engine::CancellationSource>& source) {
    try {
        if (source)
            source->Cancel();
    } catch (...) {
    }
}

// Cancels the old source, if there is one, and returns a new one.
[[nodiscard]] inline Engine::CancellationSource Renew(
    const std::optional<Engine::CancellationSource>& source) {
    Kill(source);
    return {};
}

}
