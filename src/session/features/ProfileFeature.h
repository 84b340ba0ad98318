#pragma once

#include "engine/tasks/Task.h"
#include "session/features/Feature.h"
#include "world/profile/Dna.h"

namespace Quenlow::Zimbary::Gameplay::Server::ServerBehaviour {

// Sends the choices that a player makes about his profile.
class ProfileFeature final : public Feature {
public:
    explicit ProfileFeature(Engine::Ref<IServer> server);

    void SendLegalInfoAgreement(bool personalizedAdsAgreed) const;

    // Completes the onboarding. Fails if the server refuses, or does not answer in time.
    Engine::Task<> CreateInitialProfile(
        ProfileSystem::Dna dna, std::vector<int> equippedItems, std::string nickname) const;

    // Gives an empty text if the nickname is valid, otherwise the reason why the server has refused it, or
    // the key of a localised text if it does not answer in time. Only the end of the connection cancels this.
    Engine::Task<std::string> CheckIsValidNickname(std::string nickname) const;
    // Changes the name that the player has in his role. Its result and its cancellation are like those of
    // CheckIsValidNickname.
    Engine::Task<std::string> UpdateRoleNickname(std::string roleNickname) const;
};

}
