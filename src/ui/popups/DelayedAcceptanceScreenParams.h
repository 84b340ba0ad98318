#pragma once

#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Utils::ScreenParams {

// The arguments of a screen that asks the player something: the screen ends the source with the answer, and
// the caller that triggered it waits for that. Only the first answer counts.
class DelayedAcceptanceScreenParams final : public Engine::Counted {
public:
    explicit DelayedAcceptanceScreenParams(Engine::TaskSource<bool> completionSource)
        : _acceptEndOfActivity(std::move(completionSource)) {}

    const Engine::TaskSource<bool>& AcceptEndOfActivity() const { return _acceptEndOfActivity; }

private:
    const Engine::TaskSource<bool> _acceptEndOfActivity;
};

}
