#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/ui/UiComponent.h"

namespace Engine {

enum class RenderMode {
    Overlay, // over the whole screen
    Camera,  // at a distance from its camera, whose view it fills; as an overlay if it has none
    World,   // where its object is, as large as its rectangle
};

// Shows the user interface that is built of the objects below it. An interface is a tree of rectangles with
// components on them:
//
//     SceneNode& node = NewNode("Menu");
//     auto& canvas = node.Add<Canvas>();
//     node.Add<CanvasScaler>().SetReferenceResolution({1920, 1080});
//     node.Add<CanvasRaycaster>();                       // without it pointer events pass through
//
//     auto& panel = AddWidget<UiImage>(canvas, "Panel"); // a child with a rectangle and this component
//     panel.Rectangle().Fill(20, 20, 20, 20);            // over the whole parent, but for a border
//     panel.Node().Add<VerticalLayout>().SetSpacing(10);
//
//     auto& play = AddWidget<UiImage>(panel, "Play");
//     play.Rectangle().Place({0.5f, 0.5f}, {300, 80});   // anchor, size; here the layout moves it
//     play.Node().Add<Button>().Clicked().Subscribe(this, &Menu::OnPlay);
//     auto& label = AddWidget<UiText>(play, "Label");
//     label.Rectangle().Fill();
//     label.SetText("Play");
//
// An object that takes pointer events needs a graphic (UiImage, RawImage, UiText) on it or below it;
// MakeButton, MakeToggle and the others of Widgets.h build whole controls. The layout and the picture are
// updated once in a frame, and only where something has changed.
class Canvas final : public UiComponent {
public:
    Engine::RenderMode RenderMode() const { return _renderMode; }

    void SetRenderMode(Engine::RenderMode mode);

    // Canvases with a higher order lie over others; of equal ones, the later one does.
    int SortOrder() const { return _sortOrder; }

    void SetSortOrder(int order);

    // Whether a canvas below another one has a picture and a sort order of its own, or else is a part of the
    // upper one.
    bool OverridesSorting() const { return _overridesSorting; }

    void SetOverridesSorting(bool overrides);

    // The display that the canvas is meant for. Only the canvases of the first one, 0, are drawn.
    int TargetDisplay() const { return _targetDisplay; }

    void SetTargetDisplay(int display);

    // In the mode Camera, the camera whose view the canvas fills. In the mode World, the camera through which
    // pointers hit the canvas; the main one if there is none.
    const Handle<Engine::Camera>& Camera() const { return _camera; }

    void SetCamera(Handle<Engine::Camera> camera);

    // Sets the distance from the camera in the mode Camera.
    void SetPlaneDistance(float distance);

    // The number of pixels per unit of the canvas, which its CanvasScaler determines.
    float ScaleFactor() const { return _scaleFactor; }

    // The uppermost canvas above this one, or this one.
    Canvas& Root() const;

    // Whether the canvas has a picture of its own: it is the root, or overrides the sorting.
    bool IsDrawnByItself() const;

    // The camera through which pointers hit the canvas; none for an overlay.
    Handle<Engine::Camera> EventCamera() const;

    // --- For the engine ---

    // Whether the canvas lies on the screen, or else in the world.
    bool IsOnScreen() const;

    // Whether the canvas has a picture of its own that can be seen.
    bool IsShown() const;

    // Fits the rectangle to the screen, or to the view of the camera.
    void FitToScreen();

    // What the canvas shows, updated if anything has changed. The units are pixels of the screen, or those of
    // the canvas if it stands in the world.
    const Ref<DrawList>& Picture();

    // A box around the picture.
    const Engine::Bounds& PictureBounds() const { return _pictureBounds; }

    // How often the picture has been updated.
    int PicturesMade() const { return _picturesMade; }

    // Lets cameras draw a canvas that stands in the world.
    void ShowInWorld();

    void OnCreated() override { FitToScreen(); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    class WorldRenderer;

    void Paint();

    Engine::RenderMode _renderMode = Engine::RenderMode::Overlay;
    int _sortOrder = 0;
    bool _overridesSorting = false;
    int _targetDisplay = 0;
    Handle<Engine::Camera> _camera;
    float _planeDistance = 100;
    float _scaleFactor = 1;
    const Ref<DrawList> _picture = Make<DrawList>();
    Engine::Bounds _pictureBounds;
    int _picturesMade = 0;
    // The number of UiLoop::Mark when the picture was last updated.
    unsigned _paintedMark = 0;
    Handle<WorldRenderer> _renderer;
};

enum class ScaleMode {
    ConstantSize, // each unit of the canvas is the same number of pixels
    WithScreen,   // the canvas has its reference resolution on every screen
};

// Sets how large the units of its object's canvas are on the screen.
class CanvasScaler final : public UiComponent {
public:
    Engine::ScaleMode ScaleMode() const { return _mode; }

    void SetScaleMode(Engine::ScaleMode mode);

    // The number of pixels per unit in the mode ConstantSize.
    float ScaleFactor() const { return _scaleFactor; }

    void SetScaleFactor(float factor);

    // The resolution that the interface was made for. Setting it chooses the mode WithScreen.
    const Vector2& ReferenceResolution() const { return _referenceResolution; }

    void SetReferenceResolution(const Vector2& resolution);

    // What stays the same on a screen of other proportions: 0 stands for the width of the reference
    // resolution, 1 for its height, and values between for a compromise.
    float Match() const { return _match; }

    void SetMatch(float match);

    // The number of pixels per unit on a screen of this size.
    float FactorFor(const Vector2& screen) const;

    void OnCreated() override { Apply(); }

private:
    void Apply() const;

    Engine::ScaleMode _mode = Engine::ScaleMode::ConstantSize;
    float _scaleFactor = 1;
    Vector2 _referenceResolution{800, 600};
    float _match = 0;
};

// Lets the graphics of its object's canvas take pointer events.
class CanvasRaycaster final : public UiComponent {
public:
    // Whether graphics that face away from the viewer let pointers through.
    bool IgnoresReversedGraphics() const { return _ignoresReversedGraphics; }

    void SetIgnoresReversedGraphics(bool ignores) { _ignoresReversedGraphics = ignores; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool _ignoresReversedGraphics = true;
};

}
