#pragma once

#include "activities/shooter/ui/ShooterHotbarModel.h"
#include "ui/buttons/TweenButton.h"
#include "ui/thumbnails/ThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

// A button of the shooter hot bar. It is selected while its item is in use, and then ignores clicks.
class QuickAccessItemView final : public Engine::Component {
public:
    Engine::Handle<Gameplay::UI::Thumbnails::ThumbnailController> _thumbnail;
    Engine::Handle<Tools::TweenButton> _button;

    const QuickAccessItemData& Data() const { return _data; }

    void InitView(QuickAccessItemData data) {
        _data = std::move(data);
        _thumbnail->LoadThumbnail(_data.Item->Icon()).Forget();
    }

    void SetSelected(bool selected) { _button->SetSelected(selected); }

    Engine::EventPort<void(QuickAccessItemView&)>& CellClicked() { return _cellClicked; }

    void OnCreated() override {
        _button->OnClick().Subscribe(this, [this] {
            if (!_button->Selected())
                _cellClicked.Raise(*this);
        });
    }

private:
    QuickAccessItemData _data;
    Engine::Event<void(QuickAccessItemView&)> _cellClicked;
};

}
