#pragma once

#include "avatar/assembly/AssembledAvatar.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// A bone that has come with something that is worn.
struct AvatarJiggleBoneListing {
    std::string boneName;
    // The slot of the wardrobe, and the recipe that was there.
    std::string carrierSlot;
    std::string recipe;

    bool operator==(const AvatarJiggleBoneListing&) const = default;
};

// Takes bones off an avatar once it no longer wears what they have come with. It stands on the avatar's
// object or above it.
class AvatarBoneCleaner final : public Engine::Component {
public:
    void RegisterJiggleBone(AvatarJiggleBoneListing boneListing);

    void CleanBones(AvatarAssembly::AssembledAvatar& avatar);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::vector<AvatarJiggleBoneListing> _removalRegister;
};

}
