#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "session/features/ModeFeature.h"
#include "things/houses/devices/CCTVInteraction.h"
#include "things/property/AOwnedPart.h"
#include "world/entities/components/ModeComponent.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A television that shows what one of the house's cameras sees. Everybody sees the same channel: it is the
// mode of the television's own entity.
class ClosedCircuitTV final : public Entities::AOwnedPart, public Entities::IEntityPartController {
public:
    // The channels, in their order.
    std::vector<Engine::Handle<Engine::Camera>> _cameras;
    // The screen, which all of them draw into.
    Engine::Ref<Engine::RenderTexture> _renderTexture;
    std::vector<Engine::Handle<CCTVInteraction>> _interactions;
    // What shows the picture. If there is one, no camera draws while the player is too far away from it.
    Engine::Handle<Engine::Renderer> _screen;

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId& entity) override;
    void Initialize(Entities::EntityActor& actor) override;

    void OnCreated() override;
    void OnFrame() override;

private:
    void AskForNext();
    Engine::Task<> OnChannelChanged(int mode);
    void Show(int channel);

    int _currentCamera = 0;
    Engine::Ref<Server::Features::ModeFeature> _feature;
    Engine::Ref<Entities::Components::ModeComponent> _modeComponent;
};

}
