#include "engine/ui/Selectable.h"

#include "engine/core/Runtime.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiEvents.h"

namespace Engine {

void Selectable::SetInteractable(bool interactable) {
    if (std::exchange(_interactable, interactable) != interactable)
        ShowState();
}

void Selectable::SetTargetGraphic(Handle<Graphic> graphic) {
    _targetGraphic = std::move(graphic);
    ShowState();
}

void Selectable::SetColors(const StateColors& colors) {
    _colors = colors;
    ShowState();
}

void Selectable::OnCreated() {
    if (!_targetGraphic)
        _targetGraphic = Get<Graphic>();
    OnCanvasGroupChanged();
}

void Selectable::OnEnabled() {
    ShowState();
}

void Selectable::OnDisabled() {
    _isPressed = false;
    _isHovered = false;
    _isSelected = false;
    auto& events = Part<UiEvents>();
    if (events.Selected() == &Node())
        events.Select(nullptr);
}

void Selectable::OnCanvasGroupChanged() {
    const bool isAllowed = CanvasGroup::AllowUseOf(Node());
    if (std::exchange(_groupsAllowInteraction, isAllowed) != isAllowed)
        ShowState();
}

void Selectable::OnParentChanged() {
    OnCanvasGroupChanged();
}

bool Selectable::ReactsTo(const PointerEvent& event) const {
    return IsOn() && IsInteractable() && event.Button == PointerButton::Left;
}

void Selectable::OnPointerDown(PointerEvent& event) {
    if (!ReactsTo(event))
        return;
    _isPressed = true;
    Part<UiEvents>().Select(&Node());
    ShowState();
}

void Selectable::OnPointerUp(PointerEvent& event) {
    if (event.Button != PointerButton::Left)
        return;
    _isPressed = false;
    ShowState();
}

void Selectable::OnPointerEnter(PointerEvent&) {
    _isHovered = true;
    ShowState();
}

void Selectable::OnPointerExit(PointerEvent&) {
    _isHovered = false;
    ShowState();
}

void Selectable::OnSelect() {
    _isSelected = true;
    ShowState();
}

void Selectable::OnDeselect() {
    _isSelected = false;
    ShowState();
}

void Selectable::ShowState() {
    if (!_targetGraphic)
        return;
    const Color& color = !IsInteractable() ? _colors.Disabled
                         : _isPressed      ? _colors.Pressed
                         : _isSelected     ? _colors.Selected
                         : _isHovered      ? _colors.Highlighted
                                           : _colors.Normal;
    _targetGraphic->SetTint(color);
}

}
