#pragma once

#include "audio/events/AAudioEventData.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UiText.h"
#include "world/commands/InteractionCommand.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// A progress bar over an avatar that is busy. The player can close it to cancel; the owner handles what
// follows from that. The object is active only while the bar is visible.
class InteractionProgressBar final : public Engine::Component, public Entities::Clickable::IClickableEntity {
public:
    using CollisionData = InputSystem::WorldClick::Data::RayCastCollisionData;

    // The delay in seconds between the end of the completion animation and the hiding of the bar.
    float _hideDelay = 0.5f;
    // Each animation plays when its object is activated. The hide animation deactivates the bar when it ends.
    Engine::Handle<Engine::Tween> _showUpAnimation;
    Engine::Handle<Engine::Tween> _completedAnimation;
    Engine::Handle<Engine::Tween> _hideAnimation;
    Engine::Handle<Engine::Slider> _progressionSlider;
    Engine::Handle<Engine::UiText> _timeLabel;
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _closeCommand;
    // May be none.
    Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData> _cancelSound;

    // Shows the bar and fills it within this time, in seconds.
    void StartProgress(float totalTime);

    // Hides the bar after its completion animation.
    void CloseProgress();

    // Hides the bar at once, without raising OnClosePressed.
    void AbortProgress();

    // Raised when the player closes the bar early.
    Engine::EventPort<void()>& OnClosePressed() { return _onClosePressed; }

    std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> Commands() override;

    const CollisionData& CurrentCollisionData() const override { return _collision; }

    void SetCurrentCollisionData(const CollisionData& data) override { _collision = data; }

    void OnCreated() override;
    void OnEnabled() override;

private:
    Engine::Routine Fill(float totalTime);
    Engine::Task<> HideLater();
    void Cancel();
    void Hide();
    void OnCompletedAnimationEnded();

    CollisionData _collision;
    Engine::RoutineHandle _routine;
    // Counts starts and ends, so that a delayed hide doesn't hide a newer progress.
    int _progress = 0;
    bool _completeFinished = false;
    bool _isClosing = false;
    Engine::Event<void()> _onClosePressed;
};

}
