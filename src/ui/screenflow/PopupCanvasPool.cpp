#include "ui/screenflow/PopupCanvasPool.h"

#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"

namespace Quenlow::ScreenFlow {

using namespace Engine;

namespace {

Canvas& MakeLike(const Canvas& root) {
    SceneNode& node = NewNode("[Canvas] - Popup");
    auto& canvas = node.Add<Canvas>();
    canvas.SetRenderMode(root.RenderMode());
    canvas.SetSortOrder(root.SortOrder());
    canvas.SetTargetDisplay(root.TargetDisplay());
    canvas.SetCamera(root.Camera());

    auto& scaler = node.Add<CanvasScaler>();
    if (const auto original = root.Get<CanvasScaler>()) {
        scaler.SetReferenceResolution(original->ReferenceResolution());
        scaler.SetMatch(original->Match());
        scaler.SetScaleFactor(original->ScaleFactor());
        scaler.SetScaleMode(original->ScaleMode());
    }

    auto& raycaster = node.Add<CanvasRaycaster>();
    if (const auto original = root.Get<CanvasRaycaster>())
        raycaster.SetIgnoresReversedGraphics(original->IgnoresReversedGraphics());
    return canvas;
}

}

Canvas& PopupCanvasPool::Take(const Canvas& root, const Handle<Canvas>& original) {
    std::erase(_free, nullptr);
    if (!_free.empty()) {
        Canvas& canvas = *_free.back();
        _free.pop_back();
        canvas.Node().SetActive(true);
        return canvas;
    }
    Canvas& canvas = original ? Copy(*original) : MakeLike(root);
    Part<Scenes>().Keep(canvas.Node());
    canvas.Node().SetActive(true);
    return canvas;
}

void PopupCanvasPool::GiveBack(Canvas& canvas) {
    _free.emplace_back(canvas);
    canvas.Node().SetActive(false);
}

}
