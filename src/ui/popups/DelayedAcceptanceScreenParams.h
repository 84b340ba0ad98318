#pragma once

#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Utils::ScreenParams {

// The arguments of a screen that asks the player a yes-or-no question. The screen completes the source with
// the answer, for which the caller waits. Only the first answer counts.
class DelayedAcceptanceScreenParams final : public Engine::Counted {
public:
    explicit DelayedAcceptanceScreenParams(Engine::TaskSource<bool> completionSource)
        : _acceptEndOfActivity(std::move(completionSource)) {}

    const Engine::TaskSource<bool>& AcceptEndOfActivity() const { return _acceptEndOfActivity; }

private:
    const Engine::TaskSource<bool> _acceptEndOfActivity;
};

}
