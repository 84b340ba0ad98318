#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/values/Math.h"

namespace Quenlow::Zimbary {

// Where the camera stands for a picture, seen from what is in it.
struct ThumbnailCameraPositionConfig {
    // The slot of the wardrobe that it is for.
    std::string _name;
    // The avatar's bone that the camera keeps to.
    std::string _boneName;
    // From there to the camera, at a zoom of 1.
    Engine::Vector3 _offsetPosition{0};
    // From there to what the camera looks at.
    Engine::Vector3 _offsetTrack{0};
    float _zoom = 1;
};

// How clothes are shown, slot by slot.
class ThumbnailGeneratorConfig final : public Engine::DataAsset {
public:
    std::vector<ThumbnailCameraPositionConfig> _configs;
};

}
