/*
 * Walks the tree below a canvas in painting order and hands each enabled graphic to a visitor,
 * with the view that applies to it. The view is passed down by value, so what an object adds to it
 * reaches its descendants but not its siblings.
 */
#include "engine/ui/CanvasView.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"

namespace Engine {

namespace {

using Visitor = std::function<void(Graphic&, const CanvasView&)>;

// Areas that do not meet give an empty rectangle, not a negative one: 0 to 10 and 20 to 30 become
// 20 to 20.
Rect Intersection(const Rect& a, const Rect& b) {
    const Vector2 low = glm::max(a.Min(), b.Min());
    return Rect::Between(low, glm::max(glm::min(a.Max(), b.Max()), low));
}

// Limits the view to the object's rectangle.
void Clip(CanvasView& view, const Rectangle& rectangle) {
    const Rect window = view.PlaceOf(rectangle.Area());
    view.Clip = view.Clip ? Intersection(*view.Clip, window) : window;
}

// Applies the groups of an object to the view of the object above it.
void ApplyGroups(CanvasView& view, const SceneNode& node) {
    CanvasView own;
    bool ignoresParents = false;
    node.Visit<CanvasGroup>([&](const CanvasGroup& group) {
        if (group.IsEnabled()) {
            own.Alpha *= group.Alpha();
            own.TakesPointer = own.TakesPointer && group.TakesPointer();
            ignoresParents = ignoresParents || group.IgnoresParentGroups();
        }
        return false;
    });
    // Groups of the same object multiply even if one ignores its parents. With 0.5 above and 0.8
    // here the result is 0.4, or 0.8 if the parents are ignored.
    view.Alpha = ignoresParents ? own.Alpha : view.Alpha * own.Alpha;
    view.TakesPointer = own.TakesPointer && (ignoresParents || view.TakesPointer);
}

void VisitChildren(const SceneNode& node, const CanvasView& view, const Visitor& visit);

void VisitNode(const SceneNode& node, CanvasView view, const Visitor& visit) {
    if (!node.IsActiveSelf())
        return;
    bool isShownElsewhere = false;
    node.Visit<Canvas>([&](const Canvas& canvas) {
        // A disabled canvas hides all that is below it, and one that overrides the sorting has its
        // own picture.
        isShownElsewhere = !canvas.IsEnabled() || canvas.OverridesSorting();
        return true;
    });
    if (isShownElsewhere)
        return;
    const Transform& transform = node.Transform();
    view.Placement = view.Placement * PlacementMatrix(transform.LocalPosition(), transform.LocalRotation(),
                                          transform.LocalScale());
    VisitChildren(node, view, visit);
}

// Visits the object's own graphics first, then those below it.
void VisitChildren(const SceneNode& node, const CanvasView& outer, const Visitor& visit) {
    CanvasView view = outer;
    ApplyGroups(view, node);
    node.Visit<Graphic>([&](Graphic& graphic) {
        if (graphic.IsEnabled())
            visit(graphic, view);
        return false;
    });
    // Masks come after the object's own graphics, so they clip only what is below the object.
    node.Visit<Mask>([&](const Mask& mask) {
        if (mask.IsEnabled())
            Clip(view, mask.Rectangle());
        return true;
    });
    if (view.Clip && (view.Clip->Width <= 0 || view.Clip->Height <= 0))
        return;
    for (int i = 0; i < node.ChildCount(); ++i)
        VisitNode(node.Child(i), view, visit);
}

}

Rect CanvasView::PlaceOf(const Rect& area) const {
    // The middle, and the largest distance of the corners from it along each axis.
    const Vector2 middle(TransformPoint(Placement, {area.Center(), 0}));
    const Vector2 half = area.Size() * 0.5f;
    // The columns of the matrix show where the axes go. For an area of 4 x 2 turned by 90 degrees,
    // the half sizes 2 and 1 give a reach of (1, 2), a box of 2 x 4.
    const Vector2 reach = glm::abs(Vector2(Placement[0]) * half.x) + glm::abs(Vector2(Placement[1]) * half.y);
    return Rect::Between(middle - reach, middle + reach);
}

void VisitGraphics(const Canvas& canvas, const Visitor& visit) {
    CanvasView view;
    // On the screen the picture is in pixels; otherwise the matrix stays the identity and the
    // units are those of the canvas.
    if (canvas.IsOnScreen())
        view.Placement = canvas.Transform().WorldMatrix();
    // The groups above a canvas apply to it too, the masks do not.
    std::vector<const SceneNode*> above;
    for (const SceneNode* node = canvas.Node().Parent(); node; node = node->Parent())
        above.push_back(node);
    // From the top down, because a group that ignores its parents discards what has been gathered
    // before it.
    for (std::size_t i = above.size(); i-- > 0;)
        ApplyGroups(view, *above[i]);
    VisitChildren(canvas.Node(), view, visit);
}

}
