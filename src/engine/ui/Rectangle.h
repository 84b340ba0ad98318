#pragma once

#include "engine/scene/SceneNode.h"

#include <array>

namespace Engine {

class Camera;
class Canvas;

// The transform of everything in a user interface: a rectangle that is placed within that of the parent. Its
// anchors are points of the parent's rectangle, as fractions, between which it is stretched. Its pivot is a
// point of its own, as a fraction, that lies at its object's position and about which it is rotated and
// scaled. y points up.
class Rectangle final : public Transform {
public:
    // --- Placing ---

    // Anchors the rectangle to one point, with a size of its own.
    void Place(const Vector2& anchor, const Vector2& size, const Vector2& anchoredPosition = {});
    // Sets everything that places the rectangle in one step.
    void SetPlace(const Vector2& anchorMin, const Vector2& anchorMax, const Vector2& anchoredPosition,
        const Vector2& sizeDelta);
    // Stretches the rectangle over the whole parent, at these distances from its edges.
    void Fill(float left = 0, float bottom = 0, float right = 0, float top = 0);

    // The lower left anchor.
    const Vector2& AnchorMin() const { return _anchorMin; }

    // The upper right anchor.
    const Vector2& AnchorMax() const { return _anchorMax; }

    // Sets both anchors. This moves the rectangle, whose distances from the anchors stay.
    void SetAnchors(const Vector2& minimum, const Vector2& maximum);

    const Vector2& Pivot() const { return _pivot; }

    void SetPivot(const Vector2& pivot);

    // How much larger the rectangle is than the space between its anchors. If they are one point, this is its
    // size.
    const Vector2& SizeDelta() const { return _sizeDelta; }

    void SetSizeDelta(const Vector2& delta);

    // The distance of the pivot from the point that lies at the same fraction between the anchors.
    const Vector2& AnchoredPosition() const { return _anchoredPosition; }

    void SetAnchoredPosition(const Vector2& position);

    // The same, with the local z.
    Vector3 AnchoredPosition3D() const { return {_anchoredPosition, LocalPosition().z}; }

    void SetAnchoredPosition3D(const Vector3& position);

    // The distance of the lower left corner from the lower left anchor.
    Vector2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }

    // The distance of the upper right corner from the upper right anchor.
    Vector2 OffsetMax() const { return _anchoredPosition + _sizeDelta * (Vector2(1) - _pivot); }

    void SetOffsets(const Vector2& minimum, const Vector2& maximum);

    // --- Size and position ---

    // The rectangle in its own space, whose origin is the pivot.
    const Rect& Area() const { return _area; }

    Vector2 Size() const { return _area.Size(); }

    float Width() const { return _area.Width; }

    float Height() const { return _area.Height; }

    // Sets the size, wherever the anchors are.
    void SetSize(const Vector2& size);

    // The corners in the world: lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;

    // The rectangle of the parent, or null.
    Rectangle* Parent() const;

    // --- Points on the screen, in pixels from the lower left ---

    // Converts a point on the screen to the rectangle's space, by where the ray through it meets the
    // rectangle's plane. Without a camera, the canvas lies on the screen itself. Returns none if the ray does
    // not meet the plane.
    std::optional<Vector2> ScreenToLocal(const Vector2& point, const Handle<Camera>& camera = nullptr) const;
    bool ContainsScreenPoint(const Vector2& point, const Handle<Camera>& camera = nullptr) const;

    void SetLocalPosition(const Vector3& position) override;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void OnLocalPlaceSet() override;
    void OnPlaced() override;
    void OnChildrenChanged() override;

private:
    friend class Canvas;
    friend class LayoutController;
    friend class UiLoop;
    friend class UiComponent;

    // Computes size and position from the anchors. If they change, updates the children and notifies the
    // components of the object.
    void Update();
    // The rectangle of the parent; empty if there is none.
    Rect ParentArea() const;

    // Marks the rectangle and its parent for drawing and layout, after the object or its canvas was enabled
    // or disabled.
    void MarkVisibilityChanged();

    // Marks the canvases that show the rectangle for being drawn anew.
    void MarkForDrawing();
    // Marks the uppermost object whose layout may depend on this rectangle for being arranged anew.
    void MarkForLayout();

    Vector2 _anchorMin{0.5f};
    Vector2 _anchorMax{0.5f};
    Vector2 _pivot{0.5f};
    Vector2 _sizeDelta{100};
    Vector2 _anchoredPosition;
    Rect _area{-50, -50, 100, 100};
    bool _isPlaced = false;
    // The canvas of this object while it is enabled, or null.
    Canvas* _canvas = nullptr;
    // The number of enabled layout controllers on this object.
    int _layoutControllers = 0;
    bool _isMarkedForLayout = false;
    // The number of UiLoop::Mark when the rectangle was last marked for drawing.
    unsigned _drawingMark = 0;
};

// Adds a child with a rectangle.
Rectangle& AddRectangle(SceneNode& parent, std::string name);

// Adds a child with a rectangle and a component of this class.
template <class T>
T& AddWidget(SceneNode& parent, std::string name) {
    return AddRectangle(parent, std::move(name)).Node().template Add<T>();
}

template <class T>
T& AddWidget(const Component& parent, std::string name) {
    return AddWidget<T>(parent.Node(), std::move(name));
}

}
