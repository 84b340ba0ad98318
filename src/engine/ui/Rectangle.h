#pragma once

#include "engine/scene/SceneNode.h"

#include <array>

namespace Engine {

class Camera;
class Canvas;

// The transform of everything in a user interface: a rectangle that is placed within the one above it. Its
// anchors are fractions of the parent's rectangle, between which it is stretched; its pivot is the point of
// itself, from 0 to 1, that stands at its object's place and about which it is turned and scaled. y points
// up.
class Rectangle final : public Transform {
public:
    // --- Placing ---

    // Anchored to one point, with a size of its own.
    void Place(const Vector2& anchor, const Vector2& size, const Vector2& anchoredPosition = {});
    // All that places it in one step.
    void SetPlace(const Vector2& anchorMin, const Vector2& anchorMax, const Vector2& anchoredPosition,
        const Vector2& sizeDelta);
    // Over the whole parent, this far from its edges.
    void Fill(float left = 0, float bottom = 0, float right = 0, float top = 0);

    const Vector2& AnchorMin() const { return _anchorMin; }

    const Vector2& AnchorMax() const { return _anchorMax; }

    // The lower left and the upper right anchor, as fractions of the parent's rectangle. Setting them moves
    // the rectangle, whose distances from the anchors stay.
    void SetAnchors(const Vector2& minimum, const Vector2& maximum);

    void SetAnchorMin(const Vector2& anchor) { SetAnchors(anchor, _anchorMax); }

    void SetAnchorMax(const Vector2& anchor) { SetAnchors(_anchorMin, anchor); }

    const Vector2& Pivot() const { return _pivot; }

    void SetPivot(const Vector2& pivot);

    // How much larger it is than the space between its anchors: its size, if they are one point.
    const Vector2& SizeDelta() const { return _sizeDelta; }

    void SetSizeDelta(const Vector2& delta);

    // From the anchors to the pivot; the point between the anchors is that of the pivot.
    const Vector2& AnchoredPosition() const { return _anchoredPosition; }

    void SetAnchoredPosition(const Vector2& position);

    // The same with the place along z.
    Vector3 AnchoredPosition3D() const { return {_anchoredPosition, LocalPosition().z}; }

    void SetAnchoredPosition3D(const Vector3& position);

    // From the lower left anchor to the lower left corner, and from the upper right anchor to the upper right
    // corner.
    Vector2 OffsetMin() const { return _anchoredPosition - _sizeDelta * _pivot; }

    Vector2 OffsetMax() const { return _anchoredPosition + _sizeDelta * (Vector2(1) - _pivot); }

    void SetOffsetMin(const Vector2& offset) { SetOffsets(offset, OffsetMax()); }

    void SetOffsetMax(const Vector2& offset) { SetOffsets(OffsetMin(), offset); }

    void SetOffsets(const Vector2& minimum, const Vector2& maximum);

    // --- Where it is ---

    // In its own space, whose origin is the pivot.
    const Rect& Area() const { return _area; }

    Vector2 Size() const { return _area.Size(); }

    float Width() const { return _area.Width; }

    float Height() const { return _area.Height; }

    // Gives it this size, wherever its anchors are.
    void SetSize(const Vector2& size);
    void SetWidth(float width);
    void SetHeight(float height);

    // Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;

    // The rectangle of the object above, or none.
    Rectangle* Parent() const;

    // --- Points on the screen, in pixels from the lower left ---

    // Where a screen point meets the rectangle's plane, in its own space. Without a camera the canvas lies on
    // the screen itself. None if the view does not meet the plane.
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

    // Works out size and place from the anchors; tells what lies below and the object's components.
    void Update();
    // The parent's rectangle; of no size if there is none.
    Rect ParentArea() const;

    // It is seen again, or no more.
    void TellAboutSwitch();

    // The canvases that show it have to be drawn anew.
    void MarkForDrawing();
    // The layout has to be worked out anew, from the uppermost object on that it may change.
    void MarkForLayout();

    Vector2 _anchorMin{0.5f};
    Vector2 _anchorMax{0.5f};
    Vector2 _pivot{0.5f};
    Vector2 _sizeDelta{100};
    Vector2 _anchoredPosition;
    Rect _area{-50, -50, 100, 100};
    bool _isPlaced = false;
    // The canvas of this object while it is on.
    Canvas* _canvas = nullptr;
    // How many components of this object arrange it.
    int _layoutControllers = 0;
    bool _isMarkedForLayout = false;
    // When it was last marked; see UiLoop::Mark.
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
