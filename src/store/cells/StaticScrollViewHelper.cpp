#include "store/cells/StaticScrollViewHelper.h"

#include "engine/core/Clock.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

using namespace Engine;

Vector2 StaticScrollViewHelper::CalculateFocusedScrollPosition(
    const ScrollArea& scrollView, const Vector2& focusPoint) {
    const Engine::Rectangle& content = *scrollView->Content();
    const Vector2 scale(content.LocalScale());
    const Vector2 size = content.Size() * scale;
    const Vector2 window = content.Parent()->Size();
    const std::array scrolls = {scrollView->IsHorizontal(), scrollView->IsVertical()};
    Vector2 position = scrollView->NormalizedPosition();
    for (const int axis : {0, 1}) {
        if (scrolls[static_cast<std::size_t>(axis)] && size[axis] > window[axis])
            position[axis] =
                Clamp01((focusPoint[axis] * scale[axis] - window[axis] / 2) / (size[axis] - window[axis]));
    }
    return position;
}

Vector2 StaticScrollViewHelper::CalculateFocusedScrollPosition(
    const ScrollArea& scrollView, const Item& item) {
    const Engine::Rectangle& content = *scrollView->Content();
    const Vector2 middle(content.ToLocal(item->ToWorld({item->Area().Center(), 0})));
    return CalculateFocusedScrollPosition(scrollView, middle + content.Size() * content.Pivot());
}

Routine StaticScrollViewHelper::LerpToScrollPositionCoroutine(
    ScrollArea scrollView, Vector2 targetNormalizedPos, float speed) {
    const Vector2 start = scrollView->NormalizedPosition();
    for (float t = 0; t < 1; t += speed * Clock::UnscaledFrameDuration()) {
        scrollView->SetNormalizedPosition(Lerp(start, targetNormalizedPos, 1 - (1 - t) * (1 - t)));
        co_await NextFrame();
    }
    scrollView->SetNormalizedPosition(targetNormalizedPos);
}

}
