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
        Tell();
}

void CanvasGroup::SetTakesPointer(bool takesPointer) {
    if (std::exchange(_takesPointer, takesPointer) != takesPointer)
        Tell();
}

void CanvasGroup::SetIgnoresParentGroups(bool ignores) {
    if (std::exchange(_ignoresParentGroups, ignores) != ignores)
        Tell();
}

void CanvasGroup::Tell() {
    if (Node().IsAsleep())
        return;
    MarkForDrawing();
    Node().TellTree(&Component::OnCanvasGroupChanged);
}

}
