#pragma once

#include "activities/shooter/ui/ShooterRewardItemCellView.h"
#include "audio/events/AAudioEventData.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiText.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI::ShooterRewardTrack {

// A reward, and the points of the track between which the player works for it.
struct RewardTrack {
    // Global.
    int ItemId = 0;
    int ProgressStart = 0;
    int Progress = 0;
    Engine::Handle<ShooterRewardItemCellView> CellView;
};

// Lets the points of a round flow into the track, on which rewards are waiting. It is shown with a
// ShooterRewardTrackScreenData, and can be closed by its button once all points are there.
class ShooterRewardTrackView final : public ScreenFlow::PopupBase {
public:
    // A piece of the track, which fills between these points.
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
    // The points that are still to come, and what they stand on.
    Engine::Handle<Engine::UiText> _showPointsText;
    Engine::Handle<Engine::SceneNode> _pointsOverlay;
    // Is there while points flow.
    Engine::Handle<Engine::SceneNode> _collectingPointsParticles;
    // May be none.
    Engine::Ref<QLCore::AudioSystem::EventData::AAudioEventData> _collectingSound;
    // In points a second.
    float _progressionAnimationSpeed = 50;
    float _overlayStartDelaySeconds = 1;
    float _overlayEndDelaySeconds = 1;
    // The first offer with this tag can be reached from here.
    std::string _offerTag = "survival_pack";

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;
    void OnCreated() override;

private:
    void OpenOffer() const;
    void SetupItemCells(int progress);
    Engine::Task<> AnimateProgression(int last, int current);
    // Shows the track with so many points.
    void ProgressionDelta(float progress);
    void ShowPoints(int points) const;
};

}
