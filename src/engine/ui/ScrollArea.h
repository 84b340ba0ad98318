#pragma once

#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiComponent.h"

namespace Engine {

// What happens at the content's edges.
enum class ScrollLimit {
    None,    // it can be moved away altogether
    Elastic, // it can be pulled beyond them and springs back
    Hard,
};

// Lets the player move content that is larger than its window: by dragging, with inertia, and by the wheel.
class ScrollArea final : public UiComponent,
                         public IPotentialDragHandler,
                         public IBeginDragHandler,
                         public IDragHandler,
                         public IEndDragHandler,
                         public IScrollHandler {
public:
    // What is moved, or none.
    const Handle<Engine::Rectangle>& Content() const { return _content; }

    void SetContent(Handle<Engine::Rectangle> content) { _content = std::move(content); }

    // The window through which the content is seen; the object's own rectangle if there is none.
    const Handle<Engine::Rectangle>& Viewport() const { return _viewport; }

    void SetViewport(Handle<Engine::Rectangle> viewport) { _viewport = std::move(viewport); }

    bool IsHorizontal() const { return _scrolls[0]; }

    void SetHorizontal(bool scrolls) { _scrolls[0] = scrolls; }

    bool IsVertical() const { return _scrolls[1]; }

    void SetVertical(bool scrolls) { _scrolls[1] = scrolls; }

    ScrollLimit Limit() const { return _limit; }

    void SetLimit(ScrollLimit limit) { _limit = limit; }

    // How long a pulled content takes to come back, in seconds.
    float Elasticity() const { return _elasticity; }

    void SetElasticity(float seconds) { _elasticity = seconds; }

    // Whether the content moves on after a drag.
    bool HasInertia() const { return _hasInertia; }

    void SetInertia(bool hasInertia) { _hasInertia = hasInertia; }

    // Which part of its speed is left after a second of gliding.
    float Deceleration() const { return _deceleration; }

    void SetDeceleration(float rate) { _deceleration = rate; }

    // How far one step of the wheel goes: about three rows of a usual list, and never past what has not been
    // seen.
    float WheelStep() const { return _wheelStep; }

    void SetWheelStep(float units) { _wheelStep = units; }

    const Vector2& Velocity() const { return _velocity; }

    void SetVelocity(const Vector2& velocity) { _velocity = velocity; }

    void StopMovement() { _velocity = {}; }

    // From (0, 0), where the content's lower left is seen, to (1, 1) for the upper right.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(const Vector2& position);

    void SetHorizontalPosition(float position) { SetNormalizedPosition({position, NormalizedPosition().y}); }

    void SetVerticalPosition(float position) { SetNormalizedPosition({NormalizedPosition().x, position}); }

    bool IsDragging() const { return _isDragging; }

    // Raised once in each frame in which the content has moved or the sizes have changed, whoever did it,
    // with the normalized position.
    EventPort<void(const Vector2&)>& Scrolled() { return _scrolled; }

    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLate() override;

private:
    // The content's corners in the window's space.
    Rect ContentArea() const;
    Engine::Rectangle& Window() const;
    // How far the content would have to go to fill the window again.
    Vector2 Overshoot(const Vector2& moved = {}) const;
    void MoveTo(Vector2 position);
    // Moves on by itself: with its inertia, and back from beyond its edges.
    void Glide(float seconds);

    Handle<Engine::Rectangle> _content;
    Handle<Engine::Rectangle> _viewport;
    std::array<bool, 2> _scrolls{true, true};
    ScrollLimit _limit = ScrollLimit::Elastic;
    float _elasticity = 0.1f;
    bool _hasInertia = true;
    float _deceleration = 0.135f;
    float _wheelStep = 240;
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
