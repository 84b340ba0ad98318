#pragma once

#include "activities/shooter/ui/ShooterRewardItemCellView.h"
#include "audio/events/AAudioEventData.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiText.h"
#include "localization/LocalizationKey.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI::ShooterRewardTrack {

// A reward, and the range of points in which the player works towards it.
struct RewardTrack {
    // The item's global id.
    int ItemId = 0;
    int ProgressStart = 0;
    int Progress = 0;
    Engine::Handle<ShooterRewardItemCellView> CellView;
};

// Shows how the points of a round fill the track of rewards. Its argument is ShooterRewardTrackScreenData.
// The close button works once all points have been added.
class ShooterRewardTrackView final : public ScreenFlow::PopupBase {
public:
    // A section of the track, which fills between these points.
    struct ProgressionSlider {
        Engine::Handle<Engine::Slider> Slider;
        int ProgressionStart = 0;
        int ProgressionTarget = 0;
    };

    Engine::Handle<Tools::TweenButton> _closeButton;
    // Opens the offer.
    Engine::Handle<Tools::TweenButton> _ctaButton;
    // In the order of their points.
    std::vector<RewardTrack> _rewardTrack;
    std::vector<ProgressionSlider> _progressionSliders;
    // The points that are still to be added, and their background.
    Engine::Handle<Engine::UiText> _showPointsText;
    Engine::Handle<Engine::SceneNode> _pointsOverlay;
    // Shown in place of the points if the round has brought none.
    Localization::LocalizationKey _noPointsText;
    // Visible while points are added.
    Engine::Handle<Engine::SceneNode> _collectingPointsParticles;
    // May be none.
    Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData> _collectingSound;
    // In points per second.
    float _progressionAnimationSpeed = 50;
    float _overlayStartDelaySeconds = 1;
    float _overlayEndDelaySeconds = 1;
    // The first offer with this tag is opened by _ctaButton.
    std::string _offerTag = "survival_pack";

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;
    void OnCreated() override;
    void OnFrame() override;

private:
    void OpenOffer() const;
    void SetupItemCells(int progress);
    Engine::Task<> AnimateProgression(int last, int current);
    // Shows the track with this number of points.
    void ProgressionDelta(float progress);
    void ShowPoints(int points) const;
};

}
