#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "session/features/ModeFeature.h"
#include "things/houses/devices/CCTVInteraction.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/ModeComponent.h"
#include "world/slots/IOwnableEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// A television that shows what one of the house's cameras sees. Everybody sees the same channel: it is the
// mode of the television's own entity.
class ClosedCircuitTV final : public Engine::Component,
                              public Entities::IOwnableEntity,
                              public Entities::IEntityPartController {
public:
    Engine::Handle<Entities::Behaviours::EntityBehaviour> _entity;
    // The channels, in their order.
    std::vector<Engine::Handle<Engine::Camera>> _cameras;
    // The screen, which all of them draw into.
    Engine::Ref<Engine::RenderTexture> _renderTexture;
    std::vector<Engine::Handle<CCTVInteraction>> _interactions;
    // What shows the picture. If there is one, no camera draws while the player is too far away from it.
    Engine::Handle<Engine::Renderer> _screen;

    const std::string& Owner() const override { return _owner; }

    void SetOwner(std::string owner) override { _owner = std::move(owner); }

    // Does nothing if its entity has registered itself below the owner's.
    void RegisterEntity(const std::string& id) override;

    std::vector<Engine::Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId& entity) override;
    void Initialize(Entities::EntityActor& actor) override;

    void OnCreated() override;
    void OnFrame() override;

private:
    void AskForNext();
    Engine::Task<> OnChannelChanged(int mode);
    void Show(int channel);

    int _currentCamera = 0;
    std::string _owner;
    Engine::Ref<Server::Features::ModeFeature> _feature;
    Engine::Ref<Entities::Components::ModeComponent> _modeComponent;
};

}
