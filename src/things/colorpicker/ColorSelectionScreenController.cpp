/*
 * Turns slider events into a colour and previews it on the entity. Each event updates the model,
 * then the view and the entity's colour component. Confirming sends the colour over the connection
 * and makes it the one to keep; disposing paints the last confirmed colour again if a preview is
 * still pending.
 */
#include "things/colorpicker/ColorSelectionScreenController.h"

#include "session/features/EntityFeature.h"
#include "world/entities/messages/EntityColorMessage.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

using namespace Engine;
using Entities::Components::EntityColorComponent;
using Utils::ServiceLocator;

// The entity must exist, as its component is fetched without a check; the view tests this before
// it makes the controller. The initializers build on each other, so the members' order of
// declaration matters: the system yields the component, which yields the colour for the model. An
// entity without a colour starts as white.
ColorSelectionScreenController::ColorSelectionScreenController(ColorSelectionScreenView& view, Args args)
    : _screenView(view)
    , _args(std::move(args))
    , _connectionController(ServiceLocator::Get<Connection::ConnectionController>())
    , _screenManager(ServiceLocator::Get<ScreenFlow::ScreenManager>())
    , _entitySystem(ServiceLocator::Get<Entities::EntitySystem>())
    , _colorComponent(_entitySystem->Get(_args.EntityId)->GetComponent<EntityColorComponent>())
    , _lastConfirmedColor(_colorComponent->Color().value_or(Color::White))
    , _model(_lastConfirmedColor) {
    view.InitView(_model, _args.Key.Localize(), _args.Type);
    view.OnHSVSliderChanged().Subscribe(this, &ColorSelectionScreenController::IndexedHSV);
    view.OnColorSliderChanged().Subscribe(this, &ColorSelectionScreenController::IndexedRGB);
    view.OnColorConfirmed().Subscribe(this, &ColorSelectionScreenController::ColorConfirmed);
    view.CloseScreen().Subscribe(this, &ColorSelectionScreenController::Close);
}

void ColorSelectionScreenController::Dispose() {
    // Comes before the check of the view, because the entity needs its colour back even if the
    // view is already gone.
    RestoreColor();
    if (!_screenView)
        return;
    _screenView->OnHSVSliderChanged().Unsubscribe(this, &ColorSelectionScreenController::IndexedHSV);
    _screenView->OnColorSliderChanged().Unsubscribe(this, &ColorSelectionScreenController::IndexedRGB);
    _screenView->OnColorConfirmed().Unsubscribe(this, &ColorSelectionScreenController::ColorConfirmed);
    _screenView->CloseScreen().Unsubscribe(this, &ColorSelectionScreenController::Close);
}

// --- Picking ---

void ColorSelectionScreenController::IndexedHSV(float saturation, float value) {
    _model.UpdateSV(saturation, value);
    Preview();
}

void ColorSelectionScreenController::IndexedRGB(float t) {
    _model.UpdateRGB(GetColorFromT(t));
    Preview();
}

Color ColorSelectionScreenController::GetColorFromT(float t) const {
    const std::vector<Color>& sequence = _screenView->_colorSequence;
    // With six colours, t = 0.25 gives place 1.5, halfway between colours 1 and 2. At t = 0.95 the
    // place is 5.7, and the upper index 6 wraps to colour 0, which gets 70 percent. The remainder
    // also keeps t = 1 inside the list.
    const float place = t * static_cast<float>(sequence.size());
    const auto colorAt = [&](float index) {
        return sequence[static_cast<std::size_t>(index) % sequence.size()];
    };
    // The ring is closed: its last colour blends into the first.
    return Lerp(colorAt(std::floor(place)), colorAt(std::ceil(place)), place - std::floor(place));
}

void ColorSelectionScreenController::Preview() {
    _screenView->UpdateView(_model);
    Paint(_model.FinalColor());
    _dirty = true;
}

void ColorSelectionScreenController::Paint(const Color& color) const {
    _colorComponent->Execute(Entities::Messages::EntityColorMessage(_args.EntityId, color));
}

// --- The end ---

void ColorSelectionScreenController::ColorConfirmed() {
    if (const auto& connection = _connectionController->Connection())
        connection->Entity->SendColorUpdate(_args.EntityId, Color32(_model.FinalColor()));
    // Must be cleared before the controller is disposed, or RestoreColor would paint over the
    // confirmed colour.
    _dirty = false;
    _lastConfirmedColor = _model.FinalColor();
    Close();
}

void ColorSelectionScreenController::Close() {
    _screenManager->MoveBack();
    if (_args.CloseCallback)
        _args.CloseCallback();
}

void ColorSelectionScreenController::RestoreColor() {
    // The entity may have disappeared while the screen was open, and then there is nothing to
    // restore.
    if (_dirty && _entitySystem->TryGet(_args.EntityId))
        Paint(_lastConfirmedColor);
}

}
