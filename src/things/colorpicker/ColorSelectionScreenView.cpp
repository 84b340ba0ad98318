/*
 * Displays the colour picker and hands its controls' events to the controller. Show makes the
 * controller only if the entity still exists and otherwise leaves the screen. The controller then
 * calls InitView once and UpdateView after each choice.
 */
#include "things/colorpicker/ColorSelectionScreenView.h"

#include "things/colorpicker/ColorSelectionScreenController.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

using namespace Engine;
using ContextualMenu::ContextMenuType;
using ScreenFlow::ScreenArguments;
using Utils::ServiceLocator;

Routine ColorSelectionScreenView::Show(ScreenArguments args) {
    const auto& arguments = args.As<ColorSelectionScreenController::Args>();
    // The thing may have gone while the screen was loading.
    if (ServiceLocator::Get<Entities::EntitySystem>()->TryGet(arguments.EntityId))
        SetController(Make<ColorSelectionScreenController>(*this, arguments));
    else
        ServiceLocator::Get<ScreenFlow::ScreenManager>()->MoveBack({}, ScreenFlow::WhenBusy::Enqueue);
    co_return;
}

void ColorSelectionScreenView::InitView(
    const ColorPickerModel& model, const std::string& title, ContextMenuType type) {
    // Placing the handles raises no events, so the images are coloured by the explicit UpdateView
    // below.
    _colorSlider->Init(model.Hue());
    _hsvSlider->Init(model.Saturation(), model.Value());
    UpdateView(model);
    _title->SetText(title);
    // At most one preview is visible; a type other than house or vehicle hides both.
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
