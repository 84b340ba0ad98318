#pragma once

#include "avatar/assembly/AssembledAvatar.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Lets a bone of an avatar jiggle, such as the tassel of a hat. The avatar's template subscribes AddJiggle to
// each build.
class AvatarJiggleBones final : public Engine::Component {
public:
    std::string jiggleBoneName;
    // Bones below the jiggling one that stay rigid.
    std::vector<std::string> exclusions;
    // Whether the bone is removed when the recipe in slotToWatch is taken off.
    bool deleteBoneWithSlot = false;
    std::string slotToWatch;

    // Does nothing if the avatar has no such bone.
    void AddJiggle(AvatarAssembly::AssembledAvatar& avatar) const;
};

}
