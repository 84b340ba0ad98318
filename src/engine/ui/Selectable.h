#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvent.h"

namespace Engine {

// Base of the controls: knows whether the control can be used, and shows by the colour of a graphic whether
// the player points at it, presses it or has selected it. Overrides of callbacks must call the versions of
// this class.
class Selectable : public UiComponent,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler,
                   public ISelectHandler {
public:
    struct StateColors {
        Color Normal = Color::White;
        Color Highlighted{0.96f, 0.96f, 0.96f};
        Color Pressed{0.78f, 0.78f, 0.78f};
        Color Selected{0.96f, 0.96f, 0.96f};
        Color Disabled{0.78f, 0.78f, 0.78f, 0.5f};
    };

    bool Interactable() const { return _interactable; }

    void SetInteractable(bool interactable);

    // Whether the control can be used: it is interactable itself, and no canvas group above forbids it.
    bool IsInteractable() const { return _interactable && _groupsAllowInteraction; }

    // The graphic that shows the state, or none. At first, this is the first graphic of the object.
    const Handle<Graphic>& TargetGraphic() const { return _targetGraphic; }

    void SetTargetGraphic(Handle<Graphic> graphic);

    const StateColors& Colors() const { return _colors; }

    void SetColors(const StateColors& colors);

    bool IsPressed() const { return _isPressed; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnCanvasGroupChanged() override;
    void OnParentChanged() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;

protected:
    // Whether the control reacts to this pointer event at present.
    bool ReactsTo(const PointerEvent& event) const;

private:
    void ShowState();

    Handle<Graphic> _targetGraphic;
    StateColors _colors;
    bool _interactable = true;
    bool _groupsAllowInteraction = true;
    bool _isPressed = false;
    bool _isHovered = false;
    bool _isSelected = false;
};

}
