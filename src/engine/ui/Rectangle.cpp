#include "engine/ui/Rectangle.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiLoop.h"

namespace Engine {

void Rectangle::Place(const Vector2& anchor, const Vector2& size, const Vector2& anchoredPosition) {
    SetPlace(anchor, anchor, anchoredPosition, size);
}

void Rectangle::SetPlace(const Vector2& anchorMin, const Vector2& anchorMax, const Vector2& anchoredPosition,
    const Vector2& sizeDelta) {
    _anchorMin = anchorMin;
    _anchorMax = anchorMax;
    _anchoredPosition = anchoredPosition;
    _sizeDelta = sizeDelta;
    Update();
}

void Rectangle::Fill(float left, float bottom, float right, float top) {
    _anchorMin = Vector2(0);
    _anchorMax = Vector2(1);
    SetOffsets({left, bottom}, {-right, -top});
}

void Rectangle::SetAnchors(const Vector2& minimum, const Vector2& maximum) {
    _anchorMin = minimum;
    _anchorMax = maximum;
    Update();
}

void Rectangle::SetPivot(const Vector2& pivot) {
    _pivot = pivot;
    Update();
}

void Rectangle::SetSizeDelta(const Vector2& delta) {
    _sizeDelta = delta;
    Update();
}

void Rectangle::SetAnchoredPosition(const Vector2& position) {
    _anchoredPosition = position;
    Update();
}

void Rectangle::SetAnchoredPosition3D(const Vector3& position) {
    _anchoredPosition = Vector2(position);
    if (position.z != LocalPosition().z)
        Transform::SetLocalPosition({Vector2(LocalPosition()), position.z});
    Update();
}

void Rectangle::SetOffsets(const Vector2& minimum, const Vector2& maximum) {
    _sizeDelta = maximum - minimum;
    _anchoredPosition = minimum + _sizeDelta * _pivot;
    Update();
}

void Rectangle::SetSize(const Vector2& size) {
    SetSizeDelta(size - ParentArea().Size() * (_anchorMax - _anchorMin));
}

std::array<Vector3, 4> Rectangle::WorldCorners() const {
    const Vector2 low = _area.Min();
    const Vector2 high = _area.Max();
    return {ToWorld({low.x, low.y, 0}), ToWorld({low.x, high.y, 0}), ToWorld({high.x, high.y, 0}),
        ToWorld({high.x, low.y, 0})};
}

Rectangle* Rectangle::Parent() const {
    const SceneNode* const parent = Node().Parent();
    return parent ? dynamic_cast<Rectangle*>(&parent->Transform()) : nullptr;
}

Rect Rectangle::ParentArea() const {
    const Rectangle* const parent = Parent();
    return parent ? parent->_area : Rect();
}

void Rectangle::Update() {
    const Rect parent = ParentArea();
    const Vector2 size = parent.Size() * (_anchorMax - _anchorMin) + _sizeDelta;
    const Rect area{-_pivot.x * size.x, -_pivot.y * size.y, size.x, size.y};
    const Vector2 anchor = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
    const Vector2 position = parent.Min() + parent.Size() * anchor + _anchoredPosition;

    const bool hasMoved = position != Vector2(LocalPosition());
    const bool isResized = area != _area;
    if (!hasMoved && !isResized)
        return;
    _area = area;
    if (hasMoved)
        Transform::SetLocalPosition({position, LocalPosition().z});
    const SceneNode& node = Node();
    if (isResized) {
        MarkForDrawing();
        for (int i = 0; i < node.ChildCount(); ++i) {
            if (auto* const child = dynamic_cast<Rectangle*>(&node.Child(i).Transform()))
                child->Update();
        }
    }
    if (node.IsAsleep())
        return;
    if (isResized && !Part<UiLoop>().IsArranging())
        MarkForLayout();
    node.NotifyComponents(&Component::OnRectangleChanged);
}

std::optional<Vector2> Rectangle::ScreenToLocal(const Vector2& point, const Handle<Camera>& camera) const {
    // The world of an overlay is the screen itself.
    const Ray ray = camera ? camera->ScreenToRay(point) : Ray{{point, 0}, Axis::Forward};
    const Matrix4 toLocal = glm::inverse(WorldMatrix());
    const Vector3 origin = TransformPoint(toLocal, ray.Origin);
    const Vector3 direction = TransformVector(toLocal, ray.Direction);
    if (std::abs(direction.z) < 1e-6f * Length(direction))
        return {};
    const float distance = -origin.z / direction.z;
    if (camera && distance < 0)
        return {};
    return Vector2(origin + direction * distance);
}

bool Rectangle::ContainsScreenPoint(const Vector2& point, const Handle<Camera>& camera) const {
    const std::optional<Vector2> local = ScreenToLocal(point, camera);
    return local && _area.Contains(*local);
}

void Rectangle::SetLocalPosition(const Vector3& position) {
    const Rect parent = ParentArea();
    const Vector2 anchor = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
    SetAnchoredPosition3D({Vector2(position) - parent.Min() - parent.Size() * anchor, position.z});
}

void Rectangle::OnLocalPlaceSet() {
    Transform::OnLocalPlaceSet();
    // The picture of a canvas in the world moves with the canvas and stays the same.
    if (!_canvas || _canvas->IsOnScreen() || !_canvas->IsDrawnByItself())
        MarkForDrawing();
}

void Rectangle::OnPlaced() {
    Transform::OnPlaced();
    // At first, the rectangle takes over the position of the plain transform that it replaces.
    if (!std::exchange(_isPlaced, true))
        _anchoredPosition = Vector2(LocalPosition());
    Update();
    // This rectangle may be marked already although its new parents are not, so marking begins at the parent.
    if (Rectangle* const parent = Parent())
        parent->MarkForDrawing();
    MarkForLayout();
}

void Rectangle::OnChildrenChanged() {
    if (IsDestroyed())
        return;
    MarkForDrawing();
    MarkForLayout();
}

void Rectangle::OnEnabled() {
    MarkVisibilityChanged();
    // Canvas groups above may have changed before this object was made.
    Node().NotifyComponents(&Component::OnCanvasGroupChanged);
}

void Rectangle::OnDisabled() {
    MarkVisibilityChanged();
}

void Rectangle::MarkVisibilityChanged() {
    OnChildrenChanged();
    if (Rectangle* const parent = Parent())
        parent->OnChildrenChanged();
}

void Rectangle::MarkForDrawing() {
    if (Node().IsAsleep())
        return;
    const unsigned mark = Part<UiLoop>().Mark();
    for (const SceneNode* node = &Node(); node; node = node->Parent()) {
        auto* const rectangle = dynamic_cast<Rectangle*>(&node->Transform());
        if (!rectangle)
            continue;
        if (std::exchange(rectangle->_drawingMark, mark) == mark ||
            (rectangle->_canvas && rectangle->_canvas->OverridesSorting()))
            return;
    }
}

void Rectangle::MarkForLayout() {
    if (Node().IsAsleep())
        return;
    Rectangle* root = _layoutControllers > 0 ? this : nullptr;
    for (Rectangle* above = Parent(); above && above->_layoutControllers > 0; above = above->Parent())
        root = above;
    if (root && !std::exchange(root->_isMarkedForLayout, true))
        Part<UiLoop>().MarkForLayout(*root);
}

Rectangle& AddRectangle(SceneNode& parent, std::string name) {
    return parent.AddChild(std::move(name)).Add<Rectangle>();
}

}
