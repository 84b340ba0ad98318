#pragma once

#include "engine/ui/UiComponent.h"

namespace Engine {

// Settings for its object and all below it. An object may have several. When one wakes, is switched on or
// off, or changes what it allows, the components below are told through OnCanvasGroupChanged.
class CanvasGroup final : public UiComponent {
public:
    // Multiplies with that of the groups above.
    float Alpha() const { return _alpha; }

    void SetAlpha(float alpha);

    // Whether controls can be used.
    bool IsInteractable() const { return _isInteractable; }

    void SetInteractable(bool isInteractable);

    // Whether the graphics take pointer events, or else let them through to what lies behind.
    bool TakesPointer() const { return _takesPointer; }

    void SetTakesPointer(bool takesPointer);

    // Whether the groups above are ignored here.
    bool IgnoresParentGroups() const { return _ignoresParentGroups; }

    void SetIgnoresParentGroups(bool ignores);

    // Whether the groups of an object and those above it let a control there be used. One that ignores the
    // groups above does so even while it is switched off.
    static bool AllowUseOf(const SceneNode& control);

    void OnEnabled() override { Tell(); }

    void OnDisabled() override { Tell(); }

private:
    void Tell();

    float _alpha = 1;
    bool _isInteractable = true;
    bool _takesPointer = true;
    bool _ignoresParentGroups = false;
};

}
