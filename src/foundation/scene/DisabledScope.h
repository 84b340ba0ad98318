#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Selectable.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

// As long as this exists, a control or a group cannot be used; then it is as it was. Put it around a step
// that takes time, so that nobody presses the button again before it ends.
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
