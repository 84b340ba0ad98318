#pragma once

#include "avatar/assembly/AssembledAvatar.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// A bone that was added by a worn recipe.
struct AvatarJiggleBoneListing {
    std::string boneName;
    // The slot of the recipe that added the bone, and that recipe's name.
    std::string carrierSlot;
    std::string recipe;

    bool operator==(const AvatarJiggleBoneListing&) const = default;
};

// Removes added bones from an avatar once it has taken off the recipe that added them. It must be on the
// avatar's object or above it.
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
