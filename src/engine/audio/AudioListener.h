#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// Makes sounds be heard from the place of its object. Of several listeners, the one that was turned on first
// counts.
class AudioListener final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

}
