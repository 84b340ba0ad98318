/*
 * Stores what a group allows and tells the objects below when that changes. A new opacity only
 * asks for a repaint, while the other settings also notify the components of the tree, unless the
 * object is asleep.
 */
#include "engine/ui/CanvasGroup.h"

namespace Engine {

void CanvasGroup::SetAlpha(float alpha) {
    if (_alpha == alpha)
        return;
    _alpha = alpha;
    MarkForDrawing();
}

void CanvasGroup::SetInteractable(bool isInteractable) {
    if (std::exchange(_isInteractable, isInteractable) != isInteractable)
        NotifyGroupChanged();
}

void CanvasGroup::SetTakesPointer(bool takesPointer) {
    if (std::exchange(_takesPointer, takesPointer) != takesPointer)
        NotifyGroupChanged();
}

void CanvasGroup::SetIgnoresParentGroups(bool ignores) {
    if (std::exchange(_ignoresParentGroups, ignores) != ignores)
        NotifyGroupChanged();
}

bool CanvasGroup::AllowUseOf(const SceneNode& control) {
    bool isAllowed = true;
    bool isEnd = false;
    for (const SceneNode* node = &control; node && isAllowed && !isEnd; node = node->Parent()) {
        node->Visit<CanvasGroup>([&](const CanvasGroup& group) {
            isAllowed = isAllowed && (group.IsInteractable() || !group.IsEnabled());
            // This ends the climb to the parents only: further groups on the same object still
            // count, so one of them can forbid the use.
            isEnd = isEnd || group.IgnoresParentGroups();
            return false;
        });
    }
    return isAllowed;
}

void CanvasGroup::NotifyGroupChanged() {
    if (Node().IsAsleep())
        return;
    MarkForDrawing();
    Node().NotifyTree(&Component::OnCanvasGroupChanged);
}

}
