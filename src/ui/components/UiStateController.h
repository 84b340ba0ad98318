#pragma once

#include "engine/scene/Component.h"

namespace Mavrix::Microgames::Common::Scripts {

// A user interface with several states. Subclasses define which changes are allowed and what each state looks
// like.
template <class TState>
class UiStateController : public Engine::Component {
public:
    // Does nothing if this state can't come next.
    void TryChangingToNextState(TState nextState) {
        if (CanChangeToNextState(nextState))
            ChangeToNextState(nextState);
    }

    void ChangeToNextState(TState nextState) {
        _uiState = nextState;
        UpdateUiAccordingToState(nextState);
    }

protected:
    TState UiState() const { return _uiState; }

    virtual bool CanChangeToNextState(TState nextState) = 0;
    virtual void UpdateUiAccordingToState(TState nextState) = 0;

private:
    TState _uiState{};
};

}
