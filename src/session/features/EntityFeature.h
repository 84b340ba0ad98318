#pragma once

#include "engine/tasks/Disposable.h"
#include "protocol/enemyShooter.pb.h"
#include "protocol/entity.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "session/players/IPlayerService.h"
#include "world/profile/IUserProfile.h"

#include <map>

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using Entities::EntityId;

// Handles the players' avatars, and the state that several kinds of entities have: occupied slots, colours,
// locks, sounds and health.
class EntityFeature final : public EntityDispatchingFeature, public Engine::IDisposable {
public:
    enum class InteractableType : int { Dirt };

    explicit EntityFeature(Engine::Ref<IServer> server);

    void SendSlotUpdate(
        const EntityId& slotId, const EntityId& placeable, bool occupying, const std::string& owner) const;
    // Throws ArgumentOutOfRangeError for a type that the server does not know.
    void SendCreateInteractable(
        const EntityId& interactableId, const EntityId& interacter, InteractableType type) const;
    void SendCustomizationUpdate(const std::vector<int>& equippedItems, const ProfileSystem::Dna& dna) const;
    void SendRoleUpdate(std::optional<int> role) const;
    void SendTraitsUpdate(const std::vector<int>& traits) const;
    void SendColorUpdate(const EntityId& id, const Engine::Color32& color) const;
    void SendLockUpdate(const EntityId& id, bool locked) const;
    void SendAudioSourceUpdate(const EntityId& id, int audioId, const std::string& owner) const;

    // Stops all players who are joining. The server reports the end of the connection only in a later frame.
    void Dispose() override { OnLocalUserLeft(0); }

private:
    void OnSlot(const Generated::UpdateEntitySlotResponse& slot);
    void OnSlots(const Generated::InitialSlotsState& state);
    void OnAvatarUpdated(const Generated::UpdateAvatarResponse& avatar);
    void OnAvatars(const Generated::InitialAvatars& avatars);
    void OnAvatar(const Generated::AvatarJoinedResponse& avatar);
    void OnOtherUserLeft(int roomUserId);
    void OnColor(const Generated::EntityColorUpdate& color);
    void OnColors(const Generated::EntityColorState& state);
    void OnLock(const Generated::UpdateLockable& lock);
    void OnLocks(const Generated::LockableState& state);
    void OnAudio(const Generated::AudioSourceUpdate& audio);
    void OnAudios(const Generated::AudioSourceState& state);
    void OnHealth(const Generated::PlayerHealthUpdate& health);
    void OnHealths(const Generated::PlayerHealthState& state);

    void OnLocalUserLeft(int roomUserId);
    struct Joining;
    void StopJoining(const Joining& joining) const;

    Engine::Task<> OnAvatarJoined(Generated::AvatarJoinedResponse avatar);
    Engine::Task<> Join(Generated::AvatarJoinedResponse avatar, Engine::CancellationToken hasLeft);

    struct Joining {
        EntityId Entity;
        DataStructures::UserId User;
        // The latest profile. It may change while the player is joining.
        Engine::Ref<ProfileSystem::IUserProfile> Profile;
        // Cancelled when the player has left.
        Engine::CancellationSource Leaving;
    };

    // The players whose avatars are being created, by their numbers in the room.
    std::map<int, Joining> _joining;
    const Engine::Ref<PlayerSystem::IPlayerService> _playerService =
        Utils::ServiceLocator::Get<PlayerSystem::IPlayerService>();
};

}
