/*
 * Lends canvases to popups and takes them back for reuse. Get prefers an idle canvas and makes a
 * new one only if none is left; Release switches a canvas off and puts it on the idle list, from
 * which the last one released is taken first.
 */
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

Canvas& PopupCanvasPool::Get(const Canvas& root, const Handle<Canvas>& canvasTemplate) {
    // Drops canvases that were destroyed while idle, since the code below dereferences the last
    // entry.
    std::erase(_idle, nullptr);
    if (!_idle.empty()) {
        Canvas& canvas = *_idle.back();
        _idle.pop_back();
        canvas.Node().SetActive(true);
        return canvas;
    }
    Canvas& canvas = canvasTemplate ? Copy(*canvasTemplate) : MakeLike(root);
    // Needed only for a new canvas, because an idle one was kept when it was made.
    Part<Scenes>().Keep(canvas.Node());
    canvas.Node().SetActive(true);
    return canvas;
}

void PopupCanvasPool::Release(Canvas& canvas) {
    _idle.emplace_back(canvas);
    canvas.Node().SetActive(false);
}

}
