#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "session/features/ModeFeature.h"
#include "things/houses/devices/CCTVInteraction.h"
#include "things/property/AOwnedPart.h"
#include "world/entities/components/ModeComponent.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A television that shows the picture of one of the house's cameras. The channel is the mode of the
// television's entity, so all players see the same one.
class ClosedCircuitTV final : public Entities::AOwnedPart, public Entities::IEntityPartController {
public:
    // The cameras, indexed by channel.
    std::vector<Engine::Handle<Engine::Camera>> _cameras;
    // The picture into which all cameras draw.
    Engine::Ref<Engine::RenderTexture> _renderTexture;
    std::vector<Engine::Handle<CCTVInteraction>> _interactions;
    // The renderer of the picture. If set, the cameras draw only while it is visible and the player is near.
    Engine::Handle<Engine::Renderer> _screen;

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId& entity) override;
    void Initialize(Entities::EntityActor& actor) override;

    void OnCreated() override;
    void OnFrame() override;

private:
    void RequestNextChannel();
    Engine::Task<> OnChannelChanged(int mode);
    void Show(int channel);

    int _currentCamera = 0;
    Engine::Ref<Server::Features::ModeFeature> _feature;
    Engine::Ref<Entities::Components::ModeComponent> _modeComponent;
};

}
