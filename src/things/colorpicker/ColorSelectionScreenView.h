#pragma once

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "things/colorpicker/ColorPickerModel.h"
#include "things/colorpicker/RoundSliders.h"
#include "things/contextualmenu/ContextMenuType.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/AControlledScreen.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

// The screen on which the player colours his house or vehicle. It shows the picked colour and raises events;
// ColorSelectionScreenController acts on them.
class ColorSelectionScreenView final : public ScreenFlow::AControlledScreen {
public:
    using ColorPickerModel = Game::Scripts::Gameplay::UI::ColorPicker::ColorPickerModel;
    using Images = std::vector<Engine::Handle<Engine::UiImage>>;

    Engine::Handle<Tools::TweenButton> _confirmationButton;
    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<Engine::UiText> _title;
    // Chooses saturation and value.
    Engine::Handle<CircleSlider> _hsvSlider;
    Engine::Handle<RingSlider> _colorSlider;
    Engine::Handle<Engine::UiImage> _vehiclePreview;
    Engine::Handle<Engine::UiImage> _housePreview;
    // Images that show the picked colour.
    Images _finalColorPreviews;
    // Images that show the colour chosen on the ring.
    Images _colorPreviews;
    // The ring's colours, clockwise from its top, at even distances.
    std::vector<Engine::Color> _colorSequence;

    Engine::EventPort<void(float, float)>& OnHSVSliderChanged() { return _hsvSlider->OnValueChanged(); }

    Engine::EventPort<void(float)>& OnColorSliderChanged() { return _colorSlider->OnValueChanged(); }

    Engine::EventPort<void()>& OnColorConfirmed() { return _confirmationButton->OnClick(); }

    Engine::EventPort<void()>& CloseScreen() { return _closeButton->OnClick(); }

    void InitView(
        const ColorPickerModel& model, const std::string& title, ContextualMenu::ContextMenuType type);
    void UpdateView(const ColorPickerModel& model);

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
};

}
