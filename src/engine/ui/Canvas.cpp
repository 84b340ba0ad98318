/*
 * Fits root canvases to the screen or to a camera's view, and paints the graphics below a canvas
 * into a draw list that is kept until something changes. Picture() compares the rectangle's
 * drawing mark with the mark of the last painting and repaints only if the former is newer.
 * CanvasScaler supplies the number of pixels per unit, and its setters make the canvas fit itself
 * again. While enabled, a canvas is registered with UiLoop and a raycaster with UiEvents.
 */
#include "engine/ui/Canvas.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/Renderer.h"
#include "engine/ui/CanvasView.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/UiLoop.h"

namespace Engine {

namespace {

// The part of the reference height that a compromise leaves on the widest screen. A phone has about as much.
constexpr float LeastHeight = 0.9f;

// At least one pixel each way, since FactorFor() takes logarithms of ratios of these sizes.
Vector2 ScreenSize() {
    const auto& device = Part<DeviceInfo>();
    return {std::max(device.ScreenWidth(), 1), std::max(device.ScreenHeight(), 1)};
}

}

// Draws a canvas that stands in the world.
class Canvas::WorldRenderer final : public DrawListRenderer {
public:
    Handle<Canvas> _canvas;

private:
    const DrawList& List() override { return *_canvas->Picture(); }

    Engine::Bounds LocalBounds() const override {
        return _canvas ? _canvas->PictureBounds() : Engine::Bounds();
    }
};

void Canvas::SetRenderMode(Engine::RenderMode mode) {
    if (_renderMode == mode)
        return;
    _renderMode = mode;
    // ShowInWorld() is what switches the renderer on again.
    if (_renderer)
        _renderer->SetEnabled(false);
    FitToScreen();
    MarkForDrawing();
}

void Canvas::SetSortOrder(int order) {
    _sortOrder = order;
}

void Canvas::SetOverridesSorting(bool overrides) {
    // Both the picture that the canvas leaves and the one that it joins change.
    MarkForDrawing();
    _overridesSorting = overrides;
    MarkForDrawing();
    if (const SceneNode* const parent = Node().Parent(); parent && !Node().IsAsleep()) {
        if (auto* const above = dynamic_cast<Engine::Rectangle*>(&parent->Transform()))
            above->MarkForDrawing();
    }
}

void Canvas::SetTargetDisplay(int display) {
    _targetDisplay = display;
}

void Canvas::SetCamera(Handle<Engine::Camera> camera) {
    _camera = std::move(camera);
    FitToScreen();
}

void Canvas::SetPlaneDistance(float distance) {
    _planeDistance = distance;
    FitToScreen();
}

Canvas& Canvas::Root() const {
    auto* root = const_cast<Canvas*>(this);
    // The walk goes on past the first canvas it finds, so that the uppermost one wins.
    for (const SceneNode* node = Node().Parent(); node; node = node->Parent()) {
        if (const Handle<Canvas> canvas = node->Get<Canvas>())
            root = canvas.Get();
    }
    return *root;
}

bool Canvas::IsDrawnByItself() const {
    return _overridesSorting || &Root() == this;
}

bool Canvas::IsOnScreen() const {
    const Canvas& root = Root();
    return root._renderMode == RenderMode::Overlay ||
           (root._renderMode == RenderMode::Camera && !root._camera);
}

bool Canvas::IsShown() const {
    const Canvas& root = Root();
    return IsOn() && IsDrawnByItself() && root.IsOn() && root._targetDisplay == 0;
}

Handle<Camera> Canvas::EventCamera() const {
    if (IsOnScreen())
        return nullptr;
    const Canvas& root = Root();
    // An upper canvas in the mode Camera has its camera here, as it would count as on the screen
    // without one. The main camera thus stands in only for the mode World.
    return root._camera ? root._camera : Camera::Main();
}

void Canvas::FitToScreen() {
    if (Node().IsAsleep() || _renderMode == RenderMode::World || &Root() != this)
        return;
    Vector2 screen = ScreenSize();
    // Here the mode is Camera and the camera is set: World has returned above, and IsOnScreen()
    // covers a missing camera.
    if (!IsOnScreen())
        screen = glm::max(_camera->PixelRectangle().Size(), Vector2(1));
    const Handle<CanvasScaler> scaler = Get<CanvasScaler>();
    _scaleFactor = scaler ? scaler->FactorFor(screen) : 1;

    Engine::Rectangle& rectangle = Rectangle();
    Vector3 position(screen * 0.5f, 0);
    Quaternion rotation(1, 0, 0, 0);
    float scale = _scaleFactor;
    if (!IsOnScreen()) {
        position = _camera->ViewportToWorld({0.5f, 0.5f, _planeDistance});
        rotation = _camera->Transform().Rotation();
        const Vector3 top = _camera->ViewportToWorld({0.5f, 1, _planeDistance});
        // Twice the way from the middle to the top is the height of the view in the world. If that
        // is 10 for 1000 pixels and the factor is 2, a unit becomes 2 * 10 / 1000 = 0.02 long, and
        // the canvas, 1000 / 2 = 500 units high, fills the view exactly.
        scale *= 2 * Distance(position, top) / screen.y;
    }
    rectangle.SetPivot(Vector2(0.5f));
    rectangle.SetSize(screen / _scaleFactor);
    // Moving a canvas on the screen redraws it, so rounding errors must not move it.
    if (!IsOnScreen() || Distance(rectangle.Position(), position) > 0.01f ||
        rectangle.LocalRotation() != rotation)
        rectangle.SetPlacement(position, rotation);
    if (rectangle.LocalScale() != Vector3(scale))
        rectangle.SetLocalScale(Vector3(scale));
}

const Ref<DrawList>& Canvas::Picture() {
    if (Rectangle()._drawingMark > _paintedMark)
        Paint();
    return _picture;
}

void Canvas::Paint() {
    auto& loop = Part<UiLoop>();
    // The mark is taken, and the next one begun, before the graphics paint. Picture() looks for a
    // strictly higher mark, so a change during the painting would otherwise be missed.
    _paintedMark = loop.Mark();
    loop.BeginNextMark();
    ++_picturesMade;
    _picture->Clear();
    std::optional<Rect> all;
    VisitGraphics(*this, [&](Graphic& graphic, const CanvasView& view) {
        Engine::Color color = graphic.Color() * graphic.Tint();
        color.A *= view.Alpha;
        // Graphics that are skipped, here or by the clip below, do not enlarge the bounds either.
        if (color.A <= 0)
            return;
        const Rect place = view.PlaceOf(graphic.PaintedArea());
        if (view.Clip && !view.Clip->Overlaps(place))
            return;
        all =
            all ? Rect::Between(glm::min(all->Min(), place.Min()), glm::max(all->Max(), place.Max())) : place;
        _picture->SetPlacement(view.Placement);
        _picture->SetClip(view.Clip);
        _picture->SetMaterial(graphic.Material());
        Log::Guard([&] { graphic.Paint(*_picture, color); }, &graphic);
    });
    const Rect area = all.value_or(Rect());
    _pictureBounds = {{area.Center(), 0}, {area.Size() * 0.5f, 0}};
}

void Canvas::ShowInWorld() {
    if (!_renderer) {
        _renderer = Node().Add<WorldRenderer>();
        _renderer->_canvas = this;
    }
    // SetSortOrder() only stores the order, so it is passed on here each time.
    _renderer->SetSortOrder(_sortOrder);
    _renderer->SetEnabled(true);
    // Called for its effect: it brings the bounds that the renderer reports up to date.
    Picture();
}

void Canvas::OnEnabled() {
    Rectangle()._canvas = this;
    Part<UiLoop>().Add(*this);
    FitToScreen();
    Rectangle().MarkVisibilityChanged();
}

void Canvas::OnDisabled() {
    Part<UiLoop>().Remove(*this);
    Rectangle().MarkVisibilityChanged();
    Rectangle()._canvas = nullptr;
    if (_renderer)
        _renderer->SetEnabled(false);
}

void CanvasScaler::SetScaleMode(Engine::ScaleMode mode) {
    _mode = mode;
    Apply();
}

void CanvasScaler::SetScaleFactor(float factor) {
    _scaleFactor = factor;
    Apply();
}

void CanvasScaler::SetReferenceResolution(const Vector2& resolution) {
    _referenceResolution = resolution;
    _mode = ScaleMode::WithScreen;
    Apply();
}

void CanvasScaler::SetMatch(float match) {
    _match = match;
    Apply();
}

float CanvasScaler::FactorFor(const Vector2& screen) const {
    // The lower limit keeps FitToScreen() from dividing by zero.
    if (_mode == ScaleMode::ConstantSize)
        return std::max(_scaleFactor, 0.01f);
    const Vector2 ratio = screen / glm::max(_referenceResolution, Vector2(1));
    // The compromise is logarithmic: halfway between half and twice the size is the same size.
    const float factor = std::exp2(Lerp(std::log2(ratio.x), std::log2(ratio.y), _match));
    // The limit keeps a compromise from cutting the height too far. With a reference of 1920 x
    // 1080, a match of 0.5 and a screen of 3840 x 1080, the ratios 2 and 1 give a factor of 1.41,
    // which is lowered to 1 / 0.9 = 1.11. The canvas is then 972 units high, 0.9 of 1080. A match
    // of 0 follows the width alone, without a limit.
    return _match > 0 ? std::min(factor, ratio.y / LeastHeight) : factor;
}

void CanvasScaler::Apply() const {
    // Without a canvas there is nothing to fit yet; one that is added later asks for the factor
    // when it is created.
    if (const Handle<Canvas> canvas = Get<Canvas>())
        canvas->FitToScreen();
}

void CanvasRaycaster::OnEnabled() {
    Part<UiEvents>().Add(*this);
}

void CanvasRaycaster::OnDisabled() {
    Part<UiEvents>().Remove(*this);
}

}
