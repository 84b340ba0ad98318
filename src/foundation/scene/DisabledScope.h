#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Selectable.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

// Disables a control or a canvas group while this exists, then restores its previous state. Use it around an
// asynchronous step, so that the user cannot press the button again before the step has ended.
class DisabledScope {
public:
    explicit DisabledScope(Engine::Selectable& selectable)
        : _selectable(selectable)
        , _wasInteractable(selectable.Interactable()) {
        selectable.SetInteractable(false);
    }

    explicit DisabledScope(Engine::CanvasGroup& group)
        : _group(group)
        , _wasInteractable(group.IsInteractable()) {
        group.SetInteractable(false);
    }

    DisabledScope(const DisabledScope&) = delete;
    DisabledScope& operator=(const DisabledScope&) = delete;

    ~DisabledScope() {
        if (_selectable)
            _selectable->SetInteractable(_wasInteractable);
        if (_group)
            _group->SetInteractable(_wasInteractable);
    }

private:
    Engine::Handle<Engine::Selectable> _selectable;
    Engine::Handle<Engine::CanvasGroup> _group;
    bool _wasInteractable;
};

}
