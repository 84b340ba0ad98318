#include "things/colorpicker/ColorSelectionScreenView.h"

#include "things/colorpicker/ColorSelectionScreenController.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

using namespace Engine;
using ContextualMenu::ContextMenuType;
using ScreenFlow::ScreenArguments;

Routine ColorSelectionScreenView::Show(ScreenArguments args) {
    SetController(
        Make<ColorSelectionScreenController>(*this, args.As<ColorSelectionScreenController::Args>()));
    co_return;
}

void ColorSelectionScreenView::InitView(
    const ColorPickerModel& model, const std::string& title, ContextMenuType type) {
    _colorSlider->Init(model.Hue());
    _hsvSlider->Init(model.Saturation(), model.Value());
    UpdateView(model);
    _title->SetText(title);
    _housePreview->Node().SetActive(type == ContextMenuType::House);
    _vehiclePreview->Node().SetActive(type == ContextMenuType::Vehicle);
}

void ColorSelectionScreenView::UpdateView(const ColorPickerModel& model) {
    for (const Handle<UiImage>& image : _colorPreviews)
        image->SetColor(model.Color());
    for (const Handle<UiImage>& image : _finalColorPreviews)
        image->SetColor(model.FinalColor());
}

}
