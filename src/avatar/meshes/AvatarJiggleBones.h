#pragma once

#include "avatar/assembly/AssembledAvatar.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Lets a bone of an avatar jiggle, such as the tassel of a hat. The avatar's template has it called after
// each build.
class AvatarJiggleBones final : public Engine::Component {
public:
    std::string jiggleBoneName;
    // Bones below it that stay rigid.
    std::vector<std::string> exclusions;
    // Whether the bone goes with what is worn in this slot of the wardrobe.
    bool deleteBoneWithSlot = false;
    std::string slotToWatch;

    // Does nothing without such a bone.
    void AddJiggle(AvatarAssembly::AssembledAvatar& avatar) const;
};

}
