#pragma once

#include "engine/input/InputActionAsset.h"
#include "engine/scene/Component.h"

namespace Engine {

// Enables the input actions of the map "UI", with which an interface is used without a pointer. Pointers and
// typed text reach the canvases through UiEvents, with or without this component.
class UiInputModule final : public Component {
public:
    const Handle<InputActionAsset>& Actions() const { return _actions; }

    void SetActions(Handle<InputActionAsset> actions) {
        _actions = std::move(actions);
        if (_actions)
            _actions->FindActionMap("UI", IfMissing::Throw)->Enable();
    }

private:
    Handle<InputActionAsset> _actions;
};

}
