#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// The ears: sounds are heard from where its object is. Of several, the first that was switched on counts.
class AudioListener final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

}
