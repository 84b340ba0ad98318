#pragma once

#include <vector>

namespace Engine {

class VirtualCamera;

// The enabled virtual cameras, in the order in which they were enabled.
struct CameraOrder {
    std::vector<VirtualCamera*> Enabled;
};

}
