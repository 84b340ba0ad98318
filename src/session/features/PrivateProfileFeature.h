#pragma once

#include "engine/tasks/Disposable.h"
#include "foundation/services/ServiceLocator.h"
#include "protocol/privateProfile.pb.h"
#include "session/features/Feature.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// Fills the private profile with the inventory and wallet from the server, and clears it when the connection
// ends.
class PrivateProfileFeature final : public Feature, public Engine::IDisposable {
public:
    explicit PrivateProfileFeature(Engine::Ref<IServer> server);

    // Completed when the profile has been received for the first time.
    const Engine::TaskSource<> InventorySetCompletionSource;

    void Dispose() override { _service->Dispose(); }

private:
    void PrivateProfileReceived(const Generated::InitialPrivateProfile& message);

    const Engine::Ref<ProfileSystem::PrivateProfileService> _service =
        Utils::ServiceLocator::Get<ProfileSystem::PrivateProfileService>();
};

}
