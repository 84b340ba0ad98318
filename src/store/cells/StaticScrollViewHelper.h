#pragma once

#include "engine/tasks/Routine.h"
#include "engine/ui/ScrollArea.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

// Scrolls a point or an item to the middle of the window, or as near to it as the content's edges allow.
class StaticScrollViewHelper {
public:
    using ScrollArea = Engine::Handle<Engine::ScrollArea>;
    using Item = Engine::Handle<Engine::Rectangle>;

    StaticScrollViewHelper() = delete;

    // The normalized scroll position for a point, which is measured from the content's lower left corner.
    static Engine::Vector2 CalculateFocusedScrollPosition(
        const ScrollArea& scrollView, const Engine::Vector2& focusPoint);
    static Engine::Vector2 CalculateFocusedScrollPosition(const ScrollArea& scrollView, const Item& item);

    static void FocusAtPoint(const ScrollArea& scrollView, const Engine::Vector2& focusPoint) {
        scrollView->SetNormalizedPosition(CalculateFocusedScrollPosition(scrollView, focusPoint));
    }

    static void FocusOnItem(const ScrollArea& scrollView, const Item& item) {
        scrollView->SetNormalizedPosition(CalculateFocusedScrollPosition(scrollView, item));
    }

    // Scrolls over time. A speed of 1 takes one second.
    static Engine::Routine LerpToScrollPositionCoroutine(
        ScrollArea scrollView, Engine::Vector2 targetNormalizedPos, float speed);

    static Engine::Routine FocusAtPointCoroutine(
        const ScrollArea& scrollView, const Engine::Vector2& focusPoint, float speed) {
        return LerpToScrollPositionCoroutine(
            scrollView, CalculateFocusedScrollPosition(scrollView, focusPoint), speed);
    }

    static Engine::Routine FocusOnItemCoroutine(const ScrollArea& scrollView, const Item& item, float speed) {
        return LerpToScrollPositionCoroutine(
            scrollView, CalculateFocusedScrollPosition(scrollView, item), speed);
    }
};

}
