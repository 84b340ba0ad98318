#pragma once

#include "avatar/assembly/AssembledAvatar.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Gives somebody who belongs to the world the colours of skin and hair.
class NpcView final : public Engine::Component {
public:
    Engine::Handle<AvatarAssembly::AssembledAvatar> _avatar;
    Engine::Color _skinColor;
    Engine::Color _hairColor;

    void OnCreated() override;

private:
    void OnCharacterCreated(AvatarAssembly::AssembledAvatar& avatar);
};

}
