#include "session/features/PrivateProfileFeature.h"

#include "session/ProtobufExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

PrivateProfileFeature::PrivateProfileFeature(Engine::Ref<IServer> server)
    : Feature(std::move(server)) {
    OnRoom(EventKeys::InitialPrivateProfile, &PrivateProfileFeature::PrivateProfileReceived);
}

void PrivateProfileFeature::PrivateProfileReceived(const Generated::InitialPrivateProfile& message) {
    if (!message.private_().has_inventory())
        return;
    const Generated::Inventory& inventory = message.private_().inventory();
    const Engine::Ref<ProfileSystem::PrivateProfile> profile = _service->Profile();
    profile->SetInventory(ProtobufExtensions::ToInventory(inventory));
    if (inventory.has_wallet())
        profile->SetWallet(ProtobufExtensions::ToValue(inventory.wallet()));
    InventorySetCompletionSource.TrySetResult();
}

}
