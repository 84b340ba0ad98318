#pragma once

#include "store/screens/StoreScreenData.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// Opens the store. A badge shows that the store has new offers.
class StoreButton final : public Engine::UiComponent {
public:
    Engine::Handle<Tools::TweenButton> _button;
    StoreScreenData::StoreScreenOrigin _origin = StoreScreenData::StoreScreenOrigin::Hud;
    // May be none.
    Engine::Handle<Engine::SceneNode> _notificationBadge;

    void OnStarted() override;

private:
    // Waits for the catalogue, which may be loaded later than the button.
    Engine::Task<> ShowBadgeIfNew();
    void OnPressed();
};

}
