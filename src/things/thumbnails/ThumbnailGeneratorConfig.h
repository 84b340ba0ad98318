#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/values/Math.h"

namespace Quenlow::Zimbary {

// The camera's place for a thumbnail, relative to an anchor.
struct ThumbnailCameraPositionConfig {
    // The wardrobe slot whose items are shown like this.
    std::string _name;
    // The avatar's bone that serves as the anchor.
    std::string _boneName;
    // From the anchor to the camera, at a zoom of 1.
    Engine::Vector3 _offsetPosition{0};
    // From the anchor to the point that the camera looks at.
    Engine::Vector3 _offsetTrack{0};
    float _zoom = 1;
};

// The camera places for clothes, one for each wardrobe slot.
class ThumbnailGeneratorConfig final : public Engine::DataAsset {
public:
    std::vector<ThumbnailCameraPositionConfig> _configs;
};

}
