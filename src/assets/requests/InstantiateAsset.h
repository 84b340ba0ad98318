/*
 * Declares the queued request that instantiates a template. The base class runs it and tracks its
 * status, while this class supplies the arguments and the Start step.
 */
#pragma once

#include "assets/AddressableAsset.h"
#include "assets/requests/AAddressableRequest.h"

namespace Quenlow::AddressableExtras::Requests {

// Puts a copy of a template into the world.
class InstantiateAsset final : public AAddressableRequest<Engine::Handle<Engine::SceneNode>> {
public:
    InstantiateAsset(AddressableAsset<Engine::SceneNode> asset, Engine::Vector3 position,
        Engine::Quaternion rotation, Engine::Handle<Engine::Transform> parent,
        Engine::CancellationToken cancellationToken);

private:
    Engine::Task<Engine::Handle<Engine::SceneNode>> Start() override;

    // These are copies, because the request may wait in the queue after the caller's arguments are
    // gone.
    const AddressableAsset<Engine::SceneNode> _asset;
    const Engine::Vector3 _position;
    const Engine::Quaternion _rotation;
    const Engine::Handle<Engine::Transform> _parent;
};

}
