#include "engine/ui/UiComponent.h"

#include "engine/ui/Canvas.h"

namespace Engine {

Canvas* UiComponent::NearestCanvas() const {
    return GetInParents<Canvas>().Get();
}

void UiComponent::MarkForDrawing() const {
    Rectangle().MarkForDrawing();
}

void UiComponent::MarkForLayout() const {
    Rectangle().MarkForLayout();
}

}
