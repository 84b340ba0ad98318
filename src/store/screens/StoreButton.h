#pragma once

#include "store/screens/StoreScreenData.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// Opens the store. Its badge shows when there is something new to see there.
class StoreButton final : public Engine::UiComponent {
public:
    Engine::Handle<Tools::TweenButton> _button;
    StoreScreenData::StoreScreenOrigin _origin = StoreScreenData::StoreScreenOrigin::Hud;
    // May be none.
    Engine::Handle<Engine::SceneNode> _notificationBadge;

    void OnStarted() override;

private:
    // The catalogue may come later than the button.
    Engine::Task<> ShowBadgeIfNew();
    void OnPressed();
};

}
