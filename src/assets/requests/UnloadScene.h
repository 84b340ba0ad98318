/*
 * Wraps the engine's scene unloading in a queued request. It sets no content handle, so Abort only
 * marks the request as cancelled, and the outcome of an unload already under way is ignored.
 */
#pragma once

#include "assets/requests/AAddressableRequest.h"

namespace Quenlow::AddressableExtras::Requests {

// An empty result, because the base class stores a value of its result type.
struct UnloadedScene {};

// Unloads a scene. Once started, it cannot be aborted.
class UnloadScene final : public AAddressableRequest<UnloadedScene> {
public:
    UnloadScene(Engine::Handle<Engine::Scene> scene, Engine::CancellationToken cancellationToken)
        : AAddressableRequest(std::move(cancellationToken))
        , _scene(std::move(scene)) {}

private:
    Engine::Task<UnloadedScene> Start() override {
        // Qualified, because the plain name means this class here.
        co_await Engine::UnloadScene(_scene);
        co_return UnloadedScene();
    }

    const Engine::Handle<Engine::Scene> _scene;
};

}
