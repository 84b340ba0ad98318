/*
 * Builds a small canvas above a person's head, with a track that fills up, a time label and a
 * cross. The root carries the canvas, the collider for taps and the InteractionProgressBar, which
 * gets handles to the parts it drives. The animations sit on child objects of the root but scale
 * the plate, so the root's own scale from canvas to view units stays untouched.
 */
#include "content/avatar/ProgressBar.h"

#include "content/avatar/OverHead.h"
#include "content/sounds/Sounds.h"
#include "content/toolkit/Look.h"
#include "foundation/scene/FaceToCamera.h"
#include "physics/BoxCollider.h"
#include "player/spawning/EnableDisableSoundTrigger.h"

namespace Content::Avatar {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::ActivitySystem::InteractionProgressBar;
using Quenlow::Zimbary::Gameplay::Entities::Clickable::SerializedInteractionCommand;
using Quenlow::Zimbary::Gameplay::Utils::Behaviours::FaceToCamera;

namespace {

// In canvas units; at the scale below, the bar is 1.89 wide and 0.495 high in the view.
constexpr Vector2 Size(420, 110);
// Scale from the canvas's units to those of the view.
constexpr float Scale = 0.0045f;
constexpr float Height = 2.95f;

// A tween that scales another object, so that its own object can be activated to play the animation.
class Growing final : public Tween {
public:
    Handle<Engine::Transform> _object;
    float _from = 0;
    float _to = 1;

protected:
    void Begin() override {}

    // Progress isn't clamped, so an easing that overshoots takes the scale past `_to`. From 1 to
    // 1.12, a progress of 0.5 gives 1.06.
    void Show(float progress) override { _object->SetLocalScale(Vector3(_from + (_to - _from) * progress)); }
};

Growing& AddGrowing(SceneNode& bar, std::string name, SceneNode& object, float from, float to) {
    auto& growing = AddRectangle(bar, std::move(name)).Node().Add<Growing>();
    growing._object = object.Transform();
    growing._from = from;
    growing._to = to;
    growing._playsWhenEnabled = true;
    growing._duration = 0.25f;
    // Growing shoots a little past its end and settles; shrinking swells a little before it
    // starts.
    growing._easing = to > from ? Easing::OutBack : Easing::InBack;
    return growing;
}

void BuildCloseCommand(SerializedInteractionCommand& command) {
    command._label = {"ProgressCancel", "Cancel"};
    command._interactionDistance = 20;
}

}

InteractionProgressBar& AddProgressBar(SceneNode& view) {
    SceneNode& root = AddRectangle(view, "Progress").Node();
    // The layer of the player's body ignores taps. The bar needs them.
    root.SetLayer(0);
    root.Transform().SetLocalScale(Vector3(Scale));
    root.Require<Rectangle>().SetSizeDelta(Size);
    root.Transform().SetLocalPosition({0, Height, 0});
    root.Add<Canvas>().SetRenderMode(RenderMode::World);
    root.Add<FaceToCamera>();
    root.Add<NearLimit>()._fullScale = Scale;
    auto& touched = root.Add<BoxCollider>();
    touched.SetTrigger(true);
    touched.SetSize({Size, 20});

    UiImage& paper = AddPlate(root, "Paper", Paper);
    paper.Rectangle().Fill();
    SceneNode& plate = paper.Node();
    auto& bar = root.Add<InteractionProgressBar>();
    UiImage& track = AddPlate(plate, "Track", Hollow);
    // Leaves 190 of the 420 units free on the right, so the track ends at 230, where the time
    // label begins.
    track.Rectangle().Fill(24, 30, 190, 30);
    UiImage& fill = AddPlate(track.Node(), "Fill", Clay);
    fill.Rectangle().Fill();
    auto& slider = track.Node().Add<Slider>();
    slider.SetFillRectangle(fill.Rectangle());
    bar._progressionSlider = slider;
    bar._timeLabel = AddText(plate, "Time", "", 40, Ink, Alignment::MiddleCenter);
    bar._timeLabel->Rectangle().Fill(230, 0, 56, 0);
    AddText(plate, "Close", "×", 52, Faded, Alignment::MiddleCenter).Rectangle().Fill(350, 0, 10, 8);

    bar._showUpAnimation = AddGrowing(root, "Show", plate, 0, 1);
    bar._completedAnimation = AddGrowing(root, "Completed", plate, 1, 1.12f);
    SceneNode& completed = bar._completedAnimation->Node();
    // Inactive until the work is done. The sound trigger is on the same object, so activating it
    // can start both the swelling and the sound.
    completed.SetActive(false);
    completed.Add<Quenlow::Zimbary::Gameplay::Player::EnableDisableSoundTrigger>()._sound =
        Ref(&AssetOf(BuildDing));
    Growing& hide = AddGrowing(root, "Hide", plate, 1, 0);
    // The bar is switched off only when the plate has finished shrinking, or the animation would
    // be cut short.
    hide.Completed().Subscribe(&bar, [&bar] { bar.Node().SetActive(false); });
    bar._hideAnimation = hide;
    bar._closeCommand = Ref(&AssetOf(BuildCloseCommand));
    bar._cancelSound = Ref(&AssetOf(BuildPop));
    return bar;
}

}
