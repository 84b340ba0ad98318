#include "engine/ui/UiLoop.h"

#include "engine/core/Log.h"
#include "engine/graphics/Graphics.h"
#include "engine/ui/Layout.h"

namespace Engine {

namespace {

// If parts of a layout keep changing each other, its update ends after this many rounds and goes on in the
// next frame.
constexpr int MostRounds = 10;

// Calls all layout controllers of a tree for one axis, from the top down.
void ArrangeTree(const SceneNode& node, int axis) {
    if (!node.IsActiveSelf())
        return;
    // The size of an object itself is set before the places of its children.
    for (const bool isOwnSize : {true, false}) {
        node.Visit<LayoutController>([&](LayoutController& controller) {
            if (controller.IsEnabled() && (dynamic_cast<ContentFitter*>(&controller) != nullptr) == isOwnSize)
                Log::Guard([&] { controller.Arrange(axis); }, &controller);
            return false;
        });
    }
    for (int i = 0; i < node.ChildCount(); ++i)
        ArrangeTree(node.Child(i), axis);
}

}

UiLoop::UiLoop() {
    // Graphics draws what the canvases show, so it has to exist.
    Part<Graphics>();
}

void UiLoop::Add(Canvas& canvas) {
    const auto place = std::ranges::upper_bound(_canvases, canvas.Id(), {}, &Canvas::Id);
    _canvases.insert(place, &canvas);
}

void UiLoop::UpdateLayout() {
    for (int round = 0; round < MostRounds && !_marked.empty(); ++round) {
        for (const Handle<Rectangle>& root : std::exchange(_marked, {})) {
            if (!root)
                continue;
            root->_isMarkedForLayout = false;
            if (!root->Node().IsActive())
                continue;
            ++_layoutsDone;
            Arrange(*root);
        }
    }
}

void UiLoop::Arrange(Rectangle& rectangle) {
    const bool wasArranging = std::exchange(_isArranging, true);
    for (const int axis : {0, 1})
        ArrangeTree(rectangle.Node(), axis);
    _isArranging = wasArranging;
}

void UiLoop::Update() {
    const std::vector<Handle<Canvas>> canvases(_canvases.begin(), _canvases.end());
    for (const Handle<Canvas>& canvas : canvases) {
        if (canvas)
            canvas->FitToScreen();
    }
    UpdateLayout();
    for (const Handle<Canvas>& canvas : canvases) {
        if (!canvas || !canvas->IsShown())
            continue;
        if (canvas->IsOnScreen())
            Part<Graphics>().Show(canvas->Picture(), 1, canvas->SortOrder());
        else
            canvas->ShowInWorld();
    }
}

}
