#pragma once

#include "engine/graphics/Texture.h"
#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::PlayerThumbGenerator {

// Receives the picture of a player.
class IThumbReceiver {
public:
    virtual ~IThumbReceiver() = default;
    // The picture is none if there is nothing to show.
    virtual void ReceiveThumb(const std::string& userId, const Engine::Ref<Engine::Texture>& thumb) = 0;
};

// A request for a player's picture: what it shows, and who receives it.
class PlayerThumbRequest final : public Engine::Counted {
public:
    // Without items no picture can be made. The pose is a gesture's global id, or negative for none.
    PlayerThumbRequest(std::string userId, const ProfileSystem::Dna& dna,
        ProfileSystem::EquippedItemList items, bool isFullBody, int pose)
        : _userId(std::move(userId))
        , _items(std::move(items))
        , _dna(dna)
        , _isFullBody(isFullBody)
        , _pose(pose) {}

    // The key under which the picture is cached. It is usually the user's id.
    const std::string& UserId() const { return _userId; }

    const ProfileSystem::EquippedItemList& Items() const { return _items; }

    const ProfileSystem::Dna& Dna() const { return _dna; }

    bool IsFullBody() const { return _isFullBody; }

    int Pose() const { return _pose; }

    void AddThumbReceiver(Engine::Handle<IThumbReceiver> receiver) {
        _thumbReceivers.push_back(std::move(receiver));
    }

    // Whether at least one receiver still exists.
    bool HasValidReceivers() const;

    // Passes the picture to all receivers that still exist. If one fails, the failure is logged, and the
    // others still get the picture.
    void BroadcastToReceivers(const Engine::Ref<Engine::Texture>& texture) const;

private:
    const std::string _userId;
    const ProfileSystem::EquippedItemList _items;
    const ProfileSystem::Dna _dna;
    const bool _isFullBody;
    const int _pose;
    std::vector<Engine::Handle<IThumbReceiver>> _thumbReceivers;
};

}

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

class ProfileExtensions {
public:
    ProfileExtensions() = delete;

    // Creates a request for a portrait of the player as he looks at the moment.
    static Engine::Ref<PlayerThumbGenerator::PlayerThumbRequest> GetThumbRequest(
        const IUserProfile& profile, Engine::Handle<PlayerThumbGenerator::IThumbReceiver> receiver);
};

}
