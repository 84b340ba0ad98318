#pragma once

#include "activities/jobs/ActivityDescriptionScreenController.h"
#include "avatar/view/CharacterView.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "store/wallet/CurrencyIconReference.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Describes a job before the player takes it: what it pays, and how his avatar will look. Each instance is
// shown only once.
class ActivityDescriptionView final : public ScreenFlow::ScreenBase {
public:
    Engine::Handle<Avatar::Screens::ACustomizationScreenAppearanceResolver> _appearanceResolver;
    // The avatar's stage, with a CharacterView.
    Engine::Handle<Engine::SceneNode> _avatarRenderTemplate;
    Engine::Handle<Tools::TweenButton> _confirmButton;
    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<Engine::UiText> _confirmText;
    Engine::Handle<Engine::UiText> _title;
    Engine::Handle<Engine::UiText> _descriptionTitle;
    Engine::Handle<Engine::UiText> _description;
    Engine::Handle<Engine::UiText> _totalTime;
    Engine::Handle<Engine::UiText> _paymentRate;
    Engine::Handle<UI::CurrencyIconReference> _currencyIcons;
    Engine::Handle<Engine::UiImage> _currencyImage;

    Engine::EventPort<void()>& OnConfirmPressed() { return _onConfirmPressed; }

    Engine::EventPort<void()>& OnCloseButtonPressed() { return _onCloseButtonPressed; }

    // Dresses the avatar in the outfit's items over the player's own clothes.
    void InitializeScreen(const Avatar::Screens::AvatarAppearance& appearance, const std::vector<int>& outfit,
        const ActivityDescriptionScreenConfig& config, const IActivityDescription& description);

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;
    void OnDestroyed() override;

private:
    void DressAvatar(
        const Avatar::Screens::AvatarAppearance& appearance, const std::vector<int>& outfit) const;

    Engine::Ref<ActivityDescriptionScreenController> _controller;
    Engine::Handle<Engine::SceneNode> _avatarRenderInstance;
    Engine::Handle<Avatar::CharacterView> _characterView;
    Engine::Event<void()> _onConfirmPressed;
    Engine::Event<void()> _onCloseButtonPressed;
};

}
