#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// The place from which sounds are heard: that of its object. Of several listeners, the one that was turned on
// first counts.
class AudioListener final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

}
