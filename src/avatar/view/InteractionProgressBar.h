#pragma once

#include "audio/events/AAudioEventData.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UiText.h"
#include "world/commands/InteractionCommand.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Floats over an avatar while something that it does takes its time, and can be closed to break it off. What
// follows then is its owner's business. The object is active only while there is something to see.
class InteractionProgressBar final : public Engine::Component, public Entities::Clickable::IClickableEntity {
public:
    using CollisionData = InputSystem::WorldClick::Data::RayCastCollisionData;

    // In seconds, after the third animation has ended.
    float _hideDelay = 0.5f;
    // Each plays when its object is switched on. The last of them switches off the bar when it ends.
    Engine::Handle<Engine::Tween> _showUpAnimation;
    Engine::Handle<Engine::Tween> _completedAnimation;
    Engine::Handle<Engine::Tween> _hideAnimation;
    Engine::Handle<Engine::Slider> _progressionSlider;
    Engine::Handle<Engine::UiText> _timeLabel;
    Engine::Ref<Entities::Clickable::SerializedInteractionCommand> _closeCommand;
    // May be none.
    Engine::Ref<QLCore::AudioSystem::EventData::AAudioEventData> _cancelSound;

    // Fills the bar within so many seconds.
    void StartProgress(float totalTime);

    // Takes it away once it has been seen to be full.
    void CloseProgress();

    // Takes it away before its time.
    void BreakOff();

    // The player has closed it before its time.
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
    // Counts starts and ends: whoever waits to hide the bar hides no later one.
    int _progress = 0;
    bool _completeFinished = false;
    bool _isClosing = false;
    Engine::Event<void()> _onClosePressed;
};

}
