#pragma once

#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiComponent.h"

namespace Engine {

// What happens at the edges of the content.
enum class ScrollLimit {
    Elastic, // the content can be pulled beyond them and springs back
    Hard,    // the content stops
};

// Lets the player move content that is larger than its window: by dragging, with inertia, and by the mouse
// wheel.
class ScrollArea final : public UiComponent,
                         public IPotentialDragHandler,
                         public IBeginDragHandler,
                         public IDragHandler,
                         public IEndDragHandler,
                         public IScrollHandler {
public:
    // The rectangle that is moved, or none.
    const Handle<Engine::Rectangle>& Content() const { return _content; }

    void SetContent(Handle<Engine::Rectangle> content) { _content = std::move(content); }

    bool IsHorizontal() const { return _scrolls[0]; }

    void SetHorizontal(bool scrolls) { _scrolls[0] = scrolls; }

    bool IsVertical() const { return _scrolls[1]; }

    void SetVertical(bool scrolls) { _scrolls[1] = scrolls; }

    ScrollLimit Limit() const { return _limit; }

    void SetLimit(ScrollLimit limit) { _limit = limit; }

    const Vector2& Velocity() const { return _velocity; }

    void SetVelocity(const Vector2& velocity) { _velocity = velocity; }

    void StopMovement() { _velocity = {}; }

    // Which part of the content is seen: from (0, 0) for its lower left to (1, 1) for its upper right.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(const Vector2& position);

    void SetHorizontalPosition(float position) { SetNormalizedPosition({position, NormalizedPosition().y}); }

    void SetVerticalPosition(float position) { SetNormalizedPosition({NormalizedPosition().x, position}); }

    bool IsDragging() const { return _isDragging; }

    // Raised with the normalized position, once in each frame in which the content has moved or the sizes
    // have changed for any reason.
    EventPort<void(const Vector2&)>& Scrolled() { return _scrolled; }

    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;
    void OnDisabled() override;
    void OnLate() override;

private:
    // The rectangle of the content in the window's space.
    Rect ContentArea() const;
    // How far the content would have to go to fill the window again, after it has moved by `moved`.
    Vector2 Overshoot(const Vector2& moved = {}) const;
    void MoveTo(Vector2 position);
    // Moves the content on by its inertia, and back from beyond its edges.
    void Glide(float seconds);

    Handle<Engine::Rectangle> _content;
    std::array<bool, 2> _scrolls{true, true};
    ScrollLimit _limit = ScrollLimit::Elastic;
    Vector2 _velocity;
    bool _isDragging = false;
    Vector2 _dragStart;
    Vector2 _contentStart;
    Vector2 _lastPosition;
    Rect _lastContent;
    Rect _lastWindow;
    Event<void(const Vector2&)> _scrolled;
};

}
