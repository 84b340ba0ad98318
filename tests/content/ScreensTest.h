#pragma once

#include "audio/GameAudio.h"
#include "content/hud/Hud.h"
#include "content/texts/Texts.h"
#include "content/tour/Tour.h"
#include "foundation/services/ServiceLocator.h"
#include "localization/LocalizationSystem.h"
#include "player/click/WorldClickHandler.h"
#include "player/hand/HotBarModelService.h"
#include "player/hud/HUDService.h"
#include "player/players/PlayerService.h"
#include "privateserver/PrivateServerService.h"
#include "support/UiTest.h"
#include "ui/input/InputManager.h"
#include "ui/screenflow/NewInputSystemEscapeKeyBehaviour.h"

// The game's screens, without the world behind them.
class ScreensTest : public UiTest, public Quenlow::ScreenFlow::IScreenFlowInputMapProvider {
protected:
    ScreensTest() {
        using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
        Engine::AssetOf(Content::BuildLocalizationSettings);
        const auto texts = QLCore::Localization::LocalizationService::Instance();
        texts->TryInitializeLocalizationMap("en");
        ServiceLocator::Add(Engine::Make<Quenlow::Zimbary::Localization::LocalizationSystem>(texts));
        ServiceLocator::Add(Manager);
        ServiceLocator::Add(Hud);
        using namespace Quenlow::Zimbary::Gameplay;
        ServiceLocator::Add(Engine::Make<Entities::EntitySystem>());
        // A catalogue without weapons.
        ServiceLocator::Add(Engine::Make<ItemSystem::ItemService>(
            std::vector<ItemSystem::ItemList>{{Engine::Make<ItemSystem::Avatar::AvatarItem>()}}));
        const auto connections = Engine::Make<Connection::ConnectionController>(nullptr);
        ServiceLocator::Add(connections);
        ServiceLocator::Add(Engine::Make<HotBar::HotBarModelService>(*connections));
        ServiceLocator::Add(Engine::Make<Player::PlayerService>(
            nullptr, nullptr, connections, Entities::EntityId("spawn"), Player::PowerUp::PowerUpList()));
        ServiceLocator::Add(Engine::Make<PrivateServer::Service::PrivateServerService>(
            connections, ServiceLocator::Get<Player::PlayerService>()));
        using namespace InputSystem::WorldClick;
        ServiceLocator::Add<Data::IWorldClick>(
            Engine::Ref<Data::IWorldClick>(&Engine::NewNode("Clicks").Add<WorldClickHandler>()));
    }

    // Shows the HUD.
    void Open() {
        using Quenlow::ScreenFlow::ScreenManager;
        auto& screens = Engine::Copy(Engine::TemplateOf<ScreenManager>(Content::BuildScreens));
        Quenlow::Zimbary::Gameplay::Utils::ServiceLocator::Add(Engine::Ref<ScreenManager>(&screens));
        GetBackButtonAction()->Enable();
        screens.Get<Quenlow::ScreenFlow::NewInputSystemEscapeKeyBehaviour>()->Init(*this);
        Turn();
        screens.SendTrigger(Engine::AssetOf(Content::ConfigureHud));
        Settle();
    }

    Engine::InputAction* GetBackButtonAction() override {
        return &Manager->BaseInputActions().BackKey().Back();
    }

    void Settle() {
        Turn(0.1, 20);
        TurnUntil([] { return !Content::Screens().IsTransiting(); }, 0.1);
    }

    // The latest active object with this name, or null.
    static Engine::Handle<Engine::SceneNode> Find(const std::string& name) {
        Engine::Handle<Engine::SceneNode> found;
        Engine::Part<Engine::Scenes>().VisitActive([&](const Engine::SceneNode& node) {
            if (node.Name() == name)
                found = const_cast<Engine::SceneNode&>(node);
            return false;
        });
        return found;
    }

    void Tap(const std::string& name) {
        const Engine::Handle<Engine::SceneNode> found = Find(name);
        ASSERT_TRUE(found) << name;
        Click(found->Transform());
        Settle();
    }

    const Engine::Ref<Quenlow::Zimbary::Gameplay::InputSystem::InputManager> Manager =
        Engine::Make<Quenlow::Zimbary::Gameplay::InputSystem::InputManager>(
            Engine::NewNode("Input").Add<Engine::UiInputModule>());
    const Engine::Ref<Quenlow::Zimbary::Gameplay::HUD::HUDService> Hud =
        Engine::Make<Quenlow::Zimbary::Gameplay::HUD::HUDService>();

private:
    const GameAudio _audio;
};
