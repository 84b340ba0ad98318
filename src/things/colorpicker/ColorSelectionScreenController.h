#pragma once

#include "localization/LocalizationKey.h"
#include "session/connection/ConnectionController.h"
#include "things/colorpicker/ColorSelectionScreenView.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/EntitySystem.h"

namespace Quenlow::Zimbary::Gameplay::UI::ColorPicker {

// Lets the player colour his house or vehicle. He sees each colour on the thing itself at once; the others
// see the one that he confirms. Without that, the former colour comes back.
class ColorSelectionScreenController final : public Engine::Counted, public Engine::IDisposable {
public:
    // The screen's argument.
    struct Args {
        ContextualMenu::ContextMenuType Type = ContextualMenu::ContextMenuType::House;
        // The title.
        Localization::LocalizationKey Key;
        Entities::EntityId EntityId;
        // Called when the player leaves by one of the screen's own buttons.
        Engine::Callback<void()> CloseCallback;
    };

    ColorSelectionScreenController(ColorSelectionScreenView& view, Args args);

    // The colour at this place of the ring, from 0 to 1.
    Engine::Color GetColorFromT(float t) const;

    void Dispose() override;

private:
    void IndexedHSV(float saturation, float value);
    void IndexedRGB(float t);
    void ColorConfirmed();
    void Close();
    void RestoreColor();

    // Nobody else sees this.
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
    // Whether the thing shows another colour than the last confirmed one.
    bool _dirty = false;
};

}
