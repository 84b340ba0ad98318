#pragma once

#include "engine/tasks/Routine.h"
#include "engine/ui/CanvasGroup.h"

#include <functional>

namespace Quenlow::Zimbary::Gameplay::Utils {

class CanvasGroupUtils {
public:
    CanvasGroupUtils() = delete;

    // Animates the group's alpha smoothly between two values, over this many seconds.
    static Engine::Routine Fade(Engine::Handle<Engine::CanvasGroup> canvasGroup, float initialAlpha,
        float finalAlpha, float totalTime, std::function<void()> onFinish = nullptr);
};

}
