/*
 * Shows one colour as a button and reports clicks together with the cell data it was last given.
 * Init binds the data, and OnCreated connects the button to the event.
 */
#pragma once

#include "avatar/screens/ColorConfig.h"
#include "engine/ui/UiImage.h"
#include "ui/buttons/TweenButton.h"
#include "ui/lists/DynamicScrollView.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

using BodyData::ColorCellData;

// A swatch in a list of colours; a click selects it.
class ColorCellView final : public Engine::UiComponent, public UI::IListingItem<Engine::Ref<ColorCellData>> {
public:
    Engine::Handle<Tools::TweenButton> _button;
    Engine::Handle<Engine::UiImage> _imageContent;

    Engine::EventPort<void(const Engine::Ref<ColorCellData>&, ColorCellView&)>& OnSelect() {
        return _onSelect;
    }

    // Sets the colour and the selected state together, so that binding another item leaves nothing
    // of the earlier one.
    void Init(const Engine::Ref<ColorCellData>& item) override {
        _imageContent->SetColor(item->ColorConfig->Color());
        _color = item;
        _button->SetSelected(item->IsSelected);
    }

    // Changes only the button; IsSelected in the data is left to its owner.
    void Selected() { _button->SetSelected(true); }

    void Unselected() { _button->SetSelected(false); }

    void OnCreated() override {
        // Reads _color at the time of the click, so one subscription serves whichever item Init
        // bound last.
        _button->OnClick().Subscribe(this, [this] { _onSelect.Raise(_color, *this); });
    }

private:
    Engine::Ref<ColorCellData> _color;
    Engine::Event<void(const Engine::Ref<ColorCellData>&, ColorCellView&)> _onSelect;
};

class ColorDynamicScrollView final : public UI::DynamicScrollView<ColorCellView, Engine::Ref<ColorCellData>> {
};

}
