#pragma once

#include "engine/ui/Tween.h"
#include "player/hand/HotBarActionData.h"
#include "ui/buttons/TweenButton.h"
#include "ui/thumbnails/ThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

// A button of the hot bar, with a different look for each kind of favourite. An empty button shows neither.
class HotBarItemView final : public Engine::UiComponent {
public:
    using Data = std::optional<HotBarActionData>;

    Engine::Handle<UI::Thumbnails::ThumbnailController> _thumbnail;
    Engine::Handle<Tools::TweenButton> _holdableButton;
    Engine::Handle<Tools::TweenButton> _gestureButton;
    // Plays when its object is activated, that is when an empty button gets a favourite.
    Engine::Handle<Engine::Tween> _favoriteAnimation;

    Engine::EventPort<void(const HotBarActionData&)>& OnHotBarAction() { return _onHotBarAction; }

    // The favourite's global item id, or 0.
    int Id() const { return _data && _data->Item() ? _data->Item()->Id() : 0; }

    void ChangeData(Data actionData);
    void ChangeSelection(bool selected);

    void OnCreated() override;

private:
    void OnClick();

    Data _data;
    Engine::Event<void(const HotBarActionData&)> _onHotBarAction;
};

}
