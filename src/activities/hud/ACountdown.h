#pragma once

#include "engine/ui/UiText.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Shows how much time is left, as minutes and seconds. Where the time comes from is up to the derived class.
class ACountdown : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _text;
    // Shown when little time is left.
    Engine::Handle<Engine::SceneNode> _timeEndingState;

protected:
    // In seconds. A negative time is shown as 0.
    void SetTime(int seconds) {
        constexpr int LittleTime = 15;
        const int shown = std::max(seconds, 0);
        _text->SetText(fmt::format("{:02}:{:02}", shown / 60, shown % 60));
        if (shown <= LittleTime)
            _timeEndingState->SetActive(true);
    }
};

}
