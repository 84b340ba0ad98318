#pragma once

#include "engine/ui/UiComponent.h"

namespace Engine {

// Settings for its object and all objects below it. An object may have several groups. When a group is
// enabled or disabled, or changes what it allows, the components on its object and below get
// OnCanvasGroupChanged.
class CanvasGroup final : public UiComponent {
public:
    // The opacity, which is multiplied with that of the groups above.
    float Alpha() const { return _alpha; }

    void SetAlpha(float alpha);

    // Whether controls can be used.
    bool IsInteractable() const { return _isInteractable; }

    void SetInteractable(bool isInteractable);

    // Whether the graphics take pointer events, or else let them through to what lies behind.
    bool TakesPointer() const { return _takesPointer; }

    void SetTakesPointer(bool takesPointer);

    // Whether the groups above have no effect here.
    bool IgnoresParentGroups() const { return _ignoresParentGroups; }

    void SetIgnoresParentGroups(bool ignores);

    // Whether the groups of a control's object and those above let the control be used. A group that ignores
    // the groups above does so even while it is disabled.
    static bool AllowUseOf(const SceneNode& control);

    void OnEnabled() override { NotifyGroupChanged(); }

    void OnDisabled() override { NotifyGroupChanged(); }

private:
    void NotifyGroupChanged();

    float _alpha = 1;
    bool _isInteractable = true;
    bool _takesPointer = true;
    bool _ignoresParentGroups = false;
};

}
