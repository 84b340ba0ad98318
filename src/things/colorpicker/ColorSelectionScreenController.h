#pragma once

#include "localization/LocalizationKey.h"
#include "session/connection/ConnectionController.h"
#include "things/colorpicker/ColorSelectionScreenView.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/EntitySystem.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

// Lets the player colour his house or vehicle. He sees each choice at once; the other players see only the
// confirmed colour. If he closes the screen without confirming, the former colour returns.
class ColorSelectionScreenController final : public Engine::Counted, public Engine::IDisposable {
public:
    // The screen's argument.
    struct Args {
        ContextualMenu::ContextMenuType Type = ContextualMenu::ContextMenuType::House;
        // The screen's title.
        Localization::LocalizationKey Key;
        Entities::EntityId EntityId;
        // Called when the player leaves by one of the screen's own buttons.
        Engine::Callback<void()> CloseCallback;
    };

    ColorSelectionScreenController(ColorSelectionScreenView& view, Args args);

    // The ring's colour at t, which goes from 0 to 1 around the ring.
    Engine::Color GetColorFromT(float t) const;

    void Dispose() override;

private:
    void IndexedHSV(float saturation, float value);
    void IndexedRGB(float t);
    void ColorConfirmed();
    void Close();
    void RestoreColor();

    // Colours the thing for the local player only.
    void Paint(const Engine::Color& color) const;
    void Preview();

    const Engine::Handle<ColorSelectionScreenView> _screenView;
    const Args _args;
    const Engine::Handle<Connection::ConnectionController> _connectionController;
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Handle<Entities::EntitySystem> _entitySystem;
    const Engine::Ref<Entities::Components::EntityColorComponent> _colorComponent;
    Engine::Color _lastConfirmedColor;
    ColorSelectionScreenView::ColorPickerModel _model;
    // Whether the thing shows a colour that is not confirmed.
    bool _dirty = false;
};

}
