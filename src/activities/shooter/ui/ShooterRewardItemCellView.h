#pragma once

#include "engine/scene/SceneNode.h"
#include "ui/components/ImageFillSlider.h"
#include "ui/thumbnails/ThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI::ShooterRewardTrack {

// A reward on the track, with the progress towards it.
class ShooterRewardItemCellView final : public Engine::Component {
public:
    using Icon = Gameplay::UI::Thumbnails::ThumbnailController::Asset;

    // Visible while the reward is locked.
    Engine::Handle<Engine::SceneNode> _lockStateParent;
    // Visible if the reward was unlocked before.
    Engine::Handle<Engine::SceneNode> _unlockStateParent;
    // Visible if the reward is being unlocked now.
    Engine::Handle<Engine::SceneNode> _unlockingStateParent;
    Engine::Handle<Gameplay::UI::Thumbnails::ThumbnailController> _thumbnailController;
    Engine::Handle<Gameplay::UI::ImageFillSlider> _imageSlider;

    void Setup(const Icon& icon, bool isLocked);

    // Does nothing for a reward that was unlocked before.
    void ChangeState(bool isLocked);

    // From 0 to 1.
    void SetProgress(float progress) { _imageSlider->ApplySliderValue(progress); }

private:
    bool _startingUnlocked = false;
};

}
