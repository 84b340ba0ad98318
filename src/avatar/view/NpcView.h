#pragma once

#include "avatar/assembly/AssembledAvatar.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Colours skin and hair of a character that no player controls.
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
